/*
 * Plays whole careers of short matches against computer opponents and prints how often the player
 * wins. Live plays one career, match after match: trophies, form and shown skill from earlier
 * matches feed Rivals.Strength, which sets the next opponent. Each match becomes a Played record,
 * and all the tables are made from these once the careers are over. Play lets the players climb
 * from their first match, while Compare, chosen by the option "tours", holds them in given tours
 * and sets skills side by side. Within a career the order matters, so only whole careers run in
 * parallel.
 */
using Api;
using Quorvale.Backend;
using Quorvale.Backend.Tables;
using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Bench;

/// <summary>
/// Lets newcomers play their first matches against the computers that the backend would send them: how often does
/// one win, match by match and tour by tour?
/// </summary>
internal static class Climb
{
    private const string Outdoor = nameof(StadiumName.Outdoor_Mumbai), Indoor = nameof(StadiumName.Indoor_Kolkata);

    /// <summary>"mouse": somebody plays at the mouse and the keys, as in an evening of tests/scenes.</summary>
    private static string hand = "";

    /// <param name="Book">All balls, one by one.</param>
    /// <param name="IsOpen">When the last over began nobody could know who would win.</param>
    /// <param name="IsClose">One more stroke would have changed it.</param>
    private sealed record Played(int Number, int Tour, int Difficulty, bool HasWon, int Ours, int Theirs, float Skill, bool BatsFirst, bool IsIndoor,
        string Book, bool IsOpen, bool IsClose);

    /// <summary>
    /// This is a report and not a test: it returns true whatever the figures say, and only a match
    /// that hangs ends it with an exception.
    /// </summary>
    public static bool Play(Options options)
    {
        var (skill, players, matches,
            seed) = (Skill.Of(options.Get("skill", "fair")), options.Get("players", 10), options.Get("matches", 30), options.Get("seed", 1));
        var careers = new List<Played>[players];
        hand = options.Get("hand", "");
        if (options.Get("tours", "") is { Length: > 0 } tours) return Compare(tours.Split(','), options);
        // Each career writes to its own slot, so no lock is needed. Seeds lie 1000 apart because a
        // match adds its number to the seed; shorter careers therefore share no match seed.
        Parallel.For(0, players, new ParallelOptions { MaxDegreeOfParallelism = options.Get("threads", 2) },
            i => careers[i] = Live(seed + i * 1000, skill, matches));
        var all = careers.SelectMany(static each => each).ToArray();
        if (options.Get("tell", 0) > 0) TellOfEach(all);
        foreach (var kind in all.GroupBy(static each => $"{(each.IsIndoor ? "hall, " : "ground, ")}{(each.BatsFirst ? "player" : "computer")} bats first, tour")
            .OrderBy(static kind => kind.Key))
            Tell(kind.Key, kind.GroupBy(static each => each.Tour + 1));
        // Matches up to the sixth stand alone, later ones in threes under their first number: 7, 8
        // and 9 under 7, then 10 to 12 under 10.
        Tell("match", all.GroupBy(static each => each.Number <= 6 ? each.Number : (each.Number - 1) / 3 * 3 + 1));
        Tell("tour", all.GroupBy(static each => each.Tour + 1));
        Tell("difficulty", all.GroupBy(static each => each.Difficulty));
        Console.WriteLine(FormattableString.Invariant($"skill that he has shown: {all.Average(static each => each.Skill):0.00}"));
        Console.WriteLine($"longest run of victories {careers.Max(static each => Longest(each, true))}, of defeats {careers.Max(static each => Longest(each, false))}");
        return true;
    }

