namespace Quorvale;

/// <summary>
/// Pages and letters open where the player reads them anyway: in his browser and his mail program. None opens inside the game, so nothing can be asked of one,
/// but a machine that can show them finds here who wants to hear of them.
/// </summary>
public sealed class ONDEXWebView
{
    private readonly Dictionary<string, Action<JsGameMessage>?> _jsHandlerDict = [];
    private readonly Waiting<OpenWebViewResult> _onOpenCompletion = new();
    internal readonly Waiting<WebLogMessage> _onReceiveWebViewLog = new();
    internal readonly Waiting<CaptureScreenshotResult> _onCaptureScreenshotCompletion = new();
    internal readonly Waiting<RunJavaScriptResult> _onRunJavaScriptCompletion = new();
    internal readonly Waiting<BaseResult> _onOpenCustomTabsCompletion = new();

    public void OpenFullScreen(string url, FullScreenWebViewParams parameters, Action<OpenWebViewResult> onOpenCompletion) => Expect(parameters, onOpenCompletion);
    public void Open(string url, DisplayRect displayRect, WebViewParams parameters, Action<OpenWebViewResult> onOpenCompletion) => Expect(parameters, onOpenCompletion);
    public void Close(int webViewID) { }
    public void CloseAll() { }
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
    public void SetLogListener(int webViewID, bool includeWebConsoleLog, Action<WebLogMessage> listener) => _onReceiveWebViewLog.For(listener);
    public void CaptureScreenshot(int webViewID, Action<CaptureScreenshotResult> onCaptureCompletion) => _onCaptureScreenshotCompletion.For(onCaptureCompletion);
    public void RunJavaScript(int webViewID, string javaScriptCode, Action<RunJavaScriptResult> onRunJavaScriptCompletion) => _onRunJavaScriptCompletion.For(onRunJavaScriptCompletion);
    public void RegisterJavaScriptHandler(string handlerName, Action<JsGameMessage> handler) => _jsHandlerDict[handlerName] = handler;
    public void UnregisterJavaScriptHandler(string handlerName) => _jsHandlerDict[handlerName] = null;
    public bool SupportCustomTabs() => false;

    /// <param name="url">Nothing but a web page or a letter is opened, whoever has sent the address.</param>
    /// <returns>Whether it has opened. Where there is no program for it, the player gets the address to take elsewhere.</returns>
    public bool OpenCustomTabs(string url, Action<BaseResult>? onOpenCustomTabsCompletion = null)
    {
        _onOpenCustomTabsCompletion.For(onOpenCustomTabsCompletion);
        return NativeSide.Ask<bool>("WebView", "openCustomTabs", url);
    }

    internal void OnJavaScriptPostMessage(string message)
    {
        var told = BridgeText.Read<JsGameMessage>(message);
        _jsHandlerDict.GetValueOrDefault(told.handlerName)?.Invoke(told);
    }

    private void Expect(WebViewParams parameters, Action<OpenWebViewResult> onOpenCompletion)
    {
        _onOpenCompletion.For(onOpenCompletion);
        if (parameters is { Handler: { } handler, HandlerName: { Length: > 0 } name }) RegisterJavaScriptHandler(name, handler);
    }
}
