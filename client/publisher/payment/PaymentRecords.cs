namespace Quorvale;

public enum RebateFlag { NonRebateItems = 0, AllItems = -1, SpecifiedItems = -2 }
public enum SubscriptionStatus { None = -1, Active, Expired, Cancelled, Revoked, Transferred, Scheduled }
public enum SubscriptionPeriod { None, Week1, Month1, Month3, Month6, Year1 }
public enum LocalizeResult { NotSpecified, Succeed, Failed }

// What the game asks for.

public class PaymentBaseParams
{
    public int ServerId, RoleId;
}

public sealed class LoadIAPItemsParams : PaymentBaseParams
{
    public RebateFlag RebateFlag;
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
    public string ProductIdentifier = "", ItemId = "", Region = "", GameData = "";
    public int TopupLimit;

    public string Serialize() => BridgeText.Write(this);
}

public sealed class EventPurchaseParams : PurchaseParams
{
    public string EventId = "";
}

public sealed class PaymentInfoRequestParams
{
    public int rebateFlag, serverId, roleId, topupLimit;
    public bool localizeProductPrice, isOfferPersonalized;
    public List<string> itemsIds = [], appItemIds = [], rebateIds = [];
    public string region = "", locale = "";
}

// What the store answers.

public sealed class PaymentResult : BaseResult
{
    public int paymentStep;
    public TransactionInfo transactionInfo = new();
    public PaymentEligibility? paymentEligibility;
}

public sealed class TransactionInfo
{
    /// <summary>The proof of a payment. The backend checks it before it hands anything out.</summary>
    public string transactionId = "";

    public string name = "", icon = "";
    public int quantity, appPoints, remainingDays;
    public long rebateId;
}

public sealed class PaymentEligibility
{
    public bool eligible;
    public string reason = "", currencyCode = "";
    public double totalLimitInLocalCurrency;
    public long priceAmountMicros;
}

public sealed class LoadIAPItemsResult : BaseResult
{
    public IAPItem[]? data;
    public LocalizeResult localizeResult;
}

/// <summary>Something that a store sells for money.</summary>
public sealed class IAPItem
{
    public string name = "", itemId = "", iconUrl = "", pointName = "", priceCode = "", eventId = "";

    /// <summary>As the player reads it.</summary>
    public string price = "";

    public int appPoints, promoPoints, oneTimePromoPoints;
    public long rebateCardId, appItemId, microPrice;
    public bool isPromo, localized, isSubscription;
    public Subscription? subscription;
}

public sealed class Subscription
{
    public SubscriptionPeriod period;
    public SubscriptionStatus status;
    public int lastPaymentTime, introCycle;
    public string introPrice = "";
    public double introCurrencyAmount;
    public long onHoldSince, gracePeriodExpiryTime;
}

public sealed class LoadRebateOptionResult : BaseResult
{
    public RebateOption[]? data;
}

public sealed class RebateOption
{
    public long rebateId;
    public int rebateAmount, remainingDays, rebateDays;
    public bool validToPurchase, validToRedeem, owned;
    public string name = "", description = "";
}

public sealed class RedeemResult : BaseResult
{
    public int totalRedeemed;
    public string errorMessage = "";
    public RedeemResultItem[]? redeemList;
}

public sealed class RedeemResultItem
{
    public long rebateId;
    public int appPoint, remainingDays;
}

public sealed class LoadEventConfigsResult : BaseResult
{
    public EventLessIsMore[]? data;
}

public sealed class EventLessIsMore
{
    public long id, startTime, endTime;
    public string type = "", region = "";
    public EventConfigLessIsMore[]? config;
}

public sealed class EventConfigLessIsMore
{
    public long itemId, rebateId;
    public double price;
    public string extraInfo = "";
}

public sealed class LoadEventIAPResult : BaseResult
{
    public IAPItem[]? items;
    public PricingEvent[]? events;
    public LocalizeResult localizeResult;
}

public sealed class PricingEvent
{
    public long id, startTime, endTime, availableTimes, totalTimes;
    public string type = "";
    public EventStatus status;
    public int[]? items;

    public enum EventStatus { StatusEligible, StatusPending, StatusIllegible }
}

public sealed class LoadAppItemsResult : BaseResult
{
    public AppItem[]? data;
    public LocalizeResult localizeResult;
}

public sealed class AppItem
{
    public long id;
    public string name = "", desc = "", icon = "";
}

/// <summary>What was paid and has not been handed out.</summary>
public sealed class ScanGoogleIAPInventoryResult : BaseResult
{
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
        public string productId = "", errorMessage = "";
        public int errorCode;
    }
}

/// <summary>The same, by the names of the products.</summary>
public sealed class CommitPendingTransactionsResult : BaseResult
{
    public Result data = new();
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
        public string productId = "", errorMessage = "";
        public int errorCode;
    }
}
