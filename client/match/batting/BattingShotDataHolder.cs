using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>assets/data/shots.json: the strokes and what holds for all of them.</summary>
/// <param name="RangeForSwipe">How near a stroke must come to the ball; the other two hold for the ordinary controls.</param>
/// <param name="EdgeReach">How far beside the blade an edge still touches.</param>
/// <param name="SignaturePower">How much harder a legend's own shot is hit, for each step that it has made.</param>
/// <param name="OwnReach">How near to the bat of his own shot a ball must come for a legend to make the most of it.</param>
/// <param name="Edges">For each way to swing the bat, what becomes of a ball that only its edge has met.</param>
/// <param name="Nick">Speed along the ground and up of a ball that the computer nicks to the keeper.</param>
/// <param name="IndoorForce">For each zone, percent kept along the ground and in the air.</param>
/// <param name="LobIndoors">Speed up of a lofted stroke without any power between walls.</param>
/// <param name="Penalties">Which directions a ball at some height and side makes hard.</param>
public sealed record BattingShotDataHolder(Vector3 RangeForSwipe, Vector3 RangeInFirstTour, Vector3 RangeInLaterTours, float SnapLimit,
    float EdgeReach, float[] SignaturePower, float OwnReach,
    Dictionary<ShotAlignmentType, EdgesOfStroke> Edges, Vector2 Nick, Vector2[] IndoorForce, float LobIndoors,
    PenaltyData[] Penalties, StrokeEntry[] Strokes) : ICheckedTable
{
    public string? Fault => IndoorForce.Length != 8 ? "IndoorForce needs one entry for each of the eight zones."
        : SignaturePower.Length != 4 ? "SignaturePower needs one entry for each of the four steps."
        : Edges.Count != 2 ? "Edges needs an entry for each way to swing."
        : Missing();

    private string? Missing()
    {
        foreach (var zone in Enum.GetValues<ZoneId>())
            foreach (var foot in new[] { ShotFootType.eBackFoot, ShotFootType.eFrontFoot })
                if (!Strokes.Any(stroke => stroke.Foot == foot && stroke.Legends.Length == 0 && stroke.Zones.Contains(zone)))
                    return $"Strokes has nothing for {foot} and {zone}.";
        return Strokes.Any(static stroke => stroke.Shot == ShotAnimId.yorker_deffensive) ? null : "Strokes lacks yorker_deffensive.";
    }
}

/// <param name="Blade">Along which line the ball can be met around the middle of the bat.</param>
/// <param name="Legends">Whose signature it is; empty for everybody's.</param>
public sealed record StrokeEntry(ShotAnimId Shot, ShotFootType Foot, ZoneId[] Zones, ShotAlignmentType Swing, Vector3 Blade,
    Vector2 Ground, Vector3 Loft, CharacterId[] Legends);

public sealed record EdgesOfStroke(EdgeEntry Outside, EdgeEntry Inside);

/// <param name="Ground">Metres a second along the ground and up.</param>
/// <param name="Loft">The same for a stroke that was lifted.</param>
public sealed record EdgeEntry(ZoneId Zone, Vector2 Ground, Vector2 Loft);

/// <summary>Holds for balls that come to the batter lower than <paramref name="Below"/>.</summary>
public sealed record PenaltyData(float Below, PenaltyCompareData[] Sides);

/// <param name="Within">Holds for balls less far than this on his off side.</param>
/// <param name="Some">Zones that cost some force; <paramref name="Most"/> those that cost most.</param>
public sealed record PenaltyCompareData(float Within, ZoneId[] Some, ZoneId[] Most);
