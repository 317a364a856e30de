/*
 * Builds the player's own panel: his card, his id with a copy key, a field for friend requests,
 * the way to the wheel and a PlayTogether widget. The constructor lays these out with empty texts;
 * Init fills them, and RequestUpdate refreshes the counts from UserSession and FriendsData. The
 * plus key and a submit in the field both lead to OnClickAddFriend, which checks the text before
 * FriendRequest hands it to Friendship.Ask.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The player as his friends see him, the id by which they find him, the one by which he finds them, and the ways to play together.</summary>
public sealed class FriendSystemProfile : Widget
{
    private readonly CaptainCard ownCard;
    private readonly Label playerId, friendsCount;
    private readonly TextInput playerIdInputField;
    private readonly KeyButton addFriendButton;
    private readonly Button wheel;
    private readonly NewsMark spins;
    private readonly PlayTogether together;

    /// <param name="passTime">Whoever is alone has something to do, too.</param>
    public FriendSystemProfile(SceneObject parent, HouseWay houseWay, Action passTime) : base(parent, "own card")
    {
        ownCard = new CaptainCard(this, true) { Place = Place.TopLeft(), CatchesPointer = true };
        ownCard.Clicked += static () => Doors.Open(UIController.UIWindowName.UIProfile, ProfileProperties.Own);
        var pad = new Panel(this) { Place = Place.BottomLeft(0, 0, 600, 366) };
        new Label(pad, "PLAYER ID", Style.Tag, Colour.Quiet) { Place = Place.TopLeft(44, 34) };
        playerId = new Label(pad, "", Style.Title) { Place = Place.TopLeft(44, 64, 400), Align = Align.Left };
        new KeyButton(pad, "copy", CopyAction, Role.Plain) { Place = Place.TopRight(40, 34), Size = new(86, 90), Name = "copy id" };
        playerIdInputField = new TextInput(pad, "Friend's ID or name", mostLetters: 20);
        playerIdInputField.Changed += OnTyping;
        playerIdInputField.Submitted += _ => OnClickAddFriend();
        addFriendButton = new KeyButton(pad, "plus", OnClickAddFriend, Role.Secondary)
        {
            Place = Place.TopRight(40, 144), Size = new(86, 90), Name = "send request",
        };
        friendsCount = new Label(pad, "", Style.Label, Colour.Quiet) { Place = Place.TopLeft(44, 272) };
        wheel = new Button(pad, "", static () => Doors.Open(UIController.UIWindowName.UISpinWheel))
        {
            Place = Place.TopRight(40, 256, 264, 72), Style = Style.Tag, Name = "spin wheel",
        };
        spins = new NewsMark(wheel) { Place = Place.TopRight(-14, -14) };
        together = new PlayTogether(this, houseWay, passTime) { Place = Place.Fill(0, 162, 0, 390) };
    }

    private static FriendsData friendsData => DataContainer.Instance.friendsData;
    /// <summary>
    /// Any leading '#' is cut off before one is put there, so "AB12" and "#AB12" both give "#AB12".
    /// </summary>
    private static string OwnId => "#" + UserSession.Instance.PlayerVID.TrimStart('#');

    public void Init()
    {
        ownCard.ShowMe();
        playerId.Text = OwnId;
        // Called by hand, so that the plus key and the field's width fit the text already there
        // before anybody types.
        OnTyping(playerIdInputField.Text);
        RequestUpdate();
    }

    /// <summary>Shows what the backend has told meanwhile.</summary>
    public void RequestUpdate()
    {
        spins.Count = UserSession.Instance.SpinCount;
        (wheel.Text, wheel.Role) = spins.Count > 0 ? ("{wheel} FREE SPIN", Role.Gain) : ("{wheel} SPIN WHEEL", Role.Plain);
        friendsCount.Text = friendsData.friends.Count == 1 ? "{friends} 1 FRIEND" : $"{{friends}} {friendsData.friends.Count} FRIENDS";
        ShowWays();
    }

    /// <summary>Somebody in this house may open his door, or close it.</summary>
    public void ShowWays() => together.Show(isAlone: friendsData.friends.Count == 0);

    private static void Say(ToastIcon icon, string text) => GenericToastMsg.Instance.ShowToast(icon, text, GenericToastMsg.Short);

    private void OnTyping(string text)
    {
        // Written only when it differs: should the assignment raise Changed again, the second call
        // finds capitals and writes nothing more.
        if (playerIdInputField.Text != text.ToUpperInvariant()) playerIdInputField.Text = text.ToUpperInvariant();
        // Nothing to send, no button.
        var isEmpty = playerIdInputField.Text.Trim() == "";
        addFriendButton.SetActive(!isEmpty);
        // The pad is 600 wide and the key takes 86 at 40 from the right, so it begins at 474. A
        // field of 418 from 40 ends at 458, 16 before it; without the key, 520 reaches to 560.
        playerIdInputField.Place = Place.TopLeft(40, 144, isEmpty ? 520 : 418);
    }

    /// <summary>
    /// A submit leads here even while the key is hidden, so empty text is checked again; a lone "#"
    /// counts as empty, too. Ids already asked are compared without '#' and case: "ab12" meets a
    /// sent "#AB12".
    /// </summary>
    private void OnClickAddFriend()
    {
        var name = playerIdInputField.Text.Trim();
        if (!InternetChecker.connected) Say(ToastIcon.Error, "CHECK INTERNET CONNECTION");
        else if (name.Trim('#') == "") Say(ToastIcon.Error, "Player ID can't be empty");
        else if (friendsData.friendRequestsSent.Exists(friend => friend.User.Vid.TrimStart('#')
            .Equals(name.TrimStart('#'), StringComparison.OrdinalIgnoreCase)))
            Say(ToastIcon.Error, "Request already sent!");
        else _ = FriendRequest(name);
    }

    /// <summary>One wrong letter is mended, not all of it typed again.</summary>
    private async Task FriendRequest(string name)
    {
        // The answer may take a while: by then the widget can be gone, or the player may have
        // typed another name, which must not be wiped. After a failed request the text stays.
        if (await Friendship.Ask(name, "Request Sent") && !IsDestroyed && playerIdInputField.Text.Trim() == name) playerIdInputField.Text = "";
    }

    public static void CopyAction()
    {
        Game.Current.Host.Clipboard = OwnId;
        Say(ToastIcon.CopyIcon, "PLAYER ID COPIED");
    }
}
