/*
 * Gathers the views' models, keeps their meshes on the graphics card and draws them for a camera.
 * CollectModels fills items, which PaintSurroundings then searches for the ground. Begin takes
 * over the camera's values, and DrawModels sorts items by distance and draws what is opaque.
 * DrawClearModels and DrawFadedModels walk the same order backwards, so they must follow
 * DrawModels for the same camera, before items are sorted or collected again. Meshes are shared
 * between views and counted by Users; those without a user wait in spare until room is needed.
 */
using System.Numerics;
using Raylib_cs;

namespace Quorvale.Engine;

// Models: what is to be seen, put together once, then drawn from near to far.
public sealed partial class Renderer
{
    /// <summary>Meshes that nobody shows just now stay up to here, for legends come and go all the time.</summary>
    private const long MostSpareBytes = 8 << 20;

    /// <summary>Beyond those that materials take.</summary>
    private const int PrintSlot = 12;

    /// <summary>
    /// Holds meshes in use and spare ones alike, so a spare one can be taken again without building
    /// it.
    /// </summary>
    private readonly Dictionary<(Model, string), GpuModel> built = [];
    /// <summary>
    /// May hold a mesh that is in use again, or the same mesh twice; Leave sorts that out when it
    /// takes one from the front.
    /// </summary>
    private readonly Queue<GpuModel> spare = [];
    private long spareBytes;
    private readonly Vector4[] palette = new Vector4[GpuModel.MostColours];
    /// <summary>
    /// The left, right, lower, upper and near borders of the view. There is none for the far end,
    /// so distance alone hides nothing.
    /// </summary>
    private readonly Vector4[] sight = new Vector4[5];
    private Item[] items = new Item[64];
    /// <summary>
    /// Runs parallel to items: both are resized and sorted together. Until DrawModels has run, its
    /// values belong to an earlier order.
    /// </summary>
    private float[] distances = new float[64];
    private int count, seenCount;
    private bool anyBlends, anyFaded;
    private Matrix4x4 seen;
    private Vector3 eye;

    /// <summary>Half of what a camera sees at one metre, and the share of it that this one sees.</summary>
    private const float UsualLens = 0.42f;

    private float lens = 1;
    private Surroundings air = new();

    private struct Item
    {
        public ModelView View;
        public Matrix4x4 World;
        public Vector3 Centre;
        public float Radius;
        public bool IsSkinned, IsInSunMap;
    }

    private static IReadOnlyDictionary<string, MaterialEntry> MaterialTable => Tables.Get<Dictionary<string, MaterialEntry>>("materials");

    private void CollectModels()
    {
        count = 0;
        // Room for twice the views, so that a few more do not resize it each time: 65 views make
        // 130 places.
        if (items.Length < views.All.Count)
        {
            Array.Resize(ref items, views.All.Count * 2);
            Array.Resize(ref distances, items.Length);
        }
        for (var i = 0; i < views.All.Count; i++)
        {
            var view = views.All[i];
            if (view.Model is null) continue;
            // A view that changed its look has raised its version; its meshes are exchanged here,
            // before anything draws them.
            if (view.BuiltVersion != view.Version) Build(view);
            if (view.Near is not { Layers.Length: > 0 } gpu) continue;
            ref var item = ref items[count++];
            item.View = view;
            // A skinned mesh whose animator has no model is drawn as a still one, at the place of
            // the view's own object.
            item.IsSkinned = gpu.IsSkinned && view.Animator.OrNull() is { Model: not null };
            item.World = item.IsSkinned ? view.Animator!.Object.World : view.Object.World;
            // The longer of the first two axes gives the scale: axes 2 and 1 long make a radius of
            // 3 into 6.
            var scale = MathF.Sqrt(MathF.Max(item.World.M11 * item.World.M11 + item.World.M12 * item.World.M12 + item.World.M13 * item.World.M13,
                item.World.M21 * item.World.M21 + item.World.M22 * item.World.M22 + item.World.M23 * item.World.M23));
            item.Centre = item.World.Translation;
            // Limbs reach beyond the resting mesh, so figures get 1.3 times their radius and at
            // least 2.2: 1 becomes 2.2, and 2 becomes 2.6. Too small a radius would make them
            // vanish at the picture's edge.
            item.Radius = (gpu.IsSkinned ? MathF.Max(gpu.Radius * 1.3f, 2.2f) : gpu.Radius) * scale;
            if (item.IsSkinned) view.TakePose();
        }
    }

