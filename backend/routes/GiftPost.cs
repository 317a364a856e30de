/*
 * Keeps a gift as two records: one in the sender's outbox, which serves the daily limits, and one
 * in the friend's inbox, which can be opened. Send checks friendship and limits and then writes
 * both; Accept and AcceptAndReturn go through Open, which collects the rewards and marks the inbox
 * record as taken. Records are keyed by the other player's id and count only until their ExpiryAt.
 */
using Api;

namespace Quorvale.Backend;

/// <summary>One small gift a day from friend to friend.</summary>
internal static class GiftPost
{
    private const string Inbox = "gift", Outbox = "gift_sent";
    private const int Sent = 1, Received = 2, Taken = 3, Most = 100, Accepted = 1;

    public static GetGiftsReply List(Call call, Asked asked)
    {
        return new GetGiftsReply
        {
            GetGiftsReceived = { Known(call.Store.GetAll<GetGifts>(call.PlayerId, Inbox)
                .Where(gift => gift.ExpiryAt > call.Now && gift.State != Taken)) },
            GetGiftSent = { Known(SentToday(call)) },
        };

        // Puts the player's current face in place of the bare id that was stored; a gift whose
        // player yields no face is left out of the reply.
        IEnumerable<GetGifts> Known(IEnumerable<GetGifts> gifts) => gifts.Where(gift => (gift.User = call.Face(gift.User.Id)) != null);
    }

    /// <summary>
    /// With a span of 86400 seconds, a gift sent now ends at Now + 86400 and counts. After the
    /// clock went back by 3600, that same gift ends at Now + 90000 and does not.
    /// </summary>
    private static IEnumerable<GetGifts> SentToday(Call call) => Today(call, call.PlayerId, Outbox, call.Data.Gifts.GiftData[0].Rules.GiftSentExpireSecs);

    /// <summary>Taken ones, too. What was sent before somebody has set the clock back keeps no gift of a later day from its way.</summary>
    private static IEnumerable<GetGifts> Today(Call call, string player, string box, int seconds) => call.Store.GetAll<GetGifts>(player, box)
        .Where(gift => gift.ExpiryAt > call.Now && gift.ExpiryAt <= call.Now + seconds);

    /// <summary>
    /// All refusals come before the first write, so a refused gift leaves no record in either box.
    /// </summary>
    public static GiftRequestReply Send(Call call, SendGiftRequest request)
    {
        var gift = call.Data.Gifts.GiftData.FirstOrDefault(gift => gift.Id == request.GId) ?? throw Refusal.Unknown("gift");
        if (!Friends.Are(call, call.PlayerId, request.Id)) throw new Refusal(403, "GIFTS ARE FOR FRIENDS");
        var sent = SentToday(call).ToArray();
        if (sent.Any(old => old.User.Id == request.Id)) throw new Refusal(409, "ONE GIFT A DAY FOR EACH FRIEND");
        // Counts gifts of every kind against the limit of the one being sent: with a limit of 5,
        // the sixth is refused.
        if (sent.Length >= gift.Rules.DailySendLimit) throw new Refusal(409, "NO MORE GIFTS TODAY");
        // Nobody lives on the gifts of a hundred friends.
        if (Today(call, request.Id, Inbox, gift.Rules.GiftRequestExpireSecs).Count() >= gift.Rules.DailyReceiveLimit)
            throw new Refusal(409, "THIS FRIEND HAS ENOUGH GIFTS FOR TODAY");
        Put(call.PlayerId, Outbox, request.Id, Sent, gift.Rules.GiftSentExpireSecs);
        Put(request.Id, Inbox, call.PlayerId, Received, gift.Rules.GiftRequestExpireSecs);
        return new GiftRequestReply { Success = true };

        void Put(string owner, string kind, string other, int state, int seconds) => call.Store.Put(owner, kind, other,
            new GetGifts { User = new User { Id = other }, GId = gift.Id, State = state, ExpiryAt = call.Now + seconds });
    }

    /// <summary>A gift that is not accepted goes, and brings nothing.</summary>
    public static AcceptGiftReply Accept(Call call, AcceptRequest request)
    {
        var rewards = new Rewards(call, call.Player);
        Open(call, request, rewards);
        return new AcceptGiftReply { Success = true, Reward = rewards.Given };
    }

    /// <summary>
    /// The id in the request is the sender's, since that is the key in the inbox.
    /// </summary>
    private static void Open(Call call, AcceptRequest request, Rewards rewards)
    {
        var gift = call.Store.Get<GetGifts>(call.PlayerId, Inbox, request.Id);
        if (gift == null || gift.ExpiryAt <= call.Now || gift.State == Taken) throw new Refusal(404, "THIS GIFT IS GONE");
        // A gift that has left the tables since it was sent pays out as the first one there.
        if (request.IsAccepted == Accepted)
            foreach (var item in (call.Data.Gifts.GiftData.FirstOrDefault(data => data.Id == gift.GId) ?? call.Data.Gifts.GiftData[0]).GiftItems)
                rewards.Add(item.Type, item.Id, item.Unit);
        // The record is marked and not dropped: it bars a second opening and still counts towards
        // the daily receive limit.
        gift.State = Taken;
        call.Store.Put(call.PlayerId, Inbox, request.Id, gift);
    }

    /// <summary>Takes all that can be taken, and gives back what may be given back. One that is gone doesn't hold up the others.</summary>
    public static AcceptReturnGiftReply AcceptAndReturn(Call call, AcceptAndReturnRequest request)
    {
        var rewards = new Rewards(call, call.Player);
        Refusal? reason = null;
        var taken = 0;
        foreach (var gift in request.AcceptAndReturn.Take(Most))
            try
            {
                Open(call, gift, rewards);
                // Counted before the return gift is tried: if Send refuses, the opened gift stays
                // taken and its reward is still given.
                taken++;
                if (gift.IsAccepted == Accepted) Send(call, new SendGiftRequest { Id = gift.Id, GId = gift.GId });
            }
            catch (Refusal refusal) { reason = refusal; }
        // With several refusals the last one is told. An empty request has none and succeeds
        // without rewards.
        if (taken == 0 && reason != null) throw reason;
        return new AcceptReturnGiftReply { Success = true, Reward = rewards.Given };
    }
}
