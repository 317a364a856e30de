namespace Quorvale.Tests;

/// <summary>A match against a computer that has come to its toss, and goes no further.</summary>
public sealed class TossedMatch : IMatchOfFlow
{
    public MatchType Kind => MatchType.eOnlineBotMatch;
    public StadiumType Stadium => StadiumType.eOutdoor;
    public bool IsForNothing => false;
    public bool IsShowRuleIndoor => false;
    public Toss Toss { get; } = new(MatchType.eOnlineBotMatch, opponent: null, weWon: true);
    public bool IsAgainstPlayer { get; init; }
    public bool IsOnKnownGround => false;
    public bool myteamWin => false;
    public bool comingBackToLobbyFromGameplay { get; set; }
}
