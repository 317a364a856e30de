using Quorvale.Engine;

namespace Quorvale;

/// <summary>Pages and letters open where the player reads them anyway: in his browser and his mail program.</summary>
public static class Browser
{
    /// <param name="url">Nothing but a web page or a letter is opened, whoever has sent the address.</param>
    /// <returns>Whether it has opened. Where there is no program for it, the player gets the address to take elsewhere.</returns>
    public static bool OpenURL(string url)
    {
        var isPage = Uri.TryCreate(url, UriKind.Absolute, out var address) && address.Scheme is "http" or "https" or "mailto";
        var hasOpened = isPage && Device.Instance.Open(url);
        if (isPage && !hasOpened)
        {
            var isLetter = address!.Scheme == "mailto";
            Device.Instance.Clipboard = isLetter ? Letter(url) : url;
            GenericToastMsg.Instance.ShowToast(ToastIcon.CopyIcon, isLetter ? "NO MAIL APP FOUND: THE TEXT IS COPIED" : "NO BROWSER FOUND: THE LINK IS COPIED");
        }
        return hasOpened;
    }

    /// <summary>For whom it is, about what, and what it says: a line for each.</summary>
    private static string Letter(string address) =>
        string.Join('\n', address["mailto:".Length..].Split('?', '&').Select(static part => Uri.UnescapeDataString(part[(part.IndexOf('=') + 1)..])));
}
