using System.Numerics;

namespace Quorvale.Engine;

/// <summary>From where the world is being drawn, how much of it is to be seen, and in which light.</summary>
internal sealed class Viewpoint
{
    /// <summary>Half of what a camera sees at one metre.</summary>
    private const float UsualLens = 0.42f;

    /// <summary>Metres.</summary>
    private const float HalfOfFigure = 1.15f;

    private readonly Vector4[] borders = new Vector4[5];
    private float half = UsualLens, lens = 1;

    /// <summary>From the world into the picture.</summary>
    public Matrix4x4 Sight { get; set; }

    public Vector3 Eye { get; private set; }
    public Surroundings Air { get; set; } = new();

    /// <summary>The part of the framebuffer that the camera fills.</summary>
    public PixelBox Window { get; set; }

    /// <summary>Metres up to which a figure fills so much of the picture's height.</summary>
    public float ReachOf(float share) => HalfOfFigure / (share * half);

    public void Take(Camera camera)
    {
        Air = camera.Light ?? Surroundings.Current;
        Sight = camera.ViewProjection;
        Eye = camera.Position;
        half = MathF.Tan(float.DegreesToRadians(camera.FieldOfView) / 2);
        lens = MathF.Min(half / UsualLens, 1);
        var m = Sight;
        Vector4 x = new(m.M11, m.M21, m.M31, m.M41), y = new(m.M12, m.M22, m.M32, m.M42);
        Vector4 z = new(m.M13, m.M23, m.M33, m.M43), w = new(m.M14, m.M24, m.M34, m.M44);
        (borders[0], borders[1], borders[2], borders[3], borders[4]) = (w + x, w - x, w + y, w - y, w + z);
    }

    public float DistanceTo(in ShownModel model) => Vector3.Distance(model.Centre, Eye);

    /// <summary>What counts is how large somebody is in the picture: a long lens brings him near.</summary>
    public float SeenDistance(float metres) => metres * lens;

    public bool Sees(in ShownModel model)
    {
        var centre = new Vector4(model.Centre, 1);
        foreach (var border in borders)
            if (Vector4.Dot(border, centre) < -model.Radius * border.AsVector3().Length()) return false;
        return true;
    }
}
