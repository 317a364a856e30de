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

    private readonly Chance chance = new(7);
    private Particle[] all = [];
    private int count;
    private double last = -1, owed;
    private ParticleStyle? style;
    private string name = "";
    private bool bursts;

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
    public SKColor[]? Colours { get; set; }

    /// <summary>Times the number of particles.</summary>
    public float Amount { get; set; } = 1;

    /// <summary>Starts anew, with the burst of the style.</summary>
    public void Play() => (IsPlaying, bursts) = (true, true);

    /// <summary>No new ones begin; those that fly go on to their end.</summary>
    public void Stop() => IsPlaying = false;

    public void Clear() => count = 0;

    /// <summary>One burst somewhere, which takes itself away when it is over.</summary>
    public static Particles Burst(string style, Vector3 at, float amount = 1)
    {
        var thing = new SceneObject(style) { Position = at };
        var particles = thing.Add<Particles>(p => (p.Style, p.Amount) = (style, amount));
        thing.After((particles.style?.Life ?? Vector2.One).Y + 0.2f, thing.Destroy);
        return particles;
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        bursts = true;
        last = -1;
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
            if (one.At.Y < 0.02f && style.Weight > 0) (one.At.Y, one.Speed) = (0.02f, new Vector3(one.Speed.X * 0.4f, -one.Speed.Y * 0.3f, one.Speed.Z * 0.4f));
            var share = one.Age / one.Life;
            var opacity = style.Opacity * MathF.Min(1, (1 - share) * 3);
            var radius = size.X + (size.Y - size.X) * share;
            if (!style.Flutters) batch.Glow(one.At, radius, ColourOf(one.Number), opacity, style.Glow);
            else
            {
                var turn = one.Turn + one.Age * 9;
                var right = (batch.Right * MathF.Cos(turn * 0.7f) + batch.Up * MathF.Sin(turn * 0.7f)) * radius;
                var up = Vector3.Cross(right, batch.Eye - one.At);
                up = up.LengthSquared() < 1e-9f ? batch.Up * radius : Vector3.Normalize(up) * (radius * MathF.Abs(MathF.Sin(turn)));
                batch.Quad(one.At - right - up, one.At + right - up, one.At + right + up, one.At - right + up, ColourOf(one.Number), 0, opacity);
            }
        }
    }

    private SKColor ColourOf(int number) => Colours is { Length: > 0 } own ? own[number % own.Length] : style!.Colour(number);

    private void Begin(float seconds)
    {
        owed += IsPlaying ? style!.Rate * Amount * seconds : 0;
        if (bursts) owed += style!.Burst * Amount;
        bursts = false;
        if (owed < 1) return;
        if (all.Length == 0) all = new Particle[Most];
        var (life, speed) = (style!.Life ?? Vector2.One, style.Speed ?? Vector2.One);
        for (; owed >= 1; owed--)
        {
            if (count == Most) { owed = 0; break; }
            var around = chance.Float(0, MathF.Tau);
            var away = MathF.Acos(1 - chance.Float() * (1 - MathF.Cos(float.DegreesToRadians(style.Spread))));
            var way = Object.Right * (MathF.Sin(away) * MathF.Cos(around)) + Object.Forward * (MathF.Sin(away) * MathF.Sin(around)) + Object.Up * MathF.Cos(away);
            all[count++] = new Particle
            {
                At = Position + chance.InSphere() * style.Area, Speed = way * chance.Float(speed.X, speed.Y),
                Life = chance.Float(life.X, life.Y), Turn = chance.Float(0, 6), Number = chance.Int(1000),
            };
        }
    }
}
