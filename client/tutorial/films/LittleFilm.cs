using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A few seconds on a piece of grass that say more than a page. It runs in real time, again and again.</summary>
public abstract class LittleFilm : Widget
{
    private readonly Label caption;
    private float time;

    /// <param name="isOnGround">It is seen from beside the pitch; else on plain grass.</param>
    protected LittleFilm(SceneObject? parent, string name, float length, bool isOnGround = false) : base(parent, name)
    {
        Length = length;
        TakesInput = false;
        Clips = true;
        if (isOnGround) _ = new Ground(this);
        else _ = new Panel(this, PanelKind.Float) { Place = Place.Fill(), Role = Role.Grass };
        caption = new Label(this, "", Style.Label, Colour.White) { Place = Place.Bottom(12), Outline = 5 };
        Add<Projector>(projector => projector.Film = this);
    }

    public float Length { get; }

    /// <summary>Share of it that has passed.</summary>
    public float Share => time / Length;

    /// <summary>How often it has been seen to its end.</summary>
    public int Loops { get; private set; }

    public override string Caption => caption.Text;

    protected void Say(string words) => caption.Text = words;

    /// <summary>Puts everything where it is at this moment.</summary>
    protected abstract void Show(float at);

    /// <summary>Share of a stretch that has passed, softly.</summary>
    protected static float Part(float at, float from, float to) => Eases.SineInOut(Math.Clamp((at - from) / (to - from), 0, 1));

    protected Icon Thing(string pin, float size) => new(this, pin, size) { Place = Place.Centre(0, 0, size, size) };

    /// <summary>Somebody, or something, in one of his moments.</summary>
    protected Image Actor(string picture, float size, Vector2 at) => new(this, picture) { Place = Place.Centre(0, 0, size, size), At = at, Whole = true };

    protected Image Batter() => Actor("film_bat_1", 236, new Vector2(-128, -8));

    /// <summary>From the lifted bat to the follow-through; two thirds of the way it meets the ball.</summary>
    protected static void Swing(Image batter, float share) => batter.Picture = $"film_bat_{1 + (int)MathF.Round(5 * share)}";

    /// <summary>Where bat and ball meet.</summary>
    protected static readonly Vector2 Meets = new(-78, -74);

    private void Advance()
    {
        time += Time.RealDelta;
        if (time >= Length) (time, Loops) = (time % Length, Loops + 1);
        Show(time);
    }

    /// <summary>The pitch from its side, and the stand behind it.</summary>
    private sealed class Ground : PaintedWidget
    {
        public Ground(SceneObject parent) : base(parent, "ground") => Place = Place.Fill();

        protected override object? Appearance => "ground";

        protected override void Paint(Pen pen, SkiaSharp.SKRect box)
        {
            using var clip = Pen.Shape(path => path.AddRoundRect(box, pen.Theme.Radius.M, pen.Theme.Radius.M));
            pen.Canvas.Save();
            pen.Canvas.ClipPath(clip, SkiaSharp.SKClipOperation.Intersect, true);
            pen.Figure("film_ground", box.MidX, box.Bottom, box.Height);
            pen.Canvas.Restore();
        }
    }

    private sealed class Projector : Component
    {
        public LittleFilm Film { get; set; } = null!;
        protected override void OnStarted() => Film.Show(0);
        protected override void OnUpdate() => Film.Advance();
    }
}

/// <summary>How one scores: once along the ground over the rope, once through the air.</summary>
public sealed class RunsFilm : LittleFilm
{
    private static readonly Vector2 Bowler = new(290, 0), Rope = new(196, -30), Stand = new(150, 74);

    private readonly Icon ball;
    private readonly Image batter;

    public RunsFilm(SceneObject? parent) : base(parent, "film of runs", 5, isOnGround: true)
    {
        batter = Batter();
        ball = Thing("ball", 40);
    }

    protected override void Show(float at)
    {
        var (isHigh, now) = (at >= 2.5f, at % 2.5f);
        var (come, go) = (Part(now, 0, 0.6f), Part(now, 0.6f, 1.7f));
        Swing(batter, Part(now, 0.2f, 0.95f));
        ball.At = now < 0.6f ? Vector2.Lerp(Bowler, Meets, come)
            : Vector2.Lerp(Meets, isHigh ? Stand : Rope, go) + new Vector2(0, isHigh ? 90 * MathF.Sin(go * MathF.PI) : 0);
        // It flies away from whoever looks.
        ball.Scale = 1 - 0.55f * go;
        Say(go < 0.95f ? isHigh ? "THROUGH THE AIR ..." : "ALONG THE GROUND ..." : isHigh ? "6 RUNS" : "4 RUNS");
    }
}

/// <summary>How a batter is out: the stumps are hit, or the ball is caught.</summary>
public sealed class OutFilm : LittleFilm
{
    private static readonly Vector2 Bowler = new(290, 0), Hands = new(118, 10), Aside = new(44, 0), Wicket = new(-182, 78);

    /// <summary>While nobody waits for a catch, stumps and batter stand in the middle.</summary>
    private static readonly Vector2 ToMiddle = new(110, 0);

    private readonly Icon ball;
    private readonly Image batter, stumps, fielder;
    private readonly Vector2 stance;

    public OutFilm(SceneObject? parent) : base(parent, "film of wickets", 5, isOnGround: true)
    {
        // Larger than they are: they are what it is about.
        stumps = Actor("film_stumps_1", 460, Wicket);
        batter = Batter();
        stance = batter.At + Aside;
        fielder = Actor("film_catch_1", 236, new Vector2(166, -8));
        ball = Thing("ball", 40);
    }

