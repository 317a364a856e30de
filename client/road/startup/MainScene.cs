using ONDEX;
using ONDEX_Internal;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The scenes of the game: one to load in, one to live in. Each takes the place of the other.</summary>
public static class MainScene
{
    /// <summary>Begins the game, or begins it anew.</summary>
    public static void LoadLoadingScene()
    {
        Enter(Constants.Scenes.LoadingScene);
        new SceneObject(nameof(ONDEXHandler)).Add<ONDEXHandler>();
        if (AppConfig.IsDeveloper) new SceneObject(nameof(ONDEXInitilization)).Add<ONDEXInitilization>();
        _ = ONDEXManager.Instance;
        new SceneObject("LoadingController").Add<LoadingController>();
        // From now on it hears who is there.
        _ = EventStateHandler.Instance;
    }

    /// <summary>Lobby, menus and matches.</summary>
    public static void Load()
    {
        StartRoom.Leave();
        Enter(Constants.Scenes.SampleScene);
        new SceneObject("UIController").Add<UIController>();
        new SceneObject(nameof(FPSCounter)).Add<FPSCounter>();
        new SceneObject(nameof(LeagueApiFetch)).Add<LeagueApiFetch>();
        new SceneObject(nameof(SeasonClock)).Add<SeasonClock>();
        if (AppConfig.Servers.Visited != null) new SceneObject(nameof(Visit)).Add<Visit>();
        if (AppConfig.IsDeveloper) new SceneObject(nameof(DeveloperDesk)).Add<DeveloperDesk>();
        GameFlowManager.Instance.InitPhysicsSceneManager(new SceneObject(nameof(MatchFlow)).Add<MatchFlow>());
    }

    private static void Enter(string name)
    {
        var game = Game.Current;
        var left = game.ActiveScene;
        ScreenController.Instance.DestroyCurrentUIFrame();
        game.ActiveScene = new Scene(name);
        left.Unload();
        BgSoundManager.Instance.OnSceneLoaded(name);
    }
}
