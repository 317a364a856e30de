/*
 * Throws a TableException at the first entry in the loaded tables that breaks a rule, naming the
 * JSON file and field to correct. Run walks the tables in turn and sends rewards through Reward,
 * which asks StaticData.KnowsReward; other rules go straight to Need, where a false condition
 * becomes the exception. StaticData calls Run at the end of its constructor, since the lists read
 * here must be filled by then. Nothing is changed or collected, so a second mistake shows only
 * after the first is corrected.
 */
using Api;

namespace Quorvale.Backend.Tables;

/// <summary>Looks up every id that one table takes from another.</summary>
internal sealed class IdCheck(StaticData data)
{
    public void Run()
    {
        foreach (var tour in data.Tours.All)
        {
            // Checked before the rewards themselves, so a wrong count is reported ahead of a wrong
            // id in the same tour.
            Need(tour.TourCompletionRewards.Count == 3, "tours.json", $"{tour.TourId}.tour_completion_rewards: there must be three");
            foreach (var reward in tour.TourCompletionRewards) Reward(reward.Type, reward.Id, "tours.json", tour.TourId);
        }
        foreach (var milestone in data.TrophyRoad.Details) Milestone(milestone);
        // These kinds are put in lower case first because KnowsReward compares them exactly:
        // "Coins" would otherwise be no kind at all.
        foreach (var day in data.Daily.DailyReward)
            foreach (var reward in day.RewardItem) Reward(reward.RewardType.ToLowerInvariant(), reward.RewardItem, "daily.json", $"day {day.Day}");
        foreach (var milestone in data.Milestones.Records)
            foreach (var reward in milestone.RewardItems) Reward(reward.ItemType, reward.Id, "missions.json", milestone.Id);
        // Counts must be the name of a single int32 field of MissionAccomplishment as its
        // descriptor spells it. An unknown name gives null, which fails the pattern just as a
        // repeated field or another type does.
        foreach (var mission in data.Missions.Missions)
            Need(MissionAccomplishment.Descriptor.FindFieldByName(mission.Counts) is { FieldType: Google.Protobuf.Reflection.FieldType.Int32,
                IsRepeated: false }, "missions.json", $"{mission.Id}.counts: nothing counts '{mission.Counts}'");
        // Same rule against CloudData, and there must be at least one level. An empty Levels is
        // reported with the same text about counting.
        foreach (var achievement in data.Achievements)
            Need(CloudData.Descriptor.FindFieldByName(achievement.Counts) is { FieldType: Google.Protobuf.Reflection.FieldType.Int32, IsRepeated: false }
                && achievement.Levels.Length > 0, "achievements.json", $"{achievement.Id}.counts: nothing counts '{achievement.Counts}'");
        foreach (var slot in data.Wheel.SpinWheel.SpinWheelRewards1) Reward(slot.Type, slot.Id, "wheel.json", slot.DisplayName);
        foreach (var board in data.Leaderboards.Details)
            foreach (var (rank, rewards) in board.RankRewards)
                foreach (var reward in rewards.Rewards) Reward(reward.Type, reward.Id, "leaderboard.json", $"{board.LeaderboardId}.rank_rewards.{rank}");
        foreach (var kind in data.Event.Kinds) Need(EventKind.Knows(kind.Id), "event.json", $"kinds: nobody knows the rules of '{kind.Id}'");
        foreach (var legend in data.Event.Kinds.SelectMany(static kind => kind.Legends)) Reward("character", legend.Legend, "event.json", "legends");
        // Default and Chest pass without a search. Any other source must hand out this very id: a
        // legend with source "SpinWheel" needs a wheel slot carrying its id.
        foreach (var legend in data.Legends.Characters.Characters)
            Need(legend.Source is "Default" or "Chest" || GivenBy(legend.Source).Contains(legend.Id), "characters.json",
                $"{legend.Id}.source: {legend.Source} gives this legend to nobody");
        foreach (var pack in data.Shop.Packs.Where(pack => pack.ItemName != "")) Reward("chest", pack.Item, "shop.json", pack.Id);

        // Comes before the loop, which reads places 0 to 6 and relies on this length.
        Need(data.NewPlayer.Squad.Length == 7, "newplayer.json", "squad: there must be seven legends");
        for (var i = 0; i < 7; i++)
        {
            var legend = data.Legends.ByKey.Find(data.NewPlayer.Squad[i], "newplayer.json", $"squad[{i}]");
            // The comparison i < 4 is worked out first: place 3 must hold a batter, place 4 must
            // not.
            Need(legend.IsBatter == i < 4, "newplayer.json", $"squad[{i}]: four batters come first, then three bowlers");
        }
        // Called only for the exception it throws on an unknown key; the legend found is not used.
        data.Legends.ByKey.Find(data.NewPlayer.Coach, "newplayer.json", "coach");
        Reward("badge", data.NewPlayer.Badge, "newplayer.json", "badge");

        // Rows are counted from 1, so with 20 of them the values 1 to 20 pass, while 0 and 21
        // fail. Fields that are not int are passed over.
        var rows = data.Legends.Attributes.FieldingAttribute.Count;
        foreach (var level in data.Academy.Academy)
            foreach (var field in AcademyFieldingAttribute.Descriptor.Fields.InDeclarationOrder())
                if (field.Accessor.GetValue(level.FieldingAttribute) is int row)
                    Need(row >= 1 && row <= rows, "academy.json", $"{level.Key}.fielding_attribute.{field.Name}: there is no row {row}");
    }

    /// <summary>
    /// Gives the ids a source hands out, whatever their kind. A source not listed here yields an
    /// empty list, so the caller's search fails and the legend is reported.
    /// </summary>
    private IEnumerable<string> GivenBy(string source) => source switch
    {
        "TrophyRoad" => data.TrophyRoad.Details.SelectMany(static milestone => milestone.BaseRewards.Inventory).Select(static reward => reward.Id),
        "DailyLoginBonus" => data.Daily.DailyReward.SelectMany(static day => day.RewardItem).Select(static reward => reward.RewardItem),
        "ActivenessMissions" => data.Milestones.Records.SelectMany(static milestone => milestone.RewardItems).Select(static reward => reward.Id),
        "SpinWheel" => data.Wheel.SpinWheel.SpinWheelRewards1.Select(static slot => slot.Id),
        "Leaderboard" => data.Leaderboards.Details.SelectMany(static board => board.RankRewards.Values)
            .SelectMany(static rank => rank.Rewards).Select(static reward => reward.Id),
        _ => [],
    };

    private void Milestone(TrophiesMilestonesData milestone)
    {
        const string file = "trophyroad.json";
        if (milestone.TrophyBadge is not ("" or "0")) Reward("badge", milestone.TrophyBadge, file, $"{milestone.Id}.trophy_badge");
        var rewards = milestone.BaseRewards;
        foreach (var reward in rewards.Currency.Concat(rewards.Inventory).Concat(rewards.ChestBox).Concat(rewards.OtherItems))
            Reward(reward.Type, reward.Id, file, milestone.Id);
    }

    /// <summary>
    /// KnowsReward has three answers: null means an unknown kind and throws here, false means a
    /// known kind without this id and fails in Need, true passes. Coins pass with any id, as their
    /// id is not looked at.
    /// </summary>
    private void Reward(string type, string id, string file, string field) =>
        Need(data.KnowsReward(type, id) ?? throw new TableException(file, $"{field}: '{type}' is no kind of reward"),
            file, $"{field}: there is no {type} '{id}'");

    private static void Need(bool met, string file, string text)
    {
        if (!met) throw new TableException(file, text);
    }
}
