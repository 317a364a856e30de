using System.Numerics;
using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>
/// Many small things that fly: <c>Particles.Burst("Dust", ball.Position)</c>. They live in pictures only and never touch the game,
/// so they cost nothing without a window.
/// </summary>
public sealed class Particles : FlatView
{
    private const int Most = 400;

    /// <summary>Metres that something flies between two pictures.</summary>
    private const float Farthest = 3;

    private readonly Chance chance = new(7);
    private Particle[] all = [];
    private int count;
    private double last = -1, owed;
    private Vector3 before;
    private ParticleStyle? style;
    private string name = "";
    private bool bursts;
    private Particles[] companions = [];

    private struct Particle
    {
        public Vector3 At, Speed;
        public float Age, Life, Turn;
        public int Number;
    }

    /// <summary>A name of assets/data/particles.json.</summary>
    public string Style
    {
        get => name;
        set
        {
            name = value;
            style = Tables.Get<Dictionary<string, ParticleStyle>>("particles").GetValueOrDefault(value);
            if (style is null) Log.Warn($"There are no particles \"{value}\" in particles.json.");
        }
    }

    public bool IsPlaying { get; private set; } = true;
    public float SimulationSpeed { get; set; } = 1;

    /// <summary>In place of the style's own.</summary>
    public SKColor[]? Colours
    {
        get;
        set
        {
            field = value;
            foreach (var other in companions) other.Colours = value;
        }
    }

    /// <summary>Times the number of particles.</summary>
    public float Amount { get; set; } = 1;

    /// <summary>Starts anew, with the burst of the style.</summary>
    public void Play() => (IsPlaying, bursts) = (true, true);

    /// <summary>No new ones begin; those that fly go on to their end.</summary>
    public void Stop() => IsPlaying = false;

    public void Clear() => count = 0;

    /// <summary>One burst somewhere, with all that belongs to it, which takes itself away when it is over.</summary>
    public static Particles Burst(string style, Vector3 at, float amount = 1)
    {
        var thing = new SceneObject(style) { Position = at };
        var particles = thing.Add<Particles>(p => (p.Style, p.Amount) = (style, amount));
        var lasts = particles.style?.Lasts ?? 0;
        if (lasts > 0) thing.After(lasts, particles.Stop);
        thing.After(lasts + (particles.style?.Life ?? Vector2.One).Y + 0.2f, thing.Destroy);
        if (particles.style?.With is { } others) particles.companions = [.. others.Select(other => Burst(other, at, amount))];
        return particles;
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        bursts = true;
        last = -1;
        before = Position;
    }

    protected internal override void Draw(FlatBatch batch)
    {
        if (style is null) return;
        var seconds = last < 0 ? 0 : (float)Math.Min(Time.Now - last, 0.25) * SimulationSpeed;
        last = Time.Now;
        Begin(seconds);
        var size = style.Size ?? new Vector2(0.05f, 0.05f);
        for (var i = count - 1; i >= 0; i--)
        {
            ref var one = ref all[i];
            one.Age += seconds;
            if (one.Age >= one.Life)
            {
                all[i] = all[--count];
                continue;
            }
            one.Speed += new Vector3(0, -9.81f * style.Weight * seconds, 0);
            one.Speed *= MathF.Max(0, 1 - style.Drag * seconds);
            one.At += one.Speed * seconds;
            if (one.At.Y < 0.02f && style.Weight > 0) (one.At.Y, one.Speed) = (0.02f,
                new Vector3(one.Speed.X * 0.4f, -one.Speed.Y * 0.3f, one.Speed.Z * 0.4f));
            var share = one.Age / one.Life;
            var opacity = style.Opacity * MathF.Min(1, (1 - share) * 3);
            var radius = size.X + (size.Y - size.X) * share;
            Draw(batch, one, radius, opacity);
        }
    }

