using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;
using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>Gathers see-through quads in the world and draws them in as few calls as their pictures allow.</summary>
public sealed unsafe class FlatBatch : IDisposable
{
    private const int MostQuads = 4096, UnsignedByte = 0x1401, Float = 0x1406;

    private static readonly View Plain = SpriteSheet.Of(SpriteShape.Solid), Soft = SpriteSheet.Of(SpriteShape.Spot),
        Band = SpriteSheet.Of(SpriteShape.Band);

    private readonly Easel easel;
    private readonly Point[] points = new Point[MostQuads * 4];
    private readonly uint array, buffer, order;
    private readonly uint sheet;
    private Matrix4x4 viewProjection;
    private uint texture;
    private int quads;
    private bool isOnWindow;

    [StructLayout(LayoutKind.Sequential, Pack = 1)]
    private struct Point
    {
        public Vector3 At;
        public Vector2 TextureAt;
        public uint Colour;
    }

    internal FlatBatch(Easel easel)
    {
        this.easel = easel;
        array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(array);
        buffer = Rlgl.LoadVertexBuffer(null, points.Length * sizeof(Point), true);
        Rlgl.SetVertexAttribute(0, 3, Float, false, sizeof(Point), 0);
        Rlgl.SetVertexAttribute(1, 2, Float, false, sizeof(Point), 12);
        Rlgl.SetVertexAttribute(2, 4, UnsignedByte, true, sizeof(Point), 20);
        for (uint i = 0; i < 3; i++) Rlgl.EnableVertexAttribute(i);
        var corners = new ushort[MostQuads * 6];
        for (var i = 0; i < MostQuads; i++)
            for (var j = 0; j < 6; j++) corners[i * 6 + j] = (ushort)(i * 4 + (j < 3 ? j : (j - 1) % 4));
        fixed (ushort* first = corners) order = Rlgl.LoadVertexBufferElement(first, corners.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
        sheet = SpriteSheet.Make();
    }

    /// <summary>Axes of the view, for what always faces it.</summary>
    public Vector3 Right { get; private set; }
    public Vector3 Up { get; private set; }
    public Vector3 Eye { get; private set; }

    internal void Begin(Camera camera, Matrix4x4 sight)
    {
        (Eye, Right, Up, viewProjection) = (camera.Position, camera.Object.Right, camera.Object.Up, sight);
        (quads, texture, isOnWindow) = (0, 0, camera.Target is null);
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.DisableDepthMask();
        Rlgl.DisableBackfaceCulling();
    }

    internal void End()
    {
        Flush();
        Rlgl.EnableDepthMask();
        Rlgl.DisableColorBlend();
        Rlgl.EnableBackfaceCulling();
    }

    /// <summary>
    /// A quad of one colour or of a picture, which has its light multiplied with its opacity. <paramref name="glow"/> 1 adds light only.
    /// </summary>
    public void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, SKColor colour, uint picture = 0, float opacity = 1, float glow = 0) =>
        Quad(a, b, c, d, Pack(colour, opacity, glow), Pack(colour, opacity, glow), picture == 0 ? sheet : picture, picture == 0 ? Plain
            : View.Whole);

    /// <summary>A piece of a ribbon: a and b have one colour, c and d another. Soft ones fade away at their sides.</summary>
    public void Ribbon(Vector3 a, Vector3 b, Vector3 c, Vector3 d, SKColor start, SKColor end, float startOpacity, float endOpacity,
        float glow = 0, bool isSoft = false) =>
        Quad(a, b, c, d, Pack(start, startOpacity, glow), Pack(end, endOpacity, glow), sheet, isSoft ? Band : Plain);

    /// <summary>A shape whose corners run from its lower left one.</summary>
    public void Sprite(SpriteShape shape, Vector3 at, Vector3 right, Vector3 up, SKColor colour, float opacity = 1, float glow = 0)
    {
        var packed = Pack(colour, opacity, glow);
        Quad(at - right - up, at + right - up, at + right + up, at - right + up, packed, packed, sheet, SpriteSheet.Of(shape));
    }

    /// <summary>A soft round spot that faces the camera.</summary>
    public void Glow(Vector3 at, float radius, SKColor colour, float opacity = 1, float glow = 1)
    {
        var (right, up) = (Right * radius, Up * radius);
        var packed = Pack(colour, opacity, glow);
        Quad(at - right - up, at + right - up, at + right + up, at - right + up, packed, packed, sheet, Soft);
    }

