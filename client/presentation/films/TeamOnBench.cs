using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Whoever of the batting side has had his turn or waits for it, seen from close by: they have jumped up from their bench, the batters in their pads.
/// From afar the small figures of <see cref="Substitutes"/> do.
/// </summary>
public sealed class TeamOnBench : Component
{
    private const int Places = 5;
    private const float Apart = 1.06f;

    private static readonly string[] BattersJoy = ["BatClap", "BatAir", "GlovePunch"], OthersJoy = ["Celebrate", "ClapHigh", "FistPump", "Roar"];

    private readonly Dictionary<CharacterId, Character> legends = [];
    private TeamDataHolder? team;

    public PhysicsSceneManager Match { get; set; } = null!;

    /// <summary>Between the overs: nobody wants to wait for them in the middle of a film.</summary>
    public void Gather()
    {
        if (team != Match.Innings.BattingTeam)
        {
            foreach (var legend in legends.Values) legend.Object.Destroy();
            legends.Clear();
            team = Match.Innings.BattingTeam;
        }
        foreach (var legend in Waiting) Find(legend).Object.SetActive(false);
    }

    /// <param name="bench">Before which they stand, looking ahead.</param>
    public void StandUp(SceneObject bench)
    {
        (Object.Position, Object.Euler) = (bench.Position, bench.Euler);
        Game.First<Substitutes>()?.Hide(Match.Innings.SideThatBats);
        foreach (var (place, id) in Waiting.Index())
        {
            var legend = Find(id);
            legend.Object.LocalPosition = new Vector3((place - (Places - 1) / 2f) * Apart, 0, 0);
            legend.Object.SetActive(true);
            var ways = IsBatter(id) ? BattersJoy : OthersJoy;
            legend.Gesture(ways[place % ways.Length]);
            // Nobody jumps in step with the others.
            legend.SkipTo(0.1f + place * 3 % Places * 0.06f);
        }
    }

    public void SitDown()
    {
        foreach (var legend in legends.Values) legend.Object.SetActive(false);
        Game.First<Substitutes>()?.Hide(0);
    }

    /// <summary>Whoever has stood there in this innings; only those who do now are active.</summary>
    public Dictionary<CharacterId, Character>.ValueCollection Everybody => legends.Values;

    /// <summary>For a film in which they don't stay there.</summary>
    public IEnumerable<Character> Mates => Waiting.Select(Find);

    private IEnumerable<CharacterId> Waiting =>
        Match.Innings.BattingTeam.characterSharedDataList.Select(static legend => legend.mCharacterId)
        .Where(legend => !IsIn(Match.mBatsmanManager.mStrikerBatsman, legend) && !IsIn(Match.mBatsmanManager.mNonStrikerBatsman, legend)).Take(Places);

    private static bool IsIn(Batsman? batter, CharacterId legend) => batter?.myCharacter.GetMyCharacterId == legend;

    private bool IsBatter(CharacterId legend) => Match.Innings.BattingTeam.BattersFrom(0).Any(batter => batter.mCharacterId == legend);

    private Character Find(CharacterId id)
    {
        if (legends.TryGetValue(id, out var known)) return known;
        var side = Match.Innings.BattingTeam;
        return legends[id] = new SceneObject(id.ToString(), Object).Add<Character>(made =>
            made.InitCharacter(Legends.Get(id), IsBatter(id) ? CharacterRole.Batter : CharacterRole.Fielder,
                side.mIsForOpponent, side.Find(id)?.currentCostumes));
    }
}
