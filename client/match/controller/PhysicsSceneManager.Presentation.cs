/*
 * Turns what happens around the ball into banners, commentary, crowd noise, haptics and texts for
 * the boards. Banners are chained by callbacks: each one starts the next that is due, and
 * ResetHudAfterHudAnim closes the chain. Spoken lines go through Say or SayOneOf, which draw from
 * VoiceChance, and without Sounds nothing is played or shaken. The crowd methods share
 * mCrowdBoundarySoundTrigger, while ballCounter decides which lines and boards are due.
 */
using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

// What is heard and shown around the ball. Nothing here decides anything.
public sealed partial class PhysicsSceneManager
{
    /// <summary>
    /// Once this is true, CrowdSoundForOut and PlayCrowdSoundOnHitShot both keep quiet, so a catch
    /// after a big hit does not make the crowd roar twice.
    /// </summary>
    private bool mCrowdBoundarySoundTrigger;

    /// <summary>Who speaks and makes noise. A match that nobody hears has none.</summary>
    public SoundManager? Sounds { get; set; }

    /// <summary>Draws for sounds and looks, so that they never change the play.</summary>
    internal Chance VoiceChance { get; } = new(7);

    /// <summary>The bat has met the ball.</summary>
    public event Action<BatsmanOutput>? BallHit;

    /// <summary>The ball is over the rope, for four or six.</summary>
    public event Action<BallResult>? BoundaryScored;

    /// <summary>The boards around the ground are to show something.</summary>
    public event Action<string>? BillboardWanted;

    /// <summary>The banner of a dismissal has ended: what more there is to tell follows, then the strip returns.</summary>
    public void HudDisplayUpdateCallBackAfterOut()
    {
        // A last wicket by run-out does not count here; only bowled, caught and stumped lead to
        // the all-out banner.
        var isAllOut = mScoreManager.IsLastWicket() && mScoreManager.currentBallResult
            is BallResult.eBoldOut or BallResult.eCatchOut or BallResult.eStumpedOut;
        // One banner at most: a hat-trick goes before all out, even when the same ball brings
        // both.
        if (mScoreManager.IsHattrick(CurrentBowler.GetMyCharacterId)) HudDisplayUpdate.UpdateScoreAnimation(ScoreAnimationType.Hattrick, callback: ResetHudAfterHudAnim);
        else if (isAllOut) HudDisplayUpdate.UpdateScoreAnimation(ScoreAnimationType.AllOut, callback: ResetHudAfterHudAnim);
        else ResetHudAfterHudAnim();
    }

    /// <summary>After the banner of a four or six: runs between the wickets, bonus runs and those of an ability, one after the other.</summary>
    public void HudDisplayUpdateCallBackFor4_6()
    {
        var score = mScoreManager;
        // Only a four or six at the first wall counts as declared; any other result gives 0.
        var declared = score.mFirstWallHitResult == BallResult.eSix ? 6 : score.mFirstWallHitResult == BallResult.eFour ? 4 : 0;
        // Outdoors the runs between the wickets are left out of this sum.
        var run = IsOutdoor ? 0 : totalCountThroughRunning;
        // What the multiplier adds beyond the plain runs. A six with 1 run and 2 bonus runs at
        // multiplier 2 gives (6 + 1 + 2) * 1 = 9 more; at multiplier 1 it gives 0 and that banner
        // is skipped.
        var more = (declared + run + score.mBonusZoneScore) * (score.abilityRunMultiplier - 1);
        // Each banner gets the sum so far and shows its own part on top. The last step asks for a
        // fifty: a batter on 45 with 6 runs from this ball gets it, one already on 50 or more does
        // not.
        Show(run > 0, ScoreAnimationType.MultipleRuns, declared, run, 0, 0, () =>
            Show(score.mBonusZoneScore > 0, ScoreAnimationType.BoosterRuns, declared + run, 0, 0, score.mBonusZoneScore, () =>
                Show(more > 0, ScoreAnimationType.AbilityRuns, declared + run + score.mBonusZoneScore, 0, more, 0, () =>
                    Show(CompletesFifty(declared + run + score.mBonusZoneScore + more), ScoreAnimationType.HalfCentury, 0, 0, 0, 0, ResetHudAfterHudAnim))));

        void Show(bool isDue, ScoreAnimationType type, int runs, int extra, int ability, int bonus, Action then)
        {
            // A step that is not due calls the next at once, so the chain reaches the HUD reset
            // even when no banner is shown.
            if (isDue) HudDisplayUpdate.UpdateScoreAnimation(type, runs, extra, ability, bonus, then);
            else then();
        }
    }

