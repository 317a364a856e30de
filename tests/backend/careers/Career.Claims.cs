/*
 * Collects what a player is due from the backend and books it, so that a run can later be checked
 * for double, wrong and missing payments. Most claims pass through Take, which compares the purse
 * before and after and replaces Me with the fresh state; the conditions around it rely on that
 * renewed Me. Rewards that he may forget are first booked as earned and only then claimed or left,
 * which lets Book name what is still owed. With all set, nothing is left by chance. PlayEvent
 * hands waiting times back to its caller, and LookAtTheClocks compares the periods the backend
 * reports with the virtual time.
 */
using Api;
using Quorvale.Backend;

namespace Quorvale.Tests;

// What he takes, and what he finds out about the clocks.
internal sealed partial class Career
{
    /// <summary>Claims a reward, and now and then twice: it must come once, and be exactly what the answer says.</summary>
    /// <param name="hasMore">A second claim takes the next one, and rightly so.</param>
    private bool Take<T>(string what, Func<T> claim, bool hasMore = false) where T : IBringsReward
    {
        var (coins, gems) = (Me.Currencies.Coins, Me.Currencies.Gems);
        T reply;
        // A refusal for KEY LIMIT means that nothing was given, so nothing is booked and the
        // caller hears false. Any other refusal goes on up.
        try { reply = claim(); }
        catch (RefusedRequest refusal) when (refusal.Message.Contains("KEY LIMIT")) { return false; }
        var reward = reply.Reward!;
        // What the player has now comes along with what he is given.
        if (reward.Player != null) Me = reward.Player;
        else Look();
        // The contents of kits count as well: 50 coins and two kits with 100 and 20 make 170.
        var (wonCoins, wonGems) = (reward.Coin + (reward.ChestKits?.Sum(static kit => kit.Coin) ?? 0),
            reward.Gems + (reward.ChestKits?.Sum(static kit => kit.Gems) ?? 0));
        book.Paid(this, what, wonCoins, wonGems);
        // The purse must have grown by just the announced sum, which holds only if nothing else
        // was paid or spent since it was read at the top.
        if ((coins + wonCoins, gems + wonGems) != (Me.Currencies.Coins, Me.Currencies.Gems))
            book.Fault(this, $"{what} said {wonCoins} coins, {wonGems} gems, and gave {Me.Currencies.Coins - coins}, {Me.Currencies.Gems - gems}");
        // One claim in eight goes on to the repeat. The number is drawn even when hasMore is set,
        // so that flag does not shift his later random choices.
        if (chance.Next(8) != 0 || hasMore) return true;
        var before = Me.Currencies.Clone();
        // The second answer is not booked. It may be a refusal or a polite repeat; only a changed
        // purse is a fault.
        try { claim(); } catch (RefusedRequest) { }
        Look();
        if (!before.Equals(Me.Currencies)) book.Fault(this, $"{what} was paid twice");
        return true;
    }

    private void TakeWhatWaits(bool all)
    {
        TakeMissions(all);
        Climb();
        TakeGifts();
        TakeLeague(all);
        TakeTable(all);
        TakeEvent(all);
    }

    /// <summary>What the trophies bring. A lost fee comes back before anything else is played.</summary>
    private void Climb()
    {
        // Nothing is forgotten here, whatever the kind of visit. Me is read anew for each station,
        // since a claim may have replaced it.
        foreach (var station in server.Data.TrophyRoad.Details)
            if (station.Trophy <= Me.CloudData.MaxTrophy && !Me.TrophyLevelClaimed.Contains((int)station.Trophy))
                Take($"road {station.Trophy}",
                    () => Ask(Routes.ClaimRewards, new ClaimRewardRequest { ProgressionType = RoadTrack, ProgressionValue = (int)station.Trophy }));
        foreach (var tour in server.Data.Tours.All)
            if (Wallet.Tour(Me, tour.TourId).Trophy >= tour.Condition.MaxTrophy && !Me.CloudData.TourCapRewardsClaimed.ContainsKey(tour.TourId))
                Take($"tour {tour.TourId}", () => Ask(Routes.ClaimTourCompletionRewards, new TourCompletionRewardRequest { TourId = tour.TourId }));
        // The list is fixed before the first claim, because Take replaces Me while the loop runs.
        foreach (var tour in Me.CloudData.Tour.Where(static tour => tour.MatchState == 1).ToArray())
            Take("fee back", () => Ask(Routes.UpdateTourCoinClaimStatus, new UpdateTourCoinClaimRequest { TourId = tour.Id }));
    }

