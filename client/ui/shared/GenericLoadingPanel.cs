using Quorvale.Engine;

namespace Quorvale;

/// <summary>The dimmed cover that screens raise while the backend works. One hide undoes any number of shows.</summary>
public sealed class GenericLoadingPanel : Component
{
    private const float Dim = 161f / 255, Patience = 4, Fade = 0.15f;

    /// <summary>Most answers are here before that: nothing flickers for them.</summary>
    private const float Glance = 0.2f;

    private Veil loadingImage = null!;
    private Widget cover = null!;
    private Tween? showLoading;

    public static GenericLoadingPanel Instance => Overlays.Get<GenericLoadingPanel>(Overlays.Loading);

    public bool IsShown => loadingImage.CatchesPointer;

    protected override void OnCreated()
    {
        cover = new Widget(Object, "wait") { Place = Place.Fill(), Opacity = 0 };
        loadingImage = new Veil(cover) { CatchesPointer = false };
        new Spinner(cover);
        cover.SetActive(false);
    }

    public void ShowLoading() => MakeVisible();
    public void MakeVisible() => ShowLoadingWithOpacity(Dim);

    public void ShowLoadingWithOpacity(float opacity)
    {
        loadingImage.CatchesPointer = true;
        loadingImage.Strength = opacity;
        cover.SetActive(true);
        cover.CancelTweens();
        // Who sees by a bar how far it is needs no second sign.
        if (UIFrame.Instance.OrNull()?.GetCurrentWindow()?.ScreenId != nameof(UIController.UIWindowName.GameLoadingPanel))
            cover.FadeTo(1, Fade).After(Glance).InRealTime();
    }

    public void HideLoading()
    {
        showLoading?.Cancel();
        loadingImage.CatchesPointer = false;
        cover.CancelTweens();
        cover.FadeTo(0, Fade).InRealTime().Then(() => cover.SetActive(false));
    }

    /// <summary>Covers the screen when the answer takes longer than 4 s; hiding takes it back.</summary>
    public void ShowDelayedLoading()
    {
        showLoading?.Cancel();
        showLoading = this.After(Patience, MakeVisible);
    }
}
