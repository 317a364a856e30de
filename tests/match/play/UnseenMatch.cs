using Api;

namespace Quorvale.Tests;

/// <summary>Matches against the computer of which only the backend knows.</summary>
public static class UnseenMatch
{
    public static async Task Win()
    {
        var tours = DataContainer.Instance.toursData;
        tours.currentTourIndex = 0;
        UserSession.Instance.Earnings.Expect();
        var found = await NetworkService.ApiService.GetRandomBotAsync(0, tours.GetCurrentTourId(), new TeamDataBot(), 1, nameof(StadiumName.Outdoor_Mumbai));
        await BotResults.InitSetResultForDummyUser(new BotMatchEndRequest { IsUserWin = true, UserRuns = 9,
            OpponentUserId = found!.BotData.UserId });
    }

    /// <summary>Wins one in which every legend of the squad did something to remember; the first batter and the last bowler were its stars.</summary>
    public static async Task WinWithFigures()
    {
        await Win();
        var squad = UserSession.Instance.Squad;
        var figures = squad.Select((id, i) => DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(id)!.isbatsman
            ? new Api.MatchPlayedCharStats { Id = id, MatchWins = 1, TotalRuns = 61 - 9 * i, HighestScore = 61 - 9 * i, Sixes = 6, Fours = 4,
                HalfCenturies = i == 0 ? 1 : 0, StrikeRate = 244, AbilitiesUsed = 2, StarsEarned = i == 0 ? 1 : 0 }
            : new Api.MatchPlayedCharStats { Id = id, MatchWins = 1, TotalOvers = 2, TotalWickets = i - 3, BowledOut = i - 3, MaidenOvers = i / 6,
                DotBalls = 5, Economy = 7.5f, BowlingAverage = 9, BestFigure = $"15/{i - 3}", StarsEarned = i == squad.Count - 1 ? 1 : 0 });
        await NetworkService.ApiService.UpdateCharacterStatsAsync(new Api.UpdateCharacterStatsRequest { MatchCharStats = { figures } },
            static error => Engine.Log.Warn(error.Message));
    }
}
