/*
 * Takes the game from its loading scene to the lobby and checks what happens when passwords, kept
 * files, the clock, the answers of the backend or the player's patience are not as they should be.
 * The tests share one simulated network and one current game, which Restart replaces by a new one
 * on the same data folder. Time moves by advancing the network, so waiting means advancing it
 * until a condition holds or a limit is reached. Tests change what the game is answered through
 * network.Instead: a returned answer or a thrown exception takes the place of the backend, and
 * null lets the call through. Statics such as UserSession.Instance speak for the game that is
 * entered at that moment.
 */
using Api;
using Quorvale.Engine;
using Quorvale.Tests.Network;

namespace Quorvale.Tests;

/// <summary>From the first picture to the lobby, as a player goes, with the real backend behind a simulated network.</summary>
public sealed class StartTests : IDisposable
{
    private readonly SimulatedNetwork network = new();
    /// <summary>
    /// Not readonly: Restart and the test with a second computer put another game here, and the
    /// helpers below then act on that one.
    /// </summary>
    private Game game;

    public StartTests() => game = Begin(network.NewGame());

    public void Dispose() => network.Dispose();

    /// <summary>
    /// Enter comes first, because the loading scene is started through a static call that names no
    /// game.
    /// </summary>
    private static Game Begin(Game game)
    {
        game.Enter();
        MainScene.LoadLoadingScene();
        return game;
    }

    private bool IsInLobby
    {
        get
        {
            // Entered at each reading, so that the flow state is that of the current game.
            // HasInstance is asked before Instance, so a start that has no flow manager yet counts
            // as not in the lobby.
            game.Enter();
            return GameFlowManager.HasInstance && GameFlowManager.Instance.GetCurrentGameFlowState == GameFlowState.eLobbyState;
        }
    }

    private void See(string words) => Assert.True(network.AdvanceUntil(() => game.Sees(words), 90), $"Nobody ever sees \"{words}\".");

    private void Press(string words)
    {
        See(words);
        // Popups stand still before a player reaches their buttons.
        network.Advance(0.5);
        Doorstep.Agree();
        game.Press(words);
    }

    private void LogIn()
    {
        Press("CONTINUE");
        Press("START PLAYING");
    }

    /// <summary>
    /// Serves newcomers and returning players alike: whoever has a team arrives by himself, and
    /// whoever is offered CONFIRM first chooses his side. Tests that must not meet that choice wait
    /// for IsInLobby instead.
    /// </summary>
    private void ReachLobby()
    {
        Assert.True(network.AdvanceUntil(() => IsInLobby || game.Sees("CONFIRM"), 90), "The start hangs.");
        if (IsInLobby) return;
        Press("CRICKET FAN");
        Press("CONFIRM");
        Assert.True(network.AdvanceUntil(() => IsInLobby, 60), "The start hangs.");
    }

    /// <summary>Ends the game and starts it again on the same machine.</summary>
    private void Restart(Action<string>? meanwhile = null)
    {
        // The folder is read while the game still exists. What meanwhile does to it happens after
        // the old game has ended and before the new one begins, so the new one finds it that way
        // from its first step.
        var folder = game.Host.DataFolder;
        game.Dispose();
        meanwhile?.Invoke(folder);
        game = Begin(network.NewGame(dataFolder: folder));
    }

