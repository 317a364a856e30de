using Api;
using Quorvale.Analytics;

namespace Quorvale;

// The backend has the last word on the player.
public sealed partial class UserSession
{
    // Of the newest record in this run of the game.
    private (string Id, int Revision) newest = ("", 0);

    /// <summary>Levels of the trophy road whose rewards were claimed.</summary>
    public List<int> TrophyClaimedLevel { get; private set; } = [];

    public int tourRewardClaim { get; set; }

    /// <summary>The backend has a newer record than the one that lies here.</summary>
    public bool IsOlderThan(int revision) => newest.Id == myUser.Id && newest.Revision < revision;

    /// <summary>
    /// Takes a whole new record. Only the name of this device stays as it was. Answers may overtake each other: an older one changes nothing.
    /// </summary>
    public void UpdateCurrentUser(User? netUser)
    {
        if (netUser == null || netUser.Id == newest.Id && netUser.Revision < newest.Revision) return;
        newest = (netUser.Id, netUser.Revision);
        var (deviceId, deck) = (myUser.DeviceId, Deck);
        myUser = Complete(netUser);
        myUser.DeviceId = deviceId;

        AcademyXp = AcademyXp;
        AcademyLevel = AcademyLevel;
        AcademyLevelClaimed = AcademyLevelClaimed;
        CoinsObservable.Value = myUser.Currencies.Coins;
        GemsObservable.Value = myUser.Currencies.Gems;
        KeyObservable.Value = myUser.Currencies.ChestKeys;
        Trophy = Trophy;
        MaxTrophy = MaxTrophy;
        MatchPlayed = myUser.CloudData.TotalMatchesPlayed;
        TrophyClaimedLevel = [.. myUser.TrophyLevelClaimed];
        tourRewardClaim = myUser.TourRewardClaimed;

        UserCharacterInventory.Clear();
        foreach (var character in myUser.Inventory.Characters) UserCharacterInventory[character.Id] = character;
        DataContainer.Instance.allCharactersDataHolderObj.TakeUp();
        DeckKeeper.Instance.TakeUp();
        if (!Deck.Equals(deck)) Message.Publish(new ArrangedElsewhere());
        (AnalyticsService.Instance.MatchData.IndoorDeckSequence, AnalyticsService.Instance.MatchData.OutdoorDeckSequence) =
            ([.. Deck.Indoor.FirstOrDefault()?.Squad ?? []], [.. Deck.Outdoor.FirstOrDefault()?.Squad ?? []]);
        DataContainer.Instance.toursData.TakeUp(myUser.CloudData.Tour);
    }
}