    private void Build(ModelView view)
    {
        view.BuiltVersion = view.Version;
        var (near, far) = (view.Near, view.Distant);
        // The new meshes are taken before the old ones are left. If a mesh serves again, its count
        // stays above zero and it does not pass through the spare ones.
        view.Near = Build(view, view.Model!);
        view.Distant = view.FarModel is { } other ? Build(view, other) : view.Near;
        Leave(near);
        // Without a far model both places hold one mesh that was counted once, so it may be given
        // back only once.
        if (far != near) Leave(far);
    }

    /// <summary>The view is gone for good.</summary>
    internal void Forget(ModelView view)
    {
        var (near, far) = (view.Near, view.Distant);
        (view.Near, view.Distant) = (null, null);
        Leave(near);
        if (far != near) Leave(far);
    }

    private GpuModel Build(ModelView view, Model model)
    {
        // Views that show the same parts in the same way share one mesh.
        var key = string.Join(',', view.Shown ?? []) + "|" + string.Join(',', view.Materials.Select(static m => m.Key + m.Value.GetHashCode()));
        if (!built.TryGetValue((model, key), out var gpu))
            built[(model, key)] = gpu = new GpuModel(model, view.Shown, view.Materials, MaterialTable) { Key = key };
        model.LetGoOfParts();
        gpu.Users++;
        return gpu;
    }

    private void Leave(GpuModel? gpu)
    {
        // Only the last user goes on from here; a view that had no mesh yet comes with null.
        if (gpu is null || --gpu.Users > 0) return;
        // Paint of its own was made for this one view, and would keep alive whatever it shows, such as the match on a board.
        if (gpu.HasOwnPaint)
        {
            Drop(gpu);
            return;
        }
        spare.Enqueue(gpu);
        spareBytes += gpu.Bytes;
        // Takes the longest waiting first until the rest fits into MostSpareBytes. A mesh left
        // twice was enqueued and added up twice, so its bytes are subtracted for each entry, but
        // it is dropped only with its last entry and only if nobody uses it.
        while (spareBytes > MostSpareBytes && spare.TryDequeue(out var oldest))
        {
            spareBytes -= oldest.Bytes;
            // It may have been taken again since.
            if (oldest.Users == 0 && !spare.Contains(oldest)) Drop(oldest);
        }
    }

    private void Drop(GpuModel gpu)
    {
        // Key must still be the one it was built with, or the dictionary would go on handing out a
        // disposed mesh.
        built.Remove((gpu.Model, gpu.Key));
        gpu.Dispose();
    }

    /// <summary>Sets the camera's values and finds the borders of its view.</summary>
    private void Begin(Camera camera)
    {
        // Paint leaves its own light in air, so this has to run after the surroundings are
        // painted.
        air = camera.Light ?? Surroundings.Current;
        seen = camera.ViewProjection;
        eye = camera.Position;
        // Half the picture's height at one metre. A field of view of 20 degrees gives 0.176:
        // fineReach becomes about 17.6 m and lens 0.42, so somebody 50 m away counts as 21 m.
        // Lenses wider than usual stay at 1.
        var half = MathF.Tan(float.DegreesToRadians(camera.FieldOfView) / 2);
        (fineReach, lens) = (3.1f / half, MathF.Min(half / UsualLens, 1));
        // Vectors are multiplied from the left, so the matrix's columns give a point's x, y, z and
        // w in the picture. A point is inside while x, y and z are not below -w and x and y not
        // above w; the five sums are these conditions written as planes.
        Vector4 x = new(seen.M11, seen.M21, seen.M31, seen.M41), y = new(seen.M12, seen.M22, seen.M32, seen.M42);
        Vector4 z = new(seen.M13, seen.M23, seen.M33, seen.M43), w = new(seen.M14, seen.M24, seen.M34, seen.M44);
        (sight[0], sight[1], sight[2], sight[3], sight[4]) = (w + x, w - x, w + y, w - y, w + z);
    }

