using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Somebody who looks on, seen from close by: he stands, jumps for joy, and throws up his hands.</summary>
public sealed class Fan
{
    /// <summary>Where the arms of all figures are fixed.</summary>
    private static readonly Vector3 Shoulder = new(0.160f, 1.14f, 0);

    /// <summary>What the figures of fans.glb do with their hands, by their numbers.</summary>
    private static readonly Gesture[] Gestures =
        [Gesture.Wave, Gesture.Wave, Gesture.Scarf, Gesture.Clap, Gesture.Swing, Gesture.Fist, Gesture.Wave, Gesture.Scarf, Gesture.Clap,
            Gesture.Swing, Gesture.Film, Gesture.Fist, Gesture.Film,
            Gesture.Wave, Gesture.Clap, Gesture.Wave, Gesture.Fist, Gesture.Fist, Gesture.Wave, Gesture.Clap, Gesture.Clap, Gesture.Wave, Gesture.Fist];

    private readonly SceneObject left, right;
    private readonly Gesture gesture;

    /// <param name="kind">His number in fans.glb.</param>
    public Fan(int kind, SceneObject parent)
    {
        Body = Raise($"Fan{kind}", parent);
        (left, right) = (Raise($"Left{kind}", Body), Raise($"Right{kind}", Body));
        gesture = Gestures[kind];
    }

    private enum Gesture { Wave, Scarf, Clap, Swing, Fist, Film }

    public SceneObject Body { get; }
    public Vector3 At { get; set; }
    public float Yaw { get; set; }

    /// <summary>1 for the player's own side, -1 for the other one.</summary>
    public int Side { get; set; }

    /// <summary>His own, from 0 to 1.</summary>
    public float Temper { get; set; }

    /// <summary>How much he is beside himself, from 0 to 1.</summary>
    public float Joy { get; set; }

    /// <param name="light">What is left of white.</param>
    public void Light(Vector3 light)
    {
        foreach (var part in new[] { Body, left, right }) Light(part, light);
    }

    public static void Light(SceneObject part, Vector3 light)
    {
        var view = part.Get<ModelView>()!;
        view.IsAlike = true;
        foreach (var (material, colour) in Assets.Get<Model>("fans")!.Materials)
        {
            var left = colour * new Vector4(light, 1) * 255;
            view.Colour(material, new SkiaSharp.SKColor((byte)left.X, (byte)left.Y, (byte)left.Z));
        }
    }

    /// <param name="wanted">The joy that he is coming to.</param>
    /// <param name="isReaching">He stretches for a ball instead of jumping.</param>
    public void Move(float seconds, float wanted, bool isReaching = false)
    {
        Joy += (wanted - Joy) * MathF.Min(1, Time.Delta * (4 + 5 * Temper));
        var beat = seconds * (6.2f + 1.6f * Temper) + Temper * 40;
        var (swing, hop) = (MathF.Sin(beat * 0.5f), MathF.Abs(MathF.Sin(beat)));
        var jump = isReaching ? 0.06f : gesture == Gesture.Film ? 0.04f : 0.26f * Joy;
        Body.LocalPosition = At + Vector3.UnitY * (jump * hop - 0.22f * (1 - Joy));
        Body.LocalEuler = new Vector3(4 * Joy * hop, Yaw + 8 * swing * Joy, 5 * swing * Joy);
        Raise(isReaching ? Gesture.Wave : gesture, beat);
    }

    /// <summary>How far his arms are from straight up, and how far aside: from before his chest to wherever his joy takes them.</summary>
    private void Raise(Gesture how, float beat)
    {
        const float lap = 158;
        var (wave, other) = (MathF.Sin(beat + 0.8f), MathF.Sin(beat * 0.9f + 2.2f));
        var ((leftDown, leftAside, leftTurn), (rightDown, rightAside, rightTurn)) = how switch
        {
            Gesture.Scarf => ((25 + 3 * wave, 0, 0), (25 + 3 * wave, 0, 0)),
            Gesture.Clap => ((66f, -4 + 10 * wave, 80), (66f, 4 - 10 * wave, -80)),
            Gesture.Swing => ((40 + 24 * other, 14, 0), (8f, 26 * wave, 0)),
            Gesture.Fist => ((118 + 10 * other, 16, 0), (28 + 34 * wave, -6, 0)),
            Gesture.Film => ((74f, -4, 60), (64 + 2 * other, 4, 0)),
            _ => ((14 + 16 * wave, 4 + 8 * other, 0), (14 + 16 * other, -4 - 8 * wave, 0)),
        };
        // Some throw up their arms long before others do.
        var share = Eases.Smooth(Math.Clamp((Joy - 0.2f - 0.45f * Temper) * 4, 0, 1));
        Put(left, -1, leftDown, leftAside, leftTurn);
        Put(right, 1, rightDown, rightAside, rightTurn);

        void Put(SceneObject arm, int side, float down, float aside, float turn)
        {
            // Whoever stretches lifts his shoulders.
            arm.LocalPosition = new Vector3(side * Shoulder.X, Shoulder.Y + 0.07f * share, 0);
            arm.LocalRotation = About(Vector3.UnitX, float.Lerp(lap, down, share)) * About(Vector3.UnitZ,
                float.Lerp(side * 6, aside, share)) * About(Vector3.UnitY, turn * share);
        }

        static Quaternion About(Vector3 axis, float degrees) => Quaternion.CreateFromAxisAngle(axis, float.DegreesToRadians(degrees));
    }

    /// <summary>Shows one part of fans.glb.</summary>
    public static SceneObject Raise(string part, SceneObject parent)
    {
        var made = new SceneObject(part, parent);
        made.Add<ModelView>(view =>
        {
            (view.Model, view.CastsShadow) = (Assets.Get<Model>("fans"), false);
            view.Show(part);
        });
        return made;
    }
}
