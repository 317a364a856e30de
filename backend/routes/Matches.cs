using Api;
using Google.Protobuf.WellKnownTypes;

namespace Quorvale.Backend;

/// <summary>Opponents for lone players, and what a finished match changes.</summary>
internal static class Matches
{
    /// <summary>The two grounds of a tour.</summary>
    public const int Indoor = 0, Outdoor = 1;

    /// <param name="ground">Outdoor_Jamaica, Indoor_Kolkata ...</param>
    public static bool IsIndoor(string ground) => ground.StartsWith("Indoor", StringComparison.Ordinal);

    private const string Lost = "lost coins";

    /// <summary>How far a player is in a tour; and how many tours cost nothing before the first victory there.</summary>
    private const int LostOnly = 1, HasWon = 2, ToursWithShield = 3;

    /// <summary>Result of one side. Trophies and coins follow from the tour, never from the report.</summary>
    public sealed record Result(Tours? Tour, bool Won, bool Partial, int Runs, int OpponentRuns, int WicketsTaken,
        int WicketsLost, int DotBalls, int BallsBowled)
    {
        /// <summary>Nor has the other side.</summary>
        public bool HasNoWinner { get; init; }
    }

    public static GetBotStadiumReply Stadium(Call call, GetBotStadiumRequest request)
    {
        var tour = TourOf(call, request.TourId);
        var ground = request.MatchType switch { 1 => Outdoor, 2 => Indoor, _ => History.GroundToSee(call) ?? call.Random.Next(2) };
        return new GetBotStadiumReply
        {
            StadiumId = tour.Mode[ground].StadiumImg,
            PitchType = call.Player.CloudData.TotalMatchesPlayed == 0 ? "Default" : Pitch(call.Random, tour.Mode[ground]),
        };
    }

    public static string Pitch(Random random, Mode ground)
    {
        var draw = random.Next(100 + 20);
        if ((draw -= ground.BattingPitchProb) < 0) return "Batting";
        if ((draw -= ground.FastPitchProb) < 0) return "Fast";
        return (draw - ground.SpinPitchProb) < 0 ? "Spin" : "Default";
    }

    /// <summary>An opponent of about the player's strength: a little better with every match won, and easier with every one lost.</summary>
    public static GetRandomBotReply Opponent(Call call, GetRandomBotRequest request)
    {
        BotMatches.EndOpen(call);
        var user = call.Player;
        var tour = request.TourId == "" ? TourOf(call, "") : Admit(call, request.TourId);
        var index = call.Data.Tours.IndexOf(tour);
        var range = call.Data.Opponents.Rivals.Tours[index];
        var (difficulty, target, win) = Rivals.Strength(range, call.Data.Tours.Way(index, user.CloudData.Trophy), user.CloudData.TotalMatchesPlayed,
            History.Form(call), History.SkillIn(call, tour.TourId), call.Random);
        var squad = user.PrivateData.Deck.Outdoor[user.PrivateData.Deck.OutdoorPrimary].Squad;
        int[] levels = [.. squad.Select(id => user.Legend(id)?.Level ?? 1)];
        // Nobody meets a legend whom he could not have soon.
        var highest = levels.Max() + 1;
        // The best ones train theirs more than he does.
        var level = Math.Clamp((int)Math.Round(levels.Average()) + difficulty - 2 + difficulty switch { 3 => 1, > 3 => 2, _ => 0 }, 1, highest);
        // In halls the player may field others than outdoors: his game tells whom.
        // The coach is nobody else's player: one would wonder whose side he is on.
        string[] fielded = [.. squad, call.Data.NewPlayer.Coach, .. call.Data.Legends.Characters.Characters.Where(legend =>
            request.TeamData?.CharacterDataList.Any(each => each.CharacterId == legend.CharacterId) == true).Select(static legend => legend.Id)];
        var (name, team) = Rivals.Next(call, index, level, Math.Max(1, user.CloudData.AcademyLevel + call.Random.Next(-1, 2)), fielded, highest);
        var reply = new GetRandomBotReply
        {
            Difficulty = difficulty,
            Target = target,
            BotWinProbability = win,
            StadiumId = request.StadiumId,
            BotData = new BotData
            {
                UserId = "bot_" + call.NewId(), Username = name, PImage = Rivals.Badge(call.Data, name), Difficulty = difficulty,
                Trophy = Math.Max(1, user.CloudData.Trophy + call.Random.Next(-12, 20)), AvgBattingLevel = level, AvgBowlingLevel = level,
                TeamBotData = team,
            },
        };
        Rivals.BringBoosters(reply.BotData.TeamBotData, call.Data, call.Random, difficulty, user.CloudData.TotalMatchesPlayed);
        Bots.Tune(call, reply, tour.TourId);
        BotMatches.Offer(call, new BotMatch(reply.BotData.UserId, reply.BotData.Username, tour.TourId,
            call.Data.Tours.IsGround(request.StadiumId) ? request.StadiumId : "", call.Now,
            Badge: reply.BotData.PImage, Trophies: reply.BotData.Trophy));
        return reply;
    }

