using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

public sealed partial class MaintenancePopup
{
    private PopupFrame popup = null!;
    private Icon picture = null!;
    private Label subTitle = null!, message = null!;
    private TimerPlate timer = null!;
    private Button ok = null!, store = null!, survey = null!;

    protected override void Build()
    {
        new StartRoom(Root);
        _ = new Veil(Root);
        BePopup();
        popup = new PopupFrame(Root, "", 1060, 800);
        new Waiting(popup) { Place = Place.Top(64, 964, 290) };
        picture = new Icon(popup, "", 190) { Place = Place.Top(209, 0, 0, 310).About(0.5f, 0.5f) };
        var texts = new Column(popup) { Place = Place.Top(372, 920, 250), Gap = 20, Along = Lean.Middle, Across = Lean.Middle };
        subTitle = new Label(texts, "", Style.Title, Colour.Gain);
        message = new Label(texts, "", Style.Label) { Wrap = true, Size = new(920, 0) };
        timer = new TimerPlate(texts);
        var buttons = new Row(popup) { Place = Place.Bottom(48), Gap = 24 };
        new Button(buttons, "QUIT", ApplicationQuitAction);
        store = new Button(buttons, "UPDATE", OnStoreBtn, Role.Primary);
        survey = new Button(buttons, "TAKE SURVEY", TakeSurveyAction, Role.Primary);
        ok = new Button(buttons, "OKAY", OkAction, Role.Primary) { Name = "back" };
    }

    /// <summary>Whoever has to wait doesn't wait alone.</summary>
    private sealed class Waiting(SceneObject parent) : PaintedWidget(parent, "waiting")
    {
        private static readonly CharacterId[] Who = [CharacterId.Trauman, CharacterId.HardyShort, CharacterId.Riru];

        protected override float Margin => 2;
        protected override object? Appearance => "waiting";

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Mown(box, pen.Theme.Radius.M, pen.Theme[Role.Gain], 0.5f);
            pen.Canvas.Save();
            using (var clip = Pen.Shape(shape => shape.AddRoundRect(box, pen.Theme.Radius.M, pen.Theme.Radius.M))) pen.Canvas.ClipPath(clip, SKClipOperation.Intersect, true);
            for (var i = 0; i < Who.Length; i++) pen.Figure($"legend_{Who[i]}", box.Left + 140 + i * 200, box.Bottom + 250, 530);
            pen.Canvas.Restore();
        }
    }
}
