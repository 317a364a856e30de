using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Tells whoever has bowled, in whichever way, how the batter has answered: only what explains the stroke, and where it went.</summary>
public sealed class BatterAnswer : Component
{
    private const float StaysFor = 3, SecondsToSee = 0.15f;

    private static readonly Vector3 OverHead = new(0, 2.15f, 0);

    private readonly Chance chance = new(3);
    private ShotFeedback feedback = null!;
    private ShotTimingUI timing = null!;
    private DeliveryFigures figures = null!;
    private AlarmSign alarm = null!;
    private double releasedAt;

    public PhysicsSceneManager Match { get; set; } = null!;

    protected override void OnCreated()
    {
        feedback = new ShotFeedback(Object) { Place = ShotFeedback.Corner };
        timing = new ShotTimingUI(Object) { Place = Place.Top(ShotTimingUI.UnderScore) };
        timing.SetActive(false);
        figures = new DeliveryFigures(Object, Match);
        alarm = new AlarmSign(Object);
    }

    protected override void OnUpdate()
    {
        alarm.Follow();
        // The taunts are laid out where the readings stand.
        if (!Match.mTauntSytem.IsOffering) return;
        Hide();
        figures.Forget();
    }

    public void Follow(GamePlayState entered)
    {
        if (entered == GamePlayState.eBowlerThrowBall)
        {
            releasedAt = Time.Now;
            if (Match.Fixture.IsAgainstThisDevice && Match.Innings.BatterEye.IsTroubled) this.After(SecondsToSee, Alarm);
        }
        if (entered > GamePlayState.eBowlerThrowBall) alarm.Leave();
        if (entered == GamePlayState.eBowlerRunnerUp && !Match.IsTutorial) figures.ShowBallSight();
        if (entered is GamePlayState.eBallLoopInitiate or GamePlayState.eTransiction)
        {
            Hide();
            figures.Forget();
        }
        else if (entered is GamePlayState.eDroneUmpireState or GamePlayState.eRelaxState) TellWhy();
        else if (entered == GamePlayState.eBowlingControlSelection && Match.Innings.BatterEye.Hindsight is var (isPraise, words))
        {
            Match.Innings.BatterEye.Hindsight = null;
            this.After(0.3f, () => SayUnlessBusy(isPraise, words));
        }
    }

    /// <summary>The batter sees it as soon as he sees the ball.</summary>
    private void Alarm()
    {
        if (Match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall)
            alarm.Show(() => Camera.Main is { } camera ? camera.ToCanvas(Match.Striker.RootPosition + OverHead) : default);
    }

    /// <summary>What he must do comes before what he could have done.</summary>
    private void SayUnlessBusy(bool isPraise, string words)
    {
        if (!Match.mGamePlayUIController.inGameFeedBackPanel.IsActive) Say(isPraise, words);
    }

    private void Say(bool isPraise, string words) => Match.mGamePlayUIController.inGameFeedBackPanel.FeedBackText(isPraise, words, 2.6f);

    public void Tell(MyBattingData shot)
    {
        var output = (BatsmanOutput)shot.finalBatsmanOutput;
        if (!Match.IsTutorial) ShowFigures();
        if (output == BatsmanOutput.eNoShotPlayed || Match.IsTutorial) return;
        var aimed = Math.Clamp(shot.crossHairForce, 0, 100);
        var force = Match.ShotForce.CheckForAnyPenalty(aimed);
        var word = ((BatsmanHitTiming)shot.batsmanHitTiming).Word();
        if (output <= BatsmanOutput.eAverageShot || output is BatsmanOutput.eEarlyMiss or BatsmanOutput.eLateMiss)
            Match.HudDisplayUpdate.ShowBattingShotFeedBackInHud(word, output.Colour(), output.IsHit() ? force : 0);
        // A weak device has enough to do.
        if (DeviceIdentification.Instance.currentConfiguration == QualityType.Low) return;
        ShowTiming(shot);
        var map = Match.mGamePlayUIController.mMinimapController;
        feedback.Favourite = Match.Striker.GetCharacterData.mBattingClass;
        feedback.Contact = !output.IsHit() ? null
            : Match.Fixture.IsAgainstThisDevice ? ContactOf(aimed)
            : new Vector2(shot.redDotPose.x, shot.redDotPose.z) / (Scope.UsualWidth / 2);
        switch (output)
        {
            case <= BatsmanOutput.eAverageShot:
                feedback.Show(ShotFeedback.PowerWord(force), word, Match.ShotForce.mPenaltyPercentage > 0
                    ? ShotReading.Penalty(Match.ShotForce.mPenaltyPercentage) : SideOf((ZoneId)shot.zoneId), force, wait: Match.Shot.SecondsUntilBat);
                // A bowler looks at the field from the other end.
                map.RotateMinimapStriker(float.RadiansToDegrees(MathF.Atan2(shot.finalVelocity.x, shot.finalVelocity.z)) + 180);
                break;
            case BatsmanOutput.eOutsideEdge or BatsmanOutput.eInsideEdge: feedback.Show("EDGE", null, null, wait: Match.Shot.SecondsUntilBat); break;
            case BatsmanOutput.eOutOfScope: feedback.Show("MISS", null, null, fault: BattingClass.ePowerHitter); break;
            case BatsmanOutput.eBatsmanTooFar or BatsmanOutput.eIncorrectBatsmanPos:
                feedback.Show("MISS", null, "OUT OF REACH", fault: BattingClass.ePlacementMaster);
                break;
            case BatsmanOutput.eEarlyMiss or BatsmanOutput.eLateMiss: feedback.Show(null, word, null, fault: BattingClass.eTimingMaster); break;
        }
        this.After(StaysFor, () =>
        {
            Hide();
            map.RotateMinimapStriker(null);
        });
    }