    public static BotMatchSquadHistoryReply Begun(Call call, BotMatchSquadHistoryRequest request) => new()
    {
        Success = request.IsCalledOff ? BotMatches.CallOff(call, request.OpponentId) : BotMatches.Begin(call, request.OpponentId, request.HasBegun),
    };

    /// <summary>
    /// The result of a match against the computer, which counts for the match that the backend has arranged.
    /// The same report again gets the same answer.
    /// </summary>
    public static BotMatchEndReply BotMatchEnd(Call call, BotMatchEndRequest request)
    {
        if (request.ProcessId is not { Length: > 0 and <= 40 }) throw new Refusal(400, "THE RESULT IS INCOMPLETE");
        return call.Once("result", request.ProcessId, () =>
        {
            var match = BotMatches.Take(call, request);
            // A draw costs nobody his fee, as between players.
            var isDraw = request is { IsDraw: true, IsUserWin: false, IsPartialMatch: false } && request.UserRuns == request.OpponentRuns;
            var tour = isDraw ? null : TourOf(call, match.Tour);
            var result = new Result(tour, request.IsUserWin, request.IsPartialMatch, request.UserRuns, request.OpponentRuns,
                request.UserTotalWickets, request.OpponentTotalWickets, request.TotalDotBalls, request.TotalBallsBowled) { HasNoWinner = isDraw };
            Check(result, Judge.UsualOvers);
            var (coins, trophies) = (call.Player.Currencies.Coins, call.Player.CloudData.Trophy);
            var (kit, slot) = Settle(call, call.Player, result);
            History.Add(call, call.Player, result, request.UserOvers, request.UserBatGear, request.UserBallGear,
                request.Stadium, coins, trophies, new HistoryData
            {
                Name = match.Name, UserId = match.Opponent, Overs = request.OpponentOvers, Runs = request.OpponentRuns, Wickets = request.UserTotalWickets,
                TotalTrophies = request.OpponentTrophy, AcademyLevel = request.OpponentAcademy, PlayedChars = { request.OpponentPlayedChars },
                BatGearId = request.OpponentBatGear, BallGearId = request.OpponentBallGear, TeamBadge = match.Badge,
            });
            var user = call.Player;
            return new BotMatchEndReply
            {
                Coins = user.Currencies.Coins, Trophy = user.CloudData.Trophy, MaxTrophy = user.CloudData.MaxTrophy, Chest = kit, Index = slot,
            };
        });
    }

    /// <summary>
    /// What a game tells of its last match once more, apart from its result. It must be possible, and agree with what is known; then the log learns
    /// from it what it lacks. Nobody wins or loses anything by it.
    /// </summary>
    public static Empty TellEnd(Call call, MatchEndTest report)
    {
        Check(new Result(null, report.IsUserWin, report.IsPartialMatch, report.UserRuns, report.OpponentRuns, report.UserTotalWickets,
            report.OpponentTotalWickets, report.TotalDotBalls, report.TotalBallsBowled), Judge.MostOvers);
        if (!report.IsMatchInvalid && !report.Equals(new MatchEndTest())) History.Complete(call, report);
        return new Empty();
    }

