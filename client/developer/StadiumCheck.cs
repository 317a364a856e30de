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
        stadiumList.Value = Array.IndexOf(Grounds, Choice.Ground) + 1;
        stadiumList.ValueChanged += static index => Choice.Ground = index == 0 ? StadiumName.eDefault : Grounds[index - 1];
        new Label(this, GetDifficulty(PhysicsSceneManager.Instance?.Fixture.BotDifficulty ?? 0), Style.Heading) { Place = Place.TopLeft(0, 120) };
    }

    private static StadiumName[] Grounds { get; } = [.. Enum.GetValues<StadiumName>().Where(static ground => ground >= 0)];
    private static Chosen Choice => Game.Service<Chosen>();

    /// <summary>The developer's ground, where he has chosen one.</summary>
    public static StadiumName Or(StadiumName told) => Choice.Ground == StadiumName.eDefault ? told : Choice.Ground;

    /// <summary>Of 1 to 5.</summary>
    private static string GetDifficulty(int difficulty) => Difficulties[difficulty is >= 1 and <= 5 ? difficulty : 0];

    private sealed class Chosen { public StadiumName Ground = StadiumName.eDefault; }
}
