/*
 * Plays several games against one backend on a simulated network, with seeded chance choosing the
 * deeds, to catch wrong friend states, hangs and purses that do not add up. Play leads through it:
 * it waits for the lobbies, makes friends, lets the guests live for the given time, sends them
 * home and compares the books. Go moves the clock and at each look calls Guest.Live, then Watch.
 * Live first enters its guest's game, because the Instance properties belong to the game entered
 * last. Troubles found are added to Faults without ending the run, so the caller must read that
 * list.
 */
using Api;
using Quorvale.Backend;
using Quorvale.Engine;

namespace Quorvale.Tests.Network;

/// <summary>
/// Friends who spend an evening together, each before a game of his own. They come and go, challenge, reject, play, lose their line, and want
/// revenge. All the time somebody watches that each sees the truth about the others, and that nobody waits for ever.
/// </summary>
public sealed class Evening : IDisposable
{
    /// <summary>A friend's state may be wrong for so long; a little more for the way of the news.</summary>
    private const double LongestLie = 2.1;

    /// <summary>
    /// In seconds of the network's clock. Lies are timed no finer than this, because Watch runs
    /// only at a look.
    /// </summary>
    private const double LookEvery = 0.1;

    private readonly SimulatedNetwork network;
    private readonly Guest[] guests;

    /// <summary>Whose line is broken changes what can be known, and from when on.</summary>
    private readonly Dictionary<(Guest, Guest, bool), double> liesSince = [];
    /// <summary>
    /// Until this is set Go leaves Watch out, for the friend lists do not hold the others yet.
    /// </summary>
    private bool areFriends;

    public Evening(int games, int seed)
    {
        network = new SimulatedNetwork(seed, dataFolder: ScratchFolder.New()) { FrameSeconds = 1 / 30.0 };
        // The network must stand first, because each Guest asks it for a game while he is being
        // made. With seed 3 the guests get 300, 301, 302 and so on.
        guests = [.. Enumerable.Range(0, games).Select(number => new Guest(this, number, seed * 100 + number))];
    }

    /// <summary>What was seen that must not be.</summary>
    public List<string> Faults { get; } = [];

    /// <summary>What they did, and how often.</summary>
    public SortedDictionary<string, int> Deeds { get; } = [];

    /// <summary>The longest time for which a game showed a friend as he was not.</summary>
    public double WorstLie { get; private set; }

    public void Dispose()
    {
        Log.Listener = null;
        network.Dispose();
    }

    public void Play(double seconds)
    {
        // 600 is a point on the network's clock, not a span. When it passes, the fault is noted
        // and the evening goes on.
        if (!Go(until: 600, () => guests.All(static guest => guest.IsInLobby))) Faults.Add("not everybody came into his lobby");
        MakeFriends();
        // Nobody lives during these seconds; they give the news from MeetAll time to arrive before
        // Watch begins to judge.
        network.Advance(5);
        areFriends = true;
        var end = network.Now + seconds;
        foreach (var guest in guests) guest.GoesOut = true;
        Go(end, static () => false);
        // Nobody begins anything new; what goes on comes to its end.
        foreach (var guest in guests) guest.GoesHome = true;
        // GoesHome also makes Live reopen a closed game at once and keeps it from calling
        // Vanishes, so CompareBooks finds each guest with a game.
        if (!Go(end + 1500, () => guests.All(static guest => guest.IsInLobby)))
            Faults.Add("an hour later not everybody is back: " + string.Join(", ", guests.Where(static guest => !guest.IsInLobby)));
        network.Advance(10);
        CompareBooks();
    }

    /// <summary>
    /// The goal is tested at each step, not just at a look, and once more at the end, so one
    /// reached in the last step still counts.
    /// </summary>
    private bool Go(double until, Func<bool> isOver)
    {
        for (var nextLook = network.Now; network.Now < until && !isOver();)
        {
            network.Advance();
            if (network.Now < nextLook) continue;
            nextLook = network.Now + LookEvery;
            foreach (var guest in guests) guest.Live(network.Now);
            if (areFriends) Watch();
        }
        return isOver();
    }

    private void Do(string deed) => Deeds[deed] = Deeds.GetValueOrDefault(deed) + 1;

    /// <summary>
    /// Guests 0, 1 and 2 make the pairs 0-1, 0-2 and 1-2. One asks by Vid and the other answers by
    /// Id, since a request from one side alone makes no friends. Both must be known by now.
    /// </summary>
    private void MakeFriends()
    {
        foreach (var one in guests)
            foreach (var other in guests.Where(other => other.Number > one.Number))
            {
                one.Ask(Routes.AddFriends, new AddFriendsRequest { Usernames = { other.Vid } });
                other.Ask(Routes.AddFriends, new AddFriendsRequest { Ids = { one.Id } });
            }
        foreach (var guest in guests) guest.MeetAll();
    }

