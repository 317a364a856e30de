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

    /// <summary>
    /// For each zone of the field, as a right-hander sees it: degrees aside from straight before the striker, metres away and up, where the
    /// swing begins and where it ends.
    /// </summary>
    private static readonly (Stand From, Stand To)[] Swings =
    [
        (new(62, 6, 0.5f), new(26, 4.9f, 1.1f)), (new(74, 5.5f, 0.35f), new(38, 4.7f, 0.9f)), (new(38, 6.2f, 0.45f), new(2, 5.2f, 1.2f)),
        (new(24, 5.8f, 1.7f), new(-12, 4.9f, 0.8f)), (new(-16, 6, 0.4f), new(16, 5, 1.3f)), (new(22, 5.8f, 0.5f), new(-14, 4.9f, 1.5f)),
        (new(42, 6.2f, 1.6f), new(6, 5.1f, 0.7f)), (new(70, 5.7f, 0.4f), new(34, 4.8f, 1.3f)),
    ];

    private readonly record struct Stand(float Turn, float Away, float Height);

    private Tween? swing;

    public PhysicsSceneManager sceneManager { get; set; } = null!;
    public bool IsRunning { get; private set; }

    /// <summary>Takes the match camera until <see cref="OnCutscenecamfinshCb"/>.</summary>
    public void RunSignatureCamEffect()
    {
        IsRunning = true;
        sceneManager.UpdateGameTime(Pace);
        sceneManager.mCameraController.IsLent = true;
        var side = sceneManager.ShotForce.mFinalVelocity.X > 0 ? -1 : 1;
        var way = Swings[(int)Zones.InvertAndGetZoneInCaseOfLefty(sceneManager.ShotSearch.mCurrentZoneId, sceneManager.StrikerIsLefty)];
        swing?.Cancel();
        swing = this.Tween(0, 1, Seconds, share => Look(side, way, share)).With(Eases.SineOut).InRealTime();
        Look(side, way, 0);
    }

    /// <summary>Gives the camera back. Whoever shows the match next begins where it stands.</summary>
    public void OnCutscenecamfinshCb()
    {
        if (!IsRunning) return;
        IsRunning = false;
        swing?.Cancel();
        sceneManager.mCameraController.IsLent = false;
    }

    private void Look(int side, (Stand From, Stand To) way, float share)
    {
        var (from, to) = way;
        var (turn, away, height) = (float.Lerp(from.Turn, to.Turn, share), float.Lerp(from.Away, to.Away, share), float.Lerp(from.Height, to.Height, share));
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(turn));
        var (camera, feet) = (sceneManager.mCameraController.CameraObject, sceneManager.Striker.RootPosition with { Y = 0 });
        camera.Position = feet + new Vector3(side * sin * away, height, cos * away);
        camera.LookAt(feet + new Vector3(0, 1.05f, 0));
        camera.Get<Camera>()!.FieldOfView = 40;
    }
}
