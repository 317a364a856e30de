/*
 * Lets a headless match run and notes which node holds the bat of either batter, to show that it
 * stays the same from the bowler's run-up until the umpire has had his look.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class BatHandTests
{
    /// <summary>What one sees of a run is also what the umpire looks at: the bat that is over the line.</summary>
    [Fact]
    public void Nobody_changes_the_hand_with_his_bat_while_a_ball_is_played()
    {
        using var game = HeadlessHost.Start(4);
        var match = PlayedMatch.Begin(4).Match;
        var (hands, runs, balls) = (new Dictionary<Character, string>(), 0, 0);
        List<string> changes = [];
        match.BallScored += () => (runs, balls) = (runs + match.Runs.totalCountThroughRunning, balls + 1);
        Assert.True(game.AdvanceUntil(() =>
        {
            // Outside a ball the bat may change hands, so the notes are dropped and the next ball
            // starts afresh.
            if (match.mCurrentGamePlayState is < GamePlayState.eBowlerRunnerUp or > GamePlayState.eDroneUmpireState) hands.Clear();
            else
                foreach (var who in new[] { match.Striker, match.mBatsmanManager.mNonStrikerBatsman!.myCharacter })
                {
                    if (who.Object.FindBelow("bat")?.Parent?.Name is not { } hand) continue;
                    if (hands.TryGetValue(who, out var before) && before != hand) changes.Add($"{who.CurrentState} in {match.mCurrentGamePlayState}");
                    hands[who] = hand;
                }
            // Balls alone would not do: the batters must also have run.
            return runs >= 4 && balls >= 8;
        }, 900));
        Assert.Empty(changes);
    }
}
