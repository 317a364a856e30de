using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// What a batter makes of a ball: it can be better than he is, loose, foreseen, or a surprise, or not what it seemed; or an ability shows it to him.
/// </summary>
public enum BallOpinion { Usual, Foreseen, Fooled, Unsettled, TooGood, Loose, Deceived, Shown }

/// <summary>
/// How the computer's batter finds the balls of a bowler, in one innings. It remembers them: whoever bowls the same again and again is
/// read, and whoever then changes pace, length or turn has fooled it.
/// </summary>
public sealed class BatterEye(PhysicsSceneManager match) : MatchPart(match)
{
    private readonly record struct Seen(CharacterId Who, float Length, float Line, float Pace, float Turn, float Swing);

    /// <summary>His last balls, the latest first: so far back one can see a pattern.</summary>
    private readonly List<Seen> balls = [];

    private const int Memory = 3;

    /// <summary>For each distance back: how many balls in a row were like the one so many before.</summary>
    private readonly int[] repeats = new int[Memory];

    private int different, level;

    /// <summary>What it thinks of the ball that comes, when that changes what it does with it.</summary>
    public BallOpinion Opinion { get; private set; }

    /// <summary>He has played at another ball than the one that came, and has nothing for it: everybody sees that.</summary>
    public bool IsFooled => Opinion is BallOpinion.Fooled or BallOpinion.Deceived && !IsHitInTime && Runs.totalCountThroughRunning == 0
        && mScoreManager.currentBallResult is BallResult.eNone or BallResult.eRun0;

    /// <summary>Whoever has just read that he was hit in time won't believe that the ball was too good.</summary>
    public bool IsHitInTime => Shot.CurrentBatsmanOutput.IsHit() && StrokeTiming.currentHitTiming.Word() is "PERFECT" or "GOOD";

    /// <summary>
    /// After a boundary or a wicket comes a film: what there is to learn from the ball is read when the next one is prepared, even by another bowler.
    /// </summary>
    public (bool IsPraise, string Words)? Hindsight { get; set; }

    /// <summary>What the ball was worth by itself, from −1 for a gift to 1.</summary>
    public float Danger { get; private set; }

    /// <summary>The ball is more than he can deal with, also where he wanted nothing from it.</summary>
    private BallOpinion trouble;

    /// <summary>
    /// What speaks for the ball and against it: its length, line, pace and movement, that it is a special one, and how late one sees it. Weighed
    /// before it is bowled, for it changes its pace where it pitches.
    /// </summary>
    private readonly float[] weights = new float[6];

    public bool IsTroubled => trouble != BallOpinion.Usual;

    /// <summary>He has lost it among what is not there.</summary>
    public bool IsDeceived => trouble == BallOpinion.Deceived;

    /// <summary>Whether a ball that troubles him goes past his bat, or takes its edge. He is beaten by it then, and the bowler may know.</summary>
    public bool Beats()
    {
        if (trouble == BallOpinion.Usual || !Draw(Table.Beaten[level])) return false;
        Opinion = trouble;
        return true;
    }

    /// <summary>Something is there that was not there before, and he does not see it.</summary>
    public bool Overlooks() => Draw(Table.Fooled[level]);

    private BatterEyeTable Table => Tables.Get<BattingBotTable>("batting-bot").Eye;

    /// <summary>
    /// How much good balls impress it. The weak sides of somebody's first matches would make nothing at all against a bowler who knows what
    /// he does, and he would never be in danger.
    /// </summary>
    private float Awe => Fixture.FirstMatches == null ? 1 : 0.55f;

