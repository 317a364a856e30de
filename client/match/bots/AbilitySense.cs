using Quorvale.Engine;

namespace Quorvale;

/// <summary>When an ability is worth most.</summary>
public enum AbilityMoment
{
    Any,

    /// <summary>For batters: many runs are needed from few balls; wickets are running out; a single here and there will do.</summary>
    Haste, Danger, Running,

    /// <summary>For bowlers: the batter hits boundaries, or needs them; somebody new has come in, or one more wicket ends it.</summary>
    Boundaries, Wicket,
}

/// <summary>
/// When the computer calls a legend's ability. A beginner does it whenever he thinks of it; whoever plays well keeps it for the ball that is
/// worth it, and never takes it home unused.
/// </summary>
public sealed class AbilitySense(PhysicsSceneManager match) : MatchPart(match)
{
    /// <summary>With so many balls left nobody waits for a better one.</summary>
    private const int LastChance = 2;

    private int BallsLeft => Fixture.scoreboard.Judge.BallsLeft;

    /// <summary>Whether it calls it now.</summary>
    /// <param name="whim">How likely it is that somebody calls it who does not look at the match, from 0 to 1.</param>
    public bool Calls(AbilityType ability, float whim)
    {
        var shares = Tables.Get<BattingBotTable>("batting-bot").Waits;
        var waits = shares[Math.Clamp(Fixture.BotDifficulty, 0, shares.Length - 1)];
        return Chance.Float() < float.Lerp(whim, WorthNow(ability), waits);
    }

    /// <summary>From 0 for a waste to 1 for the very moment.</summary>
    public float WorthNow(AbilityType ability)
    {
        if (BallsLeft <= LastChance) return 1;
        var (batting, wickets) = (Fixture.scoreboard.Judge.Batting, mScoreManager.totalWickets);
        // Who bats first has nothing to chase; the computer knows what it goes for all the same.
        var needed = (IsBowling && !Innings.HasTarget ? mBattingAIController.TargetRunForAI - batting.mTotalScore
            : Innings.mRequiredRunToWin) / (float)BallsLeft;
        return AbilityEntry.All[ability].Suits switch
        {
            AbilityMoment.Haste => Math.Clamp((needed - 1) / 2, 0.1f, 1),
            AbilityMoment.Danger => wickets / 2f,
            AbilityMoment.Running => Math.Clamp(1.5f - needed / 2, 0.1f, 1),
            AbilityMoment.Boundaries => LastRuns >= 4 ? 1 : Math.Clamp((needed - 1.5f) / 2, 0.15f, 1),
            AbilityMoment.Wicket => wickets == 2 ? 1 : BallsFaced < 2 ? 0.7f : 0.3f,
            _ => 0.5f,
        };
    }

    /// <summary>What the bowler's last ball went for.</summary>
    private int LastRuns => Fixture.scoreboard.GetBowlerStats(CurrentBowler.GetMyCharacterId)?.perBallData is [.., var last] ? last.totalRunsInBall : 0;

    private int BallsFaced => Fixture.scoreboard.GetBatterStats(Striker.GetMyCharacterId)?.perBallData.Count ?? 0;
}
