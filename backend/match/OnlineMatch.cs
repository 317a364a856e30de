using Api;

namespace Quorvale.Backend;

/// <summary>Two players, the ground they play on, and what they tell each other.</summary>
internal sealed class OnlineMatch
{
    /// <summary>Seconds without a step forward. The clocks of both games are over long before. The way to the toss leads over a ground that has to be loaded.</summary>
    private const double LongestWait = 60, LongestWaitForToss = 110;

    private double wentOnAt;

    /// <summary>Somebody has begun his game anew. Until he is on the field time stands still for the other one.</summary>
    private bool isBrokenOff;

    /// <summary>Drawn once for each ball, and told to both.</summary>
    private int luck, ballOfLuck = -1;

    /// <summary>What each of them has said at the end of this ball.</summary>
    private readonly Dictionary<string, Envelope> ballEnds = [];

    /// <summary>Of the line between them, as the bowler last heard of it.</summary>
    private int toldDelay;

    public required string Id { get; init; }
    public required string Tour { get; init; }
    public required string Stadium { get; init; }
    public required string Pitch { get; init; }
    public string InviteCode { get; init; } = "";

    /// <summary>A toss value of a private room: odd lets the guest win.</summary>
    public int Toss { get; init; }

    public double FoundAt { get; init; }
    public required Random Random { get; init; }

    public List<Seat> Seats { get; } = [];

    /// <summary>What has been played; nothing before both sit.</summary>
    public MatchBook? Book { get; private set; }

    public bool IsOver { get; set; }
    public string Winner { get; set; } = "";
    public Dictionary<string, NotifyMatchEnd> Results { get; } = [];

    /// <summary>When the score was decided, or the first player reported the end.</summary>
    public double DecidedAt { get; set; } = double.NaN;

    /// <summary>The id of the match after which the same two want to play once more.</summary>
    public string Before { get; init; } = "";

    /// <summary>Who alone may come in.</summary>
    public string Invited { get; init; } = "";

    /// <summary>Whoever has opened the room has paid for it.</summary>
    public bool IsPaid { get; set; }

    /// <summary>It comes from an earlier run of the backend, and nobody has played on yet. As long as that is so nobody can lose it.</summary>
    public bool IsTakenUp { get; private set; }

    public bool HasBegun => Book != null;

    /// <summary>Both know each other's team. Whoever leaves before has given up a search, not a match.</summary>
    public bool Counts => Seats.Count == 2 && Seats.All(static seat => seat.HasMet);

    /// <summary>There will be no match: somebody has gone, never came, or doesn't say with whom he plays. In a room friends wait longer for each other.</summary>
    public bool IsGivenUp(double now) => Seats.Any(seat => seat.LeftAt(now) < Seat.Patience - (IsFriendly ? 10 : 2))
        || (HasBegun ? now - wentOnAt > 20 : now - FoundAt > (IsFriendly ? 600 : 20));

    /// <summary>Both sit there, have a line, and nothing goes on. Absences have their own time.</summary>
    public bool StandsStill(double now)
    {
        if (Seats.Any(static seat => seat.IsAway || seat.IsComing)) wentOnAt = now;
        return Book is { Winner: null } book && now - wentOnAt > (book.BatsFirst == "" ? LongestWaitForToss : LongestWait);
    }

    /// <summary>How far it is. It changes with what the other one has waited for, and with nothing else.</summary>
    private (int, int, int) Stage => (Seats.Count(static seat => seat.HasArrived), Book?.BallsBegun ?? 0, Book?.Words ?? 0);

    /// <summary>For whom the other one waits.</summary>
    public Seat? Idler => Book?.Awaited is { } player ? SeatOf(player) : null;

    /// <summary>Played for honour alone.</summary>
    public bool IsFriendly => Tour == "";

    /// <summary>Whoever has come into a room may leave it before the first ball. Nobody has lost anything then.</summary>
    public bool MayBeCalledOff => !HasBegun || (IsFriendly || Before != "") && !IsOver && Book!.Balls == 0;

    public Seat? SeatOf(string player) => Seats.FirstOrDefault(seat => seat.Player == player);

    public Seat? Other(string player) => Seats.FirstOrDefault(seat => seat.Player != player);

