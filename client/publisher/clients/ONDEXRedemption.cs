using ONDEX.Internal;

namespace ONDEX;

public sealed class RedemptionInfo
{
    public string transactionId = "", transactionReceipt = "", desc = "";
}

public sealed class RedemptionResult : BaseResult
{
    public RedemptionInfo data = new();
}

public interface IONDEXRedemption
{
    void Redeem(long serverId, long roleId, string region, string redeemCode, Action<RedemptionResult>? completion);
}

/// <summary>Words that whoever runs the server has given away: each brings a letter, once.</summary>
public sealed class ONDEXRedemption : IONDEXRedemption
{
    private Action<RedemptionResult>? _redeemed;

    /// <param name="completion">Hears whether a letter has come, and else why not.</param>
    public void Redeem(long serverId, long roleId, string region, string redeemCode, Action<RedemptionResult>? completion)
    {
        _redeemed = completion;
        NativeSide.Current.Call("features.RedemptionFeature", "redeem", serverId, roleId, region, redeemCode);
    }

    public void OnRedemptionCodeResult(string msg) => _redeemed.Hear(msg);
}
