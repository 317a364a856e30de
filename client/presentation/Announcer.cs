using System.Numerics;
using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

/// <summary>What is heard and shown around the ball. Nothing here decides anything.</summary>
public sealed class Announcer : MatchPart
{
    public Announcer(PhysicsSceneManager match) : base(match)
    {
        match.BatSwung += FeelMiss;
        match.BallHit += ExecuteShotSfx;
        match.BallFielded += SayHowItWasFielded;
        match.BallFielded += DeclareWallRuns;
        match.BallBouncedOffWall += _ => DeclareWallRuns();
        match.BoundaryScored += CelebrateBoundary;
        match.WallHit += AnswerWall;
        match.AbilityWorked += SoundAbility;
        match.GameStateChanged += SayHowMatchStands;
        match.GamePlayStateChanged += Follow;
        match.BallScored += UpdateScoreboard;
    }

    private void SayHowMatchStands(GameState left, GameState entered)
    {
        if (entered == GameState.eFirstInningOver)
        {
            // In an event nobody bats after him.
            if (Fixture.mCurrentMatchType != MatchType.eEventModeMatch_TopScorer) SayOneOf("Commentary_InningBreak_", 4);
        }
        else if (!IsTutorial && left == GameState.eGamePlayRunning && entered is GameState.eBowlerChoosePanel or GameState.eWaitingForOpponent) Say(CommentarySounds.Commentary_OverEnd_1);
        else if (entered == GameState.eSecondInningOver || entered == GameState.eMatchFinish && left != GameState.eSecondInningOver)
        {
            Sounds?.PlaySFXSound(CrowdChearupSounds.CrowdCheerVictory);
            if (Fixture.HasWinner) SayOneOf(Fixture.myteamWin ? "Commentary_MatchWin_" : "Commentary_MatchLose_", 2);
        }
    }

    private void Follow(GamePlayState left, GamePlayState entered)
    {
        switch (entered)
        {
            case GamePlayState.eBallLoopInitiate:
                if (Ball.IsFreeHit) ShowBillboard("eFreeHit");
                else CheckAndShowDigitalBilboardDynamic();
                break;
            case GamePlayState.eBowlingControlSelection:
                SayBowlerIsReady();
                WarnOfWrongBalls();
                TellWhatBowlerHasHeard();
                break;
            case GamePlayState.eBowlerThrowBall: TellKindOfBall(); break;
            case GamePlayState.eDroneUmpireState: CheckAndPlayWicketCommentary(); break;
        }
    }

    private int warnedOf;
    private bool wasWide;

    /// <summary>
    /// Too many wrong balls lose a match. Whoever has bowled one reads at once how many that makes, and before he is in danger also what he can do;
    /// when one more decides the match, both sides know.
    /// </summary>
    private void WarnOfWrongBalls()
    {
        const int most = Judge.MaxNoBallCounterToLoose;
        var (left, bowled) = (Fixture.scoreboard.Judge.WrongBallsLeft, Fixture.scoreboard.Judge.Batting.currentNoBallCounterToLoose);
        var isNew = bowled != warnedOf;
        warnedOf = bowled;
        var (what, help) = wasWide ? ("WIDE", "BOWL AT THE STUMPS") : ("NO-BALL", "STOP ON GREEN");
        // In practice they lose nothing, but one wants to bowl fewer.
        if (left > most && isNew && bowled > 0 && IsBowling && !IsTutorial) mGamePlayUIController.inGameFeedBackPanel.FeedBackText(false, $"{what}! {help}", 3, isOfStroke: true);
        if (left is < 1 or >= most || !isNew && left > 2) return;
        if (IsBatting)
        {
            if (isNew && left == 1) mGamePlayUIController.inGameFeedBackPanel.FeedBackText(true, "THEIR NEXT WIDE OR NO-BALL WINS YOU THE MATCH", 3);
            return;
        }
        mGamePlayUIController.inGameFeedBackPanel.FeedBackText(false, left switch
        {
            1 => $"ONE MORE WIDE OR NO-BALL LOSES THE MATCH: {help}",
            2 => $"EXTRAS: {bowled} OF {most}. TWO MORE LOSE THE MATCH: {help}",
            _ => $"{what}! {help}. {bowled} OF {most}: THE FIFTH LOSES THE MATCH",
        }, 4, isOfStroke: true);
    }

