using Api;

namespace Quorvale.Tests;

/// <summary>Matches against the computer of which only the backend knows.</summary>
public static class UnseenMatch
{
    public static async Task Win()
    {
        var tours = DataContainer.Instance.toursData;
        tours.currentTourIndex = 0;
        UserSession.Instance.mIsMatchEndRewardUpdatedLocally = false;
        var found = await NetworkService.ApiService.GetRandomBotAsync(0, tours.GetCurrentTourId(), new TeamDataBot(), 1, nameof(StadiumName.Outdoor_Mumbai));
        await MatchManager.Instance.InitSetResultForDummyUser(new BotMatchEndRequest { IsUserWin = true, UserRuns = 9, OpponentUserId = found!.BotData.UserId });
    }
}
