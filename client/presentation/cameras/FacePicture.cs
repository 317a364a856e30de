using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A picture that is about one of them. Seen from above, for nobody stands above anybody else.</summary>
/// <param name="Ahead">Degrees.</param>
/// <param name="Half">Of the picture's width, in degrees.</param>
public readonly record struct FacePicture(Vector3 Eye, Vector3 Hero, float Ahead, float Half)
{
    /// <summary>Metres: half of a man's width, with his arms and what he holds.</summary>
    private const float HalfOfMan = 0.5f;

    /// <summary>Whoever is so many times as far away as the hero belongs to the background.</summary>
    private const float Background = 1.8f;

    /// <summary>Metres: whoever stands farther from him is somebody else's picture.</summary>
    private const float Beside = 4;

    public static FacePicture Of(Camera camera, Vector3 hero) =>
        new(camera.Position, hero, Angles.YawOf(camera.Object.Forward), float.RadiansToDegrees(MathF.Atan(camera.Rise * camera.Aspect)));

    /// <summary>Half a body at the side looks like a mistake.</summary>
    public bool Cuts(Vector3 other) => !IsBehind(other) && MathF.Abs(MathF.Abs(Angles.Between(Ahead, Angles.YawOf(other - Eye))) - Half) < WidthOf(other);

    /// <summary>Both are one lump of arms and legs.</summary>
    public bool Mixes(Vector3 other) => !IsBehind(other) && MathF.Abs(Angles.Between(Angles.YawOf(Hero - Eye), Angles.YawOf(other - Eye))) < WidthOf(other) + WidthOf(Hero);

    /// <summary>A back beside a face, and larger than it.</summary>
    public bool IsBefore(Vector3 other) => AwayOf(other) < AwayOf(Hero) && Vector3.Distance(other, Hero) < Beside;

    private bool IsBehind(Vector3 other) => AwayOf(other) > Background * AwayOf(Hero);

    private float WidthOf(Vector3 who) => float.RadiansToDegrees(MathF.Atan(HalfOfMan / MathF.Max(AwayOf(who), 0.1f)));

    private float AwayOf(Vector3 who) => ((who - Eye) with { Y = 0 }).Length();
}
