using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// What the earlier ways to bat have in common: the way of the ball is drawn before it is hit, the striker steps aside, his ability is offered,
/// and the ball is met at the right moment or not. None of them has a scope, so none hits harder than auto-aim does.
/// </summary>
public abstract class OlderBatting : Component, IBattingControllerOptionType
{
    /// <summary>Over a key at the lower edge, below what is said of it.</summary>
    protected const float RoomForHand = 138;

    private const float Pressed = 1.3f, BesideBatter = 420;

    private AbilityOffer ability = null!;
    private StrokeWord word = null!;
    private WayLesson lesson = null!;
    private TimingGuide guide = null!;
    private BattingFeedbackController lines = null!;
    private Label call = null!;
    private (Vector2 Steps, Vector2 Loft) placed;
    private bool isForeseen, isOpen, hasPlayed, areTaken;
    private int steppedByKey;

    /// <summary>Seconds in which he could read how it goes, and in which he has asked for the ball all the same.</summary>
    private float read, insisted;

    /// <summary>Where he was last told that this side is hard.</summary>
    private float? warnedAt;

    protected BattingController Facade { get; private set; } = null!;
    protected PhysicsSceneManager Match { get; private set; } = null!;

    /// <summary>All that can be touched while a ball is on its way.</summary>
    protected Widget Controls { get; private set; } = null!;

    protected RoundKey Loft { get; private set; } = null!;
    protected Widget Steps { get; private set; } = null!;
    internal BattingControllerInScene Way { get; private set; } = null!;

    /// <summary>Where the shot goes: degrees clockwise from down the pitch.</summary>
    protected float Angle { get; set; }

    /// <summary>In percent of what this way of batting can give.</summary>
    protected abstract float Force { get; }

    /// <summary>What the hand shows now to who bats so for the first time; before the ball is bowled one thing after the other.</summary>
    protected abstract WayStep Next { get; }

    /// <summary>What it shows in the moment in which the ball can be hit.</summary>
    protected abstract WayStep Hit { get; }

    protected bool IsBallComing => Match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall;

    /// <summary>Whoever answers a question plays nothing.</summary>
    protected IReadOnlySet<Key> KeysPressed => Match.IsHeld ? None : Game.Current.Host.KeysPressed;

    private static readonly HashSet<Key> None = [];

    protected static IReadOnlySet<Key> KeysHeld => Game.Current.Host.KeysHeld;

    /// <summary>As the arrow keys turn or lengthen the shot.</summary>
    protected static Vector2 Arrows
    {
        get
        {
            static int Is(Key one, Key other) => KeysHeld.Contains(one) || KeysHeld.Contains(other) ? 1 : 0;
            return new Vector2(Is(Key.Right, Key.D) - Is(Key.Left, Key.A), Is(Key.Up, Key.W) - Is(Key.Down, Key.S));
        }
    }

    public void InitController(IControllerPlayerType playerType)
    {
        Facade = (BattingController)playerType;
        Match = Facade.mGamePlayUIController!.sceneManager;
        Way = new BattingControllerInScene(Object, Match);
        Controls = new Widget(Object, "older controls") { Place = Place.Fill() };
        word = new StrokeWord(Object);
        Build();
        Way.Call = call = new Label(Controls, CallsBall, Style.Tag, Colour.White) { Outline = 5, Drop = 3, TakesInput = false };
        Loft = new PlayKey(Controls, "loft", "LOFT", new("SHIFT", "RT"), OnClickLoftBtn);
        Steps = new Row(Controls, "steps") { Gap = 12 };
        foreach (var (sign, way) in new[] { ("left", -1), ("right", 1) })
        {
            var key = new PlayKey(Steps, sign, "STEP", way < 0 ? new("Q", "LB") : new("E", "RB")) { IsWordless = way < 0, Name = $"step {sign}" };
            key.Pressed += _ => Step(key, way);
            key.Released += _ => Step(key, 0);
        }
        PlaceKeys();
        Way.Offer = ability = new AbilityOffer(Object, OnClickAbility) { Place = AbilityOffer.UsualPlace };
        lesson = new WayLesson(Object, Match, GetType().Name);
        guide = new TimingGuide(Object, Match, Place.Top(ShotTimingUI.UnderScore));
        guide.Bar.SetActive(false);
        lines = Object.Add<BattingFeedbackController>(made => made.InitBattingFeedbackController(Match));
        Show(false);
    }

