using System.Text.Json.Serialization;
using ONDEX.Internal;

namespace ONDEX;

public enum LoginScenario { Normal, AppPlatformBind, AccountSwap, GuestSwap }
public enum FacebookPermission { Profile, Email, Friends }
public enum VkPermission { Wall, Photos, Friends, Video, Notify, Pages, Status, Notes, Offline, Docs, Groups, Notifications, Stats, Email, Market }
public enum ThemeType { Default, Light, Dark }

/// <summary>Who has come in. Never to be logged: it holds what opens the account.</summary>
public class LoginResult : BaseResult
{
    /// <summary>By which way he has come in now; by none where the last player simply goes on.</summary>
    public AccountPlatform loginPlatform;

    public AccountPlatform originalPlatform, primaryPlatform;
    public string openId = "", accessToken = "";
    public long expiryTimeInSeconds;
}

public sealed class OnGetBindingTokenResult : LoginResult;

public sealed class OnFindBackGuestResult : BaseResult
{
    public string uid = "", password = "";
}

public sealed class GetAvailableLoginPlatformsResult : BaseResult
{
    public int[] platforms = [];
}

public sealed class OnGetPlatformBindingInfoResult : BaseResult
{
    public List<BoundedAccount> boundedAccounts = [];
    public List<int> availablePlatforms = [];
}

public sealed class BoundedAccount
{
    public int platform;
    public long createTime;
    public string uid = "";
    public AccountInfo accountInfo = new();
}

public sealed class AccountInfo
{
    public int gender;
    public string nickname = "", email = "", icon = "";
}

/// <summary>How somebody wants to come in. The platform's own wishes follow in the text after these two.</summary>
[JsonDerivedType(typeof(FacebookLoginParams)), JsonDerivedType(typeof(VkLoginParams)), JsonDerivedType(typeof(VellorLoginParams)),
    JsonDerivedType(typeof(EmailLoginParams)), JsonDerivedType(typeof(PasswordLoginParams)),
 JsonDerivedType(typeof(TwitterLoginParams)), JsonDerivedType(typeof(AppleLoginParams))]
public class LoginParams(AccountPlatform platform, LoginScenario loginScenario)
{
    [JsonPropertyOrder(-2)] public AccountPlatform platform = platform;
    [JsonPropertyOrder(-1)] public LoginScenario loginScenario = loginScenario;

    public string Serialize() => BridgeText.Write(this);
}

/// <param name="permissions">All of them where none are named.</param>
public sealed class FacebookLoginParams(List<FacebookPermission>? permissions = null) : LoginParams(AccountPlatform.Facebook, LoginScenario.Normal)
{
    public List<FacebookPermission> facebookPermissions = permissions ?? [.. Enum.GetValues<FacebookPermission>()];
}

/// <param name="permissions">All of them where none are named.</param>
public sealed class VkLoginParams(List<VkPermission>? permissions = null) : LoginParams(AccountPlatform.Vkontakte, LoginScenario.Normal)
{
    public List<VkPermission> vkPermissions = permissions ?? [.. Enum.GetValues<VkPermission>()];
}

public sealed class VellorLoginParams(string pageTitle) : LoginParams(AccountPlatform.Vellor, LoginScenario.Normal)
{
    public static VellorLoginParams Default { get; } = new("Vellor");

    public string pageTitle = pageTitle;
}

public sealed class EmailLoginParams(string pageTitle, bool shouldShowConnect) : LoginParams(AccountPlatform.Email, LoginScenario.Normal)
{
    public static EmailLoginParams DefaultParam { get; } = new(" ", false);

    public bool shouldShowConnect = shouldShowConnect;
    public string pageTitle = pageTitle;
}

/// <summary>The game has its own form for name and password, in its own look: they come along.</summary>
public sealed class PasswordLoginParams(string address, string password) : LoginParams(AccountPlatform.Email, LoginScenario.Normal)
{
    public string address = address, password = password;
}

public sealed class TwitterLoginParams(bool forceWebBasedLogin) : LoginParams(AccountPlatform.Twitter, LoginScenario.Normal)
{
    public static TwitterLoginParams DefaultParam { get; } = new(true);

    public bool forceWebBasedLogin = forceWebBasedLogin;
}

public sealed class AppleLoginParams(string pageTitle) : LoginParams(AccountPlatform.Apple, LoginScenario.Normal)
{
    public static AppleLoginParams DefaultParam { get; } = new("");

    public string pageTitle = pageTitle;
}

/// <summary>Several ways at once, and which stands first.</summary>
public sealed class AggregatedLoginParams
{
    public List<LoginParams> loginParamsList = [];
    public List<uint> platformPriorityList = [];

    public string Serialize() => BridgeText.Write(this);
}