    private void Draw(FlatBatch batch, in Particle one, float radius, float opacity)
    {
        var colour = ColourOf(one.Number);
        // Paper that flies right before the camera would hide all else.
        var away = Vector3.Distance(one.At, batch.Eye);
        if (style!.Shape >= SpriteShape.Paper) opacity *= Math.Clamp((away - radius * 14 - style.Length) / 4, 0, 1);
        if (opacity <= 0.01f) return;
        switch (style.Shape)
        {
            case SpriteShape.Paper:
                var turn = one.Turn + one.Age * 9;
                var right = (batch.Right * MathF.Cos(turn * 0.7f) + batch.Up * MathF.Sin(turn * 0.7f)) * radius;
                var up = Vector3.Cross(right, batch.Eye - one.At);
                up = up.LengthSquared() < 1e-9f ? batch.Up * radius : Vector3.Normalize(up) * (radius * MathF.Abs(MathF.Sin(turn)));
                batch.Quad(one.At - right - up, one.At + right - up, one.At + right + up, one.At - right + up, colour, 0, opacity);
                break;
            case SpriteShape.Streamer:
                DrawStreamer(batch, one, radius, colour, opacity);
                break;
            case SpriteShape.Spark:
                // As long as it is fast.
                var across = Vector3.Cross(one.Speed, batch.Eye - one.At);
                if (across.LengthSquared() < 1e-8f) break;
                batch.Sprite(SpriteShape.Spark, one.At, Vector3.Normalize(across) * radius * 2.6f,
                    one.Speed * (style.Length / 2) + Vector3.Normalize(one.Speed) * radius, colour, opacity, style.Glow);
                break;
            default:
                var (sin, cos) = MathF.SinCos(style.Turns == 0 ? 0
                    : one.Turn + float.DegreesToRadians(style.Turns) * one.Age * (one.Number % 2 * 2 - 1));
                batch.Sprite(style.Shape, one.At, (batch.Right * cos + batch.Up * sin) * radius,
                    (batch.Up * cos - batch.Right * sin) * radius, colour, opacity, style.Glow);
                break;
        }
    }

    /// <summary>Metres: nearer than that one sees nothing of it, and at twice as much all.</summary>
    private const float NearestPaper = 7;

    /// <summary>A strip of paper that curls behind its head.</summary>
    private void DrawStreamer(FlatBatch batch, in Particle one, float radius, SKColor colour, float opacity)
    {
        const int Pieces = 7;
        var back = -Vector3.Normalize(one.Speed + Vector3.UnitY * 0.01f) * (style!.Length / Pieces);
        var side = Vector3.Cross(back, batch.Eye - one.At);
        if (side.LengthSquared() < 1e-9f) return;
        side = Vector3.Normalize(side);
        var (from, unrolled) = (one.At, MathF.Min(1, one.Age * 3));
        // All of them leave the tube at the same place, where they would be one lump.
        radius *= unrolled;
        for (var i = 1; i <= Pieces; i++)
        {
            var curl = MathF.Sin(one.Turn + one.Age * 7 - i * 1.25f);
            var to = one.At + back * (i * unrolled) + side * (curl * style.Length * 0.07f) + Vector3.UnitY * (0.02f * i * MathF.Cos(one.Turn + i));
            // It shows its other side where it turns.
            var shown = i % 2 == 0 ? colour : new SKColor((byte)(colour.Red * 0.78f), (byte)(colour.Green * 0.78f),
                (byte)(colour.Blue * 0.78f));
            var wide = Vector3.UnitY * radius + side * (radius * 0.35f);
            // Its end may hang before the camera while its head is far away.
            var clear = Math.Clamp((Vector3.Distance(to, batch.Eye) - NearestPaper) / NearestPaper, 0, 1);
            if (clear > 0) batch.Quad(from - wide, from + wide, to + wide, to - wide, shown, 0, opacity * clear);
            from = to;
        }
    }

    private SKColor ColourOf(int number) => Colours is { Length: > 0 } own ? own[number % own.Length] : style!.Colour(number);

    private void Begin(float seconds)
    {
        // Weaker machines draw fewer; one flash stays one.
        var share = Amount * Renderer.Instance.Quality switch { Quality.Low => 0.4f, Quality.Medium => 0.7f, _ => 1 };
        owed += IsPlaying ? style!.Rate * share * seconds : 0;
        if (bursts) owed += style!.Burst == 1 ? 1 : style.Burst * share;
        bursts = false;
        // Whatever flies fast leaves a trail, and no heap for each picture. Nothing is left on the way of what is only put elsewhere.
        var from = Vector3.Distance(before, Position) < Farthest ? before : Position;
        before = Position;
        if (owed < 1) return;
        if (all.Length == 0) all = new Particle[Most];
        var (life, speed) = (style!.Life ?? Vector2.One, style.Speed ?? Vector2.One);
        for (; owed >= 1; owed--)
        {
            if (count == Most) { owed = 0; break; }
            var around = chance.Float(0, MathF.Tau);
            var away = MathF.Acos(1 - chance.Float() * (1 - MathF.Cos(float.DegreesToRadians(style.Spread))));
            var way = Object.Right * (MathF.Sin(away) * MathF.Cos(around))
                + Object.Forward * (MathF.Sin(away) * MathF.Sin(around)) + Object.Up * MathF.Cos(away);
            all[count++] = new Particle
            {
                At = Vector3.Lerp(from, Position, chance.Float()) + chance.InSphere() * style.Area, Speed = way * chance.Float(speed.X, speed.Y),
                Life = chance.Float(life.X, life.Y), Turn = chance.Float(0, 6), Number = chance.Int(1000),
            };
        }
    }
}
