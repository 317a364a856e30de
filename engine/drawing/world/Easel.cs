using System.Numerics;
using Raylib_cs;

namespace Quorvale.Engine;

/// <summary>What all who draw the world share: the graphics card, the shaders of today's quality, and the count of what was drawn.</summary>
internal sealed class Easel : IDisposable
{
    private static readonly QualityLevel FineLevel = QualityLevel.Of(Quality.High) with { Shadows = 0 };

    private static readonly Matter[] MattersOfFigures = [.. Enum.GetValues<Matter>().Except([Matter.Lamps, Matter.Windows])];

    private Gl? card;
    private GpuMesh? whole;
    private (QualityLevel Level, Shaders Shaders) usual;
    private Shaders? fine, fineInSun;

    public Gl Card => card ??= new Gl();

    /// <summary>Whether the processor draws by itself. Nobody knows before the first picture.</summary>
    public bool IsSoftware => card is { IsSoftware: true };

    public QualityLevel Level { get; private set; } = null!;
    public Shaders Shaders { get; private set; } = null!;

    /// <summary>Counts the cameras, and whatever else draws from a place of its own. Shaders are told anew where they are in each of them.</summary>
    public int Pass { get; private set; }

    /// <summary>The second at which flags, clouds and spectators are seen; without one they follow the clock.</summary>
    public double? Moment { get; set; }

    public float Seconds => (float)((Moment ?? Time.RealNow) % 3600);

    /// <summary>Calls and triangles of this picture.</summary>
    public int Calls { get; private set; }
    public int Triangles { get; private set; }

    public void Prepare(Quality quality)
    {
        var level = QualityLevel.Of(quality);
        Level = level with { Samples = Math.Min(level.Samples, Card.MostSamples) };
        usual.Shaders?.Dispose();
        Shaders = new Shaders(Level);
        usual = (Level, Shaders);
        PrepareFineShaders();
    }

    public void BeginPicture() => (Calls, Triangles) = (0, 0);

    public void BeginPass() => Pass++;

    /// <summary>As a graphics card paints, also where there is none; until <see cref="PaintAsUsual"/>.</summary>
    public void PaintFinely() => (Level, Shaders) = (FineLevel, fine ??= new Shaders(FineLevel));

    public void PaintAsUsual() => (Level, Shaders) = usual;

    /// <summary>Whoever is close is painted finely in all qualities: one looks at him.</summary>
    public Shaders ShadersFor(bool isClose) => Level.IsEasy && isClose ? fineInSun ?? fine ?? Shaders : Shaders;

    public bool IsFine(Shaders which) => which == fine || which == fineInSun;

    public void Count(GpuMesh mesh, int copies = 1)
    {
        Calls += mesh.Blocks;
        Triangles += mesh.Triangles * copies;
    }

    public void CountFlat(int triangles)
    {
        Calls++;
        Triangles += triangles;
    }

    /// <summary>Lets the shader that is in use paint the whole view.</summary>
    public void PaintAll()
    {
        whole ??= new GpuMesh([new Corner { At = new(-1, -1, 1) }, new Corner { At = new(3, -1, 1) }, new Corner { At = new(-1, 3, 1) }], [0, 1, 2]);
        Count(whole);
        whole.Draw();
    }

    /// <summary>Spreads a picture over the whole view, in the colours of the place's mood.</summary>
    public void Spread(Texture2D picture, string shader)
    {
        var program = Shaders.Get(shader, Stance.Sky);
        Rlgl.EnableShader(program.Id);
        program.SetTexture(program.Place("picture"), picture.Id, 0);
        program.Set(program.Place("pixel"), new Vector2(1f / picture.Width, 1f / picture.Height));
        Surroundings.Current.Grading.GiveTo(program);
        PaintAll();
    }

    /// <summary>What is drawn now goes flat into a picture, or onto the window.</summary>
    public static void Aim(RenderPicture? into)
    {
        if (into is null)
        {
            Rlgl.DisableFramebuffer();
            Rlgl.Viewport(0, 0, Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
            return;
        }
        Rlgl.EnableFramebuffer(into.Framebuffer);
        Rlgl.Viewport(0, 0, into.Width, into.Height);
    }

    public void Dispose()
    {
        usual.Shaders?.Dispose();
        fine?.Dispose();
        fineInSun?.Dispose();
        whole?.Dispose();
    }

    /// <summary>Getting shaders ready takes a moment that nobody notices now, but would when the first legend steps forward.</summary>
    private void PrepareFineShaders()
    {
        fineInSun?.Dispose();
        fineInSun = null;
        if (!Level.IsEasy) return;
        fine ??= new Shaders(FineLevel);
        foreach (var matter in MattersOfFigures) fine.Get("lit", Stance.Skinned, only: matter);
        fine.Get("lit", Stance.Still);
        if (Level.Shadows == 0) return;
        fineInSun = new Shaders(FineLevel with { Shadows = Level.Shadows });
        foreach (var matter in MattersOfFigures) fineInSun.Get("lit", Stance.Skinned, only: matter);
    }
}
