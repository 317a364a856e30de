using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Where the shot shall go: a stick, keys, the wheel or a gamepad turn it, and a beam on the grass shows it.</summary>
public sealed class Steering : BattingPart
{
    private const float DegreesByWheel = 9;
    private const string HardSide = "hard side";

    /// <summary>He has read in a few balls what red and green mean.</summary>
    private bool knowsColours;

    /// <summary>So far a stick has to lean before it means a direction.</summary>
    private const float LeastLean = 0.14f;

    /// <summary>The way to the leg side that the coach asks for, and how far beside it is still right, in degrees.</summary>
    private const float LegSide = 310, NearLegSide = 5;

    private readonly ShotDirection beam;
    private float? warnedAt;

    public Steering(BattingControllerOptionC controls) : base(controls) =>
        beam = new SceneObject("Shot direction", Match.Object).Add<ShotDirection>(made => made.Match = Match);

    /// <summary>Clockwise from straight up the screen.</summary>
    public float Angle { get; private set; }

    /// <summary>Between walls: the place on them that he meant, when he hit.</summary>
    public Vector3? AimedWall { get; private set; }

    /// <summary>In this ball he has chosen a direction himself.</summary>
    public bool HasTurned { get; private set; }

    public float Straight => mBatsmanManager.Gaps.DefaultShotAngle;

    private Joystick Stick => Keys.Stick;

    /// <summary>How far a key turns the shot in each frame, as the player has set it.</summary>
    private static float DegreesByKey => MathF.Max(SettingData.Instance.coneSensitivity, 10) / 30;

    /// <summary>A swipe gives the direction by itself; without a mouse the keys do.</summary>
    private bool MayTurn => !Controls.HasPlayed && (Stick.IsActive || IsSwipe && Keys.Left.IsActive);

    public void BeginBall()
    {
        (HasTurned, knowsColours) = (false, Hud.NewKeys.HasUsed(HardSide));
        TurnTo(Straight);
        Stick.Value = Vector2.Zero;
    }

    public void TurnTo(float angle)
    {
        Angle = Angles.Wrap(angle);
        beam.mAngle = Stick.Heading = Angle;
        beam.mIsInGapZone = mBatsmanManager.Gaps.SeesGaps && mBatsmanManager.Gaps.IsInGap(Angle);
        Hud.ShowAim(Angle);
    }

