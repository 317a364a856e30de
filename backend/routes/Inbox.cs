using Api;
using Google.Protobuf.WellKnownTypes;
using Quorvale.Backend.Tables;

namespace Quorvale.Backend;

/// <summary>Letters to every player, and to him alone. One that was claimed or thrown away is gone.</summary>
internal static class Inbox
{
    /// <summary>Nobody is asked what he thinks before he has played.</summary>
    private const int MatchesBeforeQuestions = 5;

    /// <summary>What a letter's custom data may hold: those with a higher one lie on top.</summary>
    public const string Priority = "priority";

    private const string Seen = "letter read";

    public static ListInboxMessages List(Call call, Asked asked)
    {
        var letters = Open(call).Where(letter => letter.MessageType == asked.Int("msg_type"))
            .OrderByDescending(static letter => long.TryParse(letter.CustomData.GetValueOrDefault(Priority), out var priority) ? priority : 0).ToArray();
        foreach (var letter in letters) letter.State = call.Store.Bytes(call.PlayerId, Seen, letter.MsgId) == null ? 0 : 1;
        var read = letters.Count(static letter => letter.State == 1);
        return new ListInboxMessages
        {
            Count = letters.Length, TotalRead = read, TotalUnread = letters.Length - read, Inbox = { letters.Take(asked.Limit(letters.Length + 1)) },
        };
    }

    /// <summary>A letter that was read stays until it is claimed, thrown away or too old.</summary>
    public static ReadInboxResponse Read(Call call, ReadInboxRequest request)
    {
        foreach (var letter in Open(call).Where(letter => request.Ids.Contains(letter.MsgId)).ToArray()) call.Store.Put(call.PlayerId, Seen, letter.MsgId, [1]);
        return new ReadInboxResponse();
    }

    /// <summary>Gives exactly what the letters say, all of them or none; the same claim again gives the same answer.</summary>
    public static GlobalRewardsResp Claim(Call call, ClaimInboxRewardsRequest request)
    {
        if (request.Ids.Count == 0) throw Refusal.Unknown("message");
        return call.Once("letter_reward", string.Join(' ', request.Ids), () =>
        {
            var rewards = new Rewards(call, call.Player);
            foreach (var id in request.Ids.Distinct())
            {
                var letter = Open(call).FirstOrDefault(letter => letter.MsgId == id) ?? throw Refusal.Unknown("message");
                if (letter.MessageType == InboxMessageCategory.Survey) Surveys.Claim(call);
                Close(call, id);
                rewards.All(letter.Reward);
            }
            return rewards.Given;
        });
    }

    /// <summary>A word that the owner of this backend has given away brings its letter, once to each player.</summary>
    public static Empty Redeem(Call call, ClaimInboxRewardsRequest request)
    {
        var code = request.Ids.Count == 1 ? request.Ids[0].Trim() : "";
        var letter = call.Data.Letters.FirstOrDefault(letter => letter.Code != "" && letter.Code.Equals(code, StringComparison.OrdinalIgnoreCase))
            ?? throw new Refusal(404, "NO GIFT BELONGS TO THIS CODE");
        if (!Mail.Send(call, call.PlayerId, Write(call, letter, call.Now))) throw new Refusal(409, "THIS GIFT WAS YOURS ALREADY");
        return new Empty();
    }

    public static Empty Delete(Call call, Asked asked)
    {
        foreach (var letter in Open(call).Where(letter => asked.All("ids").Contains(letter.MsgId)).ToArray()) Close(call, letter.MsgId);
        return new Empty();
    }

    private static void Close(Call call, string id) => call.Store.Put(call.PlayerId, "letter", id, [1]);

    private static IEnumerable<InboxMessageData> Open(Call call) => call.Data.Letters.Where(static letter => letter.Code == "")
        .Select(letter => Write(call, letter, Begin(call, letter))).Concat(Letters.Open(call)).Concat(Mail.Of(call))
        .Where(letter => letter.MessageType != InboxMessageCategory.Survey || call.Player.CloudData.TotalMatchesPlayed >= MatchesBeforeQuestions || Surveys.IsAnswered(call))
        .Where(letter => Letters.IsFor(call, call.PlayerId, letter))
        .Where(letter => letter.EffectiveStartTime <= call.Now && letter.EffectiveEndTime > call.Now
            && call.Store.Bytes(call.PlayerId, "letter", letter.MsgId) == null);

    private static long Begin(Call call, Letter letter) =>
        Math.Max(call.Player.CreateTime.Seconds, letter.From is { } day ? new DateTimeOffset(day, default, TimeSpan.Zero).ToUnixTimeSeconds() : 0);

    private static InboxMessageData Write(Call call, Letter letter, long start) => new()
    {
        MsgId = letter.Id, MessageType = letter.Type, State = 0, Title = letter.Title, Body = { letter.Body },
        EffectiveStartTime = start, EffectiveEndTime = start + letter.Days * 86400L,
        Reward = { (letter.Reward ?? []).Select(reward => Table.Message<GlobalRewardsType>(reward, "inbox.json", letter.Id)) },
    };
}
