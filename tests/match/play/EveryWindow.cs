/*
 * Pairs a name with an action that brings up one screen, so that a caller can put each of them on
 * view without playing up to it. Show is the way in: it clears the frame, opens the lobby, finds
 * the entry by its name and runs it, with waits in between that the caller has to step through.
 * The entries take their data from the loaded characters, kits and league when they run, or from
 * values made up here, and the helpers below prepare the session for screens that need more. The
 * event's windows need EnterEvent before them.
 */
using Api;
using Quorvale.Engine;
using static Quorvale.UIController;

namespace Quorvale.Tests;

/// <summary>All windows between matches, and what each needs to open: for whoever looks at them, and for whoever tries their keys.</summary>
public static class EveryWindow
{
    /// <summary>
    /// These open without any properties, and the enum member's own text becomes the name to ask
    /// for. The field has to stay above All: static initialisers run from top to bottom, and All
    /// goes through this array while it is being built, so further down it would still be null.
    /// </summary>
    private static readonly UIWindowName[] Plain =
    [
        UIWindowName.ShopWindow, UIWindowName.UIFriendSystem, UIWindowName.UIInbox, UIWindowName.TourWindow, UIWindowName.SquadWindow,
        UIWindowName.MissionWindow, UIWindowName.DailyRewardsWindow,
        UIWindowName.LeagueRankingControllerWindow, UIWindowName.CustomizationWindow, UIWindowName.CustomRoom, UIWindowName.TrophyRoadWindow,
        UIWindowName.AcademyV2Window,
        UIWindowName.EventModeSelectionWindow, UIWindowName.UISpinWheel, UIWindowName.SurveyWindow, UIWindowName.HighlightHistoryWindlow,
        UIWindowName.ConsumableInfoWindow,
    ];

    /// <summary>
    /// Asked for anew on each use, so the lists can be built before there is a frame; only an
    /// action that runs needs one.
    /// </summary>
    private static UIFrame Frame => UIFrame.Instance!;
    /// <summary>
    /// The entries take the first five by position, so the character data must be loaded and hold
    /// at least that many. Their order decides who is seen.
    /// </summary>
    private static List<CharacterFixedData> Legends => DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList;
    /// <summary>
    /// A new user each time, so nothing that one window changes in him reaches the next.
    /// </summary>
    private static User Somebody => new() { Id = "somebody", Username = "Late Cutters", CloudData = new() { Trophy = 240, AcademyLevel = 4 } };

