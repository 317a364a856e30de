using Api;
using Google.Protobuf;
using Quorvale.Engine;
using static Quorvale.Constants;

namespace Quorvale;

/// <summary>
/// Brings the game's data into the <see cref="DataContainer"/> at each start: from its files where the backend has nothing newer, else
/// from the backend. Messages, missions and friends are always asked for.
/// </summary>
public sealed class DataLoader
{
    /// <summary>Information, rewards, gifts and surveys.</summary>
    private const int MessageTypes = 4;

    private readonly DataContainer data = DataContainer.Instance;
    private readonly ApiService api = NetworkService.ApiService;
    private readonly Kind[] kinds;

    public DataLoader()
    {
        kinds =
        [
            Kind.Of(ConfigType.Rarity, Bin.RarityBin, api.GetRarityAsync, reply => reply.Rarity.Count > 0, reply => data.rarityHolder.Update(reply.Rarity), isVital: true),
            Kind.Of(ConfigType.Characters, Bin.CharacterBin, api.GetCharactersAsync, reply => reply.Characters.Count > 0, reply => data.allCharactersDataHolderObj.Update(reply.Characters), isVital: true),
            Kind.Of(ConfigType.Attributes, Bin.AttributeBin, api.GetCharAttributesAsync, null, reply => data.attributes = reply, isVital: true),
            Kind.Of(ConfigType.Tour, Bin.ToursBin, api.GetTourDetailsAsync, reply => reply.TourDetails.Count > 0, reply => data.toursData.Update(reply.TourDetails), isVital: true),
            Kind.Of(ConfigType.Chest, Bin.ChestBin, api.GetChestAsync, reply => reply.Chests.Count > 0, reply => data.chestHolder.Update(reply.Chests)),
            Kind.Of(ConfigType.Academy, Bin.AcademyBin, api.GetAcademyAsync, reply => reply.Academy.Count > 0, data.academyHolder.Update),
            Kind.Of(ConfigType.Trophy, Bin.TrophyBin, api.GetTrophyAsync, reply => reply.Details.Count > 0, data.trophyHolder.Update),
            Kind.Of(ConfigType.GlobalInventory, Bin.GlobalInventoryBin, api.GetGlobalInventoryAsync, reply => reply.Details.Count > 0, data.globalInventoryHolder.Update, isVital: true),
            Kind.Of(ConfigType.InventoryBundles, Bin.InventoryBundlesBin, api.GetInventoryBundlesAsync, reply => reply.Details.Count > 0, data.inventoryBundlesHolder.Update),
            Kind.Of(ConfigType.DailyRewards, Bin.DailyRewardBin, api.GetDailyRewardAsync, reply => reply.DailyReward.Count > 0, reply => data.dailyRewardHolder.Update(reply.DailyReward)),
            Kind.Of(ConfigType.LeaderboardConfig, Bin.LeaderboardConfigBin, api.GetLeaderboardConfigAsync, reply => reply.Details.Count > 0, data.leaderboardConfigHolder.Update),
            Kind.Of(ConfigType.GlobalMetaConfig, Bin.GlobalMetaConfigBin, () => api.GetGlobalMetaAsync("22"), null, data.balancingValueHolder.Update),
            Kind.Of(ConfigType.GearAttribute, Bin.GearAttributeBin, api.GetGearAttributesAsync, null, reply => data.gearAttributes = reply),
            Kind.Of(ConfigType.ConfigData, Bin.ConfigDataBin, api.GetConfigAsync, null, reply => data.getGameConfigDataReply = reply),
            Kind.Of(ConfigType.BattingBotData, Bin.BattingBotDataBin, api.GetBotConfigTourWiseAsync, reply => reply.BotConfigTourWise.Count > 0, reply => data.battingBotDataHolder = reply),
            Kind.Of(ConfigType.BowlingMeterData, Bin.BowlingMeterDataBin, api.GetBowlingMeterDataAsync, null, reply => data.bowlingMeterData = reply),
            Kind.Of(ConfigType.SkillBasedMatchMakingConfig, Bin.SkillBasedMatchMakingConfigBin, api.GetSkillSystemConfigAsync, reply => reply.Tour.Count > 0, reply => data.skillBasedMatchMakingConfig = reply),
        ];
    }

