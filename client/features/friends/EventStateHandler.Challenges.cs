using Api;
using Quorvale.Engine;
using static Quorvale.RequestData;

namespace Quorvale;

// One friend challenges another, who has ten seconds to answer. Then both stand in the same window, and go on into a room.
public sealed partial class EventStateHandler
{
    /// <summary>A friend may say yes in the last moment, and his word needs some time.</summary>
    private const double LongestWay = 5;

    /// <summary>Whoever reads that nobody has answered must not meet him a moment later: as a rule his game says so itself.</summary>
    private const double UsualWay = 2;

    /// <summary>Until when each friend may answer who was challenged.</summary>
    private readonly Dictionary<string, double> challengeDatas = [];

    /// <summary>Until when a yes still counts.</summary>
    private readonly Dictionary<string, double> asked = [];

    /// <summary>Until when friends may answer whom the player has asked, or answered, at another device of his: that is no affair of this one.</summary>
    private readonly Dictionary<string, double> askedElsewhere = [];

    /// <summary>Whose question lies before the player, or is on its way to the screen, and until when.</summary>
    private (string Friend, double Until) question = ("", 0);

    private static ChallengePopup? Open => UIFrame.Instance?.GetCurrentWindow() as ChallengePopup;

    /// <summary>A challenge would open a window over what he does now.</summary>
    private static bool IsBusy => WhatHeDoes() != PlayerGameStates.LOBBY || isClaimingReward || PopupManager.Instance.IsPopupEnabled
        || UIFrame.Instance!.IsPanelOpen(nameof(UIController.UIPanelName.MatchRequest));

    /// <summary>What he has won comes first.</summary>
    private static bool isClaimingReward => Window is nameof(UIController.UIWindowName.TrophyRoadWindow) || Showcase.IsOpen
        || UIFrame.Instance!.IsPanelOpen(nameof(BadgeRewardScreen))
        || UIFrame.Instance!.GetPanel<ShopPurchaseSuccessPopup>(nameof(ShopPurchaseSuccessPopup)) is { IsCelebrating: true };

    /// <summary>So many seconds a friend still has to answer; none where nobody has asked him.</summary>
    public double SecondsToAnswer(string userId) => challengeDatas.TryGetValue(userId, out var end) ? Math.Max(0.1, end - clock.RealNow) : 0;

    public void SendChallenge(User friend)
    {
        // Whoever challenges the friend whose challenge lies before him has said yes, and also when it is just about to appear.
        if (question.Friend == friend.Id && clock.RealNow < question.Until)
        {
            if (UIFrame.Instance!.GetPanel<MatchRequest>(nameof(UIController.UIPanelName.MatchRequest))?.Accept(friend) != true) Agree(friend);
            return;
        }
        AnalyticsDetail.ChallengeSent();
        SendInvite(friend.Id);
        challengeDatas[friend.Id] = clock.RealNow + AppConfig.challengeTimeOutSeconds;
        asked[friend.Id] = challengeDatas[friend.Id] + LongestWay;
    }

    public static bool ShouldShowChallenge(string userId) => !IsBusy && !FriendsData.IsMuted(userId);

    private void EndOldChallenges()
    {
        if (challengeDatas.Count == 0) return;
        // Whoever plays, or agrees with somebody on a match, has stopped waiting for the others.
        if (WhatHeDoes() != PlayerGameStates.LOBBY) challengeDatas.Clear();
        foreach (var (friend, end) in challengeDatas.ToArray())
            if (Friends.GetFriendData(friend) == null) challengeDatas.Remove(friend);
            else if (clock.RealNow >= end + UsualWay) End(friend, "CHALLENGE TIMED OUT");
    }

    /// <summary>The friend's row offers the challenge again.</summary>
    private void End(string friend, string why)
    {
        if (challengeDatas.Remove(friend)) Toast(ToastIcon.Error, why);
        Friends.EndChallenge(friend);
    }

    private void FollowOtherDevice(string friend, ActionPacket packet)
    {
        if (!Enum.TryParse<ActionEventsType>(packet.O.GetValueOrDefault("EventType"), out var what)
            || what is not (ActionEventsType.PARTY_INVITE or ActionEventsType.CHALLENGE)) return;
        askedElsewhere[friend] = clock.RealNow + AppConfig.challengeTimeOutSeconds + LongestWay;
        if (what == ActionEventsType.CHALLENGE)
            UIFrame.Instance?.GetPanel<MatchRequest>(nameof(UIController.UIPanelName.MatchRequest))?.Forget(friend);
    }

