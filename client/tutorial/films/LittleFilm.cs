using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A few seconds on a piece of grass that say more than a page. It runs in real time, again and again.</summary>
public abstract class LittleFilm : Widget
{
    private readonly Label caption;
    private float time;

    protected LittleFilm(SceneObject? parent, string name, float length) : base(parent, name)
    {
        Length = length;
        TakesInput = false;
        _ = new Panel(this, PanelKind.Float) { Place = Place.Fill(), Role = Role.Grass };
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

    /// <summary>Without the ball that belongs to its pin: here a ball of its own flies. It is held by the end of its handle, above the ball that it meets.</summary>
    protected Image Bat() => new(this, "Bat_2D_gear_bat_default") { Place = Place.Centre(0, 0, 150, 150).About(0.92f, 0.95f), At = Meets + new Vector2(-52, 138), Whole = true };

    /// <summary>From behind the batter to before him; half way the blade is at the ball.</summary>
    protected static void Swing(Image bat, float share) => bat.Turn = 15 + 100 * share;

    /// <summary>Where bat and ball meet.</summary>
    protected static readonly Vector2 Meets = new(-100, -24);

    private void Advance()
    {
        time += Time.RealDelta;
        if (time >= Length) (time, Loops) = (time % Length, Loops + 1);
        Show(time);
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
    private readonly Icon ball;
    private readonly Image bat;

    public RunsFilm(SceneObject? parent) : base(parent, "film of runs", 5)
    {
        _ = new Panel(this, PanelKind.Float) { Place = Place.Right(40, 14, 190, 16), Role = Role.Paper };
        bat = Bat();
        ball = Thing("ball", 56);
    }

    protected override void Show(float at)
    {
        var (isHigh, now) = (at >= 2.5f, at % 2.5f);
        var (come, go) = (Part(now, 0, 0.6f), Part(now, 0.6f, 1.7f));
        Swing(bat, Part(now, 0.4f, 0.8f));
        ball.At = Meets + (now < 0.6f ? new Vector2(220 * (1 - come), 0) : new Vector2(290 * go, isHigh ? 120 * MathF.Sin(go * MathF.PI) : 0));
        Say(go < 0.95f ? isHigh ? "THROUGH THE AIR ..." : "ALONG THE GROUND ..." : isHigh ? "6 RUNS" : "4 RUNS");
    }
}

/// <summary>How a batter is out: the stumps are hit, or the ball is caught.</summary>
public sealed class OutFilm : LittleFilm
{
    private readonly Icon ball, stumps, glove;
    private readonly Image bat;

    public OutFilm(SceneObject? parent) : base(parent, "film of wickets", 5)
    {
        stumps = Thing("stumps", 160);
        bat = Bat();
        glove = Thing("gloves", 140);
        ball = Thing("ball", 56);
    }

    protected override void Show(float at)
    {
        var (isCatch, now) = (at >= 2.5f, at % 2.5f);
        var way = Part(now, 0.2f, 1.3f);
        var isDone = way > 0.98f;
        stumps.SetActive(!isCatch);
        (stumps.At, stumps.Turn) = (new Vector2(-100, 16), isDone ? -28 * Part(now, 1.3f, 1.5f) : 0);
        foreach (var each in new Widget[] { glove, bat }) each.SetActive(isCatch);
        Swing(bat, Part(now, 0, 0.4f));
        glove.At = new Vector2(120, 14);
        ball.At = isCatch ? Vector2.Lerp(Meets, glove.At, way) + new Vector2(0, 88 * MathF.Sin(way * MathF.PI)) : new Vector2(150 - 230 * way, 10);
        Say(!isDone ? isCatch ? "CAUGHT IN THE AIR ..." : "PAST THE BAT ..." : "OUT!");
    }
}

/// <summary>How a match is won: each side bats once, and more runs win.</summary>
public sealed class WinFilm : LittleFilm
{
    private readonly Label ours, theirs;
    private readonly Icon cup;

    public WinFilm(SceneObject? parent) : base(parent, "film of the match", 5)
    {
        ours = new Label(this, "", Style.Hero, Colour.White) { Place = Place.Centre(-100, 30), Outline = 6 };
        theirs = new Label(this, "", Style.Hero, Colour.White) { Place = Place.Centre(100, 30), Outline = 6 };
        cup = Thing("trophy", 76);
    }

    protected override void Show(float at)
    {
        var (first, second) = (Part(at, 0.2f, 1.7f), Part(at, 2, 3.5f));
        (ours.Text, theirs.Text) = ($"{24 * first:0}", $"{19 * second:0}");
        theirs.Opacity = at < 1.9f ? 0.35f : 1;
        cup.SetActive(at > 3.7f);
        (cup.At, cup.Scale) = (new Vector2(-100, 110), 0.6f + 0.4f * Part(at, 3.7f, 4));
        Say(at < 1.9f ? "YOU BAT, THEY BOWL" : at < 3.7f ? "THEN THEY BAT" : "MORE RUNS WIN!");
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
