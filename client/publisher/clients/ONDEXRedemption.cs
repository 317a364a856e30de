namespace Quorvale;

/// <summary>Words that whoever runs the server has given away: each brings a letter, once.</summary>
public sealed class ONDEXRedemption
{
    /// <param name="completion">Hears in a later frame whether a letter has come, and else why not.</param>
    public async void Redeem(string redeemCode, Action<BaseResult> completion)
    {
        var result = new BaseResult(ErrorCode.Success);
        await NetworkService.ApiService.RedeemCode(redeemCode, error => result = new(error.StatusCode == 409 ? ErrorCode.AlreadyRedeemed : ErrorCode.RedeemNotAvailable, error.Message));
        OndexLogger.Info(() => $"A gift code was given: {result.resultCode}");
        if (result.IsSuccess) await DataContainer.Instance.inboxData.Read();
        ONDEXHandler.Answer(completion, result);
    }
}
