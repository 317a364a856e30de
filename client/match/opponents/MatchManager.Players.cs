using Api;
using Quorvale.Engine;

namespace Quorvale;

// Two players find each other: who the other one is, his team, the ground and the toss come one by one, in any order.
public sealed partial class MatchManager
{
    private readonly List<Envelope> early = [];
    private StadiumSelect? ground;
    private TeamDataHolder? theirs;
    private bool isListening, isQueued, mOpponentProfileReceived, mMyTeamDataUpdated;

    /// <summary>The other device has loaded the ground too.</summary>
    public bool isOpponentReadyForMatch { get; private set; }

    /// <summary>The backend has settled the match, whatever the games think.</summary>
    public event Action<NotifyMatchEnd>? Settled;

    /// <summary>There will be no match. Where the backend has said why, its words are told.</summary>
    public event Action<string>? SearchEnded;

    private static NetworkService Network => NetworkService.Instance;
    private static UserSession Me => UserSession.Instance;
    private static MatchSeat Seat => Me.Seat;

    public void LookForPlayer()
    {
        BeginToListen();
        Network.AddMatchmaker();
    }

    private void BeginToListen()
    {
        search++;
        early.Clear();
        (ground, theirs, mOpponentProfileReceived, mMyTeamDataUpdated, isOpponentReadyForMatch, TheirTossDecision, hasMetSomebody, isQueued) =
            (null, null, false, false, false, null, false, false);
        Listen(true);
    }

    /// <summary>What the other player has chosen after he won the toss.</summary>
    public DecisionMsgType? TheirTossDecision { get; private set; }

    public event Action? OnTossDecisionReceived;

    public static void Tell(DecisionMsgType decision) => Network.SendMessage(new Envelope { Decision = new Decision { DecisionType = (int)decision } });

    /// <summary>From now on the match itself listens. It first hears what came before it was there.</summary>
    public void HandOver(MatchExchange exchange)
    {
        foreach (var envelope in early) exchange.OnHandleReceivedMessage(envelope);
        early.Clear();
    }

    /// <summary>While the game only begins, nobody is there who could tell him: the lobby will.</summary>
    private void Tell(NotifyMatchEnd result)
    {
        if (Settled == null) NewsOfLastMatch = NewsOf(result);
        else Settled(result);
    }

    public static string NewsOf(NotifyMatchEnd result) => result.IsMatchInvalid ? "YOUR LAST MATCH WAS CALLED OFF" : HowItEnded(result.WinnerId == Me.UserId);

    /// <summary>What the backend was told of the last match; nothing once it has answered.</summary>
    private MatchEnd? report;

    /// <summary>Both games report; the backend compares, and answers with a notification.</summary>
    public void Report(MatchEnd result) => Network.MatchEnd(report = result);

    /// <summary>The answer may have been on its way when the line broke.</summary>
    private void ReportAgain()
    {
        if (report != null && OpenMatch.Kept is { Report: "" }) Network.MatchEnd(report.Clone());
    }

    private void LeaveQueue()
    {
        if (!isListening) return;
        Listen(false);
        Network.RemoveFromMatchMaker();
        Seat.MatchTicket = "";
    }

    private void Listen(bool on)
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

