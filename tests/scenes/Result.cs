/*
 * Fills the session, the tours and the scoreboard with made-up figures and then shows the panel
 * that ends a match, without a match being played. Environment variables choose the outcome first,
 * because coins, trophies and the panel's own score depend on it. The panel is made last, when the
 * data and the film are ready. Two timers follow: one may press a key, the other ends the film.
 */
using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>
/// The result of a match as players see it; LOST=1 shows a defeat, OPENS=1 a victory that opens a tour, PRESS=NAME presses a key after two seconds,
/// HOW=eWinByDisconnected what decided it, TIE="4 4 w w w/6 2 w w w" what both sides made in a tie. SAVE=FILE.png keeps it as a strip of pictures.
/// </summary>
public sealed class Result : TestScene
{
    public override void Build()
    {
        BackendTables.Tell();
        BackendTables.TellOfLegends();
        RemoteConfigService.Instance.InitialiseServices();
        ScreenController.Instance.InitUIFrame(UIController.UIFor.eOutSideGamePlay);
        DataContainer.Instance.toursData.currentTourIndex = PlayedMatch.UsualTour;
        MatchManager.Instance.MeetCoach();
        // The mere presence of the variable counts, so LOST=0 is a defeat too.
        var won = Environment.GetEnvironmentVariable("LOST") == null;
        GameFlowManager.Instance.mGameWinThrough =
            Enum.Parse<GameWinThrough>(Environment.GetEnvironmentVariable("HOW") ?? nameof(GameWinThrough.eNormalWinHighScore));
        // Needs exactly two parts around one slash; what they add up to then replaces whatever
        // LOST and HOW said.
        if (Environment.GetEnvironmentVariable("TIE")?.Split('/') is [var first, var second])
        {
            var book = Game.Service<Scoreboard>();
            LateChase.Count(book.Judge, first);
            // The innings has to close between the two counts, or both strings would go to the
            // same side. The verdict is read after both; if the book has none, it becomes a defeat
            // by the highest individual score.
            book.InnningsOver();
            LateChase.Count(book.Judge, second);
            (won, GameFlowManager.Instance.mGameWinThrough) = book.Verdict ?? new Verdict(false, GameWinThrough.eWinbyDrawHighestIndivisualScore);
        }
        (UserSession.Instance.Coins, UserSession.Instance.Trophy) = won ? (2900, 215) : (1900, 191);
        foreach (var booster in new[] { ConsumableType.eBattingPowerPlay, ConsumableType.eBowlingFogOnMinimap })
        {
            // Each booster is put among the player's goods before it is chosen, and both are
            // chosen before UseUp, so the result follows a match with two boosters spent.
            UserSession.Instance.myUser.VirtualGoods.Consumables.Add(new Api.Consumable { Id = booster.ToString(), Type = (int)booster, Units = 2 });
            SelectedConsumables.Mine.Choose(booster);
        }
        _ = SelectedConsumables.Mine.UseUp();
        if (Environment.GetEnvironmentVariable("OPENS") != null)
        {
            UserSession.Instance.MaxTrophy = 215;
            var tour = DataContainer.Instance.toursData.ToursDataList[PlayedMatch.UsualTour + 1].tourId;
            // 210 lies between the 191 trophies of a defeat and the 215 of a victory, so a victory
            // has passed this milestone. Its reward names the tour that follows the usual one in
            // the list.
            DataContainer.Instance.trophyHolder.MilestoneList.Add(new Api.TrophiesMilestonesData { Trophy = 210,
                BaseRewards = new() { OtherItems = { new Api.MilestoneRewards { Type = "tour_unlock", Id = tour } } } });
        }
        UserSession.Instance.MatchPlayed = 5;
        Game.Service<Scoreboard>().myTeamStats.batsmanStats.Add(new BattingStats(CharacterId.Dorez) { totalRuns = 21, isStarPlayer = true });
        Game.Service<Scoreboard>().oppnTeamStats.batsmanStats.Add(new BattingStats(CharacterId.Dorez) { totalRuns = 17 });
        Game.Service<Scoreboard>().oppnTeamStats.bowlerStats.Add(new BowlingStats(CharacterId.Dorez) { wicketDeliveries = { new BallData() } });
        if (Environment.GetEnvironmentVariable("SAVE") is { Length: > 0 } file) Game.Service<Film>().Begin(file);
        new MatchEndPanel(new Canvas("Result")).Init(new FinalScore(won, false, 34, 1, 9, 31, 2, 12, 1900,
            200) { Advice = "7 STROKES CAME TOO EARLY: HIT A MOMENT LATER" });
        if (Environment.GetEnvironmentVariable("PRESS") is { } key) new SceneObject("Finger").After(2, () => Game.Current.See(key).Click());
        // PRESS acts after two seconds, which leaves about three seconds of what it led to in the
        // strip.
        new SceneObject("End").After(5, static () => Game.Service<Film>().End());
    }
}
