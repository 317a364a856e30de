/*
 * Keeps a trainee and a row of way buttons in step with whether the practice plan is for batting
 * or bowling. Show subscribes to PracticeChanged and calls Follow at once; Follow rebuilds title,
 * buttons and trainee only when that choice has flipped. Offer fills the row, and a press stores
 * the new way in OlderWays before the row is marked again. Hide ends the subscription and unloads
 * the character.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Around the card of the practice: one of the player's own who warms up for it, and the ways to bat or to bowl.</summary>
public sealed class PracticeCorner : Widget
{
    private const float Aside = 735, Side = 640, AboveHead = 0.14f, UntilShown = 0.9f;

    private readonly BaseCharacterLoader trainee;
    private readonly Row ways;
    private readonly Label title, meaning;
    /// <summary>
    /// Show sets this to null, which equals neither true nor false, so the next Follow builds
    /// everything even if the plan is unchanged.
    /// </summary>
    private bool? isBowling;

    public PracticeCorner(SceneObject parent) : base(parent, "practice corner")
    {
        trainee = new BaseCharacterLoader(this) { Headroom = AboveHead };
        var shelf = new Panel(this, PanelKind.Float)
        {
            Place = Place.Bottom(Theme.Current.Canvas.Bottom, 1412, ConsumableShelf.High, 206), Radius = Theme.Current.Radius.L,
        };
        title = new Label(shelf, "", Style.Tag, Colour.White) { Place = Place.TopLeft(32, 42) };
        ways = new Row(shelf, "ways") { Place = Place.TopLeft(168, 18, 1216, 76), Gap = 12, Across = Lean.Stretch };
        meaning = new Label(shelf, "", Style.Strong, Colour.White) { Place = Place.AlongBottom(48, 12, 32, 32) };
        SetActive(false);
    }

    public void Show()
    {
        SetActive(true);
        isBowling = null;
        trainee.FillHeight(Place.Bottom(-20, Side, Side * (1 + AboveHead), -Aside));
        // Dropped before it is taken again, so that a second Show without a Hide between them
        // doesn't leave Follow subscribed twice.
        Message.Unsubscribe(this);
        Message.Subscribe<PracticeChanged>(_ => Follow(), this);
        Follow();
    }

    public void Hide()
    {
        Message.Unsubscribe(this);
        trainee.UnloadCharacter();
        SetActive(false);
    }

    /// <summary>Batters for the bat, bowlers for the ball.</summary>
    private void Follow()
    {
        var now = PracticePlan.Current.IsBowling;
        if (now == isBowling) return;
        isBowling = now;
        title.Text = now ? "BOWL\nWITH" : "BAT\nWITH";
        foreach (var way in ways.Children.ToArray()) way.Destroy();
        if (now) Offer(OlderWays.Bowling, OlderWays.BowlingChoice, static chosen => OlderWays.BowlingChoice = chosen);
        else Offer(OlderWays.Batting, OlderWays.BattingChoice, static chosen => OlderWays.BattingChoice = chosen);
        // Takes the first fitting member in squad order: for bowling the first who is no batsman,
        // for batting the first who is. OfType drops ids for which no character was found.
        var own = UserSession.Instance.Squad.Select(DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById).OfType<CharacterFixedData>()
            .FirstOrDefault(each => each.isbatsman != now);
        if (own != null) trainee.LoadCharacter(own, then: () => trainee.After(UntilShown, trainee.ShowSignature));
    }

    /// <summary>How he plays here he plays everywhere, until he chooses again.</summary>
    private void Offer<T>(IReadOnlyList<OlderWay<T>> all, int chosen, Action<int> choose)
    {
        foreach (var (i, way) in all.Index())
            _ = new Button(ways, way.Name, () => Choose(i), Role.Plain) { Grow = 1, Style = Style.Tag, Name = $"way {way.Name}" };
        Mark(chosen);

        void Choose(int index)
        {
            choose(index);
            Mark(index);
            meaning.Punch(1.04f, 0.2f);
        }

        void Mark(int index)
        {
            // Counts on the row holding nothing but buttons, in the order of the ways: a button's
            // position is the index that is stored as the choice.
            foreach (var (i, button) in ways.Children.Cast<Button>().Index()) button.Role = i == index ? Role.Secondary : Role.Plain;
            meaning.Text = all[index].Does + " You play your matches this way, too.";
        }
    }
}
