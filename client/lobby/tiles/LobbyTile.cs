using Quorvale.Engine;

namespace Quorvale;

/// <summary>A way out of the lobby. It knows what waits behind it, and when a newcomer finds it.</summary>
public abstract class LobbyTile : Tile
{
    public const int NewHere = 1;

    protected LobbyTile(SceneObject parent, string pin, string label) : base(parent, pin, label) => Clicked += Open;

    /// <summary>Somebody who has never held a bat finds it after so many matches.</summary>
    public int From { get; init; }

    /// <summary>What it says of itself when it is there for the first time.</summary>
    public string Words { get; init; } = "";

    public bool IsHere => IsDue(From);

    /// <summary>There is something behind it now.</summary>
    public virtual bool IsOffered => true;

    /// <summary>Clocks hurry nobody: they are there for whoever points at what they belong to.</summary>
    protected bool IsPointedAt { get; private set; }

    /// <summary>Who knows cricket knows lobbies, too; and where friends wait he may go to them at once.</summary>
    public static bool IsDue(int matches) =>
        UserSession.Instance.PlayerType != NewHere || RoomDoor.IsOpen || UserSession.Instance.MatchPlayed >= matches;

    public void Update()
    {
        SetActive(IsOffered && IsHere);
        ShowNews();
    }

    protected abstract void Open();

    protected virtual void ShowNews() { }

    protected override void HoverChanged(bool isOver)
    {
        base.HoverChanged(isOver);
        IsPointedAt = isOver;
        ShowNews();
    }

    protected static void Go(UIController.UIWindowName window, SignalHolderForLobbyPanel signal) =>
        Doors.Pass(window, () => Signals.Get<LobbyPanelSignals>().Dispatch(signal));
}
