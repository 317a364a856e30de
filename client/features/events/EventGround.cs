using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The ground of an event, seen from its stands. What is said of the event stands on it.</summary>
public sealed class EventGround(SceneObject? parent) : PaintedWidget(parent, "event ground")
{
    private string picture = "";

    /// <summary>Of the stadium.</summary>
    public string Picture { get => picture; set => Show(ref picture, value); }

    protected override float Margin => 4;
    protected override object? Appearance => picture;

    protected override void Paint(Pen pen, SKRect box)
    {
        var radius = pen.Theme.Radius.L;
        pen.Canvas.Save();
        using (var clip = Pen.Shape(shape => shape.AddRoundRect(box, radius, radius))) pen.Canvas.ClipPath(clip, SKClipOperation.Intersect, true);
        if (picture.Length > 0) pen.Cover(picture, box, 0.6f, 0.6f);
        // Words and tickets stand on the left.
        using (var shade = new SKPaint
        {
            Shader = SKShader.CreateLinearGradient(new(box.Left, 0), new(box.Right, 0),
                [pen.Ink.WithAlpha(170), pen.Ink.WithAlpha(20)], SKShaderTileMode.Clamp),
        })
            pen.Canvas.DrawRect(box, shade);
        pen.Canvas.Restore();
    }
}

/// <summary>What is special about an event, in pictures.</summary>
public sealed class EventSigns(SceneObject? parent) : Row(parent, "event signs")
{
    public void Show(EventKind kind)
    {
        foreach (var sign in Children.ToArray()) sign.Destroy();
        Gap = 14;
        foreach (var (pin, text) in kind.Signs)
        {
            var plate = new Panel(this, PanelKind.Float) { Name = text };
            var words = new Label(plate, text, Style.Strong, Colour.White) { Place = Place.Left(70) };
            new Icon(plate, pin, 56) { Place = Place.Left(8) };
            plate.Size = new(words.Width + 90, 64);
        }
    }
}
