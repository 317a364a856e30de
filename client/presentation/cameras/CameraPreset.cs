using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What a camera stands by or looks at. Each has a direction of its own, from which offsets count.</summary>
public enum CameraAnchor
{
    /// <summary>The middle of the ground, looking towards the bowler's end.</summary>
    Ground,

    /// <summary>The striker's place on the crease, looking to the bowler.</summary>
    Crease,

    /// <summary>The bowler, looking to the striker.</summary>
    Bowler,

    /// <summary>The ball, looking where the shot goes.</summary>
    Ball,

    /// <summary>The stumps to which the ball is thrown, looking to the thrower.</summary>
    Stumps,

    /// <summary>Whoever has the ball, looking to the striker.</summary>
    Fielder,
}

/// <summary>assets/data/cameras.json: one view of the match.</summary>
/// <param name="For">The moments that it shows.</param>
/// <param name="At">Where the camera is: x right, y up, z ahead. For left-handed strikers x counts the other way by the crease.</param>
/// <param name="View">Height of the view in degrees.</param>
/// <param name="Seconds">Of the move from the last view; 0 cuts.</param>
/// <param name="Softness">Seconds by which it lags behind what moves.</param>
public sealed record CameraPreset(CameraType[] For, CameraAnchor By, Vector3 At, CameraAnchor To, Vector3 Look, float View,
    float Seconds = 0, float Softness = 0.15f);
