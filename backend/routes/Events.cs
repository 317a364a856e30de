/*
 * Carries a player through a timed event, from the paid entry to the prize. Enter stores an entry,
 * Opponent notes when a match begins, and Play uses up that note, counts the attempt and keeps the
 * best result of each match; a further Enter pays for three more. Table sets the stored results
 * among rivals drawn from the event's seed, and the place found there decides what Claim gives or
 * Settle mails. Entries, start times and paid steps lie in the call's store under the player's id,
 * and a changed entry is written back through Save.
 */
using Api;
using Google.Protobuf;

namespace Quorvale.Backend;

/// <summary>
/// Events: a few matches an entry, and a table of all scores. A new one begins every week, and its kind says what counts; the last one stays
/// open for its prizes.
/// </summary>
internal static class Events
{
    /// <summary>No match is over sooner; and one that began in time may end so much later than the event.</summary>
    private const int ShortestMatch = 15, LongestMatch = 900;

    /// <summary>
    /// Begun and Played each have one slot for a player, with no event in the key, so a second
    /// start overwrites the first. Teams is keyed by tour and match.
    /// </summary>
    private const string Begun = "event match", Played = "event matches", Teams = "event teams";

    /// <summary>
    /// Twelve attempts are three for the first entry and three for each of three re-entries: 3 * (1
    /// + 3). NeedsNewEntry looks for the paid steps 0 to 2, so the two must change together.
    /// </summary>
    private const int FirstEntry = 1, NextEntry = 2, MostAttempts = 12;
    public const int MatchesInEntry = 3;
    /// <summary>
    /// Limits both what Buy lends and what Offered accepts; the message in Buy names the number
    /// too.
    /// </summary>
    private const int MostLegendsLent = 2;
    /// <summary>
    /// Unclaimed is a value of RewardsClaim, the other two are values of RewardsClaimState. Both
    /// fields are 0 while nothing is decided and 1 once the prize was claimed.
    /// </summary>
    private const int Unclaimed = 2, Settled = 4, NoReward = 3;

    public static GetCurrentAndLastEndedEventsResponse List(Call call, Asked asked)
    {
        // The next event is read without a null check, so the book has to return one. The other
        // two may be missing and then leave their fields unset.
        var (current, last, next) = EventBook.Now(call);
        return new GetCurrentAndLastEndedEventsResponse { CurrentEvent = current?.Info, LastEndedEvent = last?.Info, UpcomingEvent = next.Info };
    }

    public static EnterEventResponse Enter(Call call, EnterEventRequest request)
    {
        var user = call.Player;
        var run = Running(call, request.EventId);
        var entry = Entry(call, run.Id);
        if (user.CloudData.MaxTrophy < call.Setting("event", "trophy")) throw new Refusal(403, "WIN MORE TROPHIES FIRST");
        if (request.EntryType == FirstEntry)
        {
            // Asking again for a first entry finds the stored one and costs nothing.
            if (entry == null)
            {
                // The tour is fixed here. Fees, legends, rivals and prizes go by the stored TourId
                // afterwards, even if the player wins more trophies during the event.
                entry = new PlayerEventEntryResponse { EventId = run.Id, TourId = TourNumber(call, user), LeaderboardNo = 1 };
                Pay(user, run.EntryFeeOf(entry.TourId).EntryFee_, run.EntryFeeOf(entry.TourId).EntryFeeType);
            }
        }
        else if (request.EntryType == NextEntry && entry != null)
        {
            // After 3, 6 and 9 attempts the step is 0, 1 and 2. After 4 the remainder refuses it,
            // before the first match the step is -1, and at 12 no step is left.
            var step = entry.AttemptCount / MatchesInEntry - 1;
            if (entry.AttemptCount % MatchesInEntry != 0 || step < 0 || entry.AttemptCount >= MostAttempts) throw new Refusal(409, "NO NEW ENTRY IS NEEDED");
            // The mark of a paid step keeps a repeated request from paying twice before the next
            // match is played.
            if (call.Store.Bytes(call.PlayerId, "event_reentry", $"{run.Id} {step}") == null)
            {
                Pay(user, run.ReentryFeeOf(entry.TourId, step).ReentryFee, run.ReentryFeeOf(entry.TourId, step).ReentryFeeType);
                call.Store.Put(call.PlayerId, "event_reentry", $"{run.Id} {step}", [1]);
            }
        }
        else throw new Refusal(400, "THERE IS NO SUCH ENTRY");
        // Save works out ReenterState from the paid steps, so it comes after the mark is stored
        // and before the answer reads the entry.
        Save(call, entry);
        return new EnterEventResponse
        {
            Success = true, EventId = run.Id, Tour = entry.TourId, LeaderboardId = 1, TotalAttempts = entry.AttemptCount, ReenterState = entry.ReenterState,
        };
    }

