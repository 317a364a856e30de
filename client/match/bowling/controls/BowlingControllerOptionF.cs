using System.Numerics;
using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

/// <summary>
/// The live bowling controls: drag the mark to where the ball shall pitch, pull the ball on its band for speed and swing, and let go
/// when the needle stands on the turn that you want. Here stands what happens when; each part knows how.
/// </summary>
public sealed class BowlingControllerOptionF : Component, IBowlingControllerOptionType
{
    /// <summary>Below the picture.</summary>
    private const float OutOfSight = -700;

    private FlightLine flight = null!;
    private BowlingControllerInScene preview = null!;
    private Panel hint = null!;
    private SideKey side = null!;
    private BowlingKeys keys = null!;
    private AbilityOffer ability = null!;
    private Wisp handed = null!;
    private bool hasBegun;

    public PhysicsSceneManager Match { get; private set; } = null!;

    /// <summary>Everything but the pitch.</summary>
    public Widget Panel { get; private set; } = null!;

    public MarkerHand Mark { get; private set; } = null!;
    public MarkerAssist Assist { get; private set; } = null!;
    public TurnNeedle Needle { get; private set; } = null!;
    public Sling Sling { get; private set; } = null!;
    public BallVerdict Verdict { get; private set; } = null!;
    public TrickCharge Charge { get; private set; } = null!;
    public HandAnimTutorial Hand { get; private set; } = null!;

    /// <summary>He chooses his ball.</summary>
    public bool IsOpen { get; private set; }

    /// <summary>It is chosen.</summary>
    public bool IsLocked { get; private set; }

    private GamePlayUIController Hud => Match.mGamePlayUIController;
    private Tutorial_BowlingControllerEvents Coach => Match.Lesson.TutorialController.tutorial_BowlingControllerEvents;

    public void InitController(IControllerPlayerType playerType)
    {
        Match = ((BowlingController)playerType).mGamePlayUIController!.sceneManager;
        Build();
        Hide();
        new PupilsBall(this).MeetCoach();
    }

    /// <summary>Whatever is made later lies above the others.</summary>
    private void Build()
    {
        Assist = new MarkerAssist(this);
        Mark = new MarkerHand(this);
        flight = new FlightLine(Object);
        preview = new BowlingControllerInScene(Match, flight);
        Panel = new Widget(Object, "bowling controls") { Place = Place.Fill() };
        Needle = new TurnNeedle(this);
        Sling = new Sling(this);
        Verdict = new BallVerdict(this);
        handed = new Wisp(Object);
        hint = new Panel(Panel, PanelKind.Float) { Place = Place.Bottom(466, 560, 56) };
        _ = new Label(hint, "PULL THE BALL DOWN, LET GO ON GREEN", Style.Tag, Colour.White) { Place = Place.Centre() };
        side = new SideKey(Panel, Match);
        Charge = new TrickCharge(this);
        keys = new BowlingKeys(this);
        ability = new AbilityOffer(Object, TriggerAbilityInput) { Place = Place.Left(48, y: 6), HasCap = !Match.IsTutorial };
        Hand = new HandAnimTutorial(Object);
    }

    public float GetFinalSpeedValue() => Match.Lesson.TutorialController.UpdatethirdBallSpeedForTutorial(Sling.Pull) * 100 + Sling.ExtraSpeed;
    public float GetFinalSpinValue() => Match.Lesson.TutorialController.UpdateBallSpinForTutorial(Needle.Turn);
    public float GetFinalSwingValue() => Match.Lesson.TutorialController.UpdateBallSwingForTutorial(Sling.Lean);
    public bool GetNoBallStatus() => Verdict.Kind == BowledAs.NoBall;
    public int GetNoBallReason() => Verdict.NoBallReason;
    public float GetBallSkidPercentage() => Match.AtWork.Bowler.WithSkid(Sling.Skid);
    public bool GetAbilityTriggerStatus() => Verdict.Kind == BowledAs.Ability;
    public Vector3 GetBowlingMeterTipPose() => Needle.Dial.Position;
    public void ClampBowlingSling(float clamp) => Sling.Clamp(clamp);
    public bool GetPitchMarkerAssitShowStatus() => Assist.IsNeeded;
    public void AbilityTimerFinish() => ability.Leave();

