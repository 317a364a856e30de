namespace Quorvale.Engine;

/// <summary>One value of a shader, whatever its type is.</summary>
public interface IShaderProperty
{
    /// <summary>Takes back what the shader has now.</summary>
    void Reset();

    void ResetToDefault();

    /// <summary>True when something was written.</summary>
    bool ApplyToShader(bool ignoreDirty);
}

/// <summary>Keeps one value of a shader, and hands it on only when it has changed.</summary>
/// <param name="propertyName">As the shader calls it.</param>
/// <param name="propertyFunc">Gets the name, whether to write, and the value; answers with what the shader has then.</param>
public class ShaderProperty<T>(string propertyName, Func<string, bool, T, T> propertyFunc, T value) : IShaderProperty
{
    private readonly T defaultValue = value;
    private T now = value;

    public bool IsDirty { get; private set; }

    public T Value
    {
        get => now;
        set => (now, IsDirty) = (value, true);
    }

    public void Reset() => (now, IsDirty) = (propertyFunc(propertyName, false, now), false);

    public virtual void ResetToDefault() => Value = defaultValue;

    public bool ApplyToShader(bool ignoreDirty)
    {
        if (!ignoreDirty && !IsDirty) return false;
        propertyFunc(propertyName, true, now);
        IsDirty = false;
        return true;
    }
}