    private static void Pay(User user, int fee, string currency)
    {
        // Any currency with "coin" in its name, in upper or lower case, is paid in coins; whatever
        // else is named costs gems.
        if (currency.Contains("coin", StringComparison.OrdinalIgnoreCase)) user.PayCoins(fee);
        else user.PayGems(fee);
    }

    public static PlayerEventEntryResponse Get(Call call, Asked asked) => Entry(call, asked["event_id"]) ?? throw Refusal.Unknown("entry");

    /// <summary>Matches in all events so far.</summary>
    public static int MatchesPlayed(Call call) => call.Store.Bytes(call.PlayerId, Played, "") is { } count ? BitConverter.ToInt32(count) : 0;

    /// <summary>The best runs of each of the three matches count.</summary>
    public static PlayMatchResponse Play(Call call, PlayMatchRequest request)
    {
        var entry = Entry(call, request.EventId) ?? throw Refusal.Unknown("entry");
        var run = Run(call, entry);
        var match = request.Match ?? throw new Refusal(400, "THE RESULT IS INCOMPLETE");
        if (match.MatchNumber is < 1 or > MatchesInEntry || match.Runs < 0 || match.Runs > run.Kind.MostScore)
            throw new Refusal(400, "THIS RESULT IS NOT POSSIBLE");
        // The attempts counted so far set the match that is due: after 4 of them, 4 % 3 + 1 makes
        // it match 2. A result sent twice carries the old number and is refused.
        if (NeedsNewEntry(call, entry) || match.MatchNumber != entry.AttemptCount % MatchesInEntry + 1)
            throw new Refusal(409, "THIS MATCH WAS COUNTED ALREADY");
        // This deletes the note of the start, so it stands after the other checks: a result
        // refused above leaves the match open.
        TakeBegun(call, run, match.Runs);
        entry.AttemptCount++;
        while (entry.MatchResult.Count < match.MatchNumber) entry.MatchResult.Add(new MatchResult { MatchNumber = entry.MatchResult.Count + 1 });
        // The list has just been filled up to this number, so the index exists. With 40 runs in
        // attempt 1 and 30 in attempt 4, match 1 keeps its 40.
        var best = entry.MatchResult[match.MatchNumber - 1];
        (best.Runs, best.Stadium) = (Math.Max(best.Runs, match.Runs), run.Kind.GroundOf(match.MatchNumber));
        entry.TotalRuns = entry.MatchResult.Sum(result => result.Runs);
        Save(call, entry);
        return new PlayMatchResponse { Success = true, ReenterState = entry.ReenterState, TotalAttempts = entry.AttemptCount };
    }

    /// <summary>
    /// Only a match counts for which the game has asked for an opponent, while the event was running. Whoever
    /// left it without a run may do so at once.
    /// </summary>
    private static void TakeBegun(Call call, EventRun run, int runs)
    {
        // Opponent wrote the time as eight bytes in Unix seconds. Without it no match was begun,
        // or its result was taken already.
        var begun = call.Store.Bytes(call.PlayerId, Begun, "") is { } time ? BitConverter.ToInt64(time)
            : throw new Refusal(409, "THIS MATCH WAS COUNTED ALREADY");
        // A match begun a second before the end can still be handed in until 900 seconds after the
        // end; one begun at the end itself cannot.
        if (begun >= run.End || call.Now >= run.End + LongestMatch) throw new Refusal(403, "THE EVENT HAS ENDED");
        // The note is still there after this refusal, so the same result can be sent again later.
        // A negative span, from a clock set back, passes.
        if (runs > 0 && call.Now - begun is >= 0 and < ShortestMatch && !call.Server.Settings.DeveloperTools)
            throw new Refusal(425, "THIS MATCH HAS ONLY BEGUN");
        // One start is good for one result, because the note goes as soon as the result is taken.
        call.Store.Drop(call.PlayerId, Begun, "");
        call.Store.Put(call.PlayerId, Played, "", BitConverter.GetBytes(MatchesPlayed(call) + 1));
    }

