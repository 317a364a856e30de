using System.Numerics;
using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

/// <summary>Tells the batter in one short line what went wrong with his stroke, or right.</summary>
public sealed class BattingFeedbackController : Component
{
    private const string
        ReleaseBeforeBowlerThrow = "HOLD <color=#FFFF00>YELLOW STICK</color>, RELEASE AFTER THE BOWLER BOWLS",
        PlayWithoutOverlap = "<color=#40D5F5>OVERLAP</color> THE <color=red>RED TARGET</color> TO HIT WITH POWER",
        IncorrectBatsmanPos = "INCORRECT BATSMAN POSTION FOR THIS SHOT",
        ScopeNotActivated = "SCOPE NOT ACTIVATED",
        Edge = "<color=#FFFF00>LOW POWER</color>. MOVE SCOPE CLOSER TO <color=red>RED TARGET</color>";

    private PhysicsSceneManager match = null!;
    private Tween? pending;
    private readonly Dictionary<Subject, int> told = [];

    /// <summary>His timing is praised only if it was good.</summary>
    private string WithoutOverlap => match.StrokeTiming.currentHitTiming.Word() is "GOOD" or "PERFECT"
        ? "GOOD TIMING, " + PlayWithoutOverlap : PlayWithoutOverlap;

    /// <summary>With his scope on the ball it was his timing: a very good one finds the edge then.</summary>
    private string WhyEdge => match.Shot.mEdgeConnectZone != 0 ? Edge
        : $"TOO <color=red>{(match.StrokeTiming.currentHitTiming < BatsmanHitTiming.ePerfectTiming ? "EARLY" : "LATE")}</color> FOR SUCH A GOOD BALL: IT FOUND THE EDGE";

    private bool IsSwipe => match.Fixture.mCurrentBattingControlType == BattingControlType.SwipeToHit;

    public void InitBattingFeedbackController(PhysicsSceneManager sceneManager) => match = sceneManager;

    /// <summary>The player let go before the bowler did.</summary>
    public void ShowFeedbackOnTryToHitBeforeBallThrow()
    {
        match.Ball.Moments.Note(BallMoment.LetGoTooSoon);
        if (IsSwipe)
        {
            Show(false, "WAIT TILL THE BOWLER RELEASES THE BALL", 1.5f);
            return;
        }
        Show(false, ReleaseBeforeBowlerThrow, 1.5f);
        match.Commentator.Say(CommentarySounds.Commentary_Tutorial_HoldControl_Short);
    }

    public void ShowAutoLockFeedBackText(bool on) => Show(true, on ? "AUTO-LOCK ON" : "AUTO-LOCK OFF", 0);

    /// <param name="wasScopeUsed">The player has touched the scope in this ball.</param>
    /// <param name="wasOff">The ball was outside the scope when he hit.</param>
    public void ShowFeedbackAfterBallDelivered(BatsmanOutput output, bool wasScopeUsed, bool wasOff)
    {
        if (!wasScopeUsed)
        {
            var isHitBySwipe = IsSwipe && output.IsHit();
            Show(false, isHitBySwipe ? "<color=red>0% POWER!</color> " + ScopeNotActivated : ScopeNotActivated, isHitBySwipe ? 2.5f : 2,
                help: $"Hold the yellow stick. {(IsSwipe ? "Swipe" : "Let go")} when the ball arrives");
            return;
        }
        switch (output)
        {
            case <= BatsmanOutput.eAverageShot when wasOff: Show(false, WithoutOverlap, 2.5f); break;
            case BatsmanOutput.ePerfectShot: Show(true, "PERFECT", 0, delay: 1); break;
            case BatsmanOutput.eOutsideEdge or BatsmanOutput.eInsideEdge: TellWithNextBall(new(Subject.Edge, WhyEdge)); break;
            case BatsmanOutput.eOutOfScope when Preferences.GetInt(Constants.PlayerPrefNames.OutOfScopeFeatureStatus, 1) == 1:
                Show(false, WithoutOverlap, 2.5f);
                break;
            case BatsmanOutput.eBatsmanTooFar or BatsmanOutput.eIncorrectBatsmanPos: Show(false, IncorrectBatsmanPos, 2); break;
            case BatsmanOutput.eEarlyMiss: Show(false, WhenMissed("EARLY", wasOff), 2.2f); break;
            case BatsmanOutput.eLateMiss: Show(false, WhenMissed("LATE", wasOff), 2); break;
            case BatsmanOutput.eNoShotPlayed:
                Show(false, IsSwipe ? "SWIPE AT THE RIGHT TIME TO HIT THE SHOT" : "RELEASE THE <color=#FFFF00>YELLOW STICK</color> TO HIT THE SHOT", 2);
                break;
        }
    }

