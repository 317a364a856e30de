using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Moves the match camera through its presets.</summary>
public class CameraController : Component
{
    private readonly Dictionary<CameraType, CameraPreset> presets = [];
    private const float ShakeSeconds = 0.15f, ShakeMost = 0.2f;

    /// <summary>The bowling side rides along with a delivery between these places of the pitch, and sees the stroke from close by.</summary>
    private const float RideFrom = 10, RideTo = -5;

    private static readonly Pose BeforeStriker = new(new Vector3(0, 3.5f, 5), new Vector3(0, 0.45f, -12), 21.8f);

    private const float NarrowestView = 12, NarrowingPerFrame = 0.08f;

    private readonly Chance shaking = new(3);

    /// <summary>The ball has left the striker when it is so far from the camera behind him.</summary>
    private const float NearBat = 12;

    /// <summary>Metres up for each metre ahead.</summary>
    private const float SteepestLook = 0.16f;

    private Camera camera = null!;
    private Pose from, now;
    private Vector3 seen;
    private float moved = 1, seconds, shakeLeft, shakeMagnitude, yawOfShot, crept;
    private Tween? later;

    /// <summary>The view has left its preset for the ball, until the next one begins.</summary>
    private Pose? rideBegan;
    private bool isWithBall;

    /// <summary>False while the director's own camera has the picture; this one moves on unseen.</summary>
    public bool IsShown { get => camera.IsEnabled; set => camera.IsEnabled = value; }

    public SceneObject View => camera.Object;
    public Camera GetCamera => camera;

    public PhysicsSceneManager mSceneManager { get; set; } = null!;

    public SceneObject CameraObject => camera.Object;

    /// <summary>Nothing happens any more: the picture goes slowly nearer.</summary>
    public bool Creeps { get; set; }

    /// <summary>A film has the camera.</summary>
    public bool IsLent { get; set; }

    /// <summary>The preset in force; none while somebody else has the camera.</summary>
    public CameraType? mCurrentCamBehaviour { get; private set; }

    /// <param name="inTime">Seconds of the move; −1 takes the preset's own.</param>
    public void ActivateCameraBehaviour(CameraType type, float delay = 0, float inTime = -1, Action? then = null)
    {
        later?.Cancel();
        if (delay > 0) later = this.After(delay, () => Begin(type, inTime, then));
        else Begin(type, inTime, then);
    }

    /// <summary>Shows what another camera has shown. The next view begins there.</summary>
    public void TakeOver(Camera other)
    {
        now = new Pose(other.Position, other.Position + other.Object.Forward * 20, other.FieldOfView);
        (isWithBall, seen) = (true, now.Look);
    }

    /// <summary>The view stays as it is, until the next one begins.</summary>
    public void DeactivateCameraBehaviour() => later?.Cancel();

    /// <summary>The harder the hit, the more the picture trembles.</summary>
    /// <param name="forcePercentage">0 to 100.</param>
    public void ShakeCamera(float forcePercentage) => (shakeLeft, shakeMagnitude) = (ShakeSeconds, HapticsV2.On ? forcePercentage * ShakeMost / 100 : 0);

    /// <summary>Once a frame while the ball comes to the striker, for those who don't face it.</summary>
    public void UpdateBatsmanCam(Vector3 ball)
    {
        if (mCurrentCamBehaviour is null || IsLent || ball.Z is >= RideFrom or < RideTo) return;
        rideBegan ??= now;
        isWithBall = true;
        now = Pose.Between(rideBegan.Value, BeforeStriker, (RideFrom - ball.Z) / (RideFrom - RideTo));
        seen = now.Look;
    }

    /// <summary>Once a frame while the ball is in the field: looks after it from where the camera is.</summary>
    public void UpdateFieldCam(Vector3 ball)
    {
        if (mCurrentCamBehaviour is null || IsLent) return;
        // From what the eye was on, not from the place that it was reckoned from.
        if (!isWithBall) seen = now.Look;
        isWithBall = true;
        if (mSceneManager.IsBatting) FollowFromBehind(ball);
        else LeanTowards(ball);
        now = now with { Look = seen, View = MathF.Max(now.View - NarrowingPerFrame, MathF.Min(now.View, NarrowestView)) };
    }

