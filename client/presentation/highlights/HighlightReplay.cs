using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Plays balls of an old match once more, on their ground and with those who played them. To the match it looks as if somebody at
/// another device batted: what he has to say comes out of the records.
/// </summary>
public sealed class HighlightReplay : Component
{
    /// <summary>Seconds in which one sees who bowls to whom.</summary>
    private const float SecondsToRunUp = 0.5f, mFastForwardSpeed = 1.5f;

    /// <summary>Nobody wants to wait for the same bowler again and again: he is at the stumps in half the time.</summary>
    private const float PaceOfRunUp = 2;

    private PhysicsSceneManager match = null!;
    private MatchExchange exchange = null!;
    private Scoreboard? book;
    private int next, counted;
    private bool isOver;

    public HighlightDataHolder mHighlightDataHolder { get; set; } = null!;
    public HighlightsInningFor mHighlightInningFor { get; set; }
    public HighlightData[] Balls { get; set; } = [];

    /// <summary>The waiting runs faster; what happens at the bat does not.</summary>
    public bool IsFast
    {
        get;
        set
        {
            field = value;
            // What runs faster already does not wait for the next ball.
            if (!value && Time.Scale == mFastForwardSpeed) match.UpdateGameTime(1);
        }
    }

    public PhysicsSceneManager Match => match;
    public HighlightData GetCurrentHighlightData => Balls[next - 1];

    /// <summary>A ball begins.</summary>
    public event Action? BallBegan;

    public event Action? OnFinishInningHighlights;

    public static HighlightReplay LoadStadiumToShowHighlights(HighlightDataHolder match, HighlightsInningFor side, HighlightData[] balls, int from = 0) =>
        new SceneObject("Highlights").Add<HighlightReplay>(made =>
            (made.mHighlightDataHolder, made.mHighlightInningFor, made.Balls, made.next) = (match, side, balls, from));

    protected override void OnCreated()
    {
        // The scorecard of the match that has just ended is still needed.
        book = Game.Service<Scoreboard>();
        Game.Current.Provide(new Scoreboard());
        SceneManagement.Instance.LoadScene(mHighlightDataHolder.mStadiumName.ToString());
        var isOurs = mHighlightInningFor == HighlightsInningFor.eMeAsBatter;
        if (EnvironmentManager.Find(mHighlightDataHolder.mStadiumName.ToString()) is { } ground)
        {
            // Whoever batted second did so when the sun was low.
            (ground.IsNight, ground.Hour) = (mHighlightDataHolder.mIsNight, isOurs == mHighlightDataHolder.mBowledFirst ? 1 : 0);
            if (mHighlightDataHolder.mEvent != "") ground.LoadEventStadiumArtData(mHighlightDataHolder.mEvent);
        }
        match = ShortMatch.SetUp(Object, new ShortMatchSetup(mHighlightDataHolder.TeamOf(!isOurs), mHighlightDataHolder.TeamOf(isOurs), PlayerState.eBowlingTeam,
            mHighlightDataHolder.mOvers, Stadium: mHighlightDataHolder.mStadiumName, Kind: MatchType.eRealPlayerCustomRoomMatch,
            PitchType: mHighlightDataHolder.mPitch));
        // The book goes on as long as it did then.
        match.Fixture.CountsWrongBalls = mHighlightDataHolder.mIsForWinner;
        // Here the player's own batters are the other side.
        match.Fixture.OtherName = isOurs ? UserSession.Instance.Username : mHighlightDataHolder.mOpponentName;
        match.Sounds = SoundManager.Instance;
        match.mTimelineManager.PraisesBowlers = !isOurs;
        exchange = Object.Add<MatchExchange>(made => (made.Match, made.Send) = (match, Hear));
        match.GamePlayStateChanged += Follow;
    }

    protected override void OnStarted()
    {
        match.SetCurrentGameState(GameState.eStadiumIntro);
        // With the boosters of that day: the field stands as it had to, and one sees where runs came from.
        match.Fixture.OnStartFirstInning();
        match.mGamePlayUIController.IsOnlyWatched = true;
        OnFinishOneBallLoop();
    }

    protected override void OnDestroyed()
    {
        Time.Scale = 1;
        SoundManager.Instance.StopAllSound();
        SceneManagement.Instance.UnloadScene(mHighlightDataHolder.mStadiumName.ToString());
        Game.Current.Provide(book!);
    }

    /// <summary>Leaves the rest of this ball out.</summary>
    public void Skip()
    {
        if (isOver) return;
        if (match.EndOfBall.OneLoopCompleate) OnFinishOneBallLoop();
        else match.EndOfBall.SetConsiderAsDeadBallStatus();
    }

