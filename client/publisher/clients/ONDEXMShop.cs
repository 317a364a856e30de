/*
 * Answers for a web shop that can't be used here: the four requests refuse with
 * UnsupportedOperation, and do so before they return. Three of them also store their callbacks,
 * which the public methods at the end invoke if a text or a closing is reported later.
 */
using ONDEX.Internal;

namespace ONDEX;

public class MShopBasicParams
{
    public string region = "";
    public long serverId, roleId;
    public bool embedded;
    public string language = "";
}

public sealed class MShopParams : MShopBasicParams
{
    public int itemId;
}

public sealed class GetMShopLinkResult : BaseResult
{
    public string link = "";
}

public sealed class MShopItem
{
    public int id, item_id, app_id;
    public string currency = "", currency_symbol = "";
    public double currency_amount;
    public ulong app_point_amount;
}

public sealed class MShopPricingInfo
{
    /// <summary>
    /// Separate from the resultCode of the result around it. After a refusal this is 0 and items is
    /// empty, so only resultCode tells that there are no prices.
    /// </summary>
    public int result;
    public MShopItem[] items = [];
}

public sealed class GetMShopPricingResult : BaseResult
{
    public MShopPricingInfo data = new();
}

public interface IONDEXMShop
{
    void GetMShopLink(MShopBasicParams parameters, Action<GetMShopLinkResult>? completion);
    void OpenMShop(MShopParams parameters, Action<BaseResult>? completion);
    void OpenEmbeddedMShop(MShopParams parameters, Action<BaseResult>? onError, Action? onDismiss);
    void GetMShopPricing(MShopBasicParams parameters, Action<GetMShopPricingResult>? completion);
}

/// <summary>A shop on the web, apart from the game's own. There is none: whoever asks hears it at once.</summary>
public sealed class ONDEXMShop : IONDEXMShop
{
    private Action<GetMShopLinkResult>? _getLink;
    private Action<BaseResult>? _openShop, _onError;
    private Action? _onDismiss;

    /// <summary>
    /// Stores and invokes in one expression, so the caller's code runs inside this call. A null
    /// completion still replaces the one stored before, and nothing is invoked.
    /// </summary>
    public void GetMShopLink(MShopBasicParams parameters, Action<GetMShopLinkResult>? completion) =>
        (_getLink = completion)?.Invoke(new() { resultCode = ErrorCode.UnsupportedOperation });
    public void OpenMShop(MShopParams parameters, Action<BaseResult>? completion) =>
        (_openShop = completion)?.Invoke(new() { resultCode = ErrorCode.UnsupportedOperation });

    public void OpenEmbeddedMShop(MShopParams parameters, Action<BaseResult>? onError, Action? onDismiss)
    {
        (_onError, _onDismiss) = (onError, onDismiss);
        // Only the error is told. onDismiss waits for OnMShopClosed, so a caller must not count on
        // it to tidy up after a refusal.
        onError?.Invoke(new() { resultCode = ErrorCode.UnsupportedOperation });
    }

    /// <summary>
    /// Nothing is stored, as no method below takes an answer about prices.
    /// </summary>
    public void GetMShopPricing(MShopBasicParams parameters, Action<GetMShopPricingResult>? completion) =>
        completion?.Invoke(new() { resultCode = ErrorCode.UnsupportedOperation });

    public void OnGetMShopLink(string msg) => _getLink.Hear(msg);
    public void OnOpenMShopInNativeBrowser(string msg) => _openShop.Hear(msg);
    public void OnOpenMShopInWebViewError(string msg) => _onError.Hear(msg);
    public void OnMShopClosed() => _onDismiss?.Invoke();
}
