using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The player as his friends see him, the id by which they find him, and the ways to more friends: asking by id, a link, the game next door.</summary>
public sealed class FriendSystemProfile : Widget
{
    private readonly CaptainCard ownCard;
    private readonly Label playerId, friendsCount, doorText, code;
    private readonly TextInput playerIdInputField;
    private readonly Button addFriendButton, door, invite;
    private readonly KeyButton wheel;
    private readonly Question question;
    private readonly HouseDoor houseDoor;

    public FriendSystemProfile(SceneObject parent) : base(parent, "own card")
    {
        ownCard = new CaptainCard(this, true) { Place = Place.TopLeft(), CatchesPointer = true };
        ownCard.Clicked += static () => Doors.Open(UIController.UIWindowName.UIProfile, ProfileProperties.Own);
        var pad = new Panel(this) { Place = Place.TopLeft(0, 162, 600, 708) };
        new Label(pad, "PLAYER ID", Style.Tag, Colour.Quiet) { Place = Place.TopLeft(44, 36) };
        playerId = new Label(pad, "", Style.Title) { Place = Place.TopLeft(44, 66, 310), Align = Align.Left };
        new KeyButton(pad, "copy", CopyAction, Role.Plain) { Place = Place.TopRight(40, 52), Size = new(84, 88), Name = "copy id" };
        friendsCount = new Label(pad, "", Style.Label, Colour.Quiet) { Place = Place.TopLeft(44, 130) };
        wheel = new KeyButton(pad, "wheel", static () => Doors.Open(UIController.UIWindowName.UISpinWheel)) { Place = Place.TopRight(140, 52), Size = new(84, 88), Name = "spin wheel" };
        new Label(pad, "ADD A FRIEND BY ID OR NAME", Style.Tag, Colour.Quiet) { Place = Place.TopLeft(44, 214) };
        playerIdInputField = new TextInput(pad, "Friend's ID", mostLetters: 20) { Place = Place.TopLeft(40, 250, 520) };
        playerIdInputField.Changed += OnTyping;
        playerIdInputField.Submitted += _ => OnClickAddFriend();
        addFriendButton = new Button(pad, "SEND REQUEST", OnClickAddFriend, Role.Primary) { Place = Place.Top(358, 520, 104), Name = "send request" };
        doorText = new Label(pad, "", Style.Tag, Colour.Quiet) { Place = Place.BottomLeft(44, 164, 510), Align = Align.Left };
        code = new Label(pad, "", Style.Heading) { Place = Place.BottomLeft(44, 158, 510), Align = Align.Left, Name = "house code shown" };
        var ways = new Row(pad) { Place = Place.Bottom(44, 520, 104), Gap = 16 };
        door = new Button(ways, "", OnDoor) { Size = new(252, 104), Name = "door" };
        invite = new Button(ways, "", static () => _ = Friendship.InviteFriend(), Role.Secondary) { Name = "invite" };
        question = new Question(parent);
        houseDoor = new HouseDoor(parent);
    }

    private static FriendsData friendsData => DataContainer.Instance.friendsData;
    private static string OwnId => "#" + UserSession.Instance.PlayerVID.TrimStart('#');
    private static ServerAddresses Servers => AppConfig.Servers;

    public void Init()
    {
        ownCard.ShowMe();
        playerId.Text = OwnId;
        OnTyping(playerIdInputField.Text);
        ShowDoor();
        RequestUpdate();
    }

    /// <summary>Shows what the backend has told meanwhile.</summary>
    public void RequestUpdate()
    {
        wheel.Role = UserSession.Instance.SpinCount > 0 ? Role.Gain : Role.Plain;
        friendsCount.Text = friendsData.friends.Count == 1 ? "{friends} 1 FRIEND" : $"{{friends}} {friendsData.friends.Count} FRIENDS";
    }

    private static void Say(ToastIcon icon, string text) => GenericToastMsg.Instance.ShowToast(icon, text);

