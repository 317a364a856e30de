using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Pictures;

/// <summary>
/// "legend_KEY" stands there with what he is good at, "face_KEY" looks out of his card, "rival_KEY" does so in red, and "Costume_2D_KEY_DESIGN" wears
/// another outfit; with _upperbody, _lowerbody, _feet or _accessories at its end it shows that piece of it.
/// </summary>
internal static class LegendPictures
{
    private static readonly (string Part, Vector3 From, Vector3 At, float View)[] Pieces =
    [
        ("upperbody", new(-0.5f, 1.25f, 3.2f), new(0, 1.1f, 0), 16), ("lowerbody", new(-0.5f, 0.54f, 3.2f), new(0, 0.35f, 0), 20.5f),
        ("feet", new(-0.9f, 0.5f, 2.2f), new(0, 0.1f, 0.05f), 14),
        ("accessories", new(-0.55f, 1.5f, 3.3f), new(0.02f, 1.36f, 0), 13),
        ("hair", new(-0.55f, 1.6f, 3.3f), new(0.02f, 1.46f, 0), 13.8f),
    ];

    public static void Add(Album album, Studio studio)
    {
        var outfits = Tables.Get<OutfitEntry[]>("outfits");
        foreach (var legend in Tables.Get<LegendEntry[]>("legends"))
        {
            if (!Assets.Exists<Model>(legend.Name.ToLowerInvariant())) { Log.Warn($"{legend.Name} has no model yet."); continue; }
            var scale = legend.Look.Height / 1.8f;
            album.Add($"legends/legend_{legend.Key}", () => studio.Shoot(420, 700, new Vector3(-0.9f, 1.25f, 6.2f) * scale,
                new Vector3(0, 0.92f, 0) * scale, 19.5f, stage => Stand(stage, legend, PoseOf(legend), holds: true)));
            album.Add($"legends/face_{legend.Key}", () => studio.Shoot(300, 300, new Vector3(-0.55f, 1.6f, 3.3f) * scale,
                new Vector3(0.02f, 1.46f, 0) * scale, 13.8f, stage => Look(stage, legend)));
            album.Add($"legends/rival_{legend.Key}",
                () => studio.Shoot(300, 300, new Vector3(-0.55f, 1.6f, 3.3f) * scale, new Vector3(0.02f, 1.46f, 0) * scale, 13.8f, stage =>
            {
                Look(stage, legend);
                CharacterLook.WearRed(stage.GetBelow<ModelView>()!);
            }));
            foreach (var outfit in outfits.Where(static outfit => outfit.Key != "default"))
            {
                var (wearers, isSingle) = OffersOf(outfit.Key);
                if (!wearers.Contains(legend.Key)) continue;
                if (!isSingle)
                    album.Add($"outfits/Costume_2D_{legend.Key}_{outfit.Key}",
                        () => studio.Shoot(240, 400, new Vector3(-0.9f, 1.25f, 6.2f) * scale, new Vector3(0, 0.92f, 0) * scale, 19.5f,
                        stage => Stand(stage, legend, "HomeLobby_HandsOnHip", outfit)), 76);
                foreach (var (part, from, at, view) in Pieces.Where(piece => HasPiece(legend, outfit, piece.Part)))
                    album.Add($"outfits/Costume_2D_{legend.Key}_{outfit.Key}_{part}",
                        () => studio.Shoot(150, 150, from * scale, at * scale, view, stage => Stand(stage, legend, "HomeLobby_HandsOnHip", outfit)), 74);
            }
        }
    }

    /// <summary>Batters carry the bat on the shoulder or before them; bowlers stand as they like to.</summary>
    private static string PoseOf(LegendEntry legend) =>
        legend.Role == "bowler" ? $"InfoScreenIdle_{legend.Key}" : (int)legend.Id % 2 == 0 ? "HomeLobby_Batting" : "InfoScreenIdle_DezAD";

    /// <summary>Most laugh into the lens, their arms at their sides. Every third one has other thoughts: his mouth stays shut, and his brows go up or down.
    /// The coach is always friendly.</summary>
    private static void Look(SceneObject stage, LegendEntry legend)
    {
        Stand(stage, legend, "Idle");
        var face = stage.GetBelow<Animator>()!;
        if ((int)legend.Id % 3 == 1 && legend.Key != "LoftyNaught") face.Shift("Brows", new Vector3(0, legend.Role == "bowler" ? -0.010f : 0.007f, 0));
        else face.Shift("Joy", new Vector3(0, 0, 0.026f));
    }

    public static void Stand(SceneObject stage, LegendEntry legend, string state, OutfitEntry? outfit = null, bool holds = false)
    {
        var model = legend.Name.ToLowerInvariant();
        var figure = new SceneObject(model, stage);
        var animator = figure.Add<Animator>(a => a.Model = Assets.Get<Model>(model));
        figure.Add<ModelView>(view =>
        {
            view.Model = Assets.Get<Model>(model);
            view.Show(CharacterLook.PartsOf(CharacterRole.Himself));
            if (outfit is not null) view.Wear(outfit);
        });
        animator.Play(state, from: 0.1f);
        if (holds) GearPictures.Hold(animator, legend.Role == "batter" ? "bat" : "ball");
    }

    /// <summary>A cap is a cap alone; nobody wears sunglasses over his glasses.</summary>
    private static bool HasPiece(LegendEntry legend, OutfitEntry outfit, string part) => outfit.PartsAt(ModelMeshType.eHair).Length > 0
        ? part == "hair" : part switch
    {
        "hair" => false, "accessories" => HasAccessories(legend, outfit), _ => true,
    };

    private static bool HasAccessories(LegendEntry legend, OutfitEntry outfit) =>
        outfit.PartsAt(ModelMeshType.eAccessories).Any(part => part != "Shades" || !legend.Look.Glasses);

    /// <summary>Only what can be had gets a picture: the backend's catalogue tells.</summary>
    private static (IEnumerable<string> Wearers, bool IsSingle) OffersOf(string design)
    {
        using var catalogue = System.Text.Json.JsonDocument.Parse(File.ReadAllText(Path.Combine(AssetFolder.Root, "..", "backend", "data", "catalogue.json")),
            new() { CommentHandling = System.Text.Json.JsonCommentHandling.Skip, AllowTrailingCommas = true });
        foreach (var offer in catalogue.RootElement.GetProperty("outfits").EnumerateArray())
            if (offer.GetProperty("design").GetString() == design)
                return ([.. offer.GetProperty("legends").EnumerateArray().Select(static legend => legend.GetString()!)], offer.TryGetProperty("single", out _));
        return ([], false);
    }
}
