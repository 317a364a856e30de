/*
 * Shows how a match ended and governs how the player leaves it, to the lobby or on to the next
 * match. Init builds the panel, fills both plates and, outside custom rooms and after the first
 * match, adds WayHome, whose updates drive CountDown until the lobby is due. The way on runs from
 * OnClickNextMatch, which may ask first, through PlayNext, which settles owed coins and the fee,
 * to GoOn. Both ways out share isLeaving, so the first one taken shuts the other until StayHere
 * opens them again.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Who won, by how much, and what it brought.</summary>
public sealed partial class MatchEndPanel : Widget
{
    /// <summary>The result comes first.</summary>
    private const float SecondsToMissions = 2.5f;

    /// <summary>Tiles of what a match brought.</summary>
    private const int Most = 3;

    private const float SecondsToGains = 0.6f, SecondsToCount = 0.9f, SecondsToKeys = 0.9f;

    private bool isLeaving;
    /// <summary>
    /// Both hold seconds of Time.RealNow; zero means that CountDown has not run yet.
    /// </summary>
    private double lobbyAt, lastCounted;
    private TimerPlate? clock, clockOnCard;

    private static UserSession Me => UserSession.Instance;
    private static bool isCustomRoom => Game.Current.Find<MatchFlow>() is { IsCustomMatch: true };
    private static TourData? Tour => DataContainer.Instance.toursData.CurrentTour;

    public MatchEndPanel(SceneObject? parent) : base(parent, "match end") => Place = Place.Fill();

    public void Init(FinalScore result)
    {
        // Has to come first: the plates and the headline are used right below.
        Build(result);
        ours.ShowMe();
        theirs.ShowOpponent();
        (ours.Score, ours.Overs) = ($"{result.OurRuns}/{result.OurWickets}", Overs(result.OurBalls));
        (theirs.Score, theirs.Overs) = ($"{result.TheirRuns}/{result.TheirWickets}", Overs(result.TheirBalls));
        headline.Jump();
        ours.ComeFrom(-1100, 0);
        theirs.ComeFrom(900, 0);
        ShowGains(result);
        ShowTheirGains(result);
        if (result.Won) SoundManager.Instance.PlaySFXSound(SoundLibary.GamePlayPhysicsSounds.FireWorksWinScreen, delay: 0.4f);
        if (result.Won) HapticsController.CallOneShotHaptics(HapticsEvent.TossVictory);
        NetworkService.Instance.SendMsgForGetLatency(NetworkService.LatencyType.MatchEnd);
        AnalyticsDetail.SendAnalyticsEventsMatchInfo(result);
        // Whoever has gone for a cup of tea finds himself in the lobby. After his first match nobody is hurried.
        if (!isCustomRoom && Me.MatchPlayed > 1) Add<WayHome>(home => home.Panel = this);
        // In a scene there is nobody to ask.
        if (ApiService.Session == null) return;
        this.After(SecondsToMissions, static () => _ = MissionStateManager.Instance.CheckForMissionUpdate());
        // A bat may have run out while it was played with.
        var played = new[] { ModelMeshType.eBat, ModelMeshType.eBall }.Select(static part => Preferences.GetText(OwnGear.GearKey(part))).ToArray();
        // The ids were read into an array before the removal starts, so the callback still knows
        // what was worn in the match.
        _ = Me.Gear.RemoveGearFromInventoryAutoMatchEnd(() => TellOfWornGear(played));
    }

    private static void TellOfWornGear(IEnumerable<string> played)
    {
        // An id is told of only if the player's gear no longer has it, the global inventory still
        // knows it, and its ExpireTimeType is not "N".
        foreach (var id in played)
            if (Me.Gear.GetTeamGear(id) == null
                && DataContainer.Instance.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(id) is { ExpireTimeType: not "N" } gone)
                GenericToastMsg.Instance.ShowToast(ToastIcon.None, $"{gone.DisplayName.ToUpperInvariant()} HAS RUN OUT");
    }

    private void CountDown()
    {
        if (lobbyAt == 0) lobbyAt = Time.RealNow + AppConfig.RematchSeconds;
        // Whoever has looked at something else meanwhile has his time all the same.
        if (Time.RealNow - lastCounted > 1 && lastCounted > 0) lobbyAt += Time.RealNow - lastCounted;
        // Every tick leaves its time here, so a gap of over a second counts as a pause: after 30
        // seconds without a tick lobbyAt moves 30 seconds on, and the time left stays as it was.
        lastCounted = Time.RealNow;
        var left = lobbyAt - Time.RealNow;
        // Rounded, so 00 already stands there for the last half second; the lobby itself waits for
        // zero.
        clock!.Text = $"LOBBY IN {Math.Max(0, Math.Round(left)):00}";
        if (clockOnCard.OrNull() is { } seen) seen.Text = clock.Text;
        // This holds again on each later tick, and isLeaving keeps the lobby from being asked for
        // twice. In any other flow state the clock stays at 00 and nobody is sent away.
        if (left <= 0 && GameFlowManager.Instance.GetCurrentGameFlowState is GameFlowState.eMatchResultState or GameFlowState.eMatchSummaryState)
            OnClickLobbyBtn();
    }

    /// <summary>
    /// Its presence also tells CountOn that this panel has a countdown at all. The clock must exist
    /// by its first update.
    /// </summary>
    private sealed class WayHome : Component
    {
        public MatchEndPanel Panel { get; set; } = null!;
        protected override void OnUpdate() => Panel.CountDown();
    }

    /// <summary>Whoever reads the scorecard sees how long he may.</summary>
    public void CountOn(MatchSummaryPanel card)
    {
        // Starts with the present text, so the card shows the right time before the next tick.
        if (Get<WayHome>() != null) clockOnCard = new TimerPlate(card, clock!.Text) { Place = Place.TopRight(Theme.Current.Canvas.Side, 40) };
    }

    /// <summary>Its buttons work again.</summary>
    public void StayHere() => isLeaving = false;

    /// <summary>From here or from the scorecard: a match is left once.</summary>
    public void OnClickLobbyBtn()
    {
        if (isLeaving) return;
        isLeaving = true;
        NetworkService.Instance.SendMsgForGetLatency(NetworkService.LatencyType.Lobby);
        AnalyticsDetail.SendAnalyticsEventsOnBackToLobby();
        VsWindow.Leave(VsWindowSignals.Lobby);
    }

    private void OnClickNextMatch()
    {
        // Without a tour there is nothing to complete, so that case plays on unasked as well.
        if (Tour is not { IsComplete: true }) _ = PlayNext();
        else if (!isLeaving)
            UIFrame.Instance!.ShowPanel(UIController.UIPanelName.GenericErrorPanel, new GenericErrorProperties(GenericErrorPopupType.MaxTrophyWarning,
                null, isRematch: false, isMaster: true, () => _ = PlayNext(), PlayForTrophies));
    }

    /// <summary>The next match takes place where there are trophies left to win, if he can pay for it.</summary>
    private void PlayForTrophies()
    {
        var tours = DataContainer.Instance.toursData;
        if (!tours.HasUncappedTour) return;
        var next = tours.GetHighestUncappedTour();
        // Here next is a place in ToursDataList, not the button of that name. The fee is checked
        // before currentTourIndex changes, so a refusal leaves the chosen tour alone.
        if (Me.Coins < tours.ToursDataList[next].fee)
        {
            Trouble.Tell("INSUFFICIENT COIN BALANCE");
            return;
        }
        tours.currentTourIndex = next;
        _ = PlayNext();
    }

    private async Task PlayNext()
    {
        // A disabled button means that coins are still on their way back, so a second press must
        // not start another round.
        if (isLeaving || !next!.IsEnabled) return;
        if (DataContainer.Instance.toursData.Owing is { } owing)
        {
            // Kept to name the difference: 500 coins before and 700 after tell of 200.
            var before = Me.Coins;
            next.IsEnabled = false;
            if (await LostFee.GiveBack(owing, complain: null))
                GenericToastMsg.Instance.ShowToast(ToastIcon.Gift, $"{Me.Coins - before} COINS ARE BACK");
            // The panel may have gone during the wait, and its button must not be touched then.
            if (IsDestroyed) return;
            next.IsEnabled = true;
        }
        // Asked only after the refund, so that returned coins count towards the fee.
        if (Tour is { } tour && Me.Coins < tour.fee)
        {
            Trouble.Tell("INSUFFICIENT COIN BALANCE");
            return;
        }
        GoOn();
    }

    private void GoOn(bool toPractice = false)
    {
        if (isLeaving) return;
        isLeaving = true;
        if (toPractice) DataContainer.Instance.toursData.currentTourIndex = -1;
        Signals.Get<TourWindowSignals>().Dispatch();
    }

    /// <summary>
    /// Only exactly one full over is singular; no balls at all give OVERS too.
    /// </summary>
    private static string Overs(int balls) => $"{OverCount.Short(balls)} {(balls == Judge.BallsOfOver ? "OVER" : "OVERS")}";
}