    private void TakeMissions(bool all)
    {
        var today = Ask(Routes.ListLActivenessMissionRecords, 3, "1");
        foreach (var mission in today.Mission.Records)
        {
            // A mission without progress, or with less than its target, is not earned yet.
            if (today.UserRecords.MissionData.GetValueOrDefault(mission.Id) is not { } progress || progress.Metadata.X < mission.MissionMetadata.X) continue;
            // The day number makes the same mission a new reward tomorrow: a start of 1772496000
            // gives 20515. ReadLetters finds a day's missions by this beginning, so both must keep
            // the same form.
            var name = $"mission {today.Mission.MissionStartTime / 86400} {mission.Id}";
            book.Earned(this, name);
            // What is claimed already is skipped in either case. Remembers rolls anew at each
            // reading, so a reward forgotten now may still be taken on a later visit.
            if (progress.RewardsClaim == 1 || !all && !Remembers) continue;
            Take(name, () => Ask(Routes.ClaimActivenessRewards,
                new ClaimActivenessRewardRequest { MissionId = mission.Id, MilestoneId = "1", ClaimRewardType = MissionClaim, Day = 1 }));
        }
        // Asked again, so that the milestones are judged after the mission claims above.
        foreach (var reached in Ask(Routes.ListLActivenessMissionRecords, 3, "1").UserRecords.MilestoneData)
        {
            // The number of the track keeps a milestone apart from the same one on the next track.
            // Seasons looks for the part up to the underscore.
            var name = $"{reached.Id}_{today.GlobalStartTime / server.Data.Missions.TrackSeconds}";
            book.Earned(this, name);
            if (reached.RewardsClaim != 0 || !all && !Remembers) continue;
            Take(name, () => Ask(Routes.ClaimActivenessRewards,
                new ClaimActivenessRewardRequest { MissionId = "1", MilestoneId = reached.Id, ClaimRewardType = MilestoneClaim, Day = 1 }));
        }
    }

    private void TakeGifts()
    {
        // Seven gifts at most, each a full 86400 seconds after the one before: with 6 claimed this
        // takes day 7, with 7 claimed nothing more.
        if (Me.PrivateData.LastDailyRewardClaimed < 7 && Now >= Me.PrivateData.LastDailyRewardTime + 86400)
            Take($"day {Me.PrivateData.LastDailyRewardClaimed + 1}", () => Ask(Routes.ClaimDailyRewards, new ClaimDailyRewardRequest()));
        // Book allows a name that begins with "free" only once, so the time in it tells one kit
        // from the next.
        if (Now >= Me.PrivateData.LastFreeChestTime + server.Data.Tours.KitById[Kits.FreeKit].UnlockTime)
            Take($"free kit {Now}", () => Ask(Routes.ClaimFreeChest, new ClaimFreeChestRequest()));
        var slots = Me.PrivateData.Chests;
        for (var i = 0; i < slots.Count; i++)
        {
            var (index, slot) = (i, slots[i]);
            // Empty slots, kits not started and kits still running stay. One started at 1000 for
            // 300 seconds can be opened from 1300 on.
            if (slot.ChestId == "" || slot.StartTime == 0 || slot.StartTime + slot.Duration > Now) continue;
            // The start time is part of the name because the same slot is filled again later.
            Take($"kit {index} {slot.StartTime}", () => Ask(Routes.OpenChestSlot, new OpenChestSlotRequest { Index = index }));
            slots = Me.PrivateData.Chests;
        }
        // Only one kit runs at a time. One that Take could not open still counts as started and
        // holds the others back.
        if (slots.Any(slot => slot.ChestId != "" && slot.StartTime > 0)) return;
        for (var i = 0; i < slots.Count; i++)
        {
            if (slots[i].ChestId == "") continue;
            Ask(Routes.StartChestSlot, new StartChestSlotRequest { Index = i });
            Look();
            return;
        }
    }

