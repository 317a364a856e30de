namespace ONDEX;

/// <summary>How something outside the game has ended, by the numbers that all its clients share.</summary>
public enum ErrorCode
{
    Success = 0, UnknownError = -1, PluginError = -2, WebViewAlreadyOpened = -3, CannotStartActivity = -1000, GoogleBillingPendingTransaction = -1001,
    BillingProductAcknowledgeFailed = -1002,
    PaymentChannelNotFound = -1003, PaymentDuplicateTransaction = -2000, PaymentParentalControl = -2001,

    AppNotInstalled = 1000, UnsupportedOperation = 1001, UserCancelled = 1002, UserDeniedRequest = 1003, NetworkException = 1004, ServerError = 1005,
    InvalidParameter = 1006, Md5Error = 1007,
    FileNotFound = 1008, JavascriptError = 1009, ShareFailed = 2000,

    LoginFailed = 3000, GuestLoginFailed = 3001, RefreshTokenFailed = 3002, AccessTokenExpired = 3003, AccessTokenExchangeFailed = 3004,
    AccessTokenInvalidGrant = 3005, UserBanned = 3006,
    InvalidToken = 3007, InvalidLoginStatus = 3008, AccountSwapped = 3009,

    PaymentFailed = 4000, RedeemNotAvailable = 4001, AlreadyRedeemed = 4002, RedeemLimitReached = 4003, SubscriptionBindingFailed = 4004,
    PendingTransaction = 4005, ProductNotFound = 4006,
    ProductSkuNotFound = 4007, InvalidAccountIdentifier = 4008, PaymentNotEligible = 4009, ConnectBillingServiceFailed = 4010,

    BindingInfoNotFound = 5000, RequestExceedsLimit = 5001, InvalidRegion = 5002, InvalidMobileNumber = 5003, SendOtpFailed = 5004,
    VerifyOtpFailed = 5005, UserBound = 5006,
    InvalidVerifierToken = 5007, InvalidIdentityToken = 5008, MobileOrEmailUsed = 5009, UnmatchedPassword = 5010, UnmatchedMobileOrEmail = 5011,
    AppNotConfigured = 5012,
    OngoingRequestExists = 5013, CreateRequestFailed = 5014, DeleteRequestFailed = 5015, AccountNotSwapped = 5016, ErrorLoginFailLimit = 5017,
}

/// <summary>
/// Where an account lives, or where something is shared. A desktop has guests, names with a password, and itself; the others belong to phones.
/// </summary>
public enum AccountPlatform
{
    None = 0, Vellor = 1, Facebook = 3, Guest = 4, Vkontakte = 5, Line = 6, Huawei = 7, Google = 8, Apple = 10, Twitter = 11, Email = 13, GooglePlayGames = 14,
    System = -1, Tiktok = -2, Whatsapp = -3, Telegram = -4, Instagram = -5,
}

/// <summary>What every answer tells. A class, not a record: answers may hold secrets, and a record would write them into logs.</summary>
public class BaseResult
{
    public ErrorCode resultCode;

    /// <summary>What went wrong, in words, or where something lies now.</summary>
    public string message = "";

    public bool IsSuccess => resultCode == ErrorCode.Success;

    /// <summary>The name of the code; nothing for one that nobody knows.</summary>
    public string Description => Enum.IsDefined(resultCode) ? resultCode.ToString() : "";
}

public sealed class BaseBoolResult : BaseResult
{
    public bool data;
}

public sealed class BaseStringResult : BaseResult
{
    public string data = "";
}
