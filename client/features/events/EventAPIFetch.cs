using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The event of the week: what the backend says of it, how the player stands in it, and the prize of the last one.</summary>
public sealed class EventAPIFetch
{
    public const int MatchesInEntry = 3, MostAttempts = 12;

    private const int FirstEntry = 1, NextEntry = 2, Unclaimed = 2, NoReward = 3, Settled = 4, NotEntered = 404;

    public static EventAPIFetch Instance => Game.Service<EventAPIFetch>();

    /// <summary>Nothing in the pause between two events.</summary>
    public EventInfo? CurrentEvent { get; private set; }

    /// <summary>Nothing until the player has entered.</summary>
    public PlayerEventEntryResponse? Entry { get; private set; }

    private static ApiService Api => NetworkService.ApiService;
    private static UserSession Me => UserSession.Instance;

    /// <summary>The tour by which the player is measured, counted from 1. It is that in which he entered.</summary>
    public string Tour => Entry?.TourId ?? (DataContainer.Instance.toursData.GetHighestUnlockedTour() + 1).ToString();

    public int EntryFee => CurrentEvent?.EntryFee.FirstOrDefault(fee => fee.TourId == Tour)?.EntryFee_ ?? 0;

    /// <summary>Gems for three more matches; nothing while there are some left, or none to be had.</summary>
    public int? ReentryFee
    {
        get
        {
            if (Entry is not { AttemptCount: > 0 and < MostAttempts, ReenterState: true } entry) return null;
            return CurrentEvent?.ReentryTourFee.FirstOrDefault(fee => fee.TourId == Tour)?.ReEntryFee.ElementAtOrDefault(entry.AttemptCount / MatchesInEntry - 1)?.ReentryFee;
        }
    }

    public IEnumerable<TopRankerReward> Prizes =>
        CurrentEvent?.TourRankRewards.FirstOrDefault(prizes => prizes.TourId.ToString() == Tour)?.RankRewards ?? Enumerable.Empty<TopRankerReward>();

    /// <summary>Legends whom the event lends for gems.</summary>
    public IReadOnlyCollection<CharacterPurchaseOption>? CharactersPool => CurrentEvent?.CharactersPool.FirstOrDefault(pool => pool.TourId == Tour)?.Characters;

    /// <returns>False: nobody answers.</returns>
    public async Task<bool> Fetch()
    {
        if (await Api.CurrentAndLastTopScorer(null) is not { } events) return false;
        (CurrentEvent, LastEndedEvent) = (events.CurrentEvent, events.LastEndedEvent);
        if (CurrentEvent == null) Entry = null;
        else return await FetchEntry(CurrentEvent.Id);
        return true;
    }

    /// <summary>Whoever gets no answer has not therefore failed to enter.</summary>
    private async Task<bool> FetchEntry(string id)
    {
        var isAnswered = true;
        Entry = await Api.GetPlayerEventEntry(id, error => isAnswered = error.StatusCode == NotEntered);
        return isAnswered;
    }

    private EventInfo? LastEndedEvent { get; set; }

    public async Task<bool> Enter()
    {
        if (CurrentEvent is not { } now) return false;
        if (await Api.EnterThisEvent(now.Id, Entry == null ? FirstEntry : NextEntry, Complain) is not { Success: true }) return false;
        await Me.Refresh();
        return await FetchEntry(now.Id) && Entry != null;
    }

    /// <summary>Tells the backend what the last match has brought. Until it has heard, the game remembers it.</summary>
    public async Task PostLastMatch()
    {
        if (TopScorerScore.Kept is not { } score) return;
        var isRefused = false;
        var reply = await Api.PostTopScorerEventMatchResult(score.EventId, score.Match, score.Match % 2 == 0 ? "Indoor" : "Outdoor", score.Runs,
            error => isRefused = error.StatusCode is 400 or 403 or 404 or 409);
        if (isRefused || reply is { Success: true }) TopScorerScore.Forget();
    }

    public async Task<IReadOnlyList<RankItemData>?> Leaderboard()
    {
        if (CurrentEvent is not { } now || await Api.AnyEventLeaderboard(now.Id, static _ => { }) is not { } table) return null;
        var prizes = Prizes.ToDictionary(static prize => prize.Rank);
        return [.. table.Records.Select(row => new RankItemData((int)row.Rank, row.Username ?? "", row.AcademyLevel, row.TeamBadge,
            prizes.GetValueOrDefault((int)row.Rank)?.Gems ?? 0, prizes.GetValueOrDefault((int)row.Rank)?.Coins ?? 0, prizes.GetValueOrDefault((int)row.Rank)?.Chest?.AssetUrl ?? "",
            (int)row.Score, row.UserId == Me.UserId))];
    }

    /// <summary>The prize of the event that ended last, if one waits.</summary>
    public async Task<IReadOnlyList<Gain>?> ClaimLast()
    {
        if (LastEndedEvent is not { } last || await Api.GetPlayerEventEntry(last.Id, static _ => { }) is not { RewardsClaim: Unclaimed, RewardsClaimState: not (NoReward or Settled) } entry) return null;
        var place = (entry.LeaderboardNo ?? 1).ToString();
        if (await Me.ClaimEventReward(last.Id, place, entry.TourId) is not { } reward) return null;
        _ = Api.UpdateEventRewardState(last.Id, place, entry.TourId, Settled, static _ => { });
        return reward;
    }

    private static void Complain(ApiResponseException error) =>
        GenericToastMsg.Instance.ShowToast(ToastIcon.Error, InternetChecker.connected ? error.Message : "CHECK INTERNET CONNECTION");
}

/// <summary>The runs of the event match that is played, or was played last. They are kept until the backend has them.</summary>
public sealed record TopScorerScore(int Match, int Runs, string EventId)
{
    private const string Key = "TopScorerCurrentMatchScore";

    public static TopScorerScore? Kept => Preferences.GetText(Key).Split(',') is [var match, var runs, var id] && int.TryParse(match, out var number) && int.TryParse(runs, out var count)
        ? new(number, count, id) : null;

    public void Keep() => Preferences.Set(Key, $"{Match},{Runs},{EventId}");
    public static void Forget() => Preferences.Set(Key, "");
}
