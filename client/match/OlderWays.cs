using Quorvale.Engine;

namespace Quorvale;

/// <summary>How somebody bats or bowls who is used to an earlier way. It holds until he chooses another one, in every match but his lessons.</summary>
/// <param name="Name">As it stands in the settings.</param>
/// <param name="Does">What the hand does, in one line.</param>
/// <param name="Keys">What his keys do: their names, and the words for it.</param>
/// <param name="Make">Puts its controls on their widget; nothing for those of today.</param>
/// <param name="UsesLeftCorner">Nobody reads there, for he plays there.</param>
/// <param name="HasTwoSticks">For whoever touches the screen: one in each corner.</param>
public sealed record OlderWay<T>(string Name, string Does, (string Keys, string Does)[] Keys, Func<Widget, T>? Make = null, bool UsesLeftCorner = false,
    bool HasTwoSticks = false);

public static class OlderWays
{
    private const string BattingKept = "BattingWay", BowlingKept = "BowlingWay";

    private static readonly (string, string) Run = ("SPACE C D", "run, back, dive"), OtherSide = ("R", "other side"), Ability = ("F", "ability");
    private static readonly (string, string)[] AtTheMoment = [("MOUSE", "length and line"), ("SPACE", "press and let go in time"), OtherSide, Ability];

    /// <summary>The first one is today's.</summary>
    public static IReadOnlyList<OlderWay<IBattingControllerOptionType>> Batting { get; } =
    [
        new("SCOPE", "Hold the scope on the ball, let go or swipe when it arrives.",
            [("MOUSE SPACE", "hold, let go to hit"), ("A D WHEEL", "turn the shot"), ("SHIFT", "lift the ball"),
                ("Q E W S", "step about"), Run, ("F T", "ability, auto-aim")], HasTwoSticks: true),
        new("DRAG", "Drag anywhere to aim, let go when the ball arrives.",
            [("MOUSE", "drag to aim, let go to hit"), ("SHIFT", "lift the ball"), ("Q E", "step aside"), Run, Ability],
            static on => on.Add<BattingControllerOptionA>()),
        new("KEYS", "A and D aim, and each kind of shot has its key.",
            [("A D S", "turn, to the easier side"), ("Z X", "along the ground, a lob"), ("C V", "block, full power"), ("Q E", "step aside"), Run, Ability],
            static on => on.Add<BattingControllerOptionB>()),
        new("TWO STICKS", "One pulls the shot like a slingshot, the other finds the ball.",
            [("W A S D", "pull and turn"), ("SPACE", "hold, let go to hit"), ("SHIFT", "lift the ball"), ("Q E", "step aside"), Run, Ability],
            static on => on.Add<BattingControllerOptionD>(), HasTwoSticks: true),
    ];

    public static IReadOnlyList<OlderWay<IBowlingControllerOptionType>> Bowling { get; } =
    [
        new("BAND", "Pull the ball down, let go when the needle is on green.",
            [("MOUSE", "length and line"), ("SPACE", "pull, let go to bowl"), ("Q E", "swing the ball"), OtherSide, ("Z X", "see it turn"), Ability]),
        new("BARS", "Drag the mark, then hold the bars and let go just below red.", AtTheMoment, static on => on.Add<BowlingControllerOptionA>()),
        new("COLUMN", "Place the mark, stop the turn, then swipe up for speed.", AtTheMoment, static on => on.Add<BowlingControllerOptionB>()),
        new("SWIPE", "Stop the turn, then swipe up the pitch to bowl.", AtTheMoment, static on => on.Add<BowlingControllerOptionC>()),
        new("POINTER", "Stop the pointer at a speed, then place mark and turn.", AtTheMoment, static on => on.Add<BowlingControllerOptionD>()),
        new("ZONES", "Lock the turn, then stop the pointer at a speed.", AtTheMoment, static on => on.Add<BowlingControllerOptionE>(), UsesLeftCorner: true),
        new("SLIDER", "Hold the sliding ball, and let go in the middle.", [("MOUSE", "length and line"), ("SPACE", "hold, let go in the middle"),
            ("Q E", "swing the ball"), OtherSide, Ability], static on => on.Add<BowlingControllerOptionR>()),
    ];

    /// <summary>As he bats now. Today's way has two strokes.</summary>
    public static IEnumerable<(string Keys, string Does)> BattingKeys => BattingChoice == 0 && SettingData.Instance.controlSceme == 0
        ? Batting[0].Keys.Skip(1).Prepend(("MOUSE", "aim, then swipe to hit")) : Batting[BattingChoice].Keys;

    public static int BattingChoice { get => Read(BattingKept, Batting); set => Preferences.Set(BattingKept, value); }
    public static int BowlingChoice { get => Read(BowlingKept, Bowling); set => Preferences.Set(BowlingKept, value); }

    private static int Read<T>(string name, IReadOnlyList<OlderWay<T>> all) => Math.Clamp(Preferences.GetInt(name), 0, all.Count - 1);

    /// <summary>Who does not have to find the ball hits as hard as auto-aim does, and no harder.</summary>
    public static float MostPower => Tables.Get<BattingTable>("batting-controls").AutoPower.Most;

    /// <summary>The same against the ball that comes: the farther it turns, the less is left.</summary>
    public static float MostPowerNow(PhysicsSceneManager match)
    {
        var (most, least) = Tables.Get<BattingTable>("batting-controls").AutoPower;
        return float.Lerp(most, least,
            Math.Clamp(System.Numerics.Vector3.Distance(match.Trajectory.GetOffsetPoseFromPredictedPose(), match.Trajectory.GetPredictedBallHitPos()), 0, 1));
    }
}
