/*
 * Looks up OpenGL functions by name in the system's library and calls them through raw pointers,
 * for multisampled buffers, copies between framebuffers and timing of the card. The constructor
 * does the whole search once, and what is not found stays null. CanSmooth and CanTime tell whether
 * a group of calls is complete; callers must ask them first, as most methods call their pointers
 * unchecked. An OpenGL context has to be current on the calling thread, for the constructor as
 * well as for later calls.
 */
using System.Runtime.InteropServices;

namespace Quorvale.Engine;

/// <summary>The few OpenGL calls that Raylib does not pass on. Where one cannot be found, edges stay rough and nothing else is lost.</summary>
internal sealed unsafe class Gl
{
    public const int Framebuffer = 0x8D40, ReadFramebuffer = 0x8CA8, DrawFramebuffer = 0x8CA9, Renderbuffer = 0x8D41;
    private const int Colour = 0x8CE0, Depth = 0x8D00, Rgba8 = 0x8058, Depth24 = 0x81A6, ColourBit = 0x4000, DepthBit = 0x100, Renderer = 0x1F01,
        MaxSamples = 0x8D57, TimeElapsed = 0x88BF, IsKnown = 0x8867, Answer = 0x8866;

    /// <summary>
    /// Looked for anywhere in the driver's name, in upper or lower case.
    /// </summary>
    private static readonly string[] SoftwareNames = ["llvmpipe", "softpipe", "SwiftShader", "GDI Generic", "Microsoft Basic"];

    /// <summary>
    /// Each signature must match the OpenGL function exactly, since the compiler cannot check a
    /// cast from a bare address; a wrong one corrupts the stack or passes nonsense.
    /// </summary>
    private readonly delegate* unmanaged<int, byte*> getString;
    private readonly delegate* unmanaged<int, int*, void> getNumber;
    private readonly delegate* unmanaged<int, uint*, void> genRenderbuffers, deleteRenderbuffers;
    private readonly delegate* unmanaged<int, uint, void> bindRenderbuffer;
    private readonly delegate* unmanaged<int, int, int, int, int, void> storageMultisample;
    private readonly delegate* unmanaged<int, int, int, uint, void> framebufferRenderbuffer;
    private readonly delegate* unmanaged<int, int, int, int, int, int, int, int, int, int, void> blitFramebuffer;
    private readonly delegate* unmanaged<int, void> clear, endQuery;
    private readonly delegate* unmanaged<int, uint*, void> genQueries;
    private readonly delegate* unmanaged<int, uint, void> beginQuery;
    private readonly delegate* unmanaged<uint, int, uint*, void> getQuery;

    public Gl()
    {
        var library = Library();
        getString = (delegate* unmanaged<int, byte*>)Find(library, "glGetString");
        getNumber = (delegate* unmanaged<int, int*, void>)Find(library, "glGetIntegerv");
        genRenderbuffers = (delegate* unmanaged<int, uint*, void>)Find(library, "glGenRenderbuffers");
        deleteRenderbuffers = (delegate* unmanaged<int, uint*, void>)Find(library, "glDeleteRenderbuffers");
        bindRenderbuffer = (delegate* unmanaged<int, uint, void>)Find(library, "glBindRenderbuffer");
        storageMultisample = (delegate* unmanaged<int, int, int, int, int, void>)Find(library, "glRenderbufferStorageMultisample");
        framebufferRenderbuffer = (delegate* unmanaged<int, int, int, uint, void>)Find(library, "glFramebufferRenderbuffer");
        blitFramebuffer = (delegate* unmanaged<int, int, int, int, int, int, int, int, int, int, void>)Find(library, "glBlitFramebuffer");
        clear = (delegate* unmanaged<int, void>)Find(library, "glClear");
        genQueries = (delegate* unmanaged<int, uint*, void>)Find(library, "glGenQueries");
        beginQuery = (delegate* unmanaged<int, uint, void>)Find(library, "glBeginQuery");
        endQuery = (delegate* unmanaged<int, void>)Find(library, "glEndQuery");
        getQuery = (delegate* unmanaged<uint, int, uint*, void>)Find(library, "glGetQueryObjectuiv");
        // Without a current context the driver returns null, which ends as an empty name and so
        // does not count as software.
        Name = getString == null ? "" : Marshal.PtrToStringUTF8((nint)getString(Renderer)) ?? "";
        IsSoftware = SoftwareNames.Any(each => Name.Contains(each, StringComparison.OrdinalIgnoreCase));
    }

    /// <summary>
    /// Has to be true before AttachSmooth, Delete or Copy is called; a call through a null pointer
    /// brings the process down.
    /// </summary>
    public bool CanSmooth => genRenderbuffers != null && deleteRenderbuffers != null && bindRenderbuffer != null && storageMultisample != null
        && framebufferRenderbuffer != null && blitFramebuffer != null;