    private const float SecondsToRead = 3, SecondsToInsist = 2.5f, SecondsToTry = 5;
    private const string HasCalled = "BallsCalledFor";
    private const int KnowsHowToCall = 12;

    /// <summary>How he tells the bowler that he is ready.</summary>
    protected abstract string CallsBall { get; }

    /// <summary>A hand shows him how it goes.</summary>
    protected bool IsTaught => lesson.IsOn;

    /// <summary>The bowler stands and thinks.</summary>
    protected bool IsWaiting => Match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection;

    /// <summary>The player has taken his controls: the ball may come, unless the hand has more to show.</summary>
    /// <param name="isSure">He has asked for the ball, and for nothing else.</param>
    protected void BeReady(bool isSure = false)
    {
        // Whoever goes on holding wants the ball, whatever else there is to show.
        if (!IsWaiting || lesson.HoldsBall && !isSure && (insisted += Time.Delta) < SecondsToInsist) return;
        Preferences.Set(HasCalled, Math.Min(Preferences.GetInt(HasCalled) + 1, KnowsHowToCall));
        Match.RunUp.OnBatterIsReady();
    }

    /// <summary>What usually lies under the left hand lies under the right one.</summary>
    protected virtual bool IsMirrored => false;

    protected virtual Vector2 LoftPlace => new(48, 32);
    protected virtual Vector2 StepsPlace => new(48, 32);

    /// <summary>Again whenever what stands beside them has changed.</summary>
    protected void PlaceKeys()
    {
        if (Steps == null) return;
        placed = (StepsPlace, LoftPlace);
        var (left, right) = IsMirrored ? (Loft, Steps) : (Steps, (Widget)Loft);
        left.Place = Place.BottomLeft(StepsPlace.X, StepsPlace.Y);
        right.Place = Place.BottomRight(LoftPlace.X, LoftPlace.Y);
    }

    /// <summary>Lays out what only this way has.</summary>
    protected abstract void Build();

    /// <summary>The next ball: everything is as at the beginning.</summary>
    protected abstract void Begin();

    /// <summary>The player can hit from now on, or no longer.</summary>
    protected virtual void OnBallComes() { }

    protected virtual void OnShown(bool on) { }

    /// <summary>In each frame in which the controls are there.</summary>
    protected abstract void Follow();

    /// <summary>What a finger may rest on before it is there: it goes on with it for this ball.</summary>
    protected virtual Widget[] Grips => [];

    private void TakeGrips()
    {
        if (areTaken) return;
        areTaken = true;
        foreach (var grip in Grips) Game.Service<Canvases>().Pointers.HandTo(grip);
    }

    /// <summary>The stroke. Before the ball is bowled it only cuts the air.</summary>
    protected void Play(bool isOff = false)
    {
        if (hasPlayed || !isOpen || Match.IsHeld) return;
        if (!IsBallComing)
        {
            Match.Shot.OnBattingControllerUp(true, 0);
            Tell("WAIT TILL THE BOWLER RELEASES THE BALL", 1.5f);
            return;
        }
        hasPlayed = true;
        lesson.Learn();
        Match.Shot.OnBattingControllerUp(isOff, 0);
        Show(false);
    }

    /// <summary>In the corner, where it hides neither bowler nor ball.</summary>
    protected void Tell(string words, float seconds) => Facade.mGamePlayUIController!.inGameFeedBackPanel.FeedBackText(false, words, seconds, isOfStroke: true);

