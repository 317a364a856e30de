using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>How well a player sees, aims and times. Errors are those of one in three balls.</summary>
/// <param name="AimError">Units of the canvas between the middle of the scope and the ball.</param>
/// <param name="Greed">Share of balls that somebody without any judgement lifts whoever stands there.</param>
/// <param name="Loft">Share of balls that he lifts, whatever the field looks like; without it he lifts a ball where nobody can catch it.</param>
public sealed record Skill(string Name, float TimingError, float Judgement, float LengthError, float AimError, float? Loft = null, float Greed = 0.3f)
{
    public static Skill Of(string name) => name switch
    {
        "poor" => new Skill(name, 0.097f, 0.37f, 2f, 31),
        "good" => new Skill(name, 0.033f, 0.87f, 0.75f, 10),
        // He lets the ball lie on the rim of his scope, and finds it with the edge of his bat.
        "unsteady" => new Skill(name, 0.02f, 0.9f, 1, 60, Loft: 0, Greed: 0),
        _ => new Skill("fair", 0.057f, 0.65f, 1.35f, 17),
    };
}

/// <summary>A player at the controls: he bats, runs and bowls through the same interfaces as a hand on the mouse.</summary>
public sealed class ScriptedPlayer : Component, IBattingControllerOptionType, IBowlingControllerOptionType
{
    private Chance chance = new(99);
    private IControllerPlayerType? seat;

    /// <summary>As the striker sees it: to his off side it is below 180.</summary>
    private float angle;

    private float force, loft, playAt, speed, spin;
    private bool played, stays, planned, hasMoved, isOutOfScope;
    private int edge, called;
    private float usualPace, aims;
    private double looksAt;
    private (BallResult Result, int Direction, Vector3 Where, Vector3 Size)[]? boards;

    public int Seed { set => chance = new Chance(value + 99); }
    public Skill Skill { get; set; } = Skill.Of("fair");

    /// <summary>What he means to bowl next: where it lands, its speed in percent, its share of the turn. Without a plan he bowls as it comes.</summary>
    public Func<(float Across, float Depth, float Speed, float Turn)>? Planned { get; set; }

    /// <summary>Degrees, clockwise from straight down the pitch, in which he wants to hit. Without them he looks for a gap.</summary>
    public Func<float>? Aimed { get; set; }

    /// <summary>He comes down the pitch to every slow bowler, and the ball passes his bat.</summary>
    public bool IsLured { get; set; }

    public PhysicsSceneManager Match { get; set; } = null!;

    protected override void OnStarted() => Match.GamePlayStateChanged += (_, state) =>
    {
        if (state != GamePlayState.eBallLoopInitiate) return;
        played = stays = planned = hasMoved = false;
        (looksAt, called, aims) = (0, 0, 0);
    };

    protected override void OnUpdate()
    {
        TakeSeat();
        switch (Match.mCurrentGamePlayState)
        {
            case GamePlayState.eWaitingForAbility when !Match.Ball.isBattingAblilityClicked && !Match.Ball.isBowlingAbilityTriggered: UseAbility(); break;
            // A batter at another device needs a moment to call his ability.
            case GamePlayState.eBowlingControlSelection when Match.IsBowling && !played && (aims += Time.Delta) > (Match.Exchange == null ? 0 : 0.5f): Bowl(); break;
            case GamePlayState.eBowlerRunnerUp when Match.IsBatting && !hasMoved: ComeDownThePitch(); break;
            case GamePlayState.eBowlerAboutToThrowBall when Match.IsBatting: PlanShot(); break;
            case GamePlayState.eBowlerThrowBall when Match.IsBatting && !played && Match.BallPosition.Z <= playAt:
                played = true;
                Match.Shot.OnBattingControllerUp(isOutOfScope || IsLured, edge);
                break;
            case GamePlayState.eBallInField when Match.IsBatting: ThinkOfRun(); break;
        }
    }

    /// <summary>He goes away from his seat: what he leaves there are the controls that a hand would find.</summary>
    public void Leave()
    {
        Destroy();
        if (Match.mGamePlayUIController.playerControllerType is not { } controls || !ReferenceEquals(controls, seat)) return;
        controls.SetControllerOptionType(Match.Fixture.currentControllerOption);
        if (Match.mCurrentGamePlayState > GamePlayState.eBowlingControlSelection) return;
        for (var state = GamePlayState.eBallLoopInitiate; state <= Match.mCurrentGamePlayState; state++) controls.UpdateAfterGamePlayStateChange(state);
    }