    public int Steps => kinds.Length + 2;

    /// <summary>Loads everything, and tells after each step. False when something is missing without which nobody can play.</summary>
    public async Task<bool> Init(Action progress)
    {
        var server = await api.GetStaticVersionAsync();
        progress();
        var known = ReadVersions();
        var isComplete = true;
        foreach (var kind in kinds)
        {
            var key = (int)kind.Type;
            var isCurrent = server != null && server.Versions.TryGetValue(key, out var now) && known.Versions.TryGetValue(key, out var then) && now == then;
            // Where the backend does not answer, yesterday's data are better than none.
            var isLoaded = (isCurrent && kind.LoadFromFile()) || await kind.LoadFromBackend() || (server == null && kind.LoadFromFile());
            if (isLoaded && server != null && server.Versions.TryGetValue(key, out var version)) known.Versions[key] = version;
            else if (!isLoaded) known.Versions.Remove(key);
            isComplete &= isLoaded || !kind.IsVital;
            progress();
        }
        if (server != null) Write(Bin.ConfigBin, known);
        _ = LoadNews();
        progress();
        return isComplete;
    }

    /// <summary>What is new each day may come while the player already looks around.</summary>
    private async Task LoadNews()
    {
        try
        {
            data.missionMilestones = await api.ListLActivenessMissionMilestoneRecordsAsync(100);
            data.activeMission = await api.ListLActivenessMissionRecordsAsync(3);
            data.inboxMessages.Clear();
            for (var type = 0; type < MessageTypes; type++)
                if (await api.GetInboxMessages(type) is { } reply) data.inboxMessages.AddRange(reply.Inbox);
        }
        catch (Exception error) { Log.Error($"Exception occured : {error.Message}"); }
    }

    private static GetStaticVersionReply2 ReadVersions()
    {
        try { return GetStaticVersionReply2.Parser.ParseFrom(FileReader.ReadAllBytes(FileReader.GetPersistentPath(Bin.ConfigBin)) ?? []); }
        catch (Exception error) when (error is InvalidProtocolBufferException or IOException) { return new GetStaticVersionReply2(); }
    }

    private static void Write(string file, IMessage message)
    {
        try { FileWriter.WriteToFile(FileReader.GetPersistentPath(file), message.ToByteArray()); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { Log.Error($"{file} cannot be written: {error.Message}"); }
    }

    /// <summary>One set of data: where it comes from, and where it goes.</summary>
    private sealed record Kind(ConfigType Type, bool IsVital, Func<bool> LoadFromFile, Func<Task<bool>> LoadFromBackend)
    {
        /// <param name="isUsable">An empty answer must not take the place of what the game has.</param>
        /// <param name="isVital">Nobody can play without it.</param>
        public static Kind Of<T>(ConfigType type, string file, Func<Task<T?>> request, Func<T, bool>? isUsable, Action<T> take, bool isVital = false)
            where T : class, IMessage<T>, new()
        {
            return new Kind(type, isVital, FromFile, FromBackend);

            bool FromFile()
            {
                try
                {
                    if (FileReader.ReadAllBytes(FileReader.GetPersistentPath(file)) is not { } bytes) return false;
                    return Take(new MessageParser<T>(static () => new T()).ParseFrom(bytes));
                }
                catch (Exception error)
                {
                    Log.Warn($"{file} is broken and comes from the backend again: {error.Message}");
                    return false;
                }
            }

            async Task<bool> FromBackend()
            {
                try
                {
                    if (await request() is not { } reply || !Take(reply)) return false;
                    Write(file, reply);
                    return true;
                }
                catch (Exception error)
                {
                    Log.Error($"Exception occured : {error.Message}");
                    return false;
                }
            }

            bool Take(T reply)
            {
                if (isUsable?.Invoke(reply) == false) return false;
                take(reply);
                return true;
            }
        }
    }
}