    /// <summary>Compares what each game shows of each friend with what that friend does.</summary>
    private void Watch()
    {
        foreach (var viewer in guests)
            foreach (var friend in guests)
            {
                var hasLine = viewer.IsThere;
                // When the viewer's line breaks or returns, a different answer becomes the right
                // one, so the lie timed under the other state is forgotten.
                liesSince.Remove((viewer, friend, !hasLine));
                // IsInLobby must be tested before Sees, which needs an open game. Without a line
                // the viewer is right only if he shows the friend as away.
                if (viewer == friend || !viewer.IsInLobby || viewer.Sees(friend) == (hasLine ? friend.Truth : "away"))
                {
                    liesSince.Remove((viewer, friend, hasLine));
                    continue;
                }
                // A lie first seen at 10.0 is stored with that time and has length zero; still
                // there at 12.2 it is 2.2 long and becomes a fault.
                var since = liesSince.TryGetValue((viewer, friend, hasLine), out var first) ? first : liesSince[(viewer, friend, hasLine)] = network.Now;
                WorstLie = Math.Max(WorstLie, network.Now - since);
                if (network.Now - since < LongestLie || !double.IsFinite(since)) continue;
                Faults.Add($"at {network.Now:0.0}: {viewer.Number} sees {friend.Number} as {viewer.Sees(friend)}, but he is {friend.Truth}");
                // Marks the lie as reported. Now minus infinity is below LongestLie and leaves
                // WorstLie alone, so there is no second fault until the view comes right or the
                // line changes.
                liesSince[(viewer, friend, hasLine)] = double.PositiveInfinity;
            }
    }

    /// <summary>No match goes on, nothing is owed, and each game knows what its player has.</summary>
    private void CompareBooks()
    {
        if (network.Backend.Realtime.Running is > 0 and var left) Faults.Add($"{left} matches still go on");
        foreach (var guest in guests)
        {
            if (network.Backend.Do("", call => RoomPrice.IsOwed(call, guest.Id))) Faults.Add($"{guest.Number} has paid for a room without a match");
            // One purse comes straight from the backend, the other from the running game's memory,
            // so a booking the game never heard of shows up here.
            var (told, known) = (guest.Ask(Routes.GetPlayerDetails, null, false).User.Currencies, guest.Purse);
            if ((told.Coins, told.Gems) != known) Faults.Add($"{guest.Number} has {told.Coins} coins and {told.Gems} gems, but reads {known}");
        }
    }

    private sealed class Guest(Evening evening, int number, int seed)
    {
        private readonly Chance chance = new(seed);
        private Game? game = evening.network.NewGame(seed);
        private string folder = "", standing = "";
        /// <summary>
        /// Points on the network's clock. An infinite standsSince means that this wait has been
        /// reported.
        /// </summary>
        private double nextDeed, backAt, standsSince, looksAwayUntil;
        private bool hasBegun, ignores, leaves;

        public int Number => number;
        public string Id { get; private set; } = "";
        public string Vid { get; private set; } = "";

        /// <summary>He may challenge, leave, and lose his line.</summary>
        public bool GoesOut { get; set; }
        public bool GoesHome { get; set; }

        private SimulatedNetwork Network => evening.network;

        /// <summary>His game has a line to the others.</summary>
        public bool IsThere => game != null && !Network.IsOffline(game) && In(static () => TCPConnection.Instance.IsOnline);

        /// <summary>
        /// Id is filled in by Live after the login, so a guest whom Live has not yet recognised is
        /// not in the lobby, whatever his window shows.
        /// </summary>
        public bool IsInLobby => game != null && Id != ""
            && In(static () => GameFlowManager.HasInstance && GameFlowManager.Instance.GetCurrentGameFlowState == GameFlowState.eLobbyState
            && UIFrame.Instance?.GetCurrentWindow() is LobbyWindow or UIFriendSystem);

        /// <summary>
        /// What friends ought to see. The lobby state alone does not mean free: with a matchmaking
        /// or challenge window open he counts as playing.
        /// </summary>
        public string Truth => !IsThere ? "away"
            : In(static () => GameFlowManager.HasInstance ? GameFlowManager.Instance.GetCurrentGameFlowState : GameFlowState.eSplashState) switch
        {
            GameFlowState.eSplashState => "free",
            GameFlowState.eLobbyState =>
                In(static () => UIFrame.Instance?.GetCurrentWindow() is MatchMakingWindow or ChallengePopup or CustomRoomMatchMaking) ? "playing" : "free",
            _ => "playing",
        };

