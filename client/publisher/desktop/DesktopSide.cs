/*
 * Takes calls named by type and method and passes each to the handler registered for that type.
 * DesktopSide looks the type up in a table filled once by its constructor; the handler then reads
 * its arguments by position. Quick questions are answered by the return value, while other work
 * reports through ONDEXHandler.Send under an event name and returns null. DesktopEntry speaks for
 * the machine, and DesktopFriends reads the friends that DataContainer holds.
 */
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using ONDEX;
using ONDEX.Internal;
using ONDEX.Logger;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>One class of the machine's side.</summary>
internal interface INativeClass
{
    /// <summary>
    /// Handlers cast the arguments they read, so order and exact type matter: a boxed long where an
    /// int is cast throws InvalidCastException.
    /// </summary>
    object? Call(string method, object?[] with);
}

/// <summary>What a desktop does for the clients, a class for each subject. What it can't do it refuses, so that nobody waits for nothing.</summary>
public sealed class DesktopSide : NativeSide
{
    private readonly Dictionary<string, INativeClass> classes;

    public DesktopSide()
    {
        // These three are made once and entered under several names, so whatever state they hold
        // is shared between those names.
        var (accounts, hands, store) = (new DesktopAccounts(), new DesktopHands(), new HomeStore());
        classes = new()
        {
            ["SdkEntry"] = new DesktopEntry(), ["LoginDelegate"] = accounts, ["BindDelegate"] = accounts, ["features.SecurityVerifierFeature"] = accounts,
            ["features.IAP"] = store, ["features.GoogleIAP"] = store, ["ShareDelegate"] = hands, ["WebView"] = hands,
            ["features.FriendsFeature"] = new DesktopFriends(),
            ["features.ParentalControlFeature"] = new ParentsNumber(), ["features.RegistrationFormFeature"] = new AgeForm(),
            ["features.AnnouncementFeature"] = new ClubNews(), ["features.InAppReviewFeature"] = new StarsForm(),
            ["features.RedemptionFeature"] = new GiftCodes(),
            ["features.FacebookLoggerDelegate"] = new Nobody(),
        };
    }

    /// <summary>
    /// A type that is not in the table throws KeyNotFoundException, so a new one must be entered in
    /// the constructor first.
    /// </summary>
    public override object? Call(string type, string method, params object?[] arguments) => classes[type].Call(method, arguments);

    /// <summary>A company that shall learn nothing of the player.</summary>
    private sealed class Nobody : INativeClass
    {
        /// <summary>
        /// The entry has to exist although it does nothing: without it the lookup by type would
        /// throw.
        /// </summary>
        public object? Call(string method, object?[] with) => null;
    }
}

/// <summary>The machine itself.</summary>
internal sealed class DesktopEntry : INativeClass
{
    private int environment;

    /// <summary>
    /// LC_ALL goes before LANG, and the encoding is cut off: "de_DE.UTF-8" gives "de_DE". "C.UTF-8"
    /// leaves "C", which is too short, and "POSIX" is turned down by name; both fall back to the
    /// installed culture, and to "en" where that has no name.
    /// </summary>
    private static string Locale =>
        (Environment.GetEnvironmentVariable("LC_ALL") ?? Environment.GetEnvironmentVariable("LANG")
            ?? "").Split('.')[0] is { Length: > 1 } told and not "POSIX" ? told
        : CultureInfo.InstalledUICulture.Name is { Length: > 0 } installed ? installed
        : "en";

    /// <summary>Keys, domains and how often a login is looked at: the game's own backend needs none of them.</summary>
    public object? Call(string method, object?[] with)
    {
        switch (method)
        {
            case "init": OndexLogger.Info(static () => $"The clients are ready, in {Locale}"); break;
            case "getNativeSDKVersion": return AppConfig.Version;
            case "getDefaultLocale": return Locale;
            // The first 32 of 64 hex digits of a SHA-256 hash. The same device gets the same
            // answer each time; changing the prefix would give every device another identity.
            case "getDeviceID": return Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes("figures " + Device.Instance.Id)))[..32];
            case "isPlatformAppInstalled": return false;
            case "getChannelSource": return (int)ChannelSource.Unknown;
            case "setEnvironment": environment = (int)with[0]!; break;
            case "getEnvironment": return environment;
            case "showToast": GenericToastMsg.Instance.ShowToast(ToastIcon.None, (string)with[0]!); break;
            case "openDebugAssistant": DeveloperDesk.Instance?.Turn(); break;
        }
        return null;
    }
}

/// <summary>Friends of the game itself: no other platform tells who they are.</summary>
internal sealed class DesktopFriends : INativeClass
{
    private const int Here = (int)AccountPlatform.Guest;

    public object? Call(string method, object?[] with)
    {
        var friends = DataContainer.Instance.friendsData.friends.Select(static friend => friend.User).ToArray();
        // The second answer keeps the order of the friends list, not of the ids asked for. Ids
        // that belong to no friend drop out, and an id given twice yields one entry.
        if (method == "loadInGameFriendGroups")
            ONDEXHandler.Send("OnLoadAppFriendGroups", new GetFriendsGroupResult { data = [new() { platform = Here,
                friends = [.. friends.Select(static friend => friend.Username)], uids = [.. friends.Select(static friend => friend.Id)] }] });
        else
            ONDEXHandler.Send("OnLoadGroupFriendsInfo", new GetFriendsInfoResult
            {
                data = [.. friends.IntersectBy((string[])with[0]!, static friend => friend.Id)
                    .Select(static friend => new FriendsInfo { platform = Here, uid = friend.Id, nickname = friend.Username, icon = friend.ProfileImage })],
            });
        return null;
    }
}
