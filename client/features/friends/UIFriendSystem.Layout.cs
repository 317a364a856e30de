/*
 * Builds the widgets of the friends window once and keeps those in fields that are filled or
 * switched later. On the left is a pad with the player's ID, the field for adding a friend, and
 * the house door; on the right is a list under four tabs, with its categories, its rows and what
 * stands there when it is empty. Many texts start out blank, and the clicks lead to methods of the
 * class or straight to Friendship and Doors.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class UIFriendSystem
{
    private CaptainCard ownCard = null!;
    private Label ownId = null!, friendsCount = null!, doorText = null!, code = null!;
    private EmptyNote empty = null!;
    private TextInput idInput = null!;
    private Button addFriend = null!, door = null!, invite = null!, takeAll = null!, findSome = null!, alone = null!;
    private TabStrip tabs = null!;
    private Row categories = null!, whenEmpty = null!;
    /// <summary>
    /// Build doesn't make this one, so it may be null long after the window stands; the other
    /// fields are set once Build has run.
    /// </summary>
    private FaceGame? pastime;
    private ScrollView scroll = null!;
    private Column rows = null!;
    private KeyButton wheel = null!;
    private Question question = null!;
    private HouseDoor houseDoor = null!;

    protected override void Build()
    {
        new Room(Root);
        var side = Theme.Current.Canvas.Side;
        ownCard = new CaptainCard(Root, true) { Place = Place.TopLeft(side, 150), CatchesPointer = true };
        ownCard.Clicked += static () => Doors.Open(UIController.UIWindowName.UIProfile, ProfileProperties.Own);
        var pad = new Panel(Root) { Place = Place.TopLeft(side, 312, 600, 708) };
        new Label(pad, "PLAYER ID", Style.Tag, Colour.Quiet) { Place = Place.TopLeft(44, 36) };
        ownId = new Label(pad, "", Style.Title) { Place = Place.TopLeft(44, 66, 310), Align = Align.Left };
        new KeyButton(pad, "copy", CopyAction, Role.Plain) { Place = Place.TopRight(40, 52), Size = new(84, 88), Name = "copy id" };
        friendsCount = new Label(pad, "", Style.Label, Colour.Quiet) { Place = Place.TopLeft(44, 130) };
        wheel = new KeyButton(pad, "wheel", static () => Doors.Open(UIController.UIWindowName.UISpinWheel)) { Place = Place.TopRight(140, 52), Size = new(84, 88), Name = "spin wheel" };
        new Label(pad, "ADD A FRIEND BY ID OR NAME", Style.Tag, Colour.Quiet) { Place = Place.TopLeft(44, 214) };
        idInput = new TextInput(pad, "Friend's ID", mostLetters: 20) { Place = Place.TopLeft(40, 250, 520) };
        idInput.Changed += OnTyping;
        // Enter and the button below take the same way, so whatever AskTyped checks holds for
        // both.
        idInput.Submitted += _ => AskTyped();
        addFriend = new Button(pad, "SEND REQUEST", AskTyped, Role.Primary) { Place = Place.Top(358, 520, 104), Name = "send request" };
        doorText = new Label(pad, "", Style.Tag, Colour.Quiet) { Place = Place.BottomLeft(44, 164, 510), Align = Align.Left };
        // It shares its corner with doorText, 164 against 158 from the edge, so only one of the
        // two can be read at a time. The row of buttons below ends at 44 + 104 = 148, which leaves
        // 10 free.
        code = new Label(pad, "", Style.Heading) { Place = Place.BottomLeft(44, 158, 510), Align = Align.Left, Name = "house code shown" };
        var ways = new Row(pad) { Place = Place.Bottom(44, 520, 104), Gap = 16 };
        door = new Button(ways, "", OnDoor) { Size = new(252, 104), Name = "door" };
        invite = new Button(ways, "", static () => _ = Friendship.Invite(), Role.Secondary) { Name = "invite" };

        var list = new Panel(Root) { Place = Place.Fill(side + 640, 230, side, 60) };
        // The strip's argument is dropped, so ChangeTab has to ask the strip itself which page is
        // open.
        tabs = new TabStrip(Root, _ => ChangeTab(), "FRIENDS", "GIFTS", "MATCH LOGS", "REQUESTS") { Place = Place.TopLeft(side + 680, 150), TabWidth = 262 };
        categories = new Row(list) { Place = Place.TopLeft(30, 26), Gap = 16 };
        // One button for each value of the enum, in the enum's order: a new Category gets its
        // button here by itself, but its text is still blank. The loop variable is new in each
        // round, so each click selects its own category.
        foreach (var category in Enum.GetValues<Category>())
            new Button(categories, "", () => SelectCategory(category), Role.Plain) { Size = new(330, 76), Style = Style.Label, Name = category.ToString() };
        scroll = new ScrollView(list);
        rows = new Column(scroll) { Gap = 14, Padding = new(14, 14, 14, 130), Across = Lean.Stretch };
        empty = new EmptyNote(list, "friends", "") { Place = Place.Centre(0, 46) };
        whenEmpty = new Row(list) { Place = Place.Centre(0, -256), Gap = 24 };
        alone = new Button(whenEmpty, "PASS THE TIME", PassTime, Role.Secondary) { Size = new(420, 104) };
        findSome = new Button(whenEmpty, "", FindSome, Role.Primary) { Size = new(420, 104), Name = "find some" };
        // The task is let go: the click doesn't wait for it, and an exception in it doesn't come
        // back here.
        takeAll = new Button(list, "", () => _ = Friendship.TakeAllAndReturn(), Role.Gain) { Place = Place.Bottom(30, 720, 104), Name = "take all" };
        question = new Question(Root);
        houseDoor = new HouseDoor(Root);
    }
}
