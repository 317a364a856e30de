/*
 * Turns the records of one ball (the delivery, the stroke and the score) into protobuf messages
 * and back again. MatchExchange calls the ToMessage overloads just before it sends, and the
 * ToRecord overloads when it applies what has come in. The way out copies values as they stand;
 * the way in limits many of the numbers, through Within for floats and Math.Clamp for whole
 * numbers, before the game works with them. The two directions are therefore exact opposites only
 * for values inside those limits. Nothing is kept between calls, so the order of calls does not
 * matter here. A new field has to be added to both directions, or it is lost on the way.
 */
using Api;

namespace Quorvale;

/// <summary>The records of a ball as they travel between two devices, and back.</summary>
public static class MatchMessages
{
    /// <summary>
    /// Some pairs differ in name: whiteDotMoveStartTime travels as RedDotOffsetLerpRate, and
    /// whiteDotOffset as WhiteDotOffsetTime. ToRecord undoes the same pairs, so change both sides
    /// together. The record's luck is not written, although ToRecord reads Luck; a message made
    /// here carries that field's default.
    /// </summary>
    public static BowlingData ToMessage(this MyBowlingData ball) => new()
    {
        FinalSpinValue = ball.finalSpinValue, FinalSwingValue = ball.finalSwingValue, FinalSpeedValue = ball.finalSpeedValue,
        FinalExtraBounceValue = ball.finalExtraBounceValue, PitchPointerPosX = ball.pitchPointerPosx, PitchPointerPosZ = ball.pitchPointerPosz,
        IsNoball = ball.isNoBall, BowlerSide = ball.bowlerSide, BowlerSpeedZone = ball.bowlingSpeedZone, FieldPresetIndex = ball.fieldPresetIndex,
        BounceFactor = ball.bounce, TrajectoryFactor = ball.trajectory, WhiteDotAppearanceTime = ball.whiteDotAppearenceTime,
        WhiteDotOffsetTime = ball.whiteDotOffset, RedDotOffsetLerpRate = ball.whiteDotMoveStartTime, PitchPointerPosXOffset = ball.pitchPointerPosXOffset,
        PitchPointerPosZOffset = ball.pitchPointerPosZOffset, PitchMarkerSize = ball.pitchPointerSize, BallCount = ball.BallCounter,
        BallSkidPercentage = ball.ballSkidPerentage, VariationBallType = ball.VariationBallType, VariationBallCounter = ball.variationBallCounter,
        NoBallStatus = ball.NoBallStatus, WideBallStatus = ball.WideBallStatus,
    };

    /// <summary>Whatever the other device sends, the ball that comes of it can be bowled.</summary>
    public static MyBowlingData ToRecord(this BowlingData ball) => new()
    {
        finalSpinValue = Within(ball.FinalSpinValue, -1, 1), finalSwingValue = Within(ball.FinalSwingValue, -3, 3),
        finalSpeedValue = Within(ball.FinalSpeedValue, Delivery.FastestBall, Delivery.SlowestBall),
        finalExtraBounceValue = Within(ball.FinalExtraBounceValue, 0.2f, 3), pitchPointerPosx = Within(ball.PitchPointerPosX, -3, 3),
        pitchPointerPosz = Within(ball.PitchPointerPosZ, -14, 0),
        isNoBall = ball.IsNoball, bowlerSide = ball.BowlerSide, bowlingSpeedZone = ball.BowlerSpeedZone, fieldPresetIndex = ball.FieldPresetIndex,
        bounce = ball.BounceFactor, trajectory = Within(ball.TrajectoryFactor, 0, 3), whiteDotAppearenceTime = Within(ball.WhiteDotAppearanceTime, -16, 16),
        whiteDotMoveStartTime = Within(ball.RedDotOffsetLerpRate, -16, 16), whiteDotOffset = ball.WhiteDotOffsetTime,
        pitchPointerPosXOffset = ball.PitchPointerPosXOffset,
        pitchPointerPosZOffset = ball.PitchPointerPosZOffset, pitchPointerSize = Within(ball.PitchMarkerSize, 0.2f, 3), BallCounter = ball.BallCount,
        ballSkidPerentage = Within(ball.BallSkidPercentage, -0.5f, 0.5f), VariationBallType = ball.VariationBallType,
        variationBallCounter = ball.VariationBallCounter, luck = ball.Luck,
        NoBallStatus = ball.NoBallStatus, WideBallStatus = ball.WideBallStatus,
    };

    /// <summary>
    /// NaN needs its own branch because Math.Clamp would hand it back unchanged. It counts as 0 and
    /// is then limited: with 0.05 to 20 it becomes 0.05, with -3 to 3 it stays 0. Infinities end at
    /// the nearer bound. The least must not exceed the most, or Math.Clamp throws; for the speed of
    /// a ball this means that FastestBall may not be the larger number.
    /// </summary>
    private static float Within(float value, float least, float most) => float.IsNaN(value) ? Math.Clamp(0, least, most) : Math.Clamp(value, least, most);

