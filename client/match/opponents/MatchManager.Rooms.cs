using Api;

namespace Quorvale;

// Two friends meet in a room of their own, by its code.
public sealed partial class MatchManager
{
    /// <summary>The backend writes it before its codes; players never see it.</summary>
    private const string CodePrefix = "invite_code:";

    /// <summary>There will be no match. Hears why, as the player reads it.</summary>
    public event Action<string>? RoomClosed;

    /// <summary>Somebody has come into the room.</summary>
    public event Action? OnOpponentProfileReceived;

    /// <summary>What friends have agreed on: their legends play at this level at most. 0: as the tour says.</summary>
    public int maxCapLevel { get; set; }

    /// <summary>Both may still go: the match begins when they leave for the ground.</summary>
    public bool IsWaitingInRoom { get; private set; }

    public void GoToGround() => IsWaitingInRoom = false;

    /// <summary>The player has opened the room that he is in; otherwise he has come by its code.</summary>
    public bool IsHost { get; private set; }

    /// <param name="challenged">The ground on which a friend was challenged; a room for whoever comes has that of its code.</param>
    public void OpenRoom(string code, StadiumName? challenged)
    {
        ComeIntoRoom(code, isHost: true);
        var room = challenged is { } ground ? RoomOn(ground, Challenge) : new CreateRoom { Match = new Match { UserId = Me.UserId } };
        room.Code = Seat.CustomRoomCode;
        Network.SendMessage(new Envelope { CreateRoom = room });
    }

    /// <summary>Opens one for whom he has just played. Its code comes with the seat.</summary>
    public void OpenRematch(StadiumName ground)
    {
        ComeIntoRoom(UnknownCode, isHost: true);
        Network.SendMessage(new Envelope { CreateRoom = RoomOn(ground, Rematch) });
    }

    /// <summary>What a room was opened for.</summary>
    private const int Challenge = 2, Rematch = 3;

    private static CreateRoom RoomOn(StadiumName ground, int kind) => new()
    {
        Match = new Match { UserId = Me.UserId }, StadiumId = ground.ToString(), IsIndoor = ground.IsIndoor(),
        Tour = DataContainer.Instance.toursData.GetCurrentTourId(), MatchType = kind,
    };

    private const string UnknownCode = "?";

    /// <summary>The room that one is in; nothing until the backend has named it.</summary>
    public string? RoomCode => Seat.CustomRoomCode is "" or UnknownCode ? null : Seat.CustomRoomCode;

    public void EnterRoom(string code)
    {
        ComeIntoRoom(code, isHost: false);
        Network.SendMessage(new Envelope { JoinRoom = new JoinRoom { Match = new Match { UserId = Me.UserId, InviteId = code } } });
    }

    /// <summary>Whoever leaves before the match closes the room for both.</summary>
    public void LeaveRoom()
    {
        if (IsWaitingInRoom)
        {
            search++;
            IsWaitingInRoom = false;
            Listen(false);
            OpenMatch.ForgetOnline();
            TellRoomIsClosed();
        }
        (Seat.CustomRoomCode, Seat.InviteId) = ("", "");
    }

    private static void TellRoomIsClosed() => Network.SendMessage(new Envelope { MatchTerminate = new MatchTerminate { InviteId = Seat.CustomRoomCode } });

    private void ComeIntoRoom(string code, bool isHost)
    {
        BeginToListen();
        (IsWaitingInRoom, IsHost) = (true, isHost);
        (Seat.CustomRoomCode, Seat.InviteId) = (code.Replace(CodePrefix, ""), code);
    }

    private void CloseRoom(string? why = null)
    {
        // Whoever was just on his way comes too late.
        search++;
        IsWaitingInRoom = false;
        Listen(false);
        (Seat.CustomRoomCode, Seat.InviteId) = ("", "");
        OpenMatch.ForgetOnline();
        RoomClosed?.Invoke(why ?? (hasMetSomebody ? "Opponent Left Match" : IsHost ? "Match making cancelled" : "YOUR FRIEND IS NOT THERE"));
    }
}
