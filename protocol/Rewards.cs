using Google.Protobuf.Collections;

namespace Api;

/// <summary>What every answer that gives something has in common, whatever its fields are called.</summary>
public interface IReward : IBringsReward
{
    int Coin { get; set; }
    int Gems { get; set; }

    /// <summary>How many keys the player holds then; 0 when there came none.</summary>
    int Keys { get; set; }

    RepeatedField<InventoryCharacter> Characters { get; }
    RepeatedField<string> Costumes { get; }
    RepeatedField<string> BundleIds { get; }
    RepeatedField<string> Taunts { get; }
    RepeatedField<string> Gears { get; }
    RepeatedField<string> Emotes { get; }
    RepeatedField<string> TeamBadges { get; }
    MapField<string, int> Consumable { get; }
    MapField<string, int> CharacterXp { get; }

    /// <summary>Turns of the wheel that came along.</summary>
    int Spins { get => 0; set { } }

    WildCardData? WildCards { get => null; set { } }
    RepeatedField<ChestKits>? ChestKits => null;

    /// <summary>The player's own record with all of it in.</summary>
    User? Player { get => null; set { } }

    IReward? IBringsReward.Reward => this;
}

/// <summary>An answer that may have a reward inside.</summary>
public interface IBringsReward
{
    IReward? Reward { get; }
}

public sealed partial class GlobalRewardsResp : IReward
{
    RepeatedField<ChestKits>? IReward.ChestKits => ChestKits;
}

public sealed partial class ChestKits : IReward;

public sealed partial class ClaimFreeChestReply : IReward;

public sealed partial class ClaimSpinWheelRewardReply : IReward;

public sealed partial class ClaimRewardReply : IReward
{
    RepeatedField<string> IReward.TeamBadges => TeamBadge;
}

public sealed partial class ClaimDailyRewardReply : IReward
{
    int IReward.Coin { get => Coins; set => Coins = value; }
}

public sealed partial class ClaimActivenessRewardReply : IReward
{
    int IReward.Keys { get => ChestKeys; set => ChestKeys = value; }
    MapField<string, int> IReward.Consumable => Consumables;
}

public sealed partial class PurchaseItemReply : IBringsReward { IReward? IBringsReward.Reward => Reward; }
public sealed partial class AcceptGiftReply : IBringsReward { IReward? IBringsReward.Reward => Reward; }
public sealed partial class AcceptReturnGiftReply : IBringsReward { IReward? IBringsReward.Reward => Reward; }
public sealed partial class UpdateTourCoinClaimReply : IBringsReward { IReward? IBringsReward.Reward => Reward; }
public sealed partial class ClaimSurveyRewardsReply : IBringsReward { IReward? IBringsReward.Reward => Reward; }
