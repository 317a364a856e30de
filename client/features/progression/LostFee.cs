using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// What a player loses in one of the first tours before he has won there comes back to him. This computer keeps how much it is; several defeats
/// in a row come back together.
/// </summary>
public static class LostFee
{
    /// <summary>How many more matches than the last one were lost since the player got his coins back.</summary>
    private const string RematchCounter = Constants.PlayerPrefNames.RematchCounter;

    /// <summary>He has lost there once more.</summary>
    public static void Keep(TourData tour, int coins)
    {
        var isAgain = tour.tourFirstWinState == TourData.TourFirstWinState.Match_Loss;
        Preferences.Set(RematchCounter, isAgain ? Preferences.GetInt(RematchCounter) + 1 : 0);
        Preferences.Set(KeptFor(tour), isAgain ? Preferences.GetInt(KeptFor(tour)) + coins : coins);
        tour.tourFirstWinState = TourData.TourFirstWinState.Match_Loss;
    }

    public static int Of(TourData tour) => Preferences.GetInt(KeptFor(tour)) is > 0 and var kept ? kept : tour.fee * (1 + Preferences.GetInt(RematchCounter));

    /// <summary>Once he has won there, nothing comes back any more: whoever plays on at once has his coins before he can.</summary>
    public static async Task<bool> GiveBack(TourData tour, Action<ApiResponseException>? complain)
    {
        if (await NetworkService.ApiService.ClaimShieldReward(tour.tourId, complain) is not { } reply) return false;
        AllRewardGiverAndHandler.Book(reply, RewardPlace.Match);
        tour.tourFirstWinState = TourData.TourFirstWinState.None;
        Preferences.Set(RematchCounter, 0);
        Preferences.Set(KeptFor(tour), 0);
        return true;
    }

    private static string KeptFor(TourData tour) => $"LostCoins_{tour.tourId}";
}
