using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Who bats in the event: batters whom the player owns, and legends whom he has bought for it alone. The bowlers come from his outdoor squad.
/// The choice is kept for each event.
/// </summary>
public sealed class EventSquad
{
    private const string EventSquadListKey = "EventSquadList", EventPuchaseListKey = "EventPuchaseListV2";
    private const int MaxPlayerPurchaseForEvents = 2, Batters = TeamDataHolder.Batters;

    private readonly Dictionary<string, int> EventPlayerUnlocked = [];
    private List<string> batters = [];

    public static EventSquad Instance => Game.Service<EventSquad>();

    /// <summary>Legends who can be had for gems, at most two of them in an event.</summary>
    public List<Offer> EventPlayerPurchaseFinalList { get; } = [];

    private static UserSession Me => UserSession.Instance;
    private static CharacterFixedDataHolder Catalogue => DataContainer.Instance.allCharactersDataHolderObj;
    private static EventAPIFetch Event => EventAPIFetch.Instance;
    private static string Id => Event.CurrentEvent?.Id ?? "";

    /// <summary>The first line-up, whichever one plays elsewhere.</summary>
    private static IReadOnlyList<string> Outdoor => Me.Deck.Outdoor is [var first, ..] ? first.Squad : [];

    /// <param name="Level">At which he plays here.</param>
    public sealed record Offer(CharacterFixedData Legend, int Cost, int Level);

    /// <summary>Everybody who may be fielded: the player's batters, and first of all those he has bought.</summary>
    public IEnumerable<CharacterFixedData> Eligible => EventPlayerUnlocked.Keys.Reverse().Select(Catalogue.GetCharacterById)
        .OfType<CharacterFixedData>().Where(static each => each.locked)
        .Concat(Catalogue.CharacterFixedDataList.Where(static each => each is { enabled: true, locked: false, isbatsman: true })
            .OrderByDescending(static each => each.characterRarity));

    /// <summary>The player has none of them yet; those whom he finds first come first.</summary>
    public IEnumerable<CharacterFixedData> StillToWin => Catalogue.CharacterFixedDataList.Where(each => each is { enabled: true, isbatsman: true }
        && !MayPlay(each) && !EventPlayerPurchaseFinalList.Exists(offer => offer.Legend == each))
        .OrderBy(static each => each.tourUnlockLevel).ThenBy(static each => each.characterRarity);

    public bool MayPlay(CharacterFixedData legend) => !legend.locked || EventPlayerUnlocked.ContainsKey(legend.id);

    /// <summary>Somebody was paid for without an answer, or on another device.</summary>
    public bool LacksBought => Event.Entry is { } entry && !entry.CharacterIds.All(EventPlayerUnlocked.ContainsKey);

    public IEnumerable<CharacterFixedData> Squad => batters.Select(Catalogue.GetCharacterById).OfType<CharacterFixedData>();

    /// <summary>Reads what the event offers, and what was chosen before.</summary>
    /// <returns>False: the event can't be read.</returns>
    public bool UpdateEventApi()
    {
        if (Event.Entry is not { } entry || Event.GetCharactersPool is not { } pool) return false;
        EventPlayerUnlocked.Clear();
        foreach (var id in entry.CharacterIds) EventPlayerUnlocked[id] = pool.FirstOrDefault(option => option.CharacterId == id)?.Lvl ?? 1;
        FindOffers(entry, pool);
        foreach (var legend in Catalogue.CharacterFixedDataList)
            legend.EventLevel = EventPlayerUnlocked.TryGetValue(legend.id, out var bought) ? bought
                : EventPlayerPurchaseFinalList.Find(offer => offer.Legend == legend)?.Level ?? legend.level;
        var kept = PlayerPrefsHelper.LoadDictionary(EventSquadListKey + Id);
        // Whoever was chosen plays as he was then: nobody buys himself a place in the table.
        foreach (var (id, level) in kept)
            if (Catalogue.GetCharacterById(id) is { } member && level > 0) member.EventLevel = level;
        var chosen = kept.Count > 0 ? kept.Keys : Outdoor.Take(Batters);
        batters = [.. chosen.Where(id => Eligible.Any(each => each.id == id))];
        // Somebody is gone: the outdoor squad fills his place.
        batters.AddRange(Outdoor.Take(Batters).Except(batters).Take(Batters - batters.Count));
        return true;
    }

    public void SaveSquad(IEnumerable<CharacterFixedData> squad)
    {
        batters = [.. squad.Select(static each => each.id)];
        PlayerPrefsHelper.SaveDictionary(squad.ToDictionary(static each => each.id, static each => each.EventLevel), EventSquadListKey + Id);
    }

