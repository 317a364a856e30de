using System.Security.Cryptography;
using System.Text;
using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// News of whoever runs the server: his letters to everybody. They lie in the inbox; who asks for a <see cref="AnnouncementType.Splash"/> shows the latest one that the player has
/// not met yet, once.
/// </summary>
internal sealed class ClubNews : INativeClass
{
    private const string Seen = "NewsSeen";

    private bool isShown;

    public object? Call(string method, object?[] with)
    {
        switch (method)
        {
            case "getAnnouncementList": Find((AnnouncementType)(int)with[0]!); break;
            case "closeDialog" when isShown: PopupManager.Instance.Close(); Closed(); break;
            case "cancelRequest": ONDEXHandler.Send("OnRequestAnnouncementCancelled"); break;
        }
        return null;
    }

    /// <summary>Letters that came to everybody after this player had begun. What greets a newcomer is no news.</summary>
    private static IEnumerable<InboxMessageData> Letters => DataContainer.Instance.inboxData.inboxMessages.Inbox
        .Where(static letter => letter.MessageType == (int)InboxData.Category.Info && letter.Reward.Count == 0 && letter.EffectiveStartTime > UserSession.Instance.Since).OrderByDescending(static letter => letter.EffectiveStartTime);

    private void Find(AnnouncementType type)
    {
        ONDEXHandler.Send("OnStartRequestAnnouncementsList");
        ONDEXHandler.Send("OnAnnouncementRequestFinished", new AnnouncementListResult { data = [.. Letters.Select(Write)] });
        if (type == AnnouncementType.Splash && Letters.FirstOrDefault() is { } latest && latest.MsgId != Preferences.GetText(Seen) && !PopupManager.Instance.IsPopupEnabled) Show(latest);
    }

    private static AnnouncementEntity Write(InboxMessageData letter) => new()
    {
        id = BitConverter.ToUInt64(SHA256.HashData(Encoding.UTF8.GetBytes(letter.MsgId))), displayTimeStart = letter.EffectiveStartTime, displayTimeEnd = letter.EffectiveEndTime,
        payload = new() { title = letter.Title, cover = letter.Body.GetValueOrDefault("img", ""), content = letter.Body.GetValueOrDefault("txt", ""), catalogTitle = letter.Body.GetValueOrDefault("header", "") },
    };

    private void Show(InboxMessageData letter)
    {
        isShown = true;
        Preferences.Set(Seen, letter.MsgId);
        PopupManager.Instance.ShowSingleButtonPopup(TextBlock.Escape(letter.Body.GetValueOrDefault("header", "There is a letter for you.")), "READ IT", () =>
        {
            Closed();
            Doors.Open(UIController.UIWindowName.UIInbox);
        }, TextBlock.Escape(letter.Title), "mail", Closed);
        ONDEXHandler.Send("OnAnnouncementDialogShown");
    }

    private void Closed()
    {
        isShown = false;
        ONDEXHandler.Send("OnAnnouncementDialogClosed");
    }
}
