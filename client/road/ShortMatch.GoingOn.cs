/*
 * Rebuilds a running match by playing the told balls through the scoreboard, without showing them.
 * OnStarted calls GoOn instead of BeginInnings when at least one ball is told; the last ball is
 * read by index, so an empty list must not get here. For each ball GoOn works out who stood in the
 * middle, lets WriteDown score it, and keeps who is out, rested or has used an ability. Then
 * TakePlaces puts people on the field and EndLastBall hands over to the usual course of play,
 * unless that ball closed an innings.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale;

// A match that begins in the middle, because somebody's game has ended and begun anew. The backend has heard every ball of it: both devices go on
// from what it tells.
public sealed partial class ShortMatch
{
    private PlayOn? soFar;

    /// <summary>All is as it was when the last ball that counts was over. What was chosen after it is chosen again.</summary>
    private void GoOn(PlayOn told)
    {
        var (innings, striker, nonStriker, isFreeHit) = (0, CharacterId.None, CharacterId.None, false);
        Queue<CharacterId> next = new(OrderOf(told, innings));
        CharacterId[] middle = [.. Come(next), .. Come(next)];
        HashSet<CharacterId> batted = [], bowled = [];
        foreach (var ball in told.Balls)
        {
            // Asked before a ball, not after it: sides change only if a ball of the next innings
            // was told. An innings closed by the very last ball is left to the check below the
            // loop.
            if (Match.scoreboard.Judge.IsInningsOver)
            {
                Match.Fixture.EndFirstInnings();
                Match.Fixture.ChangeSides();
                // OrderOf reads the batting team, so the sides must have changed already.
                next = new(OrderOf(told, ++innings));
                (middle, isFreeHit) = ([.. Come(next), .. Come(next)], false);
                batted.Clear();
                bowled.Clear();
                rested.Clear();
            }
            // Each ball names its striker, so changes of strike need no tracking: the partner is
            // whoever else is in the middle.
            var score = ball.Score.ToRecord();
            (striker, nonStriker) = (score.Striker, middle.FirstOrDefault(each => each != score.Striker));
            // Of five bowlers four are rested once the fourth begins. If his first ball leaves the
            // count at 0, a second Rest would find one man left and clear the set, and the fifth
            // would lose his turn.
            if (Match.Innings.BallsOfThisOver == 0 && !rested.Contains((CharacterId)ball.BowlerCharacterId)) Rest((CharacterId)ball.BowlerCharacterId);
            if (ball.HadBattingAbility) batted.Add(striker);
            if (ball.HadBowlingAbility) bowled.Add((CharacterId)ball.BowlerCharacterId);
            var result = WriteDown(ball, score, nonStriker);
            // The one who stayed comes first, then the next in order; when nobody is left, he
            // stands alone.
            if (result.IsOut()) middle = [ball.IsNonStrikerOut ? striker : nonStriker, .. Come(next)];
            // A free hit outlives a wide: after no-ball, wide, four it is true, true, false.
            isFreeHit = result == BallResult.eNoBall || score.mIsRunoutAtNoBallStatus || isFreeHit && result == BallResult.eWideBall;
        }
        if (innings > 0) Entered?.Invoke(GameFlowState.eStartSecondInningState);
        if (Match.scoreboard.Judge.IsInningsOver)
        {
            // Nobody takes his place now; Answer hears of this state and leads on.
            Match.SetCurrentGameState(innings == 0 ? GameState.eFirstInningOver : GameState.eSecondInningOver);
            return;
        }
        TakePlaces(told, striker, nonStriker);
        // Only after TakePlaces are these two the right batters. The sets hold the current innings
        // alone, so an ability used in the first is open again in the second.
        foreach (var batter in new[] { Match.mBatsmanManager.mStrikerBatsman!, Match.mBatsmanManager.mNonStrikerBatsman! })
            batter.myCharacter.mIsAlowBattingAbility = !batted.Contains(batter.myCharacter.GetMyCharacterId);
        foreach (var fielder in Match.mFielderManager.mTotalFielders)
            fielder.myCharacter.mIsAlowBowlingAbility = !bowled.Contains(fielder.myCharacter.GetMyCharacterId);
        EndLastBall(told.Balls[^1], isFreeHit);

        // Gives one batter or none, so an exhausted order shortens the middle instead of failing.
        static IEnumerable<CharacterId> Come(Queue<CharacterId> next) => next.TryDequeue(out var batter) ? [batter] : [];
    }

    /// <summary>Where nobody has chosen, they bat in the order of their side.</summary>
    private CharacterId[] OrderOf(PlayOn told, int innings)
    {
        var team = Match.Innings.BattingTeam;
        // The told order is put into the team itself, so later choices start from it too.
        if (innings < told.Batters.Count) team.SendIn(0, told.Batters[innings].BatsmenCharacterIdSeq.Select(static batter => (CharacterId)batter));
        return [.. team.BattersFrom(0).Select(static batter => batter.mCharacterId)];
    }

    private BallResult WriteDown(PlayedBall ball, ScoreBroadcastData score, CharacterId nonStriker)
    {
        // A ball without a stroke counts as no shot played, with force and timing 0.
        var (result, stroke, delivery) = ((BallResult)(int)score.mCurrentBallResult, ball.BattingData, (ball.BowlingData ?? new BowlingData()).ToRecord());
        var output = stroke == null ? BatsmanOutput.eNoShotPlayed : (BatsmanOutput)stroke.FinalBatsmanOutput;
        // Out is named only when the non-striker has gone; otherwise it stays null.
        Match.scoreboard.UpdateScoreboard(new ScoredBall(Match.Innings.ballCounter + 1, score.Striker, (CharacterId)ball.BowlerCharacterId, result, score.Runs,
            score.mCountThroughRunning, Match.IsOutdoor, output, delivery,
            stroke?.CrossHairForce ?? 0, HasBattingAbility: ball.HadBattingAbility, HasBowlingAbility: ball.HadBowlingAbility,
            IsVariation: delivery.VariationBallType != -1, IsOffNoBall: score.mIsRunoutAtNoBallStatus, Out: ball.IsNonStrikerOut ? nonStriker : null,
            ResultInCaseOfNoball: (BallResult)score.mReserveInCaseOfNoball, NonStriker: nonStriker));
        Match.CoachsNotes.Write(Match.IsBatting, result, output, (BatsmanHitTiming)(stroke?.BatsmanHitTiming ?? 0));
        Match.Innings.ChargeAbility(score.Runs, isUsed: ball.HadBattingAbility);
        return result;
    }

    private void TakePlaces(PlayOn told, CharacterId striker, CharacterId nonStriker)
    {
        var last = told.Balls[^1];
        Match.Innings.myBowlerInfo = new BowlerInfo { bowlerCharecterId = (CharacterId)last.BowlerCharacterId };
        // A missing side becomes 0, and anything above 1 becomes 1.
        Match.Innings.currentBowlerSide = (BowlerSide)Math.Clamp(last.BowlingData?.BowlerSide ?? 0, 0, 1);
        Match.Innings.variationBallCounter = last.BowlingData is { VariationBallType: <= 0 } fair ? fair.VariationBallCounter : 0;
        Match.SetCurrentGameState(GameState.eGamePlayRunning);
        var hasGone = ((BallResult)(int)last.Score.CurrentBallResult).IsOut();
        // The pair of the last ball goes in, even if one of them fell to it. With three wickets
        // down, five have come; if the third fell just now, only four, as his successor is still
        // to be sent.
        Match.mBatsmanManager.PutIn(striker, nonStriker, come: 2 + Match.scoreboard.Judge.Batting.mTotalWickets - (hasGone ? 1 : 0));
        if (told.Field is not { } field) return;
        var placement = Match.mFielderManager.Placement;
        if (field.CustomFieldSelected) placement.UpdateCustomFieldPreset([.. field.CustomFieldIndex]);
        placement.IsCustomFieldPresetClicked = field.CustomFieldSelected;
        placement.SetFieldPreset(field.IntValue);
    }

    /// <summary>It ends once more, as it has ended: with the next batter, the next bowler, or the next ball.</summary>
    private void EndLastBall(PlayedBall last, bool isFreeHit)
    {
        var (score, innings) = (last.Score.ToRecord(), Match.Innings);
        Match.Ball.WasPlayed(score);
        Match.mBatsmanManager.mLoadNewCharInPlaceOf = last.IsNonStrikerOut ? BatsmanSubState.eNonStiker : BatsmanSubState.eStriker;
        // A wide or no-ball with no ball counted leaves the over unstarted; a fair ball starts it
        // whatever the count.
        var isWrong = Match.mScoreManager.currentBallResult.IsExtra() || score.mIsRunoutAtNoBallStatus;
        (innings.HasBegun, innings.overStarted) = (true, !isWrong || innings.BallsOfThisOver != 0);
        // Carries the free hit to the next ball, even where a wide came after the no-ball.
        innings.prevBallResult = isFreeHit ? BallResult.eNoBall : BallResult.eNone;
        if (last.HadBattingAbility && Match.mScoreManager.currentBallResult == BallResult.eWideBall) Match.mAbilityManager.TriggerAbility(Match.Striker, true);
        Match.SetCurrentGamePlayState(GamePlayState.eRelaxState);
        Match.mGamePlayUIController.FlyingRuns.ShowTotal();
        if (Match.scoreboard.Judge.Batting.currentNoBallCounterToLoose > 0) innings.UpdateMaxExtraRunInfo(isOneMore: false);
        // Comes last, because who is replaced and what the last ball was must be set before
        // anybody is sent in.
        Match.EndOfBall.SendNextOnesIn();
    }
}
