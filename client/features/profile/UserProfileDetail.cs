/*
 * Shows one captain's profile: portrait, name and badge on the left, figures on the right. The
 * constructor lays out what stays, and Show destroys and rebuilds the tiles for each user, ending
 * in Offer, which decides the buttons by how the viewer stands to that user. Offer also runs
 * itself again after a challenge and on each tick of its countdown. Portrait and unfolding of the
 * statistics are started separately through ShowCaptain and ShowStats, and Clear ends the portrait
 * and the edit reminder. The two score formatters are static and need no widget.
 */
using System.Globalization;
using System.Numerics;
using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Who a captain is, and what he has done so far.</summary>
public sealed class UserProfileDetail : Widget
{
    /// <summary>
    /// Figures is what the portrait leaves of the width: 1824 - 548 - 3 * 34 = 1174, with one edge
    /// at the left, one between the halves and one at the right.
    /// </summary>
    private const float Apart = 16, Edge = 34, Portrait = 548, Tall = 828, Figures = 1824 - Portrait - 3 * Edge, UntilReminded = 1.8f, Folded = 0.01f;

    /// <summary>Each is a thousand of the one before. No whole number needs more.</summary>
    private static readonly string[] Suffixes = ["", "k", "M", "B", "T", "aa", "ab"];

    private readonly MownGround ground;
    private readonly ProfileCaptain captain;
    private readonly SquadBadge badge;
    private readonly TitlePlate name;
    private readonly Label id, heading;
    private readonly Button editName, editBadge, copyId;
    private readonly NewsMark badgeNews;
    private readonly Widget stats;
    private readonly Row standing, facts, relation, deeds;
    private readonly Grid career;
    private readonly Action share;
    private readonly Action<User> remove, block;
    /// <summary>
    /// The pending reminder, kept so that it can be cancelled; null until the first highlight.
    /// </summary>
    private Tween? editHighlight;

    public UserProfileDetail(SceneObject parent, Action editNameAction, Action editBadgeAction, Action copy, Action share,
        Action<User> remove, Action<User> block) : base(parent, "details")
    {
        (this.share, this.remove, this.block) = (share, remove, block);
        Place = Place.Top(0, 1824, Tall);
        new Panel(this) { Place = Place.Fill() };
        ground = new MownGround(this, Role.Own) { Place = Place.TopLeft(Edge, Edge, Portrait, 562) };
        captain = new ProfileCaptain(this) { Place = Place.TopLeft(Edge, Edge, Portrait, 562) };
        name = new TitlePlate(this, "") { Place = Place.TopLeft(Edge + 104, 536, Portrait - 104, 100) };
        badge = new SquadBadge(this) { Place = Place.TopLeft(Edge - 12, 504, 150, 162) };
        id = new Label(this, "", Style.Strong, Colour.Quiet) { Place = Place.TopLeft(Edge, 654, Portrait), Align = Align.Centre };
        var keys = new Row(this) { Place = Place.TopLeft(Edge, Tall - Edge - 86), Gap = 10 };
        editName = Change(keys, "{edit} NAME", "edit name", editNameAction);
        editBadge = Change(keys, "{edit} BADGE", "edit badge", editBadgeAction);
        copyId = Change(keys, "COPY ID", "copy id", copy);
        badgeNews = new NewsMark(editBadge) { Place = Place.TopRight(-14, -14) };
        // Takes the same place as the edit keys. They never show together: Show hides the keys on
        // another's profile, and Offer leaves this row empty on one's own.
        relation = new Row(this) { Place = keys.Place, Gap = 10 };

        var right = new Widget(this, "figures") { Place = Place.TopRight(Edge, Edge, Figures, Tall - 2 * Edge) };
        standing = new Row(right) { Place = Place.TopLeft(), Gap = Apart };
        stats = new Widget(right, "stats") { Place = Place.TopLeft(0, 168, Figures, 428) };
        heading = new Label(stats, "", Style.Label) { Place = Place.TopLeft(4, 0) };
        new Label(stats, "Tour and online matches. Friendlies and practice don't count.", Style.Note, Colour.Quiet) { Place = Place.TopRight(4, 6) };
        // Six stickers in three columns make two rows: 2 * 180 + 16 = 376, and with the 52 above
        // them they fill the 428 of the stats widget exactly.
        career = new Grid(stats, 3) { Place = Place.TopLeft(0, 52), Cell = new((Figures - 2 * Apart) / 3, 180), Gap = new(Apart, Apart) };
        facts = new Row(right) { Place = Place.BottomLeft(), Gap = Apart };
        deeds = new Row(right) { Place = Place.BottomRight() };
    }

