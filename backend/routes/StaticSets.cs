/*
 * Registers the routes whose answers come mostly from the tables in call.Data, and the version
 * numbers that go with them. AddStaticData ties each route to a table or a small function.
 * ByLevel, Items and Page reshape or cut the tables for single routes without changing them.
 * Versions adds to the stored numbers whatever has changed since, and both version routes use it.
 */
using Api;
using Google.Protobuf;

namespace Quorvale.Backend;

internal sealed partial class RouteBook
{
    /// <summary>The number of the only table of this kind that there is.</summary>
    private const string Balancing = "22";

    /// <summary>What is the same for all players, and the versions by which a game knows whether it has it already.</summary>
    private void AddStaticData()
    {
        On(Routes.GetStaticVersion2, (call, _) => Versions(call));
        // The same numbers as the route above, as a list of pairs instead of a map.
        On(Routes.GetStaticVersion, (call, _) => new GetStaticVersionReply
        {
            Configs = { Versions(call).Versions.Select(set => new Config { ConfigType = set.Key, Version = set.Value }) },
        });
        On(Routes.GetConfig, (call, _) => GameSettings.Of(call));
        // Another type gets an empty reply, not a refusal.
        On(Routes.GetGlobalMeta, (call, asked) => asked["type"] is "" or Balancing ? call.Data.Balancing : new GetGlobalMetaReply());
        On(Routes.GetCharAttributes, (call, _) => call.Data.Legends.Attributes);
        On(Routes.GetAttributes, (call, _) => ByLevel(call.Data.Legends.Attributes));
        On(Routes.GetGearAttributes, (call, _) => call.Data.Catalogue.Boosts);
        On(Routes.GetRarities, (call, _) => call.Data.Legends.Rarities);
        On(Routes.GetCharRarities, (call, _) => call.Data.Legends.Rarities);
        On(Routes.GetCharacters, (call, _) => call.Data.Legends.Characters);
        On(Routes.GetBowlerClassVariationData, (call, _) => call.Data.Opponents.Variations);
        On(Routes.GetSkillSystemConfig, (call, _) => call.Data.Opponents.Skill);
        On(Routes.FetchBotConfigTourWise, (call, _) => Bots.BattingOf(call));
        On(Routes.GetCharacterStatsThreshold, (call, _) => call.Data.Badges);
        On(Routes.GetCostumeTauntGearGlobalData, (call, request) => Items(call, request.Parameters));
        // Pages count from 0: limit 20 and page 2 skip 40 entries. Page multiplies as long and
        // clamps, so a huge page number cannot overflow and a negative one skips nothing.
        On(Routes.GetInventoryBundleItems, (call, asked) => new InventoryBundleItemReply
        {
            Details = { Page(call.Data.Catalogue.Bundles.Details, asked.Int("limit"), asked.Int("page")) },
        });
        On(Routes.UpdateTourProfile, Progress.IsOpen);
        On(Routes.GetTourDetails, (call, _) => call.Data.Tours.Details);
        On(Routes.GetChests, (call, _) => call.Data.Tours.Kits);
        On(Routes.GetAcademyMilestone, (call, _) => call.Data.Academy);
        On(Routes.GetAcademyDetails, (call, _) => call.Data.Academy);
        // A missing limit becomes 0, which Page takes as no limit.
        On(Routes.GetTrophyProgression, (call, request) => new TrophyObjects { Details = { Page(call.Data.TrophyRoad.Details, request.Limit ?? 0) } });
        On(Routes.GetDailyRewards, (call, _) => call.Data.Daily);
        On(Routes.GetSpinWheelData, static (call, _) => Progress.Wheel(call));
        On(Routes.GetGiftConfig, (call, _) => call.Data.Gifts);
        On(Routes.GetSurveyDetails, Surveys.List);
        On(Routes.AnswerSurvey, Surveys.Answer);
        On(Routes.ClaimSurveyRewards, Surveys.Reward);
    }

    /// <summary>The same numbers side by side, level by level.</summary>
    private static GetAttributesReply ByLevel(GetCharAttributesReply all)
    {
        // Rows are turned into the other message types by writing them to bytes and parsing these
        // again. That works by field number, so the numbers must stay the same in both types.
        // Fields that the target does not know are dropped instead of being carried along.
        var (batting, bowling, fielding) = (BattingAttribute.Parser.WithDiscardUnknownFields(true),
            BowlingAttribute.Parser.WithDiscardUnknownFields(true), FieldingAttribute.Parser.WithDiscardUnknownFields(true));
        // Found by level divided by ten, rounded down: level 37 takes row 3. Where there is no
        // such row, the fielding part is left out. Two rows of one level would make ToDictionary
        // throw.
        var fielders = all.FieldingAttribute.ToDictionary(static row => row.Level);
        // Batting and bowling are paired by position, not by level, so both tables must have the
        // same order. The longer one is cut to the shorter.
        return new GetAttributesReply
        {
            Attributes =
            {
                // Fielders have ten levels, a tenth of the others' skill.
                all.BattingAttribute.Zip(all.BowlingAttribute, (bat, ball) => new Api.Attribute
                {
                    Level = bat.Level, BattingAttribute = batting.ParseFrom(bat.ToByteArray()), BowlingAttribute = bowling.ParseFrom(ball.ToByteArray()),
                    FieldingAttribute = fielders.TryGetValue(bat.Level / 10, out var row) ? fielding.ParseFrom(row.ToByteArray()) : null,
                }),
            },
        };
    }

    /// <param name="kinds">All of them where nobody names any.</param>
    private static GlobalInventoryCostumeTauntGearReply Items(Call call, ICollection<string> kinds) => kinds.Count == 0 ? call.Data.Catalogue.Groups
        : new GlobalInventoryCostumeTauntGearReply { Details = { call.Data.Catalogue.Groups.Details.Where(group => kinds.Contains(group.Tag)) } };

    /// <param name="limit">0 asks for everything.</param>
    public static IEnumerable<T> Page<T>(IEnumerable<T> all, int limit, int page = 0) =>
        limit <= 0 ? all : all.Skip((int)Math.Clamp((long)page * limit, 0, int.MaxValue)).Take(limit);

    /// <summary>The leaderboard's end moves on each week, and its version with it. What the owner changes has another one, too.</summary>
    private static GetStaticVersionReply2 Versions(Call call)
    {
        // The numbers are raised below, so this must be a copy: adding to the shared table would
        // raise them again with each request.
        var versions = call.Data.Versions.Clone();
        versions.Versions[Leaderboards.Set] += (int)Leaderboards.Period(call);
        // The leaderboard gets both additions: a stored 5, period 120 and 2 changes give 127.
        // Reading a missing key of this map throws, so each of the three sets needs a number in
        // the table.
        foreach (var set in (int[])[Leaderboards.Set, GameSettings.Set, Bots.BattingSet]) versions.Versions[set] += OwnersBook.ChangesOf(call, set);
        return versions;
    }
}