    /// <summary>With the first ball of an innings the player learns what they say of him, and can be ready for it.</summary>
    private void TellWhatBowlerHasHeard()
    {
        if (IsBatting && Innings.ballCounter == 0 && Fixture.mCurrentMatchType == MatchType.eOnlineBotMatch && Fixture.FirstMatches == null && mBowlingBotSystem.Heard is { } balls && !mGamePlayUIController.inGameFeedBackPanel.IsActive)
            mGamePlayUIController.inGameFeedBackPanel.FeedBackText(false, $"{CurrentBowler.GetCharacterData.mCharacterName.ToUpperInvariant()} HAS HEARD THAT YOU DON'T LIKE {balls}", 3);
    }

    /// <summary>The bat goes through the air.</summary>
    private void FeelMiss(bool willMeet)
    {
        if (!willMeet && IsStriker) Shake(HapticsEvent.MissTheShot);
    }

    /// <summary>Between walls all but the noise has waited until the runs counted.</summary>
    private void CelebrateBoundary(BallResult result)
    {
        if (result == BallResult.eSix && IsBatting) Shake(HapticsEvent.BattingSix);
        if (!IsOutdoor) return;
        if (!Ball.mCrowdBoundarySoundTrigger) Sounds?.PlaySFXSound(result == BallResult.eSix ? CrowdChearupSounds.CrowdBoundary2 : CrowdChearupSounds.CrowdBoundary);
        Sounds?.PlaySFXSound(result == BallResult.eSix ? GamePlayPhysicsSounds.Fireworks6 : GamePlayPhysicsSounds.Fireworks4, delay: 0.25f);
        var then = HudDisplayUpdateCallBackFor4_6(result);
        uniCamGroundEvents.OnCompleteRun(true, () => HudDisplayUpdate.UpdateScoreAnimation(result == BallResult.eSix ? ScoreAnimationType.Quorvale : ScoreAnimationType.Four, callback: then));
        CheckForTauntUIActive();
        PlayBoundaryCommentary();
    }

    private void PlayBoundaryCommentary()
    {
        switch (mScoreManager.currentBallResult)
        {
            case BallResult.eSix when Innings.mRequiredRunToWin is >= 1 and <= 6: Say(CommentarySounds.Commentary_Six_AndWin); break;
            // In a lesson no ball counts, so each would be the first.
            case BallResult.eSix when !IsTutorial && Innings.ballCounter is 0 or 6: Say(CommentarySounds.Commentary_Six_OnFirstBall); break;
            case BallResult.eSix when !mBatsmanManager.GetBatsmanFirstBoundaryStatus(Striker.GetMyCharacterId):
                Sounds?.PlayCharacterSpecificSixCommentary(Striker.GetMyCharacterId);
                break;
            case BallResult.eSix: SayOneOf("Commentary_Six_", 7); break;
            case BallResult.eFour when Innings.mRequiredRunToWin is >= 1 and <= 4: Say(CommentarySounds.Commentary_Four_AndWin); break;
            // The last of the lines says "four more".
            case BallResult.eFour: SayOneOf("Commentary_Four_", mBatsmanManager.GetBatsmanFirstBoundaryStatus(Striker.GetMyCharacterId) ? 4 : 3); break;
        }
        mBatsmanManager.SetBatsmanFirstBoundaryStatus(Striker.GetMyCharacterId, true);
    }

