using System.Numerics;
using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

/// <summary>What is shown around the ball: banners, and what each side is told. Nothing here decides anything.</summary>
public sealed class Announcer : MatchPart
{
    /// <summary>Whose fifty was told. Whoever got there by running hears of it with his next boundary.</summary>
    private readonly HashSet<BattingStats> praised = [];

    public Announcer(PhysicsSceneManager match) : base(match)
    {
        match.BoundaryScored += CelebrateBoundary;
        match.GamePlayStateChanged += Follow;
        match.BallScored += UpdateScoreboard;
    }

    private void Follow(GamePlayState left, GamePlayState entered)
    {
        if (entered == GamePlayState.eBowlerThrowBall) TellKindOfBall();
    }

    /// <summary>How fast it is; of a variation ball first what it is, and how much stronger than a plain one.</summary>
    private void TellKindOfBall()
    {
        if (Delivery.myBowlingData.isNoBall) Commentator.Shake(HapticsEvent.BowlingNoBall);
        var speed = (int)MathF.Round(Delivery.currentBowlingSpeed);
        if (Delivery.VariationBallType == -1)
        {
            HudDisplayUpdate.ShowCurrentBallDeliveryStatus(1, "", Vector4.One, "", 0, false, speed);
            return;
        }
        var kind = BowlingMeter.ClassOf(CurrentBowler.GetCharacterData);
        var gain = VariationBall.Of(kind, CurrentBowler.GetCharacterData.characterRarity, Delivery.myBowlingData.variationBallCounter);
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
            Commentator.Say(CommentarySounds.Commentary_NoBall_1, CommentarySounds.Commentary_NoBall_2, CommentarySounds.Commentary_NoBall_3);
        }
        // The batting side calls a wide; from the other end it may have looked like one.
        else if (Ball.mMayBeWideBall && Exchange is not { IsSlave: true } && !Umpire.IsStumpingOn) TellWide();
    }

    public void TellWide()
    {
        HudDisplayUpdate.UpdateScoreAnimation(Ball.wideBallStatus == 2 ? ScoreAnimationType.WideBall_Right : ScoreAnimationType.WideBall_Left);
        Commentator.Say(CommentarySounds.Commentary_WideBall_1, CommentarySounds.Commentary_WideBall_2, CommentarySounds.Commentary_WideBall_3,
            CommentarySounds.Commentary_WideBall_3);
    }

    /// <summary>Between walls all but the noise has waited until the runs counted.</summary>
    private void CelebrateBoundary(BallResult result)
    {
        if (result == BallResult.eSix && IsBatting) Commentator.Shake(HapticsEvent.BattingSix);
        if (!IsOutdoor) return;
        if (!Ball.mCrowdBoundarySoundTrigger)
            Sounds?.PlaySFXSound(result == BallResult.eSix ? CrowdChearupSounds.CrowdBoundary2 : CrowdChearupSounds.CrowdBoundary);
        Sounds?.PlaySFXSound(result == BallResult.eSix ? GamePlayPhysicsSounds.Fireworks6 : GamePlayPhysicsSounds.Fireworks4, delay: 0.25f);
        var then = HudDisplayUpdateCallBackFor4_6(result);
        uniCamGroundEvents.OnCompleteRun(true,
            () => HudDisplayUpdate.UpdateScoreAnimation(result == BallResult.eSix ? ScoreAnimationType.Quorvale : ScoreAnimationType.Four, callback: then));
        CheckForTauntUIActive();
        Commentator.PlayBoundaryCommentary();
    }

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

    /// <summary>
    /// After the banner of a hit that counts by itself: runs between the wickets, bonus runs and those of an ability, one after the
    /// other. A no-ball's own run is in the sum.
    /// </summary>
    public Action HudDisplayUpdateCallBackFor4_6(BallResult result)
    {
        var score = mScoreManager;
        var noBall = score.currentBallResult == BallResult.eNoBall ? 1 : 0;
        var (declared, worth) = (new BallWorth().Declared(result, default, false) + noBall, score.Worth.Declared(result, default, false) + noBall);
        var (run, bonus) = (IsOutdoor ? 0 : Runs.totalCountThroughRunning, score.mBonusZoneScore);
        var more = (worth + run * score.Worth.Run + bonus) * score.Worth.Times - declared - run - bonus;
        var fifty = Fixture.scoreboard.GetBatterStats(Striker.GetMyCharacterId) is { } batter
            && batter.totalRuns + declared + run + bonus + more - noBall >= 50 ? batter : null;
        return () => Show(run > 0, ScoreAnimationType.MultipleRuns, declared, run,
            () => Show(bonus > 0, ScoreAnimationType.BoosterRuns, declared + run, bonus,
                () => Show(more > 0, ScoreAnimationType.AbilityRuns, declared + run + bonus, more,
                    () => Show(fifty != null && praised.Add(fifty), ScoreAnimationType.HalfCentury, 0, 0, ResetHudAfterHudAnim))));

        void Show(bool isDue, ScoreAnimationType type, int runs, int extra, Action then)
        {
            if (isDue && !IsFieldEmpty) HudDisplayUpdate.UpdateScoreAnimation(type, runs, extra, callback: then);
            else then();
        }
    }

    public void ResetHudAfterHudAnim() => mGamePlayUIController.MakeRoom();

    /// <summary>His stumps have fallen.</summary>
    public void TellBowled()
    {
        Match.After(0.5f, () => Striker.PlayDirectAnimation(Match.LookChance.Int(2) == 0 ? AnimIdForBatsman.Batsman_Bowled_Reaction_1
            : AnimIdForBatsman.Batsman_Bowled_Reaction_2));
        // He may have been lucky: then nobody cheers.
        if (mScoreManager.currentBallResult != BallResult.eBoldOut)
        {
            HudDisplayUpdate.UpdateScoreAnimation(Delivery.myBowlingData.isNoBall ? HudDisplayUpdate.GetNoBallAnimationType() : ScoreAnimationType.Reprieve);
            return;
        }
        if (Delivery.currentBowlingSpeed >= 130 && Match.LookChance.Int(100) <= 64) Commentator.Say(CommentarySounds.Commentary_BowledOutOnFastBall);
        else Commentator.Say(CommentarySounds.Commentary_BowledOut_1, CommentarySounds.Commentary_BowledOut_2, CommentarySounds.Commentary_BowledOut_3);
        var then = HudDisplayUpdateCallBackAfterOut();
        mGamePlayUIController.ShowTopHud(true, () =>
        {
            HudDisplayUpdate.UpdateScoreAnimation(ScoreAnimationType.Bowled, callback: then);
            mTauntSytem.ActivateTauntOption();
            Commentator.HapticOnOut();
        });
    }

    public void TellRunOut()
    {
        Commentator.CrowdSoundForOut();
        uniCamGroundEvents.OnCompleteRun(true, () =>
        {
            HudDisplayUpdate.UpdateScoreAnimation(ScoreAnimationType.RunOut, callback: ResetHudAfterHudAnim);
            Commentator.HapticOnOut();
        });
    }

    /// <summary>The catch is held.</summary>
    public void ShowCaughtOut()
    {
        var then = HudDisplayUpdateCallBackAfterOut();
        mGamePlayUIController.ShowTopHud(true, () =>
        {
            HudDisplayUpdate.UpdateScoreAnimation(ScoreAnimationType.CaughtOut, callback: then);
            CheckForTauntUIActive();
            Commentator.HapticOnOut();
        });
    }

    public void CelebrateCatch()
    {
        uniCamGroundEvents.OnFielderCatch();
        mFielderManager.Moods.PlayReactionAnim(FielderReactionCondition.eReactionOnCatchOut, 0.5f);
        Commentator.CrowdSoundForOut();
    }

    /// <summary>The two devices have not seen it alike.</summary>
    public static void TellBallIsTakenBack() => GenericToastMsg.Instance.ShowToast(ToastIcon.None, "OUT OF SYNC: THIS BALL IS BOWLED AGAIN");

    /// <summary>Whoever ran knows at once how near it was.</summary>
    public void SayHowClose(float? seconds, bool isOut, bool hasHit)
    {
        const float near = 0.6f;
        var lost = isOut ? LostWithHim : "";
        if (IsTutorial || seconds is not { } margin) return;
        var isNear = MathF.Abs(margin) <= near;
        // Stumps that fly look like a wicket: then it is told, however clear it was.
        if (!isNear && lost == "" && (isOut || !hasHit)) return;
        var how = !isNear ? isOut ? "RUN OUT" : "SAFE: THE THROW CAME TOO LATE"
            : FormattableString.Invariant($"{(isOut ? "OUT" : "SAFE")} BY {MathF.Max(MathF.Abs(margin), 0.01f):0.00} SECONDS");
        mGamePlayUIController.inGameFeedBackPanel.FeedBackText(isOut != IsBatting, how + lost, 2.2f, isOut ? null : "clock");
    }

    /// <summary>What a wall has brought is gone when somebody is run out: who has read it on the score wants to know why.</summary>
    private string LostWithHim => IsOutdoor || new BallWorth().Declared(mScoreManager.mFirstWallHitResult, default, false) is not (> 0 and var runs)
        ? "" : $": THE WALL'S {Numbers.Counted(runs, "RUN")} LOST";

    /// <summary>At the start of an innings the boosters are announced, the player's own first.</summary>
    public IEnumerable<Wait> PlayConsumableCommentary()
    {
        if (mConsumableManager.Announced is { } booster)
        {
            const float toHearOfIt = 5;
            Billboards.CheckAndShowDigitalBilboardForConsumable(booster);
            foreach (var wait in GoOnPad.Look(Match.Object, toHearOfIt, isShared: Exchange != null)) yield return wait;
        }
        RivalNews.TellWhatRivalBrings();
        Match.ChangeStateBasedOnCondition(0);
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

    private void UpdateScoreboard()
    {
        HudDisplayUpdate.SetBatterText(Striker.GetMyCharacterId);
        HudDisplayUpdate.SetBowler(CurrentBowler.GetMyCharacterId);
        if (Innings.HasTarget) HudDisplayUpdate.DisplayTarget();
    }
}