    /// <summary>Three matches are played for each entry that was paid.</summary>
    private static bool NeedsNewEntry(Call call, PlayerEventEntryResponse entry) =>
        entry.AttemptCount >= MatchesInEntry * (1 + Enumerable.Range(0, 3)
            .Count(step => call.Store.Bytes(call.PlayerId, "event_reentry", $"{entry.EventId} {step}") != null));

    /// <summary>
    /// Two routes ask for the same table with different requests; both overloads only pick out the
    /// event's id.
    /// </summary>
    public static LeaderboardRecordList Table(Call call, Asked asked) => Table(call, asked["event_id"]);

    public static LeaderboardRecordList Table(Call call, EventLeaderBoardRequest request) => Table(call, request.EventId);

    private static LeaderboardRecordList Table(Call call, string id)
    {
        // Entry must not be used here: once an event has ended it asks RankOf, which builds this
        // table, and the calls would go round without end.
        var entry = Stored(call, id) ?? throw Refusal.Unknown("entry");
        var run = Run(call, entry);
        // Many play in the first hours: nobody comes into an empty room.
        var part = Math.Sqrt(Math.Clamp((call.Now - run.Start) / (double)(run.End - run.Start), 0, 1));
        // The fixed seed gives the same draws at each request, so rivals keep their results.
        // Another draw, or another order of draws, would change the table in the middle of an
        // event.
        var (random, tour) = (new Random(run.Seed), int.TryParse(entry.TourId, out var played) ? played : 1);
        var own = Row(call.Player.Username, call.Player.ProfileImage, call.Player.CloudData.AcademyLevel, Rivals.Face(call.Player), entry.MatchResult);
        own.UserId = call.PlayerId;
        var rows = new List<LeaderboardRecord> { own };
        var names = Rivals.Names(call.Data, random, run.Players + EventBook.GuestsOf(call, run, entry.TourId));
        // Name 0 is passed over, for the player's own row takes that place.
        for (var i = 1; i < names.Length; i++)
        {
            // The draw gives 1 to 8. A quarter through the event, part is 0.5: a 1 has played
            // nothing, a 2 one match, and from 6 on all three. At the end everybody has played at
            // least one.
            var matches = Math.Min(MatchesInEntry, (int)(part * (1 + random.Next(8))));
            // All are drawn, also those to come: what has been played stays as it is while time goes by.
            MatchResult[] results = [.. Enumerable.Range(1, MatchesInEntry)
                .Select(match => new MatchResult { MatchNumber = match, Runs = run.RivalScore(random, tour) })];
            rows.Add(Row(names[i], Rivals.Badge(call.Data, names[i]), random.Next(1, 12),
                Rivals.Face(call.Data, names[i], tour - 1), results.Take(matches)));
        }
        // The sort is stable and the player's row was added first, so he stands before rivals with
        // the same score.
        rows = [.. rows.OrderByDescending(row => row.Score)];
        // Equal scores still get different ranks. The player's row is the same object in both
        // lists of the answer, so its rank shows in UserRecords too.
        for (var i = 0; i < rows.Count; i++) rows[i].Rank = i + 1;
        return new LeaderboardRecordList { Records = { rows }, UserRecords = { own }, Total = rows.Count };
    }

