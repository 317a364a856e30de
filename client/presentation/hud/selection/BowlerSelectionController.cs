using Quorvale.Engine;

namespace Quorvale;

/// <summary>Who bowls the next over.</summary>
public sealed class BowlerSelectionController(SceneObject parent, IEnumerable<CharacterSharedData> bowlers, PitchConditionsManager pitch, int balls, int overs, Action<CharacterId> onNext)
    : CardSelectionController(parent, "WHO BOWLS?", $"Over {balls / 6 + 1}({overs})", 1, pitch, bowlers)
{
    protected override void OnValidateSelection(CharacterId[] ids) => onNext(ids[0]);
}