    public BowlingSpeedSelectedZone GetCurrentBowlingSpeedSelectedZone() => Verdict.Kind switch
    {
        BowledAs.Ability => BowlingSpeedSelectedZone.eFastZone,
        BowledAs.NoBall => BowlingSpeedSelectedZone.eSlowNoBallZone,
        BowledAs.Fair => BowlingSpeedSelectedZone.eMediumZone,
        _ => BowlingSpeedSelectedZone.eSlowZone,
    };

    public void UpdateBeforeGameStateChange(GameState left) { }

    public void UpdateAfterGameStateChange(GameState entered)
    {
        if (entered == GameState.eGamePlayRunning) Hide();
    }

    /// <summary>The controls hand the ball over: what is set now is bowled.</summary>
    public void UpdateBeforeGamePlayStateChange(GamePlayState left)
    {
        if (left != GamePlayState.eBowlingControlSelection || !IsOpen) return;
        if (Verdict.Kind != BowledAs.Ability) LockControlOnTimer(false);
        IsOpen = false;
        Match.Delivery.OnFinalBowlingControl();
    }

    public void UpdateAfterGamePlayStateChange(GamePlayState entered)
    {
        switch (entered)
        {
            case GamePlayState.eBallLoopInitiate:
                Sling.BeginBall();
                Verdict.BeginBall();
                Assist.Stop();
                Hide();
                break;
            case GamePlayState.eWaitingForAbility when Match.AbilityUse.OfferedIn == entered: OfferAbility(); break;
            case GamePlayState.eTriggerBattingAbility: ability.Leave(); break;
            case GamePlayState.eBowlingControlSelection when Assist.IsNeeded: Assist.Begin(); break;
            case GamePlayState.eBowlingControlSelection: Open(); break;
            case GamePlayState.eBowlerRunnerUp:
                flight.SetActive(false);
                Mark.Field.SetActive(false);
                ability.Leave();
                if (Panel.IsActive) HandOver();
                break;
            case GamePlayState.eBowlerThrowBall:
                Charge.Spend();
                Hide();
                break;
        }
    }

    protected override void OnUpdate()
    {
        Assist.Go();
        if (!Assist.IsOn && !Match.IsHeld && Match.mFielderManager.mCurrentBowler != null && Game.Current.Host.KeysPressed.Contains(Key.F))
            Match.AbilityUse.Call(ability, aIsBatsman: false);
        if (!IsOpen) return;
        // One reads how he took the last ball, and then what to do. Whoever moves the mark wants to see all of the pitch.
        hint.Opacity = Hud.inGameFeedBackPanel.IsActive || Match.Marker.IsPitchLengthShown ? 0 : 1;
        if (side.IsActive && !IsLocked && !Match.IsHeld && Game.Current.Host.KeysPressed.Contains(Key.R)) side.Click();
        Sling.Follow();
        Mark.MoveByKeys();
        Needle.Go();
        Sling.Liven();
        Sling.Show();
        preview.UpdateTrajectory(Sling.Lean);
        Mark.NameLength();
    }

    /// <summary>He may choose his ball.</summary>
    public void Open()
    {
        ability.Leave();
        if (Match.AbilityUse.OfferedIn == Match.mCurrentGamePlayState) OfferAbilityOnceRead();
        (IsLocked, IsOpen, hasBegun) = (false, true, false);
        Needle.Rest();
        Sling.Lay();
        Mark.Begin();
        Verdict.Clear();
        Charge.Show();
        side.Tell();
        if (Match.Innings.ballCounter == 0 && Match.Fixture.GetCurrentMatchCount == 4 && !Match.Ball.IsFreeHit && Match.AtWork.Field.OwnField)
            PointAtOwnField();
        Appear();
    }