    [Fact]
    public void A_password_brings_the_team_to_another_computer_and_a_wrong_one_asks_again()
    {
        LogIn();
        ReachLobby();
        // Kept in a local, since UserSession.Instance speaks for the second computer once that has
        // begun.
        var id = UserSession.Instance.UserId;
        var linked = ONDEXManager.Instance.LinkAccount("kings", "googly googly");
        // The network is advanced until the task is done; reading Result earlier would block the
        // very thread that has to advance it.
        Assert.True(network.AdvanceUntil(() => linked.IsCompleted));
        Assert.True(linked.Result);

        game = Begin(network.NewGame(2));
        Press("CONTINUE");
        Press("LOG IN WITH PASSWORD");
        // Linked as "kings" and typed as "Kings": the login must not depend on capitals.
        game.Type("Name or e-mail", "Kings");
        Give("wrong wrong");
        See("NAME OR PASSWORD IS WRONG");
        // Whoever was wrong is asked again at once, and needs no second time to write who he is.
        Assert.True(game.Sees("Kings"));
        Give("googly googly");
        Assert.True(network.AdvanceUntil(() => IsInLobby, 90), "He never comes in.");
        Assert.Equal(id, UserSession.Instance.UserId);

        // A new version asks for terms and login again, and leads to the same team.
        Preferences.Set("GameVersion", "0.9");
        Restart();
        // The splash leaves.
        network.Advance(4);
        LogIn();
        // Waits for the lobby itself and not through ReachLobby, which would quietly choose a side
        // for a newcomer and hide that the team was lost. No password is typed this time either.
        Assert.True(network.AdvanceUntil(() => IsInLobby, 90), "He never comes back.");
        Assert.Equal(id, UserSession.Instance.UserId);

        void Give(string word)
        {
            game.Type("Password", word);
            game.Press("give password");
        }
    }

    /// <summary>His coach's ground is loaded right after the game itself: the bar goes on, and does not begin again.</summary>
    [Fact]
    public void A_newcomer_waits_once()
    {
        // Has a network of its own that teaches, so the shared one and its game play no part here.
        using var player = new Newcomer(new SimulatedNetwork(teaches: true));
        foreach (var word in new[] { "CONTINUE", "START PLAYING", "CRICKET FAN", "CONFIRM" }) player.Press(word);
        var (share, hasSeenGround) = (0f, false);
        // Ends once the ground's panel has been seen and no bar is left, or after 60 * 20 = 1200
        // frames.
        for (var frames = 0; frames < 60 * 20 && !(hasSeenGround && LoadingBar == null); frames++)
        {
            player.Network.Advance();
            player.Game.Enter();
            // Stays true after the panel has gone, which the end of the loop relies on.
            hasSeenGround |= Game.All<LoadingPanel>().Any();
            // LoadingBar takes the first active one of three panels and divides its bar's Value by
            // Most. Null means that none is up, and such a frame is passed over without forgetting
            // the last share.
            if (LoadingBar is not { } now) continue;
            // Each share is measured against the one seen before it, with a hundredth of slack:
            // from 0.50 to 0.495 passes, from 0.50 to 0.48 fails.
            Assert.True(now >= share - 0.01f, $"From {share:P0} back to {now:P0}.");
            share = now;
        }
        // Without this a run in which the ground never appears would pass, once the frames are
        // used up.
        Assert.True(hasSeenGround);
    }

    /// <summary>Of whatever lies uppermost.</summary>
    private static float? LoadingBar =>
        new SceneObject?[] { Game.All<LoadingPanel>().FirstOrDefault()?.Root, Game.All<DownloadPanel>().FirstOrDefault()?.Root,
            Game.All<GameLoadingPanel>().FirstOrDefault()?.Root }
            .FirstOrDefault(static each => each is { IsActive: true })?.GetAllBelow<Bar>().Select(static bar => bar.Value / bar.Most).First();

    [Fact]
    public void A_new_player_comes_into_the_lobby_and_back_again_as_the_same()
    {
        LogIn();
        ReachLobby();
        var (id, coins) = (UserSession.Instance.UserId, UserSession.Instance.Coins);
        Assert.NotEqual("", id);
        Assert.True(coins > 0);
        Assert.NotEmpty(DataContainer.Instance.toursData.ToursDataList);

        var asked = new List<string>();
        // Only listens: null leaves the answer to the backend. It is set before the restart so
        // that the first requests are caught too, and locked because calls may come from more than
        // one thread.
        network.Instead = call => { lock (asked) asked.Add(new Uri(call.Address, UriKind.RelativeOrAbsolute).ToString()); return null; };
        Restart();
        var began = network.Now;
        Assert.True(network.AdvanceUntil(() => IsInLobby), "The second start hangs.");
        // Measured on the network's clock from the moment after the restart, so the speed of the
        // machine that runs the test does not count.
        Assert.InRange(network.Now - began, 0, 4);
        Assert.Equal((id, coins), (UserSession.Instance.UserId, UserSession.Instance.Coins));
        Assert.NotEmpty(DataContainer.Instance.toursData.ToursDataList);
        // The tours checked above were not fetched again, so they come from what the first start
        // has kept.
        Assert.DoesNotContain(asked, address => address.Contains("tour_details") || address.Contains("get_characters"));
    }