        private string Login => In(static () => "Bearer " + UserSession.Instance.Session!.AuthToken);

        public (int, int) Purse => In(static () => (UserSession.Instance.Coins, UserSession.Instance.Gems));

        public override string ToString() => $"{number} at {standing}";

        /// <summary>
        /// Being offline is asked first, so a friend who is offline but still marked as playing
        /// counts as away.
        /// </summary>
        public string Sees(Guest friend) => In(() => DataContainer.Instance.friendsData.StateOf(friend.Id) switch { { isOnline: false } => "away",
            { IsPlaying: true } => "playing", _ => "free" });

        /// <summary>
        /// Hands the request to the backend itself instead of going through the game's service, but
        /// borrows the login of the running game, which must therefore have a session.
        /// </summary>
        public TReply Ask<TRequest, TReply>(Route<TRequest, TReply> route, TRequest request)
            where TRequest : Google.Protobuf.IMessage<TRequest>, new() where TReply : Google.Protobuf.IMessage<TReply>, new() =>
            Json.Read<TReply>(Network.Backend.Answer(route.Method, route.Address(), "", Login, Json.Write(request)).Body);

        /// <summary>
        /// The backend takes path and query apart, so the address is split at its first question
        /// mark; without one the query is empty.
        /// </summary>
        public TReply Ask<TReply>(Route<TReply> route, params object?[] values) where TReply : Google.Protobuf.IMessage<TReply>, new()
        {
            var address = route.Address(values).Split('?', 2);
            return Json.Read<TReply>(Network.Backend.Answer(route.Method, address[0], address.Length > 1 ? address[1] : "", Login).Body);
        }

        public void MeetAll() => In(static () =>
        {
            _ = DataContainer.Instance.friendsData.GetFriendsList();
            RequestData.SetOnline();
            return true;
        });

        /// <summary>One deed now and then, as people do.</summary>
        public void Live(double now)
        {
            if (game == null)
            {
                if (now < backAt && !GoesHome) return;
                // The same folder as before, so that the new game finds what the closed one stored
                // there.
                game = Network.NewGame(seed, folder);
                hasBegun = false;
            }
            if (now < looksAwayUntil)
            {
                // A minimised game cannot get on, so this time must not count as waiting in
                // CheckPatience.
                standsSince = now;
                return;
            }
            game.Enter();
            if (!hasBegun)
            {
                Log.Listener = (level, text) =>
                {
                    // A missing line is part of the evening; other errors in the log are faults.
                    if (level == LogLevel.Error && !text.Contains("There is no line")) evening.Faults.Add($"at {Network.Now:0}: {this}: {text}");
                };
                MainScene.LoadLoadingScene();
                (hasBegun, folder) = (true, game.Host.DataFolder);
            }
            if (Id == "" && UserSession.Instance.Session != null && UserSession.Instance.PlayerVID != "")
                (Id, Vid) = (UserSession.Instance.UserId, UserSession.Instance.PlayerVID);
            // Without a player of its own yet, the match is new to this game. Two guests in one
            // match therefore count as two begun.
            if (PhysicsSceneManager.Instance is { } match && match.Object.Get<ScriptedPlayer>() == null)
            {
                evening.Do("match begun");
                // The seed is a multiple of 100 plus the guest's number, so even numbers play well
                // and odd ones fairly: 300 is good, 301 is fair.
                match.Object.Add<ScriptedPlayer>(player =>
                    (player.Match, player.Skill, player.Seed) = (match, Skill.Of(seed % 2 == 0 ? "good" : "fair"), seed));
            }
            // Must come before the pause between deeds, or a wait would be noticed only when the
            // next deed is due.
            CheckPatience(now);
            if (now < nextDeed) return;
            nextDeed = now + chance.Float(0.3f, 2.5f);
            if (GoesOut && !GoesHome && Vanishes(now)) return;
            Act();
        }

        /// <summary>Where a clock runs, it ends in time; elsewhere something always goes on.</summary>
        private void CheckPatience(double now)
        {
            var window = UIFrame.Instance?.GetCurrentWindow();
            var asked = UIFrame.Instance?.IsPanelOpen(nameof(MatchRequest)) ?? false;
            var here =
                $"{(GameFlowManager.HasInstance ? GameFlowManager.Instance.GetCurrentGameFlowState : GameFlowState.eNone)} {window?.ScreenId} {asked} {PhysicsSceneManager.Instance?.mCurrentGamePlayState}"
                + $" {InterruptHandling.Instance?.GetCurrentStatus}";
            // A change in any part of the description counts as progress and starts the wait anew.
            if (here != standing) (standing, standsSince) = (here, now);
            // An open challenge request sets the limit even in the lobby, where waiting otherwise
            // has no end.
            var most = asked ? 10.6 : window switch
            {
                ChallengePopup => 71,
                CustomRoomMatchMaking => 40,
                LobbyWindow or UIFriendSystem => double.MaxValue,
                _ => 100,
            };
            if (now - standsSince < most) return;
            evening.Faults.Add($"at {now:0}: {number} has waited {now - standsSince:0} s: {here}");
            standsSince = double.PositiveInfinity;
        }

