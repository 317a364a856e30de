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
            var (gap, isDue, isShown) = ((float?)null, true, false);
            match.GamePlayStateChanged += (_, state) =>
            {
                if (state == GamePlayState.eBowlerThrowBall) gap = match.mBatsmanManager.Gaps.GetDefaultMaxGapAngle();
                if (state == GamePlayState.eBowlingControlSelection) isShown = false;
                if (state != GamePlayState.eBowlerRunnerUp) return;
                Assert.Equal(isDue, isShown);
                if (isShown) again++;
                else quiet++;
            };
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
}
