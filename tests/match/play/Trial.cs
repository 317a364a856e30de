using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>A match in which something is at work in every ball, for those who want to know what it changes.</summary>
/// <param name="Ability">Of the striker or of the bowler, whoever can have it.</param>
/// <param name="Mine">Boosts of the player's gear, and of the computer's.</param>
public sealed record Trial(string Name, AbilityType Ability = AbilityType.eNone, GearBoostInfo? Mine = null, GearBoostInfo? Theirs = null,
    ConsumableType Batting = ConsumableType.eNone, ConsumableType Bowling = ConsumableType.eNone, string Pitch = "")
{
    private bool IsOfBatter => Ability != AbilityType.eNone && AbilityEntry.All[Ability].Side == AbilitySide.Batting;

    public ShortMatch Start(int seed, StadiumName stadium, PlayerState side)
    {
        BackendTables.Tell();
        DataContainer.Instance.toursData.currentTourIndex = PlayedMatch.UsualTour;
        var (mine, theirs) = (PlayedMatch.Squad(0), PlayedMatch.Squad(1));
        foreach (var team in new[] { mine, theirs })
        {
            (team.battingConsumableType, team.bowlingConsumableType) = (Batting, Bowling);
            foreach (var legend in team.characterSharedDataList) Legends.Get(legend.mCharacterId).mAbilityType = Ability;
        }
        if (Mine != null) mine.BattingGearBoostInfos.Add(Mine);
        if (Theirs != null) theirs.BattingGearBoostInfos.Add(Theirs);
        var play = ShortMatch.Start(new ShortMatchSetup(mine, theirs, side, Seed: seed, Stadium: stadium, PitchType: Pitch));
        if (Ability != AbilityType.eNone) play.Match.GamePlayStateChanged += (_, state) => CallAbility(play.Match, state);
        return play;
    }

    private void CallAbility(PhysicsSceneManager match, GamePlayState state)
    {
        if (match.mBatsmanManager.mStrikerBatsman == null) return;
        if (state == GamePlayState.eWaitingForAbility)
        {
            if (IsOfBatter) match.AbilityUse.UpdateAfterBattingAbilityTrigger();
            else match.AbilityUse.UpdateAfterBowlingAbilityTrigger();
        }
        else (match.Striker.mIsAlowBattingAbility, match.CurrentBowler.mIsAlowBowlingAbility) = (IsOfBatter, !IsOfBatter);
    }
}
