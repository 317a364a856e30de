/*
 * Lets the owner override what computer opponents are and do. Teams, shared scores, personal
 * scores and batting lie in OwnersBook under four kinds; the Set methods check and store them, and
 * Delete sweeps the first three. Tune lays those three over an opponent that has already been
 * drawn, while BattingOf lays the stored batting over the usual one. Names go another way: they
 * are read from a text file and handed to the opponents directly.
 */
using Api;
using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;
using Quorvale.Backend.Tables;

namespace Quorvale.Backend;

/// <summary>How the owner tunes computer opponents: whole teams, and runs that they go for, by ground and trophies or for one player.</summary>
internal static class Bots
{
    public const int BattingSet = 38;

    private const string Teams = "bot teams", Scores = "bot scores", Personal = "bot scores of players", Batting = "bot batting";
    private const int MostScore = 150, Hardest = 5;

    /// <summary>The team and the runs that the owner has set down for such a match take the place of those that were drawn.</summary>
    public static void Tune(Call call, GetRandomBotReply reply, string tour)
    {
        // The reply is changed in place, and later steps win: with a team target of 80, a shared
        // score of 95 and a personal one of 60, the target ends at 60. The trophies are those of
        // the calling player.
        var (bot, trophies) = (reply.BotData, call.Player.CloudData.Trophy);
        var teams = OwnersBook.All<SetDynamicBowlingBotRequest>(call, Teams).Where(team => Fits(team.Stadium, team.TrophyLower, team.TrophyUpper)).ToArray();
        if (teams.Length > 0)
        {
            // One of the fitting teams is drawn by chance. Its line-up is taken whole; the other
            // values only where they are filled, so an empty text or a 0 leaves what was drawn.
            var team = teams[call.Random.Next(teams.Length)].BotData;
            bot.TeamBotData = team.TeamBotData;
            if (team.Username != "") bot.Username = team.Username;
            if (team.PImage != "") bot.PImage = team.PImage;
            if (team.Trophy > 0) bot.Trophy = team.Trophy;
            if (team.Difficulty > 0) reply.Difficulty = bot.Difficulty = team.Difficulty;
            if (team.Target > 0) reply.Target = team.Target;
        }
        // The first fitting score in the order of the book is taken; a narrower range has no
        // precedence over a wider one.
        if (OwnersBook.All<SetDynamicScoreRequest>(call, Scores).Find(score => Fits(score.Stadium, score.TrophyLower, score.TrophyUpper)) is { } shared)
            reply.Target = shared.Score;
        // Personal scores have no trophy range, hence the 0 and 0. An empty tour fits every tour.
        if (OwnersBook.All<SetPersonalisedScoreRequest>(call, Personal)
            .Find(score => score.Userid == call.PlayerId && Fits(score.Stadium, 0, 0) && (score.TourId == "" || score.TourId == tour)) is { } own)
            (reply.Target, reply.IsPersonalisedBot) = (own.Score, true);

        // Both ends belong to the range, and an upper end of 0 leaves it open: 200 to 400 fits 400
        // but not 401, while 200 to 0 fits both. An empty stadium fits every ground.
        bool Fits(string stadium, int lower, int upper) =>
            (stadium == "" || stadium == reply.StadiumId) && trophies >= lower && (upper == 0 || trophies <= upper);
    }

    public static BotDataReply SetTeam(Call call, SetDynamicBowlingBotRequest request)
    {
        CheckPlace(call, request.Stadium, request.TrophyLower, request.TrophyUpper);
        var bot = request.BotData ?? throw Refusal.Unknown("team");
        if (bot.Difficulty is < 0 or > Hardest || bot.Target is < 0 or > MostScore || bot.Trophy < 0)
            throw new Refusal(400, $"difficulty GOES TO {Hardest}, target TO {MostScore}");
        if (bot.Username != "" && Names.Clean(bot.Username) == null) throw new Refusal(400, "A NAME HAS 3 TO 20 LETTERS OR DIGITS");
        if (bot.PImage != "" && call.Data.Catalogue.PlainBadges.All(badge => badge.Id != bot.PImage)) throw Refusal.Unknown("badge");
        // The completed line-up is what gets stored, since Tune later hands it on as it is.
        bot.TeamBotData = Rivals.Complete(call.Data, bot.TeamBotData);
        // The key is made of ground and range, so a second team for exactly the same place
        // replaces the first. Ranges that merely overlap stand side by side, and Tune draws among
        // them.
        OwnersBook.Put(call, Teams, Place(request.Stadium, request.TrophyLower, request.TrophyUpper), request);
        return new BotDataReply { Success = true };
    }

