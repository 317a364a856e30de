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

/// <summary>Hides the rebuilding of the lobby completely.</summary>
public sealed class GlobalLoadingPanel : Component
{
    private const float Fade = 0.25f;

    private WaitingRoom loadingGroup = null!;

    public static GlobalLoadingPanel Instance => Overlays.Get<GlobalLoadingPanel>(Overlays.GlobalLoading);

    public bool IsShown { get; private set; }

    protected override void OnCreated()
    {
        loadingGroup = new WaitingRoom(Object);
        loadingGroup.SetActive(false);
    }

    public void ShowLoadScreen()
    {
        loadingGroup.CancelTweens();
        (loadingGroup.Opacity, loadingGroup.TakesInput, IsShown) = (LobbyStands ? 0 : 1, true, true);
        loadingGroup.SetActive(true);
    }

    /// <summary>The squad is to be seen already: then nothing is drawn before it.</summary>
    public static bool LobbyStands => SceneManagement.Instance.Find(Constants.Scenes.LobbyScene) is { IsActive: true };

    /// <summary>What was built behind it can be touched at once.</summary>
    public void HideLoadScreen(bool aWithFadeoutEffect = false)
    {
        if (!IsShown) return;
        (loadingGroup.TakesInput, IsShown) = (false, false);
        loadingGroup.FadeTo(0, Fade).InRealTime().Then(() => loadingGroup.SetActive(false));
    }
}

/// <summary>What the player sees while everything behind it is built anew.</summary>
public sealed class WaitingRoom : Widget
{
    /// <summary>Where the bar of whatever is loaded lies, below everybody's shoes: one over the other, they are one.</summary>
    public static readonly Place Foot = Place.Bottom(36, 1100, 60);

    public WaitingRoom(SceneObject? parent) : base(parent, "waiting room")
    {
        Place = Place.Fill();
        new Room(this);
        // Where it stands on the screens before, so that one name never shines through another.
        new Cheer(this, "QUORVALE") { Place = Place.Centre(0, 130) };
        new Spinner(this) { Place = Place.Centre(0, -90) }.Add<SeenLate>();
    }
}

/// <summary>A ball that rolls round while one waits. All roll alike: where one cover fades over another, they are the same ball.</summary>
public sealed class Spinner : Widget
{
    private readonly Icon ball;

    public Spinner(SceneObject? parent) : base(parent, "spinner")
    {
        OwnSize = new(150);
        ball = new Icon(this, "ball", 110);
    }

    protected override void Draw(Brush brush)
    {
        var time = Time.RealNow;
        ball.Turn = (float)(time * 220 % 360);
        brush.Arc(Width / 2, Height / 2, 78, 12, 0, 360, Theme.Current[Role.Ink].Base.WithAlpha(200));
        brush.Arc(Width / 2, Height / 2, 78, 12, (float)(time * 260 % 360), 90, Theme.Current[Role.Sun].Base);
    }
}
