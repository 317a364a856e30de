using Quorvale.Engine;

namespace Quorvale;

/// <summary>The two who open the innings, or the one who comes in after a wicket. The line-up is changed to what was chosen.</summary>
public sealed class BatsmanSelectionController : CardSelectionController
{
    public const int Batters = 4;

    private readonly List<CharacterSharedData> order;
    private readonly Action<CharacterId> onNext;
    private readonly int place;

    /// <param name="wickets">Who has batted is not asked for again.</param>
    public BatsmanSelectionController(SceneObject parent, TeamDataHolder team, PitchConditionsManager pitch, int wickets, Action<CharacterId> onNext) : base(parent,
        wickets == 0 ? "WHO OPENS?" : "WHO BATS NEXT?", wickets == 0 ? "Choose two. The first one faces the first ball." : "Choose who walks in.",
        wickets == 0 ? 2 : 1, pitch, team.characterSharedDataList.Take(Batters).Skip(wickets == 0 ? 0 : wickets + 1))
    {
        (order, this.onNext, place) = (team.characterSharedDataList, onNext, wickets == 0 ? 0 : wickets + 1);
    }

    protected override void OnValidateSelection(CharacterId[] ids)
    {
        for (var i = ids.Length - 1; i >= 0; i--)
        {
            var chosen = order.Find(each => each.mCharacterId == ids[i])!;
            order.Remove(chosen);
            order.Insert(place, chosen);
        }
        onNext(ids[0]);
    }
}
