namespace Quorvale;

/// <summary>Who has come in. Never to be logged: it holds what opens the account.</summary>
public sealed class LoginResult : BaseResult
{
    /// <summary>By which way he has come in now; by none where the last player simply goes on.</summary>
    public AccountPlatform loginPlatform;

    public AccountPlatform primaryPlatform;
    public string openId = "", accessToken = "";
}

/// <summary>The game has its own form for name and password, in its own look: they come along.</summary>
public sealed class PasswordLoginParams
{
    public AccountPlatform platform = AccountPlatform.Email;
    public string address = "", password = "";
}
