using System.Numerics;
using Api;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The wheel: a slice for each prize. It turns many times and comes to rest with the winner at the top; its pictures stay upright.</summary>
public sealed class PrizeWheel : Widget
{
    public const float Diameter = 860;

    private const float Share = 0.32f, SecondsOfTurn = 1.3f, LeastLook = 0.7f, Haste = 0.5f;
    private const int LeastTurns = 3, MostTurns = 6;

    private static readonly Role[] Colours = [Role.Sun, Role.Own, Role.Cherry, Role.Leaf, Role.Violet, Role.Mango, Role.Mint, Role.Sky];

    private readonly Disc disc;
    private readonly List<SpinItem> slots = [];
    private readonly Hand hand;
    private int lastPin, winner;
    private Action? stopped;
    private double since;

    public PrizeWheel(SceneObject? parent) : base(parent, "wheel")
    {
        OwnSize = new Vector2(Diameter);
        disc = new Disc(this) { Place = Place.Fill() };
        CatchesPointer = true;
        Clicked += Hurry;
        hand = new Hand(this) { Place = Place.Top(-52, 96, 116) };
    }

    public int Count => slots.Count;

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
        Run(disc.Turn % 360, winner * 360f / slots.Count + 360 * turns, SecondsOfTurn * turns);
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

    private void Run(float from, float to, float seconds)
    {
        disc.CancelTweens();
        disc.Tween(seconds, t => Stand(from + (to - from) * (1 - MathF.Pow(1 - t, 3)))).Then(() =>
        {
            Stand(to % 360);
            slots[winner].Win();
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
        // The hand jumps over each pin between two slices.
        var pin = (int)MathF.Floor(angle / 360 * Math.Max(1, slots.Count) + 0.5f);
        if (pin == lastPin) return;
        lastPin = pin;
        hand.CancelTweens();
        hand.Turn = 18;
        hand.Tween(0.12f, t => hand.Turn = 18 * (1 - t));
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.Selection);
    }

    private sealed class Disc(SceneObject parent) : PaintedWidget(parent, "disc")
    {
        private int slices = 8;

        public int Slices { set => Show(ref slices, Math.Max(2, value)); }
        protected override float Margin => 20;
        protected override object? Appearance => slices;

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Plate(Pen.Grow(box, 14), box.Width, pen.Ink);
            pen.Plate(Pen.Grow(box, 4), box.Width, pen.Theme[Role.Sun].Base);
            var inner = Pen.Grow(box, -14);
            var wide = 360f / slices;
            for (var i = 0; i < slices; i++)
            {
                // The first slice stands at the top; the others follow clockwise.
                using var slice = Pen.Shape(path =>
                {
                    path.MoveTo(inner.MidX, inner.MidY);
                    path.ArcTo(inner, -90 + (i - 0.5f) * wide, wide, false);
                    path.Close();
                });
                using var paint = Pen.Fill(pen.Theme[Colours[i % Colours.Length]].Base);
                pen.Canvas.DrawPath(slice, paint);
                using var edge = Pen.Line(SKColors.White.WithAlpha(200), 6);
                pen.Canvas.DrawPath(slice, edge);
            }
            for (var i = 0; i < slices; i++)
            {
                var at = (-90 + (i + 0.5f) * wide) * MathF.PI / 180;
                var (x, y) = (box.MidX + MathF.Cos(at) * inner.Width / 2, box.MidY + MathF.Sin(at) * inner.Width / 2);
                pen.Plate(SKRect.Create(x - 12, y - 12, 24, 24), 12, SKColors.White);
            }
            var hub = SKRect.Create(box.MidX - 74, box.MidY - 74, 148, 148);
            pen.Plate(hub, 74, pen.Ink);
            pen.Plate(Pen.Grow(hub, -12), 62, pen.Theme[Role.Sun].Light);
            Drawings.Ball(pen, box.MidX, box.MidY, 96);
        }
    }

    private sealed class SpinItem : PaintedWidget
    {
        public const float Side = 176;

        private readonly RewardLook look;
        private readonly bool isOwned;

        public SpinItem(SceneObject parent, SpinWheelRewards prize) : base(parent, prize.DisplayName)
        {
            look = RewardLook.Of(prize.Type, prize.Id, prize.Unit, prize.DisplayName);
            if (prize.Type == "consumable") look = look with { Text = prize.DisplayName };
            // One sees from afar where there is more to win.
            if (prize.Type is "coins" or "gems") look = look with { Picture = PackOf(prize.Type, prize.Unit) };
            isOwned = prize.Type == "character" && UserSession.Instance.GetCharacterFromInventory(prize.Id) != null;
        }

        private static string PackOf(string type, int unit)
        {
            var (pack, most) = type == "coins" ? ("Coins_Pack_", (int[])[250, 500, 1000]) : ("Gems_Pack_", [5, 10, 15]);
            return $"{pack}{1 + most.Count(limit => unit > limit)}";
        }

        public void Win() => this.Punch(1.5f, 0.7f);

        protected override object? Appearance => (look, isOwned);

        protected override void Paint(Pen pen, SKRect box)
        {
            // Whoever is his already stands back.
            using var faded = new SKPaint { Color = SKColors.White.WithAlpha(77) };
            if (isOwned) pen.Canvas.SaveLayer(faded);
            if (look.Picture.Length > 0) pen.Figure(look.Picture, box.MidX, box.Bottom - 42, 124);
            else pen.RewardPin(look.Pin, box.MidX, box.MidY - 16, 112);
            if (isOwned) pen.Canvas.Restore();
            pen.Text(isOwned ? "{check} YOURS" : look.Text, box.MidX, box.Bottom - 24, Style.Label, SKColors.White, Align.Centre, box.Width, stroke: 6);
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
