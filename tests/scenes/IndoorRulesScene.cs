using Quorvale.Engine;

namespace Quorvale.Scenes;

/// <summary>How one scores under a roof, as newcomers are told. PLACE names another arena.</summary>
public sealed class IndoorRulesScene : TestScene
{
    public override void Build()
    {
        var arena = Enum.Parse<StadiumName>(Environment.GetEnvironmentVariable("PLACE") ?? "Indoor_Kolkata");
        PlaceView.Build(arena.ToString());
        Tell();

        void Tell()
        {
            var rules = IndoorRules.Of(arena);
            rules.Finished += () =>
            {
                rules.Object.Destroy();
                Tell();
            };
        }
    }
}
