using Api;
using Google.Protobuf.WellKnownTypes;

namespace Quorvale.Backend;

/// <summary>What a new player starts with: enough for a first match, and a name that nobody has.</summary>
internal static class NewPlayers
{
    /// <param name="wish">The name that he has elsewhere.</param>
    public static User Create(Call call, string wish = "")
    {
        var start = call.Data.NewPlayer;
        var user = new User
        {
            Id = call.NewId(),
            Vid = FreeId(call),
            CreateTime = Timestamp.FromDateTimeOffset(DateTimeOffset.FromUnixTimeSeconds(call.Now)),
            ProfileImage = start.Badge,
            Ftue = new Ftue { Progress = start.Tutorial },
            Inventory = new Inventory(),
            CloudData = new CloudData { AcademyLevel = 1, AcademyRClaim = 1, TotalSpinCount = start.Spins, WildCard = new WildCardData() },
            Currencies = new Currencies { Coins = start.Coins, Gems = start.Gems, ChestKeys = start.Keys },
            PrivateData = new PrivateData { Deck = new Deck() },
            VirtualGoods = new VirtualGoods(),
        };
        user.Username = user.DisplayName = Names.Clean(wish) is { } name && !NameLetters.AreRude(name) && Names.OwnerOf(call, name) == null
            ? name : FreeNames(call, 1)[0];
        foreach (var field in WildCardData.Descriptor.Fields.InDeclarationOrder())
            field.Accessor.SetValue(user.CloudData.WildCard, start.WildCards.GetValueOrDefault(field.Name));
        for (var slot = 0; slot < 4; slot++) user.PrivateData.Chests.Add(new UserChests());

        var gifts = new Rewards(call, user);
        foreach (var legend in start.Squad) gifts.Legend(legend, 0);
        // The first one is the face of the side: among beginners, too, everybody has a different one.
        var captain = user.Id.Sum(static letter => letter) % 5;
        foreach (var i in Enumerable.Range(0, 5)) user.Inventory.TopCharacters.Add(new TopCharacter { Id = start.Squad[(captain + i) % 5], Level = 1 });
        foreach (var preset in new[] { user.PrivateData.Deck.Indoor, user.PrivateData.Deck.Outdoor })
            for (var i = 0; i < 2; i++) preset.Add(new DeckData { Squad = { start.Squad } });
        foreach (var item in call.Data.Catalogue.Items.Values)
            if (item.ItemSource == "Default" && item.Tag != "Costume" || item.Tag == "Consumable")
                gifts.Item(item.Id, item.Tag == "Consumable" ? start.Consumables : 1);
        foreach (var badge in user.VirtualGoods.TeamBadges) badge.IsSelected = badge.Id == start.Badge;

        call.Add(user);
        call.Store.SetKey("vid", user.Vid, user.Id);
        Names.Give(call, user.Username, user.Id);
        return user;
    }

    /// <summary>Free names in place of one that is taken.</summary>
    public static string[] FreeNames(Call call, int count) => [.. Enumerable.Range(0, count).Select(_ => FreeName(call)).Distinct()];

    /// <summary>A number stands behind it only where so many are taken that luck doesn't find a free one.</summary>
    private static string FreeName(Call call)
    {
        const int plain = 5;
        var names = call.Data.NewPlayer.Names;
        for (var i = 0; ; i++)
        {
            var name = $"{names.First[call.Random.Next(names.First.Length)]} {names.Second[call.Random.Next(names.Second.Length)]}";
            if (i >= plain) name += $" {call.Random.Next(2, 1000)}";
            if (Names.OwnerOf(call, name) == null) return name;
        }
    }

    /// <summary>The id by which friends find each other.</summary>
    private static string FreeId(Call call)
    {
        while (true)
            if (CodeLetters.Draw(call.Random, 8) is var id && call.Store.PlayerOf("vid", id) == null) return id;
    }
}
