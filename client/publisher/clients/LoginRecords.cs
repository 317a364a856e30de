namespace Quorvale;

public enum LoginScenario { Normal = 0, AppPlatformBind = 1, AccountSwap = 2, GuestSwap = 3 }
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
    public AccountPlatform[] platforms = [];
}

public sealed class OnGetPlatformBindingInfoResult : BaseResult
{
    public List<BoundedAccount> boundedAccounts = [];
    public List<AccountPlatform> availablePlatforms = [];
}

public sealed class BoundedAccount
{
    public AccountPlatform platform;
    public long createTime;
    public string uid = "";
    public AccountInfo accountInfo = new();
}

public sealed class AccountInfo
{
    public int gender;
    public string nickname = "", email = "", icon = "";
}

/// <summary>What a way into an account wants to know beforehand.</summary>
public class LoginParams(AccountPlatform platform, LoginScenario loginScenario = LoginScenario.Normal)
{
    public AccountPlatform platform = platform;
    public LoginScenario loginScenario = loginScenario;

    public string Serialize() => BridgeText.Write(this);
}

public sealed class FacebookLoginParams(List<FacebookPermission>? permissions = null) : LoginParams(AccountPlatform.Facebook)
{
    public List<FacebookPermission> facebookPermissions = permissions ?? [.. Enum.GetValues<FacebookPermission>()];
}

public sealed class VkLoginParams(List<VkPermission>? permissions = null) : LoginParams(AccountPlatform.Vkontakte)
{
    public List<VkPermission> vkPermissions = permissions ?? [.. Enum.GetValues<VkPermission>()];
}

public sealed class VellorLoginParams(string pageTitle) : LoginParams(AccountPlatform.Vellor)
{
    public static VellorLoginParams Default { get; } = new("Vellor");
    public string pageTitle = pageTitle;
}

public class EmailLoginParams(string pageTitle, bool shouldShowConnect) : LoginParams(AccountPlatform.Email)
{
    public static EmailLoginParams DefaultParam { get; } = new(" ", false);
    public bool shouldShowConnect = shouldShowConnect;
    public string pageTitle = pageTitle;
}

/// <summary>The game has its own form for name and password, in its own look: they come along.</summary>
public sealed class PasswordLoginParams(string address, string password) : EmailLoginParams(" ", false)
{
    public string address = address, password = password;
}

public sealed class TwitterLoginParams(bool forceWebBasedLogin) : LoginParams(AccountPlatform.Twitter)
{
    public static TwitterLoginParams DefaultParam { get; } = new(true);
    public bool forceWebBasedLogin = forceWebBasedLogin;
}

public sealed class AppleLoginParams(string pageTitle) : LoginParams(AccountPlatform.Apple)
{
    public static AppleLoginParams DefaultParam { get; } = new("");
    public string pageTitle = pageTitle;
}

public sealed class AggregatedLoginParams
{
    public List<LoginParams> loginParamsList = [];
    public List<uint> platformPriorityList = [];

    /// <summary>Each way with all that it asks for.</summary>
    public string Serialize() => $$"""{"loginParamsList":[{{string.Join(',', loginParamsList.Select(static each => each.Serialize()))}}],"platformPriorityList":[{{string.Join(',', platformPriorityList)}}]}""";
}
