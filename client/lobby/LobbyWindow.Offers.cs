using Api;
using ONDEX;
using Quorvale.Engine;
using static Quorvale.SoundLibary;
using static Quorvale.UIController;

namespace Quorvale;

// What the lobby offers by itself when the player comes in: a survey, the reward of the day, the first legend of the trophy road.
public sealed partial class LobbyWindow
{
    private const int TrophyRoad = 2, MostSurveyOffers = 3, MatchesBeforeRewards = 2, SecondsBeforeNews = 4, TrophiesOfNewcomers = 20;

    private Routine? OnDailyRewardUpdateRoutine, dayCount;

    private static TrophiesMilestonesData? FirstMilestone => DataContainer.Instance.trophyHolder.MilestoneList.FirstOrDefault();
    private static string FirstLegend => FirstMilestone?.BaseRewards?.Inventory.FirstOrDefault()?.Id ?? "";

    private void ShowOffers()
    {
        PushNotificationManager.Instance.Init();
        DailyRewardHolder.Remind();
        OnDailyRewardUpdateRoutine?.Stop();
        OnDailyRewardUpdateRoutine = Run(OnDailyRewardUpdate());
        dayCount?.Stop();
        dayCount = Run(CountDay());
        ShowFirstReward();
        _ = FetchLeagueUserRank();
        if (ShouldShowSurevey()) this.After(0.25f, ShowSurevey);
        // Straight from a match he wants to play on, or to look around: the gift waits on its tile.
        else if (UserSession.Instance.MatchPlayed > MatchesBeforeRewards && Game.Current.Find<IMatchOfFlow>() is not { comingBackToLobbyFromGameplay: true })
            this.After(0.25f, DailyRewardAutoPopUp);
        this.After(SecondsBeforeNews, TellNews);
    }

    // --- The survey

    private const string SurveyDay = "SurveyPopUpDay";

    /// <summary>
    /// After so many matches, to somebody who has never answered one. He comes from a victory, and neither a badge nor a legend waits for him.
    /// Whoever closes it is not asked again on the same day, also when he starts the game anew.
    /// </summary>
    private static bool ShouldShowSurevey()
    {
        var (me, launches) = (UserSession.Instance, Preferences.GetInt(GameConfig.LaunchCounter, 1));
        if (!Doors.IsOpen(UIWindowName.SurveyWindow) || !me.Surveys.ShowSurveyAutomatic
            || me.MatchPlayed < RemoteConfigService.Instance.RemoteConfigData.teaSurveyMatchCount
            || HudPanel.NewBadges.Any() || LegendWaits || Game.Current.Find<MatchFlow>()?.Result is not { Won: true }
            || launches == Preferences.GetInt(GameConfig.LastCounter) || Preferences.GetInt(SurveyDay) == AppService.ServerDay
            || Preferences.GetInt(Constants.PlayerPrefNames.SurveyPopUpAppearence) >= MostSurveyOffers)
            return false;
        Preferences.Set(GameConfig.LastCounter, launches);
        return true;
    }

    private void ShowSurevey()
    {
        HasAsked = true;
        Preferences.Set(SurveyDay, AppService.ServerDay);
        Preferences.Set(Constants.PlayerPrefNames.SurveyPopUpAppearence, Preferences.GetInt(Constants.PlayerPrefNames.SurveyPopUpAppearence) + 1);
        UIFrame.Instance?.OpenWindow(UIWindowName.SurveyWindow);
        SoundManager.Instance.PlaySFXSound(UIInteractionSounds.PopupOpen);
    }

    // --- News of the club

    /// <summary>Whoever runs the server has written to everybody: once nothing else is told, the player hears of it.</summary>
    private void TellNews()
    {
        if (!IsVisible || UIFrame.Instance!.GetCurrentWindow()?.ScreenId != ScreenId || HudPanel.IsSomethingTold) return;
        ONDEXHandler.AnnouncementClient.GetAnnouncementList(AnnouncementType.Independent, 0, "", "");
        if (Game.Current.Find<MatchFlow>()?.Result != null) _ = TellAchievement();
    }

    private const string AchievementTold = "AchievementTold_";

    /// <summary>A match has brought him a step on: he hears of it once, and finds it in his profile.</summary>
    private async Task TellAchievement()
    {
        var reply = await NetworkService.ApiService.GetAchievementProgressionAsync(static _ => { });
        var reached = reply?.Details.FirstOrDefault(static each => each.AchLvl > Preferences.GetInt(AchievementTold + each.Id));
        if (reached == null || IsDestroyed || UIFrame.Instance?.GetCurrentWindow()?.ScreenId != ScreenId || HudPanel.IsSomethingTold) return;
        Preferences.Set(AchievementTold + reached.Id, reached.AchLvl);
        GenericToastMsg.Instance.ShowToast(ToastIcon.None, $"{{star}} ACHIEVEMENT: {reached.DisplayName}");
        SoundManager.Instance.PlaySFXSound(UIInteractionSounds.ObejctiveCompleteUIFeedBack);
    }

