/*
 * Shows a grid of titled pads, each with one thing that moves. Build sets up the frame, the canvas
 * and the grid, then calls Pad with a title and a function that fills a widget. Pad makes the
 * panel and title once, while its inner Begin makes the content and, for most pads, replaces it
 * every four seconds. The grid must exist before the first call of Pad, since each panel takes it
 * as parent.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Scenes;

/// <summary>Everything that moves by itself or in answer to a button: each on its own pad. What ends begins again every few seconds.</summary>
public sealed class MovingWidgets : TestScene
{
    private Grid pads = null!;

    public override void Build()
    {
        ScreenController.Instance.InitUIFrame(UIController.UIFor.eOutSideGamePlay);
        UIFrame.Instance!.SetEnableVfxOnTouch(true);
        var canvas = new Canvas("moving widgets");
        new Room(canvas, Role.Violet);
        new Label(canvas, "Touch anywhere", Style.Heading, Colour.White) { Place = Place.Top(26), Outline = 6, Drop = 5 };
        pads = new Grid(canvas, 4) { Place = Place.Centre(0, -30), Cell = new(430, 286), Gap = new(24, 24) };

        Pad("Countdown", pad =>
        {
            // One reading of the time serves both labels, so they count from the same moment:
            // 3,725 seconds is 1:02:05 and 95 is 1:35.
            var now = AppService.ServerTime.ToUnixTimeSeconds();
            new Label(pad, "", Style.Heading) { Place = Place.Centre(0, 30) }.Add<CountdownTimerSmall>().UpdateTimer(now, now + 3725, true);
            new Label(pad, "", Style.Heading, Colour.Loss) { Place = Place.Centre(0, -30) }.Add<CountdownTimerSmall>().UpdateTimer(now, now + 95, true);
        });
        Pad("Clock", pad => new ClockMark(pad, 130) { Place = Place.Centre() });
        Pad("Blinking", pad => new Label(pad, "WAITING", Style.Heading) { Place = Place.Centre(), Outline = 6 }.Add<SelfBlink>());
        Pad("Turning", pad => new Spinner(pad) { Place = Place.Centre() });
        Pad("Shine", pad => new Shine(new Button(pad, "COLLECT", role: Role.Gain) { Place = Place.Centre() }));
        Pad("Curves", pad => new Icon(pad, "gift", 150) { Place = Place.Centre() }.Add<UIMagic>(magic =>
        {
            magic.playOnAwake = true;
            // The curve makes three full swings for t from 0 to 1. Adding 1 and halving brings the
            // sine into 0 to 1, the share of the way from -14 to 14: at t = 1/12 it is 1, which is
            // the far end.
            magic.rotationSettings = new() { curveZ = static t => (MathF.Sin(t * MathF.Tau * 3) + 1) / 2, remapRangeZ = new(-14, 14), repeatCount = 2 };
            // Up is 0 at both ends and 1 in the middle, so the icon grows from 1 to 1.25 and
            // shrinks back without a jump. Z keeps the scale 1.
            magic.scalingSettings = new() { curveX = Up, curveY = Up, remapRangeX = new(1, 1.25f), remapRangeY = new(1, 1.25f), remapRangeZ = Vector2.One };
            static float Up(float t) => MathF.Sin(t * MathF.PI);
        }));
        Pad("Crossing", pad => new CrossedBats(pad) { Place = Place.Centre() }.Play());
        Pad("Stars to a counter", pad =>
        {
            var counter = new GainTile(pad, "star", "120") { Place = Place.TopRight(30, 84) };
            var flight = new Widget(pad) { Place = Place.Fill() }.Add<AnimateStars>();
            pad.After(0.3f, () => flight.AddStars(pad.ToCanvas(new(-150, -80)), counter, 20));
        });
        Pad("One after the other", pad =>
        {
            var counter = new GainTile(pad, "cup", "1,260") { Place = Place.TopRight(30, 84) };
            var flight = new Widget(pad) { Place = Place.Fill() }.Add<AnimateStars>();
            // Set while the pad is being filled, so it is in place when AddStars runs 0.3 later.
            flight.SetAnimateCoinPrefab(static parent => new Icon(parent, "cup", 64), 8, 0.4f, 0.6f, Eases.SineInOut, 20, isStack: true);
            pad.After(0.3f, () => flight.AddStars(pad.ToCanvas(new(-150, -80)), counter, 8, true));
        });
        Pad("Coins", pad =>
        {
            var purse = new CurrencyPlate(pad, "coin", 500) { Place = Place.TopRight(30, 84) };
            var start = new Icon(pad, "coin", 80) { Place = Place.BottomLeft(40, 40) };
            var burst = new Widget(pad) { Place = Place.Fill() }.Add<CoinShatterUI>();
            // Both calls wait equally long, so the coins fly while the counter runs from 500 to
            // 800.
            pad.After(0.3f, () => burst.Play(start, purse.Counter, 30));
            pad.After(0.3f, () => purse.RunTo(800));
        });
        Pad("Icons that fly", pad =>
        {
            var pieces = new Widget(pad) { Place = Place.Centre(0, -10, 10, 10) };
            for (var i = 0; i < 5; i++) new Icon(pieces, "academy", 80);
            pieces.Add<FlyAnimation>().Play(new Vector2(-170, 60), 0.5f);
        });
        Pad("Bent text", pad => new CurveText(pad, "WORLD CHAMPIONS", Style.Label) { Place = Place.Centre() });
    }

    /// <summary>
    /// Begin may call fill again and again, so fill must build everything under the widget it is
    /// given and not count on running once.
    /// </summary>
    private void Pad(string name, Action<Widget> fill)
    {
        var pad = new Panel(pads) { Name = name, Seam = false };
        new Label(pad, name, Style.Tag, Colour.Quiet) { Place = Place.Top(14) };
        Begin();

        void Begin()
        {
            var content = new Widget(pad) { Place = Place.Fill() };
            fill(content);
            // These pads keep their first content. They are known by title, so one renamed in
            // Build must be renamed here too, or it will be rebuilt every four seconds.
            if (name is "Countdown" or "Clock" or "Blinking" or "Turning" or "Shine") return;
            // The old content goes before Begin adds the new, or the two would lie over each
            // other. Begin has long returned when this runs, so the rounds do not pile up on the
            // stack.
            content.After(4, () =>
            {
                content.Destroy();
                Begin();
            });
        }
    }
}
