namespace Quorvale;

/// <summary>Words that whoever runs the server has given away: each brings a letter, once.</summary>
public sealed class ONDEXRedemption
{
    internal readonly Waiting<BaseResult> Redeemed = new();

    /// <param name="completion">Hears whether a letter has come, and else why not.</param>
    public void Redeem(string redeemCode, Action<BaseResult> completion)
    {
        Redeemed.For(completion);
        NativeSide.Current.Call("features.RedemptionFeature", "redeem", redeemCode);
    }
}