    /// <summary>The ball is not in the book yet.</summary>
    private bool CompletesFifty(int runs) => scoreboard.GetBatterRuns(Striker.GetMyCharacterId) is < 50 and var before && before + runs >= 50;

    public void ResetHudAfterHudAnim()
    {
        HudDisplayUpdate.ResetHud();
        mGamePlayUIController.ShowTopHud(false, null);
    }

    public void HapticOnOut()
    {
        var result = mScoreManager.currentBallResult;
        // While batting, the dismissal does not matter and the shake is the same; while bowling,
        // it depends on the kind of wicket.
        Shake(IsBatting ? HapticsEvent.BattingOutScenario : result switch
        {
            BallResult.eCatchOut or BallResult.eRunOut or BallResult.eStumpedOut => HapticsEvent.BowlingCatchOrRunOut,
            BallResult.eBoldOut => HapticsEvent.BowlingBowledOut,
            _ => HapticsEvent.None,
        });
    }

    public void CheckForTauntUIActive()
    {
        UpdateGameTime(1);
        mTauntSytem.ActivateTauntOption();
    }

    private void SetHudCharacterRef()
    {
        // Until both a striker and a bowler stand on the field there is nobody to name. A striker
        // without a non-striker would throw in the next line.
        if (mBatsmanManager.mStrikerBatsman == null || mFielderManager.mCurrentBowler == null) return;
        HudDisplayUpdate.SetStrikers(Striker.GetMyCharacterId, mBatsmanManager.mNonStrikerBatsman!.myCharacter.GetMyCharacterId);
        HudDisplayUpdate.SetBowler(CurrentBowler.GetMyCharacterId);
    }

    public void Shake(HapticsEvent what)
    {
        if (Sounds != null) HapticsController.CallOneShotHaptics(what);
    }

    /// <summary>
    /// Needs at least one line, as an empty list has nothing to index. Without Sounds the draw here
    /// is skipped too, though SayOneOf has by then made its own.
    /// </summary>
    public void Say(params ReadOnlySpan<CommentarySounds> oneOf) => Sounds?.PlaySFXSound(oneOf[VoiceChance.Int(oneOf.Length)]);

    /// <summary>One of the lines that are numbered from 1.</summary>
    private void SayOneOf(string lines, int count) => Say(Enum.Parse<CommentarySounds>(lines + (1 + VoiceChance.Int(count))));

    /// <summary>The keeper has a ball that nobody touched.</summary>
    public void SayMissedDelivery()
    {
        // A delivery that may be wide, or is already a no-ball, wide or bowled, is not spoken of
        // as a plain miss.
        if (mMayBeWideBall || mScoreManager.currentBallResult is BallResult.eNoBall or BallResult.eWideBall or BallResult.eBoldOut) return;
        // Below 1 is the ordinary miss, 1 and 2 share lines, as do 3 and 4, and 5 to 8 have one
        // each. Higher values stay silent.
        switch (VariationBallType)
        {
            case < 1: SayOneOf("Commentary_BallMiss_", 3); break;
            case <= 2: SayOneOf("Commentary_VariationBallMiss_Common", 2); break;
            case <= 4: SayOneOf("Commentary_VariationBallMiss_LateSwing", 2); break;
            case 5: Say(CommentarySounds.Commentary_VariationBallMiss_TopSpin); break;
            case 6: Say(CommentarySounds.Commentary_VariationBallMiss_Flipper); break;
            case 7: Say(CommentarySounds.Commentary_VariationBallMiss_ArmBall); break;
            case 8: Say(CommentarySounds.Commentary_VariationBallMiss_Slider); break;
        }
    }

    /// <summary>The catch is held.</summary>
    public void ShowCaughtOut() => mGamePlayUIController.ShowTopHud(true, () =>
    {
        HudDisplayUpdate.UpdateScoreAnimation(ScoreAnimationType.CaughtOut, callback: HudDisplayUpdateCallBackAfterOut);
        CheckForTauntUIActive();
        HapticOnOut();
    });

    /// <summary>
    /// Starts at -1, which no ball has, so that ball 0 is announced as well.
    /// </summary>
    private int announcedBall = -1;

