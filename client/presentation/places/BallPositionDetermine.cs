using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A ball hits a board of the arena: sparks, and the board's own number blinks.</summary>
public sealed class BallPositionDetermine : Component
{
    private const float Step = 0.1f, Off = 0.12f, Rim = 0.2f;

    /// <summary>Metres from a camera at which there is no number any more, nor rings: whoever fields the ball is what one looks at.</summary>
    private const float Nearest = 7;

    private const int Blinks = 11;

    /// <param name="counts">It is the first board that the ball meets: all of it lights up.</param>
    public static void ShowImpact(BallResult worth, Vector3 at, bool counts = true)
    {
        // The number lies on the one that is painted there: two beside each other would read as one. Whatever stood off the
        // wall would cut those in two who field there.
        var hall = Tables.Get<ArenaTable>("arena");
        var (board, outwards, half) = hall.BoardAt(at);
        var impact = ObjectPool.Instance.GetObject(New);
        (impact.Position, impact.Rotation) = (board - outwards * Off, Angles.Look(outwards));
        var across = outwards.X != 0 ? Vector3.UnitZ : Vector3.UnitX;
        // Above the boards there is no wall: it flies on to those who sit there.
        if (at.Y < hall.Gallery)
        {
            Particles.Burst("Hit", at);
            new SceneObject("Ripple") { Position = at - outwards * Off }.Add<Ripple>(ripple => ripple.Across = across);
        }
        if (counts)
            new SceneObject("Lit board")
            {
                Position = board - outwards * Off,
            }.Add<LitBoard>(lit => (lit.Across, lit.Up) = (across * (half - Rim), Vector3.UnitY * (hall.RowHeight / 2 - Rim)));
        impact.Get<Board>()!.Paint = (pen, box) => pen.Text(NumberOf(worth), box.MidX, box.MidY, Style.Title, SKColors.White,
            Align.Centre, size: 122, outline: pen.Ink, stroke: 10);
    }

    private static SceneObject New(SceneObject? parent)
    {
        var impact = new SceneObject("Wall impact", parent);
        impact.Add<Board>(static board => (board.Size, board.UnitsPerMetre, board.Nearest) = (new Vector2(7, 5), 30, Nearest));
        impact.Add<BallPositionDetermine>();
        return impact;
    }

    protected override void OnEnabled() => Run(Blink());

    private IEnumerable<Wait> Blink()
    {
        var board = Object.Get<Board>()!;
        for (var i = 0; i < Blinks; i++)
        {
            board.Opacity = i % 2 == 0 ? 1 : 0.5f;
            yield return Wait.Seconds(Step);
        }
        yield return Wait.Seconds(0.8f);
        ObjectPool.Instance.ReturnObject(Object, New);
    }

    private static string NumberOf(BallResult worth) => worth switch
    {
        BallResult.eSix => "6", BallResult.eFour => "4", BallResult.eRun3 => "3", BallResult.eRun2 => "2", BallResult.eRun1 => "1",
        BallResult.eMinus1 => "-1", BallResult.eMinus2 => "-2", _ => "0",
    };

    /// <summary>From afar one sees which board it was, wherever on it the ball has struck, or above it.</summary>
    private sealed class LitBoard : FlatView
    {
        private const float Lasts = 1.4f, Beats = 3, Brightest = 0.25f;

        private float age;

        public Vector3 Across { get; set; }
        public Vector3 Up { get; set; }

        protected override void OnUpdate()
        {
            age += Time.Delta;
            if (age >= Lasts) Object.Destroy();
        }

        protected override void Draw(FlatBatch batch)
        {
            var (left, seen) = (1 - age / Lasts, Math.Clamp(Vector3.Distance(batch.Eye, Position) / Nearest - 1, 0, 1));
            if (left <= 0 || seen <= 0) return;
            var beat = 0.5f + 0.5f * MathF.Cos(age / Lasts * Beats * MathF.Tau);
            batch.Sprite(SpriteShape.Solid, Position, Across, Up, SKColors.White, Brightest * beat * left * seen, 0.5f);
            var (side, level) = (Vector3.Normalize(Across) * Rim, Vector3.UnitY * Rim);
            foreach (var end in (ReadOnlySpan<int>)[-1, 1])
            {
                batch.Sprite(SpriteShape.Solid, Position + Across * end, side, Up + level, SKColors.White, left * seen, 0.6f);
                batch.Sprite(SpriteShape.Solid, Position + Up * end, Across - side, level, SKColors.White, left * seen, 0.6f);
            }
        }
    }

    /// <summary>Rings of light that run out over a board.</summary>
    private sealed class Ripple : FlatView
    {
        private const float Lasts = 1.1f, Widest = 4.2f;

        private float age;

        public Vector3 Across { get; set; }

        protected override void OnUpdate()
        {
            age += Time.Delta;
            if (age >= Lasts) Object.Destroy();
        }

        protected override void Draw(FlatBatch batch)
        {
            var seen = Math.Clamp(Vector3.Distance(batch.Eye, Position) / Nearest - 1, 0, 1);
            for (var ring = 0; seen > 0 && ring < 3; ring++)
            {
                var share = age / Lasts * 1.5f - ring * 0.25f;
                if (share is <= 0 or >= 1) continue;
                // Quick at first, then it tires.
                var radius = Widest * (1 - (1 - share) * (1 - share));
                batch.Sprite(SpriteShape.Ring, Position, Across * radius, Vector3.UnitY * radius, SKColors.White, (1 - share) * 0.9f * seen, 0.7f);
            }
        }
    }
}
