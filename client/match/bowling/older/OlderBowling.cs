using System.Numerics;
using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

/// <summary>
/// What the earlier ways to bowl have in common: a finger moves the mark, and where it pitches, how fast it is and how it turns are decided one
/// after the other. The last decision sends the bowler off.
/// </summary>
public abstract class OlderBowling : Component, IBowlingControllerOptionType
{
    /// <summary>Seconds in which a meter fills.</summary>
    protected const float FillTime = 1.2f;

    private const float MarkByKey = 300;

    private AbilityOffer ability = null!;
    private SideKey side = null!;
    private FlightLine flight = null!;
    private BowlingControllerInScene preview = null!;
    private Label speedText = null!;
    private Widget spot = null!;
    private Wisp handed = null!;
    private WayLesson lesson = null!;
    private bool isOpen, hasBegun, isAbilityUsed, isBrokenOff;

    /// <summary>1: too slow to be fair, 2: too fast, 3: his time was over.</summary>
    private int noBall;

    private VariationBall gain = VariationBall.None;
    private int shownSpeed;
    private bool isKeyDown;

    /// <summary>Beside the keys for the field.</summary>
    protected static Place MeterPlace => Place.BottomRight(290, 56);

    protected PhysicsSceneManager Match { get; private set; } = null!;
    protected Widget Field { get; private set; } = null!;
    protected Widget Controls { get; private set; } = null!;

    /// <summary>He has put the mark somewhere himself.</summary>
    protected bool IsMarkMoved { get; private set; }

    protected bool IsPitchDecided { get; private set; }
    protected bool IsSpeedDecided { get; private set; }
    protected bool IsSpinDecided { get; private set; }

    /// <summary>0 to 100.</summary>
    protected float Speed { get; set; }

    /// <summary>Shares of what the bowler can do.</summary>
    protected float Spin { get; set; }

    protected float Swing { get; set; }

    /// <summary>What the hand shows now to who bowls so for the first time.</summary>
    protected abstract WayStep? Next { get; }

    protected WayStep PlaceMark(string words) => new(spot, HandAnimTutorial.HandAnimType.Hand_Drag, words, new(120, 0), IsBelow: true);

    /// <summary>The finger on the pitch moves the mark now.</summary>
    protected virtual bool MovesMark => !IsPitchDecided;

    /// <summary>Meters and keys, built once.</summary>
    protected abstract void Build();

    /// <summary>The next ball begins.</summary>
    protected abstract void Begin();

    protected abstract void Follow();

    /// <summary>Space does what comes next; some of it lasts for as long as it is held.</summary>
    protected abstract void OnKey(bool isDown);

    /// <summary>The finger has left the pitch.</summary>
    protected virtual void OnMarkPlaced() { }

    /// <summary>The bowler sets off: what lies over him goes.</summary>
    protected virtual void OnRunUp() { }

    /// <summary>The speed as it stands when his time is over, 0 to 100, and whether it is a fair one.</summary>
    protected abstract (float Speed, bool IsFair) Standing { get; }

    public void InitController(IControllerPlayerType playerType)
    {
        Match = ((BowlingController)playerType).mGamePlayUIController!.sceneManager;
        Field = new Widget(Object, "pitch") { Place = Place.Fill() };
        Field.Pressed += _ =>
        {
            BeginTime();
            Match.Marker.OnChangePitchMarkerMovingStatus(MovesMark);
        };
        Field.Dragged += finger => { if (MovesMark) Match.Marker.UpdateMarkerPosition(finger.Delta); };
        Field.Released += _ =>
        {
            Match.Marker.OnChangePitchMarkerMovingStatus(false);
            IsMarkMoved = true;
            if (isOpen) OnMarkPlaced();
        };
        Field.Add<PitchMap>(map => map.Match = Match);
        flight = new FlightLine(Object);
        preview = new BowlingControllerInScene(Match, flight);
        Controls = new Widget(Object, "older controls") { Place = Place.Fill() };
        side = new SideKey(Controls, Match);
        spot = new Widget(Object, "mark") { Place = Place.BottomLeft(width: 90, height: 90).About(0.5f, 0.5f), TakesInput = false };
        speedText = new Label(Object, "", Style.Title, Colour.White) { Place = Place.Bottom(60), Outline = 6, Drop = 5, Name = "speed" };
        Build();
        handed = new Wisp(Object);
        ability = new AbilityOffer(Object, UseAbility) { Place = AbilityOffer.UsualPlace };
        lesson = new WayLesson(Object, Match, GetType().Name);
        Show(false);
    }

