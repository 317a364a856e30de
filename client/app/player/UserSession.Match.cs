using Api;

namespace Quorvale;

// The match that is being played, and its end.
public sealed partial class UserSession
{
    private int matchPlayed;

    public string CurrentMatchId { get; set; } = "";
    public string CurrentBotMatchId { get; set; } = "";

    /// <summary>The code of the private room, without its prefix. Empty outside of one.</summary>
    public string CustomRoomCode { get; set; } = "";

    public int ServerSeqNum { get; set; }

    /// <summary>What proves to the backend that a device belongs to its match, room or search, after the connection was lost.</summary>
    public string MatchToken { get; set; } = "";
    public string InviteId { get; set; } = "";
    public string MatchTicket { get; set; } = "";

    public long LoginTill { get; set; }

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

    /// <summary>What came of the last match: 1 for a victory, 0.5 where both had made as many runs, 0 for a defeat.</summary>
    public float Score { get; set; }

    public float skillScore { get; set; }
    public string skillTag { get; set; } = "";
    public float averageTrophyGain { get; set; }

    /// <summary>The result of a match counts once, whoever brings it first. The match clears this when its stadium has loaded.</summary>
    public bool mIsMatchEndRewardUpdatedLocally { get; set; }

    /// <summary>The kit slot that the last match filled.</summary>
    public int mRecentReceiveChestIndex { get; set; } = -1;

    /// <summary>The kit that the last match won; empty when it won none.</summary>
    public string mChestIdInCaseOfWin { get; set; } = "";

    /// <summary>Seconds that the last match took from the clock of a kit, where it brought no other one.</summary>
    public long KitSooner { get; private set; }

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

    public void UpdateOpponentUser(User user) => OpponentUser = Complete(user);

    public void UpdateOpponentUserAsBotUser(string id, string userName, string profileImage, int trophy, int academyLevel) => UpdateOpponentUser(new User
    {
        Id = id,
        Username = userName,
        ProfileImage = profileImage,
        CloudData = new CloudData { AcademyLevel = academyLevel, Trophy = trophy },
    });

    /// <summary>Takes the result of a match: new balances, not gains.</summary>
    public void UpdateDataAfterMatchOver(int coins, int trophy, int maxTrophy, UserChests? chest, int chestIndex)
    {
        if (mIsMatchEndRewardUpdatedLocally) return;
        mIsMatchEndRewardUpdatedLocally = true;
        (MaxTrophy, Trophy) = (maxTrophy, trophy);
        KitSooner = chest is { StartTime: > 0 } && GetChest(chestIndex) is { } before ? before.Duration - chest.Duration : 0;
        var kit = AllRewardGiverAndHandler.BookMatch(coins, chest, chestIndex).FirstOrDefault(static gain => gain.Type == RewardType.chest);
        mChestIdInCaseOfWin = kit?.Id ?? "";
        if (kit != null) mRecentReceiveChestIndex = chestIndex;
        Signals.Get<VsWindowSignals>().Dispatch(VsWindowSignals.RewardApplied);
    }
}