    /// <summary>The ball that flies ahead has found out what comes of the hit; only then something is said of it.</summary>
    /// <param name="known">Hears it first.</param>
    /// <param name="forMore">What his hand does for more power; nothing where it can do no more.</param>
    /// <param name="aimedWall">Between walls: the place on them that he meant.</param>
    public IEnumerable<Wait> TellWhereItGoes(BatsmanOutput output, float power, Vector2? dot, float angle,
        Action<ShotFate>? known = null, string? forMore = null, Vector3? aimedWall = null)
    {
        var foresight = match.Foresight;
        while (foresight.Fate == ShotFate.Open || match.mCurrentGamePlayState < GamePlayState.eBallInField)
        {
            if (match.mCurrentGamePlayState > GamePlayState.eFielderFieldBall) yield break;
            yield return Wait.NextFrame;
        }
        known?.Invoke(foresight.Fate);
        TellWhy(output, foresight.Fate, power, dot, angle, forMore, aimedWall);
    }

    /// <summary>
    /// While the ball runs he has eyes for it alone. What decided his stroke, and what would have been better, he reads in one sentence when he thinks of the next one.
    /// </summary>
    /// <param name="dot">Where the ball lay in the scope; nothing where there is none.</param>
    /// <param name="angle">Of the shot, clockwise from down the pitch.</param>
    private void TellWhy(BatsmanOutput output, ShotFate fate, float power, Vector2? dot, float angle, string? forMore, Vector3? aimedWall)
    {
        if (!output.IsEdge() && fate != ShotFate.Covered && IsPerfect(output)) Show(true, "PERFECT", 0, BeforeBoard(1));
        // Where an edge flies has nothing to do with where he aimed.
        Hint? hint = output.IsEdge() ? new(Subject.Edge, WhyEdge) : fate switch
        {
            ShotFate.Boundary or ShotFate.Board when aimedWall is { } aim && WhyNotThere(aim) is { } why => why,
            ShotFate.Boundary => MetresShortOfSix is { } missing ? new(Subject.Six, WhyNoSix(output, power, angle, missing)) : null,
            ShotFate.Board => BetterBoard(angle),
            ShotFate.Covered => WhyCovered(output, power, dot, angle, forMore),
            ShotFate.Gap when IsPerfect(output) && match.IsOutdoor && match.mBatsmanManager.Gaps.TurnToGap(angle) is { } turn =>
                new(Subject.Gap, $"WELL HIT, BUT A FIELDER CUT IT OFF: AIM {Side(angle, turn)}{KeyFor(turn)}"),
            _ => null,
        };
        if (hint is { } more) TellWithNextBall(more);
    }

    private enum Subject { Edge, Timing, Scope, Side, Gap, Board, Aim, Six }

    private readonly record struct Hint(Subject About, string Words);

