/*
 * Points the way to the events, and is offered only while the legend's tile is not. The flag is
 * picked in a fixed order: the trophies still needed, an unclaimed prize, a waiting result, then
 * the last day.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A prize or a result that waits, or a last chance.</summary>
/// <param name="legend">As long as he waits there, the events wait too.</param>
public sealed class EventTile(SceneObject parent, LegendTile legend) : LobbyTile(parent, "event", "EVENT")
{
    public override bool IsOffered => !legend.IsOffered;

    protected override void ShowNews()
    {
        var now = EventAPIFetch.Instance;
        // With five hours left TotalDays is about 0.2 and this is true; without a running event,
        // or once it has ended, it is false.
        var isLastDay = now.CurrentEvent is { } running && TimeUtils.GetTimeRemaining(running.EndTime / 1000) is { TotalDays: > 0 and < 1 };
        IsLocked = !EventAPIFetch.IsOpen;
        (Flag, FlagRole) = !EventAPIFetch.IsOpen ? ($"AT {EventAPIFetch.trophyRequiredForTheEvents} {{cup}}", Role.Slate)
            : now.IsParticipatedInEventAndRewardNotClaimed ? ("PRIZE", Role.Gain)
            : now.ResultWaits ? ("RESULT", Role.Gain)
            : (isLastDay ? "LAST DAY" : "", Role.Slate);
    }

    protected override void Open()
    {
        // While locked, a click shows a preview with the rules of the first kind of event instead.
        if (EventAPIFetch.IsOpen) Go(UIController.UIWindowName.EventModeSelectionWindow, SignalHolderForLobbyPanel.eOnEventModeClick);
        else
            UnlockPreview.Show("EVENTS", EventAPIFetch.trophyRequiredForTheEvents, EventKind.All[0].Rules,
                ground: StadiumName.Indoor_Kolkata, promise: "WHO SCORES THE MOST?");
    }
}
