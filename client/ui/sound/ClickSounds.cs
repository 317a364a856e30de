using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

/// <summary>Every button clicks, and all else that answers a click does so softly. What a screen plays for a button of its own takes the place of this sound.</summary>
public sealed class ClickSounds
{
    public ClickSounds() => Game.Service<Canvases>().Pointers.Clicking += Play;

    public static void Play(Widget widget)
    {
        UIInteractionSounds? sound = widget switch
        {
            Pressable { IsEnabled: false } => null,
            KeyButton { Sign: "x" } => UIInteractionSounds.PopupClose,
            KeyButton { Sign: "back" } => UIInteractionSounds.BackButtonClick,
            Pressable or TouchedPicture => UIInteractionSounds.AcceptButtonClick,
            { AnswersClick: true } => UIInteractionSounds.CustomRoomClick,
            _ => null,
        };
        if (sound is { } heard) SoundManager.Instance.PlaySFXSound(heard);
    }
}
