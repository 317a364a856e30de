using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A ball hits a board of the arena: sparks, and the board's own number blinks.</summary>
public sealed class BallPositionDetermine : Component
{
    private const float Step = 0.1f, Off = 0.12f;

    /// <summary>Metres from a camera at which there is no number any more, nor rings: whoever fields the ball is what one looks at.</summary>
    private const float Nearest = 7;

    private const int Blinks = 11;

    public static void ShowImpact(BallResult worth, Vector3 at)
    {
        Particles.Burst("Hit", at);
        // The number lies on the one that is painted there: two beside each other would read as one. Whatever stood off the wall would cut those in two who field there.
        var (board, outwards) = Tables.Get<ArenaTable>("arena").BoardAt(at);
        var impact = ObjectPool.Instance.GetObject(New);
        (impact.Position, impact.Rotation) = (board - outwards * Off, Angles.Look(outwards));
        new SceneObject("Ripple") { Position = at - outwards * Off }.Add<Ripple>(ripple => ripple.Across = outwards.X != 0 ? Vector3.UnitZ : Vector3.UnitX);
        impact.Get<Board>()!.Paint = (pen, box) => pen.Text(NumberOf(worth), box.MidX, box.MidY, Style.Title, SKColors.White,
            Align.Centre, size: 122);
    }

    private static SceneObject New(SceneObject? parent)
    {
        var impact = new SceneObject("Wall impact", parent);
        impact.Add<Board>(static board => (board.Size, board.UnitsPerMetre, board.FacesCamera, board.Nearest) = (new Vector2(7, 5), 30, true, Nearest));
        impact.Add<BallPositionDetermine>();
        return impact;
    }

    protected override void OnEnabled() => Run(Blink());

    private IEnumerable<Wait> Blink()
    {
        var board = Object.Get<Board>()!;
        for (var i = 0; i < Blinks; i++)
        {
            board.Opacity = i % 2 == 0 ? 1 : 0.15f;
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
