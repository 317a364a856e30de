using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// A legend's own stroke: time almost stands still while the camera swings around the striker, from the side that the ball does not go
/// to. When the ball has left the bat, the director's camera follows it from there.
/// </summary>
public sealed class SignatureShotSystem : Component
{
    private const float Pace = 0.3f, Seconds = 1.1f;

    /// <summary>Degrees before the striker at which the swing begins and ends, and how far away.</summary>
    private static readonly (float Turn, float Away, float Height) From = (62, 6, 0.5f), To = (26, 4.9f, 1.1f);

    private Tween? swing;

    public PhysicsSceneManager sceneManager { get; set; } = null!;
    public bool IsRunning { get; private set; }

    /// <summary>Takes the match camera until <see cref="Finish"/>.</summary>
    public void RunSignatureCamEffect()
    {
        IsRunning = true;
        sceneManager.UpdateGameTime(Pace);
        sceneManager.mCameraController.IsLent = true;
        var side = sceneManager.ShotForce.mFinalVelocity.X > 0 ? -1 : 1;
        swing?.Cancel();
        swing = this.Tween(0, 1, Seconds, share => Look(side, share)).With(Eases.SineOut).InRealTime();
        Look(side, 0);
    }

    /// <summary>Gives the camera back. Whoever shows the match next begins where it stands.</summary>
    public void Finish()
    {
        if (!IsRunning) return;
        IsRunning = false;
        swing?.Cancel();
        sceneManager.mCameraController.IsLent = false;
    }

    private void Look(int side, float share)
    {
        var (turn, away, height) = (float.Lerp(From.Turn, To.Turn, share), float.Lerp(From.Away, To.Away, share), float.Lerp(From.Height, To.Height, share));
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(turn));
        var (camera, feet) = (sceneManager.mCameraController.CameraObject, sceneManager.Striker.RootPosition with { Y = 0 });
        camera.Position = feet + new Vector3(side * sin * away, height, cos * away);
        camera.LookAt(feet + new Vector3(0, 1.05f, 0));
        camera.Get<Camera>()!.FieldOfView = 40;
    }
}
