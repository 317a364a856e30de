namespace Quorvale;

/// <summary>How something outside the game has ended, by the numbers that all its clients share.</summary>
public enum ErrorCode
{
    Success = 0, PluginError = -2, UnsupportedOperation = 1001, UserCancelled = 1002, NetworkException = 1004, InvalidParameter = 1006, FileNotFound = 1008,
    LoginFailed = 3000, PaymentFailed = 4000, RedeemNotAvailable = 4001, AlreadyRedeemed = 4002, ProductNotFound = 4006,
}

/// <param name="message">What went wrong, or where something lies now.</param>
public record BaseResult(ErrorCode resultCode, string message = "")
{
    public bool IsSuccess => resultCode == ErrorCode.Success;
}
