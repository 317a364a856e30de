using Api;
using Quorvale.Engine;

namespace Quorvale.Tests.Network;

/// <summary>
/// Two players meet before their real screens, and at a certain moment something goes wrong for one of them, or for both. Whatever it is: nobody
/// waits for ever, both and the backend tell of the same result, it is paid once, and whoever is left behind reads why.
/// </summary>
public sealed class Encounter : IDisposable
{
    private const int CoinsAtFirst = 500, Fee = 50;
    private const double LongestMatch = 900, LookEvery = 0.1;

    /// <summary>What may go wrong: what happens to whom, and for how many seconds.</summary>
    public static readonly SortedDictionary<string, Action<Encounter, Side>> Mishaps = new()
    {
        ["short cut"] = static (all, one) => all.network.Cut(one.Game!, 2),
        ["long cut"] = static (all, one) => all.network.Cut(one.Game!, 12),
        ["no line"] = static (all, one) => all.network.Cut(one.Game!, 100),
        ["closed"] = static (_, one) => one.Close(backIn: 8),
        ["killed"] = static (_, one) => one.Close(backIn: 8, isKilled: true),
        ["gone"] = static (_, one) => one.Close(backIn: 200, isKilled: true),
        ["minimised"] = static (all, one) => all.network.Minimise(one.Game!, 4),
        ["put away"] = static (all, one) => all.network.Minimise(one.Game!, 45),
        ["slow"] = static (all, _) => (all.network.Delay, all.network.Lost, all.network.Late, all.network.Doubled) = (0.3, 12, 15, 12),
        ["both short"] = static (all, _) => all.sides.ForEach(each => all.network.Cut(each.Game!, 3)),
        ["both long"] = static (all, _) => all.sides.ForEach(each => all.network.Cut(each.Game!, 45)),
        ["both away"] = static (all, _) => all.sides.ForEach(each => all.network.Minimise(each.Game!, 6)),
        ["idle"] = static (_, one) => one.IsIdle = true,
        ["leaves"] = static (_, one) => one.Leaves = true,
    };

    /// <summary>Where a match stands, as one player sees it.</summary>
    public static readonly Dictionary<string, Func<bool>> Moments = new()
    {
        ["found"] = static () => Flow == GameFlowState.eLobbyState,
        ["loading"] = static () => Flow == GameFlowState.eStadiumLoadingState,
        ["introduction"] = static () => Flow == GameFlowState.eStadiumIntroState,
        ["toss"] = static () => Flow == GameFlowState.eTossState,
        ["openers"] = static () => Match is { } match && Chooses && match.Innings.ballCounter == 0,
        ["aim"] = static () => Match is { IsBowling: true, mCurrentGamePlayState: GamePlayState.eBowlingControlSelection },
        ["await ball"] = static () => Match is { IsBatting: true, mCurrentGamePlayState: GamePlayState.eBowlingControlSelection },
        ["bowler runs"] = static () => Match is { IsBowling: true, mCurrentGamePlayState: GamePlayState.eBowlerRunnerUp },
        ["sees bowler"] = static () => Match is { IsBatting: true, mCurrentGamePlayState: GamePlayState.eBowlerRunnerUp },
        ["ball bowled"] = static () => Match is { IsBowling: true, mCurrentGamePlayState: GamePlayState.eBowlerThrowBall },
        ["ball comes"] = static () => Match is { IsBatting: true, mCurrentGamePlayState: GamePlayState.eBowlerThrowBall },
        ["hit away"] = static () => Match is { IsBowling: true, mCurrentGamePlayState: GamePlayState.eBallInField },
        ["runs"] = static () => Match is { IsBatting: true, mCurrentGamePlayState: GamePlayState.eBallInField } match && match.Runs.totalCountThroughRunning > 0,
        ["film"] = static () => Match is { mCurrentGamePlayState: GamePlayState.eDroneUmpireState },
        ["after ball"] = static () => Match is { mCurrentGamePlayState: GamePlayState.eRelaxState },
        ["next batter"] = static () => Match is { IsBatting: true } match && Chooses && match.Innings.ballCounter > 0,
        ["next bowler"] = static () => Match is { IsBowling: true } match && Chooses && match.Innings.ballCounter > 0,
        ["break"] = static () => Flow == GameFlowState.eFirstInningOverState,
        ["last ball"] = static () => Match is { mCurrentGamePlayState: GamePlayState.eBowlerThrowBall, Fixture.mFirstInningOver: true } match && match.Innings.ballCounter == match.Fixture.mOverLimit * 6 - 1,
        ["decided"] = static () => Match is { } match && match.scoreboard.Judge.Ruling != null,
        ["result"] = static () => Flow == GameFlowState.eMatchResultState,
    };

