using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The wheel of prizes. Friends who come bring spins, and so do some missions; the backend draws the prize, the wheel only shows it.</summary>
public sealed class UISpinWheel : AWindowController, IAnswersEscape
{
    private const float UntilPrize = 1.1f, UntilMoneyIsCounted = 1.1f;

    /// <summary>Where the hand points: the button can still be read.</summary>
    private static readonly System.Numerics.Vector2 BesideWord = new(204, 64);

    private PrizeWheel wheel = null!;
    private EmptyNote noAnswer = null!;
    private SpinCaseContainer passing = null!;
    private Widget choices = null!;
    private Label count = null!, legendState = null!;
    private LegendCard legend = null!;
    private Button spin = null!, invite = null!;
    private HandAnimTutorial hand = null!;
    private IReadOnlyList<SpinWheelRewards> spinWheelRewards = [];
    private bool isBusy;
    private int shownSpins;

    private static UserSession Me => UserSession.Instance;

    /// <summary>The legend who can be won here.</summary>
    private CharacterFixedData? special;

    protected override void Build()
    {
        new Room(Root, Role.Violet);
        var page = new Widget(Root, "page") { Place = Place.Centre(0, -46, 1824, 960) };
        // Its rays lie behind the wheel.
        passing = new SpinCaseContainer(page) { Place = Place.TopRight(110, 240, 660, 460) };
        wheel = new PrizeWheel(page) { Place = Place.Left(30, y: -20) };
        wheel.Turned += passing.Stand;
        noAnswer = new EmptyNote(page, "event", "", "TRY AGAIN", () => _ = GenerateItems(), isOnRoom: true) { Place = Place.Left(170, y: -20), Text = "" };
        _ = new Cheer(page, "LUCKY WHEEL", 104) { Place = Place.Top(30, x: 472) };
        choices = new Widget(page, "choices") { Place = Place.Fill() };
        legendState = new Label(choices, "", Style.Label, Colour.Sun) { Place = Place.TopRight(160, 172, 560, 40), Outline = 4 };
        legend = new LegendCard(choices, "",
            () => Doors.Open(UIController.UIWindowName.PlayerInfoWindow, new CardSignal(special!, dontShowUpgradeButton: true)))
        {
            Place = Place.TopRight(324, 220, 232, 356), Name = "wheel legend",
        };
        count = new Label(choices, "", Style.Title, Colour.White) { Place = Place.TopRight(160, 580, 560, 70), Outline = 6, Drop = 5 };
        spin = new Button(choices, "SPIN", () => _ = OnClickSpin(), Role.Primary)
        {
            Place = Place.TopRight(220, 652, 440, 140), Style = Style.Hero, Name = "spin",
        };
        new Label(choices, "INVITE FRIENDS AND DO MISSIONS TO EARN SPINS", Style.Tag, Colour.White)
        {
            Place = Place.BottomRight(140, 122, 600, 34), Outline = 3,
        };
        invite = new Button(choices, "INVITE A FRIEND", static () => _ = Friendship.InviteFriend(), Role.Own)
        {
            Place = Place.BottomRight(240, 14, 400, 104), Name = "invite friend",
        };
        hand = new HandAnimTutorial(Root, 130);
    }

    protected override void OnPropertiesSet()
    {
        // Something that came late has lain over it meanwhile: the prize is still to be seen.
        if (IsVisible && wheel.IsTurning) return;
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        BackToIdle();
        // Whom he has won meanwhile stands back, and the backend may have other prizes.
        _ = GenerateItems();
        // A friend may have come meanwhile, and brought a spin.
        _ = Me.Refresh();
    }

    protected override void OnUpdate()
    {
        if (!IsVisible) return;
        if (shownSpins != Me.SpinCount) ShowCount();
        if (Game.Current.Host.KeysPressed is var keys && (keys.Contains(Key.Space) || keys.Contains(Key.Enter))) wheel.Hurry();
    }

    public void OnEscape() => wheel.Hurry();

    /// <summary>He may turn it again.</summary>
    private void BackToIdle()
    {
        isBusy = false;
        passing.BackToIdle();
        choices.SetActive(true);
        ShowCount();
    }

