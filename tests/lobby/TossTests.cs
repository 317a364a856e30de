/*
 * Checks the toss from both sides: how long the winner may wait before a side is taken for him,
 * and when the loser learns what the other one chose. Each case starts a headless game, provides a
 * TossedMatch as its IMatchOfFlow and only then opens the TossWindow. Time passes only through
 * Advance, and the outcome is read from match.Toss.Side or from the words on the screen. The step
 * after the stadium intro is asked of MatchRoad directly.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>Who has won the toss chooses in his own time, but not for ever.</summary>
public sealed class TossTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();
    private readonly TossedMatch match = new();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// The 4 seconds before the hand is laid down count too. Without a hand, batting is chosen by 4
    /// + 6 = 10 seconds; with one, nothing is chosen at 10, but batting is at 4 + 14 = 18.
    /// </summary>
    [Theory]
    [InlineData(false, 6, PlayerState.eBattingTeam)]
    [InlineData(true, 6, PlayerState.eNone)]
    [InlineData(true, 14, PlayerState.eBattingTeam)]
    public void Nobody_is_hurried_while_his_hand_rests_on_a_choice(bool rests, float seconds, PlayerState chosen)
    {
        game.Provide<IMatchOfFlow>(match);
        ScreenController.Instance.InitUIFrame(UIController.UIFor.eInSideGamePlay);
        UIFrame.Instance!.OpenWindow(UIController.UIWindowName.TossWindow, TossWindow.For(won: true));
        game.Advance(4);
        if (rests) ((HeadlessHost)game.Host).Hover = Game.Service<Canvases>().ToWindow(Hand.Find("BOWL").Middle);
        game.Advance(seconds);
        Assert.Equal(chosen, match.Toss.Side);
        var bowl = Hand.Find("BOWL").Middle;
        new Hand(game).Drag(bowl, bowl, letGo: true);
        // A late press on BOWL counts only while no side is taken; after that the earlier choice
        // stays.
        Assert.Equal(chosen == PlayerState.eNone ? PlayerState.eBowlingTeam : chosen, match.Toss.Side);
    }

    [Theory]
    [InlineData(MatchType.eRealPlayerCustomRoomMatch, GameFlowState.eTossState)]
    [InlineData(MatchType.ePracticeModeMatch, GameFlowState.eStartFirstInningState)]
    public void Whoever_comes_later_than_the_other_players_choice_still_sees_the_coin(MatchType kind, GameFlowState next) =>
        Assert.Equal(next, MatchRoad.After(GameFlowState.eStadiumIntroState, kind, PlayerState.eBowlingTeam));

    [Theory]
    [InlineData(PlayerState.eBowlingTeam, "C.O.A.C.H CHOSE BATTING")]
    [InlineData(PlayerState.eBattingTeam, "C.O.A.C.H CHOSE BOWLING")]
    public void Another_players_choice_is_told_also_when_he_was_quicker_than_the_coin(PlayerState left, string told)
    {
        var met = new TossedMatch { IsAgainstPlayer = true };
        game.Provide<IMatchOfFlow>(met);
        ScreenController.Instance.InitUIFrame(UIController.UIFor.eInSideGamePlay);
        UIFrame.Instance!.OpenWindow(UIController.UIWindowName.TossWindow, TossWindow.For(won: false));
        game.Advance(0.5);
        // The value handed over is the side left for this player, so the words name the opposite
        // one: eBowlingTeam left means that the other chose batting.
        met.Toss.ChooseFirst(left, sendMsg: false);
        game.Advance(0.5);
        // Chosen after 0.5 seconds, the side is still untold at 1 second and told by 3, so a quick
        // choice doesn't spoil the coin.
        Assert.False(game.Sees(told));
        game.Advance(2);
        Assert.True(game.Sees(told));
    }
}
