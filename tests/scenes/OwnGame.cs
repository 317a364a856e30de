using Quorvale.Engine;

namespace Quorvale.Scenes;

/// <summary>The whole game with a backend of its own, and somebody beside the player who helps him. KEEP=FOLDER keeps both for the next time.</summary>
public abstract class OwnGame : TestScene
{
    private static bool hasOpenHouse;

    public override void Build()
    {
        // A match that is played in leaps lasts only seconds: the backend has to believe it.
        var server = new LocalServer(Environment.GetEnvironmentVariable("KEEP") is { } home ? Path.Combine(home, "backend") : null, isForDeveloper: true)
        {
            IsOpen = hasOpenHouse,
        };
        (AppConfig.Servers.GetReady, AppConfig.Servers.HasOpenHouse) = (() => server.Tell(AppConfig.Servers), hasOpenHouse);
        var helper = new SceneObject("Helper");
        helper.Add<Helper>(each => (each.Scene, each.Server) = (this, server));
        helper.Persist();
        MainScene.LoadLoadingScene();
    }

    /// <summary>In every frame, wherever the player is.</summary>
    protected abstract void Help();

    private sealed class Helper : Component
    {
        public OwnGame Scene { get; set; } = null!;
        public LocalServer Server { get; set; } = null!;

        protected override void OnUpdate() => Scene.Help();

        protected override void OnDestroyed()
        {
            hasOpenHouse = AppConfig.Servers.HasOpenHouse;
            // The next one wants to open the same files.
            Task.Run(async () => await Server.DisposeAsync()).Wait();
        }
    }
}
