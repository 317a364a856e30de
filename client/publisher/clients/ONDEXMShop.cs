namespace Quorvale;

public class MShopBasicParams
{
    public string region = "", language = "";
    public long serverId, roleId;
    public bool embedded;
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
    public int result;
    public MShopItem[] items = [];
}

public sealed class GetMShopPricingResult : BaseResult
{
    public MShopPricingInfo data = new();
}

/// <summary>A shop on the publisher's own pages. There is none: each question is refused before it returns.</summary>
public sealed class ONDEXMShop
{
    internal readonly Waiting<GetMShopLinkResult> Link = new();
    internal readonly Waiting<GetMShopPricingResult> Pricing = new();
    internal readonly Waiting<BaseResult> Opened = new(), Failed = new();
    private Action? dismissed;

    public void GetMShopLink(MShopBasicParams parameters, Action<GetMShopLinkResult> completion) => Refuse(Link, completion);
    public void OpenMShop(MShopParams parameters, Action<BaseResult> completion) => Refuse(Opened, completion);

    public void OpenEmbeddedMShop(MShopParams parameters, Action<BaseResult> onError, Action onDismiss)
    {
        dismissed = onDismiss;
        Refuse(Failed, onError);
    }

    public void GetMShopPricing(MShopBasicParams parameters, Action<GetMShopPricingResult> completion) => Refuse(Pricing, completion);

    internal void OnMShopClosed() => dismissed?.Invoke();

    private static void Refuse<T>(Waiting<T> waiting, Action<T> completion) where T : BaseResult, new()
    {
        waiting.For(completion);
        waiting.Tell(new T { resultCode = ErrorCode.UnsupportedOperation });
    }
}
