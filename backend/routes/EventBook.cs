/*
 * Works out events from the clock, the tables and what the owner has stored. A weekly event is not
 * stored: Weekly rebuilds it from its number, while Held builds the owner's from a saved request.
 * Both give an EventRun, whose Info is made on first use through Write or Frame. Create fills the
 * gaps in a request, checks it and only then saves it; Invite and Settle save separate records,
 * which GuestsOf and Held read back. The lists in Info run parallel, one entry for each tour in
 * order, and the lookups by tour depend on that.
 */
using Api;
using Quorvale.Backend.Tables;

namespace Quorvale.Backend;

/// <summary>One event with its times (Unix seconds), its prizes, and who plays in its table.</summary>
/// <param name="Final">From then on its results are certain.</param>
/// <param name="Seed">The same table for the same event.</param>
/// <param name="Averages">What computer teams make in a match, by tour, where the owner has said so.</param>
internal sealed record EventRun(string Id, EventKind Kind, long Start, long End, long Final, long ClaimUntil, int Players, int Seed,
    Func<EventRun, EventInfo> Describe, IReadOnlyList<int>? Averages = null)
{
    /// <summary>
    /// Kept after the first look, so the status texts in it stay as they were at that moment for
    /// the life of this object.
    /// </summary>
    private EventInfo? info;

    /// <summary>All of it, as games read it: made only for whoever looks.</summary>
    public EventInfo Info => info ??= Describe(this);

    public EntryFee EntryFeeOf(string tour) => Info.EntryFee[Index(tour)];

    /// <summary>
    /// The step counts from 0, so step 0 is the fee of retry attempt 1; a step beyond the list
    /// throws.
    /// </summary>
    public ReEntryFee ReentryFeeOf(string tour, int step) => Info.ReentryTourFee[Index(tour)].ReEntryFee[step];

    public IReadOnlyList<TopRankerReward> PrizesOf(string tour) => Info.TourRankRewards[Index(tour)].RankRewards;

    public CharacterPurchaseOption? LegendOf(string tour, string legend) =>
        Info.CharactersPool[Index(tour)].Characters.FirstOrDefault(each => each.CharacterId == legend);

    /// <summary>
    /// The tour counts from 1. An average of 20 gives 10 to 30, since the upper bound of Next is
    /// exclusive. A missing average or 0 leaves the score to the event's kind.
    /// </summary>
    public int RivalScore(Random random, int tour) => Averages?.ElementAtOrDefault(tour - 1) is > 0 and var average
        ? Math.Max(0, average + random.Next(-average / 2, average / 2 + 1)) : Kind.RivalScore(random, tour);

    /// <summary>
    /// Tour "3" gives 2; text that is no number gives the first tour, and numbers out of range go
    /// to the nearest end. The length of EntryFee stands for the other lists too, so they must be
    /// equally long.
    /// </summary>
    private int Index(string tour) => Math.Clamp(int.TryParse(tour, out var number) ? number - 1 : 0, 0, Info.EntryFee.Count - 1);
}

/// <summary>Which events there are: one begins each week, and the owner may hold others. While one of those runs, the weekly one waits.</summary>
internal static class EventBook
{
    /// <summary>
    /// The first three name the kinds of record in the owner's book. Mark sits inside the ids of
    /// the owner's events and is how Find tells them from weekly ones.
    /// </summary>
    private const string Own = "events", Guests = "guests of events", Settled = "settled events", Mark = "_own_";
    /// <summary>
    /// LongestEvent is in days, Day in seconds. MostPrize limits fees and legend costs as well as
    /// prizes, through IsPrice.
    /// </summary>
    private const int Day = 86400, LongestEvent = 60, MostInTable = 100, MostPrize = 100_000, Reentries = 3;

