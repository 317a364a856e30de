using Quorvale.Engine;

namespace Quorvale;

/// <summary>On which ground the next matches against the computer are played, and how strong it plays in this one.</summary>
public sealed class StadiumCheck : Widget
{
    private static readonly string[] Difficulties = ["No difficulty setup", "Very Easy", "Easy", "Average", "Hard", "Very Hard"];

    private readonly DropDown stadiumList;

    public StadiumCheck(SceneObject parent) : base(parent, "ground")
    {
        stadiumList = new DropDown(this, "grounds") { Place = Place.TopLeft(0, 0, 560, 84) };
        stadiumList.Options.Add(new("As the backend says"));
        foreach (var ground in Grounds) stadiumList.Options.Add(new(ground.ToString()));
        stadiumList.Value = MatchManager.Instance.GroundToTry is { } tried ? Array.IndexOf(Grounds, tried) + 1 : 0;
        stadiumList.ValueChanged += static index => MatchManager.Instance.GroundToTry = index == 0 ? null : Grounds[index - 1];
        new Label(this, GetDifficulty(PhysicsSceneManager.Instance?.Fixture.BotDifficulty ?? 0), Style.Heading) { Place = Place.TopLeft(0, 120) };
    }

    private static StadiumName[] Grounds { get; } = [.. Enum.GetValues<StadiumName>().Where(static ground => ground >= 0)];

    /// <summary>Of 1 to 5.</summary>
    private static string GetDifficulty(int difficulty) => Difficulties[difficulty is >= 1 and <= 5 ? difficulty : 0];
}
