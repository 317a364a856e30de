using Api;

namespace Quorvale;

/// <summary>The letters that wait for the player.</summary>
public sealed class InboxData
{
    public ListInboxMessages inboxMessages { get; private set; } = new();

    public int GetMessagesCount => inboxMessages.Inbox.Count;

    public void Init() => inboxMessages = new ListInboxMessages();

    public void UpdateInfoMessages(IReadOnlyCollection<InboxMessageData> messages)
    {
        Engine.Log.Info($"Inbox Count : {messages.Count}");
        inboxMessages.Inbox.AddRange(messages);
    }
}