    [Theory]
    [InlineData("cut")]
    [InlineData("noise")]
    [InlineData("gone")]
    [InlineData("empty")]
    public void Broken_files_are_replaced_on_the_way(string how)
    {
        LogIn();
        ReachLobby();
        var id = UserSession.Instance.UserId;
        Restart(folder =>
        {
            // What knows which of them are new is whole: they are really read.
            foreach (var file in Directory.GetFiles(folder).Where(file => how == "gone" || !file.EndsWith(Constants.Bin.ConfigBin, StringComparison.Ordinal)))
            {
                // "gone" deletes the version file as well, while the other three leave it whole.
                // "cut" keeps the first half, rounded down, so 101 bytes become 50; "empty" leaves
                // a file of no bytes, and "noise" one of six.
                if (how == "gone") File.Delete(file);
                else
                    File.WriteAllBytes(file, how switch { "cut" => File.ReadAllBytes(file)[..(int)(new FileInfo(file).Length / 2)],
                        "empty" => [], _ => [255, 255, 255, 1, 2, 3] });
            }
        });
        Assert.True(network.AdvanceUntil(() => IsInLobby), "The start hangs on broken files.");
        Assert.Equal(id, UserSession.Instance.UserId);
        // An exact count, because a list read only in part would still pass as not empty.
        Assert.Equal(36, DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList.Count(legend => legend.enabled));
        Assert.NotEmpty(DataContainer.Instance.toursData.ToursDataList);
        Assert.NotEmpty(DataContainer.Instance.attributeLevelValueHolder!.BattingAttribute);
        Assert.NotNull(DataContainer.Instance.getGameConfigDataReply!.Config);
    }

    /// <summary>An older version has kept it in other words, or a bad disk has spoilt a letter of it. Each of these is read on the way into the lobby.</summary>
    [Theory]
    [InlineData("OpenMatch", """{"Player":"ME"}""")]
    [InlineData("OpenMatch", """{"Player":"ME","Online":"","Report":"{\"isUserWin\":3","Stage":1}""")]
    [InlineData("MatchReportsToTell", """[{"Player":"ME","Number":"1"}]""")]
    [InlineData("SquadToSave", "ME\n{}\n{\"outdoor\":3}")]
    public void What_cannot_be_read_any_more_keeps_nobody_out_of_his_game(string name, string kept)
    {
        LogIn();
        ReachLobby();
        var squad = UserSession.Instance.Deck;
        // ME stands for the player's id, which is known only after he has logged in; with it the
        // kept text counts as his own.
        Preferences.Set(name, kept.Replace("ME", UserSession.Instance.UserId));
        Restart();
        // RETRY ends the wait too, so a start that gives up fails at the next line at once and not
        // by running out of time.
        Assert.True(network.AdvanceUntil(() => IsInLobby || game.Sees("RETRY")), "The start hangs.");
        Assert.True(IsInLobby);
        // The spoilt squad that waited to be saved must not have changed the one he has.
        Assert.Equal(squad, UserSession.Instance.Deck);
    }

