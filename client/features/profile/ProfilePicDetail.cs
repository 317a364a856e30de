/*
 * Paints a badge as a six-sided tile that sinks when pressed, and takes touches inside the six
 * sides alone. Paint stacks the cells from back to front, then the ground clipped to a smaller
 * cell, then the picture and words from PaintFace. All outlines come from Outline, which works
 * from the height of the box, so the width must be about 0.866 of it for touch and picture to
 * agree.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A badge on the honeycomb wall, on a cell with a point above and below, and what one must do for it.</summary>
public sealed class ProfilePicDetail : Pressable
{
    private const float Round = 18, Depth = 8, Rim = 9;

    private readonly string picture, text;
    /// <summary>
    /// Set once from isOwned, so a badge that changes hands needs a new tile.
    /// </summary>
    private readonly Role ground;
    private bool isChosen;

    public ProfilePicDetail(SceneObject parent, string picture, string text, bool isOwned, Action clicked) : base(parent, picture, Role.Plain)
    {
        (this.picture, this.text, ground) = (picture, text, isOwned ? Role.Rare : Role.Common);
        Clicked += clicked;
    }

    public bool IsChosen { get => isChosen; set => Show(ref isChosen, value); }

    public override string Caption => text;
    protected override float Margin => 24;
    protected override object? Appearance => (picture, text, ground, isChosen, State);

    /// <summary>The corners of its box belong to its neighbours.</summary>
    public override bool Covers(Vector2 point)
    {
        var from = FromCanvas(point) - (Box.Min + Box.Max) / 2;
        var (x, y) = (MathF.Abs(from.X) / (Width / 2), MathF.Abs(from.Y) / (Height / 2));
        // At the middle the cell reaches the full half height, at its sides half of that. A point
        // at x 0.8 and y 0.7 is outside, as 1 - 0.4 = 0.6.
        return x <= 1 && y <= 1 - x / 2;
    }

    protected override void Paint(Pen pen, SKRect box)
    {
        var look = pen.Theme.Buttons.Of(State);
        if (isChosen) Cell(pen, box, Rim, pen.Theme[Role.Sun].Base);
        Cell(pen, box, 0, pen.Theme[Role.Paper].Deep);
        var down = Depth * look.Edge;
        // The face stands 8 above its dark edge when Edge is 0 and lies level with it when Edge is
        // 1. The box is a copy, so the caller's stays put.
        box.Offset(0, down - Depth);
        Cell(pen, box, 0, pen.Theme[Role.Paper].Light);
        using var window = Outline(box, -14);
        pen.Canvas.Save();
        pen.Canvas.ClipPath(window, SKClipOperation.Intersect, true);
        pen.Mown(box, 0, pen.Theme[ground], 0.44f, 16);
        // Lifts the clip before PaintFace, so that the figure may reach over the rim of the
        // window.
        pen.Canvas.Restore();
        PaintFace(pen, box, pen.Theme[ground]);
    }

    protected override void PaintFace(Pen pen, SKRect face, Tone tone)
    {
        var hasWords = text.Length > 0;
        pen.Figure(picture, face.MidX, face.Bottom - face.Height * (hasWords ? 0.3f : 0.18f), face.Height * (hasWords ? 0.56f : 0.64f));
        if (hasWords) pen.Text(text, face.MidX, face.Bottom - face.Height * 0.235f, Style.Tag, SKColors.White, Align.Centre, face.Width * 0.8f, stroke: 5);
    }

    private static void Cell(Pen pen, SKRect box, float wider, SKColor colour)
    {
        using var path = Outline(box, wider - Round);
        using (var inside = Pen.Fill(colour)) pen.Canvas.DrawPath(path, inside);
        using var corners = Pen.Line(colour, 2 * Round);
        pen.Canvas.DrawPath(path, corners);
    }

    /// <summary>So many units wider, on all sides.</summary>
    private static SKPath Outline(SKRect box, float by)
    {
        // Moving a side out by some amount moves its corners by that amount over the cosine of 30
        // degrees. A height of 208 and by -18 give 104 - 20.8 = 83.2.
        var far = box.Height / 2 + by / 0.8660254f;
        return Pen.Shape(path => path.AddPoly([.. Enumerable.Range(0, 6).Select(corner =>
        {
            var (sin, cos) = MathF.SinCos(corner * MathF.PI / 3);
            return new SKPoint(box.MidX + sin * far, box.MidY - cos * far);
        })]));
    }
}