    /// <summary>
    /// The same condition for the timer methods. CardClock makes no timers where this is false, and
    /// so never begins one.
    /// </summary>
    public bool CanTime => genQueries != null && beginQuery != null && endQuery != null && getQuery != null;

    /// <summary>The most samples for a pixel that the graphics card takes.</summary>
    public int MostSamples
    {
        get
        {
            // Stays 1, which means no smoothing, if the number cannot be asked for.
            var most = 1;
            if (getNumber != null) getNumber(MaxSamples, &most);
            return most;
        }
    }

    /// <summary>As the driver calls whoever draws.</summary>
    public string Name { get; }

    /// <summary>True where the processor draws the pictures itself.</summary>
    public bool IsSoftware { get; }

    /// <summary>Hangs smooth colour and depth buffers onto the framebuffer that is bound.</summary>
    public (uint Colour, uint Depth) AttachSmooth(int width, int height, int samples) =>
        (Attach(Colour, Rgba8, width, height, samples), Attach(Depth, Depth24, width, height, samples));

    /// <summary>
    /// For either buffer that AttachSmooth returned; the caller owns them and must give both back.
    /// </summary>
    public void Delete(uint renderbuffer) => deleteRenderbuffers(1, &renderbuffer);

    /// <summary>From the framebuffer bound for reading to the one bound for drawing.</summary>
    public void Copy(int width, int height) => blitFramebuffer(0, 0, width, height, 0, 0, width, height, ColourBit, 0x2600);

    /// <summary>
    /// Checks its own pointer, as clear belongs to neither group, and does nothing without it.
    /// </summary>
    public void ClearDepth()
    {
        if (clear != null) clear(DepthBit);
    }

    public uint[] MakeTimers(int count)
    {
        var made = new uint[count];
        fixed (uint* first = made) genQueries(count, first);
        return made;
    }

    /// <summary>
    /// OpenGL allows only one running query of this kind, so each begin needs its end before the
    /// next begin.
    /// </summary>
    public void BeginTimer(uint timer) => beginQuery(TimeElapsed, timer);
    public void EndTimer() => endQuery(TimeElapsed);

    /// <summary>Milliseconds, once the card has done all that was asked of it between begin and end.</summary>
    public double? ReadTimer(uint timer)
    {
        uint value;
        // Asks first whether the answer is there, because fetching it too early would make the
        // processor wait for the card. Null means to try again later.
        getQuery(timer, IsKnown, &value);
        if (value == 0) return null;
        getQuery(timer, Answer, &value);
        // The card counts nanoseconds: 16,600,000 become 16.6 ms. 32 bits hold about 4.29 seconds.
        return value / 1e6;
    }

    private uint Attach(int where, int form, int width, int height, int samples)
    {
        uint made;
        genRenderbuffers(1, &made);
        // Storage goes to whichever renderbuffer is bound, so binding comes first. The framebuffer
        // keeps its attachment after the unbinding below.
        bindRenderbuffer(Renderbuffer, made);
        storageMultisample(Renderbuffer, samples, form, width, height);
        framebufferRenderbuffer(Framebuffer, where, Renderbuffer, made);
        bindRenderbuffer(Renderbuffer, 0);
        return made;
    }

    /// <summary>
    /// Tries the names in order and takes the first that loads. The handle is not freed, since the
    /// pointers lead into that library; 0 leaves them all null.
    /// </summary>
    private static nint Library()
    {
        var names = OperatingSystem.IsWindows() ? ["opengl32"]
            : OperatingSystem.IsMacOS() ? ["/System/Library/Frameworks/OpenGL.framework/OpenGL"]
            : new[] { "libGL.so.1", "libGL.so", "libOpenGL.so.0" };
        foreach (var name in names)
            if (NativeLibrary.TryLoad(name, out var library)) return library;
        return 0;
    }

    private static nint Find(nint library, string name)
    {
        if (library == 0) return 0;
        if (NativeLibrary.TryGetExport(library, name, out var found)) return found;
        // On Windows the library itself exports only the oldest functions, and the driver hands
        // out the newer ones through this call, for the current context. Elsewhere the export is
        // missing and the function counts as not found.
        if (!NativeLibrary.TryGetExport(library, "wglGetProcAddress", out var search)) return 0;
        // The driver expects a C string that ends in a zero byte, in memory that the garbage
        // collector does not move; it is needed only during the call.
        var text = Marshal.StringToCoTaskMemUTF8(name);
        found = ((delegate* unmanaged<nint, nint>)search)(text);
        Marshal.FreeCoTaskMem(text);
        return found;
    }
}
