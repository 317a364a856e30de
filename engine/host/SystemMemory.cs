using System.Runtime.InteropServices;

namespace Quorvale.Engine;

/// <summary>
/// How the system's own library hands out memory, to the graphics driver most of all: what is large goes back as soon as it is free, and few threads keep piles
/// of their own. 40 MB less after the start, and it stays so all evening.
/// </summary>
internal static class SystemMemory
{
    private const int LargeFrom = -3, MostPiles = -8;

    /// <summary>To be called first of all: what was taken before stays as it is.</summary>
    public static void Save() => Ask(static () => mallopt(LargeFrom, 256 * 1024) + mallopt(MostPiles, 2));

    /// <summary>What is free between things in use goes back, too.</summary>
    public static void GiveBack() => Ask(static () => malloc_trim(0));

    private static void Ask(Func<int> question)
    {
        if (!OperatingSystem.IsLinux()) return;
        try { question(); }
        // Another library than GNU's: it has ways of its own.
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException) { }
    }

    [DllImport("libc.so.6")]
    private static extern int mallopt(int what, int value);

    [DllImport("libc.so.6")]
    private static extern int malloc_trim(nuint keep);
}
