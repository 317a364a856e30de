using Api;

namespace Quorvale;

// The backend has the last word on the player.
public sealed partial class UserSession
{
    /// <summary>Levels of the trophy road whose rewards were claimed.</summary>
    public List<int> TrophyClaimedLevel { get; private set; } = [];

    public int TourRewardClaim { get; set; }

    /// <summary>Takes a whole new record. Only the name of this device stays as it was.</summary>
    public void UpdateCurrentUser(User? netUser)
    {
        if (netUser == null) return;
        var deviceId = myUser.DeviceId;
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
        TourRewardClaim = myUser.TourRewardClaimed;

        UserCharacterInventory.Clear();
        foreach (var character in myUser.Inventory.Characters) UserCharacterInventory[character.Id] = character;
    }
}
