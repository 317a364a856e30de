using ONDEX;
using ONDEX.Logger;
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
            case "shareVideoToSystem": Share(() => Copy((string)with[0]!)); break;
            case "openCustomTabs":
                ONDEXHandler.Send("OnOpenCustomTabsCompletion",
                    new BaseResult { resultCode = Browser.OpenURL((string)with[0]!) ? ErrorCode.Success : ErrorCode.CannotStartActivity });
                break;
        }
        return null;
    }

    private static void Share(Func<string> share)
    {
        var result = new ONDEXShareResult { platform = AccountPlatform.System };
        try { result.message = share(); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            (result.resultCode, result.message) = (ErrorCode.ShareFailed, error.Message);
        }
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
}
