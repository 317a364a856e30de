using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// What a legend can do once in a match. It lives for one ball. The match calls it at the moments of that ball, and asks for its
/// numbers; whatever it has changed it puts back when it goes.
/// </summary>
public abstract class Ability : Component
{
    public AbilityManager mAbilityManager { get; set; } = null!;

    protected PhysicsSceneManager Match => mAbilityManager.mSceneManager;

    /// <summary>The controls of the player, while he bats and while he bowls.</summary>
    protected BattingController? Batting => Match.IsBatting ? Match.BattingController : null;

    protected BowlingController? Bowling => Match.IsBowling ? Match.BowlingController : null;

    /// <summary>The legend has just called it.</summary>
    public virtual void TriggerAbility() { }

    /// <summary>His film is over: makes ready what the ball will need.</summary>
    public virtual void InitAbility() { }

    public virtual void StartAbilityEffect() { }

    /// <summary>May come more than once, and without a start.</summary>
    public virtual void StopAbilityEffect() { }

    /// <summary>The ball is over.</summary>
    public virtual void DeleteAbility() { }

    public virtual Vector3 GetVectorValue(int aValueType) => default;
    public virtual bool GetBoolDataValue() => false;
    public virtual int GetIntDataValue(int aValueType) => 0;
    public virtual void SetVectorValue(int aValueType, Vector3 aVectorValue) { }

    /// <summary>Something that burns, freezes or sparkles and goes along with somebody.</summary>
    protected SceneObject Glow(string style, SceneObject on, float height = 0)
    {
        var glow = new SceneObject(style, on) { LocalPosition = new Vector3(0, height, 0) };
        glow.Add<Particles>(particles => particles.Style = style);
        Owned.Add(glow);
        return glow;
    }

    /// <summary>Things elsewhere in the match that go with the ability.</summary>
    protected List<SceneObject> Owned { get; } = [];

    protected void RemoveOwned()
    {
        foreach (var thing in Owned) thing.OrNull()?.Destroy();
        Owned.Clear();
    }

    protected override void OnDestroyed() => RemoveOwned();
}
