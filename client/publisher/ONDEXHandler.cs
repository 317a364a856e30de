using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The one door to what lies outside the game: the player's account, the store, the browser, pictures and words for others. Whoever has something better
/// than this desktop puts it in the place of one of these clients; the game itself stays as it is.
/// </summary>
public static class ONDEXHandler
{
    public static SDK UtilityClient => Game.Service<SDK>();
    public static ONDEXSecurityVerifier SecurityVerifierClient => Game.Service<ONDEXSecurityVerifier>();
    public static ONDEXShare ShareClient => Game.Service<ONDEXShare>();
    public static ONDEXWebView WebViewClient => Game.Service<ONDEXWebView>();
    public static ONDEXRedemption RedemptionClient => Game.Service<ONDEXRedemption>();
    public static IONDEXPay PaymentClient => Game.Service<HomeStore>();

    /// <param name="enableLog">Whether the clients tell what they do.</param>
    public static void InitSDK(bool enableLog) => UtilityClient.Init(enableLog);

    /// <summary>Whoever has asked hears it once, in a later frame, whatever the answer is.</summary>
    internal static void Answer<T>(Action<T>? completion, T result)
    {
        if (completion != null) Game.Current.MainThread.Post(() => completion(result));
    }
}
