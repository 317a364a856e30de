/*
 * Lays out the name popup and assigns input and save, which the window's listeners and its
 * OnPropertiesSet rely on.
 */
using Quorvale.Engine;

namespace Quorvale.Scenes;

public sealed partial class SquadNameWindow
{
    private TextInput input = null!;
    private Button save = null!;

    protected override void Build()
    {
        BePopup();
        var popup = new PopupFrame(Root, "YOUR SQUAD", 920, 500, UI_Close);
        new Label(popup, "This is how other captains see you.", Style.Body, Colour.Quiet) { Place = Place.Top(96, 800) };
        // Saving needs at least 3 letters, so a name has from 3 to 16.
        input = new TextInput(popup, "Squad name", mostLetters: 16) { Place = Place.Centre(0, 10, 700) };
        var buttons = new Row(popup) { Place = Place.Bottom(48) };
        new Button(buttons, "LATER", UI_Close);
        save = new Button(buttons, "SAVE", role: Role.Primary);
    }
}
