/*
 * Lays out two scenes of interface widgets with made-up values: one for what lies over a match,
 * one for cards and posters. MatchParts.Build puts its widgets on one canvas and ties some
 * together, so that the first joystick drives both the minimap and the scope, while repeating
 * tweens move the clock, the needle and the sling. Moments.Build only places its widgets and
 * starts the cheer.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale.Scenes;

/// <summary>Everything that lies over a match, alive, on a plain field.</summary>
public sealed class MatchParts : TestScene
{
    /// <summary>Without it they lie over whatever world there is.</summary>
    public bool OnGrass { get; init; } = true;

    /// <summary>
    /// Set only by Build; read sooner, it is null in spite of its type. The same holds for Scope.
    /// </summary>
    public Joystick Stick { get; private set; } = null!;
    public Scope Scope { get; private set; } = null!;

    public override void Build()
    {
        var canvas = new Canvas("match parts");
        if (OnGrass) new Grass(canvas) { Place = Place.Fill() };
        new KeyButton(canvas, "exit") { Place = Place.TopLeft(48, 26) };
        new KeyButton(canvas, "chat") { Place = Place.TopRight(48, 26) };
        var board = new ScoreBoard(canvas) { Target = "Target : 52", Need = "NEED 18 RUNS\nIN 10 BALLS" };
        (board.Own.Team, board.Own.Trophies, board.Own.Gear) = ("COVER KINGS", "1,245", "bat");
        (board.Opponent.Team, board.Opponent.Trophies, board.Opponent.Gear) = ("WONDERFUL MAVERICKS", "1,198", "ball");
        (board.Score.Score, board.Score.Overs) = ("34/1", "OVERS - 1.2(2)");
        board.ShowExtras(1, weBowl: false);

        var batters = new BattersPanel(canvas, fromLeft: true, isOwn: true);
        batters.ShowBatter(0, "ARJUN", "23", "9");
        batters.ShowBatter(1, "MAYA", "8", "4");
        batters.Slide(true);
        var bowler = new BowlerPanel(canvas, fromLeft: false, isOwn: false);
        bowler.ShowBowler("MARCUS", "1-14", "0.2");
        bowler.CheckReqDeliveries("4", "W", "WD");
        bowler.Slide(true);

        var map = new MinimapView(canvas) { Place = Place.TopRight(54, 318), WeBat = true, Aim = 38 };
        map.Fielders.AddRange([new(-0.62f, 0.1f), new(0.66f, 0.3f), new(-0.35f, 0.78f), new(0.38f, 0.82f), new(0.12f, -0.62f)]);
        Scope = new Scope(canvas) { Place = Place.Centre(126, -20) };
        Scope.Aim(true, force: 92);
        Scope.Dot.At = new Vector2(10, 8);
        Stick = new Joystick(canvas) { Place = Place.BottomLeft(72, 72) };
        // X goes first, so the angle is measured from the Y axis: (0, 1) gives 0, (1, 0) gives 90
        // and (-1, 0) gives -90. The first move replaces the 38 set above.
        Stick.Moved += value => map.Aim = float.RadiansToDegrees(MathF.Atan2(value.X, value.Y));
        // The length of the stick's value becomes a percentage: (0.3, 0.4) has length 0.5 and
        // gives a force of 50.
        Stick.Moved += value => Scope.Aim(true, force: value.Length() * 100);
        new Joystick(canvas, "target") { Place = Place.BottomRight(72, 72) };
        new RoundKey(canvas, "left", radius: 56) { Place = Place.BottomLeft(396, 68) };
        new RoundKey(canvas, "right", radius: 56) { Place = Place.BottomLeft(532, 68) };
        var loft = new RoundKey(canvas, "loft", "LOFT", radius: 66) { Place = Place.BottomRight(394, 68), IsLit = true };
        // The key starts lit, so the first click puts it out and the second lights it again.
        loft.Clicked += () => loft.IsLit = !loft.IsLit;
        new AbilityKey(canvas, "fire") { Place = Place.TopLeft(48, 368), Charge = 0.7f };
        new VariationBallImpactPanel(canvas, "spin") { Place = Place.TopLeft(48, 540), Full = 2 };
        var clock = new Countdown(canvas) { Place = Place.Top(260) };
        // As t goes from 0 to 1 the time left falls from 9 to 0, being 6 after a third of the way;
        // the second argument stays at the full 9.
        clock.Tween(9, t => clock.Set(9 - 9 * t, 9)).Repeat();

        var meter = new NeedleMeter(canvas) { Place = Place.Bottom(210), Pin = "spin" };
        meter.ShowFields(NeedleField.Outside, NeedleField.NoBall, NeedleField.Safe, NeedleField.Safe, NeedleField.Safe, NeedleField.Variation,
            NeedleField.Safe, NeedleField.NoBall, NeedleField.Outside);
        // The needle swings back the way it came instead of jumping from 1 to -1.
        meter.Tween(-1, 1, 1.2f, value => meter.Needle = value).Repeat(0, backAndForth: true);
        var sling = new BowlingBallControl(canvas) { Place = Place.Bottom(274), Pull = 0.7f, Lean = 6 };
        sling.Read("132", "12°");
        // Despite its name, share runs from 0 to 20 here, not from 0 to 1.
        sling.Tween(0, 20, 12, share => sling.Strain = share).Repeat();
        var flight = new FlightLine(canvas);
        flight.ToPitch.AddRange([new(600, 600), new(640, 680), new(690, 720)]);
        // The corners follow the outline in order, down one side to the tip at (708, 830) and up
        // the other; out of order, the edges would cross. The first and last lie 4 to either side
        // of x 690, where ToPitch ends.
        flight.Arrow.AddRange([new(686, 728), new(690, 780), new(676, 778), new(708, 830), new(716, 778), new(702, 780), new(694, 728)]);
    }

    private sealed class Grass(SceneObject parent) : PaintedWidget(parent)
    {
        protected override void Paint(Pen pen, SKRect box)
        {
            // The bound is a fraction, so a part of a stripe still gets a whole one: a height of
            // 1,000 gives 12.5 and therefore 13 stripes. Each is 81 high on a step of 80, and the
            // overlap of 1 leaves no gap between neighbours.
            for (var i = 0; i < box.Height / 80; i++)
                pen.Plate(new SKRect(0, i * 80, box.Width, i * 80 + 81), 0, i % 2 == 0 ? pen.Theme[Role.Grass].Base : pen.Theme[Role.Grass].Light);
        }
    }
}

/// <summary>Cards, posters and the big moments.</summary>
public sealed class Moments : TestScene
{
    public override void Build()
    {
        var canvas = new Canvas("moments");
        new VersusRoom(canvas, 0.62f);
        new Confetti(canvas);
        new Cheer(canvas, "YOU WIN!") { Place = Place.Top(50, x: -355) }.Jump();
        // The cards set no Place of their own, because the row they are given as parent arranges
        // them.
        var cards = new Row(canvas) { Place = Place.BottomLeft(48, 60), Gap = 24 };
        new LegendCard(cards, "FINN") { Portrait = "legend_DezAD", Level = 3, Cards = 4, Needed = 10, Bats = false };
        new LegendCard(cards, "MAYA") { Rarity = Role.Rare, Level = 6, Cards = 12, Needed = 30, Flag = "NEW" };
        // This is the card whose count has reached what it needs, 50 of 50; the others with a
        // count fall short.
        new LegendCard(cards, "MARCUS") { Portrait = "legend_Trishot", Rarity = Role.Epic, Level = 12, Cards = 50, Needed = 50, Bats = false };
        new LegendCard(cards, "ARJUN") { Portrait = "legend_Revav", Rarity = Role.Epic, Level = 9, Cards = 21, Needed = 40, IsChosen = true };
        new LegendCard(cards, "OSCAR") { Portrait = "legend_Slingshot", Locked = "TROPHY ROAD" };
        new Poster(canvas, "tour2", Role.Mango) { Place = Place.TopRight(48, 60, 290, 470) };
        new Poster(canvas, "tour3", Role.Sky) { Place = Place.TopRight(360, 60, 290, 470), IsLocked = true };
    }
}
