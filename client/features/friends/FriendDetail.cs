/*
 * Shows one person as a card in a list: a painted face with name and news, and the buttons that
 * suit that list. Init sets the person and calls SwitchView, which is to be called again as clocks
 * run and the shared FriendsData changes. SwitchView hands the Face its words each time, but
 * builds new buttons only when something that decides them has changed. Clicks go on to Friendship
 * or to the challenge, and their outcome is read back from the shared data. GoAway ends the card:
 * it leaves its list, slides out and destroys itself.
 */
using System.Numerics;
using Api;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The list in which somebody stands.</summary>
public enum FriendView { Request, Friends, Suggested, Leaderboard, ReceiveGift, SendGift, Asked }

/// <summary>Somebody, what he does now, and what one can do about him there. It stays where it is while the news change.</summary>
public sealed class FriendDetail : Widget
{
    public const float High = 198;

    private const float SecondsToGo = 0.25f;

    private readonly Face face;
    private readonly Row deeds;
    /// <summary>
    /// What the present buttons were built from. The first value matches no offer, so the first
    /// SwitchView builds them.
    /// </summary>
    private string offered = "none yet";

    public FriendDetail(SceneObject parent, FriendView view) : base(parent, "friend")
    {
        friendView = view;
        OwnSize = new Vector2(560, High);
        face = new Face(this) { Place = Place.Fill() };
        face.Clicked += () => UIFrame.Instance!.OpenWindow(UIController.UIWindowName.UIProfile, new ProfileProperties(isMyProfile: false, User.Id));
        deeds = new Row(this) { Place = Place.BottomRight(16, 12), Gap = 10, Across = Lean.Middle };
    }

    public FriendView friendView { get; }
    public User User { get; private set; } = new();

    private static FriendsData _friendsData => DataContainer.Instance.friendsData;
    private FriendOnlineState State => _friendsData.StateOf(User.Id);
    private bool HasGift => _friendsData.sendGifts.Exists(each => each.User.Id == User.Id);
    private bool IsAsked => _friendsData.friendRequestsSent.Exists(each => each.User.Id == User.Id);

    /// <param name="rank">His place in the list; 0 where there are none.</param>
    public void Init(User user, int rank = 0)
    {
        (User, Name) = (user, user.Username);
        face.Show(user, rank);
        SwitchView();
    }

    /// <summary>Shows what is true now.</summary>
    public void SwitchView()
    {
        // Rounded up, so that a challenge with 0.2 seconds left still counts as open and reads 1S;
        // it ends at zero.
        var asked = (int)Math.Ceiling(EventStateHandler.Instance.SecondsToAnswer(User.Id));
        face.Tell(News(asked), isBright: friendView is not (FriendView.Friends or FriendView.Leaderboard) || State.isOnline, hasDot: State.isOnline);
        var gift = _friendsData.receivedGifts.Find(each => each.User.Id == User.Id);
        // Everything that Offer chooses by must be in this string, or the buttons go stale. The
        // seconds are left out on purpose: only whether any remain matters, so a countdown doesn't
        // rebuild the buttons. The gift's id is in it because the click holds on to the gift found
        // here, while User is read at the moment of the click.
        var offer = $"{friendView} {State.isOnline} {State.IsPlaying} {asked > 0} {gift?.GId} {HasGift} {IsAsked} {Friendship.GiftText}";
        if (offer == offered) return;
        offered = offer;
        // A copy, because Offer adds to the same row and Destroy takes from it. The old buttons go
        // last, so that the key selection can be led to a new one before its own is gone.
        var before = deeds.Children.ToArray();
        Offer(asked > 0, gift);
        foreach (var child in before)
        {
            // Whoever goes by keys stays with him.
            Overlays.Get<MenuKeys>(Overlays.Keys).LeadOn((Widget)child, (Widget)deeds.Children[^1]);
            child.Destroy();
        }
    }

    /// <summary>The others close up while it slides out of the list.</summary>
    public void GoAway()
    {
        // The parent of the list, in which the card can move without being laid out as a row.
        var sheet = (Widget)Parent!.Parent!;
        // Measured before the change of parent, as an offset from the middle of the sheet; with
        // anchors and pivot at 0.5 the card then stays just where it was.
        var (middle, size) = (sheet.FromCanvas(Middle) - sheet.Box.Middle, new Vector2(Width, Height));
        SetParent(sheet);
        (Place, TakesInput) = (new Place(new(0.5f), new(0.5f), new(0.5f), middle, size), false);
        // It moves right by its own width and is destroyed only when the slide has ended.
        SlideTo(middle + new Vector2(size.X, 0), SecondsToGo).With(Eases.SineIn).Then(Destroy);
    }

