using System.Numerics;
using Api;
using Google.Protobuf;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>assets/data/batting-bot.json: what the computer needs as a batter beside what the backend tells.</summary>
/// <param name="Timing">For each difficulty, percent of average and of good hits among the careful ones.</param>
/// <param name="Caution">Seconds to spare that it wants for a run.</param>
/// <param name="Misjudges">Seconds by which the weakest is wrong about a throw.</param>
/// <param name="Blur">For each difficulty from 0, seconds by which it is wrong about what would come of a stroke.</param>
/// <param name="Strays">For each difficulty from 0, how many times as far as his technique says a batter's strokes stray.</param>
/// <param name="Unwise">For each difficulty from 0, percent of the balls that it plays with more haste or more care than is good.</param>
/// <param name="Nerves">For each difficulty from 0, percent of its hits that go wrong besides, once it has come as far as it was meant to.</param>
/// <param name="RunsForMore">For each difficulty from 0, the least runs a ball that it goes for when nobody has set it a target.</param>
/// <param name="MustHitFrom">Who needs more runs a ball than that blocks nothing any more.</param>
/// <param name="Reckless">What great haste's out, dot, single and four change where all or nothing is left, in percent.</param>
/// <param name="SwingBeatLimit">Straighter balls than this do not beat it.</param>
/// <param name="LostInFog">Percent of the balls that it hits to a fielder when fog hides the field.</param>
/// <param name="Bands">Without a backend: out, dot, single, four, added up in percent, for four levels of haste.</param>
/// <param name="Forces">Without a backend: least and most force for one, two, four, lifted four, six, and a catch near, farther and far out.</param>
/// <param name="Eye">How well it reads a bowler.</param>
/// <param name="Waits">For each difficulty from 0, how far it keeps an ability for the right moment: 0 goes by whim, 1 by the match alone.</param>
public sealed record BattingBotTable(Vector2[] Timing, float Caution, float Misjudges, float[] Blur, float[] Strays, int[] Unwise, int[] Nerves,
    float[] RunsForMore, float MustHitFrom, float[] Reckless, float SwingBeatLimit, float SpinBeatLimit, BatterEyeTable Eye, float[] Waits, float LostInFog,
    float[][] Bands, Dictionary<string, Vector2> Forces) : ICheckedTable
{
    public string? Fault => Timing.Length == 0 || Waits.Length == 0 || Blur.Length < 6 || Strays.Length == 0 || Unwise.Length == 0 || Nerves.Length == 0
        || RunsForMore.Length == 0 ? "Timing, Waits, Blur, Strays, Unwise, Nerves or RunsForMore is too short." : Reckless.Length != 4
        ? "Reckless needs four entries." : Eye.Reads.Length < 6 || Eye.Fooled.Length < 6 || Eye.Beaten.Length < 6 || Eye.Falls.Length < 6
        ? "Eye needs six entries for each, one for a difficulty."
        : Bands.Length != 4 || Bands.Any(static band => band.Length != 4) ? "Bands needs four entries of four." : null;

    public BattingAIData WithoutBackend => field ??= Build();

    /// <summary>Whatever the backend leaves out is as it is without one.</summary>
    public BattingAIData Complete(BattingAIData? told)
    {
        if (told == null) return WithoutBackend;
        Fill(told, WithoutBackend);
        return told;

        static void Fill(IMessage gaps, IMessage whole)
        {
            foreach (var field in gaps.Descriptor.Fields.InDeclarationOrder())
            {
                if (field.Accessor.GetValue(whole) is not IMessage usual) continue;
                if (field.Accessor.GetValue(gaps) is IMessage said) Fill(said, usual);
                else field.Accessor.SetValue(gaps, usual);
            }
        }
    }

    private BattingAIData Build()
    {
        var chances = Bands.Select(static band => new BattingAIProbability { Out = band[0], ZeroRun = band[1], Single = band[2], Four = band[3], Six = 100 })
            .ToArray();
        var force = new BattingAIForce
        {
            Single = Range("single"), Double = Range("double"), FourGrounded = Range("four"), FourLofted = Range("liftedFour"), Six = Range("six"),
            Out = Range("out"), ChanceForOneBounceFour = 25,
        };
        force.Out.MaxForceInCaseOfOut = Forces["outFar"].Y;
        return new BattingAIData
        {
            VeryLowRequiredRunRateRange = 0.7f, DefenciveRequiredRunRateRange = 1.3f, BalanceRequiredRunRateRange = 2.2f, AggressiveRequiredRunRateRange = -1,
            LocalVeryLowRequiredRunRate = chances[0], LocalDefenciveRequiredRunRate = chances[1], LocalBalanceRequiredRunRate = chances[2],
            LocalAggressiveRequiredRunRate = chances[3],
            EasyVeryLowRequiredRunRate = chances[0], EasyDefenciveRequiredRunRate = chances[1], EasyBalanceRequiredRunRate = chances[2],
            EasyAggressiveRequiredRunRate = chances[3],
            OnlineVeryLowRequiredRunRate = chances[0], OnlineDefenciveRequiredRunRate = chances[1], OnlineBalanceRequiredRunRate = chances[2],
            OnlineAggressiveRequiredRunRate = chances[3],
            LocalForceData = force, OnlineForceData = force,
        };
    }

    private BattingAIForceRange Range(string name) => new() { MinForce = Forces[name].X, MaxForce = Forces[name].Y };
}
