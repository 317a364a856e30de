using Quorvale.Engine;

namespace Quorvale;

/// <summary>The interface of a running match: its hooks into the ball, the decision timer and the transition between two balls.</summary>
public class GamePlayUIController : Component, IPlayedWithKeys
{
    private Canvas? abilitySheet;
    private CutFade cut = null!;
    private BatsmanExitController? exit;
    private MenuKeys keys = null!;
    private Canvas? wayOut;
    private RivalEffectLine? rivalTold;
    private (int, int, int, int) builtFor;

    public PhysicsSceneManager sceneManager { get; set; } = null!;

    /// <summary>Everything that lies over the match.</summary>
    public Canvas Sheet { get; private set; } = null!;

    public InGameFeedBackPanel inGameFeedBackPanel { get; private set; } = null!;
    public HudDisplayScript hudDisplayScore { get; private set; } = null!;
    public MinimapController mMinimapController { get; private set; } = null!;
    public StatUIManager statUIManager { get; private set; } = null!;

    /// <summary>Tells while there is time whether a run is safe.</summary>
    public RunWatch Runs { get; private set; } = null!;

    public DecisionClock Clock { get; private set; } = null!;
    public FlyingRuns FlyingRuns { get; private set; } = null!;
    public WhoPlays WhoPlays { get; private set; } = null!;
    public EmojiTalk Talk { get; private set; } = null!;
    public NewKeys NewKeys { get; private set; } = null!;
    public BallInfo LongestSix { get; private set; } = null!;
    public Advice Advice { get; private set; } = null!;

    /// <summary>The controls of the side that the player has in this innings.</summary>
    public IControllerPlayerType? playerControllerType { get; private set; }

    /// <summary>Shows where the striker aims.</summary>
    public void ShowAim(float angle) => mMinimapController.RotateMinimapStriker(angle);

    public BattingController? BattingController => (playerControllerType as BattingController).OrNull();
    public BowlingController? BowlingController => (playerControllerType as BowlingController).OrNull();

    protected override void OnCreated()
    {
        Sheet = new Canvas("Match", parent: Object);
        var below = new Canvas("Cut", order: -10, parent: Object);
        _ = new Suspense(below, sceneManager);
        cut = new CutFade(below);
        hudDisplayScore = Sheet.Add<HudDisplayScript>(hud => hud.sceneManager = sceneManager);
        mMinimapController = Sheet.Add<MinimapController>(map => map.sceneManager = sceneManager);
        inGameFeedBackPanel = new InGameFeedBackPanel(Sheet, new FreeView(sceneManager))
        {
            HasBanner = hudDisplayScore.IsBannerAt, TakenInCorner = () => TakenInCorner, IsPaused = () => Time.Delta == 0 && !sceneManager.IsTutorial,
            IsPitchInUse = () => sceneManager.IsBowling && !sceneManager.IsTutorial
                && sceneManager.mCurrentGamePlayState is >= GamePlayState.eBowlingControlSelection and < GamePlayState.eBowlerThrowBall,
            IsCornerInUse = () => IsCornerInUse,
        };
        Sheet.Add<CommentaryLine>(line => line.IsOnlyHeard = () => Sheet.Opacity == 0 || IsRivalTold || inGameFeedBackPanel.IsActive
            || sceneManager.mCurrentGamePlayState is >= GamePlayState.eBowlingControlSelection and <= GamePlayState.eFielderThrowBall);
        Sheet.Add<ClearsForBall>(view => view.Match = sceneManager);
        Runs = Sheet.Add<RunWatch>(watch => watch.sceneManager = sceneManager);
        (NewKeys, LongestSix, Advice) = (new(sceneManager), new(sceneManager), new(sceneManager));
        statUIManager = new StatUIManager(Sheet);
        (Clock, FlyingRuns, WhoPlays, Talk) = (new(this), new(this), new(this), new(this));
        sceneManager.HudDisplayUpdate = hudDisplayScore;
        InGameEmoji.Current?.ActivateInGameEmoji(false);
        // One may leave a match as one leaves a screen.
        Overlays.Get<EscapeKey>(Overlays.Keys);
        keys = Overlays.Get<MenuKeys>(Overlays.Keys);
        keys.Play = this;
    }

    protected override void OnUpdate() => Clock.Go();

    protected override void OnDestroyed()
    {
        if (ReferenceEquals(keys.Play, this)) keys.Play = null;
    }

    /// <summary>Against another player time runs on while somebody is asked something, or sets his field: his keys are there for that all the same.</summary>
    bool IPlayedWithKeys.TakesKeys => !statUIManager.IsOpen && sceneManager.mCurrentGamePlayState != GamePlayState.eNone && Time.Scale > 0
        && sceneManager is { IsAsked: false, IsFieldBeingSet: false };

