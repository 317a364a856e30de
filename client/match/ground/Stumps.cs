using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

public enum AnimIdForStump
{
    StumpEntryPoint = -1,
    MiddleStumpFast = 0,
    MiddleStumpSlow = 1,
    RightStumpFast = 2,
    StumpFastFlying = 3,
    LeftandMiddleFastFlying = 4,
}

/// <summary>Three stumps and two bails at one end of the pitch. Each way they can fall is a state of their own.</summary>
public sealed class Stumps : Component
{
    /// <summary>Who sees nothing at all does not know that they are gone on purpose.</summary>
    private static readonly Material Ghost = new("hologram", isTransparent: true) { Colour = new SKColor(40, 160, 255) };

    /// <summary>From the middle of the pitch.</summary>
    public const float Away = 13.616f;

    private Animator animator = null!;
    private ModelView view = null!;

    public PhysicsSceneManager Match { get; set; } = null!;
    public ThrowBallEnd End { get; set; }

    protected override void OnCreated()
    {
        Object.Position = new Vector3(0, 0, IsStrikers ? -Away : Away);
        FallOutwards(true);
        Object.LocalScale = new Vector3(Character.Size);
        animator = Object.Add<Animator>(static stumps => stumps.Model = Assets.Get<Model>("stumps"));
        view = Object.Add<ModelView>(static view => view.Model = Assets.Get<Model>("stumps"));
        animator.Play(nameof(AnimIdForStump.StumpEntryPoint));
        Match.StumpsChanged += Change;
    }

    /// <summary>Stumps that nothing can hit are ghosts.</summary>
    protected override void OnUpdate()
    {
        var areThere = Match.AtWork.HasStumps(End);
        if (areThere == (view.Material == null)) return;
        (view.Material, view.CastsShadow) = (areThere ? null : Ghost, areThere);
        Particles.Burst("Ghost", Object.Position + Vector3.UnitY * 0.5f, 2);
    }

    protected override void OnDestroyed() => Match.StumpsChanged -= Change;

    private bool IsStrikers => End == ThrowBallEnd.eWkEnd;

    /// <summary>From the front and from behind they look alike until they fall.</summary>
    private void FallOutwards(bool outwards) => Object.LocalEuler = new Vector3(0, IsStrikers == outwards ? 0 : 180, 0);

    private void Change(ThrowBallEnd end, AnimIdForStump how)
    {
        if (end != End) return;
        // A delivery takes them along, away from the middle of the pitch. Whoever breaks them with a throw in his hands must not stand among them.
        var isThrown = how != AnimIdForStump.StumpEntryPoint && !(IsStrikers && Match.Ball.mIsBolded);
        FallOutwards(!isThrown || MathF.Abs(Match.mFielderManager.AtStumps.CollectorAt(End).Position.Z) < MathF.Abs(Object.Position.Z));
        animator.Play(how.ToString());
    }
}
