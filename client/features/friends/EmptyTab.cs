using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// A tab of the friends' screen in which nobody stands yet: one of the player's legends waits there with him, beside what one can do about it.
/// </summary>
public sealed class EmptyTab : Widget
{
    private const float Words = 540, AboveHead = 0.2f;

    private readonly BaseCharacterLoader stage;
    private readonly Icon icon;
    private readonly Label text, hint;
    private readonly Button way;
    private Action go = static () => { };
    private string waiting = "";

    public EmptyTab(SceneObject parent) : base(parent, "nobody yet")
    {
        Place = Place.Fill();
        // The arrows lead past him, to what can be done.
        stage = new BaseCharacterLoader(this) { Place = Place.BottomLeft(14, 8, 600, 620 * (1 + AboveHead)), TakesInput = false, Headroom = AboveHead };
        var words = new Column(this) { Place = Place.Right(36, Words, y: -20), Gap = 20, Across = Lean.Middle };
        icon = new Icon(words, "friends", 110);
        text = new Label(words, "", Style.Title) { Size = new(Words, 0), Wrap = true, Align = Align.Centre };
        hint = new Label(words, "", Style.Body, Colour.Quiet) { Size = new(Words - 40, 0), Wrap = true, Align = Align.Centre };
        way = new Button(words, "", () => go(), Role.Primary) { Size = new(420, 112), Name = "find some" };
    }

    /// <param name="number">Another one waits in each tab.</param>
    public void Show(FriendTab tab, int number, (string Text, Action Go) way)
    {
        (icon.Pin, text.Text, hint.Text) = tab.WhenEmpty;
        (this.way.Text, go) = way;
        var squad = UserSession.Instance.Squad;
        if (squad.Count == 0 || squad[number % squad.Count] is var id && id == waiting) return;
        waiting = id;
        if (DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(id) is { } legend) stage.LoadCharacter(legend);
    }
}
