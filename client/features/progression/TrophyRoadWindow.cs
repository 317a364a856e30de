/*
 * Shows the player's trophy road and lets him claim its rewards, one by one or all together. On
 * opening, Walk has UpdateScreen draw the road at the trophies he saw last, then runs him on to
 * his present count. Both ways of claiming go through Take, which admits one request at a time by
 * isClaiming and redraws after a success; Celebrate shows the gains and GoThere leads on. The
 * stations array, greatAt and the track's numbers all follow the order of Road.MilestoneList.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The whole way from the first trophy to the last, with the player on it and a reward at each station.</summary>
public sealed partial class TrophyRoadWindow : AWindowController
{
    private const string Visited = "TrophyVisit";
    internal const string Seen = "TrophyRoadSeen";

    private bool isClaiming;
    private RoadStation[] stations = [];
    private int greatAt;

    private static UserSession Me => UserSession.Instance;
    private static TrophyHolder Road => DataContainer.Instance.trophyHolder;
    private static IEnumerable<TrophiesMilestonesData> Ready => Road.MilestoneList.Where(TrophyHolder.IsReady);

    /// <summary>
    /// During a claim the redraw is left to Take, which does it when the gains have come.
    /// </summary>
    protected override void AddListeners() => Message.Subscribe<TeamChanged>(_ => { if (IsVisible && !isClaiming) Walk(); }, this);
    protected override void RemoveListeners() => Message.Unsubscribe(this);

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        Walk();
        if (!ComesBack) ShowRoadToPlayer();
        Welcome();
    }

    /// <summary>What was won since he looked last is walked now.</summary>
    private void Walk()
    {
        // Seen must be read before the last line overwrites it. With 480 stored and 510 now, the
        // road is drawn with him at 480, and after 0.8 seconds he runs to 510. With nothing stored
        // the present count stands in, so there is nothing to walk.
        UpdateScreen(Preferences.GetInt(Seen, Me.Trophy));
        if (Preferences.GetInt(Seen, Me.Trophy) != Me.Trophy) this.After(0.8f, () => track.RunTo(Me.Trophy));
        Preferences.Set(Seen, Me.Trophy);
    }

    private void ShowRoadToPlayer() => this.After(0, () => track.ScrollToPlayer(0.7f));

    /// <summary>Once: what this road is about. Whoever has been given something here knows it.</summary>
    private static void Welcome()
    {
        // The key carries the user id, so another account on the same device is welcomed too. An
        // empty road returns before the key is set, so the welcome is not used up while there are
        // no stations.
        if (Preferences.GetInt(Visited + Me.UserId) != 0 || Road.MilestoneList.Count == 0) return;
        Preferences.Set(Visited + Me.UserId, 1);
        if (!TrophyHolder.IsClaimed(Road.MilestoneList[0]))
            PopupManager.Instance.ShowSingleButtonPopup("Every win earns trophies. They unlock legends, grounds and kits along the road.", "LET'S GO",
                static () => { }, "THE TROPHY ROAD", "cup");
    }

    /// <param name="seen">The trophies with which he stands on the road.</param>
    private void UpdateScreen(int seen)
    {
        badge.Picture = Road.GetCurrentTrophyBadge();
        // Measured by the highest count he ever had: losing trophies after the last station does
        // not take the closing words away.
        rank.Text = Road.MilestoneList.Exists(static station => station.Trophy > Me.MaxTrophy) ? Road.GetCurrentTrophyBadgeName().ToUpperInvariant()
            : "You've reached the end of the road. What a career!";
        // True from the second ready station on; a single one is claimed at the station itself.
        claimAll.SetActive(Ready.Skip(1).Any());
        stations = [.. Road.MilestoneList.Select(StationOf)];
        track.Show(stations, Me.Trophy, DataContainer.Instance.globalInventoryHolder.BadgeOf(Me.userBadgeId), seen);
        this.After(0, LookAround);
    }

    private void LookAround()
    {
        toMe.SetActive(!track.ShowsPlayer);
        // On the side on which he has gone out of sight.
        var isBehind = track.Player.Middle.X < Root.Width / 2;
        if (toMe.ActiveSelf) toMe.Place = isBehind ? Place.BottomLeft(48, 28, 220, 84) : Place.BottomRight(48, 28, 220, 84);
        ShowGreat();
    }

    /// <summary>A legend, a tour or rooms that he has not reached, and that lie beyond what one sees: worth playing for.</summary>
    private void ShowGreat()
    {
        var beyond = track.FirstBeyond;
        // A negative FirstBeyond is caught first, because Array.FindIndex throws on a negative
        // start. If the view ends before station 4 and great locked ones stand at 2 and 7, the
        // answer is 7. Asking for at least one look keeps Looks[0] below valid.
        greatAt = beyond < 0 ? -1
            : Array.FindIndex(stations, beyond, static station => station is { IsGreat: true, State: TrophyRoadCard.State.Locked, Looks.Count: > 0 });
        great.SetActive(greatAt >= 0);
        if (greatAt >= 0) great.Show(stations[greatAt].At, stations[greatAt].Looks[0]);
    }

    /// <summary>
    /// Claimed is asked before ready, and whatever is neither counts as locked. The tour is an
    /// index from 0 while the player counts from 1, so index 2 reads TOUR 3; at -1 the station gets
    /// no poster.
    /// </summary>
    private static RoadStation StationOf(TrophiesMilestonesData station)
    {
        var rewards = TrophyHolder.RewardsOf(station).ToArray();
        var tour = TourOf(station);
        return new RoadStation((int)station.Trophy, [.. rewards.Select(reward => reward.Type == "tour_unlock" ? new("", TourSign.Of(tour),
            $"TOUR {tour + 1}", TourSign.ToneOf(tour)) : RewardLook.Of(reward.Type, reward.Id, reward.Unit, reward.DisplayName))],
            TrophyHolder.IsClaimed(station) ? TrophyRoadCard.State.Claimed
            : TrophyHolder.IsReady(station) ? TrophyRoadCard.State.Ready
            : TrophyRoadCard.State.Locked,
            IsGreat: rewards.Any(static reward => reward.Type is "tour_unlock" or "custom_room" or "character"),
            Badge: TrophyHolder.HasBadge(station) ? TrophyHolder.GetTrophyBadgeAssetURLWithId(station.TrophyBadge) : "",
            Poster: tour >= 0 ? (TourSign.Of(tour), TourSign.ToneOf(tour)) : null,
            Faces: [.. ToursDataContainer.NewLegends(tour).Take(3).Select(static legend => $"face_{legend.mCharacterId}")]);
    }

    /// <summary>
    /// Gives -1 both for a station that opens no tour and for a tour id missing from the list.
    /// </summary>
    private static int TourOf(TrophiesMilestonesData station) =>
        TrophyHolder.TourOf(station) is { } id ? DataContainer.Instance.toursData.ToursDataList.FindIndex(tour => tour.tourId == id) : -1;

    private static void ShowInfo(TrophiesMilestonesData station)
    {
        // A tour comes before any other reward of the station and has its own window, which is
        // given the number counted from 1. Otherwise the first reward is explained, and a station
        // without rewards does nothing.
        if (TourOf(station) is >= 0 and var tour) UIFrame.Instance!.ShowPanel(UIController.UIPanelName.TourInfoWindow, new TourInfoWindowPropeties(tour + 1));
        else if (TrophyHolder.RewardsOf(station).FirstOrDefault() is { } first)
            Showcase.Explain(first.Type, first.Id, first.Unit, $"{Numbers.Grouped(station.Trophy)} {{cup}} REWARD",
                station.Trophy > Me.MaxTrophy ? $"UNLOCKS AT {Numbers.Grouped(station.Trophy)} {{cup}}" : "");
    }

    private async Task ClaimButtonClicked(TrophiesMilestonesData station)
    {
        // The window may be destroyed while the claim is awaited; then there is no celebration.
        if (await Take(station) is { } gains && !IsDestroyed) Celebrate([station], gains);
    }

    /// <summary>Everything that waits here, in one celebration.</summary>
    private async Task ClaimAll()
    {
        // Ready is evaluated anew at each use and every claim changes it, so the loop below walks
        // a copy taken before the first claim.
        var (taken, gains) = (new List<TrophiesMilestonesData>(), new List<Gain>());
        using (Showcase.Gather())
            foreach (var station in Ready.ToArray())
            {
                if (await Take(station) is not { } won)
                {
                    // A key that he cannot carry stays here; the rest comes along.
                    if (InternetChecker.connected) continue;
                    // Offline, each further Take would only repeat the same message. What was
                    // taken before is still celebrated.
                    break;
                }
                taken.Add(station);
                gains.AddRange(won);
            }
        if (taken.Count > 0 && !IsDestroyed) Celebrate(taken, Gain.Sum(gains));
    }

    /// <summary>
    /// Null means that nothing was claimed: another claim is running, there is no connection, or
    /// ClaimStation gave nothing back.
    /// </summary>
    private async Task<IReadOnlyList<Gain>?> Take(TrophiesMilestonesData station)
    {
        if (isClaiming) return null;
        if (!InternetChecker.connected)
        {
            Trouble.Tell("CHECK INTERNET CONNECTION");
            return null;
        }
        // Set before the await, so that a second press in the meantime returns at the top.
        isClaiming = true;
        var gains = await Me.Claims.ClaimStation(station, Trouble.Or("PLEASE TRY AGAIN AFTER SOMETIME"));
        isClaiming = false;
        // He is drawn at his present count, without a walk, since this redraw is for the changed
        // stations.
        if (gains != null && !IsDestroyed) UpdateScreen(Me.Trophy);
        return gains;
    }

    /// <summary>
    /// Needs at least one station, taken from Road.MilestoneList itself, because the showcase
    /// starts from the last one's place on the track. The badges are marked as seen and the player
    /// is led on even if this window is gone by then; only the scrolling needs it.
    /// </summary>
    private void Celebrate(List<TrophiesMilestonesData> stations, IReadOnlyList<Gain> gains) => Showcase.Open(gains, then: () =>
    {
        stations.ForEach(Announcements.BadgeSeen);
        if (!IsDestroyed) ShowRoadToPlayer();
        GoThere(stations);
    }, from: track.StationAt(Road.MilestoneList.IndexOf(stations[^1])));

    /// <summary>A new tour and rooms for friends are places, not things: the player is led there.</summary>
    private static void GoThere(List<TrophiesMilestonesData> stations)
    {
        // The last tour in the list wins, and a tour goes before rooms: claiming tours 2 and 3
        // together leads to 3 only.
        if (stations.FindLast(static station => TourOf(station) >= 0) is { } opened)
            Doors.Open(UIController.UIWindowName.TourWindow, new TourWindowProperties(TourOf(opened)));
        else if (stations.Exists(static station => station.BaseRewards?.OtherItems.Any(static each => each.Type == "custom_room") ?? false))
            Doors.Open(UIController.UIWindowName.CustomRoomUnLockPopUpWindow, new CustomRoomUnLockPopUpWindowPropeties(null, null));
    }
}