    private readonly SimulatedNetwork network;
    private readonly List<Side> sides;
    private readonly Func<bool> moment;
    private readonly Action<Encounter, Side> mishap;

    public Encounter(string moment, string mishap, int seed = 1)
    {
        (this.moment, this.mishap) = (Moments[moment], Mishaps[mishap]);
        network = new SimulatedNetwork(seed, dataFolder: ScratchFolder.New()) { FrameSeconds = 1 / 20.0 };
        sides = [new Side(this, seed * 2), new Side(this, seed * 2 + 1)];
    }

    /// <summary>What must not be.</summary>
    public List<string> Faults { get; } = [];

    /// <summary>In a few words: how it ended, and how long the other one had to wait.</summary>
    public string Story { get; private set; } = "it never came to that";

    private static GameFlowState Flow => GameFlowManager.HasInstance ? GameFlowManager.Instance.GetCurrentGameFlowState : GameFlowState.eNone;
    private static PhysicsSceneManager? Match => PhysicsSceneManager.Instance;
    private static bool Chooses => Game.Current.Sees("selection");

    public void Dispose()
    {
        Log.Listener = null;
        network.Dispose();
    }

    /// <returns>Whether the moment ever came.</returns>
    public bool Play()
    {
        if (!Go(200, () => sides.TrueForAll(static side => side.IsAtTours))) throw new TimeoutException($"They never came so far: {Where}");
        foreach (var side in sides) side.LookForMatch();
        Side? struck = null;
        if (!Go(LongestMatch, () => (struck = sides.Find(side => side.HasOpponent && side.In(moment))) != null || sides.TrueForAll(static side => side.IsHome))) Faults.Add($"they hang before anything happens: {Where}");
        if (struck == null) return false;
        var (other, began) = (sides.Find(side => side != struck)!, network.Now);
        foreach (var side in sides) side.ForgetWaiting();
        mishap(this, struck);
        if (!Go(LongestMatch, () => other.IsHome)) Faults.Add($"the other one is never back in his lobby: {Where}");
        var after = network.Now - began;
        if (!Go(LongestMatch, () => struck.IsHome)) Faults.Add($"he himself is never back in his lobby: {Where}");
        // Whoever has no line yet learns it later.
        Go(120, () => !sides.Exists(side => network.IsOffline(side.Game!)));
        Go(20, static () => false);
        Audit();
        Story = FormattableString.Invariant($"{sides.Find(static side => side.How != "")?.How ?? "no result"}; the other one was home after {after:0} s, waited {other.Longest:0} s at {other.LongestAt}, and read {string.Join(", ", other.Read)}; he himself read {string.Join(", ", struck.Read)}");
        return true;
    }

    private string Where => string.Join(" || ", sides);

    private bool Go(double seconds, Func<bool> isOver)
    {
        var (end, nextLook) = (network.Now + seconds, network.Now);
        while (network.Now < end && !isOver())
        {
            network.Advance();
            if (network.Now < nextLook) continue;
            nextLook = network.Now + LookEvery;
            foreach (var side in sides) side.Live();
        }
        return isOver();
    }

