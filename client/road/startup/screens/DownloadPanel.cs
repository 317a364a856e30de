using Quorvale.Engine;

namespace Quorvale;

/// <summary>How much of the content is there; and a button to try again when it does not come.</summary>
public sealed class DownloadPanel : APanelController
{
    /// <summary>The share of a newcomer's first wait that is over when the game itself is there.</summary>
    private const float WayToCoach = 0.6f;

    private Bar bar = null!;
    private Widget retryPopup = null!;

    /// <summary>
    /// A step that is over at once, as a rule: the bar of the start just goes on to its end. A newcomer waits for his coach's ground right afterwards, and for
    /// him that is one wait.
    /// </summary>
    public void Announce(string text)
    {
        bar.Text = text;
        var end = TutorialV2Controller.Instance.IsCoachNext ? LoadingPanel.Behind = WayToCoach : 1;
        if (bar.Value < end) bar.RunTo(end, 0.4f);
    }

    public void UpdateProgression(string text, float share)
    {
        bar.CancelTweens();
        bar.Text = text;
        bar.Value = share;
    }

    public void RetryPopupState(bool isShown) => retryPopup.SetActive(isShown);

    protected override void Build()
    {
        bar = new Bar(Root) { Place = WaitingRoom.Foot };
        retryPopup = new Widget(Root, "retry") { Place = Place.Fill() };
        new Veil(retryPopup);
        var popup = new PopupFrame(retryPopup, "NO CONNECTION", 960, 440);
        new Label(popup, Constants.Errors.NetworkOfflinePopup, Style.Body) { Place = Place.Top(104, 800, 130), Wrap = true };
        new Button(popup, "RETRY", RestartDownload, Role.Primary) { Place = Place.Bottom(48) };
    }

    protected override void OnPropertiesSet()
    {
        RetryPopupState(false);
        bar.Value = UIFrame.Instance?.GetWindow<GameLoadingPanel>(nameof(GameLoadingPanel))?.Share ?? 0;
    }

    private void RestartDownload()
    {
        RetryPopupState(false);
        _ = DownloadManager.Instance.DownloadInitialBundle(DataContainer.Instance.toursData.GetHighestUnlockedTour());
    }
}
