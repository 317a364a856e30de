/*
 * Builds each message for the presence line and hands it to TCPConnection, which drops it while
 * the line is closed, so no method here reports whether anything went out. Login, online notice
 * and ping are plain requests that TCPConnection itself calls for in that order: the login when
 * the server says it is connected, the other two once the login is answered. Everything meant for
 * friends goes through Request, which wraps an event name and optional text pairs in an action
 * packet. No state is kept here; the sender is read from the user session for each message.
 */
using Api;

namespace Quorvale;

/// <summary>What the player says to the presence server, and through it to friends.</summary>
public static class RequestData
{
    // All of these travel by name.
    public enum ActionEventsType
    {
        /// <summary>
        /// ToString writes the member's name into "EventType", so renaming one changes what friends
        /// receive, while reordering does not.
        /// </summary>
        CHALLENGE_SET_STADIUM, PARTY_INVITE, CHALLENGE_STATE, CHALLENGE, PLAYER_STATE, REQUEST_SENT, GIFT_SENT, FRIEND_DECLINE, IN_MATCH, FRIEND_ADDED,
    }

    /// <summary>
    /// Sent as "SubEventType" in the same way. NO_RESPONSE is a value of its own and differs from
    /// null, which leaves the key out.
    /// </summary>
    public enum ActionEventsSubType { NO_RESPONSE, DECLINE, ACCEPT, OPPONENT_LEFT, SHOW_MATCHMAKING, JOIN_ROOM, OPPONENT_DOWNLOAD }

    /// <summary>What becomes of a challenge.</summary>
    public const int Accepted = 1, Declined = 2, Unanswered = 3;

    private static UserSession Me => UserSession.Instance;

    public static void AuthenticateUser()
    {
        // Without a session there is no token to show. No login goes out, so no answer to it
        // starts the pings.
        if (Me.Session == null) return;
        TCPConnection.Instance.TrySendNextPacket(new TcpRequest
        {
            Action = NetworkAction.Auth, Id = Me.UserId, UserId = Me.UserId, UserName = Me.Username,
            UserAuth = new UserAuthServer { Action = "authenticate", Id = Me.UserId, Token = Me.Session.AuthToken,
                User = new User { Id = Me.UserId, Username = Me.Username } },
        });
    }

    public static void SetOnline() =>
        TCPConnection.Instance.TrySendNextPacket(new TcpRequest { Action = NetworkAction.OnlineFriendStatusNotify,
            UserId = Me.UserId, UserName = Me.Username });

    /// <summary>
    /// TCPConnection calls this from its poll, first right after the login is answered and then
    /// every Heartbeat.Seconds.
    /// </summary>
    public static void PingRequest() => TCPConnection.Instance.TrySendNextPacket(new TcpRequest { Action = NetworkAction.Ping, UserId = Me.UserId });

    /// <summary>Who asks, his friend knows by the id.</summary>
    public static void SendInvite(string toUserId)
    {
        var request = Request(toUserId, ActionEventsType.PARTY_INVITE, null);
        // Request has filled in the player's name, so it has to be emptied after that call and
        // before sending.
        request.UserName = "";
        TCPConnection.Instance.TrySendNextPacket(request);
    }

    /// <summary>
    /// A state of 2 goes out as DECLINE. A number outside the three constants, such as 7, still
    /// sends a CHALLENGE, but without "SubEventType".
    /// </summary>
    public static void AcceptDeclineChallengeRequest(string opponentUserId, int challengeState) => Send(opponentUserId,
        ActionEventsType.CHALLENGE, challengeState switch
    {
        Accepted => ActionEventsSubType.ACCEPT, Declined => ActionEventsSubType.DECLINE, Unanswered => ActionEventsSubType.NO_RESPONSE, _ => null,
    });

    /// <summary>
    /// Carries the same three values as SendStadiumCheck; only the event type tells them apart. The
    /// keys differ in case, "StadiumType" but "level" and "stadium", and must stay so for whoever
    /// reads them by name.
    /// </summary>
    public static void UpdateChallengeState(int stadiumType, int level, int currentStadiumIndex, string opponentUserId) =>
        Send(opponentUserId, ActionEventsType.CHALLENGE_STATE, null, ("StadiumType", $"{stadiumType}"),
            ("level", $"{level}"), ("stadium", $"{currentStadiumIndex}"));

