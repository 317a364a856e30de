using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Seven places, and beside them the pavilion with everybody else. A legend who is touched shows what can be done with him; taken in the hand he
/// changes places with whom he is dropped on. Batters change with batters, bowlers with bowlers. The board keeps the order and tells of every
/// change; what becomes of it is the window's affair.
/// </summary>
public sealed partial class SquadManager : Widget
{
    private readonly SquadOrder order = new();
    private SquadCardInteractionType CardInteractionType;
    private PlayerCard? chosen;
    private CardInHand? held;
    private (CharacterFixedData? Comes, CharacterFixedData? Leaves) considered;

    public enum SquadCardInteractionType { Normal, SwapWithoutDrag, Compare, SwapWithDrag }

    /// <summary>The order of the squad is another one now. Who came in is named first, then whom he took it from; both may belong to the squad.</summary>
    public event Action<CharacterFixedData, CharacterFixedData>? Swapped;

    /// <summary>He should have left the squad, and stays after all.</summary>
    public event Action<CharacterFixedData>? SwapCancelled;

    /// <summary>Whom the player has in mind, and who would make room for him; nobody when he is done.</summary>
    public event Action<CharacterFixedData?, CharacterFixedData?>? Considered;

    public event Action<CharacterFixedData>? PlayerInfoWindowSignal;
    public event Action<CharacterFixedData>? PlayerCompareSignal;

    /// <summary>All places are taken again.</summary>
    public event Action? Filled;

    /// <summary>The player would rather have those back whom he took out.</summary>
    public event Action? Regretted;

    public IEnumerable<CharacterFixedData> Squad => order.Places.OfType<CharacterFixedData>();

    /// <summary>As they stand on the board; nobody where a place is free.</summary>
    public CharacterFixedData?[] Places => [.. order.Places];

    public bool HasFreePlace => order.HasFreePlace;
    public bool IsSwapping => CardInteractionType != SquadCardInteractionType.Normal;
    public bool CanCompare => PlayerCompareSignal != null;

    /// <summary>The level at which a legend plays here, where it isn't his own; 0 elsewhere.</summary>
    public Func<CharacterFixedData, int>? LevelOf { get; init; }

    /// <summary>Puts everybody in his place. Cards that lie there already only take another legend.</summary>
    public void UpdateSquadDisplay(IEnumerable<CharacterFixedData?> members, IEnumerable<CharacterFixedData> others)
    {
        LetGo();
        order.Fill(members, others);
        // In another order his card is another one.
        var who = chosen?.Legend;
        Refresh();
        if (who == null) return;
        chosen = CardOf(who);
        if (chosen == null) CardInteractionType = SquadCardInteractionType.Normal;
        ShowStates();
        ShowKind();
    }

    /// <summary>Batters and keepers belong together, and bowlers and all-rounders. Nobody can be swapped whom the player doesn't have.</summary>
    public static bool IsSwapMatched(PlayerCard one, PlayerCard other) => one != other
        && one.Legend is { } legend && other.Legend is { } rival && legend.isbatsman == rival.isbatsman
        && !one.m_locked && !other.m_locked && (one.m_placement == ePlacement.Squad || other.m_placement == ePlacement.Squad);

    public void CardClicked(PlayerCard card)
    {
        if (CardInteractionType == SquadCardInteractionType.SwapWithoutDrag && chosen is { } leaving)
        {
            if (IsSwapMatched(leaving, card)) Swap(leaving, card, leaving.Middle);
            else if (card == leaving) Deselect();
        }
        else if (card == chosen) Deselect();
        else if (card.m_locked) PlayerInfoButtonClicked(card.Legend);
        else if (AddPlayerToTeam(card)) return;
        else Select(card, SquadCardInteractionType.Normal);
    }

    /// <summary>He looks for somebody to change places with.</summary>
    public void SwapPlayersInitiate(PlayerCard card) => Select(card, SquadCardInteractionType.SwapWithoutDrag);

    /// <summary>The same for somebody who was chosen elsewhere. Where a place is free, he takes it.</summary>
    public void SwapPlayersInitiate(CharacterFixedData legend)
    {
        if (CardOf(legend) is { m_locked: false } card && !AddPlayerToTeam(card)) SwapPlayersInitiate(card);
    }

    /// <summary>These two change places.</summary>
    public void Swap(CharacterFixedData one, CharacterFixedData other)
    {
        if (CardOf(one) is { } first && CardOf(other) is { } second && IsSwapMatched(first, second)) Swap(first, second, first.Middle);
    }

    public void PlayerInfoButtonClicked(CharacterFixedData legend)
    {
        Deselect();
        PlayerInfoWindowSignal?.Invoke(legend);
    }

