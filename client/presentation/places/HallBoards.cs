using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The boards on the walls of a hall are lamps. They burn low while one looks at people and at the ball, but for the one that matters:
/// where the batter aims, and later the one that his ball has met.
/// </summary>
public sealed class HallBoards : Component
{
    private const float SecondsToDim = 0.45f, SecondsToLight = 0.15f;

    private readonly Material faces = new("hallboard"), numbers = new("sign", isTransparent: true);

    private float low, alight;
    private Vector4 shown, chosen;

    /// <summary>From 0, when all are bright, to 1.</summary>
    public float Low { get; set; }

    /// <summary>Names are to be read before them: meanwhile one hardly sees their numbers.</summary>
    public bool AreNumbersQuiet { set => numbers.Set("quiet", value ? 1 : 0); }

    public void Cover(ModelView set)
    {
        foreach (var material in (ReadOnlySpan<string>)["BoardOne", "BoardTwo", "BoardThree", "BoardFour", "BoardSix", "BoardMinus", "Frame"])
            set.Use(material, faces);
        foreach (var material in (ReadOnlySpan<string>)["SignInk", "SignWhite"]) set.Use(material, numbers);
    }

    /// <summary>The board at this place stands out; none lets them all be alike.</summary>
    public void Choose(Vector3? at)
    {
        var board = at is { } place ? Tables.Get<ArenaTable>("arena").BoardAt(place) : default;
        chosen = new Vector4(board.Middle, board.Outwards.X != 0 ? -board.Half : board.Half);
    }

    protected override void OnUpdate()
    {
        low = Towards(low, Low, Time.RealDelta / SecondsToDim);
        // One goes out before the next one is lit.
        var isRight = chosen == shown;
        alight = Towards(alight, isRight && chosen.W != 0 ? 1 : 0, Time.RealDelta / SecondsToLight);
        if (!isRight && alight == 0) shown = chosen;
        foreach (var material in (ReadOnlySpan<Material>)[faces, numbers])
        {
            material.Set("low", Eases.Smooth(low));
            material.Set("alight", alight);
            material.Set("chosen", shown);
        }
    }

    private static float Towards(float now, float goal, float step) => now + Math.Clamp(goal - now, -step, step);
}