    Key[] IPlayedWithKeys.OnPad(PadButton button) => sceneManager.IsBatting ? PadKeys.WithBat(button) : PadKeys.WithBall(button);

    /// <summary>Hides all of it from eyes and fingers. Its clocks and banners go on.</summary>
    public void SetActiveUICanvas(bool shown) => (Sheet.Opacity, Sheet.TakesInput) = shown && !IsOnlyWatched ? (1, true) : (0, false);

    /// <summary>The field belongs to a legend for a moment. One may leave the match all the same.</summary>
    public void LeaveFieldTo(bool film)
    {
        SetActiveUICanvas(!film);
        wayOut?.Destroy();
        wayOut = null;
        if (!film || IsOnlyWatched) return;
        wayOut = new Canvas("Way out", parent: Object);
        hudDisplayScore.WayOut.AddTo(wayOut);
    }

    /// <summary>How clearly the keys in the corner stand there: from the bowler's first step until the ball is dead nobody needs them.</summary>
    public float SeenBesideBall => sceneManager.mCurrentGamePlayState is > GamePlayState.eBowlingControlSelection and < GamePlayState.eDroneUmpireState ? 0.3f : 1;

    /// <summary>Nobody plays this match: there is nothing to press, and no score to be told.</summary>
    public bool IsOnlyWatched
    {
        get;
        set
        {
            field = value;
            SetActiveUICanvas(true);
        }
    }

    /// <summary>Names the ability over the film in which a legend shows it.</summary>
    public void ShowAbility(CharacterFixedData legend, AbilityType ability)
    {
        HideAbility();
        if (legend.abilityName.Length == 0) return;
        abilitySheet = new Canvas("Ability", parent: Object);
        _ = new LegendPlate(abilitySheet, ability.ToString(), legend.mCharacterName, legend.abilityName, legend.abilityDescription)
        {
            Role = PlayerCardInfo.RoleOf(legend.characterRarity),
        };
    }

    public void HideAbility()
    {
        abilitySheet?.Destroy();
        abilitySheet = null;
    }

    /// <summary>The other side has brought something against the player: he reads whose it is, what it does, and for how long.</summary>
    public void TellRivalEffects(string term, string answer, params IReadOnlyList<RivalEffect> effects)
    {
        rivalTold.OrNull()?.Destroy();
        if (effects.Count == 0) return;
        (Sheet.FindBelow(EventModeTopScorerGamePlayController.Table) as Widget)?.SetActive(false);
        rivalTold = new RivalEffectLine(Sheet, term, answer, effects, hudDisplayScore.AbilityUpdateInHud);
        hudDisplayScore.AbilityUpdateInHud();
    }

    /// <summary>Who bowls has his speed there.</summary>
    private bool IsCornerInUse => sceneManager.IsBowling && !sceneManager.IsTutorial && sceneManager.mCurrentGamePlayState < GamePlayState.eBowlerThrowBall
        && OlderWays.Bowling[OlderWays.BowlingChoice].UsesLeftCorner;

    private float TakenInCorner
    {
        get
        {
            const float stick = 300, turn = 126, runners = 156;
            var state = sceneManager.mCurrentGamePlayState;
            if (sceneManager.IsBowling) return state < GamePlayState.eBowlerRunnerUp ? turn : 0;
            if (Sheet.FindBelow(SwitchCam.Picture) is Widget { IsActive: true }) return runners;
            if (!Sticks.AreInHand || state > GamePlayState.eBowlerThrowBall) return 0;
            // Over his stick he may be offered his ability: then he reads above both.
            return IsAbilityOffered ? AbilityOffer.UpperEdge - InGameFeedBackPanel.OnReadings : stick;
        }
    }

    private bool IsAbilityOffered => playerControllerType?.GetMySceneObject()?.FindBelow(AbilityOffer.Named) is Widget { IsActive: true };

    /// <summary>He still reads what they have brought.</summary>
    public bool IsRivalTold => rivalTold.OrNull() != null;

    /// <summary>One thing speaks at a time: what matters less waits until this has been read.</summary>
    public bool IsSomethingSaid => IsRivalTold || inGameFeedBackPanel.IsActive || VanishTextPopUp.Instance.IsSaying;

    /// <summary>Tells a newcomer what this kind of player does best.</summary>
    public LegendPlate ShowClassIntroductionUI(CharacterFixedData legend) =>
        new(Sheet, "face_" + legend.mCharacterId, legend.mCharacterName, legend.class_, legend.ClassShortDescription) { IsAside = true };

