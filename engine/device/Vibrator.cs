namespace Quorvale.Engine;

/// <summary>
/// What shakes in the player's hands: his gamepad, which follows <see cref="Strength"/>. Whoever has none can see there what would be felt.
/// </summary>
public sealed class Vibrator
{
    public const int Strongest = 255;

    private long[] lengths = [];
    private int[] strengths = [];
    private int repeatFrom = -1;
    private double begun;

    public static Vibrator Instance => Game.Service<Vibrator>();

    /// <summary>How hard it shakes at this moment, from 0 to 1.</summary>
    public float Strength
    {
        get
        {
            var left = (Time.RealNow - begun) * 1000;
            for (var i = 0; i < lengths.Length; i++)
            {
                if (left < lengths[i]) return strengths[i] / (float)Strongest;
                left -= lengths[i];
            }
            var loop = repeatFrom >= 0 && repeatFrom < lengths.Length ? lengths.AsSpan(repeatFrom) : [];
            long round = 0;
            foreach (var length in loop) round += length;
            if (round <= 0) return 0;
            left %= round;
            var at = repeatFrom;
            while (left >= lengths[at]) left -= lengths[at++];
            return strengths[at] / (float)Strongest;
        }
    }

    /// <summary>Each strength, 0 to 255, for its number of milliseconds. What shook before ends.</summary>
    /// <param name="repeat">Where it goes on after the last one, without end; -1: nowhere.</param>
    public void Play(long[] milliseconds, int[] strengths, int repeat = -1)
    {
        if (milliseconds.Length != strengths.Length) throw new ArgumentException("Each length needs a strength.");
        (lengths, this.strengths, repeatFrom, begun) = (milliseconds, strengths, repeat, Time.RealNow);
    }

    public void Cancel() => lengths = [];
}
