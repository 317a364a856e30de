/*
 * Builds the widget tree of a frame and runs its load cover. Build makes the full-size layers and
 * must run before Initialize, which searches the tree for the window and panel layers added here.
 * ShowLoadScreen and HideLoadScreen share one tween and set the opacity through Cover, so a later
 * call replaces the fade of an earlier one.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class UIFrame
{
    private Tween? coverTween;
    private WaitingRoom? loadingGroup;
    private Widget loadingImage = null!;
    private MownWipe glitchEffect = null!;

    public Widget ManualBlocker { get; private set; } = null!;
    public Widget VfxOnTouch { get; private set; } = null!;
    public Widget? HapticWindow { get; private set; }

    public static UIFrame Create()
    {
        var canvas = new Canvas("UIFrame", order: 10);
        return canvas.Add<UIFrame>();
    }

    private void Build()
    {
        var windows = Layer(Object, "Windows");
        // Strips and tiles lie over their window, and under a popup like the window itself.
        var strips = Layer(windows, nameof(PanelPriority.None));
        var popups = Layer(windows, "Popups");
        // Why a match stands still lies over all panels too.
        var extras = Layer(Object, "Extras");
        windows.Add<WindowUILayer>(layer =>
        {
            layer.priorityParaLayer = popups.Add<WindowParaLayer>(each =>
            {
                each.darkenBgObject = new Veil(popups);
                each.darkenBgObject.SetActive(false);
            });
            layer.extraParaLayer = extras.Add<WindowParaLayer>();
            // KeepSubLayersAbove moves these to the front in turn, so the last one, popups, ends
            // above the strips and the plain windows.
            layer.Above = [strips, popups];
        });
        var panels = Layer(Object, "Panels");
        panels.Add<PanelUILayer>(layer =>
        {
            // Panels of priority None go to the strips inside the window layer, where popups cover
            // them; the other priorities get layers of their own, made in ascending enum order.
            foreach (var priority in Enum.GetValues<PanelPriority>())
                layer.ParaLayerLookup[priority] = priority == PanelPriority.None ? strips : Layer(panels, priority.ToString());
        });
        // Extras was made before the panels and has to be lifted over them; the covers created
        // below still come above it.
        extras.MoveToFront();
        loadingImage = Layer(Object, "Load cover");
        loadingImage.SetActive(false);
        glitchEffect = new MownWipe(Object);
        ManualBlocker = Layer(Object, "Manual blocker");
        ManualBlocker.CatchesPointer = true;
        ManualBlocker.SetActive(false);
        VfxOnTouch = Layer(Object, "Touch effect");
        VfxOnTouch.Add<TouchVFX>();
        VfxOnTouch.SetActive(false);
        Overlays.Get<EscapeKey>(Overlays.Keys);
        Overlays.Get<MenuKeys>(Overlays.Keys);
    }

    /// <summary>For developers: F8 in the lobby.</summary>
    public void OpenHapticWindow(bool on)
    {
        if (HapticWindow is null && on) (HapticWindow = Layer(Object, "Haptics test")).Add<HapticsTestController>();
        HapticWindow?.SetActive(on);
    }

    /// <summary>Hides the screen while content is prepared.</summary>
    public void ShowLoadScreen(bool aWithFadeoutEffect)
    {
        Log.Info("SHOWWW");
        // Stops a running reveal, which would otherwise go on lowering the opacity of the new
        // cover.
        coverTween?.Cancel();
        loadingGroup ??= new WaitingRoom(loadingImage);
        if (!aWithFadeoutEffect) { Cover(1); return; }
        coverTween = this.Tween(0.01f, Cover).InRealTime();
    }

    /// <summary>Shows it again; a cover that was asked for meanwhile stays.</summary>
    public void HideLoadScreen(bool aWithFadeoutEffect)
    {
        Log.Info("HIDEE");
        coverTween?.Cancel();
        // A cover that is not up yet is dropped at once, since there is nothing to fade.
        if (!aWithFadeoutEffect || !loadingImage.ActiveSelf) { Cover(0); return; }
        glitchEffect.Play();
        // Starts 0.1 s later and turns the progress round: at t = 0.25 the opacity is 0.75, and at
        // t = 1 Cover gets 0 and switches the image off.
        coverTween = this.Tween(0.5f, t => Cover(1 - t)).After(0.1f).InRealTime();
    }

    /// <summary>Touches reach what lies behind when nothing of the cover is left.</summary>
    private void Cover(float opacity)
    {
        loadingImage.Opacity = opacity;
        loadingImage.SetActive(opacity > 0);
    }

    private static Widget Layer(SceneObject parent, string name) => new(parent, name) { Place = Place.Fill() };
}
