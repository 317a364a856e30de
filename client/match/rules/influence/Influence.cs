using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Whatever is at work in a ball: an ability, a boost of gear, a booster, the pitch. The match asks it at each moment that it could change,
/// hands over what holds so far, and gets back what holds now. Whoever has nothing to say returns what he was given.
/// A question changes nothing and draws nothing: it may be asked at any time, in every frame, on both devices.
/// </summary>
public abstract class Influence : Component
{
    public PhysicsSceneManager Match { get; set; } = null!;

    public virtual BowlerStrength ForBowler(BowlerStrength own) => own;
    public virtual BatterStrength ForBatter(BatterStrength own) => own;
    public virtual FielderStrength ForFielder(FielderStrength own, Fielder who) => own;
    public virtual FieldChoice ForField(FieldChoice own) => own;

    /// <summary>What players see of a ball, from the aim to the hit.</summary>
    public virtual BallView ForView(BallView own) => own;

    /// <summary>The ball after the bat.</summary>
    public virtual HitBall ForHitBall(HitBall own) => own;

    public virtual BallWorth ForScore(BallWorth own) => own;
    public virtual BotPlan ForComputer(BotPlan own) => own;

    /// <summary>There are stumps at that end, to be hit and to be seen.</summary>
    public virtual bool HasStumps(ThrowBallEnd end) => true;

    /// <summary>The umpire may give this.</summary>
    public virtual bool MayGive(BallResult call) => true;

    /// <summary>The ball has come to a state: for those who build something in the field, or let something be seen there.</summary>
    public virtual void On(GamePlayState state) { }
}
