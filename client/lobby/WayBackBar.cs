using Quorvale.Engine;

namespace Quorvale;

/// <summary>There is no match: while one reads why, it leads back. It hurries to four fifths, and takes its time there.</summary>
public sealed class WayBackBar : Bar
{
    private const float Seconds = 2, UntilPause = 0.8f, UntilEnd = 1.8f;

    public WayBackBar(SceneObject? parent) : base(parent, text: "GOING BACK") => Name = "way back";

    public void Go(Action then)
    {
        SetActive(true);
        this.Tween(Seconds, share => Value = ShareAfter(share * Seconds)).Then(then);
    }

    /// <summary>Nobody waits for it any more.</summary>
    public void Stop()
    {
        this.CancelTweens();
        SetActive(false);
    }

    private static float ShareAfter(float passed) =>
        passed < UntilPause ? passed : UntilPause + (1 - UntilPause) * MathF.Min(1, (passed - UntilPause) / (UntilEnd - UntilPause));
}
