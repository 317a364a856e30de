using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// Every screen without a mouse: the arrows turn pages, or lead a ring from one thing to the next, also to those that a list has still to show, Tab leads it
/// line by line, and Enter or Space presses what is ringed. Before the first step Enter presses what the coach points at, or the yellow button, or else the
/// only green one, or goes on where a tap anywhere would, or closes what can only be read.
/// </summary>
public sealed class MenuKeys : Component
{
    /// <summary>A thing that stands aside of the way counts as so much farther.</summary>
    private const float Aside = 2.5f, Step = 12;

    /// <summary>Square units: what is larger is the ground on which things lie.</summary>
    private const float LargestThing = 900 * 900;

    private const double SecondsToSeePrice = 2;

    /// <summary>Where the ring was when something came over it or another window opened, the last one at the end.</summary>
    private readonly List<(Widget Widget, IWindowController? Window)> left = [];

    private Ring ring = null!;
    private double pressedAt = -SecondsToSeePrice;
    private bool hasComeBack;
    private IWindowController? window;

    /// <summary>What the ring surrounds.</summary>
    public Widget? Chosen { get; private set; }

    /// <summary>His last press was one of a key, not of the mouse: he batted with Space, or came here by Enter.</summary>
    public bool ArePlayedWith { get; set; }

    /// <summary>While a ball is played, arrows and Space have other things to do. Whoever takes them gives them back when he goes.</summary>
    public IPlayedWithKeys? Play { get; set; }

    private static Canvases Canvases => Game.Service<Canvases>();

    /// <summary>Nobody buys by a key that he has not led there.</summary>
    private static Widget? OnlyGift =>
        Reachable().OfType<Button>().Where(static each => each.Role == Role.Gain).Take(2)
        .ToArray() is [var only] && !only.Text.Contains("{gem}") && !only.Text.Contains("{coin}") ? only : null;

    /// <summary>What his coach points at.</summary>
    private static Widget? Lit => Game.All<Spotlight>().FirstOrDefault(static each => each.IsActive)?.Lit is { IsDestroyed: false } lit
        && Canvases.WidgetAt(lit.Middle) is { IsClickable: true } touched && IsBelow(touched, lit) ? touched : null;

    private static Widget? OnlyCross => Reachable().Take(2).ToArray() is [KeyButton { Sign: "x" } only] ? only : null;

    /// <summary>What lies under the whole screen and waits for a tap.</summary>
    private static Widget? Ground =>
        Canvases.WidgetAt(Canvases.Units / 2) is { IsClickable: true } widget && widget.Width * widget.Height >= LargestThing ? widget : null;

    protected override void OnCreated()
    {
        ring = new Ring(Object);
        Game.Current.Host.Gamepad.KeysOf = button => Play is { TakesKeys: true } play ? play.OnPad(button) : PadKeys.InMenus(button);
        Canvases.Pointers.PressedAnywhere += Forget;
    }

    protected override void OnDestroyed() => Canvases.Pointers.PressedAnywhere -= Forget;

    protected override void OnUpdate()
    {
        var front = UIFrame.Instance?.GetCurrentWindow();
        // Gone, or something has come over it. What stands above all windows is still there in the next one.
        if (Chosen is { } lost && (lost.IsDestroyed || !lost.IsActive || !ReferenceEquals(front, window) || !IsInFront(lost)))
        {
            Choose(null);
            left.Remove((lost, window));
            left.Add((lost, window));
        }
        window = front;
        if (Chosen == null && left.Count > 0 && Play is not { TakesKeys: true }) ComeBack();
        ring.Surround(Chosen);
        var keys = Game.Current.Host.KeysPressed;
        if (keys.Count == 0 || Canvases.Pointers is not { Focus: null, KeysAreDone: false, IsLocked: false }) return;
        if (keys.Contains(Key.Enter) || (keys.Contains(Key.Space) && (Chosen ?? Ground) != null && Play is not { TakesKeys: true })) Press();
        else if (keys.Contains(Key.Tab)) GoOn(Game.Current.Host.KeysHeld.Contains(Key.Shift) ? -1 : 1);
        else if (Play is not { TakesKeys: true })
            foreach (var (key, way) in new[] { (Key.Left, -Vector2.UnitX), (Key.Right, Vector2.UnitX), (Key.Up, Vector2.UnitY), (Key.Down, -Vector2.UnitY) })
                if (keys.Contains(key) && !(way.Y == 0 && UIFrame.Instance?.GetCurrentWindow() is IUsesArrows window && MayTurn(window)))
                {
                    if (Chosen == null && PageKey(way) is { } page) Press(page);
                    else Go(way);
                }
    }

