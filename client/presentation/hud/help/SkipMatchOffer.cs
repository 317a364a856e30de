using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Whoever hits well in his first friendly may go on to real matches at once. He is asked once, while the match stands still; from then on a key beside the
/// way out asks again. Left alone it goes by itself.
/// </summary>
public sealed class SkipMatchOffer : Widget
{
    private const float Longest = 12;
    private const string Nothing = "You won't lose anything.";

    private static readonly System.Numerics.Vector2 BelowBoard = new(0, -76);

    private readonly PhysicsSceneManager match;
    private readonly Widget layer;
    private readonly PopupFrame popup;
    private readonly Label question;
    private readonly RoundKey TraineeMatchSkipSideBtn;

    public SkipMatchOffer(SceneObject parent, PhysicsSceneManager match) : base(parent, "skip offer")
    {
        this.match = match;
        Place = Place.Fill();
        TraineeMatchSkipSideBtn = new RoundKey(this, "right", "SKIP", OnClickTraineeMatchSkipSideBtn, 42)
        {
            Place = Place.TopLeft(168, 20), Name = "skip match",
        };
        layer = new Widget(this, "layer") { Place = Place.Fill() };
        _ = new Veil(layer) { Place = Place.Fill() };
        popup = new PopupFrame(layer, "YOU CAN BAT!", 960, 630, OnClickTraineeMatchCloseBtn);
        _ = PopupHead.With(popup, Role.Sun, "bat");
        question = new Label(popup, "", Style.Body) { Place = Place.Top(282, 800, 150), Wrap = true };
        var keys = new Row(popup) { Place = Place.Bottom(44), Gap = 24 };
        _ = new Button(keys, "PLAY ON", OnClickTraineeMatchCloseBtn, Role.Primary) { Size = new(380, 0) };
        _ = new Button(keys, "REAL MATCHES", OnClickTraineeMatchSkipOkBtn) { Size = new(380, 0) };
        layer.SetActive(false);
        TraineeMatchSkipSideBtn.SetActive(false);
    }

    public void ShowKey()
    {
        TraineeMatchSkipSideBtn.SetActive(true);
        TraineeMatchSkipSideBtn.Punch(1.3f, 0.3f);
    }

    /// <summary>He has just shown that he can do it.</summary>
    public void Ask() => Open($"Your bat finds the ball! Play on, or leave this friendly and play for coins and trophies? {Nothing}");

    private void OnClickTraineeMatchSkipSideBtn() => Open($"Leave this friendly now and play for coins and trophies? {Nothing}");

    private void Open(string words)
    {
        question.Text = words;
        this.CancelTweens();
        this.After(Longest, OnClickTraineeMatchCloseBtn).InRealTime();
        TraineeMatchSkipSideBtn.SetActive(false);
        popup.CancelTweens();
        (popup.Scale, popup.At) = (1, BelowBoard);
        layer.SetActive(true);
        layer.TakesInput = true;
        MoveToFront();
        match.Hold(this, true);
    }

    /// <summary>The match goes on at once, while the offer still shrinks into its key.</summary>
    private void OnClickTraineeMatchCloseBtn()
    {
        this.CancelTweens();
        layer.TakesInput = false;
        match.Hold(this, false);
        popup.SlideTo(new(-740, 460), 0.2f).InRealTime();
        popup.ScaleTo(0, 0.2f).InRealTime().Then(() =>
        {
            layer.SetActive(false);
            ShowKey();
        });
    }

    private void OnClickTraineeMatchSkipOkBtn()
    {
        match.Hold(this, false);
        SetActive(false);
        AnalyticsDetail.MatchSkipped();
        GameFlowManager.Instance.mGameWinThrough = GameWinThrough.eWinByOpponentForfeited;
        match.Fixture.OnMatchForfeit(aIsMyTeamWin: true);
    }
}
