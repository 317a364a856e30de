using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>A good player takes over whenever a match begins, so that one sees what follows it; W wins it at once, and L ends the week of the league.</summary>
public sealed class WholeGame : OwnGame
{
    private PhysicsSceneManager? seen;

    protected override void Help()
    {
        if (Game.Current.Host.KeysPressed.Contains(Key.L)) _ = EndWeek();
        if (PhysicsSceneManager.Instance is not { } match) return;
        if (Game.Current.Host.KeysPressed.Contains(Key.W)) match.Fixture.OnMatchForfeit(aIsMyTeamWin: true);
        if (match == seen) return;
        seen = match;
        match.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill) = (match, Skill.Of("good")));
    }

    /// <summary>As if this week's table were the last one, and the player had gone up.</summary>
    private static async Task EndWeek()
    {
        var league = LeagueApiFetch.Instance!;
        await league.FetchLeagueList();
        if (await league.GetCurrentLeagueInfo() is not { } last) return;
        var next = last.Clone();
        next.UserRecords[0].LeagueDivision++;
        league.getLastLeagueInfo!.UserRecords.Add(last.UserRecords);
        UIFrame.Instance!.OpenWindow(UIController.UIWindowName.LeagueLastWeekStanding, new LeagueLastWeekProperties(last, next));
    }
}
