/*
 * Plays a seeded match between two squads, with a scripted player at the controls, and stops at
 * one of two screens. Build itself advances the game in a loop until the wanted moment has come,
 * so it returns only with that screen up. Filming, if asked for, starts after that.
 */
using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>What is read after a match: the break between the innings, and with SUMMARY=1 the scorecard. SAVE=FILE.png keeps a picture.</summary>
public sealed class Scorecards : TestScene
{
    public override void Build()
    {
        BackendTables.Tell();
        UserSession.Instance.Username = "Mighty Drivers";
        BackendTables.TellOfLegends();
        // The value is not read: SUMMARY=0 also plays to the end.
        var played = Environment.GetEnvironmentVariable("SUMMARY") != null;
        EnvironmentManager.Build(nameof(StadiumName.Outdoor_Mumbai));
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam,
            Seed: 3, Stadium: StadiumName.Outdoor_Mumbai));
        play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (play.Match, Skill.Of("good"), 3));
        var isOver = false;
        play.Finished += _ => isOver = true;
        while (played ? !isOver : Game.First<FirstInningEndPanel>() == null) Game.Current.Advance();
        if (played) new MatchSummaryPanel(new Canvas("Card", order: 10), play.Match.scoreboard, play.Match.Fixture.myteamWin, static () => { });
        if (Environment.GetEnvironmentVariable("SAVE") is not { Length: > 0 } file) return;
        Game.Service<Film>().Begin(file);
        // The film ends after 2.2 seconds of real time, whatever the match clock does.
        play.Object.After(2.2f, static () => Game.Service<Film>().End()).InRealTime();
    }
}
