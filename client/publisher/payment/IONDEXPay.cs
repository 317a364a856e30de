namespace Quorvale;

/// <summary>Something that a store sells for money.</summary>
/// <param name="price">As the player reads it.</param>
public sealed record IAPItem(string itemId, string name, string price);

public sealed record LoadIAPItemsResult(ErrorCode resultCode, string message, IReadOnlyList<IAPItem> data) : BaseResult(resultCode, message);

/// <param name="transactionId">The proof of a payment. The backend checks it before it hands anything out.</param>
public sealed record PaymentResult(ErrorCode resultCode, string message, string transactionId = "") : BaseResult(resultCode, message);

/// <summary>A store that takes money. Whoever has one puts it in the place of <see cref="HomeStore"/>; shop and backend stay as they are.</summary>
public interface IONDEXPay
{
    void LoadIAPItems(Action<LoadIAPItemsResult> completion);

    /// <summary>Answers once, in a later frame.</summary>
    void PurchaseProduct(string itemId, Action<PaymentResult> completion);
}
