namespace Quorvale.Scenes;

/// <summary>
/// One ability of the game, alone. <c>./play --scene NAME</c> shows it in a window; the tests build the same scene without one and use it.
/// A new scene is a new class, nothing else.
/// </summary>
public abstract class TestScene
{
    /// <summary>Puts everything into the running game.</summary>
    public abstract void Build();

    /// <summary>The place of a match, by night with NIGHT=1.</summary>
    protected static EnvironmentManager Ground(StadiumName name)
    {
        var place = EnvironmentManager.Build(name.ToString()).Get<EnvironmentManager>()!;
        place.IsNight = Environment.GetEnvironmentVariable("NIGHT") == "1";
        return place;
    }
}
