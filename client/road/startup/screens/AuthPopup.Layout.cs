/*
 * Builds the login screen's widgets and ties their clicks to the handlers in the other half of the
 * class. That half uses busy, join and password without a null check, so Build has to run before
 * OnPropertiesSet and OnUpdate.
 */
using ONDEX;
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class AuthPopup
{
    private Label busy = null!;
    private Button join = null!;
    private PasswordForm password = null!;
    private HouseDoor houseDoor = null!;

    protected override void Build()
    {
        new StartRoom(Root);
        new Cheer(Root, "QUORVALE") { Place = Place.Centre(0, 410) };
        new Label(Root, "A few balls, a big bat, a full stadium.", Style.Label, Colour.White) { Place = Place.BottomRight(48, 92), Outline = 6 };
        // Below everybody's shoes.
        new Button(Root, "START PLAYING", () => OnClickLogin(AccountPlatform.Guest), Role.Primary) { Place = Place.Centre(0, -446, 560, 136) };
        // Without words here: OnUpdate writes them from the game that was found, and hides the
        // button for as long as there is none to join.
        join = new Button(Root, "", Join, Role.Gain) { Place = Place.BottomLeft(48, 148, 470, 108), Name = "join house" };
        new Button(Root, "LOG IN WITH PASSWORD", AskForPassword, Role.Plain) { Place = Place.BottomLeft(48, 40, 360, 84), Style = Style.Label };
        busy = new Label(Root, "Opening the gates ...", Style.Strong, Colour.White) { Place = Place.Centre(0, -346), Outline = 5 };
        new Label(Root, $"v{AppConfig.Version}", Style.Strong, Colour.White) { Place = Place.BottomRight(48, 40), Outline = 5 };
        password = new PasswordForm(Root);
        houseDoor = new HouseDoor(Root);
    }
}
