/*
 * Stands in for web pages inside the game on a machine that shows none. Questions about a view get
 * fixed answers, and orders such as Show, Reload or Close have no effect, so callers need no
 * platform check of their own. What the class does keep is listeners: one slot for each kind of
 * callback, and a dictionary of script handlers by name. Calls from the game fill these, and the
 * On methods take a message as text and pass it to whoever is stored. Only OpenCustomTabs sends
 * something to the machine.
 */
using ONDEX.Internal;

namespace ONDEX;

public interface IONDEXWebView
{
    void OpenFullScreen(string url, FullScreenWebViewParams parameters, Action<OpenWebViewResult>? onOpenCompletion);
    void Open(string url, DisplayRect displayRect, WebViewParams parameters, Action<OpenWebViewResult>? onOpenCompletion);
    void Close(int webViewID);
    void CloseAll();
    bool CanGoBackward(int webViewID);
    bool CanGoForward(int webViewID);
    void GoBackward(int webViewID);
    void GoForward(int webViewID);
    void Reload(int webViewID);
    bool IsLoading(int webViewID);
    void ClearCookies();
    void ClearCaches();
    void SetUserAgent(int webViewID, string userAgent);
    string GetUserAgent(int webViewID);
    int GetLoadingProgressPercentage(int webViewID);
    string GetLoadUrl(int webViewID);
    bool IsShowing(int webViewID);
    void Show(int webViewID);
    void Hide(int webViewID);
    void SetLogListener(int webViewID, bool includeWebConsoleLog, Action<WebLogMessage>? listener);
    void CaptureScreenshot(int webViewID, Action<CaptureScreenshotResult>? onCaptureCompletion);
    void RunJavaScript(int webViewID, string javaScriptCode, Action<RunJavaScriptResult>? onRunJavaScriptCompletion);
    void RegisterJavaScriptHandler(string handlerName, Action<JsGameMessage>? handler);
    void UnregisterJavaScriptHandler(string handlerName);
    void OpenCustomTabs(string url, Action<BaseResult>? onOpenCustomTabsCompletion);
    bool SupportCustomTabs();
}

/// <summary>
/// Pages inside the game: this machine has none of them, so no view is ever open. A tab of its own opens where the player reads pages anyway, in his browser.
/// </summary>
public sealed class ONDEXWebView : IONDEXWebView
{
    /// <summary>
    /// Handlers by name, compared exactly: "shop" and "Shop" are two entries. A null value marks a
    /// name that was unregistered.
    /// </summary>
    private readonly Dictionary<string, Action<JsGameMessage>?> _jsHandlerDict = [];
    /// <summary>
    /// One listener for all views: the view's number is not stored with it, so a later
    /// SetLogListener replaces the earlier one whatever number it gives. Passing null ends the
    /// listening.
    /// </summary>
    private Action<WebLogMessage>? _onReceiveWebViewLog;
    private Action<CaptureScreenshotResult>? _onCaptureScreenshotCompletion;
    private Action<RunJavaScriptResult>? _onRunJavaScriptCompletion;
    private Action<BaseResult>? _onOpenCustomTabsCompletion;

    /// <summary>
    /// Only the script handler inside the parameters matters here. Listen registers it by name,
    /// just as a direct call to RegisterJavaScriptHandler would.
    /// </summary>
    public void OpenFullScreen(string url, FullScreenWebViewParams parameters, Action<OpenWebViewResult>? onOpenCompletion) => Listen(parameters);
    public void Open(string url, DisplayRect displayRect, WebViewParams parameters, Action<OpenWebViewResult>? onOpenCompletion) => Listen(parameters);
    public void Close(int webViewID) { }
    public void CloseAll() { }
    /// <summary>
    /// The number is not looked up, so asking about a view that was never opened gives false and
    /// doesn't throw.
    /// </summary>
    public bool CanGoBackward(int webViewID) => false;
    public bool CanGoForward(int webViewID) => false;
    public void GoBackward(int webViewID) { }
    public void GoForward(int webViewID) { }
    public void Reload(int webViewID) { }
    public bool IsLoading(int webViewID) => false;
    public void ClearCookies() { }
    public void ClearCaches() { }
    public void SetUserAgent(int webViewID, string userAgent) { }
    public string GetUserAgent(int webViewID) => "";
    public int GetLoadingProgressPercentage(int webViewID) => 0;
    public string GetLoadUrl(int webViewID) => "";
    public bool IsShowing(int webViewID) => false;
    public void Show(int webViewID) { }
    public void Hide(int webViewID) { }
    public void SetLogListener(int webViewID, bool includeWebConsoleLog, Action<WebLogMessage>? listener) => _onReceiveWebViewLog = listener;
    /// <summary>
    /// Keeps the callback until OnCaptureScreenshotCompletion brings a message. A second request
    /// before that takes the slot, and the first caller is forgotten.
    /// </summary>
    public void CaptureScreenshot(int webViewID, Action<CaptureScreenshotResult>? onCaptureCompletion) => _onCaptureScreenshotCompletion = onCaptureCompletion;
    public void RunJavaScript(int webViewID, string javaScriptCode, Action<RunJavaScriptResult>? onRunJavaScriptCompletion) =>
        _onRunJavaScriptCompletion = onRunJavaScriptCompletion;
    /// <summary>
    /// Assigning through the indexer lets a name be registered again: the newer handler replaces
    /// the older, where Add would throw. A null name throws.
    /// </summary>
    public void RegisterJavaScriptHandler(string handlerName, Action<JsGameMessage>? handler) => _jsHandlerDict[handlerName] = handler;
    /// <summary>
    /// Writes null and leaves the key in place. This also works for a name that was never
    /// registered, and OnJavaScriptPostMessage passes over the null.
    /// </summary>
    public void UnregisterJavaScriptHandler(string handlerName) => _jsHandlerDict[handlerName] = null;

    public void OpenCustomTabs(string url, Action<BaseResult>? onOpenCustomTabsCompletion)
    {
        // Stored before the machine is called, so that an answer arriving during the call already
        // finds its listener.
        _onOpenCustomTabsCompletion = onOpenCustomTabsCompletion;
        NativeSide.Current.Call("WebView", "openCustomTabs", url);
    }

    public bool SupportCustomTabs() => false;

    /// <summary>
    /// The slot is not emptied afterwards, so a further message reaches the same listener again.
    /// The three methods below work alike.
    /// </summary>
    public void OnReceiveWebViewLog(string msg) => _onReceiveWebViewLog.Hear(msg);
    public void OnCaptureScreenshotCompletion(string msg) => _onCaptureScreenshotCompletion.Hear(msg);
    public void OnRunJavascriptCompletion(string msg) => _onRunJavaScriptCompletion.Hear(msg);
    public void OnOpenCustomTabsCompletion(string msg) => _onOpenCustomTabsCompletion.Hear(msg);

    public void OnJavaScriptPostMessage(string msg)
    {
        var message = JsGameMessage.Deserialize(msg);
        // Two cases end quietly here: a name nobody registered fails the lookup, and an
        // unregistered one is found with null and skipped by the ?. operator. What a handler
        // throws goes on to the caller of this method.
        if (_jsHandlerDict.TryGetValue(message.handlerName, out var handler)) handler?.Invoke(message);
    }

    /// <summary>
    /// Registers only when the parameters bring both a handler and a name. Without this check,
    /// opening a page with no handler would write null over one registered earlier under the same
    /// name.
    /// </summary>
    private void Listen(WebViewParams parameters)
    {
        if (parameters.Handler != null && parameters.HandlerName != "") RegisterJavaScriptHandler(parameters.HandlerName, parameters.Handler);
    }
}
