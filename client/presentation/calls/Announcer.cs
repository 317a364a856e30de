using System.Numerics;
using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

/// <summary>What is shown around the ball: banners, and what each side is told. Nothing here decides anything.</summary>
public sealed class Announcer : MatchPart
{
    public Announcer(PhysicsSceneManager match) : base(match)
    {
        match.BoundaryScored += CelebrateBoundary;
        match.WallHit += AnswerWall;
        match.GamePlayStateChanged += Follow;
        match.BallScored += UpdateScoreboard;
    }

    private void Follow(GamePlayState left, GamePlayState entered)
    {
        if (entered == GamePlayState.eBowlingControlSelection)
        {
            WarnOfWrongBalls();
            TellWhatBowlerHasHeard();
        }
        else if (entered == GamePlayState.eBowlerThrowBall) TellKindOfBall();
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
        if (left > most && isNew && bowled > 0 && IsBowling && !IsTutorial)
            mGamePlayUIController.inGameFeedBackPanel.FeedBackText(false, $"{what}! {help}", 3, isOfStroke: true);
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
        if (IsBatting && Innings.ballCounter == 0 && Fixture.mCurrentMatchType == MatchType.eOnlineBotMatch && Fixture.FirstMatches == null
            && mBowlingBotSystem.Heard is { } balls && !mGamePlayUIController.inGameFeedBackPanel.IsActive)
            mGamePlayUIController.inGameFeedBackPanel.FeedBackText(false,
                $"{CurrentBowler.GetCharacterData.mCharacterName.ToUpperInvariant()} HAS HEARD THAT YOU DON'T LIKE {balls}", 3);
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
    private Action HudDisplayUpdateCallBackFor4_6(BallResult result)
    {
        var score = mScoreManager;
        var noBall = score.currentBallResult == BallResult.eNoBall ? 1 : 0;
        var (declared, worth) = (new BallWorth().Declared(result, default, false) + noBall, score.Worth.Declared(result, default, false) + noBall);
        var (run, bonus) = (IsOutdoor ? 0 : Runs.totalCountThroughRunning, score.mBonusZoneScore);
        var more = (worth + run * score.Worth.Run + bonus) * score.Worth.Times - declared - run - bonus;
        var isFifty = CompletesFifty(declared + run + bonus + more - noBall);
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
            CheckForTauntUIActive();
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

    /// <summary>The boards of the arena answer the ball.</summary>
    private void AnswerWall(BallResult worth, Vector3 at, bool isFirst)
    {
        BallPositionDetermine.ShowImpact(worth, at, isFirst);
        Sounds?.PlaySFXSound(GamePlayPhysicsSounds.BallHitOnScoreZone);
        if (isFirst) mScoreManager.After(0.3f, () => Commentator.SayWallHit(worth));
    }

    /// <summary>
    /// The ball is at a wall: everybody sees at once what it would bring. It is a promise until the ball is dead, for it can still be caught.
    /// </summary>
    public void PromiseWallRuns()
    {
        var result = mScoreManager.mFirstWallHitResult;
        if (!result.IsBoundary()) return;
        if (!Ball.mCrowdBoundarySoundTrigger)
            Sounds?.PlaySFXSound(result == BallResult.eSix ? CrowdChearupSounds.CrowdBoundary2 : CrowdChearupSounds.CrowdBoundary);
        if (Ball.WallRuns.MayBeCaught || mBatsmanManager.BetweenWickets.IsAnyBatsmanOutsideCrease()) PromiseRuns(result == BallResult.eSix ? 6 : 4);
    }

    /// <summary>Under a ball that somebody may still catch nobody cheers yet.</summary>
    private void PromiseRuns(int runs) =>
        HudDisplayUpdate.UpdateScoreAnimation(ScoreAnimationType.SingleleRunsPossetive, runs, text: Ball.WallRuns.MayBeCaught ? $"{runs} OR OUT?" : "");

    /// <summary>What the board has promised is sure, and is said while everybody still looks there.</summary>
    public void DeclareWallRuns()
    {
        var (result, hasRun) = (mScoreManager.mFirstWallHitResult, Ball.WallRuns.RunBefore > 0);
        var (type, runs) = BannerOf(result);
        if (type != ScoreAnimationType.None)
            TellWallRuns(type, runs, isAlone: result.IsBoundary() || !hasRun, hasRun ? HudDisplayUpdateCallBackFor4_6(result) : ResetHudAfterHudAnim);
    }

    /// <param name="isAlone">With a run on top the sum says more than the board alone.</param>
    private void TellWallRuns(ScoreAnimationType type, int runs, bool isAlone, Action then) => mGamePlayUIController.ShowTopHud(true, () =>
    {
        if (isAlone) HudDisplayUpdate.UpdateScoreAnimation(type, runs, callback: then);
        else then();
    });

    /// <summary>What a board brings; a great hit is celebrated as soon as it counts.</summary>
    private (ScoreAnimationType Type, int Runs) BannerOf(BallResult board)
    {
        var runs = new BallWorth().Declared(board, default, false);
        if (board.IsBoundary()) Match.TellBoundary(board);
        return (board switch
        {
            BallResult.eSix => ScoreAnimationType.Quorvale,
            BallResult.eFour => ScoreAnimationType.Four,
            _ => runs switch { > 0 => ScoreAnimationType.SingleleRunsPossetive, < 0 => ScoreAnimationType.SingleleRunsNegative, _ => ScoreAnimationType.None },
        }, runs);
    }

    /// <summary>The ball is over: what the first wall has brought is told, if nobody has read it yet, and what there is on top.</summary>
    public void HudDisplayUpdateForMultipleRunsIndoor()
    {
        var result = mScoreManager.mFirstWallHitResult;
        if (Ball.WallRuns.AreSure)
        {
            // Who had run before has read it all, unless he ran again.
            if (Ball.WallRuns.RunBefore == 0 || Runs.totalCountThroughRunning > Ball.WallRuns.RunBefore)
                Match.Run(TellRestAfterBanner(HudDisplayUpdateCallBackFor4_6(result)));
            return;
        }
        var (type, runs) = BannerOf(result);
        if (type == ScoreAnimationType.None) return;
        TellWallRuns(type, runs, isAlone: result.IsBoundary() || Runs.totalCountThroughRunning == 0, HudDisplayUpdateCallBackFor4_6(result));
    }

    /// <summary>With the next ball nobody asks for it any more.</summary>
    private IEnumerable<Wait> TellRestAfterBanner(Action rest)
    {
        var told = Ball;
        while (HudDisplayUpdate.GetCurrentScoreAnimationType() != ScoreAnimationType.None) yield return Wait.NextFrame;
        if (told == Ball) rest();
    }

    /// <summary>Whoever ran knows at once how near it was.</summary>
    public void SayHowClose(float? seconds, bool isOut)
    {
        const float near = 0.6f;
        var lost = isOut ? LostWithHim : "";
        if (IsTutorial || seconds is not { } margin || MathF.Abs(margin) > near && lost == "") return;
        var how = MathF.Abs(margin) > near ? "RUN OUT"
            : FormattableString.Invariant($"{(isOut ? "OUT" : "SAFE")} BY {MathF.Max(MathF.Abs(margin), 0.01f):0.00} SECONDS");
        mGamePlayUIController.inGameFeedBackPanel.FeedBackText(isOut != IsBatting, how + lost, 2.2f, isOut ? null : "clock");
    }

    /// <summary>What a wall has brought is gone when somebody is run out: who has read it on the score wants to know why.</summary>
    private string LostWithHim => IsOutdoor || new BallWorth().Declared(mScoreManager.mFirstWallHitResult, default, false) is not (> 0 and var runs)
        ? "" : $": THE WALL'S {Numbers.Counted(runs, "RUN")} LOST";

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
            mGamePlayUIController.TellRivalEffects("THIS BALL", AbilityEntry.All[rival.mAbilityType].Answer,
                new RivalEffect(rival.mCharacterName, rival.abilityName, rival.abilityDescription));
    }

    /// <summary>At the start of an innings the boosters are announced, the player's own first. Against a computer he may go on at once.</summary>
    public IEnumerable<Wait> PlayConsumableCommentary()
    {
        if (mConsumableManager.Announced is { } booster)
        {
            const float toHearOfIt = 5;
            Billboards.CheckAndShowDigitalBilboardForConsumable(booster);
            if (Exchange != null) yield return Wait.Seconds(toHearOfIt);
            else foreach (var wait in GoOnPad.Look(Match.Object, toHearOfIt)) yield return wait;
        }
        TellWhatRivalBrings();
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
        if (mScoreManager.currentBallResult.IsExtra()) wasWide = mScoreManager.currentBallResult == BallResult.eWideBall;
        HudDisplayUpdate.SetBatterText(Striker.GetMyCharacterId);
        HudDisplayUpdate.SetBowler(CurrentBowler.GetMyCharacterId);
        if (Innings.HasTarget) HudDisplayUpdate.DisplayTarget();
    }
}
