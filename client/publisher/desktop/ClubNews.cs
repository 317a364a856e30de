using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>News of whoever runs the server: his letters to everybody. They lie in the inbox; of the latest one the player is told, once.</summary>
internal sealed class ClubNews : INativeClass
{
    private const string Seen = "NewsSeen";

    public object? Call(string method, object?[] with)
    {
        if (Latest is { } letter && letter.MsgId != Preferences.GetText(Seen) && !PopupManager.Instance.IsPopupEnabled) Show(letter);
        return null;
    }

    /// <summary>A letter that came to everybody after this player had begun. What greets a newcomer is no news.</summary>
    private static InboxMessageData? Latest => DataContainer.Instance.inboxData.inboxMessages.Inbox
        .Where(static letter => letter.MessageType == (int)InboxData.Category.Info && letter.Reward.Count == 0 && letter.EffectiveStartTime > UserSession.Instance.Since).MaxBy(static letter => letter.EffectiveStartTime);

    private static void Show(InboxMessageData letter)
    {
        Preferences.Set(Seen, letter.MsgId);
        PopupManager.Instance.ShowSingleButtonPopup(TextBlock.Escape(letter.Body.GetValueOrDefault("header", "There is a letter for you.")), "READ IT",
            static () => Doors.Open(UIController.UIWindowName.UIInbox), TextBlock.Escape(letter.Title), "mail", static () => { });
    }
}
