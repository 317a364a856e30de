using System.Numerics;
using Api;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

public sealed partial class UIFriendSystem
{
    private CaptainCard ownCard = null!;
    private Label ownId = null!, empty = null!;
    private TextInput idInput = null!;
    private TabStrip tabs = null!;
    private Column rows = null!;
    private Button takeAll = null!;
    private Question question = null!;

    protected override void Build()
    {
        new Room(Root);
        var side = Theme.Current.Canvas.Side;
        ownCard = new CaptainCard(Root, true) { Place = Place.TopLeft(side, 236) };
        var pad = new Panel(Root) { Place = Place.TopLeft(side, 410, 600, 480) };
        new Label(pad, "YOUR ID", Style.Tag, Colour.Quiet) { Place = Place.TopLeft(44, 40) };
        ownId = new Label(pad, "", Style.Title) { Place = Place.TopLeft(44, 72, 510), Align = Align.Left };
        new Label(pad, "ADD A FRIEND BY ID OR NAME", Style.Tag, Colour.Quiet) { Place = Place.TopLeft(44, 190) };
        idInput = new TextInput(pad, "Friend's ID", mostLetters: 20) { Place = Place.TopLeft(40, 226, 520) };
        idInput.Submitted += _ => AskTyped();
        new Button(pad, "SEND REQUEST", AskTyped, Role.Primary) { Place = Place.Bottom(44, 520, 104), Name = "send request" };

        var list = new Panel(Root) { Place = Place.Fill(side + 640, 230, side, 60) };
        tabs = new TabStrip(Root, _ => Fill(), "FRIENDS", "REQUESTS", "FIND") { Place = Place.TopLeft(side + 680, 150) };
        var scroll = new ScrollView(list) { Place = Place.Fill(16, 20, 16, 20) };
        rows = new Column(scroll) { Gap = 14, Padding = new(14, 14, 14, 130), Across = Lean.Stretch };
        empty = new Label(list, "", Style.Heading, Colour.Quiet) { Place = Place.Centre() };
        takeAll = new Button(list, "TAKE ALL AND GIVE BACK", () => Take([.. Data.receivedGifts], isReturned: true), Role.Gain) { Place = Place.Bottom(30, 640, 104), Name = "take all" };
        question = new Question(Root);
    }

    /// <summary>Somebody, and what one can do about him.</summary>
    private sealed class FriendRow : Widget
    {
        private readonly Row deeds;

        public FriendRow(SceneObject parent, User user, string news = "") : base(parent, user.Username)
        {
            OwnSize = new Vector2(1000, 132);
            new Face(this, user, news) { Place = Place.Fill() };
            deeds = new Row(this) { Place = Place.Right(26), Gap = 18, Across = Lean.Middle };
        }

        public FriendRow Act(string text, string name, Role role, Action clicked)
        {
            new Button(deeds, text, clicked, role) { Size = new(270, 88), Style = Style.Label, Name = name };
            return this;
        }

        public FriendRow Key(string pin, string name, Action clicked)
        {
            new KeyButton(deeds, pin, clicked, Role.Plain) { Size = new(72, 76), Name = name };
            return this;
        }
    }

    private sealed class Face(SceneObject parent, User user, string news) : PaintedWidget(parent, "friend")
    {
        private readonly string badge = DataContainer.Instance.globalInventoryHolder.BadgeOf(user.ProfileImage == "" ? AppConfig.coachBadgeId : user.ProfileImage);
        private readonly string rank = DataContainer.Instance.trophyHolder.GetCurrentTrophyBadge(user.CloudData.Trophy);

        public override string Caption => news;
        protected override object? Appearance => (user, news);

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Panel(box, PanelKind.Well);
            if (badge != "") pen.Figure(badge, box.Left + 76, box.MidY + 54, 116);
            else pen.Pin("crest2", box.Left + 76, box.MidY, 108);
            pen.Text(user.Username, box.Left + 150, box.Top + 40, Style.Heading, pen.Ink, max: box.Width - 620);
            pen.Figure(rank, box.Left + 172, box.Bottom - 14, 52);
            var wide = pen.Text($"{Numbers.Grouped(user.CloudData.Trophy)} {{cup}}", box.Left + 206, box.Bottom - 42, Style.Label, pen.Ink);
            pen.Text(news, box.Left + 236 + wide, box.Bottom - 42, Style.Tag, pen.Theme.Quiet.OnLight, max: box.Width - 720 - wide);
        }
    }
}
