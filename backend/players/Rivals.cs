using Api;
using Quorvale.Backend.Tables;

namespace Quorvale.Backend;

/// <summary>Teams that nobody stands behind: computer opponents, and the players who fill leagues and tables.</summary>
internal static class Rivals
{
    private const int Hair = 0, Head = 1, UpperBody = 2, LowerBody = 3, Feet = 4, Bat = 8, Ball = 9, Accessories = 13;

    /// <summary>So many matches a newcomer has to find his way.</summary>
    private const int Gentle = 5;

    /// <summary>Whoever is in such a form needs no more of it.</summary>
    private const int Proven = 2;

    /// <summary>Whoever bats better than this, or worse, meets others than the rest.</summary>
    public const float Learning = 0.7f, Sharp = 0.78f;

    /// <summary>Whoever bats like this in his very first matches needs no easy opponents.</summary>
    private const float Gifted = 0.83f;

    /// <summary>
    /// Runs that an opponent goes for besides, for each point of a hundred by which somebody bats better than a learner; and what it goes
    /// without for each by which he bats worse.
    /// </summary>
    private const float RunsForSkill = 0.25f, RunsForLearning = 0.8f, WinsForLearning = 0.5f;

    /// <summary>How the ids begin of those who fill the league, and the table of trophies.</summary>
    public const string OfLeague = "rival_", OfTable = "top_";

    /// <summary>How many of them a player has met, and who led the last one.</summary>
    private const string Met = "rivals met", Led = "rival captain";

    /// <summary>Numbers below are those of bowlers.</summary>
    private const int FirstBoosterOfBatters = 3;

    private static readonly (int Mesh, string Part)[] Clothes = [(UpperBody, "upperbody"), (LowerBody, "lowerbody"),
        (Feet, "feet"), (Head, "head"), (Hair, "hair")];

    /// <summary>Whom a player meets next: all others come before the same team again, and never one captain twice running.</summary>
    /// <inheritdoc cref="Squad"/>
    public static (string Name, TeamDataBot Team) Next(Call call, int tour, int level, int academy, ICollection<string> spared, int mostLevel)
    {
        var names = call.Data.Opponents.Rivals.Names;
        var met = Remembered(Met) ?? 0;
        var name = names[(int)(((uint)Seed(call.PlayerId) + (uint)met) % names.Length)];
        var team = Squad(call.Data, call.Random, name, tour, level, academy, spared, mostLevel, Remembered(Led));
        Remember(Met, met + 1);
        Remember(Led, team.CharacterDataList[0].CharacterId);
        return (name, team);

        int? Remembered(string what) => call.Store.Bytes(call.PlayerId, what, "") is { } number ? BitConverter.ToInt32(number) : null;
        void Remember(string what, int number) => call.Store.Put(call.PlayerId, what, "", BitConverter.GetBytes(number));
    }

    /// <summary>For a table: none stands in it twice while there are enough.</summary>
    public static string[] Names(StaticData data, Random random, int count)
    {
        var names = data.Opponents.Rivals.Names.ToArray();
        random.Shuffle(names);
        return [.. Enumerable.Range(0, count).Select(i => names[i % names.Length])];
    }

    /// <summary>One crest belongs to one name, wherever one meets it.</summary>
    public static string Badge(StaticData data, string name) => data.Catalogue.PlainBadges[(uint)Seed(name) % data.Catalogue.PlainBadges.Length].Id;

    /// <summary>The same for the same words, on every machine.</summary>
    public static int Seed(string words, int start = 0) => words.Aggregate(start, static (seed, letter) => unchecked(seed * 31 + letter));

