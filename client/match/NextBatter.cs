namespace Quorvale;

/// <summary>Who bats next: somebody new after a wicket, or the other one of the two.</summary>
public sealed class NextBatter(PhysicsSceneManager match) : MatchPart(match)
{
    /// <summary>Asks who comes in next, the player or the computer. The answer may take its time.</summary>
    public Action<Action<CharacterId>> NextBatsmanChooser { get; set; } = static _ => { };

    /// <summary>After a wicket the next batter is chosen; <paramref name="cb"/> goes on when he is in. False when nobody has to come.</summary>
    public bool CheckForBatsmanReplace(Action cb)
    {
        if (!mScoreManager.currentBallResult.IsOut() || Innings.IsOver || Fixture.scoreboard.Judge.Ruling != null)
        {
            AfterCheckForBatmanReplace();
            return false;
        }
        ShowNextBatsman(cb);
        return true;
    }

    private void ShowNextBatsman(Action cb)
    {
        if (Fixture.mIsBotMatch) Fixture.isSinglePlayClicked = false;
        NextBatsmanChooser(batter =>
        {
            EndFilm();
            var comesIn = mBatsmanManager.LoadNewCharacter(batter);
            AfterCheckForBatmanReplace();
            mTimelineManager.PlayCutScene(nameof(CutScenesInGame.TM_Batsman_Entry), default, hero: comesIn);
            cb();
        });
    }

    /// <summary>Odd runs change the strike, and so does the end of an over; both together do not. Before its first legal ball an over can't end.</summary>
    private void AfterCheckForBatmanReplace()
    {
        var isOdd = Ball.mScoreBroadcastData.mCountThroughRunning % 2 == 1;
        if (isOdd != Innings.IsOverDone) mBatsmanManager.SwapStrikerAndNonStriker();
    }

    /// <summary>The last picture of the decision's film is over: somebody else takes the place of those who are in it.</summary>
    private void EndFilm()
    {
        mTimelineManager.RemoveCutscene();
        Striker.PlayDirectAnimation(AnimIdForBatsman.IdealStriker);
    }
}