    /// <summary>Stick and shot lean there by themselves: nobody has turned them.</summary>
    /// <param name="far">Share of the way that the stick can go.</param>
    public void Lean(float angle, float far = 1)
    {
        TurnTo(angle);
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(Angle));
        Stick.Value = new Vector2(sin, cos) * far;
    }

    public void TakeStick() => HasTurned = true;

    public void FollowStick(Vector2 value)
    {
        if (Controls.HasPlayed) return;
        if (value.Length() > LeastLean) TurnTo(float.RadiansToDegrees(MathF.Atan2(value.X, value.Y)));
        TellOfTurn();
    }

    /// <summary>Farther than a tap, the stick stays where it was put; a tap takes the direction back.</summary>
    public void LeaveStick(Vector2 value)
    {
        if (Controls.HasPlayed) return;
        if (value.Length() > LeastLean) Stick.Value = Vector2.Normalize(value);
        // Nobody takes back by a click what he doesn't see there.
        else if (Stick.IsUnseen) Readiness.AskForBall();
        else
        {
            Stick.Value = Vector2.Zero;
            TurnTo(Straight);
        }
    }

    /// <summary>Arrow keys turn the shot while the mouse aims, and a gamepad's stick says it at once.</summary>
    public void TurnByKeys()
    {
        if (Match.IsHeld || !MayTurn) return;
        var host = Game.Current.Host;
        if (host.Gamepad.Stick is var lean && lean != default)
        {
            HasTurned = true;
            Hud.NewKeys.Use("aim");
            FollowStick(lean);
            Stick.Value = Vector2.Normalize(lean);
            return;
        }
        var turn = (host.KeysHeld.Contains(Key.Right) || host.KeysHeld.Contains(Key.D) ? 1
            : 0) - (host.KeysHeld.Contains(Key.Left) || host.KeysHeld.Contains(Key.A) ? 1 : 0);
        // Whoever presses the signs of these keys with his mouse needs them in sight.
        if (turn != 0) Hud.NewKeys.Use("aim");
        turn += Keys.Turn.HeldCap switch { 0 => -1, 1 => 1, _ => 0 };
        if (turn != 0) Turn(turn * DegreesByKey);
    }

    public void TurnByWheel()
    {
        if (Game.Current.Host.Wheel is 0 || !MayTurn || !Keys.Left.IsActive || Match.IsHeld) return;
        Hud.NewKeys.Use("aim");
        Turn(Game.Current.Host.Wheel * DegreesByWheel);
    }

    private void Turn(float degrees)
    {
        HasTurned = true;
        Lean(Angle + degrees);
        TellOfTurn();
    }

    private void TellOfTurn()
    {
        Ball.Moments.Note(BallMoment.Turned);
        if (!IsTutorial) Hud.inGameFeedBackPanel.LeaveOnceRead();
        if (MathF.Abs(Angles.Between(Angle, LegSide)) < NearLegSide) Course?.Tell(CourseMoment.Aimed);
    }

    /// <summary>The coach asks for a shot to the leg side, or for none in particular.</summary>
    public void AskForLegSide(bool on) => beam.Goal = on ? (LegSide, NearLegSide) : null;

    public void ShowBeam()
    {
        (beam.isLoft, beam.IsHeld) = (Loft.IsOn, Stick.IsHeld);
        Hud.mMinimapController.UpdateMinimapArrowImgColor(Loft.IsOn, beam.IsAgainstBall);
        beam.Object.SetActive(Keys.Left.IsActive && (Stick.IsActive || IsSwipe && HasTurned) && mCurrentGamePlayState < GamePlayState.eCalculateShotData);
    }

    /// <summary>Beside the scope he reads what the board is worth to which he turns his shot.</summary>
    public bool TellsOfBoard => beam.TellsOfBoard;

    public void HideBeam() => beam.Object.SetActive(false);
    public void ShowTechnique() => beam.ShowConeSizeWithEffect();
    public void Remove() => beam.OrNull()?.Object.Destroy();

    /// <summary>The beam is red: as long as a player is new, he reads why, and sees in green where it would be easier, while he can still turn it.</summary>
    public void WarnOfHardSide()
    {
        const int knowsRed = 12;
        const float green = 12;
        var words = Keys.TooHard;
        var isHard = Keys.Left.IsActive && Stick.IsActive && Fixture.GetCurrentMatchCount <= knowsRed && !IsTutorial
            && mCurrentGamePlayState <= GamePlayState.eBowlerThrowBall && beam.IsAgainstBall;
        words.SetActive(isHard && !knowsColours && mCurrentGamePlayState < GamePlayState.eBowlerThrowBall 
            && !HitMoment.IsNamingZone && !Hud.IsSomethingSaid);
        if (words.IsActive) Hud.NewKeys.Use(HardSide);
        float? hard = isHard ? Angle : null;
        if (hard == warnedAt) return;
        warnedAt = hard;
        var turn = isHard ? Report.Words.TurnToEasierSide(Angle) : null;
        beam.Goal = turn is { } by ? (Angles.Wrap(Angle + by), green) : null;
        words.Text = "HARD TO HIT THERE" + (turn is { } way ? ": TURN TO THE GREEN" + BattingFeedbackController.KeyFor(way) : "");
    }

    /// <summary>A batter's technique keeps the shot near its aim, and always within the part of the ground that was meant.</summary>
    public void Scatter()
    {
        AimedWall = IsOutdoor ? null : Tables.Get<ArenaTable>("arena").AimedAt(mBatsmanManager.GetStrikerBatsmanPosRoot with { Y = 0 }, Angle, Loft.IsOn);
        // A swipe says the direction in the last moment, so less is left to chance.
        var technique = mBatsmanManager.GetStrikerTechniqueAngle * (IsSwipe ? 0.3f : 1);
        var (from, to) = Zones.GetZoneLimitAngle(Zones.GetZoneIdBasedOnAngle(Angle));
        if (from > to) (from, to) = Angle > 345 ? (from, to + 360) : (from - 360, to);
        Angle = Angles.Wrap(Chance.Float(MathF.Max(Angle - technique, from), MathF.Min(Angle + technique, to)));
    }

    /// <summary>Balls without a look at the direction: later on the player is reminded of it.</summary>
    public void CountUnusedStick()
    {
        if (!HasTurned) Lesson.TutorialController.IncreaseJoyStickNotInUseBallCounter(1);
        HasTurned = false;
    }
}
