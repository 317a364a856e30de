using Api;
using ONDEX;
using Quorvale.Engine;
using static Quorvale.SoundLibary;
using static Quorvale.UIController;

namespace Quorvale;

/// <summary>What the lobby offers by itself some moments after the player has come in: a survey, the gift of the day, news of the club.</summary>
public sealed class LobbyOffers(LobbyWindow lobby)
{
    private const int MostSurveyOffers = 3, MatchesBeforeRewards = 2, SecondsBeforeNews = 4;
    private const float Pause = 0.25f;
    private const string SurveyDay = "SurveyPopUpDay", AchievementTold = "AchievementTold_";

    private static UserSession Me => UserSession.Instance;

    /// <summary>He has been asked something since he came in: other questions wait for his next visit.</summary>
    public bool HasAsked { get; private set; }

    public void Begin()
    {
        if (ShouldShowSurevey()) lobby.After(Pause, ShowSurevey);
        // Straight from a match he wants to play on, or to look around: the gift waits on its tile.
        else if (Me.MatchPlayed > MatchesBeforeRewards && Game.Current.Find<IMatchOfFlow>() is not { comingBackToLobbyFromGameplay: true })
            lobby.After(Pause, DailyRewardAutoPopUp);
        lobby.After(SecondsBeforeNews, TellNews);
    }

    /// <summary>
    /// After so many matches, to somebody who has never answered one. He comes from a victory, and neither a badge nor a legend waits for him.
    /// Whoever closes it is not asked again on the same day, also when he starts the game anew.
    /// </summary>
    private static bool ShouldShowSurevey()
    {
        var launches = Preferences.GetInt(GameConfig.LaunchCounter, 1);
        if (!Doors.IsOpen(UIWindowName.SurveyWindow) || !Me.Surveys.ShowSurveyAutomatic
            || Me.MatchPlayed < RemoteConfigService.Instance.RemoteConfigData.teaSurveyMatchCount
            || BadgeCeremony.NewBadges.Any() || FirstLegend.Waits || Game.Current.Find<MatchFlow>()?.Result is not { Won: true }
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

    /// <summary>Opens by itself once for each gift.</summary>
    private void DailyRewardAutoPopUp()
    {
        var day = TimeUtils.GetCurrentDay();
        // Whatever else wants to be seen comes first; the gift waits on its tile.
        if (!lobby.IsQuiet || BadgeCeremony.NewBadges.Any() || !TimeUtils.DailyRewardHasClaim()
            || Preferences.GetInt(Constants.PlayerPrefNames.DailyRewardAutoPop, -1) == day) return;
        Doors.Open(UIWindowName.DailyRewardsWindow);
        Preferences.Set(Constants.PlayerPrefNames.DailyRewardAutoPop, day);
    }

    /// <summary>Whoever runs the server has written to everybody: once nothing else is told, the player hears of it.</summary>
    private void TellNews()
    {
        if (!lobby.IsQuiet) return;
        if (VanishTextPopUp.Instance.IsSaying)
        {
            // One thing after the other.
            lobby.After(1, TellNews);
            return;
        }
        ONDEXHandler.AnnouncementClient.GetAnnouncementList(AnnouncementType.Independent, 0, "", "");
        if (Game.Current.Find<MatchFlow>()?.Result != null) _ = TellAchievement();
    }

    /// <summary>A match has brought him a step on: he hears of it once, and finds it in his profile.</summary>
    private async Task TellAchievement()
    {
        var reply = await NetworkService.ApiService.GetAchievementProgressionAsync(static _ => { });
        var reached = reply?.Details.FirstOrDefault(static each => each.AchLvl > Preferences.GetInt(AchievementTold + each.Id));
        if (reached == null || lobby.IsDestroyed || !lobby.IsQuiet) return;
        Tell();

        void Tell()
        {
            const float untilRead = 1;
            // One thing after the other.
            if (VanishTextPopUp.Instance.IsSaying)
            {
                lobby.After(untilRead, Tell);
                return;
            }
            if (!lobby.IsQuiet) return;
            Preferences.Set(AchievementTold + reached.Id, reached.AchLvl);
            GenericToastMsg.Instance.ShowToast(ToastIcon.None, $"{{star}} ACHIEVEMENT: {reached.DisplayName}");
            SoundManager.Instance.PlaySFXSound(UIInteractionSounds.ObejctiveCompleteUIFeedBack);
        }
    }
}
