/*
 * Gives the parts of a match short names for each other, so that Fixture, Innings or NextBatter
 * can write Runs or Striker without holding references of their own. Nearly everything is
 * forwarded to Match at the moment of asking, and what belongs to a ball goes through Ball first.
 * That one step is what BallPart changes: it ties Ball, and with it Delivery, Flight and the rest,
 * to the ball it was built with instead of the one in play now.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// A room of the match with a state of its own. It knows its neighbours by name, and asks them: what it has itself,
/// only it changes. What lives as long as a ball derives from <see cref="BallPart"/>.
/// </summary>
public abstract class MatchPart(PhysicsSceneManager match)
{
    /// <summary>
    /// Set once, so a part stays with one match for life.
    /// </summary>
    protected PhysicsSceneManager Match { get; } = match;

    protected Fixture Fixture => Match.Fixture;
    /// <summary>
    /// Looked up at each call like its neighbours here. A part that kept the answer in a field
    /// would go on with the old innings if Match has put a new one in its place.
    /// </summary>
    protected Innings Innings => Match.Innings;
    protected ComputersGoal ComputersGoal => Match.ComputersGoal;
    protected Marker Marker => Match.Marker;
    protected RunUp RunUp => Match.RunUp;
    protected Umpire Umpire => Match.Umpire;
    protected EndOfBall EndOfBall => Match.EndOfBall;
    protected DecisionFilm DecisionFilm => Match.DecisionFilm;
    protected NextBatter NextBatter => Match.NextBatter;
    protected AbilityUse AbilityUse => Match.AbilityUse;
    protected Commentator Commentator => Match.Commentator;
    protected Billboards Billboards => Match.Billboards;
    protected Announcer Announcer => Match.Announcer;
    protected WallCalls WallCalls => Match.WallCalls;
    protected RivalNews RivalNews => Match.RivalNews;
    protected MatchCameras MatchCameras => Match.MatchCameras;
    protected Sight Sight => Match.Sight;
    protected Lesson Lesson => Match.Lesson;

    // The ball that is being played, and its parts.
    protected Ball Ball => BallInPlay;
    /// <summary>
    /// The single point where a part's ball is decided. By default it is whichever ball Match holds
    /// now, so two reads with a new ball between them can give different ones.
    /// </summary>
    protected virtual Ball BallInPlay => Match.Ball;
    /// <summary>
    /// This and the ball's other parts have to go through Ball, not Match.Ball, or a BallPart would
    /// mix its own ball with the next one.
    /// </summary>
    protected Delivery Delivery => Ball.Delivery;
    protected Trajectory Trajectory => Ball.Trajectory;
    protected Flight Flight => Ball.Flight;
    protected Shot Shot => Ball.Shot;
    protected ShotRecord ShotRecord => Ball.ShotRecord;
    protected ShotSearch ShotSearch => Ball.ShotSearch;
    protected StrokeTiming StrokeTiming => Ball.StrokeTiming;
    protected ShotForce ShotForce => Ball.ShotForce;
    protected Carry Carry => Ball.Carry;
    protected Foresight Foresight => Ball.Foresight;
    protected Chase Chase => Ball.Chase;
    protected Throw Throw => Ball.Throw;
    protected Runs Runs => Ball.Runs;
    protected Footwork Footwork => Ball.Footwork;
    protected Keeping Keeping => Ball.Keeping;

    // Those who act in every match.
    protected FielderManager mFielderManager => Match.mFielderManager;
    protected BatsmanManager mBatsmanManager => Match.mBatsmanManager;
    protected ScoreManager mScoreManager => Match.mScoreManager;
    protected AtWork AtWork => Match.AtWork;
    protected AbilityManager mAbilityManager => Match.mAbilityManager;
    protected ConsumableManager mConsumableManager => Match.mConsumableManager;
    protected BattingAIController mBattingAIController => Match.mBattingAIController;
    protected BowlingBotSystem mBowlingBotSystem => Match.mBowlingBotSystem;
    protected GamePlayUIController mGamePlayUIController => Match.mGamePlayUIController;
    protected CameraController mCameraController => Match.mCameraController;
    protected TimelineManager mTimelineManager => Match.mTimelineManager;
    protected SignatureShotSystem mSignatureShotSystem => Match.mSignatureShotSystem;
    protected TauntSytem mTauntSytem => Match.mTauntSytem;
    protected WideBallDetection mWideBallDetection => Match.mWideBallDetection;
    protected IUniCamGroundEvents uniCamGroundEvents => Match.uniCamGroundEvents;
    protected IHudDisplayUpdate HudDisplayUpdate => Match.HudDisplayUpdate;
    /// <summary>
    /// These two controllers and Sounds can be null, so callers have to check them.
    /// </summary>
    protected BattingController? BattingController => Match.BattingController;
    protected BowlingController? BowlingController => Match.BowlingController;
    protected SoundManager? Sounds => Match.Sounds;

    // The field.
    protected SceneObject actualBall => Match.actualBall;
    protected SphereBody ActualBody => Match.ActualBody;
    protected SceneObject DummyBall => Match.DummyBall;
    protected SphereBody DummyBody => Match.DummyBody;
    protected PhysicsWorld MainWorld => Match.MainWorld;
    protected PhysicsWorld predictScene => Match.predictScene;
    /// <summary>
    /// The position at this moment; a value kept from an earlier call doesn't follow the ball.
    /// </summary>
    protected Vector3 BallPosition => actualBall.Position;
    /// <summary>
    /// Ask again after a ball instead of keeping it: NextBatter may swap the two batters or bring
    /// in somebody new.
    /// </summary>
    protected Character Striker => Match.Striker;
    protected bool StrikerIsLefty => Match.StrikerIsLefty;
    protected Character CurrentBowler => Match.CurrentBowler;

    protected GamePlayState mCurrentGamePlayState => Match.mCurrentGamePlayState;
    protected MatchRules Rules => Tables.Get<MatchRules>("match");
    /// <summary>
    /// Draw from here and from no other source, or the same seed no longer gives the same match.
    /// </summary>
    protected Chance Chance => Fixture.Chance;
    /// <summary>
    /// Null when nobody plays at another device. Fixture declares its own Exchange with new, and
    /// that one answers here; without it this property would call itself. The same goes for Chance,
    /// IsTutorial and IsOutdoor.
    /// </summary>
    protected MatchExchange? Exchange => Fixture.Exchange;
    protected bool IsTutorial => Fixture.IsTutorial;
    protected bool IsOutdoor => Fixture.IsOutdoor;
    /// <summary>
    /// Answered by the property that Innings declares with new. It is not simply the opposite of
    /// IsBowling: each compares with its own state, and in a replay, where the player takes neither
    /// side, both are false.
    /// </summary>
    protected bool IsBatting => Innings.IsBatting;
    protected bool IsBowling => Innings.IsBowling;
}

/// <summary>Begins with a ball and is gone with it: whatever still waits for it afterwards waits for nothing.</summary>
public abstract class BallPart(Ball ball) : MatchPart(ball.Of)
{
    /// <summary>
    /// Fixed at construction and sealed. A callback that comes late, when Match already has the
    /// next ball, therefore still reads and changes the Runs or Throw of its own ball, not those of
    /// the new one. What is reached through Match, such as Striker or Innings, is still the current
    /// one.
    /// </summary>
    protected sealed override Ball BallInPlay { get; } = ball;
}