    public static PurchaseCharacterResponse Buy(Call call, PurchaseCharacterRequest request)
    {
        var run = Running(call, request.EventId);
        var entry = Entry(call, request.EventId) ?? throw new Refusal(409, "A NEW EVENT HAS BEGUN: ENTER IT FIRST");
        var legend = run.LegendOf(entry.TourId, request.CharacterId) ?? throw Refusal.Unknown("legend");
        // A legend lent already is answered with success and not paid for again.
        if (!entry.CharacterIds.Contains(legend.CharacterId))
        {
            // Too many legends or too few gems give a message without Success instead of a
            // refusal, and nothing has changed by then.
            if (entry.CharacterIds.Count >= MostLegendsLent) return new PurchaseCharacterResponse { Message = "TWO LEGENDS ARE ENOUGH FOR ONE EVENT" };
            if (call.Player.Currencies.Gems < legend.Cost) return new PurchaseCharacterResponse { Message = "NOT ENOUGH GEMS" };
            call.Player.PayGems(legend.Cost);
            entry.CharacterIds.Add(legend.CharacterId);
            Save(call, entry);
        }
        return new PurchaseCharacterResponse { Success = true, PurchasedCharacterIds = { entry.CharacterIds } };
    }

    public static SetCharacterStateResponse Offered(Call call, SetDCharacterStateRequest request)
    {
        var entry = Entry(call, request.EventId) ?? throw Refusal.Unknown("entry");
        // One unknown legend refuses the whole list before the stored one is cleared. An accepted
        // list replaces the former one, and an empty one just clears it.
        if (request.CharacterId.Count > MostLegendsLent || request.CharacterId.Any(id => Run(call, entry).LegendOf(entry.TourId, id) == null))
            throw Refusal.Unknown("legend");
        entry.CharacterUsedIds.Clear();
        entry.CharacterUsedIds.Add(request.CharacterId);
        Save(call, entry);
        return new SetCharacterStateResponse { Status = "success" };
    }

    /// <summary>The prize of an event that has ended, by the final place.</summary>
    public static GlobalRewardsResp Claim(Call call, ClaimEventRewardRequest request)
    {
        var entry = Entry(call, request.EventId) ?? throw Refusal.Unknown("entry");
        if (call.Now < Run(call, entry).Final) throw new Refusal(403, "THERE IS NO PRIZE TO CLAIM NOW");
        return call.Once("event_reward", entry.EventId, () =>
        {
            // Whoever comes late still gets it, unless a letter has brought it.
            if (entry.RewardsClaimState == Settled) throw new Refusal(403, "THIS PRIZE CAME BY MAIL");
            var prize = PrizeOf(call, entry) ?? throw new Refusal(403, "NO PRIZE FOR THIS PLACE");
            (entry.RewardsClaim, entry.RewardsClaimState) = (1, 1);
            // The claimed state is stored before the rewards are handed out.
            Save(call, entry);
            return new Rewards(call, call.Player).All(prize).Given;
        });
    }

    /// <summary>What the final place brings; nothing below the last prize.</summary>
    private static GlobalRewardsType[]? PrizeOf(Call call, PlayerEventEntryResponse entry)
    {
        // The place has to equal a prize's rank exactly. Sums of zero are left out: a prize of
        // coins and a chest, without gems, gives two rewards.
        var rank = RankOf(call, entry.EventId);
        return Run(call, entry).PrizesOf(entry.TourId).FirstOrDefault(prize => prize.Rank == rank) is not { } prize ? null
            : [.. new[] { Mail.Money("coins", prize.Coins), Mail.Money("gems", prize.Gems) }.Where(static sum => sum.Unit > 0),
                .. prize.Chest == null ? []
                    : new[] { new GlobalRewardsType { Id = EventBook.KitOf(prize.Chest.Type, entry.TourId), Type = "chest", Unit = 1 } }];
    }

    /// <summary>A prize that nobody has fetched in time comes by mail.</summary>
    public static void Settle(Call call)
    {
        foreach (var entry in call.Store.GetAll<PlayerEventEntryResponse>(call.PlayerId, "event"))
        {
            // Passes over entries that are claimed, settled or without a prize, those whose event
            // the book no longer finds, and those that can still be claimed, up to and including
            // ClaimUntil.
            if (entry.RewardsClaimState != 0 || EventBook.Find(call, entry.EventId) is not { } run || call.Now <= run.ClaimUntil) continue;
            if (PrizeOf(call, entry) is { } prize)
                Mail.Send(call, call.PlayerId, entry.EventId, "mission_bat", $"{run.Info.Name} IS OVER",
                    $"You made place {RankOf(call, entry.EventId)}, and never came for your prize.", prize);
            (entry.RewardsClaim, entry.RewardsClaimState) = (1, Settled);
            // Stored even when no letter was sent, so that the next call does not work out the
            // place again.
            Save(call, entry);
        }
    }

