using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// What the people in the stands do: they sing between the balls, hold their breath while one is in the air, and jump when their side has
/// something to cheer, those first who are nearest to it. Whole blocks hold with one side; they are painted by people.glsl.
/// </summary>
public sealed class Spectators
{
    private const float SecondsOfJoy = 4.5f, SecondsToCalmDown = 1.2f;

    private float joy, calm, song, since = 100, lasts;
    private bool isHushed, isSinging;

    /// <summary>Who jumps, and from where their joy runs round the ground.</summary>
    private int joySide;
    private Vector2 joyFrom = Vector2.UnitY;

    /// <summary>As art/pictures makes it of the people in fans.glb.</summary>
    private readonly Painting folk = new(960, 960) { Paint = static (pen, box) => pen.Canvas.DrawImage(Look.Picture("crowd"), box, SKSamplingOptions.Default) };

    public Spectators() => Material.Set("folk", folk);

    public Material Material { get; } = new("crowd");

    public void Free() => folk.Free();

    /// <summary>By night many hold up the light of a telephone.</summary>
    public bool IsNight { set => Material.Set("night", value ? 1 : 0); }

    /// <summary>How much somebody close by holds the eye, from 0 to 1: the people behind him are out of focus then.</summary>
    public float Blur { set => Material.Set("blur", value); }

    /// <summary>Where real people stand, nobody is painted: round a point, so many metres wide.</summary>
    public void LeaveFree(Vector3 middle, float radius) => Material.Set("taken", new Vector4(middle, radius));

    /// <summary>A ball flies before them, or decides itself: nobody sings, and all look the same way.</summary>
    public void Watch()
    {
        (isHushed, isSinging) = (true, false);
    }

    /// <summary>Between two balls there is time for a song.</summary>
    public void Wait()
    {
        (isHushed, isSinging) = (false, true);
    }

    /// <param name="side">1 is the player's, -1 the other one, 0 all of them.</param>
    /// <param name="from">Where it happened: the joy runs round the ground from there.</param>
    public void Cheer(int side, Vector3 from, float seconds = SecondsOfJoy)
    {
        (isHushed, since, lasts) = (false, 0, seconds);
        var way = new Vector2(from.X, from.Z) is { } at && at.Length() > 1 ? Vector2.Normalize(at) : Vector2.UnitY;
        Material.Set("joySide", side);
        (joyFrom, joySide) = (way, side);
    }

    /// <summary>How lively one side is, from 0 to 1: 1 is the player's, -1 the other one.</summary>
    public float MoodOf(int side) => MathF.Max(joy * (joySide == 0 || joySide == side ? 1 : 0.1f), (0.15f + 0.45f * song) * (1 - calm));

    public void Update(float seconds)
    {
        since += seconds;
        joy = Math.Clamp((lasts - since) / SecondsToCalmDown, 0, 1);
        calm += ((isHushed ? 1 : 0) - calm) * MathF.Min(1, seconds * 5);
        song += ((isSinging ? 1 : 0) - song) * MathF.Min(1, seconds * 1.5f);
        Material.Set("joy", joy);
        Material.Set("calm", calm);
        Material.Set("song", song);
        Material.Set("joyFrom", new Vector4(joyFrom, since, 0));
    }
}