    /// <summary>
    /// Each edit key ends the highlight before it does its work. Three keys and two gaps of 10
    /// share the portrait's width: (548 - 20) / 3 = 176.
    /// </summary>
    private Button Change(Row keys, string what, string called, Action clicked) =>
        new(keys, what, () =>
        {
            StopTheEditHighlight();
            clicked();
        }, Role.Plain) { Size = new((Portrait - 20) / 3, 80), Style = Style.Tag, Name = called };

    public void Show(User user, bool isMyProfile)
    {
        var (data, cloud) = (DataContainer.Instance, user.CloudData);
        badge.Init(data.globalInventoryHolder.BadgeOf(user.ProfileImage, !isMyProfile));
        (name.Title, name.IsOwn) = (TextBlock.Escape(user.Username.ToUpperInvariant()), isMyProfile);
        // The sign is trimmed and put back, so an id reads with one # whether or not it came with
        // it.
        id.Text = user.Vid == "" ? "" : $"<size=70%>PLAYER ID : </size>#{user.Vid.TrimStart('#')}";
        foreach (var each in new Widget[] { id, editName, editBadge, copyId }) each.SetActive(isMyProfile);
        ground.Tone = isMyProfile ? Role.Own : Role.Opponent;
        badgeNews.Count = Preferences.Has(Constants.PlayerPrefNames.NewTeamBadge) ? 1 : 0;
        heading.Text = isMyProfile ? "YOUR CAREER" : "CAREER";
        // Show may run again for another user, so the old tiles go first. The array is a copy,
        // since destroying children while walking their own lists would disturb the walk. Offer
        // empties the two rows of buttons itself.
        foreach (var child in standing.Children.Concat(career.Children).Concat(facts.Children).ToArray()) child.Destroy();
        var (trophy, academy) = (data.trophyHolder, data.academyHolder);
        var badges = trophy.trophyBadgesList;
        // Needs the badges in rising order of trophies. With badges at 0, 100 and 300 and 150
        // trophies, from is 100 and to is 300, so the bar stands at 50 / 200 = 0.25. A to of 0
        // means that no badge is left to reach, and the bar is full.
        long from = badges.FindLast(each => each.Trophy <= cloud.Trophy)?.Trophy ?? 0, to = badges.Find(each => each.Trophy > cloud.Trophy)?.Trophy ?? 0;
        Stand("cup", trophy.GetCurrentTrophyBadgeName(cloud.Trophy), Numbers.Grouped(cloud.Trophy), to == 0 ? 1 : (cloud.Trophy - from) / (float)(to - from),
            to == 0 ? "The highest badge of all" : $"{Numbers.Grouped(to - cloud.Trophy)} {{cup}} to {trophy.GetCurrentTrophyBadgeName((int)to)}");
        // An academy that has not begun counts as level 1.
        var level = Math.Max(1, cloud.AcademyLevel);
        // Zero or less means that no level follows; the tile then says MAX, and the division by it
        // is skipped.
        var needed = academy.GetLevelXp(level);
        Stand("academy", $"ACADEMY LEVEL {level}", needed > 0 ? $"{cloud.AcademyXp}/{needed}" : "MAX", needed > 0 ? cloud.AcademyXp / (float)needed : 1,
            needed <= 0 ? "The highest level of all" : isMyProfile ? $"Upgrade legends to reach level {level + 1}"
            : $"{needed - cloud.AcademyXp} {{academy}} to level {level + 1}");
        // Goes by the most trophies ever held, not by today's. The result counts from zero, hence
        // the + 1 below, which is capped at the number of tours.
        var tour = data.toursData.GetHighestUnlockedTour(cloud.MaxTrophy);
        // Nobody is counted in tenths.
        Tell("bat", "BEST BATTING", $"{cloud.BattingHighestScore}/{cloud.BattingLowestWicket}",
            cloud.BattingHighestScore == 0 ? "no runs yet" : $"{Numbers.Counted(cloud.BattingHighestScore, "run")}, {cloud.BattingLowestWicket} out", Role.Sky);
        // Wickets decide whether there is a best at all, as runs conceded without a wicket are
        // none.
        Tell("ball", "BEST BOWLING", $"{cloud.BowlingLowestScore}/{cloud.BowlingHighestWicket}", cloud.BowlingHighestWicket == 0 ? "no wickets yet"
            : $"{Numbers.Counted(cloud.BowlingHighestWicket, "wicket")} for {Numbers.Counted(cloud.BowlingLowestScore, "run")}", Role.Cherry);
        Tell("trophy", "MATCHES WON", ScoreFormatRounded(cloud.GamesWon), $"of {ScoreFormatRounded(cloud.TotalMatchesPlayed)} played", Role.Sun);
        Tell("fire", "WIN STREAK", $"{cloud.WinStreak}", cloud.WinStreak == 1 ? "victory so far" : "victories in a row", Role.Mango);
        Tell("run", "TOTAL RUNS", ScoreFormatRounded(cloud.TotalRun), "by all batters", Role.Leaf);
        Tell("stumps", "WICKETS TAKEN", ScoreFormatRounded(cloud.TotalWicketsTaken), "by all bowlers", Role.Violet);
        Mention(TourSign.Of(tour), "HIGHEST TOUR", $"TOUR {Math.Min(tour + 1, data.toursData.ToursDataList.Count)}");
        // Small counts are written plainly, because ScoreFormat always adds a decimal: 999 would
        // read 999.0.
        Mention("eye", "PROFILE VIEWS", cloud.ProfileView < 1000 ? $"{cloud.ProfileView}" : ScoreFormat(cloud.ProfileView));
        Offer(user, isMyProfile);
    }

