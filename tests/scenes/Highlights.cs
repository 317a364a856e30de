using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>A match is played unseen, and can then be seen again: the choice, and behind WATCH its balls. WHAT=eSixes shows those at once; SAVE=FILE.png keeps them as a strip of pictures.</summary>
public sealed class Highlights : TestScene
{
    public override void Build()
    {
        var (play, isOver) = (PlayedMatch.Begin(int.TryParse(Environment.GetEnvironmentVariable("SEED"), out var seed) ? seed : 1), false);
        HighlightManager.Instance.Follow(play.Match, "Meera");
        play.Finished += _ => isOver = true;
        while (!isOver) Game.Current.Advance();
        play.Object.Destroy();
        PlaceView.AddTemplates();
        var match = HighlightManager.Instance.Match;
        if (!Enum.TryParse<HighlightsStateFor>(Environment.GetEnvironmentVariable("WHAT"), out var what))
        {
            ScreenController.Instance.InitUIFrame(UIController.UIFor.eOutSideGamePlay);
            if (Environment.GetEnvironmentVariable("SAVE") is { Length: > 0 } picture)
            {
                Game.Service<Film>().Begin(picture);
                UIFrame.Instance!.After(1.6f, static () => Game.Service<Film>().End()).InRealTime();
            }
            UIFrame.Instance!.OpenWindow(UIController.UIWindowName.InningHighlightWindow, new HighlightProperties(match, isKept: false));
            return;
        }
        if (Environment.GetEnvironmentVariable("SAVE") is { Length: > 0 } file) Game.Service<Film>().Begin(file);
        HighlightReplay.Begin(match, HighlightsInningFor.eMeAsBatter, HighlightManager.Choose(match, HighlightsInningFor.eMeAsBatter, what)).Finished += static () => Game.Service<Film>().End();
    }
}
