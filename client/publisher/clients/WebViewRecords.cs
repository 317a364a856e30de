namespace Quorvale;

public enum AndroidSystemBarBehavior { ShowBarsByTouch, ShowBarsBySwipe, ShowTransientBarsBySwipe }

/// <summary>How a page is shown, and which of its messages the game hears.</summary>
public class WebViewParams(bool zoomByGesture, bool supportCookie, bool deferredDisplay, bool autoPlayMedia, bool shouldDisplayTabBar, string handlerName, Action<JsGameMessage>? handler)
{
    public bool ZoomByGesture = zoomByGesture, SupportCookie = supportCookie, DeferredDisplay = deferredDisplay, AutoPlayMedia = autoPlayMedia, ShouldDisplayTabBar = shouldDisplayTabBar;
    public string HandlerName = handlerName;
    public bool ShouldDisplayPcToolBar = true;

    /// <summary>Stays on this side.</summary>
    [System.Text.Json.Serialization.JsonIgnore] public Action<JsGameMessage>? Handler = handler;

    public string Serialize() => BridgeText.Write(this);
}

public sealed class FullScreenWebViewParams(bool zoomByGesture, bool supportCookie, bool autoPlayMedia, string handlerName, Action<JsGameMessage>? handler)
    : WebViewParams(zoomByGesture, supportCookie, false, autoPlayMedia, true, handlerName, handler)
{
    public bool OverlayControllerPanel, HideSystemStatusBar, HideSystemNavigationBar, HideOpenInBrowserBtn;
    public AndroidSystemBarBehavior SystemBarBehavior;
}

public sealed class DisplayRect(float x, float y, float width, float height, bool centerDisplay)
{
    public float X = x, Y = y, Width = width, Height = height;
    public bool CenterDisplay = centerDisplay;

    public string Serialize() => BridgeText.Write(this);
}

public class OpenWebViewResult : BaseResult
{
    public int webViewID;
}

public sealed class RunJavaScriptResult : OpenWebViewResult;

public sealed class CaptureScreenshotResult : OpenWebViewResult
{
    public string filePath = "";
}

/// <summary>A line that a page has written for its makers.</summary>
public sealed class WebLogMessage
{
    public int webViewID, lineNumber, columnNumber;
    public string type = "", source = "";
    public List<string> messages = [];
}

/// <summary>What a page tells the game.</summary>
public sealed class JsGameMessage
{
    public string handlerName = "", messageId = "", action = "", callbackName = "", data = "";
}

public sealed class JsCallbackResult : BaseResult
{
    public string handlerName = "", messageId = "", callbackName = "";
}
