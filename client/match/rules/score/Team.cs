/*
 * Turns each ball into records and totals for one side: through UpdateBatsmanStats when it bats,
 * through UpdateBowlerStats when it bowls. Init must come before them, as it fills the player
 * lists that both search; a ball whose striker or bowler is not found there leaves nothing behind.
 * Score, wickets and balls bowled are not added up here but read from the two ScoreHolders that
 * Init takes. Init does not clear the other counters, so a new match needs a new Team, as
 * Scoreboard.ResetData makes it.
 */
namespace Quorvale;

/// <summary>All that one side did in a match, with bat and with ball.</summary>
public sealed class Team
{
    public List<BattingStats> batsmanStats { get; private set; } = [];
    public List<BowlingStats> bowlerStats { get; private set; } = [];

    /// <summary>
    /// Its own innings, and that of the side it bowls to. They are only read here.
    /// </summary>
    private ScoreHolder made = new(), given = new();

    /// <summary>What the judge has counted: runs and wickets with the bat, balls with the ball.</summary>
    public int totalScore => made.mTotalScore;
    public int totalWickets => made.mTotalWickets;
    /// <summary>
    /// Balls that this side has bowled, not those it has faced: they come from the other side's
    /// score.
    /// </summary>
    public int totalBalls => given.Balls;

    // With the bat.
    public int total_wrong_placemene, totalBatsmenAbility, totalAbilityRun, totalCatchOut, totalRunOut,
        totalFours, totalSix, totalRunBtwWicket, total2RunBtwWicket, total1RunBtwWicket, totalDoubleAbilityTriggered;

    /// <summary>The book has them as no-balls; on the field they were celebrated like all others.</summary>
    public int foursOffNoBalls, sixesOffNoBalls;

    // With the ball.
    public int totalBowlerAbility, totalWicketsBowler, totalCatchOutBowler, totalRunOutBowler, extras, totalSpecialDelivery, dotBallCount;

    public int perfectShotCount, earlyShotCount, lateShotCount, totalEmojiSent;
    public List<int> totalBatsmenAbilityList { get; } = [];
    public List<string> totalTauntBatCount { get; } = [];
    public List<string> totalTauntBallCount { get; } = [];
    public List<string> totalEmojiCount { get; } = [];

    /// <param name="made">The score of this side, and of the one that it bowls to.</param>
    public void Init(TeamDataHolder side, ScoreHolder made, ScoreHolder given)
    {
        (this.made, this.given) = (made, given);
        batsmanStats = [.. side.characterSharedDataList.Select(static each => new BattingStats(each.mCharacterId))];
        bowlerStats = [.. side.characterSharedDataList.Select(static each => new BowlingStats(each.mCharacterId))];
    }

    public float GetTotalOvers() => OverCount.Number(totalBalls);

    /// <summary>Whole overs in which no wide and no no-ball was bowled.</summary>
    public int GetOversWithoutExtras()
    {
        var clean = 0;
        foreach (var bowler in bowlerStats)
        {
            // Each bowler's balls are counted off in sixes by themselves. Three fair balls, a wide
            // and three more fair balls complete an over, but not a clean one. An over begun and
            // not finished counts for nothing.
            var (legal, isClean) = (0, true);
            foreach (var ball in bowler.perBallData)
            {
                // A wrong ball spoils the over without bringing it nearer to its end. One that
                // follows the sixth fair ball falls to this bowler's next over.
                if (ball.IsWrong) isClean = false;
                else if (++legal == 6)
                {
                    if (isClean) clean++;
                    (legal, isClean) = (0, true);
                }
            }
        }
        return clean;
    }

    /// <summary>The wides and no-balls that it has bowled, one after the other.</summary>
    public IEnumerable<BallData> WrongBalls =>
        bowlerStats.SelectMany(static bowler => bowler.perBallData).Where(static ball => ball.IsWrong).OrderBy(static ball => ball.ballId);

    public void AddTauntID(string id, bool isBatting) => (isBatting ? totalTauntBatCount : totalTauntBallCount).Add(id);

