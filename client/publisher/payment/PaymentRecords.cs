/*
 * Holds the records that ONDEXPayment sends and receives, with hardly any logic of their own. The
 * game fills the request records; ONDEXPayment either takes their values one by one or, for
 * PaymentInfoRequestParams, writes the whole record as text. The results derive from BaseResult,
 * which brings resultCode and message, and are read from the text of the native side.
 * CommitPendingTransactionsResult is the exception: it is put together in code from a scan.
 */
using ONDEX.Internal;

namespace ONDEX;

/// <summary>
/// LoadIAPItems sends the number and not the name, so the values must stay as they are. A request
/// that doesn't set the flag sends 0, NonRebateItems.
/// </summary>
public enum RebateFlag { NonRebateItems = 0, AllItems = -1, SpecifiedItems = -2 }
/// <summary>
/// Counting goes on from -1, so Active is 0 and Scheduled is 5. A Subscription whose status was not
/// set therefore reads Active, not None.
/// </summary>
public enum SubscriptionStatus { None = -1, Active, Expired, Cancelled, Revoked, Transferred, Scheduled }
/// <summary>
/// The place in the list is the value, from 0 for None to 5 for Year1; a new name in the middle
/// would shift those after it.
/// </summary>
public enum SubscriptionPeriod { None, Week1, Month1, Month3, Month6, Year1 }
/// <summary>
/// An event that arrives without a status reads StatusEligible, because that is 0.
/// </summary>
public enum EventStatus { StatusEligible, StatusPending, StatusIllegible }
/// <summary>
/// NotSpecified is 0, so a result that says nothing of localization reads so by itself.
/// </summary>
public enum LocalizeResult { NotSpecified, Succeed, Failed }

// --- What the game asks

public class PaymentBaseParams
{
    /// <summary>
    /// These two lead the arguments of each request built from a derived record, in this order.
    /// </summary>
    public int ServerId, RoleId;
}

public sealed class LoadIAPItemsParams : PaymentBaseParams
{
    public RebateFlag RebateFlag;
    /// <summary>
    /// A list left null is passed on as null, not as an empty array.
    /// </summary>
    public string[]? ItemIds, RebateIds, AppItemIds;
    public bool LocalizedPrice;
    public string Locale = "", iosProductPrefix = "";
}

public sealed class LoadRebateOptionsParams : PaymentBaseParams
{
    public string[]? RebateIds;
    public string Locale = "";
}

public sealed class LoadEventIAPItemsParams : PaymentBaseParams
{
    public string Region = "", Locale = "", iosProductPrefix = "";
    public bool LocalizedPrice;
}

public sealed class LoadAppItemsParams : PaymentBaseParams
{
    public string[]? AppItemIds;
    public bool LocalizedPrice;
    public string Locale = "";
}

public class PurchaseParams : PaymentBaseParams
{
    public string ProductIdentifier = "", ItemId = "", Region = "";

    /// <summary>The most that a player may spend, in the money of his region.</summary>
    public int TopupLimit;

    public string GameData = "";

    public string Serialize() => BridgeText.Write(this);
}

/// <summary>
/// Being a PurchaseParams, it is also accepted by PurchaseProduct, but that sends no EventId. Only
/// PurchaseEventProduct does.
/// </summary>
public sealed class EventPurchaseParams : PurchaseParams
{
    public string EventId = "";
}

/// <summary>
/// Stands apart from PaymentBaseParams and carries its own server and role, because
/// ShowPurchasePage writes it as one text.
/// </summary>
public sealed class PaymentInfoRequestParams
{
    /// <summary>
    /// A plain number here, so a RebateFlag has to be cast: SpecifiedItems becomes -2.
    /// </summary>
    public int rebateFlag, serverId, roleId;
    public bool localizeProductPrice;
    /// <summary>
    /// They begin empty, not null, so the caller can add to them at once.
    /// </summary>
    public List<string> itemsIds = [], appItemIds = [], rebateIds = [];
    public string region = "";
    public bool isOfferPersonalized;
    public int topupLimit;
    public string locale = "";
}

// --- What it hears

public sealed class PaymentResult : BaseResult
{
    public int paymentStep;
    public TransactionInfo transactionInfo = new();
    /// <summary>
    /// Both inner records exist from the start, so a result whose text doesn't mention them still
    /// has them, with their default values.
    /// </summary>
    public PaymentEligibility paymentEligibility = new();
}

public sealed class TransactionInfo
{
    /// <summary>The proof of a payment. The backend checks it before it hands anything out.</summary>
    public string transactionId = "";

    public int quantity, appPoints;
    public long rebateId;
    public int remainingDays;
    public string name = "", icon = "";
}

public sealed class PaymentEligibility
{
    public bool eligible;
    public string reason = "";
    public double totalLimitInLocalCurrency;
    public string currencyCode = "";
    /// <summary>
    /// In millionths of the currency unit: 4990000 is 4.99. The limit above is in whole units, so
    /// the two can't be compared without dividing by 1000000.
    /// </summary>
    public long priceAmountMicros;
}

