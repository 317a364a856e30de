using Quorvale.Engine;

namespace Quorvale;

public interface IPopup
{
    void ShowSingleButtonPopup(string dataToShow, string btnText, Action? OnButtonPressedCallback);
    void ClosePopup();
}

/// <summary>Messages with one button, such as a lost connection. There is one at a time.</summary>
public sealed class PopupManager : Singleton<PopupManager>
{
    private IPopup? _popup;

    public bool IsPopupEnabled { get; internal set; }

    /// <summary>Whoever cannot go on without an answer waits until nobody else asks.</summary>
    public static Task WhenFree() => Delay.Until(static () => !Instance.IsPopupEnabled);

    /// <param name="title">Good news has its own title and picture.</param>
    /// <param name="later">He may also put it off: a cross closes the message, and this runs in place of the answer.</param>
    public void ShowSingleButtonPopup(string dataToShow, string btnText, Action? callback = null, string title = "",
        string picture = "warning", Action? later = null)
    {
        if (IsPopupEnabled)
        {
            Log.Warn($"The message \"{dataToShow}\" is not shown: another one waits for its answer.");
            return;
        }
        if (title == "") title = dataToShow == Constants.Errors.NetworkOfflinePopup ? "NO CONNECTION" : "ONE MOMENT";
        var canvas = new Canvas("Popup", Overlays.Popup);
        canvas.Persist();
        _popup = canvas.Add<Popup>(popup => (popup.Title, popup.Picture, popup.Later) = (title, picture, later));
        _popup.ShowSingleButtonPopup(dataToShow, btnText, callback);
    }

    public void ShowSingleButtonPopup<TResult>(string dataToShow, string btnText, TResult loginResult, Action<TResult>? callback) =>
        ShowSingleButtonPopup(dataToShow, btnText, () => callback?.Invoke(loginResult));

    public void Close()
    {
        if (IsPopupEnabled) _popup?.ClosePopup();
    }

    internal void Forget()
    {
        IsPopupEnabled = false;
        _popup = null;
    }
}
