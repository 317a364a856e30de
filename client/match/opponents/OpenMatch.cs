using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The match that the player is in. It lies on the disk from its beginning until the backend has answered to its result. Another player waits for
/// him who has closed his game, as long as for him whose line is broken. A match against the computer is lost then; it is only called off as long as
/// not a ball has been bowled, and once a day also when the game stopped without being asked to.
/// </summary>
/// <param name="Player">Another player at this device has nothing to do with it.</param>
/// <param name="Online">The id of a match between players; they have no report of their own.</param>
/// <param name="Report">The result, as text: a defeat, until there is another one.</param>
/// <param name="Stage">How far it is. Between players only the backend knows.</param>
/// <param name="Meeting">What leads him back into a match between players.</param>
public sealed record OpenMatch(string Player, string Online, string Report, OpenMatch.Stages Stage, Appointment? Meeting = null)
{
    /// <summary>No ball was bowled yet; it is played; its result holds, whatever comes.</summary>
    public enum Stages { Arranged, Running, Decided }

    internal const string Key = "OpenMatch";

    /// <summary>Nothing where its report cannot be read any more: that must keep nobody from his next match.</summary>
    public static OpenMatch? Kept => PlayerPrefsHelper.Read<OpenMatch>(Key) is { } kept && kept.Player == UserSession.Instance.UserId
        && (kept.Report == "" || kept.Result != null) ? kept : null;

    public BotMatchEndRequest? Result => PlayerPrefsHelper.Message<BotMatchEndRequest>(Report);

    public static void Keep(BotMatchEndRequest result, Stages stage = Stages.Decided) =>
        Keep(new OpenMatch(UserSession.Instance.UserId, "", Json.Write(result), stage));
    public static void Keep(string online) => Keep(new OpenMatch(UserSession.Instance.UserId, online, "", Stages.Decided));

    /// <summary>From now on he finds back into it.</summary>
    public static void Remember(Appointment meeting)
    {
        if (Kept is { Report: "" } open) Keep(open with { Meeting = meeting });
    }

    /// <summary>
    /// In whose house the player was in the middle of a match when his game ended, or that it was his own. He is led there once: nobody may be there any more.
    /// </summary>
    public static (Neighbour? House, bool IsOwn) TakeWayBack()
    {
        var longest = TimeSpan.FromHours(1);
        if (PlayerPrefsHelper.Read<OpenMatch>(Key) is not { Meeting: { } meeting } left || meeting is { House: null, IsInOwnHouse: false }) return default;
        Keep(left with { Meeting = meeting with { House = null, IsInOwnHouse = false } });
        return (TimeUtils.GetTime() - meeting.Began).Duration() < longest ? (meeting.House, meeting.IsInOwnHouse) : default;
    }

    /// <summary>He knows what it costs, and goes.</summary>
    public static void GiveUp()
    {
        if (Kept is { Stage: Stages.Running } running) Keep(running with { Stage = Stages.Decided });
    }

    /// <summary>The backend has answered to this result. Meanwhile another match may have begun.</summary>
    public static void Forget(string number)
    {
        if (Kept?.Result?.ProcessId == number) Preferences.Delete(Key);
    }

    /// <summary>The match between players has been settled, or has never been.</summary>
    public static void ForgetOnline()
    {
        if (Kept is { Report: "" }) Preferences.Delete(Key);
    }

    private static void Keep(OpenMatch match)
    {
        PlayerPrefsHelper.Keep(Key, match);
        Preferences.Save();
    }
}