    public static GenericResponse Settle(Call call, ClaimEventRewardRequest request)
    {
        // Entry has to run first: after the final time it turns an undecided entry into one that
        // waits or one without a prize, and the check below relies on that.
        var entry = Entry(call, request.EventId) ?? throw Refusal.Unknown("entry");
        if (request.Claim != Settled) throw new Refusal(400, "THERE IS NO SUCH STATE");
        // A prize that waits goes on waiting.
        if (call.Now < Run(call, entry).Final || entry is { RewardsClaim: Unclaimed, RewardsClaimState: 0 }) throw new Refusal(409, "YOUR PRIZE STILL WAITS");
        entry.RewardsClaimState = Settled;
        Save(call, entry);
        return new GenericResponse { Success = true };
    }

    public static GetTeamBotDataResponse Opponent(Call call, Asked asked)
    {
        // Numbers out of range are brought to the nearest tour or match, not refused.
        var (tour, match) = (Math.Clamp(asked.Int("tourId"), 1, call.Data.Tours.All.Count), Math.Clamp(asked.Int("matchAttempts"), 1, MatchesInEntry));
        // Play needs this time. Asking again starts the match anew, and with it the shortest time
        // before runs are accepted.
        call.Store.Put(call.PlayerId, Begun, "", BitConverter.GetBytes(call.Now));
        var lineUp = call.Player.PrivateData.Deck.Outdoor[0].Squad;
        // A legend the player does not own counts as level 1. The squad must not be empty, since
        // Average and Max throw on an empty list.
        int[] levels = [.. lineUp.Select(id => call.Player.Legend(id)?.Level ?? 1)];
        // A team set by the owner goes before a drawn one. With a mean level of 5.4, matches 1, 2
        // and 3 ask for levels 4, 5 and 6, and never less than 1.
        return OwnersBook.Get<GetTeamBotDataResponse>(call, Teams, $"{tour} {match}") ?? new GetTeamBotDataResponse
        {
            TeamBotData = Rivals.Next(call, tour - 1,
                // The first bowlers are easier than the player's own, the last ones better: everybody has his chance, whatever he has trained.
                Math.Max(1, (int)Math.Round(levels.Average()) + match - 2), tour,
                spared: [.. call.Player.PrivateData.Deck.Outdoor.SelectMany(static lineUp => lineUp.Squad)], mostLevel: levels.Max() + 1).Team,
        };
    }

    /// <summary>The owner's own team for a match of an entry.</summary>
    public static GenericResponse SetTeam(Call call, CreateTeamBotDataRequest request) =>
        SetTeam(call, request.TourId, request.MatchAttempts, request.TeamBotData);

    /// <summary>The same, where there is one already.</summary>
    public static GenericResponse ChangeTeam(Call call, UpdateTeamBotRequest request) => OwnersBook.Get<GetTeamBotDataResponse>(call, Teams,
        $"{request.TourId} {request.MatchAttempts}") == null
        ? new GenericResponse { Message = "NO TEAM OF YOURS PLAYS THERE YET" } : SetTeam(call, request.TourId, request.MatchAttempts, request.TeamBotData);

    private static GenericResponse SetTeam(Call call, string tourId, string matchAttempts, TeamDataBot? team)
    {
        if (!int.TryParse(tourId, out var tour) || tour < 1 || tour > call.Data.Tours.All.Count
            || !int.TryParse(matchAttempts, out var match) || match is < 1 or > MatchesInEntry)
            throw Refusal.Unknown("match");
        // The key is made from the parsed numbers, as in Opponent, so "01" and "1" mean the same
        // match. It holds no event id: the team is not tied to one event.
        OwnersBook.Put(call, Teams, $"{tour} {match}", new GetTeamBotDataResponse { TeamBotData = Rivals.Complete(call.Data, team) });
        return new GenericResponse { Success = true, Message = $"IT PLAYS MATCH {match} IN TOUR {tour}" };
    }