    /// <summary>
    /// The first arm that fits wins. Friends and Leaderboard fall through to the later ones, where
    /// an open challenge goes before a match, a match before ONLINE, and that before the time of
    /// the last visit. A gift whose ExpiryAt is missing, 0 or past LastMoment gets the gift text
    /// without a clock. An empty result makes the Face show the matches won instead.
    /// </summary>
    private string News(int asked) => friendView switch
    {
        FriendView.Request => "WANTS TO BE YOUR FRIEND",
        FriendView.Asked => "WAITING FOR AN ANSWER",
        FriendView.Suggested => "",
        FriendView.ReceiveGift => _friendsData.receivedGifts.Find(each => each.User.Id == User.Id) is { ExpiryAt: > 0 and <= TimeUtils.LastMoment } gift
            ? $"{Friendship.GiftText}  EXPIRES IN {GetExpiryDay(gift.ExpiryAt)}" : Friendship.GiftText,
        FriendView.SendGift => _friendsData.sendGifts.Find(each => each.User.Id == User.Id) is { ExpiryAt: > 0 and <= TimeUtils.LastMoment } sent
            ? $"SEND NEXT GIFT IN {GetNextGiftTimer(sent.ExpiryAt)}" : Friendship.GiftText,
        _ when asked > 0 => $"CHALLENGED: {asked}S TO ANSWER",
        _ when State.IsPlaying => $"{(State.playerGameStates == PlayerGameStates.MATCHMAKING ? "WENT INTO A ROOM" : "STARTED A MATCH")} {
            Since(State.playerStateTimeStamp)} AGO",
        _ when State.isOnline => "ONLINE",
        _ when User.LastOnline is > 0 and var last => $"{Since(last)} AGO",
        _ => "",
    };

    /// <summary>
    /// Only adds buttons; SwitchView clears away the old ones. The guarded cases must stay above
    /// the plain ones of the same view, or a request or gift already sent would be offered again.
    /// </summary>
    private void Offer(bool isAsked, GetGifts? gift)
    {
        switch (friendView)
        {
            case FriendView.Request:
                Key("x", "decline friend", () => _ = Friendship.Part(User));
                Act("ACCEPT", "accept friend", Role.Gain, () => _ = Friendship.Accept(User));
                break;
            case FriendView.Asked: Key("x", "take back", () => _ = Friendship.Part(User)); break;
            case FriendView.Suggested when IsAsked: Done("ASKED", "request sent", "REQUEST ALREADY SENT"); break;
            case FriendView.Suggested: Act("ADD", "add friend", Role.Secondary, () => _ = Friendship.Ask("#" + User.Vid.TrimStart('#'))); break;
            // Where no gifts are given any more, none can be taken.
            case FriendView.ReceiveGift when Friendship.Gift != null: Act("ACCEPT GIFT", "take gift", Role.Gain, () => _ = Friendship.Take(gift!, this)); break;
            case FriendView.SendGift when HasGift: Done("GIFT SENT", "gift sent", "GIFT ALREADY SENT"); break;
            case FriendView.SendGift when Friendship.Gift != null: Act("SEND GIFT", "give gift", Role.Secondary, () => _ = Friendship.Give(User)); break;
            // Reached when gifts are no longer given: without this case both gift views would fall
            // to the default and get a challenge button.
            case FriendView.ReceiveGift or FriendView.SendGift: break;
            default:
                // Nobody leaves the list here, only on his own page: next to a challenge that would be pressed by mistake.
                if (Friendship.Gift != null && gift != null) Key("gift", "take gift", () => _ = Friendship.Take(gift, this), Role.Gain);
                else if (Friendship.Gift != null && !HasGift) Key("gift", "give gift", () => _ = Friendship.Give(User));
                // A challenge needs somebody who is online and not in a match. For the rest the
                // gift key, if there was one, is the only button.
                if (State is not { isOnline: true, IsPlaying: false }) break;
                if (isAsked) Done("CHALLENGED", "challenge sent", "CHALLENGE ALREADY SENT");
                else Act(RoomDoor.Challenge, "challenge friend", Role.Secondary, SendChallenge);
                break;
        }
    }

    private void SendChallenge()
    {
        // When he can't pay, nothing is sent. The card is brought up to date either way, so a
        // challenge that now runs shows at once and not at the next tick.
        if (RoomDoor.CanPay()) EventStateHandler.Instance.SendChallenge(User);
        SwitchView();
    }

    /// <summary>
    /// The button joins the row through its parent argument, so the new object needs no keeping;
    /// the order of calls is the order in the row.
    /// </summary>
    private void Act(string text, string name, Role role, Action clicked) => new Button(deeds, text, clicked, role)
    {
        Size = new(232, 70), Style = Style.Tag, Name = name,
    };

    /// <summary>In place of a button that has done its work. Whoever presses it once more is told.</summary>
    private void Done(string text, string name, string told) => Act(text, name, Role.Disabled, () => Trouble.Tell(told));

    private void Key(string pin, string name, Action clicked, Role role = Role.Plain) => new KeyButton(deeds, pin, clicked, role)
    {
        Size = new(68, 70), Name = name,
    };

    /// <summary>
    /// A span of zero or less, as when two clocks disagree, is shown as zero.
    /// </summary>
    private static string Since(long moment) => ExtraUtils.GetTimerFormat(TimeUtils.GetTimeRemaing(moment) is { Ticks: > 0 } span ? span : TimeSpan.Zero);

    /// <summary>The largest unit alone: 2 DAYS.</summary>
    public static string GetExpiryDay(long moment) => TimeUtils.GetTimeRemaining(moment) switch
    {
        { Days: > 0 and var days } => $"{days} DAYS", { Hours: > 0 and var hours } => $"{hours} HOURS",
        { Minutes: > 0 and var minutes } => $"{minutes} MIN", var left => $"{left.Seconds} SEC",
    };

    /// <summary>The two largest units: 3H 5M. Before days stand the hours: 5H 2D.</summary>
    public static string GetNextGiftTimer(long moment) => TimeUtils.GetTimeRemaining(moment) switch
    {
        { Days: > 0 } left => $"{left.Hours}H {left.Days}D", { Hours: > 0 } left => $"{left.Hours}H {left.Minutes}M",
        { Minutes: > 0 } left => $"{left.Minutes}M {left.Seconds}S", var left => $"{left.Seconds}S",
    };

    /// <summary>His captain in his own colour, his badge, his name, and what he does now; whoever looks closer reads more.</summary>
    private sealed class Face : TouchedPicture
    {
        private static readonly Role[] Tones = [Role.Sky, Role.Mango, Role.Mint, Role.Violet, Role.Sun, Role.Cherry, Role.Leaf];

        private string name = "", badge = "", rank = "", news = "", captain = "", wins = "";
        private int trophies, academy, place;
        private Role tone;
        private bool isBright = true, hasDot, isRegarded;

        public Face(SceneObject parent) : base(parent, "face") => CatchesPointer = true;

        public override string Caption => news;
        protected override Widget Whole => (Widget)Parent!;
        protected override float Near => 1.008f;
        protected override float Margin => 10;
        protected override object? Appearance => (name, badge, captain, trophies, academy, place, news, isBright, hasDot, isRegarded);

        /// <summary>
        /// Turns the longer reading on and off, which Paint adds after the academy level.
        /// </summary>
        public override void Regarded(bool on) => Show(ref isRegarded, on);

        /// <summary>
        /// Takes what belongs to the person and changes rarely; what he does now comes through
        /// Tell.
        /// </summary>
        public void Show(User user, int number)
        {
            var data = DataContainer.Instance;
            (name, badge) = (user.Username,
                data.globalInventoryHolder.BadgeOf(user.ProfileImage, isOpponent: true));
            (trophies, academy, place) = (Math.Max(user.CloudData.MaxTrophy, user.CloudData.Trophy), Math.Max(1, user.CloudData.AcademyLevel), number);
            // Must follow the line above, because the badge is worked out from the trophies just
            // set: the higher of his best and his present count. With a best of 1200 and 900 now,
            // he is shown with 1200.
            rank = data.trophyHolder.GetCurrentTrophyBadge(trophies);
            captain = MeetingPicture.CaptainOf(user);
            // The same id gives the same colour on every run, which string.GetHashCode would not.
            // For the id "ab" the letters sum to 97 + 98 = 195, and 195 % 7 = 6 picks Leaf.
            tone = Tones[user.Id.Sum(static letter => letter) % Tones.Length];
            wins = user.CloudData.GamesWon == 1 ? "1 MATCH WON" : $"{Numbers.Grouped(user.CloudData.GamesWon)} MATCHES WON";
            Repaint();
        }

        public void Tell(string what, bool isBright, bool hasDot)
        {
            // SwitchView calls this at each tick, so equal news must not cost a repaint.
            if ((news, this.isBright, this.hasDot) == (what, isBright, hasDot)) return;
            (news, this.isBright, this.hasDot) = (what, isBright, hasDot);
            Repaint();
        }

        protected override void Paint(Pen pen, SKRect box)
        {
            if (isBright) pen.Plate(box, pen.Theme.Radius.M, SKColors.White);
            else pen.Panel(box, PanelKind.Well);
            var window = SKRect.Create(box.Left + 12, box.Top + 12, 160, box.Height - 24);
            PaintPerson(pen, window);
            // The text begins 32 right of the window and may run to 16 before the edge of the
            // card. On a card 560 wide that is from 204 to 544, so 340 at most.
            var (left, most) = (window.Right + 32, box.Right - window.Right - 48);
            pen.Text(name, left, box.Top + 31, Style.Heading, pen.Ink, max: most);
            pen.Text(news == "" ? wins : news, left, box.Top + 64, Style.Tag, hasDot ? pen.Theme[Role.Gain].Deep : pen.Theme.Quiet.OnLight, max: most);
            pen.Figure(rank, left + 14, box.Top + 111, 34);
            // From here wide is the length of the line so far, counted from left; each piece
            // starts 20 after it, and PaintMore gets what remains.
            var wide = 36 + pen.Text($"{Numbers.Grouped(trophies)} {{cup}}", left + 36, box.Top + 95, Style.Tag, pen.Ink);
            wide += 20 + pen.Text($"{{academy}} {academy}", left + wide + 20, box.Top + 95, Style.Tag, pen.Ink);
            if (isRegarded) PaintMore(pen, left + wide + 20, box.Top + 95, most - wide - 20);
        }

        /// <summary>As much as there is room for: half a word tells nothing.</summary>
        private void PaintMore(Pen pen, float x, float y, float room)
        {
            // Longest first, and the first that fits is taken; when neither fits, nothing is
            // drawn.
            if (Array.Find([$"{wins}   NO CLAN", "NO CLAN"], each => pen.Measure(each, Style.Note) <= room) is { } words)
                pen.Text(words, x, y, Style.Note, pen.Theme.Quiet.OnLight);
        }

        private void PaintPerson(Pen pen, SKRect window)
        {
            pen.Mown(window, pen.Theme.Radius.S, pen.Theme[isBright ? tone : Role.Stone], 0.5f, 12);
            if (captain != "") pen.Figure($"face_{captain}", window.MidX - 4, window.Bottom, window.Width + 14);
            // The badge of whoever is away has lost its colour.
            using var paint = isBright ? new SKPaint() : Pen.Faded();
            // Badge or crest is drawn into a layer, so that fading applies to the whole picture.
            // Without the Restore below, the rank and the dot would land in the layer as well.
            pen.Canvas.SaveLayer(paint);
            if (badge != "") pen.Figure(badge, window.Right - 4, window.Bottom + 6, 80);
            else pen.Pin("crest2", window.Right - 4, window.Bottom - 30, 74);
            pen.Canvas.Restore();
            if (place > 0)
            {
                // From the fourth place on, the number gets a white disc behind it; the first
                // three are painted without one.
                if (place > 3) pen.Plate(SKRect.Create(window.Left + 4, window.Top + 4, 60, 60), 30, SKColors.White);
                LeagueRankItem.PaintRank(pen, window.Left + 34, window.Top + 34, place);
            }
            if (!hasDot) return;
            // A disc of 32 with one of 24 inside it leaves a dark rim 4 wide.
            pen.Plate(SKRect.Create(window.Right - 26, window.Top - 6, 32, 32), 16, pen.Ink);
            pen.Plate(SKRect.Create(window.Right - 22, window.Top - 2, 24, 24), 12, pen.Theme[Role.Gain].Base);
        }
    }
}
