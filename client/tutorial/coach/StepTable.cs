namespace Quorvale;

/// <summary>What the controls have given the coach for each step. Several for one step run one after the other, and the last one answers.</summary>
internal sealed class StepTable<TStep, TCallback> where TStep : struct, Enum where TCallback : Delegate
{
    private readonly Dictionary<TStep, TCallback> callbacks = [];

    /// <summary>Nothing where nobody has given anything.</summary>
    public TCallback? this[TStep step] => callbacks.GetValueOrDefault(step);

    public void Add(TStep step, TCallback callback) => callbacks[step] = (TCallback)Delegate.Combine(callbacks.GetValueOrDefault(step), callback);
    public void Clear() => callbacks.Clear();
}
