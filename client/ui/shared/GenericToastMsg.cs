using Quorvale.Engine;

namespace Quorvale;

public enum ToastIcon { None, Error, WildCard, CopyIcon, NameUpdated, RequestSent, Gift, Online, Letter, Jersey, Gear, Taunt, Emoji }

/// <summary>One line that slides in from above, stays for a moment and leaves. A new one takes the place of the old.</summary>
public sealed class GenericToastMsg : Component
{
    /// <summary>Enough for an answer to what one has just done.</summary>
    public const float Short = 1.5f;

    private const float Long = 2;

    private ToastPlate mainTrans = null!;
    private MessageSpot toastObj = null!;

    /// <summary>It stands there to be read.</summary>
    public bool IsTelling => toastObj.ActiveSelf;

    public static GenericToastMsg Instance => Overlays.Get<GenericToastMsg>(Overlays.Toast);

    protected override void OnCreated()
    {
        toastObj = new MessageSpot(Object, "toast") { Place = Place.Top() };
        mainTrans = new ToastPlate(toastObj) { Place = Place.Top() };
        toastObj.SetActive(false);
    }

    public void ShowToast(ToastIcon icon, string msg, float stay = Long)
    {
        toastObj.SetActive(true);
        mainTrans.Pin = ToastPlate.PinOf(icon);
        mainTrans.Text = msg;
        mainTrans.SlideThrough(toastObj, stay, OnHidePanel);
    }

    public void OnHidePanel() => toastObj.SetActive(false);
}