    protected override void Show(float at)
    {
        var (isCatch, now) = (at >= 2.5f, at % 2.5f);
        var (come, way) = (Part(now, 0, 0.6f), Part(now, 0.6f, 1.5f));
        fielder.SetActive(isCatch);
        var middle = isCatch ? Vector2.Zero : ToMiddle;
        (stumps.At, batter.At) = (Wicket + middle, stance + middle);
        // Where he is bowled, he comes too late.
        Swing(batter, isCatch ? Part(now, 0.2f, 0.95f) : Part(now, 0.45f, 1.2f));
        var hits = new Vector2(-182, -60);
        var past = Part(now, 0, 0.8f);
        var isDone = isCatch ? way > 0.98f : past > 0.98f;
        stumps.Picture = isDone && !isCatch ? "film_stumps_2" : "film_stumps_1";
        fielder.Picture = way < 0.5f ? "film_catch_1" : way < 0.85f ? "film_catch_2" : "film_catch_3";
        // Behind the stumps it rolls away: nothing hides how they fall.
        var beyond = new Vector2(-150, 6) * Part(now, 0.8f, 1.3f);
        ball.At = !isCatch ? Vector2.Lerp(Bowler, hits + middle, past) + beyond
            : now < 0.6f ? Vector2.Lerp(Bowler, Meets + Aside, come)
            : Vector2.Lerp(Meets + Aside, Hands, way) + new Vector2(0, 120 * MathF.Sin(way * MathF.PI));
        Say(!isDone ? isCatch ? "CAUGHT IN THE AIR ..." : "PAST THE BAT ..." : isCatch ? "CAUGHT: OUT!" : "STUMPS HIT: OUT!");
    }
}

/// <summary>How a match is won: each side bats once, and more runs win.</summary>
public sealed class WinFilm : LittleFilm
{
    private readonly Label ours, theirs;
    private readonly Widget them;
    private readonly Icon cup;

    public WinFilm(SceneObject? parent) : base(parent, "film of the match", 5, isOnGround: true)
    {
        ours = Side(-116, "face_Revav", Role.Own, out _);
        theirs = Side(116, "rival_Trishot", Role.Opponent, out them);
        cup = Thing("trophy", 92);
    }

    protected override void Show(float at)
    {
        var (first, second) = (Part(at, 0.2f, 1.7f), Part(at, 2, 3.5f));
        (ours.Text, theirs.Text) = ($"{24 * first:0}", $"{19 * second:0}");
        them.Opacity = at < 1.9f ? 0.45f : 1;
        cup.SetActive(at > 3.7f);
        (cup.At, cup.Scale) = (new Vector2(-206, 70), 0.6f + 0.4f * Part(at, 3.7f, 4));
        Say(at < 1.9f ? "YOU BAT, THEY BOWL" : at < 3.7f ? "THEN THEY BAT" : "MORE RUNS WIN!");
    }

    private Label Side(float x, string face, Role role, out Widget side)
    {
        side = new Widget(this, face) { Place = Place.Centre(x, 26, 200, 240) };
        _ = new Panel(side, PanelKind.Float) { Place = Place.AlongBottom(84), Role = role };
        _ = new Image(side, face) { Place = Place.Bottom(80, 156, 156), Whole = true };
        return new Label(side, "", Style.Hero, Colour.White) { Place = Place.Bottom(-8), Outline = 6, TextSize = 70 };
    }
}

/// <summary>How the bat is used: hold, cover the red ball, and let go (or swipe) when it is there.</summary>
public sealed class StrokeFilm : LittleFilm
{
    private readonly bool isSwipe, onlyOverlap;
    private readonly Scope scope;
    private readonly Icon hand, stick, target, ball;

    /// <param name="onlyOverlap">It ends with the scope on the ball.</param>
    public StrokeFilm(SceneObject? parent, bool isSwipe, bool onlyOverlap = false) : base(parent, "film of a stroke", onlyOverlap ? 2.5f : 4.2f)
    {
        (this.isSwipe, this.onlyOverlap) = (isSwipe, onlyOverlap);
        target = Thing("ball", 60);
        scope = new Scope(this, 74) { Place = Place.Centre(0, 0, 148, 148), IsReading = false };
        scope.Dot.SetActive(false);
        ball = Thing("ball", 40);
        stick = Thing("target", 110);
        hand = Thing("finger", 130);
    }

    protected override void Show(float at)
    {
        var (drag, come, gone) = (Part(at, 0.5f, 1.4f), Part(at, 1.4f, 2.5f), Part(at, 2.5f, 3.4f));
        var place = new Vector2(-60, -30);
        target.At = place;
        scope.At = Vector2.Lerp(new Vector2(90, 60), place, drag);
        scope.Aim(drag > 0, force: 100 * drag);
        stick.At = new Vector2(260, -70) + new Vector2(-40, -24) * drag;
        hand.At = stick.At + new Vector2(34, -46) + (isSwipe ? new Vector2(-60, 90) * gone : new Vector2(30, 34) * Part(at, 2.5f, 2.7f));
        ball.SetActive(at > 1.4f && !onlyOverlap);
        ball.At = gone > 0 ? place + new Vector2(-330, 190) * gone : Vector2.Lerp(new Vector2(-60, 150), place, come);
        ball.Scale = gone > 0 ? 1 - 0.5f * gone : 0.3f + 0.7f * come;
        Say(drag < 1 ? "HOLD, AND COVER THE RED BALL" : onlyOverlap ? "KEEP HOLDING: FULL POWER!" : come < 0.97f ? "WAIT ..." : isSwipe ? "SWIPE!" : "LET GO!");
    }
}
