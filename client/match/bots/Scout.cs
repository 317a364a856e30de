using System.Globalization;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// What bowlers have heard of the player: how each group of balls has done against him lately, from match to match. Good ones begin with what he
/// does not like, and whoever learns to play it takes that from them.
/// </summary>
public sealed class Scout
{
    private const string Book = "BallsAgainstPlayer";

    /// <summary>A new ball counts so much beside all before it; and so much is the most that anybody believes.</summary>
    private const float Newest = 0.15f, Most = 30;

    private readonly float[] worth = Read();

    /// <summary>Above zero where the bowlers do better than with others.</summary>
    public float Against(LineLengthGroup balls) => Math.Clamp(worth[(int)balls] - worth.Average(), -Most, Most);

    /// <param name="worth">What the ball was worth to its bowler: a wicket is worth much, a boundary less than nothing.</param>
    public void Note(LineLengthGroup balls, int worth)
    {
        this.worth[(int)balls] += (worth - this.worth[(int)balls]) * Newest;
        Preferences.Set(Book, string.Join(' ', this.worth.Select(static each => MathF.Round(each, 1).ToString(CultureInfo.InvariantCulture))));
    }

    private static float[] Read()
    {
        var (worth, told) = (new float[Enum.GetValues<LineLengthGroup>().Length], Preferences.GetText(Book).Split(' '));
        for (var i = 0; i < worth.Length && i < told.Length; i++)
            if (float.TryParse(told[i], CultureInfo.InvariantCulture, out var known) && float.IsFinite(known)) worth[i] = known;
        return worth;
    }
}
