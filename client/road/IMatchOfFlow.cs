namespace Quorvale;

/// <summary>What the interface asks of the match when the flow changes. The match provides it: <c>Game.Current.Provide&lt;IMatchOfFlow&gt;(this)</c>.</summary>
public interface IMatchOfFlow
{
    MatchType Kind { get; }
    StadiumType Stadium { get; }

    /// <summary>Nothing is at stake, and nothing is told about it.</summary>
    bool IsForNothing { get; }

    /// <summary>Whether the rules of indoor cricket take the place of the versus window.</summary>
    bool IsShowRuleIndoor { get; }

    Toss Toss { get; }

    /// <summary>Somebody sits at another device.</summary>
    bool IsAgainstPlayer { get; }

    /// <summary>
    /// Against the computer where he has played before, or once more against the same player: he wants to play, not to be shown round.
    /// </summary>
    bool IsOnKnownGround { get; }

    bool myteamWin { get; }

    /// <summary>The player comes from a match, not from the start of the game.</summary>
    bool comingBackToLobbyFromGameplay { get; set; }
}
