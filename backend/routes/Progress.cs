/*
 * Checks whether a player has earned a reward, pays it out through Rewards and turns the result
 * into the reply. Training gems, tour completions and trophy road milestones go through call.Once
 * under a group and a key of their own. The daily gift and the wheel are limited by the player's
 * record instead: the time and day of the last gift, and the number of spins left. Wheel builds
 * the slots for this player, and Spin draws from that same list.
 */
using Api;

namespace Quorvale.Backend;

/// <summary>Rewards along the way: trophy road, tours, days and the wheel. Each is given once, however often it is asked for.</summary>
internal static class Progress
{
    /// <summary>
    /// The track decides what ProgressionValue means: an academy level that is only checked, or the
    /// trophy count of a milestone that is paid by Milestone.
    /// </summary>
    public static ClaimRewardReply Claim(Call call, ClaimRewardRequest request) => request.ProgressionType switch
    {
        // The academy teaches, and pays nothing.
        ProgressTrack.Academy => call.Player.CloudData.AcademyLevel >= request.ProgressionValue ? new ClaimRewardReply()
            : throw new Refusal(403, "THIS REWARD IS NOT REACHED YET"),
        ProgressTrack.TrophyRoad => Milestone(call, request.ProgressionValue),
        _ => throw Refusal.Unknown("reward"),
    };

    /// <summary>What a level of the academy brings beside its lessons: nothing, for whoever has reached it.</summary>
    public static ClaimAcademyRewardReply Academy(Call call, ClaimAcademyRewardRequest request)
    {
        // AcademyId is matched with the key of a level; the number of that level is then compared
        // with the one the player has reached.
        var level = call.Data.Academy.Academy.FirstOrDefault(level => level.Key == request.AcademyId) ?? throw Refusal.Unknown("level");
        return level.Level <= call.Player.CloudData.AcademyLevel ? new ClaimAcademyRewardReply() : throw new Refusal(403, "THIS LEVEL IS NOT REACHED YET");
    }

    /// <summary>The training match pays once.</summary>
    public static ClaimRewardReply Training(Call call, ClaimTourRewardRequest request)
    {
        var user = call.Player;
        switch (request.RType)
        {
            case "gems":
                // The two words name this payment for Once, so changing either would make it a
                // different payment.
                return call.Once("training", "gems", () =>
                {
                    if (user.CloudData.TotalMatchesPlayed == 0) throw new Refusal(403, "PLAY A MATCH FIRST");
                    user.TourRewardClaimed = 1;
                    // The amount comes from the request but is held between 0 and 50: 80 pays 50,
                    // and -5 pays nothing.
                    return new Rewards(call, user).Gems(Math.Clamp(request.Units, 0, 50)).As<ClaimRewardReply>();
                });
            case "challenge_gems":
                return new ClaimRewardReply(); // Whoever made a room has paid for it as soon as both were in.
            default:
                throw Refusal.Unknown("reward");
        }
    }

    /// <summary>Whether the player may go to a tour.</summary>
    public static UpdateTourProfileReply IsOpen(Call call, UpdateTourProfileRequest request) =>
        new() { Success = Tables.TourBook.UnlockedAt(call.Data.Tours.Find(request.TourId)
            ?? throw Refusal.Unknown("tour")) <= call.Player.CloudData.MaxTrophy };

    public static GlobalRewardsResp TourCompletion(Call call, TourCompletionRewardRequest request)
    {
        // An unknown tour is refused before Once is reached, and the key below is the id of the
        // tour that was found.
        var tour = call.Data.Tours.Find(request.TourId) ?? throw Refusal.Unknown("tour");
        return call.Once("tour", tour.TourId, () =>
        {
            var user = call.Player;
            // What counts is the trophies recorded for this tour, not the player's overall number.
            if (user.Tour(tour.TourId).Trophy < tour.Condition.MaxTrophy) throw new Refusal(403, "THIS TOUR IS NOT COMPLETED YET");
            // The claim is also noted in the player's own data, apart from what Once keeps.
            user.CloudData.TourCapRewardsClaimed[tour.TourId] = 1;
            return new Rewards(call, user).All(tour.TourCompletionRewards).Given;
        });
    }

    /// <summary>The next day of the cycle, or once more a past day whose reward got lost.</summary>
    public static ClaimDailyRewardReply Daily(Call call, ClaimDailyRewardRequest request)
    {
        var user = call.Player;
        var data = user.PrivateData;
        var days = call.Data.Daily.DailyReward;
        // Clocks are mended before any of them is compared with Now, as a last gift dated in the
        // future would otherwise hold back the next one.
        user.MendClocks(call.Now);
        if (request.ReClaim)
        {
            // Only days up to the last one claimed can be asked for again: after day 4 that is 1
            // to 4, while 0 and 5 are refused. This way leaves the time and the day count alone.
            if (request.Day < 1 || request.Day > data.LastDailyRewardClaimed) throw new Refusal(403, "THIS DAY WAS NOT CLAIMED YET");
            // The pattern always matches and merely names the day's first item, which alone
            // decides whether the gift is still there.
            if (days.First(entry => entry.Day == request.Day).RewardItem[0] is var gift && Holds(call, user, gift))
                throw new Refusal(409, "THIS GIFT IS YOURS ALREADY");
            return Give(request.Day);
        }
        // The regular way: refused until the next gift is due, then time and day are moved on
        // before the gift is handed out.
        if (call.Now < Wallet.NextGift(user, call)) throw new Refusal(409, "COME BACK TOMORROW");
        data.LastDailyRewardTime = call.Now;
        // Counts on and wraps after the last day. With 7 days, 0 becomes 1, 6 becomes 7 and 7
        // becomes 1 again, so the table needs an entry for every day from 1 to its count.
        data.LastDailyRewardClaimed = data.LastDailyRewardClaimed % days.Count + 1;
        return Give(data.LastDailyRewardClaimed);

        // Shared by both ways above. It hands out each item of the day and throws if the table has
        // no such day.
        ClaimDailyRewardReply Give(int day)
        {
            var rewards = new Rewards(call, user);
            foreach (var gift in days.First(entry => entry.Day == day).RewardItem) rewards.Gift(gift.RewardType, gift.RewardItem);
            var reply = rewards.As<ClaimDailyRewardReply>();
            reply.Day = day;
            return reply;
        }
    }