    private bool Sees(in Item item)
    {
        var centre = new Vector4(item.Centre, 1);
        // The planes are not normalized, so the radius is scaled by the length of their normal
        // instead. With a length of 2 and a radius of 3, a thing is hidden once the product falls
        // below -6. A sphere that only touches the border still counts as seen.
        foreach (var border in sight)
            if (Vector4.Dot(border, centre) < -item.Radius * border.AsVector3().Length()) return false;
        return true;
    }

    private void DrawModels(Camera camera)
    {
        for (var i = 0; i < count; i++)
        {
            // Layers is a set of bits: an object on layer 3 is shown only if bit 3 is set.
            var isShown = (camera.Layers >> (items[i].View.Object.Layer & 31) & 1) != 0 && Sees(items[i]);
            // Large things come last: most of what they would paint is covered by then.
            distances[i] = isShown ? Vector3.Distance(items[i].Centre, eye) + (items[i].Radius > LargeRadius ? 1000 : 0) : float.MaxValue;
        }
        // What is hidden has the greatest distance and lands at the end, so the loop below stops
        // at the first of these and seenCount counts what is seen. A ground 30 m away counts as
        // 1030 and comes after a figure at 80.
        distances.AsSpan(0, count).Sort(items.AsSpan(0, count));
        for (seenCount = 0; seenCount < count && distances[seenCount] < float.MaxValue; seenCount++)
        {
            if (items[seenCount].View.Opacity < 1)
            {
                // Opacity 0 does not ask for the later pass, as nothing of it would be seen.
                anyFaded |= items[seenCount].View.Opacity > 0;
                continue;
            }
            // Copies are gathered and drawn together; they must be on the picture before large
            // things, or they could not cover them.
            if (IsLarge(items[seenCount])) DrawCopies();
            if (SeenModel(seenCount) is var gpu && IsCopy(items[seenCount], gpu)) AddCopy(gpu, items[seenCount]);
            else DrawLayers(seenCount, gpu, blends: false);
        }
        DrawCopies();
    }

    /// <summary>What lets light through comes after all else, from far to near.</summary>
    private void DrawClearModels()
    {
        // DrawLayers raises this when it passes over a transparent layer, which spares pictures
        // without any the whole walk.
        if (!anyBlends) return;
        anyBlends = false;
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        // Clear things are still hidden by solid ones, but leave no depth behind that would hide
        // other clear things.
        Rlgl.DisableDepthMask();
        for (var i = seenCount - 1; i >= 0; i--)
        {
            if (items[i].View.Opacity < 1 || SeenModel(i) is not { } gpu || IsCopy(items[i], gpu)) continue;
            if (items[i].View.Material is { IsTransparent: true }) CoverInside(i, gpu);
            DrawLayers(i, gpu, blends: true);
        }
        Rlgl.DisableColorBlend();
        Rlgl.EnableDepthMask();
    }

    /// <summary>A figure of light is seen from outside only: how far it reaches comes first, so that no teeth and lids shine through its head.</summary>
    private void CoverInside(int item, GpuModel gpu)
    {
        // The first drawing leaves only the nearest depth. The second then paints just the surface
        // that lies at that depth, and EndOutline leaves depth writing off, as the caller had it.
        BeginOutline();
        DrawLayers(item, gpu, blends: true);
        EndOutline();
    }

