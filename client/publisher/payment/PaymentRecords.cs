namespace Quorvale;

public sealed class PurchaseParams
{
    public string ItemId = "", Region = "";

    /// <summary>The most that a player may spend, in the money of his region.</summary>
    public int TopupLimit;
}

public sealed class PaymentResult : BaseResult
{
    /// <summary>The proof of a payment. The backend checks it before it hands anything out.</summary>
    public string transactionId = "";
}

public sealed class LoadIAPItemsResult : BaseResult
{
    public IAPItem[] data = [];
}

/// <summary>Something that a store sells for money.</summary>
public sealed class IAPItem
{
    public string name = "", itemId = "", price = "";
}