    /// <summary>The whole side: these batters, and the bowlers of the outdoor squad.</summary>
    public IEnumerable<CharacterFixedData> GetEventBattingSquadData() =>
        Squad.Concat(Outdoor.Skip(Batters).Select(Catalogue.GetCharacterById).OfType<CharacterFixedData>());

    /// <summary>He plays for the player until the event ends.</summary>
    /// <returns>Whether he does; nothing where no answer came, and it may be tried again.</returns>
    public async Task<bool?> InitEventCardPurchase(Offer offer)
    {
        var isRefused = false;
        var reply = await NetworkService.ApiService.PurchaseCharacterEvents(new PurchaseCharacterRequest { EventId = Id, TourId = Event.Tour,
            PlayerId = Me.UserId, CharacterId = offer.Legend.id }, error =>
        {
            isRefused = error.IsRefusal;
            Trouble.Tell(error);
        });
        if (reply == null) return isRefused ? false : null;
        if (!reply.Success)
        {
            Trouble.Tell(reply.Message);
            return false;
        }
        AllRewardGiverAndHandler.Pay(offer.Cost, RewardPlace.Event);
        EventPlayerUnlocked[offer.Legend.id] = offer.Level;
        if (Event.Entry is { } entry && !entry.CharacterIds.Contains(offer.Legend.id)) entry.CharacterIds.Add(offer.Legend.id);
        EventPlayerPurchaseFinalList.Remove(offer);
        AnalyticsDetail.Event_CharPurchase(offer.Legend.id, offer.Legend.mCharacterName, offer.Cost);
        return true;
    }

    /// <summary>Two whom the player doesn't have are drawn once for each event. This device keeps them, and the backend, as soon as it answers.</summary>
    private void FindOffers(PlayerEventEntryResponse entry, IReadOnlyCollection<CharacterPurchaseOption> pool)
    {
        EventPlayerPurchaseFinalList.Clear();
        var places = Math.Max(0, MaxPlayerPurchaseForEvents - EventPlayerUnlocked.Count);
        var known = PlayerPrefsHelper.LoadDictionary2Int(EventPuchaseListKey + Id);
        var offers = pool.DistinctBy(static option => option.CharacterId).Where(option => !EventPlayerUnlocked.ContainsKey(option.CharacterId)
            && Catalogue.GetCharacterById(option.CharacterId) is { locked: true, isbatsman: true }).ToArray();
        if (known.Count > 0) offers = [.. known.Keys.SelectMany(id => offers.Where(option => option.CharacterId == id))];
        else if (entry.CharacterUsedIds.Count > 0) offers = [.. offers.Where(option => entry.CharacterUsedIds.Contains(option.CharacterId))];
        var isDraw = known.Count == 0 && offers.Length > MaxPlayerPurchaseForEvents;
        if (isDraw) offers = [.. offers.OrderBy(static _ => Game.Current.Chance.Float())];
        EventPlayerPurchaseFinalList.AddRange(offers.Take(places)
            .Select(static option => new Offer(Catalogue.GetCharacterById(option.CharacterId)!, option.Cost, option.Lvl)));
        if (EventPlayerPurchaseFinalList.Count == 0) return;
        if (isDraw)
            PlayerPrefsHelper.SaveDictionary2Int(EventPlayerPurchaseFinalList.ToDictionary(static offer => offer.Legend.id,
                static offer => (offer.Cost, offer.Level)), EventPuchaseListKey + Id);
        if (isDraw || known.Count > 0 && entry.CharacterUsedIds.Count == 0) _ = SetCharacterStateAsync(entry);
    }

    /// <summary>Another device of the player offers him the same. What finds no answer is told again the next time.</summary>
    private async Task SetCharacterStateAsync(PlayerEventEntryResponse entry)
    {
        string[] legends = [.. EventPlayerPurchaseFinalList.Select(static offer => offer.Legend.id)];
        var reply = await NetworkService.ApiService.SetCharacterStateAsync(new SetDCharacterStateRequest { EventId = entry.EventId,
            TourId = Event.Tour, PlayerId = Me.UserId, CharacterId = { legends } }, static _ => { });
        if (reply is not { Status: "success" })
        {
            Log.Warn("Event relate..Api failed....squadBase.OnPropertiesSet() SetCharacterStateAsync ");
            return;
        }
        Log.Info($"Event__SetCharacterStateResponse={reply.Status}");
        if (entry.CharacterUsedIds.Count == 0) entry.CharacterUsedIds.Add(legends);
    }
}
