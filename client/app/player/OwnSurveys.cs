using System.Globalization;
using Api;

namespace Quorvale;

/// <summary>What the backend asks the player, and whether he has answered.</summary>
public sealed class OwnSurveys(UserSession player)
{
    private static ApiService Api => NetworkService.ApiService;

    /// <summary>By their ids, and whether their reward was claimed.</summary>
    public IDictionary<string, bool> GetSurveyClaimStatus() => player.myUser.GSurvey;

    /// <summary>Nobody who has never answered a survey has to look for it.</summary>
    public bool ShowSurveyAutomatic => player.myUser.GSurvey.Count == 0;

    /// <summary>The questions, and the address of the page that asks them. A page of the backend's own stands there without its host.</summary>
    /// <returns>Nothing without an answer; no survey where nobody asks anything.</returns>
    public async Task<(SurveyData? Survey, string Address)?> GetSurveyDetailsFromApi() => await Api.GetSurveyDetailsAsync(GetCurrentPlatform()) switch
    {
        null => null,
        { Details: [.., { Body.SUrl: { Length: > 0 } pattern } survey] } =>
            (survey, (pattern.StartsWith('/') ? AppConfig.Servers.Api : "") + Fill(pattern, player.UserId)),
        _ => (null, ""),
    };

    /// <summary>In such an address {0} stands for the player, and a brace that belongs to it is written twice.</summary>
    public static string Fill(string pattern, string userId)
    {
        try { return string.Format(CultureInfo.InvariantCulture, pattern, Uri.EscapeDataString(userId), "", ""); }
        catch (FormatException) { return pattern; }
    }

    /// <returns>Whether the backend has taken the answers. What they bring comes by letter.</returns>
    public async Task<bool> Answer(IEnumerable<int> chosen)
    {
        if (!await Api.AnswerSurveyAsync(chosen, Trouble.Tell)) return false;
        AnalyticsDetail.SurveyCompleted();
        await player.Refresh();
        return true;
    }

    /// <summary>What the backend calls this kind of machine; most have no name of their own there.</summary>
    private static string GetCurrentPlatform() => OperatingSystem.IsMacOS() ? "macplayer" : "";
}
