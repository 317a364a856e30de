using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What the player sees of the events.</summary>
public enum EventStatus { EventWillStartIn, EventOngoing, EventResultsCalculationGoingOn, EventEnded, EventNotAvailable }

/// <summary>How he stands to the prize of the one that ended last.</summary>
public enum EventRewardStatus { RewardNotClaimed, RewardClaimed, NotParticipated, NotEligibleForReward }

/// <param name="Rows">The whole table.</param>
/// <param name="Own">The player's place in it, or below it.</param>
public sealed record EventBoard(IReadOnlyList<RankItemData> Rows, RankItemData Own)
{
    public int Rank => Own.rank;
}

/// <summary>The event of the week, the one before and the next: what the backend says of them, and how the player stands in each.</summary>
public sealed class EventAPIFetch
{
    public const int MatchesInEntry = 3, MostAttempts = 12;

    private const int Tours = 7;

    private const int FirstEntry = 1, NextEntry = 2, Unclaimed = 2, NoReward = 3, Settled = 4, NotEntered = 404, Counted = 409, TooSoon = 425,
        SecondsBeforeStart = 10, SecondsToNextWord = 5;

    private bool isKnown;

    public static EventAPIFetch Instance => Game.Service<EventAPIFetch>();

    /// <summary>Nothing in the pause between two events.</summary>
    public EventInfo? CurrentEvent { get; private set; }
    public EventInfo? LastEndedEvent { get; private set; }
    public EventInfo? UpcomingEvent { get; private set; }

    /// <summary>In the running event; nothing until the player has entered.</summary>
    public PlayerEventEntryResponse? Entry { get; private set; }

    public PlayerEventEntryResponse? LastEntry { get; private set; }

    /// <summary>The first three, as the table was seen last: the scores to beat.</summary>
    public IReadOnlyList<RankItemData> GetTop3PlyersData { get; private set; } = [];

    /// <summary>The player's own runs, as the table was seen last.</summary>
    public int OwnRuns { get; private set; }

    /// <summary>What an event is called; without a name of its own, after its kind.</summary>
    public static string NameOf(EventInfo? what) =>
        what is { Name: { Length: > 0 } name } ? TextBlock.Escape(name.ToUpperInvariant()) : EventKind.Of(what).Name;

    public EventInfo? Of(EventTurn turn) => turn switch
    {
        EventTurn.Last => LastEndedEvent,
        EventTurn.Now => CurrentEvent,
        EventTurn.Next => UpcomingEvent,
        _ => null,
    };

    private static ApiService Api => NetworkService.ApiService;
    private static UserSession Me => UserSession.Instance;

    /// <summary>The tour by which the player is measured, counted from 1. It is that in which he entered.</summary>
    public string Tour => Entry?.TourId ?? HighestTour;
    private static string HighestTour => (DataContainer.Instance.toursData.GetHighestUnlockedTour() + 1).ToString();

    public EntryFee? EntryFee => CurrentEvent?.EntryFee.ElementAtOrDefault(PlaceOf(Tour));

    /// <summary>Fees and prizes stand in the order of the tours.</summary>
    public static int PlaceOf(string tour) => int.TryParse(tour, out var number) && number is >= 1 and <= Tours ? number - 1 : 0;

    /// <summary>Whoever is not in yet gets in as long as the event takes players.</summary>
    public bool MayGoIn => GetEventStatus == EventStatus.EventOngoing
        && (Entry != null || CurrentEvent!.Status.Contains("ongoing", StringComparison.OrdinalIgnoreCase));

    public EventStatus GetEventStatus
    {
        get
        {
            if ((CurrentEvent ?? LastEndedEvent) is not { } latest) return EventStatus.EventNotAvailable;
            if (IsReckoned(latest) || latest == CurrentEvent && IsPast(latest.EndTime)) return EventStatus.EventResultsCalculationGoingOn;
            if (CurrentEvent == null) return EventStatus.EventEnded;
            return Entry == null && UntilStart(latest) > TimeSpan.Zero ? EventStatus.EventWillStartIn : EventStatus.EventOngoing;
        }
    }