    /// <summary>Turns what is drawn with the shot, on the pitch and on the map.</summary>
    protected void Aim(float angle)
    {
        Angle = Angles.Wrap(angle);
        Facade.mGamePlayUIController!.ShowAim(Angle);
    }

    protected void SetLoft(bool isOn)
    {
        Loft.IsLit = isOn && Match.AtWork.Striker.CanLift;
        ColourMap();
    }

    private void ColourMap() => Facade.mGamePlayUIController!.mMinimapController.UpdateMinimapArrowImgColor(Loft.IsLit, isHard: warnedAt != null);

    /// <summary>Who has taken hold of his shot sees it at once.</summary>
    protected void ShowWay(bool isHeld) => Way.Opacity = isHeld ? 1 : 0.8f;

    private void OnClickLoftBtn()
    {
        SetLoft(!Loft.IsLit);
        Loft.CancelTweens();
        Loft.Punch(Pressed, 0.18f);
    }

    private void Step(RoundKey key, int way)
    {
        if (!Match.AtWork.Striker.CanStep) return;
        Match.Footwork.OnStrikerMoveState(way);
    }

    protected override void OnUpdate()
    {
        if (KeysPressed.Contains(Key.F) && Match.mBatsmanManager.mStrikerBatsman != null) Match.AbilityUse.Call(ability, aIsBatsman: true);
        guide.GiveWayToWide();
        if (!isOpen || Match.mBatsmanManager.mStrikerBatsman == null) return;
        if (Match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection && KeysPressed.Contains(Key.Space)) Match.RunUp.OnBatterIsReady();
        if (Loft.IsActive && KeysPressed.Contains(Key.Shift)) Loft.Click();
        var step = (KeysHeld.Contains(Key.E) ? 1 : 0) - (KeysHeld.Contains(Key.Q) ? 1 : 0);
        if (step != steppedByKey && !Match.IsHeld && Match.AtWork.Striker.CanStep) Match.Footwork.OnStrikerMoveState(steppedByKey = step);
        // What has passed the stumps can't be hit any more.
        if (IsBallComing && Match.BallPosition.Z < -14.2f) Show(false);
        else
        {
            TakeGrips();
            // Beside them stands how a key is called, and that is longer on a keyboard than on a mouse.
            if (placed != (StepsPlace, LoftPlace)) PlaceKeys();
            WarnOfHardSide();
            Follow();
            call.SetActive(IsWaiting && !lesson.IsOn && !Facade.mGamePlayUIController!.IsSomethingSaid && Match.Fixture.IsAgainstThisDevice
                && Preferences.GetInt(HasCalled) < KnowsHowToCall);
            if (IsBallComing) ShowWhenToHit(Match.BallPosition.Z);
            var taught = Match.Lesson.isTimeHeld ? Hit : Match.mCurrentGamePlayState <= GamePlayState.eBowlingControlSelection ? Next : null;
            Way.HasHand = lesson.IsOn && taught != null;
            if (lesson.IsOn) lesson.Show(taught);
            // All is shown: after a moment to read it the ball comes by itself. Nor does it wait for ever for who only looks on.
            if (lesson.HasTime && (read += Time.Delta) > (lesson.HoldsBall ? SecondsToTry : SecondsToRead)) Match.RunUp.OnBatterIsReady();
        }
    }

    /// <summary>What gives a stroke more power in this way to bat.</summary>
    protected abstract string ForMore { get; }

    /// <summary>The key that turns the shot there at once, for whoever has one.</summary>
    protected virtual string? KeyToEasierSide => null;

    /// <summary>Degrees, clockwise, to the nearest side on which this ball keeps its power. Nothing while nothing speaks against the shot.</summary>
    protected float? TurnToEasierSide => warnedAt is { } hard ? lines.TurnToEasierSide(hard) : null;