    /// <summary>As soon as there is one, but not with the very first ball.</summary>
    private void UseAbility()
    {
        if (Match.Innings.ballCounter < 1) return;
        if (Match.IsBatting && Match.AbilityUse.CheckForBattingAbilityShow()) Match.AbilityUse.OnClickBattingAbilityBtn();
        else if (Match.IsBowling && Match.AbilityUse.ShowAbilityForPlayer(aIsBatsman: false)) Match.AbilityUse.OnClickBowlingAbilityBtn();
    }

    private void TakeSeat()
    {
        var now = Match.mGamePlayUIController.playerControllerType;
        if (ReferenceEquals(now, seat)) return;
        seat = now;
        if (now is BattingController batting) batting.SetControllerOptionType((IBattingControllerOptionType)this);
        if (now is BowlingController bowling) bowling.SetControllerOptionType((IBowlingControllerOptionType)this);
    }

    /// <summary>Sometimes he meets a slow bowler halfway. Whoever misses then is stumped.</summary>
    private void ComeDownThePitch()
    {
        hasMoved = true;
        if (Match.CurrentBowler.GetMyBowllingClass.IsSpinBowlingClass() && (IsLured || chance.Float() < 0.25f) && Match.AtWork.Striker.CanStep)
            Match.Footwork.OnStrikerMoveState(2);
    }

    /// <summary>Looks for a gap, chooses force, and decides when to let go.</summary>
    private void PlanShot()
    {
        if (planned) return;
        planned = true;
        var mayLift = Match.AtWork.Striker.CanLift;
        loft = chance.Float() < (Skill.Loft ?? 0) && mayLift ? 1 : 0;
        AimScope();
        // Who sees well tries in his mind until a stroke fits the ball.
        var (best, least) = (0f, float.MaxValue);
        for (var tries = 0; tries < 1 + 5 * Skill.Judgement && least > 0; tries++)
        {
            angle = Mirrored(Aimed?.Invoke() ?? (chance.Float() < Skill.Judgement ? InGap() : Somewhere()));
            Match.ShotSearch.CalculateBattingShotDataV2(angle, force, false);
            var cost = Match.ShotSearch.mPerfectDataIndex < 0 ? 100
                : Skill.Judgement < 0.5f ? 0
                : Match.ShotForce.GetPenaltyPercentage(Match.ShotSearch.mCurrentZoneId);
            if (cost < least) (best, least) = (angle, cost);
        }
        angle = best;
        Match.ShotSearch.CalculateBattingShotDataV2(angle, force, false);
        // He lifts what suits him, where nobody can catch it. And now and then the wish for a six is stronger than his judgement.
        var isGreedy = chance.Float() < (1 - Skill.Judgement) * Skill.Greed;
        if (Skill.Loft == null && mayLift
            && (isGreedy || chance.Float() < Skill.Judgement && (least == 0 || chance.Float() > Skill.Judgement) && IsNobodyUnder()))
        {
            loft = 1;
            AimScope();
        }
        angle = Angles.Wrap(angle + chance.Float(-1, 1) * Match.mBatsmanManager.GetStrikerTechniqueAngle);
        Match.StrokeTiming.UpdateTimingBasedOnBatBallConnectionPose();
        var perfect = Match.StrokeTiming.GetTimingRange(BatsmanHitTiming.ePerfectTiming);
        var metresPerSecond = 1 / Match.Delivery.myBowlingData.finalSpeedValue;
        playAt = (perfect.X + perfect.Y) / 2 + (Normal() * Skill.TimingError + FooledByPace()) * metresPerSecond;
    }

    /// <summary>Seconds that he is too early because the ball comes slower than the last ones did: nobody's hand forgets them quite.</summary>
    private float FooledByPace()
    {
        const float metres = 20, share = 0.2f;
        var pace = Match.Delivery.myBowlingData.finalSpeedValue;
        var surprise = usualPace == 0 ? 0 : (pace - usualPace) * metres;
        usualPace = usualPace == 0 ? pace : float.Lerp(usualPace, pace, 0.5f);
        return surprise * (1 - Skill.Judgement) * share;
    }

    /// <summary>Brings the scope over the ball, as well as his hand can: the farther off, the weaker the shot, until only an edge is left of it.</summary>
    private void AimScope()
    {
        const float dot = 72;
        var (table, strength) = (Tables.Get<BattingTable>("batting-controls"), Match.AtWork.Striker);
        var scale = table.ScaleFor(Match.Striker.GetCharacterData.mBattingClass, loft == 1) * strength.ScopeSize;
        var (outer, inner) = ((table.OuterZone * scale + dot) / 2, (table.InnerZone * scale + dot) / 2);
        var off = new Vector2(Normal(), Normal()) * Skill.AimError + LateTurn * chance.Float(0, 1 - Skill.Judgement);
        // Who is shown something false goes for it now and then: the sharper his eye, the less often.
        if (Match.AtWork.View.Deceives && chance.Float() > Skill.Judgement) off += new Vector2(outer * 1.2f, 0);
        isOutOfScope = off.Length() > outer;
        edge = off.Length() <= inner ? 0 : off.Y > 0 ? off.X < 0 ? 2 : 3 : off.X < 0 ? 1 : 4;
        force = MathF.Max(25, BattingTable.PowerAt(off.Length(), (inner, strength.FullCircle * inner), (strength.Rim, strength.Middle))) * strength.Power
            + strength.AddedPower;
    }

