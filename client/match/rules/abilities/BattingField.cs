using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

// Abilities of batters that get in the way of bowler and field.

/// <summary>The field stands frozen for four seconds.</summary>
public sealed class AbilityFreezingFielders : Ability
{
    private const float Seconds = 4;

    public override void StartAbilityEffect()
    {
        Match.mFielderManager.mFielderFreezTime = Seconds;
        foreach (var fielder in Match.mFielderManager.Others) Glow("Ice", fielder.Object, 0.8f);
    }

    public override void StopAbilityEffect()
    {
        Match.mFielderManager.mFielderFreezTime = 0;
        RemoveOwned();
    }

    public override void DeleteAbility() => StopAbilityEffect();
}

/// <summary>Everybody has to come close.</summary>
public sealed class AbilityFielderNear : Ability
{
    public override void StartAbilityEffect() => Match.mFielderManager.SetFieldPreset(Match.mFielderManager.currentSelectedPreset);
}

/// <summary>The bowler has to keep to a box on the pitch, far from the batter's toes.</summary>
public sealed class AbilityNoYorker : Ability
{
    /// <summary>Half the width, and the depths between which the ball may land.</summary>
    private static readonly Vector3 Box = new(0.5f, -7.7f, -10);

    public override Vector3 GetVectorValue(int aValueType) => Box;

    public override void StartAbilityEffect()
    {
        if (Owned.Count == 0) Owned.Add(new SceneObject("No yorker", Match.Object).Add<Zone>().Object);
    }

    public override void StopAbilityEffect() => RemoveOwned();

    private sealed class Zone : FlatView
    {
        protected override void Draw(FlatBatch batch)
        {
            const float Y = 0.025f;
            batch.Quad(new Vector3(-Box.X, Y, Box.Y), new Vector3(Box.X, Y, Box.Y), new Vector3(Box.X, Y, Box.Z), new Vector3(-Box.X, Y, Box.Z),
                new SKColor(0xFF19A974), opacity: 0.45f);
        }
    }
}
