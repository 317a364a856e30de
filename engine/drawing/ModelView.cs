using System.Numerics;
using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>
/// Shows a model where its object stands. Beside or below an <see cref="Engine.Animator"/> with the same bones it moves with them.
/// <code>
/// var body = figure.Add&lt;ModelView&gt;(v => v.Model = Assets.Get&lt;Model&gt;("arjun"));
/// body.Show("Body", "Trousers", "Shoes", "Head", "Arms", "Hands", "Cap", "CapHair");
/// body.Colour("Shirt", team.Shirt);
/// </code>
/// </summary>
public sealed class ModelView : Component
{
    // Most views never need one of these, and a full stand has thousands of views.
    private Dictionary<string, SKColor>? colours;
    private Dictionary<string, (float Strength, Vector3 Light)>? glows;
    private Dictionary<string, Material>? materials;
    private Dictionary<string, string[]>? besides;
    private Dictionary<string, string>? instead;
    private static readonly Dictionary<string, SKColor> NoColours = [];
    private static readonly Dictionary<string, Material> NoMaterials = [];
    private Model? model, far;
    private string[]? asked, shown;
    private Vector4[] pose = [];
    private readonly Vector4[]?[] palettes = new Vector4[]?[2];
    private readonly (Model?, int)[] paletteVersions = new (Model?, int)[2];

    public Model? Model { get => model; set => Change(ref model, value); }

    /// <summary>Shown from afar instead: the same bones with fewer triangles.</summary>
    public Model? FarModel { get => far; set => Change(ref far, value); }

    /// <summary>Whose bones carry the model; found by itself.</summary>
    public Animator? Animator { get; set; }

    public bool CastsShadow { get; set; } = true;

    /// <summary>All that show the same parts have been given the same colours: they can be drawn at once.</summary>
    public bool IsAlike { get; set; }

    /// <summary>Below 1 the model is seen through: it is drawn in a fine pattern of dots.</summary>
    public float Opacity { get; set; } = 1;

    /// <summary>How dirty clothes are: 0 is clean, 1 has been in the grass.</summary>
    public float Soil { get; set; }

    /// <summary>What is woven into the shirt: the second colour, and the number of the pattern; 0 is the plain cloth.</summary>
    public Vector4 Weave { get; private set; }

    /// <summary>
    /// What is printed on the shirt, its front on the left half and its back on the right one. Letters of triangles would crumble and crawl where they
    /// are small; a picture has smaller ones of itself. It belongs to this view alone.
    /// </summary>
    public Painting? Print { get; set; }

    /// <summary>The part of the resting figure that the print covers: half its width, where it begins above the ground, and how high it is.</summary>
    public Vector3 PrintedPart { get; set; }

    /// <summary>Counts up when the surfaces have to be put together anew.</summary>
    internal int Version { get; private set; }

    /// <summary>Counts up with every change of colour.</summary>
    internal int ColourVersion { get; private set; }

    /// <summary>Among all that are to be seen.</summary>
    internal int Place { get; set; } = -1;

    internal GpuModel? Near { get; set; }
    internal GpuModel? Distant { get; set; }
    internal int BuiltVersion { get; set; } = -1;

    public void WeaveIn(int pattern, SKColor colour) => Weave = new Vector4(colour.ToLight(), pattern);

    /// <summary>Paints the whole model in another way, such as a hologram. Nothing gives it its own look back.</summary>
    public Material? Material { get; set { field = value; Version++; } }

    /// <summary>The materials that have been given another colour.</summary>
    public IReadOnlyDictionary<string, SKColor> Colours => colours ?? NoColours;
    internal IReadOnlyDictionary<string, Material> Materials => materials ?? NoMaterials;
    internal string[]? Shown => shown;

    /// <summary>The parts of the model to be seen; without any all of them are.</summary>
    public void Show(params string[] parts)
    {
        asked = parts.Length == 0 ? null : parts;
        PutTogether();
    }

    /// <summary>Parts that belong to what it wears at a place just now, besides those that were asked for; without any they are taken off.</summary>
    public void ShowBesides(string place, params string[] parts)
    {
        if (parts.AsSpan().SequenceEqual((besides ??= []).GetValueOrDefault(place, []))) return;
        besides[place] = parts;
        PutTogether();
    }

    /// <summary>Shows another part where this one is asked for. Its own name brings it back.</summary>
    public void Exchange(string part, string with)
    {
        if ((instead ??= []).GetValueOrDefault(part, part) == with) return;
        instead[part] = with;
        PutTogether();
    }

