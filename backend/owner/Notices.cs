using Api;

namespace Quorvale.Backend;

/// <summary>
/// Short news that reach a player wherever he is in the game. There is no service that wakes a sleeping one: it waits for him until he comes.
/// </summary>
internal static class Notices
{
    private const string Words = "words of notices", Waiting = "notice";
    private const int Kept = 3, LongestTitle = 60, LongestText = 80, MostPlayers = 1000;

    /// <summary>Words that can be sent again and again, by their name.</summary>
    public static SaveFcmCustomMessageResponse Keep(Call call, SaveFcmCustomMessageRequest request)
    {
        if (request.Action is not { Length: > 0 and <= LongestTitle }) throw new Refusal(400, "THESE WORDS NEED A NAME: action");
        Check(request.Title, request.Body);
        OwnersBook.Put(call, Words, request.Action, request);
        return new SaveFcmCustomMessageResponse { Status = "success", Message = $"SEND IT BY THE NAME '{request.Action}'" };
    }

    public static SendPushNotificationResponse Send(Call call, SendPushNotificationRequest request)
    {
        var words = OwnersBook.Get<SaveFcmCustomMessageRequest>(call, Words, request.Action) ?? throw Refusal.Unknown("notice");
        if (request.UserIds.Count is 0 or > MostPlayers) throw new Refusal(400, $"NAME 1 TO {MostPlayers} PLAYERS");
        var reply = new SendPushNotificationResponse();
        foreach (var who in request.UserIds.Distinct())
            try { Post(call, OwnersBook.Player(call, who).Id, words.Title, words.Body); }
            catch (Refusal) { reply.FailedUserIds.Add(who); }
        reply.Success = reply.FailedUserIds.Count == 0;
        return reply;
    }

    /// <summary>The line to friends brings them, so no device has to be registered.</summary>
    public static RegisterFcmResponse Register(Call call, RegisterFcmRequest request)
    {
        if (request.UserId != "" && request.UserId != call.PlayerId) throw new Refusal(403, "THIS IS SOMEBODY ELSE'S DEVICE");
        return new RegisterFcmResponse { Status = true, Message = "NEWS REACH YOU WHENEVER YOU PLAY" };
    }

    public static void Post(Call call, string player, string title, string text = "")
    {
        call.Store.Put(player, Waiting, $"{call.Now:D12}{call.NewId()}", Packet(title, text));
        call.Store.KeepLast(player, Waiting, Kept);
        call.Afterwards(() => call.Server.Presence.BringNotices(player));
    }

    /// <summary>Only those who are here just now.</summary>
    public static void Call(Call call, string title) => call.Afterwards(() => call.Server.Presence.TellAll(Packet(title, "")));

    /// <summary>What waits for the player. It is his now, and waits no longer.</summary>
    public static ActionPacket[] Take(Call call)
    {
        var ids = call.Store.Ids(call.PlayerId, Waiting);
        ActionPacket[] all = [.. ids.Select(id => call.Store.Get<ActionPacket>(call.PlayerId, Waiting, id)!)];
        foreach (var id in ids) call.Store.Drop(call.PlayerId, Waiting, id);
        return all;
    }

    public static void Check(string title, string text)
    {
        if (title.Length is 0 or > LongestTitle) throw new Refusal(400, $"A TITLE HAS 1 TO {LongestTitle} LETTERS");
        if (text.Length > LongestText) throw new Refusal(400, $"A NOTICE HAS AT MOST {LongestText} LETTERS");
    }

    private static ActionPacket Packet(string title, string text) => new() { Action = Routes.Notice, O = { ["Title"] = title, ["Text"] = text } };
}
