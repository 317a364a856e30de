using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The disc on the pitch: where the bowler means the ball to land, and what the batter sees of it.</summary>
public sealed class Marker(PhysicsSceneManager match) : MatchPart(match)
{
    /// <summary>A drag that takes the marker across its whole range, in canvas units.</summary>
    public const float horizontalRangeForTouch = 400, verticalRangeForTouch = 420;

    /// <summary>The setting at which a drag takes it as far as that. At 0 it would not move at all, so the slowest hand still moves it.</summary>
    private const float UsualSensitivity = 60, LeastSensitivity = 10;

    /// <summary>The other side hears of the marker when it has moved so far.</summary>
    private const float TellMarkerAfter = 0.2f;

    /// <summary>Seen very flat, a metre is hardly a point: then the hand has to go a longer way.</summary>
    private const float MostHaste = 6;

    /// <summary>Whoever sees it for the first time finds it at once, also beside the finger that shows how it is moved.</summary>
    public const float ScaleInLesson = 1.7f;

    /// <summary>In a lesson nobody bowls fuller than this.</summary>
    private const float FullestInLesson = -11;

    /// <summary>Metres from the middle of the pitch to its edges.</summary>
    private static readonly Vector2 HalfPitch = new(1.525f, 13);

    private bool markerMeetsBall;
    private Vector3 prevP3BrodcastPos;
    private Tween? markerGlide;
    public Vector3 PitchMarkerPosition { get; set; }
    public bool IsPitchMarkerShown { get; private set; }

    /// <summary>1 for the plain marker; a good bowler's is smaller.</summary>
    public float PitchMarkerScale { get; set; } = 1;

    /// <summary>Where the middle of the marker may lie.</summary>
    public float mRangPitchBourderX1 { get; private set; }

    public float mRangPitchBourderX2 { get; private set; }
    public float mRangPitchBourderZ1 { get; private set; }
    public float mRangPitchBourderZ2 { get; private set; }
    public float maxMarkerSortLength => mRangPitchBourderZ1;
    public float maxMarkerFullLength => mRangPitchBourderZ2;

    /// <summary>The pitch shows its lengths while the bowler looks for one.</summary>
    public bool IsPitchLengthShown { get; private set; }

    public void OnChangePitchMarkerMovingStatus(bool aIsMoving) => IsPitchLengthShown = aIsMoving && !IsTutorial && AtWork.View.Lengths;

    /// <summary>The bowler drags the marker; the range holds it back.</summary>
    public void UpdateMarkerPosition(Vector2 drag)
    {
        if (drag == Vector2.Zero) return;
        drag *= MathF.Max(SettingData.Instance.pitchMarkerSensitivity, LeastSensitivity) / UsualSensitivity;
        var x = Trajectory.P3.X - drag.X / horizontalRangeForTouch * (mRangPitchBourderX1 - mRangPitchBourderX2);
        var z = Trajectory.P3.Z - drag.Y / verticalRangeForTouch * (mRangPitchBourderZ1 - mRangPitchBourderZ2);
        PlaceMarker(Math.Clamp(x, mRangPitchBourderX2, mRangPitchBourderX1), Math.Clamp(z, mRangPitchBourderZ2, mRangPitchBourderZ1));
    }

    /// <summary>The marker stays under the hand that drags it, however far away it lies. The setting makes it slower or faster than that.</summary>
    public void FollowHand(Vector2 drag)
    {
        if (Camera.Main is not { } camera) return;
        var (point, at) = (Trajectory.P3, camera.ToCanvas(Trajectory.P3));
        var (aside, ahead) = (camera.ToCanvas(point + Vector3.UnitX).X - at.X, camera.ToCanvas(point + Vector3.UnitZ).Y - at.Y);
        UpdateMarkerPosition(drag * new Vector2(
            Share(horizontalRangeForTouch, mRangPitchBourderX1 - mRangPitchBourderX2, aside),
            Share(verticalRangeForTouch, mRangPitchBourderZ1 - mRangPitchBourderZ2, ahead)));

        // What a drag of one unit has to count for, where a metre takes so many.
        static float Share(float range, float metres, float unitsOfMetre) => range / MathF.Max(MathF.Abs(metres * unitsOfMetre), range / MostHaste);
    }

    /// <summary>
    /// Somebody presses on the pitch itself: there the marker is, or as near as it may lie. Beside the pitch it stays where it was, and
    /// follows his hand from there.
    /// </summary>
    public void PointTo(Vector2 canvas)
    {
        if (Camera.Main?.ToGround(canvas, Trajectory.P3.Y) is not { } point || MathF.Abs(point.X) > HalfPitch.X || MathF.Abs(point.Z) > HalfPitch.Y) return;
        PlaceMarker(Math.Clamp(point.X, mRangPitchBourderX2, mRangPitchBourderX1), Math.Clamp(point.Z, mRangPitchBourderZ2, mRangPitchBourderZ1));
    }

    /// <summary>Puts the marker on a point, whatever the range says.</summary>
    public void PlaceMarker(float x, float z)
    {
        (x, z) = KeepAllowed(x, z);
        if (IsTutorial) z = MathF.Max(z, FullestInLesson);
        Trajectory.P3 = Trajectory.P3 with { X = x, Z = z };
        (Delivery.myBowlingData.pitchPointerPosx, Delivery.myBowlingData.pitchPointerPosz) = (x, z);
        MoveMarker(Trajectory.P3);
        if (Vector3.Distance(Trajectory.P3, prevP3BrodcastPos) <= TellMarkerAfter) return;
        prevP3BrodcastPos = Trajectory.P3;
        Exchange?.TellMarker(x, z);
    }

