using System.Numerics;

namespace Quorvale.Engine;

/// <summary>Seeded chance: the same seed gives the same draws on every machine.</summary>
public sealed class Chance(int seed)
{
    // Mixed, so that neighbouring seeds have nothing in common: without it each would draw what the last one drew, one draw earlier.
    private ulong state = Mix(unchecked((ulong)seed + 0x1234567));

    /// <summary>A whole number from <paramref name="from"/> up to, but without, <paramref name="below"/>.</summary>
    public int Int(int from, int below) => below <= from ? from : from + (int)(Next() % (ulong)((long)below - from));

    public int Int(int below) => Int(0, below);

    /// <summary>A number from one end to the other, both included.</summary>
    public float Float(float from = 0, float to = 1) => from + (to - from) * ((Next() >> 40) / (float)0xFFFFFF);

    public bool Percent(float percent) => Float(0, 100) < percent;

    public T Pick<T>(IReadOnlyList<T> items) => items[Int(items.Count)];

    public void Shuffle<T>(IList<T> items)
    {
        for (var i = items.Count - 1; i > 0; i--)
        {
            var j = Int(i + 1);
            (items[i], items[j]) = (items[j], items[i]);
        }
    }

    /// <summary>Another row of draws from the same seed: whoever draws from it takes nothing away here.</summary>
    public Chance Beside(int row) => new(unchecked(seed * 31 + row * 7919));

    public Vector3 InSphere()
    {
        while (true)
        {
            var point = new Vector3(Float(-1, 1), Float(-1, 1), Float(-1, 1));
            if (point.LengthSquared() <= 1) return point;
        }
    }

    /// <summary>One draw without a row of them: the same seed always gives the same number, whoever draws before or after.</summary>
    public static int Once(int seed, int below) => (int)(Mix(Mix(unchecked((ulong)seed + 0x1234567)) + 0x9E3779B97F4A7C15) % (ulong)below);

    private ulong Next() => Mix(state += 0x9E3779B97F4A7C15);

    private static ulong Mix(ulong z)
    {
        z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9;
        z = (z ^ (z >> 27)) * 0x94D049BB133111EB;
        return z ^ (z >> 31);
    }
}