    /// <summary>What the bowler's ball was like for him.</summary>
    private void ShowFigures()
    {
        figures.ShowBowlingFeedBackPanel((float)(Time.Now - releasedAt) + Match.Shot.SecondsUntilBat);
        Match.mGamePlayUIController.hudDisplayScore.HideEffects();
    }

    /// <summary>How near he was to the perfect moment.</summary>
    private void ShowTiming(MyBattingData shot)
    {
        timing.SetActive(shot.shotTimingData.Count >= 8 && (BatsmanOutput)shot.finalBatsmanOutput != BatsmanOutput.eBatsmanTooFar);
        if (!timing.IsActive) return;
        timing.Reset();
        timing.UpdateUI([.. shot.shotTimingData]);
        timing.Ball = shot.shotTimingData[7];
        timing.Stop("");
    }

    private void Hide()
    {
        feedback.Hide();
        timing.SetActive(false);
    }

    /// <summary>One learns what works against a batter, once one has seen it.</summary>
    private void TellWhy()
    {
        var result = Match.mScoreManager.currentBallResult;
        // Nobody is fooled by a ball that he needn't play at.
        if (Match.IsTutorial || result.IsExtra()) return;
        var (eye, runs) = (Match.Innings.BatterEye, Match.Ball.mScoreBroadcastData.Runs);
        // What a player at another device has thought nobody knows; what a special ball has brought one sees.
        var isKnown = Match.Fixture.IsAgainstThisDevice;
        var lesson = isKnown ? WhatHeThought(eye, runs) : null;
        if (lesson == null && result != BallResult.eRunOut && eye.OfTrick(result.IsOut(), runs) is { } gained) lesson = (true, gained);
        if (lesson == null && isKnown && IsToLearn(runs, result)) lesson = eye.Afterthought(result.IsOut());
        // A fooled batter is seen first.
        if (eye.IsFooled) Match.HudDisplayUpdate.UpdateScoreAnimation(ScoreAnimationType.Fooled);
        // By how much a run was safe stands there no longer than one needs to read it.
        if (eye.IsFooled || result.IsOut() || result.IsBoundary() || Match.mGamePlayUIController.inGameFeedBackPanel.IsActive) eye.Hindsight = lesson;
        else if (lesson is var (isPraise, words)) Say(isPraise, words);
    }

    /// <summary>The computer's batter has read the ball, or was beaten by it.</summary>
    private static (bool IsPraise, string Words)? WhatHeThought(BatterEye eye, int runs)
    {
        var isGood = eye.Opinion is not (BallOpinion.Foreseen or BallOpinion.Loose or BallOpinion.Shown);
        return eye.Opinion != BallOpinion.Usual && (isGood ? runs <= 1 && !eye.IsHitInTime : runs >= 4) ? (isGood, eye.Reason) : null;
    }

    /// <summary>A free hit has nothing to lose, and who is run out was not beaten by the ball.</summary>
    private bool IsToLearn(int runs, BallResult result) => !Match.Ball.IsFreeHit && (runs >= 4 || result.IsOut() && result != BallResult.eRunOut);

    /// <summary>The better the power, the nearer the ball lay to the middle of his scope.</summary>
    private Vector2 ContactOf(float force)
    {
        var off = 1 - force / 100;
        return chance.Int(2) == 0 ? new Vector2(off, 0) : new Vector2(0, off);
    }

    /// <summary>Where he has hit it, as he stands.</summary>
    private static string SideOf(ZoneId zone) => zone switch
    {
        ZoneId.eZone1 => "STRAIGHT", ZoneId.eZone5 => "BEHIND", < ZoneId.eZone5 => "OFF SIDE", _ => "LEG SIDE",
    };
}