public sealed class LoadIAPItemsResult : BaseResult
{
    /// <summary>
    /// May be null, unlike the arrays of most other results, and reaches the listener that way.
    /// </summary>
    public IAPItem[]? data;
    public LocalizeResult localizeResult;
}

/// <summary>Something that a store sells for money.</summary>
public sealed class IAPItem
{
    public string name = "", itemId = "";
    public int appPoints;
    public string iconUrl = "", price = "";
    public bool isPromo;
    public int promoPoints, oneTimePromoPoints;
    public long rebateCardId, appItemId;
    public string pointName = "", priceCode = "", eventId = "";
    public long microPrice;
    public bool localized, isSubscription;
    /// <summary>
    /// OnPaymentOptionsLoaded sets this to null for ordinary items. Items of a LoadEventIAPResult
    /// don't pass through that step, so look at isSubscription first.
    /// </summary>
    public Subscription? subscription;
}

public sealed class Subscription
{
    public int period;
    public SubscriptionStatus status;
    public int lastPaymentTime;
    public string introPrice = "";
    public double introCurrencyAmount;
    public int introCycle;
    public long onHoldSince, gracePeriodExpiryTime;
}

public sealed class LoadRebateOptionResult : BaseResult
{
    public RebateOption[] data = [];
}

public sealed class RebateOption
{
    public long rebateId;
    public int rebateAmount, remainingDays, rebateDays;
    public bool validToPurchase, validToRedeem, owned;
    public string name = "", description = "";
}

/// <summary>
/// The same shape answers for one rebate and for all of them; redeemList has an entry type of its
/// own that names the rebate.
/// </summary>
public sealed class RedeemResult : BaseResult
{
    public int totalRedeemed;
    public string errorMessage = "";
    public RedeemResultItem[] redeemList = [];
}

public sealed class RedeemResultItem
{
    public long rebateId;
    public int appPoint, remainingDays;
}

public sealed class LoadEventConfigsResult : BaseResult
{
    public EventLessIsMore[] data = [];
}

public sealed class EventLessIsMore
{
    public long id;
    public string type = "";
    public long startTime, endTime;
    public string region = "";
    public EventConfigLessIsMore[] config = [];
}

public sealed class EventConfigLessIsMore
{
    public long itemId, rebateId;
    public double price;
    public string extraInfo = "";
}

public sealed class LoadEventIAPResult : BaseResult
{
    public IAPItem[] items = [];
    public PricingEvent[] events = [];
    public LocalizeResult localizeResult;
}

public sealed class PricingEvent
{
    public long id;
    public string type = "";
    public long startTime, endTime, availableTimes, totalTimes;
    public EventStatus status;
    public int[] items = [];
}

public sealed class LoadAppItemsResult : BaseResult
{
    public AppItem[] data = [];
    public LocalizeResult localizeResult;
}

public sealed class AppItem
{
    public long id;
    public string name = "", desc = "", icon = "";
}

/// <summary>What was paid for, and has not been handed out yet.</summary>
public sealed class ScanGoogleIAPInventoryResult : BaseResult
{
    /// <summary>
    /// The record and each of its two arrays may be null independently. CommitPendingTransactions
    /// takes each of these cases as an empty list.
    /// </summary>
    public Result? data;

    public sealed class Result
    {
        public PurchasedItemInfo[]? succeedPurchases;
        public ConsumptionFailure[]? failedPurchases;
    }

    public sealed class PurchasedItemInfo
    {
        public string itemSku = "", itemName = "", itemIconUrl = "";
        public int appPointAmount;
        public bool isPromotion;
    }

    public sealed class ConsumptionFailure
    {
        public string productId = "";
        public int errorCode;
        public string errorMessage = "";
    }
}

/// <summary>
/// A scan with one bought item, itemSku "p1" and appPointAmount 50, and null for failedPurchases
/// gives one succeeded purchase with productId "p1" and 50 points, and an empty failed list.
/// resultCode and message are taken over unchanged, so an empty list alone doesn't tell whether the
/// scan went well.
/// </summary>
public sealed class CommitPendingTransactionsResult : BaseResult
{
    public Result data = new();
    /// <summary>
    /// The very scan that the lists were made from, not a copy. Names, icons and isPromotion of the
    /// bought items are found only here.
    /// </summary>
    public ScanGoogleIAPInventoryResult? scanGoogleIAPInventoryResult;

    public sealed class Result
    {
        public PurchasedItemInfo[] succeedPurchases = [];
        public FailedPurchase[] failedPurchases = [];
    }

    public sealed class PurchasedItemInfo
    {
        public string productId = "";
        public int appPointAmount;
    }

    public sealed class FailedPurchase
    {
        public string productId = "";
        public int errorCode;
        public string errorMessage = "";
    }
}
