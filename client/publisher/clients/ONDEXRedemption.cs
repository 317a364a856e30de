namespace Quorvale;

public sealed class RedemptionInfo
{
    public string transactionId = "", transactionReceipt = "", desc = "";
}

public sealed class RedemptionResult : BaseResult
{
    public RedemptionInfo data = new();
}

/// <summary>Words that whoever runs the server has given away: each brings a letter, once.</summary>
public sealed class ONDEXRedemption
{
    internal readonly Waiting<RedemptionResult> Redeemed = new();

    /// <param name="completion">Hears whether a letter has come, and else why not.</param>
    public void Redeem(long serverId, long roleId, string region, string redeemCode, Action<RedemptionResult> completion)
    {
        Redeemed.For(completion);
        NativeSide.Current.Call("features.RedemptionFeature", "redeem", serverId, roleId, region, redeemCode);
    }
}
