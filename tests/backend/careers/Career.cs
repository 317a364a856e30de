using System.Text;
using System.Text.Json;
using Api;
using Google.Protobuf;
using Quorvale.Backend;
using Quorvale.Backend.Tables;

namespace Quorvale.Tests;

/// <summary>What somebody is like who plays for months.</summary>
/// <param name="Skill">0.5 is a fair player.</param>
/// <param name="Matches">A day on which he plays at all.</param>
/// <param name="DaysOff">Share of days on which he does not come.</param>
/// <param name="Forgets">Share of rewards that he leaves where they are.</param>
internal sealed record Habits(string Name, double Skill, int Matches, double DaysOff, double Forgets)
{
    public static readonly Habits[] All =
    [
        new("newcomer", 0.4, 4, 0.3, 0.2), new("evening player", 0.5, 7, 0.2, 0.1), new("fan", 0.58, 14, 0.05, 0.05),
        new("weekender", 0.5, 12, 0.7, 0.3), new("master", 0.68, 20, 0.03, 0.02),
    ];
}

/// <summary>
/// The life of one player, asked of the backend as a game asks it: he comes and goes, plays, claims, forgets, trains and climbs.
/// Between two steps time passes, also over the end of a day, a week or an event.
/// </summary>
internal sealed partial class Career(Server server, Func<DateTimeOffset> clock, int number, Book book)
{
    private const int RoadTrack = 2, MissionClaim = 1, MilestoneClaim = 2, CardsOfTheDay = 1, ForEvents = 60;

    private readonly Random chance = new(number * 7919 + 17);
    private string token = "";
    private long loggedIn;
    private int results;

    public Habits Habits { get; } = Habits.All[number % Habits.All.Length];
    public int Number => number;
    public User Me { get; private set; } = new();
    public int Victories { get; private set; }
    public int Matches { get; private set; }
    public (int Tier, int Division) League { get; private set; }

    private long Now => clock().ToUnixTimeSeconds();
    private bool Remembers => chance.NextDouble() >= Habits.Forgets;

    /// <summary>Each step tells how long it is until the next one.</summary>
    public IEnumerable<TimeSpan> Live()
    {
        yield return TimeSpan.FromMinutes(chance.Next(60 * 20));
        while (true)
        {
            if (chance.NextDouble() >= Habits.DaysOff || Matches == 0)
            {
                foreach (var wait in Visit()) yield return wait;
            }
            // Some come at night and stay over midnight.
            yield return TimeSpan.FromMinutes(60 * 18 + chance.Next(60 * 12));
        }
    }

    /// <summary>Comes once more, plays nothing, and takes whatever is there.</summary>
    public void ComeForTheLast()
    {
        Login();
        TakeWhatWaits(all: true);
        ReadLetters(all: true);
    }

    private IEnumerable<TimeSpan> Visit()
    {
        Login();
        LookAtTheClocks();
        TakeWhatWaits(all: false);
        ReadLetters(all: false);
        if (chance.Next(3) == 0) foreach (var wait in PlayEvent()) yield return wait;
        for (var match = Math.Max(1, Habits.Matches + chance.Next(-3, 4)); match > 0; match--)
        {
            if (TourToPlay() is not { } tour) break;
            var rival = Ask(Routes.GetRandomBot, new GetRandomBotRequest { TourId = tour.TourId });
            Ask(Routes.UpdateBotLogData, new BotMatchSquadHistoryRequest { OpponentId = rival.BotData.UserId, HasBegun = true });
            yield return TimeSpan.FromSeconds(150 + chance.Next(90));
            Login();
            Finish(tour, rival);
            TakeMissions(all: false);
            Climb();
            Train();
        }
        BuyCards();
        BuyClothes();
        LookAtTheClocks();
    }

    /// <summary>What he does not need for the next event he spends on the cards of the day.</summary>
    private void BuyCards()
    {
        var deals = Ask(Routes.ListMarketSlotRecords).DailyDeals;
        foreach (var deal in deals.Epic.Concat(deals.Rare).Concat(deals.Common))
        {
            if (deal.RemainingPurchaseUnit < 1 || Me.Currencies.Gems < deal.Cost + ForEvents) continue;
            Ask(Routes.PurchaseMarketItems, new MarketPurchaseItemRequest { PurchaseType = CardsOfTheDay, CharId = deal.CharId });
            book.Spent(this, "cards", 0, deal.Cost);
            Look();
        }
    }

    /// <summary>Who has more coins than training and fees can take treats himself, and his legends, to something new.</summary>
    private void BuyClothes()
    {
        var saved = 10 * TourBook.Fee(server.Data.Tours.Highest(Me.CloudData.MaxTrophy));
        foreach (var piece in server.Data.Catalogue.Items.Values.Where(static item => item is { ItemSource: "Coins", ItemUnits: > 0 })
            .OrderBy(static item => item.ItemUnits))
        {
            if (Me.Currencies.Coins - piece.ItemUnits < saved) return;
            if (piece.Tag == "Costume" && Me.Inventory.Characters.All(legend => legend.Id != piece.LinkedItem[0])) continue;
            try { Ask(Routes.PurchaseItems, new PurchaseItemRequest { ItemId = piece.Id }); }
            catch (RefusedRequest refusal) when (refusal.Status == 409) { continue; }
            book.Spent(this, "wardrobe", (int)piece.ItemUnits);
            Look();
        }
    }

