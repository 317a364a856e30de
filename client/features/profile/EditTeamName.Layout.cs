/*
 * Builds the panel in which a squad is named: team picture with the name as a banner, input line,
 * messages, proposals and save button. Build creates the widgets once and keeps them in fields,
 * which CheckInput, Warn and OnPropertiesSet then fill and switch. Propose can run again and
 * again, replacing the row of names each time.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class EditTeamName
{
    /// <summary>
    /// Height given to the team picture. Whatever is placed from the top below it adds this, so
    /// changing it moves them and the popup's height together.
    /// </summary>
    private const float Photo = 300;

    private PopupFrame popup = null!;
    private PopupHead team = null!;
    private TextInput input = null!;
    private Label banner = null!, left = null!, error = null!, rule = null!;
    private Icon tick = null!;
    private Row proposals = null!;
    private Button save = null!;

    protected override void Build()
    {
        BePopup(PanelPriority.Blocker);
        _ = new Veil(Root);
        popup = new PopupFrame(Root, "EDIT SQUAD NAME", 1140, 560 + Photo, OnClose);
        team = new PopupHead(popup, Role.Own, Photo + 40);
        // As it will stand on the boards, with each letter that he types.
        banner = new Label(team, "", Style.Hero, Colour.White) { Place = Place.Bottom(14, 1060), Outline = 9, Drop = 6 };
        input = new TextInput(popup, "Squad name", mostLetters: 20) { Place = Place.Top(96 + Photo, 1050, 92), Gap = '_' };
        tick = new Icon(popup, "check", 54) { Place = Place.Top(114 + Photo, 54, 54, 478) };
        error = new Label(popup, "", Style.Strong, Colour.Loss) { Place = Place.TopLeft(51, 200 + Photo), Align = Align.Left };
        // Lies almost on top of the error, so only one of the two may be seen: CheckInput and Warn
        // hide it when there is an error text.
        rule = new Label(popup, "LETTERS, NUMBERS AND SPACES", Style.Tag, Colour.Quiet) { Place = Place.TopLeft(51, 204 + Photo), Align = Align.Left };
        left = new Label(popup, "", Style.Tag, Colour.Quiet) { Place = Place.TopRight(51, 204 + Photo) };
        proposals = new Row(popup) { Place = Place.Top(252 + Photo), Gap = 14 };
        save = new Button(popup, "SAVE", () => _ = OnSubmitName(), Role.Primary) { Place = Place.Bottom(44), Name = "save squad name" };
    }

    /// <summary>Free names, to be taken with one press.</summary>
    private void Propose(string[] names)
    {
        foreach (var old in proposals.Children.ToArray()) old.Destroy();
        // At most four fit. A name of 17 letters or more is written at 88%, and the press hands on
        // the name as it came, not in the capitals of the caption.
        foreach (var name in names.Take(4))
            _ = new Button(proposals, (name.Length > 16 ? "<size=88%>" : "") + name.ToUpperInvariant(), () => OnClickSuggestion(name), Role.Plain)
            {
                Style = Style.Tag, Size = new(252, 76),
            };
    }
}
