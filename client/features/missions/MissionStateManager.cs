using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Tells the backend what the player has done, in a match and in the lobby. The backend alone counts how far his missions are.</summary>
public sealed class MissionStateManager : Singleton<MissionStateManager>
{
    private List<int> powerShot = [];

    /// <summary>How far missions have come since the player was last told of it.</summary>
    private readonly List<MissionToastParameter> news = [];
    private bool isAboutToTell;

    /// <summary>Percent of its power that a stroke had.</summary>
    public void UpdateShotData(int power) => powerShot.Add(power);

    /// <summary>The match is over, however it ended.</summary>
    public void BroadcastTeamState(Team currentTeam, Team opponentTeam)
    {
        var sixes = currentTeam.totalSix + currentTeam.sixesOffNoBalls;
        var story = new MissionAccomplishment
        {
            UserRunsScored = currentTeam.totalScore, Scored4 = currentTeam.totalFours + currentTeam.foursOffNoBalls, Scored6 = sixes, HitXSixes = sixes,
            BatsmenAbilityActivated = currentTeam.totalBatsmenAbility, BowlerAbilityActivated = currentTeam.totalBowlerAbility,
            TauntActivated = currentTeam.totalTauntBatCount.Count + currentTeam.totalTauntBallCount.Count,
            BowlSpecialDelivery = currentTeam.totalSpecialDelivery,
            OpponentWicket = opponentTeam.totalWickets, OpponentRunsScored = opponentTeam.totalScore, UserWicket = currentTeam.totalWickets,
            WktGet = currentTeam.totalWickets + currentTeam.totalCatchOut + currentTeam.totalRunOut, PercentagePowers = { powerShot },
            RunBetweenWkt = currentTeam.totalRunBtwWicket, EmojiSend = currentTeam.totalEmojiSent, HitXRunWithBetterAbility = currentTeam.totalAbilityRun,
            OpponentSameBallAbilityTrigger = currentTeam.totalDoubleAbilityTriggered, Bowl2OversWithoutExtraRun = currentTeam.GetOversWithoutExtras(),
            BowlXDotBall = currentTeam.dotBallCount, WinXCoins = 2 * (int)(DataContainer.Instance.toursData.CurrentTour?.fee ?? 0), PlayXMatchDay = 1,
            UserId = UserSession.Instance.UserId,
        };
        MatchReports.Instance.Tell(new MissionAccomplishments { Accomplishments = { story } });
        powerShot = [];
    }

    /// <summary>A visit in the lobby that a mission may ask for; one of them is 1.</summary>
    public void LobbyMissionState(int inventoryChangeLegend = 0, int academyOpen = 0, int leaderboardOpen = 0, int trophyRoadOpen = 0, int squadManage = 0) =>
        _ = TellAndLook(new MissionAccomplishment
        {
            InventoryChangeLegendCostume = inventoryChangeLegend, AcademyOpen = academyOpen, LbRankCheck = leaderboardOpen,
            TrophyRoadOpen = trophyRoadOpen, SquadManage = squadManage,
        });

    /// <summary>A window has come to the front, whichever way led there.</summary>
    public void Visited(string window)
    {
        switch (window)
        {
            case nameof(UIController.UIWindowName.AcademyV2Window): LobbyMissionState(academyOpen: 1); break;
            case nameof(UIController.UIWindowName.LeagueRankingControllerWindow): LobbyMissionState(leaderboardOpen: 1); break;
            case nameof(UIController.UIWindowName.TrophyRoadWindow): LobbyMissionState(trophyRoadOpen: 1); break;
        }
    }

    /// <summary>Asks for today's missions, and first for the milestones while there are none. Without an answer nothing changes.</summary>
    public async Task Read()
    {
        var (api, known) = (NetworkService.ApiService, DataContainer.Instance.missionData);
        if (known.mileStoneRecordList.Records.Count == 0)
        {
            if (await api.ListLActivenessMissionMilestoneRecordsAsync(100) is not { } milestones) return;
            known.LoadMilestoneData(milestones);
        }
        if (await api.ListLActivenessMissionRecordsAsync(3) is { } fresh) known.missionRoot = MissionData.LoadMissionData(fresh);
    }

    /// <summary>Asks how far the missions are now, and shows those that have come nearer to their end.</summary>
    public async Task CheckForMissionUpdate()
    {
        // Nobody has missions before he has logged in.
        if (UserSession.Instance.Session == null) return;
        // What a match has brought may still be on its way.
        await MatchReports.Instance.Told;
        if (await NetworkService.ApiService.ListLActivenessMissionRecordsAsync(3) is not { } fresh) return;
        var known = DataContainer.Instance.missionData;
        var before = known.missionRoot?.UserRecords?.MissionData;
        known.missionRoot = fresh;
        foreach (var mission in fresh.Mission?.Records ?? [])
        {
            var (was, now) = (before?.GetValueOrDefault(mission.Id)?.Metadata?.X ?? 0, known.ProgressOf(mission));
            if (now <= was) continue;
            // Of two steps that he hears of at once he sees the whole way.
            if (news.Find(each => each.missionId == mission.Id) is { } first && news.Remove(first)) was = first.currentProgress;
            news.Add(new MissionToastParameter(mission.Id, mission.ImgUrl, mission.Name, was, now, mission.MissionMetadata?.X ?? 1));
        }
        if (news.Count == 0 || isAboutToTell) return;
        isAboutToTell = true;
        await Delay.Until(IsQuiet);
        isAboutToTell = false;
        UIFrame.Instance?.ShowPanel(UIController.UIPanelName.MissionToastMsgPanel, new MissionToastMsgPanelProperties([.. news]));
        news.Clear();
    }

    /// <summary>
    /// No match is on, where it would lie over the bar by which one hits. A new tour or badge has its moment first, and so has a question or a
    /// hint; the rays of a victory stay as long as one looks at it.
    /// </summary>
    private static bool IsQuiet() => !Showcase.IsUntimely && UIFrame.Instance?.IsPanelOpen(nameof(UIController.UIPanelName.MissionToastMsgPanel)) != true
        && Game.All<Sunburst>().All(static rays => rays.GetAbove<MatchEndPanel>() != null) && !Game.All<Veil>().Any() && !Game.All<VanishingPopupItem>().Any();

    private async Task TellAndLook(MissionAccomplishment done)
    {
        done.UserId = UserSession.Instance.UserId;
        await NetworkService.ApiService.MissionAccomplishmentSync(new MissionAccomplishments { Accomplishments = { done } });
        await CheckForMissionUpdate();
    }
}
