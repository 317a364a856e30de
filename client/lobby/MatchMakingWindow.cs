/*
 * Runs the wait for an opponent, from opening the window to the signal that the match may start or
 * was called off. Opening resets the screen, loads the stage and starts the clock; from there
 * either OnAllMatchRelatedDataReceived or GiveUp ends the search, and isLeft lets only the first
 * of them through. A found match goes on through Welcome, MoveCoin and ReadyForGamePlay, each
 * starting the next after a pause. LeaveStage takes down the captains and the scene when the
 * window hides or its listeners go.
 */
using System.Numerics;
using Quorvale.Analytics;
using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

/// <summary>From the choice of a tour to the stadium: one waits, the opponent steps forward, and both fees go into the pot.</summary>
public sealed partial class MatchMakingWindow : AWindowController
{
    private const string SceneName = Constants.Scenes.MatchMakingScene;
    private const int TipTime = 3;
    /// <summary>
    /// All in seconds. CANCEL goes after 5, the search itself after 30; QuickCoins replaces
    /// coinAnimTime on known ground.
    /// </summary>
    private const float TimeOut = 30, CancelTime = 5, coinAnimTime = 1.5f, QuickCoins = 0.9f;

    private readonly List<string> tips = [];
    private float secCounter;
    /// <summary>
    /// isLeft means that the search is over, by success as well as by failure. It is set together
    /// with stopping the clock, and only OnPropertiesSet takes it back.
    /// </summary>
    private bool mUpdateTimer, isLeft;
    private Character? mine, theirs;
    private MatchmakingFeelManager? feel;

    private static MatchManager Manager => MatchManager.Instance;
    private static IMatchOfFlow Match => Game.Current.Find<IMatchOfFlow>()!;
    private static bool IsPractice => Match.Kind == MatchType.ePracticeModeMatch;
    /// <summary>
    /// What one side pays. It is 0 for a match that is for nothing and where there is no current
    /// tour, and 0 also hides the pot and leaves out the stake tips.
    /// </summary>
    private static int totalEntryFee => Game.Current.Find<MatchFlow>() is { IsForNothing: true } ? 0 : DataContainer.Instance.toursData.CurrentTour?.fee ?? 0;

    protected override void AddListeners()
    {
        Manager.OnAllMatchRelatedDataReceived += OnAllMatchRelatedDataReceived;
        Manager.Line.SearchEnded += OnSearchEnded;
        Manager.NobodyFound += CancelMatchMakingAfterTimeout;
    }

    protected override void RemoveListeners()
    {
        Manager.OnAllMatchRelatedDataReceived -= OnAllMatchRelatedDataReceived;
        Manager.Line.SearchEnded -= OnSearchEnded;
        Manager.NobodyFound -= CancelMatchMakingAfterTimeout;
        // May come after WhileHiding has already cleared the stage; LeaveStage copes with captains
        // that are gone.
        LeaveStage();
    }

    /// <summary>
    /// Starts a fresh search, unless a finished one still has its captain on the stage. LeaveStage
    /// sets mine to null, so opening the window after it was hidden gets past that check.
    /// </summary>
    protected override void OnPropertiesSet()
    {
        // Only the news of an interruption lay over it: what was found stands.
        if (isLeft && mine.OrNull() != null) return;
        UIFrame.Instance!.HidePanel(UIController.UIPanelName.HudPanel);
        (isLeft, secCounter, mUpdateTimer) = (false, 0, true);
        // What was said about the last match is over.
        InGameEmoji.Current?.Object.Destroy();
        (headerText.Text, waitingFor.Text) = IsPractice ? ("TO THE NETS!", "YOUR PARTNER IS COMING") : ("FINDING MATCH", "WAITING FOR OPPONENT");
        // The rest of the last round may belong to a match with another fee, and the fee decides
        // which tips are drawn.
        tips.Clear();
        countDownText.Text = "00";
        timerHolder.SetActive(true);
        cancelBtn.SetActive(Match.Kind is not (MatchType.eTutorialMatch or MatchType.eLocalBotMatchOutdoor_BotBatFirst
            or MatchType.eLocalBotMatchOutdoor_PlayerBatFirst));
        foreach (var widget in new Widget[] { opponentCard, potHolder, myPrice, opponentPrice }) widget.SetActive(false);
        waitingForOpponent.SetActive(true);
        tipsScroll.SetActive(true);
        wayBack.Stop();
        InitTourRelatedData();
        myCard.ShowMe();
        // EnterStage runs once the scene is there; until then mine and feel may be null, and
        // whoever uses them has to check.
        SceneManagement.Instance.LoadScene(SceneName, EnterStage);
        ShowTip();
        InternetChecker.RegisterEvent(OnInternetStatusChange);
        // Asked last, because being offline calls GiveUp at once: it hides the clock and CANCEL,
        // which the lines above would otherwise show again, and it takes back the registration
        // just made.
        if (!InternetChecker.connected) OnInternetStatusChange(false);
    }

