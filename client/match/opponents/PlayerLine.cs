using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// What backend and game tell each other about a match between two players, from the search to the word on who has won. While they play,
/// the match itself listens, too.
/// </summary>
public sealed class PlayerLine(MatchManager match)
{
    private readonly List<Envelope> early = [];
    private bool isListening, isQueued;

    /// <summary>What the backend was told of the last match; nothing once it has answered.</summary>
    private MatchEnd? report;

    private static NetworkService Network => NetworkService.Instance;
    private static UserSession Me => UserSession.Instance;

    /// <summary>Who comes, as far as he is known.</summary>
    public OtherPlayer Other { get; private set; } = new(match);

    /// <summary>There will be no match. Where the backend has said why, its words are told.</summary>
    public event Action<string>? SearchEnded;

    public event Action? OnTossDecisionReceived;

    /// <summary>Somebody's game has begun anew: from here both go on.</summary>
    public event Action<PlayOn>? PlaysOn;

    /// <summary>The backend has settled the match, whatever the games think.</summary>
    public event Action<NotifyMatchEnd>? Settled;

    public static void Tell(DecisionMsgType decision) => Network.SendMessage(new Envelope { Decision = new Decision { DecisionType = (int)decision } });

    public void LookForPlayer()
    {
        Expect();
        Network.AddMatchmaker();
    }

    /// <summary>From now on somebody may come.</summary>
    public void Expect()
    {
        early.Clear();
        isQueued = false;
        Other.IsForgotten = true;
        Other = new OtherPlayer(match);
        Listen(true);
    }

    /// <summary>Whoever is just on his way comes too late.</summary>
    public void LeaveQueue()
    {
        Other.IsForgotten = true;
        if (!isListening) return;
        Listen(false);
        Network.RemoveFromMatchMaker();
        Me.Seat.MatchTicket = "";
    }

    /// <summary>There can be no match with whoever has come. He is told that it is called off.</summary>
    public void TurnAway(string why)
    {
        if (match.Room.IsWaitingInRoom)
        {
            match.Room.TurnAway(why);
            return;
        }
        match.StopSearch();
        ForgetMatch();
        SearchEnded?.Invoke(why);
    }

    /// <summary>Each knows who the other one is.</summary>
    public void Meet()
    {
        OpenMatch.Keep(Me.Seat.CurrentMatchId);
        Network.SendMessage(new Envelope { OverLimit = new OverLimit { CommonInt = new CommonInt { IntValue = match.Room.Overs } } });
    }

    /// <summary>From now on the match itself listens. It first hears what came before it was there.</summary>
    public void HandOver(MatchExchange exchange)
    {
        foreach (var envelope in early) exchange.OnHandleReceivedMessage(envelope);
        early.Clear();
    }

    /// <summary>This game has begun anew in the middle of a match. The backend says whether it still waits, or how it ended.</summary>
    public void ComeBack(string id) => Network.SendMessage(new Envelope { ComeBack = new ComeBack { MatchId = id } });

    /// <summary>Both games report; the backend compares, and answers with a notification.</summary>
    public void Report(MatchEnd result) => Network.MatchEnd(report = result);

    public void Listen(bool on)
    {
        report = null;
        if (on == isListening) return;
        isListening = on;
        if (on)
        {
            Network.ReceivedMessage += OnHandleReceivedMessage;
            Network.Connected += ReportAgain;
        }
        else
        {
            Network.ReceivedMessage -= OnHandleReceivedMessage;
            Network.Connected -= ReportAgain;
        }
    }

    /// <summary>The answer may have been on its way when the line broke.</summary>
    private void ReportAgain()
    {
        if (report != null && OpenMatch.Kept is { Report: "" }) Network.MatchEnd(report.Clone());
    }