    /// <summary>
    /// Built once, but every action looks up its data only when it is run. Opening the same entry
    /// later can therefore show another kit or another squad.
    /// </summary>
    public static IReadOnlyList<(string Name, Action Open)> All { get; } =
    [
        .. Plain.Select(static each => (each.ToString(), (Action)(() => Frame.OpenWindow(each)))),
        // For whoever has entered the event.
        ("TopScorerMainUiWindow", static () => Frame.OpenWindow(UIWindowName.TopScorerMainUiWindow, new TopScorerMainUiWindowProperties(false))),
        ("EventModeSquadWindow", static () => Frame.OpenWindow(UIWindowName.EventModeSquadWindow)),
        ("UIProfile", static () => Frame.OpenWindow(UIWindowName.UIProfile)),
        ("PlayerInfoWindow", static () => Frame.OpenWindow(UIWindowName.PlayerInfoWindow, new CardSignal(Legends[0]))),
        ("PlayerCompareWindow", static () => Frame.OpenWindow(UIWindowName.PlayerCompareWindow, new PlayerCompareProperties(Legends[0], Legends[1]))),
        ("UpgradeInfoPopUpWindow", static () =>
            Frame.OpenWindow(UIWindowName.UpgradeInfoPopUpWindow, new UpgradeInfoPopUpWindowProperty(Legends[0], static () => { }))),
        ("UpgradeFirstWindow", static () => Frame.ShowPanel(nameof(UpgradeFirstWindow), new UpgradeFirstProperties(2, Legends[..5], static () => { }))),
        ("VideoPlayerWindow", static () => Frame.OpenWindow(UIWindowName.VideoPlayerWindow,
            new VideoPlayerWindowProperty(LegendFilm.Of(CharacterId.Revav, VideoPlayerInfoType.Ability), Legends[0].abilityName, Legends[0].abilityDescription))),
        ("AttributeWindow", static () => Frame.OpenWindow(UIWindowName.AttributeWindow)),
        ("AttributesOfBowler", static () => Frame.OpenWindow(UIWindowName.AttributeWindow,
            new AttributeWindowProperty(isBatsman: false, UserSession.Instance.Squad[^1]))),
        ("UpgradeInfoPopUpWindow", static () => Frame.OpenWindow(UIWindowName.UpgradeInfoPopUpWindow, new UpgradeInfoPopUpWindowProperty(Legends[0], null))),
        ("RoomsOpen", static () => Frame.OpenWindow(UIWindowName.CustomRoomUnLockPopUpWindow, new CustomRoomUnLockPopUpWindowPropeties(null, null))),
        ("RulesWindow", static () => Frame.OpenWindow(UIWindowName.RulesWindow, new RulesWindowWindowPropeties(fromTutorial: false))),
        ("ChallengeAsking", static () => ChallengePopup.Open(Somebody, isHost: true)),
        ("ChallengeAsked", static () => ChallengePopup.Open(Somebody, isHost: false)),
        ("Promotion", static () => EndWeek(1, 1, 1, 2, 1)),
        ("Relegation", static () => EndWeek(2, 1, 28, 1, 3)),
        ("Staying", static () => EndWeek(1, 1, 12, 1, 1)),
        ("MatchRequest", static () => Frame.ShowPanel(UIPanelName.MatchRequest, new MatchRequestPanelPropeties(Somebody))),
        ("SettingWindowV2", static () => Frame.ShowPanel("SettingWindowV2")),
        ("UIDownloadWindow", static () => Frame.ShowPanel(UIPanelName.UIDownloadWindow)),
        ("DeletionAlert", static () => Frame.ShowPanel(UIPanelName.DeletionAlert)),
        ("EditTeamName", static () => Frame.ShowPanel(UIPanelName.EditTeamName, new EditNameProperties(isCreateSquad: false))),
        ("ProfilePicEdit", static () => Frame.ShowPanel(UIPanelName.ProfilePicEdit)),
        ("UnlockPreview", static () => UnlockPreview.Show("ROOMS", RoomDoor.Trophies, RoomDoor.About, ("HOST A GAME", static () => { }))),
        ("TourInfoWindow", static () => Frame.ShowPanel(UIPanelName.TourInfoWindow, new TourInfoWindowPropeties(1))),
        ("OutOfGemsPopup", static () => Frame.ShowPanel(UIPanelName.OutOfGemsPopup, new OutOfGemsPopupProperties(40))),
        ("KitHolderWindow", LookAtKit),
        ("ConfirmPopupShop", static () => ConfirmationPopupShop.Ask(Kit.Name, static place =>
        {
            // Both objects are made just for what their constructors do with the place that the
            // popup hands over; nobody keeps them.
            new PackPicture(place, Kit.AssetUrl, "");
            new KitContainPopup(place, Kit);
        }, 40, static () => { })),
        ("RewardInfoWindow", static () => Showcase.Explain("character", Legends[0].id, 1, "DAY 7 REWARD")),
        ("GenericVideoPlayer", static () => LookAt(StadiumName.Outdoor_Jamaica)),
        ("HallPreview", static () => LookAt(StadiumName.Indoor_Kolkata)),
        ("KitSlotsFull", static () => Frame.ShowPanel(UIPanelName.GenericErrorPanel,
            new GenericErrorProperties(GenericErrorPopupType.KitSlotFullWarning, null, false, true, static () => { }, null, ("OPEN ONE", static () => { })))),
        ("Maintenance", static () => Frame.ShowPanel(UIPanelName.MaintenancePopup, new MaintenanceProperty(static () => { }, AppInfoPopup.MaintenancePopup))),
    ];

    /// <summary>These go again by themselves, and at once without a line: they are looked at, not walked through.</summary>
    public static IReadOnlyList<(string Name, Action Open)> Passing { get; } =
    [
        ("AfterMatch", static () => ComeFromMatch(climbed: 9)),
        ("AfterMatchInSamePlace", static () => ComeFromMatch(climbed: 0)),
    ];

    /// <summary>The fullest of those that lack something: nothing needs more words.</summary>
    private static Chest Kit => DataContainer.Instance.chestHolder.Chests
        .Where(static each => !each.Reward.Any(static reward => reward is { RewardType: "EpicCard", RewardMin: > 0 }))
        .MaxBy(static each => each.Reward.Count(static reward => reward.RewardMax > 0))!;

