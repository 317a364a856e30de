using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What is on its way above the <see cref="SquadManager"/>. It only looks like the cards there.</summary>
public sealed class CardsInAir : Widget
{
    public const float FlightTime = 0.3f;

    private const float Lesson = 2.6f, WelcomeTime = 0.45f, GuestSize = 1.7f;

    private readonly SquadManager board;
    private Widget? guide;

    public CardsInAir(SquadManager board) : base(board, "air")
    {
        this.board = board;
        (Place, TakesInput) = (Place.Fill(), false);
    }

    public Widget Copy(CharacterFixedData legend, Vector2 at)
    {
        var card = new LegendCard(this) { Place = Place.BottomLeft(0, 0, SquadManager.CardWidth, SquadManager.CardHeight).About(0.5f, 0.5f), At = at, TakesInput = false };
        if (board.LevelOf is { } levelOf) card.SetEventData(legend, levelOf(legend));
        else card.SetData(legend, showNew: false);
        return card;
    }

    public void Fly(CharacterFixedData legend, Vector2 from, Vector2 to)
    {
        var card = Copy(legend, from);
        // Two who cross don't hit each other.
        var aside = Vector2.Normalize(new Vector2(from.Y - to.Y, to.X - from.X) + new Vector2(0.01f)) * MathF.Min(70, Vector2.Distance(from, to) * 0.2f);
        card.Tween(FlightTime, share => card.At = Vector2.Lerp(from, to, share) + aside * MathF.Sin(share * MathF.PI))
            .With(Eases.SineInOut).InRealTime().Then(card.Destroy);
    }

    /// <summary>Somebody new flies to his card.</summary>
    /// <param name="from">Where he was seen last.</param>
    public void Welcome(PlayerCard card, Vector2 from)
    {
        card.Opacity = 0;
        var touches = Game.Service<Canvases>().Pointers.Lock(WelcomeTime);
        var guest = Copy(card.Legend, from);
        // Where his card lies is known once the list is laid out anew.
        guest.Tween(WelcomeTime, share =>
        {
            guest.At = Vector2.Lerp(from, card.Middle, share);
            guest.Scale = GuestSize + (1 - GuestSize) * share;
        }).With(Eases.SineInOut).InRealTime().Then(() =>
        {
            guest.Destroy();
            touches.Dispose();
            card.Opacity = 1;
            card.Punch(1.2f, 0.5f);
        });
    }

    /// <summary>A hand carries one over the other, again and again.</summary>
    public void ShowTheWay(PlayerCard card, PlayerCard place)
    {
        var shown = guide = Copy(card.Legend, card.Middle);
        shown.Opacity = 0;
        new Icon(shown, "finger", 150) { Place = Place.Centre(50, -130) };
        shown.Tween(Lesson, share =>
        {
            var way = Math.Clamp((share - 0.15f) / 0.6f, 0, 1);
            way *= way * (3 - 2 * way);
            shown.At = Vector2.Lerp(card.Middle, place.Middle, way);
            shown.Opacity = share < 0.12f ? share / 0.12f : share > 0.88f ? (1 - share) / 0.12f : 1;
        }).After(0.9f).Repeat();
    }

    public void StopShowing()
    {
        guide.OrNull()?.Destroy();
        guide = null;
    }
}