    /// <summary>How fast it is; of a variation ball first what it is, and how much stronger than a plain one.</summary>
    private void TellKindOfBall()
    {
        if (Delivery.myBowlingData.isNoBall) Shake(HapticsEvent.BowlingNoBall);
        var speed = (int)MathF.Round(Delivery.currentBowlingSpeed);
        if (Delivery.VariationBallType == -1)
        {
            HudDisplayUpdate.ShowCurrentBallDeliveryStatus(1, "", Vector4.One, "", 0, false, speed);
            return;
        }
        var kind = BowlingMeter.ClassOf(CurrentBowler.GetCharacterData);
        var gain = VariationBall.Of(kind, CurrentBowler.GetCharacterData.characterRarity, Innings.variationBallCounter);
        var strength = kind.ShowsSpeed ? gain.ExtraSpeedPercentage : (gain.RedDotPercentage + gain.RedDotStartMoveDifference) / 2;
        HudDisplayUpdate.ShowCurrentBallDeliveryStatus(2, kind.Pin, Vector4.One, kind.Variation, strength, Delivery.VariationBallType != 6, speed);
    }

    /// <summary>Says over the field that the ball was none, or too far out.</summary>
    public void AnnounceExtra()
    {
        if (Chase.mIsTrajectoryForOverThrow) return;
        if (Delivery.myBowlingData.isNoBall)
        {
            HudDisplayUpdate.UpdateScoreAnimation(HudDisplayUpdate.GetNoBallAnimationType());
            Say(CommentarySounds.Commentary_NoBall_1, CommentarySounds.Commentary_NoBall_2, CommentarySounds.Commentary_NoBall_3);
        }
        else if (Ball.mMayBeWideBall)
        {
            HudDisplayUpdate.UpdateScoreAnimation(Ball.wideBallStatus == 2 ? ScoreAnimationType.WideBall_Right : ScoreAnimationType.WideBall_Left);
            Say(CommentarySounds.Commentary_WideBall_1, CommentarySounds.Commentary_WideBall_2, CommentarySounds.Commentary_WideBall_3, CommentarySounds.Commentary_WideBall_3);
        }
    }

    /// <summary>His stumps have fallen.</summary>
    public void TellBowled()
    {
        Match.After(0.5f, () => Striker.PlayDirectAnimation(Match.LookChance.Int(2) == 0 ? AnimIdForBatsman.Batsman_Bowled_Reaction_1 : AnimIdForBatsman.Batsman_Bowled_Reaction_2));
        // He may have been lucky: then nobody cheers.
        if (mScoreManager.currentBallResult != BallResult.eBoldOut)
        {
            HudDisplayUpdate.UpdateScoreAnimation(Delivery.myBowlingData.isNoBall ? HudDisplayUpdate.GetNoBallAnimationType() : ScoreAnimationType.Reprieve);
            return;
        }
        if (Delivery.currentBowlingSpeed >= 130 && Match.LookChance.Int(100) <= 64) Say(CommentarySounds.Commentary_BowledOutOnFastBall);
        else Say(CommentarySounds.Commentary_BowledOut_1, CommentarySounds.Commentary_BowledOut_2, CommentarySounds.Commentary_BowledOut_3);
        var then = HudDisplayUpdateCallBackAfterOut();
        mGamePlayUIController.ShowTopHud(true, () =>
        {
            HudDisplayUpdate.UpdateScoreAnimation(ScoreAnimationType.Bowled, callback: then);
            CheckForTauntUIActive();
            HapticOnOut();
        });
    }

    /// <summary>Who speaks and makes noise. A match that nobody hears has none.</summary>
    public new SoundManager? Sounds { get; set; }