    /// <summary>Takes a seat and tells everybody there. Once both sit, the ground and the toss follow.</summary>
    public void Join(RealtimeLine line, double now, bool returns)
    {
        var seat = SeatOf(line.Player)!;
        seat.Sit(line, now, returns);
        var joined = new JoinedRoom
        {
            Match = new Match
            {
                MatchId = Id, UserId = line.Player, InviteId = InviteCode, SessionCount = Seats.Count(other => other.Line != null),
                SessionIndex = Seats.IndexOf(seat) + 1,
                UserIds = { Seats.Where(other => other.HasJoined).Select(other => other.Player) },
            },
        };
        if (returns && HasBegun)
        {
            if (seat.IsComing) TellOfComing(seat);
            else Tell(Other(line.Player), new CheckPoint { PlayerReconnected = new CheckPoint.Types.PlayerReconnected { UserId = line.Player } });
            GoOnIfAllAreThere(now);
            return;
        }
        foreach (var other in Seats.Where(other => other.HasJoined)) other.Answer(new Envelope { JoinedRoom = joined });
        if (HasBegun || Seats.Count < 2 || Seats.Any(other => !other.HasJoined)) return;
        var toss = Seats[Toss & 1].Player;
        Book = new MatchBook(toss, Other(toss)!.Player, !Matches.IsIndoor(Stadium));
        wentOnAt = now;
        var ground = new StadiumSelect { StadiumId = Stadium, PitchType = Pitch, TossUserWon = toss };
        foreach (var other in Seats) other.Answer(new Envelope { StadiumSelect = ground });
    }

    public void Leave(string player, double now)
    {
        SeatOf(player)!.Leave(now);
        Tell(Other(player), new CheckPoint { PlayerDisconnected = new CheckPoint.Types.PlayerDisconnected { UserId = player } });
    }

    public void TakeUp(string tossWinner, PlayOn soFar, double now)
    {
        Book = new MatchBook(tossWinner, Other(tossWinner)!.Player, !Matches.IsIndoor(Stadium));
        Book.TakeUp(soFar);
        foreach (var seat in Seats) seat.WasHere(now);
        (isBrokenOff, IsTakenUp, wentOnAt) = (true, true, now);
        if (Book.Winner != null) DecidedAt = now;
    }

    public void ComeAnew(RealtimeLine line, double now)
    {
        var seat = SeatOf(line.Player)!;
        isBrokenOff = true;
        seat.ComeAnew(line, now);
        TellOfComing(seat);
    }

    private void TellOfComing(Seat seat)
    {
        if (Other(seat.Player) is { } other) other.Answer(new Envelope { ComeBack = new ComeBack { MatchId = Id, UserId = seat.Player } });
    }

    /// <summary>Both begin at the same moment, with the ball that was broken off.</summary>
    private void GoOnIfAllAreThere(double now)
    {
        if (!isBrokenOff || Seats.Exists(static seat => seat.IsAway || seat.IsComing)) return;
        isBrokenOff = IsTakenUp = false;
        Book!.BreakOff();
        var soFar = Book.SoFar;
        ballEnds.Clear();
        wentOnAt = now;
        foreach (var seat in Seats)
        {
            // Before anybody bats there is nothing to begin anew: who chooses may be about to say it.
            seat.IsBehind = soFar.BatsFirst != "";
            seat.Answer(new Envelope { PlayOn = soFar });
        }
    }

    /// <summary>The player minimises the game, or is back. It costs him the same time as a broken line.</summary>
    public void Pause(string player, bool pauses, double now)
    {
        var seat = SeatOf(player)!;
        if (!pauses)
        {
            seat.BeBack(now);
            GoOnIfAllAreThere(now);
        }
        else
        {
            seat.BeAway(now);
            if (Book is not { } book || !book.Voids(player)) return;
            foreach (var each in Seats) Tell(each, new CheckPoint { InvalidateBallLoop = new CheckPoint.Types.InvalidateBallLoop { Ball = book.Balls } });
        }
    }

