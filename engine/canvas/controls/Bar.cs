using System.Numerics;
using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>Progress in a rounded groove. Its fill can run to a new value.</summary>
public class Bar : PaintedWidget
{
    private readonly BarFill fill;
    private readonly Label label;
    private float least, most = 1, value;

    public Bar(SceneObject? parent, float value = 0, Role role = Role.Own, string text = "") : base(parent)
    {
        fill = new BarFill(this, role) { Place = Place.Fill(5) };
        label = new Label(this, text, Style.Tag, Colour.White) { Place = Place.Fill(10, 0, 10), Outline = 3 };
        OwnSize = new Vector2(400, 44);
        Value = value;
    }

    public Role Role { get => fill.Role; set => fill.Role = value; }
    public string Text { get => label.Text; set => label.Text = value; }
    public override string Caption => label.Caption;

    public float Least { get => least; set { least = value; Value = this.value; } }
    public float Most { get => most; set { most = value; Value = this.value; } }

    /// <summary>Kept between least and most.</summary>
    public float Value
    {
        get => value;
        set
        {
            var now = most > least ? Math.Clamp(value, least, most) : least;
            fill.Share = most > least ? (now - least) / (most - least) : 0;
            if (now == this.value) return;
            this.value = now;
            ValueChanged?.Invoke(now);
        }
    }

    /// <summary>Once for each change, also for those that the game makes.</summary>
    public event Action<float>? ValueChanged;

    public Tween RunTo(float to, float seconds = 1)
    {
        float? from = null;
        return this.Tween(seconds, t => Value = (from ??= Value) + (to - from.Value) * t).With(Eases.SineOut);
    }

    protected override float Margin => 2;
    protected override object? Appearance => "groove";
    protected override void Resized() { base.Resized(); label.TextSize = MathF.Max(Theme.Current.Smallest, Actual.Y * 0.62f); }
    protected override void Paint(Pen pen, SKRect box) => pen.Plate(box, box.Height / 2, pen.Ink);

    /// <summary>The whole fill is drawn once; what is shown is its end, moved to where the value stands.</summary>
    private sealed class BarFill(SceneObject parent, Role role) : PaintedWidget(parent)
    {
        public Role Role { get => role; set => Show(ref role, value); }
        public float Share;

        protected override float Margin => 0;
        protected override object? Appearance => role;
        protected override void Paint(Pen pen, SKRect box) => pen.BarFill(box, 1, role);

        protected override SKRect? Part => Share <= 0 ? SKRect.Empty
            : Share >= 1 ? null
            : new SKRect(0, 0, MathF.Max(Actual.Y, Actual.X * Share) - Actual.Y / 2, Actual.Y);

        protected internal override void Draw(Brush brush)
        {
            if (Share <= 0) return;
            base.Draw(brush);
            if (Share >= 1) return;
            // The round end of the fill, taken from the far end of the picture.
            var end = MathF.Max(Actual.Y, Actual.X * Share);
            DrawPart(brush, new SKRect(Actual.X - Actual.Y / 2, 0, Actual.X, Actual.Y), end - Actual.X);
        }
    }
}
