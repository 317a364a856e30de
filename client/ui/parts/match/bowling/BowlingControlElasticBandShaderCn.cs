using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The band on which the bowler pulls his ball, with the ball at its end.</summary>
public sealed class BowlingControlElasticBandShaderCn : Widget
{
    /// <summary>Units from the foot of the band to the ball at rest, and how far it can be pulled from there.</summary>
    private const float Rest = 60, Farthest = 130;

    /// <summary>Nobody pulls exactly to the end.</summary>
    private const float Full = 0.99f;

    private float pull;

    public BowlingControlElasticBandShaderCn(SceneObject parent) : base(parent, "band")
    {
        Ball = new Widget(this, "ball") { Size = new Vector2(190) };
        Face = new BallFace(Ball);
    }

    public BallFace Face { get; }

    public float Ripple { get; set; }
    public float Strain { get; set; }
    public (SKColor Inner, SKColor Outer) Flare { get; set; } = (SKColors.White, SKColors.Orange);
    public SKColor? Tone { get; set; }
    public bool ShowsSwing { get; set; }

    /// <summary>Larger than it looks: a thumb that misses it by a little means it all the same.</summary>
    public Widget Ball { get; }

    /// <summary>From the foot of the band to the ball.</summary>
    public float Reach => Rest + pull * Farthest;

    public static float PullTo(float reach) => (reach - Rest) / Farthest;

    public float Pull { get => pull; set { pull = value; Ball.At = new Vector2(0, -Reach); } }

    protected override void Draw(Brush brush)
    {
        if (!Face.IsActive) return;
        var theme = Theme.Current;
        var foot = Reach;
        Span<Vector2> edge = [new(-34, -16), new(34, -16), new(62, foot), new(-62, foot), new(-34, -16)];
        brush.Line(edge, 18, theme[Role.Ink].Base, round: true);
        brush.Shape(edge[..4], Tone ?? Pen.Mix(theme[Role.Sun].Light, theme[Role.Mango].Base, pull));
        const float gap = 26, first = 18;
        var last = MathF.Min(foot - 60, 96);
        for (var y = first + gap * (1 - Strain % 1) % gap; y <= last; y += gap)
        {
            // They come out of the ball's end, and are gone before the foot.
            var clear = Math.Clamp(MathF.Min(y - first + 12, last - y + 12) / 12, 0, 1);
            brush.Line([new(-16, y + 6), new(0, y - 8), new(16, y + 6)], 7, theme[Role.Ink].Base.WithAlpha((byte)(150 * clear)));
        }
        if (pull >= Full) DrawFlare(brush);
        if (ShowsSwing && pull > 0) DrawSwing(brush);
        if (Ripple <= 0) return;
        for (var ring = 0; ring < 2; ring++)
        {
            var share = (float)((Time.RealNow / Ripple + ring * 0.5) % 1);
            brush.Arc(0, Reach, 62 * (1 + 0.5f * share), 9, 0, 360, SKColors.White.WithAlpha((byte)(230 * (1 - share))));
        }
    }

    /// <summary>The farther he pulls, the farther out they stand.</summary>
    private void DrawSwing(Brush brush)
    {
        const float farthest = 100, overBall = 96, bend = 26, head = 15, straight = 2;
        var theme = Theme.Current;
        for (var side = -1; side <= 1; side += 2)
        {
            var isChosen = Angles.Between(0, Turn) * side > straight;
            Vector2 At(float aside, float down) => new(side * (farthest * pull + aside), Reach - overBall + down);
            ReadOnlySpan<Vector2> shaft = [At(-bend / 2, 34), At(-4, 14), At(0, -6), At(-6, -26)];
            ReadOnlySpan<Vector2> tip = [At(-6 - head, -22), At(-10, -26 - head * 1.4f), At(-2 + head * 0.6f, -18)];
            foreach (var (width, colour) in ((float, SKColor)[])[(14, theme[Role.Ink].Base), (6, isChosen ? theme[Role.Sun].Light : SKColors.White)])
            {
                brush.Line(shaft, width, colour, round: true);
                brush.Line(tip, width, colour, round: true);
            }
        }
    }

    /// <summary>Flames of two lengths that lick round the ball.</summary>
    private void DrawFlare(Brush brush)
    {
        const int Tongues = 14;
        var time = (float)(Time.RealNow % 60);
        var middle = new Vector2(0, Reach);
        Span<Vector2> tongue = stackalloc Vector2[3];
        for (var layer = 0; layer < 2; layer++)
            for (var i = 0; i < Tongues; i++)
            {
                var turn = i * MathF.Tau / Tongues + time * (layer == 0 ? 1.6f : -2.1f);
                var (sin, cos) = MathF.SinCos(turn);
                var (way, side) = (new Vector2(cos, sin), new Vector2(-sin, cos));
                var length = (layer == 0 ? 40 : 24) * (0.7f + 0.3f * MathF.Sin(time * 13 + i * 2.4f));
                (tongue[0], tongue[1], tongue[2]) = (middle + way * 56 + side * 15, middle + way * (60 + length), middle + way * 56 - side * 15);
                brush.Shape(tongue, (layer == 0 ? Flare.Outer : Flare.Inner).WithAlpha(225));
            }
    }
}