    /// <summary>As with the band: the ball flies to the bowler, the meters go after one look, and what has become of it is read a little longer.</summary>
    private void HandOver()
    {
        const float toSeeMeters = 0.3f, toRead = 1.4f;
        handed.Throw(new BatBallInfo(Match).GetCurrentBall, speedText.Middle + new Vector2(0, 110), 0.8f,
            () => Camera.Main is { } camera ? camera.ToCanvas(Match.BallPosition) : handed.Middle,
            Theme.Current[noBall > 0 ? Role.Cherry : gain != VariationBall.None ? Role.Violet : Role.Leaf].Light);
        this.After(toSeeMeters, () => { if (!isOpen) Controls.SlideTo(new Vector2(0, -700), 0.25f).With(Eases.SineIn); });
        this.After(toRead, () => { if (!isOpen) speedText.FadeTo(0, 0.2f); });
    }

    /// <summary>He reads how fast the ball would be, while he still decides.</summary>
    /// <param name="speed">0 to 100.</param>
    protected void TellSpeed(float speed)
    {
        var now = Match.Delivery.SpeedShownOf(Math.Clamp(speed, 0, 100) + gain.ExtraSpeedPercentage);
        if (now == shownSpeed) return;
        shownSpeed = now;
        speedText.Text = $"{now} km/h";
    }

    protected void DecidePitch()
    {
        if (Match.IsHeld) return;
        IsPitchDecided = true;
        GoOn();
    }

    protected void DecideSpin()
    {
        if (Match.IsHeld) return;
        IsSpinDecided = true;
        GoOn();
    }

    /// <param name="fault">1 and 2 make a no-ball of it.</param>
    /// <param name="isSpecial">It is the bowler's variation ball.</param>
    /// <returns>It holds: nobody is asked anything meanwhile.</returns>
    protected bool DecideSpeed(float speed, int fault = 0, bool isSpecial = false)
    {
        if (IsSpeedDecided || Match.IsHeld) return false;
        (Speed, IsSpeedDecided, noBall) = (Math.Clamp(speed, 0, 100), true, Match.AtWork.Bowler.NoBalls ? fault : 0);
        if (isSpecial) gain = VariationBall.Prepare(Match);
        TellSpeed(Speed);
        if (noBall > 0) speedText.Text = "NO BALL";
        else if (isSpecial)
            speedText.Text =
                $"{VariationBall.NameOf(Match.CurrentBowler.GetCharacterData, BowlingMeter.ClassOf(Match.CurrentBowler.GetCharacterData).Variation.ToUpperInvariant())}  {speedText.Text}";
        Match.Sounds?.PlayBeside(noBall > 0 ? nameof(UIInteractionSounds.SlingFault)
            : isSpecial ? nameof(UIInteractionSounds.SlingTrick)
            : nameof(UIInteractionSounds.SlingGood));
        speedText.Punch(1.3f, 0.18f);
        GoOn();
        return true;
    }

    /// <summary>Exactly the last decision hands the ball over.</summary>
    private void GoOn()
    {
        BeginTime();
        if (!isOpen || !IsPitchDecided || !IsSpeedDecided || !IsSpinDecided) return;
        lesson.Learn();
        Match.RunUp.OnBowlingControlLocked();
    }

    protected void BeginTime()
    {
        if (hasBegun || !isOpen || !Match.Fixture.HasTimeToLearn) return;
        hasBegun = true;
        Match.mGamePlayUIController.Clock.OnBowlingControllerStartedByUser();
    }

