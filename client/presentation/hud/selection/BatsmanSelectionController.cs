using Quorvale.Engine;

namespace Quorvale;

/// <summary>The two who open the innings, or the one who comes in after a wicket. The line-up is changed to what was chosen.</summary>
/// <param name="place">How many have come in before.</param>
public sealed class BatsmanSelectionController(SceneObject parent, TeamDataHolder team, PitchConditionsManager pitch, int place, Action onNext)
    : CardSelectionController(parent,
    place == 0 ? "WHO OPENS?" : "WHO BATS NEXT?", place == 0 ? "Choose two. The first one faces the first ball." : "Choose who comes in next.",
    place == 0 ? 2 : 1, pitch, team.BattersFrom(place))
{
    protected override void OnValidateSelection(CharacterId[] ids)
    {
        team.SendIn(place, ids);
        onNext();
    }
}