    /// <summary>A soft dark spot on the ground.</summary>
    public void Spot(Vector3 at, Vector3 right, Vector3 up, float strength)
    {
        var packed = Pack(SKColors.Black, strength, 0);
        Quad(at - right - up, at + right - up, at + right + up, at - right + up, packed, packed, sheet, Soft);
    }

    /// <summary>
    /// A flat ring on the ground or anywhere; without an inner radius it is a disc. <paramref name="from"/> and <paramref name="to"/> are
    /// degrees from +z to +x.
    /// </summary>
    public void Ring(Vector3 centre, float inner, float outer, SKColor colour, float opacity = 1, float from = 0, float to = 360,
        float glow = 0)
    {
        var steps = Math.Max(2, (int)MathF.Ceiling(MathF.Abs(to - from) / 9));
        var packed = Pack(colour, opacity, glow);
        for (var i = 0; i < steps; i++)
        {
            var (a, b) = (Way(from + (to - from) * i / steps), Way(from + (to - from) * (i + 1) / steps));
            Quad(centre + a * inner, centre + a * outer, centre + b * outer, centre + b * inner, packed, packed, sheet, Plain);
        }
    }

    /// <summary>
    /// A part of a picture, whose light is multiplied with its opacity. a and b are its lower corners, c and d the upper ones from right
    /// to left.
    /// </summary>
    internal void Picture(Vector3 a, Vector3 b, Vector3 c, Vector3 d, uint picture, View part, float opacity)
    {
        var packed = Pack(SKColors.White, opacity, 0);
        Quad(a, b, c, d, packed, packed, picture, part);
    }

    private static Vector3 Way(float degrees) => new(MathF.Sin(float.DegreesToRadians(degrees)), 0,
        MathF.Cos(float.DegreesToRadians(degrees)));

    internal void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, uint start, uint end, uint picture, View part)
    {
        if (picture != texture || quads == MostQuads) Flush();
        texture = picture;
        var at = quads++ * 4;
        points[at] = new Point { At = a, TextureAt = new(part.Left, part.Bottom + part.Height), Colour = start };
        points[at + 1] = new Point { At = b, TextureAt = new(part.Left + part.Width, part.Bottom + part.Height), Colour = start };
        points[at + 2] = new Point { At = c, TextureAt = new(part.Left + part.Width, part.Bottom), Colour = end };
        points[at + 3] = new Point { At = d, TextureAt = new(part.Left, part.Bottom), Colour = end };
    }

    public void Dispose()
    {
        Rlgl.UnloadVertexArray(array);
        Rlgl.UnloadVertexBuffer(buffer);
        Rlgl.UnloadVertexBuffer(order);
        Rlgl.UnloadTexture(sheet);
    }

    private void Flush()
    {
        if (quads == 0) return;
        var isWritten = isOnWindow && texture != sheet;
        var program = easel.Shaders.Get(texture == sheet ? "sprite" : "flatpicture", Stance.Flat);
        if (isWritten) LeaveTrace();
        Rlgl.EnableShader(program.Id);
        program.SetWhole(program.Place("viewProjection"), viewProjection);
        program.SetTexture(program.Place("picture"), texture, 0);
        Rlgl.EnableVertexArray(array);
        fixed (Point* first = points) Rlgl.UpdateVertexBuffer(buffer, first, quads * 4 * sizeof(Point), 0);
        Rlgl.DrawVertexArrayElements(0, quads * 6, null);
        easel.CountFlat(quads * 2);
        quads = 0;
        if (isWritten) Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
    }

    /// <summary>What covers the picture leaves it a little less than whole, by which edges.glsl knows letters: colours mix as always.</summary>
    private static void LeaveTrace()
    {
        const int One = 1, SourceAlpha = 0x0302, RestOfSourceAlpha = 0x0303, Sum = 0x8006;
        Rlgl.SetBlendFactorsSeparate(One, RestOfSourceAlpha, SourceAlpha, RestOfSourceAlpha, Sum, Sum);
        Rlgl.SetBlendMode(BlendMode.CustomSeparate);
    }

    private static uint Pack(SKColor colour, float opacity, float glow)
    {
        opacity = Math.Clamp(opacity * colour.Alpha / 255, 0, 1);
        return (uint)(colour.Red * opacity) | (uint)(colour.Green * opacity) << 8 | (uint)(colour.Blue * opacity) << 16
            | (uint)(255 * opacity * (1 - glow)) << 24;
    }
}