    private void OnHandleReceivedMessage(Envelope envelope)
    {
        switch (envelope.MessageCase)
        {
            case Envelope.MessageOneofCase.MatchmakerTicket: (Seat.MatchTicket, isQueued) = (envelope.MatchmakerTicket.Ticket, true); break;
            case Envelope.MessageOneofCase.MatchmakerMatched: Network.JoinMatch(envelope.MatchmakerMatched.Token, rejoin: false); break;
            case Envelope.MessageOneofCase.MatchmakerRemove:
                Seat.MatchTicket = "";
                Listen(false);
                // Nobody else wants to play this tour now.
                Signals.Get<MatchMakingWindowSignals>().Dispatch(4);
                break;
            case Envelope.MessageOneofCase.InviteExpire when IsWaitingInRoom:
                PopupManager.Instance.ShowSingleButtonPopup("Invitation Expired", "Okay", () => CloseRoom());
                break;
            case Envelope.MessageOneofCase.MatchTerminate or Envelope.MessageOneofCase.LeftRoom or Envelope.MessageOneofCase.Error when IsWaitingInRoom:
                CloseRoom(envelope.Error is { Code: NetworkService.Refused } refusal ? refusal.Reason : null);
                break;
            case Envelope.MessageOneofCase.CheckPoint when IsWaitingInRoom && envelope.CheckPoint.PlayerDisconnected != null:
                // He may be back in a moment, and must not begin alone.
                TellRoomIsClosed();
                CloseRoom();
                break;
            // What comes before the ticket is the end of an earlier search.
            case Envelope.MessageOneofCase.MatchTerminate or Envelope.MessageOneofCase.MatchEnd when Opponent == null && isQueued:
            // He was away for a moment, and what he had found is gone.
            case Envelope.MessageOneofCase.Error when Opponent == null && envelope.Error.Code == NetworkService.MatchIsGone:
            // Without a reason it only answers an earlier search that was given up.
            case Envelope.MessageOneofCase.MatchmakerCancel when envelope.MatchmakerCancel.Reason != "":
                StopSearch();
                OpenMatch.ForgetOnline();
                SearchEnded?.Invoke(envelope.MatchmakerCancel?.Reason ?? "");
                break;
            // He reads it at once, and not again at the next start.
            case Envelope.MessageOneofCase.MatchTerminate: OpenMatch.ForgetOnline(); break;
            case Envelope.MessageOneofCase.Error when envelope.Error.Code == NetworkService.MatchIsGone:
                // Whoever still waits for a result hears that there is none.
                var waits = OpenMatch.Kept is { Report: "" } && InterruptHandling.Instance == null;
                OpenMatch.ForgetOnline();
                if (waits) Tell(new NotifyMatchEnd { IsMatchInvalid = true });
                break;
            case Envelope.MessageOneofCase.OverLimit when !isOpeningSide && Seat.CustomRoomCode != "" && envelope.OverLimit.CommonInt is { } told:
                Overs = Math.Clamp(told.IntValue, 1, Judge.MostOvers);
                break;
            case Envelope.MessageOneofCase.JoinedRoom: _ = OnJoinedRoomMessage(envelope.JoinedRoom.Match, search); break;
            case Envelope.MessageOneofCase.StadiumSelect: ground ??= envelope.StadiumSelect; GameBeingCheck(); break;
            case Envelope.MessageOneofCase.TeamData when theirs == null: theirs = TeamDataHolder.OfOpponent(envelope.TeamData); GameBeingCheck(); break;
            case Envelope.MessageOneofCase.Notification when envelope.Notification.MatchEnd is { } result:
                Listen(false);
                Me.Earnings.UpdateDataAfterMatchOver(result.Coins, result.Trophy, result.MaxTrophy, result.Chest, result.Index);
                OpenMatch.ForgetOnline();
                Tell(result);
                break;
            case Envelope.MessageOneofCase.Decision when envelope.Decision.DecisionType == (int)DecisionMsgType.ePlayerIsReadyForMatch:
                isOpponentReadyForMatch = true;
                break;
            case Envelope.MessageOneofCase.Decision when (DecisionMsgType)envelope.Decision.DecisionType is DecisionMsgType.eChooseAsBattingTeam
                or DecisionMsgType.eChooseAsBowlingTeam:
                TheirTossDecision = (DecisionMsgType)envelope.Decision.DecisionType;
                OnTossDecisionReceived?.Invoke();
                break;
            default:
                if (Opponent != null && PhysicsSceneManager.Instance == null) early.Add(envelope);
                break;
        }
    }

    /// <summary>Overs of each innings. Whoever has opened the room says how many.</summary>
    public int Overs { get; set; } = AppConfig.OverLimit;

    private bool isOpeningSide, hasMetSomebody;

    private async Task OnJoinedRoomMessage(Match room, int mine)
    {
        Seat.CurrentMatchId = room.MatchId;
        if (room.UserId == Me.UserId) isOpeningSide = room.SessionIndex == 1;
        // Who opens a room to play again learns its code only now.
        if (room.InviteId != "" && Seat.CustomRoomCode != "") (Seat.CustomRoomCode, Seat.InviteId) = (room.InviteId, room.InviteId);
        if (mOpponentProfileReceived || room.UserIds.FirstOrDefault(static id => id != Me.UserId) is not { } other) return;
        hasMetSomebody = true;
        GetPlayerDetailsReply? found;
        // The line may break just now; the search goes on.
        while ((found = await NetworkService.ApiService.GetProfileDetailsAsync(other, onError: static _ => { })) is not { User: not null }
            && mine == search && !mOpponentProfileReceived)
            await Delay.RealSeconds(1);
        if (mine != search || mOpponentProfileReceived) return;
        Me.UpdateOpponentUser(found!.User!);
        mOpponentProfileReceived = true;
        if (IsWaitingInRoom) OnOpponentProfileReceived?.Invoke();
        GameBeingCheck();
    }

    private void GameBeingCheck()
    {
        // Where the backend has called it off meanwhile, that news comes next.
        if (!mOpponentProfileReceived || ground == null || Opponent != null || Seat.CurrentMatchId == "") return;
        if (!mMyTeamDataUpdated)
        {
            mMyTeamDataUpdated = true;
            // The backend knows to the second whose bat is his.
            Me.Gear.RemoveGearFromInventoryAuto();
            if (Enum.TryParse<StadiumName>(ground.StadiumId, out var place)) MyTeam = TeamDataHolder.OfPlayer(place.Kind());
            Network.SendMessage(new Envelope { TeamData = MyTeam.ToMessage() });
        }
        if (theirs == null) return;
        Enum.TryParse<StadiumName>(ground.StadiumId, out var stadium);
        mBotTypeStrForAnalytics = Seat.CustomRoomCode == "" ? "RealPlayerOnlineMatch" : "RealPlayerCustomRoomMatch";
        Meet(new FoundOpponent(stadium, ground.PitchType, theirs, IsPlayer: true, WeWonToss: ground.TossUserWon == Me.UserId));
    }
}