    /// <summary>Whoever is not in yet gets in a few seconds after it has begun.</summary>
    public static TimeSpan UntilStart(EventInfo what) => TimeUtils.GetTimeRemaining(what.StartTime / 1000 + SecondsBeforeStart);

    public EventRewardStatus GetRewardClaimStatus => LastEntry switch
    {
        null => EventRewardStatus.NotParticipated,
        { RewardsClaimState: NoReward } => EventRewardStatus.NotEligibleForReward,
        { RewardsClaimState: Settled } or { RewardsClaimState: 1, RewardsClaim: 1 } => EventRewardStatus.RewardClaimed,
        _ => EventRewardStatus.RewardNotClaimed,
    };

    /// <summary>The last one has ended, and its places are not certain yet.</summary>
    public bool IsLastReckoned => LastEndedEvent is { } last && IsReckoned(last);

    /// <summary>He took part in the last one, and has not looked yet how it ended.</summary>
    public bool ResultWaits => LastEndedEvent != null && !IsLastReckoned && LastEntry != null && GetRewardClaimStatus != EventRewardStatus.RewardClaimed;

    public bool IsParticipatedInEventAndRewardNotClaimed =>
        LastEndedEvent != null && !IsLastReckoned && GetRewardClaimStatus == EventRewardStatus.RewardNotClaimed;

    /// <summary>What three more matches cost; nothing while there are some left, or none to be had.</summary>
    public ReEntryFee? ReentryFee => Entry is not { AttemptCount: > 0 and < MostAttempts,
        ReenterState: true } entry || entry.AttemptCount % MatchesInEntry != 0 ? null
        : CurrentEvent?.ReentryTourFee.ElementAtOrDefault(PlaceOf(Tour))?.ReEntryFee.ElementAtOrDefault(entry.AttemptCount / MatchesInEntry - 1);

    /// <summary>There are no more matches to be had.</summary>
    public bool HasPlayedAll => Entry is { AttemptCount: >= MostAttempts, ReenterState: true };

    /// <summary>Legends whom the event lends for gems.</summary>
    public IReadOnlyCollection<CharacterPurchaseOption>? GetCharactersPool =>
        CurrentEvent?.CharactersPool.FirstOrDefault(pool => pool.TourId == Tour)?.Characters;

    /// <summary>From these highest trophies on a player may take part.</summary>
    public static int trophyRequiredForTheEvents => DataContainer.Instance.GetConfigValue("event", "trophy", 0);

    public static bool IsOpen => Me.MaxTrophy >= trophyRequiredForTheEvents;

    /// <summary>Nothing is known of the events yet, or it is older than their end, or than the next one's start.</summary>
    public bool IsOutdated => !isKnown ? IsOpen : CurrentEvent is { } now && IsPast(now.EndTime) || UpcomingEvent is { } next && IsPast(next.StartTime);

    public static bool IsCoins(string type) => type.Contains("coin", StringComparison.OrdinalIgnoreCase);
    public static bool CanPay(string type, int fee) => (IsCoins(type) ? Me.Coins : Me.Gems) >= fee;

    public static IEnumerable<TopRankerReward> PrizesOf(EventInfo? what, string tour) =>
        what?.TourRankRewards.ElementAtOrDefault(PlaceOf(tour))?.RankRewards ?? Enumerable.Empty<TopRankerReward>();

    /// <summary>What each place wins. Where two stand for one place, the first counts.</summary>
    public static Dictionary<int, TopRankerReward> PrizeOfPlace(EventInfo? what, string tour) =>
        PrizesOf(what, tour).DistinctBy(static prize => prize.Rank).ToDictionary(static prize => prize.Rank);

    /// <summary>The same, once for places that win the same; and the last of these.</summary>
    public static IEnumerable<(TopRankerReward Prize, int Last)> PlacesOf(EventInfo? what, string tour)
    {
        (TopRankerReward Prize, int Last)? open = null;
        foreach (var prize in PrizesOf(what, tour))
        {
            if (open is { } same && (same.Prize.Coins, same.Prize.Gems, same.Prize.Chest?.Type) == (prize.Coins, prize.Gems, prize.Chest?.Type))
                open = (same.Prize, prize.Rank);
            else
            {
                if (open is { } whole) yield return whole;
                open = (prize, prize.Rank);
            }
        }
        if (open is { } last) yield return last;
    }

