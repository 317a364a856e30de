using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Two bats from above and below and two balls from the sides meet, turn about each other, and fly on: an opponent is found.</summary>
public sealed class CrossedBats : Widget
{
    private const float BeyondSides = 640;

    private readonly ReverseUIAnim flight;

    public CrossedBats(SceneObject? parent) : base(parent, "crossed bats")
    {
        OwnSize = new Vector2(260);
        var (bats, balls) = (Half("bats"), Half("balls"));
        flight = Add<ReverseUIAnim>();
        flight.Display1 = new() { Whole = bats, Image1 = new Icon(bats, "bat", 210), Image2 = new Icon(bats, "bat", 210) { Turn = 90 } };
        flight.Display2 = new()
        {
            Whole = balls, Image1 = new Icon(balls, "ball", 74), Image2 = new Icon(balls, "ball", 74), Rest1 = new(-118, 0), Rest2 = new(118, 0),
            SecondsPerTurn = 0.5f, IncomingDistance = BeyondSides, OutgoingDistance = BeyondSides,
        };
        SetActive(false);
    }

    public void Play() => flight.ShowAnim();

    private Widget Half(string name) => new(this, name) { Place = Place.Centre(0, 0, 260, 260) };
}
