using Quorvale.Engine;

namespace Quorvale;

/// <summary>An innings begins: the ground and whatever lies over it is uncovered as it is mown, behind the sign of the tour and what the player does now.</summary>
public sealed class InningsCurtain : Component
{
    private const float Closed = 0.45f, Opening = 0.25f;

    /// <summary>Above the match and its cards, below menus and questions.</summary>
    private const int Above = 6;

    private PlayerState side;

    public static void Draw(SceneObject match, PlayerState side) => new Canvas("Curtain", Above, match).Add<InningsCurtain>(each => each.side = side);

    protected override void OnCreated()
    {
        // A lesson and a practice belong to no tour.
        var tour = DataContainer.Instance.toursData.currentTourIndex;
        var wipe = new MownWipe(Object) { Tone = tour < 0 ? Role.Leaf : TourSign.ToneOf(tour) };
        wipe.Close();
        var sign = new Widget(Object, "sign") { Place = Place.Centre(0, 0, 1000, 620) };
        _ = new Icon(sign, tour >= 0 ? TourSign.Of(tour) : side == PlayerState.eBowlingTeam ? "ball" : "bat", 420) { Place = Place.Top() };
        _ = new Label(sign, side switch { PlayerState.eBattingTeam => "YOU BAT", PlayerState.eBowlingTeam => "YOU BOWL", _ => "" }, Style.Hero, Colour.White) { Place = Place.AlongBottom(140), Align = Align.Centre, Outline = 8, Drop = 6 };
        // The coach may hold the match at once: it goes all the same.
        sign.Tween(0.2f, t => sign.Scale = 0.8f + 0.2f * t).With(Eases.BackOut).InRealTime();
        sign.FadeTo(0, Opening).After(Closed).InRealTime();
        this.After(Closed, () => wipe.Play().Then(Object.Destroy)).InRealTime();
    }
}
