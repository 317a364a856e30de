using System.Numerics;

namespace Quorvale;

/// <summary>
/// Judges whether a ball that the batter did not hit was a wide: on the leg side when it passed outside his whole body, on the off
/// side when it passed far from him and beyond the marker.
/// </summary>
public sealed class WideBallDetection
{
    private const float maxOffSideDistance = 1.6f, OffSideMarker = 1.25f, LegStump = 0.123f;
    private const float FirstZ = -9, WicketZ = -Pitch.Stumps;

    private static readonly string[] Points = ["Foot.L", "Foot.R", "Spine", "Toes.L", "Toes.R", "Head"];

    private readonly bool?[] passedOnLegSide = new bool?[Points.Length];
    private Character? striker;

    public void InitWideBallChecker(Character aStriker)
    {
        striker = aStriker;
        Array.Clear(passedOnLegSide);
    }

    /// <summary>Follows the delivery past the striker's body, frame by frame.</summary>
    public void UpdateWideBallRequiredData(Vector3 ballPos, bool wideBallCheckingDone, bool aIsBatsmanLefty)
    {
        if (wideBallCheckingDone || striker is null || ballPos.Z is <= WicketZ or >= FirstZ) return;
        for (var i = 0; i < Points.Length; i++)
        {
            if (passedOnLegSide[i].HasValue) continue;
            var point = striker.PlaceOf(Points[i]);
            if (ballPos.Z <= point.Z) passedOnLegSide[i] = aIsBatsmanLefty ? ballPos.X > point.X : ballPos.X < point.X;
        }
    }

    /// <param name="wideBallSide">1 past the side of positive x, 2 past the other.</param>
    public bool CheckWideV3(float strikerPosX, Vector3 ballPos, bool fromKeeper, bool aIsBatsmanLefty, out int wideBallSide)
    {
        wideBallSide = ballPos.X > 0 ? 1 : 2;
        if (ballPos.Z >= WicketZ && !fromKeeper) return false;
        var toOffSide = aIsBatsmanLefty ? -ballPos.X : ballPos.X;
        return Array.TrueForAll(passedOnLegSide, static leg => leg == true)
            ? toOffSide < -LegStump
            : toOffSide > OffSideMarker && MathF.Abs(ballPos.X - strikerPosX) >= maxOffSideDistance;
    }

    public void Reset() => striker = null;
}