    public static void SendStadiumCheck(int stadiumType, int level, int currentStadiumIndex, string opponentUserId) =>
        Send(opponentUserId, ActionEventsType.CHALLENGE_SET_STADIUM, null, ("StadiumType", $"{stadiumType}"),
            ("level", $"{level}"), ("stadium", $"{currentStadiumIndex}"));

    /// <summary>
    /// Shares its event type with UpdateChallengeState, so a receiver can tell them apart by
    /// "SubEventType", which that one never sets.
    /// </summary>
    public static void BeginMatchMaking(string opponentUserId) => Send(opponentUserId, ActionEventsType.CHALLENGE_STATE, ActionEventsSubType.SHOW_MATCHMAKING);
    public static void BeginJoining(string opponentUserId, string roomCode) =>
        Send(opponentUserId, ActionEventsType.CHALLENGE_STATE, ActionEventsSubType.JOIN_ROOM, ("RoomCode", roomCode));
    public static void OpponentLeftMatch(string opponentUserId) => Send(opponentUserId, ActionEventsType.CHALLENGE_STATE, ActionEventsSubType.OPPONENT_LEFT);
    public static void OpponentBeginDownload(string opponentUserId) =>
        Send(opponentUserId, ActionEventsType.CHALLENGE_STATE, ActionEventsSubType.OPPONENT_DOWNLOAD);
    /// <summary>
    /// From here to FriendAdded the event type and the two user ids say it all; no further pairs
    /// are sent.
    /// </summary>
    public static void PlayerInMatch(string opponentUserId) => Send(opponentUserId, ActionEventsType.IN_MATCH);
    public static void RequestSent(string opponentUserId) => Send(opponentUserId, ActionEventsType.REQUEST_SENT);
    public static void GiftSent(string opponentUserId) => Send(opponentUserId, ActionEventsType.GIFT_SENT);
    public static void FriendRejected(string opponentUserId) => Send(opponentUserId, ActionEventsType.FRIEND_DECLINE);
    public static void FriendAdded(string opponentUserId) => Send(opponentUserId, ActionEventsType.FRIEND_ADDED);

    /// <param name="playerState">"NONE", "LOBBY", "MATCHMAKING" or "IN_A_MATCH".</param>
    public static void UpdatePlayerState(string opponentUserId, string playerState)
    {
        var request = Request(opponentUserId, ActionEventsType.PLAYER_STATE, null, State(playerState));
        // Request wrote the friend's id in two places. Only the inner one is emptied: for "u7" the
        // outer request still names "u7" while the packet names nobody.
        request.Envelope.ActionPkt.ToUserId = "";
        TCPConnection.Instance.TrySendNextPacket(request);
    }

    /// <summary>Tells many friends at once.</summary>
    public static void UpdatePlayerState(IEnumerable<string> opponentUserIds, string playerState)
    {
        // Nobody is named as the receiver, neither outside nor inside; the ids go into BIds, so
        // one packet serves the whole list.
        var request = Request("", ActionEventsType.PLAYER_STATE, null, State(playerState));
        request.Envelope.ActionPkt.BIds.Add(opponentUserIds);
        TCPConnection.Instance.TrySendNextPacket(request);
    }

    private static void Send(string to, ActionEventsType type, ActionEventsSubType? subType = null, params (string Key, string Value)[] more) =>
        TCPConnection.Instance.TrySendNextPacket(Request(to, type, subType, more));

    /// <summary>
    /// Only builds the request, so that callers such as SendInvite can still change it before it is
    /// sent.
    /// </summary>
    private static TcpRequest Request(string to, ActionEventsType type, ActionEventsSubType? subType, params (string Key, string Value)[] more)
    {
        var packet = new ActionPacket { FromUserId = Me.UserId, ToUserId = to, Action = "sent", O = { ["EventType"] = type.ToString() } };
        if (subType != null) packet.O["SubEventType"] = subType.ToString();
        // Written last and by index, so a pair with the key "EventType" would replace the one set
        // above instead of failing.
        foreach (var (key, value) in more) packet.O[key] = value;
        return new TcpRequest
        {
            Action = NetworkAction.Action1Packet, Id = Me.UserId, UserId = Me.UserId, UserName = Me.Username, ToUserId = to,
            Envelope = new TcpEnvelope { ActionPkt = packet },
        };
    }

    /// <summary>
    /// The time is taken when the message is built and lets a reader judge how old the state is.
    /// </summary>
    private static (string, string)[] State(string state) => [("PlayerState", state), ("PlayerStateTime", $"{AppService.ServerTimeStamp}")];
}