    /// <summary>Percent of its power that a stroke must lose before one speaks of it.</summary>
    private const float FeltPenalty = 10;

    /// <summary>He reads that this ball is hard to hit there, and where it is easier, while he can still turn his shot.</summary>
    private void WarnOfHardSide()
    {
        float? hard = Match.ShotForce.IsAgainstBall(Angle, FeltPenalty) ? Angle : null;
        if (hard == warnedAt) return;
        warnedAt = hard;
        ColourMap();
        Way.Warning = hard is { } angle ? "HARD TO HIT THERE" + WayToEasierSide(lines.TurnToEasierSide(angle)) : "";
    }

    private string WayToEasierSide(float? turn) => turn is not { } degrees ? ""
        : KeyToEasierSide is { } key ? $": PRESS {key}"
        : (degrees > 0 ? ": TURN RIGHT" : ": TURN LEFT") + BattingFeedbackController.KeyFor(degrees);

    private void ShowWhenToHit(float ballZ)
    {
        if (!isForeseen && Match.Delivery.myBowlingDataUpdated && ballZ <= Match.Delivery.myBowlingData.whiteDotAppearenceTime)
        {
            isForeseen = true;
            guide.Foresee(ballZ);
        }
        guide.Follow(ballZ);
    }

    public void UpdateAfterGamePlayStateChange(GamePlayState entered)
    {
        guide.On(entered);
        switch (entered)
        {
            case GamePlayState.eBallLoopInitiate:
                hasPlayed = isForeseen = false;
                // Whoever still holds the key steps with this ball, too.
                steppedByKey = 0;
                Facade.mCurrentSelectedClassType = Match.Striker.GetCharacterData.mBattingClass;
                SetLoft(false);
                Show(false);
                break;
            case GamePlayState.eWaitingForAbility or GamePlayState.eBowlingControlSelection:
                if (entered != Match.AbilityUse.OfferedIn) ability.Leave();
                else if (Match.AbilityUse.CheckForBattingAbilityShow()) ability.Show(Match.Striker.GetCharacterData, Match.Striker.GetMyAbilityType);
                if (entered != GamePlayState.eBowlingControlSelection) break;
                lesson.Begin();
                // The first ball stands almost still when it can be hit, where nobody else waits.
                Match.Lesson.mIsTimingAssistOn = lesson.HasTime;
                this.After(0.4f, Open);
                break;
            case GamePlayState.eTriggerBattingAbility or GamePlayState.eTriggerBowlingAbility:
                ability.Leave();
                Show(false);
                break;
            case GamePlayState.eBowlerRunnerUp: ability.Leave(); break;
            case GamePlayState.eBowlerThrowBall: OnBallComes(); break;
            case GamePlayState.eDroneUmpireState or GamePlayState.eRelaxState: Show(false); break;
        }
    }

    private void Open()
    {
        if (Match.mCurrentGamePlayState is < GamePlayState.eBowlingControlSelection or > GamePlayState.eBowlerAboutToThrowBall) return;
        Match.uniCamGroundEvents.OnBowlingControlSelection();
        guide.Show();
        Match.Shot.OnBattingControllerDown();
        (read, insisted, areTaken) = (0, 0, false);
        Begin();
        // He may have taken up something else since the last ball. In a hall the map of the boards stands beside it, and leaves less room.
        call.Text = Match.IsOutdoor ? CallsBall : CallsBall.Replace(" TO START", "\nTO START", StringComparison.Ordinal);
        // Away from the batter's feet, and above the keys.
        call.Place = Place.Bottom(LoftPlace.Y + 80, x: Match.StrikerIsLefty ? -BesideBatter : BesideBatter);
        ShowLocks();
        Show(true);
    }