    /// <summary>Looks at a ball before it plays it, and thinks again about what it wanted from it.</summary>
    public AIBattingOutComes Judge(MyBowlingData ball, AIBattingOutComes wanted, int level)
    {
        this.level = level;
        Weigh(ball);
        var now = new Seen(CurrentBowler.GetMyCharacterId, ball.pitchPointerPosz, ball.pitchPointerPosx, ball.finalSpeedValue,
            ball.finalSpinValue, ball.finalSwingValue);
        if (balls.Count > 0 && balls[0].Who != now.Who) Forget();
        Opinion = Expected() is not { } expected ? BallOpinion.Usual
            : IsLike(now, expected.Ball) ? Draw(Table.Reads[level] + 20 * expected.Surety) ? BallOpinion.Foreseen : BallOpinion.Usual
            : IsOther(now, expected.Ball) && Draw(Table.Fooled[level] * Awe) ? BallOpinion.Fooled
            : BallOpinion.Usual;
        var familiar = 1 + balls.Count(each => IsLike(now, each));
        Remember(now);
        // Who gets something else with every ball never finds his feet.
        if (Opinion == BallOpinion.Usual && different >= Table.BallsToRead && Draw(Table.Fooled[level] * Table.Unsettles * Awe))
            Opinion = BallOpinion.Unsettled;
        var view = AtWork.View;
        if (view.DotKnowsWay || view.Arrow) Opinion = BallOpinion.Shown;
        else if (view.Deceives && Draw(Table.Fooled[level])) Opinion = BallOpinion.Deceived;
        if (Opinion == BallOpinion.Usual)
        {
            // The best ball frightens him less when he has just seen it.
            if (Draw(Danger > 0 ? Danger * Table.Respect * Awe / familiar : -Danger * Table.Respect))
                Opinion = Danger > 0 ? BallOpinion.TooGood : BallOpinion.Loose;
        }
        var then = Opinion switch
        {
            BallOpinion.Foreseen or BallOpinion.Loose or BallOpinion.Shown => Better(wanted), BallOpinion.Usual => wanted, _ => Worse(wanted),
        };
        trouble = Opinion is BallOpinion.Fooled or BallOpinion.Unsettled or BallOpinion.Deceived or BallOpinion.TooGood ? Opinion : BallOpinion.Usual;
        // What changes nothing is not worth a word.
        if (then == wanted) Opinion = BallOpinion.Usual;
        return then;
    }

    /// <summary>What must come now if he goes on as before: the same again, or the same two or three in turn.</summary>
    private (Seen Ball, int Surety)? Expected()
    {
        for (var back = 1; back <= balls.Count; back++)
        {
            // A ball that comes again is seen sooner than a pattern.
            var surety = repeats[back - 1] - (back == 1 ? Table.BallsToRead - 1 : back);
            if (surety >= 0) return (balls[back - 1], surety);
        }
        return null;
    }

    /// <summary>Where it waits for the next ball, when this bowler has let it see a pattern.</summary>
    public Vector3? ExpectedPlace => balls.Count > 0 && balls[0].Who == CurrentBowler.GetMyCharacterId && Expected() is { Ball: var ball }
        ? new(ball.Line, 0, ball.Length) : null;

    /// <summary>A ball that pitches there is another one, whatever its pace and turn are.</summary>
    public bool IsElsewhere(Vector3 place) => ExpectedPlace is { } waits && MathF.Abs(place.Z - waits.Z) > OtherLength;

    private void Remember(Seen now)
    {
        for (var back = 1; back <= Memory; back++) repeats[back - 1] = back <= balls.Count && IsLike(now, balls[back - 1]) ? repeats[back - 1] + 1 : 0;
        different = balls.Count > 0 && IsOther(now, balls[0]) ? different + 1 : 0;
        balls.Insert(0, now);
        if (balls.Count > Memory) balls.RemoveAt(Memory);
    }

    private void Forget()
    {
        balls.Clear();
        Array.Clear(repeats);
        different = 0;
    }

    /// <summary>The bowler reads in a few words why his ball did well or badly.</summary>
    public string Reason => Opinion switch
    {
        BallOpinion.Foreseen => $"{Name} SAW THAT COMING! CHANGE LENGTH OR PACE",
        BallOpinion.Shown => $"{Striker.GetCharacterData.abilityName.ToUpperInvariant()}: {Name} KNEW WHERE IT WOULD COME",
        BallOpinion.Fooled => $"FOOLED! {Name} EXPECTED THE SAME AGAIN",
        BallOpinion.Unsettled => $"NO TWO BALLS ALIKE: {Name} CAN'T SETTLE",
        BallOpinion.Deceived => $"{Name} HAD NO IDEA WHERE IT WAS GOING",
        BallOpinion.TooGood => $"TOO GOOD FOR {Name}: {Strength}",
        BallOpinion.Loose => $"EASY TO HIT: {Weakness}",
        _ => "",
    };

    /// <summary>So much speaks for a ball that nobody can blame it.</summary>
    private const float GoodBall = 0.15f;

    /// <summary>Where neither guile nor luck decided: whether the bowler may bowl that again, and what to make better.</summary>
    public (bool IsPraise, string Words) Afterthought(bool isOut) => (isOut, Danger >= GoodBall) switch
    {
        (true, true) => (true, $"WELL BOWLED: {Strength}"),
        (true, false) => (true, $"YOU GOT AWAY WITH THAT ONE: {Weakness}"),
        (false, true) => (true, Condolence),
        _ => (false, $"{Name} LIKES THAT: {Weakness}"),
    };