    [Fact]
    public void Yesterdays_data_serve_while_newer_ones_cannot_be_had()
    {
        LogIn();
        ReachLobby();
        string[] newer = [Routes.GetTourDetails.Path, Routes.GetChests.Path];
        var asked = new List<string>();
        // In this start the versions of tours and chests are one higher than the game knows, so it
        // wants new ones, but both routes answer with an error.
        network.Instead = call =>
        {
            if (newer.Any(call.Address.Contains)) return Fail(Fault.Error500);
            return WithNewVersions(call);
        };
        Restart();
        Assert.True(network.AdvanceUntil(() => IsInLobby || game.Sees("RETRY")), "The start hangs.");
        Assert.True(IsInLobby);
        // Nothing newer could be fetched, so both lists can only be the kept ones.
        Assert.NotEmpty(DataContainer.Instance.toursData.ToursDataList);
        Assert.NotEmpty(DataContainer.Instance.chestHolder.Chests);

        // Now both routes are let through, and each request for them is noted.
        network.Instead = call =>
        {
            lock (asked) asked.AddRange(newer.Where(call.Address.Contains));
            return WithNewVersions(call);
        };
        Restart();
        Assert.True(network.AdvanceUntil(() => IsInLobby), "The start hangs.");
        // Each is asked for once, tours first. The failed start must not have noted the new
        // versions as fetched: if the backend says 5, both starts are told 6, and a game that had
        // already noted 6 would ask for nothing here.
        Assert.Equal(newer, asked);

        HttpAnswer? WithNewVersions(HttpCall call)
        {
            if (!call.Address.Contains(Routes.GetStaticVersion2.Path)) return null;
            // Asks the backend directly with the caller's own authorization and raises two numbers
            // in the copy read from its answer. The backend's own versions stay as they are, so
            // the rise is one in both starts and does not add up.
            var known = Json.Read<GetStaticVersionReply2>(network.Backend.Answer(call.Method, Routes.GetStaticVersion2.Path,
                authorization: call.Authorization).Body);
            foreach (var kind in (Constants.ConfigType[])[Constants.ConfigType.Tour, Constants.ConfigType.Chest]) known.Versions[(int)kind]++;
            return new HttpAnswer(200, Json.Write(known));
        }
    }

    [Theory]
    [InlineData(-400)]
    [InlineData(400)]
    public void A_device_with_a_wrong_clock_plays_by_that_of_the_backend(int days)
    {
        LogIn();
        ReachLobby();
        var id = UserSession.Instance.UserId;
        // He has logged in by the right clock; it jumps right after the restart, before the
        // network has advanced.
        Restart();
        ((HeadlessHost)game.Host).SkipTime(TimeSpan.FromDays(days));
        Assert.True(network.AdvanceUntil(() => IsInLobby), "The start hangs.");
        Assert.Equal(id, UserSession.Instance.UserId);
        Assert.True(ApiService.IsLoggedIn());

        var renewals = 0;
        // Counts from here to the end of the test and is not set back between the two rounds of
        // requests.
        network.Instead = call => { renewals += call.Address.Contains("refresh") ? 1 : 0; return null; };
        for (var asked = 0; asked < 3; asked++)
        {
            var request = NetworkService.ApiService.GetConfigAsync();
            Assert.True(network.AdvanceUntil(() => request.IsCompleted));
            Assert.NotNull(request.Result);
        }
        // A login whose age was taken from the device's clock would look 400 days too old in one
        // case and be renewed.
        Assert.Equal(0, renewals);

        // Somebody sets it right while the game runs.
        ((HeadlessHost)game.Host).SkipTime(TimeSpan.FromDays(-days));
        for (var asked = 0; asked < 3; asked++)
        {
            var request = NetworkService.ApiService.GetConfigAsync();
            Assert.True(network.AdvanceUntil(() => request.IsCompleted));
            Assert.NotNull(request.Result);
        }
        // One renewal is allowed when the clock jumps back, but not one for each of the three
        // requests.
        Assert.InRange(renewals, 0, 1);
    }

    /// <summary>
    /// Public because a public test method takes it as a parameter.
    /// </summary>
    public enum Fault { NotThere, Silent, Error500, Error409, OtherKey, Rubbish }

