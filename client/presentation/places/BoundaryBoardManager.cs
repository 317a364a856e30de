using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// The boards of lamps round a field. Mostly they show the league and the ground; when something happens, its word runs round.
/// </summary>
public sealed class BoundaryBoardManager : Component
{
    private const int PictureWidth = 4096, PictureHeight = 128;
    private const float MetresASecond = 7, Margin = 0.13f;

    /// <summary>One can read a word before it begins to run. The lamps go out and on again between two pictures.</summary>
    private const float StillFor = 0.7f, RevealHideDuration = 0.5f;

    private readonly Material boundaryBoardMaterial = new("boards");
    private readonly Painting painting = new(PictureWidth, PictureHeight);
    private float run, lit, since, seconds, ability;

    public BoardsEntry Course { get; set; } = null!;

    /// <summary>What stands there while nothing is shouted.</summary>
    public string Ground { get; set; } = "";

    public SKColor Colour { get; set; } = SKColors.Blue;

    /// <summary>What they say now; empty while they only show the ground.</summary>
    public string Text { get; private set; } = "";

    /// <summary>Somebody's ability is at work: light runs through the lamps.</summary>
    public bool ShowsAbility { get; set; }

    /// <summary>How many metres of board the picture takes: as it is high, so it is wide.</summary>
    private float Extent => PictureWidth * (Course.Top - Course.Bottom) / PictureHeight;

    protected override void OnStarted()
    {
        boundaryBoardMaterial.Set("picture", painting);
        boundaryBoardMaterial.Set("extent", Extent);
        Object.Add<ModelView>(view =>
        {
            (view.Model, view.CastsShadow) = (Build(Course), false);
            view.Use("RunningBoards", boundaryBoardMaterial);
        });
        ResetBoundaryBoardTextAndColor();
    }

    protected override void OnDestroyed() => painting.Free();

    protected override void OnUpdate()
    {
        since += Time.Delta;
        if (seconds > 0 && since >= seconds + RevealHideDuration) ResetBoundaryBoardTextAndColor();
        // Along the straight walls of a hall it stands still.
        if (seconds > 0 && since >= StillFor && Course.Radius > 0) run = (run + Time.Delta * MetresASecond) % Extent;
        lit += ((Text != "" ? 1 : 0) - lit) * MathF.Min(1, Time.Delta * 8);
        ability += ((ShowsAbility ? 1 : 0) - ability) * MathF.Min(1, Time.Delta * 4);
        boundaryBoardMaterial.Set("run", run);
        boundaryBoardMaterial.Set("lit", lit);
        boundaryBoardMaterial.Set("ability", ability);
        boundaryBoardMaterial.Set("wave", (float)(Time.Now * 5 % Math.Tau));
        boundaryBoardMaterial.Set("shown",
            Eases.Smooth(Math.Clamp(MathF.Min(since, seconds > 0 ? seconds + RevealHideDuration - since : since) / RevealHideDuration, 0, 1)));
    }

    /// <param name="colour">Without one it stands in the ground's.</param>
    /// <param name="seconds">0 leaves it there, still, until the next word.</param>
    public void ShowTextAndAnimate(string text, SKColor? colour, float seconds)
    {
        (Text, since, this.seconds) = (text, 0, seconds);
        painting.Paint = (pen, box) => PaintWords(pen, box, text, colour ?? Colour);
    }

    /// <summary>Other words and colours than the ground's own.</summary>
    public void Dress(string words, SKColor colour)
    {
        (Ground, Colour) = (words, colour);
        ResetBoundaryBoardTextAndColor();
    }

    public void ResetBoundaryBoardTextAndColor()
    {
        (Text, since, seconds) = ("", 0, 0);
        painting.Paint = PaintGround;
    }

    private static void PaintWords(Pen pen, SKRect box, string text, SKColor colour)
    {
        using var ground = Pen.Down(box, colour, Pen.Mix(colour, SKColors.Black, 0.35f));
        pen.Canvas.DrawRect(box, ground);
        using var edge = Pen.Fill(pen.Theme[Role.Sun].Base);
        pen.Canvas.DrawRect(SKRect.Create(0, 0, box.Width, box.Height * 0.06f), edge);
        pen.Canvas.DrawRect(SKRect.Create(0, box.Height * 0.94f, box.Width, box.Height * 0.06f), edge);
        // As often as it fits, so that one can read it from everywhere.
        var times = Math.Clamp((int)(box.Width / (text.Length * box.Height * 0.62f + box.Height * 1.6f)), 1, 8);
        var width = box.Width / times;
        for (var i = 0; i < times; i++)
        {
            pen.Text(text, width * (i + 0.5f), box.MidY, Style.Cheer, SKColors.White, Align.Centre, width - box.Height * 1.3f,
                box.Height * (1 - 2 * Margin));
            Star(pen, new SKPoint(width * i, box.MidY), box.Height * 0.3f, pen.Theme[Role.Sun].Base);
            if (i == 0) Star(pen, new SKPoint(box.Width, box.MidY), box.Height * 0.3f, pen.Theme[Role.Sun].Base);
        }
    }

