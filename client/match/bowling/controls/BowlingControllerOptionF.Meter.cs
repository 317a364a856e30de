using Quorvale.Engine;
using static Quorvale.BowlingTutorialV2Steps;

namespace Quorvale;

// The needle: how fast it goes, and what the ball becomes where it stops.
public sealed partial class BowlingControllerOptionF
{
    private float rotationSpeed = 0.8f, wayAcross;
    private bool isWayBack;

    private float currentSpin
    {
        get
        {
            var dominant = turn >= 0 == (match.Delivery.BallMovement.SpinDominantSide == 0);
            var most = dominant ? match.Delivery.BallMovement.SpinDominant : match.Delivery.BallMovement.SpinNonDominant;
            return MathF.Abs(turn) * MathF.Abs(MathF.Round((most + 0.35f) / 0.7f * 40 - 20));
        }
    }

    /// <summary>The harder the pull, the faster the needle; a batter of a higher level makes it faster still.</summary>
    private float LegSeconds
    {
        get
        {
            // In his first matches he has as much time for it as he had with his coach.
            if (match.IsTutorial || match.Fixture.HasTimeToLearn) return 1 - 0.2f * pull;
            var ahead = match.Delivery.GetBatsmanBowlerLevelDiff();
            var (least, most) = DataContainer.Instance.toursData.TunedBy is { } tour
                ? (tour.BowlerNeedleSpeedLevelDiffMin, tour.BowlerNeedleSpeedLevelDiffMax) : (Table.LevelSpeedLoss.X, Table.LevelSpeedLoss.Y);
            var loss = ahead < 1 ? 0 : least + (ahead - 1) / 13f * (most - least);
            var (fast, slow) = (Table.SecondsPerSegment.X, Table.SecondsPerSegment.Y);
            return (slow - pull * (slow - fast)) * (1 - loss / 100) * (meter.LastSegmentIndex - meter.IstSegmentIndex + 1);
        }
    }

    /// <summary>How many points his ball can be charged with: beginners have none.</summary>
    private int mVariationBarMaxLimit
    {
        get
        {
            var (steps, level) = (DataContainer.Instance.balancingValueHolder, match.mFielderManager.mCurrentBowler!.Attribute.mCurrentCharUpgradeLevel);
            return level >= steps.Character_VariationBall_Level_Variation_6 ? 5 : level >= steps.Character_VariationBall_Level_Variation_3 ? 3 : -1;
        }
    }

    /// <summary>The faster the arm, the more the ball skids on; the ball's own gear adds to it.</summary>
    private float SkidWithGear => match.AtWork.Bowler.WithSkid(skid);

    /// <summary>Lays out the meter of this bowler: whatever is at work widens it or takes fields out of it.</summary>
    private void UpdateCurentBowlingControlAllSegmentData()
    {
        var (own, now) = (match.mFielderManager.mCurrentBowler!.Attribute, match.AtWork.Bowler);
        var changes = new List<BowlingMeterRunTimeUpdate>();
        if (now.Turn > own.mSpin.X) changes.Add(BowlingMeterRunTimeUpdate.IncreaseMeter);
        // A pupil learns the needle first, then his ability: a trick ball among them would take its name away.
        if (!now.Variations || IsNeedleAlone) changes.Add(BowlingMeterRunTimeUpdate.NoVarationBall);
        if (match.IsTutorial || (!now.NoBalls && match.Innings.AreRedFieldsBroken)) changes.Add(BowlingMeterRunTimeUpdate.NoNoball);
        meter = new BowlingMeter(match.CurrentBowler.GetCharacterData, own.GetCurrentTurnLevelIndex, changes,
            turnsBothWays: now.Turn == now.OtherTurn, isLesson: match.IsTutorial);
        dial.Pin = meter.Class.Pin;
        dial.ShowFields([.. meter.allSegmentsType.Select(static kind => kind switch
        {
            TopBarSegmentTypes.eNoBall => NeedleField.NoBall, TopBarSegmentTypes.eSafeZone => NeedleField.Safe,
            TopBarSegmentTypes.eSpecialZone => NeedleField.Variation, _ => NeedleField.Outside,
        })]);
    }

