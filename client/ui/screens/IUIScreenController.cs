using Quorvale.Engine;

namespace Quorvale;

/// <summary>A screen as its layer sees it.</summary>
public interface IUIScreenController
{
    string ScreenId { get; set; }
    bool IsVisible { get; }
    void Show(IScreenProperties? props = null);
    void Hide(bool animate = true);
    Action<IUIScreenController>? InTransitionFinished { get; set; }
    Action<IUIScreenController>? OutTransitionFinished { get; set; }
    Action<IUIScreenController>? CloseRequest { get; set; }
    Action<IUIScreenController>? ScreenDestroyed { get; set; }

    /// <summary>Whether the screen can be shown with this record.</summary>
    bool Accepts(IScreenProperties? props);

    Widget Root { get; }
}

public interface IWindowController : IUIScreenController
{
    bool HideOnForegroundLost { get; }
    bool IsPopup { get; }
    bool IsExtra { get; }
    WindowPriority WindowPriority { get; }

    /// <summary>It is shown again because what was opened over it has closed: all lies as the player has left it.</summary>
    bool ComesBack { get; set; }
}

public interface IPanelController : IUIScreenController
{
    PanelPriority Priority { get; }

    /// <summary>A question or a note, which can be left without an answer.</summary>
    bool IsPopup { get; }
}