    /// <summary>Panels that take turns: the league, the ground, and balls with their seams.</summary>
    private void PaintGround(Pen pen, SKRect box)
    {
        const int Panels = 6;
        var (width, sun, dark) = (box.Width / Panels, pen.Theme[Role.Sun].Base, Pen.Mix(Colour, SKColors.Black, 0.45f));
        for (var i = 0; i < Panels; i++)
        {
            var panel = SKRect.Create(width * i, 0, width, box.Height);
            var (back, front) = (i % 3) switch { 0 => (Colour, SKColors.White), 1 => (sun, dark), _ => (dark, sun) };
            using var ground = Pen.Down(panel, back, Pen.Mix(back, SKColors.Black, 0.22f));
            pen.Canvas.DrawRect(panel, ground);
            if (i % 3 < 2) pen.Text(i % 3 == 0 ? "QUORVALE" : Ground, panel.MidX, panel.MidY, Style.Cheer, front, Align.Centre,
                width * 0.86f, box.Height * (1 - 2 * Margin));
            else
                for (var k = -2; k <= 2; k++) Ball(pen, new SKPoint(panel.MidX + k * box.Height * 0.95f, panel.MidY),
                    box.Height * (k % 2 == 0 ? 0.32f : 0.2f), front, back);
        }
    }

    private static void Ball(Pen pen, SKPoint at, float radius, SKColor colour, SKColor seam)
    {
        using var fill = Pen.Fill(colour);
        using var line = Pen.Line(seam, radius * 0.16f);
        pen.Canvas.DrawCircle(at, radius, fill);
        pen.Canvas.DrawLine(at.X - radius * 0.16f, at.Y - radius, at.X - radius * 0.16f, at.Y + radius, line);
        pen.Canvas.DrawLine(at.X + radius * 0.16f, at.Y - radius, at.X + radius * 0.16f, at.Y + radius, line);
    }

    private static void Star(Pen pen, SKPoint at, float radius, SKColor colour)
    {
        using var fill = Pen.Fill(colour);
        using var shape = Pen.Shape(to =>
        {
            for (var i = 0; i < 10; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.PI / 5);
                var point = new SKPoint(at.X + sin * radius * (i % 2 == 0 ? 1 : 0.45f), at.Y - cos * radius * (i % 2 == 0 ? 1 : 0.45f));
                if (i == 0) to.MoveTo(point);
                else to.LineTo(point);
            }
            to.Close();
        });
        pen.Canvas.DrawPath(shape, fill);
    }

    /// <summary>A strip that looks inwards. It runs to the right of whoever looks at it.</summary>
    private static Model Build(BoardsEntry course)
    {
        var (points, normals, texture, corners) = (new List<Vector3>(), new List<Vector3>(), new List<Vector2>(), new List<int>());
        var metres = 0f;
        foreach (var (from, to) in course.Pieces())
        {
            var along = to - from;
            var inward = Vector3.Normalize(Vector3.Cross(along, Vector3.UnitY));
            if (Vector3.Dot(inward, from + to) > 0) inward = -inward;
            var first = points.Count;
            foreach (var (at, u) in new[] { (from, metres), (to, metres + along.Length()) })
                foreach (var (height, v) in new[] { (course.Bottom, 0f), (course.Top, 1f) })
                {
                    points.Add(at with { Y = height });
                    normals.Add(inward);
                    texture.Add(new Vector2(u, v));
                }
            corners.AddRange([first, first + 2, first + 1, first + 2, first + 3, first + 1]);
            metres += along.Length();
        }
        return Shapes.Make("RunningBoards", [.. points], [.. normals], [.. corners], [.. texture]);
    }
}

/// <summary>Where boards run round a place.</summary>
/// <param name="Radius">Of their circle; without one they follow the corners.</param>
/// <param name="Gap">Degrees to each side of both ends of the pitch that stay free for the sight screens.</param>
public sealed record BoardsEntry(float Bottom, float Top, float Radius = 0, float Gap = 0, Vector2[]? Corners = null)
{
    private const float Step = 3;

    public IEnumerable<(Vector3 From, Vector3 To)> Pieces()
    {
        for (var i = 0; i < Corners?.Length; i++)
            yield return (new Vector3(Corners[i].X, 0, Corners[i].Y), Corners[(i + 1) % Corners.Length] is var next
                ? new Vector3(next.X, 0, next.Y) : default);
        if (Radius <= 0) yield break;
        foreach (var start in new[] { Gap, 180 + Gap })
            for (var at = start; at < start + 180 - 2 * Gap - 0.01f; at += Step) yield return (On(at), On(at + Step));
    }

    private Vector3 On(float degrees) => new Vector3(MathF.Sin(float.DegreesToRadians(degrees)), 0,
        MathF.Cos(float.DegreesToRadians(degrees))) * Radius;
}