    public static (EventRun? Current, EventRun? Last, EventRun Next) Now(Call call)
    {
        var own = OwnersBook.All<CreateEventRequest>(call, Own).Select(request => Held(call, request)).OrderBy(static run => run.Start).ToArray();
        var week = Weekly(call, NumberAt(call, call.Now));
        // A weekly event may end before its period does, so the week of this moment can already be
        // over with the following one not yet begun.
        var (isOver, running) = (week.End <= call.Now, own.FirstOrDefault(run => run.Start <= call.Now && run.End > call.Now));
        // The week of this moment counts as a candidate only once it is over; otherwise the one
        // before it does. One weekly run is in the list either way, so MaxBy finds something.
        var last = own.Where(run => run.End <= call.Now).Append(isOver ? week : Weekly(call, NumberAt(call, call.Now) - 1)).MaxBy(static run => run.End)!;
        var next = own.Where(run => run.Start > call.Now).Append(Weekly(call, NumberAt(call, call.Now) + 1)).MinBy(static run => run.Start)!;
        // An event of the owner goes before the weekly one. In the very first week the previous
        // number would start before FirstStart, and there is no last event then.
        return (running ?? (isOver ? null : week), last.Start >= call.Data.Event.FirstStart ? last : null, next);
    }

    public static EventRun? Find(Call call, string id)
    {
        // This has to come first: the owner's ids end in their start time, which the line below
        // would read as a week number.
        if (id.Contains(Mark, StringComparison.Ordinal)) return OwnersBook.Get<CreateEventRequest>(call, Own, id) is { } request ? Held(call, request) : null;
        return int.TryParse(id[(id.LastIndexOf('_') + 1)..], out var number) ? Weekly(call, number) : null;
    }

    // What the owner does.

    /// <summary>Whatever the request leaves open is as in the weekly event. The same event again takes the place of the first.</summary>
    public static CreateEventResponse Create(Call call, CreateEventRequest request)
    {
        if (request.Name.Trim() is not { Length: > 0 and <= 40 } || request.Description.Length > 200)
            throw new Refusal(400, "A NAME HAS 1 TO 40 LETTERS, A DESCRIPTION AT MOST 200");
        // A missing time becomes 0, which the next check refuses, so IdOf can read StartTime
        // afterwards.
        var (start, end) = (request.StartTime?.Seconds ?? 0, request.EndTime?.Seconds ?? 0);
        if (end <= Math.Max(start, call.Now) || end - start > LongestEvent * (long)Day || start < call.Data.Event.FirstStart)
            throw new Refusal(400, $"AN EVENT ENDS AFTER NOW AND ITS START, WITHIN {LongestEvent} DAYS");
        // The id comes from the start time, so a request with the same start replaces the saved
        // event.
        var id = IdOf(call, request);
        // Events may touch but not overlap: one that ends at 200 lets another begin at 200. The
        // saved event with the same id is left out, or it could not be replaced.
        if (OwnersBook.All<CreateEventRequest>(call, Own)
            .Any(other => IdOf(call, other) != id && other.StartTime.Seconds < end && other.EndTime.Seconds > start))
            throw new Refusal(409, "ANOTHER OF YOUR EVENTS RUNS AT THIS TIME");
        // Filling comes before checking, because Check refuses values that are still open, such as
        // a MaxBot of 0, and needs the tour numbers that Complete writes.
        Complete(call, request);
        Check(call, request);
        OwnersBook.Put(call, Own, id, request);
        return new CreateEventResponse { Success = true };
    }

    /// <summary>More computer teams for the table of one tour.</summary>
    public static GenericResponse Invite(Call call, AddBotsAndPlayRequest request)
    {
        var run = Find(call, request.EventId) ?? throw Refusal.Unknown("event");
        if (!int.TryParse(request.TourId, out var tour) || tour < 1 || tour > call.Data.Tours.All.Count) throw Refusal.Unknown("tour");
        if (run.End <= call.Now) throw new Refusal(409, "THE EVENT HAS ENDED");
        // Earlier guests count too: with 30 teams in the table and 20 invited, a request for 51
        // more is refused.
        if (request.Limit < 1 || run.Players + GuestsOf(call, run, request.TourId) + request.Limit > MostInTable)
            throw new Refusal(400, $"A TABLE HAS AT MOST {MostInTable} TEAMS");
        // From here Limit is the total of guests and no longer the new ones alone. GuestsOf reads
        // it back as that total, so it must be added up before saving.
        request.Limit += GuestsOf(call, run, request.TourId);
        OwnersBook.Put(call, Guests, $"{request.EventId} {request.TourId}", request);
        return new GenericResponse { Success = true, Message = $"{run.Players + request.Limit} TEAMS PLAY THERE" };
    }

