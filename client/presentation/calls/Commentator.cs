using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

/// <summary>What is heard and felt around the ball: commentary, crowd, bat and hands. Nothing here decides anything.</summary>
public sealed class Commentator : MatchPart
{
    private int announcedBall = -1;

    public Commentator(PhysicsSceneManager match) : base(match)
    {
        match.BatSwung += FeelMiss;
        match.BallHit += ExecuteShotSfx;
        match.BallFielded += SayHowItWasFielded;
        match.AbilityWorked += SoundAbility;
        match.GameStateChanged += SayHowMatchStands;
        match.GamePlayStateChanged += Follow;
    }

    /// <summary>Who speaks and makes noise. A match that nobody hears has none.</summary>
    public new SoundManager? Sounds { get; set; }

    public void Say(params ReadOnlySpan<CommentarySounds> oneOf) => Sounds?.PlaySFXSound(oneOf[Match.LookChance.Int(oneOf.Length)]);

    private Turns Lines => field ??= new(Match.LookChance);

    /// <summary>One of the lines that are numbered from 1, and not the one that was said last.</summary>
    public void SayOneOf(string lines, int count) => SayOneOf(lines, Enumerable.Range(1, count));

    private void SayOneOf(string lines, IEnumerable<int> numbers) =>
        Say(Enum.Parse<CommentarySounds>(Lines.Next([.. numbers.Select(number => $"{lines}{number}")])));

    public void Shake(HapticsEvent what)
    {
        if (Sounds != null) HapticsController.CallOneShotHaptics(what);
    }

    private void SayHowMatchStands(GameState left, GameState entered)
    {
        if (entered == GameState.eFirstInningOver)
        {
            // In an event nobody bats after him, nor in a practice; in a lesson nobody chases anything.
            if (IsTutorial || Fixture.mCurrentMatchType is MatchType.eEventModeMatch_TopScorer or MatchType.ePracticeModeMatch) return;
            // The last two lines speak of whoever bats now: "your turn", and "can they chase that?"
            SayOneOf("Commentary_InningBreak_", [1, 2, IsBatting ? 4 : 3]);
        }
        else if (!IsTutorial && left == GameState.eGamePlayRunning && entered is GameState.eBowlerChoosePanel or GameState.eWaitingForOpponent)
            Say(CommentarySounds.Commentary_OverEnd_1);
        else if (entered == GameState.eSecondInningOver || entered == GameState.eMatchFinish && left != GameState.eSecondInningOver)
        {
            Sounds?.PlaySFXSound(CrowdChearupSounds.CrowdCheerVictory);
            // In an event nobody has lost, also when he leaves. The last of the lines for a defeat says how near it was.
            if (Fixture.HasWinner && Fixture.mCurrentMatchType != MatchType.eEventModeMatch_TopScorer)
                SayOneOf(Fixture.myteamWin ? "Commentary_MatchWin_" : "Commentary_MatchLose_", Fixture.myteamWin || WasClose ? 2 : 1);
        }
    }

    /// <summary>One ball more could have turned it round.</summary>
    private bool WasClose => Fixture.IsPlayedToItsEnd && (IsBatting || Fixture.scoreboard.Judge.BallsLeft <= 1)
        && Math.Abs(Fixture.scoreboard.mMyScoreHolder.mTotalScore - Fixture.scoreboard.mOpponentScoreHolder.mTotalScore) <= 6;

    private void Follow(GamePlayState left, GamePlayState entered)
    {
        if (entered == GamePlayState.eBowlingControlSelection) SayBowlerIsReady();
        else if (entered == GamePlayState.eDroneUmpireState) CheckAndPlayWicketCommentary();
    }

    private void SayBowlerIsReady()
    {
        // A ball that has to be bowled again begins nothing new.
        if (Innings.ballCounter == announcedBall) return;
        announcedBall = Innings.ballCounter;
        if (IsBatting && !IsTutorial && mBatsmanManager.CheckAndPlayFirstTimeBatterCommentary()) return;
        Sounds?.CheckAndPlayBowlerReadyCommentary(Fixture.mFirstInningOver, isFirstOfOver: Innings.BallsOfThisOver == 0, Innings.IsLastBall,
            Innings.IsLastBall ? Innings.mRequiredRunToWin : -1, IsTutorial, IsBatting);
    }

    /// <summary>There the commentator sums up the over, and says no more than that.</summary>
    private bool IsLastOfOver => Innings.BallsOfThisOver == Judge.BallsOfOver - 1;

    /// <summary>The bat goes through the air.</summary>
    private void FeelMiss(bool willMeet)
    {
        if (!willMeet && IsBatting) Shake(HapticsEvent.MissTheShot);
    }

    /// <summary>One feels most what was hit in the right moment and with everything, in percent.</summary>
    private const float FullForce = 98;

