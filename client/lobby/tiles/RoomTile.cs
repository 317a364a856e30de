/*
 * Leads to the rooms once RoomDoor is open; until then the tile is locked, names the trophies
 * needed, and a click shows a preview instead.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Friends meet there. What isn't open yet waits quietly.</summary>
public sealed class RoomTile(SceneObject parent) : LobbyTile(parent, "ticket", "ROOM")
{
    protected override void ShowNews() => (Flag, FlagRole, IsLocked) = (RoomDoor.IsOpen ? "" : $"AT {RoomDoor.Trophies} {{cup}}", Role.Slate, !RoomDoor.IsOpen);

    protected override void Open()
    {
        // Counted before the door is asked, so a click on the locked tile is a visit too.
        AnalyticsDetail.RoomsVisited();
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.CustomRoomClick);
        if (RoomDoor.IsOpen) Doors.Open(UIController.UIWindowName.CustomRoom);
        else
            UnlockPreview.Show("ROOMS", RoomDoor.Trophies, RoomDoor.About, AppConfig.Servers is { IsHere: true, Visited: null }
                ? ("HOST A GAME", RoomDoor.LetFriendsIn) : null, promise: "YOU AND YOUR FRIENDS, ON ANY GROUND");
    }
}
