/*
 * Builds the notice with every part that any of its kinds may need: a picture, two texts, a timer
 * and four buttons. Title, pin and texts are empty here, because Init fills them and chooses what
 * is seen each time the notice is shown.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class MaintenancePopup
{
    private PopupFrame popup = null!;
    private Icon picture = null!;
    private Label subTitle = null!, message = null!;
    private TimerPlate timer = null!;
    /// <summary>
    /// Init shows exactly one of these three beside QUIT, depending on the kind of notice. A new
    /// kind needs its button there, or only QUIT is left.
    /// </summary>
    private Button ok = null!, store = null!, survey = null!;

    protected override void Build()
    {
        new StartRoom(Root);
        _ = new Veil(Root);
        BePopup();
        popup = new PopupFrame(Root, "", 1060, 770);
        // Whoever has to wait doesn't wait alone.
        var head = new PopupHead(popup, Role.Gain, PopupHead.Tall, CharacterId.Trauman, CharacterId.HardyShort, CharacterId.Riru);
        picture = new Icon(head, "", 220) { Place = PopupHead.Beside };
        var texts = new Column(popup) { Place = Place.Top(372, 920, 210), Gap = 20, Along = Lean.Middle, Across = Lean.Middle };
        subTitle = new Label(texts, "", Style.Title, Colour.Gain);
        message = new Label(texts, "", Style.Label) { Wrap = true, Size = new(920, 0) };
        timer = new TimerPlate(texts);
        var buttons = new Row(popup) { Place = Place.Bottom(48), Gap = 24 };
        _ = new Button(buttons, "QUIT", ApplicationQuitAction) { Name = "quit" };
        store = new Button(buttons, "UPDATE", OnStoreBtn, Role.Primary);
        survey = new Button(buttons, "TAKE SURVEY", TakeSurveyAction, Role.Primary);
        ok = new Button(buttons, "OKAY", OkAction, Role.Primary) { Name = "back" };
    }
}