    /// <summary>No ball brings more, whatever helps the batter.</summary>
    private const int MostRunsOfBall = 25;

    /// <summary>A report must at least be possible.</summary>
    /// <param name="overs">Of each innings, at most.</param>
    public static void Check(Result result, int overs)
    {
        // Wrong balls count too, as long as there are not too many of them.
        var most = (overs * Judge.BallsOfOver + Judge.MaxNoBallCounterToLoose) * MostRunsOfBall;
        var possible = result.Runs >= 0 && result.Runs <= most && result.OpponentRuns >= 0 && result.OpponentRuns <= most
            && result.WicketsTaken is >= 0 and <= Judge.WicketsOfInnings && result.WicketsLost is >= 0 and <= Judge.WicketsOfInnings
            && result.BallsBowled >= 0 && result.BallsBowled <= overs * Judge.BallsOfOver && result.DotBalls >= 0 && result.DotBalls <= result.BallsBowled
            && (result.Partial || (result.Won ? result.Runs >= result.OpponentRuns : result.Runs <= result.OpponentRuns));
        if (!possible) throw new Refusal(400, "THIS RESULT IS NOT POSSIBLE");
    }

    /// <summary>Coins, trophies, records and, for the winner, a kit in the first free slot. Without one, the kit that comes sooner.</summary>
    public static (UserChests? Kit, int Slot) Settle(Call call, User user, Result result)
    {
        Leaderboards.Settle(call);
        Count(user, result);
        if (!result.HasNoWinner) Mail.CheerUp(call, user, result.Won);
        Leagues.AddScore(call, user, result);
        if (result.Tour == null) return (null, 0);
        var coins = user.Currencies.Coins;
        Prize(call, user, result.Tour, result.Won);
        if (user.Tour(result.Tour.TourId) is { MatchState: LostOnly } played)
        {
            var lost = LostIn(call, user.Id, result.Tour) + coins - user.Currencies.Coins;
            if (lost > 0) call.Store.Put(user.Id, Lost, result.Tour.TourId, BitConverter.GetBytes(lost));
            // Whoever had nothing to lose is promised nothing.
            else played.MatchState = 0;
        }
        var sooner = result.Partial && !result.Won ? (null, 0) : Kits.Hurry(call, user);
        var slots = user.PrivateData.Chests;
        for (var slot = 0; result.Won && slot < slots.Count; slot++)
        {
            if (slots[slot].ChestId != "") continue;
            var kit = call.Data.Tours.Draw(call.Random, call.Data.Tours.IndexOf(result.Tour));
            slots[slot] = new UserChests { ChestId = kit.Id, Duration = Kits.TimeOf(call, user, kit) };
            return (slots[slot].Clone(), slot);
        }
        return sooner;
    }

    /// <summary>Until a player has won in one of the first tours, what he has lost there comes back: exactly as much, and once.</summary>
    public static UpdateTourCoinClaimReply Refund(Call call, UpdateTourCoinClaimRequest request)
    {
        var tour = TourOf(call, request.TourId);
        var (played, lost) = (call.Player.Tour(tour.TourId), LostIn(call, call.PlayerId, tour));
        if (played.MatchState != LostOnly || lost <= 0) throw new Refusal(409, "THERE IS NOTHING TO GIVE BACK");
        played.MatchState = 0;
        call.Store.Drop(call.PlayerId, Lost, tour.TourId);
        History.ForgetLosses(call, tour.TourId);
        var reward = new Rewards(call, call.Player).Coins(lost).Given;
        return new UpdateTourCoinClaimReply { Coins = call.Player.Currencies.Coins, Reward = reward };
    }

    /// <summary>Who may play in a tour: it is open to him, and he can pay its fee.</summary>
    public static Tours Admit(Call call, string id)
    {
        var tour = TourOf(call, id);
        return call.Player.Currencies.Coins >= TourFee(tour) ? tour : throw new Refusal(402, "NOT ENOUGH COINS");
    }

