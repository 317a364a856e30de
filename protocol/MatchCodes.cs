namespace Api;

/// <summary>Numbers in the messages of a match that games and backend understand alike. Decisions have names of their own: <see cref="Quorvale.DecisionMsgType"/>.</summary>
public static class MatchCodes
{
    /// <summary>Errors: nothing leads back into this match, and what was asked for is not given.</summary>
    public const int MatchIsGone = 1001, Refused = 1002;

    /// <summary>Where a room comes from: somebody was challenged, or the players of the last match want another one.</summary>
    public const int Challenge = 2, Rematch = 3;

    /// <summary>A batter sets off, or turns back; above that he dives.</summary>
    public const int SetsOff = 1, TurnsBack = -1;
}