    /// <summary>Without having entered the event, its own windows don't open.</summary>
    public static void EnterEvent(Quorvale.Backend.Server server) => server.Do(UserSession.Instance.UserId, static call =>
    {
        // Trophies that stayed would be celebrated over everything.
        call.Player.CloudData.MaxTrophy = 1000;
        // Has to stand between the two assignments, as entering is meant to find 1000 trophies and
        // the session to be left with 0. An event must be running now, or there is no Id to read.
        Quorvale.Backend.Events.Enter(call, new EnterEventRequest { EventId = Quorvale.Backend.EventBook.Now(call).Current!.Id, EntryType = 1 });
        return call.Player.CloudData.MaxTrophy = 0;
    });

    /// <summary>He has won it just now.</summary>
    private static void LookAtKit()
    {
        // Takes the first slot, whatever was in it, and doesn't give it back. The whole unlock
        // time is still ahead.
        UserSession.Instance.myUser.PrivateData.Chests[0] = new UserChests { ChestId = Kit.Id, Duration = Kit.UnlockTime };
        // Hidden and shown again after the slot is filled, so a panel that was already up opens
        // anew with the kit in it.
        Frame.HidePanel(UIPanelName.KitPanel);
        Frame.ShowPanel(UIPanelName.KitPanel);
        // Slot 0 of the session is asked for as number 1 here, and only once its panel is up.
        Game.Current.See("kit 1").Click();
    }

    /// <summary>
    /// The two entries that use this differ in the ground alone; the number and the caption stay
    /// the same.
    /// </summary>
    private static void LookAt(StadiumName ground)
    {
        // Opened first, so that the film comes up over the tour and not over the bare lobby.
        Frame.OpenWindow(UIWindowName.TourWindow);
        Frame.ShowPanel(UIPanelName.GenericVideoPlayer, new GenericVideoPlayerProperty(ground, 0, "MUMBAI"));
    }

    /// <summary>Over the lobby alone.</summary>
    public static IEnumerable<Wait> Show(string name)
    {
        // Takes away what an earlier call left open. As this is an iterator, not even that happens
        // before the caller asks for the first wait.
        Frame.HideAll(false);
        Frame.OpenWindow(UIWindowName.LobbyWindow);
        // The lobby gets its time to come up before something is laid over it.
        yield return Wait.Seconds(0.3f);
        // The lobby is already there and has no entry of its own. A name that is in neither list
        // throws here.
        if (name != nameof(LobbyWindow)) All.Concat(Passing).First(each => each.Name == name).Open();
        // Time for the window to open fully before the caller goes on.
        yield return Wait.Seconds(1);
    }

    private static void ComeFromMatch(int climbed)
    {
        var league = LeagueApiFetch.Instance!;
        // The rank before the match is the present one plus the places climbed: now 3 with 9
        // climbed gives 12, and 0 climbed gives the same place twice. Without league info the
        // present rank counts as 0.
        league.MyLastRankInLeague = (int)(league.getCurrentLeagueInfo?.UserRecords[0].Rank ?? 0) + climbed;
        // Gets no properties, so the rank has to be stored before this.
        Frame.OpenWindow(UIWindowName.LeagueLastMatchRanking);
    }

    /// <summary>A league week is over, from one division to another.</summary>
    private static void EndWeek(int league, int division, int rank, int newLeague, int newDivision)
    {
        // A clone, so that the made-up week doesn't touch what the league fetch holds. Without
        // league info one empty record stands in, because record 0 is written below.
        var now = LeagueApiFetch.Instance!.getCurrentLeagueInfo?.Clone() ?? new UserLeagueRecordsReply { UserRecords = { new UserLeagueRecord() } };
        // Two replies are needed, as the same record differs between the weeks: Promotion has
        // league 1, division 1, rank 1 in this one and league 2, division 1 in the other. The rank
        // is set for the old week only.
        var last = now.Clone();
        (last.UserRecords[0].LeagueTier, last.UserRecords[0].LeagueDivision, last.UserRecords[0].Rank) = (league, division, rank);
        (now.UserRecords[0].LeagueTier, now.UserRecords[0].LeagueDivision) = (newLeague, newDivision);
        // The old week goes first, then the new one; the other way round a promotion would be told
        // as a relegation.
        Frame.OpenWindow(UIWindowName.LeagueLastWeekStanding, new LeagueLastWeekProperties(last, now));
    }
}
