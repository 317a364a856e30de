using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// A road of rewards with the player on it. Its stations stand along it in their order; between two of them he stands where his points have
/// brought him, and when they grow he runs on, and every station that he passes lights up. The more room it has, the larger it is.
/// </summary>
public sealed class RewardRoad : Widget
{
    public const float High = TrophyRoadCard.High + Street + 24;

    private const float Gap = 26, Start = 56, AtStart = 98, Street = 128, SecondsOfRun = 1.2f;

    private readonly ScrollView scroll;
    private readonly Widget land;
    private readonly Pawn pawn;
    private readonly List<Step> steps = [];
    private readonly string pin;
    private readonly Action<int> claimed, explained;
    private readonly Step beginning;
    private IReadOnlyList<RoadStation> stations = [];
    private Tween? run;
    private float shown = -1;

    /// <summary>Where he stands, or runs to.</summary>
    private int goal;

    /// <param name="pin">What is collected: star, cup.</param>
    /// <param name="claimed">The number of the station whose reward is asked for.</param>
    /// <param name="explained">That of the one of which somebody wants to know more.</param>
    public RewardRoad(SceneObject? parent, string pin, Action<int> claimed, Action<int> explained) : base(parent, "road")
    {
        (this.pin, this.claimed, this.explained) = (pin, claimed, explained);
        scroll = new ScrollView(this, isVertical: false);
        scroll.Moved += _ => Scrolled?.Invoke();
        land = new Widget(new Row(scroll) { Padding = new(0, 12, 0, 0) }, "land") { Size = new(1, High) };
        beginning = new Step(land) { Place = Place.TopLeft(0, TrophyRoadCard.High + 12, Start, Street) };
        pawn = new Pawn(land, pin);
    }

    /// <summary>Something else is seen than before.</summary>
    public event Action? Scrolled;

    /// <summary>Where he stands: what is collected flies there.</summary>
    public Widget Player => pawn;

    /// <summary>The number of the first station that the view does not reach to.</summary>
    public int FirstBeyond => steps.FindIndex(step => step.Knob - scroll.Offset > scroll.Width);

    public Widget StationAt(int number) => steps[number];

    public bool ShowsPlayer => scroll.Covers(pawn.Middle);

    /// <param name="value">The player's points.</param>
    /// <param name="badge">The picture that stands for him.</param>
    /// <param name="from">Where he still stands, until he runs on.</param>
    public void Show(IReadOnlyList<RoadStation> road, int value, string badge, int? from = null)
    {
        stations = road;
        pawn.Badge = badge;
        // Whoever has lost some has passed the next ones already.
        var (x, next, stand) = (Start, 0, from ?? value);
        while (next < road.Count && road[next].State != TrophyRoadCard.State.Locked) next++;
        for (var i = 0; i < road.Count; i++)
        {
            var (number, wide) = (i, TrophyRoadCard.WideOf(road[i]));
            if (i == steps.Count) steps.Add(new Step(land, () => claimed(number), () => explained(number)));
            steps[i].Show(road[i], pin, i == next ? road[i].At - value : 0, x, wide + Gap, isLast: i == road.Count - 1);
            x += wide + Gap;
        }
        land.Size = new(x + 60, High);
        pawn.MoveToFront();
        if (shown < 0) Stand(goal = stand);
        else if (goal != stand) RunTo(stand);
    }

