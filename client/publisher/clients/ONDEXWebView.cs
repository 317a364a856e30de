using Quorvale.Engine;

namespace Quorvale;

/// <summary>Pages and letters open where the player reads them anyway: in his browser and his mail program.</summary>
public sealed class ONDEXWebView
{
    /// <param name="url">Nothing but a web page or a letter is opened, whoever has sent the address.</param>
    /// <returns>Whether it has opened. Where there is no program for it, the player gets the address to take elsewhere.</returns>
    public bool OpenCustomTabs(string url, Action<BaseResult>? onOpenCustomTabsCompletion = null)
    {
        var isPage = Uri.TryCreate(url, UriKind.Absolute, out var address) && address.Scheme is "http" or "https" or "mailto";
        var hasOpened = isPage && Device.Instance.Open(url);
        if (isPage && !hasOpened)
        {
            Device.Instance.Clipboard = url;
            GenericToastMsg.Instance.ShowToast(ToastIcon.CopyIcon, "NO BROWSER HERE: THE ADDRESS IS COPIED");
        }
        OndexLogger.Info(() => hasOpened ? $"A page of {address!.Host} opens in the browser" : "An address was not opened");
        ONDEXHandler.Answer(onOpenCustomTabsCompletion, hasOpened ? new BaseResult(ErrorCode.Success) : new BaseResult(isPage ? ErrorCode.PluginError : ErrorCode.InvalidParameter, "THIS PAGE CANNOT BE OPENED"));
        return hasOpened;
    }
}