    /// <summary>The red ball first goes on as if it did not turn, and then moves: so far his hand has still to follow it.</summary>
    private Vector2 LateTurn => Camera.Main is { } camera
        ? camera.ToCanvas(Match.Trajectory.GetOffsetPoseFromPredictedPose()) - camera.ToCanvas(Match.Trajectory.GetPredictedBallHitPos()) : default;

    /// <summary>Where a lofted ball comes down if he meets it well, there is nobody near; or it comes down behind the rope.</summary>
    private bool IsNobodyUnder()
    {
        const float gravity = 9.81f, near = 20;
        var (way, zone) = (Mirrored(angle), Match.ShotSearch.mCurrentZoneId);
        var stroke = Match.Fixture.shotCollectionSytem.mBattingShotDataList[Match.ShotSearch.mCurrentShotIndex];
        var (along, up) = Match.ShotForce.CleanSpeeds(stroke, force * (1 - Match.ShotForce.GetPenaltyPercentage(zone) / 100), true, zone);
        var bat = Match.mBatsmanManager.GetStrikerBatsmanPos;
        // In a hall it must fly over the boards: from there nobody catches it, and from a board everybody does.
        if (!Match.IsOutdoor && Tables.Get<ArenaTable>("arena") is var hall && Zones.GetPosition(way, along) is var over)
        {
            var seconds = MathF.Min(hall.HalfWidth / MathF.Abs(over.X), (over.Z > 0 ? hall.Front - bat.Z : bat.Z - hall.Back) / MathF.Abs(over.Z));
            return up * seconds - gravity / 2 * seconds * seconds > hall.Gallery;
        }
        var down = bat + Zones.GetPosition(way, along * 2 * up / gravity);
        return new Vector2(down.X, down.Z).Length() > Match.Fixture.GetCurrentStadiumSizeUnit + 2
            || Match.mFielderManager.FieldPlaces.All(fielder => Vector3.Distance(fielder, down) > near);
    }

    /// <summary>From the ground's frame to the striker's, and back.</summary>
    private float Mirrored(float way) => Angles.Wrap(Match.StrikerIsLefty ? 360 - way : way);

    /// <summary>Between the fielders.</summary>
    private float InGap()
    {
        var covered = FielderCoverAreaGenerater.UpdateFielderCoverAngleRangeList(Match.mFielderManager.FieldPlaces);
        var gaps = FielderCoverAreaGenerater.GetGapAngleList(covered, distance => loft == 0 || distance == 30);
        // Between walls he goes for the boards that are worth most, if there is room on the way to them.
        const float wide = 35;
        return (gaps.Count == 0 ? chance.Float(0, 360)
            : Match.IsOutdoor ? chance.Pick(gaps).Middle
            : gaps.MaxBy(gap => WorthOfBoard(gap.Middle) * MathF.Min(Angles.Wrap(gap.To - gap.From) / wide, 1) + chance.Float(0, 1.5f)).Middle)
            + chance.Float(-4, 4);
    }

    /// <summary>What he reads on the wall to which a ball would go along the ground.</summary>
    private float WorthOfBoard(float way)
    {
        const float step = 0.5f;
        boards ??= [.. Tables.Get<ArenaTable>("arena").Zones(StadiumManager.ArenaLayoutOf(Match.Fixture.mCurrentStadiumName))];
        var bat = Match.mBatsmanManager.GetStrikerBatsmanPos;
        for (var far = 5f; far < 80; far += step)
        {
            var at = bat + Zones.GetPosition(way, far) with { Y = 1 };
            foreach (var (result, _, where, size) in boards)
                if (Vector3.Abs(at - where) is var off && off.X * 2 < size.X + step && off.Y * 2 < size.Y && off.Z * 2 < size.Z + step)
                    return new BallWorth().Declared(result, BallResult.eNone, false);
        }
        return 0;
    }

    /// <summary>Who looks for no gap leaves the direction as the game has laid it, or turns it to any side in front of him.</summary>
    private float Somewhere() => chance.Float() < 0.5f ? Match.mBatsmanManager.Gaps.DefaultShotAngle : Angles.Wrap(chance.Float(-110, 110));