    public void TakeIntoHud(LegendPlate introduced) => introduced.ClassImageAnimation(hudDisplayScore.OwnPlayer);

    /// <summary>The innings of a batter who is out, while he leaves.</summary>
    public void ShowBatsmanExit(Dismissal innings)
    {
        HideBatsmanExitScreen();
        exit = new BatsmanExitController(Sheet, innings);
    }

    public void HideBatsmanExitScreen()
    {
        exit?.Destroy();
        exit = null;
    }

    /// <summary>How he bats, and with which hand, and how he bowls: the controls are built for it.</summary>
    private static (int, int, int, int) WayOfPlaying =>
        (SettingData.Instance.controlSceme, SettingData.Instance.invertControl, OlderWays.BattingChoice, OlderWays.BowlingChoice);

    /// <summary>The player has been in the settings. Once the bowler runs, the controls stay as they are until the next ball.</summary>
    public void FollowSettings()
    {
        if (playerControllerType == null || builtFor == WayOfPlaying || sceneManager.mCurrentGamePlayState > GamePlayState.eBowlingControlSelection) return;
        SetControllerType(BattingController != null ? PlayerState.eBattingTeam : PlayerState.eBowlingTeam, sceneManager.Fixture.currentControllerOption);
        for (var state = GamePlayState.eBallLoopInitiate; state <= sceneManager.mCurrentGamePlayState; state++)
            playerControllerType!.UpdateAfterGamePlayStateChange(state);
    }

    /// <summary>Makes the controls of the player's side.</summary>
    public void SetControllerType(PlayerState side, ControllerOption option)
    {
        DropControls();
        builtFor = WayOfPlaying;
        // Controls that nobody holds would still hand their own ball over.
        if (side == PlayerState.eNone || IsOnlyWatched) return;
        var holder = new Widget(Sheet, side == PlayerState.eBattingTeam ? nameof(BattingController) : nameof(BowlingController))
        {
            Place = Place.Fill(), SiblingIndex = 0,
        };
        playerControllerType = side == PlayerState.eBattingTeam ? holder.Add<BattingController>() : holder.Add<BowlingController>();
        playerControllerType.InitController(this);
        playerControllerType.SetControllerOptionType(option);
    }

    private void BeginInnings() =>
        TransitionScreenGameplay.PlayTransitionWithPause(Object, new BatBallInfo(sceneManager).GetCurrentBall, sceneManager.Innings.mCurrentPlayerState);

    public void UpdateBeforeGameStateChange(GameState left)
    {
        if (left != GameState.eGamePlayRunning) return;
        playerControllerType?.UpdateBeforeGameStateChange(left);
        DropControls();
    }

    public void UpdateAfterGameStateChange(GameState entered)
    {
        if (entered == GameState.eGamePlayRunning)
        {
            SetControllerType(sceneManager.Innings.mCurrentPlayerState, sceneManager.Fixture.currentControllerOption);
            if (sceneManager.Innings.ballCounter == 0 && !IsOnlyWatched) BeginInnings();
        }
        VanishTextPopUp.Instance.HideAllPopUp();
        if (entered == GameState.eFirstInningOver)
        {
            mMinimapController.InitMinimapController();
            Talk.Pause();
        }
        if (entered == GameState.eMatchFinish)
        {
            statUIManager.HideAllUI();
            Clock.StopTimerForScreen();
        }
        playerControllerType?.UpdateAfterGameStateChange(entered);
    }

    public void UpdateBeforeGamePlayStateChange(GamePlayState left)
    {
        if (left == GamePlayState.eBowlingControlSelection) Clock.Stop();
        playerControllerType?.UpdateBeforeGamePlayStateChange(left);
    }