    /// <summary>Who looks at a team in his league or in the table of trophies sees the same each time: its figures follow from what stands there.</summary>
    public static User? Profile(Call call, string id)
    {
        if (id.StartsWith(OfLeague, StringComparison.Ordinal)
            && Leagues.Standing(call, new UserLeagueRecordsRequest()).Records.FirstOrDefault(each => each.UserId == id) is { } rival)
            return Shown(rival.Username, rival.TeamBadge, rival.AcademyLevel, WinsOf(call.Data, rival), null, 0);
        if (id.StartsWith(OfTable, StringComparison.Ordinal) && Leaderboards.Teams(call).FirstOrDefault(each => each.UserId == id) is { } top)
            return Shown(top.Username, top.TeamBadge, top.AcademyLevel, (int)(top.MatchWins ?? 0), (int)top.Score, (int)(top.WinStreak ?? 0));
        return null;

        User Shown(string name, string badge, int academy, int wins, int? score, int streak)
        {
            var random = new Random(Seed(name, academy));
            var trophies = score ?? TrophiesFor(wins);
            var tour = TourFor(call.Data, trophies);
            var matches = wins + wins * 2 / 3;
            var legends = call.Data.Legends.Characters.Characters;
            return new User
            {
                Id = id, Username = name, ProfileImage = badge,
                CloudData = new CloudData
                {
                    Trophy = trophies, MaxTrophy = trophies, AcademyLevel = academy, GamesWon = wins, WinStreak = streak, TotalMatchesPlayed = matches,
                    TotalRun = matches * (12 + random.Next(8)), TotalWicketsTaken = matches * 2, BattingHighestScore = matches == 0 ? 0 : 20 + random.Next(20),
                    BattingLowestWicket = random.Next(3), BowlingLowestScore = matches == 0 ? 0 : 3 + random.Next(8),
                    BowlingHighestWicket = matches == 0 ? 0 : 3,
                },
                Inventory = new Inventory
                {
                    TopCharacters =
                    {
                        Squad(call.Data, random, name, tour, 1 + academy / 2, academy).CharacterDataList.Take(5)
                            .Select(each => new TopCharacter { Id = legends.First(legend => legend.CharacterId == each.CharacterId).Id, Level = each.Level }),
                    },
                },
            };
        }
    }

    /// <summary>
    /// How good an opponent is, what he bats for, and how often he is to win. A newcomer's first ones are easy, until he has shown that he can win.
    /// Then they grow as he climbs through a tour, and with what he has won lately, and after defeats they are easier: whoever plays well meets resistance,
    /// nobody stands before a wall, and from one match to the next it is a small step.
    /// </summary>
    /// <param name="way">How far he has come in the tour, from 0 to 1.</param>
    /// <param name="form">How he has done in his last matches, from −6 to 6.</param>
    /// <param name="skill">How well he has batted in this tour, from 0 to 1; 0 when nobody knows.</param>
    public static (int Difficulty, int Target, int Win) Strength(OpponentRange range, float way, int played, int form, float skill, Random random)
    {
        var (difficulty, target) = ((int)MathF.Round(Between(range.Difficulty)), (int)MathF.Round(Between(range.Target)) + random.Next(-4, 5));
        if (played < Gentle && form < Proven) return (1, target, 0);
        // Not from one match to the next: the first good one is only a little better.
        form = Math.Min(Math.Clamp(form, -4, 5), Math.Max(played - Gentle, form - Proven) + 1);
        difficulty += form / (form > 0 ? 3 : 2);
        // Whoever still learns to bat is spared the better ones, also when he wins.
        if (skill is > 0 and < Learning) difficulty = Math.Min(difficulty, range.Difficulty[0]);
        var (ahead, behind) = skill == 0 ? (0, 0) : (MathF.Max(100 * (skill - Learning), 0), MathF.Max(100 * (Learning - skill), 0));
        target += (int)MathF.Round(ahead * RunsForSkill - behind * RunsForLearning) + form;
        // They grow step by step, and sooner for those who have nothing to learn from weak ones.
        difficulty = Math.Min(difficulty, 1 + (skill > Gifted ? (played + 1) / 2 : played / 3));
        return (Math.Clamp(difficulty, 1, Math.Min(range.Difficulty[1] + 1, 5)), Math.Max(target, range.Target[0] / 2),
            Math.Clamp(range.Win + 6 * form - (int)(behind * WinsForLearning), 10, 70));

        float Between(int[] ends) => float.Lerp(ends[0], ends[1], way);
    }

