using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A key of the match for mouse and keyboard: a small cap with the name of its key, and a word. It has the colour of its role, and fades while it can't be used.</summary>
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
        LayoutChanged();
    }

    /// <summary>An arrow says it, or the key beside it has the word for both.</summary>
    public bool IsWordless { get; init; }

    /// <summary>It can be used now, and has not been yet.</summary>
    public bool Glows { get; set; }

    protected override float Margin => 10;
    protected override object? Appearance => (base.Appearance, cap, isPad, size, IsWordless);
    protected override Vector2 Measure(float width) =>
        new Vector2(Side + cap.Width + (HasArrow ? CapToWord + Arrow : 0) + (IsWordless ? 0 : CapToWord + TextBlock.Lay(Text, Style.Tag).Width) + End, High) * size;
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
        Span<Vector2> rim = [new(-around, -around), new(Width + around, -around), new(Width + around, Height + around), new(-around, Height + around), new(-around, -around)];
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
        var x = Side;
        if (Sign == "lock") pen.Pin("lock", x + cap.Width / 2, middle, 46);
        else cap.Paint(pen, x, middle, State == ButtonState.Pressed);
        x += cap.Width + CapToWord;
        var letters = isQuiet ? SKColors.White : tone.On;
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

/// <summary>Says which keys do something that has no button of its own.</summary>
public sealed class KeyHint : PaintedWidget
{
    private const float High = 64, Gap = 6, Side = 10, CapToWord = 12, End = 20;

    private readonly KeyCap[] caps;
    private readonly string word;
    private bool isPad;
    private int? held;

    /// <summary>A mouse may hold them down as a finger does on the keyboard.</summary>
    public bool CanBeHeld { init => TakesInput = CatchesPointer = value; }

    /// <summary>The one that a mouse holds down now, counted from the left.</summary>
    public int? HeldCap => IsActive ? held : null;

    public KeyHint(SceneObject? parent, string word, params KeyCap[] caps) : base(parent, "hint " + word) => (this.word, this.caps, TakesInput) = (word, caps, false);

    public override string Caption => word;
    protected override float Margin => 10;
    protected override object? Appearance => (word, isPad, caps.Length, caps[0], held);
    protected override bool WantsPress => CatchesPointer;

    protected override void PointerPressed(Pointer pointer)
    {
        var (x, cap) = (FromCanvas(pointer.Position).X - Box.Min.X - Side, 0);
        while (cap < caps.Length - 1 && x > caps[cap].Width) x -= caps[cap++].Width + Gap;
        Show(ref held, cap);
        base.PointerPressed(pointer);
    }

    protected override void PointerReleased(Pointer pointer, bool clicked)
    {
        Show(ref held, null);
        base.PointerReleased(pointer, clicked);
    }

    protected override void ActiveChanged()
    {
        base.ActiveChanged();
        Show(ref held, null);
    }

    protected override Vector2 Measure(float width) => new(Side + caps.Sum(static cap => cap.Width + Gap) - Gap + CapToWord + TextBlock.Lay(word, Style.Tag).Width + End, High);

    protected override void Draw(Brush brush)
    {
        if (isPad != KeyCap.IsPad) Show(ref isPad, KeyCap.IsPad);
        base.Draw(brush);
    }

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Plate(box, 18, pen.Ink.WithAlpha(120));
        var x = Side;
        for (var i = 0; i < caps.Length; i++)
        {
            caps[i].Paint(pen, x, box.MidY, i == held);
            x += caps[i].Width + Gap;
        }
        pen.Text(word, x - Gap + CapToWord, box.MidY, Style.Tag, SKColors.White);
    }
}

/// <summary>The cap alone, on something that says by itself what it does.</summary>
public sealed class CapTag : PaintedWidget
{
    private const float High = 50;

    private readonly KeyCap cap;
    private bool isPad;

    public CapTag(SceneObject? parent, KeyCap cap) : base(parent, "cap") => (this.cap, TakesInput) = (cap, false);

    protected override object? Appearance => (cap, isPad);
    protected override Vector2 Measure(float width) => new(cap.Width, High);

    protected override void Draw(Brush brush)
    {
        if (isPad != KeyCap.IsPad) Show(ref isPad, KeyCap.IsPad);
        base.Draw(brush);
    }

    protected override void Paint(Pen pen, SKRect box) => cap.Paint(pen, box.Left, box.MidY);
}

/// <summary>What a key is called: on the keyboard, and on a gamepad for whoever has one in his hand, where there is one. "MOUSE" is drawn as one.</summary>
public readonly record struct KeyCap(string OnKeyboard, string OnPad)
{
    public const string Mouse = "MOUSE";

    private const float High = 46, Narrowest = 46;

    public static bool IsPad => Game.Current.Host.Gamepad.IsInHand;

    private string Name => IsPad ? OnPad : OnKeyboard;

    public float Width => Name.Length == 0 ? 0 : Name == Mouse ? 36 : MathF.Max(Narrowest, TextBlock.Lay(Name, Style.Tag).Width + 24);

    /// <param name="x">Its left edge.</param>
    public void Paint(Pen pen, float x, float middle, bool isPressed = false)
    {
        if (Name.Length == 0) return;
        if (Name == Mouse)
        {
            PaintMouse(pen, x, middle);
            return;
        }
        var face = pen.Slab(Pen.Box(x, middle - High / 2, Width, High), 12, pen.Theme[Role.Paper], 6, null, isPressed ? 5 : 0);
        pen.Text(Name, face.MidX, face.MidY, Style.Tag, pen.Ink, Align.Centre);
    }

    /// <summary>Its left button is the one that is meant.</summary>
    private static void PaintMouse(Pen pen, float x, float middle)
    {
        var box = Pen.Box(x + 1, middle - 23, 34, 46);
        pen.Plate(box, 17, pen.Theme[Role.Paper].Base);
        pen.Canvas.Save();
        pen.Canvas.ClipRect(Pen.Box(box.Left, box.Top, 17, 20));
        pen.Plate(box, 17, pen.Theme[Role.Sun].Base);
        pen.Canvas.Restore();
        using var line = Pen.Line(pen.Ink, 3);
        pen.Canvas.DrawLine(box.MidX, box.Top, box.MidX, box.Top + 20, line);
        pen.Canvas.DrawLine(box.Left, box.Top + 20, box.Right, box.Top + 20, line);
        pen.Ring(box, 17, pen.Ink, 3);
    }
}
