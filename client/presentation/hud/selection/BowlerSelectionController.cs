using Quorvale.Engine;

namespace Quorvale;

/// <summary>Who bowls the next over.</summary>
public sealed class BowlerSelectionController(SceneObject parent, TeamDataHolder team, PitchConditionsManager pitch, IReadOnlyCollection<CharacterId> rested, int balls, int overs,
    Action<CharacterId> onNext) : CardSelectionController(parent, "WHO BOWLS?", $"Over {balls / 6 + 1}({overs})", 1, pitch, Bowlers(team, rested))
{
    protected override void OnValidateSelection(CharacterId[] ids) => onNext(ids[0]);

    private static IEnumerable<CharacterSharedData> Bowlers(TeamDataHolder team, IReadOnlyCollection<CharacterId> rested)
    {
        var all = team.characterSharedDataList.Where(static each => Legends.Get(each.mCharacterId).mBowlingClass != BowlingClass.eNone).ToArray();
        var fresh = all.Where(each => !rested.Contains(each.mCharacterId)).ToArray();
        return fresh.Length > 0 ? fresh : all;
    }
}
