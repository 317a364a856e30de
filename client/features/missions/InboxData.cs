using Api;

namespace Quorvale;

/// <summary>The letters that wait for the player.</summary>
public sealed class InboxData
{
    private const int MessageTypes = InboxMessageCategory.Survey + 1;

    /// <summary>Letters that are gone, in the order in which they went.</summary>
    private readonly List<string> gone = [];

    public ListInboxMessages inboxMessages { get; private set; } = new();

    /// <summary>Nobody is shown a letter of a kind that the game doesn't know, or whose time was over before he looked.</summary>
    public IEnumerable<InboxMessageData> Waiting => inboxMessages.Inbox.Where(static letter =>
        letter.MessageType is >= 0 and < MessageTypes && TimeUtils.GetTimeRemaining(letter.EffectiveEndTime) > TimeSpan.Zero);

    public int GetMessagesCount => Waiting.Count();

    /// <summary>Asks for all letters anew.</summary>
    /// <returns>False: nobody answers, and the old ones stay.</returns>
    public async Task<bool> UpdateInfoMessages()
    {
        var (replies, before) = (new ListInboxMessages?[MessageTypes], gone.Count);
        for (var type = 0; type < MessageTypes; type++) replies[type] = await NetworkService.ApiService.GetInboxMessages(type);
        if (replies[0] == null) return false;
        // Where the line broke in between, those that were there before stay. What was answered meanwhile doesn't come back.
        inboxMessages = new ListInboxMessages
        {
            Inbox = { replies.SelectMany((reply, type) => reply?.Inbox ?? inboxMessages.Inbox.Where(letter => letter.MessageType == type))
                .Where(letter => !gone.Skip(before).Contains(letter.MsgId)) },
        };
        Engine.Log.Info($"Inbox Count : {GetMessagesCount}");
        Message.Publish(new InboxChanged());
        return true;
    }

    /// <summary>A letter has been answered, or is over.</summary>
    public void PutAway(InboxMessageData letter)
    {
        gone.Add(letter.MsgId);
        if (inboxMessages.Inbox.FirstOrDefault(each => each.MsgId == letter.MsgId) is not { } there) return;
        inboxMessages.Inbox.Remove(there);
        Message.Publish(new InboxChanged());
    }
}

/// <summary>Letters have come, or gone.</summary>
public readonly record struct InboxChanged;
