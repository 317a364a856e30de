using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Pictures;

/// <summary>"TM_Taunt_KEY": somebody in the middle of it, so near that one knows it by his arms, however small it is shown.</summary>
internal static class TauntPictures
{
    /// <param name="Who">The model of whoever shows it.</param>
    /// <param name="Moment">The share of it that tells the most.</param>
    /// <param name="From">Where one stands before him, and how high.</param>
    /// <param name="At">The point in the middle of the picture.</param>
    /// <param name="View">Its height in degrees.</param>
    private sealed record Shot(string Taunt, string Who, float Moment, Vector3 From, Vector3 At, float View);

    private static readonly Shot[] All =
    [
        new("DustOff", "Maya", 0.30f, new(-0.6f, 1.4f, 4), new(0, 1.36f, 0), 14),
        new("FakeShot", "Finn", 0.30f, new(2.4f, 1.2f, 3.4f), new(-0.16f, 1.2f, 0.1f), 18),
        new("Landing", "Bram", 0.42f, new(0.9f, 0.9f, 4), new(0, 0.8f, 0.05f), 20),
        new("AutoGraph", "Arjun", 0.40f, new(-0.9f, 1.4f, 4), new(0, 1.36f, 0), 14),
        new("Disco", "Tavita", 0.50f, new(-0.6f, 1.4f, 4), new(0.1f, 1.42f, 0), 16),
        new("Samurai", "Harpal", 0.25f, new(-0.6f, 1.3f, 4), new(0.24f, 1.28f, 0), 19),
        new("Helicopter", "Anders", 0.44f, new(-0.6f, 1.3f, 4), new(0, 1.42f, 0), 22),
        new("Salute", "Oscar", 0.50f, new(0.6f, 1.4f, 4), new(0, 1.36f, 0), 14),
        new("Salty", "Marcus", 0.50f, new(-0.6f, 1.4f, 4), new(0, 1.36f, 0), 14),
        new("CutThroat", "Noor", 0.50f, new(0.6f, 1.4f, 4), new(0, 1.36f, 0), 14),
        new("Kaboom", "Silas", 0.50f, new(0.3f, 0.9f, 4), new(0, 1.28f, 0), 19.5f),
        new("Sledging", "Yuki", 0.50f, new(0.6f, 1.4f, 4), new(0, 1.36f, 0), 14),
        new("FunnyDance", "Farid", 0.50f, new(-0.6f, 1.2f, 4), new(0, 1.2f, 0), 18),
        new("Moonwalk", "Kofi", 0.40f, new(2.8f, 1.1f, 2.8f), new(0, 1.06f, 0), 19.5f),
    ];

    public static void Add(Album album, Studio studio)
    {
        var legends = Tables.Get<LegendEntry[]>("legends");
        foreach (var shot in All)
        {
            var legend = legends.First(each => each.Name == shot.Who);
            album.Add($"taunts/TM_Taunt_{shot.Taunt}", () => studio.Shoot(300, 300, shot.From, shot.At, shot.View, stage => Pose(stage, legend, shot)), 84);
        }
    }

    private static void Pose(SceneObject stage, LegendEntry legend, Shot shot)
    {
        var state = "TM_Taunt_" + shot.Taunt;
        LegendPictures.Stand(stage, legend, state);
        var animator = stage.GetBelow<Animator>()!;
        animator.Speed = 0;
        animator.Seek(shot.Moment);
        foreach (var (note, what) in new[] { ("Bat", "bat"), ("Pen", "pen") })
            if (animator.NoteOf(state, note) > 0) GearPictures.Hold(animator, what);
    }
}
