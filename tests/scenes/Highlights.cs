/*
 * Plays a whole match inside Build, without waiting for the host's own loop, while
 * HighlightManager records its balls, and then shows what was recorded. The played match is
 * destroyed before anything is shown, so all that follows reads only HighlightManager's Match.
 * Without a valid WHAT the menus open: the list of kept matches if KEPT is a number, else the
 * choice for this match. With a valid WHAT the chosen balls are replayed in the stadium at once.
 */
using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>
/// A match is played unseen, and can then be seen again: the choice, and behind WATCH its balls. CHOOSE=eFullInning opens another choice, KEPT=3 the
/// list of kept matches with so many of them. WHAT=eSixes shows those at once, SIDE=eMeAsBowler those of the other innings; PLACE=Indoor_Kolkata
/// NIGHT=1 LEFT=1 (all batters left-handed) say how it was played; SAVE=FILE.png keeps them as a strip of pictures.
/// </summary>
public sealed class Highlights : TestScene
{
    public override void Build()
    {
        var place = Enum.TryParse<StadiumName>(Environment.GetEnvironmentVariable("PLACE"), out var at) ? at : (StadiumName?)null;
        var (play, isOver) = (PlayedMatch.Begin(int.TryParse(Environment.GetEnvironmentVariable("SEED"), out var seed) ? seed : 1, place), false);
        // Handedness is set on the legends of both teams before the first Advance, so every
        // recorded ball is played with it. Any value of LEFT counts, not just 1.
        if (Environment.GetEnvironmentVariable("LEFT") != null)
            foreach (var data in new[] { play.Match.Fixture.mMyTeamData, play.Match.Fixture.mOpponentTeamData })
                foreach (var legend in data.characterSharedDataList) Legends.Get(legend.mCharacterId).isLefty = true;
        // Recording has to begin before the loop below, or the first balls would be missing from
        // the highlights.
        HighlightManager.Instance.Follow(play.Match, "Meera");
        // The loop ends only through this callback, so Build does not return until the match
        // raises Finished.
        play.Finished += _ => isOver = true;
        while (!isOver) Game.Current.Advance();
        play.Object.Destroy();
        EnvironmentManager.AddTemplates();
        BackendTables.TellOfLegends();
        var match = HighlightManager.Instance.Match;
        match.mIsNight = Environment.GetEnvironmentVariable("NIGHT") == "1";
        if (!Enum.TryParse<HighlightsStateFor>(Environment.GetEnvironmentVariable("WHAT"), out var what))
        {
            ScreenController.Instance.InitUIFrame(UIController.UIFor.eOutSideGamePlay);
            if (Environment.GetEnvironmentVariable("SAVE") is { Length: > 0 } picture)
            {
                Game.Service<Film>().Begin(picture);
                // The menus have no end of their own, so the strip is closed after four seconds of
                // real time.
                UIFrame.Instance!.After(4, static () => Game.Service<Film>().End()).InRealTime();
            }
            if (int.TryParse(Environment.GetEnvironmentVariable("KEPT"), out var kept))
            {
                // The kept list needs a winner, so it is worked out from the runs of both innings;
                // equal runs count as not won.
                match.mWon = match.mHighlightDataListMeAsBatter.Sum(static ball => ball.mScore.Runs)
                    > match.mHighlightDataListMeAsBowler.Sum(static ball => ball.mScore.Runs);
                for (var slot = 0; slot < kept; slot++) HighlightManager.Instance.OnClickSaveBtn(slot);
                UIFrame.Instance!.OpenWindow(UIController.UIWindowName.HighlightHistoryWindlow);
                return;
            }
            UIFrame.Instance!.OpenWindow(UIController.UIWindowName.InningHighlightWindow, new HighlightProperties(match, isKept: false));
            // The second tab is chosen at 0.1 seconds and the CHOOSE button pressed at 0.3, so
            // that the press falls on the side already chosen. Single throws unless exactly one
            // such control exists.
            if (Environment.GetEnvironmentVariable("SIDE") == nameof(HighlightsInningFor.eMeAsBowler))
                UIFrame.Instance!.After(0.1f, static () => Game.All<TabStrip>().Single().Chosen = 1);
            if (Environment.GetEnvironmentVariable("CHOOSE") is { Length: > 0 } choice)
                UIFrame.Instance!.After(0.3f, () => Game.All<Button>().Single(each => each.Name == choice).Click());
            return;
        }
        if (Environment.GetEnvironmentVariable("SAVE") is { Length: > 0 } file) Game.Service<Film>().Begin(file);
        var side = Enum.TryParse<HighlightsInningFor>(Environment.GetEnvironmentVariable("SIDE"), out var innings) ? innings : HighlightsInningFor.eMeAsBatter;
        HighlightReplay.LoadStadiumToShowHighlights(match, side, HighlightManager.Choose(match, side, what)).OnFinishInningHighlights +=
            static () => Game.Service<Film>().End();
    }
}
