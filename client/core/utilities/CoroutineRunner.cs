using Quorvale.Engine;

namespace Quorvale;

/// <summary>Runs routines for plain classes and for objects that may go away.</summary>
public sealed class CoroutineRunner : Singleton<CoroutineRunner>
{
    public static Routine StartRoutine(IEnumerable<Wait> routine) => Instance.Run(routine);
    public static void StopRoutine(Routine routine) => routine.Stop();
}