    private static readonly string[] Condolences =
    [
        "GOOD BALL, BUT * HIT IT EVEN BETTER", "NOTHING WRONG WITH YOUR BALL. WELL PLAYED, *!", "* NEEDED A GREAT SHOT FOR THAT ONE",
        "ONLY A SHOT LIKE *'S BEATS THAT BALL",
    ];

    private Turns Spoken => field ??= new(Match.LookChance.Beside(19));

    /// <summary>In a bad over he needs more than one.</summary>
    private string Condolence => Spoken.Next(Condolences).Replace("*", Name, StringComparison.Ordinal);

    /// <summary>What the bowler's special ball has brought him; nothing where it was hit for more.</summary>
    public string? OfTrick(bool isOut, int runs)
    {
        if (Delivery.VariationBallType <= 0) return null;
        return (isOut, runs, Shot.CurrentBatsmanOutput.IsHit()) switch
        {
            (true, _, false) => $"{Name} HAD NO ANSWER TO {Trick}",
            // Hit well or badly: somebody has caught it, or was quicker than a runner.
            (true, _, true) => $"{Trick} BROUGHT THE WICKET",
            (_, 0, false) => $"{Trick} BEAT {Name}",
            (_, 0, true) => $"NO RUN OFF {Trick}",
            (_, 1, _) => $"ONLY ONE RUN OFF {Trick}",
            _ => null,
        };
    }

    private string Trick => $"YOUR {VariationBall.NameOf(CurrentBowler.GetCharacterData, BowlingMeter.ClassOf(CurrentBowler.GetCharacterData).Variation)}";

    private string Name => Striker.GetCharacterData.mCharacterName.ToUpperInvariant();

    private bool Draw(float percent) => Chance.Int(0, 100) < percent;

    /// <summary>Metres: within these two a ball lands in the same place, beyond the third it is quite another length.</summary>
    public const float SameLength = 1.3f, SameLine = 0.35f;
    private const float OtherLength = 2.5f;

    private static bool IsLike(Seen a, Seen b) => MathF.Abs(a.Length - b.Length) < SameLength && MathF.Abs(a.Line - b.Line) < SameLine
        && MathF.Abs(a.Pace - b.Pace) < 0.003f && MathF.Abs(a.Turn - b.Turn) < 0.05f && MathF.Abs(a.Swing - b.Swing) < 0.12f;

    /// <summary>So different that one has to begin anew with the feet.</summary>
    private static bool IsOther(Seen a, Seen b) => MathF.Abs(a.Length - b.Length) > OtherLength || MathF.Abs(a.Pace - b.Pace) > 0.005f
        || MathF.Abs(a.Turn - b.Turn) > 0.09f || MathF.Abs(a.Swing - b.Swing) > 0.3f;

    private void Weigh(MyBowlingData ball)
    {
        var (arm, now) = (BowlerStrength.Of(Match), AtWork.Bowler);
        (weights[0], weights[1], weights[2]) = (OfLength(ball), OfLine, OfPace(ball) + OfHelp(arm, now));
        (weights[3], weights[4], weights[5]) = (OfMovement(ball), OfVariation(ball), (arm.DotSeenFrom - now.DotSeenFrom) * OfMetre);
        Danger = Math.Clamp(weights.Sum(), -1, 1);
    }

    private float OfLength(MyBowlingData ball) => PitchLength.GetBallLength(ball.pitchPointerPosz) switch
    {
        BallLengthType.yorker => 0.7f, BallLengthType.fullLength => -0.35f, BallLengthType.goodLength => 0.25f,
        // A slow one sits up; a fast one is at his throat before he knows.
        _ => !CurrentBowler.GetMyBowllingClass.IsSpinBowlingClass() && ShareOfPace(ball) > Hurries ? 0.2f : -0.3f,
    };

    private const float Hurries = 0.8f;

    /// <summary>At the stumps he must play it; far outside he has room for his arms.</summary>
    private float OfLine => MathF.Abs(Trajectory.GetPredictedBallHitPos().X) switch { < 0.35f => 0.15f, < 0.9f => 0, _ => -0.45f };

    private float OfPace(MyBowlingData ball) => 0.5f * (ShareOfPace(ball) - 0.6f);

