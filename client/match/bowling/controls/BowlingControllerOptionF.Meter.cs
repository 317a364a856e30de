using Quorvale.Engine;

namespace Quorvale;

// The needle: how fast it goes, and what the ball becomes where it stops.
public sealed partial class BowlingControllerOptionF
{
    private float ShownSpeed
    {
        get
        {
            var (least, most) = (match.BallMovement.MinUISpeed, match.BallMovement.MaxUISpeed);
            return Math.Clamp(least + (most - least) * pull * (1 + additionalSpeed / 100), 75, 160);
        }
    }

    private float ShownTurn
    {
        get
        {
            var dominant = turn >= 0 == (match.BallMovement.SpinDominantSide == 0);
            var most = dominant ? match.BallMovement.SpinDominant : match.BallMovement.SpinNonDominant;
            return MathF.Abs(turn) * MathF.Abs(MathF.Round((most + 0.35f) / 0.7f * 40 - 20));
        }
    }

    /// <summary>The harder the pull, the faster the needle; a batter of a higher level makes it faster still.</summary>
    private float LegSeconds
    {
        get
        {
            var ahead = match.GetBatsmanBowlerLevelDiff();
            var loss = ahead < 1 ? 0 : Table.LevelSpeedLoss.X + (ahead - 1) / 13f * (Table.LevelSpeedLoss.Y - Table.LevelSpeedLoss.X);
            var (fast, slow) = (Table.SecondsPerSegment.X, Table.SecondsPerSegment.Y);
            return (slow - pull * (slow - fast)) * (1 - loss / 100) * (meter.Last - meter.First + 1);
        }
    }

    /// <summary>Levels 2 to 4 charge up to three points, higher ones five; beginners none.</summary>
    private int ChargeLimit => match.mFielderManager.mCurrentBowler!.Attribute.mCurrentCharUpgradeLevel switch { < 2 => -1, < 5 => 3, _ => 5 };

    private void MoveNeedle()
    {
        leg += Time.Delta / legSeconds;
        if (leg >= 2) leg -= 2;
        var there = leg <= 1 ? leg : 2 - leg;
        var before = needle;
        needle = meter.Start + (meter.End - meter.Start) * there;
        // Each way across is run at the speed that the pull had at its start.
        if ((needle - meter.Start) * (before - meter.Start) <= 0 || leg is > 1 and < 1.05f) legSeconds = LegSeconds;
        turn = meter.TurnAt(needle);
        dial.Needle = needle;
    }

    private void JudgeNeedle()
    {
        turn = meter.TurnAt(needle);
        if (ball == Ball.Ability) return;
        var segment = meter.SegmentAt(needle);
        switch (meter.Segments[segment])
        {
            case TopBarSegmentTypes.eNoBall:
                ball = Ball.NoBall;
                noBallReason = segment == meter.First ? 1 : 2;
                word.Text = "NO BALL";
                break;
            case TopBarSegmentTypes.eSpecialZone:
                ball = Ball.Special;
                word.Text = meter.Class.Variation;
                BowlVariation();
                break;
            default:
                ball = Ball.Normal;
                word.Text = turn >= 0 ? meter.Class.Stock : meter.Class.Other;
                if (match.variationBallCounter < ChargeLimit - 1) match.variationBallCounter++;
                charge.Full = match.variationBallCounter;
                break;
        }
        word.Punch(1.3f, 0.25f);
    }

    private void BowlVariation()
    {
        var gain = VariationBall.Of(meter.Class, match.CurrentBowler.Data.characterRarity, match.variationBallCounter);
        match.ExtraBounceValue = 1 + gain.ExtraBounce / 100;
        skid = Math.Clamp(gain.Skid, -0.3f, 0.3f);
        match.BallMovement.WhiteDotVisibility -= gain.LaterDot;
        match.BallMovement.WhiteDotStartMove -= gain.LaterDotMove;
        lean *= 1 + gain.AirSwing / 100;
        additionalSpeed = gain.ExtraSpeed;
        match.VariationBallType = meter.ClassNumber;
    }
}
