namespace Quorvale.Engine;

/// <summary>
/// Sixty pictures a second come first: where the graphics card falls behind, fewer points are drawn, and more again as soon as it has time for them.
/// Nobody has to know how fast a card is, nor whether its laptop runs on its battery.
/// </summary>
public sealed class PictureBudget
{
    /// <summary>Pictures after which it is thought over: half a second.</summary>
    public const int Pictures = 30;

    /// <summary>Of the points along each side: less than that would look torn.</summary>
    public const float Least = 0.6f;

    private const float Step = 0.1f;

    /// <summary>Milliseconds from picture to picture above which one sees it stutter, and those that the card may take when it gets more to do.</summary>
    private const double Late = 18, Comfortable = 11.5;

    /// <summary>A card that rests for half of the time or more isn't what holds the pictures up.</summary>
    private const double Busy = 0.5;

    /// <summary>Half seconds without trouble before more is tried, at first and after many tries that failed.</summary>
    private const int Patient = 6, MostPatient = 96;

    private double drawing, between;
    private int count, calm, patience = Patient;
    private bool hasJustRisen;

    /// <summary>How many of the points along each side are drawn.</summary>
    public float Share { get; private set; } = 1;

    /// <param name="card">Milliseconds that the card took for a picture.</param>
    /// <param name="since">Milliseconds since the picture before.</param>
    public void Add(double card, double since)
    {
        drawing += card;
        between += since;
        if (++count < Pictures) return;
        var (took, apart) = (drawing / count, between / count);
        (drawing, between, count) = (0, 0, 0);
        if (apart > Late && took > Busy * apart) Ease();
        else if (Share < 1 && took * Grown * Grown < Comfortable && ++calm >= patience) Restore();
    }

    private float Grown => MathF.Min(Share + Step, 1) / Share;

    private void Ease()
    {
        // It was too much already once: next time it waits longer.
        if (hasJustRisen) patience = Math.Min(patience * 2, MostPatient);
        (calm, hasJustRisen) = (0, false);
        Share = MathF.Max(Share - Step, Least);
    }

    private void Restore()
    {
        (calm, hasJustRisen) = (0, true);
        Share = MathF.Min(Share + Step, 1);
    }
}