    public static Tours TourOf(Call call, string id)
    {
        var tour = id == "" ? call.Data.Tours.All[0] : call.Data.Tours.Find(id) ?? throw Refusal.Unknown("tour");
        if (Tables.TourBook.UnlockedAt(tour) > call.Player.CloudData.MaxTrophy) throw new Refusal(403, "THIS TOUR IS STILL LOCKED");
        return tour;
    }

    /// <summary>Coins that a player has lost in a tour in which he has not won yet, and not got back.</summary>
    private static int LostIn(Call call, string player, Tours tour) =>
        call.Store.Bytes(player, Lost, tour.TourId) is { } coins ? BitConverter.ToInt32(coins) : 0;

    private static int TourFee(Tours tour) => Tables.TourBook.Fee(tour);

    /// <summary>The winner gains the loser's fee, who always keeps enough for a match in the first tour. Trophies stop at the tour's cap.</summary>
    private static void Prize(Call call, User user, Tours tour, bool won)
    {
        if (won) new Rewards(call, user).Coins(TourFee(tour));
        else user.LoseCoins(TourFee(tour), kept: TourFee(call.Data.Tours.All[0]));
        var played = user.Tour(tour.TourId);
        var before = played.Trophy;
        // A tour that is complete stays so, and its rewards wait: there are no trophies to win any more, and none to lose.
        if (before < tour.Condition.MaxTrophy)
        {
            played.Trophy = Math.Clamp(before + (won ? tour.Condition.WinTrophy : -tour.Condition.LossTrophy), 0, tour.Condition.MaxTrophy);
            user.AddTrophies(won ? played.Trophy - before : -tour.Condition.LossTrophy);
        }
        if (won) (played.TotalWin, played.MatchState) = (played.TotalWin + 1, HasWon);
        else
        {
            played.TotalLoss++;
            if (played.MatchState != HasWon && call.Data.Tours.IndexOf(tour) < ToursWithShield) played.MatchState = LostOnly;
        }
    }

    /// <summary>Runs and wickets stay in a career, however the match ended.</summary>
    private static void Count(User user, Result result)
    {
        var data = user.CloudData;
        data.TotalMatchesPlayed++;
        data.WinStreak = result.Won ? data.WinStreak + 1 : 0;
        if (result.Won) (data.GamesWon, data.TotalWin) = (data.GamesWon + 1, data.TotalWin + 1);
        data.TotalRun += result.Runs;
        data.TotalBalls += result.BallsBowled;
        data.TotalWicketsTaken += result.WicketsTaken;
        if (result.Runs > data.BattingHighestScore || result.Runs == data.BattingHighestScore && result.WicketsLost < data.BattingLowestWicket)
            (data.BattingHighestScore, data.BattingLowestWicket) = (result.Runs, result.WicketsLost);
        if (result.WicketsTaken > data.BowlingHighestWicket
            || result.WicketsTaken == data.BowlingHighestWicket && result.OpponentRuns < data.BowlingLowestScore)
            (data.BowlingHighestWicket, data.BowlingLowestScore) = (result.WicketsTaken, result.OpponentRuns);
    }
}

internal sealed partial class RouteBook
{
    private void AddMatches()
    {
        On(Routes.GetStadiumForBot, Matches.Stadium);
        On(Routes.GetRandomBot, Matches.Opponent);
        On(Routes.UpdateBotLogData, Matches.Begun);
        On(Routes.GetBotRewards, Matches.BotMatchEnd);
        On(Routes.CallMatchEnd, Matches.TellEnd);
        On(Routes.UpdateTourCoinClaimStatus, Matches.Refund);
        On(Routes.GetMatchHistory, History.List);
        On(Routes.GetSkillScore, History.Skill);
        On(Routes.UpdateSkillScore, History.SetSkill);
        On(Routes.GetCharacterStats, History.Stats);
        On(Routes.UpdateCharacterStats, History.AddStats);
    }
}
