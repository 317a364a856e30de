/*
 * Works out achievement levels from the figures in the player's CloudData. LevelOf counts the
 * targets reached, and both routes build on it: List only describes the result, while Update
 * stores it with the player and then sums the levels. Own comes first in both and refuses a
 * request that names another player.
 */
using Api;
using Quorvale.Backend.Tables;

namespace Quorvale.Backend;

/// <summary>What a player has reached over all his matches, by his own figures. Nothing here goes by a claim.</summary>
internal static class Achievements
{
    public static AchievementDataReply List(Call call, GetAchievementConfigDataRequest request)
    {
        Own(call, request.UserId);
        return new AchievementDataReply
        {
            Details = { call.Data.Achievements.Select(each => Describe(call, each))
                .Where(each => request.AchLvl is not { } level || each.AchLvl == level).Take(request.Limit ?? int.MaxValue) },
        };
    }

    /// <summary>Writes down how far the player has come by now, in one achievement or in all.</summary>
    public static AchievementUpdateReply Update(Call call, AchievementUpdateRequest request)
    {
        Own(call, request.UserId);
        var reply = new AchievementUpdateReply();
        foreach (var each in call.Data.Achievements.Where(each => request.AchId == "" || each.Id == request.AchId))
        {
            var level = LevelOf(call, each);
            var known = call.Player.Achievements.FirstOrDefault(old => old.AchId == each.Id);
            if (known == null) call.Player.Achievements.Add(known = new AchievementData { AchId = each.Id });
            known.Level = level;
            known.AchTargetId.Clear();
            known.AchTargetId.Add(each.Levels.Take(level).Select(target => $"{each.Id}_{target}"));
            reply.Details.Add(new AchievementUpdate { AchId = each.Id, Level = level, AchTargetId = { known.AchTargetId } });
        }
        if (reply.Details.Count == 0) throw Refusal.Unknown("achievement");
        // Summed over the whole stored list, not the reply, because a request for one achievement
        // leaves the others out of the reply.
        call.Player.CloudData.AchievementCompleted = call.Player.Achievements.Sum(static each => each.Level);
        return reply;
    }

    private static void Own(Call call, string user)
    {
        if (user != "" && user != call.PlayerId) throw new Refusal(403, "THESE ARE SOMEBODY ELSE'S");
    }

    /// <summary>
    /// Counts must be a field name of CloudData as its proto definition spells it, and the field an
    /// int32: an unknown name or another type throws here.
    /// </summary>
    private static int Count(Call call, Achievement each) => (int)CloudData.Descriptor.FindFieldByName(each.Counts).Accessor.GetValue(call.Player.CloudData);

    /// <summary>
    /// Targets 10, 50, 100 and a figure of 60 give 2. Update takes that many targets from the
    /// front, so Levels has to rise.
    /// </summary>
    private static int LevelOf(Call call, Achievement each) => each.Levels.Count(target => Count(call, each) >= target);

    /// <summary>
    /// The level doubles as the index of the next target; at the top level AchTarget stays on the
    /// last one.
    /// </summary>
    private static AchievementObject Describe(Call call, Achievement each)
    {
        var level = LevelOf(call, each);
        return new AchievementObject
        {
            Id = each.Id, Key = each.Id, Name = each.Name, DisplayName = each.Name, Description = each.Text, AchLvl = level,
            AchTarget = each.Levels[Math.Min(level, each.Levels.Length - 1)],
            LvlData = { each.Levels.Select((target, i) => new AchievementLvlData { Id = $"{each.Id}_{target}", AchId = each.Id, AchKey = each.Id,
                AchLvl = i + 1, TotalLvl = each.Levels.Length, AchText = $"{each.Text}: {Math.Min(Count(call, each), target)}/{target}",
                ImgUrl = each.Picture, IdxVal = { new IdxVal { Key = "count", Val = $"{Count(call, each)}" } } }) },
        };
    }
}