    /// <summary>The batter's ability can forbid the fullest balls and the widest.</summary>
    /// <param name="within">How far inside the limits a ball comes to lie that was beyond them.</param>
    public (float X, float Z) KeepAllowed(float x, float z, float within = 0)
    {
        if (AtWork.Bowler.Reach is not { } limit) return (x, z);
        return (x < -limit.X ? within - limit.X : x > limit.X ? limit.X - within : x, z < limit.Z ? limit.Z + within : z > limit.Y ? limit.Y - within : z);
    }

    /// <summary>The other side's marker glides to where the ball will pitch.</summary>
    public void UpdateMarkerPosForOpponent(Vector3 aNewPos, Action? aCallBack = null)
    {
        Trajectory.P3 = Trajectory.P3 with { X = aNewPos.X, Z = aNewPos.Z };
        GlideMarker(Trajectory.P3, 0.1f, aCallBack);
    }

    public void SetPitchMarkerActiveState(bool aIsActive, bool anim)
    {
        (IsPitchMarkerShown, markerMeetsBall) = (aIsActive, anim);
    }

    /// <summary>With the ball in the air the marker settles where it will land, in its full size.</summary>
    public void LetMarkerMeetBall()
    {
        if (!IsBatting || !markerMeetsBall) return;
        var size = PitchMarkerScale;
        GlideMarker(Trajectory.P3, 0.5f, null);
        Match.Tween(0.5f, t => PitchMarkerScale = float.Lerp(size, 1, t));
    }

    public void UpdatePitchMarkerData()
    {
        var (rules, radius) = (Rules.Delivery, Rules.Delivery.MarkerRadius);
        (mRangPitchBourderX1, mRangPitchBourderX2) = (rules.MarkerX.Y - radius, rules.MarkerX.X + radius);
        (mRangPitchBourderZ1, mRangPitchBourderZ2) = (rules.MarkerZ.Y - radius, rules.MarkerZ.X + radius);
    }

    /// <summary>A batter weaker than the bowler sees the marker only when the ball has come near enough.</summary>
    public void ActivePitchMakerBasedOnZ()
    {
        if (!IsBatting || IsPitchMarkerShown) return;
        if (!AtWork.View.Marker) return;
        var behind = -Delivery.GetBatsmanBowlerLevelDiff();
        if (behind > 0)
        {
            var (least, most) = DataContainer.Instance.toursData.TunedBy is { } tour
                ? (tour.BatsmanPitchMarkerLevelDiffMin, tour.BatsmanPitchMarkerLevelDiffMax)
                : (Rules.Delivery.MarkerSeenFrom.X, Rules.Delivery.MarkerSeenFrom.Y);
            if (BallPosition.Z > least + (behind - 1) / 13f * (most - least) + Delivery.DotSeenFrom) return;
        }
        SetPitchMarkerActiveState(true, true);
    }

    /// <summary>The computer's marker wanders a little before it settles where the ball will land.</summary>
    public void PitchMarkerAnimation()
    {
        if (!IsBatting || !Fixture.isSinglePlayClicked) return;
        if (!Delivery.istTimeAnimPitchMarker) MoveMarker(NearPitchingPoint());
        Delivery.istTimeAnimPitchMarker = true;
        var seconds = Chance.Float(0.1f, 1.25f);
        if (Chance.Int(0, 5) > 1) GlideMarker(Trajectory.P3, seconds, null);
        else GlideMarker(NearPitchingPoint(), seconds, PitchMarkerAnimation);
    }

    public void StopPitchMarkerAnimation()
    {
        if (IsBatting) GlideMarker(Trajectory.P3, 0.1f, null);
    }

    /// <summary>The coach leads the marker to where it belongs.</summary>
    public void UpdateMarkerPositionTutorial(float x, float z, Action then) => GlideMarker(Trajectory.P3 with { X = x, Z = z }, 0.5f, () =>
    {
        PlaceMarker(x, z);
        then();
    });

    /// <summary>Shows a player who has not found it that the marker can be moved: it wanders about a good length.</summary>
    public void PitchMarkerAnimationForAssist()
    {
        Trajectory.P3 = Trajectory.P3 with { X = 0.5f, Z = -9 };
        GlideMarker(NearPitchingPoint(), 0.75f, PitchMarkerAnimationForAssist);
    }

    public void StopPitchMarkerAnimationForAssist()
    {
        markerGlide?.Cancel();
        PlaceMarker(Trajectory.P3.X, Trajectory.P3.Z);
    }

    private Vector3 NearPitchingPoint() => Trajectory.P3 + new Vector3(Chance.Float(-1, 1), 0, Chance.Float(-2, 2));

    private void GlideMarker(Vector3 to, float seconds, Action? then)
    {
        markerGlide?.Cancel();
        var from = PitchMarkerPosition;
        markerGlide = Match.Tween(seconds, t => MoveMarker(Vector3.Lerp(from, to, t)));
        if (then != null) markerGlide.Then(then);
    }

    private void MoveMarker(Vector3 to)
    {
        PitchMarkerPosition = to;
    }
}
