using Quorvale.Engine;

namespace Quorvale;

/// <summary>The needle over the bowler's meter: how fast it goes, and how the ball turns where it stops.</summary>
public sealed class TurnNeedle : BowlingPart
{
    private float place, wayAcross, secondsAcross = 0.8f;
    private bool isWayBack;

    public TurnNeedle(BowlingControllerOptionF controls) : base(controls)
    {
        Dial = new NeedleMeter(controls.Panel) { Place = Place.Bottom(210) };
        Steps = new TurnSteps(controls.Panel) { Place = Place.BottomLeft(48, 112) };
    }

    /// <summary>The fields of this bowler for this ball.</summary>
    public BowlingMeter Meter { get; private set; } = null!;

    /// <summary>Share of what the bowler can turn.</summary>
    public float Turn { get; private set; }

    public bool IsMoving { get; private set; }

    public NeedleMeter Dial { get; }

    /// <summary>What shows beforehand how a ball would turn.</summary>
    public TurnSteps Steps { get; }

    public float Degrees
    {
        get
        {
            var dominant = Turn >= 0 == (Delivery.BallMovement.SpinDominantSide == 0);
            var most = dominant ? Delivery.BallMovement.SpinDominant : Delivery.BallMovement.SpinNonDominant;
            return MathF.Abs(Turn) * MathF.Abs(MathF.Round((most + 0.35f) / 0.7f * 40 - 20));
        }
    }

    /// <summary>The harder the pull, the faster the needle; a batter of a higher level makes it faster still.</summary>
    private float LegSeconds
    {
        get
        {
            // In his first matches he has as much time for it as he had with his coach.
            if (IsTutorial || Fixture.HasTimeToLearn) return 1 - 0.2f * Sling.Pull;
            var ahead = Delivery.GetBatsmanBowlerLevelDiff();
            var (least, most) = DataContainer.Instance.toursData.TunedBy is { } tour
                ? (tour.BowlerNeedleSpeedLevelDiffMin, tour.BowlerNeedleSpeedLevelDiffMax) : (Table.LevelSpeedLoss.X, Table.LevelSpeedLoss.Y);
            var loss = ahead < 1 ? 0 : least + (ahead - 1) / 13f * (most - least);
            var (fast, slow) = (Table.SecondsPerSegment.X, Table.SecondsPerSegment.Y);
            return (slow - Sling.Pull * (slow - fast)) * (1 - loss / 100) * (Meter.LastSegmentIndex - Meter.IstSegmentIndex + 1);
        }
    }

    /// <summary>A pupil learns the needle first, then his ability: a trick ball among them would take its name away.</summary>
    private bool IsAlone => IsTutorial
        && (Lesson.TutorialController.currentBowlingTutorialSteps <= BowlingTutorialV2Steps.HoldNDragBall || mAbilityManager.IsBowlingAbilityTriggered());

    /// <summary>It rests where the meter of this ball begins.</summary>
    public void Rest()
    {
        LayOut();
        (place, Turn, wayAcross, isWayBack, IsMoving) = (Meter.Start, 0, 0, false, false);
        (Steps.Step, Steps.IsKnown) = (0, Hud.NewKeys.IsKnown("turn steps"));
        Dial.IsColoured = false;
    }

    /// <summary>Lays out the meter of this bowler: whatever is at work widens it or takes fields out of it.</summary>
    public void LayOut()
    {
        var (own, now) = (mFielderManager.mCurrentBowler!.Attribute, AtWork.Bowler);
        var changes = new List<BowlingMeterRunTimeUpdate>();
        if (now.Turn > own.mSpin.X) changes.Add(BowlingMeterRunTimeUpdate.IncreaseMeter);
        if (!now.Variations || IsAlone) changes.Add(BowlingMeterRunTimeUpdate.NoVarationBall);
        if (IsTutorial || (!now.NoBalls && Innings.AreRedFieldsBroken)) changes.Add(BowlingMeterRunTimeUpdate.NoNoball);
        Meter = new BowlingMeter(CurrentBowler.GetCharacterData, own.GetCurrentTurnLevelIndex, changes,
            turnsBothWays: now.Turn == now.OtherTurn, isLesson: IsTutorial);
        Dial.Pin = Meter.Class.Pin;
        Dial.ShowFields([.. Meter.allSegmentsType.Select(static kind => kind switch
        {
            TopBarSegmentTypes.eNoBall => NeedleField.NoBall, TopBarSegmentTypes.eSafeZone => NeedleField.Safe,
            TopBarSegmentTypes.eSpecialZone => NeedleField.Variation, _ => NeedleField.Outside,
        })]);
    }

    /// <summary>With the booster against no-balls the red fields break away when the ball is pulled for the first time.</summary>
    public void BreakRedFields()
    {
        if (Innings.AreRedFieldsBroken || AtWork.Bowler.NoBalls || Meter.allSegmentsType[Meter.IstSegmentIndex] != TopBarSegmentTypes.eNoBall) return;
        Innings.AreRedFieldsBroken = true;
        foreach (var field in new[] { Meter.IstSegmentIndex, Meter.LastSegmentIndex }) Dial.Break(field, NeedleField.NoBall);
        LayOut();
        Dial.Punch(1.12f, 0.3f);
    }

    /// <summary>The batter's gear has taken the variation ball out of the meter: once in an over the bowler sees it go.</summary>
    public void BreakVariationField()
    {
        if (Meter.HasVariation || IsTutorial || Innings.ballCounter is not (0 or 6)) return;
        Dial.Break(Meter.GetVaitionballIndex, NeedleField.Variation);
    }

    /// <summary>From here on the needle says how the ball turns.</summary>
    public void Start()
    {
        if (!IsMoving) secondsAcross = LegSeconds;
        IsMoving = true;
        Steps.SetActive(false);
    }

    public void Go()
    {
        if (IsMoving) Move();
        else if (!Controls.IsLocked) LookAtTurn();
        Dial.Needle = place;
        // Band and needle glow with the field that the needle crosses: one feels the moment come.
        if (IsMoving) (Dial.IsColoured, Sling.Band.Verdict) = (true, Dial.Verdict);
    }

    /// <summary>Before the needle runs the bowler may look where a ball that turns would go.</summary>
    private void LookAtTurn()
    {
        var pressed = Pressed;
        if (Steps.Step != 0) Hud.NewKeys.Use("turn steps");
        if (Steps.IsActive) Steps.Step += (pressed.Contains(Key.X) ? 1 : 0) - (pressed.Contains(Key.Z) ? 1 : 0);
        Turn = -Steps.Step / (float)TurnSteps.Most;
    }

    private void Move()
    {
        wayAcross += Time.Delta / secondsAcross;
        if (wayAcross >= 1)
        {
            // Each way across is run at the speed that the pull has at its start.
            (wayAcross, isWayBack, secondsAcross) = (wayAcross % 1, !isWayBack, LegSeconds);
        }
        place = float.Lerp(Meter.Start, Meter.End, isWayBack ? 1 - wayAcross : wayAcross);
        Turn = Meter.TurnAt(place);
    }

    /// <summary>In a lesson the coach has the last word on how the ball turns.</summary>
    /// <returns>The field in which it has stopped.</returns>
    public int Stop()
    {
        IsMoving = false;
        Turn = Match.Lesson.TutorialController.UpdateBallSpinForTutorial(Meter.TurnAt(place));
        return Meter.GetcurrentRotationIndexFromNeedleMeter(place);
    }
}
