using Api;

namespace Quorvale;

/// <summary>What the last match has brought, until the next one is over.</summary>
public sealed class MatchEarnings(UserSession player)
{
    /// <summary>The result of a match counts once, whoever brings it first.</summary>
    public bool mIsMatchEndRewardUpdatedLocally { get; private set; }

    /// <summary>The kit slot that it filled, until the lobby has shown it; then -1.</summary>
    public int mRecentReceiveChestIndex { get; set; } = -1;

    /// <summary>The kit that it won; empty when it won none.</summary>
    public string mChestIdInCaseOfWin { get; private set; } = "";

    /// <summary>Seconds that it took from the clock of a kit, where it brought no other one.</summary>
    public long KitSooner { get; private set; }

    /// <summary>The backend had settled the match before, or does not believe it: whatever was won on the field brings nothing.</summary>
    public bool IsRefused { get; private set; }

    /// <summary>A match has begun, and its result will count.</summary>
    public void Expect() => mIsMatchEndRewardUpdatedLocally = false;

    /// <summary>Takes the result of a match: new balances, not gains.</summary>
    public void UpdateDataAfterMatchOver(int coins, int trophy, int maxTrophy, UserChests? chest, int chestIndex, bool isRefused = false)
    {
        if (mIsMatchEndRewardUpdatedLocally) return;
        (mIsMatchEndRewardUpdatedLocally, IsRefused) = (true, isRefused);
        (player.MaxTrophy, player.Trophy) = (maxTrophy, trophy);
        KitSooner = chest is { StartTime: > 0 } && player.Kits.GetChest(chestIndex) is { } before ? before.Duration - chest.Duration : 0;
        var kit = AllRewardGiverAndHandler.BookMatch(coins, chest, chestIndex).FirstOrDefault(static gain => gain.Type == RewardType.chest);
        mChestIdInCaseOfWin = kit?.Id ?? "";
        if (kit != null) mRecentReceiveChestIndex = chestIndex;
        Signals.Get<VsWindowSignals>().Dispatch(VsWindowSignals.RewardApplied);
    }
}
