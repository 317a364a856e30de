using Quorvale.Engine;

namespace Quorvale;

/// <summary>Who bats first. The winner of the toss chooses; in the first matches it is arranged that he chooses what the newcomer needs.</summary>
/// <param name="opponent">Nobody, where there is no toss to win.</param>
public sealed class Toss(MatchType kind, FoundOpponent? opponent, bool weWon)
{
    /// <summary>A computer that plays better than this does not put itself in to bat.</summary>
    private const int BestWhoBats = 4;

    private bool IsAgainstPlayer => opponent is { IsPlayer: true };

    public bool WeWon => weWon;

    /// <summary>What the player does first; nothing while the toss is still to come.</summary>
    public PlayerState Side { get; private set; }

    /// <summary>What the backend has promised the computer, drawn once: it decides over the toss and over the match.</summary>
    public bool IsBotToWin { get; private init; }

    public static Toss Of(MatchType kind, FoundOpponent opponent)
    {
        var chance = Game.Current.Chance;
        var isBotToWin = opponent is { IsPlayer: false, Difficulty: >= 1 and <= 5 } && chance.Percent(opponent.mWinPercentageChance);
        var weWon = kind switch
        {
            MatchType.eTutorialMatch => true,
            MatchType.eLocalBotMatchOutdoor_PlayerBatFirst or MatchType.eLocalBotMatchOutdoor_BotBatFirst => false,
            _ => opponent.IsPlayer ? opponent.WeWonToss : WinsAgainstBot(opponent.Difficulty, isBotToWin, chance),
        };
        return new Toss(kind, opponent, weWon)
        {
            IsBotToWin = isBotToWin,
            // Lessons and training begin with the bat.
            Side = kind == MatchType.eTutorialMatch && TutorialV2Controller.Instance.BeginsWithBall
                || kind == MatchType.ePracticeModeMatch && PracticePlan.Current.IsBowling ? PlayerState.eBowlingTeam
                : kind == MatchType.eTutorialMatch || kind.IsForNothing() && kind != MatchType.eRealPlayerCustomRoomMatch ? PlayerState.eBattingTeam
                : PlayerState.eNone,
        };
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

    /// <summary>The player bats or bowls first; the other side hears of it if it is to.</summary>
    public void ChooseFirst(PlayerState side, bool sendMsg)
    {
        if (Side == side) return;
        Side = side;
        if (sendMsg && IsAgainstPlayer)
            PlayerLine.Tell(side == PlayerState.eBattingTeam ? DecisionMsgType.eChooseAsBattingTeam : DecisionMsgType.eChooseAsBowlingTeam);
    }

    /// <summary>The computer has won the toss, and chooses.</summary>
    public void LetBotChoose()
    {
        var bats = kind switch
        {
            MatchType.eLocalBotMatchOutdoor_PlayerBatFirst => false,
            MatchType.eLocalBotMatchOutdoor_BotBatFirst => true,
            _ => opponent!.Difficulty <= BestWhoBats && Game.Current.Chance.Percent(50),
        };
        ChooseFirst(bats ? PlayerState.eBowlingTeam : PlayerState.eBattingTeam, sendMsg: false);
    }

    /// <summary>He has won it at another device, and what he has chosen is known there.</summary>
    public void TakeTheirChoice()
    {
        if (IsAgainstPlayer && !weWon && MatchManager.Instance.Line.Other.TossDecision is { } chosen)
            Side = chosen == DecisionMsgType.eChooseAsBattingTeam ? PlayerState.eBowlingTeam : PlayerState.eBattingTeam;
    }
}
