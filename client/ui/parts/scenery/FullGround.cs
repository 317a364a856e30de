using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The ground behind the menus: mown grass, boards and two tiers of people who take photographs.</summary>
public static class FullGround
{
    private const float TierHeight = 112, Boards = 26, Seat = 15, Shoulders = 11, FlashSeconds = 0.25f;
    private const int Photographers = 9;

    /// <summary>Where the grass ends. There is always as much of the stands as of a wide window, and the more grass the taller it is.</summary>
    private static float Rope(float height) => 640 + (height - 1080) * 0.4f;

    /// <summary>The stands come round to the viewer: they are higher at the sides.</summary>
    private static float Bow(float x, float width)
    {
        var aside = (x - width / 2) / 960;
        return 60 * aside * aside;
    }

    public static void Scenery(this Pen pen, SKRect box, Tone tone, float middle)
    {
        var (canvas, width, rope) = (pen.Canvas, box.Width, Rope(box.Height));
        Sky(pen, box, tone, middle, rope);
        Tier(pen, width, rope - TierHeight - 34, 2.1f, tone, 0.42f, 3);
        Tier(pen, width, rope - Boards, 1, tone, 0.6f, 11);
        Grass(pen, box, tone, middle, rope);
        // What stands at the side is a little darker: the eye goes to the light.
        var shadow = Pen.Mix(tone.Deep, pen.Ink, 0.5f);
        using var shade = new SKPaint
        {
            Shader = SKShader.CreateRadialGradient(new(width * middle, box.Height * 0.45f), width * 0.75f,
                [shadow.WithAlpha(0), shadow.WithAlpha(0), shadow.WithAlpha(130)], [0, 0.35f, 1], SKShaderTileMode.Clamp),
        };
        canvas.DrawRect(box, shade);
    }

    private static void Sky(Pen pen, SKRect box, Tone tone, float middle, float rope)
    {
        var far = Pen.Mix(tone.Light, SKColors.White, 0.35f);
        using (var paint = Pen.Down(new SKRect(0, 0, box.Width, rope), Pen.Mix(tone.Base, tone.Deep, 0.2f), tone.Base, far)) pen.Canvas.DrawRect(box, paint);
        pen.Rings(box.Width * middle, rope - 150, box.Width * 0.8f, 92, SKColors.White.WithAlpha(22));
    }

    /// <summary>Rows of people between a dark step below them and the edge of the roof above.</summary>
    private static void Tier(Pen pen, float width, float foot, float bow, Tone tone, float depth, int seed)
    {
        var (canvas, random) = (pen.Canvas, new Random(seed));
        var shell = Pen.Mix(tone.Base, tone.Deep, depth);
        Band(foot - TierHeight - 16, foot + 40, shell);
        Band(foot - TierHeight - 16, foot - TierHeight - 4, Pen.Mix(tone.Light, SKColors.White, 0.45f));
        // All shirts of a colour at once: there are two thousand.
        SKColor[] shirts = [Pen.Mix(shell, SKColors.White, 0.42f), Pen.Mix(shell, tone.Light, 0.7f), Pen.Mix(shell, pen.Theme[Role.Sun].Light, 0.55f),
            Pen.Mix(shell, pen.Theme[Role.Wood].Light, 0.4f), Pen.Mix(shell, tone.Deep, 0.4f)];
        var people = shirts.Select(static _ => new List<SKPoint>()).ToArray();
        for (var y = TierHeight - 12; y > 6; y -= Seat)
            for (var x = random.NextSingle() * Seat; x < width; x += Seat)
                if (random.Next(9) > 0) people[random.Next(people.Length)].Add(new(x, foot - y - Bow(x, width) * bow + random.NextSingle() * 3));
        foreach (var (colour, places) in shirts.Zip(people))
        {
            using var shirt = Pen.Line(colour, Shoulders);
            canvas.DrawPoints(SKPointMode.Points, [.. places], shirt);
        }

        void Band(float top, float bottom, SKColor colour)
        {
            using var path = Pen.Shape(path =>
            {
                path.MoveTo(0, top - Bow(0, width) * bow);
                for (var x = 0f; x <= width + 40; x += 40) path.LineTo(x, top - Bow(x, width) * bow);
                for (var x = width + 40; x >= -40; x -= 40) path.LineTo(x, bottom - Bow(x, width) * bow);
                path.Close();
            });
            using var paint = Pen.Fill(colour);
            canvas.DrawPath(path, paint);
        }
    }

    private static void Grass(Pen pen, SKRect box, Tone tone, float middle, float rope)
    {
        var (canvas, width) = (pen.Canvas, box.Width);
        // White is tinted afterwards, as a whole: green would turn brown.
        var grass = tone == pen.Theme[Role.Paper] ? tone with { Light = tone.Base, Base = Pen.Mix(tone.Base, tone.Deep, 0.4f) } : pen.Theme[Role.Grass];
        var (light, dark) = (Pen.Mix(grass.Base, grass.Light, 0.5f), Pen.Mix(grass.Base, grass.Deep, 0.15f));
        using var field = Pen.Shape(path =>
        {
            path.MoveTo(0, rope - Bow(0, width));
            for (var x = 0f; x <= width + 40; x += 40) path.LineTo(x, rope - Bow(x, width));
            path.LineTo(width + 40, box.Bottom);
            path.LineTo(0, box.Bottom);
            path.Close();
        });
        using (var boards = Pen.Line(Pen.Mix(tone.Deep, tone.Base, 0.3f), 2 * Boards)) canvas.DrawPath(field, boards);
        using (var edge = Pen.Line(SKColors.White.WithAlpha(210), 8)) canvas.DrawPath(field, edge);
        canvas.Save();
        canvas.ClipPath(field, SKClipOperation.Intersect, true);
        using (var paint = Pen.Fill(dark)) canvas.DrawRect(box, paint);
        // Mown towards the light, as far as the eye goes.
        using (var paint = Pen.Fill(light))
            for (var i = -29.5f; i < 30; i += 2)
            {
                var (far, near) = (150f, 620f);
                using var stripe = Pen.Shape(path => path.AddPoly([new(width * middle + i * far, rope - 130), new(width * middle + (i + 1) * far, rope - 130),
                    new(width * middle + (i + 1) * near, box.Bottom), new(width * middle + i * near, box.Bottom)]));
                canvas.DrawPath(stripe, paint);
            }
        canvas.Restore();
    }

    /// <summary>Somewhere in the crowd a light flashes, and another.</summary>
    public static void TakePhotographs(Brush brush, float width, float height)
    {
        const double each = 1.7;
        var rope = Rope(height);
        for (var i = 0; i < Photographers; i++)
        {
            var time = Time.RealNow / each + i / (double)Photographers;
            var (turn, age) = ((int)time, (float)((time - (int)time) * each));
            if (age > FlashSeconds) continue;
            var chance = (uint)(turn * 7919 + i * 104729) * 2654435761u;
            var x = (chance >> 8) % 1000 / 1000f * width;
            var isHigh = (chance & 1) == 0;
            var y = rope - 40 - (chance >> 18) % 80 - (isHigh ? TierHeight + 10 : 0) - Bow(x, width) * (isHigh ? 2.1f : 1);
            var light = SKColors.White.WithAlpha((byte)(230 * (1 - age / FlashSeconds)));
            brush.Shape([new(x - 5, y), new(x, y - 30), new(x + 5, y), new(x, y + 30)], light);
            brush.Shape([new(x - 30, y), new(x, y - 5), new(x + 30, y), new(x, y + 5)], light);
            brush.Circle(x, y, 9, light);
        }
    }
}
