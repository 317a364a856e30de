using System.Numerics;
using Api;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// The wheel of a fair: a slice for each prize within a rim of lamps. It swings back, turns many times and comes to rest with the
/// winner at the top; its pictures stay upright.
/// </summary>
public sealed class PrizeWheel : Widget
{
    public const float Diameter = 836;

    private const float Share = 0.32f, SecondsOfTurn = 1.3f, LeastLook = 0.7f, Haste = 0.5f;
    private const int LeastTurns = 3, MostTurns = 6;

    /// <summary>Whoever throws it draws it back first: so far, and for this share of the time.</summary>
    private const float SwingBack = 16, DrawnFor = 0.09f;

    private static readonly Role[] Colours = [Role.Sun, Role.Own, Role.Cherry, Role.Leaf, Role.Violet, Role.Mango, Role.Mint, Role.Sky];

    private readonly Disc disc;
    private readonly Lamps lamps;
    private readonly List<SpinItem> slots = [];
    private readonly Hand hand;
    private int lastPin, winner;
    private Action? stopped;
    private double since;

    public PrizeWheel(SceneObject? parent) : base(parent, "wheel")
    {
        OwnSize = new Vector2(Diameter);
        _ = new Frame(this) { Place = Place.Fill() };
        disc = new Disc(this) { Place = Place.Fill(Rim) };
        _ = new Gloss(this) { Place = Place.Fill(Rim) };
        lamps = new Lamps(this) { Place = Place.Fill() };
        CatchesPointer = true;
        Clicked += Hurry;
        hand = new Hand(this) { Place = Place.Top(-52, 96, 116) };
    }

    public int Count => slots.Count;
    public bool IsTurning => stopped != null;

    /// <summary>It has turned: how many slices the hand is past the first one.</summary>
    public event Action<float>? Turned;

    public void Show(IReadOnlyList<SpinWheelRewards> prizes)
    {
        // It stays as it has come to rest: the prize that was just won is still at the top.
        var angle = prizes.Count == slots.Count ? disc.Turn : 0;
        foreach (var slot in slots) slot.Destroy();
        slots.Clear();
        stopped = null;
        disc.Slices = prizes.Count;
        foreach (var prize in prizes) slots.Add(new SpinItem(this, prize));
        hand.MoveToFront();
        Stand(angle);
    }

    /// <summary>Fast at first, then slower and slower, until it stands.</summary>
    /// <param name="winner">The number of the slice that the backend has drawn.</param>
    /// <returns>The seconds that it takes: more turns, more time.</returns>
    public float Spin(int winner, Action stopped)
    {
        var turns = Game.Current.Chance.Int(LeastTurns, MostTurns);
        (this.winner, this.stopped, since) = (winner, stopped, Time.RealNow);
        Run(disc.Turn % 360, winner * 360f / slots.Count + 360 * turns, SecondsOfTurn * turns, SwingBack);
        return SecondsOfTurn * turns;
    }

    /// <summary>Whoever has no patience sees at once where it comes to rest.</summary>
    public void Hurry()
    {
        if (stopped == null || Time.RealNow < since + LeastLook) return;
        since = double.MaxValue;
        var (from, to) = (disc.Turn % 360, winner * 360f / slots.Count);
        Run(from, to > from ? to : to + 360, Haste);
    }

    private void Run(float from, float to, float seconds, float back = 0)
    {
        disc.CancelTweens();
        lamps.Show(Lamps.Mood.Turning);
        var drawn = back > 0 ? DrawnFor : 0;
        disc.Tween(seconds, t => Stand(t < drawn
            ? from - back * MathF.Sin(t / drawn * MathF.PI / 2)
            : float.Lerp(from - back, to, 1 - MathF.Pow(1 - (t - drawn) / (1 - drawn), 3)))).Then(() =>
        {
            Stand(to % 360);
            lamps.Show(Lamps.Mood.Won);
            slots[winner].Punch(1.5f, 0.7f);
            var last = stopped;
            stopped = null;
            last?.Invoke();
        });
    }

