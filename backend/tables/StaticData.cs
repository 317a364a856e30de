using Api;
using Google.Protobuf;

namespace Quorvale.Backend.Tables;

/// <summary>Everything that is the same for all players, read once at the start. An id that names nothing ends the start with its file and field.</summary>
internal sealed class StaticData
{
    public readonly Legends Legends = new();
    public readonly Catalogue Catalogue;
    public readonly TourBook Tours = new();
    public readonly Opponents Opponents;
    public readonly GetAcademyReply Academy = new();
    public readonly TrophyObjects TrophyRoad = new();
    public readonly GetDailyRewardReply Daily = new();
    public readonly GetGlobalMetaReply Balancing = Table.Message<GetGlobalMetaReply>("balancing.json");
    public readonly GetGameConfigDataReply Game = Table.Message<GetGameConfigDataReply>("game.json");
    public readonly GetLeaderboardListReply Leaderboards = new();
    public readonly GetCharacterStatsThresholdReply Badges = new();
    public readonly SpinWheelDataReply Wheel = new() { SpinWheel = new SpinWheelData() };
    public readonly GiftDataReply Gifts = new();
    public readonly LeagueRules League = Table.Read<LeagueRules>("league.json");
    public readonly GetLeagueListReply LeagueList;
    public readonly MissionTable Missions = Table.Read<MissionTable>("missions.json");
    public readonly AMMileStoneRecordList Milestones = new();
    public readonly EventTable Event = Table.Read<EventTable>("event.json");
    public readonly ShopTable Shop = Table.Read<ShopTable>("shop.json");
    public NewPlayerRules NewPlayer = Table.Read<NewPlayerRules>("newplayer.json");
    public readonly SurveyTable Survey = Table.Read<SurveyTable>("survey.json");
    public readonly Achievement[] Achievements = Table.Read<Achievement[]>("achievements.json");
    public readonly Letter[] Letters = Table.Read<Letter[]>("inbox.json");
    public readonly GetStaticVersionReply2 Versions = new();

    public StaticData()
    {
        Catalogue = new Catalogue(Legends);
        Opponents = new Opponents(Tours.All.Count);
        LeagueList = LeagueBook.Describe(League, Tours.All.Count);
        Academy.Academy.Add(Table.Messages<AcademyMilestone>("academy.json"));
        TrophyRoad.Details.Add(Table.Messages<TrophiesMilestonesData>("trophyroad.json"));
        Daily.DailyReward.Add(Table.Messages<DailyReward>("daily.json"));
        Leaderboards.Details.Add(Table.Messages<Leaderboard>("leaderboard.json"));
        Badges.ThresholdData.Add(Table.Messages<CharStatsThreshold>("badges.json"));
        Wheel.SpinWheel.SpinWheelRewards1.Add(Table.Messages<SpinWheelRewards>("wheel.json"));
        Gifts.GiftData.Add(Table.Messages<GiftData>("gifts.json"));
        Milestones.Records.Add(Missions.Milestones.Select((item, i) => Table.Message<AMMileStoneRecord>(item, "missions.json", $"milestones[{i}]")));
        for (var i = 0; i < Milestones.Records.Count; i++)
        {
            Milestones.Records[i].MissionMilestone = i + 1;
            Milestones.Records[i].MissionPoints = (i + 1) * Missions.PointsPerMilestone;
        }
        new IdCheck(this).Run();
        FillVersions();
    }

    /// <summary>One of the long tables, which nobody ever changes.</summary>
    public bool IsTable(IMessage reply) => reply == Catalogue.Groups || reply == Legends.Attributes || reply == Legends.Rarities || reply == Legends.Characters;

    /// <summary>Whether there is such a reward; nothing where there is no such kind.</summary>
    public bool? KnowsReward(string type, string id) => type switch
    {
        "coins" or "gems" or "chest_key" or "spin" or "custom_room" => true,
        "character" or "character_xp" => Legends.ByKey.ContainsKey(id),
        "chest" => Tours.KitById.ContainsKey(id),
        "tour_unlock" => Tours.Find(id) != null,
        "bundle" or "costume_bundle" or "gear_bundle" => Catalogue.BundleById.ContainsKey(id),
        "consumable" => Catalogue.BundleById.ContainsKey(id) || Catalogue.Items.ContainsKey(id),
        "bat" or "ball" or "taunt" or "emotes" or "emoji" or "costume" or "badge" => Catalogue.Items.ContainsKey(id),
        _ => null,
    };

    /// <summary>
    /// Several play here: they meet from this match on, and may open rooms for each other at once. A game that comes from elsewhere must hear of it.
    /// </summary>
    public void OpenToFriends(int first)
    {
        Game.Config.RealPlayerAllowFromMatchNo = first;
        Game.Config.Custom["friend_match"].Values["trophy"] = 0;
        Versions.Versions[GameSettings.Set] ^= 0x5A5A5A;
    }

    /// <summary>The tables are part of the program, so they all change with the mark of its build.</summary>
    private void FillVersions()
    {
        var version = BitConverter.ToInt32(typeof(StaticData).Module.ModuleVersionId.ToByteArray()) & int.MaxValue | 1;
        foreach (var kind in (int[])[1, 2, 3, 4, 6, 8, 9, 10, 11, 12, 14, 15, 20, 21, 38, 45, 47]) Versions.Versions.Add(kind, version);
    }
}