    private void Audit()
    {
        if (network.Backend.Realtime.Running is > 0 and var left) Faults.Add($"{left} matches still go on");
        var books = sides.ConvertAll(static side => side.Told());
        var (one, two) = (books[0], books[1]);
        // Until his first victory a player gets back what he has lost.
        if ((Math.Min(one.Coins, two.Coins), Math.Max(one.Coins, two.Coins)) is not ((CoinsAtFirst - Fee or CoinsAtFirst, CoinsAtFirst + Fee) or (CoinsAtFirst, CoinsAtFirst))) Faults.Add($"{one.Coins} and {two.Coins} coins: the pot was not divided");
        if (one.Matches != two.Matches || one.Matches > 1) Faults.Add($"{one.Matches} and {two.Matches} matches in their histories");
        if ((one.Runs, one.TheirRuns) != (two.TheirRuns, two.Runs)) Faults.Add($"{one.Runs}:{one.TheirRuns} and {two.Runs}:{two.TheirRuns} runs");
        if (one.Won && two.Won || one.Won != one.Coins > CoinsAtFirst || two.Won != two.Coins > CoinsAtFirst) Faults.Add($"won {one.Won} and {two.Won}, with {one.Coins} and {two.Coins} coins");
        foreach (var (side, book) in sides.Zip(books))
        {
            if (side.Purse != book.Coins) Faults.Add($"{side.Name} reads {side.Purse} coins and has {book.Coins}");
            if (side.Shown is { } shown && shown.Won != book.Won) Faults.Add($"{side.Name} sees won {shown.Won}, and the backend says {book.Won}");
            if (side.Shown is { Forfeited: false } score && (score.OurRuns, score.TheirRuns) != (book.Runs, book.TheirRuns)) Faults.Add($"{side.Name} sees {score.OurRuns}:{score.TheirRuns}, and the backend says {book.Runs}:{book.TheirRuns}");
            if (side.Shown == null && book.Matches > 0 && !side.Read.Exists(static news => news.Contains("YOUR LAST MATCH"))) Faults.Add($"{side.Name} was never told how it ended");
            if (side.In(static () => OpenMatch.Kept != null)) Faults.Add($"{side.Name} still keeps an open match");
        }
    }

    /// <summary>One of the two, before his own screen. He answers what he is asked.</summary>
    public sealed class Side(Encounter all, int seed)
    {
        private static readonly string[] Answers =
            ["CONFIRM", "CRICKET FAN", "PLAY AS GUEST", "CONTINUE", "Retry", "popup button", "BAT", "BOWL", "OK", "COLLECT", "CLAIM", "EXIT TO LOBBY"];

        private string folder = "", standing = "";
        private double standsSince, backAt;
        private bool hasBegun, hasLooked;

        public Game? Game { get; private set; } = all.network.NewGame(seed);
        public string Name => seed % 2 == 0 ? "the first" : "the second";
        public bool IsIdle { get; set; }
        public bool Leaves { get; set; }

        /// <summary>The longest time in which nothing changed before his eyes.</summary>
        public double Longest { get; private set; }
        public string LongestAt { get; private set; } = "";

        /// <summary>What he was told when something was wrong.</summary>
        public List<string> Read { get; } = [];
        public FinalScore? Shown { get; private set; }
        public string How { get; private set; } = "";
        public int Purse => In(static () => UserSession.Instance.Coins);

        public bool IsAtTours => Game != null && In(static () => Flow == GameFlowState.eLobbyState && UIFrame.Instance?.GetCurrentWindow() is TourWindow);
        public bool HasOpponent => Game != null && In(static () => MatchManager.Instance.Opponent is { IsPlayer: true });

        /// <summary>He has come back into his lobby, and stays there.</summary>
        public bool IsHome { get; private set; }
        private bool hasMet;

        public override string ToString() => Game == null ? "closed" : standing;

        public void ForgetWaiting() => (Longest, standsSince) = (0, all.network.Now);

        public T In<T>(Func<T> look)
        {
            Game!.Enter();
            return look();
        }

        public void Close(double backIn, bool isKilled = false)
        {
            Game!.Enter();
            if (!isKilled)
            {
                // Whoever is asked means it.
                Game.Host.MayClose?.Invoke();
                Game.Dispose();
            }
            else all.network.Drop(Game);
            (Game, backAt, hasBegun) = (null, all.network.Now + backIn, false);
        }

        public void LookForMatch() => hasLooked = true;