    /// <summary>Unless something has come over it, or the ring is out: then the arrows lead that.</summary>
    public static bool MayTurn(IUsesArrows window) => Overlays.Get<MenuKeys>(Overlays.Keys).Chosen == null
        && (Canvases.WidgetAt(Canvases.Units / 2) is not { } front
            || front is not Veil && front.GetAbove<PopupFrame>() == null && ReferenceEquals(front.GetAbove<IUsesArrows>(), window));

    /// <summary>Something goes away by being pressed: where the ring surrounded it, it surrounds its neighbour now.</summary>
    public void LeadOn(Widget from, Widget? to)
    {
        if (Chosen == from) Choose(to);
    }

    /// <summary>Whoever goes by mouse needs no ring, neither here nor where he comes back to.</summary>
    private void Forget(Vector2 point)
    {
        ArePlayedWith = false;
        left.Clear();
        Choose(null);
    }

    /// <summary>Out of a window one comes to where one went into it.</summary>
    private void ComeBack()
    {
        for (var i = left.Count - 1; i >= 0; i--)
        {
            var (widget, from) = left[i];
            if (widget.IsDestroyed) left.RemoveAt(i);
            if (!ReferenceEquals(from, window) || widget is not { IsDestroyed: false, IsActive: true, IsClickable: true }
                or Pressable { IsEnabled: false } || !IsInFront(widget))
                continue;
            // The windows that lay above it have been left for good.
            left.RemoveRange(i, left.Count - i);
            Choose(widget);
            hasComeBack = true;
            return;
        }
    }

