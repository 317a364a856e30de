using System.Collections.Frozen;
using System.Numerics;
using System.Reflection;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// The abilities that the two sides have put into this ball: one of the striker, one of the bowler. A class that is named like its type is found
/// by itself; nothing needs to be entered anywhere.
/// </summary>
public sealed class AbilityManager : Component
{
    private static readonly FrozenDictionary<AbilityType, MethodInfo> Known = Enum.GetValues<AbilityType>()
        .Select(static type => (Type: type, Class: typeof(Ability).Assembly.GetType($"Quorvale.Ability{type.ToString()[1..]}")))
        .Where(static each => each.Class?.IsSubclassOf(typeof(Ability)) == true)
        .ToFrozenDictionary(static each => each.Type, static each => typeof(SceneObject).GetMethod(nameof(SceneObject.Add))!.MakeGenericMethod(each.Class!));

    private readonly SceneObject?[] auras = new SceneObject?[2];
    private Ability? mBattingAbility, mBowlingAbility;
    private AbilityType battingType, bowlingType;

    public PhysicsSceneManager mSceneManager { get; set; } = null!;

    /// <summary>The bowler's before the striker's, who has the last word.</summary>
    public IEnumerable<Influence> InForce => new Influence?[] { mBowlingAbility, mBattingAbility }.OfType<Influence>();

    public AbilityType GetCurrentBattingAbilityType() => battingType;
    public AbilityType GetCurrentBowlingAbilityType() => bowlingType;

    /// <summary>Somebody uses an ability in this ball.</summary>
    public bool IsAbilityWasTriggered() => mBattingAbility != null || mBowlingAbility != null;

    public bool IsBattingAbilityTriggered() => mBattingAbility != null;
    public bool IsBowlingAbilityTriggered() => mBowlingAbility != null;

    /// <summary>The legend has an ability for this side of the game.</summary>
    public static bool HasAbility(AbilityType type, bool aIsBattingAbility) =>
        Known.ContainsKey(type) && AbilityEntry.All[type].Side == (aIsBattingAbility ? AbilitySide.Batting : AbilitySide.Bowling);

    /// <summary>The legend uses his ability in this ball.</summary>
    public void TriggerAbility(Character aCharacter, bool aIsBattingAbility)
    {
        var type = aCharacter.GetMyAbilityType;
        if (!HasAbility(type, aIsBattingAbility)) return;
        DeleteAbilitySpecific(aIsBattingAbility);
        Trigger(type, aIsBattingAbility);
        ShowAbilityVfx(aCharacter, aIsBattingAbility);
    }

    /// <summary>After a wide the striker's ability is as new for the ball that is bowled again.</summary>
    public void ReActivateAbilityForNextBall()
    {
        if (mBattingAbility is not { } spent) return;
        spent.Object.Destroy();
        Trigger(battingType, batting: true);
    }

    public void DeleteAbility()
    {
        DeleteAbilitySpecific(true);
        DeleteAbilitySpecific(false);
    }

    public void DeleteAbilitySpecific(bool aIsBattingAbility)
    {
        var ability = aIsBattingAbility ? mBattingAbility : mBowlingAbility;
        if (ability is null) return;
        if (aIsBattingAbility) (mBattingAbility, battingType) = (null, AbilityType.eNone);
        else (mBowlingAbility, bowlingType) = (null, AbilityType.eNone);
        ability.Object.Destroy();
        auras[aIsBattingAbility ? 0 : 1].OrNull()?.Destroy();
        mSceneManager.AtWork.Gather();
    }

    private void Trigger(AbilityType type, bool batting)
    {
        var ability = (Ability)Known[type].Invoke(new SceneObject(type.ToString(), Object),
            [(Action<Ability>)(made => (made.Match, made.Entry) = (mSceneManager, AbilityEntry.All[type]))])!;
        if (batting) (mBattingAbility, battingType) = (ability, type);
        else (mBowlingAbility, bowlingType) = (ability, type);
        mSceneManager.AtWork.Gather();
        // The word of it came late from the other device: it begins at once. Whoever calls it here shows off first.
        if (mSceneManager.Exchange != null && mSceneManager.mCurrentGamePlayState is >= GamePlayState.eBowlingControlSelection and < GamePlayState.eBallInField)
            ability.On(GamePlayState.eBowlingControlSelection);
    }

    /// <summary>Sparks rise around a legend as long as his ability is in force, and he stands in their light.</summary>
    private void ShowAbilityVfx(Character legend, bool batting)
    {
        var aura = new SceneObject("Aura", legend.Object);
        aura.Add<Particles>(static particles => particles.Style = "Aura");
        new SceneObject("Aura's light", aura)
        {
            LocalPosition = new Vector3(0, 1.1f, 0),
        }.Add<Lamp>(static light => (light.Colour, light.Reach, light.Strength) = (new SKColor(0xFFFFD27A), 3.6f, 0.7f));
        auras[batting ? 0 : 1] = aura;
    }
}
