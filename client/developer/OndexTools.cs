using ONDEX;
using ONDEX.Internal;
using Quorvale;
using Quorvale.Engine;

namespace ONDEX_Internal;

/// <summary>In a game for those who make it, the clients tell what they do.</summary>
public sealed class ONDEXInitilization : GenericSingleton<ONDEXInitilization>
{
    protected override void OnCreated()
    {
        base.OnCreated();
        if (Instance == this) Init();
    }

    public static void Init()
    {
        ONDEXHandler.InitSDK(enableLog: true);
        ONDEXManager.SetEnvironment(OndexEnvironment.Test);
    }

    public static void SetEditorSettings() { }
}

/// <summary>Logs in by hand and writes down what comes of it; never what opens the account.</summary>
public sealed class OndexLoginGuest : GenericSingleton<OndexLoginGuest>
{
    private int traced;

    public static void Init() { }
    public static void OnLoginButtonClicked() { }

    public void Login(AccountPlatform platform) => ONDEXHandler.LoginClient.Login(platform, OnLoginCallback);

    /// <summary>The player of the last time, and what he has paid for and not got.</summary>
    public void RestoreLogin() => ONDEXHandler.LoginClient.RestoreLogin(OnRestoreLoginCallback);

    public void OnLoginCallback(LoginResult result)
    {
        Log.Error($"{++traced}: a login was answered");
        Log.Error($"{(result.IsSuccess ? "Login success: " : "Login failed: ")}{result.GetType().Name}");
    }

    public void OnRestoreLoginCallback(LoginResult result)
    {
        OnLoginCallback(result);
        IAPManager.Instance.ScanInventory();
    }
}
