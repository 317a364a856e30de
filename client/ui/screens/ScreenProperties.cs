namespace Quorvale;

/// <summary>What a caller hands to a screen when it shows it.</summary>
public interface IScreenProperties;

public enum WindowPriority
{
    /// <summary>In front at once.</summary>
    ForceForeground,

    /// <summary>Waits until the window in front has closed.</summary>
    Enqueue,
}

/// <summary>The part of the screen that a panel lies in; later ones lie above.</summary>
public enum PanelPriority { None, Prioritary, Tutorial, Blocker }

public interface IWindowProperties : IScreenProperties
{
    WindowPriority WindowQueuePriority { get; set; }
    bool HideOnForegroundLost { get; set; }
    bool IsPopup { get; set; }
    bool IsExtra { get; set; }
    bool SuppressTemplateProperties { get; set; }
}

public interface IPanelProperties : IScreenProperties
{
    PanelPriority Priority { get; set; }
}

public class WindowProperties : IWindowProperties
{
    public WindowProperties() { }

    public WindowProperties(bool suppressTemplateProperties)
    {
        HideOnForegroundLost = false;
        SuppressTemplateProperties = suppressTemplateProperties;
    }

    public WindowProperties(WindowPriority priority, bool hideOnForegroundLost = false, bool suppressTemplateProperties = false)
    {
        WindowQueuePriority = priority;
        HideOnForegroundLost = hideOnForegroundLost;
        SuppressTemplateProperties = suppressTemplateProperties;
    }

    /// <summary>Hidden when another window, neither popup nor extra, comes in front.</summary>
    public bool HideOnForegroundLost { get; set; } = true;

    public WindowPriority WindowQueuePriority { get; set; }

    /// <summary>Lies over the window before it and darkens it.</summary>
    public bool IsPopup { get; set; }

    /// <summary>Lies over the window before it and darkens nothing.</summary>
    public bool IsExtra { get; set; }

    /// <summary>The four values above hold as they are; else the window's own take their place when it is shown.</summary>
    public bool SuppressTemplateProperties { get; set; }
}

public class PanelProperties : IPanelProperties
{
    public PanelPriority Priority { get; set; }
}
