using System.Numerics;

namespace Quorvale;

/// <summary>All strokes, and which of them a legend plays to each part of the ground.</summary>
public sealed class ShotCollectionSytem
{
    private readonly Dictionary<(CharacterId, ShotFootType, ZoneId), int[]> signatures = [];
    private readonly Dictionary<(ShotFootType, ZoneId), int[]> strokes = [];
    private readonly BattingShotDataHolder table;

    /// <param name="measure">Tells where and when a stroke's bat meets the ball.</param>
    public ShotCollectionSytem(BattingShotDataHolder table, Func<ShotAnimId, (Vector3 Meets, float Seconds)> measure)
    {
        this.table = table;
        foreach (var stroke in table.Strokes)
        {
            var index = mBattingShotDataList.Count;
            mBattingShotDataList.Add(Build(stroke, table, measure(stroke.Shot)));
            foreach (var zone in stroke.Zones)
            {
                if (stroke.Legends.Length == 0) Add(strokes, (stroke.Foot, zone), index);
                else foreach (var legend in stroke.Legends) Add(signatures, (legend, stroke.Foot, zone), index);
            }
        }
        yorkerDeffence = mBattingShotDataList.FindIndex(static stroke => stroke.mShotAnimId == ShotAnimId.yorker_deffensive);
    }

    public List<BattingShotData> mBattingShotDataList { get; } = [];

    /// <summary>The stroke against a yorker where a zone has none of its own.</summary>
    public int yorkerDeffence { get; }

    /// <summary>How far the batter's body shifts sideways to the ball; his arms do the rest.</summary>
    public float BatsmanSnapLimit => table.SnapLimit;

    /// <summary>So near to where his own shot meets it a ball must come to lose nothing by its line.</summary>
    public float OwnReach => table.OwnReach;

    /// <summary>The most that a meeting point may miss the ball's path by: sideways, in height, along the pitch.</summary>
    public Vector3 GetShotRangeLimit(BattingControlType control, int tourIndex) => control == BattingControlType.SwipeToHit ? table.RangeForSwipe
        : tourIndex == 0 ? table.RangeInFirstTour
        : table.RangeInLaterTours;

    public IReadOnlyList<int> Strokes(ShotFootType foot, ZoneId zone) => strokes.GetValueOrDefault((foot, zone), []);
    public IReadOnlyList<int> Signatures(CharacterId legend, ShotFootType foot, ZoneId zone) => signatures.GetValueOrDefault((legend, foot, zone), []);

    public bool IsSignature(CharacterId legend, int index)
    {
        foreach (var ((whose, _, _), own) in signatures)
            if (whose == legend && own.Contains(index)) return true;
        return false;
    }

    /// <summary>One stroke alone, by its name; nothing where there is none of that name.</summary>
    public ShotDataV21? GetManualShot(ShotAnimId mShotAnimId)
    {
        if (mShotAnimId == ShotAnimId.eNone) return null;
        var index = mBattingShotDataList.FindIndex(stroke => stroke.mShotAnimId == mShotAnimId);
        return index < 0 ? null
            : new ShotDataV21(index, signatures.Values.Any(own => own.Contains(index)) ? ShotAnimationType.SignatureShot : ShotAnimationType.AllShots);
    }

    /// <summary>Percent of its force that a stroke keeps within walls.</summary>
    public float GetIndoorForceReducePercentage(ZoneId zone, bool loft) => loft ? table.IndoorForce[(int)zone].Y : table.IndoorForce[(int)zone].X;

    public void ResetNoOfTimesShotPlayed() => mBattingShotDataList.ForEach(static stroke => stroke.NoOfTimesPlayed = 0);

    private static void Add<T>(Dictionary<T, int[]> lists, T key, int index) where T : notnull =>
        lists[key] = [.. lists.GetValueOrDefault(key, []), index];

    private static BattingShotData Build(StrokeEntry stroke, BattingShotDataHolder table, (Vector3 Meets, float Seconds) bat)
    {
        var (points, edges) = (new Vector3[BattingShotData.AllPoints], table.Edges[stroke.Swing]);
        for (var i = 0; i < points.Length; i++)
        {
            // Clean points lie along the blade; edges fan out around it.
            var clean = i < BattingShotData.CleanPoints;
            var share = clean ? i / (BattingShotData.CleanPoints - 1f) - 0.5f : (i - BattingShotData.CleanPoints) / 9f - 0.5f;
            var side = clean ? Vector3.Zero : new Vector3(i % 2 == 0 ? 1 : -1, 0, 0) * table.EdgeReach;
            points[i] = bat.Meets + stroke.Blade * share + side;
        }
        return new BattingShotData
        {
            mShotName = stroke.Shot.ToString(),
            mShotAnimId = stroke.Shot,
            mShotAlignmentType = stroke.Swing,
            mForceRangeForPerfactGround = stroke.Ground,
            mForceRangeForPerfactLoft = stroke.Loft,
            mZoonIdForInsideEdge = edges.Inside.Zone,
            mZoonIdForOutsideEdge = edges.Outside.Zone,
            mForceRangeForInsideEdgeGround = edges.Inside.Ground,
            mForceRangeForOutsideEdgeGround = edges.Outside.Ground,
            mForceRangeForInsideEdgeLoft = edges.Inside.Loft,
            mForceRangeForOutsideEdgeLoft = edges.Outside.Loft,
            mPerfectFrameTime = bat.Seconds,
            mPerfectFrameBallPos = points,
            mAssignedZoneList = [.. stroke.Zones],
        };
    }
}