    /// <summary>
    /// Whoever fades away is like a picture on glass: one sees through him, but not into him. He comes last, for the
    /// trail of a ball shines through him, too.
    /// </summary>
    private void DrawFadedModels()
    {
        if (!anyFaded) return;
        anyFaded = false;
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        for (var i = seenCount - 1; i >= 0; i--)
        {
            if (items[i].View.Opacity is <= 0 or >= 1) continue;
            // Done for one figure at a time, from far to near, so that a nearer one is blended
            // over a farther one already painted.
            BeginOutline();
            DrawAll(i);
            EndOutline();
            DrawAll(i);
        }
        Rlgl.DisableColorBlend();
        Rlgl.EnableDepthMask();

        void DrawAll(int item)
        {
            // Here solid and clear layers are drawn alike, for the whole figure is blended by its
            // opacity.
            var gpu = SeenModel(item);
            foreach (var layer in gpu.Layers) Draw(items[item], gpu, layer, items[item].View.Material ?? layer.Own);
        }
    }

    /// <summary>Until its end only the depth is drawn.</summary>
    private static void BeginOutline()
    {
        Rlgl.EnableDepthMask();
        Rlgl.ColorMask(false, false, false, false);
    }

    private static void EndOutline()
    {
        Rlgl.ColorMask(true, true, true, true);
        Rlgl.DisableDepthMask();
    }

    /// <summary>What counts is how large somebody is in the picture: a long lens brings him near.</summary>
    private GpuModel SeenModel(int item) => distances[item] * lens > level.NearFigures ? items[item].View.Distant! : items[item].View.Near!;

    /// <summary>
    /// Called once for solid and once for clear layers, it draws those that match blends. A layer
    /// without a material counts as solid.
    /// </summary>
    private void DrawLayers(int item, GpuModel gpu, bool blends)
    {
        var view = items[item].View;
        foreach (var layer in gpu.Layers)
        {
            // A material on the view replaces those of its layers.
            var material = view.Material ?? layer.Own;
            if (material is { IsTransparent: true } == blends)
            {
                if (level.IsEasy && gpu.HasGround && IsLarge(items[item])) DrawLarge(items[item], gpu, layer, material);
                else Draw(items[item], gpu, layer, material);
            }
            else if (!blends) anyBlends = true;
        }
    }

    private static bool IsLarge(in Item item) => item.Radius > LargeRadius && !item.IsSkinned;

    /// <summary>
    /// Picks the shader by material, stance and finish, then draws the layer whole or in stretches.
    /// </summary>
    private void Draw(in Item item, GpuModel gpu, GpuModel.Layer layer, Material? material, Finish finish = Finish.Whole)
    {
        var (shaders, name, stance) = (ShadersFor(item), material?.Shader ?? layer.Shader, item.IsSkinned ? Stance.Skinned : Stance.Still);
        if (item.View.Opacity < 1) finish |= Finish.Faded;
        // Each stretch of corners gets a shader made for its matter alone. Fine shaders use the
        // finer division, others only that into shirt and rest.
        if (IsPaintedByMatter(item, name, layer))
            foreach (var (matter, first, corners) in IsFine(shaders) ? layer.Stretches : layer.ShirtAndRest)
            {
                Prepare(shaders.Get(name, stance, finish, matter), item, gpu, layer, material);
                layer.Mesh.Draw(first, corners);
            }
        else
        {
            Prepare(shaders.Get(name, stance, finish), item, gpu, layer, material);
            layer.Mesh.Draw();
        }
        Count(layer.Mesh);
    }