    private void SayBowlerIsReady()
    {
        // A ball that has to be bowled again begins nothing new.
        if (ballCounter == announcedBall) return;
        announcedBall = ballCounter;
        // The batter's first line takes the place of the bowler's. It is asked for only while
        // batting, outside a lesson and with no ability triggered.
        if (IsBatting && !IsTutorial && !mAbilityManager.IsAbilityWasTriggered() && mBatsmanManager.CheckAndPlayFirstTimeBatterCommentary()) return;
        // The runs still needed are passed on only from ball 11; before that -1 goes in their
        // place.
        Sounds?.CheckAndPlayBowlerReadyCommentary(mFirstInningOver, ballCounter, ballCounter >= 11 ? mRequiredRunToWin : -1, IsTutorial, IsBatting);
    }

    private void SayAbility(CharacterId legend)
    {
        // The sound is found by the legend's name, and a legend without one stays silent. Here
        // upper and lower case do not matter, but in the commentary name below they must match.
        if (Enum.TryParse<AbilitySounds>($"{legend}AbilitySfx", ignoreCase: true, out var sound)) Sounds?.PlaySFXSound(sound);
        if (Enum.TryParse<CommentarySounds>($"Commentary_Ability_{legend}", out var line)) Say(line);
    }

    public void SayWallHit(BallResult worth)
    {
        if (worth is not (BallResult.eSix or BallResult.eFour or BallResult.eRun3)) return;
        // Marks that the wall has had its line, so that SayHowThrowEnded does not add one for a
        // direct hit that got nobody out.
        Sounds?.SetSpecificCommentaryHasTriggeredStatus(SoundManager.CommentaryTriggedType.eScoreZoneHitTriggered);
        if (worth == BallResult.eSix) Say(CommentarySounds.Commentary_HitScoreZone_6Run_1);
        else if (worth == BallResult.eFour) Say(CommentarySounds.Commentary_HitScoreZone_4Run_1, CommentarySounds.Commentary_HitScoreZone_4Run_2);
        else Say(CommentarySounds.Commentary_HitScoreZone_3Run_1, CommentarySounds.Commentary_HitScoreZone_3Run_2);
    }

    private void Announce(ConsumableType booster)
    {
        var (line, board) = booster switch
        {
            ConsumableType.eBattingScoreAddingZone => (CommentarySounds.Commentary_BattingConsumable_ScoreZone, "eExtraRuns"),
            ConsumableType.eBattingPowerPlay => (CommentarySounds.Commentary_BattingConsumable_PowerPlay, "ePowerplay"),
            ConsumableType.eBowlingFogOnMinimap => (CommentarySounds.Commentary_BowlingConsumable_FoggyField, "eFogball"),
            _ => (CommentarySounds.Commentary_BowlingConsumable_GreenMeter, "eGreenMeter"),
        };
        Say(line);
        ShowBillboard(board);
    }

    private void CrowdSoundForOut()
    {
        if (mCrowdBoundarySoundTrigger) return;
        mCrowdBoundarySoundTrigger = true;
        Sounds?.PlaySFXSound(CrowdChearupSounds.CrowdBoundary);
    }

    private void ExecuteShotSfx()
    {
        // An overthrow flies on a trajectory too, but no bat has met the ball.
        if (mFielderManager.mIsTrajectoryForOverThrow) return;
        var output = (BatsmanOutput)myBattingData.finalBatsmanOutput;
        // Told before the return below, so listeners also hear of outputs beyond eAverageShot,
        // which get no bat sound here.
        BallHit?.Invoke(output);
        if (output is BatsmanOutput.eOutsideEdge or BatsmanOutput.eInsideEdge) Sounds?.PlaySFXSound(GamePlayPhysicsSounds.ShotEdge);
        if (output > BatsmanOutput.eAverageShot) return;
        Sounds?.PlaySFXSound(GamePlayPhysicsSounds.BatBallHit);
        if (output == BatsmanOutput.ePerfectShot) Sounds?.PlayBeside(nameof(GamePlayPhysicsSounds.ShotHighPower));
        if (myBattingData.crossHairForce >= 50) Run(PlayCrowdSoundOnHitShot(0.35f));
        if (IsSignatureShot) Say(CommentarySounds.Commentary_SignatureShot);
        else if (mFinalVelocity.Y > 12 && output != BatsmanOutput.ePerfectShot) SayOneOf("Commentary_BallHighInTheAir_", 6);
    }

