using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>How one scores under a roof, as newcomers are told. PLACE names another arena; SAVE=FILE.png keeps it as a strip of pictures.</summary>
public sealed class IndoorRulesScene : TestScene
{
    public override void Build()
    {
        var arena = Enum.Parse<StadiumName>(Environment.GetEnvironmentVariable("PLACE") ?? "Indoor_Kolkata");
        EnvironmentManager.Build(arena.ToString());
        if (Environment.GetEnvironmentVariable("SAVE") is { Length: > 0 } file) Game.Service<Film>().Begin(file);
        Tell();

        void Tell()
        {
            var rules = IndoorRules.Of(arena, PlayedMatch.Squad(0), PlayedMatch.Squad(1));
            rules.Finished += () =>
            {
                rules.Object.Destroy();
                Tell();
            };
        }
    }
}
