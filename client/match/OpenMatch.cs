using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The match that the player is in. It lies on the disk from its beginning until the backend has answered to its result: whoever closes the
/// game instead of playing on has lost it. Against the computer it is only called off as long as not a ball has been bowled.
/// </summary>
/// <param name="Player">Another player at this device has nothing to do with it.</param>
/// <param name="Online">The id of a match between players; they have no report of their own.</param>
/// <param name="Report">The result, as text: a defeat, until there is another one.</param>
/// <param name="Counts">The first ball has been bowled.</param>
public sealed record OpenMatch(string Player, string Online, string Report, bool Counts)
{
    internal const string Key = "OpenMatch";

    public static OpenMatch? Kept => PlayerPrefsHelper.Read<OpenMatch>(Key) is { } kept && kept.Player == UserSession.Instance.UserId ? kept : null;

    public BotMatchEndRequest? Result => Report == "" ? null : Json.Read<BotMatchEndRequest>(Report);

    public static void Keep(BotMatchEndRequest result, bool counts = true) => Keep(new OpenMatch(UserSession.Instance.UserId, "", Json.Write(result), counts));
    public static void Keep(string online) => Keep(new OpenMatch(UserSession.Instance.UserId, online, "", Counts: true));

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
