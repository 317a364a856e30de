using Api;
using ONDEX;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>News of whoever runs the server: his letters to everybody. They lie in the inbox; of the latest one the player is told, once.</summary>
internal sealed class ClubNews : INativeClass
{
    private const string Seen = "NewsSeen";

    public object? Call(string method, object?[] with)
    {
        var latest = Latest;
        if (latest != null && latest.MsgId != Preferences.GetText(Seen) && !PopupManager.Instance.IsPopupEnabled) Show(latest);
        ONDEXHandler.Send("OnAnnouncementRequestFinished", new AnnouncementListResult
        {
            data = latest == null ? [] : [new() { displayTimeStart = latest.EffectiveStartTime,
                payload = new() { title = latest.Title, content = latest.Body.GetValueOrDefault("header", "") } }],
        });
        return null;
    }

    /// <summary>A letter that came to everybody after this player had begun. What greets a newcomer is no news.</summary>
    private static InboxMessageData? Latest => DataContainer.Instance.inboxData.inboxMessages.Inbox
        .Where(static letter => letter.MessageType == InboxMessageCategory.Info && letter.Reward.Count == 0
            && letter.EffectiveStartTime > UserSession.Instance.Since).MaxBy(static letter => letter.EffectiveStartTime);

    private static void Show(InboxMessageData letter)
    {
        Preferences.Set(Seen, letter.MsgId);
        PopupManager.Instance.ShowSingleButtonPopup(TextBlock.Escape(letter.Body.GetValueOrDefault("header", "There is a letter for you.")), "READ IT",
            static () =>
            {
                Close();
                Doors.Open(UIController.UIWindowName.UIInbox);
            }, TextBlock.Escape(letter.Title), "mail", Close);
        ONDEXHandler.Send("OnAnnouncementDialogShown", new BaseResult());

        static void Close() => ONDEXHandler.Send("OnAnnouncementDialogClosed", new BaseResult());
    }
}
