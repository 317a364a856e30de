using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

// Abilities of batters that change what a ball counts and how they can get out.

/// <summary>Neither caught nor bowled: the ball might as well be played again.</summary>
public sealed class AbilityRePlay : Ability
{
    public override bool MayGive(BallResult call) => call is not (BallResult.eCatchOut or BallResult.eBoldOut or BallResult.eLBWOut);

    /// <summary>Who is stumped or run out has nothing left that protects him.</summary>
    protected override void OnUpdate()
    {
        if (Match.mScoreManager.currentBallResult.IsOut()) EndEffects();
    }
}

/// <summary>He sees at once where the ball will be, however it turns; no haze and no false ball hides it from him.</summary>
public sealed class AbilityForesight : Ability
{
    public override BallView ForView(BallView own) => own with
    {
        DotKnowsWay = true, Dot = 1, DotGrows = false, Deceives = false, FalseDot = null, OtherFalseDot = null,
    };

    public override void On(GamePlayState state)
    {
        base.On(state);
        // It is his eye, not the bowler's.
        if (state == GamePlayState.eBowlingControlSelection && Match.IsBatting) Cast<ForeseenWay>();
    }
}

/// <summary>Every hit in time is a perfect one.</summary>
public sealed class AbilityHundredPercent : Ability
{
    public override BatterStrength ForBatter(BatterStrength own) => own with { Average = 0, Good = 0, Perfect = own.Perfect + 2 * (own.Good + own.Average) };
    public override BallView ForView(BallView own) => own with { Timing = true };
}

/// <summary>All runs of the ball count twice.</summary>
public sealed class AbilityDoubleScore : Ability
{
    public override BallWorth ForScore(BallWorth own) => own with { Times = own.Times * 2, IsSpecial = true };

    public override void On(GamePlayState state)
    {
        base.On(state);
        if (state == GamePlayState.eBowlingControlSelection) PutUp("x2", "x2");
    }
}

/// <summary>A four counts five, and a six eight.</summary>
public sealed class AbilitySupercharge : Ability
{
    private const int Four = 5, Six = 8;

    public override BallWorth ForScore(BallWorth own) => own with { Four = Four, Six = Six, IsSpecial = true };

    public override void On(GamePlayState state)
    {
        base.On(state);
        if (state == GamePlayState.eBowlingControlSelection) PutUp($"4 = {Four}", $"6 = {Six}");
    }
}

/// <summary>Runs between the wickets count twice.</summary>
public sealed class AbilityBonus : Ability
{
    public override BallWorth ForScore(BallWorth own) => own with { Run = own.Run * 2, IsSpecial = true };

    public override void On(GamePlayState state)
    {
        base.On(state);
        if (state == GamePlayState.eBowlingControlSelection) Cast<RunningLanes>();
    }
}

/// <summary>His stumps are gone until he has hit: nobody can bowl him.</summary>
public sealed class AbilitySpectralStumps : Ability
{
    public override bool HasStumps(ThrowBallEnd end) => end != ThrowBallEnd.eWkEnd || Match.mCurrentGamePlayState >= GamePlayState.eBallInField;
}

/// <summary>The stumps at the bowler's end are gone: throws there hit nothing.</summary>
public sealed class AbilityConceal : Ability
{
    public override bool HasStumps(ThrowBallEnd end) => end != ThrowBallEnd.eBowlerEnd;

    public override void On(GamePlayState state)
    {
        base.On(state);
        if (state == GamePlayState.eBowlingControlSelection) Cast<LostStumps>();
    }
}

/// <summary>Both batters run as nobody has run before.</summary>
public sealed class AbilitySprint : Ability
{
    public override BatterStrength ForBatter(BatterStrength own) => own with { Pace = 0.03f };
    public override BallWorth ForScore(BallWorth own) => own with { IsSpecial = true };

    public override BotPlan ForComputer(BotPlan own) => own with { Outcome = AIBattingOutComes.eDouble, Runs = BotRuns.AtOnce, IsSettled = true };

    /// <summary>
    /// With their first step wind rises around them, and lightning stays behind them, wherever they run. Its lines are thin: one still sees who
    /// runs there, and the field behind him.
    /// </summary>
    protected override void OnUpdate()
    {
        if (Owned.Count > 0 || !Match.mBatsmanManager.BetweenWickets.IsAnyBatsmanOutsideCrease()) return;
        foreach (var batter in new[] { Match.Striker, Match.mBatsmanManager.mNonStrikerBatsman!.myCharacter })
        {
            Owned.Add(Glow("Wind", batter.Object, 0.8f));
            foreach (var height in new[] { 0.25f, 0.6f, 0.95f })
            {
                var streak = new SceneObject("Streak", batter.Object) { LocalPosition = new Vector3(0, height, 0) };
                streak.Add<Trail>(static trail => (trail.Width, trail.Seconds, trail.Opacity, trail.Glow, trail.Head, trail.Tail) = (0.11f, 0.45f,
                    0.85f, 0.15f, new SKColor(0xFF9ADCFF), new SKColor(0xFF2F8BFF)));
                Owned.Add(streak);
            }
        }
    }
}
