using System.Text.Json;
using Api;

namespace Quorvale.Backend.Tables;

internal sealed record TourTable(JsonElement Template, JsonElement Pitches, JsonElement[] Items);
internal sealed record WonKit(string Name, int Chance, int Seconds, string Colour, int[] Cards, int[] Coins, int[] Gems, int Surprise, int[] Wild);
internal sealed record KitTable(WonKit[] Won, int[] FirstOfDay, double GrowthPerTour, JsonElement[] Other);

/// <summary>The tours with their grounds, fees and prizes, and the kits that are won in them.</summary>
internal sealed class TourBook
{
    public readonly TourDetailsReply Details = new();
    public readonly GetChestReply Kits = new();
    public readonly Dictionary<string, Chest> KitById = [];
    private readonly KitTable kits = Table.Read<KitTable>("kits.json");

    /// <summary>So many seconds at most do the first kits of a day take, one after the other.</summary>
    public IReadOnlyList<int> FirstOfDay => kits.FirstOfDay;

    public TourBook()
    {
        const string file = "tours.json";
        var table = Table.Read<TourTable>(file);
        Details.TourDetails.Add(Table.Messages<Tours>(table.Template, table.Items, file));
        var pitches = Table.Message<Mode>(table.Pitches, file, "pitches");
        foreach (var mode in Details.TourDetails.SelectMany(tour => tour.Mode)) mode.MergeFrom(pitches);
        for (var tour = 1; tour <= Details.TourDetails.Count; tour++)
            foreach (var kit in kits.Won) Add(Won(kit, tour));
        foreach (var kit in kits.Other) Add(Table.Message<Chest>(kit, "kits.json", "other"));
    }

    public IReadOnlyList<Tours> All => Details.TourDetails;

    public bool IsGround(string id) => All.Any(tour => tour.Mode.Any(ground => ground.StadiumImg == id));

    public Tours? Find(string id) => All.FirstOrDefault(tour => tour.TourId == id);

    public int IndexOf(Tours tour) => Details.TourDetails.IndexOf(tour);

    public static int Fee(Tours tour) => tour.Condition.MatchEntry.First(entry => entry.Id == "COIN").Unit;

    public static int UnlockedAt(Tours tour) => tour.Condition.MatchEntry.First(entry => entry.Id == "UNLOCK").Unit;

    /// <summary>The last tour that a player with these highest trophies may play.</summary>
    public Tours Highest(int trophies) => All.Last(tour => UnlockedAt(tour) <= trophies);

    /// <summary>How far somebody with so many trophies has come in a tour: 0 at its door, 1 at the next one's.</summary>
    public float Way(int index, int trophies)
    {
        var (from, to) = (UnlockedAt(All[index]), UnlockedAt(All[Math.Min(index + 1, All.Count - 1)]));
        return Math.Clamp((trophies - from) / (float)Math.Max(to - from, 1), 0, 1);
    }

    /// <summary>The kit for a won match of a tour.</summary>
    public Chest Draw(Random random, int tourIndex)
    {
        var draw = random.Next(kits.Won.Sum(kit => kit.Chance));
        var kit = kits.Won.First(kit => (draw -= kit.Chance) < 0);
        return KitById[Id(kit.Name, tourIndex + 1)];
    }

    /// <summary>The same kit, as it is won in the highest tour of a player; one that is won in none stays as it is.</summary>
    public string KitFor(string id, int trophies) => KitById[id] is { Tour: > 0 } kit ? Id(kit.Name, IndexOf(Highest(trophies)) + 1) : id;

    private static string Id(string name, int tour) => $"kit_{name.ToLowerInvariant()}_{tour}";

    private void Add(Chest kit)
    {
        Kits.Chests.Add(kit);
        KitById.Add(kit.Id, kit);
    }

    private Chest Won(WonKit kit, int tour)
    {
        var growth = 1 + kits.GrowthPerTour * (tour - 1);
        int Grown(int number) => (int)Math.Round(number * growth);
        var cards = kit.Cards.Select(Grown).ToArray();
        var details = Details.TourDetails[tour - 1];
        return new Chest
        {
            Id = Id(kit.Name, tour), Name = kit.Name, DisplayName = $"{kit.Name} KIT", Description = "Won on the field, opened in the dressing room.",
            BoxType = "match", UnlockTime = kit.Seconds, Tour = tour, TourTag = $"tour_{tour}", TourDisplayName = $"TOUR {tour}", MaxCards = cards.Sum(),
            GemsToInstantUnlock = kit.Seconds / 600, KeysToInstantUnlock = 1, Colour = kit.Colour,
            AssetUrl = kit.Name == "ACE" ? "kit_elite" : "kit_" + kit.Name.ToLowerInvariant(),
            Reward =
            {
                new ChestReward { RewardType = "CommonCard", RewardMin = cards[0], RewardMax = cards[0] },
                new ChestReward { RewardType = "RareCard", RewardMin = cards[1], RewardMax = cards[1] },
                new ChestReward { RewardType = "EpicCard", RewardMin = cards[2], RewardMax = cards[2] },
                new ChestReward { RewardType = "Coin", RewardMin = Grown(kit.Coins[0]), RewardMax = Grown(kit.Coins[1]) },
                new ChestReward { RewardType = "Gems", RewardMin = kit.Gems[0], RewardMax = kit.Gems[1] },
                new ChestReward { RewardType = "WildCard", RewardMin = kit.Wild[0], RewardMax = kit.Wild[1] },
                new ChestReward { RewardType = "Surprise", RewardMax = 1, Weightage = kit.Surprise },
            },
        };
    }
}
