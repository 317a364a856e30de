/*
 * Builds the owner's page as one HTML string, with a form for each request that he can send from
 * it. Write puts down head and styles, stops early where the backend has no owner key, and
 * otherwise walks through the groups that All yields while Form adds each errand to the same
 * StringBuilder. The examples come partly from the backend's own tours, events, league and bot
 * settings, so they are made anew at each load. The script at the end turns a submitted form into
 * a fetch to the method and path that Form wrote into its data attributes.
 */
using System.Net;
using System.Text;
using Api;
using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;
using Route = Api.Route;

namespace Quorvale.Backend;

/// <summary>All that the owner can change, as a page with a form for each request. Each begins with an example that would work.</summary>
internal static class OwnersPage
{
    /// <summary>
    /// Fields at their default value are left out of the JSON: a false, a 0 or an empty list does
    /// not show in an example, and the owner has to type such a field himself.
    /// </summary>
    private static readonly JsonFormatter Formatter = new(JsonFormatter.Settings.Default.WithIndentation());

    /// <summary>
    /// Without an Example the form gets no text area, and the script then sends no body, only the
    /// query fields of the route.
    /// </summary>
    private sealed record Errand(Route Route, string Text, IMessage? Example = null);

    /// <summary>
    /// The whole page is built inside one Do, because the examples in All read the store and the
    /// tables through its call.
    /// </summary>
    public static string Write(Server server) => server.Do("", call =>
    {
        // This literal is not interpolated, so the braces of the CSS stand as they are; a value
        // put between them would come out as plain text.
        var page = new StringBuilder("""
            <!doctype html><html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>Quorvale: the owner's page</title>
            <style>
            body { font: 16px/1.4 Rubik, sans-serif; background: #fff3dc; color: #16224f; margin: 0 auto; padding: 28px 24px; max-width: 960px; }
            h1, h2, summary, button { font-family: "Lilita One", Rubik, sans-serif; font-weight: 800; }
            h1, h2 { margin: 0; } h2 { margin-top: 26px; } p { margin: 4px 0 12px; color: #56618a; }
            details { background: #fff; border-radius: 14px; padding: 12px 16px; margin: 8px 0; border-bottom: 5px solid #d9be90; }
            summary { cursor: pointer; } summary small { font: 13px monospace; color: #56618a; float: right; }
            textarea { width: 100%; box-sizing: border-box; min-height: 150px; font: 14px/1.4 monospace; } input { font: 15px monospace; padding: 6px 8px; margin: 4px 10px 4px 0; } label { display: inline-block; }
            textarea, input { border: 2px solid #d9be90; border-radius: 8px; } #key { width: 320px; }
            button { background: #4cc42e; color: #fff; border: 0; border-radius: 10px; padding: 9px 26px; font-size: 17px; cursor: pointer; } button:hover { background: #5fd741; } button:disabled { background: #9aa; }
            output { display: block; white-space: pre-wrap; font: 14px monospace; margin-top: 8px; } .bad { color: #b3202f; } .good { color: #1c7a1f; }
            </style>
            <h1>The owner's page</h1>
            """);
        // Returning here comes before All is touched, so without a key no example is made and no
        // form or script is sent.
        if (server.Settings.OwnerKey == null)
            return page.Append("<p>This backend takes no changes. Start it with a key of your own: put one of 16 letters or more into the variable QUORVALE_OWNER_KEY.</p></html>")
                .ToString();

        // The key field has no name and lies outside the forms. The script collects only the
        // inputs within a form, so the key travels in the Authorization header and never in a
        // query.
        page.Append("""<p>Players go by their name, the id that they show to others, or their inner id. Times are Unix seconds, or dates where the example has one.</p><label>Your key <input id="key" type="password" autocomplete="off"></label>""");
        // All is an iterator: each group's examples are made when the loop reaches it, which is
        // why the loop has to run while the call is still open.
        foreach (var (title, errands) in All(call))
        {
            // Titles go in without encoding. They are plain literals in All; one with a < or & in
            // it would have to be encoded here, as Form does with the errand's text.
            page.Append($"<h2>{title}</h2>");
            foreach (var errand in errands) Form(page, errand);
        }
        // The script stands after the forms because it goes through document.forms at once. A
        // form's first request gets a number such as series-1, sent as Idempotency-Key. If fetch
        // fails, the number stays on the form and the next try carries it again; once an answer
        // has been read, even a refusal, it is cleared and the next press counts as a new request.
        // Empty inputs are left out of the query.
        return page.Append("""
            <script>
            const series = Math.random().toString(36).slice(2, 12); let count = 0;
            for (const form of document.forms) form.onsubmit = async event => {
              event.preventDefault();
              const [button, says] = [form.querySelector('button'), form.querySelector('output')];
              const query = [...form.querySelectorAll('input')].filter(field => field.value).map(field => field.name + '=' + encodeURIComponent(field.value)).join('&');
              // Until an answer has come, the same request again is the same request.
              const number = form.number ??= series + '-' + ++count;
              button.disabled = true; says.textContent = '';
              try {
                const answer = await fetch(form.dataset.path + (query && '?' + query), { method: form.dataset.method, body: form.querySelector('textarea')?.value,
                  headers: { 'Authorization': 'Bearer ' + document.getElementById('key').value, 'Idempotency-Key': number } });
                const text = await answer.text();
                form.number = undefined;
                says.className = answer.ok ? 'good' : 'bad';
                says.textContent = answer.ok ? text === '{}' || text === '{ }' ? 'Done.' : text : JSON.parse(text).message;
              } catch (error) { says.className = 'bad'; says.textContent = 'No answer came. Try again: nothing happens twice.'; }
              button.disabled = false;
            };
            </script></html>
            """).ToString();
    });

