using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// What the game has kept for a player on this computer, beside what the backend knows: his settings, what he was told already, his kept matches,
/// and what the backend has not heard yet. When he logs out it makes room for the next one, and it comes back with him.
/// </summary>
public static class Belongings
{
    private const string Kept = "BelongingsOf_";

    /// <summary>They tell of a moment that is over by then.</summary>
    private static readonly string[] Passing = [AppService.PauseTime, AppService.SessionID, AppService.AccountID];

    public static void PutAside()
    {
        var all = Preferences.All.Where(static each => !Stays(each.Key)).ToDictionary();
        Preferences.DeleteAll(but: Stays);
        if (UserSession.Instance.UserId is not { Length: > 0 } player) return;
        // Whoever goes twice before the game has begun anew keeps what he had the first time.
        foreach (var (name, value) in Read(player)) all.TryAdd(name, value);
        PlayerPrefsHelper.Keep(Kept + player, all);
    }

    /// <summary>His account is gone. What his parents have set, and what waits for others, is not his to take along.</summary>
    public static void Forget() => Preferences.DeleteAll(but: Stays);

    private static bool Stays(string name) => IsOfComputer(name) || IsOfOthers(name);

    /// <summary>Whoever plays on it: how well it draws, which servers it knows, and that it has a number of its parents'.</summary>
    private static bool IsOfComputer(string name) =>
        ServerAddresses.Keeps(name) || name is GameConfig.GameVersion or ParentsNumber.Key or FullScreen.Key
        || DeviceIdentification.Keeps(name);

    /// <summary>He is back. What has been set since he came counts more.</summary>
    public static void BringBack(string player)
    {
        foreach (var (name, value) in Read(player))
            if (!Preferences.Has(name) && !Passing.Contains(name)) Preferences.Set(name, value);
        Preferences.Delete(Kept + player);
    }

    /// <summary>What he has seen last, and what is news to him: in another house he has other coins, trophies and places than at home.</summary>
    private static readonly string[] Seen =
    [
        HudPanel.Coins, HudPanel.Gems, TrophyCounter.Key, TrophyRoadWindow.Seen, Constants.PlayerPrefNames.LeagueRankChangeBy,
        Constants.PlayerPrefNames.LbRankChangeBy, Constants.PlayerPrefNames.CurrentLeagueNumber, Constants.PlayerPrefNames.TopScorerSessionLastRank,
        Constants.PlayerPrefNames.DailyRewardAutoPop, Constants.PlayerPrefNames.NewTeamBadge, Constants.PlayerPrefNames.InventoryNewTag,
    ];

    /// <summary>What belongs to one team alone: what it has seen, what it wears, and whom it sends into an event.</summary>
    private static bool IsOfTeam(string name) => !name.Contains(Owned, StringComparison.Ordinal) && (Seen.Contains(name) || name == Trunk.Untold
        || Trunk.IsPlace(name) || name.StartsWith("Event", StringComparison.Ordinal) && IsPrecious(name));

    private const string Owned = " of ";

    /// <summary>Somebody else plays here now, or the same one elsewhere: what belongs to the team from there waits until it is back.</summary>
    public static void Greet(string player)
    {
        const string Seer = "SeenBy";
        var before = Preferences.GetText(Seer);
        if (before == player) return;
        var (all, mine) = (Preferences.All.Keys.ToArray(), Owned + player);
        if (before != "")
            foreach (var name in all.Where(IsOfTeam)) Move(name, name + Owned + before);
        foreach (var name in all.Where(name => name.EndsWith(mine, StringComparison.Ordinal))) Move(name, name[..^mine.Length]);
        Preferences.Set(Seer, player);

        static void Move(string from, string to)
        {
            Preferences.Set(to, Preferences.GetText(from));
            Preferences.Delete(from);
        }
    }

    private static Dictionary<string, string> Read(string player) => PlayerPrefsHelper.Read<Dictionary<string, string>>(Kept + player) ?? [];

    /// <summary>
    /// What nobody can give back: records and kept matches, what was paid for an event, what the backend has not heard yet, what the desktop will
    /// remind of, and the number that parents have set; and that he does not want to be counted. All else is a setting, a hint or a count, and
    /// begins anew with a new version.
    /// </summary>
    private static readonly string[] Precious =
    [
        "HighlightDataUserProfile", "RecordSix_", "AchievementTold_", "EventSquadList", "EventPuchaseListV2", "TopScorerCurrentMatchScore",
        "OpenMatch", "UnseenResult",
        "SquadToSave", "TutorialProgressToSave", Trunk.Untold, MatchReports.Key, "Notifications", ParentsNumber.Key,
        nameof(SettingData.isAnalytics), FullScreen.Key,
    ];

    public static bool IsPrecious(string name) =>
        ServerAddresses.Keeps(name) || IsOfOthers(name)
        || Array.Exists(Precious, each => name.StartsWith(each, StringComparison.Ordinal)) || Trunk.IsUntold(name);

    /// <summary>Waits for somebody who is not here.</summary>
    private static bool IsOfOthers(string name) => name.StartsWith(Kept, StringComparison.Ordinal);
}