    private void ExecuteShotSfx(BatsmanOutput output)
    {
        if (IsBatting)
            Shake(output == BatsmanOutput.ePerfectShot && ShotSearch.ShotForcePercentage >= FullForce
                ? HapticsEvent.BattingPerfectShot : HapticsEvent.BattingGoodShot);
        if (output.IsEdge()) Sounds?.PlaySFXSound(GamePlayPhysicsSounds.ShotEdge);
        if (output > BatsmanOutput.eAverageShot) return;
        // A stroke off the time or off the middle of the bat sounds dull, not only less loud.
        var isDull = ShotRecord.Weight < BallLook.Clean;
        Sounds?.PlayBeside(nameof(GamePlayPhysicsSounds.BatBallHit), isDull ? 0.2f : 0.3f + 0.7f * ShotRecord.Weight);
        if (isDull) Sounds?.PlayBeside(nameof(GamePlayPhysicsSounds.ShotLowPower));
        else if (output == BatsmanOutput.ePerfectShot) Sounds?.PlayBeside(nameof(GamePlayPhysicsSounds.ShotHighPower), ShotRecord.Weight);
        if (ShotRecord.IsPowerShot && OfBat(new BatBallInfo(Match).GetCurrentBat) is { } own) Sounds?.PlayBeside(own.ToString(), 0.7f);
        if (ShotRecord.myBattingData.crossHairForce >= 50) Match.Run(PlayCrowdSoundOnHitShot(0.35f));
        if (Shot.IsWorthyOfLegend) Say(CommentarySounds.Commentary_SignatureShot);
        else if (ShotForce.mFinalVelocity.Y > 12 && (output != BatsmanOutput.ePerfectShot || !IsOutdoor || IsBowling && Fixture.mIsBotMatch))
            Match.Run(CheckAndPlayBallHighInAirCommentary());
    }

    /// <summary>When it hangs there.</summary>
    private IEnumerable<Wait> CheckAndPlayBallHighInAirCommentary()
    {
        yield return Wait.Seconds(1.2f);
        var isAtWall = !IsOutdoor && !mScoreManager.mIsCollisionAllowForActualBall;
        if (mCurrentGamePlayState == GamePlayState.eBallInField && !isAtWall) SayOneOf("Commentary_BallHighInTheAir_", 6);
    }

    private IEnumerable<Wait> PlayCrowdSoundOnHitShot(float wait)
    {
        yield return Wait.Seconds(wait);
        // How it ends must not be heard before it is seen.
        if (!Ball.mCrowdBoundarySoundTrigger) Sounds?.LetStandsRise();
    }

    public void CrowdSoundForOut()
    {
        if (Ball.mCrowdBoundarySoundTrigger) return;
        Ball.mCrowdBoundarySoundTrigger = true;
        // One's own wicket hurts one's own people first; then the others rejoice.
        if (IsBatting) Sounds?.PlayBeside("CrowdGroan");
        Sounds?.PlaySFXSound(CrowdChearupSounds.CrowdBoundary, delay: IsBatting ? 0.9f : 0);
        Sounds?.PlayMusic(IsBatting ? "StingOut" : "StingWicket", delay: 0.35f);
    }

    public void PlayBoundaryCommentary()
    {
        // A no-ball brings one more, and a booster may double it.
        var wins = Innings.mRequiredRunToWin > 0 && mScoreManager.CountedRuns(Runs.totalCountThroughRunning) >= Innings.mRequiredRunToWin;
        switch (mScoreManager.ResultBehindNoBall)
        {
            case BallResult.eSix when wins: Say(CommentarySounds.Commentary_Six_AndWin); break;
            // In a lesson no ball counts, so each would be the first.
            case BallResult.eSix when !IsTutorial && Innings.BallsOfThisOver == 0: Say(CommentarySounds.Commentary_Six_OnFirstBall); break;
            case BallResult.eSix when !mBatsmanManager.GetBatsmanFirstBoundaryStatus(Striker.GetMyCharacterId):
                Sounds?.PlayCharacterSpecificSixCommentary(Striker.GetMyCharacterId);
                break;
            // The last of the lines says "from the middle".
            case BallResult.eSix: SayOneOf("Commentary_Six_", Match.Shot.CurrentBatsmanOutput <= BatsmanOutput.ePerfectShotWithLowPower ? 7 : 6); break;
            case BallResult.eFour when wins: Say(CommentarySounds.Commentary_Four_AndWin); break;
            // The last of the lines says "four more".
            case BallResult.eFour: SayOneOf("Commentary_Four_", mBatsmanManager.GetBatsmanFirstBoundaryStatus(Striker.GetMyCharacterId) ? 4 : 3); break;
        }
        mBatsmanManager.SetBatsmanFirstBoundaryStatus(Striker.GetMyCharacterId, true);
    }

    public void SayWallHit(BallResult worth)
    {
        if (worth is not (BallResult.eSix or BallResult.eFour or BallResult.eRun3)) return;
        Sounds?.SetSpecificCommentaryHasTriggeredStatus(SoundManager.CommentaryTriggedType.eScoreZoneHitTriggered);
        if (worth == BallResult.eSix) Say(CommentarySounds.Commentary_HitScoreZone_6Run_1);
        else if (worth == BallResult.eFour) Say(CommentarySounds.Commentary_HitScoreZone_4Run_1, CommentarySounds.Commentary_HitScoreZone_4Run_2);
        else Say(CommentarySounds.Commentary_HitScoreZone_3Run_1, CommentarySounds.Commentary_HitScoreZone_3Run_2);
    }