    private void OnTyping(string text)
    {
        if (playerIdInputField.Text != text.ToUpperInvariant()) playerIdInputField.Text = text.ToUpperInvariant();
        addFriendButton.IsEnabled = playerIdInputField.Text.Trim() != "";
    }

    private void OnClickAddFriend()
    {
        var name = playerIdInputField.Text.Trim();
        if (!InternetChecker.connected) Say(ToastIcon.Error, "CHECK INTERNET CONNECTION");
        else if (name.Trim('#') == "") Say(ToastIcon.Error, "Player ID can't be empty");
        else if (friendsData.friendRequestsSent.Exists(friend => friend.User.Vid.TrimStart('#').Equals(name.TrimStart('#'), StringComparison.OrdinalIgnoreCase))) Say(ToastIcon.Error, "Request already sent!");
        else _ = FriendRequest(name);
    }

    /// <summary>One wrong letter is mended, not all of it typed again.</summary>
    private async Task FriendRequest(string name)
    {
        if (await Friendship.Ask(name, "Request Sent") && !IsDestroyed && playerIdInputField.Text.Trim() == name) playerIdInputField.Text = "";
    }

    public static void CopyAction()
    {
        Game.Current.Host.Clipboard = OwnId;
        Say(ToastIcon.CopyIcon, "PLAYER ID COPIED");
    }

    // ---- The door to others ----

    /// <summary>Somebody in this house may let the player in. He can invite others in any case.</summary>
    public void ShowDoor()
    {
        var games = HouseFinder.Instance.Games;
        (doorText.Text, door.Text, door.Role) = Servers.Visited is { } host ? ($"YOU'RE IN {host.Game}", "GO HOME", Role.Plain)
            : games.Length > 0 ? (games.Length == 1 ? $"{TextBlock.Escape(games[0].House.Name)} IS PLAYING IN THIS HOUSE" : $"{games.Length} GAMES ARE OPEN IN THIS HOUSE", "JOIN", Role.Gain)
            : MayLetIn ? ("PLAY WITH FRIENDS", "HOST", Role.Plain)
            : (Servers.HouseCode != "" ? "FRIENDS IN THIS HOUSE JOIN WITH" : "FRIENDS WHO DON'T PLAY YET?", "", Role.Gain);
        door.SetActive(door.Text != "");
        (invite.Text, invite.Size) = door.IsActive ? ("INVITE", door.Size) : ("INVITE WITH A LINK", new(520, 104));
        code.Text = Servers.Visited == null && Servers.HouseCode != "" ? HouseLock.Shown(Servers.HouseCode) : "";
        doorText.Place = Place.BottomLeft(44, code.Text == "" ? 164 : 202, 510);
    }

    /// <summary>He is at home, and his door is still closed.</summary>
    private static bool MayLetIn => Servers is { IsHere: true, Visited: null, HasOpenHouse: false };

    private void OnDoor()
    {
        if (Servers.Visited != null) question.Open("GO HOME?", "Your own squad is waiting there.", static () => Go(null));
        else if (HouseFinder.Instance.Games is { Length: > 0 } games) Offer(games);
        else if (MayLetIn) question.Open("HOST A GAME?", "The game restarts and shows a code here. Friends in this house press JOIN and type it once.", RoomDoor.LetFriendsIn);
    }

    /// <summary>Whoever does not want to join the first one is asked about the next.</summary>
    private void Offer(ReadOnlyMemory<Neighbour> games)
    {
        if (games.IsEmpty) return;
        var game = games.Span[0];
        question.Open($"JOIN {game.Game}?", ServerAddresses.WordFor(game.House) != null ? "Your squad there is waiting for you." : "You'll start a new squad there. This one stays here.", () => houseDoor.Knock(game, Go), () => Offer(games[1..]));
    }

    /// <summary>The game begins anew in the other place.</summary>
    private static void Go(Neighbour? host)
    {
        Servers.Visited = host;
        AppService.Instance.Restart();
    }
}
