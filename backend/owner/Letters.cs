/*
 * Builds the owner's letters and sends them out. Write checks a request and makes the letter from
 * it; Send puts it into the mail of each named player, while SendToMany without names stores a
 * single copy that Open lists for all. Know notes the game version and system of a player, and
 * IsFor compares them with the wishes that Write has put into the letter's custom data.
 */
using System.Text;
using Api;
using Google.Protobuf.WellKnownTypes;

namespace Quorvale.Backend;

/// <summary>Letters that the owner writes: to some, or to everybody who plays here as long as the letter lies open.</summary>
internal static class Letters
{
    /// <summary>How their ids begin.</summary>
    public const string Mark = "owner_";

    private const string ToAll = "letters to all", Devices = "device of player", Platform = "platform", Version = "game_v",
        System = "DeviceOS", GameVersion = "GameVersion";
    private const int MostNamed = 1000, LongestTitle = 60, LongestText = 1000, MostRewards = 5, MostOfOne = 100_000;
    private const long UsualLife = 30 * 86400L, LongestLife = 366 * 86400L;

    /// <summary>
    /// Ended letters are cleared only when the next one to everybody is written, and later ones are
    /// listed before their start, so readers have to look at the times themselves.
    /// </summary>
    public static IEnumerable<InboxMessageData> Open(Call call) => OwnersBook.All<InboxMessageData>(call, ToAll);

    public static Empty Send(Call call, InboxSendMessageRequest request)
    {
        if (request.Ids.Count is 0 or > MostNamed) throw new Refusal(400, $"NAME 1 TO {MostNamed} PLAYERS");
        var letter = Write(call, request);
        // All names are looked up before the first letter goes out, so a refusal over one of them
        // comes before any mail is sent. The limit counts different names: A, A, B, C with a limit
        // of 2 reaches A and B.
        var players = request.Ids.Distinct().Take(request.SendLimit ?? MostNamed).Select(who => OwnersBook.Player(call, who).Id).ToArray();
        // The letter goes to each player whatever he plays on. Only the notice depends on his
        // device, and on Mail.Send returning true.
        foreach (var player in players)
            if (Mail.Send(call, player, letter) && request.Push && IsFor(call, player, letter)) Notices.Post(call, player, letter.Title);
        return new Empty();
    }

    /// <summary>To everybody where nobody is named.</summary>
    public static Empty SendToMany(Call call, InboxSendMessageRequest request)
    {
        if (request.Ids.Count > 0) return Send(call, request);
        if (request.SendLimit != null) throw new Refusal(400, "A LETTER TO EVERYBODY KNOWS NO LIMIT");
        // Notices.Call goes to everyone present without asking IsFor, so it cannot keep to one
        // platform or version.
        if (request.Push && (request.Platform != "" || request.GameV != "")) throw new Refusal(400, "A NOTICE REACHES ALL DEVICES: THIS LETTER COMES WITHOUT");
        var letter = Write(call, request);
        foreach (var old in Open(call).Where(old => old.EffectiveEndTime <= call.Now)) OwnersBook.Drop(call, ToAll, old.MsgId);
        OwnersBook.Put(call, ToAll, letter.MsgId, letter);
        if (request.Push) Notices.Call(call, letter.Title);
        return new Empty();
    }

    /// <summary>On what a player plays: as his game says when it logs in.</summary>
    public static void Know(Call call, string player, IReadOnlyDictionary<string, string> told)
    {
        // The version comes first and the system after the line break; IsFor relies on this order.
        // What the game does not tell is kept as empty text.
        var device = Encoding.UTF8.GetBytes($"{told.GetValueOrDefault(GameVersion)}\n{told.GetValueOrDefault(System)}");
        // Writes only when something differs or nothing is stored yet, which spares a write at
        // most logins.
        if (call.Store.Bytes(player, Devices, "")?.AsSpan().SequenceEqual(device) != true) call.Store.Put(player, Devices, "", device);
    }

    /// <summary>Some letters are for one system alone, "linux", or for one version of the game.</summary>
    public static bool IsFor(Call call, string player, InboxMessageData letter)
    {
        var (system, version) = (letter.CustomData.GetValueOrDefault(Platform, ""), letter.CustomData.GetValueOrDefault(Version, ""));
        if (system == "" && version == "") return true;
        // With nothing stored the split gives one empty part, which serves as both version and
        // system, so a letter with a wish for either does not fit. The version must match exactly;
        // for the system a part is enough, so "linux" fits "Linux 6".
        var device = Encoding.UTF8.GetString(call.Store.Bytes(player, Devices, "") ?? []).Split('\n', 2);
        return (version == "" || version == device[0]) && (system == "" || device[^1].Contains(system, StringComparison.OrdinalIgnoreCase));
    }

    private static InboxMessageData Write(Call call, InboxSendMessageRequest request)
    {
        if (request.MessageType is < InboxMessageCategory.Info or > InboxMessageCategory.Gift) throw new Refusal(400, "A LETTER TELLS SOMETHING (0), BRINGS A REWARD (1) OR A GIFT (2)");
        if (request.Title.Length is 0 or > LongestTitle) throw new Refusal(400, $"A TITLE HAS 1 TO {LongestTitle} LETTERS");
        // Keys count as well as values, over body and custom data together. What is added further
        // down is not counted.
        if (request.Body.Concat(request.CustomData).Sum(static part => part.Key.Length + part.Value.Length) > LongestText)
            throw new Refusal(400, $"A LETTER HAS AT MOST {LongestText} LETTERS");
        if (request.Rewards.Count > MostRewards
            || request.Rewards.Any(reward => reward.Unit is < 1 or > MostOfOne || call.Data.KnowsReward(reward.Type, reward.Id) != true))
            throw Refusal.Unknown("reward");
        var start = request.EffectiveStartTime == 0 ? call.Now : request.EffectiveStartTime;
        // A given end wins over a given life, and with neither the letter lies open for 30 days
        // from its start. A life of 3600 ends it one hour after the start.
        var end = request.EffectiveEndTime != 0 ? request.EffectiveEndTime : start + (request.ExpireAfterSeconds != 0 ? request.ExpireAfterSeconds : UsualLife);
        if (end <= call.Now || end <= start || end - start > LongestLife) throw new Refusal(400, "A LETTER LIES OPEN UP TO A YEAR, FROM NOW OR LATER");
        var letter = new InboxMessageData
        {
            // One that comes again under the same reference is the same letter.
            MsgId = $"{Mark}{(request.ReferenceId == "" ? call.NewId() : request.ReferenceId)}", MessageType = request.MessageType, State = 0,
            Title = request.Title,
            Body = { request.Body }, CustomData = { request.CustomData }, EffectiveStartTime = start, EffectiveEndTime = end, Reward = { request.Rewards },
        };
        // Set after the request's own custom data has been copied, so these wishes win over
        // entries of the same name.
        foreach (var (name, wanted) in new[] { (Platform, request.Platform), (Version, request.GameV) })
            if (wanted != "") letter.CustomData[name] = wanted;
        if (request.Priority != 0) letter.CustomData[Inbox.Priority] = $"{request.Priority}";
        // TryAdd leaves a button text or picture that the owner has given himself.
        if (request.Rewards.Count > 0) letter.Body.TryAdd("action_txt", "CLAIM");
        letter.Body.TryAdd("img", request.Rewards.Count > 0 ? "thing_gem" : "thing_trophy");
        return letter;
    }
}