    /// <summary>
    /// He sees on the screen whether a run is safe, and the next one once he is home. The quicker he grasps it, the
    /// sooner he sets off; by then it may be too late.
    /// </summary>
    private void ThinkOfRun()
    {
        // For a ball that goes over the rope there is no sign, and no need to run.
        if (stays || Match.Runs.totalCountThroughRunning < called || Match.Foresight.mIsHitBoundary
            || Match.Chase.mCurrentFieldingState != FieldingState.eFielderDecided)
            return;
        if (looksAt == 0) looksAt = Time.Now + 0.2 + (1 - Skill.Judgement) * chance.Float(0.2f, 1);
        if (Time.Now < looksAt) return;
        stays = Match.Runs.SecondsToSpare <= 0;
        if (stays) return;
        (called, looksAt) = (called + 1, 0);
        Match.Runs.OnClickRunBnt();
    }

    private void Bowl()
    {
        played = true;
        SetField();
        var plan = Planned?.Invoke();
        speed = plan?.Speed ?? chance.Float(40, 100);
        spin = plan?.Turn ?? chance.Float(-1, 1);
        Match.Marker.PlaceMarker(plan?.Across ?? chance.Float(-0.3f, 0.5f),
            Math.Clamp((plan?.Depth ?? -6) + Normal() * Skill.LengthError * (plan == null ? 1 : 0.3f), -11.9f, -2.5f));
        Match.Delivery.OnFinalBowlingControl();
        Match.RunUp.OnBowlingControlLocked();
    }

    /// <summary>Who looks at the match sends his men out to the rope once a batter has lifted the ball over them.</summary>
    private void SetField()
    {
        const int usual = 0, deep = 1;
        var last = Match.scoreboard.GetBatterStats(Match.Striker.GetMyCharacterId)?.perBallData;
        var isHitting = last is { Count: > 0 } && last.Skip(last.Count - 3).Any(static ball => ball.totalRunsInBall >= 4);
        var field = isHitting && chance.Float() < Skill.Judgement ? deep : usual;
        if (field != Match.mFielderManager.Placement.currentSelectedPreset) Match.mGamePlayUIController.mMinimapController.FieldKeys.SetNewFieldPreset(field, true, true);
    }

    private float Normal() => chance.Float(-1, 1) + chance.Float(-1, 1) + chance.Float(-1, 1);

    // What the match reads.
    float IBattingControllerOptionType.GetFinalDirectionAngel() => Mirrored(angle);
    float IBattingControllerOptionType.GetFinalHorizontalForce() => force;
    float IBattingControllerOptionType.GetFinalVerticalForce() => loft;
    float IBowlingControllerOptionType.GetFinalSpeedValue() => speed;
    float IBowlingControllerOptionType.GetFinalSpinValue() => spin;
    float IBowlingControllerOptionType.GetFinalSwingValue() => 0;
    bool IBowlingControllerOptionType.GetNoBallStatus() => speed > 98.5f && Match.AtWork.Bowler.NoBalls;
    int IBowlingControllerOptionType.GetNoBallReason() => speed > 98.5f && Match.AtWork.Bowler.NoBalls ? 1 : 0;
    float IBowlingControllerOptionType.GetBallSkidPercentage() => Match.AtWork.Bowler.WithSkid(0);
    BowlingSpeedSelectedZone IBowlingControllerOptionType.GetCurrentBowlingSpeedSelectedZone() => BowlingSpeedSelectedZone.eFastZone;

    // What it tells, and this player does not need.
    public void InitController(IControllerPlayerType playerType) { }
    public void BreakOff() => played = false;
    public void UpdateBeforeGameStateChange(GameState left) { }
    public void UpdateAfterGameStateChange(GameState entered) { }
    public void UpdateBeforeGamePlayStateChange(GamePlayState left) { }
    public void UpdateAfterGamePlayStateChange(GamePlayState entered) { }
    public int GetJoystickRegionId() => 0;
    public CustomVector2 GetRedDotPose() => new();
    public void InitiateTutorialNHelperCallBacks() { }
    public void UpdateShotTimingUI(BatsmanHitTiming timing, BatsmanOutput output, float ballZPos, bool batsmanInLine) { }
    public void AnimateAbilityButton() { }
    public void OnFinishStepOutMoveAnimation() { }
    public void OnFinishStepInMoveAnimation() { }
    public void AbilityTimerFinish() { }
    public void ShowTimingAssistRelatedEffect(bool on) { }
    public void UpdateTimingAssistEffect(bool on) { }
    public bool GetJoystickTutorialShowStatus() => false;
    public bool GetAbilityTriggerStatus() => false;
    public void LockControlOnTimer(bool on) { }
    public void ClampBowlingSling(float clamp) { }
    public bool GetPitchMarkerAssitShowStatus() => false;
    public Vector3 GetBowlingMeterTipPose() => default;
}
