using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>How the second match camera moves. Numbers are those of the table.</summary>
public enum UniCamPropertyType
{
    FollowCam = 0, BroadCastCam = 1, OnlyLookAt = 2, MoveToPoseNLookAt = 3, ZoomCam = 4, LookatNHeight = 5, FollowCamWithFixedHeight = 6,
    OnlyLookAtY = 7, ZoomCamNLookAt = 8, OnlyLookAtMove = 9, AutoZoomBroadCastCam = 10, OnlyFollowCam = 11, OnlyLookAtMoveAndHeightDecrease = 12,
}

/// <summary>The view narrows with the distance: metres between which it does, degrees between which it stays.</summary>
public readonly record struct ZoomData(float MaxDis, float MinDis, float MinZoom, float MaxZoom);

/// <summary>The second match camera: it frames its target as the mode says. Who chooses mode and target is the director.</summary>
public sealed class UniCam : Component
{
    /// <summary>Metres a second.</summary>
    public const float Creeping = 0.35f;

    /// <summary>Metres: whoever thinks for long must not end in somebody's pads.</summary>
    public const float FarthestCreep = 1.1f;

    private float crept;

    private float yaw;

    /// <summary>Where it would be without the way to there: while it glides, one sees something in between.</summary>
    private (Vector3 At, Quaternion Turn) own;

    private (Vector3 At, Quaternion Turn) from;
    private const float TurnsFaster = 2.4f;
    private float glided, gliding;

    /// <summary>Nothing happens any more.</summary>
    public bool Creeps { get; set; }

    public Camera cam { get; private set; } = null!;

    /// <summary>What is framed; without one the camera stands still.</summary>
    public SceneObject? target { get; set; }

    /// <summary>Whose place the camera takes in <see cref="UniCamPropertyType.OnlyLookAtMove"/>.</summary>
    public SceneObject? secondtarget { get; set; }

    public UniCamPropertyType uniCamPropertyType { get; set; }
    public float distance { get; set; }
    public float height { get; set; } = 5;
    public float fov { get; set; } = 40;

    /// <summary>Degrees aside from right behind its target, where it follows one.</summary>
    public float customTintAngle { get; set; }

    public Vector3 targetOffset;
    public Vector3 wantedPose;
    public Vector3 lastTargetPose;
    public Vector2 heightClamp = new(0, 100);
    public ZoomData zoomData;

    /// <summary>Metres: whoever follows a ball from below does not go into the grass with it.</summary>
    private const float Lowest = 0.35f;

    protected override void OnCreated() => cam = Object.Add<Camera>(static camera => camera.IsEnabled = false);

    /// <summary>Frames something anew. The view changes at once.</summary>
    public void Frame(UniCamPropertyType mode, SceneObject? whom, Vector3 offset, float up, float away, float view, float turn = 0)
    {
        (uniCamPropertyType, target, targetOffset, height, distance, fov, customTintAngle) = (mode, whom, offset, up, away, view, turn);
        cam.FieldOfView = view;
    }

    public void Look(UniCamPropertyType mode, SceneObject? whom, Vector3 offset = default, float? view = null)
    {
        (uniCamPropertyType, target, targetOffset) = (mode, whom, offset);
        if (view is { } degrees) fov = degrees;
    }

    /// <summary>Flies from what one sees now to what is framed next, instead of cutting to it.</summary>
    public void Glide(float seconds) => (from, glided, gliding) = ((Object.Position, Object.Rotation), 0, seconds);

    public bool IsGliding => gliding > 0;

    public void PlaceAt(Vector3 position, Vector3 euler)
    {
        gliding = 0;
        Object.Position = position;
        Object.Euler = euler;
        yaw = euler.Y;
    }

    /// <summary>Looks at once where it would look in the next frame.</summary>
    public void Settle() => Follow();

    public void IncreaseDistance(float by, float least, float most) => distance = Math.Clamp(distance + by, least, most);

    /// <summary>Jumps to where following would bring it.</summary>
    public void InstantUpdateFollowCam()
    {
        if (target is not { IsDestroyed: false } whom) return;
        gliding = 0;
        uniCamPropertyType = UniCamPropertyType.FollowCam;
        yaw = whom.Euler.Y + customTintAngle;
        InstantUpdateCamLikeUniCam(cam);
    }

    /// <summary>Any camera sees what this one would see where following brings it.</summary>
    public void InstantUpdateCamLikeUniCam(Camera camera)
    {
        if (target is not { IsDestroyed: false } whom) return;
        var (ahead, at) = (Angles.Ahead(whom.Euler.Y + customTintAngle), whom.Position);
        camera.Object.Position = new Vector3(at.X - ahead.X * distance + targetOffset.X, MathF.Max(at.Y + height, Lowest),
            at.Z - ahead.Z * distance + targetOffset.Z);
        camera.Object.LookAt(at + targetOffset);
        camera.FieldOfView = cam.FieldOfView;
    }

