using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>
/// What changes little is lost among the balls of a few matches. Here the computer thinks the same ball through hundreds of times, with it and without.
/// </summary>
public sealed class SmallInfluenceTests
{
    private const int Thoughts = 1500;

    /// <summary>
    /// Of all strokes that it has in mind: power of a six and of a single, percent of the singles in perfect time, degrees between a four and the
    /// next man, and percent of all that go where a booster adds runs.
    /// </summary>
    private readonly record struct Mind(double Boundary, double Single, double Perfect, double Free, double Added);

    [Fact]
    public void What_a_bat_or_a_booster_promises_reaches_the_computers_stroke_and_nothing_else()
    {
        var without = Think(new Trial("nothing"));
        var power = Think(With(AttributeBoostType.ExtraPower, 12));
        var timing = Think(With(AttributeBoostType.ExtraTiming, 1.5f));
        var scope = Think(With(AttributeBoostType.ExtraScopePower, 80, 100));
        // Only who reads a field well loses something when it is hidden.
        const int best = 5;
        var (clear, fog) = (Think(new Trial("clear", Difficulty: best)),
            Think(new Trial("fog", Bowling: ConsumableType.eBowlingFogOnMinimap, Difficulty: best)));

        var zones = Think(new Trial("zones", Batting: ConsumableType.eBattingScoreAddingZone));

        Assert.True(zones.Added > without.Added + 8, $"{without} > {zones}");
        Assert.InRange(power.Boundary / without.Boundary, 1.1, 1.14);
        Assert.True(timing.Perfect > without.Perfect + 12, $"{without} > {timing}");
        Assert.True(scope.Single > without.Single + 10, $"{without} > {scope}");
        Assert.True(fog.Free < clear.Free - 1, $"{clear} > {fog}");
        foreach (var (with, what) in new[] { (power, "power"), (timing, "timing"), (scope, "scope") })
        {
            if (what != "power") Assert.True(Math.Abs(with.Boundary - without.Boundary) < 2, $"{what}: {without} > {with}");
            if (what != "scope") Assert.True(Math.Abs(with.Single - without.Single) < 4, $"{what}: {without} > {with}");
            if (what != "timing") Assert.True(Math.Abs(with.Perfect - without.Perfect) < 12, $"{what}: {without} > {with}");
        }
    }

    [Fact]
    public void Nobody_oversteps_who_has_no_no_balls()
    {
        var (usual, spared) = (Bowl(ConsumableType.eNone), Bowl(ConsumableType.eBowlingHideNoBallZone));
        Assert.InRange(usual.NoBalls, 2, 8);
        Assert.Equal(0, spared.NoBalls);
        Assert.InRange(spared.Pace / usual.Pace, 0.99, 1.01);
    }

    private static Trial With(AttributeBoostType type, float x, float y = 0) => new(type.ToString(), Theirs: new GearBoostInfo(type, null, x, y));

    private static Mind Think(Trial trial)
    {
        using var game = HeadlessHost.Start();
        var match = trial.Start(1, StadiumName.Outdoor_Jamaica, PlayerState.eBowlingTeam).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        UsualBall.IsOnItsWay(match);
        var men = match.mFielderManager.FieldPlaces.ToArray();
        // For so many runs it has to try everything.
        match.mBattingAIController.SetTargetRunForAI(50);
        List<double> boundaries = [], singles = [], perfect = [], free = [], added = [];
        for (var i = 0; i < Thoughts; i++)
        {
            // Who has seen the ball before would wait for it.
            match.BeginInnings();
            match.ShotRecord.UpdateBattingDataForAI();
            var (shot, wanted) = (match.ShotRecord.myBattingData, match.mBattingAIController.mAIBallResult);
            if (wanted is AIBattingOutComes.eSingle or AIBattingOutComes.eFour) added.Add(LeadsToZone(match, shot.finalShotAngle) ? 100 : 0);
            if (wanted == AIBattingOutComes.eSix) boundaries.Add(shot.crossHairForce);
            if (wanted == AIBattingOutComes.eFour)
                free.Add(men.Min(man => MathF.Abs(Angles.Between(shot.finalShotAngle, FielderCoverAreaGenerater.GetAngleFromStrikerPos(man)))));
            if (wanted != AIBattingOutComes.eSingle) continue;
            singles.Add(shot.crossHairForce);
            perfect.Add((BatsmanHitTiming)shot.batsmanHitTiming == BatsmanHitTiming.ePerfectTiming ? 100 : 0);
        }
        return new Mind(boundaries.Average(), singles.Average(), perfect.Average(), free.Average(), added.Average());
    }

    private static bool LeadsToZone(PhysicsSceneManager match, float angle)
    {
        var zones = Tables.Get<ConsumableTable>("consumables").Outdoor.Select(zone => zone.Stretched(match.Fixture.GetCurrentStadiumSizeUnit / 60)).ToArray();
        return Enumerable.Range(5, 50).Select(far => match.mBatsmanManager.GetStrikerBatsmanPos + Zones.GetPosition(angle, far))
            .Any(at => zones.Any(zone => zone.Holds(new Vector2(at.X, at.Z))));
    }

    private static (double NoBalls, double Pace) Bowl(ConsumableType booster)
    {
        using var game = HeadlessHost.Start();
        var match = new Trial("bowls", Bowling: booster).Start(1, StadiumName.Outdoor_Jamaica, PlayerState.eBattingTeam).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        var balls = new List<MyBowlingData>();
        for (var i = 0; i < Thoughts; i++)
        {
            match.mBowlingBotSystem.PlanNextBall();
            balls.Add(match.mBowlingBotSystem.GetBowlingDataForBot());
        }
        return (100.0 * balls.Count(static each => each.isNoBall) / balls.Count, balls.Average(static each => each.finalSpeedValue));
    }
}