    private void Appear()
    {
        PutBack();
        Show(true);
        // In his first match, and when a practice begins, a hand shows how the ball is pulled.
        var isFirstOfPractice = Match.Fixture.mCurrentMatchType == MatchType.ePracticeModeMatch && Match.Innings.ballCounter == 0;
        if ((Match.Fixture.GetCurrentMatchCount == 1 || isFirstOfPractice) && !Match.IsTutorial)
            Hand.Show(Sling.Band.Ball, HandAnimTutorial.HandAnimType.Hand_Drag, new Vector2(0, -140));
        Hud.NewKeys.Offer("bowling side", side);
        Hud.NewKeys.Offer("turn steps", Needle.Steps);
        Mark.Explain();
        hint.SetActive(Match.Fixture.GetCurrentMatchCount <= 3 || isFirstOfPractice);
        keys.Show();
        ClearTheView(false);
        Mark.LetGo();
        preview.Forget();
        // The picture cuts to the pitch only now: before, the way would be drawn where it is not.
        flight.Opacity = 0;
        flight.FadeTo(1, 0.25f).After(0.05f);
        Panel.At = new Vector2(0, -500);
        Panel.SlideTo(Vector2.Zero, 0.3f).With(Eases.SineOut);
    }

    private void Hide()
    {
        PutBack();
        Show(false);
        Hand.StopAnim();
    }

    /// <summary>What has sunk out of the picture stands in its place again.</summary>
    private void PutBack()
    {
        Panel.CancelTweens();
        foreach (var read in new[] { Verdict.Words, Charge.Gains })
        {
            read.CancelTweens();
            read.At = Vector2.Zero;
        }
    }

    private void Show(bool on)
    {
        foreach (var part in new[] { Mark.Field, flight, Panel, Verdict.Words, Charge.Gains }) part.SetActive(on);
    }

    /// <summary>A pupil has only the ball before him, or not even that.</summary>
    public void ShowOnlyBall(bool on)
    {
        Panel.SetActive(on);
        flight.SetActive(on);
        foreach (var extra in new Widget[] { hint, side, Needle.Steps, keys.Row }) extra.SetActive(false);
    }

    /// <summary>Who holds the ball sees pitch, needle and ball: all else waits.</summary>
    public void ClearTheView(bool on)
    {
        const float seconds = 0.15f;
        if (on) hint.SetActive(false);
        foreach (var each in new Widget[] { keys.Row, side }) each.FadeTo(on ? 0 : 1, seconds);
        Hud.mMinimapController.FieldKeys.FadeFieldKeys(on ? 0 : 1, seconds);
        Mark.ShowMap(!on);
    }

    /// <summary>Where a newcomer had all the time to look about, his clock runs from his first move on.</summary>
    public void BeginTime()
    {
        if (hasBegun || !Match.Fixture.HasTimeToLearn) return;
        hasBegun = true;
        Hud.Clock.OnBowlingControllerStartedByUser();
    }

    /// <summary>Time is over: the needle stops where it stands, and that costs a no-ball reason.</summary>
    public void LockControlOnTimer(bool on)
    {
        if (IsLocked) return;
        if (!Needle.IsMoving)
        {
            // It has never left the red field where it begins.
            Sling.PullAsBefore();
            Needle.BreakRedFields();
        }
        // A match can also end while he aims: then nobody is told what to do.
        if (on) Hud.inGameFeedBackPanel.FeedBackText(false, "TIME IS UP! PULL THE BALL DOWN AND LET GO", 4);
        Lock();
        Verdict.NoteLateness();
        // Whoever has held the ball without pulling it is judged by the meter that he saw.
        Needle.BreakRedFields();
    }

    /// <summary>He has let go: what stands there now is what comes.</summary>
    public void Lock()
    {
        IsLocked = true;
        Mark.LetGo();
        Sling.Lock();
        Hand.StopAnim();
        keys.Learn();
        Mark.CountUnused();
        Verdict.Judge();
        // The hand moves until it lets go, and a trick is faster than it was pulled.
        Sling.Show();
        Match.Sounds?.PlayBeside(Verdict.Kind switch { BowledAs.NoBall => nameof(UIInteractionSounds.SlingFault),
            BowledAs.Trick => nameof(UIInteractionSounds.SlingTrick), _ => nameof(UIInteractionSounds.SlingGood) });
        Verdict.ShowColour();
        Sling.Leap();
        side.SetActive(false);
    }