    /// <summary>
    /// After the banner of a dismissal: what more there is to tell of it, then the strip returns. That is settled with the dismissal itself, for whoever
    /// skips its film has the ball in the book, and the next batter in the middle, before the banner ends.
    /// </summary>
    public Action HudDisplayUpdateCallBackAfterOut()
    {
        var isOut = mScoreManager.currentBallResult is BallResult.eBoldOut or BallResult.eCatchOut or BallResult.eStumpedOut;
        var (isAllOut, isHattrick) = (isOut && mScoreManager.IsLastWicket(), mScoreManager.IsHattrick(CurrentBowler.GetMyCharacterId));
        var isDuck = isOut && Fixture.scoreboard.GetBatterRuns(Striker.GetMyCharacterId) == 0;
        return () =>
        {
            if (IsFieldEmpty) ResetHudAfterHudAnim();
            else if (isHattrick) Cheer(ScoreAnimationType.Hattrick, isAllOut ? TellAllOut : ResetHudAfterHudAnim);
            else if (isAllOut) TellAllOut();
            // First what he has made, then what one calls that.
            else if (isDuck) HudDisplayUpdate.UpdateScoreAnimation(ScoreAnimationType.Duck, text: "0", callback: TellDuck);
            else ResetHudAfterHudAnim();
        };

        // By then somebody else may be on his way in.
        void TellDuck()
        {
            if (IsFieldEmpty || mCurrentGamePlayState is < GamePlayState.eBowlerThrowBall or > GamePlayState.eDroneUmpireState) ResetHudAfterHudAnim();
            else Cheer(ScoreAnimationType.Duck, ResetHudAfterHudAnim);
        }

        void TellAllOut() => Cheer(ScoreAnimationType.AllOut, ResetHudAfterHudAnim);
        void Cheer(ScoreAnimationType what, Action then) => HudDisplayUpdate.UpdateScoreAnimation(what, callback: then);
    }

    /// <summary>The innings was over before its last banner.</summary>
    private bool IsFieldEmpty => mFielderManager.mCurrentBowler == null || mBatsmanManager.mStrikerBatsman == null;

    /// <summary>After the banner of a hit that counts by itself: runs between the wickets, bonus runs and those of an ability, one after the other.</summary>
    private Action HudDisplayUpdateCallBackFor4_6(BallResult result)
    {
        var score = mScoreManager;
        var (declared, worth) = (new BallWorth().Declared(result, default, false), score.Worth.Declared(result, default, false));
        var (run, bonus) = (IsOutdoor ? 0 : Runs.totalCountThroughRunning, score.mBonusZoneScore);
        var more = (worth + run * score.Worth.Run + bonus) * score.Worth.Times - declared - run - bonus;
        var isFifty = CompletesFifty(declared + run + bonus + more);
        return () => Show(run > 0, ScoreAnimationType.MultipleRuns, declared, run,
            () => Show(bonus > 0, ScoreAnimationType.BoosterRuns, declared + run, bonus,
                () => Show(more > 0, ScoreAnimationType.AbilityRuns, declared + run + bonus, more,
                    () => Show(isFifty, ScoreAnimationType.HalfCentury, 0, 0, ResetHudAfterHudAnim))));

        void Show(bool isDue, ScoreAnimationType type, int runs, int extra, Action then)
        {
            if (isDue && !IsFieldEmpty) HudDisplayUpdate.UpdateScoreAnimation(type, runs, extra, callback: then);
            else then();
        }
    }

    /// <summary>The ball is not in the book yet.</summary>
    private bool CompletesFifty(int runs) => Fixture.scoreboard.GetBatterRuns(Striker.GetMyCharacterId) is < 50 and var before && before + runs >= 50;

