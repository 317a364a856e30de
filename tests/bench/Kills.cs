/*
 * Checks that a backend killed at work neither loses an answered purchase or victory nor counts a
 * repeated one twice. Count opens one backend after another on the same folder, lets the shoppers
 * settle and compare their books, sets them living and kills it at a random moment. Each Shopper
 * carries his balance and his open request from one round to the next. Enter, Finish and Check
 * must run in that order before Live begins.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale.Bench;

/// <summary>
/// Kills a backend again and again while players buy and win. Each of them keeps a book of his own: what was answered must be there when
/// it is back, and a request whose answer got lost counts once, however often it is sent.
/// </summary>
internal static class Kills
{
    private const int Players = 8, Pack = 100, Prize = 50;

    private sealed class Shopper(HttpClient http, int number)
    {
        private readonly Guest guest = new(http, $"shopper{number}");
        /// <summary>
        /// Set before the first sending and cleared only once the answer is booked, so a request
        /// cut off by a kill waits here for the next backend. The address is an argument because
        /// each round passes that of its own backend.
        /// </summary>
        private Func<string, Task<int>>? open;

        public int Balance { get; private set; }
        public int Requests { get; private set; }

        public async Task Enter(string address)
        {
            await guest.Login(address);
            if (Balance > 0) return;
            await guest.Ask(address, Routes.UpdateCheat, new UpdateCheatRequest { Gems = 100_000_000, Coins = 1000 });
            Balance = 1000;
        }

        public async Task Live(string address)
        {
            while (true)
            {
                if (Requests % 3 == 0)
                {
                    var rival = (await guest.Ask(address, Routes.GetRandomBot, new GetRandomBotRequest { TourId = "tour_1" })).BotData.UserId;
                    // Drawn outside the lambda, so that each repetition carries the same number;
                    // drawn inside, it would go out as a new victory.
                    var number = guest.NextNumber();
                    open = async at =>
                    {
                        // Whoever leaves a match that has begun would lose it.
                        await guest.Ask(at, Routes.UpdateBotLogData, new BotMatchSquadHistoryRequest { OpponentId = rival });
                        // This answer holds the whole purse, that of a purchase only the gain:
                        // with 1000 in the book, 1050 here makes 50.
                        return (await guest.Ask(at, Routes.GetBotRewards, Guest.Victory(rival), number)).Coins - Balance;
                    };
                }
                else
                {
                    var number = guest.NextNumber();
                    open = async at => (await guest.Ask(at, Routes.PurchaseMarketItems,
                        new MarketPurchaseItemRequest { Packs = { new Packs { Id = "coins_1" } } }, number)).Coin;
                }
                await Finish(address);
            }
        }

        /// <summary>Sends the request whose answer is missing, again and again with the same number.</summary>
        public async Task Finish(string address)
        {
            if (open == null) return;
            var gain = await open(address);
            if (gain is not (Prize or Pack)) Console.Error.WriteLine($"{gain} coins for one purchase or victory");
            Balance += gain;
            open = null;
            Requests++;
        }

        public async Task<bool> Check(string address) => (await guest.Ask(address, Routes.GetPlayerDetails, null, false)).User.Currencies.Coins == Balance;
    }

    public static async Task<bool> Count(Options options)
    {
        var (count, chance) = (options.Get("count", 100), new Random(options.Get("seed", 1)));
        var folder = ScratchFolder.New("kills");
        using var http = Guest.Line(Players);
        var shoppers = Enumerable.Range(0, Players).Select(number => new Shopper(http, number)).ToArray();
        var (wrong, inStart) = (0, 0);
        // One round more than there are kills: the last, with kill equal to count, is not cut
        // short and only checks what the kill before it left.
        for (var kill = 0; kill <= count; kill++)
        {
            // Some don't even get to their feet.
            if (kill < count && chance.Next(5) == 0)
            {
                using var early = new BackendProgram(folder);
                await Task.Delay(chance.Next(1000));
                early.Kill();
                inStart++;
                continue;
            }
            using var backend = await new BackendProgram(folder).Open();
            foreach (var shopper in shoppers)
            {
                await shopper.Enter(backend.Address);
                // The lost answer may belong to a request that the backend has already booked, so
                // the two balances can only be compared after this.
                await shopper.Finish(backend.Address);
                if (await shopper.Check(backend.Address)) continue;
                wrong++;
                Console.Error.WriteLine($"kill {kill}: a balance is wrong");
            }
            if (kill == count) break;
            var lives = shoppers.Select(shopper => shopper.Live(backend.Address)).ToArray();
            await Task.WhenAny(Task.WhenAny(lives), Task.Delay(chance.Next(50, 1500)));
            backend.Kill();
            // Live has no end of its own, so each life ends in the exception of a broken request.
            // Awaiting them all keeps an old life from changing its shopper while the next round
            // uses him.
            foreach (var life in lives)
                try { await life; }
                catch (HttpRequestException) { }
        }
        Directory.Delete(folder, true);
        Console.WriteLine($"{count} kills, {inStart} of them while it started; {shoppers.Sum(static shopper => shopper.Requests)} purchases and victories answered, {wrong} balances wrong");
        return wrong == 0;
    }
}