    private static LeaderboardRecord Row(string name, string badge, int level, string captain, IEnumerable<MatchResult> results)
    {
        var row = new LeaderboardRecord { Username = name, TeamBadge = badge, AcademyLevel = level, MatchCharacters = { captain }, MatchResult = { results } };
        row.Score = row.MatchResult.Sum(result => result.Runs);
        return row;
    }

    /// <summary>
    /// Builds the whole table at each call. Before the event ends the place can still change from
    /// one call to the next.
    /// </summary>
    private static long RankOf(Call call, string id) => Table(call, id).UserRecords[0].Rank;

    /// <summary>The entry as it stands; once the event has ended it tells whether a prize waits.</summary>
    private static PlayerEventEntryResponse? Entry(Call call, string id)
    {
        if (Stored(call, id) is not { } entry) return null;
        // Only an undecided entry is looked at, so a state that was stored once is not worked out
        // again.
        if (entry.RewardsClaimState == 0 && entry.RewardsClaim == 0 && Run(call, entry) is var run && call.Now >= run.Final)
        {
            // Changes only the object that is returned; it reaches the store if the caller saves
            // the entry.
            entry.RewardsClaim = Unclaimed;
            if (RankOf(call, id) is var rank && run.PrizesOf(entry.TourId).All(prize => prize.Rank != rank)) entry.RewardsClaimState = NoReward;
        }
        return entry;
    }

    private static PlayerEventEntryResponse? Stored(Call call, string id) => call.Store.Get<PlayerEventEntryResponse>(call.PlayerId, "event", id);

    private static void Save(Call call, PlayerEventEntryResponse entry)
    {
        // Worked out anew at each save: 3 attempts with no paid step need a new entry, and with
        // step 0 paid there is room up to 6.
        entry.ReenterState = NeedsNewEntry(call, entry);
        call.Store.Put(call.PlayerId, "event", entry.EventId, (IMessage)entry);
    }

    /// <summary>
    /// Finds ended events too, which tables and prizes need; Running accepts only the current one.
    /// </summary>
    private static EventRun Run(Call call, PlayerEventEntryResponse entry) => EventBook.Find(call, entry.EventId) ?? throw Refusal.Unknown("event");

    private static EventRun Running(Call call, string id) =>
        EventBook.Now(call).Current is { } current && current.Id == id ? current : throw new Refusal(403, "THIS EVENT IS NOT RUNNING");

    private static string TourNumber(Call call, User user) => (call.Data.Tours.IndexOf(call.Data.Tours.Highest(user.CloudData.MaxTrophy)) + 1).ToString();
}

internal sealed partial class RouteBook
{
    /// <summary>
    /// Events.Table and Events.Settle have several overloads, and the types of the route decide
    /// which one is bound.
    /// </summary>
    private void AddShop()
    {
        On(Routes.ListLMarketActiveStoreRecords, Shops.Store);
        On(Routes.ListMarketPacksRecords, Shops.Packs);
        On(Routes.ListMarketSlotRecords, Shops.Slots);
        On(Routes.GetOffers, Shops.Offers);
        On(Routes.PurchaseMarketItems, Shops.Buy);
        On(Routes.PurchaseItems, Shops.BuyItem);
        On(Routes.ListInboxMessages, Inbox.List);
        On(Routes.ClaimInboxRewards, Inbox.Claim);
        On(Routes.RedeemCode, Inbox.Redeem);
        On(Routes.DeleteInboxMessages, Inbox.Delete);
        On(Routes.ReadInboxMessages, Inbox.Read);
        On(Routes.ListEvent, Events.List);
        On(Routes.EnterEvent, Events.Enter);
        On(Routes.PlayerEventEntry, Events.Get);
        On(Routes.PlayMatch, Events.Play);
        On(Routes.EventLeaderBoard, Events.Table);
        On(Routes.EventLeaderBoard2, Events.Table);
        On(Routes.PurchaseCharacter, Events.Buy);
        On(Routes.SetCharacterState, Events.Offered);
        On(Routes.ClaimRewardAPI, Events.Claim);
        On(Routes.UpdateEventRewardState, Events.Settle);
        On(Routes.GetEventTeamBot, Events.Opponent);
    }
}
