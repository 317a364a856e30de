/*
 * Takes one player's game through login, search, toss, scripted play and result on a
 * SimulatedNetwork. The constructor starts Begin without waiting for it; after that, signals and
 * flow.After carry the game on while the owner advances the network and polls properties such as
 * IsOver and IsSettled. The game's services are static instances, so reads from outside go through
 * In, which enters this rival's game first. Close drops the game in the middle of whatever it is
 * doing, and Return opens a new one on the same data folder to settle what was left.
 */
using Api;
using Quorvale.Engine;
using Quorvale.Tests;
using Quorvale.Tests.Network;

namespace Quorvale.Bench;

/// <summary>A whole game without its screens: its player looks for an opponent, plays him, and sees what it has brought.</summary>
internal sealed class Rival
{
    /// <summary>Seconds after which a window for searches closes by itself.</summary>
    private const float LongestSearch = 30;

    private readonly SimulatedNetwork network;
    private readonly int seed;
    private readonly string folder;
    /// <summary>
    /// Set in the part of Begin that runs before its first await, and so normally there when the
    /// constructor returns.
    /// </summary>
    private MatchFlow flow = null!;
    /// <summary>
    /// Begin sets hasReturned on the first start too, but it matters only once hasClosed is set.
    /// The field word holds the verdict brought by Settled, for when the flow has no result of its
    /// own.
    /// </summary>
    private bool hasClosed, hasReturned, word;
    private FinalScore? result;

    public Rival(SimulatedNetwork network, int seed)
    {
        (this.network, this.seed) = (network, seed);
        Game = network.NewGame(seed);
        folder = Game.Host.DataFolder;
        _ = Begin(looksForMatch: true);
    }

    public Game Game { get; private set; }

    /// <summary>What he has changed in his game.</summary>
    public Action<PhysicsSceneManager>? Change { get; init; }

    public List<string> Book { get; } = [];
    /// <summary>
    /// Grows with logged errors and with the exception that stopped Begin, if there was one.
    /// </summary>
    public string Complaint { get; private set; } = "";
    public bool IsPlaying { get; private set; }

    /// <summary>He has found nobody, and gave up.</summary>
    public bool IsAlone { get; private set; }

    /// <summary>
    /// Stays "closed" until Look replaces it with the way the match was won or with "gone too
    /// long".
    /// </summary>
    public string How { get; private set; } = "closed";
    public bool IsPlayedToItsEnd { get; private set; }
    public int Coins => In(static () => UserSession.Instance.Coins);

    /// <summary>Whoever was not there to see it is told when he returns.</summary>
    public bool HasWon => In(() => flow.Result?.Won) ?? word;

    /// <summary>
    /// Zero until Look has stored a result, which happens through IsOver or HasWon's owner polling
    /// it, so ask IsOver first.
    /// </summary>
    public int Runs => result?.OurRuns ?? 0;

    /// <summary>Nothing more will happen here.</summary>
    public bool IsOver => hasClosed || IsAlone || Look() != null || How == "gone too long";

    /// <summary>The backend's answer has come.</summary>
    public bool IsSettled => result == null ? (!hasClosed || hasReturned) && In(static () => OpenMatch.Kept == null)
        : In(static () => UserSession.Instance.Earnings.mIsMatchEndRewardUpdatedLocally);

    public string State => hasClosed ? "closed"
        : In(() => $"{GameFlowManager.Instance.GetCurrentGameFlowState} {PhysicsSceneManager.Instance?.mCurrentGameState} "
        + $"{PhysicsSceneManager.Instance?.mCurrentGamePlayState} {InterruptHandling.Instance?.GetCurrentStatus} after {Book.Count} balls");

    public void Close()
    {
        // Never set back: IsOver stays true after Return, and without a stored result IsSettled
        // then waits for hasReturned.
        hasClosed = true;
        network.Drop(Game);
    }

    public void Return()
    {
        if (!hasClosed) return;
        // The same seed gives the same device name at login, and the same folder gives the new
        // game what the closed one had stored.
        Game = network.NewGame(seed, folder);
        _ = Begin(looksForMatch: false);
    }

    /// <summary>What the backend has written down.</summary>
    public (int Coins, bool Won, int Runs) Told() => In(() =>
    {
        // These questions go straight to the backend with the player's own token and not over the
        // simulated network. They need a session, so login must have succeeded.
        var login = "Bearer " + UserSession.Instance.Session!.AuthToken;
        var user = Ask(Routes.GetPlayerDetails, null, false).User;
        // At most one match may be written down, or SingleOrDefault throws. With none, the answer
        // is no win and -1 runs.
        var match = Ask(Routes.GetMatchHistory, user.Id, 5, "0", 1).MatchHistory.SingleOrDefault();
        return (user.Currencies.Coins, match?.IsWinner ?? false, match?.Runs ?? -1);

        T Ask<T>(Route<T> route, params object?[] values) where T : Google.Protobuf.IMessage<T>, new()
        {
            // The backend takes path and query apart, and the query with its question mark, which
            // Split removes.
            var address = route.Address(values).Split('?', 2);
            return Json.Read<T>(network.Backend.Answer(route.Method, address[0], address.Length > 1 ? "?" + address[1] : "", login).Body);
        }
    });

    /// <summary>After thousands of matches nothing may be left of them.</summary>
    public void Forget() => Directory.Delete(folder, recursive: true);

