using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// Arrow keys lead a ring from button to button, also to those that a list has still to show; Enter or Space presses the one that is ringed.
/// In a match the keys belong to the match.
/// </summary>
public sealed class ArrowKeys : Component
{
    private const float ScrollTime = 0.3f, Sideways = 2.2f;
    private static readonly (Key Key, Vector2 Way)[] Ways = [(Key.Left, -Vector2.UnitX), (Key.Right, Vector2.UnitX), (Key.Up, Vector2.UnitY), (Key.Down, -Vector2.UnitY)];

    private Ring ring = null!;
    private Pressable? at;
    private Vector2 from;
    private double since, lastTouch;

    private Widget Canvas => (Widget)Object;
    private static Canvases Canvases => Game.Service<Canvases>();

    protected override void OnCreated()
    {
        ring = new Ring(Object);
        ring.SetActive(false);
    }

    protected override void OnUpdate()
    {
        var keys = Game.Current.Host.KeysPressed;
        if (keys.Count > 0 && Canvases.Pointers is { Focus: null, IsLocked: false } && ScreenController.Instance.mCurrentUIFrameFor != UIController.UIFor.eInSideGamePlay) Follow(keys);
        Show();
    }

    private void Follow(IReadOnlyCollection<Key> keys)
    {
        if (at != null && ring.IsActive && (keys.Contains(Key.Enter) || keys.Contains(Key.Space)))
        {
            at.Click();
            return;
        }
        foreach (var (key, way) in Ways)
            if (keys.Contains(key) && !(way.Y == 0 && UIFrame.Instance?.GetCurrentWindow() is IUsesArrows)) Go(way);
    }

    private void Go(Vector2 way)
    {
        var all = Game.All<Pressable>().Where(static each => each.IsEnabled && (IsSeen(each) || CanBeShown(each))).ToArray();
        var next = ring.IsActive ? all.Where(each => each != at && Vector2.Dot(each.Middle - from, way) > 8).MinBy(each => Far(each.Middle - from, way))
            : all.Where(IsSeen).MinBy(each => (each is Button { Role: Role.Primary } ? 0 : 1, Vector2.Distance(each.Middle, Canvas.Middle)));
        if (next == null) return;
        if (!IsSeen(next)) next.Parent!.GetAbove<ScrollView>()!.ScrollTo(next, ScrollTime);
        (at, since, lastTouch) = (next, Time.RealNow, Canvases.Pointers.LastTouch);
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.Selection);
    }

    private static float Far(Vector2 to, Vector2 way) => Vector2.Dot(to, way) + Sideways * MathF.Abs(way.X * to.Y - way.Y * to.X);

    private static bool IsSeen(Pressable each) => ReferenceEquals(Canvases.WidgetAt(each.Middle), each);

    /// <summary>It lies beyond the edge of a list that the player sees.</summary>
    private static bool CanBeShown(Pressable each) => each.Parent?.GetAbove<ScrollView>() is { } list && !list.Covers(each.Middle) && Canvases.WidgetAt(list.Middle) is { } top && top.GetAbove<ScrollView>() == list;

    /// <summary>The ring stays on its button until that goes, is covered, or somebody takes the mouse.</summary>
    private void Show()
    {
        var isShown = at is { IsDestroyed: false, IsActive: true } && Canvases.Pointers.LastTouch == lastTouch && (IsSeen(at) || Time.RealNow < since + ScrollTime + 0.1f);
        ring.SetActive(isShown);
        if (!isShown) return;
        from = at!.Middle;
        ring.At = Canvas.FromCanvas(from) - Canvas.Box.Middle;
        ring.Size = new Vector2(at.Width, at.Height) * at.Scale;
    }

    private sealed class Ring : PaintedWidget
    {
        public Ring(SceneObject parent) : base(parent, "ring") => Place = Place.Centre();

        protected override float Margin => 24;
        protected override object? Appearance => (Width, Height);
        protected override void Paint(Pen pen, SKRect box) => pen.Ring(Pen.Grow(box, 8), pen.Theme.Radius.M, pen.Theme[Quorvale.Engine.Role.Sun].Light, 8);
    }
}

/// <summary>A window whose own pages turn with the left and the right arrow.</summary>
public interface IUsesArrows;
