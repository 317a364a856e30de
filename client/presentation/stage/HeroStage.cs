using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Legends of one side beside each other, each in his own mood: before a match, and after it.</summary>
public sealed class HeroStage : LiveStage
{
    private const float Apart = 1.05f;

    private readonly Character[] legends;

    /// <param name="role">Whoever comes from the field wears his cap; before a match he is himself.</param>
    /// <param name="metres">How much of them is seen, from above their heads down.</param>
    /// <param name="above">How much more there is above them, for hands thrown up and tall men.</param>
    /// <param name="heroes">From the left; the middle one stands in front.</param>
    public HeroStage(SceneObject? parent, CharacterRole role, bool isForOpponent, float metres, float above,
        params ReadOnlySpan<(CharacterId Who, AnimIdForBowlerAndFielder Does)> heroes) : base(parent, "heroes")
    {
        legends = new Character[heroes.Length];
        for (var i = 0; i < heroes.Length; i++)
        {
            var side = i - (heroes.Length - 1) / 2f;
            var place = new SceneObject("place", Set)
            {
                LocalPosition = new Vector3(side * Apart, 0, MathF.Abs(side) * 0.5f), LocalEuler = new Vector3(0, 180 + side * 8, 0),
            };
            var legend = new SceneObject(heroes[i].Who.ToString(), place).Add<Character>();
            legend.InitCharacter(Legends.Get(heroes[i].Who), role, isForOpponent,
                isForOpponent ? MatchManager.Instance.Opponent?.Team.Find(heroes[i].Who)?.currentCostumes : null);
            legend.LayBatAside();
            legend.PlayDirectAnimation(heroes[i].Does);
            legends[i] = legend;
        }
        SeeFromTop(metres, above);
    }

    /// <summary>Another mood comes over one of them.</summary>
    public void Cheer(int who, AnimIdForBowlerAndFielder does) => legends[who].EaseInto(does, 0.4f);

    /// <summary>What all their faces tell from now on, whatever they do: a mood of assets/data/moods.json.</summary>
    public void Feel(string mood) =>
        Set.Add<Feelings>(feelings => (feelings.Legends, feelings.Mood) = (legends, Tables.Get<MoodTable>("moods").Moods[mood]));

    /// <summary>Whoever stands at the right has the trophy in his outer hand: there it hides nobody.</summary>
    public void GiveTrophy()
    {
        var trophy = new SceneObject("Trophy", Set);
        trophy.Add<ModelView>(static view => view.Model = Assets.Get<Model>("trophy"));
        legends[^1].Lift(trophy);
    }

    private sealed class Feelings : Component
    {
        public Character[] Legends { get; set; } = [];
        public Mood Mood { get; set; } = new();

        protected override void OnLateUpdate()
        {
            foreach (var legend in Legends) legend.Face.Show(Mood, null, Time.RealDelta);
        }
    }
}