    /// <summary>Whether a day's main gift is still there. What is used up, or lent, is never given again.</summary>
    private static bool Holds(Call call, User user, DailyRewardItem gift) => gift.RewardType switch
    {
        "Character" => user.Legend(gift.RewardItem) != null,
        "Taunt" or "Emotes" => new Rewards(call, user).Holds(gift.RewardItem),
        "Bundle" => call.Data.Catalogue.BundleById[gift.RewardItem].Tag != "Costume" || new Rewards(call, user).Holds(gift.RewardItem),
        _ => true,
    };

    /// <summary>A kit on it is that of the player's own tour.</summary>
    public static SpinWheelDataReply Wheel(Call call)
    {
        // The chest ids are rewritten for this player, so it must be a copy. In the shared table
        // the change would reach everybody, and the next call would look up a kit by an id already
        // replaced.
        var wheel = call.Data.Wheel.Clone();
        foreach (var slot in wheel.SpinWheel.SpinWheelRewards1.Where(static slot => slot.Type == "chest"))
            slot.Id = call.Data.Tours.KitFor(slot.Id, call.Player.CloudData.MaxTrophy);
        return wheel;
    }

    public static ClaimSpinWheelRewardReply Spin(Call call, Asked asked)
    {
        var user = call.Player;
        if (user.CloudData.TotalSpinCount < 1) throw new Refusal(402, "INVITE FRIENDS TO EARN SPINS");
        // The spin is taken off before the draw, so the count in the reply is what is left.
        user.CloudData.TotalSpinCount--;
        var slots = Wheel(call).SpinWheel.SpinWheelRewards1;
        // Nobody wins a key that he cannot carry.
        var able = slots.Where(slot => slot.Type != "chest_key" || Rewards.HasRoomForKeys(user, slot.Unit)).ToArray();
        // A draw by weight: a number below the sum, from which each slot's share is taken until it
        // falls under 0. With shares 50, 30 and 20, a draw of 60 leaves 10 and then -20, so the
        // second slot wins. Key slots left out above are missing from the sum too, so some slot is
        // always found, and one with share 0 cannot win.
        var draw = call.Random.Next(able.Sum(slot => slot.Probability));
        var won = able.First(slot => (draw -= slot.Probability) < 0);
        // The index in the reply counts from 1 in the full list, not in the shortened one, so it
        // still points at the right slot when key slots were left out.
        var reply = new Rewards(call, user).Add(won.Type, won.Id, won.Unit).As<ClaimSpinWheelRewardReply>();
        (reply.Index, reply.SpinCount) = (slots.IndexOf(won) + 1, user.CloudData.TotalSpinCount);
        return reply;
    }

    private static ClaimRewardReply Milestone(Call call, int trophies)
    {
        var user = call.Player;
        // The number has to match an entry exactly; one between two milestones is unknown, however
        // many trophies the player has.
        var milestone = call.Data.TrophyRoad.Details.FirstOrDefault(entry => entry.Trophy == trophies) ?? throw Refusal.Unknown("reward");
        // MaxTrophy is compared here, not the current Trophy.
        if (user.CloudData.MaxTrophy < trophies) throw new Refusal(403, "THIS REWARD IS NOT REACHED YET");
        // The trophy count is the key, so each milestone is a payment of its own.
        return call.Once("road", trophies.ToString(), () =>
        {
            user.TrophyLevelClaimed.Add(trophies);
            var rewards = new Rewards(call, user);
            var lists = milestone.BaseRewards;
            // The four lists are joined and paid by the same call, in this order.
            foreach (var reward in lists.Currency.Concat(lists.Inventory).Concat(lists.ChestBox).Concat(lists.OtherItems))
                rewards.Add(reward.Type, reward.Id, reward.Unit);
            // An empty badge or "0" means that this milestone has none.
            if (milestone.TrophyBadge is not ("" or "0")) rewards.Item(milestone.TrophyBadge);
            return rewards.As<ClaimRewardReply>();
        });
    }
}

internal sealed partial class RouteBook
{
    /// <summary>
    /// Called by the constructor like AddPlayer; the chest routes are answered by Kits, the others
    /// by Progress.
    /// </summary>
    private void AddRewards()
    {
        On(Routes.StartChestSlot, Kits.Start);
        On(Routes.OpenChestSlot, Kits.Open);
        On(Routes.ClaimFreeChest, Kits.Free);
        On(Routes.ClaimRewards, Progress.Claim);
        On(Routes.ClaimAcademyRewards, Progress.Academy);
        On(Routes.ClaimTourRewards, Progress.Training);
        On(Routes.ClaimTourCompletionRewards, Progress.TourCompletion);
        On(Routes.ClaimDailyRewards, Progress.Daily);
        On(Routes.GetSpinWheelRewards, Progress.Spin);
    }
}
