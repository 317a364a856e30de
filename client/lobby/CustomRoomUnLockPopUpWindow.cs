/*
 * Grows a popup out of the widget it is given and keeps its button disabled until it stands.
 * OnPropertiesSet resets confetti and button, then starts the zoom; its end leads to OnZoomed,
 * which lets the player go on and runs the caller's callBack. Widget and callBack travel in the
 * properties, and both may be null.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <param name="source">What the popup grows out of.</param>
/// <param name="callBack">Runs once it stands.</param>
public sealed class CustomRoomUnLockPopUpWindowPropeties(Widget? source, Action? callBack) : WindowProperties
{
    public Widget? source { get; } = source;
    public Action? callBack { get; } = callBack;
}

/// <summary>From now on the player can invite friends to a room of his own.</summary>
public sealed class CustomRoomUnLockPopUpWindow : AWindowController<CustomRoomUnLockPopUpWindowPropeties>
{
    private const float AnimScale = 0.1f, Animtime = 0.45f;

    private PopupFrame mainTrans = null!;
    private Button close = null!;
    private Confetti vfx = null!;

    protected override void Build()
    {
        BePopup();
        mainTrans = new PopupFrame(Root, "ROOMS ARE OPEN!", 1060, 700);
        var head = new PopupHead(mainTrans, Role.Epic, PopupHead.Tall, CharacterId.Sparks, CharacterId.Zezo, CharacterId.Lionheart);
        new Icon(head, "ticket", 240) { Place = PopupHead.Beside };
        new Label(mainTrans, "Create a room, share its code with a friend, and play whenever you like.", Style.Body)
        {
            Place = Place.Top(390, 800, 110), Wrap = true,
        };
        close = new Button(mainTrans, "GREAT!", CloseWindow, Role.Primary) { Place = Place.Bottom(44) };
        vfx = new Confetti(Root);
    }

    protected override void OnPropertiesSet()
    {
        // Set back here and not in Build, because OnZoomed turns both on.
        vfx.SetActive(false);
        close.IsEnabled = false;
        // How far the source lies from the popup's middle: 300 against 960 gives -660 across. A
        // source that is null or already destroyed gives zero, no offset at all.
        var from = Properties!.source is { IsDestroyed: false } source ? source.Middle - mainTrans.Middle : Vector2.Zero;
        mainTrans.ComeFrom(from.X, from.Y);
        mainTrans.Scale = AnimScale;
        // OnZoomed comes about 0.7 seconds after the start: 0.45 for the zoom, then 0.25 at rest.
        mainTrans.ScaleTo(1, Animtime).With(Eases.BackOut).Then(() => this.After(0.25f, OnZoomed));
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.CustomRoomUnlocked);
    }

    private void OnZoomed()
    {
        vfx.SetActive(true);
        close.IsEnabled = true;
        Properties!.callBack?.Invoke();
    }

    private void CloseWindow()
    {
        UIFrame.Instance!.CloseCurrentWindow();
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.PopupClose);
    }
}
