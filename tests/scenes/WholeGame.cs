using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>The whole game with a backend of its own. A good player takes over whenever a match begins, so that one sees what follows it; W wins it at once.</summary>
public sealed class WholeGame : TestScene
{
    public override void Build()
    {
        var server = new LocalServer(null);
        AppConfig.Servers.Ready = server.Tell(AppConfig.Servers);
        var helper = new SceneObject("Helper");
        helper.Add<Helper>(each => each.Server = server);
        helper.Persist();
        MainScene.LoadLoadingScene();
    }

    private sealed class Helper : Component
    {
        private PhysicsSceneManager? seen;

        public LocalServer Server { get; set; } = null!;

        protected override void OnUpdate()
        {
            if (PhysicsSceneManager.Instance is not { } match) return;
            if (Game.Current.Host.KeysPressed.Contains(Key.W)) match.OnMatchForfeit(aIsMyTeamWin: true);
            if (match == seen) return;
            seen = match;
            match.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill) = (match, Skill.Of("good")));
        }

        protected override void OnDestroyed() => _ = Server.DisposeAsync().AsTask();
    }
}
