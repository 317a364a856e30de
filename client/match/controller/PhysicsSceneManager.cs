using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Runs every match, ball by ball. This file holds what the whole match shares; the others follow a ball from the bowler's choice
/// to the score.
/// </summary>
public sealed partial class PhysicsSceneManager : Component
{
    public const int MaxOverInGamePlay = 2;

    /// <summary>So many wides and no-balls in one innings lose the match.</summary>
    public const int MaxNoBallCounterToLoose = 5;

    /// <summary>The current game's match.</summary>
    public static PhysicsSceneManager? Instance => Game.Current.Find<PhysicsSceneManager>().OrNull();

    /// <summary>The one source of chance of this match: the same seed gives the same match.</summary>
    public Chance Chance { get; set; } = new(1);

    public MatchType mCurrentMatchType { get; set; }
    public GameState mCurrentGameState { get; private set; }
    public PlayerState mCurrentPlayerState { get; private set; }
    public BatsmanSubState mCurrentBatsmanSubState { get; private set; }
    public ControllerOption currentControllerOption { get; set; }
    public BattingControlType mCurrentBattingControlType { get; set; }
    public StadiumType mCurrentStadiumType { get; set; }
    public StadiumName mCurrentStadiumName { get; set; }
    public MatchDayMode mCurrentMatchDayMode { get; set; }
    public DecisionMsgType battingOrBowlingSelectionFirst { get; set; } = DecisionMsgType.eNone;
    public int mOverLimit { get; set; } = MaxOverInGamePlay;

    /// <summary>The other side is played on this device.</summary>
    public bool isSinglePlayClicked { get; set; }

    public bool mIsBotMatch { get; set; }

    /// <summary>The line to a player at another device; none against the computer.</summary>
    public MatchExchange? Exchange { get; set; }

    /// <summary>Legal balls of the innings.</summary>
    public int ballCounter { get; private set; }

    public bool mFirstInningOver { get; private set; }
    public bool mOnInningStart { get; private set; }
    public int currentNoBallCounterToLoose { get; private set; }

    /// <summary>The batter has been promised to miss less, or the ball to be harder: how good the computer is, from 1.</summary>
    public int BotDifficulty { get; set; } = 1;

    /// <summary>The runs that the computer goes for when it bats first.</summary>
    public int BotTarget { get; set; } = 30;

    public TeamDataHolder mMyTeamData { get; set; } = new();
    public TeamDataHolder mOpponentTeamData { get; set; } = new();
    public ScoreHolder mMyScoreHolder { get; private set; } = new();
    public ScoreHolder mOpponentScoreHolder { get; private set; } = new();
    public BowlerInfo? myBowlerInfo { get; set; }

    public TeamDataHolder BattingTeam => IsBowling ? mOpponentTeamData : mMyTeamData;
    public TeamDataHolder FieldingTeam => IsBowling ? mMyTeamData : mOpponentTeamData;

    // Neighbours, each made with the match scene.
    public FielderManager mFielderManager { get; private set; } = null!;
    public BatsmanManager mBatsmanManager { get; private set; } = null!;
    public ScoreManager mScoreManager { get; private set; } = null!;
    public AbilityManager mAbilityManager { get; private set; } = null!;
    public BattingAIController mBattingAIController { get; private set; } = null!;
    public BowlingBotSystem mBowlingBotSystem { get; private set; } = null!;
    public GamePlayUIController mGamePlayUIController { get; private set; } = null!;
    public CameraController mCameraController { get; private set; } = null!;
    public TimelineManager mTimelineManager { get; private set; } = null!;
    public SignatureShotSystem mSignatureShotSystem { get; private set; } = null!;
    public WideBallDetection mWideBallDetection { get; } = new();
    public TauntSytem mTauntSytem { get; private set; } = null!;

    /// <summary>The camera director. It registers itself when it starts.</summary>
    public IUniCamGroundEvents uniCamGroundEvents { get; set; } = null!;

    public IHudDisplayUpdate HudDisplayUpdate { get; set; } = null!;

    public SceneObject actualBall { get; private set; } = null!;
    public SphereBody ActualBody { get; private set; } = null!;
    public SceneObject DummyBall { get; private set; } = null!;
    public SphereBody DummyBody { get; private set; } = null!;

    /// <summary>Here the shot is flown ahead of time. It moves only when it is asked to.</summary>
    public PhysicsWorld predictScene { get; } = new("PredictScene");

    private readonly SceneObject[] stumps = new SceneObject[2];

    private PhysicsWorld MainWorld => Game.Service<Physics>().Main;
    private MatchRules Rules => Tables.Get<MatchRules>("match");

    /// <summary>Nobody sits at another device.</summary>
    public bool IsAgainstThisDevice => isSinglePlayClicked || mIsBotMatch;

    /// <summary>The first matches of a newcomer, played on this device alone.</summary>
    public bool IsLocalBotMatch => mCurrentMatchType is MatchType.eFirstTraineeMatchOutdoor or MatchType.eLocalBotMatchOutdoor_BotBatFirst
        or MatchType.eLocalBotMatchIndoor or MatchType.eLocalBotMatchOutdoor_PlayerBatFirst;

