using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A side as it stands on the grass before the match: seven legends, each in his own way, the captain in the middle.</summary>
public sealed class LineUp : Component
{
    private const float Apart = 1.5f, Deeper = 0.55f;

    private readonly List<Character> legends = [];

    public TeamDataHolder Team { get; set; } = null!;

    /// <summary>Who stands where, from left to right as one looks at them.</summary>
    public IReadOnlyList<Character> Legends => legends;

    protected override void OnCreated()
    {
        var squad = Team.characterSharedDataList;
        for (var i = 0; i < squad.Count; i++)
        {
            // The first one is the captain; the others stand to his left and right by turns.
            var place = (i + 1) / 2 * (i % 2 == 0 ? 1 : -1);
            var spot = new SceneObject(squad[i].mCharacterId.ToString(), Object) { LocalPosition = new Vector3(place * Apart, 0, -Math.Abs(place) * Deeper), LocalEuler = new Vector3(0, -place * 7, 0) };
            var shared = squad[i];
            legends.Add(spot.Add<Character>(legend => legend.InitCharacter(Quorvale.Legends.Get(shared.mCharacterId), CharacterRole.Himself, Team.mIsForOpponent, shared.currentCostumes)));
            spot.Get<Animator>()!.Play($"InfoScreenIdle_{shared.mCharacterId}", 0.13f * i);
        }
        legends.Sort(static (a, b) => b.Object.LocalPosition.X.CompareTo(a.Object.LocalPosition.X));
    }
}
