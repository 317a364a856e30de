using Quorvale.Engine;

namespace Quorvale;

/// <summary>The tools of those who make the game: F9, or two circles with the mouse held down, in a game that was started for them.</summary>
public sealed class DeveloperDesk : Component
{
    /// <summary>Above everything that the game shows.</summary>
    private const int Layer = 95;

    private static readonly (string Name, Func<SceneObject, Widget> Make)[] Pages =
    [
        ("PACKETS", static page => new PacketPanel(page)), ("LINE", static page => new RoomConnectionTest(page)),
        ("CHEATS", static page => new CheatSetting(page)), ("GROUND", static page => new StadiumCheck(page)),
        ("FIGURES", static page => new AmplitudeTest(page)), ("DEVICE", static page => new DeviceInfo(page)),
    ];

    private GestureDetectorUtils circles = null!;
    private Canvas? desk;
    private Widget? page;

    protected override void OnCreated() => circles = Object.Add<GestureDetectorUtils>(static each => each.numOfCircleToShow = 2);

    protected override void OnUpdate()
    {
        if (circles.IsGestureDone() || Game.Current.Host.KeysPressed.Contains(Key.F9)) Turn();
    }

    /// <summary>Only in a game that was started for those who make it.</summary>
    public static DeveloperDesk? Instance => Game.First<DeveloperDesk>();

    public void Turn()
    {
        if (desk.OrNull() is { } open)
        {
            open.Destroy();
            return;
        }
        desk = new Canvas("Developer", Layer, Object);
        var frame = new PopupFrame(desk, "DEVELOPER", 1660, 940, desk.Destroy) { Name = "developer's desk" };
        page = null;
        new TabStrip(frame, index => Open(frame, index), [.. Pages.Select(static each => each.Name)]) { Place = Place.TopLeft(40, 62) };
        Open(frame, 0);
    }

    private void Open(PopupFrame frame, int index)
    {
        page?.Destroy();
        page = Pages[index].Make(frame);
        page.Place = Place.Fill(40, 170, 40, 40);
    }
}