    private async Task Begin(bool looksForMatch)
    {
        try
        {
            Log.Listener = (level, text) =>
            {
                // Some texts count whatever their level, while anything with "There is no line" is
                // ignored even as an error.
                if ((level == LogLevel.Error || text.Contains("counts") || text.StartsWith("The other device")) && !text.Contains("There is no line"))
                    Complaint += text + " ";
            };
            BackendTables.Tell();
            flow = new SceneObject(nameof(MatchFlow)).Add<MatchFlow>();
            GameFlowManager.Instance.InitPhysicsSceneManager(flow);
            // Hooked up before Connect, so that a verdict arriving from then on is not missed.
            MatchManager.Instance.Line.Settled += told => word = told.WinnerId == UserSession.Instance.UserId;
            var (api, me) = (NetworkService.ApiService, UserSession.Instance);
            // This request and the next are repeated until they bring something, so a failed
            // attempt delays the start instead of ending it.
            while (await api.AuthenticateDeviceAsync($"device {seed}", "", onError: static _ => { }) == null) { }
            User? user;
            while ((user = (await api.GetProfileDetailsAsync(forceUpdate: true, onError: static _ => { }))?.User) == null) { }
            me.UpdateCurrentUser(user);
            NetworkService.Instance.Connect();
            await MatchManager.Instance.Last.Settle();
            hasReturned = true;
            // After Return the game only settles its last match and looks for no new one.
            if (!looksForMatch) return;
            me.MatchPlayed = 12;
            DataContainer.Instance.getGameConfigDataReply = new GetGameConfigDataReply { Config = new GameConfigData { RealPlayerAllowFromMatchNo = 1 } };
            DataContainer.Instance.toursData.currentTourIndex = 0;
            // Whoever is left alone before the match goes on looking.
            MatchManager.Instance.Line.SearchEnded += _ => flow.Start.BeginTourMatch();
            Signals.Get<MatchMakingWindowSignals>().AddListener(what =>
            {
                // Put off through the flow, so that the search is not stopped in the middle of the
                // signal that reports it.
                if (what == MatchMakingWindowSignals.AgainstComputer) flow.After(0, GiveUp);
            });
            MatchManager.Instance.OnAllMatchRelatedDataReceived += _ =>
            {
                // A computer that steps in for whoever did not come is nobody to compare with.
                if (MatchManager.Instance.Opponent is { IsPlayer: true }) Signals.Get<MatchMakingWindowSignals>().Dispatch(MatchMakingWindowSignals.Ready);
                else GiveUp();
            };
            Signals.Get<LoadingPanelSignalsForComplete>().AddListener(() => flow.After(1, Toss));
            flow.Start.BeginTourMatch();
            // This timer is not cancelled when a player is found; GiveUp then sees a real opponent
            // and returns at once.
            flow.After(LongestSearch, GiveUp);
        }
        catch (Exception error) { Complaint += error; }
    }

    private void GiveUp()
    {
        if (MatchManager.Instance.Opponent is { IsPlayer: true }) return;
        IsAlone = true;
        MatchManager.Instance.StopSearch();
    }

    private void Toss()
    {
        // Only the winner of the toss chooses, batting when the seed divides by three: seed 6
        // bats, seed 7 bowls.
        if (flow.Toss.Side == PlayerState.eNone && flow.Toss.WeWon)
            flow.Toss.ChooseFirst(seed % 3 == 0 ? PlayerState.eBattingTeam : PlayerState.eBowlingTeam, sendMsg: true);
        if (flow.Toss.Side == PlayerState.eNone)
        {
            // The side is not known yet, so it looks again every half second.
            flow.After(0.5f, Toss);
            return;
        }
        // No window is there to close the intro and the toss, so the signal is sent until the flow
        // has left both states.
        while (GameFlowManager.Instance.GetCurrentGameFlowState is GameFlowState.eStadiumIntroState or GameFlowState.eTossState)
            Signals.Get<VsWindowSignals>().Dispatch(VsWindowSignals.GoOn);
        // It may have ended before it began.
        if (PhysicsSceneManager.Instance is not { } match) return;
        // Change is set by an initialiser, after the constructor has already started Begin. It is
        // in time because it is first read here, before the scripted player is added.
        Change?.Invoke(match);
        // Even seeds play well and odd ones fairly, so two rivals with neighbouring seeds differ
        // in skill.
        match.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (match, Skill.Of(seed % 2 == 0 ? "good" : "fair"), seed));
        // One entry for each scored ball, which lets State give Book.Count as the number of balls.
        match.BallScored += () =>
            Book.Add($"{match.mScoreManager.currentBallResult} {match.mScoreManager.currentBallTotalRun} {match.mScoreManager.totalScore}/{match.mScoreManager.totalWickets}");
        IsPlaying = true;
    }

    /// <summary>
    /// The first result found is kept and not looked up again, even if the game goes on to
    /// something else.
    /// </summary>
    private FinalScore? Look() => result ??= In(() =>
    {
        // Back in the lobby without a result, the match is lost to this player. IsOver calls Look
        // before it compares How, so it sees this text in the same call.
        if (flow.Result == null && GameFlowManager.Instance.GetCurrentGameFlowState == GameFlowState.eLobbyState) How = "gone too long";
        // A result alone is not enough: the flow must also have reached the result or the lobby.
        if (flow.Result is not { } now
            || GameFlowManager.Instance.GetCurrentGameFlowState is not (GameFlowState.eMatchResultState or GameFlowState.eLobbyState))
            return null;
        (How, IsPlayedToItsEnd) = (GameFlowManager.Instance.mGameWinThrough.ToString(), !now.Forfeited);
        return now;
    });

    /// <summary>
    /// The function must read all it needs before it returns, because another rival's game may be
    /// entered afterwards.
    /// </summary>
    private T In<T>(Func<T> look)
    {
        Game.Enter();
        return look();
    }
}
