using Quorvale.Engine;

namespace Quorvale;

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
