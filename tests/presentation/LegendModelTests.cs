/*
 * Checks the legends' models and shirts as data, straight from the assets and tables. The tests
 * compare near and far models, measure the contrast of outfits, paint each shirt print into a
 * bitmap to look for ink near the edges, and examine the weights, indices and facing of one model.
 * A game is started for each test and disposed after it.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale.Tests;

/// <summary>The legends' own files: whatever somebody wears is there, from near and from afar.</summary>
public sealed class LegendModelTests : IDisposable
{
    /// <summary>
    /// Parts that each legend's near model must have, whatever the outfit; the extras from the
    /// outfits table are added to them in the test.
    /// </summary>
    private static readonly string[] Worn = ["Body", "Trousers", "Shorts", "Shoes", "Boots", "Head", "Number", "Arms", "Hands",
        "Cap", "Helmet", "Gloves", "Mitts", "Pads"];

    private readonly Game game = HeadlessHost.Start();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Every_legend_has_all_that_he_can_wear()
    {
        var extras = Tables.Get<OutfitEntry[]>("outfits").SelectMany(static outfit => outfit.With ?? []).Distinct().ToArray();
        foreach (var legend in Tables.Get<LegendEntry[]>("legends"))
        {
            var name = legend.Name.ToLowerInvariant();
            var (near, far) = (Assets.Get<Model>(name)!, Assets.Get<Model>(name + "_far")!);
            var parts = near.Parts.Select(static part => part.Name).ToHashSet();
            // Nobody wears sunglasses over his glasses.
            var missing = Worn.Concat(extras.Where(extra => extra != "Shades" || !legend.Look.Glasses)).Where(part => !parts.Contains(part));
            Assert.True(!missing.Any(), $"{name} has no {string.Join(", ", missing)}.");
            // The names must agree in order as well as in content, so a bone's index means the
            // same bone in both models.
            Assert.Equal(near.Skeleton.Bones.Select(static bone => bone.Name), far.Skeleton.Bones.Select(static bone => bone.Name));
        }
    }

    [Fact]
    public void Names_and_numbers_can_be_read_on_every_shirt()
    {
        foreach (var outfit in Tables.Get<OutfitEntry[]>("outfits"))
        {
            SKColor.Parse(outfit.Shirt).ToHsl(out _, out _, out var cloth);
            outfit.Print.ToHsl(out _, out _, out var print);
            // Only lightness is compared, on a scale of 0 to 100, and hue doesn't help. Cloth at
            // 80 with print at 60 differs by 20 and fails, even if one is red and the other green.
            Assert.True(MathF.Abs(cloth - print) > 25, $"{outfit.Key}: cloth {cloth:0}, print {print:0}");
        }
    }

    [Fact]
    public void Whatever_is_printed_on_a_shirt_has_room_on_its_side()
    {
        // The chest takes the left half and the back the right, each 384 by 384. With an edge of
        // 6, ink may lie from 6 to 377 in both directions.
        const int Width = 768, Height = 384, Edge = 6;
        foreach (var legend in Tables.Get<LegendEntry[]>("legends"))
        {
            var figure = new SceneObject(legend.Key).Add<ModelView>();
            figure.Print(Legends.Get(legend.Id));
            using var picture = new SKBitmap(Width, Height);
            using var canvas = new SKCanvas(picture);
            figure.Print!.Paint!(new Pen(canvas), SKRect.Create(Width, Height));
            var (chest, back) = (InkOf(0), InkOf(Width / 2));
            // This has to come before the edge check, which would pass on an empty list and so
            // accept a blank side.
            Assert.True(chest.Count > 0 && back.Count > 0, $"{legend.Name}: chest {chest.Count}, back {back.Count}");
            Assert.All([.. chest, .. back], ink => Assert.True(ink.X is >= Edge and < Width / 2 - Edge && ink.Y is >= Edge and < Height - Edge, $"{legend.Name} is cut off at {ink}."));

            // Counts x from the left of the half, not of the picture, so both sides share the same
            // limits. A pixel is ink as soon as it isn't fully transparent.
            List<(int X, int Y)> InkOf(int left) =>
                [.. from x in Enumerable.Range(0, Width / 2) from y in Enumerable.Range(0, Height) where picture.GetPixel(left + x, y).Alpha > 0 select (x, y)];
        }
    }

    [Fact]
    public void Every_point_hangs_on_bones_that_carry_all_of_it_and_looks_outwards()
    {
        var model = Assets.Get<Model>("arjun")!;
        foreach (var surface in model.Parts.SelectMany(static part => part.Surfaces))
        {
            // The dot product with ones adds up the four weights: 0.6, 0.3, 0.1 and 0 give 1. A
            // smaller sum would let the point lag behind its bones.
            Assert.All(surface.Weights!, static weights => Assert.Equal(1, Vector4.Dot(weights, Vector4.One), 0.01f));
            Assert.All(surface.Bones!, bones => Assert.InRange(bones.X, 0, model.Skeleton.Bones.Count - 1));
            Assert.All(surface.Corners, corner => Assert.InRange(corner, 0, surface.Points.Length - 1));
        }
        // The game's left-handed space: the right hand is at +x, the nose at +z.
        Assert.True(model.Skeleton.RestInModel[model.Skeleton.Find("Hand.R")].Position.X > 0.2f);
        var head = model.Parts.First(static part => part.Name == "Head").Surfaces.SelectMany(static surface => surface.Points).ToArray();
        // The nose makes the head reach further forward than back. With z from -0.10 to 0.13 it
        // passes; turned round, the same head would fail.
        Assert.True(head.Max(static point => point.Z) > -head.Min(static point => point.Z));
    }
}