    /// <returns>False: nobody answers.</returns>
    public async Task<bool> FetchCurrentAndLastTopScorerEvents()
    {
        if (await Api.CurrentAndLastTopScorer(null) is not { } events) return false;
        var isSame = CurrentEvent?.Id == events.CurrentEvent?.Id;
        (CurrentEvent, LastEndedEvent, UpcomingEvent) = (events.CurrentEvent, events.LastEndedEvent, events.UpcomingEvent);
        if (!isSame) (Entry, GetTop3PlyersData, OwnRuns) = (null, [], 0);
        if (LastEntry?.EventId != LastEndedEvent?.Id) LastEntry = null;
        var isRead = CurrentEvent == null || await FetchPlayerEventEntry();
        // A prize may wait there.
        isKnown = isRead && (LastEndedEvent is not { } last || await ReadEntry(last.Id, entry => LastEntry = entry));
        Message.Publish(new EventChanged());
        return isRead;
    }

    /// <summary>The fee is taken once: the backend knows who is in, and the balance is its own.</summary>
    public async Task<bool> EnterThisEvent()
    {
        if (CurrentEvent is not { } now || await Api.EnterThisEvent(now.Id, Entry == null ? FirstEntry : NextEntry, Trouble.Tell) == null) return false;
        // Nobody has risen or fallen in a table in which he has never stood.
        if (Entry == null) Preferences.Delete(Constants.PlayerPrefNames.TopScorerSessionLastRank);
        await Me.Refresh();
        return await FetchPlayerEventEntry() && Entry != null;
    }

    /// <summary>Only a match counts of which the backend knows. If it could not hear when this one began, it hears while it is played.</summary>
    public static async Task AnnounceMatch(int match, int tour)
    {
        do await Delay.RealSeconds(SecondsToNextWord);
        while (TopScorerScore.Kept?.Match == match && (!InternetChecker.connected || await Api.GetEventTeamBotAsync(match, tour, static _ => { }) == null));
    }

    /// <summary>Tells the backend what the last match has brought. Until it has heard, the game remembers it.</summary>
    /// <returns>Whether there is nothing left to tell.</returns>
    public async Task<bool> PostEventMatchResult()
    {
        if (TopScorerScore.Kept is not { } score) return true;
        var refusal = 0L;
        var reply = await Api.PostTopScorerEventMatchResult(score.EventId, score.Match, score.Match % 2 == 0 ? "Indoor" : "Outdoor",
            score.Runs, error => refusal = error.StatusCode);
        if (refusal == TooSoon)
        {
            // Who has left at once, or was heard late, waits until the backend believes that he has played.
            await Delay.RealSeconds(SecondsToNextWord);
            return await PostEventMatchResult();
        }
        if (reply == null && refusal is not (400 or 403 or 404 or 409)) return false;
        if (refusal == Counted && await IsUnheard(score)) return false;
        TopScorerScore.Forget();
        return true;
    }

    /// <summary>Whether the backend still waits for this very match: it never heard that it began.</summary>
    private static async Task<bool> IsUnheard(TopScorerScore score)
    {
        if (await Api.GetPlayerEventEntry(score.EventId, static _ => { }) is not { } entry) return true;
        if (entry.ReenterState || entry.AttemptCount % MatchesInEntry + 1 != score.Match) return false;
        _ = AnnounceMatch(score.Match, PlaceOf(entry.TourId) + 1);
        return true;
    }

