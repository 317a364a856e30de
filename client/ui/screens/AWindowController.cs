namespace Quorvale;

/// <summary>A full screen, or a popup over one. One of them is current at a time.</summary>
public abstract class AWindowController<TProps> : AUIScreenController<TProps>, IWindowController where TProps : class, IWindowProperties
{
    /// <summary>The window's own flags, which <see cref="AUIScreenController{TProps}.Build"/> may change.</summary>
    protected WindowProperties Template { get; } = new();

    private IWindowProperties Flags => Properties ?? (IWindowProperties)Template;

    public bool HideOnForegroundLost => Flags.HideOnForegroundLost;
    public bool IsPopup => Flags.IsPopup;
    public bool IsExtra => Flags.IsExtra;
    public WindowPriority WindowPriority => Flags.WindowQueuePriority;
    public bool ComesBack { get; set; }

    /// <summary>Close buttons call this.</summary>
    public virtual void UI_Close() => CloseRequest?.Invoke(this);

    public override void Show(IScreenProperties? props = null)
    {
        var isNew = !Object.ActiveSelf;
        base.Show(props);
        if (!isNew || !Object.ActiveSelf || !Root.Children.Any(static child => child is Room { ActiveSelf: true })) return;
        // Whatever has opened it: nobody sees it stand there before it comes.
        UIClips.Arrive.Pose(Root, 0);
        UIClips.Arrive.Play(Root);
    }

    /// <summary>Lies over the window before it: for <see cref="AUIScreenController{TProps}.Build"/>.</summary>
    protected void BePopup()
    {
        Template.IsPopup = true;
        AnimIn = Object.Add<LegacyAnimationScreenTransition>(each => each.clip = UIClips.Pop);
        AnimOut = Object.Add<LegacyAnimationScreenTransition>(each => { each.clip = UIClips.Leave; each.playReverse = true; });
    }

    protected override void SetProperties(TProps props)
    {
        if (!props.SuppressTemplateProperties)
        {
            props.HideOnForegroundLost = HideOnForegroundLost;
            props.WindowQueuePriority = WindowPriority;
            props.IsPopup = IsPopup;
            props.IsExtra = IsExtra;
        }
        Properties = props;
    }

    protected override void HierarchyFixOnShow() => Object.MoveToFront();
}

public abstract class AWindowController : AWindowController<WindowProperties>;

/// <summary>A screen that may stand beside others and over windows: HUD, toasts, covers, questions.</summary>
public abstract class APanelController<T> : AUIScreenController<T>, IPanelController where T : class, IPanelProperties
{
    /// <summary>The panel's own place, which <see cref="AUIScreenController{TProps}.Build"/> may change.</summary>
    protected PanelPriority TemplatePriority { get; set; }

    public PanelPriority Priority => Properties?.Priority ?? TemplatePriority;

    public bool IsPopup { get; private set; }

    /// <summary>Grows into view and leaves faster: for questions and notes.</summary>
    protected void BePopup(PanelPriority priority = PanelPriority.Prioritary)
    {
        (TemplatePriority, IsPopup) = (priority, true);
        AnimIn = Object.Add<LegacyAnimationScreenTransition>(each => each.clip = UIClips.Pop);
        AnimOut = Object.Add<LegacyAnimationScreenTransition>(each => { each.clip = UIClips.Leave; each.playReverse = true; });
    }
}

public abstract class APanelController : APanelController<PanelProperties>;