    private void Choose(Widget? widget)
    {
        hasComeBack = false;
        if (widget != null && widget != Chosen) SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.Selection);
        if (widget != Chosen)
        {
            (Chosen.OrNull() as TouchedPicture)?.Regarded(false);
            (widget as TouchedPicture)?.Regarded(true);
        }
        Chosen = widget;
        if (widget != null && !IsInView(widget)) ListOf(widget)!.ScrollTo(widget, 0.15f).InRealTime();
    }

    /// <summary>What turns the pages, where there is nothing else to turn.</summary>
    private static Widget? PageKey(Vector2 way) =>
        way.X != 0 && Reachable().Where(each => each is KeyButton { Sign: var sign } && sign == (way.X < 0 ? "left" : "right"))
        .Take(2).ToArray() is [var only] ? only : null;

    private void Press()
    {
        ArePlayedWith = true;
        if ((Chosen ?? Lit ?? Reachable().LastOrDefault(static each => each is Button { Role: Role.Primary }) ?? OnlyGift
            ?? Ground ?? OnlyCross) is not { } widget)
            return;
        // Who presses his way through his rewards has not seen yet that the last press costs something.
        var isInHaste = Time.RealNow - pressedAt < SecondsToSeePrice && (Chosen == null || hasComeBack);
        if (isInHaste && widget is Button { Text: var text } && (text.Contains("{coin}") || text.Contains("{gem}"))) return;
        pressedAt = Time.RealNow;
        Press(widget);
    }

    private static void Press(Widget widget)
    {
        ClickSounds.Play(widget);
        widget.Click();
    }

    /// <summary>Nobody comes to a screen to leave it: the way out is the last thing to which keys lead.</summary>
    private static bool IsWayOut(Widget widget) => widget is KeyButton { Sign: "exit" or "back" or "x" } or Button { Name: "quit" };

    /// <summary>The purse stays in sight above a popup: whoever has opened that wants something there.</summary>
    private static bool IsInPopup(Widget widget) => widget.GetAbove<PopupFrame>() != null;

    /// <summary>As one reads: line by line.</summary>
    private void GoOn(int by)
    {
        var all = Reachable().Select(static each => (Widget: each, At: PlaceOf(each))).OrderBy(static each => IsWayOut(each.Widget))
            .ThenByDescending(static each => IsInPopup(each.Widget)).ThenByDescending(static each => MathF.Round(each.At.Y / 60))
            .ThenBy(static each => each.At.X).Select(static each => each.Widget).ToList();
        if (all.Count > 0) Choose(all[((Chosen == null ? by > 0 ? -1 : 0 : all.IndexOf(Chosen)) + by + all.Count) % all.Count]);
    }

    private void Go(Vector2 way)
    {
        if (Chosen is Slider slider && way.X != 0)
        {
            slider.Value += way.X * MathF.Max(slider.Step, (slider.Most - slider.Least) / 20);
            return;
        }
        if (Chosen is not { } from)
        {
            var all = Reachable().ToList();
            // On a shelf or a list he begins where he looks.
            if (all.Exists(IsInView)) all.RemoveAll(static each => !IsInView(each));
            Choose(Lit ?? all.LastOrDefault(static each => each is Button { Role: Role.Primary })
                ?? all.Find(static each => !IsWayOut(each) && IsInPopup(each)) ?? all.Find(static each => !IsWayOut(each)) ?? all.FirstOrDefault());
            return;
        }
        var ahead = Reachable().Where(each => each != from && Vector2.Dot(each.Middle - from.Middle, way) > Step).ToList();
        // Aside one stays on the line, however far it is to the next thing.
        var onLine = way.X == 0 ? [] : ahead.FindAll(each => MathF.Abs(each.Middle.Y - from.Middle.Y) < (each.Height + from.Height) / 2);
        Choose((onLine.Count > 0 ? onLine : ahead).MinBy(Distance) ?? from);

        float Distance(Widget to)
        {
            var off = to.Middle - from.Middle;
            // What sets a line stands at its end: from above and below one comes to the line.
            if (way.Y != 0 && to.GetAbove<SettingItems>() is { } line && MathF.Abs(off.X) < line.Width) off.X *= 0.02f;
            var along = Vector2.Dot(off, way);
            return along + Aside * (off - along * way).Length();
        }
    }

    /// <summary>What a mouse could press now, or could after it has scrolled.</summary>
    private static IEnumerable<Widget> Reachable() => Game.All<Widget>()
        .Where(static each => each is { IsClickable: true } and not IEcho && each.Width * each.Height < LargestThing
        && each is not Pressable { IsEnabled: false } && IsInFront(each));

    private static bool IsInFront(Widget widget)
    {
        // Nothing covers what lies beyond the edge of the screen.
        if (Vector2.Clamp(widget.Middle, default, Canvases.Units) == widget.Middle && ReferenceEquals(Canvases.WidgetAt(widget.Middle), widget)) return true;
        return !IsInView(widget) && ListOf(widget) is { } list && IsBelow(Canvases.WidgetAt(list.Middle), list);
    }

    /// <summary>No list has to scroll to it.</summary>
    private static bool IsInView(Widget widget) => ListOf(widget) is not { } list || list.Covers(widget.Middle);

    /// <summary>As if its list stood at its beginning: whoever goes on while it scrolls misses nothing.</summary>
    private static Vector2 PlaceOf(Widget widget) => ListOf(widget) is { Content: { } content } ? widget.Middle - content.At : widget.Middle;

    private static ScrollView? ListOf(Widget widget)
    {
        var parent = widget.Parent;
        while (parent is not (null or ScrollView)) parent = parent.Parent;
        return parent as ScrollView;
    }

    private static bool IsBelow(SceneObject? what, SceneObject parent)
    {
        while (what != null && !ReferenceEquals(what, parent)) what = what.Parent;
        return what != null;
    }

    /// <summary>Lies round what Enter would press.</summary>
    private sealed class Ring : PaintedWidget
    {
        public Ring(SceneObject parent) : base(parent, "ring") => (Place, TakesInput) = (Place.BottomLeft().About(0.5f, 0.5f), false);

        public void Surround(Widget? widget)
        {
            SetActive(widget != null);
            if (widget == null) return;
            // What hangs from its lower edge is to be read, too.
            var below = widget is LegendCard card ? card.FlagBelow : 0;
            var (low, high) = (widget.ToCanvas(widget.Box.Min - new Vector2(0, below)), widget.ToCanvas(widget.Box.Max));
            (At, Size) = ((low + high) / 2, Vector2.Abs(high - low));
        }

        protected override float Margin => 24;
        protected override object? Appearance => (Width, Height);

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Ring(Pen.Grow(box, 8), pen.Theme.Radius.M, pen.Ink, 15);
            pen.Ring(Pen.Grow(box, 8), pen.Theme.Radius.M, pen.Theme[Role.Sun].Light, 8);
        }
    }
}

/// <summary>Something that is played with the same keys that lead through menus.</summary>
public interface IPlayedWithKeys
{
    bool TakesKeys { get; }

    /// <summary>What a gamepad's button is meanwhile.</summary>
    Key[] OnPad(PadButton button);
}

/// <summary>Does what something beside it does: keys lead to that alone.</summary>
public interface IEcho;

/// <summary>A window whose own pages turn with the left and the right arrow, until the ring is out.</summary>
public interface IUsesArrows;
