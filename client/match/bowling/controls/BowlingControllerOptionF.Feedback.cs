using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// What the controls show beside their values: rings around the waiting ball, a band that trembles under the pull, and how the batter has answered.
public sealed partial class BowlingControllerOptionF
{
    private const float SlowestRipple = 1.1f, Trembling = 5, FastPull = 0.8f;

    private readonly Chance trembling = new(3);
    private double nextBounce;

    /// <summary>The less time is left, the faster the rings run.</summary>
    private void Liven()
    {
        var waits = !isNeedleRunning && !isLocked;
        sling.Ripple = waits ? MathF.Max(SlowestRipple - (7 - Math.Clamp(match.mGamePlayUIController.GetTimeLeft, 0, 7)) / 7 * 0.8f, 0.3f) : 0;
        sling.Shake = finger != null ? new Vector2(trembling.Float(-1, 1), trembling.Float(-1, 1)) * (pull * Trembling) : Vector2.Zero;
        if (!isHeld || pull <= FastPull || Time.RealNow < nextBounce) return;
        nextBounce = Time.RealNow + 0.3;
        sling.Speed.Punch(1.2f, 0.2f);
    }

    public void UpdateBattingFeedBack(MyBattingData shot)
    {
        var output = (BatsmanOutput)shot.finalBatsmanOutput;
        if (output == BatsmanOutput.eNoShotPlayed) return;
        var force = Math.Clamp(shot.crossHairForce, 0, 100);
        var timing = (BatsmanHitTiming)shot.batsmanHitTiming switch
        {
            BatsmanHitTiming.eEarlyTiming => "EARLY", BatsmanHitTiming.eLateTiming => "LATE", BatsmanHitTiming.ePerfectTiming => "PERFECT",
            BatsmanHitTiming.eGoodBeginningTiming or BatsmanHitTiming.eGoodEndTiming => "GOOD", _ => "AVERAGE",
        };
        feedback.Favourite = match.Striker.Data.mBattingClass;
        switch (output)
        {
            case <= BatsmanOutput.eAverageShot:
                feedback.Show(FormattableString.Invariant($"{force:0}%"), timing, match.mPenaltyPercentage > 0
                    ? FormattableString.Invariant($"-{match.mPenaltyPercentage:0.#}% POWER PENALTY") : SideOf((ZoneId)shot.zoneId), countsTo: force);
                break;
            case BatsmanOutput.eOutsideEdge or BatsmanOutput.eInsideEdge: feedback.Show("EDGE", null, null); break;
            case BatsmanOutput.eOutOfScope: feedback.Show("MISS", null, null); break;
            case BatsmanOutput.eBatsmanTooFar or BatsmanOutput.eIncorrectBatsmanPos: feedback.Show(null, null, "OUT OF REACH"); break;
            case BatsmanOutput.eEarlyMiss or BatsmanOutput.eLateMiss: feedback.Show(null, timing, null); break;
        }
        if (output <= BatsmanOutput.eAverageShot || output is BatsmanOutput.eEarlyMiss or BatsmanOutput.eLateMiss)
            match.HudDisplayUpdate.ShowBattingShotFeedBackInHud(timing, default, output <= BatsmanOutput.eAverageShot ? force : 0);
        this.After(3, () => feedback.Hide());
    }

    /// <summary>Where he has hit it, as he stands.</summary>
    private static string SideOf(ZoneId zone) => zone switch
    {
        ZoneId.eZone1 => "STRAIGHT", ZoneId.eZone5 => "BEHIND", < ZoneId.eZone5 => "OFF SIDE", _ => "LEG SIDE",
    };
}