    /// <summary>Never only into the sky; but a steep ball must not leave the picture either.</summary>
    private void FollowFromBehind(Vector3 ball)
    {
        var flat = Vector2.Distance(new Vector2(now.At.X, now.At.Z), new Vector2(ball.X, ball.Z));
        var rise = (ball.Y - now.At.Y) / MathF.Max(flat, 1);
        ball.Y = now.At.Y + flat * MathF.Min(rise, MathF.Max(SteepestLook, rise - MathF.Tan(float.DegreesToRadians(now.View * 0.36f))));
        // As long as the ball is at the bat, the striker and his stroke are what counts.
        seen = Vector3.Lerp(seen, ball, 0.25f * Math.Clamp((Vector3.Distance(now.At, ball) - NearBat) / 10, 0, 1));
    }

    /// <summary>Who faces the striker sees the ball fly past, over the lens or beside it: the eye goes along only as far as he stays in the picture.</summary>
    private void LeanTowards(Vector3 ball)
    {
        const float farthest = 12, away = 20, aspect = Standpoints.Aspect, fromMiddle = 0.28f;
        // The view narrows meanwhile, and the figures of the ball are read beside him.
        var most = MathF.Min(farthest, fromMiddle * float.RadiansToDegrees(MathF.Atan(aspect * MathF.Tan(float.DegreesToRadians(now.View / 2)))));
        var ahead = Angles.YawOf(BeforeStriker.Look - now.At);
        var turn = Angles.Between(ahead, Angles.YawOf(ball - now.At));
        if (MathF.Abs(turn) > 90) return;
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(ahead + Math.Clamp(turn, -most, most)));
        var goal = now.At + new Vector3(sin, (BeforeStriker.Look.Y - now.At.Y) / away, cos) * away;
        seen = Vector3.Lerp(seen, goal, 0.12f * Math.Clamp((mSceneManager.Ball.mCurrentBallInFieldTime - 0.2f) / 0.3f, 0, 1));
        StepOutOfWay(ball);
    }

    /// <summary>A ball that is hit straight back would fly through the lens: one steps aside, and it goes past.</summary>
    private void StepOutOfWay(Vector3 ball)
    {
        const float room = 1.5f, fastest = 4.5f, halfOfFall = 4.9f;
        var way = mSceneManager.ActualBody.Velocity;
        var left = (now.At.Z - ball.Z) / MathF.Max(way.Z, 1);
        if (way.Z < 1 || left < 0) return;
        var (passes, height) = (ball.X + way.X * left, ball.Y + way.Y * left - halfOfFall * left * left);
        if (MathF.Abs(height - now.At.Y) > room) return;
        var aside = now.At.X - passes;
        if (MathF.Abs(aside) < room) now = now with { At = now.At + Vector3.UnitX * ((aside < 0 ? -1 : 1) * fastest * Time.Delta) };
    }

    protected override void OnCreated()
    {
        foreach (var preset in Tables.Get<CameraPreset[]>("cameras"))
            foreach (var type in preset.For) presets[type] = preset;
        camera = new SceneObject("Match camera", Object)
        {
            Tag = "MainCamera", Position = new Vector3(0, 8, -55), LocalEuler = new Vector3(6, 0, 0),
        }.Add<Camera>();
    }

    protected override void OnLateUpdate()
    {
        if (mCurrentCamBehaviour is not { } type || IsLent) return;
        if (!isWithBall) FollowPreset(presets[type]);
        crept = Creeps ? MathF.Min(crept + UniCam.Creeping * Time.Delta, UniCam.FarthestCreep) : 0;
        camera.Object.Position = now.At + Trembling() + Vector3.Normalize(now.Look - now.At) with { Y = 0 } * crept;
        camera.Object.LookAt(now.Look);
        camera.FieldOfView = now.View;
    }

    /// <summary>
    /// Slow motion does not slow the eye, nor a coach who holds the time. But where a match waits the picture waits, too, or it would leave behind
    /// whoever runs.
    /// </summary>
    private float Passed => Time.Scale > 0 || mSceneManager is { IsTutorial: true } ? Time.RealDelta : 0;

    private void FollowPreset(CameraPreset preset)
    {
        // Whoever runs has run on since the cut.
        if (moved == 0 && seconds <= 0) seen = Place(preset.To);
        var goal = PoseOf(preset, preset.Softness);
        if (moved < 1) moved = seconds <= 0 ? 1 : MathF.Min(1, moved + Passed / seconds);
        now = moved >= 1 ? goal : Pose.Between(from, goal, moved * moved * (3 - 2 * moved));
    }

    private Vector3 Trembling()
    {
        if (shakeLeft <= 0) return Vector3.Zero;
        shakeLeft -= Time.Delta;
        return shaking.InSphere() * shakeMagnitude;
    }

    private void Begin(CameraType type, float inTime, Action? then)
    {
        if (type == CameraType.eBatsmanBowledOutCam) mSceneManager.uniCamGroundEvents.OnBowledOut();
        var preset = presets.GetValueOrDefault(type) ?? presets[CameraType.eInitialBatsmanCam];
        if (!presets.ContainsKey(type)) presets[type] = preset;
        seconds = inTime >= 0 ? inTime : preset.Seconds;
        if (mCurrentCamBehaviour is null) seconds = 0;
        // The same view goes on as it is.
        if (!isWithBall && mCurrentCamBehaviour is { } before && presets[before] == preset) moved = MathF.Min(moved, 1);
        else (from, moved) = (now, 0);
        if (preset.By == CameraAnchor.Ball)
        {
            yawOfShot = YawOfShot();
            // Nobody could follow a swing around the batter.
            if (MathF.Abs(yawOfShot) > 80 && mSceneManager.IsBatting) seconds = 0;
        }
        mCurrentCamBehaviour = type;
        (isWithBall, rideBegan) = (false, null);
        seen = Place(preset.To);
        if (then != null) this.After(MathF.Max(seconds, 0), then);
    }

    private Pose PoseOf(CameraPreset preset, float softness)
    {
        // What moves fast is followed softly, from where the camera stands as well as with its eye.
        var place = Place(preset.To);
        seen = Vector3.Lerp(seen, place, 1 - MathF.Exp(-Passed / MathF.Max(softness, 0.01f)));
        var at = preset.By == preset.To ? seen : Place(preset.By);
        at += Offset(preset.By, preset.At);
        return new Pose(at with { Y = MathF.Max(at.Y, 0.6f) }, seen + Offset(preset.To, preset.Look), preset.View);
    }

    private Vector3 Place(CameraAnchor anchor) => anchor switch
    {
        CameraAnchor.Crease => new Vector3(0, 0, Pitch.Guard),
        CameraAnchor.Bowler => mSceneManager.CurrentBowler.RootPosition with { Y = 0 },
        CameraAnchor.Ball => mSceneManager.BallSeenAt with { Y = mSceneManager.BallSeenAt.Y * 0.7f },
        CameraAnchor.Stumps => Pitch.StumpsAt(mSceneManager.Chase.mCurrentThrowBallEnd),
        CameraAnchor.Fielder => mSceneManager.mFielderManager.GetActiveFielder?.myCharacter.RootPosition ?? default,
        _ => default,
    };

    private Vector3 Offset(CameraAnchor anchor, Vector3 by)
    {
        // Whoever comes round the wicket leaves the pitch to his other side.
        if (anchor == CameraAnchor.Crease && mSceneManager.StrikerIsLefty
            || anchor == CameraAnchor.Bowler && mSceneManager.Innings.currentBowlerSide == BowlerSide.eRoundTheWicket) by.X = -by.X;
        var yaw = anchor switch
        {
            CameraAnchor.Bowler => 180,
            CameraAnchor.Ball => yawOfShot,
            CameraAnchor.Stumps => Angles.YawOf(mSceneManager.Chase.fielderBallIntersectPoint - Place(anchor)),
            CameraAnchor.Fielder => Angles.YawOf(new Vector3(0, 0, -12) - Place(anchor)),
            _ => 0,
        };
        return yaw == 0 ? by : Vector3.Transform(by, Angles.FromEuler(0, yaw, 0));
    }

    private float YawOfShot()
    {
        var way = mSceneManager.ActualBody.Velocity;
        return way with { Y = 0 } is var flat && flat.LengthSquared() > 1 ? Angles.YawOf(flat) : Angles.YawOf(mSceneManager.BallPosition - new Vector3(0, 0, Pitch.Guard));
    }

    private readonly record struct Pose(Vector3 At, Vector3 Look, float View)
    {
        public static Pose Between(Pose a, Pose b, float share) =>
            new(Vector3.Lerp(a.At, b.At, share), Vector3.Lerp(a.Look, b.Look, share), float.Lerp(a.View, b.View, share));
    }
}