    private void OnHandleReceivedMessage(Envelope envelope)
    {
        if (match.Room.Hears(envelope) || Other.Hears(envelope)) return;
        switch (envelope.MessageCase)
        {
            case Envelope.MessageOneofCase.MatchmakerTicket: (Me.Seat.MatchTicket, isQueued) = (envelope.MatchmakerTicket.Ticket, true); break;
            case Envelope.MessageOneofCase.MatchmakerMatched: Network.JoinMatch(envelope.MatchmakerMatched.Token, rejoin: false); break;
            case Envelope.MessageOneofCase.ComeBack when envelope.ComeBack.UserId == Me.UserId && OpenMatch.Kept is { Meeting: { } meeting }:
                // From now on a broken line leads back there, too.
                (Me.Seat.CurrentMatchId, Me.Seat.MatchToken) = (envelope.ComeBack.MatchId, envelope.ComeBack.Token);
                match.Last.Waits = meeting;
                break;
            case Envelope.MessageOneofCase.PlayOn:
                Network.SendMessage(new Envelope { PlayOn = new PlayOn() });
                early.Clear();
                PlaysOn?.Invoke(envelope.PlayOn);
                break;
            case Envelope.MessageOneofCase.MatchmakerRemove:
                Me.Seat.MatchTicket = "";
                Listen(false);
                // Nobody else wants to play this tour now.
                Signals.Get<MatchMakingWindowSignals>().Dispatch(MatchMakingWindowSignals.AgainstComputer);
                break;
            // What comes before the ticket is the end of an earlier search.
            case Envelope.MessageOneofCase.MatchTerminate or Envelope.MessageOneofCase.MatchEnd when match.Opponent == null && isQueued:
            // He was away for a moment, and what he had found is gone.
            case Envelope.MessageOneofCase.Error when match.Opponent == null && OpenMatch.Kept == null && envelope.Error.Code == MatchCodes.MatchIsGone:
            // Without a reason it only answers an earlier search that was given up.
            case Envelope.MessageOneofCase.MatchmakerCancel when envelope.MatchmakerCancel.Reason != "":
                match.StopSearch();
                ForgetMatch();
                SearchEnded?.Invoke(envelope.MatchmakerCancel?.Reason ?? "");
                break;
            // He reads it at once, and not again at the next start.
            case Envelope.MessageOneofCase.MatchTerminate: ForgetMatch(); break;
            case Envelope.MessageOneofCase.Error when envelope.Error.Code == MatchCodes.MatchIsGone:
                // Whoever still waits for a result hears that there is none.
                var waits = OpenMatch.Kept is { Report: "" } && InterruptHandling.Instance == null;
                ForgetMatch();
                if (waits) Tell(new NotifyMatchEnd { IsMatchInvalid = true });
                break;
            case Envelope.MessageOneofCase.Notification when envelope.Notification.MatchEnd is { } result:
                Listen(false);
                Me.Earnings.UpdateDataAfterMatchOver(result.Coins, result.Trophy, result.MaxTrophy, result.Chest, result.Index);
                ForgetMatch();
                Tell(result);
                // He still waits to begin what has ended without him.
                if (match.Room.IsWaitingInRoom) match.Room.Close(LastMatch.NewsOf(result));
                break;
            case Envelope.MessageOneofCase.Decision when (DecisionMsgType)envelope.Decision.DecisionType is DecisionMsgType.eChooseAsBattingTeam
                or DecisionMsgType.eChooseAsBowlingTeam:
                Other.TossDecision = (DecisionMsgType)envelope.Decision.DecisionType;
                OnTossDecisionReceived?.Invoke();
                break;
            default:
                if (match.Opponent != null && PhysicsSceneManager.Instance == null) early.Add(envelope);
                break;
        }
    }

    private void ForgetMatch()
    {
        OpenMatch.ForgetOnline();
        match.Last.Waits = null;
    }

    /// <summary>While the game only begins, nobody is there who could tell him: the lobby will.</summary>
    private void Tell(NotifyMatchEnd result)
    {
        if (Settled == null) match.Last.News = LastMatch.NewsOf(result);
        else Settled(result);
    }
}
