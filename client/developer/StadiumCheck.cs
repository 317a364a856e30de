/*
 * Lets a developer choose the ground and the stroke to try, and shows how strong the computer
 * plays. Both choices are written straight to the shared MatchManager, and the constructor reads
 * them from there to show what is already set. The strength is only read, once, when the widget is
 * built.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>On which ground the next matches against the computer are played, with which stroke, and how strong it plays in this one.</summary>
public sealed class StadiumCheck : Widget
{
    private static readonly string[] Difficulties = ["No difficulty setup", "Very Easy", "Easy", "Average", "Hard", "Very Hard"];

    private readonly DropDown stadiumList;

    public StadiumCheck(SceneObject parent) : base(parent, "ground")
    {
        stadiumList = new DropDown(this, "grounds") { Place = Place.TopLeft(0, 0, 560, 84) };
        stadiumList.Options.Add(new("As the backend says"));
        foreach (var ground in Grounds) stadiumList.Options.Add(new(ground.ToString()));
        // Entry 0 leaves the ground to the backend, so each ground stands one place further down
        // than in the array. One that isn't in the array gives -1 + 1, which is entry 0 again. The
        // value is set before the handler is attached, so showing it doesn't write it back.
        stadiumList.Value = MatchManager.Instance.GroundToTry is { } tried ? Array.IndexOf(Grounds, tried) + 1 : 0;
        stadiumList.ValueChanged += static index => MatchManager.Instance.GroundToTry = index == 0 ? null : Grounds[index - 1];
        var strokes = new Row(this) { Place = Place.TopLeft(0, 220), Gap = 14 };
        var stroke = new Label(strokes, "", Style.Label) { Size = new(700, 84), Align = Align.Centre };
        _ = new KeyButton(strokes, "left", () => Turn(-1)) { Size = new(84, 84), Name = "last stroke", SiblingIndex = 0 };
        _ = new KeyButton(strokes, "right", () => Turn(1)) { Size = new(84, 84), Name = "next stroke" };
        // A turn by nothing, to fill the label.
        Turn(0);
        new Label(this, GetDifficulty(PhysicsSceneManager.Instance?.Fixture.BotDifficulty ?? 0), Style.Heading) { Place = Place.TopLeft(0, 120) };

        void Turn(int by) => stroke.Text = TryStroke(by);
    }

    private static string TryStroke(int by)
    {
        var match = MatchManager.Instance;
        // Adding the length keeps the remainder from going negative: with 10 strokes, one back
        // from index 0 is (0 - 1 + 10) % 10 = 9, the last.
        match.ShotToTry = Strokes[(Array.IndexOf(Strokes, match.ShotToTry) + by + Strokes.Length) % Strokes.Length];
        return match.ShotToTry == ShotAnimId.eNone ? "Strokes as you aim" : match.ShotToTry.ToString();
    }

    private static StadiumName[] Grounds { get; } = [.. Enum.GetValues<StadiumName>().Where(static ground => ground >= 0)];

    /// <summary>What somebody bats with, wherever the ball comes. The first of them is none: he bats as he aims.</summary>
    private static ShotAnimId[] Strokes { get; } = [.. Enum.GetValues<ShotAnimId>().OrderBy(static shot => shot)];

    /// <summary>Of 1 to 5.</summary>
    private static string GetDifficulty(int difficulty) => Difficulties[difficulty is >= 1 and <= 5 ? difficulty : 0];
}
