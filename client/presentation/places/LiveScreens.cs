using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The ground's own television: the big screens above the stands show close up who bowls, who bats, and who has something to celebrate.
/// </summary>
public sealed class LiveScreens : Component
{
    private const int Layer = 29, PictureWidth = 384, PictureHeight = 202;

    /// <summary>One of so many pictures is enough for a screen far away.</summary>
    private const int Every = 5;

    private const float SecondsOnOne = 3.2f;

    private RenderPicture? picture;
    private Camera? eye;
    private Character? shown;
    private float since;

    public PhysicsSceneManager Match { get; set; } = null!;

    /// <summary>Hangs the picture on the screens of a place.</summary>
    public void Hang(IEnumerable<SceneObject> screens)
    {
        picture = new RenderPicture(PictureWidth, PictureHeight);
        eye = new SceneObject("Ground's camera", Object).Add<Camera>(camera =>
            (camera.Target, camera.FieldOfView, camera.Layers, camera.Order, camera.Every) = (picture, 24, ~(1u << Layer), -50, Every));
        foreach (var screen in screens)
        {
            screen.Layer = Layer;
            screen.Add<PictureView>(view => (view.Size, view.Picture) = (PlaceView.ScreenSize, picture));
        }
    }

    protected override void OnDestroyed() => picture?.Dispose();

    protected override void OnLateUpdate()
    {
        if (eye == null || Match.mBatsmanManager.mStrikerBatsman == null || Match.mFielderManager.mCurrentBowler == null) return;
        var isSeen = DeviceIdentification.Instance.currentConfiguration >= QualityType.High;
        if (eye.IsEnabled != isSeen) eye.IsEnabled = isSeen;
        since += Time.Delta;
        var wanted = Wanted();
        if (shown == null || wanted != shown && since > 0.5f) (shown, since) = (wanted, 0);
        // From the front, a little to the side, slowly closer.
        var head = shown.RootPosition + Vector3.UnitY * 1.85f;
        var ahead = Vector3.Transform(Vector3.UnitZ, shown.Object.Rotation) with { Y = 0 };
        var way = Vector3.Normalize(ahead + Vector3.Cross(Vector3.UnitY, ahead) * 0.35f);
        eye.Object.Position = head + way * (5.2f - MathF.Min(since, 4) * 0.25f) - Vector3.UnitY * 0.15f;
        eye.Object.LookAt(head - Vector3.UnitY * 0.12f);
    }

    private Character Wanted()
    {
        var (striker, bowler) = (Match.Striker, Match.CurrentBowler);
        var result = Match.mScoreManager.currentBallResult;
        if (Match.mCurrentGamePlayState >= GamePlayState.eDroneUmpireState && result.IsOut()) return bowler;
        if (Match.mCurrentGamePlayState >= GamePlayState.eBowlerThrowBall) return striker;
        return Match.mCurrentGamePlayState >= GamePlayState.eBowlerRunnerUp || (int)(Time.Now / SecondsOnOne) % 2 == 0 ? bowler : striker;
    }
}