    private void OnFinishOneBallLoop()
    {
        if (isOver) return;
        if (next >= Balls.Length)
        {
            isOver = true;
            OnFinishInningHighlights?.Invoke();
            return;
        }
        var ball = Balls[next++];
        ResetCharacters(ball);
        CountUpTo(ball);
        match.Innings.HasBegun = true;
        match.Innings.prevBallResult = ball.mBeganAsFreeHit ? BallResult.eNoBall : BallResult.eNone;
        BallBegan?.Invoke();
        match.SetCurrentGamePlayState(GamePlayState.eBallLoopInitiate);
    }

    /// <summary>The boards stand as they stood then, whatever is left out in between.</summary>
    private void CountUpTo(HighlightData ball)
    {
        match.mScoreManager.Announced = default;
        for (var all = HighlightManager.Of(mHighlightInningFor, mHighlightDataHolder); counted < all.Count && all[counted] != ball; counted++)
            match.scoreboard.Judge.Count(new JudgedBall(all[counted].mCurrentBallResult, all[counted].mScore.Runs, (int)all[counted].mScore.Striker,
                all[counted].mScore.mIsRunoutAtNoBallStatus));
    }

    /// <summary>Who bowled and batted takes his place. His ability is not offered again.</summary>
    private void ResetCharacters(HighlightData ball)
    {
        match.mTimelineManager.RemoveCutscene();
        match.Innings.myBowlerInfo = new BowlerInfo { bowlerCharecterId = ball.mBowlerId };
        if (match.mCurrentGameState != GameState.eGamePlayRunning) match.SetCurrentGameState(GameState.eGamePlayRunning);
        else if (match.CurrentBowler.GetMyCharacterId != ball.mBowlerId) match.mFielderManager.SetFielderAsBowler(ball.mBowlerId);
        match.mBatsmanManager.PutIn(ball.mStrikerId, ball.mNonStrikerId, come: 2);
        match.Striker.mIsAlowBattingAbility = match.CurrentBowler.mIsAlowBowlingAbility = false;
    }

    private void Follow(GamePlayState left, GamePlayState entered)
    {
        if (entered == GamePlayState.eBowlingControlSelection) this.After(SecondsToRunUp, Bowl);
        else if (entered == GamePlayState.eBowlerRunnerUp) match.UpdateGameTime(PaceOfRunUp);
        else if (entered == GamePlayState.eBowlerAboutToThrowBall)
        {
            match.UpdateGameTime(1);
            match.Footwork.MoveStrikerToPlannedPlace();
        }
        else if (IsFast && entered is (GamePlayState.eBallLoopInitiate or GamePlayState.eBallInField)) match.UpdateGameTime(mFastForwardSpeed);
    }

    /// <summary>The whole ball is known before it is bowled.</summary>
    private void Bowl()
    {
        if (match.mCurrentGamePlayState != GamePlayState.eBowlingControlSelection) return;
        var ball = GetCurrentHighlightData;
        if (ball.mHadBattingAbility) match.mAbilityManager.TriggerAbility(match.Striker, true);
        if (ball.mHadBowlingAbility) match.mAbilityManager.TriggerAbility(match.CurrentBowler, false);
        if (ball.mIsCustomFieldSelected) match.mFielderManager.Placement.UpdateCustomFieldPreset(ball.mCustomFieldIndex);
        match.mFielderManager.Placement.IsCustomFieldPresetClicked = ball.mIsCustomFieldSelected;
        match.mFielderManager.Placement.SetFieldPreset(ball.mNewPreset);
        match.RunUp.OnClickBowlerSideChangeBtn((BowlerSide)ball.mMyBowlingData.bowlerSide);
        match.Delivery.UpdateBowlingData(ball.mMyBowlingData);
        match.Trajectory.ShowBowlingTrejectory(false);
        match.Marker.PitchMarkerPosition = match.Trajectory.P3;
        match.ShotRecord.UpdateBattingData(ball.mMyBattingData);
        match.Chase.UpdateFieldingData(true, ball.mMyFieldingData);
        match.Runs.mRunningBwWicketDataList.AddRange(ball.mRunningBwWicketDataList);
        if (ball.mIsNonStrikerOut)
            exchange.OnHandleReceivedMessage(new Envelope { Decision = new Decision { DecisionType = (int)DecisionMsgType.eRunOutNonStriker } });
        exchange.OnHandleReceivedMessage(new Envelope { ScoreBroadcastData = ball.mScore.ToMessage() });
        match.SetCurrentGamePlayState(GamePlayState.eBowlerRunnerUp);
    }

    /// <summary>What the match tells the other device: here only the end of a ball counts.</summary>
    private void Hear(Envelope envelope)
    {
        if (envelope.MessageCase == Envelope.MessageOneofCase.Decision && (DecisionMsgType)envelope.Decision.DecisionType
            is DecisionMsgType.eOneBallFinishWithUpdateBall or DecisionMsgType.eOneBallFinishWithoutUpdateBall) this.After(0, OnFinishOneBallLoop);
    }
}
