using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <param name="user">Who challenges.</param>
public sealed class MatchRequestPanelPropeties(User user) : PanelProperties
{
    public User user { get; } = user;
}

/// <summary>A friend wants to play. Whoever does not answer in time has answered too.</summary>
public sealed class MatchRequest : APanelController<MatchRequestPanelPropeties>
{
    /// <summary>Whoever clicks as it comes has meant what lies below, and gets it.</summary>
    private const float SecondsToNotice = 0.5f;

    private CaptainCard card = null!;
    private Countdown timer = null!;
    private float left;

    protected override void Build()
    {
        // Whatever he is asked besides can wait longer.
        BePopup(PanelPriority.Blocker);
        var frame = new PopupFrame(Root, "CHALLENGE!", 1080, 440) { Place = Place.Top(190, 1080, 440) };
        card = new CaptainCard(frame, false) { Place = Place.TopLeft(56, 66) };
        timer = new Countdown(frame, 240) { Place = Place.TopRight(84, 118) };
        new Label(frame, "A friendly, just for honour. The challenger picks the ground.", Style.Body, Colour.Quiet) { Place = Place.Top(226, 960) };
        var answers = new Row(frame) { Place = Place.Bottom(40), Gap = 22 };
        new Button(answers, "REJECT", () => Answer(RequestData.Declined), Role.Danger) { Size = new(270, 104), Style = Style.Label, Name = "no" };
        new Button(answers, $"MUTE {AppConfig.challengeMuteMinutes} MINS", MuteChallenge, Role.Plain)
        {
            Size = new(320, 104), Style = Style.Label, Name = "mute",
        };
        new Button(answers, "ACCEPT", () => Answer(RequestData.Accepted), Role.Primary) { Size = new(320, 104), Name = "accept challenge" };
    }

    protected override void AddListeners() => DataContainer.Instance.friendsData.friendsOnlineStateChange += OnFriendChanged;
    protected override void RemoveListeners() => DataContainer.Instance.friendsData.friendsOnlineStateChange -= OnFriendChanged;

    protected override void OnPropertiesSet()
    {
        AnalyticsDetail.ChallengeReceived();
        // What the lobby points at would stand across the question.
        VanishTextPopUp.Instance.HideAllPopUp();
        card.Show(Properties!.user);
        left = AppConfig.challengeTimeOutSeconds;
        Root.TakesInput = false;
        this.After(SecondsToNotice, () => Root.TakesInput = true);
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.CustomRoomOnPlayerJoined);
    }

    protected override void OnUpdate()
    {
        if (left <= 0) return;
        // Both have asked, and stand before the choice already.
        if (UIFrame.Instance!.GetCurrentWindow() is ChallengePopup agreed && agreed.Opponent.Id == Properties!.user.Id)
        {
            Forget(agreed.Opponent.Id);
            return;
        }
        left -= Time.Delta;
        timer.Set(left, AppConfig.challengeTimeOutSeconds);
        if (left <= 0) Say(RequestData.Unanswered);
    }

    /// <summary>Nobody says yes to somebody who has gone: he would wait alone.</summary>
    private void OnFriendChanged(string friend)
    {
        if (left <= 0 || friend != Properties!.user.Id || DataContainer.Instance.friendsData.StateOf(friend).isOnline) return;
        Trouble.Tell(TCPConnection.Instance.IsOnline ? "OPPONENT DISCONNECTED" : "CHECK INTERNET CONNECTION");
        Leave();
    }

    /// <returns>Whether this friend was waiting for an answer.</returns>
    public bool Accept(User friend)
    {
        if (!IsVisible || left <= 0 || Properties!.user.Id != friend.Id) return false;
        Answer(RequestData.Accepted);
        return true;
    }

    /// <summary>The player has answered this friend at another device of his.</summary>
    public void Forget(string friend)
    {
        if (IsVisible && left > 0 && friend == Properties!.user.Id) Leave();
    }

    private void Leave()
    {
        left = 0;
        EventStateHandler.Instance.EndQuestion();
        UIFrame.Instance!.HidePanel(ScreenId);
    }

    private void MuteChallenge()
    {
        FriendsData.Mute(Properties!.user.Id);
        Answer(RequestData.Declined);
    }

    private void Answer(int answer)
    {
        if (left <= 0) return;
        left = 0;
        Say(answer);
        if (answer != RequestData.Accepted) return;
        AnalyticsDetail.ChallengeAccept();
        ChallengePopup.Open(Properties!.user, isHost: false);
    }

    private void Say(int answer)
    {
        RequestData.AcceptDeclineChallengeRequest(Properties!.user.Id, answer);
        Leave();
    }
}
