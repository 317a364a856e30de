using System.Text.Json;
using System.Text.Json.Nodes;
using Api;
using Quorvale.Backend.Tables;
using Quorvale.Engine;

namespace Quorvale.Bench;

/// <summary>Tools for those who fill the bowlers' tables.</summary>
internal static class BowlingTables
{
    /// <summary>What variation balls gain, as the backend sends it: for each class, each gain and each rarity the steps, from 1.</summary>
    public static void ExportMeter() => Console.WriteLine(ExportToJson(new Opponents(tours: 1).Variations));

    /// <summary>Gains that a class doesn't have are left out; the class itself stays, also when it has none.</summary>
    public static string ExportToJson(BowlingClassVariationReply bowlers)
    {
        var outer = new JsonObject();
        foreach (var (name, kind) in bowlers.ClassVariationData.Outer)
        {
            var middle = new JsonObject();
            foreach (var gain in Gains)
                if (kind.Middle.TryGetValue(gain, out var steps) && steps.Inner.Count > 0)
                    middle[gain] = new JsonObject
                    {
                        ["inner"] = new JsonObject(steps.Inner.OrderBy(static step => step.Key)
                            .Select(static (step, place) => KeyValuePair.Create($"{place + 1}", (JsonNode?)step.Value))),
                    };
            outer[name] = new JsonObject { ["middle"] = middle };
        }
        return new JsonObject { ["classVariationData"] = new JsonObject { ["outer"] = outer } }.ToJsonString(Indented);
    }

    private static readonly JsonSerializerOptions Indented = new() { WriteIndented = true };

    private static readonly string[] Gains = [.. new[] { "Common", "Rare", "Epic" }.SelectMany(static rarity =>
        new[] { "AirSwing", "ExtraBounce", "ExtraSpeed", "RedDotPercentage", "RedDotStartDifference", "SkidPercentage" }.Select(gain => gain + rarity))];

    /// <summary>
    /// Moves the marker over the pitch until the ball comes past the batter on the line that is meant, for each length and line,
    /// from both sides of the wicket, with full turn either way. These are the outermost places from which such a ball can come; a line to which
    /// no marker leads is told, too. The computer reckons its own place anew for each ball: a change of how balls fly shows here first.
    /// </summary>
    public static void RecordForAll(Options options)
    {
        const float step = 0.1f, widest = 2, turn = 13;
        using var game = HeadlessHost.Start();
        new Scenes.ShortMatchScene().Build();
        if (!game.AdvanceUntil(static () => PhysicsSceneManager.Instance is { mCurrentGamePlayState: GamePlayState.eBowlingControlSelection }, 120))
            throw new InvalidOperationException("No ball begins.");
        var (match, table, side) = (PhysicsSceneManager.Instance!, Tables.Get<BowlingBotTable>("bowling-bot"), options.Get("left", "no") == "yes" ? -1 : 1);
        var records = new JsonArray();
        Console.WriteLine("length and line             turn     side           marker x      z");
        foreach (var length in Enum.GetValues<BowlingLengthVariation>())
        {
            var (line, z) = (table.Lines[(int)length % 4] * side, table.Lengths[(int)length / 4]);
            var record = new JsonObject { ["mBowlingLengthVariation"] = length.ToString() };
            foreach (var wicket in new[] { BowlerSide.eOverTheWicket, BowlerSide.eRoundTheWicket })
                foreach (var spin in new[] { turn, -turn })
                {
                    match.RunUp.OnClickBowlerSideChangeBtn(wicket);
                    var found = FirstPlace(length, line, z, spin);
                    var name = $"{(spin > 0 ? "Leg" : "Off")}Side_{wicket.ToString()[1..]}";
                    if (found is { } at)
                        (record[$"MaxPossibleTurnAngle_{name}"], record[$"MaxPossiblePitchMarkerPos_{name}"]) = (turn, new JsonArray(MathF.Round(at, 1) + 0f, z));
                    Console.WriteLine(FormattableString.Invariant($"{length,-24} {(spin > 0 ? "leg" : "off"),5} {wicket,20} {(found is { } x ? $"{x,9:0.0}" : "  nowhere")} {z,9:0.0}"));
                }
            records.Add(record);
        }
        var file = options.Get("write", Path.Combine(Path.GetTempPath(), "pitch-marker-records.json"));
        File.WriteAllText(file, records.ToJsonString(Indented));
        Console.WriteLine($"{records.Count} lengths for a {(side < 0 ? "left" : "right")}-hander are in {file}");

        float? FirstPlace(BowlingLengthVariation length, float line, float z, float spin)
        {
            var delivery = match.Delivery.myBowlingData;
            delivery.finalSpinValue = Delivery.GetFinalSpinValueFromUIValue(spin);
            // As the computer bowls them: full balls at the stumps swing.
            delivery.finalSwingValue = length is BowlingLengthVariation.eYorkerMiddleStump or BowlingLengthVariation.eYorkerOffStump
                or BowlingLengthVariation.eOPMiddleStump or BowlingLengthVariation.eOPOffStump ? match.Delivery.BallMovement.Swing : 0;
            float? before = null;
            for (var x = -widest; x < widest; x += step)
            {
                (delivery.pitchPointerPosx, delivery.pitchPointerPosz) = (x * side, z);
                match.Trajectory.ShowBowlingTrejectory(false);
                var now = match.Trajectory.GetPredictedBallHitPos().X - line;
                if (before is { } was && MathF.Sign(was) != MathF.Sign(now)) return x * side;
                before = now;
            }
            return null;
        }
    }
}
