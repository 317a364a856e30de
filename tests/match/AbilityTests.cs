using Api;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>An ability lasts for one ball that counts.</summary>
public sealed class AbilityTests
{
    [Fact]
    public void After_a_wide_the_striker_has_his_ability_again()
    {
        using var game = HeadlessHost.Start();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0, [CharacterId.Conemaster, CharacterId.Echo, CharacterId.Gunner]), PlayedMatch.Squad(1),
            PlayerState.eBattingTeam)).Match;
        var results = new List<BallResult>();
        match.BallScored += () => results.Add(match.mScoreManager.currentBallResult);
        Wait(GamePlayState.eWaitingForAbility);
        match.AbilityUse.OnClickBattingAbilityBtn();
        Wait(GamePlayState.eBowlerRunnerUp);
        var zone = match.Object.FindBelow("No yorker");
        Assert.NotNull(zone);
        (match.Delivery.myBowlingData.pitchPointerPosx, match.Delivery.myBowlingData.finalSwingValue, match.Delivery.myBowlingData.finalSpinValue) = (1.5f, 0, 0);
        match.Trajectory.ShowBowlingTrejectory(false);
        Wait(GamePlayState.eBowlerRunnerUp, 1);
        Assert.Equal([BallResult.eWideBall], results);
        Assert.Equal(AbilityType.eNoYorker, match.mAbilityManager.GetCurrentBattingAbilityType());
        Assert.True(zone.IsDestroyed);
        Assert.NotNull(match.Object.FindBelow("No yorker"));
        Wait(GamePlayState.eBowlerRunnerUp, 2);
        Assert.Equal(AbilityType.eNone, match.mAbilityManager.GetCurrentBattingAbilityType());

        void Wait(GamePlayState state, int balls = 0) =>
            Assert.True(game.AdvanceUntil(() => results.Count == balls && match.mCurrentGamePlayState == state, 60), $"The match hangs in {match.mCurrentGamePlayState}.");
    }
}
