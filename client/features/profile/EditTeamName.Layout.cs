using Quorvale.Engine;

namespace Quorvale;

public sealed partial class EditTeamName
{
    private TitlePlate title = null!;
    private Widget close = null!;
    private TextInput input = null!;
    private Label left = null!, error = null!, rule = null!;
    private Icon tick = null!;
    private Row proposals = null!;
    private Button save = null!;

    protected override void Build()
    {
        BePopup(PanelPriority.Blocker);
        _ = new Veil(Root);
        var popup = new Panel(Root) { Place = Place.Centre(0, 0, 1140, 560) };
        title = new TitlePlate(popup, "EDIT SQUAD NAME") { Place = Place.Top(-44) };
        close = new KeyButton(popup, "x", OnClose, Role.Danger) { Name = "close", Place = Place.TopRight(-30, -30) };
        input = new TextInput(popup, "Squad name", mostLetters: 20) { Place = Place.Top(96, 1050, 92), Gap = '_' };
        tick = new Icon(popup, "check", 54) { Place = Place.Top(114, 54, 54, 478) };
        error = new Label(popup, "", Style.Strong, Colour.Loss) { Place = Place.TopLeft(51, 200), Align = Align.Left };
        rule = new Label(popup, "LETTERS, NUMBERS AND SPACES", Style.Tag, Colour.Quiet) { Place = Place.TopLeft(51, 204), Align = Align.Left };
        left = new Label(popup, "", Style.Tag, Colour.Quiet) { Place = Place.TopRight(51, 204) };
        proposals = new Row(popup) { Place = Place.Top(252), Gap = 14 };
        save = new Button(popup, "SAVE", () => _ = OnSubmitName(), Role.Primary) { Place = Place.Bottom(44), Name = "save squad name" };
    }

    /// <summary>Free names, to be taken with one press.</summary>
    private void Propose(string[] names)
    {
        foreach (var old in proposals.Children.ToArray()) old.Destroy();
        foreach (var name in names.Take(4))
            _ = new Button(proposals, (name.Length > 16 ? "<size=88%>" : "") + name.ToUpperInvariant(), () => OnClickSuggestion(name), Role.Plain)
            {
                Style = Style.Tag, Size = new(252, 76),
            };
    }
}