    /// <returns>Nothing too where the player isn't in it: he has entered, and a table without him is none of his.</returns>
    public async Task<EventBoard?> FetchEventLeaderboard(EventInfo what)
    {
        if (await Api.AnyEventLeaderboard(what.Id, static _ => { }) is not { } table) return null;
        var isRunning = what.Id == CurrentEvent?.Id;
        var prizes = PrizeOfPlace(what, (isRunning ? Entry : LastEntry)?.TourId ?? HighestTour);
        RankItemData[] rows = [.. table.Records.Select(RowOf)];
        var own = Array.Find(rows, static row => row.isMine) ?? table.UserRecords.Select(RowOf).FirstOrDefault();
        if (isRunning) (GetTop3PlyersData, OwnRuns) = ([.. rows.Take(3)], own?.totalPrize ?? 0);
        return own == null ? null : new EventBoard(rows, own);

        RankItemData RowOf(LeaderboardRecord row) => new((int)row.Rank, row.Username ?? "", row.AcademyLevel, row.TeamBadge,
            prizes.GetValueOrDefault((int)row.Rank)?.Gems ?? 0, prizes.GetValueOrDefault((int)row.Rank)?.Coins ?? 0, (int)row.Score, row.UserId == Me.UserId)
        {
            Face = LeagueApiFetch.FaceOf(row.MatchCharacters.FirstOrDefault(), row.UserId == Me.UserId),
            Note = Numbers.Counted(row.MatchResult.Count, "MATCH", "ES"), Reward = KitOf(prizes.GetValueOrDefault((int)row.Rank)),
        };
    }

    public async Task<IReadOnlyList<Gain>?> ClaimEventReward()
    {
        if (LastEndedEvent is not { } last || LastEntry is not { } entry) return null;
        var reward = await Me.Claims.ClaimEventReward(last.Id, entry.LeaderboardNo?.ToString() ?? "", entry.TourId);
        if (reward != null) await GiveRewardsIfNotClaimed();
        return reward;
    }

    /// <summary>The player has seen how the last event ended, and nothing waits for him.</summary>
    public async Task GiveRewardsIfNotClaimed()
    {
        if (LastEndedEvent is not { } last || LastEntry is not { } entry) return;
        await Api.UpdateEventRewardState(last.Id, entry.LeaderboardNo?.ToString() ?? "", entry.TourId, Settled, static _ => { });
        LastEntry = await Api.GetPlayerEventEntry(last.Id, static _ => { }) ?? LastEntry;
        Message.Publish(new EventChanged());
    }

    private Task<bool> FetchPlayerEventEntry() => ReadEntry(CurrentEvent!.Id, entry => Entry = entry);

    /// <summary>Whoever gets no answer has not therefore failed to enter.</summary>
    private static async Task<bool> ReadEntry(string eventId, Action<PlayerEventEntryResponse?> take)
    {
        var isAnswered = true;
        var entry = await Api.GetPlayerEventEntry(eventId, error => isAnswered = error.StatusCode == NotEntered);
        if (isAnswered) take(entry);
        return isAnswered;
    }

    /// <summary>The kit of a place, as the player's tour gives it.</summary>
    public static GlobalRewardsType? KitOf(TopRankerReward? prize) => prize?.Chest is { } told
        && DataContainer.Instance.chestHolder.Find(told.Type, told.TourNumber) is { } kit
        ? new GlobalRewardsType { Type = "chest", Id = kit.Id, Unit = 1 } : null;

    private static bool IsPast(long milliseconds) => TimeUtils.GetTimeRemaining(milliseconds / 1000) == TimeSpan.Zero;
    private static bool IsReckoned(EventInfo what) =>
        what.RewardsProcessingState.ToLowerInvariant() is var state && (state.Contains("ongoing") || state.Contains("compute"));
}

/// <summary>An event has begun or ended, or the player stands otherwise in it.</summary>
public readonly record struct EventChanged;

/// <summary>The runs of the event match that is played, or was played last. They are kept until the backend has them.</summary>
public sealed record TopScorerScore(int Match, int Runs, string EventId)
{
    private const string Key = "TopScorerCurrentMatchScore", KeyOfPlayer = "TopScorerCurrentMatchScorer";

    public static TopScorerScore? Kept => Preferences.GetText(Key).Split(',') is [var match, var runs, var id]
        && Preferences.GetText(KeyOfPlayer) == UserSession.Instance.UserId
        && int.TryParse(match, out var number) && int.TryParse(runs, out var count) ? new(number, count, id) : null;

    public void Keep()
    {
        Preferences.Set(Key, $"{Match},{Runs},{EventId}");
        Preferences.Set(KeyOfPlayer, UserSession.Instance.UserId);
    }

    public static void Forget() => Preferences.Set(Key, "");
}