    private void Stand(string pin, string what, string value, float share, string next) => _ =
        new StandingTile(standing, pin, what.ToUpperInvariant(), value, share, next)
    {
        Size = new((Figures - Apart) / 2, 144),
    };

    private void Tell(string pin, string what, string value, string meaning, Role tone) => _ = new DeedSticker(career, pin, what, value, meaning, tone);
    private void Mention(string pin, string what, string value) => _ = new FactTile(facts, pin, what, value) { Size = new(322, 112) };

    /// <summary>
    /// Takes the first of the top characters; without an inventory or any character an empty id is
    /// passed on.
    /// </summary>
    public void ShowCaptain(User user) => captain.Show(user.Inventory?.TopCharacters.FirstOrDefault()?.Id ?? "");

    /// <summary>What he has done unfolds once the page is there.</summary>
    public void ShowStats()
    {
        // Folds at once, so that the figures do not stand open during the 0.3 seconds before the
        // tween begins.
        Unfold(Folded);
        this.Tween(0.2f, Unfold).With(Eases.CubicOut).After(0.3f);

        // Opacity has no steps between: at the folded height the figures are invisible, and at
        // anything above it they are fully opaque while they grow.
        void Unfold(float share) => (stats.LocalScale, stats.Opacity) = (new Vector3(1, Math.Max(Folded, share), 1), share > Folded ? 1 : 0);
    }

    /// <summary>Nobody stands where nobody looks.</summary>
    public void Clear()
    {
        captain.Clear();
        StopTheEditHighlight();
    }

    /// <summary>Once, after his second match, a player is shown that he can choose name and badge.</summary>
    public void StartTheEditHighlight()
    {
        // Colours and punches both keys, then books itself again 1.8 seconds later, so the
        // reminder repeats until StopTheEditHighlight cancels the booking.
        foreach (var key in new[] { editName, editBadge })
        {
            key.Role = Engine.Role.Secondary;
            key.Punch(1.3f, 0.6f);
        }
        editHighlight = this.After(UntilReminded, StartTheEditHighlight);
    }

    /// <summary>He has seen it, or looks at something else.</summary>
    public void StopTheEditHighlight()
    {
        // Also called by every edit key and by Clear when nothing is highlighted, hence the null
        // check.
        editHighlight?.Cancel();
        editName.Role = editBadge.Role = Engine.Role.Plain;
    }