    private bool IsNeedleAlone => match.IsTutorial
        && (match.Lesson.TutorialController.currentBowlingTutorialSteps <= HoldNDragBall || match.mAbilityManager.IsBowlingAbilityTriggered());

    /// <summary>With the booster against no-balls the red fields break away when the ball is pulled for the first time.</summary>
    private void UpadateSegmentDataForNoBallConsumable()
    {
        if (match.Innings.AreRedFieldsBroken || match.AtWork.Bowler.NoBalls || meter.allSegmentsType[meter.IstSegmentIndex] != TopBarSegmentTypes.eNoBall)
            return;
        match.Innings.AreRedFieldsBroken = true;
        foreach (var field in new[] { meter.IstSegmentIndex, meter.LastSegmentIndex }) dial.Break(field, NeedleField.NoBall);
        UpdateCurentBowlingControlAllSegmentData();
        dial.Punch(1.12f, 0.3f);
    }

    /// <summary>The batter's gear has taken the variation ball out of the meter: once in an over the bowler sees it go.</summary>
    private void BreakVariationField()
    {
        if (meter.HasVariation || match.IsTutorial || match.Innings.ballCounter is not (0 or 6)) return;
        dial.Break(meter.GetVaitionballIndex, NeedleField.Variation);
    }

    /// <summary>Before the needle runs the bowler may look where a ball that turns would go.</summary>
    private void LookAtTurn()
    {
        var pressed = Pressed;
        if (turns.IsActive) turns.Step += (pressed.Contains(Key.X) ? 1 : 0) - (pressed.Contains(Key.Z) ? 1 : 0);
        turn = -turns.Step / (float)TurnSteps.Most;
    }

    private void MoveNeedle()
    {
        wayAcross += Time.Delta / rotationSpeed;
        if (wayAcross >= 1)
        {
            // Each way across is run at the speed that the pull has at its start.
            (wayAcross, isWayBack, rotationSpeed) = (wayAcross % 1, !isWayBack, LegSeconds);
        }
        needle = float.Lerp(meter.Start, meter.End, isWayBack ? 1 - wayAcross : wayAcross);
        turn = meter.TurnAt(needle);
    }

    /// <summary>Degrees: a ball that turns less keeps its line, and from the second on nobody overlooks it.</summary>
    private const float LeastTurn = 2, MuchTurn = 5;

    private const float LeastSwing = 0.3f;

    private bool IsTurning => MathF.Round(currentSpin) >= LeastTurn;
    private bool IsSwinging => !IsTurning && MathF.Abs(lean) >= LeastSwing;
    private bool GoesAway => (IsSwinging ? lean < 0 : turn > 0) != match.StrikerIsLefty;

    /// <summary>No cutter without a cut.</summary>
    private string NameOfBall => IsTurning ? meter.NameOf(turn) : !IsSwinging ? "STRAIGHT BALL" : GoesAway ? "OUTSWINGER" : "INSWINGER";

    /// <summary>Cutters and breaks are words; what counts is where the ball goes.</summary>
    private string WayOfBall => !IsTurning && !IsSwinging ? LineAtStumps
        : $"{(IsSwinging ? "SWINGS" : currentSpin >= MuchTurn ? "TURNS SHARPLY" : "TURNS")} {(GoesAway ? "AWAY FROM" : "IN AT")} {match.Striker.GetCharacterData.mCharacterName.ToUpperInvariant()}";

    /// <summary>A ball that keeps its line is as good as that line.</summary>
    private string LineAtStumps
    {
        get
        {
            var at = Array.Find(match.Trajectory.dataHolder, static point => point.Z <= -13.5f);
            if (MathF.Abs(at.X) <= Umpire.StumpHalfWidth) return at.Y <= Umpire.StumpHeight ? "AT THE STUMPS" : "OVER THE STUMPS";
            return at.X > 0 != match.StrikerIsLefty ? "OUTSIDE OFF STUMP" : "OUTSIDE LEG STUMP";
        }
    }

    private string VariationName => VariationBall.NameOf(match.CurrentBowler.GetCharacterData, meter.Class.Variation.ToUpperInvariant());

