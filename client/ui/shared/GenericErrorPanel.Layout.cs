using Quorvale.Engine;

namespace Quorvale;

public sealed partial class GenericErrorPanel
{
    private PopupFrame frame = null!;
    private Row items = null!;
    private Label messageDescription = null!, rematchConfirmText = null!;
    private Button yesBtn = null!, noBtn = null!;

    protected override void Build()
    {
        BePopup();
        new Veil(Root);
        frame = new PopupFrame(Root, "", 920, 600);
        items = new Row(frame) { Place = Place.Top(88) };
        messageDescription = new Label(frame, "", Style.Body, Colour.Quiet) { Place = Place.Top(262, 820) };
        rematchConfirmText = new Label(frame, "", Style.Heading) { Place = Place.Top(326, 820) };
        var buttons = new Row(frame) { Place = Place.Bottom(48) };
        noBtn = new Button(buttons, "NO", OnNoBtn) { Name = "no" };
        yesBtn = new Button(buttons, "PROCEED", OnYesBtn, Role.Primary) { Name = "yes" };
    }

    private void ClearItems()
    {
        while (items.Children.Count > 0) items.Children[^1].Destroy();
    }

    private void AddItem(string pin) => new RewardTile(items, pin);
}