    /// <summary>Both devices hear what a friend says to one of them.</summary>
    private bool IsForOtherDevice(string friend)
    {
        return Open?.Opponent.Id != friend && !Waits(asked) && Waits(askedElsewhere);

        bool Waits(Dictionary<string, double> friends) => friends.TryGetValue(friend, out var end) && clock.RealNow < end;
    }

    private void HandleChallenge(string from, ActionEventsType what, IDictionary<string, string> told)
    {
        if (Friends.GetFriendData(from) is not { } friend) return;
        var part = Enum.TryParse<ActionEventsSubType>(told.TryGetValue("SubEventType", out var name) ? name : "", out var known)
            ? known : (ActionEventsSubType?)null;
        var window = Open is { } open && open.Opponent.Id == from ? open : null;
        switch (what)
        {
            case ActionEventsType.PARTY_INVITE when challengeDatas.ContainsKey(from) && WhatHeDoes() == PlayerGameStates.LOBBY: MeetHalfway(friend); break;
            case ActionEventsType.PARTY_INVITE when ShouldShowChallenge(from):
                question = (from, clock.RealNow + AppConfig.challengeTimeOutSeconds);
                UIFrame.Instance!.ShowPanel(UIController.UIPanelName.MatchRequest, new MatchRequestPanelPropeties(friend));
                PushNotificationManager.CallBack("Challenge", $"{friend.DisplayName} wants to play against you.");
                break;
            case ActionEventsType.CHALLENGE or ActionEventsType.IN_MATCH when IsForOtherDevice(from): break;
            case ActionEventsType.CHALLENGE: HandleAnswer(friend, part, window); break;
            case ActionEventsType.IN_MATCH:
                Toast(ToastIcon.Error, "PLAYER IS IN MATCH");
                window?.UI_Close();
                break;
            case ActionEventsType.CHALLENGE_SET_STADIUM: window?.SelectStadium(Number("StadiumType"), Number("level"), Number("stadium")); break;
            case ActionEventsType.CHALLENGE_STATE when window != null: HandleState(window, part, told, Number); break;
        }

        int Number(string key) => told.TryGetValue(key, out var text) && int.TryParse(text, out var number) ? number : 0;
    }

    private void HandleAnswer(User friend, ActionEventsSubType? answer, ChallengePopup? window)
    {
        switch (answer)
        {
            // Nobody opens this window before somebody who has not asked for it.
            case ActionEventsSubType.ACCEPT when !(asked.Remove(friend.Id, out var end) && clock.RealNow < end): OpponentLeftMatch(friend.Id); break;
            case ActionEventsSubType.ACCEPT when WhatHeDoes() != PlayerGameStates.LOBBY: PlayerInMatch(friend.Id); break;
            case ActionEventsSubType.ACCEPT:
                challengeDatas.Remove(friend.Id);
                ChallengePopup.Open(friend, isHost: true);
                break;
            case ActionEventsSubType.DECLINE:
                // He may have thought about it until its time was over.
                challengeDatas.Remove(friend.Id);
                Friends.EndChallenge(friend.Id);
                // With somebody else he would take it for the other one's answer.
                if (window != null || WhatHeDoes() == PlayerGameStates.LOBBY) Toast(ToastIcon.Error, "CHALLENGE REJECTED");
                window?.UI_Close();
                break;
            case ActionEventsSubType.NO_RESPONSE: End(friend.Id, "CHALLENGE TIMED OUT"); break;
        }
    }

    /// <summary>Both have asked at the same time: that is answer enough. One of them gives way.</summary>
    private void MeetHalfway(User friend)
    {
        if (string.CompareOrdinal(UserSession.Instance.UserId, friend.Id) > 0) return;
        Agree(friend);
    }

    /// <summary>It is answered, or nobody waits for the answer any more.</summary>
    public void EndQuestion() => question = ("", 0);

    private void Agree(User friend)
    {
        EndQuestion();
        challengeDatas.Remove(friend.Id);
        AcceptDeclineChallengeRequest(friend.Id, Accepted);
        ChallengePopup.Open(friend, isHost: false);
    }

    private static void HandleState(ChallengePopup window, ActionEventsSubType? change, IDictionary<string, string> told, Func<string, int> number)
    {
        switch (change)
        {
            case null: window.UpdateState(number("StadiumType"), number("level"), number("stadium")); break;
            case ActionEventsSubType.OPPONENT_LEFT: window.Leave("OPPONENT LEFT"); break;
            case ActionEventsSubType.SHOW_MATCHMAKING: window.OnChallengeAccept(); break;
            case ActionEventsSubType.JOIN_ROOM when told.TryGetValue("RoomCode", out var code): window.Join(code); break;
            case ActionEventsSubType.OPPONENT_DOWNLOAD: window.WaitForDownload(); break;
        }
    }
}
