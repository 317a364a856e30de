using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// A card while the player carries it over the <see cref="SquadManager"/>. Whoever lies below makes himself big; two of the squad change places
/// as soon as one is held over the other, and back again, if the hand goes on.
/// </summary>
public sealed class CardInHand
{
    private const float Ghost = 0.15f;

    private readonly SquadManager board;
    private readonly Widget copy;
    private Vector2 hand;

    public CardInHand(SquadManager board, PlayerCard card, Vector2 at)
    {
        (this.board, Card, hand) = (board, card, at);
        copy = board.Air.Copy(card.Legend, at);
        copy.ScaleTo(1.06f, 0.12f);
        copy.Turn = -3;
    }

    /// <summary>Where it would lie if it were let go.</summary>
    public PlayerCard Card { get; private set; }

    /// <summary>Where it lay, and where now somebody else does who made way for it.</summary>
    public PlayerCard? Left { get; private set; }

    /// <summary>Whoever lies below, and would change places with it.</summary>
    public PlayerCard? Over { get; private set; }

    public void Fade() => Card.Opacity = Ghost;

    public void MoveTo(Vector2 at)
    {
        hand = copy.At = at;
        if (Left != null)
        {
            if (Card.Covers(at)) return;
            ChangePlaces(Left);
        }
        var now = board.PartnerUnder(at, Card);
        if (now == Over) return;
        Over?.OnTriggerFeedBack(false);
        Over = now;
        if (now is not { m_placement: ePlacement.Squad } || Card.m_placement != ePlacement.Squad) Over?.OnTriggerFeedBack(true);
        else
        {
            Over = null;
            ChangePlaces(now);
        }
    }

    public void Drop(Vector2 at)
    {
        if (at != hand) MoveTo(at);
        Destroy();
    }

    public void Destroy() => copy.Destroy();

    /// <summary>Held over the end of a list, it lets it go on.</summary>
    public void Scroll(ScrollView list)
    {
        const float zone = 110, speed = 900;
        if (!list.Covers(hand)) return;
        var place = list.FromCanvas(hand).Y;
        var step = place > list.Box.Max.Y - zone ? -1 : place < list.Box.Min.Y + zone ? 1 : 0;
        if (step == 0) return;
        list.Offset += step * speed * Time.RealDelta;
        MoveTo(hand);
    }

    private void ChangePlaces(PlayerCard other)
    {
        var card = Card;
        board.Air.Fly(other.Legend, other.Middle, card.Middle);
        (Card, Left) = (other, Left == null ? card : null);
        board.ChangePlaces(card.Legend, other.Legend);
        Fade();
        card.Await(CardsInAir.FlightTime);
        copy.MoveToFront();
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.CardSwap);
    }
}
