using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

public enum MapSide { Left, Right, Top, Bottom }

/// <summary>A board at the edge of the map: where it begins and ends on its side, from 0 to 1, and what it is worth.</summary>
public sealed record MapWall(MapSide Side, float Begin, float End, string Worth, Role Tone);

/// <summary>The field from above. Places run from -1 to 1, right and up.</summary>
public sealed class MinimapView : PaintedWidget
{
    /// <summary>A hall: half its width and half its length.</summary>
    private static readonly Vector2 Hall = new(0.58f, 0.94f);

    private const float UsualRadius = 122;

    private readonly float radius;
    private MapWall[] walls = [];
    private Vector2 pitch;
    private Role flashTone;
    private float flash;
    private bool weBat;

    /// <summary>Parts of the field that are shown for a moment, each from one angle to another.</summary>
    private (float From, float To)[] parts = [];

    private float partsLeft;

    public MinimapView(SceneObject? parent, float radius = UsualRadius) : base(parent, "minimap")
    {
        this.radius = radius;
        OwnSize = new Vector2(radius * 2);
    }

    public bool WeBat { get => weBat; set => Show(ref weBat, value); }

    /// <summary>What stands around the field, in a hall.</summary>
    public MapWall[] Walls { get => walls; set => Show(ref walls, value); }

    /// <summary>Where the middle of the pitch lies.</summary>
    public Vector2 Pitch { get => pitch; set => Show(ref pitch, value); }

    public bool IsHall => walls.Length > 0;

    /// <summary>Half the width of the beam, in degrees.</summary>
    public float AimWidth { get; set; } = 7;

    /// <summary>Where the shot goes, in degrees with the clock from straight up; null: no beam.</summary>
    public float? Aim { get; set; }

    public Role AimTone { get; set; } = Role.Paper;

    /// <summary>How far it goes.</summary>
    public Vector2? End { get; set; }

    /// <summary>Where there is room to hit, in degrees as the aim.</summary>
    public float[] Hints { get; set; } = [];

    /// <summary>Parts of the field that are marked, each by its corners.</summary>
    public Vector2[][] Zones { get; set; } = [];

    /// <summary>How thick the fog over the field is, from 0 to 1.</summary>
    public float Fog { get; set; }

    public List<Vector2> Fielders { get; } = [];

    /// <summary>Men whom an ability has put there: they beat.</summary>
    public List<Vector2> Copies { get; } = [];

    public Vector2? Ball { get; set; }
    public List<Vector2> Batters { get; } = [new(0.02f, -0.21f), new(-0.07f, 0.23f)];

    public void ShowParts((float From, float To)[] now)
    {
        parts = now;
        this.Tween(1.6f, t => partsLeft = 1 - t).InRealTime();
    }

    protected override object? Appearance => (radius, walls, pitch);

    protected override void Paint(Pen pen, SKRect box)
    {
        var hall = PaintGround(pen, box.MidX, box.MidY, radius, IsHall, pitch);
        foreach (var wall in walls) PaintWall(pen, wall, hall);
    }

    /// <summary>Grass and pitch, in a circle or between walls.</summary>
    /// <returns>Where the walls stand.</returns>
    public static SKRect PaintGround(Pen pen, float x, float y, float radius, bool isHall, Vector2 pitch)
    {
        var canvas = pen.Canvas;
        var hall = Pen.Box(x - radius * Hall.X, y - radius * Hall.Y, radius * Hall.X * 2, radius * Hall.Y * 2);
        pen.Shade(isHall ? hall : Pen.Box(x - radius, y - radius, radius * 2, radius * 2), isHall ? 14 : radius, "rest");
        if (isHall) pen.Plate(Pen.Grow(hall, 7), 14, pen.Ink);
        else
            using (var paint = Pen.Fill(pen.Ink)) canvas.DrawCircle(x, y, radius + 7, paint);
        canvas.Save();
        using (var ground = Pen.Shape(shape => { if (isHall) shape.AddRect(hall); else shape.AddCircle(x, y, radius); }))
            canvas.ClipPath(ground, SKClipOperation.Intersect, true);
        for (var i = 0; i < 9; i++)
            using (var paint = Pen.Fill(i % 2 == 0 ? pen.Theme[Role.Grass].Base : pen.Theme[Role.Grass].Light))
                canvas.DrawRect(Pen.Box(x - radius, y - radius + i * radius * 2 / 9, radius * 2, radius * 2 / 9 + 1), paint);
        if (!isHall)
            using (var paint = Pen.Line(SKColors.White.WithAlpha(130), 3))
            {
                paint.PathEffect = SKPathEffect.CreateDash([8, 8], 0);
                canvas.DrawCircle(x, y, radius * 0.56f, paint);
            }
        pen.Plate(Pen.Box(x + radius * (pitch.X - 0.09f), y - radius * (pitch.Y + 0.28f), radius * 0.18f, radius * 0.56f), 4, pen.Theme[Role.Wood].Light);
        canvas.Restore();
        return hall;
    }