    private void TakeLeague(bool all)
    {
        // Joining comes first, since the next line takes the first record without asking whether
        // there is one.
        Ask(Routes.JoinLeague, new JoinLeagueRequest { UserId = Me.Id });
        var now = Ask(Routes.ListUserLeagueRecords, new UserLeagueRecordsRequest { UserId = Me.Id }).UserRecords[0];
        League = (now.LeagueTier, now.LeagueDivision);
        if (Ask(Routes.ListLastUserLeagueRecords, new UserLeagueRecordsRequest { UserId = Me.Id }) is not { UserRecords: [var last, ..] } table) return;
        if (last.LeagueWeekNo >= now.LeagueWeekNo) book.Fault(this, $"last week was {last.LeagueWeekNo}, now it is {now.LeagueWeekNo}");
        // Booked on each visit, even after the claim. Book keeps a set, so repeats change nothing.
        if (last.Rank <= 10) book.Earned(this, $"league_{last.LeagueWeekNo}");
        if (table.IsLastRewardClaimed || last.Rank > 10 || !all && !Remembers) return;
        Take($"league_{last.LeagueWeekNo}", () => Ask(Routes.ClaimLeagueRewards));
    }

    private void TakeTable(bool all)
    {
        var board = server.Data.Leaderboards.Details[0].LeaderboardId;
        if (Me.CloudData.Trophy < 1200 && !all) return;
        // The second record stands for the reward, and its Data tells one from another; with fewer
        // than two records there is nothing to take.
        if (Ask(Routes.ListLeaderboardRecords, board, null, 1, null, null, "GLOBAL_LB").UserRecords is not [_, var end, ..]) return;
        book.Earned(this, $"table_{end.Data}");
        if (all || Remembers) Take($"table_{end.Data}", () => Ask(Routes.LeaderboardClaimRewards, new ClaimLeaderboardRewardRequest { LeaderboardId = board }));
    }

    private int TrophiesForEvents => server.Data.Game.Config.Custom["event"].Values["trophy"];

    private void TakeEvent(bool all)
    {
        // Checked from left to right, so without enough trophies the backend is not asked at all.
        if (Me.CloudData.MaxTrophy < TrophiesForEvents || Ask(Routes.ListEvent, "").LastEndedEvent is not { } last
            || Entry(last.Id) is not { RewardsClaim: 2, RewardsClaimState: 0 })
            return;
        book.Earned(this, last.Id);
        if (all || Remembers) Take(last.Id, () => Ask(Routes.ClaimRewardAPI, new ClaimEventRewardRequest { EventId = last.Id, TourId = "1" }));
    }

    private PlayerEventEntryResponse? Entry(string id)
    {
        // A 404 says that he has not entered this event, which is an ordinary answer here.
        try { return Ask(Routes.PlayerEventEntry, Me.Id, id); }
        catch (RefusedRequest refusal) when (refusal.Status == 404) { return null; }
    }

    private IEnumerable<TimeSpan> PlayEvent()
    {
        if (Me.CloudData.MaxTrophy < TrophiesForEvents || Ask(Routes.ListEvent, "").CurrentEvent is not { } running) yield break;
        var entry = Entry(running.Id);
        if (entry == null)
        {
            // He enters only with three fees in hand and so keeps two: a fee of 100 needs 300
            // coins.
            if (Me.Currencies.Coins < server.Data.Event.Kinds[0].EntryFee * 3) yield break;
            book.Spent(this, "event", server.Data.Event.Kinds[0].EntryFee);
            Ask(Routes.EnterEvent, new EnterEventRequest { EventId = running.Id, EntryType = 1 });
            entry = Entry(running.Id)!;
            Look();
        }
        while (!entry.ReenterState && entry.AttemptCount < 12)
        {
            // Attempts 0, 1, 2 play matches 1, 2, 3, and attempt 3 begins again with 1.
            var match = entry.AttemptCount % 3 + 1;
            Ask(Routes.GetEventTeamBot, 1, match);
            yield return TimeSpan.FromSeconds(100);
            // Time has passed during the wait, so the login may have to be renewed before the
            // result is sent.
            Login();
            try
            {
                // Skill 0.4 leaves the 10 to 44 runs as drawn; 0.68 turns them into 12 to 56.
                Ask(Routes.PlayMatch, new PlayMatchRequest { EventId = running.Id,
                    Match = new MatchResult { MatchNumber = match, Runs = (int)(chance.Next(10, 45) * (0.6 + Habits.Skill)) } });
            }
            catch (RefusedRequest refusal) when (refusal.Status == 403)
            {
                // The event may end during the wait, and then a 403 is right. EndTime is in
                // milliseconds, Now in seconds.
                if (Now < running.EndTime / 1000) book.Fault(this, "a match of the running event was refused");
                yield break;
            }
            // The new attempt count is what brings the loop to its end.
            entry = Entry(running.Id)!;
        }
    }

