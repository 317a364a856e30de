namespace Quorvale;

/// <summary>Pages and letters open where the player reads them anyway: in his browser and his mail program.</summary>
public sealed class ONDEXWebView
{
    /// <param name="url">Nothing but a web page or a letter is opened, whoever has sent the address.</param>
    /// <returns>Whether it has opened. Where there is no program for it, the player gets the address to take elsewhere.</returns>
    public bool OpenCustomTabs(string url) => NativeSide.Ask<bool>("WebView", "openCustomTabs", url);
}