    /// <summary>Gives a shader all that it must know of a thing.</summary>
    private void Prepare(ShaderProgram program, in Item item, GpuModel gpu, GpuModel.Layer layer, Material? material)
    {
        var view = item.View;
        // Comes first, because OpenGL gives uniforms to the program that is enabled.
        Use(program);
        program.Set(program.World, item.World);
        program.Set(program.Opacity, view.Opacity);
        program.Set(program.Soil, view.Soil);
        program.Set(program.Weave, view.Weave);
        if (program.Printed >= 0)
        {
            // Programs are shared and keep their values, so a view without a print must set zero,
            // or it would wear that of the one drawn before.
            program.Set(program.Printed, view.Print is null ? Vector3.Zero : view.PrintedPart);
            if (view.Print is { } print) program.SetTexture(program.Place("prints"), print.Texture, PrintSlot);
        }
        if (item.IsSkinned) program.Set(program.Bones, view.Pose);
        program.Set(program.Palette, view.Palette(gpu.Model, MaterialTable));
        if (material is not null) Apply(program, material);
        // Goes by the layer's own shader, even where the view's material has replaced it.
        if (level.IsEasy && layer.Shader == "crowd") UseCrowdTile(program, view, gpu);
        else if (level.IsEasy && layer.Detail is not null) LayOut(program);
    }

    /// <summary>Makes a shader the one that paints, with the camera's and the place's values.</summary>
    private void Use(ShaderProgram program)
    {
        Rlgl.EnableShader(program.Id);
        // A program keeps these values, so they are set once per pass. Whoever changes the camera
        // or the light must raise pass, as Paint does, or programs already used go on with the old
        // values.
        if (program.Pass == pass) return;
        program.Pass = pass;
        program.SetWhole(program.Place("viewProjection"), seen);
        program.Set(program.Place("eye"), eye);
        program.Set(program.Place("sunFrom"), Vector3.Normalize(air.SunFrom));
        program.Set(program.Place("sunLight"), air.SunColour.ToLight() * air.SunStrength);
        program.Set(program.Place("skyLight"), air.FromSky.ToLight() * air.AmbientStrength);
        program.Set(program.Place("groundLight"), air.FromGround.ToLight() * air.AmbientStrength);
        program.Set(program.Place("haze"), new Vector4(air.Haze.ToLight(), air.HazeMost));
        program.Set(program.Place("hazeSeen"), air.Haze.ToVector().AsVector3());
        // Where haze begins, and one divided by its length, which spares the shader a division:
        // from 50 to 250 gives 0.005. If both ends are equal, the floor of 0.01 gives 100 instead
        // of infinity.
        program.Set(program.Place("hazeReach"), new Vector2(air.HazeFrom, 1 / MathF.Max(air.HazeTo - air.HazeFrom, 0.01f)));
        program.Set(program.Place("seconds"), Seconds);
        UseGrains(program);
        // Lamps are looked up only for shaders that have a place for other lights.
        if (program.Place("others") >= 0)
        {
            program.Set(program.Place("fires"), Game.Service<Lamps>().For(eye));
            program.Set(program.Place("others"), air.OtherLights);
        }
        program.Set(program.Place("ring"), new Vector4(air.Ring?.Away ?? 0, air.Ring?.Height ?? 0, air.CloudShade, air.DimEdge));
        if (air.Ring is { } ring) program.Set(program.Place("stands"), ring.Pieces);
        // What follows is set only when the level has shadows; values needed without them belong
        // above.
        if (level.Shadows == 0) return;
        program.SetWhole(program.Place("sunViewProjection"), sunSight);
        program.SetTexture(program.Place("sunDepth"), sunMap, 5);
    }

    private static void Apply(ShaderProgram program, Material material)
    {
        if (material.Colour is { } tone) program.Set(program.Place("tone"), tone.ToVector());
        foreach (var (name, value) in material.Numbers) program.Set(program.Place(name), value);
        foreach (var (name, value) in material.Values) program.Set(program.Place(name), value);
        // Slots 2 to 5 belong to the lawn, the middle, the crowd's tile and the sun's map, and 12
        // to prints. Pictures and paintings count on together from 6, which leaves six of them
        // before they would take the print's slot.
        var slot = 6;
        foreach (var (name, picture) in material.Pictures)
            program.SetTexture(program.Place(name), picture.Texture is { } texture ? texture.Id : Rlgl.GetTextureIdDefault(), slot++);
        foreach (var (name, painting) in material.Paintings) program.SetTexture(program.Place(name), painting.Texture, slot++);
    }
}