    private void ReadLetters(bool all)
    {
        for (var type = 0; type < 4; type++)
            foreach (var letter in Ask(Routes.ListInboxMessages, 100, "0", type, 0).Inbox)
            {
                if (letter.Reward.Count == 0 || !all && !Remembers) continue;
                // The answers go in before the reward of the survey letter is claimed.
                if (type == InboxMessageCategory.Survey) AnswerQuestions();
                if (!Take(letter.MsgId, () => Ask(Routes.ClaimInboxRewards, new ClaimInboxRewardsRequest { Ids = { letter.MsgId } })))
                {
                    // A keycard waits there for whoever has no room for it: he has not lost it.
                    if (all) book.PaidByMail(this, letter.MsgId);
                    continue;
                }
                // One letter brings all that a day has left behind.
                if (letter.MsgId.StartsWith("missions_", StringComparison.Ordinal)) book.PaidByMail(this, $"mission {letter.MsgId["missions_".Length..]} ");
            }
        // Each spin renews Me and with it the count: 3, 2, 1. Only the last can be tried twice, as
        // an earlier repeat would rightly win the next spin.
        while (Me.CloudData.TotalSpinCount > 0)
            Take($"spin {Me.CloudData.TotalSpinCount}", () => Ask(Routes.GetSpinWheelRewards), hasMore: Me.CloudData.TotalSpinCount > 1);
    }

    private void AnswerQuestions()
    {
        var address = Ask(Routes.GetSurveyDetails, "desktop").Details[0].Body.SUrl;
        // The first choice for each question: three of them give q0=0&q1=0&q2=0.
        Surveys.Show(server, address[address.IndexOf('?')..], string.Join('&', server.Data.Survey.Questions.Select(static (question, i) => $"q{i}=0")));
    }

    /// <summary>Whatever runs has begun and not ended; whatever has ended is over.</summary>
    private void LookAtTheClocks()
    {
        var day = Ask(Routes.ListLActivenessMissionRecords, 3, "1");
        Check(day.Mission.MissionStartTime <= Now && Now < day.Mission.MissionEndTime, "the missions are not today's");
        Check(day.GlobalStartTime <= Now && Now < day.GlobalEndTime, "the track is not this month's");
        // Counted without the day, for being offered and not for being done; Seasons asks for this
        // very name.
        foreach (var mission in day.Mission.Records) book.Seen($"mission {mission.Id}");
        var events = Ask(Routes.ListEvent, "");
        // Event times are in milliseconds, so Now is multiplied before comparing. The end itself
        // no longer belongs to the event.
        Check(events.CurrentEvent == null || events.CurrentEvent.StartTime <= Now * 1000 && Now * 1000 < events.CurrentEvent.EndTime,
            "the event is not running");
        Check(events.LastEndedEvent == null || events.LastEndedEvent.EndTime <= Now * 1000, "the last event has not ended");
        Check(events.CurrentEvent != null || events.LastEndedEvent != null, "there is no event at all");
        var league = Ask(Routes.ListUserLeagueRecords, new UserLeagueRecordsRequest { UserId = Me.Id }).UserRecords[0];
        // Weeks count from 1: up to 604799 seconds after the start it is week 1, from 604800 on
        // week 2.
        Check(league.LeagueWeekNo == (Now - server.Data.League.StartTime / 1000) / 604800 + 1, "the league is not this week's");

        void Check(bool isTrue, string otherwise)
        {
            if (!isTrue) book.Fault(this, otherwise);
        }
    }
}