    private void Finish(Tours tour, GetRandomBotReply rival)
    {
        // The tables say how often the computer beats a fair player.
        var won = chance.NextDouble() < (Matches < 2 ? 0.85 : 1 - rival.BotWinProbability / 100.0 + (Habits.Skill - 0.5) * 0.7);
        var (ours, theirs) = (chance.Next(14, 40), chance.Next(14, 40));
        var result = new BotMatchEndRequest
        {
            IsUserWin = won, UserRuns = won ? Math.Max(ours, theirs) + 1 : Math.Min(ours, theirs),
            OpponentRuns = won ? Math.Min(ours, theirs) : Math.Max(ours, theirs) + 1, TotalBallsBowled = 12, TotalDotBalls = 4,
            TourId = tour.TourId, OpponentUserId = rival.BotData.UserId, ProcessId = $"career {number} {++results}", Stadium = tour.Mode[1].StadiumImg,
        };
        var coins = Me.Currencies.Coins;
        Ask(Routes.GetBotRewards, result);
        // The answer was lost, and the game tells it again.
        if (chance.Next(10) == 0) Ask(Routes.GetBotRewards, result);
        Look();
        book.Match(this, tour, won, Me.Currencies.Coins - coins);
        (Matches, Victories) = (Matches + 1, Victories + (won ? 1 : 0));
        Ask(Routes.MissionUpdate, new MissionAccomplishments { Accomplishments = { new MissionAccomplishment
        {
            UserRunsScored = result.UserRuns, Scored4 = chance.Next(5), Scored6 = chance.Next(4), OpponentWicket = chance.Next(4),
            BowlXDotBall = chance.Next(2, 7), BatsmenAbilityActivated = chance.Next(3),
            RunBetweenWkt = chance.Next(2, 9), EmojiSend = chance.Next(2), BowlSpecialDelivery = chance.Next(3), PlayXMatchDay = 1,
            BowlerAbilityActivated = chance.Next(3), HitXRunWithBetterAbility = chance.Next(9), Bowl2OversWithoutExtraRun = chance.Next(3),
            HitXSixes = chance.Next(4),
        } } });
    }

    /// <summary>The highest tour that still has trophies and whose fee he can lose more than once.</summary>
    private Tours? TourToPlay()
    {
        var open = server.Data.Tours.All.Where(tour => TourBook.UnlockedAt(tour) <= Me.CloudData.MaxTrophy).ToArray();
        var affordable = open.Where(tour => Me.Currencies.Coins >= TourBook.Fee(tour)).ToArray();
        if (affordable.Length == 0)
        {
            ReadLetters(all: true);
            if (Me.Currencies.Coins >= TourBook.Fee(open[0])) return open[0];
            book.HasNothing(this);
            return null;
        }
        var safe = affordable.Where(tour => Me.Currencies.Coins >= 3 * TourBook.Fee(tour)).ToArray();
        return safe.LastOrDefault(tour => Wallet.Tour(Me, tour.TourId).Trophy < tour.Condition.MaxTrophy) ?? safe.LastOrDefault() ?? affordable[0];
    }

    /// <summary>Whoever has cards and coins for a level takes it; what he saves is for the next fee.</summary>
    private void Train()
    {
        var saved = 3 * (TourToPlay() is { } tour ? TourBook.Fee(tour) : 50);
        foreach (var legend in Me.Inventory.Characters.OrderBy(static each => each.Level).ToArray())
        {
            var levels = server.Data.Legends.Training(legend.Id).Level;
            if (legend.Level >= levels.Count || legend.Units < levels[legend.Level].Cards || Me.Currencies.Coins < levels[legend.Level].Coins + saved) continue;
            book.Spent(this, "training", levels[legend.Level].Coins);
            Ask(Routes.UpgradeCharacter, new UpgradeCharacterRequest { CharacterId = legend.Id });
            Look();
            return;
        }
    }

    private void Login()
    {
        if (Now > loggedIn + 3000 || token == "")
            (token, loggedIn) = (Ask(Routes.AuthenticateDevice, new AuthenticateDeviceRequest { Id = $"career {number}", Create = true }).Token, Now);
        Look();
    }

    private void Look() => Me = Ask(Routes.GetPlayerDetails, null, false).User;

    private TReply Ask<TReply>(Route<TReply> route, params object?[] values) where TReply : IMessage<TReply>, new() => Send(route, route.Address(values), "");

    private TReply Ask<TRequest, TReply>(Route<TRequest, TReply> route, TRequest request) where TRequest : IMessage<TRequest>, new()
        where TReply : IMessage<TReply>, new() =>
        Send(route, route.Address(), Json.Write(request));

    private TReply Send<TReply>(Route<TReply> route, string address, string body) where TReply : IMessage<TReply>, new()
    {
        var login = route.Login == Api.Login.ServerKey ? "Basic " + Convert.ToBase64String(Encoding.UTF8.GetBytes(Seasons.Key + ":")) : "Bearer " + token;
        var cut = address.IndexOf('?');
        var answer = server.Answer(route.Method, cut < 0 ? address : address[..cut], cut < 0 ? "" : address[cut..], login, body);
        if (answer.Status == 200) return Json.Read<TReply>(answer.Body);
        using var error = JsonDocument.Parse(answer.Body);
        throw new RefusedRequest(answer.Status, $"{route}: {error.RootElement.GetProperty("message").GetString()}");
    }
}

internal sealed class RefusedRequest(int status, string message) : Exception($"{status} {message}")
{
    public int Status => status;
}