        private bool Vanishes(double now)
        {
            // One deed in 200 leads on to a mishap. Of those, 60 in 100 lose the line, and the
            // other 40 are shared evenly between minimising and closing.
            if (!chance.Percent(0.5f)) return false;
            if (chance.Percent(60))
            {
                evening.Do("line lost");
                Network.Cut(game!, chance.Float(0.5f, 25));
                return true;
            }
            if (chance.Percent(50))
            {
                evening.Do("game minimised");
                var seconds = chance.Float(0.5f, 40);
                Network.Minimise(game!, seconds);
                // Keeps Live away from the game for just as long as the network holds it
                // minimised.
                looksAwayUntil = now + seconds;
                return true;
            }
            evening.Do("game closed");
            Network.Drop(game!);
            (game, backAt) = (null, now + chance.Float(5, 180));
            return true;
        }

        private void Act()
        {
            // The decision to ignore lasts as long as the button can be reached; once it is gone,
            // the next challenge is decided afresh.
            if (!Reaches("accept challenge")) ignores = false;
            else if (!ignores)
            {
                // Of 100 challenges about 15 are ignored, 13 rejected and 72 accepted. Having
                // ignored one, he goes on with his other deeds below.
                if (ignores = chance.Percent(15)) evening.Do("challenge not answered");
                else if (chance.Percent(15)) Press("no", "challenge rejected");
                else Press("accept challenge", "challenge accepted");
                return;
            }
            switch (UIFrame.Instance?.GetCurrentWindow())
            {
                case ChallengePopup:
                    if (chance.Percent(4)) Press("no", "left before the room");
                    else if (Reaches("challenge") && chance.Percent(40)) Press("challenge", "ground chosen");
                    else if (Reaches("next ground")) Press(chance.Percent(50) ? "next ground" : "higher level");
                    return;
                case CustomRoomMatchMaking: return;
                // Stands before the case that sends challenges, so that nobody on his way home
                // starts a new one.
                case UIFriendSystem when GoesHome: Press("back"); return;
                case UIFriendSystem when GoesOut && Reaches("challenge friend") && chance.Percent(12): Press("challenge friend", "challenge sent"); return;
                case UIFriendSystem: return;
                case LobbyWindow when GoesOut && !GoesHome && Reaches("FRIENDS"): Press("FRIENDS"); return;
                case LobbyWindow: return;
            }
            // Once made, the decision holds until the match is gone, because leaving takes more
            // than one deed.
            leaves = PhysicsSceneManager.Instance != null && (leaves || GoesOut && chance.Percent(0.3f));
            // The confirming button is tried first, and only it counts as leaving.
            if (leaves && (Press("YES", "match left") || Press("leave"))) return;
            if (!GoesHome && chance.Percent(70) && (Press("accept rematch", "rematch accepted") || Press("rematch", "rematch asked"))) return;
            Doorstep.Agree();
            // The first button that can be pressed ends the deed, so the order of the names
            // decides between several on one screen.
            foreach (var step in new[] { "CONFIRM", "CRICKET FAN", "START PLAYING", "CONTINUE", "Retry", "popup button",
                "OK", "BAT", "BOWL", "COLLECT", "CLAIM" })
                if (Press(step)) return;
            // The low chance leaves time for a rematch to be asked or heard; on the way home he
            // leaves at once.
            if (chance.Percent(GoesHome ? 100 : 20) && !Press("EXIT TO LOBBY")) Press("YOUR NEW LEGEND");
        }

        private bool Reaches(string what) => game!.Reaches(what);

        /// <summary>
        /// False means that nothing was clicked and nothing counted, which lets callers chain
        /// presses with || until one works.
        /// </summary>
        private bool Press(string what, string deed = "")
        {
            if (!Reaches(what) || game!.See(what) is not Pressable { IsEnabled: true } button) return false;
            if (deed != "") evening.Do(deed);
            button.Click();
            return true;
        }

        /// <summary>
        /// Needs an open game and leaves it entered, so whoever turns to another guest afterwards
        /// must enter that one's game.
        /// </summary>
        private T In<T>(Func<T> look)
        {
            game!.Enter();
            return look();
        }
    }
}
