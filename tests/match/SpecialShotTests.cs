/*
 * Plays an indoor practice match with a scripted batter until a special shot comes up, then aims
 * by hand at a target or beside it. It follows that one ball to the wall and on into the score,
 * and checks that no second special shot comes in the same over. The slow case first holds the
 * game up for six seconds while the shot is pending.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>A gift for whoever practises between walls: the ball goes where he aims, and a target there is worth runs of its own.</summary>
public sealed class SpecialShotTests
{
    [Theory]
    [InlineData(0, 0, 10, false)]
    [InlineData(1, 0.4f, 8, false)]
    [InlineData(1, 1.6f, 0, false)]
    [InlineData(4, 0, 6, true)]
    public void A_perfect_hit_in_the_nets_goes_to_the_target_that_is_aimed_at(int target, float beside, int bonus, bool isSlow)
    {
        using var game = HeadlessHost.Start();
        BackendTables.Tell();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam,
            Stadium: StadiumName.Indoor_Kolkata, Kind: MatchType.ePracticeModeMatch)).Match;
        match.Fixture.GetCurrentMatchCount = 9;
        match.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (match, Skill.Of("good"), 1));
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eSpecialShotExecution, 400), "He never gets one.");
        var ball = match.Ball;
        game.Advance(0.3);
        Assert.InRange(Time.Scale, 0, 0.01f);
        if (isSlow)
        {
            // His hands are elsewhere for so long that even there the world moves on by a step.
            match.IsFieldBeingSet = true;
            game.Advance(6);
            match.IsFieldBeingSet = false;
        }
        // Moves the aim from the target towards the middle, whichever side it is on. On target 1 a
        // shift of 0.4 still earns its 8, while 1.6 earns nothing.
        var at = ScoreManager.totalTargetPoints[target] - new Vector2(MathF.Sign(ScoreManager.totalTargetPoints[target].X) * beside, 0);
        new Hand(game).Drag(Camera.Main!.ToCanvas(new Vector3(at, 44.6f)), Camera.Main.ToCanvas(new Vector3(at, 44.6f)), letGo: true);
        Assert.Equal(bonus, match.mScoreManager.mBonusZoneScore);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBallInField, 2), "The ball hangs before his bat.");
        Assert.True(game.AdvanceUntil(() => match.mScoreManager.mFirstWallHitResult != BallResult.eNone, 10));
        Assert.Same(ball, match.Ball);
        Assert.InRange(Vector2.Distance(at, new Vector2(match.mScoreManager.mHitPoint.X, match.mScoreManager.mHitPoint.Y)), 0, 1);
        var before = match.mScoreManager.totalScore;
        // A new ball object marks the end of this one, so its runs are complete. With a bonus of
        // 10 the total must rise by 13 to 22.
        Assert.True(game.AdvanceUntil(() => !ReferenceEquals(match.Ball, ball), 60));
        Assert.InRange(match.mScoreManager.totalScore - before, bonus + 3, bonus + 12);
        // The wait ends at a special shot or at a full over, and only a stop in mid-over fails.
        Assert.False(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eSpecialShotExecution || match.Innings.ballCounter % 6 == 0, 200)
            && match.Innings.ballCounter % 6 != 0, "One for each over.");
    }
}