    /// <summary>
    /// The first two throw, as a call does that gets no answer at all; the others return one.
    /// Rubbish comes with status 200, so only reading the body can show that it is no good.
    /// </summary>
    private static HttpAnswer Fail(Fault fault) => fault switch
    {
        Fault.NotThere => throw new HttpRequestException("Connection refused"),
        Fault.Silent => throw new TimeoutException(),
        Fault.Error500 => new HttpAnswer(500, "{\"error\":\"e\",\"code\":500}"),
        Fault.Error409 => new HttpAnswer(409, "{\"error\":\"e\",\"code\":409}"),
        Fault.OtherKey => new HttpAnswer(401, "{\"message\":\"ANOTHER KEY\",\"code\":401}"),
        _ => new HttpAnswer(200, "<html>Welcome to this hotel's network</html>"),
    };

    /// <param name="where">The first request that fails; all later ones do too.</param>
    [Theory]
    [InlineData(Fault.NotThere, "authenticate", Constants.Errors.NetworkOfflinePopup)]
    [InlineData(Fault.Silent, "authenticate", Constants.Errors.NetworkOfflinePopup)]
    [InlineData(Fault.Error500, "authenticate", Constants.Errors.NetworkOfflinePopup)]
    [InlineData(Fault.Error409, "authenticate", Constants.Errors.NetworkOfflinePopup)]
    [InlineData(Fault.OtherKey, "authenticate", "ANOTHER KEY")]
    [InlineData(Fault.Rubbish, "authenticate", Constants.Errors.NetworkOfflinePopup)]
    [InlineData(Fault.NotThere, "get_player_details", Constants.Errors.NetworkOfflinePopup)]
    [InlineData(Fault.Rubbish, "get_player_details", Constants.Errors.NetworkOfflinePopup)]
    [InlineData(Fault.Error500, "tour", Constants.Errors.ServerErrorPopup)]
    [InlineData(Fault.Rubbish, "get_remote_config", Constants.Errors.ServerErrorPopup)]
    public void Trouble_on_the_way_is_told_and_the_next_try_succeeds(Fault fault, string where, string text)
    {
        var broken = false;
        // The |= keeps broken set after the first match. With "get_player_details" the login still
        // succeeds, and from that request on each call fails, whatever its address.
        network.Instead = call => (broken |= call.Address.Contains(where)) ? Fail(fault) : null;
        LogIn();
        // Where the fault strikes decides what comes first: the choice of a side or already the
        // message.
        Assert.True(network.AdvanceUntil(() => game.Sees("CONFIRM") || game.Sees("RETRY"), 300), "Nobody tells the player.");
        if (game.Sees("CONFIRM"))
        {
            Press("CRICKET FAN");
            Press("CONFIRM");
        }
        Assert.True(network.AdvanceUntil(() => game.Sees("RETRY"), 600), "Nobody tells the player.");
        Assert.True(game.Sees(text), "Another text is shown.");
        Press("RETRY");
        // The fault is still there, so the first RETRY must lead to a second message and not to a
        // start that hangs.
        Assert.True(network.AdvanceUntil(() => game.Sees("RETRY"), 600), "The second failure is not told.");
        network.Instead = null;
        Press("RETRY");
        // Copes with both cases, a player who has chosen his side before the trouble and one who
        // is asked only now.
        ReachLobby();
    }

    [Fact]
    public void The_way_on_waits_behind_whatever_he_reads_just_then()
    {
        network.Instead = static call => call.Address.Contains("authenticate") ? Fail(Fault.Error500) : null;
        LogIn();
        PopupManager.Instance.ShowSingleButtonPopup("Somebody has lost his password.", "GOT IT");
        // Long enough for the login to fail while the other popup is open.
        network.Advance(30);
        Press("GOT IT");
        network.Instead = null;
        // If the message had been dropped, or had taken the place of the first popup, one of these
        // two presses would find no button and run into its limit.
        Press("RETRY");
        ReachLobby();
    }