    public static int GuestsOf(Call call, EventRun run, string tour) => OwnersBook.Get<AddBotsAndPlayRequest>(call, Guests, $"{run.Id} {tour}")?.Limit ?? 0;

    /// <summary>The results of an event that has ended are certain from now on, and nobody waits for his prize any longer.</summary>
    public static GenerateEventRewardsResponse Settle(Call call, GenerateEventRewardsRequest request)
    {
        var run = Find(call, request.EventId) ?? throw Refusal.Unknown("event");
        if (run.End > call.Now) return new GenerateEventRewardsResponse { Message = "THE EVENT IS STILL RUNNING" };
        // Only the presence of this record matters: Held then sets Final to the end of the event.
        // Weekly events are final at their end and do not get one.
        if (run.Final > call.Now) OwnersBook.Put(call, Settled, run.Id, request);
        return new GenerateEventRewardsResponse { Success = true, Message = "THE PRIZES CAN BE CLAIMED" };
    }

    // How they come about.

    private static string IdOf(Call call, CreateEventRequest request) => $"{call.Data.Event.Kinds[0].Id}{Mark}{request.StartTime.Seconds}";

    /// <summary>
    /// Whole periods since FirstStart: with periods of 7 days, the tenth day after it gives 1.
    /// </summary>
    private static int NumberAt(Call call, long time) => (int)((time - call.Data.Event.FirstStart) / (call.Data.Event.Days * (long)Day));

    /// <summary>
    /// The number alone settles times, id and seed, so the same week comes out alike on every call.
    /// RunningDays may be shorter than the period, which leaves a pause.
    /// </summary>
    private static EventRun Weekly(Call call, int number)
    {
        var (table, rules) = (call.Data.Event, call.Data.Event[number]);
        var start = table.FirstStart + number * table.Days * (long)Day;
        var end = start + table.RunningDays * (long)Day;
        return new EventRun($"{rules.Id}_{number}", EventKind.Of(rules.Id), start, end, end, end + table.ClaimDays * (long)Day, rules.Players,
            number * 101, run => Write(call, run, rules, rules.NameOf(number)));
    }

    /// <summary>
    /// The time for claiming runs from Final, so settling early also ends it earlier. MaxBot + 1
    /// adds the player's own team: 9 computer teams make a table of 10. Tours without an average
    /// get 0, which RivalScore takes as not set.
    /// </summary>
    private static EventRun Held(Call call, CreateEventRequest request)
    {
        var (id, end) = (IdOf(call, request), request.EndTime.Seconds);
        var final = OwnersBook.Get<GenerateEventRewardsRequest>(call, Settled, id) == null ? end + request.RewardsFinalDelaySeconds : end;
        return new EventRun(id, EventKind.Of(call.Data.Event.Kinds[0].Id), request.StartTime.Seconds, end, final,
            final + request.RewardsExpireMinutes * 60L, Math.Min(request.MaxPlayersPerLb, request.MaxBot + 1), Rivals.Seed(id),
            run => Frame(call, run, new EventInfo
            {
                Name = request.Name.Trim(), Description = request.Description, Img = request.Img, Enabled = request.Enabled,
                MaxPlayersPerLb = request.MaxPlayersPerLb, RewardTopPercent = request.RewardTopPercent,
                RewardsAutoDeletedMinutes = request.RewardsAutoDeletedMinutes, EntryFee = { request.EntryFee },
                ReentryTourFee = { request.ReentryTourFee }, TourRankRewards = { request.TourRankRewards },
                CharactersPool = { request.CharactersPool },
            }),
            [.. Enumerable.Range(1, call.Data.Tours.All.Count).Select(tour => request.BotAvgScore.FirstOrDefault(each => each.Tour == tour)?.AvgScore ?? 0)]);
    }