    /// <summary>A board, and what it is worth.</summary>
    private void PaintWall(Pen pen, MapWall wall, SKRect hall)
    {
        var thick = radius * 0.13f;
        var (from, to) = (wall.Begin, wall.End);
        var (x0, x1) = (hall.Left + hall.Width * from, hall.Left + hall.Width * to);
        var (y0, y1) = (hall.Top + hall.Height * from, hall.Top + hall.Height * to);
        var box = wall.Side switch
        {
            MapSide.Left => new SKRect(hall.Left, y0, hall.Left + thick, y1),
            MapSide.Right => new SKRect(hall.Right - thick, y0, hall.Right, y1),
            MapSide.Top => new SKRect(x0, hall.Top, x1, hall.Top + thick),
            _ => new SKRect(x0, hall.Bottom - thick, x1, hall.Bottom),
        };
        pen.Plate(box, 0, pen.Ink);
        pen.Plate(Pen.Grow(box, -radius * 0.012f), 3, pen.Theme[wall.Tone].Base);
        pen.Text(wall.Worth, box.MidX, box.MidY, Style.Tag, SKColors.White, Align.Centre, size: thick * 1.25f, stroke: 3);
    }

    protected override void Draw(Brush brush)
    {
        base.Draw(brush);
        var theme = Theme.Current;
        foreach (var zone in Zones)
        {
            Span<Vector2> corners = stackalloc Vector2[zone.Length];
            for (var i = 0; i < zone.Length; i++) corners[i] = OnMap(zone[i]);
            brush.Shape(corners, theme[Role.Sun].Light.WithAlpha(130));
        }
        if (Aim is { } aim) Beam(aim, AimWidth, theme[AimTone].Light.WithAlpha(150));
        if (End is { } end)
        {
            var at = OnMap(end);
            brush.Arc(at.X, at.Y, 13, 8, 0, 360, theme[Role.Ink].Base);
            brush.Arc(at.X, at.Y, 11, 4, 0, 360, theme[AimTone].Light);
        }
        if (partsLeft > 0)
            foreach (var (from, to) in parts)
                Beam((from + to) / 2, (to - from) / 2 - 1, theme[Role.Own].Light.WithAlpha((byte)(150 * MathF.Min(partsLeft * 2, 1))));
        foreach (var hint in Hints) Beam(hint, 7, theme[Role.Leaf].Light.WithAlpha(220));
        if (Fog > 0) DrawFog(brush, SKColors.White.WithAlpha((byte)(220 * Fog)));
        foreach (var place in Fielders) Dot(place, theme.Mark[weBat ? "opponent" : "own"], 8);
        foreach (var place in Copies) Dot(place, theme[Role.Sun].Light, 9 + 3 * MathF.Sin((float)Time.RealNow * 9));
        foreach (var place in Batters) Dot(place, theme.Mark[weBat ? "own" : "opponent"], 8);
        if (Ball is { } ball) Dot(ball, SKColors.White, 5);

        if (flash > 0 && !IsHall) brush.Arc(radius, radius, radius + 10, 14, 0, 360, theme[flashTone].Light.WithAlpha((byte)(255 * flash)));

        void Beam(float angle, float aside, SKColor colour)
        {
            var from = OnMap(Batters.Count > 0 ? Batters[0] : default);
            brush.Shape([from, Edge(from, angle - aside), Edge(from, angle), Edge(from, angle + aside)], colour);
        }

        void Dot(Vector2 place, SKColor colour, float size)
        {
            var at = OnMap(place);
            size *= MathF.Sqrt(radius / UsualRadius);
            brush.Circle(at.X, at.Y, size + 3, theme[Role.Ink].Base);
            brush.Circle(at.X, at.Y, size, colour);
        }
    }

    /// <summary>A rim that flares up: the field has changed.</summary>
    public void Flash(Role tone)
    {
        flashTone = tone;
        this.Tween(0.5f, t => flash = 1 - t).InRealTime();
    }

    private void DrawFog(Brush brush, SKColor colour)
    {
        var half = Hall * radius;
        if (!IsHall) brush.Circle(radius, radius, radius, colour);
        else
            brush.Shape([new(radius - half.X, radius - half.Y), new(radius + half.X, radius - half.Y), new(radius + half.X, radius + half.Y),
                new(radius - half.X, radius + half.Y)], colour);
    }

    private Vector2 OnMap(Vector2 place) => new(radius * (1 + place.X), radius * (1 - place.Y));

    private Vector2 Edge(Vector2 from, float angle)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(angle));
        return Rim(from, new Vector2(sin, -cos));
    }

    /// <summary>Where a ray from a point leaves the ground.</summary>
    private Vector2 Rim(Vector2 from, Vector2 way)
    {
        var rest = from - new Vector2(radius);
        if (IsHall)
        {
            var (half, gone) = (Hall * radius, Vector2.Abs(way));
            return from + way * MathF.Min((half.X - rest.X * MathF.Sign(way.X)) / MathF.Max(gone.X, 0.001f),
                (half.Y - rest.Y * MathF.Sign(way.Y)) / MathF.Max(gone.Y, 0.001f));
        }
        var b = Vector2.Dot(rest, way);
        return from + way * (-b + MathF.Sqrt(MathF.Max(0, b * b - rest.LengthSquared() + radius * radius)));
    }
}
