/*
 * Plays whole innings with a scripted batter and checks what the game makes of the gaps between
 * fielders. The handlers of GamePlayStateChanged and BallScored carry facts from one moment of a
 * ball to a later one through captured local variables, since the field has changed by the time
 * the ball is scored. Each seed gets a game of its own, while the counts run on over all seeds and
 * are judged at the end, so that the handlers are known to have met enough cases.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>In his first match a batter is shown where nobody stands, until he hits it there.</summary>
public sealed class GapHintTests
{
    /// <summary>Fielders have left their places when the ball is over: what counts is where there was room when it was bowled.</summary>
    [Fact]
    public void A_good_stroke_past_the_gap_brings_the_hint_back_and_nothing_else_does()
    {
        var (again, quiet) = (0, 0);
        for (var seed = 2; seed <= 3; seed++)
        {
            using var game = HeadlessHost.Start(seed);
            BackendTables.Tell();
            var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam, Seed: seed,
                Kind: MatchType.eLocalBotMatchOutdoor_PlayerBatFirst));
            var match = play.Match;
            match.Fixture.GetCurrentMatchCount = 1;
            play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (match, Skill.Of("fair"), seed));
            // The first ball has to show the hint, so isDue begins as true. After that each scored
            // ball decides for the next one.
            var (gap, isDue, isShown) = ((float?)null, true, false);
            match.GamePlayStateChanged += (_, state) =>
            {
                if (state == GamePlayState.eBowlerThrowBall) gap = match.mBatsmanManager.Gaps.GetDefaultMaxGapAngle();
                // Forgets the ball before. While this state lasts, the condition of AdvanceUntil
                // below sets the flag again if the minimap has hints, and the run-up then compares
                // it with isDue.
                if (state == GamePlayState.eBowlingControlSelection) isShown = false;
                if (state != GamePlayState.eBowlerRunnerUp) return;
                Assert.Equal(isDue, isShown);
                if (isShown) again++;
                else quiet++;
            };
            // All three must hold for the hint to return: the stroke was average or of a lower
            // value in the enum, it was no boundary, and it went more than 15 degrees from the gap
            // noted at the throw. With the gap at 40, a stroke at 60 brings it back and one at 50
            // does not.
            match.BallScored += () => isDue = match.Shot.CurrentBatsmanOutput <= BatsmanOutput.eAverageShot
                && !match.mScoreManager.currentBallResult.IsBoundary() && MathF.Abs(Angles.Between(gap!.Value, match.Shot.GetCurrentShotAngle)) > 15;
            Assert.True(game.AdvanceUntil(() =>
            {
                isShown |= match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection && Game.All<MinimapView>().Single().Hints.Length > 0;
                return match.Fixture.mFirstInningOver;
            }, 300));
        }
        Assert.True(again > 2 && quiet > 2, $"Shown {again} times, not shown {quiet} times.");
    }

    /// <summary>Whoever sees his way in green, and hits the ball cleanly along it, has earned more than a run.</summary>
    [Fact]
    public void Most_clean_strokes_along_an_open_way_are_fours()
    {
        var (clean, fours) = (0, 0);
        for (var seed = 1; seed <= 3; seed++)
        {
            using var game = HeadlessHost.Start(seed);
            BackendTables.Tell();
            var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam, Seed: seed));
            var (match, isOpen) = (play.Match, false);
            match.Fixture.GetCurrentMatchCount = 3;
            // Aimed is a function, so the angle is read from the gaps whenever the player asks,
            // not once for the innings.
            play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed, player.Aimed) =
                (match, Skill.Of("good") with { Loft = 0, Greed = 0 }, seed, () => match.mBatsmanManager.Gaps.DefaultShotAngle));
            match.GamePlayStateChanged += (_, state) =>
            {
                // Noted when the stroke is played, because BallScored comes after the fielders
                // have moved.
                if (state == GamePlayState.eExecuteShot) isOpen = match.mBatsmanManager.Gaps.IsInGap(match.Shot.GetCurrentShotAngle);
            };
            match.BallScored += () =>
            {
                if (!isOpen || match.ShotForce.IsloftedShot || match.Shot.mBatsmanOutpAfterHit != BatsmanOutput.ePerfectShot) return;
                clean++;
                if (match.mScoreManager.currentBallResult == BallResult.eFour) fours++;
            };
            Assert.True(game.AdvanceUntil(() => match.Fixture.mFirstInningOver, 600));
        }
        // Two thirds, reckoned in whole numbers: of 9 clean strokes 6 must be fours, of 10 it
        // takes 7. At least six clean strokes are needed for the share to mean anything.
        Assert.True(clean > 5 && fours * 3 >= clean * 2, $"{fours} of {clean}.");
    }
}