    protected override void OnUpdate()
    {
        if (Match.mFielderManager.mCurrentBowler != null && Game.Current.Host.KeysPressed.Contains(Key.F)) Match.AbilityUse.Call(ability, aIsBatsman: false);
        if (!isOpen) return;
        if (Match.IsHeld)
        {
            isKeyDown &= Game.Current.Host.KeysHeld.Contains(Key.Space);
            return;
        }
        var (held, pressed) = (Game.Current.Host.KeysHeld, Game.Current.Host.KeysPressed);
        int Is(Key one, Key other) => held.Contains(one) || held.Contains(other) ? 1 : 0;
        var way = new Vector2(Is(Key.Right, Key.D) - Is(Key.Left, Key.A), Is(Key.Up, Key.W) - Is(Key.Down, Key.S));
        if (way != Vector2.Zero && MovesMark)
        {
            IsMarkMoved = true;
            Match.Marker.UpdateMarkerPosition(way * (MarkByKey * Time.Delta));
        }
        if (pressed.Contains(Key.R)) side.Click();
        if (pressed.Contains(Key.Space)) Press(true);
        else if (isKeyDown && !held.Contains(Key.Space)) Press(false);
        if (!isOpen) return;
        Follow();
        preview.UpdateTrajectory(Swing);
        if (!lesson.IsOn) return;
        if (Camera.Main is { } camera) spot.At = camera.ToCanvas(Match.Marker.PitchMarkerPosition);
        // The controls come to their places first.
        if (Controls.At == Vector2.Zero) lesson.Show(Next);

        void Press(bool isDown)
        {
            isKeyDown = isDown;
            BeginTime();
            OnKey(isDown);
        }
    }

    /// <summary>The controls hand the ball over: what is set now is bowled.</summary>
    public void UpdateBeforeGamePlayStateChange(GamePlayState left)
    {
        if (left != GamePlayState.eBowlingControlSelection || !isOpen) return;
        isOpen = false;
        lesson.End();
        (IsPitchDecided, IsSpinDecided) = (true, true);
        Match.Delivery.OnFinalBowlingControl();
    }

    public void UpdateAfterGamePlayStateChange(GamePlayState entered)
    {
        switch (entered)
        {
            case GamePlayState.eBallLoopInitiate:
                isAbilityUsed = false;
                Show(false);
                break;
            case GamePlayState.eWaitingForAbility when Match.AbilityUse.OfferedIn == entered: OfferAbility(); break;
            case GamePlayState.eTriggerBattingAbility: ability.Leave(); break;
            case GamePlayState.eBowlingControlSelection: Open(); break;
            case GamePlayState.eBowlerRunnerUp:
                OnRunUp();
                flight.SetActive(false);
                Field.SetActive(false);
                ability.Leave();
                if (Controls.IsActive) HandOver();
                break;
            case GamePlayState.eBowlerThrowBall: Show(false); break;
        }
    }

    /// <summary>Now, in the middle of getting ready: not while somebody else waits.</summary>
    protected bool MayUseAbility => Match.AbilityUse.OfferedIn == GamePlayState.eBowlingControlSelection
        && Match.AbilityUse.ShowAbilityForPlayer(aIsBatsman: false);

    protected static string HowToStop(SpeedColumn column) =>
        "Press to stop the pointer: high is fast, red is a no-ball" + (column.Bands.Count > 0 ? ", <color=#7A3FD0>violet</color> your ability" : "");

    /// <summary>The pointer was stopped on violet: instead of a speed that gives the ability.</summary>
    protected bool TakesAbility(SpeedColumn column)
    {
        if (Match.IsHeld || !column.Bands.Any(foot => column.Level >= foot && column.Level < foot + SpeedColumn.BandTall)) return false;
        Match.mGamePlayUIController.inGameFeedBackPanel.FeedBackText(true, "ABILITY", 1.5f);
        UseAbility();
        return true;
    }

    private void OfferAbility()
    {
        if (Match.AbilityUse.ShowAbilityForPlayer(aIsBatsman: false)) ability.Show(Match.CurrentBowler.GetCharacterData, Match.CurrentBowler.GetMyAbilityType);
    }

