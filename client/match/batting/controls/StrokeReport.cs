using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>What the player learns of his stroke: power, time and direction, and why it failed.</summary>
public sealed class StrokeReport : BattingPart
{
    private readonly Label flying;
    private readonly StrokeWord miss;
    private readonly ShotFeedback readings;
    private readonly RingBurst burst;

    public StrokeReport(BattingControllerOptionC controls) : base(controls)
    {
        var stage = controls.Object;
        flying = new Label(stage, "", Style.Tag, Colour.White)
        {
            Place = Place.BottomLeft().About(0.5f, 0.5f), Outline = 4, Drop = 2, Name = "power that flies off",
        };
        miss = new StrokeWord(stage);
        readings = new ShotFeedback(stage) { Place = ShotFeedback.Corner };
        burst = new RingBurst(stage) { Place = Place.BottomLeft().About(0.5f, 0.5f) };
        Words = stage.Add<BattingFeedbackController>(made => made.InitBattingFeedbackController(Match));
    }

    public BattingFeedbackController Words { get; }

    /// <summary>In percent, once the shot is played.</summary>
    private float Power => Controls.HasMissed ? 0 : ShotForce.CheckForAnyPenalty(Overlap.Power);

    public void Judge(BatsmanOutput output, string word, float ballZ)
    {
        readings.Moment = mBatsmanManager.mTimingRange.GetTimingPercentage(ballZ);
        ShowReadings(output, word);
        if (output <= BatsmanOutput.eAverageShot && !Controls.HasMissed)
            Controls.Run(Words.TellWhereItGoes(output, Power, Overlap.DotInScope, Steering.Angle, ShowPlacement, aimedWall: Steering.AimedWall));
        else Words.ShowFeedbackAfterBallDelivered(output, Hand.HasTaken, Controls.HasMissed);
    }

    /// <summary>Only what explains this shot is shown, and the reading that the striker's class lives by stands out.</summary>
    private void ShowReadings(BatsmanOutput output, string word)
    {
        var (force, wait) = (Power, Shot.SecondsUntilBat);
        readings.Favourite = Controls.Striking;
        readings.Contact = output.IsHit() && !Controls.HasMissed ? Overlap.DotInScope / (Scope.Width / 2) : null;
        // The bar over the scope lends its colour to all that is told of the power.
        readings.PowerColour = flying.Tint = Scope.PowerColour ?? SKColors.White;
        switch (output)
        {
            case <= BatsmanOutput.eAverageShot:
                readings.Show(ShotFeedback.PowerWord(force), word, null, force, wait: wait);
                HudDisplayUpdate.ShowBattingShotFeedBackInHud(word, output.Colour(), force);
                break;
            case BatsmanOutput.eOutsideEdge or BatsmanOutput.eInsideEdge:
                // Where his aim was good, his timing is to blame.
                readings.Show("MIN", Overlap.EdgeZone > 0 ? null : word, null, wait: wait);
                Controls.After(wait, () => miss.TellEdge(output, Scope.At - new Vector2(0, 40)));
                break;
            case BatsmanOutput.eOutOfScope: readings.Show("MISSED", word, null, fault: BattingClass.ePowerHitter); break;
            case BatsmanOutput.eEarlyMiss or BatsmanOutput.eLateMiss:
                readings.Show(null, word, null, fault: BattingClass.eTimingMaster);
                miss.TellMiss(output, Note.Beside.At, StrikerIsLefty);
                HudDisplayUpdate.ShowBattingShotFeedBackInHud(word, output.Colour(), 0);
                break;
            case BatsmanOutput.eIncorrectBatsmanPos: readings.Show(null, null, "MISS", fault: BattingClass.ePlacementMaster); break;
        }
    }

    private void ShowPlacement(ShotFate fate)
    {
        readings.Placement = ShotForce.mPenaltyPercentage > 0 ? ShotReading.Penalty(ShotForce.mPenaltyPercentage)
            : fate switch { ShotFate.Covered => "AT A FIELDER", ShotFate.Board => "ON THE BOARD", ShotFate.Gap => "ROOM TO RUN", _ => "IN THE GAP" };
        Hud.mMinimapController.GapHint.UpdatePrecisionFeedBack(fate == ShotFate.Covered);
    }

    /// <summary>Whoever has hit it perfectly feels, hears and sees it before he knows where it goes.</summary>
    public void FeelStroke()
    {
        var isPerfect = Shot.CurrentBatsmanOutput == BatsmanOutput.ePerfectShot && !Controls.HasMissed;
        Burst(isPerfect);
        if (isPerfect) Sounds?.PlayBeside(nameof(SoundLibary.UIInteractionSounds.SweetSpot));
    }

    /// <summary>The power leaps out of the scope when bat and ball have met, away from the batter, and flies to where it is read.</summary>
    public void LetPowerFly()
    {
        // Soon the picture leaves the batter, and a number in the grass would be nobody's.
        const float leap = 0.2f, stay = 0.1f, flight = 0.3f, grown = 2.2f;
        // Of an edge there is a word already.
        if (Shot.CurrentBatsmanOutput.IsEdge()) return;
        var aside = new Vector2(StrikerIsLefty ? -250 : 250, 210);
        flying.CancelTweens();
        flying.SetActive(true);
        flying.Text = Controls.HasMissed ? "NO" : ShotFeedback.PowerWord(Power);
        (flying.At, flying.Opacity, flying.Scale) = (Scope.At, 1, 1);
        // A hint may stop the match meanwhile.
        flying.ScaleTo(grown, leap).InRealTime().Then(() => flying.ScaleTo(1, flight).After(stay).InRealTime());
        flying.SlideTo(Scope.At + aside, leap).InRealTime()
            .Then(() => flying.SlideTo(readings.PowerAt, flight).After(stay).InRealTime().Then(() => flying.SetActive(false)));
    }

    /// <summary>A power hitter's scope comes with a bang.</summary>
    public void ShowStrength()
    {
        var whole = Scope.Scale;
        Scope.Scale = 0.01f;
        Scope.ScaleTo(1.3f, 0.2f).Then(() => Scope.ScaleTo(whole, 0.1f));
        Burst();
    }

    private void Burst(bool isPerfect = false)
    {
        burst.At = Scope.At;
        burst.Begin(isPerfect);
    }

    /// <summary>Taunts stand in its place.</summary>
    public void GiveWayToTaunts()
    {
        if (!readings.IsActive || !mTauntSytem.IsOffering) return;
        readings.Hide();
        flying.SetActive(false);
    }

    public void HideReadings() => readings.Hide();
    public void LetReadingsFade() => Controls.After(2.5f, () => readings.Hide(0.4f));

    /// <summary>What has leapt out of the last stroke; its readings stay for a while.</summary>
    public void HideWords()
    {
        flying.SetActive(false);
        miss.SetActive(false);
    }
}