    private void ShowCount()
    {
        var spins = shownSpins = Me.SpinCount;
        count.Text = $"{Numbers.Counted(spins, "SPIN")} LEFT";
        (spin.Role, spin.IsEnabled, invite.IsEnabled) = (spins > 0 ? Role.Primary : Role.Slate, !isBusy && wheel.Count > 0, !isBusy);
        hand.Show(spins > 0 && spin.IsEnabled ? spin : null, HandAnimTutorial.HandAnimType.Hand_Tap, start: BesideWord);
        legend.SetActive(special != null);
        legendState.SetActive(legend.ActiveSelf);
        if (special == null) return;
        legend.SetData(special, showNew: false);
        // What one can win here is shown in all its colours; how to get it stands above.
        (legend.Locked, legend.Kind) = ("", special.locked ? special.class_.ToUpperInvariant() : "");
        if (special.locked) legend.Needed = 0;
        legendState.Text = special.locked ? "UNLOCK FROM SPIN WHEEL" : "CLAIMED!";
    }

    private async Task GenerateItems()
    {
        noAnswer.Text = "";
        var reply = await NetworkService.ApiService.GetSpinWheelData();
        // Nobody changes the wheel while it turns.
        if (HasTurnedAway || isBusy) return;
        if (reply?.SpinWheel is { SpinWheelRewards1.Count: > 0 } data)
        {
            passing.Show(data.SpinWheelRewards1);
            wheel.Show(spinWheelRewards = data.SpinWheelRewards1);
            special = DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(data.SpinWheelRewards1.FirstOrDefault(static prize =>
                prize.Type == "character")?.Id ?? "");
        }
        else if (wheel.Count == 0) noAnswer.Text = InternetChecker.connected ? "NO ANSWER YET" : "CHECK INTERNET CONNECTION";
        wheel.SetActive(wheel.Count > 0);
        ShowCount();
    }

    private async Task OnClickSpin()
    {
        if (isBusy) return;
        if (Me.SpinCount < 1)
        {
            Trouble.Tell("INVITE FRIENDS TO EARN SPINS");
            return;
        }
        isBusy = true;
        ShowCount();
        var reply = await NetworkService.ApiService.ClaimSpinWheelReward(Trouble.Tell);
        if (reply == null)
        {
            isBusy = false;
            if (!IsDestroyed) ShowCount();
            return;
        }
        // The strip tells nobody what he wins before the wheel stands.
        if (!HasTurnedAway) UIFrame.Instance!.HidePanel(UIController.UIPanelName.HudPanel);
        // It is his from now on, also if he leaves before that.
        var gains = AllRewardGiverAndHandler.Book(reply, RewardPlace.Wheel)!;
        Me.SpinCount = reply.SpinCount;
        var prize = spinWheelRewards.ElementAtOrDefault(reply.Index - 1);
        if (prize != null) AnalyticsDetail.SpinWheelRewards(prize);
        if (HasTurnedAway)
        {
            Message.Publish(new LateGains(gains));
            return;
        }
        if (prize == null)
        {
            // The backend has another wheel by now.
            ShowPrize(gains);
            _ = GenerateItems();
            return;
        }
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.RewardClaim);
        choices.SetActive(false);
        ShowCount();
        passing.Throw();
        wheel.Spin(reply.Index - 1, () => OnCompleteSpinning(Gain.InKit(prize.Type, prize.Id, gains)));
    }

    private void OnCompleteSpinning(IReadOnlyList<Gain> gains)
    {
        passing.Win();
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.ObejctiveCompleteUIFeedBack);
        HapticsController.CallOneShotHaptics(HapticsEvent.TossVictory);
        this.After(UntilPrize, () => ShowPrize(gains));
    }

    /// <summary>Money flies to where it is counted; everything else is looked at.</summary>
    private void ShowPrize(IReadOnlyList<Gain> gains)
    {
        if (!IsVisible)
        {
            isBusy = false;
            Message.Publish(new LateGains(gains));
            return;
        }
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        Showcase.Open(gains, from: passing);
        // After a celebration the window begins anew.
        if (!Showcase.IsOpen) this.After(UntilMoneyIsCounted, BackToIdle);
    }
}
