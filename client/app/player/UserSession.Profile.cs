using Api;
using Quorvale.Analytics;
using Quorvale.Engine;

namespace Quorvale;

// Who the player is, how he played so far, and with whom he plays.
public sealed partial class UserSession
{
    private string chosenBadgeId = "";
    private int matchPlayed;

    public string UserId
    {
        get => myUser.Id;
        set
        {
            if (string.IsNullOrEmpty(value)) return;
            myUser.Id = value;
            AnalyticsService.Instance.SetUserId(value);
            Save();
        }
    }

    public string Username
    {
        get => myUser.Username;
        set
        {
            if (string.IsNullOrEmpty(value)) return;
            myUser.Username = value;
            AnalyticsService.Instance.SetUsername(value);
            Save();
        }
    }

    /// <summary>The name of this device, kept with the player since his first start.</summary>
    public string DeviceId
    {
        get
        {
            if (myUser.DeviceId == "")
            {
                myUser.DeviceId = Device.Instance.Id;
                Save();
            }
            return myUser.DeviceId;
        }
    }

    public string FacebookId => myUser.FacebookId;
    public string GoogleId => myUser.GoogleId;
    public string PlayerVID => myUser.Vid;

    /// <summary>When he began, in seconds.</summary>
    public long Since => myUser.CreateTime?.Seconds ?? 0;

    /// <summary>With it and a password he comes in from any computer; empty while he has none.</summary>
    public string BoundName { get => myUser.EmailId; set => myUser.EmailId = value; }
    public int PlayerType { get => myUser.PlayerType; set => myUser.PlayerType = value; }

    public string userBadgeId
    {
        get => chosenBadgeId.Length > 0 ? chosenBadgeId : myUser.ProfileImage;
        set => myUser.ProfileImage = chosenBadgeId = value;
    }

    public List<TeamBadge> teamBadges => [.. myUser.VirtualGoods.TeamBadges];

    /// <summary>The legends whom he shows to others.</summary>
    public List<TopCharacter> Top5Character
    {
        get => [.. myUser.Inventory.TopCharacters];
        set
        {
            myUser.Inventory.TopCharacters.Clear();
            myUser.Inventory.TopCharacters.Add(value);
        }
    }

    public WildCardData? GetWildCardData => myUser.CloudData.WildCard;
    public List<Api.TourData> Tour => [.. myUser.CloudData.Tour];
    public Deck Deck { get => myUser.PrivateData.Deck; set => myUser.PrivateData.Deck = value; }
    public int SpinCount { get => myUser.CloudData.TotalSpinCount; set => myUser.CloudData.TotalSpinCount = value; }

    public int MatchWon => myUser.CloudData.GamesWon;
    public int TotalRuns => myUser.CloudData.TotalRun;
    public int WinStreak => myUser.CloudData.WinStreak;
    public int Wickets => myUser.CloudData.TotalWicketsTaken;

    /// <summary>Gems for the creation of a friendly room.</summary>
    public int friendlyMatchGemCost => DataContainer.Instance.GetConfigValue("friend_match", "create_room_deduct_gems", 1);

    public void UpdateUserName(string name) => myUser.Username = myUser.DisplayName = name;

    /// <summary>Matches so far. The kind of the next match and its help for beginners depend on it.</summary>
    public int MatchPlayed
    {
        get => matchPlayed;
        set
        {
            matchPlayed = value;
            Save();
        }
    }

    /// <summary>The legends that the player sends onto the field outdoors.</summary>
    public IReadOnlyList<string> Squad => SquadFor(StadiumType.eOutdoor);

    /// <summary>Who stands first in the squad; nobody before it is known.</summary>
    public CharacterFixedData? Captain => DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(Squad.FirstOrDefault() ?? "");

    /// <summary>The halls have a squad of their own. Whoever has none begins with the usual one.</summary>
    public IReadOnlyList<string> SquadFor(StadiumType ground) => PresetOf(Deck, ground).Squad is { Count: > 0 } squad ? squad
        : [.. DataContainer.Instance.allCharactersDataHolderObj.Beginners.Select(static each => each.id)];

    /// <summary>The line-up that plays on such a ground.</summary>
    public static DeckData PresetOf(Deck deck, StadiumType ground)
    {
        var (presets, primary) = ground == StadiumType.eIndoor ? (deck.Indoor, deck.IndoorPrimary) : (deck.Outdoor, deck.OutdoorPrimary);
        return presets.Count > 0 ? presets[Math.Clamp(primary, 0, presets.Count - 1)] : new DeckData();
    }
}