    public void ResetHudAfterHudAnim()
    {
        HudDisplayUpdate.ResetHud();
        mGamePlayUIController.MakeRoom();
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

    public void CheckForTauntUIActive()
    {
        Match.UpdateGameTime(1);
        mTauntSytem.ActivateTauntOption();
    }

    public void SetHudCharacterRef()
    {
        if (mBatsmanManager.mStrikerBatsman == null || mFielderManager.mCurrentBowler == null) return;
        HudDisplayUpdate.SetStrikers(Striker.GetMyCharacterId, mBatsmanManager.mNonStrikerBatsman!.myCharacter.GetMyCharacterId);
        HudDisplayUpdate.SetBowler(CurrentBowler.GetMyCharacterId);
    }

    public void Shake(HapticsEvent what)
    {
        if (Sounds != null) HapticsController.CallOneShotHaptics(what);
    }

    public void Say(params ReadOnlySpan<CommentarySounds> oneOf) => Sounds?.PlaySFXSound(oneOf[Match.LookChance.Int(oneOf.Length)]);

    private Turns Lines => field ??= new(Match.LookChance);

    /// <summary>One of the lines that are numbered from 1, and not the one that was said last.</summary>
    public void SayOneOf(string lines, int count) => Say(Enum.Parse<CommentarySounds>(Lines.Next([.. Enumerable.Range(1, count).Select(number => $"{lines}{number}")])));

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

    /// <summary>The two devices have not seen it alike.</summary>
    public static void TellBallIsTakenBack() => GenericToastMsg.Instance.ShowToast(ToastIcon.None, "OUT OF SYNC: THIS BALL IS BOWLED AGAIN");

    /// <summary>The catch is held.</summary>
    public void ShowCaughtOut()
    {
        var then = HudDisplayUpdateCallBackAfterOut();
        mGamePlayUIController.ShowTopHud(true, () =>
        {
            HudDisplayUpdate.UpdateScoreAnimation(ScoreAnimationType.CaughtOut, callback: then);
            CheckForTauntUIActive();
            HapticOnOut();
        });
    }

    private int announcedBall = -1;

    private void SayBowlerIsReady()
    {
        // A ball that has to be bowled again begins nothing new.
        if (Innings.ballCounter == announcedBall) return;
        announcedBall = Innings.ballCounter;
        if (IsBatting && !IsTutorial && !mAbilityManager.IsAbilityWasTriggered() && mBatsmanManager.CheckAndPlayFirstTimeBatterCommentary()) return;
        Sounds?.CheckAndPlayBowlerReadyCommentary(Fixture.mFirstInningOver, Innings.ballCounter, Innings.ballCounter >= 11 ? Innings.mRequiredRunToWin : -1, IsTutorial, IsBatting);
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

    /// <summary>The boards of the arena answer the ball.</summary>
    private void AnswerWall(BallResult worth, Vector3 at, bool isFirst)
    {
        BallPositionDetermine.ShowImpact(worth, at);
        Sounds?.PlaySFXSound(GamePlayPhysicsSounds.BallHitOnScoreZone);
        if (isFirst) mScoreManager.After(0.3f, () => SayWallHit(worth));
    }

    private void SayHowItWasFielded()
    {
        switch (Chase.mCurrentCatchResult)
        {
            case CatchResult.eFailBecauseOfBallGround or CatchResult.eFailBecauseAnimNotSutableForCatch when Chase.mIsMissField && !Chase.mFieldingAnimType.IsSecondAttempt():
                if (Innings.ballCounter is not (5 or 11)) Sounds?.PlayMissField();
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

    private void SayWallHit(BallResult worth)
    {
        if (worth is not (BallResult.eSix or BallResult.eFour or BallResult.eRun3)) return;
        Sounds?.SetSpecificCommentaryHasTriggeredStatus(SoundManager.CommentaryTriggedType.eScoreZoneHitTriggered);
        if (worth == BallResult.eSix) Say(CommentarySounds.Commentary_HitScoreZone_6Run_1);
        else if (worth == BallResult.eFour) Say(CommentarySounds.Commentary_HitScoreZone_4Run_1, CommentarySounds.Commentary_HitScoreZone_4Run_2);
        else Say(CommentarySounds.Commentary_HitScoreZone_3Run_1, CommentarySounds.Commentary_HitScoreZone_3Run_2);
    }

    public void CheckAndShowDigitalBilboardForConsumable(ConsumableType booster)
    {
        var known = Booster.Of(booster);
        Say(known.Says);
        ShowBillboard(known.Board);
    }

    /// <summary>The player knows his own; what the other side has brought for the innings he reads.</summary>
    private void TellWhatRivalBrings()
    {
        var boosters = Match.mConsumableManager;
        var brought = new List<RivalEffect>();
        if (Booster.All.TryGetValue(IsBatting ? boosters.GetCurrentBowlingConsumableType() : boosters.GetCurrentBattingConsumableType(), out var rival))
            brought.Add(new RivalEffect("Their booster", rival.Name, rival.Against));
        brought.AddRange(Match.gearBoostManager.OfRival.Select(boost => new RivalEffect(IsBatting ? "Their ball" : "Their bat", boost.Name, boost.Does)));
        mGamePlayUIController.TellRivalEffects("ALL INNINGS", "", brought);
    }

    /// <summary>He has seen it in a film; now he reads what it means for him.</summary>
    public void TellRivalAbility(CharacterFixedData rival)
    {
        if (rival.abilityDescription.Length > 0)
            mGamePlayUIController.TellRivalEffects("THIS BALL", AbilityEntry.All[rival.mAbilityType].Answer, new RivalEffect(rival.mCharacterName, rival.abilityName, rival.abilityDescription));
    }

    public void CrowdSoundForOut()
    {
        if (Ball.mCrowdBoundarySoundTrigger) return;
        Ball.mCrowdBoundarySoundTrigger = true;
        Sounds?.PlaySFXSound(CrowdChearupSounds.CrowdBoundary);
    }

    private void ExecuteShotSfx(BatsmanOutput output)
    {
        if (IsStriker) Shake(output == BatsmanOutput.ePerfectShot ? HapticsEvent.BattingPerfectShot : HapticsEvent.BattingGoodShot);
        if (output.IsEdge()) Sounds?.PlaySFXSound(GamePlayPhysicsSounds.ShotEdge);
        if (output > BatsmanOutput.eAverageShot) return;
        // A stroke off the time or off the middle of the bat sounds dull, not only less loud.
        var isDull = ShotRecord.Weight < BallLook.Clean;
        Sounds?.PlayBeside(nameof(GamePlayPhysicsSounds.BatBallHit), isDull ? 0.2f : 0.3f + 0.7f * ShotRecord.Weight);
        if (isDull) Sounds?.PlayBeside(nameof(GamePlayPhysicsSounds.ShotLowPower));
        if (output == BatsmanOutput.ePerfectShot) Sounds?.PlayBeside(nameof(GamePlayPhysicsSounds.ShotHighPower));
        if (ShotRecord.IsPowerShot && OfBat(new BatBallInfo(Match).GetCurrentBat) is { } own) Sounds?.PlayBeside(own.ToString(), 0.7f);
        if (ShotRecord.myBattingData.crossHairForce >= 50) Match.Run(PlayCrowdSoundOnHitShot(0.35f));
        if (Shot.IsWorthyOfLegend) Say(CommentarySounds.Commentary_SignatureShot);
        else if (ShotForce.mFinalVelocity.Y > 12 && (output != BatsmanOutput.ePerfectShot || !IsOutdoor || IsBowling && Fixture.mIsBotMatch)) Match.Run(CheckAndPlayBallHighInAirCommentary());
    }

    /// <summary>When it hangs there.</summary>
    private IEnumerable<Wait> CheckAndPlayBallHighInAirCommentary()
    {
        yield return Wait.Seconds(1.2f);
        if (mCurrentGamePlayState == GamePlayState.eBallInField) SayOneOf("Commentary_BallHighInTheAir_", 6);
    }

    private IEnumerable<Wait> PlayCrowdSoundOnHitShot(float wait)
    {
        yield return Wait.Seconds(wait);
        // How it ends must not be heard before it is seen.
        if (!Ball.mCrowdBoundarySoundTrigger) Sounds?.LetStandsRise();
    }

    /// <summary>Whoever ran knows at once how near it was.</summary>
    public void SayHowClose(float? seconds, bool isOut)
    {
        const float near = 0.6f;
        if (IsTutorial || seconds is not { } margin || MathF.Abs(margin) > near) return;
        mGamePlayUIController.inGameFeedBackPanel.FeedBackText(isOut != IsBatting, FormattableString.Invariant($"{(isOut ? "OUT" : "SAFE")} BY {MathF.Max(MathF.Abs(margin), 0.01f):0.00} SECONDS"), 2.2f, isOut ? null : "clock");
    }

    public void SayHowThrowEnded(bool isOut, bool isDirectHit)
    {
        const float byABat = 0.3f;
        if (isOut) Sounds?.PlayRunOutCommentary(isDirectHit ? 1 : 3);
        else if (!isDirectHit && Runs.MarginAt(Chase.mCurrentThrowBallEnd, isOut) < byABat) Sounds?.PlayCloseRun();
        else if (!isDirectHit) CheckAndPlayCommentoryForSingleRun();
        else if (Innings.ballCounter is not (5 or 11) && Sounds?.GetSpecificCommentaryHasTriggeredStatus() == SoundManager.CommentaryTriggedType.eNone) Sounds.PlayRunOutCommentary(2);
    }

    public void CheckAndPlayCommentoryForSingleRun()
    {
        // The last line speaks of the others: "They take one!"
        if (Runs.totalCountThroughRunning == 1 && mScoreManager.currentBallResult == BallResult.eNone && !Chase.HasMisfielded && !Chase.IsCatchTried && Innings.ballCounter is not (5 or 11))
            SayOneOf("Commentary_SingleRun_", IsBatting ? 2 : 3);
    }

    private void CheckAndPlayWicketCommentary()
    {
        if (!mScoreManager.currentBallResult.IsOut() || Innings.ballCounter >= Fixture.mOverLimit * 6 - 1) return;
        SayOneOf($"Commentary_{mScoreManager.totalWickets switch { 0 => "First", 1 => "Second", _ => "Third" }}Wicket_", 2);
    }

    public void ShowBillboard(string what) => Match.TellBillboards(what);

    public void CheckAndShowDigitalBilboardForBallResult(BallResult result)
    {
        var what = result switch
        {
            BallResult.eFour => "eBoundaryFour",
            BallResult.eSix => "eBoundarySix",
            BallResult.eCatchOut => "eOutCatch",
            BallResult.eRunOut => "eOutRunout",
            BallResult.eNoBall => "eNoBall",
            BallResult.eWideBall => "eWideBall",
            BallResult.eBoldOut => "eOutBowled",
            BallResult.eStumpedOut => "eOutStumped",
            _ => "",
        };
        if (what != "") ShowBillboard(what);
    }

    /// <summary>In the chase before each ball, and after the first over, the boards tell how the match stands.</summary>
    private void CheckAndShowDigitalBilboardDynamic()
    {
        if (IsTutorial || !Innings.HasTarget && Fixture.mFirstInningOver) return;
        if (Fixture.mFirstInningOver || Innings.ballCounter == 6)
            ShowBillboard(!Fixture.mFirstInningOver ? "eDynamicScorecard" : Innings.ballCounter == 0 ? "eDynamicTargetNeed"
                : Innings.ballCounter == Fixture.mOverLimit * 6 - 1 ? "eDynamicTargetNeedOnLastBall" : "eDynamicTargetNeedWithBall");
    }

    /// <summary>The ball is at a wall: everybody sees at once what it would bring. It is a promise until the ball is dead, for it can still be caught.</summary>
    public void PromiseWallRuns()
    {
        var result = mScoreManager.mFirstWallHitResult;
        if (!result.IsBoundary()) return;
        if (!Ball.mCrowdBoundarySoundTrigger) Sounds?.PlaySFXSound(result == BallResult.eSix ? CrowdChearupSounds.CrowdBoundary2 : CrowdChearupSounds.CrowdBoundary);
        if (Chase.IsCatchTried || mBatsmanManager.IsAnyBatsmanOutsideCrease()) PromiseRuns(result == BallResult.eSix ? 6 : 4);
        else DeclareWallRuns();
    }

    /// <summary>Under a ball that somebody may still catch nobody cheers yet.</summary>
    private void PromiseRuns(int runs) =>
        HudDisplayUpdate.UpdateScoreAnimation(ScoreAnimationType.SingleleRunsPossetive, runs, text: Chase.IsCatchTried ? $"{runs} OR OUT?" : "");

    /// <summary>The ball whose great hit has been said already.</summary>
    private Ball? declared;

    /// <summary>Nobody can catch it any more, and nobody runs: what the board has promised is sure, and is said while everybody still looks there.</summary>
    private void DeclareWallRuns()
    {
        var result = mScoreManager.mFirstWallHitResult;
        if (IsOutdoor || declared == Ball || !result.IsBoundary() || mScoreManager.currentBallResult.IsOut() || mBatsmanManager.IsAnyBatsmanOutsideCrease()) return;
        declared = Ball;
        Match.TellBoundary(result);
        mGamePlayUIController.ShowTopHud(true, () => HudDisplayUpdate.UpdateScoreAnimation(result == BallResult.eSix ? ScoreAnimationType.Quorvale : ScoreAnimationType.Four, callback: ResetHudAfterHudAnim));
    }

    /// <summary>Indoors the first wall has told what the ball is worth: it counts when the throw is in, and then it is celebrated.</summary>
    public void HudDisplayUpdateForMultipleRunsIndoor()
    {
        var result = mScoreManager.mFirstWallHitResult;
        var (type, runs) = (ScoreAnimationType.None, new BallWorth().Declared(result, default, false));
        if (declared == Ball)
        {
            Match.Run(TellRestAfterBanner(HudDisplayUpdateCallBackFor4_6(result)));
            return;
        }
        if (result.IsBoundary())
        {
            Match.TellBoundary(result);
            type = result == BallResult.eSix ? ScoreAnimationType.Quorvale : ScoreAnimationType.Four;
        }
        else if (runs > 0) type = ScoreAnimationType.SingleleRunsPossetive;
        else if (runs < 0) type = ScoreAnimationType.SingleleRunsNegative;
        else return;
        // With a run on top the sum says more than the board alone.
        var (isAlone, then) = (result.IsBoundary() || Runs.totalCountThroughRunning == 0, HudDisplayUpdateCallBackFor4_6(result));
        mGamePlayUIController.ShowTopHud(true, () =>
        {
            if (isAlone) HudDisplayUpdate.UpdateScoreAnimation(type, runs, callback: result.IsBoundary() ? then : ResetHudAfterHudAnim);
            else then();
        });
    }

    private IEnumerable<Wait> TellRestAfterBanner(Action rest)
    {
        while (HudDisplayUpdate.GetCurrentScoreAnimationType() != ScoreAnimationType.None) yield return Wait.NextFrame;
        rest();
    }

    private void UpdateScoreboard()
    {
        if (mScoreManager.currentBallResult.IsExtra()) wasWide = mScoreManager.currentBallResult == BallResult.eWideBall;
        HudDisplayUpdate.SetBatterText(Striker.GetMyCharacterId);
        HudDisplayUpdate.SetBowler(CurrentBowler.GetMyCharacterId);
        if (Innings.HasTarget) HudDisplayUpdate.DisplayTarget();
    }

    public void CelebrateCatch()
    {
        uniCamGroundEvents.OnFielderCatch();
        mFielderManager.PlayReactionAnim(FielderReactionCondition.eReactionOnCatchOut, 0.5f);
        CrowdSoundForOut();
    }

    /// <summary>At the start of an innings the boosters are announced, the player's own first.</summary>
    public IEnumerable<Wait> PlayConsumableCommentary()
    {
        if (mConsumableManager.Announced is { } booster)
        {
            CheckAndShowDigitalBilboardForConsumable(booster);
            yield return Wait.Seconds(5);
        }
        TellWhatRivalBrings();
        Match.ChangeStateBasedOnCondition(0);
    }
}
