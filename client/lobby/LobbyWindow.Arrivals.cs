using Quorvale.Engine;

namespace Quorvale;

// Somebody who has never held a bat finds his squad, his kits, his friends and PLAY. With each match that he has played something comes along, and
// says what it is for.
public sealed partial class LobbyWindow
{
    private const string Met = "LobbyMet_", Money = "Money", RoadTold = "TrophyVanishText";
    private const int NewHere = 1, MatchesBeforeProfile = 2;
    private const float SecondsToArrive = 0.9f;

    private Arrival[] arrivals = [];

    /// <param name="From">So many matches he has played.</param>
    private sealed record Arrival(Widget What, int From, string Words = "");

    /// <summary>Who knows cricket knows lobbies, too; and where friends wait he may go to them at once.</summary>
    private static bool IsHere(Arrival thing) =>
        UserSession.Instance.PlayerType != NewHere || RoomDoor.IsOpen || UserSession.Instance.MatchPlayed >= thing.From;

    private bool IsToCome(Widget thing) => Array.Find(arrivals, each => each.What == thing) is { } arrival && !IsHere(arrival);

    private void HideWhatIsToCome()
    {
        if (arrivals.Length == 0)
            arrivals =
            [
                new(firstReward, 1), new(missions, 1, "Missions reward what you do in your matches"), new(league, 1),
                new(daily, 2, "A gift for every day"), new(shop, 2),
                new(friends, 0, "Play with friends, also with those in your house"), new(wheel, 2), new(inventory, 3), new(nextMusic, 4),
                new(eventMode, 4), new(room, 4),
            ];
        foreach (var each in arrivals)
            if (!IsHere(each)) each.What.SetActive(false);
    }

    /// <summary>Whoever waits to join comes first. Then what is here for the first time says so, one thing at a time.</summary>
    private void IntroduceArrival()
    {
        if (Game.Current.Find<IMatchOfFlow>() is { } match) match.comingBackToLobbyFromGameplay = false;
        if (LegendWaits && firstReward.ActiveSelf) Introduce(firstReward, $"You've won a new legend: {NameOfFirstLegend} is waiting here!");
        else if (LegendWaits && Preferences.GetInt(RoadTold) == 0) TellOfRoad();
        else if (UserSession.Instance.PlayerType == NewHere
            && Array.Find(arrivals, static each => each.Words.Length > 0 && IsHere(each) && Preferences.GetInt(Met + each.From) == 0) is { } news)
            Introduce(news.What, news.Words, Met + news.From);
        else if (AppConfig.Servers.IsHere && UserSession.Instance.MatchPlayed > 0 && shop.ActiveSelf && Preferences.GetInt(Met + Money) == 0)
            Introduce(shop, "You pay with what you win.\nNobody asks for real money here, ever.", Met + Money);
        else TellOfProfile();
    }

    public void IntroduceEvents()
    {
        // A legend who still waits makes room.
        ShowFirstReward();
        Introduce(eventMode, "EVENTS ARE OPEN!\nOnly runs count here. A new table and new prizes, every week.",
            Constants.PlayerPrefNames.EventModeDialogBoxShown);
    }

    /// <summary>Something else may be told first, or lie over it by now; then he hears it the next time.</summary>
    private bool MayTell(Widget what) => what.IsActive && ReferenceEquals(UIFrame.Instance?.GetCurrentWindow(), this)
        && !HudPanel.IsSomethingTold && !HudPanel.NewBadges.Any()
        && (what == Root || ReferenceEquals(Game.Service<Canvases>().WidgetAt(what.Middle), what));

    /// <param name="once">Where it is kept that he has heard it.</param>
    private void Introduce(Widget what, string words, string? once = null) => this.After(SecondsToArrive, () =>
    {
        if (UIFrame.Instance!.IsPanelOpen(nameof(UIController.UIPanelName.MissionToastMsgPanel)))
        {
            // One thing after the other.
            Introduce(what, words, once);
            return;
        }
        if (!MayTell(what)) return;
        if (once != null) Preferences.Set(once, 1);
        what.Punch(1.25f, 0.5f);
        var (isLeft, aside) = (what.Middle.X < Root.Middle.X, new System.Numerics.Vector2(what.Width / 2 + 10, 0));
        VanishTextPopUp.Instance.ShowPopUp(isLeft ? VanishingPopupItemTypes.ArrowLeft : VanishingPopupItemTypes.ArrowRight, words,
            what.Middle + (isLeft ? aside : -aside), about: what);
    });

    private static string? NameOfFirstLegend => DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(FirstLegend)?.mCharacterName;

    /// <summary>Whoever went from match to match has never seen him in the lobby. Where something else is told, he hears it the next time.</summary>
    private void TellOfRoad() => this.After(SecondsToArrive + 0.2f, () =>
    {
        if (!MayTell(Root) || VanishTextPopUp.Instance.Active) return;
        Preferences.Set(RoadTold, 1);
        UIFrame.Instance!.GetPanel<HudPanel>(nameof(HudPanel))?.ShowTrophyVanishingObj(
            $"You've won a new legend: {NameOfFirstLegend} is waiting on your trophy road!");
    });

    /// <summary>Once, when there is nothing else to tell: nobody has to stay who he was at the start.</summary>
    private void TellOfProfile()
    {
        if (UserSession.Instance.MatchPlayed < MatchesBeforeProfile || Preferences.GetInt(Constants.PlayerPrefNames.EditPlayerProfile) != 0) return;
        this.After(SecondsToArrive, () =>
        {
            if (!MayTell(Root)) return;
            Preferences.Set(Constants.PlayerPrefNames.EditPlayerProfile, 1);
            UIFrame.Instance!.GetPanel<HudPanel>(nameof(HudPanel))?.ShowVanishingText();
        });
    }

    /// <summary>The line was cut when he bought or claimed it. Badges have a celebration of their own, and whoever plays finds it in his purse.</summary>
    private static void ShowLate(IReadOnlyList<Gain> gains)
    {
        _ = MissionStateManager.Instance.Read();
        if (GameFlowManager.Instance.GetCurrentGameFlowState != GameFlowState.eLobbyState || gains.Any(static gain => gain.Type == RewardType.squdBadge))
            return;
        Showcase.Open([.. gains.Where(static gain => gain.Count > 0)], occasion: "IT HAS ARRIVED");
    }
}
