/*
 * Builds the warning popup's widgets once and leaves them empty; OnPropertiesSet fills them for
 * each showing. The cross and the three buttons end in Answer, which closes the popup before it
 * runs what was chosen. The helpers empty and refill the row of items.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class GenericErrorPanel
{
    private PopupFrame frame = null!;
    private Row items = null!;
    private Label messageDescription = null!, rematchConfirmText = null!;
    private Button yesBtn = null!, noBtn = null!, wayBtn = null!;

    protected override void Build()
    {
        BePopup();
        new Veil(Root);
        // The cross answers with null: the popup closes and nothing else happens.
        frame = new PopupFrame(Root, "", 1040, 660, () => Answer(null));
        items = new Row(new Widget(new PopupHead(frame, Role.Sky, 286), "what it is about") { Place = Place.Fill() }) { Place = PopupHead.Alone, Scale = 1.2f };
        messageDescription = new Label(frame, "", Style.Body, Colour.Quiet) { Place = Place.Top(314, 820) };
        rematchConfirmText = new Label(frame, "", Style.Heading) { Place = Place.Top(376, 820) };
        var buttons = new Row(frame) { Place = Place.Bottom(48) };
        noBtn = new Button(buttons, "NO", OnNoBtn) { Name = "no" };
        // The way is looked up at the press, since no properties are read while building.
        wayBtn = new Button(buttons, "", () => Answer(Properties!.way?.Go)) { Name = "way" };
        yesBtn = new Button(buttons, "PROCEED", OnYesBtn, Role.Primary) { Name = "yes" };
    }

    /// <summary>
    /// Taking the last child each time avoids walking a list that shrinks; the loop ends only
    /// because Destroy takes the child out of it.
    /// </summary>
    private void ClearItems()
    {
        while (items.Children.Count > 0) items.Children[^1].Destroy();
    }

    private void AddItem(string pin) => new RewardTile(items, pin);

    /// <summary>As it looks in the hand; its pin where nobody knows it.</summary>
    private void AddGear(string pin, string picture, GlobalInventoryObject? item)
    {
        if (item == null) AddItem(pin);
        else
            new Image(new Panel(items, PanelKind.Well) { Size = new(Theme.Current.Canvas.Module) }, picture + item.AssetUrl)
            {
                Place = Place.Fill(12), Whole = true,
            };
    }
}