    public void AskCompare(PlayerCard card)
    {
        Deselect();
        PlayerCompareSignal?.Invoke(card.Legend);
    }

    /// <returns>Whether somebody was chosen.</returns>
    public bool PutBack()
    {
        if (chosen == null) return false;
        Deselect();
        return true;
    }

    public void Deselect()
    {
        Air.StopShowing();
        if (CardInteractionType != SquadCardInteractionType.Normal && chosen is { m_placement: ePlacement.Squad } staying)
            SwapCancelled?.Invoke(staying.Legend);
        LetGo();
        (chosen, CardInteractionType) = (null, SquadCardInteractionType.Normal);
        ShowStates();
        ShowKind();
    }

    private void Select(PlayerCard card, SquadCardInteractionType why)
    {
        Air.StopShowing();
        (chosen, CardInteractionType) = (card, why);
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.Selection);
        NoteSeen(card);
        ShowStates();
        ShowKind();
        if (why == SquadCardInteractionType.SwapWithoutDrag && card.m_placement == ePlacement.Squad) scroll.Offset = 0;
    }

    /// <summary>Nobody calls him new any more.</summary>
    private void NoteSeen(PlayerCard card)
    {
        if (!card.Legend.isNew) return;
        DataContainer.Instance.allCharactersDataHolderObj.SetNew(card.Legend.id, false);
        Fill(card, card.Legend);
    }

    private void Consider()
    {
        var partner = CardInteractionType == SquadCardInteractionType.SwapWithDrag ? held?.Over
            : CardInteractionType == SquadCardInteractionType.SwapWithoutDrag ? LookedAt
            : null;
        var (comes, leaves) = (chosen?.Legend, partner?.Legend);
        // Two of the squad only change places, and nothing is won by it.
        if (partner != null && partner.m_placement == chosen!.m_placement) leaves = null;
        else if (partner is { m_placement: ePlacement.Pavillion }) (comes, leaves) = (leaves, comes);
        if ((comes, leaves) == considered) return;
        considered = (comes, leaves);
        Considered?.Invoke(comes, leaves);
    }

    /// <summary>The partner on whom the mouse rests, or the ring of the keys.</summary>
    private PlayerCard? LookedAt => (Overlays.Get<MenuKeys>(Overlays.Keys).Chosen
        ?? Game.Service<Canvases>().Pointers.Hovered)?.GetAbove<PlayerCard>() is { } card && card != chosen && IsSwapMatched(chosen!, card) ? card : null;

    /// <summary>Both fly to where the other one was. By then the new order is known to everybody.</summary>
    private void Swap(PlayerCard one, PlayerCard other, Vector2 from)
    {
        var (first, second) = (one.Legend, other.Legend);
        Air.Fly(first, from, other.Middle);
        Air.Fly(second, other.Middle, one.Middle);
        order.Swap(first, second);
        (chosen, CardInteractionType) = (null, SquadCardInteractionType.Normal);
        ShowStates();
        one.Opacity = other.Opacity = 0;
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.CardSwap);
        var touches = Game.Service<Canvases>().Pointers.Lock(CardsInAir.FlightTime);
        this.After(CardsInAir.FlightTime, () =>
        {
            touches.Dispose();
            Refresh();
            CardOf(first)?.Punch(1.1f, 0.3f);
            CardOf(second)?.Punch(1.05f, 0.3f);
        }).InRealTime();
        if (order.Places.Contains(first)) Swapped?.Invoke(first, second);
        else Swapped?.Invoke(second, first);
    }

    // A card in the hand.

    public bool MayDrag(PlayerCard card) =>
        held == null && CardInteractionType != SquadCardInteractionType.SwapWithoutDrag && card != chosen && !card.m_locked && card.Legend != null;

    public void DragActivateForSwap(PlayerCard card, Vector2 at)
    {
        Air.StopShowing();
        LetGo();
        NoteSeen(card);
        (held, chosen, CardInteractionType) = (new CardInHand(this, card, at), card, SquadCardInteractionType.SwapWithDrag);
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.Selection);
        ShowStates();
        held.Fade();
    }

    public void DragTo(Vector2 at) => held?.MoveTo(at);

    /// <summary>Two of the squad, while one of them is still in the hand.</summary>
    public void ChangePlaces(CharacterFixedData one, CharacterFixedData other)
    {
        order.Swap(one, other);
        chosen = held!.Card;
        Refresh();
    }

    public void Drop(Vector2 at)
    {
        if (held is not { } carried) return;
        carried.Drop(at);
        var (card, partner, madeWay) = (carried.Card, PartnerUnder(at, carried.Card), carried.Left);
        held = null;
        if (partner != null)
        {
            Swap(card, partner, at);
            return;
        }
        if (Array.FindIndex(free, place => place.ActiveSelf && place.Covers(at)) is >= 0 and var place && AddPlayerToTeam(card, place)) return;
        // Nobody there: he goes back to where he was, or to the place that was made for him.
        if (madeWay != null) (chosen, CardInteractionType) = (null, SquadCardInteractionType.Normal);
        Deselect();
        card.Await(CardsInAir.FlightTime);
        Air.Fly(card.Legend, at, card.Middle);
        if (madeWay != null) Swapped?.Invoke(card.Legend, madeWay.Legend);
    }

    /// <summary>The hand is empty again, though nobody has dropped the card: the screen closes, or its cards lie otherwise.</summary>
    private void LetGo()
    {
        if (held is not { } carried) return;
        carried.Destroy();
        (held, chosen, CardInteractionType) = (null, null, SquadCardInteractionType.Normal);
        if (carried.Left is not { } madeWay) return;
        // What nobody has put down has changed nothing.
        order.Swap(carried.Card.Legend, madeWay.Legend);
        Refresh();
    }

    /// <summary>Whoever lies there and could change places with this one.</summary>
    public PlayerCard? PartnerUnder(Vector2 at, PlayerCard card)
    {
        foreach (var other in Cards)
            if (other.Covers(at) && (other.m_placement == ePlacement.Squad || scroll.Covers(at)) && IsSwapMatched(card, other)) return other;
        return null;
    }

    // Free places: whoever wants another squad takes out whom he doesn't need, and then touches the others one after the other.

    /// <summary>Somebody else could take his place.</summary>
    public bool MayLeave(PlayerCard card) => free.Length > 0 && card.m_placement == ePlacement.Squad
        && order.Pavilion.Any(each => !each.locked && each.isbatsman == card.Legend.isbatsman);

    public void RemovePlayerCard(PlayerCard card)
    {
        var (legend, from) = (card.Legend, card.Middle);
        order.TakeOut(legend);
        scroll.Offset = 0;
        Move(legend, from);
    }

    /// <summary>He goes where the first place for one of his kind is free.</summary>
    private bool AddPlayerToTeam(PlayerCard card, int at = -1)
    {
        if (card.m_placement != ePlacement.Pavillion || card.m_locked) return false;
        var place = at >= 0 ? at : order.PlaceFor(card.Legend);
        if (place < 0 || !order.IsFreeFor(place, card.Legend)) return false;
        var (legend, from) = (card.Legend, card.Middle);
        order.Put(legend, place);
        NoteSeen(card);
        Move(legend, from);
        if (!HasFreePlace) Filled?.Invoke();
        return true;
    }

    /// <summary>He flies to where he belongs now.</summary>
    private void Move(CharacterFixedData legend, Vector2 from)
    {
        (chosen, CardInteractionType) = (null, SquadCardInteractionType.Normal);
        Refresh();
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.CardSwap);
        if (CardOf(legend) is not { } card) return;
        card.Opacity = 0;
        // Where it lies is known once the list is laid out anew.
        this.After(0, () => Air.Fly(legend, from, card.Middle));
        this.After(CardsInAir.FlightTime, () =>
        {
            card.Opacity = 1;
            card.Punch(1.08f, 0.25f);
        }).InRealTime();
    }

    /// <summary>Shows how he is carried into the squad, again and again, until the player does something himself.</summary>
    public void ShowTheWay(PlayerCard card)
    {
        Air.StopShowing();
        // To whoever is missed least.
        var place = slots.Where(each => IsSwapMatched(card, each)).MinBy(static each => ((int)each.Legend.characterRarity, each.Legend.level));
        if (place != null) Air.ShowTheWay(card, place);
    }

    /// <summary>Somebody new flies to his card in the pavilion, which lies on top there.</summary>
    /// <param name="from">Where he was seen last.</param>
    public void Welcome(CharacterFixedData legend, Vector2 from)
    {
        if (CardWhere(ePlacement.Pavillion, each => each == legend) is not { } card) return;
        scroll.Offset = 0;
        Air.Welcome(card, from);
    }

    /// <summary>The first card of somebody like that.</summary>
    public PlayerCard? CardWhere(ePlacement placement, Predicate<CharacterFixedData> isMeant) =>
        Cards.FirstOrDefault(card => card.m_placement == placement && isMeant(card.Legend));

    private PlayerCard? CardOf(CharacterFixedData legend) => Cards.FirstOrDefault(card => card.Legend == legend);

    /// <summary>Works only while somebody looks for a partner.</summary>
    private sealed class Driver : Component
    {
        protected override void OnUpdate()
        {
            var board = (SquadManager)Object;
            board.held?.Scroll(board.scroll);
            board.Consider();
        }
    }
}