    private void Stand(float angle)
    {
        disc.Turn = angle;
        for (var i = 0; i < slots.Count; i++)
        {
            var at = (angle - i * 360f / slots.Count + 90) * MathF.PI / 180;
            slots[i].Place = Place.Centre(MathF.Cos(at) * Diameter * Share, MathF.Sin(at) * Diameter * Share, SpinItem.Side, SpinItem.Side);
        }
        var past = angle / 360 * Math.Max(1, slots.Count);
        Turned?.Invoke(past);
        // The hand jumps over each pin between two slices.
        var pin = (int)MathF.Floor(past + 0.5f);
        if (pin == lastPin) return;
        lastPin = pin;
        hand.CancelTweens();
        hand.Turn = 18;
        hand.Tween(0.12f, t => hand.Turn = 18 * (1 - t));
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.Selection);
    }

    /// <summary>Between the outer edge and the slices: there the lamps sit.</summary>
    private const float Rim = 44;

    /// <summary>What doesn't turn: a thick golden ring.</summary>
    private sealed class Frame(SceneObject parent) : PaintedWidget(parent, "frame")
    {
        private const float Thick = 22;

        protected override float Margin => 60;
        protected override object? Appearance => "frame";

        protected override void Paint(Pen pen, SKRect box)
        {
            var (sun, side) = (pen.Theme[Role.Sun], box);
            side.Offset(0, Thick);
            pen.Shade(side, box.Width, "raised");
            pen.Plate(Pen.Grow(side, 10), box.Width, pen.Ink);
            pen.Plate(Pen.Grow(box, 10), box.Width, pen.Ink);
            pen.Plate(side, box.Width, sun.Deep);
            using (var gold = Pen.Down(box, Pen.Mix(sun.Light, SKColors.White, 0.4f), sun.Base, sun.Deep))
                pen.Canvas.DrawCircle(box.MidX, box.MidY, box.Width / 2, gold);
            pen.Plate(Pen.Grow(box, 8 - Rim), box.Width, pen.Ink);
        }
    }

    private sealed class Disc(SceneObject parent) : PaintedWidget(parent, "disc")
    {
        private int slices = 8;

        public int Slices { set => Show(ref slices, Math.Max(2, value)); }
        protected override object? Appearance => slices;

        protected override void Paint(Pen pen, SKRect box)
        {
            var (wide, radius) = (360f / slices, box.Width / 2);
            for (var i = 0; i < slices; i++)
            {
                // The first slice stands at the top; the others follow clockwise.
                using var slice = Pen.Shape(path =>
                {
                    path.MoveTo(box.MidX, box.MidY);
                    path.ArcTo(box, -90 + (i - 0.5f) * wide, wide, false);
                    path.Close();
                });
                var tone = pen.Theme[Colours[i % Colours.Length]];
                using (var paint = new SKPaint
                {
                    IsAntialias = true,
                    Shader = SKShader.CreateRadialGradient(new(box.MidX, box.MidY), radius, [tone.Light, tone.Base, tone.Base, tone.Deep],
                        [0.1f, 0.5f, 0.86f, 1], SKShaderTileMode.Clamp),
                }) pen.Canvas.DrawPath(slice, paint);
                using var edge = Pen.Line(SKColors.White.WithAlpha(210), 6);
                pen.Canvas.DrawPath(slice, edge);
            }
            for (var i = 0; i < slices; i++)
            {
                var at = (-90 + (i + 0.5f) * wide) * MathF.PI / 180;
                var (x, y) = (box.MidX + MathF.Cos(at) * (radius - 12), box.MidY + MathF.Sin(at) * (radius - 12));
                pen.Plate(SKRect.Create(x - 14, y - 14, 28, 28), 14, pen.Ink);
                pen.Plate(SKRect.Create(x - 9, y - 10, 18, 18), 9, SKColors.White);
            }
            var hub = SKRect.Create(box.MidX - 74, box.MidY - 74, 148, 148);
            pen.Plate(hub, 74, pen.Ink);
            pen.Plate(Pen.Grow(hub, -12), 62, pen.Theme[Role.Sun].Light);
            Drawings.Ball(pen, box.MidX, box.MidY, 96);
        }
    }

    /// <summary>Light from above and the rim's shadow lie on the slices, and don't turn with them.</summary>
    private sealed class Gloss(SceneObject parent) : PaintedWidget(parent, "gloss")
    {
        protected override object? Appearance => "gloss";

        protected override void Paint(Pen pen, SKRect box)
        {
            var radius = box.Width / 2;
            using (var shade = new SKPaint
            {
                IsAntialias = true,
                Shader = SKShader.CreateRadialGradient(new(box.MidX, box.MidY + 16), radius + 8,
                    [SKColors.Transparent, SKColors.Transparent, pen.Ink.WithAlpha(120)], [0, 0.88f, 1], SKShaderTileMode.Clamp),
            }) pen.Canvas.DrawCircle(box.MidX, box.MidY, radius, shade);
            using var light = Pen.Down(box, SKColors.White.WithAlpha(50), SKColors.White.WithAlpha(0), SKColors.White.WithAlpha(0));
            pen.Canvas.DrawOval(SKRect.Create(box.MidX - radius * 0.82f, box.Top + 10, radius * 1.64f, radius * 1.1f), light);
        }
    }

    /// <summary>On the rim: they run round while it waits, hurry along with it when it turns, and all of them flash for a prize.</summary>
    private sealed class Lamps(SceneObject parent) : Widget(parent, "lamps")
    {
        private const int Count = 32, Apart = 4;
        private const float Bulb = 11, Patience = 3, Hurry = 16, Flashes = 5;

        private Mood mood;
        private double since;

        public enum Mood { Waiting, Turning, Won }

        public void Show(Mood now) => (mood, since) = (now, Time.RealNow);

        protected override void Draw(Brush brush)
        {
            var (lit, dark, middle, age) = (Theme.Current[Role.Sun].Light, Theme.Current[Role.Mango].Deep, Width / 2, Time.RealNow - since);
            if (mood == Mood.Won && age > 2.5) mood = Mood.Waiting;
            for (var i = 0; i < Count; i++)
            {
                var share = mood == Mood.Won ? (int)(age * Flashes) % 2 == 0 ? 1 : 0.1f : Running(i, age * (mood == Mood.Turning ? Hurry : Patience));
                var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / Count);
                var (x, y) = (middle + cos * (middle - Rim / 2 + 3), middle + sin * (middle - Rim / 2 + 3));
                brush.Circle(x, y, Bulb * 1.9f, lit.WithAlpha((byte)(110 * share)));
                brush.Circle(x, y, Bulb, Pen.Mix(dark, SKColors.White, share));
            }
        }

        /// <summary>Of every few lamps one is lit, and those behind it fade.</summary>
        private static float Running(int lamp, double steps)
        {
            var behind = (float)((steps - lamp) % Apart + Apart) % Apart;
            return 1 - behind / Apart;
        }
    }

    private sealed class Hand(SceneObject parent) : PaintedWidget(parent, "hand")
    {
        protected override float Margin => 8;
        protected override object? Appearance => "hand";

        protected override void Paint(Pen pen, SKRect box)
        {
            using var shape = Pen.Shape(path =>
            {
                path.MoveTo(box.MidX, box.Bottom - 6);
                path.LineTo(box.Left + 18, box.Top + 34);
                path.QuadTo(box.MidX, box.Top - 18, box.Right - 18, box.Top + 34);
                path.Close();
            });
            using (var edge = Pen.Line(pen.Ink, 14)) pen.Canvas.DrawPath(shape, edge);
            using (var face = Pen.Fill(SKColors.White)) pen.Canvas.DrawPath(shape, face);
        }
    }
}
