using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What the camera of a menu looks at.</summary>
public enum CameraFocousType
{
    eFullBody, eUpperBody, eLowerBody, eHead, eFeet, eBat, eBall, eTaunt, eHeadLowHeight, eHeadHighHeight, eHomeLobby, eFullBodyHighHeight, eFullBodyLowHeight,
    eUpperBodyHighHeight, eUpperBody_Zoomed, eLowerBody_Zoomed, eFeet_Zoomed, eBat_Zoomed, eBall_Zoomed, eHomeLobbyNewCharacter, eHomeLobbyBackFromNewCharacter,
}

/// <summary>assets/data/menu-cameras.json: a view of somebody or something.</summary>
/// <param name="Subject">The spot of the set where it stands.</param>
/// <param name="From">Where the camera is, seen from there: x to the subject's left, z before him.</param>
/// <param name="Look">The point that stands in the middle of the picture.</param>
/// <param name="View">The height of the view in degrees.</param>
public sealed record MenuView(CameraFocousType[] For, string Subject, Vector3 From, Vector3 Look, float View, float Seconds);

/// <summary>Moves the camera of a menu from one view to the next. A new request begins where the camera is.</summary>
public sealed class CameraControllerForCustomization : Component
{
    private readonly Dictionary<CameraFocousType, MenuView> views = [];
    private Tween? move;

    /// <summary>The set in which it moves.</summary>
    public SceneObject Set { get; set; } = null!;

    public CameraFocousType? mCurrentCamBehaviour { get; private set; }

    /// <summary>How far to the left of the middle the subject stands, as a share of the picture: a panel may cover the right.</summary>
    public float Shift { get; set; }

    /// <summary>How much higher than usual it looks, in metres: nobody's cap is cut who is taller than others.</summary>
    public float Lift { get; set; }

    /// <summary>So much more is seen above the usual picture, as a share of it: somebody may raise his bat.</summary>
    public float Headroom { get; set; }

    private Camera Lens => Object.Get<Camera>()!;

    protected override void OnCreated()
    {
        foreach (var view in Tables.Get<MenuView[]>("menu-cameras"))
            foreach (var type in view.For) views[type] = view;
    }

    /// <param name="aInTime">Seconds of the move; −1 takes the view's own.</param>
    public void ActivateCameraBehaviour(CameraFocousType aCamType, float aDelayTime = 0, float aInTime = -1)
    {
        DeactivateCameraBehaviour();
        if (!views.TryGetValue(aCamType, out var view)) return;
        mCurrentCamBehaviour = aCamType;
        var subject = Set.FindBelow(view.Subject) ?? Set;
        var lift = new Vector3(0, Lift, 0);
        Vector3 from = Object.Position, to = subject.ToWorld(view.From) + lift, look = subject.ToWorld(view.Look) + lift;
        var (turn, angle) = (Object.Rotation, Lens.FieldOfView);
        Object.Position = to;
        Object.LookAt(look);
        var goal = Object.Rotation;
        var half = MathF.Tan(float.DegreesToRadians(view.View / 2));
        var reach = Vector3.Distance(to, look) * half;
        to += Object.Right * (reach * 2 * Lens.Aspect * Shift) + Object.Up * (reach * Headroom);
        var wide = float.RadiansToDegrees(2 * MathF.Atan(half * (1 + Headroom)));
        Pose(0);
        move = this.Tween(aInTime >= 0 ? aInTime : view.Seconds, Pose).With(Eases.SineInOut).After(aDelayTime);

        void Pose(float share)
        {
            Object.Position = Vector3.Lerp(from, to, share);
            Object.Rotation = Quaternion.Slerp(turn, goal, share);
            Lens.FieldOfView = angle + (wide - angle) * share;
        }
    }

    public void DeactivateCameraBehaviour()
    {
        move?.Cancel();
        mCurrentCamBehaviour = null;
    }
}