    private static EventInfo Write(Call call, EventRun run, EventRules rules, string name)
    {
        var info = new EventInfo { Name = name, Description = rules.Description, MaxPlayersPerLb = rules.Players, Enabled = true };
        for (var tour = 1; tour <= call.Data.Tours.All.Count; tour++)
        {
            var id = tour.ToString();
            info.EntryFee.Add(new EntryFee { TourId = id, EntryFee_ = rules.EntryFee, EntryFeeType = "coins" });
            info.ReentryTourFee.Add(new ReEntryTourFee { TourId = id,
                ReEntryFee = { rules.ReentryFees.Select((fee, i) => new ReEntryFee { RetryAttempt = i + 1, ReentryFee = fee, ReentryFeeType = "gems" }) } });
            // A prize for a range of places becomes one entry for each place: Rank 4 and Last 10
            // give seven entries.
            info.TourRankRewards.Add(new TourRankRewards
            {
                TourId = tour,
                RankRewards =
                {
                    rules.Ranks.SelectMany(static prize => Enumerable.Range(prize.Rank, prize.Last - prize.Rank + 1), (prize, rank) => new TopRankerReward
                    {
                        Rank = rank, Coins = prize.Coins, Gems = prize.Gems, Chest = prize.Kit == "" ? null : Kit(call, prize.Kit, id),
                    }),
                },
            });
            // The level on offer is twice the tour, so tour 3 offers legends at level 6.
            info.CharactersPool.Add(new EventCharacterPool { TourId = id,
                Characters = { rules.Legends.Select(legend => new CharacterPurchaseOption { CharacterId = legend.Legend,
                Name = call.Data.Legends.ByKey[legend.Legend].Name, Cost = legend.Cost, Lvl = tour * 2 }) } });
        }
        return Frame(call, run, info);
    }

    /// <summary>Times and states, which all events have alike.</summary>
    private static EventInfo Frame(Call call, EventRun run, EventInfo info)
    {
        (info.Id, info.StartTime, info.EndTime, info.RewardClaimExpireTime) = (run.Id, run.Start * 1000, run.End * 1000, run.ClaimUntil * 1000);
        // Only the end decides, so an event that has yet to begin reads as ongoing too.
        info.Status = call.Now >= run.End ? "ended" : "ongoing";
        // Empty until the end, "compute" until the results are certain, then "ended". A weekly
        // event skips the middle state, as its Final equals its End.
        info.RewardsProcessingState = call.Now < run.End ? "" : call.Now < run.Final ? "compute" : "ended";
        info.ReentryMatchLimit = Events.MatchesInEntry;
        return info;
    }

    /// <summary>
    /// Kind "ABC" in tour "3" gives "kit_abc_3", so the case of the kind does not matter to
    /// lookups.
    /// </summary>
    public static string KitOf(string kind, string tour) => $"kit_{kind.ToLowerInvariant()}_{tour}";

    private static ChestEventRewards Kit(Call call, string kind, string tour) => new()
    {
        Name = $"{kind} KIT", TourNumber = tour, Type = kind, AssetUrl = call.Data.Tours.KitById[KitOf(kind, tour)].AssetUrl,
    };

    /// <summary>One entry for each tour, from one that holds for all, or from the weekly event.</summary>
    private static void Complete(Call call, CreateEventRequest request)
    {
        var usual = Weekly(call, NumberAt(call, call.Now)).Info;
        Fill(request.EntryFee, usual.EntryFee, static (fee, tour) => fee.TourId = $"{tour}");
        Fill(request.ReentryTourFee, usual.ReentryTourFee, static (fee, tour) => fee.TourId = $"{tour}");
        // The picture of a kit differs by tour, so each chest is made anew for its own tour. A
        // kind without a kit there stays as given, and Check refuses it.
        Fill(request.TourRankRewards, usual.TourRankRewards, (prizes, tour) =>
        {
            prizes.TourId = tour;
            // Of a kit the owner says no more than its kind.
            foreach (var prize in prizes.RankRewards)
                if (prize.Chest?.Type is { } kind && call.Data.Tours.KitById.ContainsKey(KitOf(kind, $"{tour}")))
                    prize.Chest = Kit(call, kind.ToUpperInvariant(), $"{tour}");
        });
        Fill(request.CharactersPool, usual.CharactersPool, static (pool, tour) => pool.TourId = $"{tour}");
        // Set before the description and MaxBot, which are both worked out from it.
        if (request.MaxPlayersPerLb == 0) request.MaxPlayersPerLb = usual.MaxPlayersPerLb;
        // The weekly event promises something to every place.
        if (request.Description == "")
            request.Description = request.TourRankRewards.All(tour => tour.RankRewards.Count >= request.MaxPlayersPerLb) ? usual.Description
                : "Three matches, one table: every run counts.";
        // One place stays for the player: a table of 20 gets 19 computer teams.
        if (request.MaxBot == 0) request.MaxBot = request.MaxPlayersPerLb - 1;
        if (request.RewardsExpireMinutes == 0) request.RewardsExpireMinutes = call.Data.Event.ClaimDays * Day / 60;
        request.Enabled = true;

        // Takes no entry, one, or one for each tour. A single entry is cloned, because number then
        // writes into each: a shared object would end up with the last tour's number everywhere.
        void Fill<T>(Google.Protobuf.Collections.RepeatedField<T> given, IReadOnlyList<T> otherwise, Action<T, int> number)
            where T : Google.Protobuf.IMessage<T>
        {
            var tours = call.Data.Tours.All.Count;
            if (given.Count == 0) given.Add(otherwise);
            else if (given.Count == 1) given.Add(Enumerable.Range(1, tours - 1).Select(_ => given[0].Clone()));
            else if (given.Count != tours) throw new Refusal(400, $"{typeof(T).Name}: GIVE NONE, ONE FOR ALL TOURS, OR {tours}");
            for (var tour = 1; tour <= tours; tour++) number(given[tour - 1], tour);
        }
    }

