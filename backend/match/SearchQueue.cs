/*
 * Pairs players who look for an opponent in the same tour and cohort. Enter admits a player,
 * replaces his earlier entry and tries at once to find him a rival. Tick tries again for those
 * left over, since the allowed trophy gap can widen with waiting, and then dismisses whoever has
 * run out of time or is alone. Both pair through FindRival, which takes the two out of the queue,
 * creates their match and sends each a token for it.
 */
using Api;

namespace Quorvale.Backend;

/// <summary>Whoever looks for somebody to play against, in the queue of his tour.</summary>
internal sealed class SearchQueue(Server server, OnlineMatches matches, MatchEnds ends, Devices<RealtimeLine> devices)
{
    /// <summary>Where nobody else has the game open, nobody is waited for. There is time to call it off.</summary>
    private const double SecondsAlone = 2;

    /// <summary>
    /// In order of arrival, because Enter only appends. FindRival relies on that: the first fit it
    /// finds is the one who has waited longest.
    /// </summary>
    private readonly List<Waiting> queue = [];

    private double Now => server.PreciseNow;

    /// <summary>The device at which he looks.</summary>
    public string? LoginOf(string player) => queue.Find(waiting => waiting.Player == player)?.Login;

    public void Leave(string player) => queue.RemoveAll(waiting => waiting.Player == player);

    /// <summary>A device is gone.</summary>
    public void Close(string login) => queue.RemoveAll(waiting => waiting.Login == login);

    public void Tick()
    {
        var now = Now;
        // Who was too strong at first may be welcome by now.
        if (queue.Count > 1 && queue.Find(waiting => queue.Exists(other => waiting.Fits(other, now))) is { } patient) FindRival(patient);
        // With Rules.Seconds at 20, somebody alone is dismissed after 2 seconds and anybody else
        // after 20. The copy is needed because the loop removes from the list that it filters.
        foreach (var waiting in queue.Where(waiting => now >= waiting.Until || now >= waiting.Since + SecondsAlone && IsAlone(waiting.Player)).ToArray())
        {
            queue.Remove(waiting);
            devices.Tell(waiting.Player, new Envelope { MatchmakerRemove = new MatchmakerRemove { Ticket = waiting.Ticket, Reason = "nobody is there" } });
        }
    }

    /// <summary>
    /// A line whose session is not proved yet has an empty Player, and so counts as somebody else.
    /// </summary>
    private bool IsAlone(string player) => !server.Presence.HasOthersThan(player) && devices.All.All(line => line.Player == player);

    public void Enter(RealtimeLine line, MatchmakerAdd wish)
    {
        var (tour, trophies, rules) = (wish.StringProperties.GetValueOrDefault("tour_id", ""), 0, default(SearchRules));
        try
        {
            (tour, trophies, rules) = server.Do(line.Player,
                call => (Matches.Admit(call, tour).TourId, call.Player.CloudData.Trophy, GameSettings.SearchOf(call)));
        }
        catch (Refusal refusal)
        {
            devices.Tell(line.Player, new Envelope { MatchmakerCancel = new MatchmakerCancel { Reason = refusal.Message } });
            return;
        }
        // Only after admission, so a refused wish leaves an earlier search in place.
        Leave(line.Player);
        ends.Leave(line.Player);
        var own = new Waiting(line.Player, line.Login, Guid.NewGuid().ToString("N"), tour,
            wish.NumericProperties.GetValueOrDefault("CohortTypeForIndoorMatch"), Now, trophies, rules);
        devices.Tell(line.Player, new Envelope { MatchmakerTicket = new MatchmakerTicket { Ticket = own.Ticket } });
        queue.Add(own);
        FindRival(own);
    }

    /// <summary>Whoever has waited longest and fits is the one.</summary>
    private void FindRival(Waiting own)
    {
        if (queue.Find(waiting => own.Fits(waiting, Now)) is not { } other) return;
        queue.Remove(own);
        queue.Remove(other);
        var ground = server.Data.Tours.Find(own.Tour)!.Mode[server.Random.Next(2)];
        var match = matches.Add(new OnlineMatch
        {
            Id = Guid.NewGuid().ToString("N"), Tour = own.Tour, Stadium = ground.StadiumImg, Pitch = Matches.Pitch(server.Random, ground),
            Toss = server.Random.Next(2), FoundAt = Now, Random = server.Random,
            Seats = { new Seat(other.Player, other.Login), new Seat(own.Player, own.Login) },
        });
        foreach (var waiting in new[] { other, own })
        {
            matches.Put(waiting.Player, match);
            ends.Forget(waiting.Player);
            var token = server.Tokens.Issue(waiting.Player, "", [], Tokens.Match, match.Id, server.Now);
            devices.Tell(waiting.Player, new Envelope { MatchmakerMatched = new MatchmakerMatched { Ticket = waiting.Ticket, Token = token } });
        }
    }

    private sealed record Waiting(string Player, string Login, string Ticket, string Tour, int Cohort, double Since, int Trophies, SearchRules Rules)
    {
        public double Until => Since + Rules.Seconds;
        /// <summary>
        /// The gap is judged by this side's rules and the longer wait of the two. With First 10 and
        /// More 5, 1000 against 1200 trophies is refused after 5 seconds (20000 &gt; 15 * 1200) and
        /// accepted after 10 (20000 &lt;= 20 * 1200).
        /// </summary>
        public bool Fits(Waiting other, double now) => other != this && now < Until && (other.Tour, other.Cohort) == (Tour, Cohort)
            && Rules.LetMeet(Trophies, other.Trophies, now - Math.Min(Since, other.Since));
    }
}
