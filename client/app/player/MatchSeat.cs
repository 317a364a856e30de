namespace Quorvale;

/// <summary>
/// Where the player sits at the backend: in a search, a room or a match. After a lost connection it proves that his device belongs there, and
/// leads him back.
/// </summary>
public sealed class MatchSeat
{
    public string CurrentMatchId { get; set; } = "";

    /// <summary>Names a match against the computer, of which the backend knows nothing.</summary>
    public string CurrentBotMatchId { get; set; } = "";

    /// <summary>The code of the private room, without its prefix. Empty outside of one.</summary>
    public string CustomRoomCode { get; set; } = "";

    /// <summary>The last message of the match that has arrived.</summary>
    public int ServerSeqNum { get; set; }

    public string MatchToken { get; set; } = "";
    public string InviteId { get; set; } = "";
    public string MatchTicket { get; set; } = "";

    /// <summary>The result is told: nothing leads back into this match, but it still has its number.</summary>
    public void End()
    {
        ServerSeqNum = 0;
        MatchToken = MatchTicket = "";
    }

    /// <summary>The match, room or search is no more.</summary>
    public void Leave()
    {
        End();
        InviteId = CurrentMatchId = "";
    }
}
