using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Before an innings: the batters, or the whole fielding side, come over the grass, and the camera goes back before them.</summary>
public sealed class WalkIn : Component
{
    /// <summary>Metres a second, and how far from the middle of the ground they begin and end.</summary>
    private const float Pace = 1.45f, From = 46, To = 12;

    /// <summary>Where they go, as seen from the first one. In the middle there is something to read.</summary>
    private static readonly Vector3[] Batters = [new(2.35f, 0, 0), new(-2.35f, 0, 0.2f)];

    private static readonly Vector3[] Fielders =
        [new(2.2f, 0, 0.3f), new(-2.3f, 0, 0), new(3.3f, 0, -0.9f), new(-3.5f, 0, -1.1f), new(1.1f, 0, -1.5f), new(-1.2f, 0, -1.7f), new(0, 0, -0.6f)];

    private readonly List<Character> legends = [];
    private SceneObject eye = null!;
    private float gone;
    private bool isThere;

    public PhysicsSceneManager Match { get; set; } = null!;
    public TeamDataHolder Team { get; set; } = null!;
    public bool AreBatters { get; set; }

    public static WalkIn Begin(PhysicsSceneManager match, TeamDataHolder team, bool areBatters) =>
        new SceneObject("Walk-in", match.Object).Add<WalkIn>(made => (made.Match, made.Team, made.AreBatters) = (match, team, areBatters));

    protected override void OnCreated()
    {
        // Towards the pitch, and into the sun.
        Object.LocalEuler = new Vector3(0, 200, 0);
        var role = AreBatters ? CharacterRole.Batter : CharacterRole.Fielder;
        foreach (var (legend, place) in Team.characterSharedDataList.Zip(AreBatters ? Batters : Fielders))
        {
            var spot = new SceneObject(legend.mCharacterId.ToString(), Object) { LocalPosition = place };
            var data = Legends.Get(legend.mCharacterId);
            legends.Add(spot.Add<Character>(figure => figure.InitCharacter(data, role, Team.mIsForOpponent, legend.currentCostumes)));
            if (AreBatters) legends[^1].UpdateMeshForBat(BatBallInfo.BatOf(Team));
            legends[^1].WalkAt(Pace);
            // Nobody marches.
            spot.Get<Animator>()!.Seek(legends.Count * 0.37f);
        }
        Match.uniCamGroundEvents.UniCamOnOff(false);
        Match.mCameraController.IsShown = false;
        eye = new SceneObject("Walking camera", Object) { Tag = "MainCamera" };
        eye.Add<Camera>(static camera => camera.FieldOfView = 38);
        Follow();
        Match.Commentator.SayOneOf(AreBatters ? "Commentary_BattingTeamEntry_" : "Commentary_BowlingTeamEntry_", 2);
    }

    protected override void OnDestroyed()
    {
        // Unless the whole match has gone.
        if (Match.mCameraController.OrNull() is { Object.IsDestroyed: false } camera) camera.IsShown = true;
    }

    protected override void OnUpdate()
    {
        gone += Pace * Time.Delta;
        Follow();
        if (isThere || gone < Way) return;
        isThere = true;
        foreach (var legend in legends)
            if (AreBatters) legend.PlayDirectAnimation(AnimIdForBatsman.IdealStriker);
            else legend.EaseInto(AnimIdForBowlerAndFielder.IdleFielder_LookAround, 0.4f);
    }

    private float Reach => Match.IsOutdoor ? 1 : 0.42f;
    private float Way => (From - To) * Reach;

    private void Follow()
    {
        Object.Position = -Object.Forward * (From * Reach - MathF.Min(gone, Way));
        eye.LocalPosition = new Vector3(0.5f * MathF.Sin(gone * 0.22f), 1.3f, 5.7f);
        eye.LookAt(Object.ToWorld(new Vector3(0, 1.28f, 0)));
    }
}
