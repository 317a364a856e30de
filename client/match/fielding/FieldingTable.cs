using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>assets/data/fielding.json: where fielders stand and what they can do.</summary>
/// <param name="Levels">One for each academy level, from the first.</param>
public sealed record FieldingTable(FieldingPresetModel Presets, FieldingLevel[] Levels, FieldingOverThrowData[] WideThrows,
    FieldingAttempt[] Attempts) : ICheckedTable
{
    public string? Fault => Levels.Length == 0 ? "Levels is empty." : WideThrows.Length == 0 ? "WideThrows is empty."
        : Presets.OutdoorAtFirst.Any(point => point >= Presets.OutdoorPoints.Length) || Presets.IndoorAtFirst.Any(point => point >= Presets.IndoorPoints.Length)
            ? "Somebody stands on a point that isn't there." : Missing();

    public FieldingOverThrowData StrayThrow(int id) => WideThrows[id >= 0 && id < WideThrows.Length ? id : 0];

    private string? Missing()
    {
        for (var from = BallForwardDir.eForward; from <= BallForwardDir.eReboundChasing; from++)
            foreach (var height in Enum.GetValues<FieldingHeightType>())
                foreach (var ball in Enum.GetValues<BallKind>())
                    if (!Attempts.Any(attempt => attempt.Near == 0 && attempt.Fits(from, ball, height)))
                        return $"Attempts has nothing for {from}, {ball} and {height}.";
        return null;
    }
}

/// <summary>The fields that a side can set, by ground, and the one that an ability forces on it.</summary>
/// <param name="OutdoorPoints">Where a side may place its men by hand.</param>
/// <param name="OutdoorAtFirst">The points on which they stand before it has.</param>
public sealed record FieldingPresetModel(FieldPreset[] Outdoor, FieldPreset[] OutdoorPowerPlay, FieldPreset[] Indoor,
    FieldPreset[] IndoorPowerPlay, FieldPreset Near,
    Vector2[] OutdoorPoints, Vector2[] IndoorPoints, int[] OutdoorAtFirst, int[] IndoorAtFirst);

/// <param name="Places">Of everybody beside the keeper and the bowler, as x and z.</param>
public sealed record FieldPreset(string Name, Vector2[] Places)
{
    /// <summary>Parts of the ground in which somebody stands, for a right-hander.</summary>
    public ZoneId[] ProtectingZone { get; } =
        [.. Places.Select(static place => Zones.GetZoneIdBasedOnAngle(FielderCoverAreaGenerater.GetAngleFromStrikerPos(new Vector3(place.X, 0, place.Y))))
            .Distinct().Order()];

    public bool IsProtectingThisZone(ZoneId zone) => ProtectingZone.Contains(zone);
}

/// <summary>What a side's training is worth in the field. Chances are percent.</summary>
/// <param name="Unlearnt">Moves that it has still to learn.</param>
public sealed record FieldingLevel(float MissField, float MissCatch, float DirectHitInField, float DirectHitNearBoundary, float WideThrow,
    Vector2 ThrowSeconds, float Pace, AnimIdForBowlerAndFielder[]? Unlearnt = null);

/// <summary>One way in which a throw misses its end.</summary>
/// <param name="From">Only thrown from farther out than this.</param>
/// <param name="AfterGrounded">Whoever backs up waits until the ball has touched the ground.</param>
/// <param name="Reach">How far ahead of him it may be.</param>
public sealed record FieldingOverThrowData(float From, float Behind, float Side, float Height, bool AfterGrounded, float Reach);

/// <summary>Whether the ball has touched the ground.</summary>
public enum BallKind { Ground, Air }

/// <summary>Animations that suit a ball.</summary>
/// <param name="Near">Only so many metres from the edge of the ground; 0 anywhere.</param>
public sealed record FieldingAttempt(BallForwardDir[] From, BallKind Ball, FieldingHeightType Height, AnimIdForBowlerAndFielder[] Play, float Near = 0)
{
    /// <summary>Without what a side has still to learn; a move that has no other in its place can be played by everybody.</summary>
    public FieldingAttempt Without(AnimIdForBowlerAndFielder[]? unlearnt) =>
        unlearnt is { Length: > 0 } && Play.Except(unlearnt).ToArray() is { Length: > 0 } left ? this with { Play = left } : this;

    public bool Fits(BallForwardDir from, BallKind ball, FieldingHeightType height) => ball == Ball && height == Height && From.Contains(from);
}
