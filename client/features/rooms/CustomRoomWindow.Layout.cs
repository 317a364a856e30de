/*
 * Builds the window in which a room is opened on the left or entered by its code on the right, and
 * ties the controls to the methods in the rest of the class. The fields are null until Build has
 * run. The order inside Build counts, since some controls are bound to others that must exist by
 * then.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class CustomRoomWindow
{
    private TabStrip gameType = null!;
    private Button create = null!;
    private StadiumScrollView grounds = null!;
    private Label errorMsg = null!;
    private TextInput joinRoomCode = null!;
    private Question download = null!;

    protected override void Build()
    {
        new Room(Root, Role.Violet);
        var own = new Panel(Root) { Place = Place.Centre(-342, -70, 1130, 800) };
        gameType = new TabStrip(Root, null, "OUTDOOR", "INDOOR") { Place = Place.Centre(-586, 364, 540, 80), TabWidth = 250 };
        grounds = new StadiumScrollView(own, new(890, 595)) { Place = Place.Top(36, 1090, 595) };
        // The handler is bound to the object that grounds holds at this moment, so the scroll view
        // has to be made before both arrow buttons.
        new KeyButton(own, "left", grounds.SelectPrevCell) { Place = Place.Left(40, y: 66), Name = "ground before" };
        new KeyButton(own, "right", grounds.SelectNextCell) { Place = Place.Right(40, y: 66), Name = "next ground" };
        // Made without a text: OfferRoom writes the label with the price, and CreateRoom changes
        // it during a request. The Name stays the same whatever the label says.
        create = new Button(own, "", () => _ = CreateRoom(), Role.Primary) { Place = Place.Bottom(34, 620, 112), Style = Style.Title, Name = "CREATE ROOM" };

        var friends = new Panel(Root) { Place = Place.Centre(577, -70, 660, 800) };
        new MeetingPicture(friends, Meeting.Players) { Place = Place.Top(30, 600, 226) };
        new Label(friends, "YOUR FRIEND HAS A ROOM?", Style.Heading) { Place = Place.Top(270, 600) };
        new Label(friends, "Enter its code to join for free. No coins or trophies are at stake.", Style.Body, Colour.Quiet)
        {
            Place = Place.Top(330, 540, 120), Wrap = true,
        };
        // A letter too many is seen, and not swallowed: what is left might be somebody else's room.
        joinRoomCode = new TextInput(friends, "ROOM CODE", RoomDoor.CodeLength + 3, "room code")
        {
            Place = Place.Top(472, 360, 92, -50), Accepts = char.IsAsciiLetterOrDigit,
        };
        // Should writing Text raise Changed again, the second pass writes the same text, since
        // upper-casing twice changes nothing more.
        joinRoomCode.Changed += text => joinRoomCode.Text = text.ToUpperInvariant();
        // The submitted text is not passed on, because JoinRoom reads the field itself; so Enter
        // and the JOIN button take the same path.
        joinRoomCode.Submitted += text => _ = JoinRoom();
        new KeyButton(friends, "copy", OnClickPaste, Role.Plain) { Place = Place.Top(474, 84, 88, 188), Name = "paste code" };
        // Shows errors about the code and about joining; opening a room reports through
        // Trouble.Tell instead.
        errorMsg = new Label(friends, "", Style.Tag, Colour.Loss) { Place = Place.Top(580, 600) };
        new Button(friends, "JOIN", () => _ = JoinRoom(), Role.Gain) { Place = Place.Bottom(34, 460, 112), Style = Style.Title, Name = "join room" };
        download = new Question(Root);
        // The selected position is passed back in, so switching between outdoor and indoor does
        // not throw the player back to the first ground.
        gameType.ChosenChanged += _ => grounds.Show(Type, grounds.Selected);
    }
}
