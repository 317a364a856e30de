using System.Globalization;
using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Who a captain is, and what he has done so far.</summary>
public sealed class UserProfileDetail : Widget
{
    /// <summary>Each is a thousand of the one before. No whole number needs more.</summary>
    private static readonly string[] Suffixes = ["", "k", "M", "B", "T", "aa", "ab"];

    private readonly BadgeView badge;
    private readonly Label name, id, heading;
    private readonly Widget[] own;
    private readonly KeyButton editName, editBadge;
    private readonly Grid standing, career;
    private readonly Row deeds;
    private readonly Action<User> remove;

    public UserProfileDetail(SceneObject parent, Action editNameAction, Action editBadgeAction, Action copy, Action<User> remove) : base(parent, "details")
    {
        this.remove = remove;
        Place = Place.Top(0, 1824, 848);
        badge = new BadgeView(this) { Place = Place.TopLeft(60, 16, 380, 410) };
        editBadge = new KeyButton(this, "edit", editBadgeAction, Role.Plain) { Place = Place.TopLeft(400, 20), Size = new(84, 88), Name = "edit badge" };
        name = new Label(this, "", Style.Title, Colour.White) { Place = Place.TopLeft(0, 440, 400), Outline = 6, Align = Align.Centre };
        editName = new KeyButton(this, "edit", editNameAction, Role.Plain) { Place = Place.TopLeft(412, 426), Size = new(84, 88), Name = "edit name" };
        id = new Label(this, "", Style.Label, Colour.White) { Place = Place.TopLeft(0, 540, 400), Outline = 5, Align = Align.Centre };
        var copyId = new KeyButton(this, "copy", copy, Role.Plain) { Place = Place.TopLeft(412, 520), Size = new(84, 88), Name = "copy id" };
        own = [editBadge, editName, id, copyId];
        var pad = new Panel(this) { Place = Place.TopRight(0, 12, 1290, 650) };
        standing = new Grid(pad, 2) { Place = Place.Top(40), Cell = new(588, 128), Gap = new(24, 18) };
        heading = new Label(pad, "CAREER", Style.Tag, Colour.Quiet) { Place = Place.TopLeft(48, 330) };
        career = new Grid(pad, 3) { Place = Place.Bottom(36), Cell = new(384, 118), Gap = new(24, 16) };
        deeds = new Row(this) { Place = Place.TopRight(0, 690), Gap = 22 };
    }

    public Row Deeds => deeds;

    public void Show(User user, bool isMyProfile)
    {
        var (data, cloud) = (DataContainer.Instance, user.CloudData);
        badge.Show(data.globalInventoryHolder.BadgeOf(user.ProfileImage == "" ? AppConfig.coachBadgeId : user.ProfileImage, !isMyProfile));
        name.Text = TextBlock.Escape(user.Username.ToUpperInvariant());
        id.Text = user.Vid == "" ? "" : "#" + user.Vid.TrimStart('#');
        foreach (var each in own) each.SetActive(isMyProfile);
        heading.Text = isMyProfile ? "YOUR CAREER" : "CAREER";
        var tour = data.toursData.GetHighestUnlockedTour(cloud.MaxTrophy);
        Fill(standing,
        [
            ("cup", data.trophyHolder.GetCurrentTrophyBadgeName(cloud.Trophy).ToUpperInvariant(), Numbers.Grouped(cloud.Trophy)),
            ("academy", $"ACADEMY LEVEL {Math.Max(1, cloud.AcademyLevel)}", AcademyOf(cloud)),
            (TourSign.Of(tour), "HIGHEST TOUR", $"TOUR {Math.Min(tour + 1, data.toursData.ToursDataList.Count)}"),
            // Nobody is counted in tenths.
            ("eye", "PROFILE VIEWS", cloud.ProfileView < 1000 ? $"{cloud.ProfileView}" : ScoreFormat(cloud.ProfileView)),
        ]);
        Fill(career,
        [
            ("bat", "BEST BATTING", $"{cloud.BattingHighestScore}/{cloud.BattingLowestWicket}"), ("ball", "BEST BOWLING", $"{cloud.BowlingLowestScore}/{cloud.BowlingHighestWicket}"),
            ("trophy", "MATCHES WON", ScoreFormatRounded(cloud.GamesWon)), ("run", "TOTAL RUNS", ScoreFormatRounded(cloud.TotalRun)),
            ("fire", "WIN STREAK", $"{cloud.WinStreak}"), ("stumps", "WICKETS TAKEN", ScoreFormatRounded(cloud.TotalWicketsTaken)),
        ]);
        Offer(user, isMyProfile);
    }

    /// <summary>Once, after his second match, a player is shown that he can choose name and badge.</summary>
    public void StartTheEditHighlight()
    {
        foreach (var key in new[] { editName, editBadge }) key.Punch(1.4f, 0.6f);
    }

    /// <summary>What one can do about him.</summary>
    private void Offer(User user, bool isMyProfile)
    {
        foreach (var child in deeds.Children.ToArray()) child.Destroy();
        if (isMyProfile || user.Vid == "" || user.Id == UserSession.Instance.UserId) return;
        var data = DataContainer.Instance.friendsData;
        if (data.GetFriendData(user.Id) == null)
        {
            if (!data.friendRequestsSent.Exists(each => each.User.Id == user.Id)) Act("ADD FRIEND", "add friend", Role.Primary, () => _ = Friendship.Ask("#" + user.Vid.TrimStart('#')));
            return;
        }
        Act("REMOVE", "remove friend", Role.Plain, () => remove(user));
        if (data.StateOf(user.Id) is { isOnline: true, IsPlaying: false } && EventStateHandler.Instance.SecondsToAnswer(user.Id) <= 0)
            Act("CHALLENGE", "challenge friend", Role.Primary, () =>
            {
                if (RoomDoor.CanPay()) EventStateHandler.Instance.SendChallenge(user);
                Offer(user, isMyProfile);
            });
    }

    private void Act(string text, string called, Role role, Action clicked) => new Button(deeds, text, clicked, role) { Size = new(360, 104), Name = called };

    private static string AcademyOf(CloudData cloud) => DataContainer.Instance.academyHolder.GetLevelXp(Math.Max(1, cloud.AcademyLevel)) is var next and > 0 ? $"{cloud.AcademyXp}/{next}" : "MAX";

    private static void Fill(Grid grid, ReadOnlySpan<(string Pin, string What, string Value)> facts)
    {
        foreach (var child in grid.Children.ToArray()) child.Destroy();
        foreach (var (pin, what, value) in facts) new FactTile(grid, pin, what, value);
    }

    /// <summary>1,500 is 1k.</summary>
    public static string ScoreFormatRounded(long score)
    {
        var step = 0;
        for (; score >= 1000 && step < Suffixes.Length - 1; step++) score /= 1000;
        return $"{score}{Suffixes[step]}";
    }

    /// <summary>1,500 is 1.5 k, and 2,000 is 2.0k; nothing is rounded up.</summary>
    public static string ScoreFormat(long score)
    {
        var (step, value) = (0, (float)score);
        if (score >= 1000)
            do (step, value) = (step + 1, MathF.Floor(value / 100) / 10);
            while (value > 999 && step < Suffixes.Length - 1);
        return value.ToString("0.0", CultureInfo.InvariantCulture) + (value == MathF.Floor(value) ? "" : " ") + Suffixes[step];
    }
}
