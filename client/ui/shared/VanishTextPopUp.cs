using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Which way the arrow of a hint points, from the hint to what it is about.</summary>
public enum VanishingPopupItemTypes { ArrowUp, ArrowDown, ArrowLeft, ArrowRight, ArrowUpBig }

/// <summary>Short hints with an arrow that point at a control or a score for a moment. Any touch that ends takes them away.</summary>
public sealed class VanishTextPopUp : Component
{
    private const int Order = 105;

    private readonly VanishingPopupItem[] vanishingPopupItems = new VanishingPopupItem[5];
    private Veil blackTintObject = null!;

    public static VanishTextPopUp Instance => Overlays.Get<VanishTextPopUp>(Order);

    /// <summary>A hint was shown, and nobody has dismissed it yet.</summary>
    public bool Active { get; private set; }

    /// <summary>As long as it is there, it hides what the hints are about.</summary>
    public SceneObject? CoveredBy { get; set; }

    /// <summary>Called once, when the hints are dismissed.</summary>
    public Action? onHidingAllPopup { get; set; }

    protected override void OnCreated()
    {
        blackTintObject = new Veil(Object) { Place = Place.Fill() };
        blackTintObject.SetActive(false);
        for (var i = 0; i < vanishingPopupItems.Length; i++) vanishingPopupItems[i] = new VanishingPopupItem(Object, (VanishingPopupItemTypes)i);
    }

    private static IUIScreenController? Window => UIFrame.Instance.OrNull()?.GetCurrentWindow();

    /// <summary>A pupil has his coach: he sees hints only when they are forced.</summary>
    /// <param name="about">What it points at: when that goes, the hint goes too.</param>
    public void ShowVanishTextPopUp(VanishingPopupItemTypes kind, string text, Vector2 at, bool aForceOnTutorial = false, Widget? about = null)
    {
        if (PhysicsSceneManager.Instance?.IsTutorial == true && !aForceOnTutorial) HideAllPopUp();
        else ShowPopUp(kind, text, at, about: about);
    }

    /// <param name="at">Where the arrow's tip is, on the canvas.</param>
    /// <param name="stopsAt">The share of its time at which the hint freezes, to stay until it is dismissed.</param>
    public void ShowPopUp(VanishingPopupItemTypes kind, string text, Vector2 at, float? stopsAt = null, Widget? about = null)
    {
        ToggleBlackTint(false);
        var hint = vanishingPopupItems[(int)kind];
        (hint.About, hint.Over) = (about, about == null ? null : Window);
        hint.ShowDescriptionText(text, at, stopsAt is { } share ? Math.Clamp(share, 0, 1) : null);
        // Nobody could read either of them.
        foreach (var other in vanishingPopupItems)
            if (other != hint && other.Meets(hint)) other.HidePopUp();
        Active = true;
    }

    public void HideAllPopUp()
    {
        foreach (var item in vanishingPopupItems) item.HidePopUp();
        Active = false;
        var then = onHidingAllPopup;
        onHidingAllPopup = null;
        then?.Invoke();
    }

    public void HidePopUp(VanishingPopupItemTypes kind) => vanishingPopupItems[(int)kind].HidePopUp();
    public void ToggleBlackTint(bool show) => blackTintObject.SetActive(show);

    protected override void OnUpdate()
    {
        // Whatever holds a match covers it, and what the hints are about; so does the ball that rolls over the picture.
        ((Canvas)Object).Opacity = Time.IsHeld || CoveredBy.OrNull() != null || PhysicsSceneManager.Instance is { IsAsked: true } ? 0 : 1;
        foreach (var hint in vanishingPopupItems)
            if (hint.About is { } thing && (thing.IsDestroyed || !thing.IsActive || !ReferenceEquals(hint.Over, Window))) hint.HidePopUp();
        if (Active && Game.Current.Host.Touches.Exists(static touch => touch.Id == 0 && touch.Phase == TouchPhase.Ended)) HideAllPopUp();
    }
}

/// <summary>One hint: its words on a plate, and the arrow.</summary>
public sealed class VanishingPopupItem : PaintedWidget
{
    private const float Seconds = 4.5f, Coming = 0.05f, Going = 0.92f, Tip = 26, Widest = 520, EdgeOfScreen = 24;

    private readonly VanishingPopupItemTypes itemTypes;
    private string text = "";

    /// <summary>How far the plate stands aside, because the screen ends there. The arrow still points where it should.</summary>
    private float aside;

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
        this.CancelTweens();
        Show(ref text, words);
        SetActive(true);
        At = KeepOnScreen(at + Away);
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

    public bool Meets(VanishingPopupItem other)
    {
        var (apart, room) = (Vector2.Abs(Centre - other.Centre), (Measure(0) + other.Measure(0)) / 2);
        return ActiveSelf && apart.X < room.X && apart.Y < room.Y;
    }

    private Vector2 Centre => At + Measure(0) / 2 * itemTypes switch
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

    /// <summary>What it points at, if that may go.</summary>
    public Widget? About { get; set; }

    /// <summary>The window to which that belongs: over another one, the strip may still be there.</summary>
    public IUIScreenController? Over { get; set; }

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
                VanishingPopupItemTypes.ArrowDown => (new SKPoint(x, box.Bottom + Tip), new SKPoint(x - 22, box.Bottom - 2), new SKPoint(x + 22, box.Bottom - 2)),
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
