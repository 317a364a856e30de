using OnError = System.Action<Quorvale.ApiResponseException>;

namespace Quorvale;

/// <summary>What the player reads when nothing came of what he wanted: the backend's own reason, where it gave one.</summary>
public static class Trouble
{
    private const string TryAgain = "PLEASE TRY AGAIN", KeyLimit = "limit reached";

    /// <param name="otherwise">Where nobody knows why.</param>
    public static string Words(ApiResponseException? error = null, string otherwise = TryAgain) => error is { IsRefusal: true }
        ? error.Message.Contains(KeyLimit, StringComparison.OrdinalIgnoreCase) ? "MAX KEYCARD COUNT EXCEDED" : error.Message
        : error?.Advice ?? (InternetChecker.connected && error is not { IsCutOff: true } ? otherwise : "CHECK INTERNET CONNECTION");

    public static void Tell() => Tell(Words());
    public static void Tell(ApiResponseException error) => Tell(Words(error));
    public static void Tell(string words) => GenericToastMsg.Instance.ShowToast(ToastIcon.Error, words, GenericToastMsg.Short);

    /// <summary>Tells it once the request has failed.</summary>
    public static OnError Or(string otherwise) => error => Tell(Words(error, otherwise));
}
