using System.Reflection;
using ONDEX.Internal;
using ONDEX.Logger;
using Quorvale.Engine;

namespace ONDEX;

/// <summary>
/// The one door to what lies outside the game: the player's account, the store, the browser, pictures and words for others. Each client is made when
/// it is first asked for, and lives as long as the game. What the machine answers comes in here, and goes to whoever waits for it.
/// </summary>
public sealed partial class ONDEXHandler : Component
{
    public new const string Name = "ONDEXHandler";

    /// <summary>Every answer that a machine may give, by its name.</summary>
    private static readonly Dictionary<string, Action<ONDEXHandler, string>> Answers =
        typeof(ONDEXHandler).GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly)
        .Where(static method => method.ReturnType == typeof(void) && method.GetParameters() is [{ ParameterType: var only }] && only == typeof(string))
        .ToDictionary(static method => method.Name, static method => method.CreateDelegate<Action<ONDEXHandler, string>>());

    private readonly Queue<Action> ExecutionQueue = new();

    private static ONDEXLogin Login => Game.Service<ONDEXLogin>();
    private static ONDEXSecurityVerifier SecurityVerifier => Game.Service<ONDEXSecurityVerifier>();
    private static ONDEXParentalControl ParentalControl => Game.Service<ONDEXParentalControl>();
    private static ONDEXInAppReview InAppReview => Game.Service<ONDEXInAppReview>();
    private static ONDEXBind Bind => Game.Service<ONDEXBind>();
    private static ONDEXFriends Friends => Game.Service<ONDEXFriends>();
    private static ONDEXPush Push => Game.Service<ONDEXPush>();
    private static ONDEXShare Share => Game.Service<ONDEXShare>();
    private static SDK SDK => Game.Service<SDK>();
    private static ONDEXAnnouncement Announcement => Game.Service<ONDEXAnnouncement>();
    private static ONDEXWebView WebView => Game.Service<ONDEXWebView>();
    private static ONDEXPayment Payment => Game.Service<ONDEXPayment>();
    private static ONDEXMShop MShop => Game.Service<ONDEXMShop>();
    private static ONDEXRedemption Redemption => Game.Service<ONDEXRedemption>();
    private static ONDEXRegistrationForm RegistrationForm => Game.Service<ONDEXRegistrationForm>();

    public static IONDEXLogin LoginClient => Login;
    public static IONDEXSecurityVerifier SecurityVerifierClient => SecurityVerifier;
    public static IONDEXParentalControl ParentalControlClient => ParentalControl;
    public static IONDEXInAppReview InAppReviewClient => InAppReview;
    public static IONDEXBind BindClient => Bind;
    public static IONDEXFriends FriendsClient => Friends;
    public static IONDEXPush PushClient => Push;
    public static IONDEXShare ShareClient => Share;
    public static IONDEXUtility UtilityClient => SDK;
    public static IONDEXAnnouncement AnnouncementClient => Announcement;
    public static IFacebookLogger FacebookLoggerClient => Login.GetFacebookLogger();
    public static IFirebaseAnalytics FirebaseAnalyticsClient => Game.Service<ONDEXFirebaseAnalytics>();
    public static IFirebaseCrashlytics FirebaseCrashlyticsClient => Game.Service<ONDEXFirebaseCrashlytics>();
    public static IONDEXWebView WebViewClient => WebView;
    public static IONDEXPay PaymentClient => Payment;
    public static IONDEXMShop MShopClient => MShop;
    public static IONDEXRedemption RedemptionClient => Redemption;
    public static IONDEXRegistrationForm RegistrationFormClient => RegistrationForm;

    /// <summary>Nothing before the scene has it. A later one takes over.</summary>
    public static ONDEXHandler? Instance => Game.Current.Find<ONDEXHandler>();

    /// <param name="enableLog">Whether the clients tell what they do.</param>
    public static void InitSDK(bool enableLog) => UtilityClient.Init(enableLog);

    /// <summary>What other threads have finished goes on in the next frame, in the order in which it came.</summary>
    public void Enqueue(Action action)
    {
        lock (ExecutionQueue) ExecutionQueue.Enqueue(action);
    }

    /// <summary>The machine tells something: whoever waits hears it in a later frame, in the order in which it was told.</summary>
    /// <param name="answer">A record, which crosses the bridge as text.</param>
    public static void Send(string callback, BaseResult answer)
    {
        var text = BridgeText.Write(answer);
        Game.Current.MainThread.Post(() => Receive(callback, text));
    }

    /// <summary>An answer arrives. One that can't be read fails here, and nobody hears it; one for which nobody waits is dropped.</summary>
    public static void Receive(string callback, string message)
    {
        if (Answers.TryGetValue(callback, out var hear)) hear(Instance ?? new SceneObject(Name).Add<ONDEXHandler>(), message);
        else Log.Error($"Nobody waits for an answer named {callback}.");
    }

    /// <summary>The clients' own trace. Nothing that opens an account, pays or names somebody may stand in it.</summary>
    public static void OvikLog(string method, string message)
    {
        var line = $"ONDEX_v{UtilityClient.GetClientSDKVersion()} {method} called with {message}";
        OndexLogger.Info(() => line);
    }

    protected override void OnCreated()
    {
        Object.Name = Name;
        Game.Current.Provide(this);
        Object.Persist();
    }

    protected override void OnStarted() => OvikLog("Start", "nothing: the handler has started");

    protected override void OnUpdate()
    {
        lock (ExecutionQueue)
            while (ExecutionQueue.TryDequeue(out var action)) action();
    }
}
