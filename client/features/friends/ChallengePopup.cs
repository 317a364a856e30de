using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <param name="opponentUser">The other one.</param>
/// <param name="isHost">The player has challenged him, and chooses.</param>
public sealed class ChallengePopupPropeties(User opponentUser, bool isHost) : WindowProperties
{
    public User opponentUser { get; } = opponentUser;
    public bool isHost { get; } = isHost;
}

/// <summary>Two friends agree on a match. One chooses ground and level, the other one sees it at once; then both go into a room.</summary>
public sealed partial class ChallengePopup : AWindowController<ChallengePopupPropeties>
{
    private const int MostLevels = 15;
    private const string TheyChoose = "YOUR FRIEND IS CHOOSING";

    /// <summary>Seconds to agree, and what is left of them once the room is being made.</summary>
    private const float Patience = 60, RoomPatience = 10;

    private int currentLevel;
    private float left;
    private bool isAgreed, isOpening, isFetching;

    public User Opponent => Properties!.opponentUser;

    private bool IsHost => Properties!.isHost;
    private StadiumType Mode => gameMode.Chosen == 0 ? StadiumType.eOutdoor : StadiumType.eIndoor;
    private static List<TourData> Tours => DataContainer.Instance.toursData.ToursDataList;

    /// <summary>The other one waits: whatever the player was just asked or looked at closer makes way.</summary>
    public static void Open(User opponent, bool isHost)
    {
        UIFrame.Instance!.panelLayer.HidePopups();
        UIFrame.Instance.OpenWindow(UIController.UIWindowName.ChallengePopup, new ChallengePopupPropeties(opponent, isHost));
    }

