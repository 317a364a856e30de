/*
 * Draws a looping sketch of one skill, with its number and meaning as text. Init chooses the skill
 * and clears the value; SetIndex then has Read look up the table row for a level, fills the labels
 * and eases the drawn value towards the new goal. Draw works from the real clock and that eased
 * value and remembers nothing between frames. Init must come before SetIndex, or the sketch shows
 * the wrong kind. Meter stands apart: it is static and draws a bowler's meter from a brush and a
 * skill alone.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// The order counts: Read takes everything up to Timing for a batter's skill and looks the rest up
/// in the bowling table.
/// </summary>
public enum AttributeType { Power, Precision, Scope, Timing, Speed, Turn, Sight, PitchMarker }

/// <summary>Shows what a skill does on the field, by the numbers with which the match reckons: the farther the skill, the farther the ball.</summary>
public sealed class AttributeIconAnimation : Widget
{
    /// <summary>
    /// Round is the seconds of one loop of the sketch, Change the seconds in which a new value
    /// grows into place.
    /// </summary>
    private const float Round = 2.6f, BatterAt = Pitch.Stumps, Change = 0.3f;

    /// <summary>Metres from the bat straight to the rope, on most grounds.</summary>
    private const float Rope = 70;

    /// <summary>Where the bat stands, and how long a metre is, as shares of the picture's width.</summary>
    private const float Bat = 0.08f, Metre = 0.84f / 90;

    /// <summary>The number on top has this much room.</summary>
    private const float Reading = 130;

    private readonly Label reading, note, rope;
    private AttributeType kind;
    private BowlingClass bowls;
    /// <summary>
    /// The drawn value runs from before to goal, beginning at since. A goal of 0 means that there
    /// is nothing to draw.
    /// </summary>
    private float before, goal;
    private double since;
    private int skill;

    public AttributeIconAnimation(SceneObject parent) : base(parent, "preview")
    {
        reading = new Label(this, "", Style.Hero, Colour.White) { Place = Place.Top(18), Outline = 7, Drop = 5 };
        note = new Label(this, "", Style.Strong, Colour.White) { Place = Place.AlongBottom(76, 0, 16, 16), Outline = 5, Wrap = true };
        // Beside the rope: below it one reads what the number means.
        var at = new Vector2(Bat + Rope * Metre, 0.25f);
        // The anchor lies at 0.08 + 70 * 0.84 / 90, about 0.73 of the width, by the same formula
        // as the white dot in Draw, so both move together if the scale changes.
        rope = new Label(this, "ROPE", Style.Tag, Colour.White) { Place = new Place(at, at, new(0, 1), new(24, -12), default), Outline = 5 };
    }

    /// <summary>
    /// Sets skill to 0, which is no valid level, so that the next SetIndex is taken as new even if
    /// the level is the same as before. The goal of 0 makes that first value appear without easing.
    /// </summary>
    public void Init(AttributeType type, BowlingClass bowlingClass)
    {
        (kind, bowls, skill, goal) = (type, bowlingClass, 0, 0);
        rope.SetActive(type == AttributeType.Power);
    }

    /// <param name="value">A skill from 10 to 100.</param>
    public void SetIndex(int value)
    {
        if (value == skill) return;
        skill = value;
        // Must be read before goal and since change: a value that comes in the middle of a change
        // then goes on from what is seen, without a jump.
        var now = Shown;
        (goal, reading.Text, note.Text) = Read();
        (before, since) = (now > 0 ? now : goal, Time.RealNow);
    }

    /// <summary>One sees how it grows: only the first stands there at once.</summary>
    private float Shown => goal <= 0 ? 0 : float.Lerp(before, goal, MathF.Min(1, (float)(Time.RealNow - since) / Change));

    /// <summary>The number behind the skill, and how a player would say it.</summary>
    private (float Value, string Reading, string Note) Read()
    {
        if (kind <= AttributeType.Timing)
        {
            var row = AttributeLevelValueHolder.Batting(skill);
            // The default carries a value of 0, so Draw leaves the picture empty for a level
            // without a row.
            if (row == null) return default;
            return kind switch
            {
                AttributeType.Power => (FarOf(row.Power), FormattableString.Invariant($"{FarOf(row.Power):0.#}m"), "HOW FAR A CLEAN HIT CARRIES"),
                AttributeType.Precision => (row.ConeSize, FormattableString.Invariant($"{row.ConeSize:0.#}°"), "HOW FAR SHOTS MAY STRAY"),
                AttributeType.Scope => (row.BattingScopeMinPercentage, $"{row.BattingScopeMinPercentage:0}%", "POWER AT THE EDGE OF THE SCOPE"),
                _ => (row.FastZoneSize * row.PerfectZoneSizeReduced / 100,
                    FormattableString.Invariant($"{row.FastZoneSize * row.PerfectZoneSizeReduced / 100:0.0} m"), "OF THE BALL'S PATH IS PERFECT TIMING"),
            };
        }
        var bowling = AttributeLevelValueHolder.Bowling(skill);
        if (bowling == null) return default;
        // Fast bowlers and spinners have their own columns for speed and turn. The ring and the
        // landing spot use the same column for both.
        var isFast = bowls.IsFastBowlingClass();
        var speed = (int)BowlingAttribute.Shown(isFast ? bowling.FastMax : bowling.SpinnerMax);
        var turn = isFast ? bowling.FastSeamDominant : bowling.SpinnerSpinDominant;
        return kind switch
        {
            AttributeType.Speed =>
                (speed, $"{speed} KMPH", $"TOP SPEED. SLOWEST BALL: {(int)BowlingAttribute.Shown(isFast ? bowling.FastMin : bowling.SpinnerMin)} KMPH"),
            AttributeType.Turn => (turn, $"{turn:0}°", isFast ? "OFF THE SEAM" : "OFF THE PITCH"),
            AttributeType.PitchMarker => (bowling.PitchMarkerSize, $"{bowling.PitchMarkerSize * 100:0}%", "SIZE OF THE RING IT LANDS IN"),
            _ => (bowling.WhiteDotVisibility, $"{bowling.WhiteDotVisibility + BatterAt:0} m", "FROM THE BATTER WHEN THE LANDING SPOT SHOWS"),
        };
    }

    /// <summary>Where a drive comes down that was lifted with all his power and met in the middle.</summary>
    private static float FarOf(float power)
    {
        // Power scales both parts of the launch speed, so the distance grows with its square: half
        // the power carries a quarter as far. The result is the flight time, 2 * Y / 9.81, times
        // the forward speed X. The table needs at least one stroke with lift.
        var loft = Array.Find(Tables.Get<BattingShotDataHolder>("shots").Strokes, static each => each.Loft.Y > 0)!.Loft * (power / 100);
        return 2 * loft.X * loft.Y / 9.81f;
    }

    protected override void Draw(Brush brush)
    {
        var shown = Shown;
        if (shown <= 0) return;
        // Turn runs from 0 to 1 once in each Round. The remainder is taken as a double, before the
        // cast, so that the motion stays smooth however large the clock has grown.
        var (wide, high, turn) = (Width, Height, (float)(Time.RealNow % Round / Round));
        var theme = Theme.Current;
        switch (kind)
        {
            // Shown is in metres here, so 70 comes down on the rope's dot. The height is capped so
            // that the top of the arch stays 130 below the upper edge, clear of the number.
            case AttributeType.Power:
                // From the bat over the grass, as far as it flies.
                Arch(brush, wide * Bat, wide * (Bat + shown * Metre), high * 0.74f, MathF.Min(high * 0.52f, high * 0.74f - Reading), turn);
                brush.Rectangle(SKRect.Create(wide * 0.05f, high * 0.75f, wide * 0.9f, 10), theme[Role.Grass].Light);
                brush.Circle(wide * (Bat + Rope * Metre), high * 0.75f, 16, SKColors.White);
                break;
            case AttributeType.Precision:
                Cone(brush, new Vector2(wide / 2, high * 0.84f), high * 0.6f, shown, turn);
                break;
            case AttributeType.Scope:
                var radius = high * 0.27f;
                brush.Arc(wide / 2, high * 0.53f, radius, 16, 0, 360, SKColors.White);
                // The percentage becomes a share of the radius: 60 fills a disc six tenths as wide
                // as the ring. The ball circles at 0.9, near the edge where that power counts.
                brush.Circle(wide / 2, high * 0.53f, radius * shown / 100, theme[Role.Leaf].Light.WithAlpha(120));
                Ball(brush, wide / 2 + MathF.Cos(turn * MathF.Tau) * radius * 0.9f, high * 0.53f + MathF.Sin(turn * MathF.Tau) * radius * 0.9f, 24);
                break;
            case AttributeType.Timing:
                // The same windows as over the pitch: perfect in the middle, then good, then average, all else a miss.
                var bar = SKRect.Create(wide * 0.1f, high * 0.48f, wide * 0.8f, 54);
                brush.Rectangle(bar, theme[Role.Cherry].Base);
                if (AttributeLevelValueHolder.Batting(skill) is not { } row) break;
                // Good reaches halfway from perfect to average. With a zone of 5 m and 2 m of it
                // perfect, the bands are 5, 3.5 and 2 m wide. They share one centre, so the widest
                // has to be drawn first or it would hide the others.
                var other = (row.FastZoneSize - shown) / 2;
                Window(row.FastZoneSize, Role.Mango);
                Window(shown + other, Role.Sun);
                Window(shown, Role.Leaf);
                brush.Rectangle(SKRect.Create(bar.Left + bar.Width * turn - 5, bar.Top - 16, 10, bar.Height + 32), SKColors.White);
                break;
            // At 160 km/h a crossing takes one second, at 80 two. The share runs on to 1.2 and is
            // clamped at 1, so the ball waits at the end while its trail, up to 0.1 behind,
            // catches up.
            case AttributeType.Speed:
                // It crosses the picture in the time that it takes over the pitch, five times as slowly.
                var share = (float)(Time.RealNow * shown / 160 % 1.2);
                brush.Rectangle(SKRect.Create(wide * 0.05f, high * 0.62f, wide * 0.9f, 10), theme[Role.Grass].Light);
                // From the faintest to the solid ball, so that the leading one lies on top.
                for (var i = 5; i >= 0; i--) Ball(brush, wide * (0.05f + 0.9f * Math.Clamp(share - i * 0.02f, 0, 1)), high * 0.54f, 26, (byte)(255 - i * 42));
                break;
            case AttributeType.Turn:
                Bend(brush, wide, high, shown, turn);
                Meter(brush, new Vector2(wide * 0.18f, high * 0.62f), MathF.Min(wide * 0.13f, high * 0.3f), skill);
                break;
            case AttributeType.PitchMarker:
                brush.Rectangle(SKRect.Create(wide * 0.32f, high * 0.2f, wide * 0.36f, high * 0.62f), theme[Role.Mango].Light.WithAlpha(150));
                brush.Arc(wide / 2, high * 0.52f, high * 0.2f * shown, 12, turn * 360, 300, SKColors.White);
                // The spot changes twice a second. It comes from the count of half seconds, not
                // from chance, so all frames within one half second agree on it.
                Ball(brush, wide / 2 + MathF.Sin(MathF.Floor((float)(Time.RealNow / 0.5)) * 5) * high * 0.15f * shown,
                    high * 0.52f + MathF.Cos(MathF.Floor((float)(Time.RealNow / 0.5)) * 3) * high * 0.15f * shown, 16);
                break;
            case AttributeType.Sight:
                var left = wide * 0.1f;
                var pitched = wide * 0.8f;
                var ball = left + (wide * 0.82f) * turn;
                brush.Rectangle(SKRect.Create(left, high * 0.66f, wide * 0.82f, 10), theme[Role.Grass].Light);
                // The value is measured from the middle of the pitch, and the ball runs from
                // +BatterAt to -BatterAt. Were BatterAt 10 and the value 4, the spot would show
                // after 0.3 of the way, 14 m from the batter, as the label says.
                if (turn > (BatterAt - shown) / (2 * BatterAt)) brush.Circle(pitched, high * 0.66f, 26, SKColors.White);
                Ball(brush, ball, high * 0.5f, 22);
                break;
        }

        void Window(float metres, Role role)
        {
            // The whole bar stands for 14 metres, so a window of 2 m takes a seventh of it.
            const float all = 14;
            var (width, bar) = (wide * 0.8f * metres / all, high * 0.48f);
            brush.Rectangle(SKRect.Create((wide - width) / 2, bar, width, 54), theme[role].Base);
        }
    }

    /// <summary>The meter of a bowler who turns it so far: the more he has learnt, the more fields his needle may stop on.</summary>
    /// <param name="isOnOwn">The needle points to the ball that is his alone.</param>
    internal static void Meter(Brush brush, Vector2 foot, float radius, int skill, bool isOnOwn = false)
    {
        const float step = 14, gap = 1.5f;
        var (theme, table) = (Theme.Current, Tables.Get<BowlingControlMeterDataHolder>("bowling-meter"));
        // One level for ten points of skill, rounded and kept within the table: 47 gives the fifth
        // level, and anything below 5 still the first.
        var level = table.Levels[Math.Clamp((int)MathF.Round(skill / 10f), 1, table.Levels.Length) - 1];
        // Angles count from the right and -90 points up, so half the fields lie on either side of
        // the top: ten fields run from -160 to -20.
        var start = -90 - step * table.Segments / 2;
        for (var i = 0; i < table.Segments; i++)
        {
            // The order decides: the outermost fields he may reach stay Cherry even if one of them
            // is also his variation.
            var role = i < level.First || i > level.Last ? Role.Ink
                : i == level.First || i == level.Last ? Role.Cherry
                : i == level.Variation ? Role.Violet
                : Role.Leaf;
            brush.Arc(foot.X, foot.Y, radius, radius * 0.3f, start + i * step + gap, step - 2 * gap, theme[role].Light, flat: true);
        }
        // The needle swings across all fields from First to the far edge of Last, hence the + 1,
        // once in three seconds. The remainder of 60 holds twenty whole swings, so it doesn't jump
        // when it wraps.
        var needle = float.DegreesToRadians(start + step * (isOnOwn ? level.Variation + 0.5f
            : float.Lerp(level.First, level.Last + 1, 0.5f + 0.5f * MathF.Sin((float)(Time.RealNow % 60) * MathF.Tau / 3))));
        brush.Line([foot, foot + new Vector2(MathF.Cos(needle), MathF.Sin(needle)) * radius], 8, isOnOwn ? theme[Role.Ink].Deep : SKColors.White, round: true);
    }

    private static void Ball(Brush brush, float x, float y, float radius, byte opacity = 255)
    {
        brush.Circle(x, y, radius, Theme.Current[Role.Cherry].Base.WithAlpha(opacity));
        brush.Line([new Vector2(x - radius * 0.5f, y + radius * 0.7f), new Vector2(x + radius * 0.5f, y - radius * 0.7f)],
            3, SKColors.White.WithAlpha(opacity));
    }

    private static void Arch(Brush brush, float from, float to, float ground, float height, float share)
    {
        for (var i = 0; i <= 26; i++) brush.Circle(At(i / 26f).X, At(i / 26f).Y, 4, SKColors.White.WithAlpha(190));
        // The ball lands after about three quarters of the loop and lies there until the next one.
        var now = At(Math.Min(1, share * 1.3f));
        Ball(brush, now.X, now.Y, 20);

        Vector2 At(float t) => new(from + (to - from) * t, ground - 4 * height * t * (1 - t));
    }

    private static void Cone(Brush brush, Vector2 from, float length, float degrees, float share)
    {
        // Three times as wide as on the field, so that one sees it.
        var half = float.DegreesToRadians(degrees * 1.5f);
        var (sin, cos) = MathF.SinCos(half);
        brush.Shape([from, from + new Vector2(-sin, -cos) * length, from + new Vector2(0, -length), from + new Vector2(sin, -cos) * length],
            Theme.Current[Role.Sun].Light.WithAlpha(120));
        // The count of finished loops picks the direction, so it holds for one flight and changes
        // just as the ball starts again. The sine keeps it within the cone.
        var way = MathF.Sin(MathF.Floor((float)(Time.RealNow / Round)) * 7) * half;
        Ball(brush, from.X + MathF.Sin(way) * length * share, from.Y - MathF.Cos(way) * length * share, 18);
    }

    private static void Bend(Brush brush, float wide, float high, float degrees, float share)
    {
        Vector2 start = new(wide * 0.5f, high * 0.2f), pitched = new(wide * 0.5f, high * 0.55f);
        // The angle is drawn 2.2 times as large: 10° looks like 22° and moves the ball sideways by
        // 0.11 of the height. The tangent needs a drawn angle below 90°, so the turn must stay
        // under 40°.
        var after = pitched + new Vector2(MathF.Tan(float.DegreesToRadians(degrees * 2.2f)), 1) * high * 0.28f;
        brush.Rectangle(SKRect.Create(wide * 0.36f, high * 0.18f, wide * 0.28f, high * 0.68f), Theme.Current[Role.Mango].Light.WithAlpha(150));
        brush.Dashes([start, pitched, after], 6, 16, 12, SKColors.White);
        // Both legs meet at 0.55, and their shares of the time roughly match their heights, so the
        // ball keeps its pace down the picture when it pitches.
        var at = share < 0.55f ? Vector2.Lerp(start, pitched, share / 0.55f) : Vector2.Lerp(pitched, after, (share - 0.55f) / 0.45f);
        Ball(brush, at.X, at.Y, 18);
    }
}
