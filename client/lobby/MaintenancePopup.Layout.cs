/*
 * Builds the widgets of the start-up notice with blank title, message and timer; OnPropertiesSet
 * later fills them and switches OKAY, UPDATE and the timer for each kind of notice, while QUIT
 * needs no field because it stays as built.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class MaintenancePopup
{
    private PopupFrame popup = null!;
    private Label message = null!;
    private TimerPlate timer = null!;
    private Button ok = null!, store = null!;

    protected override void Build()
    {
        new Room(Root);
        BePopup();
        popup = new PopupFrame(Root, "", 1000, 560);
        message = new Label(popup, "", Style.Strong) { Place = Place.Top(100, 860, 180), Wrap = true };
        timer = new TimerPlate(popup) { Place = Place.Top(300) };
        var buttons = new Row(popup) { Place = Place.Bottom(48), Gap = 24 };
        new Button(buttons, "QUIT", ApplicationQuitAction);
        store = new Button(buttons, "UPDATE", OnStoreBtn, Role.Primary);
        ok = new Button(buttons, "OKAY", OkAction, Role.Primary);
    }
}
