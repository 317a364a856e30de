using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The board that hangs from the upper edge: our cloth on the left, the score, their cloth on the right.</summary>
public sealed class ScoreBoard : Widget
{
    /// <summary>How low hangs what stands beside the score: below the names, or in their place.</summary>
    private const float BelowNames = 101, InPlaceOfNames = 44, SecondsToFold = 0.3f;

    private readonly TargetMark target, need, tie;
    private readonly ExtrasPlate extras;
    private readonly Row underOwn, underOpponent;
    private bool isFolded, mayLook;
    private float tieWaits;

    public ScoreBoard(SceneObject? parent) : base(parent, "score board")
    {
        Place = Place.Top(0, 1120, 136);
        Own = new SideWing(this, true) { Place = Place.TopLeft(0, 0, 440, 96) };
        Opponent = new SideWing(this, false) { Place = Place.TopRight(0, 0, 440, 96) };
        Score = new ScorePlate(this) { Place = Place.Top(0, 352, 136) };
        // Under the wings: what hangs below the score has its own room.
        underOwn = new Row(this) { Place = Place.Top(BelowNames, x: -166).About(1, 1), Gap = 16 };
        underOpponent = new Row(this) { Place = Place.Top(BelowNames, x: 166).About(0, 1), Gap = 16 };
        target = new TargetMark(underOwn, Role.Sun) { Name = "target" };
        need = new TargetMark(underOpponent, Role.Paper) { Name = "need" };
        extras = new ExtrasPlate(underOwn);
        Add<ShowsNames>();
        tie = new TargetMark(this, Role.Paper) { Name = "tie" };
        foreach (var mark in new Widget[] { target, need, extras, tie }) mark.SetActive(false);
    }

    public SideWing Own { get; }
    public SideWing Opponent { get; }
    public ScorePlate Score { get; }

    /// <summary>Nobody reads in each ball who plays: then the names are up out of the picture, and what is still to be done stands beside the score.</summary>
    /// <param name="mayLook">They come back to a mouse that looks for them.</param>
    public void Fold(bool on, bool mayLook) => (isFolded, this.mayLook) = (on, mayLook);

    private bool AreNamesAway
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            foreach (var wing in new[] { Own, Opponent }) Move(wing, value ? 130 : 0);
            foreach (var marks in new[] { underOwn, underOpponent }) Move(marks, value ? -InPlaceOfNames : -BelowNames);
            target.Opacity = value && need.IsActive ? 0 : 1;

