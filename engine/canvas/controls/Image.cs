using System.Numerics;
using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>A picture by its name, or one that was loaded. It covers its box, or stands in it whole.</summary>
public sealed class Image : PaintedWidget
{
    private string picture;
    private Sprite? sprite;
    private float radius;
    private bool whole;
    private Vector2 focus = new(0.5f);
    private Role? role;

    public Image(SceneObject? parent, string picture = "") : base(parent, picture) => this.picture = picture;

    /// <summary>The name of a file in assets/pictures; empty: nothing is shown.</summary>
    public string Picture { get => picture; set { sprite = null; Show(ref picture, value); } }

    /// <summary>A picture that the caller has loaded and will release.</summary>
    public Sprite? Sprite { get => sprite; set { Show(ref sprite, value); Show(ref picture, value?.Name ?? ""); } }

    public float Radius { get => radius; set => Show(ref radius, value); }

    /// <summary>Shows all of the picture, with its own proportions, instead of covering the box.</summary>
    public bool Whole { get => whole; set => Show(ref whole, value); }

    /// <summary>The part that stays in view, from (0, 0) at the upper left.</summary>
    public Vector2 Focus { get => focus; set => Show(ref focus, value); }

    /// <summary>Draws it in the shades of one tone.</summary>
    public Role? Role { get => role; set => Show(ref role, value); }

    protected override float Margin => 2;
    protected override object? Appearance => (picture, radius, whole, focus, role);

    private SKImage? Source => sprite?.Picture ?? (picture.Length > 0 ? Look.Picture(picture) : null);

    protected override Vector2 Measure(float width) => Source is not { } source ? default
        : width > 0 ? new Vector2(width, width * source.Height / source.Width)
        : new Vector2(source.Width, source.Height);

    protected override void Paint(Pen pen, SKRect box)
    {
        if (Source is not { } source) return;
        if (whole)
        {
            var scale = Math.Min(box.Width / source.Width, box.Height / source.Height);
            box = SKRect.Create(box.MidX - source.Width * scale / 2, box.MidY - source.Height * scale / 2, source.Width * scale, source.Height * scale);
        }
        using var clip = Pen.Shape(b => b.AddRoundRect(box, radius, radius));
        pen.Canvas.ClipPath(clip, SKClipOperation.Intersect, true);
        pen.Cover(source, box, focus.X, focus.Y, tint: role is { } own ? pen.Theme[own] : null);
    }
}