    public void AddEmoji(string id)
    {
        totalEmojiCount.Add(id);
        totalEmojiSent++;
    }

    public void UpdateBatsmanStats(ScoredBall ball)
    {
        if (batsmanStats.Find(each => each.characterId == ball.Striker) is not { } batter) return;
        // Once true it stays true, also for a batter who has left the middle.
        foreach (var each in batsmanStats) each.HasComeIn |= each == batter || each.characterId == ball.NonStriker;
        // ballResult may be rewritten below; ballResultByDeclareRun keeps the result as it was
        // handed over.
        var record = new BallData
        {
            ballId = ball.BallId, ballResult = ball.Result, ballResultByDeclareRun = ball.Result, totalRunsInBall = ball.Runs,
            resultInCaseOfNoball = ball.ResultInCaseOfNoball,
        };
        if (!ball.Result.IsOut())
        {
            // Outdoors only plain runs and no-balls note what was run, indoors every ball without
            // a wicket. After a wicket it stays 0, and CountRuns adds nothing.
            if (!ball.IsOutdoor || ball.Result is BallResult.eNoBall or BallResult.eNone) record.runThroughRunningBwWickets = ball.Ran;
            // Plain runs arrive as eNone, but CountRuns knows singles and twos only by their own
            // results, so this must happen before it is called. Two runs become eRun2.
            if (ball.Result == BallResult.eNone)
                record.ballResult = ball.Runs switch { 1 => BallResult.eRun1, 2 => BallResult.eRun2, 3 => BallResult.eRun3, _ => BallResult.eRun0 };
        }
        batter.perBallData.Add(record);
        // The run for the no-ball itself is nobody's.
        var own = ball.Result == BallResult.eWideBall ? 0
            : ball.Runs - (ball.Result == BallResult.eNoBall || (ball.IsOffNoBall && ball.Result == BallResult.eRunOut) ? 1 : 0);
        // A no-ball with 5 runs brings the batter 4, a wide nothing. The bowler is charged with
        // all of them in UpdateBowlerStats.
        batter.totalRuns += own;
        if (ball.Output == BatsmanOutput.eIncorrectBatsmanPos) total_wrong_placemene++;
        if (ball.IsLofted) batter.totalLoftShotCount++;
        if (ball.HasDived) batter.diveCount++;
        if (ball.HasBattingAbility)
        {
            batter.battingAbilityCount++;
            totalBatsmenAbility++;
            totalBatsmenAbilityList.Add(ball.BallId);
        }
        // An ability kept after a wide goes on earning runs here, but is not counted above as
        // another use.
        if (ball.HasBattingAbility || ball.HasKeptAbility) totalAbilityRun += Math.Max(0, own);
        CountRuns(record, batter);
        // Out may name somebody other than the striker, as in a run-out at the far end. He gets
        // gotOut and LastBall, while the record of the ball stays with the striker.
        if (ball.Result.IsOut() && batsmanStats.Find(each => each.characterId == (ball.Out ?? ball.Striker)) is { } gone)
            (gone.gotOut, gone.LastBall) = (true, (ball.Result, ball.Bowler, ball.Fielder));
    }

