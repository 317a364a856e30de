using Quorvale.Engine;

namespace Quorvale;

/// <summary>The pins of whatever changes this ball beside skill: abilities, boosters, and what the others' gear brings.</summary>
public sealed class EffectsAtWork
{
    private readonly PhysicsSceneManager match;
    private readonly EffectStrip strip;

    /// <summary>Until the next ball.</summary>
    private bool isOver;

    public EffectsAtWork(SceneObject sheet, PhysicsSceneManager match)
    {
        this.match = match;
        strip = new EffectStrip(sheet) { Place = Place.TopLeft(24, 292) };
        strip.SetActive(false);
    }

    public void Begin() => isOver = false;

    public void Tell()
    {
        // What the other side has just brought is not said twice.
        var isRivalTold = match.mGamePlayUIController.IsRivalTold;
        strip.Show(isOver ? [] : [.. Now().Where(effect => effect.IsOwn != false || !isRivalTold)]);
    }

    /// <summary>Something else is read there for a moment.</summary>
    public void MakeRoom() => strip.Show([]);

    public void End()
    {
        isOver = true;
        strip.Show([]);
    }

    private IEnumerable<Effect> Now()
    {
        var (abilities, boosters, weBat) = (match.mAbilityManager, match.mConsumableManager, match.IsBatting);
        if (abilities.IsBattingAbilityTriggered())
            yield return new Effect(abilities.GetCurrentBattingAbilityType().NameOf(), match.Striker.GetCharacterData.abilityName.ToUpperInvariant(), weBat);
        if (abilities.IsBowlingAbilityTriggered())
            yield return new Effect(abilities.GetCurrentBowlingAbilityType().NameOf(),
                match.CurrentBowler.GetCharacterData.abilityName.ToUpperInvariant(), !weBat);
        foreach (var (booster, isOwn) in new[] { (boosters.GetCurrentBattingConsumableType(), weBat), (boosters.GetCurrentBowlingConsumableType(), !weBat) })
            if (booster != ConsumableType.eNone) yield return new Effect(Booster.Of(booster).Pin, isOwn ? "" : "THEIR " + Booster.Of(booster).Name, isOwn);
        foreach (var boost in match.gearBoostManager.OfRival) yield return new Effect(weBat ? "ball" : "bat", boost.Name.ToUpperInvariant(), IsOwn: false);
    }
}