    private IEnumerable<Wait> PlayCrowdSoundOnHitShot(float wait)
    {
        yield return Wait.Seconds(wait);
        // Asked again after the wait, as a wicket may have set the trigger meanwhile.
        if (mCrowdBoundarySoundTrigger) yield break;
        // Set only if a boundary or catch is possible; after any other hit a wicket can still
        // bring its own roar.
        mCrowdBoundarySoundTrigger = mIsHitBoundary || mIsCatchPossible;
        Sounds?.PlaySFXSound(mCrowdBoundarySoundTrigger ? CrowdChearupSounds.CrowdBoundary2 : CrowdChearupSounds.CrowdBoundary);
    }

    private void SayHowThrowEnded(bool isOut, bool isDirectHit)
    {
        // An out always has a line. Without one, a throw that missed the stumps may get the
        // single-run line, and a direct hit gets its line only if no special commentary came
        // first.
        if (isOut) Sounds?.PlayRunOutCommentary(isDirectHit ? 1 : 3);
        else if (!isDirectHit) CheckAndPlayCommentoryForSingleRun();
        else if (ballCounter is not (5 or 11) && Sounds?.GetSpecificCommentaryHasTriggeredStatus() == SoundManager.CommentaryTriggedType.eNone) Sounds.PlayRunOutCommentary(2);
    }

    private void CheckAndPlayCommentoryForSingleRun()
    {
        // Balls count from 0, so 5 and 11 are the sixth and twelfth; no single is spoken of there.
        if (totalCountThroughRunning == 1 && !mScoreManager.currentBallResult.IsBoundary() && !HasMisfielded && ballCounter is not (5 or 11))
            SayOneOf("Commentary_SingleRun_", 3);
    }

    private void CheckAndPlayWicketCommentary()
    {
        // Silent from the last ball of the innings on: with a limit of 2 overs, from 2 * 6 - 1 =
        // 11.
        if (!mScoreManager.currentBallResult.IsOut() || ballCounter >= mOverLimit * 6 - 1) return;
        // The wicket of this ball must not be in totalWickets yet: 0 speaks of the first, 1 of the
        // second, and 2 or more of the third.
        SayOneOf($"Commentary_{mScoreManager.totalWickets switch { 0 => "First", 1 => "Second", _ => "Third" }}Wicket_", 2);
    }

    private void ShowBillboard(string what) => BillboardWanted?.Invoke(what);

    private void ShowBillboard(BallResult result)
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
        // Other results have no text, and the boards keep what they show.
        if (what != "") ShowBillboard(what);
    }

    /// <summary>In the chase, and after the first over, the boards tell how the match stands.</summary>
    private void ShowStandOnBillboard()
    {
        // Reads as: in a lesson, or in the second innings without a target.
        if (IsTutorial || !HasTarget && mFirstInningOver) return;
        // The chase has three moments, at balls 0, 6 and 11; the first innings only has ball 6.
        if (mFirstInningOver ? ballCounter is 0 or 6 or 11 : ballCounter == 6)
            ShowBillboard(!mFirstInningOver ? "eDynamicScorecard" : ballCounter switch
            {
                0 => "eDynamicTargetNeed",
                6 => "eDynamicTargetNeedWithBall",
                _ => "eDynamicTargetNeedOnLastBall",
            });
    }

    /// <summary>Indoors the first wall has told what the ball is worth: the strip shows it when the throw is in.</summary>
    private void ShowWallRuns()
    {
        var (type, runs) = mScoreManager.mFirstWallHitResult switch
        {
            BallResult.eSix => (ScoreAnimationType.Quorvale, 6),
            BallResult.eFour => (ScoreAnimationType.Four, 4),
            BallResult.eRun2 => (ScoreAnimationType.SingleleRunsPossetive, 2),
            BallResult.eRun3 => (ScoreAnimationType.SingleleRunsPossetive, 3),
            BallResult.eMinus1 => (ScoreAnimationType.SingleleRunsNegative, -1),
            _ => (ScoreAnimationType.None, 0),
        };
        if (type == ScoreAnimationType.None) return;
        if (runs == 6 && IsBatting) Shake(HapticsEvent.BattingSix);
        var run = totalCountThroughRunning;
        // Runs between the wickets change the kind of banner but not the wall's worth: a four with
        // 1 run shows MultipleRuns with 4 and 1.
        if (run > 0) type = ScoreAnimationType.MultipleRuns;
        mGamePlayUIController.ShowTopHud(true, () => HudDisplayUpdate.UpdateScoreAnimation(type, runs, run, callback: ResetHudAfterHudAnim));
    }
}
