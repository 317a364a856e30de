/*
 * Defines what travels between the game and its web views. Parameters and the display rectangle
 * are turned into text by Serialize, and results and messages are made from text by their static
 * Deserialize; both rely on BridgeText. ONDEXWebView reads script messages this way and finds
 * their handler by handlerName. The types are plain holders that check no values.
 */
using System.Text.Json.Serialization;
using ONDEX.Internal;

namespace ONDEX;

public enum AndroidSystemBarBehavior { ShowBarsByTouch, ShowBarsBySwipe, ShowTransientBarsBySwipe }

/// <summary>
/// The arguments only give the fields their first values. The fields stay open to change until the
/// parameters are used.
/// </summary>
public class WebViewParams(bool zoomByGesture, bool supportCookie, bool deferredDisplay, bool autoPlayMedia, bool shouldDisplayTabBar,
    string handlerName, Action<JsGameMessage>? handler)
{
    public bool ZoomByGesture = zoomByGesture, SupportCookie = supportCookie, DeferredDisplay = deferredDisplay, AutoPlayMedia = autoPlayMedia,
        ShouldDisplayTabBar = shouldDisplayTabBar;
    public string HandlerName = handlerName;
    /// <summary>
    /// Not a constructor argument: it starts true, and whoever wants no tool bar must set it to
    /// false.
    /// </summary>
    public bool ShouldDisplayPcToolBar = true;

    /// <summary>Hears what the page's script tells.</summary>
    [JsonIgnore] public Action<JsGameMessage>? Handler = handler;

    /// <summary>
    /// The handler is marked to be ignored, as a delegate can't be written as JSON. Only its name
    /// can travel; ONDEXWebView keeps the handler itself in its dictionary.
    /// </summary>
    public string Serialize() => BridgeText.Write(this);
}

/// <summary>
/// Fixes two choices for the base class: DeferredDisplay is false and ShouldDisplayTabBar is true.
/// The base takes five bools in a row, so a swapped pair would still compile.
/// </summary>
public sealed class FullScreenWebViewParams(bool zoomByGesture, bool supportCookie, bool autoPlayMedia, string handlerName, Action<JsGameMessage>? handler)
    : WebViewParams(zoomByGesture, supportCookie, false, autoPlayMedia, true, handlerName, handler)
{
    /// <summary>
    /// All false at first, so the system bars and the controls stay unless a caller asks otherwise.
    /// </summary>
    public bool OverlayControllerPanel, HideSystemStatusBar, HideSystemNavigationBar, HideOpenInBrowserBtn;
    /// <summary>
    /// Starts as ShowBarsByTouch, the enum's first name. Putting another name first would change
    /// this default.
    /// </summary>
    public AndroidSystemBarBehavior SystemBarBehavior;
}

public sealed class DisplayRect(float x, float y, float width, float height, bool centerDisplay)
{
    /// <summary>
    /// Kept just as given: zero or negative sizes are not refused here.
    /// </summary>
    public float X = x, Y = y, Width = width, Height = height;
    public bool CenterDisplay = centerDisplay;

    public string Serialize() => BridgeText.Write(this);
}

public sealed class OpenWebViewResult : BaseResult
{
    public int webViewID;

    public static OpenWebViewResult Deserialize(string json) => BridgeText.Read<OpenWebViewResult>(json);
}

/// <summary>
/// Not a BaseResult, so it has no result code: it reports a log entry and not the outcome of a
/// request.
/// </summary>
public sealed class WebLogMessage
{
    public int webViewID;
    public string type = "";
    /// <summary>
    /// Starts as an empty list, so a listener can loop over it without a null check.
    /// </summary>
    public List<string> messages = [];
    public int lineNumber, columnNumber;
    public string source = "";

    public static WebLogMessage Deserialize(string json) => BridgeText.Read<WebLogMessage>(json);
}

public sealed class CaptureScreenshotResult : BaseResult
{
    public int webViewID;
    public string filePath = "";

    public static CaptureScreenshotResult Deserialize(string json) => BridgeText.Read<CaptureScreenshotResult>(json);
}

public sealed class RunJavaScriptResult : BaseResult
{
    public int webViewID;

    public static RunJavaScriptResult Deserialize(string json) => BridgeText.Read<RunJavaScriptResult>(json);
}

/// <summary>What a page's script tells one who listens by name.</summary>
public sealed class JsGameMessage
{
    /// <summary>
    /// handlerName is the key into ONDEXWebView's dictionary and must match the registered name
    /// exactly. The others are passed to the handler untouched.
    /// </summary>
    public string handlerName = "", messageId = "", action = "", callbackName = "", data = "";

    public static JsGameMessage Deserialize(string json) => BridgeText.Read<JsGameMessage>(json);
}

public sealed class JsCallbackResult : BaseResult
{
    /// <summary>
    /// The same three names as in JsGameMessage, here beside the result code and message that
    /// BaseResult brings.
    /// </summary>
    public string handlerName = "", messageId = "", callbackName = "";

    public static JsCallbackResult Deserialize(string json) => BridgeText.Read<JsCallbackResult>(json);
}
