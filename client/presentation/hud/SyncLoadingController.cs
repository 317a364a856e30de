using Quorvale.Engine;

namespace Quorvale;

/// <summary>Tells why nothing happens while the other device is slow. What arrives in time is waited for without a word.</summary>
public sealed class SyncLoadingController : Panel
{
    private const float Unnoticed = 1.2f;

    private readonly MatchExchange exchange;
    private readonly Icon circle;
    private float waited;

    public SyncLoadingController(SceneObject? parent, MatchExchange exchange) : base(parent, PanelKind.Float)
    {
        this.exchange = exchange;
        Name = "waiting";
        Place = Place.Centre(0, 60, 620, 110);
        Opacity = 0;
        circle = new Icon(this, "clock", 72) { Place = Place.Left(34) };
        new Label(this, "WAITING FOR OPPONENT", Style.Label, Colour.White) { Place = Place.Centre(44, 0, 480) };
        Add<Watch>(watch => watch.Look = Look);
    }

    private void Look()
    {
        waited = exchange.IsWaiting && !Time.IsHeld ? waited + Time.RealDelta : 0;
        Opacity = waited > Unnoticed ? 1 : 0;
        if (Opacity > 0) circle.Turn -= 100 * Time.RealDelta;
    }

    private sealed class Watch : Component
    {
        public Action Look { get; set; } = static () => { };
        protected override void OnUpdate() => Look();
    }
}