    /// <summary>Four batters, then three bowlers, whom the tour knows.</summary>
    /// <param name="name">It has its own captain and its favourites. Neighbours in the list of names have different ones: two teams with one
    /// captain would seem to be the same.</param>
    /// <param name="spared">Legends who stand on the other side: nobody knows his own any more when both sides have the same.</param>
    /// <param name="lastCaptain">Who led the side before: whoever has changed his own meanwhile could get him again.</param>
    public static TeamDataBot Squad(StaticData data, Random random, string name, int tour, int level, int academy,
        ICollection<string>? spared = null, int mostLevel = int.MaxValue, int? lastCaptain = null)
    {
        var team = new TeamDataBot
        {
            UserAcademyLevel = academy, MeshData = { Mesh(Bat, Gear(data, random, "batting")), Mesh(Ball, Gear(data, random, "bowling")) },
        };
        var favourites = data.Legends.Characters.Characters.ToArray();
        new Random(Seed(name)).Shuffle(favourites);
        // Where some are spared, the next tour lends its own; before one of them stands on both sides, somebody comes from still farther up the road.
        // Newcomers meet them only where there is nobody else.
        var (own, lent) = (tour + 1, spared == null ? tour + 1 : tour + 2);
        var known = favourites.OrderBy(legend => IsSpared(legend) ? 3
            : legend.TourUnlockLevel <= own ? 0
            : legend.TourUnlockLevel > lent ? 2
            : tour == 0 ? 1
            : 0).ToArray();
        var captain = Captain(data, name, tour, spared, lastCaptain);
        foreach (var legend in known.Where(legend => legend.Type == "Batter" && legend != captain).Take(3).Prepend(captain)
            .Concat(known.Where(legend => legend.Type != "Batter").Take(3)))
        {
            var highest = data.Legends.HighestLevel(legend.Id);
            var member = new CharacterDataBot
            {
                CharacterId = legend.CharacterId, Level = Math.Clamp(level + random.Next(-1, 2), 1, Math.Min(highest, mostLevel)),
            };
            Dress(member, legend.Id, shoes: team.CharacterDataList.Count == 0 ? CaptainsDesign(data, random, legend.Id) : "default");
            team.CharacterDataList.Add(member);
        }
        return team;

        bool IsSpared(Characters legend) => spared?.Contains(legend.Id) == true;
    }

    /// <summary>He may come from the next tour: one remembers the face, and meets it in a kit soon.</summary>
    private static Characters Captain(StaticData data, string name, int tour, ICollection<string>? spared = null, int? last = null)
    {
        var batters = data.Legends.Characters.Characters
            .Where(legend => legend.Type == "Batter" && legend.TourUnlockLevel <= tour + 2 && spared?.Contains(legend.Id) != true).ToArray();
        var turn = Math.Max(0, Array.IndexOf(data.Opponents.Rivals.Names, name));
        return batters[turn % batters.Length] is var captain && captain.CharacterId == last ? batters[(turn + 1) % batters.Length] : captain;
    }

    /// <summary>The face of a team in a table: whoever leads it on its own page, too.</summary>
    public static string Face(StaticData data, string name, int tour) => Captain(data, name, tour).Id;

    public static int TourFor(StaticData data, int trophies) => data.Tours.IndexOf(data.Tours.Highest(trophies));

    /// <summary>The face of a player's side.</summary>
    public static string Face(User user) => user.Inventory?.TopCharacters.FirstOrDefault()?.Id ?? "";

    /// <summary>The victories of somebody in the league, and the trophies that they have brought.</summary>
    public static int WinsOf(StaticData data, UserLeagueRecord rival) => (int)rival.Score / data.League.ScorePerWin + rival.AcademyLevel * 3;

    public static int TrophiesFor(int wins) => wins * 6;

