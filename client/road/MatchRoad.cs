namespace Quorvale;

/// <summary>
/// The way through a match: which stretch follows which, and what the match shows when it gets there. The flow of the game and the match
/// itself both go by this table.
/// </summary>
public static class MatchRoad
{
    /// <param name="Page">The page of the match that begins this stretch; none where the flow begins it.</param>
    /// <param name="Next">What follows, for this kind of match and for what the player does first.</param>
    private sealed record Stretch(GameFlowState State, GameState Page, Func<MatchType, PlayerState, GameFlowState> Next);

    private static readonly Stretch[] Way =
    [
        new(GameFlowState.eStadiumLoadingState, GameState.eNone,
            static (kind, _) => kind == MatchType.eTutorialMatch ? GameFlowState.eStadiumIntroForTutorialState : GameFlowState.eStadiumIntroState),
        new(GameFlowState.eStadiumIntroForTutorialState, GameState.eNone, static (_, _) => GameFlowState.eCoachGamePlayState),
        // Sometimes it is arranged who bats first. Between two players the coin decides: the other one may have chosen before this device is there.
        new(GameFlowState.eStadiumIntroState, GameState.eNone,
            static (kind, side) => side == PlayerState.eNone || kind is MatchType.eRealPlayerOnlineMatch or MatchType.eRealPlayerCustomRoomMatch
            ? GameFlowState.eTossState : GameFlowState.eStartFirstInningState),
        new(GameFlowState.eTossState, GameState.eNone, static (_, _) => GameFlowState.eStartFirstInningState),
        new(GameFlowState.eCoachGamePlayState, GameState.eNone, static (_, _) => GameFlowState.eFirstInningOverState),
        new(GameFlowState.eStartFirstInningState, GameState.eNone, static (_, _) => GameFlowState.eFirstInningOverState),
        // In the event only the player bats, and who practises does one thing.
        new(GameFlowState.eFirstInningOverState, GameState.eFirstInningOver, static (kind, _) => kind is MatchType.eEventModeMatch_TopScorer
            or MatchType.ePracticeModeMatch ? GameFlowState.eMatchResultState : GameFlowState.eStartSecondInningState),
        new(GameFlowState.eStartSecondInningState, GameState.eNone, static (_, _) => GameFlowState.eSecondInningOverState),
        new(GameFlowState.eSecondInningOverState, GameState.eSecondInningOver, static (_, _) => GameFlowState.eMatchResultState),
        new(GameFlowState.eMatchResultState, GameState.eNone, static (_, _) => GameFlowState.eLobbyState),
    ];

    public static GameFlowState After(GameFlowState state, MatchType kind, PlayerState side) =>
        Array.Find(Way, each => each.State == state)?.Next(kind, side) ?? GameFlowState.eLobbyState;

    /// <summary>The stretch that begins with this page of the match; nothing where a stretch merely goes on.</summary>
    public static GameFlowState? BegunBy(GameState page) => page == GameState.eNone ? null : Array.Find(Way, each => each.Page == page)?.State;
}
