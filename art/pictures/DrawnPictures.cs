/*
 * Registers the flat pictures with the album, together with the recipes that draw them. Add draws
 * nothing itself: its lambdas run later, when Album.Make reaches their number, and go through
 * Draw, which lends a Pen over a fresh canvas and returns the image. Medal, Badge, Heap,
 * BoosterPack and Offer paint in the measures of a 256 square; BoosterPack and Offer shrink and
 * shift the canvas, so that Medal and Heap serve them unchanged. Processes share the work by a
 * picture's number in the album, so the calls in Add have to come in the same order in each
 * process.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale.Pictures;

/// <summary>What needs no model: badges, classes, packs, boosts and emojis, put together from the pins of the interface.</summary>
internal static class DrawnPictures
{
    /// <summary>
    /// The helpers below hold literal numbers for this square, with 128 as its middle. Another
    /// value here would change the canvas but not what is painted on it.
    /// </summary>
    private const int Size = 256;

    public static void Add(Album album, LegendEntry[] legends)
    {
        // The loop variable of a foreach is new in each round, so every lambda keeps its own name
        // until it runs. The text is centred on 190, half of the 380 that this canvas is wide.
        foreach (var name in new[] { "CLASSIC", "SUPER", "ACE", "LEGEND", "FREE", "ACADEMY" })
            album.Add($"kits/kit_{name}_Name",
                () => Draw(pen => pen.Text(name, 190, 54, Style.Hero, pen.Theme[Role.Paper].Base, Align.Centre, 360, outline: pen.Ink, stroke: 14), 380, 110));

        // File name, sign and colour. The first becomes the file's name letter by letter, and the
        // game looks a picture up by it, so a change of spelling here makes a different picture.
        // Signs of a single character, "6" and "4", are written as text by Medal; the others here
        // are pins.
        foreach (var (name, pin, role) in new[]
        {
            ("class_power_hitter", "muscle", Role.Cherry), ("class_timing_master", "clock", Role.Sky),
            ("class_placement_master", "target", Role.Leaf), ("class_fast_pacer", "speed", Role.Mango),
            ("class_swing_specialist", "swap", Role.Mint), ("class_quick_spinner", "spin", Role.Violet), ("class_mystery_turner", "fog", Role.Ink),
            ("ExtraPower", "muscle", Role.Cherry), ("ExtraTiming", "clock", Role.Sky), ("ExtraScopePower", "sight", Role.Mint),
            ("LowScopePower", "sight", Role.Slate), ("Misfielding", "hands", Role.Mango),
            ("CatchDrop", "gloves", Role.Mango), ("LateRedDot", "target", Role.Slate), ("ExtraSpin", "spin", Role.Violet),
            ("ExtraSpeed", "speed", Role.Mango), ("ExtraSkid", "bolt", Role.Sky),
            ("academy_throw", "run", Role.Sky), ("academy_catch_chance", "gloves", Role.Leaf), ("academy_run_speed", "shoe", Role.Mango),
            ("academy_misfield", "hands", Role.Mint),
            ("academy_direct_hit_infield", "target", Role.Cherry), ("academy_direct_hit_boundary", "target", Role.Violet),
            ("academy_animation_id", "play", Role.Sky),
            ("academy_outdoor_custom_field_slots", "map", Role.Leaf), ("academy_indoor_custom_field_slots", "map", Role.Violet),
            ("mission_wicket", "noball", Role.Cherry), ("mission_squad", "squad", Role.Sky), ("mission_special", "star", Role.Violet),
            ("mission_six", "6", Role.Cherry), ("mission_four", "4", Role.Mango),
            ("mission_run", "run", Role.Leaf), ("mission_match", "trophy", Role.Sky), ("mission_emoji", "chat", Role.Sun),
            ("mission_dot", "ball", Role.Slate), ("mission_bat", "bat", Role.Leaf),
            ("mission_academy", "academy", Role.Sky), ("mission_ability", "bolt", Role.Violet), ("mission_magic", "fire", Role.Violet),
            ("mission_tidy", "target", Role.Mint), ("mission_league", "podium", Role.Mango),
            ("mission_effects", "muscle", Role.Mango), ("mission_rope", "rocket", Role.Cherry), ("mission_road", "map", Role.Leaf),
            ("Consumable_Batting_PowerPlay", "powerplay", Role.Cherry), ("Consumable_Batting_BonusScoreZone", "bonus", Role.Leaf),
            ("Consumable_Bowling_NoBall", "noball", Role.Mango), ("Consumabel_Bowling_Fog", "fog", Role.Slate),
        }) album.Add($"signs/{name}", () => Draw(pen => Medal(pen, pin, role)));

        for (var size = 1; size <= 4; size++)
        {
            // A for loop has one variable for all its rounds, and it stands at 5 when the lambdas
            // run; the copy keeps each pack's own number. Pack 1 asks for size 2, pack 4 for size
            // 5, which is the range BoosterPack is laid out for.
            var count = size + 1;
            album.Add($"signs/booster_pack_{size}", () => Draw(pen => BoosterPack(pen, count)));
        }

        // Each ability under its own name, on the colour of its legend's trade.
        foreach (var legend in legends)
            album.Add($"abilities/{legend.Ability}",
                () => Draw(pen => Medal(pen, legend.Ability.ToString(), legend.Role == "batter" ? Role.Sky : Role.Cherry)));

        // File name, cloth, trim and sign. Each row makes two pictures, one for the player's own
        // side and one for the opponent.
        foreach (var (name, cloth, trim, pin) in new[]
        {
            ("Trainee_1", Role.Leaf, Role.Paper, "bat"), ("Trainee_2", Role.Leaf, Role.Sun, "bat"), ("Trainee_3", Role.Mint, Role.Sun, "bat"),
            ("Rookie_1", Role.Sky, Role.Paper, "ball"), ("Rookie_2", Role.Sky, Role.Sun, "ball"),
            ("Rookie_3", Role.Mint, Role.Sky, "ball"), ("Semi_Pro", Role.Mango, Role.Paper, "star"), ("Pro", Role.Cherry, Role.Sun, "star"),
            ("Expert", Role.Violet, Role.Sun, "bolt"), ("Master", Role.Ink, Role.Sun, "crown"),
            ("Legend", Role.Sun, Role.Cherry, "crown"), ("Crown", Role.Violet, Role.Sun, "crown"), ("Coach", Role.Ink, Role.Paper, "whistle"),
            ("Stumps", Role.Leaf, Role.Sun, "stumps"), ("Rocket", Role.Sky, Role.Mango, "rocket"),
            ("RedBall", Role.Paper, Role.Cherry, "ball"), ("BlueBat", Role.Paper, Role.Sky, "bat"), ("Owl", Role.Violet, Role.Paper, "owl"),
            ("Lion", Role.Mango, Role.Cherry, "lion"),
            ("Tour_1", Role.Leaf, Role.Sun, "tour1"), ("Tour_2", Role.Mango, Role.Paper, "tour2"), ("Tour_3", Role.Sky, Role.Sun, "tour3"),
            ("Tour_4", Role.Violet, Role.Paper, "tour4"), ("Tour_5", Role.Mint, Role.Sun, "tour5"),
            ("Tour_6", Role.Cherry, Role.Sun, "tour6"), ("Tour_7", Role.Ink, Role.Sun, "trophy"),
        })
        {
            // The opponent's colours follow from the same row. Paper cloth stays and its trim
            // turns Cherry: BlueBat goes from Paper and Sky to Paper and Cherry. Other cloth turns
            // Cherry, and a Cherry trim then becomes Sun so that it does not vanish on it: Lion
            // goes from Mango and Cherry to Cherry and Sun.
            album.Add($"badges/Badge_2D_{name}", () => Draw(pen => Badge(pen, cloth, trim, pin)));
            // On the other side of a match everybody wears red.
            album.Add($"badges/Badge_2D_{name}_Opponent", () => Draw(pen =>
                Badge(pen, cloth == Role.Paper ? cloth : Role.Cherry, cloth == Role.Paper ? Role.Cherry : trim == Role.Cherry ? Role.Sun : trim, pin)));
        }

        for (var size = 1; size <= 4; size++)
        {
            // Copied for the lambdas, which run after the loop has ended. Sizes 1 to 4 give heaps
            // of 3, 6, 10 and 15.
            var count = size;
            album.Add($"shop/Coins_Pack_{size}", () => Draw(pen => Heap(pen, "coin", count)));
            album.Add($"shop/Gems_Pack_{size}", () => Draw(pen => Heap(pen, "gem", count)));
        }
        // The numbers are steps of heap size, not counts, and Offer adds one to them: coins 1 and
        // gems 0 show six coins and three gems.
        album.Add("shop/Offer_Starter", () => Draw(static pen => Offer(pen, coins: 1, gems: 0)));
        album.Add("shop/Offer_Captain", () => Draw(static pen => Offer(pen, coins: 2, gems: 1)));
        // The ball is painted second and so covers the bat where the two meet. Both names have the
        // form under which GearPictures registers its pictures.
        album.Add("gear/gear_set_ice", () => Draw(static pen =>
        {
            pen.Figure("Bat_2D_gear_bat_ice", 132, 250, 246);
            pen.Figure("Ball_2D_gear_ball_ice", 176, 252, 128);
        }));

        // With finer at 2 the image is 512 pixels wide and high, while Face and Shout still paint
        // in measures of 256.
        foreach (var (name, mood) in Emojis.Moods) album.Add($"emojis/Emoji_Smiley_{name}", () => Draw(pen => Emojis.Face(pen, mood), finer: 2));
        foreach (var (name, words, role) in new[] { ("WellPlayed", "WELL\nPLAYED", Role.Leaf),
            ("TooEasy", "TOO\nEASY!", Role.Sun), ("Oops", "OOPS!", Role.Cherry) })
            album.Add($"emojis/Emoji_Text_{name}", () => Draw(pen => Emojis.Shout(pen, words, role), finer: 2));
    }

    /// <param name="finer">So many pixels for each of its measures: emojis also fill half a window.</param>
    private static SKImage Draw(Action<Pen> draw, int width = Size, int height = Size, int finer = 1)
    {
        // Only the surface grows with finer. The scale set next lets the recipe keep its own
        // measures, so it has to come before the drawing.
        using var surface = SKSurface.Create(new SKImageInfo(width * finer, height * finer, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Scale(finer);
        draw(new Pen(surface.Canvas));
        // The snapshot outlives the surface, which is disposed here. Whoever called the recipe
        // owns the image; Album.Make disposes it after encoding.
        return surface.Snapshot();
    }

    /// <summary>A thick round token with a sign on it.</summary>
    private static void Medal(Pen pen, string sign, Role role)
    {
        // The token is built from the back to the front, and its thickness comes from shifting the
        // discs: ink reaches down to 254, the deep tone to 245 and the face to 233. That leaves 12
        // of deep tone as the edge and 9 of ink beneath it. In another order the larger discs
        // would hide the face.
        var tone = pen.Theme[role];
        Disc(128, 138, 116, pen.Ink);
        Disc(128, 136, 109, tone.Deep);
        // The rectangle is the bounding box of the face, 128 - 109 = 19 and 124 - 109 = 15, so the
        // shading runs over exactly the disc.
        using (var face = Pen.Down(SKRect.Create(19, 15, 218, 218), tone.Light, tone.Base)) pen.Canvas.DrawCircle(128, 124, 109, face);
        using (var rim = Pen.Line(SKColors.White.WithAlpha(150), 5)) pen.Canvas.DrawCircle(128, 124, 96, rim);
        // Text and pins take different ways: a single character or "down" is written as a glyph,
        // and any other sign is taken as the name of a pin.
        if (sign.Length == 1 || sign == "down") pen.Glyph(sign, 128, 124, 118, pen.Theme[Role.Paper].Light);
        else pen.Pin(sign, 128, 124, 132, true);

        void Disc(float x, float y, float radius, SKColor colour)
        {
            using var paint = Pen.Fill(colour);
            pen.Canvas.DrawCircle(x, y, radius, paint);
        }
    }

    private static void Badge(Pen pen, Role cloth, Role trim, string sign)
    {
        Drawings.Shield(pen, 128, 128, 240, pen.Theme[cloth], pen.Theme[trim]);
        // The ball is set smaller than the other signs, 96 against 122. The sign sits 8 above the
        // middle of the shield.
        pen.Pin(sign, 128, 120, sign == "ball" ? 96 : 122, true);
    }

    private static void Heap(Pen pen, string what, int size)
    {
        // Size runs from 1 to 4 and picks both the places and the width of a pin; anything else
        // falls outside the arrays and throws. Pins shrink as the heap grows, from 116 for three
        // to 66 for fifteen. Places are listed from the bottom row up, so that upper things cover
        // lower ones.
        foreach (var (x, y) in Heaps[size - 1]) pen.Pin(what, x, y, new[] { 116, 92, 80, 66 }[size - 1], true);
    }

    /// <summary>Larger packs are higher heaps, with one of each kind in every one.</summary>
    private static void BoosterPack(Pen pen, int size)
    {
        // Size is 2 to 5 here: 2 takes the heap of three, 3 has five places of its own, 4 takes
        // the heap of six and 5 the heap of ten.
        var places = size == 2 ? Heaps[0] : size == 3 ? [(60, 176), (196, 176), (128, 186), (92, 96), (164, 96)] : Heaps[size - 3];
        var scale = size switch { 2 => 0.56f, 3 => 0.46f, 4 => 0.42f, _ => 0.34f };
        (string Sign, Role Role)[] kinds = [("powerplay", Role.Cherry), ("bonus", Role.Leaf), ("noball", Role.Mango), ("fog", Role.Slate)];
        for (var i = 0; i < places.Length; i++)
        {
            // Read from the last step to the first: the middle of the medal goes to the origin,
            // shrinks there, and moves to its place. Without the shift by 128 it would shrink
            // towards its corner and land off its place. Restore undoes this, or the next medal
            // would be moved on top of it.
            pen.Canvas.Save();
            pen.Canvas.Translate(places[i].X, places[i].Y);
            pen.Canvas.Scale(scale);
            pen.Canvas.Translate(-128, -128);
            // Counted from the end, so that the last place, which is painted on top, gets
            // powerplay. Three places get noball, bonus and powerplay, in this order.
            var (sign, role) = kinds[(places.Length - 1 - i) % kinds.Length];
            Medal(pen, sign, role);
            pen.Canvas.Restore();
        }
    }

    /// <summary>Where things lie on each other: three, six, ten, fifteen.</summary>
    private static readonly (float X, float Y)[][] Heaps =
    [
        [(86, 150), (170, 150), (128, 104)], [(64, 172), (128, 180), (192, 172), (96, 118), (160, 118), (128, 68)],
        [(46, 190), (100, 198), (156, 198), (210, 190), (74, 146), (128, 152), (182, 146), (100, 98), (156, 98), (128, 54)],
        [(40, 196), (84, 202), (128, 206), (172, 202), (216, 196), (62, 162), (106, 166), (150, 166), (194, 162), (84, 126), (128, 130),
            (172, 126), (106, 90), (150, 90), (128, 52)],
    ];

    /// <summary>Nothing but what is in it: coins and gems.</summary>
    private static void Offer(Pen pen, int coins, int gems)
    {
        // Gems come first because the coins lie in front and may cover them.
        Pile("gem", gems, 172, 96, 0.62f);
        Pile("coin", coins, 104, 158, 0.78f);

        void Pile(string what, int size, float x, float y, float scale)
        {
            // The same shift, shrink and move as in BoosterPack, now around a whole heap. Heap
            // takes sizes from 1, so 0 here still shows the smallest heap, and 3 is the highest
            // that fits.
            pen.Canvas.Save();
            pen.Canvas.Translate(x, y);
            pen.Canvas.Scale(scale);
            pen.Canvas.Translate(-128, -128);
            Heap(pen, what, size + 1);
            pen.Canvas.Restore();
        }
    }
}
