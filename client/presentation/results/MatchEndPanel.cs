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
    private double lobbyAt, lastCounted;
    private TimerPlate? clock, clockOnCard;

    private static UserSession Me => UserSession.Instance;
    private static bool isCustomRoom => Game.Current.Find<MatchFlow>() is { IsCustomMatch: true };
    private static TourData? Tour => DataContainer.Instance.toursData.CurrentTour;

    public MatchEndPanel(SceneObject? parent) : base(parent, "match end") => Place = Place.Fill();

    public void Init(FinalScore result)
    {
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
        _ = Me.Gear.RemoveGearFromInventoryAutoMatchEnd(() => TellOfWornGear(played));
    }

    private static void TellOfWornGear(IEnumerable<string> played)
    {
        foreach (var id in played)
            if (Me.Gear.GetTeamGear(id) == null
                && DataContainer.Instance.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(id) is { ExpireTimeType: not "N" } gone)
                GenericToastMsg.Instance.ShowToast(ToastIcon.None, $"{gone.DisplayName.ToUpperInvariant()} HAS RUN OUT");
    }

    /// <summary>His victory has brought no kit: there was no room for one.</summary>
    private static bool LacksSlot(FinalScore result) => result.Won && Me is { Earnings: { mChestIdInCaseOfWin: "", IsRefused: false }, Kits.CheckForChestSlotFull: true };

    /// <summary>What a victory is good for all the same.</summary>
    private static string? KitThatComesSooner => Me.Earnings.KitSooner <= 0 ? null
        : Me.Kits.HasReadyKit ? "ONE OF YOUR KITS IS READY: MAKE ROOM!"
        : $"YOUR NEXT KIT OPENS {Numbers.Counted(Math.Max(1, (int)(Me.Earnings.KitSooner / 60)), "MINUTE")} SOONER";

    private void CountDown()
    {
        if (lobbyAt == 0) lobbyAt = Time.RealNow + AppConfig.RematchSeconds;
        // Whoever has looked at something else meanwhile has his time all the same.
        if (Time.RealNow - lastCounted > 1 && lastCounted > 0) lobbyAt += Time.RealNow - lastCounted;
        lastCounted = Time.RealNow;
        var left = lobbyAt - Time.RealNow;
        clock!.Text = $"LOBBY IN {Math.Max(0, Math.Round(left)):00}";
        if (clockOnCard.OrNull() is { } seen) seen.Text = clock.Text;
        if (left <= 0 && GameFlowManager.Instance.GetCurrentGameFlowState is GameFlowState.eMatchResultState or GameFlowState.eMatchSummaryState)
            OnClickLobbyBtn();
    }

    private sealed class WayHome : Component
    {
        public MatchEndPanel Panel { get; set; } = null!;
        protected override void OnUpdate() => Panel.CountDown();
    }

    /// <summary>Whoever reads the scorecard sees how long he may.</summary>
    public void CountOn(MatchSummaryPanel card)
    {
        if (Get<WayHome>() != null) clockOnCard = new TimerPlate(card, clock!.Text) { Place = Place.TopRight(Theme.Current.Canvas.Side, 40) };
    }

    /// <summary>Its buttons work again.</summary>
    public void StayHere() => isLeaving = false;

    private void ShowGains(FinalScore result)
    {
        var deeds = Deed.Of(Game.Service<Scoreboard>().myTeamStats).ToList();
        if (!isCustomRoom && Tour != null && Game.Current.Find<MatchFlow>() is not { IsForNothing: true })
        {
            Count("cup", result.TrophiesBefore, Me.Trophy);
            // He has paid to play: what he wins is the whole prize that was promised. What comes back was not lost.
            if (!IsFeeBack(result)) Count("coin", result.CoinsBefore - (result.Won && Me.Coins > result.CoinsBefore ? Tour.fee : 0), Me.Coins);
            if (KitNews(result) is { } kit) Tell(kit);
            if (LacksSlot(result)) AnalyticsDetail.WarningPopupEvent("4", "Already have 4 Chests");
            // What a match has brought is followed by the one who did most for it.
            deeds.Sort(static (one, other) => other.Worth.CompareTo(one.Worth));
        }
        // Where nothing is to be won, a match has heroes all the same.
        foreach (var deed in deeds.Take(Most - gains.Children.Count)) Tell(deed);
        if (gains.Children.Count == 0) Tell(new("like", "GOOD\nGAME"));
        Fit(gains, OurWidth, 118);
        for (var i = 0; i < gains.Children.Count; i++)
        {
            var tile = (Widget)gains.Children[i];
            tile.Scale = 0;
            tile.ScaleTo(1, 0.3f).With(Eases.BackOut).After(SecondsToGains + i * 0.15f);
        }

        void Tell(Deed deed) => _ = new GainTile(gains, deed.Pin, deed.Words);

        void Count(string pin, int before, int now)
        {
            var tile = new GainTile(gains, pin, Numbers.Grouped(before), Change(now - before));
            if (now == before) return;
            tile.Tween(SecondsToCount, share => tile.Amount = Numbers.Grouped(before + (int)((now - before) * share))).After(SecondsToGains + 0.5f);
            if (pin == "coin") SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.CurrencyAddOnTophud, delay: SecondsToGains + 0.5f);
        }
    }

    /// <summary>Until his first victory in this tour.</summary>
    private static bool IsFeeBack(FinalScore result) => !result.Won && Tour is { tourFirstWinState: TourData.TourFirstWinState.Match_Loss };

    /// <summary>What the match means for his kits, or for the fee that he has lost.</summary>
    private static Deed? KitNews(FinalScore result)
    {
        if (Me.Earnings.mChestIdInCaseOfWin != "" && DataContainer.Instance.chestHolder.GetChest(Me.Earnings.mChestIdInCaseOfWin) is { } kit)
            return new(KitHolder.PinOf(kit), "WINNING\nKIT");
        if (IsFeeBack(result)) return new("shield", $"{Numbers.Grouped(LostFee.Of(Tour!))} COINS\nCOME BACK");
        return LacksSlot(result) ? new("bag", "KIT SLOT\nFULL!") : null;
    }

    /// <summary>Tiles fill the pad, however many there are.</summary>
    private static void Fit(Row row, float width, float height)
    {
        var wide = (width - 64 - Between * (row.Children.Count - 1)) / row.Children.Count;
        foreach (var tile in row.Children.Cast<Widget>()) tile.Size = new(wide, height);
    }

    /// <summary>They have had their heroes, too.</summary>
    private void ShowTheirDeeds(Scoreboard book)
    {
        Deed[] deeds = [.. Deed.Of(book.oppnTeamStats).Take(2)];
        if (deeds.Length == 0) return;
        var row = new Row(new Panel(this) { Place = In(east, Place.Top(Pads, TheirWidth, 172)) }) { Place = Place.Top(58), Gap = Between };
        foreach (var deed in deeds) _ = new GainTile(row, deed.Pin, deed.Words);
        Fit(row, TheirWidth, 88);
    }

    /// <summary>What the match has taken from them or brought them, and a way to meet them again.</summary>
    private void ShowTheirGains(FinalScore result)
    {
        // Nobody loses more than he has.
        var change = Tour == null || Game.Current.Find<MatchFlow>() is { IsForNothing: true } ? 0
            // A draw is the same for both.
            : IsDraw ? Me.Trophy - result.TrophiesBefore
            : result.Won
            ? -Math.Min(Tour.loseTrophy, Me.OpponentUser?.CloudData?.Trophy ?? Tour.loseTrophy) : Tour.winTrophy;
        // Below the place where it was played.
        if (change != 0)
            _ = new DeltaMark(this, $"{(change > 0 ? "+" : "")}{change} {{cup}}", change > 0) { Place = In(east, Place.Top(Plates + 24, 112, 48, 310)) };
        if (Me.OpponentUser is not { Vid.Length: > 0 } rival || Friendship.IsKnown(rival.Id)) return;
        KeyButton ask = null!;
        ask = new KeyButton(this, "friends", () => _ = OnClickAddFriend(), Role.Secondary)
        {
            Name = "add friend", Place = In(east, Place.Top(Plates + 6, x: -300)),
        };

        async Task OnClickAddFriend()
        {
            ask.SetActive(false);
            var isAsked = await Friendship.Ask(rival.Vid, "FRIEND REQUEST SENT");
            // Where the line failed, he may try again.
            if (!isAsked && !IsDestroyed) ask.SetActive(true);
        }
    }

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
        if (isLeaving || !next!.IsEnabled) return;
        if (DataContainer.Instance.toursData.Owing is { } owing)
        {
            var before = Me.Coins;
            next.IsEnabled = false;
            if (await LostFee.GiveBack(owing, complain: null))
                GenericToastMsg.Instance.ShowToast(ToastIcon.Gift, $"{Me.Coins - before} COINS ARE BACK");
            if (IsDestroyed) return;
            next.IsEnabled = true;
        }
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

    private static string Change(int by) => by == 0 ? "" : by > 0 ? $"+{Numbers.Grouped(by)}" : $"-{Numbers.Grouped(-by)}";
    private static string Overs(int balls) => $"{OverCount.Short(balls)} {(balls == Judge.BallsOfOver ? "OVER" : "OVERS")}";
}