    public void UpdateAfterGamePlayStateChange(GamePlayState entered, bool isShortTransition)
    {
        if (entered == GamePlayState.eBallLoopInitiate) FollowSettings();
        hudDisplayScore.LeaveViewToBall(entered > GamePlayState.eBowlingControlSelection);
        playerControllerType?.UpdateAfterGamePlayStateChange(entered);
        mMinimapController.UpdateAfterGamePlayStateChange(entered);
        Clock.UpdateAfterGamePlayStateChange(entered);
        Advice.On(entered);
        Talk.UpdateAfterGamePlayStateChange(entered);
        // His key has slid in by then.
        if (entered == sceneManager.AbilityUse.OfferedIn && sceneManager.AbilityUse.CheckForBattingAbilityShow())
            this.After(0.6f, hudDisplayScore.AbilityEffect);
        switch (entered)
        {
            case GamePlayState.eBallLoopInitiate: BeginBall(); break;
            // A legend has shown off since it was said, and the ball begins anew.
            case GamePlayState.eBowlingControlSelection when sceneManager.Ball is { IsFreeHit: true } ball && (ball.IsBattingAbilityShown || ball.IsBowlingAbilityShown):
                AnnounceFreeHit();
                break;
            case GamePlayState.eDroneUmpireState or GamePlayState.eRelaxState: hudDisplayScore.WayOut.GoOnWithOthers(); break;
            case GamePlayState.eBallInField: ShowTopHud(true, sceneManager.Announcer.AnnounceExtra); break;
            case GamePlayState.eIntroductionStateConsumable when sceneManager.mConsumableManager.IsConsumableWasTriggered():
                new ConsumableUIManagerInGame(Sheet, sceneManager);
                break;
            case GamePlayState.eBowlerRunnerUp:
                hudDisplayScore.ShowPitchInfoHud(false);
                // All eyes are on the bowler.
                hudDisplayScore.HideRunBallEquation();
                if (!sceneManager.IsTutorial)
                {
                    inGameFeedBackPanel.LeaveOnceRead();
                    rivalTold.OrNull()?.GiveWayToBowler();
                }
                break;
            case GamePlayState.eBowlerThrowBall:
                if (sceneManager is { IsBatting: true, IsTutorial: false }) inGameFeedBackPanel.LeaveOnceRead();
                break;
            case GamePlayState.eSpecialShotExecution: new SpecialShotPanel(Sheet, sceneManager); break;
            case GamePlayState.eTransiction:
                var seconds = isShortTransition ? 0.6f : 1.2f;
                cut.CloseIn(seconds);
                this.After(seconds, sceneManager.EndOfBall.OnTransictionOver);
                break;
        }
        if (entered != GamePlayState.eTransiction) cut.Open();
    }

    private void BeginBall()
    {
        // What was said of the last ball.
        if (!sceneManager.IsTutorial) VanishTextPopUp.Instance.HideAllPopUp();
        // A banner that ended later would take the board away with it.
        hudDisplayScore.ResetHud();
        ShowTopHud(true, null);
        inGameFeedBackPanel.GoHome(isAimedThere: sceneManager.IsBowling && !IsCornerInUse);
        hudDisplayScore.ShowHudDefault();
        if (sceneManager.Ball.IsFreeHit) AnnounceFreeHit();
        else if (hudDisplayScore.IsEvent && sceneManager.Innings.ballCounter == 0 && sceneManager.scoreboard.currentBowlingTeam.extras == 0)
            hudDisplayScore.UpdateScoreAnimation(ScoreAnimationType.TopScorerLogo,
                text: EventAPIFetch.NameOf(EventAPIFetch.Instance.CurrentEvent), delay: 0.5f);
        ExplainPower();
    }

    /// <summary>Once, and only to somebody who needs it.</summary>
    private void ExplainPower()
    {
        const string told = "PowerExplained";
        if (!sceneManager.IsBatting || !sceneManager.Innings.BattingHelp.IsTimeForPower || Preferences.GetInt(told) != 0
            || Game.First<UIController>() is not { } windows)
            return;
        Preferences.Set(told, 1);
        sceneManager.UpdateGameTime(0);
        windows.ShowCrosshairPowerAssistPopup(() => sceneManager.UpdateGameTime(1));
    }

    private void AnnounceFreeHit()
    {
        hudDisplayScore.UpdateScoreAnimation(ScoreAnimationType.FreeHit);
        if (sceneManager.IsBatting) HapticsController.CallOneShotHaptics(HapticsEvent.BattingFreeHit);
    }

    /// <summary>Slides the score strip in or out, then calls back.</summary>
    public void ShowTopHud(bool show, Action? cb, bool immediateOff = false)
    {
        // Whatever there was to say about the ball is said when the film begins.
        if (!show && inGameFeedBackPanel.IsActive) inGameFeedBackPanel.FeedBackCOmplete();
        Talk.Place(hasBoard: show);
        hudDisplayScore.ShowHud(show, cb, immediateOff);
    }

    /// <summary>The strip and what was read of the last ball go: something else is to be read.</summary>
    public void MakeRoom()
    {
        hudDisplayScore.ResetHud();
        ShowTopHud(false, null);
        hudDisplayScore.ForgetDelivery();
    }

    /// <summary>The player has batted enough for a lesson: now he bowls.</summary>
    public void OnClickSingleBowlingBtn() => sceneManager.SetCurrentGameState(GameState.eFirstInningOver);

    private void DropControls()
    {
        playerControllerType?.GetMySceneObject()?.Destroy();
        playerControllerType = null;
    }
}
