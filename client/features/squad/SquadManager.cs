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
    private const float FlightTime = 0.3f, ScrollZone = 110, ScrollSpeed = 900, Lesson = 2.6f, WelcomeTime = 0.45f, GuestSize = 1.7f, InHand = 0.15f;

    private readonly CharacterFixedData?[] squad = new CharacterFixedData?[7];
    private readonly List<CharacterFixedData> pavilion = [];
    private SquadCardInteractionType CardInteractionType;
    private PlayerCard? chosen, dragged, over, left;
    private Widget? moveCard, guide;
    private Vector2 hand;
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

    public IEnumerable<CharacterFixedData> Squad => squad.OfType<CharacterFixedData>();
    public bool IsSwapping => CardInteractionType != SquadCardInteractionType.Normal;
    public bool CanCompare => PlayerCompareSignal != null;

    /// <summary>The level at which a legend plays here, where it isn't his own; 0 elsewhere.</summary>
    public Func<CharacterFixedData, int>? LevelOf { get; init; }

    /// <summary>Puts everybody in his place. Cards that lie there already only take another legend.</summary>
    public void UpdateSquadDisplay(IEnumerable<CharacterFixedData?> members, IEnumerable<CharacterFixedData> others)
    {
        LetGo();
        Array.Clear(squad);
        var i = 0;
        foreach (var each in members.Take(squad.Length)) squad[i++] = each;
        pavilion.Clear();
        pavilion.AddRange(others.Where(each => !squad.Contains(each)));
        hasTakenOut &= Array.Exists(squad, static each => each == null);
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
        StopShowing();
        if (CardInteractionType != SquadCardInteractionType.Normal && chosen is { m_placement: ePlacement.Squad } staying)
            SwapCancelled?.Invoke(staying.Legend);
        LetGo();
        (chosen, CardInteractionType) = (null, SquadCardInteractionType.Normal);
        ShowStates();
        ShowKind();
    }

    private void Select(PlayerCard card, SquadCardInteractionType why)
    {
        StopShowing();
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
        var partner = CardInteractionType == SquadCardInteractionType.SwapWithDrag ? over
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
        Fly(first, from, other.Middle);
        Fly(second, other.Middle, one.Middle);
        SwapMechanism(first, second);
        (chosen, CardInteractionType) = (null, SquadCardInteractionType.Normal);
        ShowStates();
        one.Opacity = other.Opacity = 0;
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.CardSwap);
        var touches = Game.Service<Canvases>().Pointers.Lock(FlightTime);
        this.After(FlightTime, () =>
        {
            touches.Dispose();
            Refresh();
            CardOf(first)?.Punch(1.1f, 0.3f);
            CardOf(second)?.Punch(1.05f, 0.3f);
        }).InRealTime();
        if (squad.Contains(first)) Swapped?.Invoke(first, second);
        else Swapped?.Invoke(second, first);
    }

    private void SwapMechanism(CharacterFixedData one, CharacterFixedData other)
    {
        for (var i = 0; i < squad.Length; i++) squad[i] = squad[i] == one ? other : squad[i] == other ? one : squad[i];
        for (var i = 0; i < pavilion.Count; i++) pavilion[i] = pavilion[i] == one ? other : pavilion[i] == other ? one : pavilion[i];
    }

    /// <summary>The first card of somebody like that.</summary>
    public PlayerCard? CardWhere(ePlacement placement, Predicate<CharacterFixedData> isMeant) =>
        Cards.FirstOrDefault(card => card.m_placement == placement && isMeant(card.Legend));

    private PlayerCard? CardOf(CharacterFixedData legend) => Cards.FirstOrDefault(card => card.Legend == legend);
}