    protected override void WhileHiding()
    {
        mUpdateTimer = false;
        LeaveStage();
    }

    protected override void OnUpdate()
    {
        if (!mUpdateTimer) return;
        var before = (int)secCounter;
        secCounter += Time.Delta;
        // Acts only when a whole second is passed: from 2.98 to 3.01 the clock turns to "03", and
        // as 3 is divisible by TipTime a new tip comes too.
        if ((int)secCounter != before)
        {
            countDownText.Text = $"{(int)secCounter:00}";
            if ((int)secCounter % TipTime == 0) ShowTip();
        }
        if (secCounter > CancelTime) cancelBtn.SetActive(false);
        // Goes back without the bar, unlike the other endings, so the reason is left to Trouble
        // alone.
        if (secCounter > TimeOut) GiveUp("Match making cancelled", SubEventNames.match_not_found, isRead: false);
    }

    /// <summary>
    /// An empty reason gets the general words.
    /// </summary>
    private void OnSearchEnded(string why) => GiveUp(why != "" ? why : "Match making cancelled", SubEventNames.match_not_found);

    private void CancelMatchMakingAfterTimeout(bool isCutOff)
    {
        // Takes the way of a lost connection, and so does nothing in practice.
        if (isCutOff) OnInternetStatusChange(false);
        else GiveUp("Match making cancelled", SubEventNames.match_not_found);
    }

    private void OnClickCancelBtn() => GiveUp("Match making cancelled", SubEventNames.match_cancel);

    private void OnInternetStatusChange(bool isConnected)
    {
        if (!isConnected && !IsPractice) GiveUp("Match making cancelled. CHECK YOUR INTERNET CONNECTION", SubEventNames.match_not_found, hasLine: false);
    }

    /// <summary>Whatever ends the search, it ends once, and what it still finds is forgotten.</summary>
    /// <param name="isRead">There is time to read why.</param>
    private void GiveUp(string reason, SubEventNames mark, bool isRead = true, bool hasLine = true)
    {
        // Cancel button, clock, connection and match manager can all end the search; the first one
        // wins. The flag is set before StopSearch, so an event raised by that call would stop here
        // as well.
        if (isLeft) return;
        (isLeft, mUpdateTimer) = (true, false);
        Manager.StopSearch();
        AnalyticsDetail.MatchStartInformation(mark, secCounter, hasLine);
        InternetChecker.UnRegisterEvent(OnInternetStatusChange);
        headerText.Text = "CANCELED";
        cancelBtn.SetActive(false);
        timerHolder.SetActive(false);
        Trouble.Tell(reason);
        if (!isRead)
        {
            // Put off through After instead of being called from within the clock's own update.
            this.After(0, GoBack);
            return;
        }
        foreach (var widget in new Widget[] { tipsScroll, waitingForOpponent }) widget.SetActive(false);
        // The player gets time to read while the bar runs; GoBack follows from it.
        wayBack.Go(GoBack);

        static void GoBack() => Signals.Get<MatchMakingWindowSignals>().Dispatch(MatchMakingWindowSignals.CalledOff);
    }

    private void OnAllMatchRelatedDataReceived(bool aIsBotAsOpponent)
    {
        // Data that comes after the search was given up, or while the window is hidden, must not
        // start a match. Setting isLeft below also turns away a second arrival and any later
        // GiveUp.
        if (isLeft || !IsVisible) return;
        (isLeft, mUpdateTimer) = (true, false);
        AnalyticsDetail.OpponentFound(secCounter);
        // From here on a lost connection no longer calls the match off.
        InternetChecker.UnRegisterEvent(OnInternetStatusChange);
        if (!IsPractice)
        {
            headerText.Text = "OPPONENT IS JOINING..";
            PushNotificationManager.CallBack("Match found", "The match is about to begin.");
        }
        foreach (var widget in new Widget[] { timerHolder, cancelBtn }) widget.SetActive(false);
        // Not awaited: the handler returns while the opponent's look may still be loading, and
        // Welcome goes on by itself.
        _ = Welcome();
    }