    /// <summary>Nobody is ready for what no arm can do: pace that comes from the ball, the pitch or an ability.</summary>
    private static float OfHelp(BowlerStrength arm, BowlerStrength now) =>
        now.AddedSpeed / 100 + 2 * (arm.Fastest / now.Fastest - 1) + 0.9f * (now.Skid - arm.Skid);

    /// <summary>What it weighs that the red ball is seen a metre later than usual.</summary>
    private const float OfMetre = 0.15f;

    /// <summary>From 0 for his slowest ball to 1 for his fastest.</summary>
    private float ShareOfPace(MyBowlingData ball) =>
        Delivery.BallMovement is { MinSpeedFinalValue: var slow, MaxSpeedFinalValue: var fast } && slow > fast
        ? (slow - ball.finalSpeedValue) / (slow - fast) : 0.6f;

    /// <summary>In the air or off the pitch: he has to follow it.</summary>
    private float OfMovement(MyBowlingData ball) => MathF.Min(Turned + MathF.Abs(ball.finalSwingValue), 0.6f) - 0.15f;

    private float Turned => MathF.Abs(Trajectory.GetPredictedBallHitPos().X - Trajectory.GetPredictedBallHitPosWithoutTurn().X);

    /// <summary>A bowler's special ball is something else than it seems; the more fair ones came before it, the more it has.</summary>
    private static float OfVariation(MyBowlingData ball) => ball.VariationBallType > 0 ? 0.2f + 0.1f * ball.variationBallCounter : 0;

    private string Strength => Best(-1) switch
    {
        0 => "THE LENGTH", 1 => "ON THE STUMPS", 2 => "THE PACE", 4 => Trick, 5 => "SEEN TOO LATE",
        _ => Turned < MathF.Abs(Delivery.myBowlingData.finalSwingValue) ? "THE SWING" : "THE TURN",
    };

    private string Weakness => Best(1) switch
    {
        0 => PitchLength.GetBallLength(Delivery.myBowlingData.pitchPointerPosz) == BallLengthType.shortLength ? "TOO SHORT" : "TOO FULL",
        1 => "TOO WIDE", 2 => "TOO SLOW",
        _ => CurrentBowler.GetMyBowllingClass.IsSpinBowlingClass() ? "NO TURN" : "NO SWING, NO CUT",
    };

    /// <summary>What speaks most against the ball, or for it.</summary>
    private int Best(int sign)
    {
        var best = 0;
        for (var i = 1; i < weights.Length; i++)
            if (sign * weights[i] < sign * weights[best]) best = i;
        return best;
    }

    private AIBattingOutComes Better(AIBattingOutComes wanted) => wanted switch
    {
        AIBattingOutComes.eFour or AIBattingOutComes.eSix => AIBattingOutComes.eSix,
        // He has waited for it, and the better he is, the less mercy there is.
        _ when Opinion is BallOpinion.Foreseen or BallOpinion.Shown => Opinion == BallOpinion.Foreseen && Draw(Table.Reads[level])
            ? AIBattingOutComes.eSix : AIBattingOutComes.eFour,
        AIBattingOutComes.eOut => AIBattingOutComes.eZero, AIBattingOutComes.eZero => AIBattingOutComes.eSingle, _ => AIBattingOutComes.eFour,
    };

    private AIBattingOutComes Worse(AIBattingOutComes wanted) => wanted switch
    {
        AIBattingOutComes.eOut => wanted,
        AIBattingOutComes.eZero => Draw(Table.Falls[level]) ? AIBattingOutComes.eOut : wanted,
        AIBattingOutComes.eSix or AIBattingOutComes.eFour => Draw(2 * Table.Falls[level]) ? AIBattingOutComes.eOut : AIBattingOutComes.eSingle,
        _ => AIBattingOutComes.eZero,
    };
}

/// <param name="BallsToRead">So many balls alike, and the next one is expected.</param>
/// <param name="Reads">For each difficulty from 0, percent of such balls that it sees coming.</param>
/// <param name="Fooled">Percent of other balls that surprise it then.</param>
/// <param name="Unsettles">Share of these where no ball was like the one before.</param>
/// <param name="Respect">Percent of the best and of the worst balls that it plays as they deserve.</param>
/// <param name="Beaten">For each difficulty, percent of the balls too good for it that its bat misses or only nicks, when
/// it gets nothing from them anyway.</param>
/// <param name="Falls">For each difficulty, percent of the balls too good for it that get its wicket; twice as many when it wanted a boundary.</param>
public sealed record BatterEyeTable(int BallsToRead, float[] Reads, float[] Fooled, float Unsettles, float Respect, float[] Beaten, float[] Falls);
