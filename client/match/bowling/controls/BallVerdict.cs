using Quorvale.Engine;

namespace Quorvale;

/// <summary>What the ball has become when it is let go, and what the bowler reads of it.</summary>
public sealed class BallVerdict : BowlingPart
{
    /// <summary>Degrees: a ball that turns less keeps its line, and from the second on nobody overlooks it.</summary>
    private const float LeastTurn = 2, MuchTurn = 5;

    private const float LeastSwing = 0.3f;

    private readonly Label word, meaning;
    private readonly Sunburst trickLight;
    private readonly TrickBurst burst;

    public BallVerdict(BowlingControllerOptionF controls) : base(controls)
    {
        Words = new Widget(controls.Object, "verdict") { Place = Place.Fill(), TakesInput = false };
        trickLight = new Sunburst(Words, 460, Role.Violet) { Place = Place.Bottom(338) };
        word = new Label(Words, "", Style.Title, Colour.White) { Place = Place.Bottom(532), Outline = 6, Drop = 5 };
        meaning = new Label(Words, "", Style.Heading, Colour.White) { Place = Place.Bottom(468), Outline = 6, Drop = 4 };
        burst = new TrickBurst(controls.Object);
    }

    public Widget Words { get; }

    public BowledAs Kind { get; private set; }

    /// <summary>Where the needle stood, or that time was over.</summary>
    public int NoBallReason { get; private set; }

    private bool IsTurning => MathF.Round(Needle.Degrees) >= LeastTurn;
    private bool IsSwinging => !IsTurning && MathF.Abs(Sling.Lean) >= LeastSwing;
    private bool GoesAway => (IsSwinging ? Sling.Lean < 0 : Needle.Turn > 0) != StrikerIsLefty;

    /// <summary>No cutter without a cut.</summary>
    private string NameOfBall => IsTurning ? Needle.Meter.NameOf(Needle.Turn) : !IsSwinging ? "STRAIGHT BALL" : GoesAway ? "OUTSWINGER" : "INSWINGER";

    /// <summary>Cutters and breaks are words; what counts is where the ball goes.</summary>
    private string WayOfBall => !IsTurning && !IsSwinging ? LineAtStumps
        : $"{(IsSwinging ? "SWINGS" : Needle.Degrees >= MuchTurn ? "TURNS SHARPLY" : "TURNS")} {(GoesAway ? "AWAY FROM" : "IN AT")} {Striker.GetCharacterData.mCharacterName.ToUpperInvariant()}";

    /// <summary>A ball that keeps its line is as good as that line.</summary>
    private string LineAtStumps
    {
        get
        {
            if (Trajectory.mIsBallWillHitOnWicket) return "AT THE STUMPS";
            var across = Trajectory.AtStumps.X;
            return MathF.Abs(across) <= Umpire.StumpHalfWidth ? "OVER THE STUMPS"
                : across > 0 != StrikerIsLefty ? "OUTSIDE OFF STUMP"
                : "OUTSIDE LEG STUMP";
        }
    }

    public void BeginBall() => (NoBallReason, Kind) = (0, BowledAs.Nothing);

    public void Clear()
    {
        Kind = BowledAs.Nothing;
        word.Text = meaning.Text = "";
        word.OwnColour = null;
        trickLight.SetActive(false);
    }

    /// <summary>The ability bowls this ball.</summary>
    public void LeaveToAbility() => Kind = BowledAs.Ability;

    /// <summary>Time was over before he had let go.</summary>
    public void NoteLateness() => NoBallReason = 3;

    public void Judge()
    {
        var (field, meter) = (Needle.Stop(), Needle.Meter);
        if (Kind == BowledAs.Ability) return;
        switch (meter.allSegmentsType[field])
        {
            case TopBarSegmentTypes.eNoBall:
                Kind = BowledAs.NoBall;
                NoBallReason = field == meter.IstSegmentIndex ? 1 : 2;
                (word.Text, meaning.Text) = ("NO BALL", "RED ZONES COST A RUN");
                Charge.Refuse();
                break;
            case TopBarSegmentTypes.eSpecialZone:
                Kind = BowledAs.Trick;
                (word.Text, meaning.Text) = (Charge.NameOfTrick, meter.Class.Gain);
                Sling.AddTrick(VariationBall.Prepare(Match));
                ShowTrick();
                Charge.Empty();
                break;
            default:
                Kind = BowledAs.Fair;
                // In a lesson the ball is called what the pupil has just switched on.
                word.Text = IsTutorial && mAbilityManager.IsBowlingAbilityTriggered()
                    ? CurrentBowler.GetCharacterData.abilityName.ToUpperInvariant() : NameOfBall;
                Charge.Earn();
                break;
        }
        word.Punch(1.3f, 0.25f);
    }

    /// <summary>Only when the ball is in the bowler's hand its way is known.</summary>
    public void TellWay()
    {
        if (Kind == BowledAs.Fair) meaning.Text = WayOfBall;
    }

    /// <summary>He has hit the smallest field: that is a little victory before the ball is bowled.</summary>
    private void ShowTrick()
    {
        burst.Begin(Needle.Dial.Tip);
        trickLight.SetActive(true);
        trickLight.Scale = 0;
        trickLight.ScaleTo(1, 0.3f).With(Eases.BackOut);
        HapticsController.CallOneShotHaptics(HapticsEvent.BowlingMaxPull);
    }

    /// <summary>Needle, band and word have the colour of the field in which the needle has stopped.</summary>
    public void ShowColour()
    {
        Needle.Dial.IsColoured = true;
        (Sling.Band.Verdict, word.OwnColour) = (Needle.Dial.Verdict, Needle.Dial.Verdict);
    }
}

/// <summary>What a ball was when it left the hand.</summary>
public enum BowledAs { Nothing, Ability, NoBall, Fair, Trick }
