/*
 * Holds a match together: it makes or finds the managers of the scene, builds the rooms that do
 * the work, and gives them one place to reach each other. The constructor makes the rooms and a
 * first Ball; OnCreated then connects the neighbours and makes the stumps, the real ball and a
 * dummy ball in a physics world of its own. The rooms of a ball are read through the current Ball,
 * so they change with it, while the other rooms, save Innings, stay for the whole match.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Conducts every match, ball by ball: it says whose turn it is. Here are its rooms and what they share; the work is done in them.
/// </summary>
public sealed partial class PhysicsSceneManager : Component
{
    /// <summary>The current game's match.</summary>
    public static PhysicsSceneManager? Instance => Game.Current.Find<PhysicsSceneManager>().OrNull();
    public GameState mCurrentGameState { get; private set; }

    // Neighbours, each made with the match scene.
    public FielderManager mFielderManager { get; private set; } = null!;
    /// <summary>
    /// Like the other neighbours, null until OnCreated has set it, in spite of its type. A room's
    /// constructor runs earlier and must not reach for it.
    /// </summary>
    public BatsmanManager mBatsmanManager { get; private set; } = null!;
    public ScoreManager mScoreManager { get; private set; } = null!;
    public AbilityManager mAbilityManager { get; private set; } = null!;
    public BattingAIController mBattingAIController { get; private set; } = null!;
    public BowlingBotSystem mBowlingBotSystem { get; private set; } = null!;
    public GamePlayUIController mGamePlayUIController { get; private set; } = null!;
    public CameraController mCameraController { get; private set; } = null!;
    public TimelineManager mTimelineManager { get; private set; } = null!;
    public SignatureShotSystem mSignatureShotSystem { get; private set; } = null!;
    public CoachsNotes CoachsNotes { get; private set; } = null!;
    public WideBallDetection mWideBallDetection { get; } = new();
    public TauntSytem mTauntSytem { get; private set; } = null!;

    public GearBoostManager gearBoostManager { get; private set; } = null!;
    public PitchConditionsManager pitchConditionsManager { get; private set; } = null!;
    public ConsumableManager mConsumableManager { get; private set; } = null!;

    /// <summary>All that changes the ball, in the order in which it speaks.</summary>
    public AtWork AtWork { get; private set; } = null!;

    /// <summary>The camera director. It registers itself when it starts.</summary>
    public IUniCamGroundEvents uniCamGroundEvents { get; set; } = null!;

    /// <summary>
    /// Given from outside, and possibly later than OnCreated; the handler on AtWork.Changed
    /// therefore allows for null.
    /// </summary>
    public IHudDisplayUpdate HudDisplayUpdate { get; set; } = null!;

    public SceneObject actualBall { get; private set; } = null!;
    public SphereBody ActualBody { get; private set; } = null!;
    public SceneObject DummyBall { get; private set; } = null!;
    /// <summary>
    /// The body that stands for the ball in predictScene. What happens to it there leaves
    /// ActualBody where it is.
    /// </summary>
    public SphereBody DummyBody { get; private set; } = null!;

    /// <summary>Here the shot is flown ahead of time. It moves only when it is asked to.</summary>
    public PhysicsWorld predictScene { get; } = new("PredictScene");

    public PitchMarkerLook PitchMarker { get; private set; } = null!;

    /// <summary>
    /// Indexed by the value of ThrowBallEnd. The length of 2 has to match that enum, because
    /// OnCreated fills one place for each of its values.
    /// </summary>
    internal SceneObject[] stumps { get; } = new SceneObject[2];

    public PhysicsWorld MainWorld => Game.Service<Physics>().Main;
    public MatchRules Rules => Tables.Get<MatchRules>("match");

    /// <summary>
    /// Needs a striker at the crease and fails without one. StrikerIsLefty can be asked earlier and
    /// then says false.
    /// </summary>
    public Character Striker => mBatsmanManager.mStrikerBatsman!.myCharacter;
    public bool StrikerIsLefty => mBatsmanManager.mStrikerBatsman?.myCharacter.IsCharacterLefty ?? false;
    public Character CurrentBowler => mFielderManager.mCurrentBowler!.GetMyCharacter;

    /// <summary>Where the ball is drawn: on its way between two steps. Only for eyes and cameras.</summary>
    public Vector3 BallSeenAt { get; set; }

    /// <summary>The controls of the player, while he bats and while he bowls.</summary>
    public BattingController? BattingController => mGamePlayUIController.BattingController;

    public BowlingController? BowlingController => mGamePlayUIController.BowlingController;

    // The rooms of the match. Those of a ball stand below it.
    public Fixture Fixture { get; }
    /// <summary>
    /// BeginInnings puts a new object here. Whoever keeps the old one goes on counting for the side
    /// that is out, so read it through the match each time.
    /// </summary>
    public Innings Innings { get; private set; }
    public ComputersGoal ComputersGoal { get; }
    public Marker Marker { get; }
    public RunUp RunUp { get; }
    public Umpire Umpire { get; }
    public EndOfBall EndOfBall { get; }
    public DecisionFilm DecisionFilm { get; }
    public NextBatter NextBatter { get; }
    public AbilityUse AbilityUse { get; }
    public Commentator Commentator { get; }
    public Billboards Billboards { get; }
    public Announcer Announcer { get; }
    public WallCalls WallCalls { get; }
    public RivalNews RivalNews { get; }
    public MatchCameras MatchCameras { get; }
    public Sight Sight { get; }
    public Lesson Lesson { get; }

    /// <summary>The ball that is being played; before the first one, one that nobody will bowl.</summary>
    public Ball Ball { get; private set; }

    /// <summary>
    /// This and the properties below look into the current Ball at every call. A reference kept
    /// over the start of a new ball still points to the last one: Shot read before TakeNewBall and
    /// Shot read after it are two objects.
    /// </summary>
    public Delivery Delivery => Ball.Delivery;
    public Trajectory Trajectory => Ball.Trajectory;
    public Flight Flight => Ball.Flight;
    public Shot Shot => Ball.Shot;
    public ShotRecord ShotRecord => Ball.ShotRecord;
    public ShotSearch ShotSearch => Ball.ShotSearch;
    public StrokeTiming StrokeTiming => Ball.StrokeTiming;
    public ShotForce ShotForce => Ball.ShotForce;
    public Foresight Foresight => Ball.Foresight;
    public Chase Chase => Ball.Chase;
    public Throw Throw => Ball.Throw;
    public Runs Runs => Ball.Runs;
    public Footwork Footwork => Ball.Footwork;
    public Keeping Keeping => Ball.Keeping;

    /// <summary>
    /// Each room gets the match while it is still being built. Neighbours, balls and stumps do not
    /// exist yet, so a room may keep the reference here but must leave its use of them for later.
    /// </summary>
    public PhysicsSceneManager()
    {
        (Fixture, Innings, ComputersGoal) = (new Fixture(this), new Innings(this), new ComputersGoal(this));
        (Marker, RunUp, Umpire, EndOfBall, AbilityUse) = (new Marker(this), new RunUp(this), new Umpire(this), new EndOfBall(this), new AbilityUse(this));
        (DecisionFilm, NextBatter) = (new DecisionFilm(this), new NextBatter(this));
        (Commentator, Billboards, Announcer) = (new Commentator(this), new Billboards(this), new Announcer(this));
        // Nobody asks it anything: it only listens.
        _ = new WrongBallWarning(this);
        (WallCalls, RivalNews) = (new WallCalls(this), new RivalNews(this));
        (MatchCameras, Sight, Lesson) = (new MatchCameras(this), new Sight(this), new Lesson(this));
        // Made last, when the other rooms are there. It has no ball before it, unlike those of
        // StartBall, which are handed the one they follow.
        Ball = new Ball(this);
    }

    protected override void OnCreated()
    {
        Game.Current.Provide(this);
        mFielderManager = Neighbour<FielderManager>(each => each.ComeTo(this));
        mBatsmanManager = Neighbour<BatsmanManager>(each => each.ComeTo(this));
        mScoreManager = Neighbour<ScoreManager>(each => each.InitScoreManager(this));
        mAbilityManager = Neighbour<AbilityManager>(each => each.mSceneManager = this);
        mBattingAIController = Neighbour<BattingAIController>(each => each.mSceneManager = this);
        mBowlingBotSystem = Neighbour<BowlingBotSystem>(each => each.mSceneManager = this);
        mGamePlayUIController = Neighbour<GamePlayUIController>(each => each.sceneManager = this);
        mCameraController = Neighbour<CameraController>(each => each.mSceneManager = this);
        mTimelineManager = Neighbour<TimelineManager>(each => each.mSceneManager = this);
        mSignatureShotSystem = Neighbour<SignatureShotSystem>(each => each.sceneManager = this);
        mTauntSytem = new TauntSytem(this);
        gearBoostManager = Neighbour<GearBoostManager>(each => each.mSceneManager = this);
        pitchConditionsManager = Neighbour<PitchConditionsManager>(each => each.Match = this);
        mConsumableManager = Neighbour<ConsumableManager>(each => each.mSceneManager = this);
        AtWork = Neighbour<AtWork>(each => each.mSceneManager = this);
        AtWork.Changed += () => HudDisplayUpdate?.AbilityUpdateInHud();
        // The bowler's strength is taken anew just from the first state after eNone up to his
        // choice of delivery. Later changes leave the ball under way as it is. The range follows
        // the order of the GamePlayState members.
        AtWork.Changed += () =>
        {
            if (mCurrentGamePlayState is > GamePlayState.eNone and <= GamePlayState.eBowlingControlSelection) Delivery.TakeBowlersStrength();
        };
        Neighbour<PlayerSkillManager>(each => each.mSceneManager = this);
        CoachsNotes = Neighbour<CoachsNotes>(each => each.mSceneManager = this);
        uniCamGroundEvents = Neighbour<UniCamController>(each => each.sceneManager = this);

        // Match and End are given while the component is being added; the array keeps the scene
        // object, not the Stumps component.
        foreach (var end in Enum.GetValues<ThrowBallEnd>())
            stumps[(int)end] = new SceneObject("Stumps", Object).Add<Stumps>(each => (each.Match, each.End) = (this, end)).Object;
        actualBall = new SceneObject("Ball", Object) { Tag = "ball" };
        PitchMarker = new SceneObject("Pitch marker", Object).Add<PitchMarkerLook>(marker => marker.Match = this);
        new SceneObject("Show", Object).Add<StadiumArtManager>(show => show.Match = this);
        // The real ball belongs to the main world and the dummy to predictScene, so stepping one
        // world does not move the ball of the other.
        ActualBody = actualBall.Add<SphereBody>(ball => MakeBall(ball, MainWorld));
        DummyBall = new SceneObject("Dummy ball", Object) { Tag = "dummyBall" };
        DummyBody = DummyBall.Add<SphereBody>(ball => MakeBall(ball, predictScene));
        // The main world waits until SetPhysicsOnActualBall(true) starts it for a free ball.
        MainWorld.IsRunning = false;
        Marker.UpdatePitchMarkerData();
    }

    /// <summary>A ball that has been thrown hangs on nobody, and would stay in the way of the next match's.</summary>
    protected override void OnDestroyed() => actualBall.OrNull()?.Destroy();

    /// <summary>The free ball belongs to the physics; the led one only follows the match.</summary>
    public void SetPhysicsOnActualBall(bool aIsActive)
    {
        // Works one way only: freeing the ball starts the world, but taking it back leaves the
        // world running, and SendAllToTheirPlaces stops it before the next ball.
        if (aIsActive) MainWorld.IsRunning = true;
        ActualBody.IsKinematic = !aIsActive;
        // Takes away the speed left from free flight, so that it does not come back when the ball
        // is freed again.
        if (!aIsActive) ActualBody.Stop();
    }

    /// <summary>
    /// Takes a component that is already in the game, even an inactive one, and otherwise makes it
    /// on a new child object named after its type. The set-up is passed on in both cases, so a
    /// found neighbour is turned to this match and no second one is made.
    /// </summary>
    private T Neighbour<T>(Action<T> setUp) where T : Component, new() =>
        Game.First<T>(withInactive: true) is { } found ? Told(found, setUp) : new SceneObject(typeof(T).Name, Object).Add(setUp);

    /// <summary>
    /// Lets the found branch above be a single expression: it sets up and hands back the same
    /// object.
    /// </summary>
    private static T Told<T>(T found, Action<T> setUp)
    {
        setUp(found);
        return found;
    }

    /// <summary>
    /// Both balls get the same radius and surface from the rules. If they differed, the flight
    /// worked out ahead would not fit the real one. They begin kinematic, held by the match and not
    /// by the physics.
    /// </summary>
    private void MakeBall(SphereBody ball, PhysicsWorld world)
    {
        ball.World = world;
        ball.IsKinematic = true;
        ball.Radius = Rules.Ball.Radius;
        ball.Surface = Rules.Ball.Surface;
    }
}