    private void Open()
    {
        if (Match.AbilityUse.OfferedIn == Match.mCurrentGamePlayState) OfferAbility();
        else ability.Leave();
        (hasBegun, isOpen, isKeyDown) = (false, true, false);
        if (!isBrokenOff) BeginAnew();
        isBrokenOff = false;
        side.Tell();
        Show(true);
        Controls.At = new Vector2(0, -500);
        Controls.SlideTo(Vector2.Zero, 0.3f).With(Eases.SineOut);
        preview.Forget();
        lesson.Begin();
    }

    /// <summary>There is only one in an over: what would set it off goes.</summary>
    protected virtual void OnAbilityUsed() { }

    private void BeginAnew()
    {
        (IsMarkMoved, IsPitchDecided, IsSpeedDecided, IsSpinDecided, noBall) = (false, false, false, false, 0);
        (Speed, Spin, Swing, gain) = (0, 0, 0, VariationBall.None);
        (speedText.Text, shownSpeed) = ("", 0);
        Begin();
    }

    private void Show(bool on)
    {
        Controls.CancelTweens();
        speedText.CancelTweens();
        speedText.Opacity = 1;
        foreach (var part in new Widget[] { Field, flight, Controls, speedText }) part.SetActive(on);
    }

    public void BreakOff()
    {
        if (!isOpen) return;
        // What he had decided before holds.
        isBrokenOff = IsPitchDecided || IsSpeedDecided || IsSpinDecided;
        Show(false);
        isOpen = false;
    }

    protected void UseAbility()
    {
        BreakOff();
        isAbilityUsed = true;
        OnAbilityUsed();
        lesson.End();
        ability.Fire();
        HapticsController.CallOneShotHaptics(HapticsEvent.BowlingAbilityActivation);
        Match.AbilityUse.OnClickBowlingAbilityBtn();
    }

    /// <summary>The time is over: what nobody has decided is as it stands.</summary>
    public void LockControlOnTimer(bool on)
    {
        if (!isOpen || IsSpeedDecided) return;
        (Speed, IsSpeedDecided) = (Math.Clamp(Standing.Speed, 0, 100), true);
        noBall = Standing.IsFair || !Match.AtWork.Bowler.NoBalls ? 0 : 3;
        speedText.Text = noBall > 0 ? "NO BALL" : "TIME IS UP";
    }

    public float GetFinalSpeedValue() => Speed + gain.ExtraSpeedPercentage;
    public float GetFinalSpinValue() => Spin;
    public float GetFinalSwingValue() => Swing * (1 + gain.AirSwingPercentage / 100);
    public bool GetNoBallStatus() => noBall > 0;
    public int GetNoBallReason() => noBall;
    public float GetBallSkidPercentage() =>
        Match.AtWork.Bowler.WithSkid(gain == VariationBall.None ? -0.3f + 0.6f * Speed / 100 : Math.Clamp(gain.SkidPercentage, -0.3f, 0.3f));
    public bool GetAbilityTriggerStatus() => isAbilityUsed;
    public BowlingSpeedSelectedZone GetCurrentBowlingSpeedSelectedZone() => noBall switch
    {
        1 => BowlingSpeedSelectedZone.eSlowNoBallZone, > 1 => BowlingSpeedSelectedZone.eFastNoBallZone,
        _ => Speed switch { < 33 => BowlingSpeedSelectedZone.eSlowZone, < 67 => BowlingSpeedSelectedZone.eMediumZone, _ => BowlingSpeedSelectedZone.eFastZone },
    };

    public void AbilityTimerFinish() => ability.Leave();
    public Vector3 GetBowlingMeterTipPose() => Controls.Position;

    // What only the lessons need.
    public void UpdateBeforeGameStateChange(GameState left) { }
    public void UpdateAfterGameStateChange(GameState entered) { }
    public void ClampBowlingSling(float clamp) { }

    /// <summary>Who is still being shown how it goes has all the time that he needs, where nobody waits for him.</summary>
    public bool GetPitchMarkerAssitShowStatus() => lesson.HasTime || lesson.IsDue;
}
