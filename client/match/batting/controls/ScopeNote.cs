using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A line beside the scope: what of the other side's weakens it, or that the red ball comes late.</summary>
public sealed class ScopeNote : BattingPart
{
    private readonly Label words;

    public ScopeNote(BattingControllerOptionC controls) : base(controls)
    {
        words = new Label(controls.Object, "", Style.Tag, Colour.Sun)
        {
            Place = Place.BottomLeft().About(0.5f, 0.5f), Outline = 5, Drop = 3, Name = "what weakens the scope",
        };
        words.Add<StaysInPicture>();
        words.Add<WaitsForBoard>(wait => wait.Steering = Steering);
    }

    /// <summary>Where words begin that stand beside the scope, and with which of their ends. Below it are the batter's feet, and the ball.</summary>
    public (Vector2 At, float Pivot) Beside =>
        (Scope.At + new Vector2((StrikerIsLefty ? -1 : 1) * (Scope.Width / 2 * Scope.Scale + 44), 0), StrikerIsLefty ? 1 : 0);

    public void PutBeside(Label label)
    {
        (label.At, var pivot) = Beside;
        label.Pivot = new Vector2(pivot, 0.5f);
    }

    public void StayBeside() => PutBeside(words);
    public void Hide() => words.SetActive(false);

    /// <summary>Until the scope is taken: a ball of the other side's that leaves it less.</summary>
    public void ShowWhatWeakens()
    {
        var boost = Match.gearBoostManager.OfRival.FirstOrDefault(static each =>
            each.mAttributeBoostType is AttributeBoostType.LowScopePower or AttributeBoostType.ScopeSize);
        words.SetActive(boost != null);
        words.Text = boost?.Does.ToUpperInvariant() ?? "";
        StayBeside();
    }

    /// <summary>
    /// The better the bowler, the later one sees where his ball will be. Whoever holds his scope and finds
    /// nothing to aim at is told so, until he knows it.
    /// </summary>
    public void TellOfLateBall()
    {
        const string told = "LateBallTold";
        const int enough = 4;
        const float secondsToRead = 2;
        var isNew = !Dot.IsActive && Delivery.DotSeenFrom < Pitch.Release && !IsTutorial && !Hints.Way.IsOn
            && !Keys.TooHard.IsActive && !Steering.TellsOfBoard && !Hud.IsSomethingSaid && AtWork.View is { Dot: 1, Marker: true } && Preferences.GetInt(told) < enough;
        words.SetActive(isNew);
        if (!isNew) return;
        words.Text = "RED BALL COMES LATE: WATCH THE PITCH";
        StayBeside();
        Controls.After(secondsToRead, Hide);
        Preferences.Set(told, Preferences.GetInt(told) + 1);
    }

    /// <summary>In a hall a sign may stand there, as long as he turns his shot.</summary>
    private sealed class WaitsForBoard : Component
    {
        public Steering Steering { get; set; } = null!;
        protected override void OnUpdate() => ((Label)Object).Opacity = Steering.TellsOfBoard ? 0 : 1;
    }
}