    private void NeedleCalculator()
    {
        turn = meter.TurnAt(needle);
        if (currentBallSpeedBaseSegment == Ball.Ability) return;
        var segment = meter.GetcurrentRotationIndexFromNeedleMeter(needle);
        switch (meter.allSegmentsType[segment])
        {
            case TopBarSegmentTypes.eNoBall:
                currentBallSpeedBaseSegment = Ball.NoBall;
                noBallReason = segment == meter.IstSegmentIndex ? 1 : 2;
                (word.Text, meaning.Text) = ("NO BALL", "RED ZONES COST A RUN");
                charge.Refuse();
                break;
            case TopBarSegmentTypes.eSpecialZone:
                currentBallSpeedBaseSegment = Ball.Special;
                (word.Text, meaning.Text) = (VariationName, meter.Class.Gain);
                BowlVariation();
                ShowTrick();
                charge.Empty();
                break;
            default:
                currentBallSpeedBaseSegment = Ball.Normal;
                // In a lesson the ball is called what the pupil has just switched on.
                word.Text = match.IsTutorial && match.mAbilityManager.IsBowlingAbilityTriggered()
                    ? match.CurrentBowler.GetCharacterData.abilityName.ToUpperInvariant() : NameOfBall;
                if (match.Innings.variationBallCounter >= mVariationBarMaxLimit - 1) break;
                var full = ++match.Innings.variationBallCounter + 1;
                earned.Throw(null, dial.Tip, 0.5f, () => charge.Middle, Theme.Current[Role.Violet].Light, () => charge.Full = full);
                break;
        }
        word.Punch(1.3f, 0.25f);
    }

    /// <summary>He has hit the smallest field: that is a little victory before the ball is bowled.</summary>
    private void ShowTrick()
    {
        burst.Begin(dial.Tip);
        trickLight.SetActive(true);
        trickLight.Scale = 0;
        trickLight.ScaleTo(1, 0.3f).With(Eases.BackOut);
        HapticsController.CallOneShotHaptics(HapticsEvent.BowlingMaxPull);
    }

    /// <summary>
    /// The first point is there from the start. What the side's fair balls have earned it hands on from bowler to bowler: his plate fills up to it.
    /// </summary>
    private void ShowCharge()
    {
        charge.SetActive(mVariationBarMaxLimit > 0);
        if (mVariationBarMaxLimit > 0) match.Innings.variationBallCounter = Math.Min(match.Innings.variationBallCounter, mVariationBarMaxLimit - 1);
        var (full, isTakenOver) = (match.Innings.variationBallCounter + 1,
            match.Innings.ballCounter > 0 && match.Innings.ballCounter % 6 == 0 && !match.Innings.overStarted);
        charge.Begin(meter.Class.Pin, mVariationBarMaxLimit, isTakenOver ? 1 : full);
        if (isTakenOver) charge.FillUp(full);
        // What it stands on comes in a moment.
        if (charge.ActiveSelf && !match.IsTutorial) ExplainCharge();
    }

    /// <summary>Once for each length of the bar, and not while something else is explained.</summary>
    private void ExplainCharge()
    {
        var told = $"VariationBarIntro_Level{mVariationBarMaxLimit}";
        if (Preferences.GetInt(told) != 0) return;
        this.After(0.6f, Say);

        void Say()
        {
            if (!charge.IsActive || VanishTextPopUp.Instance.Active) return;
            // The ball that says what he does now still rolls over the picture.
            if (VanishTextPopUp.Instance.IsCovered)
            {
                this.After(0.2f, Say);
                return;
            }
            Preferences.Set(told, 1);
            // Beside it stands what he reads of his ball.
            VanishTextPopUp.Instance.ShowVanishTextPopUp(VanishingPopupItemTypes.ArrowDown, $"FAIR BALLS CHARGE YOUR {VariationName}",
                charge.Middle + new System.Numerics.Vector2(0, charge.Height / 2 + 6));
            // What the bowler before has earned stays in it.
            charge.Punch(1.15f, 0.3f);
        }
    }

    private void BowlVariation()
    {
        var gain = VariationBall.Prepare(match);
        skid = Math.Clamp(gain.SkidPercentage, -0.3f, 0.3f);
        lean *= 1 + gain.AirSwingPercentage / 100;
        additionalSpeedValue = gain.ExtraSpeedPercentage;
    }
}
