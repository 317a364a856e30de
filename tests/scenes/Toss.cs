using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>
/// The toss before a match. WON=0 lets the other side win it, PLACE=Indoor_Kolkata shows another ground; with SAVE=FILE.png it is kept as a strip of pictures.
/// </summary>
public sealed class Toss : TestScene
{
    public override void Build()
    {
        var ground = Enum.Parse<StadiumName>(Environment.GetEnvironmentVariable("PLACE") ?? nameof(StadiumName.Outdoor_Jamaica));
        var weWin = Environment.GetEnvironmentVariable("WON") != "0";
        Ground(ground);
        Game.Current.Provide<IMatchOfFlow>(new TossedMatch());
        var look = StadiumIntroCutscene.Over(ground);
        look.Add<TossCutsceneSystem>(made => (made.Ours, made.Theirs, made.tossWon) = (PlayedMatch.Squad(0), PlayedMatch.Squad(1), weWin));
        ScreenController.Instance.InitUIFrame(UIController.UIFor.eInSideGamePlay);
        UIFrame.Instance!.OpenWindow(UIController.UIWindowName.TossWindow, TossWindow.For(weWin));
        if (Environment.GetEnvironmentVariable("SAVE") is not { Length: > 0 } file) return;
        Game.Service<Film>().Gap = 0.4;
        Game.Service<Film>().Begin(file);
        look.After(10, static () => Game.Service<Film>().End());
    }
}