    /// <summary>What one can do about him.</summary>
    public void Offer(User user, bool isMyProfile)
    {
        // Empties both rows first, so that it can be called again at any time without doubling
        // buttons.
        foreach (var child in relation.Children.Concat(deeds.Children).ToArray()) child.Destroy();
        if (isMyProfile) Act("SAVE AS PICTURE", "save picture", Role.Secondary, share);
        // Nothing can be done about oneself, nor about a player without an id. The last test
        // catches one's own account even when it is shown as somebody else's.
        if (isMyProfile || user.Vid == "" || user.Id == UserSession.Instance.UserId) return;
        var data = DataContainer.Instance.friendsData;
        Part("BLOCK", "block player", () => block(user));
        // Strangers can be asked once: while a request is on its way the button is missing. In
        // either case they are offered neither removal nor a challenge.
        if (data.GetFriendData(user.Id) == null)
        {
            if (!data.friendRequestsSent.Exists(each => each.User.Id == user.Id))
                Act("ADD FRIEND", "add friend", Role.Primary, () => _ = Friendship.Ask("#" + user.Vid.TrimStart('#')));
            return;
        }
        Part("REMOVE", "remove friend", () => remove(user));
        // Only a friend who is online and not in a match can be challenged; an unknown state fails
        // the pattern as well.
        if (data.StateOf(user.Id) is not { isOnline: true, IsPlaying: false }) return;
        // A challenge still waits for its answer. The button counts down, with 12.3 seconds shown
        // as 13, and calls Offer again after a second; when no time is left, that call brings the
        // challenge button back.
        if (EventStateHandler.Instance.SecondsToAnswer(user.Id) is > 0 and var left)
        {
            Act($"CHALLENGED: {Math.Ceiling(left):0}S", "challenge sent", Role.Disabled, static () => Trouble.Tell("CHALLENGE ALREADY SENT"))
                .After(1, () => Offer(user, isMyProfile));
        }
        else
            Act(RoomDoor.Challenge, "challenge friend", Role.Primary, () =>
            {
                // Whoever cannot pay sends nothing. The buttons are rebuilt either way, so that a
                // challenge just sent shows its countdown.
                if (RoomDoor.CanPay()) EventStateHandler.Instance.SendChallenge(user);
                Offer(user, isMyProfile);
            });
    }

    private Button Act(string text, string called, Role role, Action clicked) =>
        new Button(deeds, text, clicked, role) { Size = new(470, 112), Name = called };

    /// <summary>
    /// Two keys and a gap of 10 fill the portrait's width: (548 - 10) / 2 = 269.
    /// </summary>
    private void Part(string text, string called, Action clicked) =>
        new Button(relation, text, clicked, Role.Plain) { Size = new((Portrait - 10) / 2, 80), Style = Style.Tag, Name = called };

    /// <summary>1,500 is 1k.</summary>
    public static string ScoreFormatRounded(long score)
    {
        var step = 0;
        // Whole division drops the rest at each step: 1,999,999 becomes 1,999 and then 1, read as
        // 1M. A negative score skips the loop and is written in full.
        for (; score >= 1000 && step < Suffixes.Length - 1; step++) score /= 1000;
        return $"{score}{Suffixes[step]}";
    }

    /// <summary>1,500 is 1.5 k, and 2,000 is 2.0k; nothing is rounded up.</summary>
    public static string ScoreFormat(long score)
    {
        var (step, value) = (0, (float)score);
        // Dividing by 100, flooring and dividing by 10 keeps one decimal and cuts the others:
        // 1,250 becomes 12 and then 1.2. For 1,250,000 the first round gives 1250, which is above
        // 999, so a second makes it 1.2 M.
        if (score >= 1000)
            do (step, value) = (step + 1, MathF.Floor(value / 100) / 10);
            while (value > 999 && step < Suffixes.Length - 1);
        // The invariant culture keeps the decimal point a point in whatever language the device is
        // set to.
        return value.ToString("0.0", CultureInfo.InvariantCulture) + (value == MathF.Floor(value) ? "" : " ") + Suffixes[step];
    }
}