    /// <summary>
    /// Stops at the first rule that is broken, with a 400 and its text. Create calls it before
    /// saving, so a refused request leaves the book unchanged.
    /// </summary>
    private static void Check(Call call, CreateEventRequest request)
    {
        Need(request.MaxPlayersPerLb is > 1 and <= MostInTable && request.MaxBot > 0 && request.MaxBot < request.MaxPlayersPerLb,
            $"A TABLE HAS 2 TO {MostInTable} TEAMS, ONE OF THEM THE PLAYER'S");
        // The claim time is in minutes, 1440 to a day, but the delay of the results is in seconds.
        Need(request.RewardsExpireMinutes is > 0 and <= 90 * 1440 && request.RewardsAutoDeletedMinutes >= 0
            && request.RewardsFinalDelaySeconds is >= 0 and <= Day, "PRIZES LIE OPEN UP TO 90 DAYS, AND ARE CERTAIN WITHIN A DAY");
        Need(request.BotAvgScore.All(static each => each.AvgScore is >= 0 and <= 150), "A TEAM MAKES AT MOST 150 RUNS");
        Need(request.EntryFee.All(static fee => IsPrice(fee.EntryFee_)), "THIS FEE IS NOT POSSIBLE");
        // The count must match exactly, because ReentryFeeOf picks a fee by its step without
        // checking the range.
        Need(request.ReentryTourFee.All(static tour => tour.ReEntryFee.Count == Reentries && tour.ReEntryFee.All(static fee => IsPrice(fee.ReentryFee))),
            $"THERE ARE {Reentries} FEES FOR COMING BACK");
        // Places may have gaps, but no place may come twice within a tour.
        Need(request.TourRankRewards.All(static tour => tour.RankRewards.DistinctBy(static prize => prize.Rank).Count() == tour.RankRewards.Count),
            "EACH PLACE HAS ONE PRIZE");
        foreach (var tour in request.TourRankRewards)
            foreach (var prize in tour.RankRewards)
                Need(prize.Rank >= 1 && IsPrice(prize.Coins) && IsPrice(prize.Gems) && (prize.Chest == null
                    || call.Data.Tours.KitById.ContainsKey(KitOf(prize.Chest.Type, $"{tour.TourId}"))), $"THE PRIZE FOR PLACE {prize.Rank} IS NOT POSSIBLE");
        // The key is tested first, so HighestLevel is asked only about legends that exist.
        foreach (var legend in request.CharactersPool.SelectMany(static pool => pool.Characters))
            Need(call.Data.Legends.ByKey.ContainsKey(legend.CharacterId) && IsPrice(legend.Cost) && legend.Lvl >= 1
                && legend.Lvl <= call.Data.Legends.HighestLevel(legend.CharacterId), $"'{legend.CharacterId}' CANNOT BE BOUGHT SO");

        static bool IsPrice(int price) => price is >= 0 and <= MostPrize;

        static void Need(bool met, string text)
        {
            if (!met) throw new Refusal(400, text);
        }
    }
}
