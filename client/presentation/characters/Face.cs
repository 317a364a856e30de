using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What a legend's face tells on top of his animation: his mood, and where he looks.</summary>
public sealed class Face(Animator animator)
{
    /// <summary>Metres that the bones for laughing, grieving and closed lids go ahead when all of it is seen, brows go up and down, and eyes aside.</summary>
    private const float Out = 0.03f, BrowsUp = 0.012f, EyesAside = 0.0065f, EyesUp = 0.005f;

    /// <summary>From so far on the animation's own mouth counts as one.</summary>
    private const float IsOut = 0.01f;

    private float joy, gloom, brows, lids;
    private Vector2 eyes;

    /// <param name="watched">A point of the world, or nothing to look ahead.</param>
    public void Show(Mood mood, Vector3? watched, float seconds)
    {
        // Two mouths at once would be one too many: the animation's own goes first.
        var speaks = animator.OwnShiftOf("Joy") > IsOut || animator.OwnShiftOf("Gloom") > IsOut;
        joy = Towards(joy, speaks ? 0 : mood.Joy, seconds * 9);
        gloom = Towards(gloom, speaks ? 0 : mood.Gloom, seconds * 9);
        brows = Towards(brows, mood.Brows, seconds * 6);
        lids = Towards(lids, mood.Lids, seconds * 14);
        var way = watched is { } point ? animator.WayFrom("Head", point) : Vector3.UnitZ;
        // Eyes jump, and then stay. What is behind him he doesn't see.
        var wanted = way.Z < 0.1f ? Vector2.Zero : new Vector2(Math.Clamp(way.X * 2.2f, -1, 1), Math.Clamp(way.Y * 2.2f, -1, 1));
        if (Vector2.Distance(wanted, eyes) > 0.12f) eyes = Vector2.Lerp(eyes, wanted, MathF.Min(1, seconds * 22));
        animator.Shift("Joy", new Vector3(0, 0, joy * Out));
        animator.Shift("Gloom", new Vector3(0, 0, gloom * Out));
        animator.Shift("Lids", new Vector3(0, 0, lids * Out));
        animator.Shift("Brows", new Vector3(0, brows * BrowsUp, 0));
        animator.Shift("Eyes", new Vector3(eyes.X * EyesAside, eyes.Y * EyesUp, 0));
    }

    private static float Towards(float from, float to, float step) => from < to ? MathF.Min(from + step, to) : MathF.Max(from - step, to);
}

/// <summary>assets/data/moods.json: what faces tell at each moment of a ball.</summary>
/// <param name="Near">Metres from the camera up to which faces are moved.</param>
public sealed record MoodTable(float Near, Dictionary<string, Mood> Moods, Dictionary<string, MoodsOfMoment> Moments) : ICheckedTable
{
    public string? Fault => Moments.SelectMany(static moment => new[] { moment.Value.Striker, moment.Value.Partner, moment.Value.Bowler,
        moment.Value.Keeper, moment.Value.Fielder })
        .FirstOrDefault(mood => !Moods.ContainsKey(mood)) is { } unknown ? $"The mood {unknown} isn't there." : null;
}

public sealed record Mood(float Joy = 0, float Gloom = 0, float Brows = 0, float Lids = 0);

public enum Watched { Around, Ball, Striker, Bowler }

public sealed record MoodsOfMoment(string Striker, string Partner, string Bowler, string Keeper, string Fielder, Watched Eyes);
