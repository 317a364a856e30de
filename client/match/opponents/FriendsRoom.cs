using Api;

namespace Quorvale;

/// <summary>Two friends meet in a room of their own, by its code.</summary>
public sealed class FriendsRoom(MatchManager match)
{
    /// <summary>The backend writes it before its codes; players never see it.</summary>
    private const string CodePrefix = "invite_code:";

    private const string UnknownCode = "?";

    /// <summary>What a room was opened for.</summary>

    private static NetworkService Network => NetworkService.Instance;
    private static UserSession Me => UserSession.Instance;
    private static MatchSeat Seat => Me.Seat;

    /// <summary>There will be no match. Hears why, as the player reads it.</summary>
    public event Action<string>? Closed;

    /// <summary>Somebody has come into the room.</summary>
    public event Action? OnOpponentProfileReceived;

    /// <summary>What friends have agreed on: their legends play at this level at most. 0: as the tour says.</summary>
    public int maxCapLevel { get; set; }

    /// <summary>Overs of each innings. Whoever has opened the room says how many.</summary>
    public int Overs { get; set; } = AppConfig.OverLimit;

    /// <summary>Both may still go: the match begins when they leave for the ground.</summary>
    public bool IsWaitingInRoom { get; private set; }

    /// <summary>The player has opened the room that he is in; otherwise he has come by its code.</summary>
    public bool IsHost { get; private set; }

    /// <summary>The room that one is in; nothing until the backend has named it.</summary>
    public string? Code => Seat.CustomRoomCode is "" or UnknownCode ? null : Seat.CustomRoomCode;

    /// <param name="challenged">The ground on which a friend was challenged; a room for whoever comes has that of its code.</param>
    public void Open(string code, StadiumName? challenged)
    {
        ComeIn(code, isHost: true);
        var room = challenged is { } ground ? RoomOn(ground, MatchCodes.Challenge) : new CreateRoom { Match = new Match { UserId = Me.UserId } };
        room.Code = Seat.CustomRoomCode;
        Network.SendMessage(new Envelope { CreateRoom = room });
    }

    /// <summary>Opens one for whom he has just played. Its code comes with the seat.</summary>
    public void OpenRematch(StadiumName ground)
    {
        ComeIn(UnknownCode, isHost: true);
        Network.SendMessage(new Envelope { CreateRoom = RoomOn(ground, MatchCodes.Rematch) });
    }

    public void Enter(string code)
    {
        ComeIn(code, isHost: false);
        Network.SendMessage(new Envelope { JoinRoom = new JoinRoom { Match = new Match { UserId = Me.UserId, InviteId = code } } });
    }

    /// <summary>Who opens a room to play again learns its code only with his seat.</summary>
    public void LearnCode(string code)
    {
        if (code != "" && Seat.CustomRoomCode != "") (Seat.CustomRoomCode, Seat.InviteId) = (code, code);
    }

    /// <summary>One knows who has come.</summary>
    public void Welcome()
    {
        if (IsWaitingInRoom) OnOpponentProfileReceived?.Invoke();
    }

    public void GoToGround() => IsWaitingInRoom = false;

    /// <summary>The game has begun anew: they play already.</summary>
    public void Return(Appointment meeting) =>
        (IsWaitingInRoom, IsHost, maxCapLevel, Seat.CustomRoomCode, Seat.InviteId) = (false, meeting.IsHost, meeting.LevelCap, meeting.Room, meeting.Room);

    /// <summary>Whoever leaves before the match closes the room for both.</summary>
    public void Leave()
    {
        if (IsWaitingInRoom)
        {
            Forget();
            TellItIsClosed();
        }
        (Seat.CustomRoomCode, Seat.InviteId) = ("", "");
    }

    /// <summary>There is no room any more. Without a reason, he reads the likeliest.</summary>
    public void Close(string? why = null)
    {
        Forget();
        (Seat.CustomRoomCode, Seat.InviteId) = ("", "");
        Closed?.Invoke(why ?? (match.Line.Other.HasCome ? "Opponent Left Match" : IsHost ? "Match making cancelled" : "YOUR FRIEND IS NOT THERE"));
    }

    public void TurnAway(string? why = null)
    {
        TellItIsClosed();
        Close(why);
    }

    /// <returns>Whether it was about the room alone.</returns>
    public bool Hears(Envelope envelope)
    {
        switch (envelope.MessageCase)
        {
            case Envelope.MessageOneofCase.InviteExpire when IsWaitingInRoom:
                _ = TellItHasExpired();
                return true;
            case Envelope.MessageOneofCase.MatchTerminate or Envelope.MessageOneofCase.LeftRoom or Envelope.MessageOneofCase.Error when IsWaitingInRoom:
                Close(envelope.Error is { Code: MatchCodes.Refused } refusal ? refusal.Reason : null);
                return true;
            case Envelope.MessageOneofCase.CheckPoint when IsWaitingInRoom && envelope.CheckPoint.PlayerDisconnected != null:
                // He may be back in a moment, and must not begin alone.
                TurnAway();
                return true;
            case Envelope.MessageOneofCase.OverLimit when !IsHost && Seat.CustomRoomCode != "" && envelope.OverLimit.CommonInt is { } told:
                Overs = Math.Clamp(told.IntValue, 1, Judge.MostOvers);
                return true;
            default: return false;
        }
    }

    private static CreateRoom RoomOn(StadiumName ground, int kind) => new()
    {
        Match = new Match { UserId = Me.UserId }, StadiumId = ground.ToString(), IsIndoor = ground.IsIndoor(),
        Tour = DataContainer.Instance.toursData.GetCurrentTourId(), MatchType = kind,
    };

    private static void TellItIsClosed() => Network.SendMessage(new Envelope { MatchTerminate = new MatchTerminate { InviteId = Seat.CustomRoomCode } });

    private void ComeIn(string code, bool isHost)
    {
        match.Line.Expect();
        (IsWaitingInRoom, IsHost) = (true, isHost);
        (Seat.CustomRoomCode, Seat.InviteId) = (code.Replace(CodePrefix, ""), code);
    }

    private async Task TellItHasExpired()
    {
        await PopupManager.WhenFree();
        if (IsWaitingInRoom) PopupManager.Instance.ShowSingleButtonPopup("Invitation Expired", "Okay", () => Close());
    }

    /// <summary>Whoever was just on his way comes too late.</summary>
    private void Forget()
    {
        IsWaitingInRoom = false;
        match.Line.Other.IsForgotten = true;
        match.Line.Listen(false);
        OpenMatch.ForgetOnline();
    }
}
