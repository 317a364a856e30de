/*
 * Shows a popup with a moving camera's view of the ground where a tour plays. Setting the
 * properties fills in the texts and shortly after starts Fly, which awaits the tour's resources,
 * loads the scene and hangs the camera's picture into the screen widget. Hiding takes picture,
 * flight and scene away again. The fetch may outlast the popup, so isWanted and flight tell each
 * side how far the other has come.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <param name="tour">The number of the tour, from 0: what its ground needs may still have to be fetched.</param>
/// <param name="note">What one should know about it.</param>
public sealed class GenericVideoPlayerProperty(StadiumName ground, int tour, string name, string note = "") : PanelProperties
{
    public StadiumName Ground { get; } = ground;
    public int Tour { get; } = tour;
    public string Name { get; } = name;
    public string Note { get; } = note;
}

/// <summary>A flight over a ground for those who want to see where a tour plays.</summary>
public sealed class GenericVideoPlayer : APanelController<GenericVideoPlayerProperty>
{
    private Widget screen = null!;
    private Label loading = null!, name = null!, note = null!;
    private SceneObject? flight;
    private bool isWanted;

    protected override void Build()
    {
        BePopup();
        new Veil(Root);
        var frame = new Panel(Root) { Place = Place.Centre(0, 0, 1560, 900), Seam = false };
        loading = new Label(frame, "Loading", Style.Title) { Place = Place.Centre() };
        screen = new Widget(frame, "ground") { Place = Place.Fill(18) };
        name = new Label(frame, "", Style.Hero, Colour.White) { Place = Place.BottomLeft(60, 84), Outline = 7, Drop = 6 };
        note = new Label(frame, "", Style.Heading, Colour.White) { Place = Place.BottomLeft(62, 44), Outline = 5 };
        new KeyButton(frame, "x", Close, Role.Danger) { Name = "close", Place = Place.TopRight(-30, -30) };
    }

    protected override void OnPropertiesSet()
    {
        (name.Text, note.Text) = (Properties!.Name, Properties.Note);
        loading.SetActive(true);
        isWanted = true;
        // First the frame, then the work.
        var shown = Properties;
        screen.After(0.1f, () => _ = Fly(shown)).InRealTime();
    }

    protected override void WhileHiding()
    {
        // Lowered so that a Fly still awaiting its resources returns before it loads a scene.
        isWanted = false;
        foreach (var view in screen.Children.ToArray()) view.Destroy();
        if (flight.OrNull() is not { } over) return;
        over.Destroy();
        // Reached only when Fly has loaded the scene, since it sets flight right after; Properties
        // must still name that same ground.
        SceneManagement.Instance.UnloadScene(Properties!.Ground.ToString());
        flight = null;
    }

    private async Task Fly(GenericVideoPlayerProperty shown)
    {
        // The key joins tour and quality, such as Tour_0_High for the first tour. If the popup is
        // opened for another tour during the wait, isWanted is true again, and it is the
        // comparison of the properties object that turns the older call away.
        await OnDemandResourceManager.Instance.Need($"Tour_{shown.Tour}_{DeviceIdentification.Instance.currentConfiguration}");
        // He may have closed it meanwhile.
        if (!isWanted || !ReferenceEquals(shown, Properties) || flight != null) return;
        SceneManagement.Instance.LoadScene(shown.Ground.ToString());
        flight = StadiumIntroCutscene.Over(shown.Ground);
        _ = new CameraView(screen, flight.Get<Camera>()!) { Place = Place.Fill(), Radius = 26 };
        loading.SetActive(false);
    }

    private void Close() => UIFrame.Instance!.HidePanel(ScreenId);
}
