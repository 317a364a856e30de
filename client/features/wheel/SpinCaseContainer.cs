using Api;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Beside the wheel while it turns: whatever passes below its hand passes here too, large. What stands here when the wheel stands is won.</summary>
public sealed class SpinCaseContainer : Widget
{
    /// <summary>The golden frame, and what of the prizes beside the middle one is seen.</summary>
    private const float Rim = 26, Apart = 430, Large = 400;

    private readonly Sunburst rays;
    private readonly Widget strip;
    private readonly Cheer won;
    private readonly List<SpinItem> prizes = [];

    /// <summary>How many prizes the hand is past the first one.</summary>
    private float past;

    public SpinCaseContainer(SceneObject parent) : base(parent, "spin case")
    {
        rays = new Sunburst(this, 1150) { Place = Place.Centre() };
        _ = new Frame(this) { Place = Place.Fill() };
        strip = new Widget(this, "prizes") { Place = Place.Fill(Rim), Clips = true };
        _ = new Shade(this) { Place = Place.Fill(Rim) };
        won = new Cheer(this, "YOU WON!", 104) { Place = Place.Bottom(-148) };
        SetActive(false);
    }

    public void Show(IEnumerable<SpinWheelRewards> all)
    {
        foreach (var prize in prizes) prize.Destroy();
        prizes.Clear();
        foreach (var prize in all) prizes.Add(new SpinItem(strip, prize));
        Stand(0);
    }

    public void Stand(float past)
    {
        this.past = past;
        for (var i = 0; i < prizes.Count; i++)
        {
            prizes[i].SetActive(MathF.Abs(Away(i)) < 1.6f);
            prizes[i].Place = Place.Centre(Away(i) * Apart, 0, Large, Large);
        }
    }

    /// <summary>How many prizes one stands right of the middle, on the shorter way round.</summary>
    private float Away(int prize) => prize - past - MathF.Round((prize - past) / prizes.Count) * prizes.Count;

    /// <summary>The wheel has been thrown.</summary>
    public void Throw()
    {
        SetActive(true);
        rays.SetActive(false);
        won.SetActive(false);
        this.CancelTweens();
        Scale = 0.5f;
        Opacity = 0;
        this.FadeTo(1, 0.15f);
        this.ScaleTo(1, 0.35f).With(Eases.BackOut);
    }

    public void Win()
    {
        // Nothing of the others peeps in beside what is won.
        for (var i = 0; i < prizes.Count; i++) prizes[i].SetActive(MathF.Abs(Away(i)) < 0.5f);
        rays.SetActive(true);
        rays.Opacity = 0;
        rays.FadeTo(1, 0.3f);
        won.SetActive(true);
        won.Jump();
        this.Punch(1.12f, 0.4f);
    }

    public void BackToIdle()
    {
        this.CancelTweens();
        SetActive(false);
    }

    /// <summary>As thick and golden as the wheel's own.</summary>
    private sealed class Frame(SceneObject parent) : PaintedWidget(parent, "frame")
    {
        private const float Thick = 18, Radius = 60;

        protected override float Margin => 60;
        protected override object? Appearance => "frame";

        protected override void Paint(Pen pen, SKRect box)
        {
            var (sun, side) = (pen.Theme[Role.Sun], box);
            side.Offset(0, Thick);
            pen.Shade(side, Radius, "raised");
            pen.Plate(Pen.Grow(side, 10), Radius + 10, pen.Ink);
            pen.Plate(Pen.Grow(box, 10), Radius + 10, pen.Ink);
            pen.Plate(side, Radius, sun.Deep);
            using (var gold = Pen.Down(box, Pen.Mix(sun.Light, SKColors.White, 0.4f), sun.Base, sun.Deep)) pen.Canvas.DrawRoundRect(box, Radius, Radius, gold);
            pen.Plate(Pen.Grow(box, 8 - Rim), Radius + 8 - Rim, pen.Ink);
            pen.Mown(Pen.Grow(box, -Rim), Radius - Rim, pen.Theme[Role.Violet], 0.5f);
        }
    }

    /// <summary>Towards the sides it grows dark: only the middle counts.</summary>
    private sealed class Shade(SceneObject parent) : PaintedWidget(parent, "shade")
    {
        protected override object? Appearance => "shade";

        protected override void Paint(Pen pen, SKRect box)
        {
            var dark = pen.Theme[Role.Violet].Deep;
            using var shade = new SKPaint
            {
                IsAntialias = true,
                Shader = SKShader.CreateLinearGradient(new(box.Left, 0), new(box.Right, 0), [dark, dark.WithAlpha(0), dark.WithAlpha(0), dark],
                    [0, 0.26f, 0.74f, 1], SKShaderTileMode.Clamp),
            };
            pen.Canvas.DrawRoundRect(box, 34, 34, shade);
        }
    }
}