    public bool IsTutorial => mCurrentMatchType == MatchType.eTutorialMatch;
    public bool IsBatting => mCurrentPlayerState == PlayerState.eBattingTeam;
    public bool IsBowling => mCurrentPlayerState == PlayerState.eBowlingTeam;
    public bool IsStriker => IsBatting && mCurrentBatsmanSubState == BatsmanSubState.eStriker;
    public bool IsOutdoor => mCurrentStadiumType == StadiumType.eOutdoor;

    public Character Striker => mBatsmanManager.mStrikerBatsman!.myCharacter;
    public bool StrikerIsLefty => mBatsmanManager.mStrikerBatsman?.myCharacter.IsCharacterLefty ?? false;
    public Character CurrentBowler => mFielderManager.mCurrentBowler!.GetMyCharacter;
    public Vector3 BallPosition => actualBall.Position;

    /// <summary>Where the ball is drawn: on its way between two steps. Only for eyes and cameras.</summary>
    public Vector3 BallSeenAt { get; set; }

    /// <summary>The controls of the player, while he bats and while he bowls.</summary>
    public BattingController? BattingController => mGamePlayUIController.BattingController;

    public BowlingController? BowlingController => mGamePlayUIController.BowlingController;

    protected override void OnCreated()
    {
        Game.Current.Provide(this);
        mFielderManager = Neighbour<FielderManager>(each => each.mSceneManager = this);
        mBatsmanManager = Neighbour<BatsmanManager>(each => each.mSceneManager = this);
        mScoreManager = Neighbour<ScoreManager>(each => each.InitScoreManager(this));
        mAbilityManager = Neighbour<AbilityManager>(each => each.mSceneManager = this);
        mBattingAIController = Neighbour<BattingAIController>(each => each.mSceneManager = this);
        mBowlingBotSystem = Neighbour<BowlingBotSystem>(each => each.mSceneManager = this);
        mGamePlayUIController = Neighbour<GamePlayUIController>(each => each.sceneManager = this);
        mCameraController = Neighbour<CameraController>(each => each.mSceneManager = this);
        mTimelineManager = Neighbour<TimelineManager>(each => each.mSceneManager = this);
        mSignatureShotSystem = Neighbour<SignatureShotSystem>(each => each.sceneManager = this);
        mTauntSytem = new TauntSytem(this);
        ListenToBoosts();
        Neighbour<PlayerSkillManager>(each => each.mSceneManager = this);
        uniCamGroundEvents = Neighbour<UniCamController>(each => each.sceneManager = this);
        HudDisplayUpdate ??= new NoHud(this);

        foreach (var end in Enum.GetValues<ThrowBallEnd>())
            stumps[(int)end] = new SceneObject("Stumps", Object).Add<Stumps>(each => (each.Match, each.End) = (this, end)).Object;
        actualBall = new SceneObject("Ball", Object) { Tag = "ball" };
        PitchMarker = new SceneObject("Pitch marker", Object).Add<PitchMarkerLook>(marker => marker.Match = this);
        new SceneObject("Pitch lengths", Object).Add<PitchLengthGuide>(guide => guide.Match = this);
        actualBall.Add<BallLook>(look => look.Match = this);
        actualBall.Add<BallNoise>(noise => noise.Match = this);
        new SceneObject("Boundary show", Object).Add<BoundaryShow>(show => show.Match = this);
        new SceneObject("Score board", Object).Add<StadiumBoard>(board => board.Match = this);
        ActualBody = actualBall.Add<SphereBody>(ball => MakeBall(ball, MainWorld));
        DummyBall = new SceneObject("Dummy ball", Object) { Tag = "dummyBall" };
        DummyBody = DummyBall.Add<SphereBody>(ball => MakeBall(ball, predictScene));
        MainWorld.IsRunning = false;
        UpdatePitchMarkerData();
    }

    /// <summary>The point at a distance in a direction, in degrees clockwise from down the pitch.</summary>
    public static Vector3 GetPosition(float degrees, float dist)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
        return new Vector3(sin * dist, 0, cos * dist);
    }

    private float gameTime = 1;
    private bool isHeld;

    /// <summary>The match alone changes the speed of time: 0 pauses, 1 plays.</summary>
    public void UpdateGameTime(float aTimeScaleValue)
    {
        if (gameTime == aTimeScaleValue) return;
        gameTime = aTimeScaleValue;
        if (!isHeld) Time.Scale = gameTime;
        isTimeSlowDown = aTimeScaleValue != 1;
        HudDisplayUpdate.UpdateAnimationSpeed(aTimeScaleValue);
    }

    /// <summary>The match stands still while the player answers a question, then goes on at its own speed. Nobody can hold a player at another device.</summary>
    public void Hold(bool on)
    {
        isHeld = on && Exchange == null;
        Time.Scale = isHeld ? 0 : gameTime;
    }

    private T Neighbour<T>(Action<T> setUp) where T : Component, new() =>
        Game.All<T>(withInactive: true).FirstOrDefault() is { } found ? Told(found, setUp) : new SceneObject(typeof(T).Name, Object).Add(setUp);

    private static T Told<T>(T found, Action<T> setUp)
    {
        setUp(found);
        return found;
    }

    private void MakeBall(SphereBody ball, PhysicsWorld world)
    {
        ball.World = world;
        ball.IsKinematic = true;
        ball.Radius = Rules.Ball.Radius;
        ball.Surface = Rules.Ball.Surface;
    }
}
