using System.Globalization;
using Api;
using Quorvale.Engine;
using static Quorvale.RequestData;

namespace Quorvale;

/// <summary>
/// Listens to the line to friends: who comes and goes, what they do, and what they ask. It also tells them what the player does himself, so
/// that no screen has to think of it.
/// </summary>
public sealed partial class EventStateHandler : GameSystem
{
    private readonly Clock clock = Game.Current.Clock;
    private bool isFollowing;
    private double nextLook;
    private int revision;

    public static EventStateHandler Instance => Game.Service<EventStateHandler>();

    public EventStateHandler()
    {
        TCPConnection.Instance.Received += Hear;
        TCPConnection.Instance.TeamChanged += changed => _ = Follow(changed);
        TCPConnection.Instance.Closed += Friends.ForgetWhoIsThere;
    }

    private static FriendsData Friends => DataContainer.Instance.friendsData;
    private static GameFlowState Flow => GameFlowManager.HasInstance ? GameFlowManager.Instance.GetCurrentGameFlowState : GameFlowState.eSplashState;
    private static string? Window => UIFrame.Instance?.GetCurrentWindow()?.ScreenId;

    /// <summary>Between matches, where a friend's word disturbs nobody.</summary>
    private static bool IsAtHome => Flow == GameFlowState.eLobbyState;

    public override void Poll()
    {
        Friends.BroadcastGameState(WhatHeDoes());
        EndOldChallenges();
        if (!IsAtHome || clock.RealNow < nextLook) return;
        nextLook = clock.RealNow + 1;
        Friends.ForgetOldGifts();
    }

    private static PlayerGameStates WhatHeDoes() => Flow switch
    {
        GameFlowState.eSplashState => PlayerGameStates.NONE,
        GameFlowState.eLobbyState => Window switch
        {
            nameof(UIController.UIWindowName.MatchMakingWindow) => PlayerGameStates.IN_A_MATCH,
            nameof(UIController.UIWindowName.ChallengePopup) or nameof(UIController.UIWindowName.CustomMatchMaking) => PlayerGameStates.MATCHMAKING,
            _ => PlayerGameStates.LOBBY,
        },
        _ => PlayerGameStates.IN_A_MATCH,
    };

    private void Hear(TcpEnvelope envelope)
    {
        if (envelope.ActionPkt is { Action: "ACTION_PACKET_RECEIVED" } packet)
        {
            if (envelope.UserId == UserSession.Instance.UserId) FollowOtherDevice(envelope.ToUserId, packet);
            else HandleActionRequest(envelope.UserId, packet);
        }
        else if (envelope.ActionPkt is { Action: Routes.Notice } notice) HearNews(notice.O.AsReadOnly());
        else if (envelope.ResponsePkt is { } response) HandleRequest(envelope.UserId, response.Action);
    }

    /// <summary>The player goes on with his team on another device. After a match his record comes in any case.</summary>
    private async Task Follow(int changed)
    {
        revision = changed;
        if (isFollowing || !IsBehind) return;
        isFollowing = true;
        try
        {
            do
            {
                // One thing follows another.
                await Delay.RealSeconds(1);
                if (!await UserSession.Instance.Refresh()) return;
            }
            while (IsBehind);
            ShowTeamAnew();
        }
        finally { isFollowing = false; }
    }

    /// <summary>His record has become another one without any doing that this game has seen.</summary>
    public static void ShowTeamAnew()
    {
        // Nobody changes his bat on the field.
        if (IsAtHome) Trunk.Instance.UnpackAnew();
        Message.Publish(new TeamChanged());
        if (!IsAtHome) return;
        // What was claimed or paid already doesn't wait here.
        _ = DataContainer.Instance.inboxData.UpdateInfoMessages();
        _ = MissionStateManager.Instance.Read();
        if (EventAPIFetch.IsOpen) _ = EventAPIFetch.Instance.FetchCurrentAndLastTopScorerEvents();
    }

    private bool IsBehind => IsAtHome && UserSession.Instance.IsOlderThan(revision);

    /// <summary>Whoever runs the backend has something to say, and may have written a letter.</summary>
    private static void HearNews(IReadOnlyDictionary<string, string> news)
    {
        PushNotificationManager.Instance.Tell(news.GetValueOrDefault("Title", ""), news.GetValueOrDefault("Text", ""));
        _ = DataContainer.Instance.inboxData.UpdateInfoMessages();
    }

    private void HandleRequest(string friend, NetworkAction action)
    {
        switch (action)
        {
            case NetworkAction.Auth: Friends.BroadcastGameState(); break;
            case NetworkAction.FriendOnline:
                // Of whom nobody has heard yet he was there first: that is no news.
                var isKnown = Friends.friendsOnlineStat.TryGetValue(friend, out var before);
                if (!before.isOnline) SetOnline();
                if (isKnown && !before.isOnline) UpdatePlayerState(friend, Friends.currentPlayerGameState.ToString());
                Friends.Learn(friend, new(true, PlayerGameStates.NONE, AppService.ServerTimeStamp));
                // Whoever comes into this house for the first time is a friend at once.
                if (Friends.GetFriendData(friend) is not { } user) _ = Friends.GetFriendsList();
                // Whoever reads or opens something else is not disturbed: the friends' page will tell.
                else if (isKnown && IsAtHome && UIFrame.Instance?.GetCurrentWindow() is LobbyWindow or UIFriendSystem) Toast(ToastIcon.Online, $"{user.Username} IS ONLINE");
                break;
            case NetworkAction.FriendOffline:
                Friends.Learn(friend, new(false, PlayerGameStates.NONE, AppService.ServerTimeStamp));
                // They know when he was there last.
                _ = Friends.GetFriendsList();
                break;
        }
    }

    private void HandleActionRequest(string from, ActionPacket packet)
    {
        if (!Enum.TryParse<ActionEventsType>(packet.O.GetValueOrDefault("EventType"), out var what)) return;
        switch (what)
        {
            case ActionEventsType.PLAYER_STATE when Enum.TryParse<PlayerGameStates>(packet.O.GetValueOrDefault("PlayerState"), out var state):
                Friends.Learn(from, new(true, state, long.TryParse(packet.O.GetValueOrDefault("PlayerStateTime"), CultureInfo.InvariantCulture,
                    out var since) ? since : AppService.ServerTimeStamp));
                break;
            case ActionEventsType.REQUEST_SENT: _ = Friends.GetRequestReceived(); break;
            case ActionEventsType.GIFT_SENT:
                AnalyticsDetail.GiftReceived(1);
                _ = Friends.GetGiftData();
                break;
            case ActionEventsType.FRIEND_DECLINE or ActionEventsType.FRIEND_ADDED: _ = Meet(from); break;
            default: HandleChallenge(from, what, packet.O); break;
        }
    }

    /// <summary>Somebody has become a friend, or is none any more, or has taken back that he wanted to be one.</summary>
    private static async Task Meet(string who)
    {
        var wasFriend = Friends.GetFriendData(who) != null;
        await Friends.LookAround();
        SetOnline();
        // Whoever has asked waits for this.
        if (!wasFriend && Friends.GetFriendData(who) is { } friend && IsAtHome) Toast(ToastIcon.Online, Friendship.News(friend));
    }

    private static void Toast(ToastIcon icon, string text) =>
        UIFrame.Instance?.ShowPanel(UIController.UIPanelName.ToastMsgPanel, new ToastMsgPanelProperties(icon, text, 1.5f));
}

/// <summary>What the player did on another device is known here, too, and so is what he did here without an answer.</summary>
public sealed record TeamChanged;
