using Quorvale.Engine;

namespace Quorvale;

public sealed class ToastMsgPanelProperties(ToastIcon icon, string text, float seconds) : PanelProperties
{
    public ToastIcon toastIcon => icon;
    public string toastDescription => text;
    public float hideInSecond => seconds;
}

/// <summary>A short message that comes from above and leaves by itself. The next one takes its place at once.</summary>
public sealed class ToastMsgPanel : APanelController<ToastMsgPanelProperties>
{
    private ToastPlate toast = null!;
    private MessageSpot place = null!;

    protected override void Build()
    {
        TemplatePriority = PanelPriority.Blocker;
        place = new MessageSpot(Root, "toast") { Place = Place.Top() };
        toast = new ToastPlate(place) { Place = Place.Top() };
    }

    protected override void AddListeners() => toast.Clicked += OnClickToast;

    protected override void OnPropertiesSet()
    {
        toast.Pin = ToastPlate.PinOf(Properties!.toastIcon);
        toast.Text = Properties.toastDescription;
        toast.CatchesPointer = false;
        toast.SlideThrough(place, Properties.hideInSecond, OnHidePanel);
        // Whoever is there already, or on his way into a match, is led nowhere.
        toast.CatchesPointer = Properties.toastIcon == ToastIcon.Online && UIFrame.Instance?.GetCurrentWindow() is not UIFriendSystem
            && DataContainer.Instance.friendsData.currentPlayerGameState == PlayerGameStates.LOBBY;
    }

    private void OnHidePanel() => UIFrame.Instance?.HidePanel(ScreenId);

    /// <summary>Leads to a friend who has just come.</summary>
    private static void OnClickToast()
    {
        if (InternetChecker.connected)
        {
            SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.CustomRoomClick);
            Doors.Open(UIController.UIWindowName.UIFriendSystem);
        }
        else
            UIFrame.Instance!.ShowPanel(UIController.UIPanelName.ToastMsgPanel,
                new ToastMsgPanelProperties(ToastIcon.Error, "CHECK INTERNET CONNECTION", 1.5f));
    }
}
