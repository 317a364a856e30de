using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>One hint: its words on a plate, and the arrow.</summary>
public sealed class VanishingPopupItem : PaintedWidget
{
    public const float Seconds = 4.5f;
    private const float Coming = 0.05f, Going = 0.92f, Tip = 26, Widest = 520, EdgeOfScreen = 24;

    private readonly VanishingPopupItemTypes itemTypes;
    private string text = "";
    private float? stopsAt;

    /// <summary>How far the plate stands aside, because the screen ends there. The arrow still points where it should.</summary>
    private float aside;
    private Vector2 aboutAt;

    /// <summary>What it points at, if that may go.</summary>
    public Widget? About { get; set; }

    /// <summary>The window to which that belongs: over another one, the strip may still be there.</summary>
    public IUIScreenController? Over { get; set; }

    /// <summary>Nothing lay over it when the hint came: as soon as something does, the hint goes.</summary>
    public bool IsAboutFree { get; set; }

    public VanishingPopupItem(SceneObject parent, VanishingPopupItemTypes kind) : base(parent, $"hint {kind}")
    {
        this.itemTypes = kind;
        Place = Place.BottomLeft().About(kind switch { VanishingPopupItemTypes.ArrowLeft => 0, VanishingPopupItemTypes.ArrowRight => 1, _ => 0.5f },
            kind switch { VanishingPopupItemTypes.ArrowDown => 0, VanishingPopupItemTypes.ArrowLeft or VanishingPopupItemTypes.ArrowRight => 0.5f, _ => 1 });
        TakesInput = false;
        SetActive(false);
    }

    public override string Caption => TextBlock.Plain(text);
    protected override float Margin => Tip + 8;
    protected override object? Appearance => (itemTypes, text, aside);
    protected override Vector2 Measure(float width) => new Vector2(Words.Width, Words.Height) + new Vector2(56, 36);

    private TextBlock Words => TextBlock.Lay(text, Letters) is { Width: <= Widest } line ? line : TextBlock.Lay(text, Letters, 0, Widest, 0, wrap: true);
    private Style Letters => itemTypes == VanishingPopupItemTypes.ArrowUpBig ? Style.Heading : Style.Label;

    public void ShowDescriptionText(string words, Vector2 at, float? stopsAt)
    {
        Show(ref text, words);
        this.stopsAt = stopsAt;
        SetActive(true);
        At = KeepOnScreen(at + Away);
        if (About is { } thing) aboutAt = thing.Middle;
        Begin();
    }

    /// <summary>From its first moment on, for as long as it takes to read it.</summary>
    public void Begin()
    {
        this.CancelTweens();
        var end = stopsAt ?? 1;
        this.Tween(0, end, Seconds * end, Animate).InRealTime().Then(() => { if (stopsAt == null) HidePopUp(); });
    }

    public void HidePopUp()
    {
        this.CancelTweens();
        SetActive(false);
        // It is there for the whole game, and what it pointed at may belong to a match that is over.
        About = null;
    }

    /// <summary>The plate stands off by the length of its arrow.</summary>
    private Vector2 Away => itemTypes switch
    {
        VanishingPopupItemTypes.ArrowDown => new(0, Tip), VanishingPopupItemTypes.ArrowLeft => new(Tip, 0),
        VanishingPopupItemTypes.ArrowRight => new(-Tip, 0), _ => new(0, -Tip),
    };

    public bool Meets(VanishingPopupItem other) => Meets(other.Centre, other.Measure(0));

    /// <param name="middle">Of something that may lie below its plate.</param>
    public bool Meets(Vector2 middle, Vector2 size)
    {
        var (apart, room) = (Vector2.Abs(Centre - middle), (Measure(0) + size) / 2);
        return ActiveSelf && apart.X < room.X && apart.Y < room.Y;
    }

    /// <summary>Of the plate, on the canvas.</summary>
    public Vector2 Centre => At + Measure(0) / 2 * itemTypes switch
    {
        VanishingPopupItemTypes.ArrowDown => Vector2.UnitY, VanishingPopupItemTypes.ArrowLeft => Vector2.UnitX,
        VanishingPopupItemTypes.ArrowRight => -Vector2.UnitX, _ => -Vector2.UnitY,
    };

    private Vector2 KeepOnScreen(Vector2 at)
    {
        if (itemTypes is VanishingPopupItemTypes.ArrowLeft or VanishingPopupItemTypes.ArrowRight) return at;
        var (half, room) = (Measure(0).X / 2 + EdgeOfScreen, Game.Service<Canvases>().Units.X);
        var kept = at with { X = Math.Clamp(at.X, half, room - half) };
        Show(ref aside, kept.X - at.X);
        return kept;
    }

    /// <summary>A scope goes where the mouse goes: what is said beside it goes along.</summary>
    public void Follow()
    {
        if (About is not { } thing || itemTypes is not (VanishingPopupItemTypes.ArrowLeft or VanishingPopupItemTypes.ArrowRight)) return;
        At += thing.Middle - aboutAt;
        aboutAt = thing.Middle;
    }

    private void Animate(float share)
    {
        Scale = share < Coming ? 0.6f + 0.4f * share / Coming : 1 + 0.02f * MathF.Sin(share * Seconds * 6);
        Opacity = share > Going ? (1 - share) / (1 - Going) : 1;
    }

    protected override void Paint(Pen pen, SKRect box)
    {
        var (middle, y) = (box.MidX, box.MidY);
        // Never off the plate itself.
        var x = Math.Clamp(middle - aside, box.Left + 34, box.Right - 34);
        using (var arrow = Pen.Shape(shape =>
        {
            var (tip, a, b) = itemTypes switch
            {
                VanishingPopupItemTypes.ArrowDown =>
                    (new SKPoint(x, box.Bottom + Tip), new SKPoint(x - 22, box.Bottom - 2), new SKPoint(x + 22, box.Bottom - 2)),
                VanishingPopupItemTypes.ArrowLeft => (new SKPoint(box.Left - Tip, y), new SKPoint(box.Left + 2, y - 20), new SKPoint(box.Left + 2, y + 20)),
                VanishingPopupItemTypes.ArrowRight => (new SKPoint(box.Right + Tip, y), new SKPoint(box.Right - 2, y - 20), new SKPoint(box.Right - 2, y + 20)),
                _ => (new SKPoint(x, box.Top - Tip), new SKPoint(x - 22, box.Top + 2), new SKPoint(x + 22, box.Top + 2)),
            };
            shape.MoveTo(tip);
            shape.LineTo(a);
            shape.LineTo(b);
            shape.Close();
        }))
        using (var paint = Pen.Fill(pen.Theme[Role.Sun].Base)) pen.Canvas.DrawPath(arrow, paint);
        pen.Plate(box, 20, pen.Theme[Role.Sun].Base);
        var words = Words;
        pen.Text(words, middle - words.Width / 2, y - words.Height / 2, Align.Centre, words.Width, pen.Ink);
    }
}
