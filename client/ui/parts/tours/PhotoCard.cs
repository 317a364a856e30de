/*
 * Paints a white card of fixed size with a photograph in a rounded window and its word in the
 * strip below. A locked card gets a veil over the photograph and a lock on top. The drawing order
 * matters, because each step covers the one before.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A photograph with a word below, such as a stadium and its city.</summary>
public sealed class PhotoCard : TouchedPicture
{
    private string picture, text;
    private bool isLocked;

    public PhotoCard(SceneObject? parent, string picture, string text) : base(parent, text) => (this.picture, this.text) = (picture, text);

    public string Picture { get => picture; set => Show(ref picture, value); }
    public string Text { get => text; set => Show(ref text, value); }
    public bool IsLocked { get => isLocked; set => Show(ref isLocked, value); }
    public override string Caption => text;
    protected override float Margin => 2;
    protected override object? Appearance => (picture, text, isLocked);
    protected override Vector2 Measure(float width) => new(177, 136);

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Plate(box, pen.Theme.Radius.S + 4, SKColors.White);
        // Leaves a border of 6 and a strip of 42 for the word: a box of 177 by 136 gives a view of
        // 165 by 88.
        var view = new SKRect(box.Left + 6, box.Top + 6, box.Right - 6, box.Bottom - 42);
        // Paired with Restore below: were the clip to stay, the word, which lies under the view,
        // would be cut away.
        pen.Canvas.Save();
        using (var clip = Pen.Shape(b => b.AddRoundRect(view, 12, 12))) pen.Canvas.ClipPath(clip, SKClipOperation.Intersect, true);
        pen.Cover(picture, view);
        // Drawn while the clip holds, so that a veil with radius 0 still gets the photograph's
        // rounded corners.
        if (isLocked) pen.Plate(view, 0, pen.Ink.WithAlpha(150));
        pen.Canvas.Restore();
        if (isLocked) pen.Pin("lock", view.MidX, view.MidY, 52);
        pen.Text(text, box.MidX, box.Bottom - 22, Style.Tag, pen.Ink, Align.Centre, box.Width - 16);
    }
}