    private Hint? WhyCovered(BatsmanOutput output, float power, Vector2? dot, float angle, string? forMore)
    {
        const float strong = 80, felt = 10;
        var (force, gaps) = (match.ShotForce, match.mBatsmanManager.Gaps);
        if (output is BatsmanOutput.eGoodShot or BatsmanOutput.eAverageShot)
            return new(Subject.Timing,
                $"A LITTLE TOO <color=red>{(match.StrokeTiming.currentHitTiming < BatsmanHitTiming.ePerfectTiming ? "EARLY" : "LATE")}</color> FOR FULL POWER");
        // What the side of the shot has cost is not the scope's fault.
        if (power < strong * (1 - force.mPenaltyPercentage / 100))
            return new(Subject.Scope,
                FormattableString.Invariant($"IN TIME, BUT {(dot is { } at ? $"THE <color=#40D5F5>SCOPE</color> WAS TOO {Off(at)}: " : "ONLY WITH ")}{power:0}% POWER{(forMore == null ? "" : ": " + forMore)}"));
        if (force.mPenaltyPercentage >= felt || force.mCurrentPenaltyType == PenaltyType.eMaxPenalty)
            return TurnToEasierSide(angle) is { } easier ? new(Subject.Side, $"FOR FULL POWER AIM {Side(angle, easier)}{KeyFor(easier)}") : null;
        return new(Subject.Gap, gaps.TurnToGap(angle) is { } turn ? $"WELL HIT, BUT AT A FIELDER: AIM {Side(angle, turn)}{KeyFor(turn)}"
            : "WELL HIT, BUT FIELDERS EVERYWHERE: TRY LOFTING IT");
    }

    /// <summary>He has aimed at a better board than the one that his ball has met.</summary>
    private Hint? WhyNotThere(Vector3 aimed)
    {
        var (hall, worth, met) = (Tables.Get<ArenaTable>("arena"), new BallWorth(), match.mScoreManager.mHitPoint);
        var meant = worth.Declared(hall.WorthAt(StadiumManager.ArenaLayoutOf(match.Fixture.mCurrentStadiumName), aimed), default, false);
        var runs = worth.Declared(match.mScoreManager.mFirstWallHitResult, default, false);
        if (runs >= meant) return null;
        var isHigh = met.Y > hall.RowHeight;
        return new(Subject.Aim, isHigh == aimed.Y > hall.RowHeight ? $"YOUR BALL STRAYED FROM THE {meant} TO A {runs}: AIM AT THE MIDDLE OF A BOARD"
            : isHigh ? $"YOUR BALL ROSE OVER THE {meant} AND MET A {runs}"
            : $"YOUR BALL CAME DOWN TOO SOON FOR THE {meant} AND MET A {runs}");
    }

    /// <summary>The best hit brings no more than its board says: who aims at a poor one reads where a good one is.</summary>
    private Hint? BetterBoard(float angle)
    {
        const int poor = 2, good = 4;
        var runs = new BallWorth().Declared(match.mScoreManager.mFirstWallHitResult, default, false);
        return runs <= poor && match.mBatsmanManager.Gaps.TurnToGap(angle, good) is { } turn
            ? new(Subject.Board, $"WELL HIT, BUT THAT BOARD IS A {runs}: AIM {Side(angle, turn)}{KeyFor(turn)}") : null;
    }

    /// <summary>Between walls it is read while the ball is on its way: when it strikes, the board has the word.</summary>
    private float BeforeBoard(float usual) => match.IsOutdoor ? usual : 0;

    /// <summary>Whoever has lifted the ball and got a four wants to know what was missing.</summary>
    private float? MetresShortOfSix
    {
        get
        {
            const float near = 15;
            var missing = match.Fixture.GetCurrentStadiumSizeUnit - match.Foresight.mBallFirstGroundedDistance;
            return match.IsOutdoor && match.ShotForce.IsloftedShot && missing is > 0 and < near ? MathF.Ceiling(missing) : null;
        }
    }

    /// <summary>Nobody is told the same thing all evening.</summary>
    private const int MostAlike = 2;

    private void TellWithNextBall(Hint more)
    {
        const float toRead = 4;
        if (told.GetValueOrDefault(more.About) >= MostAlike) return;
        match.mGamePlayUIController.Advice.Keep(() =>
        {
            told[more.About] = told.GetValueOrDefault(more.About) + 1;
            Show(false, more.Words, toRead);
        });
    }

    /// <summary>What has cost him the six, and if it was nothing that he did: what would have brought it.</summary>
    private string WhyNoSix(BatsmanOutput output, float power, float angle, float missing)
    {
        const float felt = 5;
        var (timing, penalty, middle) = (match.StrokeTiming.currentHitTiming, match.ShotForce.mPenaltyPercentage, match.AtWork.Striker.Middle);
        var what = FormattableString.Invariant($"THAT FOUR WAS {missing} M SHORT OF A SIX");
        if (output > BatsmanOutput.ePerfectShotWithLowPower) return $"A LITTLE {(timing < BatsmanHitTiming.ePerfectTiming ? "EARLY" : "LATE")}: {what}";
        if (penalty >= felt) return $"LESS POWER TO THAT SIDE: {what}";
        if (power < middle - felt) return FormattableString.Invariant($"ONLY {power:0}% POWER: {what}");
        return match.Ball.Carry.TurnToSix(match.Shot.IkGoalPose, angle, power) is { } turn
            ? $"{what}: AIM {Side(angle, turn)}{KeyFor(turn)}" : $"{what}: HIGHER LEVELS HIT FARTHER";
    }

    /// <summary>Nothing is perfect that has cost power.</summary>
    private bool IsPerfect(BatsmanOutput output) => output <= BatsmanOutput.ePerfectShotWithLowPower && match.ShotForce.mPenaltyPercentage <= 0;

    /// <summary>Where the scope was, seen from the ball.</summary>
    private static string Off(Vector2 dot) => MathF.Abs(dot.X) > MathF.Abs(dot.Y) ? dot.X > 0 ? "FAR LEFT" : "FAR RIGHT" : dot.Y > 0 ? "LOW" : "HIGH";

    /// <summary>Which way on the screen a shot turns. Behind the bat the key for right leads to the left: there it only goes on round.</summary>
    private static string Side(float angle, float turn)
    {
        var (from, to) = (MathF.SinCos(float.DegreesToRadians(angle)), MathF.SinCos(float.DegreesToRadians(angle + turn)));
        if (MathF.Abs(to.Sin - from.Sin) <= MathF.Abs(to.Cos - from.Cos)) return to.Cos > from.Cos ? "STRAIGHTER" : "FARTHER BACK";
        return from.Cos < 0 ? "FARTHER ROUND" : to.Sin > from.Sin ? "MORE TO THE RIGHT" : "MORE TO THE LEFT";
    }

    /// <summary>Degrees, clockwise, until the coming ball costs the shot no power. Nothing where it does everywhere.</summary>
    public float? TurnToEasierSide(float angle)
    {
        var free = match.ShotForce.GetNonPenaltyZoneList();
        float? least = null;
        foreach (var zone in free)
            if (Angles.Between(angle, match.ShotForce.GetAngleBasedOnZoneId(zone, aWithLeftyCheck: false)) is var turn
                && !(MathF.Abs(turn) >= MathF.Abs(least ?? 999)))
                least = turn;
        ListPool<ZoneId>.Release(free);
        return least;
    }

    /// <summary>Up and down are no keys: whoever turns his shot by them reads which one does it.</summary>
    public static string KeyFor(float turn) => Sticks.AreInHand || KeyCap.IsPad ? "" : turn > 0 ? " (D)" : " (A)";

    private string WhenMissed(string when, bool wasOff)
    {
        if (wasOff)
            return $"<color=red>TOO {when}</color>, {(IsSwipe ? "OVERLAP" : "<color=#40D5F5>OVERLAP</color>")} WITH THE <color=red>RED TARGET</color> FIRST";
        if (match.StrokeTiming.mIsPerfectTimeZoneOnPitchOn)
            return $"PLAYED <color=red>{when}</color>. {(IsSwipe ? "SWIPE" : "RELEASE")} WHEN BALL IS IN <color=#038020>GREEN ZONE</color>";
        return $"YOU {(IsSwipe ? "SWIPED" : "RELEASED")} TOO <color=red>{when}</color>";
    }

    /// <summary>A line that still waits gives way to the new one.</summary>
    /// <param name="help">What he does about it, for whom the words are new.</param>
    private void Show(bool isPraise, string text, float seconds, float delay = 0, string help = "")
    {
        (text, help) = (Sticks.InWords(text), Sticks.InWords(help));
        pending?.Cancel();
        pending = null;
        var line = match.mGamePlayUIController.inGameFeedBackPanel;
        if (delay <= 0) Say();
        else pending = this.After(delay, Say).InRealTime();

        void Say() => line.FeedBackText(isPraise, text, seconds, isOfStroke: true, help: help);
    }
}