    // --- The reward of the day

    /// <summary>Opens by itself once for each reward.</summary>
    private void DailyRewardAutoPopUp()
    {
        var day = TimeUtils.GetCurrentDay();
        // Whatever else wants to be seen comes first; the gift waits on its tile.
        if (!IsVisible || UIFrame.Instance!.GetCurrentWindow()?.ScreenId != ScreenId || HudPanel.IsSomethingTold
            || HudPanel.NewBadges.Any() || !TimeUtils.DailyRewardHasClaim()
            || Preferences.GetInt(Constants.PlayerPrefNames.DailyRewardAutoPop, -1) == day) return;
        OnDailyRewardBtn();
        Preferences.Set(Constants.PlayerPrefNames.DailyRewardAutoPop, day);
    }

    /// <summary>Counts down while one looks; a new day may begin, and a new week.</summary>
    private IEnumerable<Wait> OnDailyRewardUpdate()
    {
        while (true)
        {
            OnDailyRewardStartUpdate();
            yield return Wait.RealSeconds(1);
        }
    }

    /// <summary>The day ends while one looks.</summary>
    private IEnumerable<Wait> CountDay()
    {
        const int patience = 15;
        for (var over = 0; ;)
        {
            MissionNotificationUpdate();
            var left = TimeUtils.GetTimeRemaining(UserSession.Instance.LoginTill);
            over = left == TimeSpan.Zero ? over + 1 : 0;
            // What the new day brings stands in his record.
            if (over % patience == 1) _ = UserSession.Instance.Refresh();
            yield return Wait.RealSeconds(1);
        }
    }

    // --- The first legend of the trophy road

    private static UserSession Me => UserSession.Instance;

    private static bool IsFirstStationReady =>
        Me.MaxTrophy >= AppConfig.DezAdUnlockTrophy && FirstMilestone is { } first && !Me.Claims.TrophyClaimedLevel.Contains((int)first.Trophy);

    /// <summary>He was won with the first trophies, and has not been called yet: whoever goes from match to match finds him later, too.</summary>
    public static bool LegendWaits => IsFirstStationReady && FirstLegend != "" && !Me.Legends.UserCharacterInventory.ContainsKey(FirstLegend);

    /// <summary>Until he has joined, he waits where the events will be; later on the trophy road.</summary>
    private void ShowFirstReward()
    {
        var isLocked = Me.MaxTrophy < AppConfig.DezAdUnlockTrophy;
        var isWaiting = IsFirstStationReady && Me.MaxTrophy <= TrophiesOfNewcomers;
        if (isWaiting && Me.Legends.UserCharacterInventory.ContainsKey(FirstLegend))
        {
            isWaiting = false;
            _ = TrophyAutoClaim();
        }
        firstReward.SetActive(FirstLegend != "" && (isLocked || isWaiting));
        eventMode.SetActive(!firstReward.ActiveSelf);
        HideWhatIsToCome();
        (firstReward.Flag, firstReward.FlagRole) = isLocked ? ($"AT {AppConfig.DezAdUnlockTrophy} {{cup}}", Role.Slate) : ("CLAIM", Role.Gain);
    }

    private void DezadClickEvent()
    {
        if (UserSession.Instance.MaxTrophy >= AppConfig.DezAdUnlockTrophy)
        {
            _ = ClaimFirstReward();
            return;
        }
        // His page says how many trophies bring him.
        if (DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(FirstLegend) is { } legend) CardSignal.Open(legend);
    }

    /// <summary>Only what the backend has granted is shown.</summary>
    private async Task ClaimFirstReward()
    {
        firstReward.IsEnabled = false;
        var gains = await TrophyAutoClaim();
        if (IsDestroyed) return;
        firstReward.IsEnabled = true;
        if (gains == null) return;
        ShowFirstReward();
        SoundManager.Instance.PlaySFXSound(UIInteractionSounds.RewardClaim);
        Showcase.Open(gains);
    }

    private static async Task<IReadOnlyList<Gain>?> TrophyAutoClaim()
    {
        if (FirstMilestone == null || await UserSession.Instance.Claims.ClaimProgressRewards(TrophyRoad, AppConfig.DezAdUnlockTrophy) is not { } gains) return null;
        foreach (var gain in gains)
            if (DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(gain.Id) is { } legend) legend.isFirst = false;
        return gains;
    }
}
