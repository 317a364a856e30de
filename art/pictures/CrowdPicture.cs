using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale.Pictures;

/// <summary>"crowd": the people of fans.glb beside each other, each in several poses below each other. people.glsl puts them on the stands.</summary>
internal static class CrowdPicture
{
    private const int People = 12, CellWidth = 80, CellHeight = 160;

    /// <summary>How glad they are, and when in their dance the picture is taken.</summary>
    private static readonly (float Joy, float Seconds)[] Poses = [(0, 0), (0.2f, 0.7f), (0.33f, 0.3f), (1, 0.1f), (1, 0.45f), (1, 0.8f)];

    /// <summary>Metres that a cell shows, from the feet up; the camera is so far away that nobody is seen from aside.</summary>
    private const float Width = 1, Height = 2, Away = 90;

    public static void Add(Album album, Studio studio) => album.Add("places/crowd", () => Shoot(studio), 92);

    private static SKImage Shoot(Studio studio)
    {
        using var sheet = SKSurface.Create(new SKImageInfo(People * CellWidth, Poses.Length * CellHeight));
        for (var i = 0; i < Poses.Length; i++)
        {
            var (joy, seconds) = Poses[i];
            using var row = studio.Shoot(People * CellWidth, CellHeight, new Vector3(0, Height / 2, Away), new Vector3(0, Height / 2, 0),
                float.RadiansToDegrees(2 * MathF.Atan(Height / 2 / Away)), stage => Stand(stage, joy, seconds));
            sheet.Canvas.DrawImage(row, 0, i * CellHeight, SKSamplingOptions.Default, null);
        }
        return sheet.Snapshot();
    }

    private static void Stand(SceneObject stage, float joy, float seconds)
    {
        for (var who = 0; who < People; who++)
        {
            var fan = new Fan(who + 1, stage) { Joy = joy };
            fan.Move(seconds + who * 0.37f, joy);
            // Seen from their front: the first one stands at its right.
            fan.Body.LocalPosition = new Vector3((People / 2f - who - 0.5f) * Width, 0, 0);
        }
    }
}
