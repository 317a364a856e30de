using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What the ball itself is heard to do: it pitches, hops over the turf and ends in gloves.</summary>
public sealed class BallNoise : Component
{
    private const float Loudest = 12, Softest = 1.2f, Fastest = 40;

    private Vector3 last;
    private float falling;
    private bool isHeld = true, isAtBoards, stood;

    /// <summary>How far out the boards stand, as a share of the way to the rope, and how high they are.</summary>
    private const float Boards = 1.125f, BoardsHigh = 1.3f;

    public PhysicsSceneManager Match { get; set; } = null!;

    protected override void OnCreated()
    {
        Match.BallHeldChanged += Held;
        Match.BallPitched += Pitch;
        Match.GamePlayStateChanged += Throw;
    }

    protected override void OnDestroyed()
    {
        Match.BallHeldChanged -= Held;
        Match.BallPitched -= Pitch;
        Match.GamePlayStateChanged -= Throw;
    }

    /// <summary>Whoever falls and rises again has met the ground. For one picture the ball may not have moved on yet: that is no ground. How a delivery pitches
    /// the match itself tells.</summary>
    protected override void OnUpdate()
    {
        if (Position == last && !stood)
        {
            stood = true;
            return;
        }
        stood = false;
        var speed = Time.Delta > 0 ? (Position.Y - last.Y) / Time.Delta : 0;
        if (!isHeld && falling is < -Softest and > -Fastest && speed >= 0 && Position.Y < 0.4f && Match.mCurrentGamePlayState >= GamePlayState.eBallInField)
            Play("BallBounce", -falling / Loudest);
        var wasAtBoards = isAtBoards;
        isAtBoards = Match.IsOutdoor && new Vector2(Position.X, Position.Z).Length() > Match.Fixture.GetCurrentStadiumSizeUnit * Boards;
        if (isAtBoards && !wasAtBoards && !isHeld && Position.Y < BoardsHigh) Play("BoardHit", 1);
        (last, falling) = (Position, speed);
    }

    private void Pitch() => Play("BallBounce", 1);

    private void Throw(GamePlayState left, GamePlayState entered)
    {
        if (entered == GamePlayState.eFielderThrowBall) Play("BallThrown", 1);
    }

    private void Held(bool held)
    {
        if (held && !isHeld) Play("BallInGloves", 1);
        isHeld = held;
    }

    private void Play(string what, float strength) => Match.Sounds?.PlayAt(what, Position, Math.Clamp(strength, 0.15f, 1));
}
