using Quorvale.Engine;

namespace Quorvale;

// Who bats first. The winner of the toss chooses; in the first matches it is arranged that he chooses what the newcomer needs.
public sealed partial class MatchFlow
{
    /// <summary>A computer that plays better than this does not put itself in to bat.</summary>
    private const int BestWhoBats = 4;

    public bool WeWonToss { get; private set; }

    /// <summary>What the player does first; nothing while the toss is still to come.</summary>
    public PlayerState Side { get; private set; }

    public bool IsAgainstPlayer => Manager.Opponent is { IsPlayer: true };

    public void ChooseFirst(PlayerState side, bool sendMsg)
    {
        if (Side == side) return;
        Side = side;
        if (sendMsg && IsAgainstPlayer)
            MatchManager.Tell(side == PlayerState.eBattingTeam ? DecisionMsgType.eChooseAsBattingTeam : DecisionMsgType.eChooseAsBowlingTeam);
    }

    /// <summary>The computer has won the toss, and chooses.</summary>
    public void LetBotChoose()
    {
        var bats = Kind switch
        {
            MatchType.eLocalBotMatchOutdoor_PlayerBatFirst => false,
            MatchType.eLocalBotMatchOutdoor_BotBatFirst => true,
            _ => Manager.Opponent!.Difficulty <= BestWhoBats && Engine.Game.Current.Chance.Percent(50),
        };
        ChooseFirst(bats ? PlayerState.eBowlingTeam : PlayerState.eBattingTeam, sendMsg: false);
    }

    /// <summary>What the backend has promised the computer, drawn once: it decides over the toss and over the match.</summary>
    private bool isBotToWin;

    private void Toss(FoundOpponent opponent)
    {
        isBotToWin = opponent is { IsPlayer: false, Difficulty: >= 1 and <= 5 } && Engine.Game.Current.Chance.Percent(opponent.mWinPercentageChance);
        WeWonToss = Kind switch
        {
            MatchType.eTutorialMatch => true,
            MatchType.eLocalBotMatchOutdoor_PlayerBatFirst or MatchType.eLocalBotMatchOutdoor_BotBatFirst => false,
            _ => opponent.IsPlayer ? opponent.WeWonToss : WinsAgainstBot(opponent.Difficulty, isBotToWin, Engine.Game.Current.Chance),
        };
        if (Kind != MatchType.eTutorialMatch) AnalyticsDetail.MatchToss(WeWonToss);
        // Lessons and training begin with the bat.
        Side = Kind == MatchType.eTutorialMatch && Lessons.BeginsWithBall || Kind == MatchType.ePracticeModeMatch && PracticePlan.Current.IsBowling
            ? PlayerState.eBowlingTeam
            : Kind == MatchType.eTutorialMatch || IsForNothing && !IsCustomMatch ? PlayerState.eBattingTeam : PlayerState.eNone;
        // The other device may have been faster.
        TakeTheirChoice();
    }

    /// <summary>The better the computer is, the luckier: the best always wins.</summary>
    /// <param name="isBotToWin">The backend has promised it the match.</param>
    public static bool WinsAgainstBot(int difficulty, bool isBotToWin, Chance chance) => difficulty switch
    {
        1 or 2 => chance.Percent(50),
        3 or 4 => !isBotToWin && chance.Percent(80),
        5 => false,
        _ => true,
    };

    private void TakeTheirChoice()
    {
        if (IsAgainstPlayer && !WeWonToss && Manager.TheirTossDecision is { } chosen)
            Side = chosen == DecisionMsgType.eChooseAsBattingTeam ? PlayerState.eBowlingTeam : PlayerState.eBattingTeam;
    }
}
