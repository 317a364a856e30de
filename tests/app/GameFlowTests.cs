/*
 * Checks the order in which GameFlowManager moves from state to state and whom it tells. Begin
 * registers two followers, which write each call into the shared list said; the tests then set
 * states or dispatch signals and compare that list or the current state. Time passes only through
 * game.Advance, which makes the wait for the backend exact.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class GameFlowTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();
    private readonly List<string> said = [];

    public void Dispose() => game.Dispose();

    private sealed class Follower(string name, List<string> said) : IGameFlowFollower
    {
        /// <summary>
        /// Writes down the manager's current state and not next, which shows that the call comes
        /// before the change.
        /// </summary>
        public void DoBeforeGameFlowStateChange(GameFlowState next) => said.Add($"{name} leaves {GameFlowManager.Instance.GetCurrentGameFlowState}");
        public void DoAfterGameFlowStateChange(int propertyId) => said.Add($"{name} enters {GameFlowManager.Instance.GetCurrentGameFlowState}");
    }

    private GameFlowManager Begin()
    {
        var flow = GameFlowManager.Instance;
        flow.InitUIController(new Follower("ui", said));
        // One follower is not enough: nothing may move until the match has been registered as
        // well.
        Assert.Empty(said);
        flow.InitPhysicsSceneManager(new Follower("match", said));
        return flow;
    }

    [Fact]
    public void The_lobby_opens_once_when_match_and_interface_are_ready()
    {
        var flow = Begin();
        flow.SetCurrentGameFlowState(GameFlowState.eLobbyState);
        Signals.Get<LobbyPanelSignals>().Dispatch(SignalHolderForLobbyPanel.eOnTourClick);
        // Match goes before interface both in leaving and in entering, and the tour click adds no
        // second round.
        Assert.Equal(["match leaves eSplashState", "ui leaves eSplashState", "match enters eLobbyState", "ui enters eLobbyState"], said);
        Assert.Equal(GameFlowState.eSplashState, flow.GetPrevGameFlowState);
    }

    [Theory]
    [InlineData(9, GameFlowState.eMatchResultState)]
    [InlineData(11, GameFlowState.eLobbyState)]
    public void After_a_match_the_result_waits_ten_seconds_for_the_backend(double seconds, GameFlowState expected)
    {
        // Nine seconds is within the wait, so the result appears. After eleven the lobby is
        // already open, and the late profile must not pull the player out of it.
        var flow = Begin();
        Signals.Get<VsWindowSignals>().Dispatch(VsWindowSignals.MatchOver);
        Assert.Equal(GameFlowState.eWaitingForProfileUpdateAfterMatchEnd, flow.GetCurrentGameFlowState);
        game.Advance(seconds);
        UserSession.Instance.Earnings.UpdateDataAfterMatchOver(10, 1, 1, null, 0);
        game.Advance(5);
        Assert.Equal(expected, flow.GetCurrentGameFlowState);
    }

    [Fact]
    public void A_private_room_shows_its_result_at_once()
    {
        var flow = Begin();
        BackendTables.Tell();
        new SceneObject(nameof(MatchFlow)).Add<MatchFlow>().Start.BeginRoomMatch("ABCD", nameof(StadiumName.Outdoor_Mumbai), isOwn: true);
        Signals.Get<CustomRoomVsWindowSignals>().Dispatch(VsWindowSignals.MatchOver);
        Assert.Equal(GameFlowState.eMatchResultState, flow.GetCurrentGameFlowState);
    }
}
