using System.Numerics;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using Raylib_cs;

namespace Quorvale.Engine;

/// <summary>How the points of a mesh come to their place.</summary>
internal enum Stance { Still, Skinned, Copied, Flat, Sky }

/// <summary>Ways to make one shader. Each costs or saves time for every pixel.</summary>
[Flags]
internal enum Finish
{
    Whole = 0,

    /// <summary>For what is seen through. All else is faster without asking.</summary>
    Faded = 1,

    /// <summary>Lit at the corners of the triangles only.</summary>
    Plain = 2,

    /// <summary>Where no shadow of the sun's map can fall.</summary>
    Shadowless = 4,

    /// <summary>Without what only the middle of the ground shows.</summary>
    Bare = 8,

    /// <summary>Once for all that is seen of it, into a picture.</summary>
    Painted = 16,
}

/// <summary>One shader of assets/shaders on the graphics card, with the places of its values.</summary>
internal sealed unsafe class ShaderProgram
{
    private const int Float = 0, Vec2 = 1, Vec3 = 2, Vec4 = 3;

    private readonly Dictionary<string, int> places = [];

    public ShaderProgram(string vertex, string fragment)
    {
        var (v, f) = (Marshal.StringToCoTaskMemUTF8(vertex), Marshal.StringToCoTaskMemUTF8(fragment));
        Id = Rlgl.LoadShaderCode((sbyte*)v, (sbyte*)f);
        Marshal.FreeCoTaskMem(v);
        Marshal.FreeCoTaskMem(f);
        IsBroken = Id == 0 || Id == Rlgl.GetShaderIdDefault();
        (World, Bones, Palette) = (Place("world"), Place("bones"), Place("palette"));
        (Opacity, Soil, Weave, Printed) = (Place("opacity"), Place("soil"), Place("weave"), Place("printed"));
    }

    public uint Id { get; }
    public bool IsBroken { get; }
    public int World { get; }
    public int Bones { get; }
    public int Palette { get; }
    public int Opacity { get; }
    public int Soil { get; }
    public int Weave { get; }
    public int Printed { get; }

    /// <summary>The camera whose values the shader holds now.</summary>
    public int Pass { get; set; } = -1;

    public int Place(string name)
    {
        if (places.TryGetValue(name, out var known)) return known;
        var text = Marshal.StringToCoTaskMemUTF8(name);
        var place = Rlgl.GetLocationUniform(Id, (sbyte*)text);
        Marshal.FreeCoTaskMem(text);
        return places[name] = place;
    }

    public void Set(int place, float value) { if (place >= 0) Rlgl.SetUniform(place, &value, Float, 1); }
    public void Set(int place, Vector2 value) { if (place >= 0) Rlgl.SetUniform(place, &value, Vec2, 1); }
    public void Set(int place, Vector3 value) { if (place >= 0) Rlgl.SetUniform(place, &value, Vec3, 1); }
    public void Set(int place, Vector4 value) { if (place >= 0) Rlgl.SetUniform(place, &value, Vec4, 1); }

    public void Set(int place, ReadOnlySpan<Vector4> values)
    {
        if (place < 0 || values.IsEmpty) return;
        fixed (Vector4* first = values) Rlgl.SetUniform(place, first, Vec4, values.Length);
    }

    /// <summary>As three rows, of which each makes one coordinate of the new point.</summary>
    public void Set(int place, in Matrix4x4 m) =>
        Set(place, [new(m.M11, m.M21, m.M31, m.M41), new(m.M12, m.M22, m.M32, m.M42), new(m.M13, m.M23, m.M33, m.M43)]);

    public void SetWhole(int place, in Matrix4x4 m)
    {
        if (place >= 0) Rlgl.SetUniformMatrix(place, Matrix4x4.Transpose(m));
    }

    public void SetTexture(int place, uint texture, int slot)
    {
        if (place < 0) return;
        Rlgl.ActiveTextureSlot(slot);
        Rlgl.EnableTexture(texture);
        Rlgl.SetUniform(place, &slot, 4, 1);
        Rlgl.ActiveTextureSlot(0);
    }
}

/// <summary>Puts shaders together from assets/shaders: their own file, the common ones, and the switches of the quality level.</summary>
internal sealed partial class Shaders(QualityLevel level) : IDisposable
{
    private readonly Dictionary<(string, Stance, Finish, Matter?), ShaderProgram> made = [];

    /// <param name="only">Paints nothing but this matter.</param>
    public ShaderProgram Get(string name, Stance stance, Finish finish = Finish.Whole, Matter? only = null)
    {
        if (made.TryGetValue((name, stance, finish, only), out var known)) return known;
        var program = Make(name, stance, finish, only);
        if (program is null or { IsBroken: true })
        {
            Log.Error($"The shader {name} cannot be used; surfaces are painted plainly instead.");
            program = name == "lit"
                ? throw new InvalidOperationException("This graphics driver cannot draw the game: OpenGL 3.3 is needed.") : Get("lit", stance);
        }
        return made[(name, stance, finish, only)] = program;
    }

    public void Dispose()
    {
        foreach (var program in made.Values.Distinct()) Rlgl.UnloadShaderProgram(program.Id);
        made.Clear();
    }

    private ShaderProgram? Make(string name, Stance stance, Finish finish, Matter? only)
    {
        try
        {
            var head = "#version 330\n" + Switch(level.IsPlain || finish.HasFlag(Finish.Plain), "PLAIN") + Switch(level.IsEasy, "EASY")
                + Switch(level.Shadows > 0 && !finish.HasFlag(Finish.Shadowless), "SHADOWS") + Switch(finish.HasFlag(Finish.Faded), "FADED")
                + Switch(finish.HasFlag(Finish.Bare), "BARE") + Switch(finish.HasFlag(Finish.Painted), "PAINTED") + Switch(name != "lit", "WHITE")
                + Switch(true, stance.ToString().ToUpperInvariant()) + (only is { } matter ? $"#define ONLY {(int)matter}\n" : "");
            var file = Read(name);
            // Files with an own main stand for themselves.
            var fragment = file.Contains("void main()", StringComparison.Ordinal) ? file : Read("light") + Read("common") + file + Read("finish");
            return new ShaderProgram(head + Read("vertex"), head + fragment);
        }
        catch (IOException) { return null; }
    }

    private static string Switch(bool isOn, string name) => isOn ? $"#define {name}\n" : "";

    private static string Read(string name)
    {
        var text = File.ReadAllText(AssetFolder.Path("shaders", name + ".glsl"));
        return Uses.Replace(text, static use => Read(use.Groups[1].Value));
    }

    private static readonly Regex Uses = new(@"^#use (\w+)\s*$", RegexOptions.Multiline);
}
