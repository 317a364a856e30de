/*
 * Fills DataContainer at start, one ConfigType after the other. Init fetches the backend's version
 * of each kind and sets it against the versions noted in a file; UpdateConfig then lets each Kind
 * read its own file or ask the backend, and falls back on the file when the backend fails. A vital
 * kind that comes from neither ends the load, while the others are asked for again in the
 * background. UpdateConfig changes the noted versions as it goes, and Init writes them afterwards.
 */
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
    private const double SecondsToNextTry = 10;

    private readonly DataContainer data = DataContainer.Instance;
    private readonly ApiService api = NetworkService.ApiService;
    private readonly Dictionary<ConfigType, Kind> kinds;

    public DataLoader() => kinds = new()
    {
        [ConfigType.Rarity] = Kind.Of(Bin.RarityBin, api.GetRarityAsync, reply => reply.Rarity.Count > 0,
            reply => data.rarityHolder.UpdateScriptableCharacterFromApi(reply.Rarity), isVital: true),
        [ConfigType.Characters] = Kind.Of(Bin.CharacterBin, api.GetCharactersAsync, reply => reply.Characters.Count > 0,
            reply => data.allCharactersDataHolderObj.UpdateScriptableCharacterFromApi(reply.Characters), isVital: true),
        [ConfigType.Attributes] = Kind.Of(Bin.AttributeBin, api.GetCharAttributesAsync, reply => reply.BattingAttribute.Count > 0,
            reply => data.attributeLevelValueHolder = reply, isVital: true),
        [ConfigType.Tour] = Kind.Of(Bin.ToursBin, api.GetTourDetailsAsync, reply => reply.TourDetails.Count > 0,
            reply => data.toursData.UpdateScriptableToursFromApi(reply.TourDetails), isVital: true),
        [ConfigType.Chest] = Kind.Of(Bin.ChestBin, api.GetChestAsync, reply => reply.Chests.Count > 0,
            reply => data.chestHolder.UpdateScriptableChestLevelFromApi(reply.Chests)),
        [ConfigType.Academy] = Kind.Of(Bin.AcademyBin, api.GetAcademyAsync, reply => reply.Academy.Count > 0,
            data.academyHolder.UpdateScriptableAcademyDataFromApi),
        [ConfigType.Trophy] = Kind.Of(Bin.TrophyBin, api.GetTrophyAsync, reply => reply.Details.Count > 0, data.trophyHolder.UpdateScriptableTrophyDataFromApi),
        [ConfigType.GlobalInventory] = Kind.Of(Bin.GlobalInventoryBin, api.GetGlobalInventoryAsync, reply => reply.Details.Count > 0,
            data.globalInventoryHolder.UpdateScriptableGlobalInventoryDataFromApi, isVital: true),
        [ConfigType.InventoryBundles] = Kind.Of(Bin.InventoryBundlesBin, api.GetInventoryBundlesAsync, reply => reply.Details.Count > 0,
            data.inventoryBundlesHolder.UpdateScriptableInventoryBundlesDataFromApi),
        [ConfigType.DailyRewards] = Kind.Of(Bin.DailyRewardBin, api.GetDailyRewardAsync, reply => reply.DailyReward.Count > 0,
            reply => data.dailyRewardHolder.UpdateScriptableDailyRewardDataFromApi(reply.DailyReward)),
        [ConfigType.LeaderboardConfig] = Kind.Of(Bin.LeaderboardConfigBin, api.GetLeaderboardConfigAsync, reply => reply.Details.Count > 0,
            data.leaderboardConfigHolder.UpdateScriptableLeaderboardConfigFromApi),
        [ConfigType.GlobalMetaConfig] = Kind.Of(Bin.GlobalMetaConfigBin, () => api.GetGlobalMetaAsync("22"), reply => reply.GlobalMeta != null,
            data.balancingValueHolder.UpdateBalancingValueHolderConfigFromApi),
        [ConfigType.GearAttribute] = Kind.Of(Bin.GearAttributeBin, api.GetGearAttributesAsync, static _ => true,
            reply => data.gearAttributeFuntionalityLibary = reply),
        [ConfigType.ConfigData] = Kind.Of(Bin.ConfigDataBin, api.GetConfigAsync, reply => reply.Config != null, reply => data.getGameConfigDataReply = reply),
        [ConfigType.BattingBotData] = Kind.Of(Bin.BattingBotDataBin, api.GetBotConfigTourWiseAsync, reply => reply.BotConfigTourWise.Count > 0,
            reply => data.battingBotDataHolder = reply),
        [ConfigType.BowlingMeterData] = Kind.Of(Bin.BowlingMeterDataBin, api.GetBowlingMeterDataAsync, reply => reply.ClassVariationData != null,
            reply => data.bowlingMeterDataHolder = reply),
        [ConfigType.SkillBasedMatchMakingConfig] = Kind.Of(Bin.SkillBasedMatchMakingConfigBin, api.GetSkillSystemConfigAsync,
            reply => reply.Tour.Count > 0, reply => data.skillBasedMatchMakingConfig = reply),
    };

    /// <summary>Loads everything, and tells after each step. False when something does not come without which nobody can play.</summary>
    public async Task<bool> Init(Action progress)
    {
        var server = await api.GetStaticVersionAsync();
        // One call here and one for each ConfigType value: a full run makes one call more than the
        // enum has values.
        progress();
        var cached = ReadVersions();
        var isComplete = await UpdateConfig(server, cached, progress);
        // Without the backend's versions the notes stay as they were: UpdateConfig has struck out
        // each kind that failed, and writing that would make the next start fetch files that may
        // still be current. After a vital failure they are written all the same.
        if (server != null) Write(Bin.ConfigBin, cached);
        return isComplete;
    }

    /// <summary>One kind after the other, in the order of their numbers: later ones look things up in earlier ones.</summary>
    private async Task<bool> UpdateConfig(GetStaticVersionReply2? server, GetStaticVersionReply2 cached, Action progress)
    {
        var late = new List<Kind>();
        // Enum.GetValues sorts by number, so a type's number decides when it loads. Characters
        // must come before GlobalInventory, for instance: GlobalInventoryHolder skips a costume
        // whose legend it can't find.
        foreach (var type in Enum.GetValues<ConfigType>())
        {
            if (kinds.TryGetValue(type, out var kind))
            {
                // The file is read here only when its version matches. If it is missing or broken,
                // the backend is asked just as for an old one.
                var isNewest = (IsCachedConfigValid(server, cached, type) && kind.LoadConfigFromLocal()) || await kind.LoadConfigFromApi();
                // A version is noted only for data that were taken. With 7 at the backend and 6
                // here, a good reply notes 7; a failed one strikes out the 6, and the old file
                // serves this run if it can be read.
                if (isNewest && server != null && server.Versions.TryGetValue((int)type, out var version)) cached.Versions[(int)type] = version;
                else if (!isNewest) cached.Versions.Remove((int)type);
                // Where the backend does not answer, yesterday's data are better than none.
                if (!isNewest && !kind.LoadConfigFromLocal())
                {
                    // Returning here leaves out the types that follow, their progress calls and
                    // the background retry.
                    if (kind.IsVital) return false;
                    late.Add(kind);
                }
            }
            // What is new each day may come while the player already looks around.
            else if (type == ConfigType.Inbox) _ = Quietly(data.inboxData.UpdateInfoMessages);
            else if (type == ConfigType.Mission) _ = Quietly(MissionStateManager.Instance.Read);
            else if (type == ConfigType.Friends) _ = Quietly(GetFriendData);
            progress();
        }
        // AskAgain notes no version: where one was struck out, the next start asks the backend
        // once more.
        if (late.Count > 0) _ = Quietly(() => AskAgain(late));
        return true;
    }

    /// <summary>What one can play without comes as soon as there is a line.</summary>
    private static async Task AskAgain(List<Kind> late)
    {
        while (late.Count > 0)
        {
            await Delay.RealSeconds(SecondsToNextTry);
            // Runs over a copy, because a List throws when it is changed during its own foreach.
            // What fails stays for the next round.
            foreach (var kind in late.ToArray())
                if (await kind.LoadConfigFromApi()) late.Remove(kind);
        }
    }

    /// <summary>
    /// Looks for equal, not for newer: 5 here and 4 at the backend also means fetching. A version
    /// missing on either side is no match.
    /// </summary>
    private static bool IsCachedConfigValid(GetStaticVersionReply2? server, GetStaticVersionReply2 cached, ConfigType type) =>
        server != null && server.Versions.TryGetValue((int)type, out var now) && cached.Versions.TryGetValue((int)type, out var then) && now == then;

    /// <summary>Ends with the first request that fails.</summary>
    private async Task GetFriendData()
    {
        var friends = data.friendsData;
        // True from one of these means failure, so the chain stops there. The time is set only
        // when all six return false; the suggestions come after it and can't undo it.
        if (await friends.GetGiftConfig() || await friends.GetGiftData() || await friends.GetMatchLogs()
            || await friends.GetFriendsList() || await friends.GetRequestReceived() || await friends.GetRequestSent()) return;
        friends.lastFetchedTime = TimeUtils.GetTime();
        await friends.GetSuggestedFriends();
    }

    /// <summary>
    /// Takes a function and not a running task, so that an exception thrown before the first await
    /// is caught too. The callers drop the returned task and would not hear of it.
    /// </summary>
    private static async Task Quietly(Func<Task> load)
    {
        try { await load(); }
        catch (OperationCanceledException) { }
        catch (Exception error) { Log.Error($"Exception occured : {error.Message}"); }
    }

    private static GetStaticVersionReply2 ReadVersions()
    {
        // Null becomes no bytes, which parse as a message without versions, like the empty one
        // below: each kind then goes to the backend first.
        try { return GetStaticVersionReply2.Parser.ParseFrom(FileReader.ReadAllBytes(FileReader.GetPersistentPath(Bin.ConfigBin)) ?? []); }
        catch (Exception error) when (error is InvalidProtocolBufferException or IOException or UnauthorizedAccessException)
        {
            return new GetStaticVersionReply2();
        }
    }

    private static void Write(string file, IMessage message)
    {
        try { FileWriter.WriteToFile(FileReader.GetPersistentPath(file), message.ToByteArray()); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { Log.Error($"{file} cannot be written: {error.Message}"); }
    }

    /// <summary>One set of data: where it comes from, and where it goes.</summary>
    private sealed record Kind(bool IsVital, Func<bool> LoadConfigFromLocal, Func<Task<bool>> LoadConfigFromApi)
    {
        /// <param name="isUsable">An empty answer must not take the place of what the game has.</param>
        /// <param name="isVital">Nobody can play without it.</param>
        public static Kind Of<T>(string file, Func<Task<T?>> request, Func<T, bool> isUsable, Action<T> take, bool isVital = false)
            where T : class, IMessage<T>, new()
        {
            // T stays inside the local functions, so kinds with different message types fit into
            // one dictionary.
            return new Kind(isVital, FromFile, FromBackend);

            bool FromFile()
            {
                // Covers take as well as the parsing: whatever throws there counts as a file that
                // can't be used.
                try
                {
                    // Without a single byte it would read as data in which nothing stands.
                    if (FileReader.ReadAllBytes(FileReader.GetPersistentPath(file)) is not { Length: > 0 } bytes) return false;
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
                    // Written only after Take has agreed, so that an empty reply, or one that
                    // throws, leaves the old file as it is.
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
                // Asked before take, because holders such as RarityHolder clear what they have
                // before they fill up again.
                if (!isUsable(reply)) return false;
                take(reply);
                return true;
            }
        }
    }
}