    /// <summary>The keeper has a ball that nobody touched.</summary>
    public void SayMissedDelivery()
    {
        if (Ball.mMayBeWideBall || mScoreManager.currentBallResult is BallResult.eNoBall or BallResult.eWideBall or BallResult.eBoldOut) return;
        switch (Delivery.VariationBallType)
        {
            // Nobody was close to an edge who let it go.
            case < 1 when Match.Shot.CurrentBatsmanOutput == BatsmanOutput.eNoShotPlayed: Say(CommentarySounds.Commentary_BallMiss_1); break;
            case < 1: SayOneOf("Commentary_BallMiss_", 3); break;
            case <= 2: SayOneOf("Commentary_VariationBallMiss_Common", 2); break;
            case <= 4: SayOneOf("Commentary_VariationBallMiss_LateSwing", 2); break;
            case 5: Say(CommentarySounds.Commentary_VariationBallMiss_TopSpin); break;
            case 6: Say(CommentarySounds.Commentary_VariationBallMiss_Flipper); break;
            case 7: Say(CommentarySounds.Commentary_VariationBallMiss_ArmBall); break;
            case 8: Say(CommentarySounds.Commentary_VariationBallMiss_Slider); break;
        }
    }

    private void SayHowItWasFielded()
    {
        switch (Chase.mCurrentCatchResult)
        {
            case CatchResult.eFailBecauseOfBallGround or CatchResult.eFailBecauseAnimNotSutableForCatch when Chase.mIsMissField
                && !Chase.mFieldingAnimType.IsSecondAttempt():
                if (!IsLastOfOver) Sounds?.PlayMissField();
                Sounds?.PlaySFXSound(CrowdChearupSounds.CrowdOo);
                break;
            case CatchResult.eFailBecauseOfNoBall: Say(CommentarySounds.Commentary_CatchOnNoBall01, CommentarySounds.Commentary_CatchOnNoBall02); break;
            case CatchResult.eFailBecauseOfFreeHit: Say(CommentarySounds.Commentary_CatchOnFreehit01, CommentarySounds.Commentary_CatchOnFreehit02); break;
            case CatchResult.eFailBecauseOfMissField:
                Say(CommentarySounds.Commentary_CatchDrop01, CommentarySounds.Commentary_CatchDrop02, CommentarySounds.Commentary_CatchDrop03);
                Sounds?.PlaySFXSound(CrowdChearupSounds.CrowdOo);
                break;
        }
    }

    /// <param name="margin">Seconds by which the runner was home, where somebody ran.</param>
    public void SayHowThrowEnded(bool isOut, bool isDirectHit, float? margin)
    {
        const float byABat = 0.3f;
        if (isOut) Sounds?.PlayRunOutCommentary(isDirectHit ? 1 : 3);
        else if (!isDirectHit && margin < byABat) Sounds?.PlayCloseRun();
        else if (!isDirectHit) CheckAndPlayCommentoryForSingleRun();
        else if (!IsLastOfOver && Sounds?.GetSpecificCommentaryHasTriggeredStatus() == SoundManager.CommentaryTriggedType.eNone)
            Sounds.PlayRunOutCommentary(2);
    }

    public void CheckAndPlayCommentoryForSingleRun()
    {
        // The last line speaks of the others: "They take one!"
        if (Runs.totalCountThroughRunning == 1 && mScoreManager.currentBallResult == BallResult.eNone && Ball.CarriedOver == null
            && !Chase.HasMisfielded && !Chase.IsCatchTried && !IsLastOfOver)
            SayOneOf("Commentary_SingleRun_", IsBatting ? 2 : 3);
    }

    private void CheckAndPlayWicketCommentary()
    {
        if (!mScoreManager.currentBallResult.IsOut() || Innings.IsLastBall) return;
        SayOneOf($"Commentary_{mScoreManager.totalWickets switch { 0 => "First", 1 => "Second", _ => "Third" }}Wicket_", 2);
    }

    public void HapticOnOut()
    {
        var result = mScoreManager.currentBallResult;
        Shake(IsBatting ? HapticsEvent.BattingOutScenario : result switch
        {
            BallResult.eCatchOut or BallResult.eRunOut or BallResult.eStumpedOut => HapticsEvent.BowlingCatchOrRunOut,
            BallResult.eBoldOut => HapticsEvent.BowlingBowledOut,
            _ => HapticsEvent.None,
        });
    }

    /// <summary>Each legend's ability has a sound: one hears it again when it does its work.</summary>
    private void SoundAbility(CharacterId legend)
    {
        if (OfAbility(legend) is { } sound) Sounds?.PlaySFXSound(sound);
    }

    public void SayAbility(CharacterId legend)
    {
        SoundAbility(legend);
        if (Enum.TryParse<CommentarySounds>($"Commentary_Ability_{legend}", out var line)) Say(line);
    }
}
