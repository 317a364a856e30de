using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// What the controls show beside their values: rings around the waiting ball, a band that trembles under the pull, and how the batter has answered.
public sealed partial class BowlingControllerOptionF
{
    private const float SlowestRipple = 1.1f, Trembling = 5, FastPull = 0.8f;

    private readonly Chance trembling = new(3);
    private double nextBounce;
    private float strain;

    /// <summary>The less time is left, the faster the rings run.</summary>
    private void Liven()
    {
        var waits = !isNeedleRunning && !isLocked;
        sling.Ripple = waits ? MathF.Max(SlowestRipple - (7 - Math.Clamp(match.mGamePlayUIController.GetTimeLeft, 0, 7)) / 7 * 0.8f, 0.3f) : 0;
        sling.Shake = finger != null ? new Vector2(trembling.Float(-1, 1), trembling.Float(-1, 1)) * (pull * Trembling) : Vector2.Zero;
        if (isHeld) sling.Strain = strain += Time.Delta * (1 + pull);
        if (!isHeld || pull <= FastPull || Time.RealNow < nextBounce) return;
        nextBounce = Time.RealNow + 0.3;
        sling.Speed.Punch(1.2f, 0.2f);
    }

    /// <summary>The bowler hears how the batter has answered: only what explains the stroke, and where it went.</summary>
    public void UpdateBattingFeedBack(MyBattingData shot)
    {
        var output = (BatsmanOutput)shot.finalBatsmanOutput;
        if (output == BatsmanOutput.eNoShotPlayed || match.IsTutorial) return;
        var aimed = Math.Clamp(shot.crossHairForce, 0, 100);
        var force = match.ShotForce.PowerLeft(aimed);
        var word = ((BatsmanHitTiming)shot.batsmanHitTiming).Word();
        if (output <= BatsmanOutput.eAverageShot || output is BatsmanOutput.eEarlyMiss or BatsmanOutput.eLateMiss)
            match.HudDisplayUpdate.ShowBattingShotFeedBackInHud(word, output.Colour(), force);
        // A weak device has enough to do.
        if (DeviceIdentification.Instance.currentConfiguration == QualityType.Low) return;
        ShowTiming(shot, word);
        var map = match.mGamePlayUIController.mMinimapController;
        feedback.Favourite = match.Striker.Data.mBattingClass;
        feedback.Contact = !output.IsHit() ? null : match.Fixture.IsAgainstThisDevice ? ContactOf(aimed) : new Vector2(shot.redDotPose.x, shot.redDotPose.z) / (Scope.UsualWidth / 2);
        switch (output)
        {
            case <= BatsmanOutput.eAverageShot:
                feedback.Show(FormattableString.Invariant($"{force:0}%"), word, match.ShotForce.mPenaltyPercentage > 0
                    ? FormattableString.Invariant($"-{match.ShotForce.mPenaltyPercentage:0.#}% POWER PENALTY") : SideOf((ZoneId)shot.zoneId), match.Shot.SecondsUntilBat);
                // A bowler looks at the field from the other end.
                map.RotateMinimapStriker(float.RadiansToDegrees(MathF.Atan2(shot.finalVelocity.x, shot.finalVelocity.z)) + 180);
                break;
            case BatsmanOutput.eOutsideEdge or BatsmanOutput.eInsideEdge: feedback.Show("EDGE", null, null, match.Shot.SecondsUntilBat); break;
            case BatsmanOutput.eOutOfScope: feedback.Show("MISS", null, null); break;
            case BatsmanOutput.eBatsmanTooFar or BatsmanOutput.eIncorrectBatsmanPos: feedback.Show("MISS", null, "OUT OF REACH"); break;
            case BatsmanOutput.eEarlyMiss or BatsmanOutput.eLateMiss: feedback.Show(null, word, null); break;
        }
        this.After(3, () =>
        {
            HideFeedback();
            map.RotateMinimapStriker(null);
        });
    }

    /// <summary>How near he was to the perfect moment.</summary>
    private void ShowTiming(MyBattingData shot, string word)
    {
        timing.SetActive(shot.shotTimingData.Count >= 8 && (BatsmanOutput)shot.finalBatsmanOutput != BatsmanOutput.eBatsmanTooFar);
        if (!timing.IsActive) return;
        timing.Reset();
        timing.ShowWindows([.. shot.shotTimingData]);
        timing.Ball = shot.shotTimingData[7];
        timing.Stop(word);
    }

    private void HideFeedback()
    {
        feedback.Hide();
        timing.SetActive(false);
    }

    /// <summary>The computer's batter has read the ball, or was beaten by it: one learns what works against him, once one has seen it.</summary>
    private void TellWhy()
    {
        // Nobody is fooled by a ball that he needn't play at.
        if (!match.Fixture.IsAgainstThisDevice || match.IsTutorial || match.mScoreManager.currentBallResult.IsExtra()) return;
        var (eye, runs) = (match.Innings.BatterEye, match.Ball.mScoreBroadcastData.Runs);
        var isGood = eye.Opinion is not (BallOpinion.Foreseen or BallOpinion.Loose or BallOpinion.Shown);
        if (eye.Opinion != BallOpinion.Usual && (isGood ? runs <= 1 : runs >= 4)) match.mGamePlayUIController.Feedback.FeedBackText(isGood, eye.Reason, 2.6f);
    }

    /// <summary>The better the power, the nearer the ball lay to the middle of his scope.</summary>
    private Vector2 ContactOf(float force)
    {
        var off = 1 - force / 100;
        return trembling.Int(2) == 0 ? new Vector2(off, 0) : new Vector2(0, off);
    }

    /// <summary>Where he has hit it, as he stands.</summary>
    private static string SideOf(ZoneId zone) => zone switch
    {
        ZoneId.eZone1 => "STRAIGHT", ZoneId.eZone5 => "BEHIND", < ZoneId.eZone5 => "OFF SIDE", _ => "LEG SIDE",
    };
}
