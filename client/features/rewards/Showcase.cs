using Api;

namespace Quorvale;

/// <summary>Celebrates whatever the player has been given, one thing after the other. What he is given is his already: the purse has booked it.</summary>
public static class Showcase
{
    /// <param name="gains">What the purse has returned. With nothing in it there is nothing to show, and <paramref name="then"/> follows at once.</param>
    /// <param name="kit">The kit that it all comes out of.</param>
    public static void Open(IReadOnlyList<Gain> gains, Chest? kit = null, Action? then = null)
    {
        KitRewardWindowProperties? next = null;
        foreach (var closed in gains.Where(static gain => gain.Type == RewardType.chest).Reverse())
            next = new KitRewardWindowProperties(closed.Inside, DataContainer.Instance.chestHolder.GetChest(closed.Id), next, next == null ? then : null);
        var open = gains.Where(static gain => gain.Type != RewardType.chest).ToArray();
        if (open.Length > 0) next = new KitRewardWindowProperties(open, kit, next, next == null ? then : null);
        if (next != null) UIFrame.Instance!.OpenWindow(UIController.UIWindowName.KitRewardWindow, next);
        else then?.Invoke();
    }
}
