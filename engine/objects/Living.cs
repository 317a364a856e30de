namespace Quorvale.Engine;

/// <summary>
/// Something that can be destroyed while others still hold it. Compared with null, a destroyed one reads as absent:
/// <c>if (window != null)</c> is enough. The operators <c>?.</c> and <c>is</c> do not ask; write <c>x.OrNull()?.</c> there.
/// </summary>
public abstract class Living
{
    public bool IsDestroyed { get; private protected set; }

    public static bool operator ==(Living? a, Living? b)
    {
        if (a is null || a.IsDestroyed) return b is null || b.IsDestroyed;
        return ReferenceEquals(a, b);
    }

    public static bool operator !=(Living? a, Living? b) => !(a == b);
    public override bool Equals(object? other) => ReferenceEquals(this, other);
    public override int GetHashCode() => System.Runtime.CompilerServices.RuntimeHelpers.GetHashCode(this);
}

public static class LivingExtensions
{
    public static T? OrNull<T>(this T? living) where T : Living => living is { IsDestroyed: false } ? living : null;
}