    /// <summary>A team that somebody has put together himself. Who comes without clothes gets some, and a side without bat and ball the plain ones.</summary>
    public static TeamDataBot Complete(StaticData data, TeamDataBot? team)
    {
        var members = team?.CharacterDataList.Select(member =>
            data.Legends.Characters.Characters.FirstOrDefault(legend => legend.CharacterId == member.CharacterId)).ToArray() ?? [];
        if (!Squads.IsComplete([.. members.Select(legend => legend == null ? null : data.Legends.ByKey[legend.Id])]))
            throw new Refusal(400, "A SQUAD HAS FOUR BATTERS AND THREE BOWLERS");
        var whole = team!.Clone();
        foreach (var (member, legend) in whole.CharacterDataList.Zip(members))
        {
            member.Level = Math.Clamp(member.Level, 1, data.Legends.HighestLevel(legend!.Id));
            if (member.MeshData.Count > Clothes.Length && member.MeshData.All(static mesh => mesh.CostumeIdList.Count > 0)) continue;
            member.MeshData.Clear();
            Dress(member, legend.Id, "default");
        }
        whole.UserAcademyLevel = Math.Clamp(whole.UserAcademyLevel, 1, data.Academy.Academy.Count);
        foreach (var (kind, itemClass) in new[] { (Bat, "batting"), (Ball, "bowling") })
            if (whole.MeshData.All(mesh => mesh.MeshSubData != kind)) whole.MeshData.Add(Mesh(kind, AllGear(data, itemClass)[0].Id));
        return whole;
    }

    private static void Dress(CharacterDataBot member, string legend, string shoes)
    {
        foreach (var (mesh, part) in Clothes) member.MeshData.Add(Mesh(mesh, $"costume_{legend}_{(mesh == Feet ? shoes : "default")}_{part}"));
        member.MeshData.Add(Mesh(Accessories, ""));
    }

    /// <summary>Like people they bring boosters, the better ones more often. Newcomers are spared, also what a special bat or ball does to them.</summary>
    public static void BringBoosters(TeamDataBot team, StaticData data, Random random, int difficulty, int played)
    {
        if (played < Gentle)
        {
            foreach (var (mesh, itemClass) in new[] { (Bat, "batting"), (Ball, "bowling") })
                team.MeshData.First(each => each.MeshSubData == mesh).CostumeIdList[0] = AllGear(data, itemClass)[0].Id;
            return;
        }
        var often = data.Opponents.Rivals.Boosters[difficulty];
        var kinds = data.Catalogue.Consumables.ToLookup(static item => int.Parse(item.ItemType) >= FirstBoosterOfBatters,
            static item => int.Parse(item.ItemType));
        team.BattingConsumable = Draw([.. kinds[true]]);
        team.BowlingConsumable = Draw([.. kinds[false]]);

        int Draw(int[] all) => random.Next(100) < often && all.Length > 0 ? all[random.Next(all.Length)] : 0;
    }

    /// <summary>Only the captain shows off, and only with his shoes: in a shirt of his own he would be taken for a third team.</summary>
    private static string CaptainsDesign(StaticData data, Random random, string legend)
    {
        var outfits = data.Catalogue.BundleById.Values.Where(bundle => bundle.Tag == "Costume" && bundle.BundleId.StartsWith($"outfit_{legend}_")).ToArray();
        return outfits.Length > 0 && random.Next(3) == 0 ? outfits[random.Next(outfits.Length)].BundleId.Split('_')[^1] : "default";
    }

    private static MeshDataBot Mesh(int kind, string item) => new() { MeshSubData = kind, CostumeIdList = { item } };

    private static string Gear(StaticData data, Random random, string itemClass)
    {
        var gear = AllGear(data, itemClass);
        return random.Next(3) == 0 ? gear[random.Next(gear.Length)].Id : gear[0].Id;
    }

    /// <summary>The plain one first.</summary>
    private static GlobalInventoryObject[] AllGear(StaticData data, string itemClass) =>
        [.. data.Catalogue.OfTag("TeamGear").Where(item => item.ItemClass == itemClass)];
}