    /// <summary>
    /// Players who stay in one tour: for each skill and ground, and whoever bats first, how many matches they
    /// win, and how many are open in the last over.
    /// </summary>
    private static bool Compare(string[] tours, Options options)
    {
        var (skills, players, matches,
            seed) = (options.Get("skill", "poor,fair,good").Split(','), options.Get("players", 10), options.Get("matches", 12), options.Get("seed", 1));
        Console.WriteLine("            ground, player first      ground, computer first    hall, player first        hall, computer first");
        foreach (var skill in skills)
            foreach (var tour in tours)
            {
                var careers = new List<Played>[players];
                // Every skill and tour starts from the same seeds, so that the rows can be
                // compared. Tours are named from 1, and only the first character is read: "3"
                // becomes index 2.
                Parallel.For(0, players, new ParallelOptions { MaxDegreeOfParallelism = options.Get("threads", 2) },
                    i => careers[i] = Live(seed + i * 1000, Skill.Of(skill), matches, tour[0] - '1', options.Get("ground", "")));
                var all = careers.SelectMany(static each => each).ToArray();
                if (options.Get("tell", 0) > 0) TellOfEach(all);
                Console.WriteLine($"{skill,-5}tour {tour} " + string.Join(" ", Kinds().Select(kind => Cell([.. all.Where(kind)])))
                    + FormattableString.Invariant($"   {Cell(all)} skill {all.Average(static each => each.Skill):0.00}, difficulty {all.Average(static each => each.Difficulty):0.0}"));
            }
        return true;

        // The four kinds don't overlap and together take in every match. Their order has to be
        // that of the printed heading.
        static IEnumerable<Func<Played, bool>> Kinds() =>
            [static each => !each.IsIndoor && each.BatsFirst, static each => !each.IsIndoor && !each.BatsFirst,
                static each => each.IsIndoor && each.BatsFirst, static each => each.IsIndoor && !each.BatsFirst];

        // A kind without matches gives 25 blanks, the usual width of a filled cell, so that the
        // columns after it stay in line.
        static string Cell(Played[] kind) => kind.Length == 0 ? new string(' ', 25)
            : FormattableString.Invariant($"{Percent(kind, static each => each.HasWon),3:0}% {kind.Average(static each => each.Ours),2:0}:{kind.Average(static each => each.Theirs),-2:0} open{Percent(kind, static each => each.IsOpen),3:0}% ({kind.Length,3})");

        // Needs at least one match; Cell has dealt with the empty case before it calls this.
        static double Percent(Played[] kind, Func<Played, bool> what) => 100.0 * kind.Count(what) / kind.Length;
    }

    private static void TellOfEach(IEnumerable<Played> matches)
    {
        // The scores are printed in the order of the innings, so the side named first is the one
        // that batted first.
        foreach (var match in matches)
            Console.WriteLine(FormattableString.Invariant($"match {match.Number,2}, difficulty {match.Difficulty}: {(match.BatsFirst ? $"player {match.Ours,2}, then computer {match.Theirs,2}" : $"computer {match.Theirs,2}, then player {match.Ours,2}")} {(match.IsIndoor ? "hall" : "    ")} {(match.IsOpen ? "open " : "     ")} {(match.IsClose ? "close" : "     ")} {match.Skill:0.00} {match.Book}"));
    }

    private static void Tell(string what, IEnumerable<IGrouping<int, Played>> groups)
    {
        foreach (var group in groups.OrderBy(static group => group.Key))
            Console.WriteLine(FormattableString.Invariant($"{what} {group.Key,2}: {100.0 * group.Count(static each => each.HasWon) / group.Count(),3:0} % of {group.Count()} won, {group.Average(static each => each.Ours):0.0} runs to {group.Average(static each => each.Theirs):0.0}, computer {Spread(group)}, {100.0 * group.Count(static each => each.IsOpen) / group.Count():0} % open in the last over, {100.0 * group.Count(static each => each.IsClose) / group.Count():0} % close"));
    }

    /// <summary>One in ten makes less than the first figure, one in ten more than the last.</summary>
    private static string Spread(IEnumerable<Played> matches)
    {
        // Ten sorted values give those at index 1 and 8; a single value gives itself twice.
        var runs = matches.Select(static each => each.Theirs).Order().ToArray();
        return $"{runs[runs.Length / 10]} to {runs[(runs.Length - 1) * 9 / 10]}";
    }

    /// <summary>What came of a ball; and of the computer's what it had wanted, or how hard the player has hit it.</summary>
    private static string InShort(PhysicsSceneManager match)
    {
        var score = match.mScoreManager;
        // Without a special result the runs are shown. Otherwise it is the result's name without
        // its first letter, so that eNone would read None.
        var came = score.currentBallResult == BallResult.eNone ? $"{score.currentBallTotalRun}" : score.currentBallResult.ToString()[1..];
        return match.IsBowling ? $"{match.mBattingAIController.mAIBallResult.ToString()[1..]}:{came}"
            : FormattableString.Invariant($"{came}({(match.ShotForce.IsloftedShot ? "lifted " : "")}{match.ShotForce.mFinalVelocity.Length():0} m/s{OnWall(match)})");
    }