    public void UpdateBowlerStats(ScoredBall ball)
    {
        if (bowlerStats.Find(each => each.characterId == ball.Bowler) is not { } bowler) return;
        // A NoBallStatus other than 0 goes before isNoBall, which can only give 1. ballCounter is
        // taken before the record is added, so a bowler's first ball is number 1. A
        // finalSpeedValue of 0.057 is noted as 75 and one of 0.023 as 160: the smaller value is
        // the faster ball.
        var record = new BallData
        {
            ballId = ball.BallId, ballResult = ball.Result, totalRunsInBall = ball.Runs, power = (int)ball.ShotForce, scope = ball.Output,
            ballSpeed = (int)BallSpeed(ball.Delivery.finalSpeedValue), ballSpin = MathF.Round(BallTurn(ball.Delivery.finalSpinValue)),
            noBallReason = ball.Delivery.NoBallStatus != 0 ? ball.Delivery.NoBallStatus : ball.Delivery.isNoBall ? 1 : -1,
            wicket_lost = ball.Result switch { BallResult.eBoldOut => 1, BallResult.eCatchOut => 2, BallResult.eRunOut => 3, _ => -1 },
            ballCounter = bowler.perBallData.Count + 1, batter = ball.Striker, bowler = ball.Bowler,
            ballLengthType = PitchLength.GetBallLength(ball.Delivery.pitchPointerPosz), side = (BowlerSide)ball.Delivery.bowlerSide,
            secondsToBall = MathF.Round(ball.SecondsToBall, 2), isLoftActivated = ball.IsLofted, hasBowlingAbility = ball.HasBowlingAbility,
            catchDrop = ball.IsMisfielded, isOffNoBall = ball.IsOffNoBall, resultInCaseOfNoball = ball.ResultInCaseOfNoball,
        };
        bowler.perBallData.Add(record);
        bowler.totalRunsGiven += ball.Runs;
        bowler.hasBowled = true;
        if (ball.IsVariation) totalSpecialDelivery++;
        if (ball.HasBowlingAbility)
        {
            bowler.bowlingAbilityCount++;
            totalBowlerAbility++;
        }
        // No-balls and wides leave the method from here, so they reach neither wicketDeliveries
        // nor ballsCount; the other cases go on below. extras counts balls, not runs.
        switch (ball.Result)
        {
            case BallResult.eNoBall: bowler.numOfNoBalls++; extras++; return;
            case BallResult.eWideBall: bowler.numOfWides++; extras++; return;
            // A wicket without a run is no dot: only eNone gets here.
            case BallResult.eNone when ball.Runs == 0: bowler.numOfDots++; dotBallCount++; break;
            case BallResult.eCatchOut: totalCatchOutBowler++; break;
            case BallResult.eRunOut: totalRunOutBowler++; break;
            case BallResult.eBoldOut: totalWicketsBowler++; break;
        }
        if (ball.Result.IsBowlerWicket()) bowler.wicketDeliveries.Add(record);
        // The result of such a ball names the wicket, so the switch has not seen the no-ball. It
        // is counted here instead, and ballsCount, by which GetEconomy divides, stays as it was.
        if (ball.IsOffNoBall)
        {
            bowler.numOfNoBalls++;
            extras++;
            return;
        }
        bowler.ballsCount++;
    }

    /// <summary>Kilometres an hour, as players read them.</summary>
    public static float BallSpeed(float finalSpeedValue) => MathF.Round((finalSpeedValue - 0.057f) / -0.034f * 85 + 75);

    /// <summary>
    /// Comes to 60 times the value: 0.25 gives 15, 0 gives 0 and -0.25 gives -15.
    /// </summary>
    public static float BallTurn(float finalSpin) => (finalSpin + 0.25f) * 2 * 30 - 15;

    private void CountRuns(BallData record, BattingStats batter)
    {
        // A board between walls brings its runs without a step.
        totalRunBtwWicket += record.runThroughRunningBwWickets;
        // Boundaries off no-balls are only counted, and stay out of fours and sixes;
        // BattingStats.BoundariesOffNoBalls finds them in perBallData. A record in fours or sixes
        // is the same object as in perBallData, so a change to one shows in both. Threes have no
        // counter of their own.
        switch (record.ballResult)
        {
            case BallResult.eRun1: total1RunBtwWicket++; break;
            case BallResult.eRun2: total2RunBtwWicket++; break;
            case BallResult.eNoBall when record.resultInCaseOfNoball == BallResult.eFour: foursOffNoBalls++; break;
            case BallResult.eNoBall when record.resultInCaseOfNoball == BallResult.eSix: sixesOffNoBalls++; break;
            case BallResult.eFour: batter.fours.Add(record); totalFours++; break;
            case BallResult.eSix: batter.sixes.Add(record); totalSix++; break;
            case BallResult.eCatchOut: totalCatchOut++; break;
            case BallResult.eRunOut: totalRunOut++; break;
        }
    }
}