    /// <summary>
    /// Finds teams whose range touches the one asked for: 300 to 500 finds 100 to 300 and 400 to
    /// open, but not 501 to 600. A named ground finds only teams stored under that name, not those
    /// stored for every ground.
    /// </summary>
    public static GetDynamicBowlingBotReply TeamsOf(Call call, GetDynamicBowlingBotRequest request) => new()
    {
        BotData =
        {
            OwnersBook.All<SetDynamicBowlingBotRequest>(call, Teams).Where(team => (request.Stadium == "" || team.Stadium == request.Stadium)
                && (request.TrophyUpper == 0 || team.TrophyLower <= request.TrophyUpper) && (team.TrophyUpper == 0 || team.TrophyUpper >= request.TrophyLower))
                .Select(static team => team.BotData),
        },
    };

    public static BotDataReply SetScore(Call call, SetDynamicScoreRequest request)
    {
        CheckPlace(call, request.Stadium, request.TrophyLower, request.TrophyUpper);
        CheckScore(request.Score);
        OwnersBook.Put(call, Scores, Place(request.Stadium, request.TrophyLower, request.TrophyUpper), request);
        return new BotDataReply { Success = true };
    }

    public static BotDataReply SetPersonalScore(Call call, SetPersonalisedScoreRequest request)
    {
        CheckPlace(call, request.Stadium, 0, 0);
        CheckScore(request.Score);
        if (request.TourId != "" && call.Data.Tours.Find(request.TourId) == null) throw Refusal.Unknown("tour");
        // The player's real id replaces what the owner typed before the record is stored, because
        // Tune compares it with the id of the caller. Ground and tour are part of the key, so one
        // player can have several scores.
        request.Userid = OwnersBook.Player(call, request.Userid).Id;
        OwnersBook.Put(call, Personal, $"{request.Userid} {request.Stadium} {request.TourId}", request);
        return new BotDataReply { Success = true };
    }

    /// <summary>Takes back whatever fits all that is named.</summary>
    public static BotDataReply Delete(Call call, Asked asked)
    {
        // These are the field names of the stored messages, as Fits looks them up by name. With
        // none of them filled every record would fit and all would be deleted, so that is refused.
        string[] keys = ["stadium", "trophy_lower", "trophy_upper", "score", "userid", "tour_id"];
        if (keys.All(key => asked[key] == "")) throw new Refusal(400, "SAY WHICH ONES");
        var player = asked["userid"] == "" ? "" : OwnersBook.Player(call, asked["userid"]).Id;
        var removed = Sweep<SetDynamicBowlingBotRequest>(Teams) + Sweep<SetDynamicScoreRequest>(Scores) + Sweep<SetPersonalisedScoreRequest>(Personal);
        return new BotDataReply { Success = removed > 0 };

        int Sweep<T>(string kind) where T : class, IMessage<T>, new()
        {
            // The fitting ids are gathered in full before the first one is dropped, so the search
            // does not run over a store that is changing.
            var gone = call.Store.Ids("", kind).Where(id => Fits(OwnersBook.Get<T>(call, kind, id)!)).ToArray();
            foreach (var id in gone) OwnersBook.Drop(call, kind, id);
            return gone.Length;
        }

        // Values are compared as text, so "0" for trophy_lower finds records whose lower end is 0,
        // while an empty value asks nothing. A record whose type lacks a named field does not fit.
        bool Fits(IMessage record) => keys.All(key => asked[key] == ""
            || record.Descriptor.FindFieldByName(key) is { } field && $"{field.Accessor.GetValue(record)}" == (key == "userid" ? player : asked[key]));
    }

    /// <summary>Names for computer teams, one on each line of a file beside the players. Without the file they are the usual ones.</summary>
    public static Empty TakeNames(Call call, Asked asked)
    {
        const int least = 20;
        if (call.Server.Settings.DataFolder is not { } folder) throw new Refusal(409, "THIS BACKEND HAS NO FOLDER");
        if (ReadNames(folder) is not { } names) throw new Refusal(404, "PUT THE NAMES INTO names.txt, BESIDE players.db");
        // Every name is checked before any is handed on, so one bad line leaves the present names
        // in use.
        if (names.FirstOrDefault(static name => Names.Clean(name) == null) is { } bad)
            throw new Refusal(400, $"'{bad}' IS NO NAME OF 3 TO 20 LETTERS OR DIGITS");
        if (names.Length < least) throw new Refusal(400, $"AT LEAST {least} NAMES ARE NEEDED");
        call.Afterwards(() => call.Data.Opponents.Call(names));
        return new Empty();
    }

