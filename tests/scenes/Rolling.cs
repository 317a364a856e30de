using System.Numerics;
using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>
/// The ball rolls from one picture to the next; TOUR=3 shows another sign, BALL=gear_ball_fire another ball. With
/// SAVE=FILE.png it is kept as a strip of pictures.
/// </summary>
public sealed class Rolling : TestScene
{
    public override void Build()
    {
        BackendTables.Tell();
        DataContainer.Instance.toursData.currentTourIndex = int.Parse(Environment.GetEnvironmentVariable("TOUR") ?? "1");
        Ground(StadiumName.Outdoor_Mumbai);
        var look = StadiumIntroCutscene.Over(StadiumName.Outdoor_Mumbai);
        look.After(1, () =>
        {
            if (Environment.GetEnvironmentVariable("SAVE") is { Length: > 0 } file)
            {
                Game.Service<Film>().Gap = 0.15;
                Game.Service<Film>().Begin(file);
                look.After(2, static () => Game.Service<Film>().End());
            }
            TransitionScreenGameplay.PlayTransitionWithPause(null, Environment.GetEnvironmentVariable("BALL") ?? "gear_ball_default",
                Environment.GetEnvironmentVariable("SIDE") == "bowl" ? PlayerState.eBowlingTeam : PlayerState.eBattingTeam);
            look.Get<StadiumIntroCutscene>()!.Destroy();
            look.Position = new Vector3(0, 3, -20);
            look.LookAt(new Vector3(0, 1, 0));
        });
    }
}
