using Quorvale.Engine;

namespace Quorvale;

/// <summary>Pages and letters open where the player reads them anyway: in his browser and his mail program.</summary>
public sealed class ONDEXWebView
{
    /// <param name="url">Nothing but a web page or a letter is opened, whoever has sent the address.</param>
    public void OpenCustomTabs(string url, Action<BaseResult>? onOpenCustomTabsCompletion = null)
    {
        var isPage = Uri.TryCreate(url, UriKind.Absolute, out var address) && address.Scheme is "http" or "https" or "mailto";
        if (isPage) Device.Instance.Open(url);
        OndexLogger.Info(() => isPage ? $"A page of {address!.Host} opens in the browser" : "An address that is none was not opened");
        ONDEXHandler.Answer(onOpenCustomTabsCompletion, isPage ? new BaseResult(ErrorCode.Success) : new BaseResult(ErrorCode.InvalidParameter, "THIS PAGE CANNOT BE OPENED"));
    }
}