    /// <summary>The wall that the ball has met, and how high; or who has stopped it before, and where.</summary>
    private static string OnWall(PhysicsSceneManager match)
    {
        // Outdoors there is nothing to tell. A wall's number picks its sign, 0 for < up to 3 for
        // ^, and goes before the fielder; a negative number means that there is none.
        var (score, chase) = (match.mScoreManager, match.Chase);
        return match.IsOutdoor ? ""
            : score.mFirstWallGameObjDirection >= 0 ? FormattableString.Invariant($", {"<>v^"[score.mFirstWallGameObjDirection]}{score.mHitPoint.Y:0} m")
            : chase.fielderIndex < 0 ? ""
            : FormattableString.Invariant($", man {chase.fielderIndex} at {chase.fielderBallConnectPoint.X:0},{chase.fielderBallConnectPoint.Z:0}");
    }

    private static int Longest(List<Played> career, bool won)
    {
        var (now, most) = (0, 0);
        // A match of the other kind sets the count back to 0. Won, won, lost, won gives 2 for
        // victories and 1 for defeats.
        foreach (var match in career) most = Math.Max(most, now = match.HasWon == won ? now + 1 : 0);
        return most;
    }

    /// <param name="stays">The tour in which he has found his place; without it he climbs from his first match.</param>
    /// <param name="only">"hall" or "ground", to stay there.</param>
    private static List<Played> Live(int seed, Skill skill, int matches, int? stays = null, string only = "")
    {
        var (told, random, career, trophies, form) = (new StaticData(), new Random(seed), new List<Played>(), 0, 0);
        var skills = new Dictionary<int, float>();
        // Whoever stays in a tour starts at number 12, past the fixed opening matches below. Both
        // ends of the loop are played, so 12 matches mean the numbers 12 to 24.
        var first = stays == null ? 0 : 12;
        for (var number = first; number <= first + matches; number++)
        {
            var tour = told.Tours.Highest(trophies);
            var index = stays ?? told.Tours.IndexOf(tour);
            // Somebody who stays counts as halfway through his tour. The friendly isn't among the
            // matches played, hence number - 1, and a tour without any shown skill yet starts at
            // 0.
            var (difficulty, target, win) = Rivals.Strength(told.Opponents.Rivals.Tours[index],
                stays == null ? told.Tours.Way(index, trophies) : 0.5f, number - 1, form, skills.GetValueOrDefault(index), random);
            // He raises his legends about as he climbs.
            var level = 1 + index;
            // The career of a climber begins with the friendly at index 0, so career[1] is match
            // 1. A player who stays never reaches these lookups, as his numbers fall through to
            // the online match.
            var kind = number switch
            {
                // The friendly, for which nothing is at stake.
                0 => MatchType.eFirstTraineeMatchOutdoor, 1 => MatchType.eLocalBotMatchOutdoor_PlayerBatFirst,
                // Whoever loses the first one plays another outdoors before he comes into a hall.
                2 when !career[1].HasWon => MatchType.eLocalBotMatchOutdoor_BotBatFirst,
                2 => MatchType.eLocalBotMatchIndoor,
                3 when !career[1].HasWon => MatchType.eLocalBotMatchIndoor,
                _ => MatchType.eOnlineBotMatch,
            };
            // A given ground overrules everything. Otherwise the indoor opening match is in the
            // hall, and from match 6 on about one in three of the others.
            var ground = Enum.Parse<StadiumName>(only switch { "hall" => true, "ground" => false,
                _ => kind == MatchType.eLocalBotMatchIndoor || (number > 5 && random.Next(3) == 0) } ? Indoor : Outdoor);
            // Each match has a game of its own that is disposed before the next, so the tables and
            // the DataContainer are filled anew every time. What lasts from match to match is kept
            // in the locals above.
            using var game = HeadlessHost.Start(seed + number);
            BackendTables.Tell();
            (DataContainer.Instance.toursData.currentTourIndex, DataContainer.Instance.battingBotDataHolder,
                DataContainer.Instance.skillBasedMatchMakingConfig) = (index, told.Opponents.Batting, told.Opponents.Skill);
            // Difficulty 2 leaves the computer at the player's level. At level 3 a difficulty of 4
            // gives 5, and at level 1 a difficulty of 1 is held at 1.
            var (ours, theirs) = (TeamDataHolder.OfOpponent(Rivals.Squad(told, random, Anybody(), index, level, level)),
                TeamDataHolder.OfOpponent(Rivals.Squad(told, random, Anybody(), index, Math.Max(1, level + difficulty - 2), level)));
            // Both squads come from OfOpponent, so the player's own must be told that it isn't
            // one.
            ours.mIsForOpponent = false;
            if (kind == MatchType.eOnlineBotMatch) theirs.RaiseFor(difficulty);
            // The friendly and match 1 let the player bat first, and the match after a lost first
            // one lets the computer. All others are an even toss.
            var batsFirst = kind is MatchType.eFirstTraineeMatchOutdoor or MatchType.eLocalBotMatchOutdoor_PlayerBatFirst
                || (kind != MatchType.eLocalBotMatchOutdoor_BotBatFirst && random.Next(2) == 0);
            // The chance to win is drawn here, before the first ball: with win at 60, about 60
            // matches in 100 are given 100 and the rest 0, with nothing between.
            var play = ShortMatch.Start(new ShortMatchSetup(ours, theirs, batsFirst ? PlayerState.eBattingTeam : PlayerState.eBowlingTeam, 2, difficulty,
                ground, seed + number, kind, "", target, random.Next(100) < win ? 100 : 0));
            play.Match.Fixture.GetCurrentMatchCount = number;
            if (hand == "mouse") (Game.Service<Person>().Seed, Game.Service<Person>().Skill, Game.Service<Person>().Match) = (seed + number, skill, play.Match);
            else play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (play.Match, skill, seed + number));
            // A match has two overs, so an innings is 12 balls.
            var (book, needed, left) = ("", 0, 12);
            play.Match.BallScored += () =>
            {
                book += " " + InShort(play.Match);
                var judge = play.Match.scoreboard.Judge;
                // There is no target in the first innings, so only the chase changes left and
                // needed.
                if (judge.Target is not { } target) return;
                left = 12 - judge.Batting.Balls;
                // Taken when six balls remain: a target of 20 with 12 scored needs 8. The check
                // for 0 keeps the first figure if the count stays at six for another ball. An
                // innings that is already over gives -1, which can't count as open.
                if (left == 6 && needed == 0) needed = judge.IsInningsOver ? -1 : target - judge.Batting.mTotalScore;
            };
            bool? won = null;
            play.Finished += has => won = has;
            // A match without an end stops the whole run, since a career can't go on without its
            // result; the message holds the number and seed to play it again.
            if (!game.AdvanceUntil(() => won.HasValue, 1500))
                throw new TimeoutException($"Match {number} with seed {seed} hangs in {play.Match.mCurrentGamePlayState}.");
            // At 0 or more the chase fell short or drew level, and up to 6 runs is close: 20
            // against 15 gives 5. Below 0 the chase succeeded, and it is close if at most 2 balls
            // were left.
            var ahead = play.Match.scoreboard.Judge[BattingSide.First].mTotalScore - play.Match.scoreboard.Judge[BattingSide.Second].mTotalScore;
            career.Add(new Played(number, index, difficulty, won!.Value, play.Match.scoreboard.mMyScoreHolder.mTotalScore,
                play.Match.scoreboard.mOpponentScoreHolder.mTotalScore, Math.Max(Game.First<PlayerSkillManager>()!.GetFinalAvgScoreOfLastMatch, 0),
                batsFirst, ground.ToString() == Indoor, book, needed is > 0 and <= 15, ahead >= 0 ? ahead <= 6 : left <= 2));
            // The friendly is recorded but changes neither form, skill nor trophies.
            if (number == 0) continue;
            // The newest result goes first, and the friendly is left out.
            form = History.Form(career.Where(static match => match.Number > 0).Reverse().Select(static match => match.HasWon));
            // The backend knows the average of his last balls in a tour.
            if (Game.First<PlayerSkillManager>()!.GetFinalAvgScoreOfLastMatch is >= 0 and var shown)
                skills[index] = skills.TryGetValue(index, out var known) ? float.Lerp(known, shown, 0.2f) : shown;
            // Trophies never fall below 0. They choose the next tour only for a climber; for
            // somebody who stays they change nothing in his matches.
            trophies = Math.Max(0, trophies + (won.Value ? tour.Condition.WinTrophy : -tour.Condition.LossTrophy));
        }
        return career;

        // Draws from the career's own random numbers, so another call to it would shift every
        // later draw of that career.
        string Anybody() => told.Opponents.Rivals.Names[random.Next(told.Opponents.Rivals.Names.Length)];
    }
}
