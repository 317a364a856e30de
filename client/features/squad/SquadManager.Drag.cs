using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// A card in the hand.
public sealed partial class SquadManager
{
    public bool MayDrag(PlayerCard card) =>
        moveCard == null && CardInteractionType != SquadCardInteractionType.SwapWithoutDrag && card != chosen && !card.m_locked && card.Legend != null;

    /// <summary>Shows how he is carried into the squad, again and again, until the player does something himself.</summary>
    public void ShowTheWay(PlayerCard card)
    {
        StopShowing();
        // To whoever is missed least.
        var place = slots.Where(each => IsSwapMatched(card, each)).MinBy(static each => ((int)each.Legend.characterRarity, each.Legend.level));
        if (place == null) return;
        guide = Copy(card.Legend, card.Middle);
        guide.Opacity = 0;
        new Icon(guide, "finger", 150) { Place = Place.Centre(50, -130) };
        guide.Tween(Lesson, share =>
        {
            var way = Math.Clamp((share - 0.15f) / 0.6f, 0, 1);
            way *= way * (3 - 2 * way);
            guide.At = Vector2.Lerp(card.Middle, place.Middle, way);
            guide.Opacity = share < 0.12f ? share / 0.12f : share > 0.88f ? (1 - share) / 0.12f : 1;
        }).After(0.9f).Repeat();
    }

    public void StopShowing()
    {
        guide.OrNull()?.Destroy();
        guide = null;
    }

    public void DragActivateForSwap(PlayerCard card, Vector2 at)
    {
        StopShowing();
        LetGo();
        NoteSeen(card);
        (dragged, chosen, CardInteractionType, hand) = (card, card, SquadCardInteractionType.SwapWithDrag, at);
        moveCard = Copy(card.Legend, at);
        moveCard.ScaleTo(1.06f, 0.12f);
        moveCard.Turn = -3;
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.Selection);
        ShowStates();
        card.Opacity = InHand;
    }

    public void DragTo(Vector2 at)
    {
        if (moveCard == null) return;
        hand = at;
        moveCard.At = at;
        if (left != null)
        {
            if (dragged!.Covers(at)) return;
            MakeWay(left);
        }
        var now = CardUnder(at);
        if (now == over) return;
        over?.OnTriggerFeedBack(false);
        over = now;
        if (now is not { m_placement: ePlacement.Squad } || dragged!.m_placement != ePlacement.Squad) over?.OnTriggerFeedBack(true);
        else
        {
            over = null;
            MakeWay(now);
        }
    }

    /// <summary>Two of the squad change places as soon as one is held over the other; and back again, if the hand goes on.</summary>
    private void MakeWay(PlayerCard other)
    {
        var card = dragged!;
        Fly(other.Legend, other.Middle, card.Middle);
        SwapMechanism(card.Legend, other.Legend);
        (dragged, chosen, left) = (other, other, left == null ? card : null);
        Refresh();
        other.Opacity = InHand;
        card.Await(FlightTime);
        moveCard!.MoveToFront();
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.CardSwap);
    }

    public void Drop(Vector2 at)
    {
        if (moveCard == null) return;
        if (at != hand) DragTo(at);
        var (card, partner, madeWay) = (dragged!, CardUnder(at), left);
        moveCard.Destroy();
        (dragged, moveCard, over, left) = (null, null, null, null);
        if (partner != null)
        {
            Swap(card, partner, at);
            return;
        }
        if (FreePlaceUnder(at) is >= 0 and var place && AddPlayerToTeam(card, place)) return;
        // Nobody there: he goes back to where he was, or to the place that was made for him.
        if (madeWay != null) (chosen, CardInteractionType) = (null, SquadCardInteractionType.Normal);
        Deselect();
        card.Await(FlightTime);
        Fly(card.Legend, at, card.Middle);
        if (madeWay != null) Swapped?.Invoke(card.Legend, madeWay.Legend);
    }

    /// <summary>The hand is empty again, though nobody has dropped the card: the screen closes, or its cards lie otherwise.</summary>
    private void LetGo()
    {
        if (moveCard == null) return;
        moveCard.Destroy();
        var (card, madeWay) = (dragged!, left);
        (dragged, moveCard, over, left, chosen, CardInteractionType) = (null, null, null, null, null, SquadCardInteractionType.Normal);
        if (madeWay == null) return;
        // What nobody has put down has changed nothing.
        SwapMechanism(card.Legend, madeWay.Legend);
        Refresh();
    }

    /// <summary>Whoever lies there and could change places with the one in the hand.</summary>
    private PlayerCard? CardUnder(Vector2 at)
    {
        foreach (var card in Cards)
            if (card.Covers(at) && (card.m_placement == ePlacement.Squad || scroll.Covers(at)) && IsSwapMatched(dragged!, card)) return card;
        return null;
    }

    /// <summary>A card held over the end of the list lets it go on.</summary>
    private void ScrollOn()
    {
        if (moveCard == null || !scroll.Covers(hand)) return;
        var place = scroll.FromCanvas(hand).Y;
        var step = place > scroll.Box.Max.Y - ScrollZone ? -1 : place < scroll.Box.Min.Y + ScrollZone ? 1 : 0;
        if (step == 0) return;
        scroll.Offset += step * ScrollSpeed * Time.RealDelta;
        DragTo(hand);
    }

    private void Fly(CharacterFixedData legend, Vector2 from, Vector2 to)
    {
        var card = Copy(legend, from);
        // Two who cross don't hit each other.
        var aside = Vector2.Normalize(new Vector2(from.Y - to.Y, to.X - from.X) + new Vector2(0.01f)) * MathF.Min(70, Vector2.Distance(from, to) * 0.2f);
        card.Tween(FlightTime, share => card.At = Vector2.Lerp(from, to, share) + aside * MathF.Sin(share * MathF.PI))
            .With(Eases.SineInOut).InRealTime().Then(card.Destroy);
    }

    /// <summary>Somebody new flies to his card in the pavilion, which lies on top there.</summary>
    /// <param name="from">Where he was seen last.</param>
    public void Welcome(CharacterFixedData legend, Vector2 from)
    {
        if (CardWhere(ePlacement.Pavillion, each => each == legend) is not { } card) return;
        scroll.Offset = 0;
        card.Opacity = 0;
        var touches = Game.Service<Canvases>().Pointers.Lock(WelcomeTime);
        var guest = Copy(legend, from);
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

    /// <summary>A card above all others that only looks like one.</summary>
    private Widget Copy(CharacterFixedData legend, Vector2 at)
    {
        var card = new LegendCard(air) { Place = Place.BottomLeft(0, 0, 232, 356).About(0.5f, 0.5f), At = at, TakesInput = false };
        if (LevelOf is { } levelOf) card.SetEventData(legend, levelOf(legend));
        else card.SetData(legend, showNew: false);
        return card;
    }

    private sealed class Driver : Component
    {
        protected override void OnUpdate()
        {
            var board = (SquadManager)Object;
            board.ScrollOn();
            board.Consider();
        }
    }
}
