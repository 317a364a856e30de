/*
 * Passes each ball on to the batting Team, the bowling Team and the Judge, and answers for target,
 * runs needed and balls left from what these hold. Init deals out the sides once, then
 * UpdateScoreboard takes the balls one by one, InnningsOver changes the roles between the innings,
 * and ResetData makes way for another match. myTeamStats and oppnTeamStats stay with their side
 * throughout; currentBattingTeam and currentBowlingTeam point at the same two objects and trade
 * places.
 */
namespace Quorvale;

/// <summary>The book of the match: every ball of both sides, what each player made of it, and the judge, who alone says what it adds up to.</summary>
public sealed class Scoreboard
{
    /// <summary>
    /// Init clears it and ResetData sets it again, so a second Init in the same match does nothing
    /// and loses no scores.
    /// </summary>
    private bool doOnlyOnce = true;
    private int maxBalls = -1;

    public Judge Judge { get; private set; } = new();

    /// <summary>When our side bats.</summary>
    public BattingSide Ours => mIsPlayerBatting ? BattingSide.First : BattingSide.Second;

    /// <summary>What both sides have made with the bat.</summary>
    public ScoreHolder mMyScoreHolder => Judge[Ours];
    public ScoreHolder mOpponentScoreHolder => Judge[Ours == BattingSide.First ? BattingSide.Second : BattingSide.First];

    /// <summary>How the match has ended; nothing while it goes on.</summary>
    public Verdict? Verdict => Judge.Ruling is { } ruling ? Quorvale.Verdict.Of(ruling, Ours) : null;

    public Team myTeamStats { get; private set; } = new();
    public Team oppnTeamStats { get; private set; } = new();
    public Team currentBattingTeam { get; private set; } = new();
    public Team currentBowlingTeam { get; private set; } = new();
    public bool inningsOver { get; private set; }

    /// <summary>The player's side batted first.</summary>
    public bool mIsPlayerBatting { get; private set; } = true;

    public int maxOvers { get; private set; }

    public void ResetData()
    {
        (myTeamStats, oppnTeamStats, currentBattingTeam, currentBowlingTeam) = (new Team(), new Team(), new Team(), new Team());
        (Judge, doOnlyOnce, inningsOver, mIsPlayerBatting, maxBalls) = (new Judge(), true, false, true, -1);
    }

    /// <param name="countsWrongBalls">Too many of them lose the match.</param>
    public void Init(TeamDataHolder myTeamData, TeamDataHolder oppnTeamData, PlayerState currentPlayerState, int overs, bool countsWrongBalls = true)
    {
        if (!doOnlyOnce) return;
        // Both score holders are picked by this flag out of the Judge, so the two must be set
        // before the teams are given their holders.
        mIsPlayerBatting = currentPlayerState == PlayerState.eBattingTeam;
        Judge = new Judge(overs, countsWrongBalls ? Judge.MaxNoBallCounterToLoose : int.MaxValue);
        myTeamStats.Init(myTeamData, mMyScoreHolder, mOpponentScoreHolder);
        oppnTeamStats.Init(oppnTeamData, mOpponentScoreHolder, mMyScoreHolder);
        (currentBattingTeam, currentBowlingTeam) = mIsPlayerBatting ? (myTeamStats, oppnTeamStats) : (oppnTeamStats, myTeamStats);
        (maxOvers, maxBalls, inningsOver, doOnlyOnce) = (overs, overs * Judge.BallsOfOver, false, false);
    }

    public void UpdateScoreboard(ScoredBall ball)
    {
        currentBattingTeam.UpdateBatsmanStats(ball);
        currentBowlingTeam.UpdateBowlerStats(ball);
        Judge.Count(new JudgedBall(ball.Result, ball.Runs, (int)ball.Striker, ball.IsOffNoBall));
    }

    /// <summary>
    /// The teams change roles but keep their figures. A second call would swap them back.
    /// </summary>
    public void InnningsOver()
    {
        inningsOver = true;
        Judge.BeginSecondInnings();
        (currentBattingTeam, currentBowlingTeam) = (currentBowlingTeam, currentBattingTeam);
    }
    public int GetTarget() => Judge.Target ?? 0;
    /// <summary>
    /// -1 means that there is no target yet, 0 that it is reached. With a target of 30 and 27 made,
    /// 3 are left.
    /// </summary>
    public int RunsRequiredToWin() => Judge.Target is { } target ? Math.Max(0, target - Judge.Batting.mTotalScore) : -1;
    /// <summary>
    /// Subtracts what the side now bowling has sent down; before Init there is no limit, and the
    /// answer is 0.
    /// </summary>
    public int GetBallsLeft() => maxBalls == -1 ? 0 : Math.Max(0, maxBalls - currentBowlingTeam.totalBalls);

    /// <summary>
    /// Searches only the side that bats now: after InnningsOver that is the other one. For a batter
    /// who is not found GetBatterRuns gives 0.
    /// </summary>
    public BattingStats? GetBatterStats(CharacterId id) => currentBattingTeam.batsmanStats.Find(each => each.characterId == id);
    public BowlingStats? GetBowlerStats(CharacterId id) => currentBowlingTeam.bowlerStats.Find(each => each.characterId == id);
    public int GetBatterRuns(CharacterId id) => GetBatterStats(id)?.totalRuns ?? 0;
}