            static void Move(Widget part, float to)
            {
                part.CancelTweens();
                part.SlideTo(part.At with { Y = to }, SecondsToFold).With(Eases.SineInOut).InRealTime();
            }
        }
    }

    private sealed class ShowsNames : Component
    {
        protected override void OnUpdate()
        {
            var board = (ScoreBoard)Object;
            board.AreNamesAway = board.isFolded && !(board.mayLook && StepsBack.IsPointedAt(board, near: 0));
        }
    }

    /// <summary>What is to be reached, below the score; empty: none.</summary>
    public string Target
    {
        get => target.Text;
        set
        {
            target.Text = value;
            target.SetActive(value.Length > 0);
        }
    }

    /// <summary>It hangs with those who go for it.</summary>
    public bool IsTheirTarget
    {
        set
        {
            target.SetParent(value ? underOpponent : underOwn);
            target.SiblingIndex = 0;
        }
    }

    /// <summary>What is still to be done in a chase, beside the target; empty: none.</summary>
    public string Need
    {
        get => need.Text;
        set
        {
            need.Text = value;
            need.SetActive(value.Length > 0);
        }
    }

    /// <summary>Who would win if it ended level now, below everything else; nothing while that is far away.</summary>
    /// <param name="isUnderTiming">The bar that shows when to hit keeps its place, and so does its note.</param>
    public void ShowTie((string Text, bool IsOurs)? now, bool isUnderTiming = false)
    {
        if (!tie.IsActive) (tieWaits, tie.Opacity) = (Pause, 0);
        tie.SetActive(now != null);
        tie.Place = Place.Top(isUnderTiming ? ShotTimingUI.UnderScore + 78 : 152);
        if (now is not { } told || told.Text == tie.Text) return;
        (tie.Text, tie.Role) = (told.Text, told.IsOurs ? Role.Leaf : Role.Mango);
        tie.Punch(1.12f, 0.3f);
    }

    /// <summary>Something else is read there: it waits until that has gone, and a moment longer, for more may follow.</summary>
    public bool IsTieHeld
    {
        set
        {
            tieWaits = value ? Pause : MathF.Max(0, tieWaits - Time.RealDelta);
            tie.Opacity = float.Lerp(tie.Opacity, tieWaits > 0 ? 0 : 1, 0.25f);
        }
    }

    /// <summary>Where it stands, from the middle of the screen.</summary>
    public (float Middle, float Tall) TieHeight => (tie.Middle.Y - Game.Service<Canvases>().Units.Y / 2, tie.Height);

    private const float Pause = 0.45f;

    /// <summary>Where a hint about the wrong balls points.</summary>
    public Vector2 GetNoBallTipPose => extras.Middle - new Vector2(0, extras.Height / 2);

    /// <summary>How many of three wrong balls were bowled; below zero the plate is hidden. It hangs on the side that bowls, beyond all else there.</summary>
    public void ShowExtras(int count, bool weBowl)
    {
        extras.SetActive(count >= 0);
        extras.Count = Math.Max(0, count);
        extras.SetParent(weBowl ? underOwn : underOpponent);
        extras.SiblingIndex = weBowl ? 0 : 1;
    }

    /// <summary>One side: badge, name, trophies, and what it holds.</summary>
    public sealed class SideWing : PaintedWidget
    {
        private readonly bool isOwn;
        private string team = "", trophies = "", note = "", gear = "", badge = "";

        public SideWing(SceneObject parent, bool isOwn) : base(parent, isOwn ? "own side" : "other side")
        {
            this.isOwn = isOwn;
            GearKey = new Widget(this, isOwn ? "look at own gear" : "look at other gear")
            {
                Place = isOwn ? Place.TopLeft(300, 0, 96, 96) : Place.TopRight(300, 0, 96, 96),
            };
        }

        /// <summary>Lies over what it holds.</summary>
        public Widget GearKey { get; }

        public string Team { get => team; set => Show(ref team, value); }
        public string Trophies { get => trophies; set => Show(ref trophies, value); }

        /// <summary>Stands where no trophies are at stake.</summary>
        public string Note { get => note; set => Show(ref note, value); }

        /// <summary>The picture of the squad's badge.</summary>
        public string Badge { get => badge; set => Show(ref badge, value); }

        /// <summary>The picture of the bat or ball that it plays with.</summary>
        public string Gear { get => gear; set => Show(ref gear, value); }

        public override string Caption => team;
        protected override object? Appearance => (team, trophies, note, gear, badge, isOwn);

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Cloth(new SKRect(box.Left, box.Top - 60, box.Right, box.Bottom), isOwn, pen.Theme.Radius.L);
            float edge = isOwn ? box.Left : box.Right, way = isOwn ? 1 : -1;
            var align = isOwn ? Align.Left : Align.Right;
            if (badge.Length > 0) pen.Figure(badge, edge + way * 58, 90, 84);
            else pen.Pin(isOwn ? "crest" : "crest2", edge + way * 58, 46, 80);
            // Beside a long name there is no room for anything: then the gear is smaller, and lies below it.
            const float usual = 219, widest = 272;
            var isLong = pen.Measure(team, Style.Label, pen.Theme.Smallest) > usual;
            var below = note.Length > 0 ? note : trophies.Length > 0 ? trophies + " {cup}" : "";
            pen.Text(team, edge + way * 105, below.Length > 0 ? 28 : 46, Style.Label, SKColors.White, align, isLong ? widest : usual);
            if (below.Length > 0) pen.Text(below, edge + way * 105, 61, Style.Strong, SKColors.White, align, size: 24);
            if (gear.Length > 0) pen.Figure(gear, edge + way * 358, isLong ? 88 : 78, isLong ? 44 : 66);
        }
    }

    /// <summary>Runs and wickets, with the overs below.</summary>
    public sealed class ScorePlate(SceneObject parent) : PaintedWidget(parent, "score")
    {
        private string score = "0/0", overs = "";

        public string Score { get => score; set => Show(ref score, value); }
        public string Overs { get => overs; set => Show(ref overs, value); }
        public override string Caption => score;
        protected override object? Appearance => (score, overs);

        protected override void Paint(Pen pen, SKRect box)
        {
            var x = box.MidX;
            using var plate = MatchPen.Rounded(34, new(x - 176, -60), new(x + 176, -60), new(x + 138, 136), new(x - 138, 136));
            using (var paint = Pen.Fill(pen.Theme[Role.Ink].Deep.WithAlpha(90)))
            {
                paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 7);
                pen.Canvas.Translate(0, 8);
                pen.Canvas.DrawPath(plate, paint);
                pen.Canvas.Translate(0, -8);
            }
            using (var paint = Pen.Down(new SKRect(0, 0, 0, 136), pen.Theme[Role.Ink].Light, pen.Theme[Role.Ink].Base)) pen.Canvas.DrawPath(plate, paint);
            pen.Text(score, x, 46, Style.Hero, SKColors.White, Align.Centre, 250, 76);
            pen.Text(overs, x, 104, Style.Strong, pen.Theme.Quiet.OnDark, Align.Centre, 250);
        }
    }

    private sealed class TargetMark(SceneObject parent, Role role) : PaintedWidget(parent, "target")
    {
        private string text = "";
        public Role Role { get => role; set => Show(ref role, value); }
        public string Text { get => text; set => Show(ref text, value); }
        public override string Caption => text;
        protected override float Margin => 6;
        protected override object? Appearance => (text, role);
        protected override Vector2 Measure(float width) => new(TextBlock.Lay(Line, Style.Tag).Width + 44, 44);
        private string Line => text.Replace('\n', ' ');

        protected override void Paint(Pen pen, SKRect box)
        {
            // In a hall it hangs before boards of its own colour.
            pen.Plate(SKRect.Inflate(box, 4, 4), 20, pen.Ink);
            pen.Plate(box, 16, pen.Theme[role].Base);
            pen.Text(Line, box.MidX, box.MidY, Style.Tag, pen.Ink, Align.Centre);
        }
    }

    private sealed class ExtrasPlate(SceneObject parent) : PaintedWidget(parent, "extras")
    {
        private const float Step = 36;

        private int count;
        public int Count { get => count; set => Show(ref count, value); }
        protected override float Margin => 6;
        protected override object? Appearance => count;
        protected override Vector2 Measure(float width) => new(3 * Step + 14, 44);

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Plate(SKRect.Inflate(box, 4, 4), 20, pen.Ink);
            for (var i = 0; i < 3; i++)
            {
                var x = box.Left + 7 + (i + 0.5f) * Step;
                if (i < count) Drawings.Ball(pen, x, box.MidY, 32, false);
                else pen.Ring(Pen.Box(x - 13, box.MidY - 13, 26, 26), 13, SKColors.White.WithAlpha(150), 3);
            }
        }
    }
}
