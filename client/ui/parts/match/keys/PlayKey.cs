using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// A key of the match for mouse and keyboard: a small cap with the name of its key, and a word. It has the colour of
/// its role, and fades while it can't be used.
/// </summary>
public class PlayKey : RoundKey
{
    private const float High = 64, CapToWord = 12, Side = 10, End = 20;

    /// <summary>Of an arrow.</summary>
    private const float Arrow = 24;

    private readonly KeyCap cap;
    private readonly float size;
    private bool isPad;

    /// <param name="cap">What it is called on a keyboard, and on a gamepad.</param>
    public PlayKey(SceneObject? parent, string sign, string label, KeyCap cap, Action? clicked = null, float size = 1) : base(parent, sign, label, clicked)
    {
        (this.cap, this.size) = (cap, size);
        Add<Explains>(about => (about.Words, about.Arrow) = (() => IsKnown ? $"{Text} ({cap.Name})" : "", VanishingPopupItemTypes.ArrowDown));
        LayoutChanged();
    }

    /// <summary>An arrow says it, or the key beside it has the word for both.</summary>
    public bool IsWordless { get; init; }

    /// <summary>Whoever plays with it needs its sign alone; what it is called says the mouse that rests on it.</summary>
    public bool IsKnown { get; set => Show(ref field, value); }

    /// <summary>It can be used now, and has not been yet.</summary>
    public bool Glows { get; set; }

    protected override float Margin => 10;
    protected override object? Appearance => (base.Appearance, cap, isPad, size, IsWordless, IsKnown);
    protected override Vector2 Measure(float width) => IsKnown ? new Vector2(High)
        : new Vector2(Side + cap.Width + (HasArrow ? CapToWord + Arrow : 0)
            + (IsWordless ? 0 : CapToWord + TextBlock.Lay(Text, Style.Tag).Width) + End, High) * size;
    public override bool Covers(Vector2 point) => Vector2.Abs(FromCanvas(point) - Box.Middle) is var off && off.X <= Width / 2 + 6 && off.Y <= Height / 2 + 10;

    private bool HasArrow => Sign is "left" or "right";

    protected override void Draw(Brush brush)
    {
        if (isPad != KeyCap.IsPad) Show(ref isPad, KeyCap.IsPad);
        if (Glows && !IsLit && State != ButtonState.Disabled) DrawGlow(brush);
        base.Draw(brush);
    }

    private void DrawGlow(Brush brush)
    {
        const float around = 4;
        var beat = 0.5f + 0.5f * MathF.Sin((float)(Time.RealNow % 1000) * 3);
        Span<Vector2> rim = [new(-around, -around), new(Width + around, -around), new(Width + around, Height + around),
            new(-around, Height + around), new(-around, -around)];
        brush.Line(rim, 9, Theme.Current[Role.Sun].Light.WithAlpha((byte)(50 + 90 * beat)), round: true);
    }

    protected override void Paint(Pen pen, SKRect box)
    {
        var canvas = pen.Canvas;
        canvas.Save();
        if (State == ButtonState.Disabled)
        {
            using var faint = new SKPaint { Color = SKColors.White.WithAlpha(110) };
            canvas.SaveLayer(faint);
        }
        canvas.Scale(size);
        var (tone, isQuiet) = (pen.Theme[Role], Role == Role.Plain);
        var colour = isQuiet ? pen.Ink.WithAlpha((byte)(State == ButtonState.Hover ? 235 : 165)) : State == ButtonState.Hover ? tone.Light : tone.Base;
        var (wide, middle) = (box.Width / size, High / 2);
        pen.Plate(Pen.Box(0, 0, wide, High), 18, colour);
        if (!isQuiet) pen.Ring(Pen.Box(0, 0, wide, High), 18, pen.Ink, 4);
        var letters = isQuiet ? SKColors.White : tone.On;
        if (IsKnown)
        {
            if (!pen.Glyph(Sign, wide / 2, middle, Arrow * 1.2f, letters)) pen.Pin(Sign, wide / 2, middle, 50);
            if (State == ButtonState.Disabled) canvas.Restore();
            canvas.Restore();
            return;
        }
        var x = Side;
        if (Sign == "lock") pen.Pin("lock", x + cap.Width / 2, middle, 46);
        else cap.Paint(pen, x, middle, State == ButtonState.Pressed);
        x += cap.Width + CapToWord;
        if (HasArrow)
        {
            pen.Glyph(Sign, x + Arrow / 2, middle, Arrow, letters);
            x += Arrow + CapToWord;
        }
        if (!IsWordless) pen.Text(Text, x, middle, Style.Tag, letters);
        if (State == ButtonState.Disabled) canvas.Restore();
        canvas.Restore();
    }
}
