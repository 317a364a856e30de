namespace Quorvale;

/// <summary>
/// A signal that opens a window with the record that it carries. One line makes it:
/// <c>public sealed class InboxSignals() : AWindowSignal&lt;InboxProperties&gt;(UIController.UIWindowName.UIInbox);</c>
/// </summary>
public abstract class AWindowSignal<TProps> : ASignal<TProps> where TProps : class, IWindowProperties
{
    protected AWindowSignal(UIController.UIWindowName window) => AddListener(properties => UIFrame.Instance?.OpenWindow(window, properties));
}
