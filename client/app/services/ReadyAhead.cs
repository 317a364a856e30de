using System.Reflection;
using System.Runtime.CompilerServices;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Compiles the game while the player looks at its lobby. Otherwise whatever happens for the first time, the first match, the first kit, waits for
/// the compiler, and stumbles.
/// </summary>
public static class ReadyAhead
{
    private const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    private static readonly ManualResetEventSlim IsFree = new();

    /// <summary>The squad stands on its ground, and the player looks at it: the machine is free for what comes next.</summary>
    public static void OnSquadStands() => IsFree.Set();

    public static void Begin() => new Thread(Compile) { IsBackground = true, Priority = ThreadPriority.Lowest, Name = "compile ahead" }.Start();

    private static void Compile()
    {
        // The way there comes first.
        if (IsFree.Wait(TimeSpan.FromSeconds(15))) Thread.Sleep(TimeSpan.FromSeconds(1));
        MatchTables.Learn();
        foreach (var assembly in new[] { typeof(Game).Assembly, typeof(ReadyAhead).Assembly })
            foreach (var type in assembly.GetTypes())
                if (!type.ContainsGenericParameters) Compile(type);
    }

    private static void Compile(Type type)
    {
        foreach (var method in type.GetMethods(Own).Concat<MethodBase>(type.GetConstructors(Own)))
        {
            if (method.IsAbstract || method.ContainsGenericParameters
                || (method.MethodImplementationFlags & (MethodImplAttributes.InternalCall | MethodImplAttributes.Runtime)) != 0)
                continue;
            try { RuntimeHelpers.PrepareMethod(method.MethodHandle); }
            // Then it is compiled when it is needed.
            catch (Exception error) when (error is not OutOfMemoryException) { }
        }
    }
}