    /// <summary>He runs to where he is now, and is seen while he does.</summary>
    public void RunTo(int value)
    {
        goal = value;
        Follow();
        var (from, passed) = (shown, IndexOfNext((int)shown));
        run?.Cancel();
        run = this.Tween(SecondsOfRun, t =>
        {
            Stand(from + (value - from) * t);
            for (; passed < IndexOfNext((int)shown); passed++)
            {
                steps[passed].Light();
                SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.ObejctiveCompleteUIFeedBack);
            }
        }).With(Eases.SineInOut).Then(() =>
        {
            Follow();
            // He may have run into what is seen, or out of it.
            Scrolled?.Invoke();
        });
    }

    private void Follow()
    {
        if (!ShowsPlayer) ScrollToPlayer(0.5f);
    }

    /// <summary>The first station that waits to be claimed comes into view; else the player himself.</summary>
    public void ScrollToPlayer(float seconds)
    {
        var ready = steps.FindIndex(static step => step.IsReady);
        scroll.ScrollTo(ready >= 0 ? steps[ready] : pawn, seconds);
    }

    /// <param name="station">None: to the player.</param>
    public void ScrollTo(int? station) => scroll.ScrollTo(station is { } number ? steps[number] : pawn, 0.5f);

    protected override void Resized()
    {
        scroll.Scale = MathF.Max(0.5f, Height / High);
        scroll.Place = Place.Centre(0, 0, Width / scroll.Scale, High);
    }

    private int IndexOfNext(int value)
    {
        var next = 0;
        while (next < stations.Count && stations[next].At <= value) next++;
        return next;
    }

    private void Stand(float value)
    {
        shown = value;
        if (stations.Count == 0) return;
        var next = IndexOfNext((int)value);
        var (from, to) = (next == 0 ? 0 : stations[next - 1].At, next == stations.Count ? stations[^1].At + 1 : stations[next].At);
        var (left, right) = (next == 0 ? AtStart : steps[next - 1].Knob, next == stations.Count ? steps[^1].Knob + 60 : steps[next].Knob);
        var x = left + (right - left) * Math.Clamp((value - from) / Math.Max(1, to - from), 0, 1);
        pawn.Points = (int)MathF.Round(value);
        pawn.Place = Place.TopLeft(x - Pawn.Wide / 2, TrophyRoadCard.High - 6, Pawn.Wide, Pawn.Tall);
        beginning.Walked = x;
        foreach (var step in steps) step.Walked = x;
    }

    /// <summary>A station with its piece of the street.</summary>
    private sealed class Step : Widget
    {
        private readonly TrophyRoadCard? card;
        private readonly Stretch street;
        private float left, wide = Start;

        public Step(SceneObject parent) : base(parent, "start") => street = new Stretch(this) { Place = Place.Fill(), IsStart = true };

        public Step(SceneObject parent, Action claimed, Action explained) : base(parent, "station")
        {
            street = new Stretch(this) { Place = Place.AlongBottom(Street) };
            card = new TrophyRoadCard(this, claimed, explained);
        }

        public bool IsReady { get; private set; }
        public float Knob => left + (wide - Gap) / 2;
        public float Walked { set => street.Walked = Math.Clamp(MathF.Round(value - left), 0, wide); }

        public void Show(RoadStation station, string pin, int missing, float at, float width, bool isLast)
        {
            (left, wide, IsReady) = (at, width, station.State == TrophyRoadCard.State.Ready);
            Place = Place.TopLeft(at, 0, width, High - 12);
            card!.Place = Place.TopLeft(0, 0, width - Gap, TrophyRoadCard.High);
            card.Show(station, pin, missing);
            (street.Knob, street.IsEnd) = ((width - Gap) / 2, isLast);
        }

        public void Light() => card?.Punch(1.08f, 0.4f);
    }

    /// <summary>The street: light where he has been, dark where he has not.</summary>
    private sealed class Stretch(SceneObject parent) : PaintedWidget(parent, "street")
    {
        private float walked, knob = -1;
        private bool isEnd;

        public bool IsStart { get; init; }
        public bool IsEnd { set => Show(ref isEnd, value); }
        public float Walked { set => Show(ref walked, value); }
        public float Knob { set => Show(ref knob, value); }
        protected override float Margin => 2;
        protected override object? Appearance => (walked, knob, isEnd, IsStart, Width);

        protected override void Paint(Pen pen, SKRect box)
        {
            const float Thick = 30;
            var (y, right) = (box.Top + 76, isEnd ? box.Left + knob + 60 : box.Right);
            var groove = new SKRect(IsStart ? box.Left + 40 : box.Left - 20, y - Thick / 2, isEnd ? right : right + 20, y + Thick / 2);
            pen.Canvas.Save();
            // One piece lies a little over the next, so that no line is seen between them.
            pen.Canvas.ClipRect(new SKRect(box.Left - 1, box.Top, (isEnd ? box.Right : right) + 1, box.Bottom));
            pen.Plate(groove, Thick / 2, pen.Ink);
            if (walked > 0)
            {
                pen.Canvas.ClipRect(new SKRect(box.Left - 1, box.Top, box.Left + walked + 1, box.Bottom));
                pen.Plate(Pen.Grow(groove, -5), Thick / 2 - 5, pen.Theme[Role.Sun].Base);
            }
            pen.Canvas.Restore();
            if (knob < 0) return;
            var middle = new SKRect(box.Left + knob - 24, y - 24, box.Left + knob + 24, y + 24);
            pen.Plate(middle, 24, pen.Ink);
            pen.Plate(Pen.Grow(middle, -6), 18, walked >= knob ? pen.Theme[Role.Sun].Light : pen.Theme[Role.Slate].Base);
        }
    }

    /// <summary>The player: his badge on a flag with what he has collected.</summary>
    private sealed class Pawn(SceneObject parent, string pin) : PaintedWidget(parent, "you")
    {
        public const float Wide = 190, Tall = 132;

        private string badge = "";
        private int points;

        public string Badge { set => Show(ref badge, value); }
        public int Points { get => points; set => Show(ref points, value); }
        public override string Caption => $"{points}";
        protected override float Margin => 10;
        protected override object? Appearance => (badge, points, pin);

        protected override void Paint(Pen pen, SKRect box)
        {
            // No wider than it must be: at the start it keeps clear of the picture's edge.
            var text = $"{Numbers.Grouped(points)} {{{pin}}}";
            var half = Math.Clamp(pen.Measure(text, Style.Label) / 2 + 16, 46, box.Width / 2 - 14);
            var plate = new SKRect(box.MidX - half, box.Bottom - 46, box.MidX + half, box.Bottom - 2);
            pen.Plate(Pen.Grow(plate, 5), 27, SKColors.White);
            pen.Plate(plate, 22, pen.Theme[Role.Own].Base);
            pen.Text(text, plate.MidX, plate.MidY, Style.Label, SKColors.White, Align.Centre, plate.Width - 16, stroke: 4);
            if (badge.Length > 0) pen.Figure(badge, box.MidX, plate.Top + 6, 88);
            else pen.Pin("crest", box.MidX, plate.Top - 36, 84);
        }
    }
}
