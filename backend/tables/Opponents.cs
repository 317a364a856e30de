using System.Text.Json;
using Api;

namespace Quorvale.Backend.Tables;

internal sealed record OpponentRange(int[] Difficulty, int[] Target, int Win);

/// <param name="Boosters">For each difficulty from 0, in percent, how often a side brings a booster for its batters, and one for its bowlers.</param>
internal sealed record OpponentTable(string[] Names, OpponentRange[] Tours, int[] Boosters);

/// <param name="HitsIndoors">Between walls they look for a big hit so many times as often.</param>
/// <param name="DotsIndoors">There a single brings the runs of a wall besides: for that so many balls in a hundred more bring nothing.</param>
internal sealed record BatterTable(JsonElement Template, float FewerOutsPerTour, float HitsIndoors, float DotsIndoors, JsonElement Quick);
internal sealed record VariationTable(Dictionary<string, Dictionary<string, float>> First, float GrowthPerStep,
    Dictionary<string, float> Rarity, Dictionary<string, float> Most);

/// <summary>How computer opponents bat, what variation balls gain, and how a player's skill is scored.</summary>
internal sealed class Opponents
{
    /// <summary>Points of the variation bar at its longest.</summary>
    private const int Steps = 5;

    public OpponentTable Rivals { get; private set; } = Table.Read<OpponentTable>("opponents.json");
    public readonly BotConfigTourWiseReply Batting = new();
    public readonly BowlingClassVariationReply Variations = new() { ClassVariationData = new OuterMap() };
    public readonly TourWiseData Skill = new();

    public Opponents(int tours)
    {
        if (Rivals.Tours.Length < tours) throw new TableException("opponents.json", "tours: there must be one entry for each tour");
        FillBatting(tours);
        FillVariations();
        var skill = Table.Message<SkillBasedParameters>("skill.json");
        for (var tour = 1; tour <= tours; tour++) Skill.Tour.Add(tour, skill);
    }

    /// <summary>From now on computer teams are called so.</summary>
    public void Call(string[] names) => Rivals = Rivals with { Names = names };

    /// <summary>Later tours meet better batters: the same tables with fewer wickets.</summary>
    private void FillBatting(int tours)
    {
        const string file = "battingbot.json";
        var table = Table.Read<BatterTable>(file);
        Batting.BotConfigQuickMatch = Table.Message<BotConfigQuickMatch>(table.Quick, file, "quick");
        for (var tour = 0; tour < tours; tour++)
        {
            var batter = Table.Message<BattingAIData>(table.Template, file, "template");
            foreach (var chances in ChancesOf(batter)) chances.Out = MathF.Max(0, MathF.Round(chances.Out - table.FewerOutsPerTour * tour));
            var indoor = batter.Clone();
            foreach (var chances in ChancesOf(indoor))
                (chances.ZeroRun, chances.Single, chances.Four) =
                    (chances.ZeroRun + table.DotsIndoors, 100 - (100 - chances.Single) * table.HitsIndoors, 100 - (100 - chances.Four) * table.HitsIndoors);
            Batting.BotConfigTourWise.Add(new BotConfigTourWise { TourIndex = tour, Outdoor = batter, Indoor = indoor });
        }

        static IEnumerable<BattingAIProbability> ChancesOf(BattingAIData batter) =>
            BattingAIData.Descriptor.Fields.InDeclarationOrder().Select(field => field.Accessor.GetValue(batter)).OfType<BattingAIProbability>();
    }

    private void FillVariations()
    {
        var table = Table.Read<VariationTable>("variations.json");
        foreach (var (bowling, gains) in table.First)
        {
            var lists = new ClassMiddleMap();
            foreach (var (gain, first) in gains)
                foreach (var (rarity, factor) in table.Rarity)
                {
                    var steps = new ClassInnerMap();
                    for (var step = 0; step < Steps; step++)
                        steps.Inner.Add(step + 1,
                            MathF.Min(first * factor * (1 + table.GrowthPerStep * step), table.Most.GetValueOrDefault(gain, float.MaxValue)));
                    lists.Middle.Add(gain + rarity, steps);
                }
            Variations.ClassVariationData.Outer.Add(bowling, lists);
        }
    }
}