    /// <summary>
    /// What is written here and what the script looks up must fit together: data-method, data-path,
    /// the names of the inputs, and one textarea, button and output at most per form.
    /// </summary>
    private static void Form(StringBuilder page, Errand errand)
    {
        var route = errand.Route;
        page.Append($"""<details><summary>{WebUtility.HtmlEncode(errand.Text)}<small>{route}</small></summary><form data-method="{route.Method}" data-path="{route.Path}">""");
        foreach (var key in route.Query) page.Append($"""<label>{key} <input name="{key}"></label>""");
        // The browser turns the entities back when it fills the text area, so the script reads and
        // sends the JSON just as it was formatted.
        if (errand.Example != null) page.Append($"<textarea spellcheck=\"false\">{WebUtility.HtmlEncode(Formatter.Format(errand.Example))}</textarea>");
        // A button without a type submits its form, and this is what starts the script's onsubmit.
        page.Append("<button>SEND</button><output></output></form></details>");
    }

    /// <summary>
    /// Groups and errands appear on the page in the order in which they stand here. The examples
    /// take the first tour, rival name, league and batting entry, so the page can only be built
    /// where there is at least one of each.
    /// </summary>
    private static IEnumerable<(string Title, Errand[] Errands)> All(Call call)
    {
        var now = DateTimeOffset.FromUnixTimeSeconds(call.Now);
        // Timestamps come out of the formatter as dates in UTC. With a clock at 0, soon is
        // 1970-01-01T01:00:00Z and later 1970-01-04T00:00:00Z, 71 hours apart. Both are fixed when
        // the page is made, so on a page left open for over an hour soon has already passed.
        var (soon, later) = (now.AddHours(1).ToTimestamp(), now.AddDays(3).ToTimestamp());
        var (ground, tour, gems) = (call.Data.Tours.All[0].Mode[Matches.Outdoor].StadiumImg, call.Data.Tours.All[0].TourId, Mail.Money("gems", 10));
        // The fixed seed gives the same draws at every load. The one team serves as example in
        // three forms.
        var team = Rivals.Squad(call.Data, new Random(1), call.Data.Opponents.Rivals.Names[0], 0, 3, 2);
        // This has to come before the first form with the team is formatted; an emptied field is
        // then missing from its JSON.
        foreach (var member in team.CharacterDataList) member.MeshData.Clear();
        var batting = Bots.BattingOf(call);
        // NAME stands for a player and has to be replaced. Both notice examples use the action
        // "training", so the second asks for the one that the first keeps.
        yield return ("Letters and news",
        [
            new(Routes.AddInboxMessages, "Write a letter to some players", new InboxSendMessageRequest { Ids = { "NAME" }, MessageType = InboxMessageCategory.Reward,
                Title = "WELL PLAYED", Body = { ["txt"] = "This is for your last over." }, Rewards = { gems }, Push = true }),
            new(Routes.AddBulkInboxMessages, "Write a letter to everybody", new InboxSendMessageRequest { MessageType = InboxMessageCategory.Info, Title = "NEWS FROM THE CLUB",
                Body = { ["header"] = "THIS WEEKEND", ["txt"] = "We meet on Saturday at eight." }, ExpireAfterSeconds = 7 * 86400, Push = true }),
            new(Routes.StoreCustomMessage, "Keep words for a short notice",
                new SaveFcmCustomMessageRequest { Action = "training", Title = "QUORVALE", Body = "The nets are open." }),
            new(Routes.SendPushNotification, "Send a kept notice", new SendPushNotificationRequest { Action = "training", UserIds = { "NAME" } }),
        ]);
        // Bots go to the event that is running, or else to the next one. The last event may be
        // missing, and a protobuf text field throws on null, hence the fallback for its id.
        yield return ("Events",
        [
            new(Routes.CreateEvent, "Hold an event (fees, prizes and legends are the usual ones where you name none)",
                new CreateEventRequest { Name = "CLUB NIGHT", Description = "Three matches, one table.", StartTime = soon, EndTime = later }),
            new(Routes.AddBotsAndPlay, "Add computer teams to an event's table",
                new AddBotsAndPlayRequest { EventId = EventBook.Now(call).Current?.Id ?? EventBook.Now(call).Next.Id, TourId = "1", Limit = 10 }),
            new(Routes.GenerateEventRewards, "Give out the prizes of an event that has ended",
                new GenerateEventRewardsRequest { EventId = EventBook.Now(call).Last?.Id ?? "" }),
            new(Routes.CreateEventTeamBot, "Put a team of yours against those who play an event",
                new CreateTeamBotDataRequest { TourId = "1", MatchAttempts = "1", TeamBotData = team }),
            new(Routes.UpdateEventTeamBot, "Change that team", new UpdateTeamBotRequest { TourId = "1", MatchAttempts = "1", TeamBotData = team }),
        ]);
        // The ids "club_table" and "spring" come back in the forms that write scores, so the
        // examples work one after the other as they stand. Durations are seconds: 30 * 86400 is
        // 2592000. The league example is the league as List tells it now.
        yield return ("League and tables",
        [
            new(Routes.AddPlayerToSpecificLeague, "Put a player into a tier and division",
                new UserLeagueSpecificRequest { UserId = "NAME", LeagueTier = "Club", Division = "1" }),
            new(Routes.CreateLeague, "Change groups, zones and prizes of the league", Leagues.List(call, new GetLeagueListRequest()).Details[0]),
            new(Routes.CreateLeaderBoard, "Open a table of your own", new Leaderboard { LeaderboardId = "club_table", Title = "CLUB TABLE",
                Duration = 30 * 86400, RankRewards = { ["1"] = new LeaderboardRewards { Rewards = { gems } } } }),
            new(Routes.AddLeaderboardRecord, "Write a score into it",
                new AddLeaderboardRecord { LeaderboardId = "club_table", UserName = "NAME", Score = 10, UpdateType = UpdateType.Increment }),
            new(Routes.DeleteLeaderboardRecord, "Close it for good"),
            new(Routes.CreateSeason, "Open a season", new Season { SId = "spring", Title = "SPRING SEASON", Duration = 90 * 86400 }),
            new(Routes.AddSeasonRecord, "Write a score into it",
                new AddSeasonLeaderboardRecord { SLeaderboardId = "spring", UserName = "NAME", Score = 10, UpdateType = UpdateType.Increment }),
            new(Routes.DeleteSeasonRecord, "Close it for good"),
        ]);
        // Runs, team and the look at the teams all name the same ground, the outdoor one of the
        // first tour, so the examples belong together. The batting example starts from the present
        // values but shows only the first tour's entry.
        yield return ("Computer opponents",
        [
            new(Routes.SetDynamicScoreData, "Say how many runs they go for",
                new SetDynamicScoreRequest { Stadium = ground, TrophyLower = 1, TrophyUpper = 100, Score = 20 }),
            new(Routes.SetPersonalisedScoreData, "Say it for one player", new SetPersonalisedScoreRequest { Userid = "NAME", TourId = tour, Score = 15 }),
            new(Routes.SetDynamicBowlingBotData, "Send a team of yours", new SetDynamicBowlingBotRequest { Stadium = ground, TrophyLower = 1,
                TrophyUpper = 100, BotData = new BotData { Username = "The Owners", Difficulty = 2, TeamBotData = team } }),
            new(Routes.GetBowlingBotData, "Look at your teams", new GetDynamicBowlingBotRequest { Stadium = ground }),
            new(Routes.DeleteDynamicBotData, "Take runs or teams back"),
            new(Routes.UpdateBotNamesInRedis, "Take their names from names.txt, which lies beside the players"),
            new(Routes.UpdateBotConfigTourWise,
                "Change how they bat (they think for themselves until aggressive_required_run_rate_range, or MaxBallToReachTarget for small targets, is 0 or more: then the tables alone decide)",
                new UpsertBotConfigTourWiseRequest { BotConfigTourWise = { batting.BotConfigTourWise[0] }, BotConfigQuickMatch = batting.BotConfigQuickMatch }),
        ]);
        // Payments.Book remembers each TxnId, so NUMBER has to be replaced for every payment: sent
        // a second time, it answers as before but brings no gems.
        yield return ("Missions, settings, accounts",
        [
            new(Routes.CreateMission, "Bring the next missions now"),
            new(Routes.CreateBattlePass, "Hold a battle pass", new CreateBattlePassConfigRequest { Config = new BattlePassConfig { Id = "first",
                Name = "FIRST PASS", Enabled = true, StartTime = soon, EndTime = later } }),
            new(Routes.UpdateBattlePass, "Change it",
                new UpdateBattlePassConfigRequest { Config = new BattlePassConfig { Id = "first", Name = "FIRST PASS", StartTime = soon, EndTime = later } }),
            new(Routes.UpdateGameConfig, "Change the game's settings (mm_: how players find each other; the rest holds from each player's next start)",
                new UpdateGameConfigRequest { MmMaxInterval = 12, MmDefaultPerIncrement = 50, MmBandPerIncrement = 100,
                DailyRewardTimer = 86400, DailyDealExpiry = 86400 }),
            new(Routes.PaymentCallback, "Book a payment that was made elsewhere",
                new PaymentNotificationRequest { Uid = "NAME", TxnId = "NUMBER", PointAmount = 10 }),
            new(Routes.UserDeletionCallback, "Delete an account for good", new UserDeletionRequest { UserId = "NAME" }),
        ]);
    }
}