    /// <summary>
    /// Luck is neither written here nor read by the matching ToRecord: MatchExchange takes it
    /// straight from the incoming message and puts it into the bowling data. Vectors go through the
    /// private overloads at the end of the class.
    /// </summary>
    public static BattingData ToMessage(this MyBattingData shot)
    {
        var message = new BattingData
        {
            PerfectDataIndex = shot.perfectDataIndex, ZoneId = shot.zoneId, ShotIndex = shot.shotIndex, FinalVelocity = shot.finalVelocity.ToMessage(),
            FinalActualBallPosZ = shot.finalActualBallPosZ, FinalBatsmanOutput = shot.finalBatsmanOutput, FinalBatsmanPos = shot.finalStrikerPos.ToMessage(),
            ShotAnimType = shot.shotAnimType, BallCount = shot.BallCounter, IkGoalPose = shot.IkGoalPose.ToMessage(), AnimationSpeed = shot.AnimationSpeed,
            BallTimeToReach = shot.BallTimeToReach, ShotConnectionBallIndex = shot.ShotconnectionBallIndex, MoveValueForAiX = shot.mMoveValueForAI_X,
            CrossHairForce = shot.crossHairForce, BatsmanHitTiming = shot.batsmanHitTiming, FinalShotAngle = shot.finalShotAngle,
            RedDotPose = shot.redDotPose.ToMessage(),
        };
        // Generated repeated fields have no setter, so the entries are added to the list that the
        // message already owns. They are copied: later changes to shotTimingData do not reach the
        // message. A null list throws here.
        message.ShotTimingData.AddRange(shot.shotTimingData);
        return message;
    }

    /// <summary>Whatever the other device sends, its batter stands at his stumps and swings a bat.</summary>
    public static MyBattingData ToRecord(this BattingData shot) => new()
    {
        perfectDataIndex = shot.PerfectDataIndex, zoneId = shot.ZoneId, shotIndex = shot.ShotIndex, finalVelocity = shot.FinalVelocity.ToRecord(100),
        finalActualBallPosZ = Within(shot.FinalActualBallPosZ, -16, 16),
        finalBatsmanOutput = Math.Clamp(shot.FinalBatsmanOutput, 0, (int)BatsmanOutput.eNoShotPlayed),
        finalStrikerPos = shot.FinalBatsmanPos.ToRecord(16),
        shotAnimType = shot.ShotAnimType, BallCounter = shot.BallCount, IkGoalPose = shot.IkGoalPose.ToRecord(16),
        AnimationSpeed = Within(shot.AnimationSpeed, 0.05f, 20), BallTimeToReach = Within(shot.BallTimeToReach, 0, 5),
        ShotconnectionBallIndex = shot.ShotConnectionBallIndex, mMoveValueForAI_X = Within(shot.MoveValueForAiX, -3, 3),
        crossHairForce = Within(shot.CrossHairForce, 0, 1000), batsmanHitTiming = shot.BatsmanHitTiming,
        finalShotAngle = Within(shot.FinalShotAngle, 0, 360), redDotPose = shot.RedDotPose.ToRecord(1000),
        shotTimingData = [.. shot.ShotTimingData.Select(static share => Within(share, -1000, 1000))],
    };

    /// <summary>
    /// The striker travels as the number of his CharacterId, so both devices must number that enum
    /// alike. On the way back a CountThroughRunning of 75 becomes 60, and a RunMultiplier of 3
    /// becomes 2.
    /// </summary>
    public static Api.ScoreBroadcastData ToMessage(this ScoreBroadcastData score) => new()
    {
        CountThroughRunning = score.mCountThroughRunning, CurrentBallResult = score.mCurrentBallResult, RunMultiplier = score.mRunMultiplier,
        IsRunoutAtNoBallStatus = score.mIsRunoutAtNoBallStatus, ReserveForNoBall = score.mReserveInCaseOfNoball, BonusZoneScore = score.mBonusZoneScore,
        Runs = score.Runs, Striker = (int)score.Striker,
    };

    /// <summary>Nobody reads of more runs than a ball can bring, even if the backend will not let it count.</summary>
    public static ScoreBroadcastData ToRecord(this Api.ScoreBroadcastData score) => new()
    {
        mCountThroughRunning = Math.Clamp(score.CountThroughRunning, 0, 60), mCurrentBallResult = Within(score.CurrentBallResult, 0, (int)BallResult.eHappyFace),
        mRunMultiplier = Math.Clamp(score.RunMultiplier, 0, 2), mIsRunoutAtNoBallStatus = score.IsRunoutAtNoBallStatus,
        mReserveInCaseOfNoball = score.ReserveForNoBall, mBonusZoneScore = Math.Clamp(score.BonusZoneScore, 0, 10),
        Runs = score.Runs, Striker = (CharacterId)score.Striker,
    };

    private static Api.CustomVector3 ToMessage(this CustomVector3 place) => new() { X = place.x, Y = place.y, Z = place.z };
    /// <summary>
    /// Only x and z exist in this pair; there is no height to carry.
    /// </summary>
    private static Api.CustomVector2 ToMessage(this CustomVector2 place) => new() { X = place.x, Z = place.z };
    /// <summary>
    /// A nested message that was never set arrives as null and gives a fresh record instead of an
    /// exception. Each axis is limited by itself between -most and most, so a long vector can
    /// change its direction as well as its length: with 100, (200, 50, 0) becomes (100, 50, 0). NaN
    /// on an axis becomes 0.
    /// </summary>
    private static CustomVector3 ToRecord(this Api.CustomVector3? place, float most) => place is null ? new CustomVector3() : new CustomVector3
    {
        x = Within(place.X, -most, most), y = Within(place.Y, -most, most), z = Within(place.Z, -most, most),
    };
    /// <summary>
    /// Follows the same rules as the overload with three axes, including the one for null.
    /// </summary>
    private static CustomVector2 ToRecord(this Api.CustomVector2? place, float most) => place is null ? new CustomVector2() : new CustomVector2
    {
        x = Within(place.X, -most, most), z = Within(place.Z, -most, most),
    };
}