    /// <summary>The bowler can keep the batter's feet where they are, or his ball on the ground.</summary>
    private void ShowLocks()
    {
        var striker = Match.AtWork.Striker;
        (Loft.Sign, Loft.IsEnabled) = (striker.CanLift ? "loft" : "lock", striker.CanLift);
        foreach (var (key, sign) in Steps.Children.OfType<RoundKey>().Zip(new[] { "left", "right" }))
            (key.Sign, key.IsEnabled) = (striker.CanStep ? sign : "lock", striker.CanStep);
    }

    private void Show(bool on)
    {
        isOpen = on;
        if (!on) lesson.End();
        Controls.SetActive(on);
        Way.SetActive(on);
        if (!on) Way.Forget();
        OnShown(on);
    }

    private void OnClickAbility()
    {
        ability.Fire();
        HapticsController.CallOneShotHaptics(HapticsEvent.BattingAbilityActivation);
        Match.AbilityUse.OnClickBattingAbilityBtn();
    }

    public void UpdateShotTimingUI(BatsmanHitTiming timing, BatsmanOutput output, float ballZPos, bool batsmanInLine)
    {
        guide.Judge(output, timing.Word(), ballZPos);
        Show(false);
        if (output.IsHit())
        {
            var force = Match.ShotForce.CheckForAnyPenalty(GetFinalHorizontalForce());
            Match.HudDisplayUpdate.ShowBattingShotFeedBackInHud(timing.Word(), output.Colour(), force);
            Run(lines.TellWhereItGoes(output, force, null, Angle, forMore: Force < OlderWays.MostPower ? ForMore : null));
            return;
        }
        const float besideBall = 130;
        if (Camera.Main is { } camera)
            word.TellMiss(output, camera.ToCanvas(Match.Trajectory.GetPredictedBallHitPos())
                + new Vector2(Match.StrikerIsLefty ? -besideBall : besideBall, 0), Match.StrikerIsLefty);
        Tell(output switch
        {
            BatsmanOutput.eNoShotPlayed => "YOU LET IT GO", BatsmanOutput.eBatsmanTooFar or BatsmanOutput.eIncorrectBatsmanPos => "OUT OF THE BAT'S REACH",
            BatsmanOutput.eOutOfScope => "SWUNG PAST THE BALL", BatsmanOutput.eEarlyMiss => "TOO EARLY", _ => "TOO LATE",
        }, 1.8f);
    }

    public float GetFinalDirectionAngel() => Angle;

    /// <summary>He has to bring something over the ball.</summary>
    protected virtual bool HasToFindBall => false;

    public float GetFinalHorizontalForce()
    {
        var striker = Match.AtWork.Striker;
        // Whoever has all of his power everywhere has it without a scope, too.
        var most = striker.FullCircle >= 1 ? 100 : HasToFindBall || !hasPlayed ? OlderWays.MostPower : OlderWays.MostPowerNow(Match);
        return MathF.Min(Force, most) * striker.Power + striker.AddedPower;
    }

    public virtual float GetFinalVerticalForce() => Loft.IsLit ? 1 : 0;
    public void AbilityTimerFinish() => ability.Leave();
    public void AnimateAbilityButton() => ability.AnimateAbilityButton();

    // What only the scope and the lessons need.
    public int GetJoystickRegionId() => 0;
    public CustomVector2 GetRedDotPose() => new();
    public void UpdateBeforeGameStateChange(GameState left) { }
    public void UpdateAfterGameStateChange(GameState entered) { }
    public void UpdateBeforeGamePlayStateChange(GamePlayState left) { }
    public void InitiateTutorialNHelperCallBacks() { }
    public void OnFinishStepOutMoveAnimation() { }
    public void OnFinishStepInMoveAnimation() { }
    public void ShowTimingAssistRelatedEffect(bool on) { }
    public void UpdateTimingAssistEffect(bool on) => Match.UpdateGameTime(on ? 0.15f : 1);
    public bool GetJoystickTutorialShowStatus() => lesson.HasTime;
}