    /// <summary>The match stands when the other captain does.</summary>
    private async Task Welcome()
    {
        // Without an opponent no figure is stood up, but the rest of the welcome runs all the
        // same.
        if (Manager.Opponent is { } opponent) await InitOpponentProfileRelatedData(opponent.Team);
        // Loading can outlast the player's stay, so this is asked again before anything is shown.
        if (HasTurnedAway) return;
        headerText.Text = IsPractice ? "LET'S PRACTISE" : "MATCH FOUND";
        foreach (var widget in new Widget[] { waitingForOpponent, tipsScroll }) widget.SetActive(false);
        ShowOpponent();
        HapticsController.CallOneShotHaptics(HapticsEvent.Matchmaking);
        found.Play();
        feel.OrNull()?.FoundMatch(4);
        // The first friendly skips the pot and goes straight to the match after two seconds.
        if (Match.Kind == MatchType.eFirstTraineeMatchOutdoor) this.After(2, ReadyForGamePlay);
        else this.After(Match.IsOnKnownGround ? 0.8f : 1.1f, MoveCoin);
    }

    /// <summary>Both fees run into the pot; then the match is on.</summary>
    private void MoveCoin()
    {
        // Read once, so that pot and prices count with the same number through the whole tween.
        var fee = totalEntryFee;
        potHolder.SetActive(fee > 0);
        potHolder.Scale = 0;
        potHolder.ScaleTo(1, 0.3f).With(Eases.BackOut);
        foreach (var price in new[] { myPrice, opponentPrice }) price.SetActive(fee > 0);
        if (fee > 0)
        {
            SoundManager.Instance.PlaySFXSound(UIInteractionSounds.CurrencyAddOnTophud);
            foreach (var (coins, side) in new[] { (myFee, myCard), (opponentFee, opponentCard) })
                coins.Play(new Vector3(side.Middle, 0), new Vector3(potHolder.Middle, 0), 0.6f, null);
        }
        var isQuick = Match.IsOnKnownGround;
        // Runs without a fee too, with pot and prices hidden, because the step to ReadyForGamePlay
        // hangs on its end. With the pause after it this takes 1.1 seconds on known ground and 2
        // elsewhere.
        this.Tween(isQuick ? QuickCoins : coinAnimTime, t =>
        {
            // With a fee of 100, halfway the pot shows 100 and each side still has 50; at the end
            // it is 200 and 0.
            pot.Text = $"{{coin}} {Numbers.Grouped((long)(fee * 2 * t))}";
            myPrice.Text = opponentPrice.Text = $"{{coin}} {Numbers.Grouped(fee - (long)(fee * t))}";
        }).Then(() => this.After(isQuick ? 0.2f : 0.5f, ReadyForGamePlay));
    }

    private static void ReadyForGamePlay()
    {
        if (totalEntryFee > 0) AnalyticsDetail.EntryFee(totalEntryFee);
        // A match without an id gets one of its own, and this has to stand before Ready is
        // dispatched.
        if (UserSession.Instance.Seat.CurrentMatchId == "") UserSession.Instance.Seat.CurrentBotMatchId = $"bot_match_{ExtraUtils.GetUniqueNumber()}";
        NetworkService.Instance.SendMsgForGetLatency(NetworkService.LatencyType.MatchStart);
        Signals.Get<MatchMakingWindowSignals>().Dispatch(MatchMakingWindowSignals.Ready);
    }

    /// <summary>
    /// Called when the scene has loaded. Camera, sparks and captain hang under the stage's objects,
    /// and feel stays null until this has run, which is why Welcome checks it.
    /// </summary>
    private void EnterStage()
    {
        var stage = EnvironmentManager.Find(SceneName)!;
        var camera = new SceneObject("Stage camera", stage.Object) { Tag = "MainCamera" }.Add<Camera>();
        stage.Aim(camera, "camera");
        feel = new SceneObject("Feel", stage.Object).Add<MatchmakingFeelManager>();
        mine = Stand(stage, "mine", TeamDataHolder.OfPlayer().CaptainBeside(), false, AnimIdForBowlerAndFielder.HomeLobby_FoldHands);
    }

