using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// What the game puts into the player's hands: words go to the clipboard, pictures into his own folder, pages to his browser and letters to his mail program.
/// </summary>
internal sealed class DesktopHands : INativeClass
{
    public object? Call(string method, object?[] with)
    {
        switch (method)
        {
            // The link stands last, so that whoever copies all of it can paste it as it is.
            case "shareTextToSystem": Share(() => Device.Instance.Clipboard = $"{with[1]} {with[0]}".Trim()); break;
            case "shareImageToSystem": Share(() => Copy((string)with[0]!)); break;
            case "openCustomTabs": return Open((string)with[0]!);
        }
        return null;
    }

    private static void Share(Func<string> share)
    {
        var result = new ONDEXShareResult { platform = AccountPlatform.System };
        try { result.message = share(); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException) { (result.resultCode, result.message) = (ErrorCode.ShareFailed, error.Message); }
        OndexLogger.Info(() => $"Shared: {result.Description}");
        ONDEXHandler.Send("OnShareCallback", result);
    }

    /// <returns>Where it lies now.</returns>
    private static string Copy(string file)
    {
        var copy = Path.Combine(Directory.CreateDirectory(Game.Current.Host.PicturesFolder).FullName, Path.GetFileName(file));
        File.Copy(file, copy, overwrite: true);
        return copy;
    }

    private static bool Open(string url)
    {
        var isPage = Uri.TryCreate(url, UriKind.Absolute, out var address) && address.Scheme is "http" or "https" or "mailto";
        var hasOpened = isPage && Device.Instance.Open(url);
        if (isPage && !hasOpened)
        {
            var isLetter = address!.Scheme == "mailto";
            Device.Instance.Clipboard = isLetter ? Letter(url) : url;
            GenericToastMsg.Instance.ShowToast(ToastIcon.CopyIcon, isLetter ? "NO MAIL PROGRAM HERE: THE LETTER IS COPIED" : "NO BROWSER HERE: THE ADDRESS IS COPIED");
        }
        OndexLogger.Info(() => hasOpened ? $"A page of {address!.Host} opens in the browser" : "An address was not opened");
        return hasOpened;
    }

    /// <summary>For whom it is, about what, and what it says: a line for each.</summary>
    private static string Letter(string address) =>
        string.Join('\n', address["mailto:".Length..].Split('?', '&').Select(static part => Uri.UnescapeDataString(part[(part.IndexOf('=') + 1)..])));
}
