namespace Quorvale.Tests;

/// <summary>A match against a computer that has come to its toss, and goes no further.</summary>
public sealed class TossedMatch : IMatchOfFlow
{
    public MatchType Kind => MatchType.eOnlineBotMatch;
    public StadiumType Stadium => StadiumType.eOutdoor;
    public bool IsForNothing => false;
    public bool IsShowRuleIndoor => false;
    public bool WeWonToss => true;
    public PlayerState Side { get; private set; }
    public bool IsAgainstPlayer { get; init; }
    public bool myteamWin => false;
    public bool comingBackToLobbyFromGameplay { get; set; }
    public void ChooseFirst(PlayerState side, bool sendMsg) => Side = side;
    public void LetBotChoose() => Side = PlayerState.eBowlingTeam;
    public void BeginTourMatch() { }
    public void BeginTutorialMatch() { }
    public void InitRequiredDataForBotMatch() { }
}