        public void Live()
        {
            if (Game == null)
            {
                if (all.network.Now < backAt) return;
                Game = all.network.NewGame(seed, folder);
            }
            Game.Enter();
            if (!hasBegun) Begin();
            Watch();
            hasMet |= MatchManager.Instance.Opponent is { IsPlayer: true };
            IsHome |= hasLooked && Flow == GameFlowState.eLobbyState && (UIFrame.Instance?.GetCurrentWindow() is LobbyWindow || hasMet && UIFrame.Instance?.GetCurrentWindow() is TourWindow);
            if (IsHome) return;
            IsIdle &= Shown == null;
            if (IsIdle && PhysicsSceneManager.Instance is { } still) still.Object.Get<ScriptedPlayer>()?.Destroy();
            if (IsIdle) return;
            if (PhysicsSceneManager.Instance is { } match && match.Object.Get<ScriptedPlayer>() == null)
                match.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (match, Skill.Of("fair"), seed));
            Doorstep.Agree();
            if (Leaves && (Press("YES") || Press("leave"))) return;
            if (!hasLooked && Flow == GameFlowState.eLobbyState && GoToTours()) return;
            if (hasLooked && Press("play tour")) return;
            foreach (var answer in Answers)
                if (Press(answer)) return;
        }

        private void Begin()
        {
            (hasBegun, folder) = (true, Game!.Host.DataFolder);
            Log.Listener = (level, text) => { if ((level == LogLevel.Error || text.StartsWith("The other device") || text.Contains("hung in")) && !text.Contains("There is no line")) all.Faults.Add($"{Name}: {text}"); };
            MainScene.LoadLoadingScene();
        }

        private bool GoToTours()
        {
            if (DataContainer.Instance.getGameConfigDataReply?.Config is not { } config) return false;
            (config.RealPlayerAllowFromMatchNo, UserSession.Instance.MatchPlayed) = (4, 12);
            return Press("PLAY");
        }

        private void Watch()
        {
            var now = all.network.Now;
            var status = InterruptHandling.Instance?.GetCurrentStatus ?? default;
            var here = $"{Flow} {UIFrame.Instance?.GetCurrentWindow()?.ScreenId} {Match?.mCurrentGameState} {Match?.mCurrentGamePlayState} {status}";
            if (here != standing) (standing, standsSince) = (here, now);
            if (now - standsSince > Longest && !IsHome) (Longest, LongestAt) = (now - standsSince, here);
            if (Game!.Sees("InterruptWindow") || status != default) Note(status.ToString());
            foreach (var news in new[] { "They left the field.", "They did not come back in time.", "You were away for too long.", "MATCH CALLED OFF", "YOUR OPPONENT FORFEITED", "THE CONNECTION WAS LOST", "YOU LEFT YOUR LAST MATCH: IT IS LOST", "YOU HAVE WON YOUR LAST MATCH", "YOUR LAST MATCH WAS CALLED OFF" })
                if (Game!.Sees(news)) Note(news);
            if (Flow != GameFlowState.eMatchResultState || Game!.Find<MatchFlow>() is not { Result: { } result }) return;
            (Shown, How) = (result, GameFlowManager.Instance.mGameWinThrough.ToString());
        }

        private void Note(string news)
        {
            if (!Read.Contains(news)) Read.Add(news);
        }

        private bool Press(string what)
        {
            if (!Game!.Reaches(what) || Game!.See(what) is not Pressable { IsEnabled: true } button) return false;
            button.Click();
            return true;
        }

        /// <summary>What the backend has written down.</summary>
        public (int Coins, int Matches, bool Won, int Runs, int TheirRuns) Told() => In(() =>
        {
            var login = "Bearer " + UserSession.Instance.Session!.AuthToken;
            var user = Ask(Routes.GetPlayerDetails, null, false).User;
            var matches = Ask(Routes.GetMatchHistory, user.Id, 5, "0", 1).MatchHistory;
            return (user.Currencies.Coins, matches.Count, matches is [{ IsWinner: true }, ..], matches is [var last, ..] ? last.Runs : 0, matches is [{ Opponent: { } rival }, ..] ? rival.Runs : 0);

            T Ask<T>(Route<T> route, params object?[] values) where T : Google.Protobuf.IMessage<T>, new()
            {
                var address = route.Address(values).Split('?', 2);
                return Json.Read<T>(all.network.Backend.Answer(route.Method, address[0], address.Length > 1 ? "?" + address[1] : "", login).Body);
            }
        });
    }
}
