using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Things that stand in the way of the ball: the foreseen one and the real one meet them alike. A ball that breaks walls breaks them.</summary>
public abstract class AbilityObstacles : Ability
{
    private readonly List<Collider> blocks = [];
    private bool isHeard;

    protected static PhysicsSurface Boards => Tables.Get<MatchRules>("match").Ball.Board;

    /// <summary>Nobody is caught off one of them.</summary>
    public override bool MayGive(BallResult call) => call != BallResult.eCatchOut || !Match.Foresight.HasMetObstacle;

    public override void On(GamePlayState state)
    {
        base.On(state);
        if (state != GamePlayState.eBowlingControlSelection || Owned.Count > 0) return;
        Build();
        GiveWay();
    }

    protected abstract void Build();

    protected override void OnCreated() => Match.AtWork.Changed += GiveWay;

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Match.AtWork.Changed -= GiveWay;
    }

    /// <summary>The batter may answer when they stand already.</summary>
    private void GiveWay()
    {
        var breaks = Match.AtWork.HitBall.BreaksWalls;
        foreach (var block in blocks) block.IsTrigger = breaks;
    }

    protected void Block<T>(SceneObject thing, PhysicsSurface surface, Action<T> shape) where T : Collider, new()
    {
        foreach (var world in new[] { Game.Service<Physics>().Main, Match.predictScene })
        {
            var block = new SceneObject("Block", thing).Add<T>(block =>
            {
                (block.World, block.Surface) = (world, surface);
                shape(block);
            });
            blocks.Add(block);
            if (world == Match.predictScene) block.Hit += _ => Match.Foresight.HasMetObstacle = true;
            else
            {
                block.Entered += ball => Break(ball.Position);
                block.Hit += ball => Answer(ball.Position);
            }
        }
    }

    /// <summary>The ball comes back: one sees and hears from where.</summary>
    private void Answer(Vector3 at)
    {
        Particles.Burst("Hit", at, 3);
        if (isHeard) return;
        isHeard = true;
        Match.Sounds?.PlaySFXSound(SoundLibary.GamePlayPhysicsSounds.BallHitOnScoreZone);
        Match.TellAbilityWorks(Match.CurrentBowler.GetMyCharacterId);
    }

    private void Break(Vector3 at)
    {
        Match.Sounds?.PlaySFXSound(SoundLibary.GamePlayPhysicsSounds.BallHitOnScoreZone);
        Particles.Burst("Power", at, 3);
        // Not within the step of the ball.
        this.After(0, RemoveOwned);
    }
}