    /// <summary>
    /// Null means that there is no file; an empty array means a file without names. Lines are
    /// trimmed before doubles are removed, so "Ann" and "Ann " count once towards the least number.
    /// </summary>
    public static string[]? ReadNames(string folder) => Path.Combine(folder, "names.txt") is var file && File.Exists(file)
        ? [.. File.ReadLines(file).Select(static line => line.Trim()).Where(static line => line != "").Distinct()] : null;

    /// <summary>How the computer bats, tour by tour.</summary>
    public static BotConfigTourWiseReply BattingOf(Call call)
    {
        // Without changes the shared table itself goes out, so callers must not write to it. With
        // changes a clone is filled, or the owner's tours would end up in the usual ones.
        if (OwnersBook.Get<UpsertBotConfigTourWiseRequest>(call, Batting) is not { } changed) return call.Data.Opponents.Batting;
        var all = call.Data.Opponents.Batting.Clone();
        foreach (var tour in changed.BotConfigTourWise) all.BotConfigTourWise[tour.TourIndex] = tour;
        if (changed.BotConfigQuickMatch != null) all.BotConfigQuickMatch = changed.BotConfigQuickMatch;
        return all;
    }

    /// <summary>A tour that comes takes the place of the one with its index; all others stay.</summary>
    public static UpsertBotConfigTourWiseReply SetBatting(Call call, UpsertBotConfigTourWiseRequest request)
    {
        if (request.BotConfigTourWise.Count == 0 && request.BotConfigQuickMatch == null) throw new Refusal(400, "THERE IS NOTHING TO CHANGE");
        // Starts from what is stored, so tours set earlier survive a request that names only one.
        // It is written back once, after everything in the request has passed.
        var all = OwnersBook.Get<UpsertBotConfigTourWiseRequest>(call, Batting) ?? new UpsertBotConfigTourWiseRequest();
        foreach (var tour in request.BotConfigTourWise)
        {
            if (tour.TourIndex < 0 || tour.TourIndex >= call.Data.Tours.All.Count) throw Refusal.Unknown("tour");
            CheckWhole(tour, $"tour {tour.TourIndex}");
            // Keeps one entry for each index. If a request names the same tour twice, the later
            // one stays.
            if (all.BotConfigTourWise.FirstOrDefault(old => old.TourIndex == tour.TourIndex) is { } old) all.BotConfigTourWise.Remove(old);
            all.BotConfigTourWise.Add(tour);
        }
        if (request.BotConfigQuickMatch is { } quick)
        {
            CheckWhole(quick, "bot_config_quick_match");
            all.BotConfigQuickMatch = quick;
        }
        OwnersBook.Put(call, Batting, "", all);
        OwnersBook.Renew(call, BattingSet);
        return new UpsertBotConfigTourWiseReply { Success = true };
    }

    /// <summary>Games rely on every table being there.</summary>
    private static void CheckWhole(IMessage message, string where)
    {
        // Goes down through all nested messages. One that is not set reads as null and is refused,
        // with the path to it in the text, built up step by step from the starting name. Plain
        // numbers and texts are not looked at.
        foreach (var field in message.Descriptor.Fields.InDeclarationOrder()
            .Where(static field => field.FieldType == Google.Protobuf.Reflection.FieldType.Message))
            CheckWhole(field.Accessor.GetValue(message) as IMessage ?? throw new Refusal(400, $"{where}: {field.Name} IS MISSING"), $"{where}.{field.Name}");
    }

    private static void CheckPlace(Call call, string stadium, int lower, int upper)
    {
        if (stadium != "" && !call.Data.Tours.IsGround(stadium)) throw Refusal.Unknown("stadium");
        // An upper end of 0 means no end: 500 to 0 and 500 to 500 are allowed, 500 to 400 is not.
        if (lower < 0 || upper < 0 || upper != 0 && upper < lower) throw new Refusal(400, "TROPHIES GO FROM trophy_lower UP TO trophy_upper");
    }

    private static void CheckScore(int score)
    {
        if (score is < 1 or > MostScore) throw new Refusal(400, $"A SCORE LIES BETWEEN 1 AND {MostScore}");
    }

    private static string Place(string stadium, int lower, int upper) => $"{stadium} {lower} {upper}";
}