    private void PutTogether()
    {
        shown = asked is null || (instead ?? (object?)besides) is null ? asked
            : [.. asked.Select(part => instead?.GetValueOrDefault(part, part) ?? part), .. besides?.Values.SelectMany(static parts => parts) ?? []];
        Version++;
    }

    /// <summary>Gives all surfaces of one material another colour.</summary>
    public void Colour(string material, SKColor colour)
    {
        (colours ??= [])[material] = colour;
        ColourVersion++;
    }

    /// <summary>Lets all surfaces of one material shine by themselves; 0 puts the light out.</summary>
    public void Glow(string material, float strength, SKColor light)
    {
        if (strength > 0) (glows ??= [])[material] = (strength, light.ToLight());
        else glows?.Remove(material);
        ColourVersion++;
    }

    /// <summary>Paints all surfaces of one material in another way; nothing gives them their own look back.</summary>
    public void Use(string material, Material? with)
    {
        if (with is null) materials?.Remove(material);
        else (materials ??= [])[material] = with;
        Version++;
    }

    protected internal override void OnEnabled()
    {
        Animator = Animator.OrNull() ?? Object.GetAbove<Animator>();
        Game.Service<Views>().Add(this);
    }

    protected internal override void OnDisabled() => Game.Service<Views>().Remove(this);

    protected internal override void OnDestroyed()
    {
        if (Near is not null) Game.Service<MeshStore>().Forget(this);
        if (Game.Current.Host.IsLive) Print?.Free();
    }

    /// <summary>The bones of this picture, three rows each, from the model as it was made to the pose.</summary>
    internal ReadOnlySpan<Vector4> Pose => pose;

    internal void TakePose()
    {
        var now = Animator!.PoseAll();
        var bones = Animator.Model!.Skeleton.Bones;
        if (pose.Length != now.Length * 3) pose = new Vector4[now.Length * 3];
        for (var i = 0; i < now.Length; i++)
        {
            var place = Matrix4x4.CreateFromQuaternion(now[i].Rotation);
            place.Translation = now[i].Position;
            var m = bones[i].Bind * place;
            pose[i * 3] = new Vector4(m.M11, m.M21, m.M31, m.M41);
            pose[i * 3 + 1] = new Vector4(m.M12, m.M22, m.M32, m.M42);
            pose[i * 3 + 2] = new Vector4(m.M13, m.M23, m.M33, m.M43);
        }
    }

    /// <summary>The light of each material, with its gloss; above 1 it glows.</summary>
    internal ReadOnlySpan<Vector4> Palette(Model of)
    {
        var found = ReferenceEquals(of, model) ? 0 : 1;
        if (palettes[found] is { } known && paletteVersions[found] == (of, ColourVersion)) return known;
        paletteVersions[found] = (of, ColourVersion);
        var palette = palettes[found] = new Vector4[Math.Min(of.Materials.Count, GpuModel.MostColours)];
        var table = MaterialEntry.All;
        for (var i = 0; i < palette.Length; i++)
        {
            var (name, colour) = of.Materials[i];
            var entry = table.GetValueOrDefault(name);
            if (colours != null && colours.TryGetValue(name, out var own)) colour = own.ToVector();
            palette[i] = glows != null && glows.TryGetValue(name, out var glow) ? new Vector4(glow.Light, 1 + glow.Strength)
                : new Vector4(colour.AsVector3() * colour.AsVector3(), entry is null ? 0 : entry.Glow > 0 ? 1 + entry.Glow : entry.Gloss);
        }
        return palette;
    }

    private void Change(ref Model? field, Model? value)
    {
        field = value;
        Version++;
        if (Game.Current.Host.IsLive) value?.Prepare();
    }
}

/// <summary>All models to be seen, in no order.</summary>
internal sealed class Views
{
    private readonly List<ModelView> all = [];

    public IReadOnlyList<ModelView> All => all;

    public void Add(ModelView view)
    {
        view.Place = all.Count;
        all.Add(view);
    }

    /// <summary>The last one moves up: hundreds may go in one frame.</summary>
    public void Remove(ModelView view)
    {
        if (view.Place < 0) return;
        var last = all[^1];
        (all[view.Place], last.Place) = (last, view.Place);
        all.RemoveAt(all.Count - 1);
        view.Place = -1;
    }
}
