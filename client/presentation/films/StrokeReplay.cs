using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The stroke once more, slowly and from another side: bat and ball meet as they have met. A film begins it with a mark.</summary>
public sealed class StrokeReplay : Component
{
    /// <summary>The mark of a film, and what the striker does in it.</summary>
    public const string Mark = "Replay", Stroke = "Stroke";

    private const float Pace = 0.3f, Grown = 1.5f, RunsASecond = 1.6f;

    /// <summary>Metres a second at which the ball comes off the pitch.</summary>
    private static readonly Vector3 Coming = new(0, 1.6f, -19), SweetSpot = new(0, -0.46f, 0.06f);

    private static readonly SKColor Lamps = new(255, 196, 40);

    /// <summary>Two arrows that point to what has been; a light runs along them.</summary>
    private static readonly FlatMesh Back =
        new([new(0, 1), new(1, 0), new(1, 2), new(1.1f, 1), new(2.1f, 0), new(2.1f, 2)], [0, 0.3f, 0.3f, 0.5f, 0.8f, 0.8f], [0, 1, 2, 3, 4, 5]);

    private Animator figure = null!;
    private SceneObject ball = null!;
    private UIMesh back = null!;
    private string stroke = "";
    private Vector3 meets;
    private bool hasMet;

    public PhysicsSceneManager Match { get; set; } = null!;

    /// <summary>There is something to show: he has hit it.</summary>
    public static bool IsWorthIt(PhysicsSceneManager match) =>
        match.Shot.ShotConnected && match.ShotSearch.mPerfectDataIndex != ShotSearch.NoPoint && !match.mGamePlayUIController.IsOnlyWatched;

    public static string StrokeOf(PhysicsSceneManager match) => match.ShotSearch.mCurrentBattingShotData.mShotAnimId.ToString();

    protected override void OnCreated()
    {
        (figure, stroke) = (Match.Striker.Object.Get<Animator>()!, StrokeOf(Match));
        var hand = figure.IsMirrored ? "Hold.L" : "Hold.R";
        meets = figure.Object.ToWorld(figure.PointAt(stroke, figure.ContactOf(stroke), hand, SweetSpot, figure.IsMirrored));
        ball = new SceneObject("Ball again", Object) { LocalScale = new Vector3(Grown) };
        ball.Add<ModelView>(static view => view.Model = Assets.Get<Model>("ball"));
        var board = new Panel(new Canvas("Replay", parent: Object), PanelKind.Float) { Place = Place.BottomRight(40, 78, 640, 58) };
        back = new UIMesh(board, Back) { Place = Place.Left(18, 64, 32), Colour = Lamps };
        _ = new TextMeshElite(board, $"REPLAY: {Match.Striker.GetCharacterData.mCharacterName}") { Place = Place.Left(92, 530, 36), Colour = Lamps };
        Follow();
        ball.Add<Trail>(static trail => (trail.Seconds, trail.Opacity, trail.Width) = (0.3f, 0.6f, 2 * Grown * BallLook.Radius));
    }

    protected override void OnLateUpdate()
    {
        if (figure.IsDestroyed || figure.State != stroke) Object.Destroy();
        else Follow();
    }

    private void Follow()
    {
        figure.Speed = Pace;
        back.SpriteScaleOffset = new Vector2(1, -(float)Time.RealNow * RunsASecond);
        var since = (figure.NormalisedTime - figure.ContactOf(stroke)) * figure.Length;
        ball.Position = meets + (since < 0 ? Coming : Match.ShotForce.mFinalVelocity) * since;
        if (hasMet || since < 0) return;
        hasMet = true;
        Particles.Burst("Hit", meets);
    }
}