    /// <summary>Whoever has read it is let in from then on, until the ground is closed another time.</summary>
    [Fact]
    public void A_closed_ground_is_told_once_each_time()
    {
        LogIn();
        ReachLobby();
        // Closed, closed, open, closed is told as yes, no, no, yes: the second time he has read it
        // already, and the open ground in between makes the fourth news again. ToArray runs the
        // four starts in this order, each on what the one before has left.
        Assert.Equal([true, false, false, true], new[] { true, true, false, true }.Select(isClosed =>
        {
            Restart();
            // Changed before the network advances, so that this start already reads the new value.
            Tables.Get<Dictionary<string, string>>("remote-config")[Constants.RemoteConfigStatic.MaintenanceWindow] = isClosed ? "true" : "false";
            Assert.True(network.AdvanceUntil(() => IsInLobby || game.Sees("GROUND CLOSED"), 60), "The start hangs.");
            // The wait has ended with one of the two, so whoever is not in the lobby is looking at
            // the message.
            var isTold = !IsInLobby;
            // It stands there before the game's name has left.
            network.Advance(isTold ? 1.5 : 0);
            if (isTold) Press("OKAY");
            ReachLobby();
            return isTold;
        }).ToArray());
    }

    [Theory]
    [InlineData(410, "GOOGLE")]
    [InlineData(411, "FACEBOOK")]
    public void A_device_of_another_account_is_asked_for(int code, string owner)
    {
        network.Instead = call => call.Address.Contains("authenticate") ? new HttpAnswer(code, $"{{\"error\":\"e\",\"code\":{code}}}") : null;
        LogIn();
        See("YES");
        network.Advance(0.5);
        Assert.Contains(Game.All<Label>(), label => label.Caption.Contains($"PREVIOUSLY LINKED WITH {owner}"));
        // Declining leads back to the login, and as the backend still gives the same answer, he is
        // asked again.
        Press("NO");
        Press("START PLAYING");
        See("YES");
        // Lifted before YES, so that the login which follows reaches the backend.
        network.Instead = null;
        Press("YES");
        ReachLobby();
    }

    /// <summary>Presses whatever can be pressed, twice, minimises the window now and then, and may close it at any moment.</summary>
    [Theory]
    [InlineData(1, 0)]
    [InlineData(2, 0)]
    [InlineData(3, 0)]
    [InlineData(4, 1.3)]
    [InlineData(5, 2.6)]
    [InlineData(6, 3.4)]
    [InlineData(7, 4.1)]
    public void An_impatient_player_gets_in_too(int seed, double closesAfter)
    {
        var errors = new List<string>();
        // Gathers what is logged as an error, except for missing screen classes.
        Log.Listener = (level, text) => { if (level == LogLevel.Error && !text.Contains("No screen class")) errors.Add(text); };
        // Waits, pauses and choices are drawn from the seed, so a failing case can be repeated.
        var chance = new Chance(seed);
        var began = network.Now;
        while (!IsInLobby && network.Now - began < 120)
        {
            network.Advance(chance.Float(0.02f, 0.4f));
            // Zero means that he never closes the game. It is set to zero after the restart, so he
            // closes it once at most, and the second start gets the full 120 again.
            if (closesAfter > 0 && network.Now - began > closesAfter)
            {
                Restart();
                (closesAfter, began) = (0, network.Now);
            }
            game.Enter();
            if (chance.Percent(10))
            {
                game.Pause(true);
                network.SkipTime(TimeSpan.FromMinutes(5));
                game.Pause(false);
            }
            Doorstep.Agree();
            var buttons = Game.All<Pressable>().Where(button => button.IsEnabled && button.Name != "QUIT").ToArray();
            if (buttons.Length == 0) continue;
            var chosen = chance.Pick(buttons);
            // The first tap may take the button away; an exception from Press then only ends the
            // taps.
            for (var taps = 0; taps < 2 && chosen != null; taps++)
            {
                try { game.Press(chosen); }
                catch (InvalidOperationException) { break; }
            }
        }
        // The listener is static, so it is taken off before the asserts, which may throw and would
        // leave it to later tests.
        Log.Listener = null;
        Assert.True(IsInLobby, "The player never gets in.");
        Assert.Empty(errors);
    }
}
