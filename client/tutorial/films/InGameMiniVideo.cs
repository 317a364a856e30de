using Quorvale.Engine;

namespace Quorvale;

/// <summary>A film that helps after several failures: large in the middle, until it was seen twice or is closed. Then a key brings it back.</summary>
public sealed class InGameMiniVideo : Widget
{
    private const int mVideoLoopCounterMaxLimit = 2;

    private readonly Func<SceneObject, LittleFilm> make;
    private readonly Action mTriggerOnShow, mTriggerOnHide;
    private readonly RoundKey help;
    private Widget? stage;
    private LittleFilm? film;
    private LoadingProgression? loadingPanel;

    /// <summary>So often he had seen it whole before he asked for it again.</summary>
    private int seen;

    /// <param name="shown">The film takes the screen, now and whenever it is asked for again.</param>
    public InGameMiniVideo(SceneObject parent, Func<SceneObject, LittleFilm> make, Action shown, Action hidden) : base(parent, "help film")
    {
        (this.make, this.mTriggerOnShow, this.mTriggerOnHide) = (make, shown, hidden);
        Place = Place.Fill();
        help = new RoundKey(this, "info", "HELP", OnClickHelpBtn, 50) { Place = Place.TopLeft(48, 250) };
        Add<Watcher>(watcher => watcher.Video = this);
        OnClickHelpBtn();
    }

    private void OnClickHelpBtn()
    {
        if (stage != null) return;
        help.SetActive(false);
        stage = new Widget(this, "stage") { Place = Place.Fill() };
        _ = new Veil(stage);
        var frame = new PopupFrame(stage, "LIKE THIS", 1000, 560, OnClickCloseBtn);
        film = make(frame);
        film.Place = Place.Fill(44, 66, 44, 84);
        loadingPanel = new LoadingProgression(frame) { Place = Place.Bottom(34, 912, 30) };
        loadingPanel.ActivatePanel(true);
        mTriggerOnShow();
    }

    private void OnClickCloseBtn()
    {
        if (stage == null) return;
        seen += film!.Loops;
        stage.Destroy();
        (stage, film) = (null, null);
        help.SetActive(true);
        mTriggerOnHide();
    }

    private sealed class Watcher : Component
    {
        public InGameMiniVideo Video { get; set; } = null!;

        protected override void OnUpdate()
        {
            if (Video.film is not { } film) return;
            // Whoever knows it needs it only once more.
            var loops = Math.Max(mVideoLoopCounterMaxLimit - Video.seen, 1);
            if (film.Loops >= loops) Video.OnClickCloseBtn();
            else Video.loadingPanel!.UpdateProgression((int)(100 * (film.Loops + film.Share) / loops));
        }
    }
}