    /// <summary>
    /// From the needle to the run-up: the ball flies off the band into the bowler's hand, the meter goes after one look, and what
    /// has become of the ball is read below him.
    /// </summary>
    private void HandOver()
    {
        const float toSeeBall = 0.12f, toSeeNeedle = 0.4f, toRead = 1.3f;
        // From over the meter to the foot of the picture, where the bowler does not run.
        const float sinks = 400;
        Verdict.TellWay();
        this.After(toSeeBall, () =>
        {
            if (IsOpen || Camera.Main == null) return;
            var ball = Sling.Band.Ball;
            handed.Throw(new BatBallInfo(Match).GetCurrentBall, ball.Middle, ball.Scale,
                () => Camera.Main is { } camera ? camera.ToCanvas(Match.BallPosition) : handed.Middle, Needle.Dial.Verdict);
            Sling.Band.HasBall = false;
        });
        this.After(toSeeNeedle, () =>
        {
            if (IsOpen) return;
            Panel.SlideTo(new Vector2(0, OutOfSight), 0.25f).With(Eases.SineIn);
            Verdict.Words.SlideTo(new Vector2(0, -sinks), 0.25f).With(Eases.SineInOut);
        });
        this.After(toRead, () =>
        {
            if (IsOpen) return;
            foreach (var read in new[] { Verdict.Words, Charge.Gains }) read.SlideTo(new Vector2(0, OutOfSight), 0.25f).With(Eases.SineIn);
            Charge.StopExplaining();
        });
    }

    private static void PointAt(VanishingPopupItemTypes arrow, Widget control, string words, float above) =>
        VanishTextPopUp.Instance.ShowVanishTextPopUp(arrow, words, control.Middle + new Vector2(0, above), about: control);

    /// <summary>The key is new in this match; whatever else is new waits for the next ball.</summary>
    private void PointAtOwnField()
    {
        Hud.NewKeys.KeepQuiet();
        PointAt(VanishingPopupItemTypes.ArrowUp, Hud.mMinimapController.FieldKeys.CustomFieldPresetBtn, "SET CUSTOM FIELDING", -60);
    }

    /// <summary>What the batter has just used is read first; it stands in the same place.</summary>
    private void OfferAbilityOnceRead()
    {
        if (!Hud.IsRivalTold) OfferAbility();
        else this.After(0.5f, () => { if (IsOpen && !IsLocked) OfferAbilityOnceRead(); });
    }

    private void OfferAbility()
    {
        const float toSeeIt = 0.8f;
        if (!Match.AbilityUse.ShowAbilityForPlayer(aIsBatsman: false)) return;
        ability.Show(Match.CurrentBowler.GetCharacterData, Match.CurrentBowler.GetMyAbilityType);
        if (Match.IsTutorial && Coach.TriggerLearnToUseBowlingAbility(toSeeIt) is { } lesson) Run(lesson);
        if (Match.Innings.ballCounter == 1 && Match.Fixture.mCurrentMatchType is MatchType.eFirstTraineeMatchOutdoor
            or MatchType.eLocalBotMatchOutdoor_BotBatFirst
            or MatchType.eLocalBotMatchOutdoor_PlayerBatFirst)
        {
            Hud.NewKeys.KeepQuiet();
            this.After(0.4f, () => PointAt(VanishingPopupItemTypes.ArrowUp, ability, "ACTIVATE ABILITY", -60));
        }
    }

    public void BreakOff()
    {
        Verdict.LeaveToAbility();
        if (IsOpen) Hide();
        IsOpen = false;
    }

    private void TriggerAbilityInput()
    {
        BreakOff();
        VanishTextPopUp.Instance.HideAllPopUp();
        ability.Fire();
        Coach.TriggerOnSuccessClickOnAbility();
        HapticsController.CallOneShotHaptics(HapticsEvent.BowlingAbilityActivation);
        Match.AbilityUse.OnClickBowlingAbilityBtn();
    }
}
