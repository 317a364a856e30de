/*
 * Redeems a gift code with the backend and reports the outcome as OnRedemptionCodeResult, after
 * Call has returned.
 */
using ONDEX;
using ONDEX.Logger;

namespace Quorvale;

/// <summary>The backend knows its owner's words, and each player's letters.</summary>
internal sealed class GiftCodes : INativeClass
{
    public object? Call(string method, object?[] with)
    {
        _ = Redeem((string)with[3]!);
        return null;
    }

    private static async Task Redeem(string code)
    {
        var result = new RedemptionResult();
        // The result counts as a success unless the error callback overwrites it.
        await NetworkService.ApiService.RedeemCode(code,
            error => (result.resultCode, result.message) = (error.StatusCode == 409 ? ErrorCode.AlreadyRedeemed : ErrorCode.RedeemNotAvailable, error.Message));
        OndexLogger.Info(() => $"A gift code was given: {result.Description}");
        // Awaited before the answer goes out, so that whoever hears of a success finds the inbox
        // refreshed.
        if (result.IsSuccess) await DataContainer.Instance.inboxData.UpdateInfoMessages();
        ONDEXHandler.Send("OnRedemptionCodeResult", result);
    }
}
