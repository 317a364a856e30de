using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The one door to what lies outside the game: the player's account, the store, the browser, pictures and words for others. Each client is made when it is first
/// asked for, and lives as long as the game. What the machine answers comes in here, and goes to whoever waits for it.
/// </summary>
public sealed partial class ONDEXHandler : Component
{
    public const string ObjectName = "ONDEXHandler";
    private const string Tag = "ONDEX";

    private readonly Queue<Action> ExecutionQueue = [];

    /// <summary>Absent until the first scene has made it.</summary>
    public static ONDEXHandler? Instance => Game.Service<Place>().Taken.OrNull();

    public static ONDEXLogin LoginClient => Game.Service<ONDEXLogin>();
    public static ONDEXSecurityVerifier SecurityVerifierClient => Game.Service<ONDEXSecurityVerifier>();
    public static ONDEXParentalControl ParentalControlClient => Game.Service<ONDEXParentalControl>();
    public static ONDEXInAppReview InAppReviewClient => Game.Service<ONDEXInAppReview>();
    public static ONDEXBind BindClient => Game.Service<ONDEXBind>();
    public static ONDEXFriends FriendsClient => Game.Service<ONDEXFriends>();
    public static ONDEXPush PushClient => Game.Service<ONDEXPush>();
    public static ONDEXShare ShareClient => Game.Service<ONDEXShare>();
    public static SDK UtilityClient => Game.Service<SDK>();
    public static ONDEXAnnouncement AnnouncementClient => Game.Service<ONDEXAnnouncement>();

    /// <summary>A new one each time.</summary>
    public static IFacebookLogger FacebookLoggerClient => LoginClient.GetFacebookLogger();

    public static ONDEXFirebaseAnalytics FirebaseAnalyticsClient => Game.Service<ONDEXFirebaseAnalytics>();
    public static ONDEXFirebaseCrashlytics FirebaseCrashlyticsClient => Game.Service<ONDEXFirebaseCrashlytics>();
    public static ONDEXWebView WebViewClient => Game.Service<ONDEXWebView>();
    public static ONDEXPayment PaymentClient => Game.Service<ONDEXPayment>();
    public static ONDEXMShop MShopClient => Game.Service<ONDEXMShop>();
    public static ONDEXRedemption RedemptionClient => Game.Service<ONDEXRedemption>();
    public static ONDEXRegistrationForm RegistrationFormClient => Game.Service<ONDEXRegistrationForm>();

    /// <param name="enableLog">Whether the clients tell what they do.</param>
    public static void InitSDK(bool enableLog) => UtilityClient.Init(enableLog);

    /// <summary>Writes down what came in. Logins, passwords and their proofs are never told here.</summary>
    public static void OvikLog(string method, string message)
    {
        var text = $"{Tag}_v{UtilityClient.GetClientSDKVersion()} {method} called with {message}";
        OndexLogger.Info(() => text);
    }

    /// <summary>For work that was finished on another thread: it runs here with the next picture, in the order in which it came.</summary>
    public void Enqueue(Action action)
    {
        lock (ExecutionQueue) ExecutionQueue.Enqueue(action);
    }

    protected override void OnCreated()
    {
        Object.Name = ObjectName;
        Game.Service<Place>().Taken = this;
        Object.Persist();
    }

    protected override void OnStarted() => OvikLog("Start", "the handler has started");

    /// <summary>What follows a failure waits for the next picture.</summary>
    protected override void OnUpdate()
    {
        lock (ExecutionQueue)
            while (ExecutionQueue.TryDequeue(out var action)) action();
    }

    private sealed class Place { public ONDEXHandler? Taken; }
}
