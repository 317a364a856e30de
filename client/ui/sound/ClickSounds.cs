using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

/// <summary>Every button clicks. What a screen plays for a button of its own takes the place of this sound.</summary>
public sealed class ClickSounds
{
    public ClickSounds() => Game.Service<Canvases>().Pointers.Clicking += Play;

    public static void Play(Widget widget)
    {
        if (widget is Pressable { IsEnabled: true } or TouchedPicture) SoundManager.Instance.PlaySFXSound((widget as KeyButton)?.Sign switch
        {
            "x" => UIInteractionSounds.PopupClose, "back" => UIInteractionSounds.BackButtonClick, _ => UIInteractionSounds.AcceptButtonClick,
        });
    }
}
