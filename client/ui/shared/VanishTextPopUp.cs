using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Which way the arrow of a hint points, from the hint to what it is about.</summary>
public enum VanishingPopupItemTypes { ArrowUp, ArrowDown, ArrowLeft, ArrowRight, ArrowUpBig }

/// <summary>Short hints with an arrow that point at a control or a score for a moment. Any touch that ends takes them away.</summary>
public sealed class VanishTextPopUp : Component
{
    private const int Order = 105;

    private readonly VanishingPopupItem[] vanishingPopupItems = new VanishingPopupItem[5];
    private Veil blackTintObject = null!;
    private bool isHidden;

    public static VanishTextPopUp Instance => Overlays.Get<VanishTextPopUp>(Order);

    /// <summary>A hint was shown, and nobody has dismissed it yet.</summary>
    public bool Active { get; private set; }

    /// <summary>Called once, when the hints are dismissed.</summary>
    public Action? onHidingAllPopup { get; set; }

    /// <summary>A hint stands there to be read.</summary>
    public bool IsSaying => Array.Exists(vanishingPopupItems, static hint => hint.ActiveSelf);

    // Both are asked in every picture: a predicate would take memory each time.

    /// <summary>A hint about this stands there to be read.</summary>
    public bool IsTelling(Widget about)
    {
        foreach (var hint in vanishingPopupItems)
            if (hint.ActiveSelf && ReferenceEquals(hint.About, about)) return true;
        return false;
    }

    /// <summary>What a hint says lies over this.</summary>
    public bool Covers(Widget what)
    {
        foreach (var hint in vanishingPopupItems)
            if (hint.Meets(what.Middle, new Vector2(what.Width, what.Height))) return true;
        return false;
    }

    /// <summary>As long as it is there, it hides what the hints are about.</summary>
    public SceneObject? CoveredBy { private get; set; }

    public bool IsCovered => CoveredBy.OrNull() != null;

    protected override void OnCreated()
    {
        blackTintObject = new Veil(Object) { Place = Place.Fill() };
        blackTintObject.SetActive(false);
        for (var i = 0; i < vanishingPopupItems.Length; i++) vanishingPopupItems[i] = new VanishingPopupItem(Object, (VanishingPopupItemTypes)i);
    }

    /// <summary>Nothing lies over it.</summary>
    private static bool IsFree(Widget what) => ReferenceEquals(Game.Service<Canvases>().WidgetAt(what.Middle), what);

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
        (hint.About, hint.Over, hint.IsAboutFree) = (about, about == null ? null : Window, about != null && IsFree(about));
        hint.ShowDescriptionText(text, at, stopsAt is { } share ? Math.Clamp(share, 0, 1) : null);
        // Nobody could read either of them.
        foreach (var other in vanishingPopupItems)
            if (other != hint && other.Meets(hint)) other.HidePopUp();
        if (isHidden) hint.CancelTweens();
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
        var (wasHidden, isHidden) = (this.isHidden, Time.IsHeld || IsCovered || PhysicsSceneManager.Instance is { IsAsked: true } or { IsFieldBeingSet: true });
        this.isHidden = isHidden;
        ((Canvas)Object).Opacity = isHidden ? 0 : 1;
        // Nobody has read anything yet: the time to do so begins when it can be seen again.
        if (wasHidden != isHidden)
            foreach (var hint in vanishingPopupItems)
                if (isHidden) hint.CancelTweens();
                else if (hint.ActiveSelf) hint.Begin();
        foreach (var hint in vanishingPopupItems)
            if (hint.About is { } thing && (thing.IsDestroyed || !thing.IsActive || !ReferenceEquals(hint.Over, Window)
                || !isHidden && hint.IsAboutFree && !IsFree(thing)))
                hint.HidePopUp();
            else hint.Follow();
        if (Active && !wasHidden && Game.Current.Host.Touches.Exists(static touch => touch.Id == 0 && touch.Phase == TouchPhase.Ended)) HideAllPopUp();
    }
}
