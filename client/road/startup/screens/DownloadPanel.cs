using Quorvale.Engine;

namespace Quorvale;

/// <summary>How much of the content is there; and a button to try again when it does not come.</summary>
public sealed class DownloadPanel : APanelController
{
    /// <summary>The share of a newcomer's first wait that is over when the game itself is there.</summary>
    private const float WayToCoach = 0.6f;

    /// <summary>What is over so soon is not told: the player reads on.</summary>
    private const float Glance = 4;

    private string news = "";
    private double came;
    private LoadingFoot foot = null!;
    private Widget retryPopup = null!;

    /// <summary>
    /// A step that is over at once, as a rule: the bar of the start just goes on to its end. A newcomer waits for his coach's ground right afterwards, and for
    /// him that is one wait.
    /// </summary>
    public void Announce(string text)
    {
        news = text;
        var end = TutorialV2Controller.Instance.IsCoachNext ? LoadingPanel.Behind = WayToCoach : 1;
        if (foot.Bar.Value < end) foot.Bar.RunTo(end, 0.4f);
    }

    public void UpdateProgression(string text, float share)
    {
        foot.Bar.CancelTweens();
        // This takes its time.
        foot.Words = news = text;
        foot.Bar.Value = share;
    }

    public void RetryPopupState(bool isShown) => retryPopup.SetActive(isShown);

    protected override void Build()
    {
        foot = new LoadingFoot(Root);
        retryPopup = new Widget(Root, "retry") { Place = Place.Fill() };
        new Veil(retryPopup);
        var popup = new PopupFrame(retryPopup, "NO CONNECTION", 960, 610);
        _ = PopupHead.With(popup, Role.Sun, "warning");
        new Label(popup, Constants.Errors.NetworkOfflinePopup, Style.Body) { Place = Place.Top(280, 800, 130), Wrap = true };
        new Button(popup, "RETRY", RestartDownload, Role.Primary) { Place = Place.Bottom(48) };
    }

    protected override void OnPropertiesSet()
    {
        RetryPopupState(false);
        came = Time.RealNow;
        if (UIFrame.Instance?.GetWindow<GameLoadingPanel>(nameof(GameLoadingPanel))?.Foot is not { } before) return;
        (foot.Bar.Value, foot.Words) = (before.Bar.Value, before.Words);
        before.SetActive(false);
    }

    protected override void OnUpdate()
    {
        if (news != "" && Time.RealNow - came > Glance) foot.Words = news;
    }

    private void RestartDownload()
    {
        RetryPopupState(false);
        _ = DownloadManager.Instance.DownloadInitialBundle(DataContainer.Instance.toursData.GetHighestUnlockedTour());
    }
}
