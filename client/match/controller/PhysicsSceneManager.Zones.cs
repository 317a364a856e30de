using Quorvale.Engine;

namespace Quorvale;

// The eight parts of the ground around the striker, and the strokes that go there.
public sealed partial class PhysicsSceneManager
{
    // Where each zone ends, clockwise from straight down the pitch; the first one lies on both sides of it.
    private static readonly float[] ZoneEnds = [15, 50, 120, 170, 190, 240, 310, 345];
    private static readonly float[] ZoneMiddles = [10, 35, 90, 145, 175, 215, 275, 325];

    public static ZoneId GetZoneIdBasedOnAngle(float aAngle)
    {
        if (!(aAngle >= 0) || aAngle > 345) return ZoneId.eZone1;
        for (var zone = 0; zone < ZoneEnds.Length; zone++)
            if (aAngle <= ZoneEnds[zone]) return (ZoneId)zone;
        return ZoneId.eZone1;
    }

    /// <summary>From the first to the last degree of a zone, clockwise.</summary>
    public static (float From, float To) GetZoneLimitAngle(ZoneId zone) =>
        zone is > ZoneId.eZone1 and <= ZoneId.eZone8 ? (ZoneEnds[(int)zone - 1], ZoneEnds[(int)zone]) : (345, 15);

    /// <summary>The same part of the ground for a left-hander.</summary>
    public static ZoneId InvertAndGetZoneInCaseOfLefty(ZoneId zone, bool isLefty) =>
        !isLefty || zone is ZoneId.eZone1 or ZoneId.eZone5 ? zone : (ZoneId)(8 - (int)zone);

    public float GetAngleBasedOnZoneId(ZoneId aZoneId, bool aWithLeftyCheck)
    {
        var angle = (int)aZoneId is >= 0 and < 8 ? ZoneMiddles[(int)aZoneId] : 0;
        return aWithLeftyCheck && StrikerIsLefty ? Angles.Wrap(360 - angle) : angle;
    }

    /// <summary>The direction of the stroke on the ground, whoever bats.</summary>
    public float ShotAngle => IsBatting ? BattingController?.GetFinalDirectionAngle(false) ?? 0 : mBattingAIController.mFinalAngleForAIBatsman;

    public bool IsOffside => ShotAngle is not (> 0 and < 180);
    public bool IsBallIsInV => ShotAngle is (>= 0 and < 25) or (> 335 and <= 360);

    public ShotFootType GetCurrentFootType() =>
        P3.Z - mBatsmanManager.GetStrikerBatsmanPos.Z < 4.5f ? ShotFootType.eFrontFoot : ShotFootType.eBackFoot;

    /// <summary>Gathers the strokes for this ball in the order in which they are tried.</summary>
    private void CollectShots(ZoneId zone, float aForcePercentage, bool IsAI, out bool yorker)
    {
        candidates.Clear();
        var shots = shotCollectionSytem;
        yorker = MathF.Abs(P3.Z - mBatsmanManager.GetStrikerBatsmanPosRoot.Z) < 1;
        if (yorker)
        {
            Add(shots.Strokes(ShotFootType.eYorker, zone), ShotAnimationType.AllShots);
            if (candidates.Count > 0) return;
            candidates.Add(new ShotDataV21(shots.yorkerDeffence, ShotAnimationType.AllShots));
            // The computer has to give up what it wanted from the ball.
            if (IsAI && mBattingAIController.mAIBallResult != AIBattingOutComes.eOut) mBattingAIController.mAIBallResult = AIBattingOutComes.eZero;
            return;
        }
        if (aForcePercentage >= 90)
        {
            var legend = Striker.GetMyCharacterId;
            Add(shots.Signatures(legend, ShotFootType.eFrontFoot, zone), ShotAnimationType.SignatureShot);
            Add(shots.Signatures(legend, ShotFootType.eBackFoot, zone), ShotAnimationType.SignatureShot);
        }
        Add(shots.Strokes(ShotFootType.eFrontFoot, zone), ShotAnimationType.AllShots);
        Add(shots.Strokes(ShotFootType.eBackFoot, zone), ShotAnimationType.AllShots);

        void Add(IReadOnlyList<int> indices, ShotAnimationType type)
        {
            foreach (var index in indices) candidates.Add(new ShotDataV21(index, type));
        }
    }

    private ShotAnimId GetDummyShotAnimBasedOnDirection(ZoneId zone) =>
        shotCollectionSytem.mBattingShotDataList[VoiceChance.Pick(shotCollectionSytem.Strokes(ShotFootType.eFrontFoot, zone))].mShotAnimId;
}
