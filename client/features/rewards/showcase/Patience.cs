using Quorvale.Engine;

namespace Quorvale;

/// <summary>How long one looks at a thing: until the player leads on, but never so short that a second click takes the next one away.</summary>
public sealed class Patience
{
    public const float LeastLook = 0.35f;

    private const float LongestWait = 5;

    private double since;

    /// <summary>The player has led on.</summary>
    public bool IsOver { get; private set; }

    /// <summary>Nobody taps a new legend away before he has come.</summary>
    public bool HasCome { get; set; }

    public double Seconds => Time.RealNow - since;

    public void Begin()
    {
        IsOver = false;
        Stay();
    }

    /// <summary>Whoever has led on has led on, but what comes now is to be seen, too.</summary>
    public void Stay() => since = Time.RealNow;

    public void Forget() => IsOver = false;

    public void LeadOn()
    {
        if (Seconds > LeastLook) IsOver = true;
    }

    /// <summary>So long, or until the player has no patience.</summary>
    public IEnumerable<Wait> Within(float seconds)
    {
        var end = Time.RealNow + seconds;
        yield return Wait.Until(() => IsOver || Time.RealNow >= end);
    }

    public IEnumerable<Wait> UntilSeen()
    {
        yield return Wait.RealSeconds(LeastLook);
        yield return Wait.Until(() => HasCome || Seconds > LongestWait);
        IsOver = false;
    }
}