    protected override void AddListeners() => DataContainer.Instance.friendsData.friendsOnlineStateChange += OnFriendChanged;
    protected override void RemoveListeners() => DataContainer.Instance.friendsData.friendsOnlineStateChange -= OnFriendChanged;

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.HidePanel(UIController.UIPanelName.HudPanel);
        (currentLevel, left, isAgreed, isOpening, isFetching) = (1, Patience, false, false, false);
        mine.ShowMe();
        theirs.Show(Opponent);
        Offer(IsHost);
        close.SetActive(true);
        gameMode.Chosen = 0;
        ShowGround(0);
        LevelMovement();
        Tell(IsHost ? "" : TheyChoose);
        ShowTime();
    }

    /// <summary>Whoever has nothing to choose sees no keys, and no gaps where they were.</summary>
    private void Offer(bool mayChoose)
    {
        foreach (var each in choices) each.SetActive(mayChoose);
        gameMode.TakesInput = grounds.TakesInput = mayChoose;
        maxLegend.Place = Place.BottomLeft(mayChoose ? 136 : 56, 50, 210);
        maxLegend.Align = mayChoose ? Align.Centre : Align.Left;
    }

    /// <summary>In place of the button stands what happens now.</summary>
    private void Tell(string text)
    {
        info.Text = text;
        challenge.SetActive(IsHost && text == "");
        challenge.Text = RoomDoor.Challenge;
    }

    protected override void OnUpdate()
    {
        if (!IsVisible || left <= 0) return;
        left -= Time.Delta;
        ShowTime();
        // Until they have agreed the same clock runs for both: nobody has left the other one.
        if (left <= 0)
            Give(isOpening ? "PLEASE TRY AGAIN" : isAgreed ? $"{Opponent.Username.ToUpperInvariant()} DIDN'T ANSWER" : "CHALLENGE TIMED OUT", tells: isAgreed);
    }

    private void ShowTime() => timer.Text = $"{Math.Max(0, MathF.Ceiling(left)):0}";

    // What the host chooses.

    private void ShowGround(int tour)
    {
        grounds.Show(Mode, tour);
        TellChoice();
    }

    private void OnLevelChange(int step)
    {
        currentLevel = Math.Clamp(currentLevel + step, 1, MostLevels);
        LevelMovement();
        TellChoice();
    }

    private void LevelMovement()
    {
        maxLegend.Text = $"LVL {currentLevel}";
        (levelDown.IsEnabled, levelUp.IsEnabled) = (currentLevel > 1, currentLevel < MostLevels);
    }

    private void TellChoice()
    {
        if (IsHost) RequestData.UpdateChallengeState(Mode == StadiumType.eOutdoor ? 0 : 1, currentLevel, grounds.Selected, Opponent.Id);
    }

    private async void OnChallengeAction()
    {
        if (isFetching) return;
        if (!RoomDoor.CanPay())
        {
            Decline();
            return;
        }
        if (!await GetGround())
        {
            if (left <= 0) return;
            Offer(true);
            Tell("");
            LevelMovement();
            // The other one still reads that he waits for a ground.
            TellChoice();
            return;
        }
        Settle("Waiting for opponent...");
        RequestData.SendStadiumCheck(Mode == StadiumType.eOutdoor ? 1 : 0, currentLevel, grounds.Selected, Opponent.Id);
    }

    /// <summary>While one of them fetches the ground, the other one reads why he waits.</summary>
    private async Task<bool> GetGround()
    {
        if (RoomDoor.HasGround(grounds.Ground.image)) return true;
        isFetching = true;
        left = Patience;
        RequestData.OpponentBeginDownload(Opponent.Id);
        var isHere = await RoomDoor.GetGround(grounds.Ground.image, download, () =>
        {
            Offer(false);
            Tell("DOWNLOADING STADIUM...");
        });
        isFetching = false;
        return isHere && !IsDestroyed && left > 0;
    }

    /// <summary>Nothing can be changed any more.</summary>
    private void Settle(string text)
    {
        isAgreed = true;
        left = Math.Min(left, RoomPatience);
        Offer(false);
        Tell(text);
    }

    // What the other one says.

    /// <param name="side">0: outdoors.</param>
    public void UpdateState(int side, int level, int stadium)
    {
        if (IsHost || isAgreed || isFetching) return;
        Tell(TheyChoose);
        currentLevel = Math.Clamp(level, 1, MostLevels);
        gameMode.Chosen = side == 0 ? 0 : 1;
        ShowGround(Math.Clamp(stadium, 0, Tours.Count - 1));
        LevelMovement();
    }

    /// <summary>The host has chosen.</summary>
    /// <param name="mode">1: outdoors.</param>
    public async void SelectStadium(int mode, int level, int stadium)
    {
        if (IsHost || isAgreed || isFetching) return;
        UpdateState(mode == 1 ? 0 : 1, level, stadium);
        if (!await GetGround())
        {
            if (IsDestroyed || left <= 0) return;
            // Without the ground there is no match.
            Decline();
            return;
        }
        Settle("JOINING THE MATCH...");
        RequestData.BeginMatchMaking(Opponent.Id);
    }

    public void WaitForDownload()
    {
        left = Patience;
        Tell("OPPONENT IS DOWNLOADING...");
    }

    /// <summary>The guest is ready: the host opens a room, and calls him in.</summary>
    public void OnChallengeAccept()
    {
        if (!IsHost || !isAgreed || isOpening) return;
        isOpening = true;
        left = Math.Min(left, RoomPatience);
        Tell("CREATING ROOM...");
        _ = CreateRoomChallengeAccept();
    }

    private async Task CreateRoomChallengeAccept()
    {
        var code = await RoomDoor.Open(grounds.Ground, Mode, currentLevel, Complain, isChallenge: true);
        if (IsDestroyed || left <= 0) LeaveRoom();
        else if (code == null) Give("", tells: true);
        else
        {
            RequestData.BeginJoining(Opponent.Id, code);
            GoIn();
        }
    }

    public void Join(string code)
    {
        if (IsHost || !isAgreed || isOpening) return;
        isOpening = true;
        _ = JoinRoomChallengeAccept(code);
    }

    private async Task JoinRoomChallengeAccept(string code)
    {
        var isIn = await RoomDoor.Enter(code, Complain, isChallenge: true) != null;
        if (IsDestroyed || left <= 0) LeaveRoom();
        else if (isIn) GoIn();
        else Give("", tells: true);
    }

    private void GoIn()
    {
        left = 0;
        UI_Close();
        RoomDoor.Wait(grounds.Ground.image, Opponent.Id);
    }

    private static void Complain(string reason) => Trouble.Tell(reason);
    private static void LeaveRoom() => Game.Current.Find<MatchFlow>()!.Start.LeaveRoom();

    private void OnFriendChanged(string friend)
    {
        if (left <= 0 || friend != Opponent.Id || DataContainer.Instance.friendsData.StateOf(friend).isOnline) return;
        Leave(TCPConnection.Instance.IsOnline ? "OPPONENT DISCONNECTED" : "CHECK INTERNET CONNECTION");
    }

    /// <summary>The other one has gone.</summary>
    public void Leave(string reason) => Give(reason, tells: false);

    /// <summary>It cannot be: the other one hears that the challenge is off.</summary>
    private void Decline()
    {
        RequestData.AcceptDeclineChallengeRequest(Opponent.Id, RequestData.Declined);
        Give("", tells: false);
    }

    private void Give(string reason, bool tells)
    {
        left = 0;
        if (tells) RequestData.OpponentLeftMatch(Opponent.Id);
        if (reason != "") Complain(reason);
        UI_Close();
    }
}
