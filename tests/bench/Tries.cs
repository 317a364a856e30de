/*
 * Runs a headless game for each trial and prints one line of figures for each scored ball, so that
 * the effect of a single ability, boost, booster or pitch can be read off. Play takes the trials
 * from All, keeps those asked for by name, lets Lines play them on several threads and prints the
 * texts once they are all done. Each call of Lines starts a host of its own and shares nothing
 * with the others but the dictionary that takes its text.
 */
using System.Collections.Concurrent;
using System.Numerics;
using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Bench;

/// <summary>Plays balls in which one ability, boost, booster or pitch is at work.</summary>
internal static class Tries
{
    public static bool Play(Options options)
    {
        var stadium = Enum.Parse<StadiumName>(options.Get("stadium", nameof(StadiumName.Outdoor_Jamaica)));
        var (seed, only) = (options.Get("seed", 1), options.Get("only", ""));
        // Names must match exactly, as in "my ExtraPower,Spin pitch". The index in this shortened
        // list is added to the seed: with seed 1 the fifth trial plays seed 5 in a full run, but
        // seed 1 when it is the only one chosen. To repeat it alone, pass the seed it had.
        var tries = All().Where(each => only == "" || only.Split(',').Contains(each.Name)).ToArray();
        var told = new ConcurrentDictionary<int, string>();
        // The threads end in any order, so each text is stored under its index and printed
        // afterwards in the order of the trials.
        Parallel.For(0, tries.Length, new ParallelOptions { MaxDegreeOfParallelism = options.Get("threads", 4) }, i => told[i] = Lines(tries[i], seed + i, stadium));
        for (var i = 0; i < tries.Length; i++) Console.Write(told[i]);
        return true;
    }

    private static IEnumerable<Trial> All()
    {
        foreach (var ability in Enum.GetValues<AbilityType>()) yield return new Trial(ability.ToString(), ability);
        (AttributeBoostType Type, float X, float Y)[] numbers =
        [
            (AttributeBoostType.ExtraPower, 12, 0), (AttributeBoostType.ExtraTiming, 0.3f, 0), (AttributeBoostType.ExtraScopePower, 65, 100), (AttributeBoostType.ExtraSpeed, 10, 0),
            (AttributeBoostType.ExtraSpin, 4, 0), (AttributeBoostType.LateRedDot, 1, 0), (AttributeBoostType.Misfielding, 8, 0), (AttributeBoostType.ExtraSkid, 20, 0),
            (AttributeBoostType.LowScopePower, 45, 85), (AttributeBoostType.ScopeSize, 60, 0), (AttributeBoostType.CatchDrop, 8, 0),
        ];
        // Each boost gives two trials, one in which the player has it and one in which the other
        // side does, so both directions can be compared.
        foreach (var (type, x, y) in numbers)
        {
            var boost = new GearBoostInfo(type, null, x, y);
            yield return new Trial($"my {type}", Mine: boost);
            yield return new Trial($"their {type}", Theirs: boost);
        }
        foreach (var type in Enum.GetValues<FuntionalityBoostType>())
        {
            var boost = new GearBoostInfo(null, type, 0, 0);
            yield return new Trial($"my {type}", Mine: boost);
            yield return new Trial($"their {type}", Theirs: boost);
        }
        foreach (var batting in new[] { ConsumableType.eBattingPowerPlay, ConsumableType.eBattingScoreAddingZone }) yield return new Trial(batting.ToString(), Batting: batting);
        foreach (var bowling in new[] { ConsumableType.eBowlingFogOnMinimap, ConsumableType.eBowlingHideNoBallZone }) yield return new Trial(bowling.ToString(), Bowling: bowling);
        foreach (var pitch in new[] { "Batting", "Fast", "Spin" }) yield return new Trial($"{pitch} pitch", Pitch: pitch);
    }

    private static string Lines(Trial what, int seed, StadiumName stadium)
    {
        var lines = new System.Text.StringBuilder();
        using var game = HeadlessHost.Start(seed);
        // Even seeds let the player bat and odd ones let him bowl, so neighbouring trials change
        // sides.
        var play = what.Start(seed, stadium, seed % 2 == 0 ? PlayerState.eBattingTeam : PlayerState.eBowlingTeam);
        var match = play.Match;
        play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (match, Skill.Of("fair"), seed));
        var isOver = false;
        play.Finished += _ => isOver = true;
        var used = "";
        match.GamePlayStateChanged += (_, state) =>
        {
            // Noted when the ball is thrown and kept until BallScored prints it, so the line names
            // the abilities of the throw and not those of the moment of scoring.
            if (state == GamePlayState.eBowlerThrowBall) used = $"{match.mAbilityManager.GetCurrentBattingAbilityType()} {match.mAbilityManager.GetCurrentBowlingAbilityType()}";
        };
        match.BallScored += () =>
        {
            var (ball, shot, score, field) = (match.myBowlingData, match.myBattingData, match.mScoreManager, match.mFielderManager);
            lines.Append(FormattableString.Invariant($"{what.Name}: {(match.IsBatting ? "player" : "computer")} {used} ")
                + FormattableString.Invariant($"{score.currentBallResult} {score.resurveInCaseOfNoBall} {score.currentBallTotalRun} ran {match.Ball.mScoreBroadcastData.mCountThroughRunning} ")
                + FormattableString.Invariant($"{match.Delivery.currentBowlingSpeed:0.0} {ball.finalSpeedValue:0.0000} {ball.finalSpinValue:0.000} {ball.finalSwingValue:0.000} {ball.finalExtraBounceValue:0.000} {ball.ballSkidPerentage:0.000} ")
                + FormattableString.Invariant($"{ball.pitchPointerPosx:0.00} {ball.pitchPointerPosz:0.00} {ball.whiteDotAppearenceTime:0.0} {ball.isNoBall} ")
                + FormattableString.Invariant($"{(BatsmanOutput)shot.finalBatsmanOutput} {(BatsmanHitTiming)shot.batsmanHitTiming} {shot.crossHairForce:0.0} {shot.finalShotAngle:0.0} {match.ShotForce.mFinalVelocity:0.00} ")
                + FormattableString.Invariant($"{field.fielderIndex} {field.mFieldingAnimType} {field.mIsMissField} {field.mCurrentCatchResult} {field.mCurrentThrowBallEnd} {field.mIsDirectHit} {Time.Now:0.00}\n"));
        };
        // A match that doesn't finish within the limit adds a last line with the states in which
        // it stuck; the lines of its earlier balls are kept.
        if (!game.AdvanceUntil(() => isOver, 1500)) lines.Append($"{what.Name} hangs in {match.mCurrentGamePlayState}, {match.mCurrentGameState}.\n");
        return lines.ToString();
    }
}
