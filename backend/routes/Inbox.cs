using Api;
using Google.Protobuf.WellKnownTypes;
using Quorvale.Backend.Tables;

namespace Quorvale.Backend;

/// <summary>Letters to every player, and to him alone. One that was claimed or thrown away is gone.</summary>
internal static class Inbox
{
    /// <summary>Nobody is asked what he thinks before he has played.</summary>
    private const int MatchesBeforeQuestions = 5;

    public static ListInboxMessages List(Call call, Asked asked)
    {
        var letters = Open(call).Where(letter => letter.MessageType == asked.Int("msg_type")).ToArray();
        return new ListInboxMessages { Count = letters.Length, Inbox = { letters } };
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
                if (letter.MessageType == Surveys.Letter) Surveys.CheckAnswered(call);
                Close(call, id);
                rewards.All(letter.Reward);
            }
            return rewards.Given;
        });
    }

    public static Empty Delete(Call call, Asked asked)
    {
        foreach (var letter in Open(call).Where(letter => asked.All("ids").Contains(letter.MsgId)).ToArray()) Close(call, letter.MsgId);
        return new Empty();
    }

    private static void Close(Call call, string id) => call.Store.Put(call.PlayerId, "letter", id, [1]);

    private static IEnumerable<InboxMessageData> Open(Call call) => call.Data.Letters.Select(letter => Write(call, letter)).Concat(Mail.Of(call))
        .Where(letter => letter.MessageType != Surveys.Letter || call.Player.CloudData.TotalMatchesPlayed >= MatchesBeforeQuestions || Surveys.IsAnswered(call))
        .Where(letter => letter.EffectiveEndTime > call.Now && call.Store.Bytes(call.PlayerId, "letter", letter.MsgId) == null);

    private static InboxMessageData Write(Call call, Letter letter) => new()
    {
        MsgId = letter.Id, MessageType = letter.Type, State = 0, Title = letter.Title, Body = { letter.Body },
        EffectiveStartTime = call.Player.CreateTime.Seconds, EffectiveEndTime = call.Player.CreateTime.Seconds + letter.Days * 86400L,
        Reward = { (letter.Reward ?? []).Select(reward => Table.Message<GlobalRewardsType>(reward, "inbox.json", letter.Id)) },
    };
}