    protected override void OnLateUpdate()
    {
        if (!cam.IsEnabled) return;
        if (gliding <= 0)
        {
            Follow();
            return;
        }
        if (glided > 0) (Object.Position, Object.Rotation) = own;
        Follow();
        own = (Object.Position, Object.Rotation);
        glided += Time.Delta;
        var share = glided / gliding;
        if (share >= 1) gliding = 0;
        Object.Position = Vector3.Lerp(from.At, own.At, Eases.Smooth(MathF.Min(share, 1)));
        // First it turns to what it follows, as it is seen from here and not from where the way ends: nothing may leave the picture.
        var turn = target is { IsDestroyed: false } whom && share < 1 ? Angles.Look(whom.Position + targetOffset - Object.Position) : own.Turn;
        Object.Rotation = Quaternion.Slerp(from.Turn, turn, Eases.Smooth(MathF.Min(share * TurnsFaster, 1)));
    }

    private void Follow()
    {
        // A picture that stands still is a photograph: where there is nothing to follow, one goes slowly nearer.
        crept = Creeps ? crept + Creeping * Time.Delta : 0;
        if (Creeps && crept < FarthestCreep) Object.Position += Object.Forward with { Y = 0 } * (Creeping * Time.Delta);
        if (target is not { IsDestroyed: false } whom) return;
        var t = ExtraUtils.GetExponentialLerpValue(Time.Delta);
        var (at, to) = (Object.Position, whom.Position);
        var look = to + targetOffset;
        switch (uniCamPropertyType)
        {
            case UniCamPropertyType.FollowCam:
                yaw += t * Angles.Between(yaw, whom.Euler.Y + customTintAngle);
                var ahead = Angles.Ahead(yaw);
                Object.Position = new Vector3(at.X + t * (look.X - ahead.X * distance - at.X),
                    at.Y + t * t * (MathF.Max(to.Y + height, Lowest) - at.Y), at.Z + t * (look.Z - ahead.Z * distance - at.Z));
                break;
            case UniCamPropertyType.BroadCastCam or UniCamPropertyType.ZoomCamNLookAt: Zoom(fov, t); break;
            case UniCamPropertyType.ZoomCam: Zoom(fov, t); return;
            case UniCamPropertyType.LookatNHeight:
                Object.Position = at with { Y = at.Y + t * (Math.Clamp(at.Y - height, 5, 10) - at.Y) };
                break;
            case UniCamPropertyType.FollowCamWithFixedHeight:
                yaw += t * Angles.Between(yaw, whom.Euler.Y);
                var way = Angles.Ahead(yaw);
                var up = Math.Clamp(at.Y + t * (to.Y + height - at.Y), heightClamp.X, heightClamp.Y);
                Object.Position = Vector3.Lerp(at, new Vector3(to.X - way.X * distance + targetOffset.X, up, to.Z - way.Z * distance), t);
                break;
            case UniCamPropertyType.OnlyLookAtY: look = look with { Y = at.Y + t * (lastTargetPose.Y - at.Y) }; break;
            case UniCamPropertyType.OnlyLookAtMove:
                if (secondtarget is { IsDestroyed: false } stand) Object.Position = stand.Position;
                break;
            case UniCamPropertyType.AutoZoomBroadCastCam:
                var share = (Math.Clamp(Vector3.Distance(at, to), zoomData.MinDis, zoomData.MaxDis) - zoomData.MinDis)
                    / MathF.Max(zoomData.MaxDis - zoomData.MinDis, 0.01f);
                Zoom(zoomData.MaxZoom - (zoomData.MaxZoom - zoomData.MinZoom) * share, t);
                break;
            case UniCamPropertyType.OnlyFollowCam:
                Object.Position = new Vector3(at.X + t * (look.X - at.X), at.Y + t * t * (height - at.Y), at.Z + t * (to.Z - distance - at.Z));
                return;
            case UniCamPropertyType.OnlyLookAt: break;
            default:
                Zoom(zoomData.MinZoom + (zoomData.MaxDis - Math.Clamp(Vector3.Distance(at, to), zoomData.MinDis, zoomData.MaxDis)) * 0.5f, t);
                Object.Position = Vector3.Lerp(at, wantedPose, t);
                break;
        }
        Object.LookAt(look);
    }

    private void Zoom(float wanted, float t) => cam.FieldOfView += t * (wanted - cam.FieldOfView);
}
