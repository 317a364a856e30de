using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Pictures;

/// <summary>"thing_NAME": the models that lie about, as a reward or an offer shows them; and each kit as the bag that will open.</summary>
internal static class ThingPictures
{
    public static void Add(Album album, Studio studio)
    {
        foreach (var (name, middle, view) in new[] { ("drone", -0.06f, 20.5f), ("kit", 0.34f, 19f),
            ("trophy", 0.47f, 16f), ("coin", 0, 8f), ("gem", -0.02f, 8f) })
            album.Add($"things/thing_{name}", () => studio.Shoot(300, 300, new Vector3(-1.3f, 1.1f, 3.6f), Vector3.Zero, view, stage =>
                new SceneObject(name, stage) { LocalPosition = new Vector3(0, -middle, 0),
                    LocalEuler = new Vector3(name == "coin" ? 62 : 0, 0, 0) }.Add<ModelView>(v => v.Model = Assets.Get<Model>(name))));

        foreach (var (names, cloth) in new[]
        {
            ("classic free CLASSIC FREE", Role.Sky), ("super academy SUPER ACADEMY", Role.Leaf), ("elite ace ace_shop ACE", Role.Violet),
            ("legend champion_shop LEGEND", Role.Mango), ("master_shop", Role.Cherry),
        })
            foreach (var name in names.Split(' '))
                album.Add($"kits/kit_{name}", () => studio.Shoot(256, 256, new Vector3(-0.8f, 1.3f, 3.6f), Vector3.Zero, 20.5f, stage =>
                    new SceneObject("kit", stage) { LocalPosition = new Vector3(0, -0.27f, 0) }.Add<ModelView>(view =>
                    {
                        view.Model = Assets.Get<Model>("kit");
                        view.Colour("Cloth", Theme.Current[cloth].Base);
                    })));
    }
}