    /// <summary>
    /// Passes a message on as it is, with the sender's own numbers. Once the match is over nobody hears anything of it any more: the other one may be
    /// in his next match, and would take it for part of that.
    /// </summary>
    public void Relay(string sender, Envelope envelope, double now)
    {
        if (IsOver || SeatOf(sender)!.IsBehind && envelope.CheckPoint == null) return;
        // Who is there and how the match stands, the backend alone says.
        if (envelope.CheckPoint is { MessageCase: not (CheckPoint.MessageOneofCase.PlayerPause or CheckPoint.MessageOneofCase.PlayerResume
            or CheckPoint.MessageOneofCase.CurrentBallLoop) })
            return;
        if (envelope.OverLimit is { } overs)
        {
            if (!SeatOf(sender)!.HasMet) wentOnAt = now;
            SeatOf(sender)!.HasMet = true;
            // Friends may play longer. Whoever has opened the room says how long.
            if (IsFriendly && SeatOf(sender) == Seats[0] && overs.CommonInt is { } told) Book?.Last(told.IntValue);
        }
        if (envelope.CheckPoint is { MessageCase: CheckPoint.MessageOneofCase.PlayerPause or CheckPoint.MessageOneofCase.PlayerResume } point)
            Pause(sender, point.PlayerPause != null, now);
        var before = Stage;
        if (envelope.Decision is { DecisionType: (int)DecisionMsgType.ePlayerIsReadyForMatch }) SeatOf(sender)!.Arrive();
        Book?.Hear(sender, envelope);
        TellLuck(envelope);
        // Who only talks does not play.
        if (Stage != before) wentOnAt = now;
        if (Book?.Winner != null && double.IsNaN(DecidedAt)) DecidedAt = now;
        if (Book is { } book && (DecisionMsgType?)envelope.Decision?.DecisionType
            is DecisionMsgType.eOneBallFinishWithUpdateBall or DecisionMsgType.eOneBallFinishWithoutUpdateBall) EndBall(book, sender, envelope.Clone());
        // What the bowler has seen is for the backend alone, and so is whatever a batter makes of his ball afterwards.
        else if (envelope.ScoreBroadcastData is not { } score || Book?.GoesBy(score) == true) Other(sender)?.Send(envelope.Clone());
        if (envelope.CheckPoint is { CurrentBallLoop: not null }) TellDelay();
        if (envelope.Decision is { DecisionType: (int)DecisionMsgType.ePlayerIsReadyForMatch }) GoOnIfAllAreThere(now);
    }

    /// <summary>
    /// Whether a fielder drops a catch or hits the stumps both games work out from the same number. The batter has it with the ball, the bowler with
    /// the stroke: nobody can choose it, and nobody bowls by it.
    /// </summary>
    private void TellLuck(Envelope envelope)
    {
        if (Book is not { } book) return;
        if (ballOfLuck != book.BallsBegun) (ballOfLuck, luck) = (book.BallsBegun, Random.Next());
        if (envelope.BowlingData is { } delivery) delivery.Luck = luck;
        else if (envelope.BattingData is { } stroke) stroke.Luck = luck;
    }

    /// <summary>Each hears the other's word when both have spoken, and that the ball is bowled again where their words do not fit.</summary>
    private void EndBall(MatchBook book, string sender, Envelope word)
    {
        ballEnds[sender] = word;
        if (!book.IsBetweenBalls) return;
        foreach (var (from, each) in ballEnds)
        {
            if (!book.HasCounted) each.Decision.DecisionType = (int)DecisionMsgType.eOneBallFinishWithoutUpdateBall;
            Other(from)!.Send(each);
        }
        ballEnds.Clear();
    }

    /// <summary>Milliseconds that nobody notices.</summary>
    private const int SmallChange = 25;

    /// <summary>The bowler's run-up begins so much later on his own device that the answer to his ball is back when he sees it.</summary>
    private void TellDelay()
    {
        var delay = Seats.Sum(static seat => seat.Line?.RoundTrip ?? 0);
        if (Math.Abs(delay - toldDelay) < SmallChange) return;
        toldDelay = delay;
        foreach (var seat in Seats) seat.Answer(new Envelope { ChangeSyncDelay = new ChangeSyncDelay { SyncDelay = delay } });
    }

    public static void Tell(Seat? seat, CheckPoint point) => seat?.Answer(new Envelope { CheckPoint = point });

    /// <summary>How the match stands, as both games ask after an interruption.</summary>
    public CheckPoint State(int request, double now)
    {
        var state = new CheckPoint.Types.State
        {
            MatchRunning = !IsOver, TimerExist = !IsOver,
            MatchState = new CheckPoint.Types.State.Types.MatchState
            {
                MatchId = Id, RequestType = request, WinnerId = Winner, LooserId = Winner == "" ? "" : Other(Winner)?.Player ?? "",
                UserIds = { Seats.Select(seat => seat.Player) },
            },
        };
        foreach (var seat in Seats)
            state.Connections[seat.Player] = new CheckPoint.Types.State.Types.ConnectionState
            {
                RemainingTime = (int)Math.Max(0, seat.LeftAt(now)), Status = seat.IsAway || seat.IsComing ? 0 : 1,
            };
        foreach (var (player, result) in Results)
            state.Results[player] = new CheckPoint.Types.State.Types.Result
            {
                Chest = result.Chest, Index = result.Index, Coins = result.Coins, Trophy = result.Trophy, MaxTrophy = result.MaxTrophy,
            };
        return new CheckPoint { State = state };
    }
}
