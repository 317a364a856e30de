using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// How one plays with those who are not in the list: in this house, or by a link. Whoever has no friends yet reads that on the
/// sheet beside it, and passes his time here.
/// </summary>
public sealed class PlayTogether : Panel
{
    private readonly MeetingPicture match, faces;
    private readonly Label news, code;
    private readonly Button door, invite, pastime;

    public PlayTogether(SceneObject parent, HouseWay houseWay, Action passTime) : base(parent)
    {
        match = new MeetingPicture(this, Meeting.Match) { Place = Place.Fill(24, 24, 24, 154) };
        faces = new MeetingPicture(this, Meeting.Faces) { Place = match.Place };
        news = new Label(this, "", Style.Tag, Colour.White) { Place = Place.Top(36, 520), Align = Align.Centre, Outline = 5 };
        code = new Label(this, "", Style.Title, Colour.White) { Place = Place.Top(84, 520), Align = Align.Centre, Outline = 6, Name = "house code shown" };
        var ways = new Row(this) { Place = Place.Bottom(30, 540, 104), Gap = 16 };
        door = new Button(ways, "", houseWay.Take) { Size = new(262, 104), Name = "door" };
        invite = new Button(ways, "", static () => _ = Friendship.InviteFriend()) { Name = "invite" };
        pastime = new Button(ways, "MINI GAME", passTime, Engine.Role.Plain) { Size = new(540, 104) };
    }

    public void Show(bool isAlone)
    {
        var (what, deed, role) = HouseWay.Now;
        foreach (var each in (ReadOnlySpan<Widget>)[match, invite]) each.SetActive(!isAlone);
        foreach (var each in (ReadOnlySpan<Widget>)[faces, pastime]) each.SetActive(isAlone);
        door.SetActive(!isAlone && deed != "");
        (door.Text, door.Role) = (deed, role);
        (invite.Text, invite.Size) = door.ActiveSelf ? ("INVITE", door.Size) : ("INVITE WITH A LINK", new(540, 104));
        (news.Text, code.Text) = isAlone ? ("WHO IS IT?", "") : (what, HouseWay.Code);
    }
}
