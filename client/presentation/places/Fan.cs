using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Somebody who looks on, seen from close by: he stands, jumps for joy, and throws up his hands.</summary>
public sealed class Fan
{
    private const float Shoulder = 0.87f;

    private readonly SceneObject hands;

    /// <param name="kind">His number in fans.glb.</param>
    public Fan(int kind, SceneObject parent)
    {
        Body = Raise($"Fan{kind}", parent);
        hands = Raise($"Hands{kind}", Body);
        hands.LocalPosition = new Vector3(0, Shoulder, 0);
    }

    public SceneObject Body { get; }
    public Vector3 At { get; set; }
    public float Yaw { get; set; }

    /// <summary>1 for the player's own side, -1 for the other one.</summary>
    public int Side { get; set; }

    /// <summary>His own, from 0 to 1.</summary>
    public float Temper { get; set; }

    /// <summary>How much he is beside himself, from 0 to 1.</summary>
    public float Joy { get; set; }

    public void Colour(string material, SkiaSharp.SKColor colour)
    {
        foreach (var part in new[] { Body, hands }) part.Get<ModelView>()!.Colour(material, colour);
    }

    /// <param name="share">Of the light that is missing.</param>
    public void Darken(float share)
    {
        Darken(Body, share);
        Darken(hands, share);
    }

    public static void Darken(SceneObject part, float share)
    {
        foreach (var (material, colour) in Assets.Get<Model>("fans")!.Materials)
        {
            var left = colour * (1 - share) * 255;
            part.Get<ModelView>()!.Colour(material, new SkiaSharp.SKColor((byte)left.X, (byte)left.Y, (byte)left.Z));
        }
    }

    /// <param name="wanted">The joy that he is coming to.</param>
    /// <param name="isReaching">He stretches for a ball instead of jumping.</param>
    public void Move(float seconds, float wanted, bool isReaching = false)
    {
        Joy += (wanted - Joy) * MathF.Min(1, Time.Delta * (4 + 5 * Temper));
        var beat = seconds * (6.2f + 1.6f * Temper) + Temper * 40;
        var (swing, hop) = (MathF.Sin(beat * 0.5f), MathF.Abs(MathF.Sin(beat)));
        var jump = isReaching ? 0.06f : 0.26f * Joy;
        Body.LocalPosition = At + Vector3.UnitY * (jump * hop - 0.22f * (1 - Joy));
        Body.LocalEuler = new Vector3(4 * Joy * hop, Yaw + 8 * swing * Joy, 5 * swing * Joy);
        // From before his chest up over his head.
        hands.LocalEuler = new Vector3(float.Lerp(138, isReaching ? 18 : 4, Joy) + (12 + 14 * Temper) * MathF.Sin(beat + 0.8f), 0, 0);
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
