using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>A match in which something is at work in every ball, for those who want to know what it changes.</summary>
/// <param name="Ability">Of the striker or of the bowler, whoever can have it.</param>
/// <param name="Answer">What the other side answers with, in the same balls.</param>
/// <param name="Mine">Boosts of the player's gear, and of the computer's.</param>
/// <param name="Line">Every ball comes past the batter there, on his off side.</param>
/// <param name="Depth">Where those balls pitch.</param>
public sealed record Trial(string Name, AbilityType Ability = AbilityType.eNone, GearBoostInfo? Mine = null, GearBoostInfo? Theirs = null,
    ConsumableType Batting = ConsumableType.eNone, ConsumableType Bowling = ConsumableType.eNone, string Pitch = "",
    AbilityType Answer = AbilityType.eNone, float? Line = null, float Depth = -6, int Difficulty = 1)
{
    private AbilityType OfBatters => Of(AbilitySide.Batting);
    private AbilityType OfBowlers => Of(AbilitySide.Bowling);

    public ShortMatch Start(int seed, StadiumName stadium, PlayerState side)
    {
        BackendTables.Tell();
        DataContainer.Instance.toursData.currentTourIndex = PlayedMatch.UsualTour;
        var (mine, theirs) = (PlayedMatch.Squad(0), PlayedMatch.Squad(1));
        foreach (var team in new[] { mine, theirs })
        {
            (team.battingConsumableType, team.bowlingConsumableType) = (Batting, Bowling);
            var own = Answer == AbilityType.eNone ? Ability : (team == mine) == (side == PlayerState.eBattingTeam) ? OfBatters : OfBowlers;
            foreach (var legend in team.characterSharedDataList) Legends.Get(legend.mCharacterId).mAbilityType = own;
        }
        if (Mine != null) mine.BattingGearBoostInfos.Add(Mine);
        if (Theirs != null) theirs.BattingGearBoostInfos.Add(Theirs);
        var play = ShortMatch.Start(new ShortMatchSetup(mine, theirs, side, Seed: seed, Stadium: stadium, PitchType: Pitch, Difficulty: Difficulty));
        if (Ability != AbilityType.eNone || Answer != AbilityType.eNone) play.Match.GamePlayStateChanged += (_, state) => CallAbility(play.Match, state);
        if (Line is { } line)
            play.Match.GamePlayStateChanged += (_, state) => { if (state == GamePlayState.eBowlerRunnerUp) KeepToLine(play.Match, line, Depth); };
        return play;
    }

    private AbilityType Of(AbilitySide side)
    {
        foreach (var each in new[] { Ability, Answer })
            if (each != AbilityType.eNone && AbilityEntry.All[each].Side == side) return each;
        return AbilityType.eNone;
    }

    private void CallAbility(PhysicsSceneManager match, GamePlayState state)
    {
        if (match.mBatsmanManager.mStrikerBatsman == null) return;
        var (bats, bowls) = (OfBatters != AbilityType.eNone, OfBowlers != AbilityType.eNone);
        if (state == GamePlayState.eWaitingForAbility)
        {
            if (bats) match.AbilityUse.UpdateAfterBattingAbilityTrigger();
            if (bowls) match.AbilityUse.UpdateAfterBowlingAbilityTrigger();
        }
        else (match.Striker.mIsAlowBattingAbility, match.CurrentBowler.mIsAlowBowlingAbility) = (bats, bowls);
    }

    /// <summary>Changes the ball that is about to come.</summary>
    public static void KeepToLine(PhysicsSceneManager match, float line, float depth)
    {
        var ball = match.Delivery.myBowlingData;
        (ball.finalSwingValue, ball.finalSpinValue, ball.pitchPointerPosz) = (0, 0, depth);
        var (release, side) = (match.Trajectory.P0, match.StrikerIsLefty ? -1 : 1);
        // Straight on from his hand, to that line at the stumps.
        ball.pitchPointerPosx = float.Lerp(release.X, line * side, (release.Z - ball.pitchPointerPosz) / (release.Z + 13.6f));
        match.Trajectory.ShowBowlingTrejectory(false);
    }
}