    private static Character? Stand(EnvironmentManager stage, string spot, CharacterSharedData? captain, bool isForOpponent, AnimIdForBowlerAndFielder pose)
    {
        // No captain, no figure: the callers keep null and need no check of their own.
        if (captain == null) return null;
        var legend = new SceneObject(spot + " captain", stage.Spot(spot)).Add<Character>();
        legend.InitCharacter(Legends.Get(captain.mCharacterId), CharacterRole.Himself, isForOpponent, captain.currentCostumes);
        legend.LayBatAside();
        legend.PlayDirectAnimation(pose);
        return legend;
    }

    private void ShowOpponent()
    {
        if (UserSession.Instance.OpponentUser is { } rival) opponentCard.Show(rival);
        opponentCard.ComeFrom(700, 0);
    }

    /// <summary>Where one plays, and how long.</summary>
    private void InitTourRelatedData()
    {
        var (tours, shownFrom) = (DataContainer.Instance.toursData, RemoteConfigService.Instance.RemoteConfigData.matchMakingInfoText);
        // A friendly is part of no tour, though it is played on the first one's ground.
        var isFriendly = Match.Kind == MatchType.eFirstTraineeMatchOutdoor;
        tourLogo.SetActive(!isFriendly);
        tourLogo.Pin = TourSign.Of(tours.currentTourIndex);
        // All that there is to win here has been won.
        masteryMark.SetActive(tours.CurrentTour is { maxTrophy: > 0 } tour && tour.UserTrophy == tour.maxTrophy);
        tourName.Text = isFriendly ? "A FRIENDLY" : tours.CurrentTour == null ? "PRACTICE" : $"TOUR {tours.currentTourIndex + 1}";
        matchRules.Text = $"{AppConfig.OverLimit} OVERS   {AppConfig.MaxWickets} WICKETS";
        // The last tour index that shows the rules: 2 shows them on the first three tours, and -1
        // on none.
        matchRules.SetActive(shownFrom != -1 && shownFrom >= tours.currentTourIndex);
        // Without the logo the words move to the left edge.
        var left = isFriendly ? 32 : 132;
        tourName.Place = matchRules.ActiveSelf ? Place.TopLeft(left, 18) : Place.Left(left);
        matchRules.Place = Place.BottomLeft(left, 22);
        // With rules the plate is 132 + 258 = 390 wide, as it was built; without them it fits the
        // name plus 28. The name's text must be set before its size is asked.
        tourPlate.Place = Place.TopLeft(Theme.Current.Canvas.Side, 40, left + (matchRules.ActiveSelf ? 258 : 28 + tourName.DesiredSize.X), 124);
    }

    private async Task InitOpponentProfileRelatedData(TeamDataHolder team)
    {
        var captain = team.CaptainBeside(TeamDataHolder.OfPlayer().characterSharedDataList.Take(1));
        // The look has to be loaded before Stand dresses the figure.
        if (captain != null) await OnDemandResourceManager.Instance.Need(CharacterLook.ContentOf(Legends.Get(captain.mCharacterId)));
        // Window and scene may both have gone during the wait, and a captain stood up then would
        // have no stage.
        if (IsVisible && EnvironmentManager.Find(SceneName) is { } stage)
            theirs = Stand(stage, "theirs", captain, true, AnimIdForBowlerAndFielder.HomeLobby_HandsOnHip);
    }

    private void LeaveStage()
    {
        InternetChecker.UnRegisterEvent(OnInternetStatusChange);
        mine.OrNull()?.Object.Destroy();
        theirs.OrNull()?.Object.Destroy();
        // Clearing mine is what lets the next opening start afresh instead of returning early.
        mine = theirs = null;
        SceneManagement.Instance?.UnloadScene(SceneName);
    }

    /// <summary>All tips come once before one comes again.</summary>
    private void ShowTip()
    {
        var all = LoadingScreenData.Current;
        // Refilled only when empty. The last tip of one round can therefore be the first of the
        // next.
        if (tips.Count == 0) tips.AddRange(totalEntryFee > 0 ? [.. all.MatchMakingTips, .. all.StakeTips] : all.MatchMakingTips);
        var drawn = Game.Current.Chance.Int(tips.Count);
        tip.Text = tips[drawn];
        tips.RemoveAt(drawn);
    }
}
