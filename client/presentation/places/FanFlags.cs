using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// Large flags in the stands: whoever has something to sing or to cheer swings them, and all sink while a ball is in the air.
/// </summary>
public sealed class FanFlags : FlatView
{
    /// <summary>Metres by which its object is moved away: what is far is drawn first.</summary>
    public const float Behind = 1000;

    private const int Count = 32, Pieces = 5;
    private const float Pole = 4.2f, Length = 4.8f, Height = 3;

    private static readonly SKColor Wood = new(0xFFE8DCC4);

    /// <summary>So far round the ground from a screen's middle one would cover it; a cosine.</summary>
    private const float BeforeScreen = 0.98f;

    private Flag[] flags = [];
    private double seconds;

    public EnvironmentManager Place { get; set; } = null!;

    /// <summary>The rows in which they are held.</summary>
    public FansEntry Rows { get; set; } = null!;

    /// <summary>How much larger than its model the ground is.</summary>
    public Vector3 Size { get; set; } = Vector3.One;

    private record struct Flag(Vector3 Hands, Vector3 Side, Vector3 Inward, int Of, float Pace, float Energy);

    protected override void OnStarted()
    {
        var (chance, seats, held) = (new Chance(29), new RingSeats(Rows, 1), new List<Flag>(Count));
        for (var i = 0; i < Count; i++)
        {
            var degrees = (i + 0.5f) * 360 / Count + chance.Float(-4, 4);
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
            var row = chance.Int(1, Rows.Count - 3);
            var outward = new Vector3(sin, 0, cos);
            if (Place.Screens.Any(screen => Vector3.Dot(Vector3.Normalize(screen.Object.LocalPosition with { Y = 0 }), outward) > BeforeScreen)) continue;
            var hands = outward * (Rows.Away + row * Rows.Depth) + Vector3.UnitY * (Rows.Height + row * Rows.Rise + 1.1f);
            // Each in a block that holds with its side.
            var side = Seating.SideOf((int)seats.Of(outward).Seat) is var holds && holds != 0 ? holds : i % 2 * 2 - 1;
            held.Add(new Flag(hands * Size, new Vector3(cos, 0, -sin), -outward, side, chance.Float(0.85f, 1.15f), 0));
        }
        flags = [.. held];
    }

    protected override void OnUpdate()
    {
        seconds += Time.Delta;
        for (var i = 0; i < flags.Length; i++)
            flags[i].Energy += (Place.Spectators.MoodOf(flags[i].Of) - flags[i].Energy) * MathF.Min(1, Time.Delta * 2.5f);
    }

    protected override void Draw(FlatBatch batch)
    {
        var theme = Theme.Current;
        var shade = Place.IsNight ? 0.35f : 0.08f;
        var eye = Camera.Main?.Position;
        foreach (ref readonly var flag in flags.AsSpan())
        {
            // Who sits among them is not covered by one.
            if (eye is { } from && Vector3.Distance(from, flag.Hands) < Pole + Length) continue;
            var (cloth, band) = flag.Of > 0 ? (theme[Role.Sky].Base, theme[Role.Sun].Base) : (theme[Role.Cherry].Base, SKColors.White);
            Draw(batch, flag, Pen.Mix(cloth, SKColors.Black, shade), Pen.Mix(band, SKColors.Black, shade));
        }
    }

    /// <summary>The pole swings to and fro, and the cloth trails behind it.</summary>
    private void Draw(FlatBatch batch, in Flag flag, SKColor cloth, SKColor band)
    {
        var turn = (float)(seconds * 2.6 * flag.Pace % MathF.Tau) + flag.Pace * 40;
        var (swing, moves) = MathF.SinCos(turn);
        var lean = swing * (0.18f + 0.5f * flag.Energy);
        var up = Vector3.Normalize(Vector3.UnitY * (0.55f + 0.45f * flag.Energy) + flag.Side * lean + flag.Inward * 0.45f);
        var top = flag.Hands + up * Pole;
        var thick = flag.Side * 0.05f;
        batch.Ribbon(flag.Hands - thick, flag.Hands + thick, top + thick, top - thick, Wood, Wood, 1, 1);
        // It hangs down in still air.
        var (wind, trail) = (0.35f + 0.65f * flag.Energy, -flag.Side * moves);
        var from = top;
        for (var piece = 1; piece <= Pieces; piece++)
        {
            var share = piece / (float)Pieces;
            var wave = MathF.Sin(turn * 2.3f - share * 4.2f);
            var (sinks, light) = (1.5f * (1 - wind) + 0.25f * wave, 1 + 0.14f * wave);
            var to = top + trail * (Length * share * wind) + flag.Inward * (0.45f * share * wave) - Vector3.UnitY * (share * sinks);
            var (lit, litBand) = (Lit(cloth, light), Lit(band, light));
            Strip(0, 0.34f, lit);
            Strip(0.34f, 0.66f, litBand);
            Strip(0.66f, 1, lit);
            from = to;

            void Strip(float high, float low, SKColor colour) => batch.Ribbon(from - up * (Height * high), from - up * (Height * low),
                to - up * (Height * low), to - up * (Height * high), colour, colour, 1, 1);
        }
    }

    private static SKColor Lit(SKColor colour, float light) =>
        light > 1 ? Pen.Mix(colour, SKColors.White, light - 1) : Pen.Mix(colour, SKColors.Black, 1 - light);
}
