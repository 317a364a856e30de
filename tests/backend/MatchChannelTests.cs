/*
 * Plays matches between two players over the realtime channel and checks that messages arrive,
 * that results are paid once, and that cheating, silence or broken lines bring no gain. Meet takes
 * two players from search to running match, Toss adds who bats, and Bowl plays one ball and tells
 * whether it counted. Nothing moves by itself: Run advances the clock by 20 milliseconds a step,
 * steps the wires it is given and ticks the server, so what was said takes effect in Run. A new
 * player has 500 coins and a match moves 50, hence the 550 and 450 in many assertions.
 */
using Api;

namespace Quorvale.Tests.Backend;

public sealed class MatchChannelTests
{
    [Fact]
    public void TwoPlayersFindEachOtherAndLoseNothingWhenConnectionsBreak()
    {
        const int count = 10_000;
        using var backend = new TestBackend();
        var random = new Random(3);
        var players = new[] { backend.NewPlayer(), backend.NewPlayer() };
        var (wires, token) = Meet(backend, players, random);
        var said = new int[2];
        // Three cuts, each due when a player has said that many messages.
        var cuts = new Queue<int>([1500, 4200, 8000]);

        for (var step = 0; wires.Any(wire => Heard(wire).Count < count); step++)
        {
            // Ends the test with a message where a lost envelope would otherwise keep the loop
            // running for good.
            Assert.True(step < 60_000, "messages are missing");
            for (var i = 0; i < 2; i++)
            {
                // Reopening needs the token of the match, which leads the player back to his seat.
                if (wires[i].IsCut) wires[i] = wires[i].Reopen(token[i]);
                // The number of cuts left decides whose turn it is: with 3 left it is player 1,
                // with 2 player 0, with 1 player 1 again. Both sides thus lose their line at some
                // point.
                if (i == cuts.Count % 2 && cuts.TryPeek(out var place) && said[i] >= place)
                {
                    cuts.Dequeue();
                    wires[i].Cut();
                }
                // Up to three messages a step, numbered from 1. This also runs in the step of the
                // cut, so some messages may be said to a line that is already dead, and they have
                // to arrive as well.
                for (var some = random.Next(4); some > 0 && said[i] < count; some--)
                    wires[i].Say(new Envelope { ClientSeqNum = ++said[i], RunningBwWicketData = new Api.RunningBwWicketData() });
            }
            Run(backend, wires, 1);
        }

        Assert.Empty(cuts);
        // Comparing with the full sequence rules out gaps, repetitions and a changed order at the
        // same time.
        Assert.All(wires, wire => Assert.Equal(Enumerable.Range(1, count), Heard(wire)));

        // Envelopes of the backend's own carry no number, which reads as 0, and are left out.
        static List<int> Heard(TestWire wire) => [.. wire.Received.Where(envelope => envelope.ClientSeqNum > 0).Select(envelope => envelope.ClientSeqNum)];
    }

    [Fact]
    public void BothReportsTogetherMoveCoinsAndTrophiesOnce()
    {
        using var backend = new TestBackend();
        var players = new[] { backend.NewPlayer(), backend.NewPlayer() };
        var (wires, _) = Meet(backend, players, new Random(1));
        // Both must hear the same ground and the same winner of the toss, as each game goes on
        // from its own copy.
        Assert.Equal(wires[0].Last(envelope => envelope.StadiumSelect), wires[1].Last(envelope => envelope.StadiumSelect));

        const string bat = "636f9417057c733f5f9ea247", ball = "637331e8bec8f55d46193702";
        // The winner names the gear that his rival played with. It is looked for in his match
        // history at the end.
        wires[0].Say(new Envelope { MatchEnd = new MatchEnd { IsUserWin = true, UserRuns = 20, OpponentRuns = 11,
            OpponentBatGear = bat, OpponentBallGear = ball } });
        wires[1].Say(new Envelope { MatchEnd = new MatchEnd { UserRuns = 11, OpponentRuns = 20 } });
        Run(backend, wires, 40);
        // By now the match is settled. The same report once more must not move coins or trophies
        // again.
        wires[0].Say(new Envelope { MatchEnd = new MatchEnd { IsUserWin = true, UserRuns = 20, OpponentRuns = 11 } });
        Run(backend, wires, 40);

        Assert.Equal([550, 450], players.Select(player => player.Profile.Currencies.Coins));
        Assert.Equal([12, 0], players.Select(player => player.Profile.CloudData.Trophy));
        Assert.All(wires, wire => Assert.NotNull(wire.Last(envelope => envelope.Notification)));
        Assert.Equal(550, wires[0].Last(envelope => envelope.Notification)!.MatchEnd.Coins);
        var rival = Assert.Single(players[0].Ask(Routes.GetMatchHistory, players[0].Id, 5, "0", 1).MatchHistory).Opponent;
        Assert.Equal((players[1].Profile.ProfileImage, bat, ball), (rival.TeamBadge, rival.BatGearId, rival.BallGearId));
    }

    [Theory]
    [InlineData(true, 20, 11, true, 30, 2)]
    [InlineData(true, 20, 11, false, 12, 21)]
    public void ReportsThatContradictEachOtherChangeNoBalance(bool firstWon, int first, int conceded, bool secondWon, int second, int given)
    {
        using var backend = new TestBackend();
        var players = new[] { backend.NewPlayer(), backend.NewPlayer() };
        var (wires, _) = Meet(backend, players, new Random(1));
        // In the first row both claim to have won. In the second they agree on the winner, but 20
        // to 11 on one side is 21 to 12 on the other. Neither is enough to pay anybody.
        wires[0].Say(new Envelope { MatchEnd = new MatchEnd { IsUserWin = firstWon, UserRuns = first, OpponentRuns = conceded } });
        wires[1].Say(new Envelope { MatchEnd = new MatchEnd { IsUserWin = secondWon, UserRuns = second, OpponentRuns = given } });
        Run(backend, wires, 40);
        Assert.All(players, player => Assert.Equal(500, player.Profile.Currencies.Coins));
    }

    [Fact]
    public void WhoStaysAwayForHalfAMinuteLoses()
    {
        using var backend = new TestBackend();
        var players = new[] { backend.NewPlayer(), backend.NewPlayer() };
        var (wires, _) = Meet(backend, players, new Random(1));
        wires[1].Cut();
        // 700 steps are 14 seconds: long enough for the other player to be told who is missing,
        // too short for a result.
        Run(backend, wires, 700);
        Assert.Equal(players[1].Id, wires[0].Received.Select(envelope => envelope.CheckPoint?.PlayerDisconnected?.UserId).First(id => id != null));
        Assert.Null(wires[0].Last(envelope => envelope.Notification));
        // With 1000 steps more, 34 seconds have passed since the cut, and the absent player has
        // lost his 50 coins.
        Run(backend, wires, 1000);
        Assert.Equal([550, 450], players.Select(player => player.Profile.Currencies.Coins));
    }

    /// <summary>His team lies open at another computer, too.</summary>
    [Fact]
    public void WhoIsAtTwoDevicesPlaysAtOneOfThem()
    {
        using var backend = new TestBackend();
        // The name "one" is used again for the second device, so both wires belong to the same
        // account.
        var (wires, _) = Meet(backend, [backend.NewPlayer("one"), backend.NewPlayer()], new Random(1));
        var second = TestWire.Open(backend, backend.NewPlayer("one"), new Random(2));
        second.Say(new Envelope { MatchmakerAdd = new MatchmakerAdd() });
        Run(backend, [.. wires, second], 40);
        // A search from the second device is called off with a reason, because this account is in
        // a match already.
        Assert.NotEqual("", second.Last(envelope => envelope.MatchmakerCancel)!.Reason);
        second.Cut();
        wires[0].Say(new Envelope { BowlerInfo = new Api.BowlerInfo { BowlerCharacterId = 3 } });
        Run(backend, wires, 40);
        Assert.Equal(3, wires[1].Last(envelope => envelope.BowlerInfo)!.BowlerCharacterId);
        // Closing the second line must not look like the player leaving his match; the opponent
        // would be told so in a CheckPoint.
        Assert.Null(wires[1].Last(envelope => envelope.CheckPoint));
    }

    /// <summary>He was gone for too long. What his game had still to say of that match must not reach the next one of the other.</summary>
    [Fact]
    public void NobodyHearsAnOldOpponentInHisNextMatch()
    {
        using var backend = new TestBackend();
        var (wires, tokens) = Meet(backend, [backend.NewPlayer(), backend.NewPlayer()], new Random(1));
        // Said and cut without a step in between, so the message is still waiting in the old wire
        // when the line is gone.
        wires[0].Say(new Envelope { Decision = new Decision { DecisionType = 11 } });
        wires[0].Cut();
        // 34 seconds, more than the half minute allowed, so the match is over before the next
        // search begins.
        Run(backend, wires, 1700);
        Assert.NotNull(wires[1].Last(envelope => envelope.Notification));

        // Last would otherwise still find the messages of the first match and prove nothing about
        // the second.
        wires[1].Received.Clear();
        var next = TestWire.Open(backend, backend.NewPlayer(), new Random(1));
        foreach (var wire in new[] { wires[1], next }) wire.Say(Wish());
        Run(backend, [wires[1], next], 20);
        foreach (var wire in new[] { wires[1], next })
            wire.Say(new Envelope { MatchJoin = new MatchJoin { Token = wire.Last(envelope => envelope.MatchmakerMatched)!.Token } });
        // The old wire comes back with its old token and takes part in the steps, which gives it
        // every chance to deliver the held Decision while the new match is starting.
        Run(backend, [wires[1], next, wires[0].Reopen(tokens[0])], 40);
        Assert.NotNull(wires[1].Last(envelope => envelope.StadiumSelect));
        Assert.Null(wires[1].Last(envelope => envelope.Decision));
    }

    /// <summary>The line was dead already when the result went out, and nobody had noticed.</summary>
    [Fact]
    public void AResultThatTheLineHasLostIsToldToWhoeverAsksForItLater()
    {
        using var backend = new TestBackend();
        var players = new[] { backend.NewPlayer(), backend.NewPlayer() };
        var (wires, _) = Meet(backend, players, new Random(1));
        var report = new MatchEnd { IsUserWin = true, UserRuns = 20, OpponentRuns = 11 };
        wires[0].Say(new Envelope { MatchEnd = report });
        Run(backend, wires, 20);
        wires[1].Say(new Envelope { MatchEnd = new MatchEnd { UserRuns = 11, OpponentRuns = 20 } });
        // Wire 0 is left out on purpose. The match is settled here, but nobody reads the winner's
        // line, so he does not learn of it.
        Run(backend, [wires[1]], 20);
        wires[0].Cut();
        backend.Wait(TimeSpan.FromMinutes(5));
        Run(backend, [wires[1]], 20);

        // A new connection that joins no match. The old report alone has to be enough to get the
        // result.
        var again = TestWire.Open(backend, players[0], new Random(2));
        again.Say(new Envelope { MatchEnd = report.Clone() });
        Run(backend, [again], 20);
        // If no result came, the right side is the default pair of null and 0, so the comparison
        // fails instead of throwing.
        Assert.Equal((players[0].Id, 550), again.Last(envelope => envelope.Notification?.MatchEnd) is { } told ? (told.WinnerId, told.Coins) : default);
    }

    /// <summary>What two games have to say to each other for one ball, in this order. True: the batting side, which has won the toss here.</summary>
    private static readonly (bool IsBatter, Envelope Word)[] WordsOfBall =
    [
        (true, new Envelope { Decision = new Decision { DecisionType = 6 } }),
        (true, new Envelope { BatsmenInfo = new BatsmenInfo() }),
        (false, new Envelope { BowlerInfo = new Api.BowlerInfo() }),
        (false, new Envelope { BowlingData = new BowlingData() }),
        (false, new Envelope { Decision = new Decision { DecisionType = 9 } }),
        (true, new Envelope { BattingData = new BattingData() }),
        (true, new Envelope { ScoreBroadcastData = new Api.ScoreBroadcastData() }),
        (false, new Envelope { Decision = new Decision { DecisionType = 11 } }),
    ];

    /// <summary>Whoever lets the other one wait for a word loses, however much else he says.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    [InlineData(6)]
    [InlineData(7)]
    public void WhoKeepsAWordBackLoses(int kept)
    {
        using var backend = new TestBackend();
        var players = new[] { backend.NewPlayer(), backend.NewPlayer() };
        var (wires, _) = Meet(backend, players, new Random(1));
        // Turns the id of the toss winner into an index, so that the batter is players[batter] and
        // the bowler 1 - batter.
        var batter = Array.FindIndex(players, player => player.Id == wires[0].Last(envelope => envelope.StadiumSelect)!.TossUserWon);
        var idler = WordsOfBall[kept].IsBatter ? batter : 1 - batter;
        for (var i = 0; i < WordsOfBall.Length; i++)
        {
            var speaker = WordsOfBall[i].IsBatter ? batter : 1 - batter;
            // Up to the missing word both sides speak; after it the idler alone goes on. With kept
            // = 3, words 0 to 2 are said, the bowler withholds 3 but still says 4 and 7, and the
            // batter's 5 and 6 are left out because he is waiting.
            if (i != kept && (i < kept || speaker == idler)) wires[speaker].Say(WordsOfBall[i].Word.Clone());
            Run(backend, wires, 5);
        }
        // With the last word held back, the bowler's closing Decision is missing. The batter sends
        // his own, so that the one who is still being waited for is clearly the bowler.
        if (kept == WordsOfBall.Length - 1) wires[batter].Say(new Envelope { Decision = new Decision { DecisionType = 11 } });
        // 115 rounds of one second each. The limit has to be reached in that time, although the
        // idler keeps talking.
        for (var second = 0; second < 115; second++)
        {
            // What nobody waits for brings nothing forward, however new it is.
            wires[idler].Say(new Envelope { Decision = new Decision { DecisionType = second / 30 } });
            Run(backend, wires, 50);
        }
        Assert.Equal((450, 550), (players[idler].Profile.Currencies.Coins, players[1 - idler].Profile.Currencies.Coins));
    }

    /// <summary>Neither a victory that nobody has played for nor a second report changes anything.</summary>
    [Fact]
    public void AClaimIsNoProof()
    {
        using var backend = new TestBackend();
        var players = new[] { backend.NewPlayer(), backend.NewPlayer() };
        var (wires, _) = Meet(backend, players, new Random(1));
        // A win with 99 runs in a match without a single ball. Twelve seconds later no coins may
        // have moved.
        wires[0].Say(new Envelope { MatchEnd = new MatchEnd { IsUserWin = true, IsPartialMatch = true, UserRuns = 99 } });
        Run(backend, wires, 600);
        Assert.All(players, player => Assert.Equal(500, player.Profile.Currencies.Coins));
        // Without the claim to have won, a partial match means that the sender gives up. It is
        // sent three times and must cost him 50 coins once.
        for (var times = 0; times < 3; times++) wires[0].Say(new Envelope { MatchEnd = new MatchEnd { IsPartialMatch = true, UserRuns = 99 } });
        Run(backend, wires, 50);
        Assert.Equal([450, 550], players.Select(player => player.Profile.Currencies.Coins));
        // The 99 runs were merely claimed, so they do not enter a career either.
        Assert.All(players, player => Assert.Equal(0, player.Profile.CloudData.TotalRun));
        // Both sides learn the same end: the other player has won, by surrender.
        Assert.Equal((players[1].Id, (int)WonBy.Surrender),
            (wires[0].Last(envelope => envelope.Notification)!.MatchEnd.WinnerId, wires[1].Last(envelope => envelope.Notification)!.MatchEnd.WonBy));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void RunsAndWicketsStayInACareerWhenSomebodyGivesUp(bool batterLeaves)
    {
        using var backend = new TestBackend();
        var players = new[] { backend.NewPlayer(), backend.NewPlayer() };
        var (wires, batter) = Toss(backend, players);
        // A six and then a catch, both confirmed by the bowler, make 6 runs and 1 wicket, which is
        // what both careers have to show below.
        Assert.True(Bowl(backend, wires, batter, isHit: true, BallResult.eSix, 6, BallResult.eSix, 6));
        Assert.True(Bowl(backend, wires, batter, isHit: true, BallResult.eCatchOut, 0, BallResult.eCatchOut, 0));
        wires[batterLeaves ? batter : 1 - batter].Say(new Envelope { MatchEnd = new MatchEnd { IsPartialMatch = true } });
        Run(backend, wires, 50);
        var (batted, bowled) = (players[batter].Profile.CloudData, players[1 - batter].Profile.CloudData);
        // Whoever leaves loses the match, but the confirmed balls stay: the batter keeps 6 runs
        // for 1 wicket, and the bowler keeps 1 wicket for 6 runs, no matter which of them went.
        Assert.Equal((batterLeaves ? 0 : 1, 6, 6, 1), (batted.GamesWon, batted.TotalRun, batted.BattingHighestScore, batted.BattingLowestWicket));
        Assert.Equal((batterLeaves ? 1 : 0, 1, 1, 6), (bowled.GamesWon, bowled.TotalWicketsTaken, bowled.BowlingHighestWicket, bowled.BowlingLowestScore));
    }

    /// <summary>Nobody has won, and nobody reads that there was no match.</summary>
    [Fact]
    public void ADrawCostsNobodyAnythingAndIsCalledOne()
    {
        using var backend = new TestBackend();
        var players = new[] { backend.NewPlayer(), backend.NewPlayer() };
        var (wires, batter) = Toss(backend, players);
        // Three wickets end an innings, so after the third the sides change and the other player
        // bats for wickets 3 to 5. Nobody scores, which makes it a draw.
        for (var wicket = 0; wicket < 6; wicket++)
            Bowl(backend, wires, wicket < 3 ? batter : 1 - batter, isHit: false, BallResult.eBoldOut, 0, BallResult.eBoldOut, 0);
        // Neither side sends a MatchEnd. The backend has to see from the balls that the match is
        // over.
        Run(backend, wires, 300);
        foreach (var (player, wire) in players.Zip(wires))
        {
            var end = wire.Last(static envelope => envelope.Notification?.MatchEnd)!;
            // An empty WinnerId with IsMatchInvalid false is what tells a draw from a match that
            // did not count.
            Assert.Equal(("", (int)WonBy.BestScore, false, 500), (end.WinnerId, end.WonBy, end.IsMatchInvalid, player.Profile.Currencies.Coins));
            Assert.True(Assert.Single(player.Ask(Routes.GetMatchHistory, player.Id, 10, "0", 0).MatchHistory).HasNoWinner);
        }
    }

    /// <summary>A ball counts when the bowler has seen it too, and when it can have been like that.</summary>
    [Theory]
    [InlineData(true, BallResult.eSix, 6, BallResult.eSix, 6, true)]
    [InlineData(true, BallResult.eSix, 60, BallResult.eSix, 6, false)]
    [InlineData(true, BallResult.eSix, 6, BallResult.eNone, 0, false)]
    [InlineData(false, BallResult.eFour, 4, BallResult.eFour, 4, false)]
    [InlineData(false, BallResult.eNoBall, 1, BallResult.eNone, 0, false)]
    [InlineData(false, BallResult.eNone, 0, BallResult.eBoldOut, 0, false)]
    [InlineData(true, BallResult.eCatchOut, 0, BallResult.eSix, 6, true)]
    public void NobodyClaimsRuns(bool isHit, BallResult told, int runs, BallResult seen, int seenRuns, bool counts)
    {
        using var backend = new TestBackend();
        var players = new[] { backend.NewPlayer(), backend.NewPlayer() };
        var (wires, batter) = Toss(backend, players);
        // A six cannot bring 60 runs, and a four needs a hit. A six or no-ball that the bowler has
        // not seen does not count, nor does a wicket that the batter leaves out. In the last row
        // the batter reports himself caught, and that counts although the bowler saw a six.
        Assert.Equal(counts, Bowl(backend, wires, batter, isHit, told, runs, seen, seenRuns));
    }

    /// <summary>The other game goes by what it has heard first, and so does the backend.</summary>
    [Fact]
    public void NobodyTakesHisWordBack()
    {
        using var backend = new TestBackend();
        var players = new[] { backend.NewPlayer(), backend.NewPlayer() };
        var (wires, batter) = Toss(backend, players);
        for (var ball = 0; ball < 2; ball++)
        {
            // Two versions of the same delivery, and the second one calls it a no-ball. The first
            // has to stand.
            foreach (var isNoBall in new[] { false, true }) wires[1 - batter].Say(new Envelope { BowlingData = new BowlingData { IsNoball = isNoBall } });
            wires[batter].Say(new Envelope { BattingData = new BattingData() });
            // The same from the batter: he tells of 1 run and then of 3. The bowler confirms 1, so
            // the ball can count with 1 alone.
            foreach (var runs in new[] { 1, 3 })
            {
                wires[batter].Say(new Envelope { RunningBwWicketData = new Api.RunningBwWicketData { RunOrCancelRun = 1 } });
                wires[batter].Say(new Envelope { ScoreBroadcastData = new Api.ScoreBroadcastData { CountThroughRunning = runs, Runs = runs } });
            }
            wires[1 - batter].Say(new Envelope { ScoreBroadcastData = new Api.ScoreBroadcastData { CountThroughRunning = 1, Runs = 1 } });
            foreach (var wire in wires) wire.Say(new Envelope { Decision = new Decision { DecisionType = 11 } });
            Run(backend, wires, 20);
        }
        // One score for each of the two balls, and the later 3 has not even been passed on to the
        // bowler.
        Assert.Equal([1, 1], wires[1 - batter].Received.Where(static each => each.ScoreBroadcastData != null).Select(static each => each.ScoreBroadcastData.Runs));
        // The bowler gives up so that the match is entered in the careers, where the batter's runs
        // can be read: 1 for each ball, 2 in all.
        wires[1 - batter].Say(new Envelope { MatchEnd = new MatchEnd { IsPartialMatch = true } });
        Run(backend, wires, 50);
        Assert.Equal((1, 2), (players[batter].Profile.CloudData.GamesWon, players[batter].Profile.CloudData.TotalRun));
    }

    [Fact]
    public void WhoKeepsClaimingLoses()
    {
        using var backend = new TestBackend();
        var players = new[] { backend.NewPlayer(), backend.NewPlayer() };
        var (wires, batter) = Toss(backend, players);
        // One impossible ball is merely not counted; after the second the match is lost for the
        // one who claims them.
        for (var ball = 0; ball < 2; ball++) Assert.False(Bowl(backend, wires, batter, isHit: true, BallResult.eSix, 60, BallResult.eSix, 6));
        Run(backend, wires, 20);
        Assert.Equal((450, 550), (players[batter].Profile.Currencies.Coins, players[1 - batter].Profile.Currencies.Coins));
    }

    /// <summary>Nobody knows who lies where two games see different balls. After some matches it shows.</summary>
    [Fact]
    public void WhoseMatchesAlwaysEndInAQuarrelLosesThem()
    {
        using var backend = new TestBackend();
        var liar = backend.NewPlayer();
        for (var match = 0; match < 3; match++)
        {
            // The opponent is new in each match while the liar stays, so he is the one who has
            // been in all the quarrels.
            var honest = backend.NewPlayer();
            var (wires, batter) = Toss(backend, [liar, honest]);
            // The batter tells of a six, the bowler of a catch. Either could be true, so one match
            // says nothing about who is lying.
            for (var ball = 0; ball < 2; ball++) Assert.False(Bowl(backend, wires, batter, isHit: true, BallResult.eSix, 6, BallResult.eCatchOut, 0));
            Run(backend, wires, 20);
            // The first two matches end without a winner and leave both at 500. The third goes to
            // the honest player, 450 to 550.
            Assert.Equal(match < 2 ? (500, 500) : (450, 550), (liar.Profile.Currencies.Coins, honest.Profile.Currencies.Coins));
            // The liar's old line has to be gone before he searches again with a new wire.
            foreach (var wire in wires) wire.Cut();
            Run(backend, wires, 20);
        }
    }

    /// <returns>Who has won the toss, and bats.</returns>
    private static (TestWire[] Wires, int Batter) Toss(TestBackend backend, TestPlayer[] players)
    {
        var (wires, _) = Meet(backend, players, new Random(1));
        var batter = Array.FindIndex(players, player => player.Id == wires[0].Last(envelope => envelope.StadiumSelect)!.TossUserWon);
        // The opening word of the batting side, the same as the first entry in WordsOfBall; the
        // balls can follow after it.
        wires[batter].Say(new Envelope { Decision = new Decision { DecisionType = 6 } });
        Run(backend, wires, 10);
        return (wires, batter);
    }

    /// <returns>Both have heard that the ball counts; otherwise both have heard that it does not.</returns>
    private static bool Bowl(TestBackend backend, TestWire[] wires, int batter, bool isHit, BallResult told, int runs, BallResult seen, int seenRuns)
    {
        // The delivery is given time to arrive before the batter answers it, as in a real ball.
        // The two scores and the closing Decisions then go out together.
        wires[1 - batter].Say(new Envelope { BowlingData = new BowlingData() });
        Run(backend, wires, 10);
        wires[batter].Say(new Envelope { BattingData = new BattingData { FinalBatsmanOutput = isHit ? 0 : 11 } });
        wires[batter].Say(new Envelope { ScoreBroadcastData = new Api.ScoreBroadcastData { CurrentBallResult = (int)told, Runs = runs } });
        wires[1 - batter].Say(new Envelope { ScoreBroadcastData = new Api.ScoreBroadcastData { CurrentBallResult = (int)seen, Runs = seenRuns } });
        foreach (var wire in wires) wire.Say(new Envelope { Decision = new Decision { DecisionType = 11 } });
        Run(backend, wires, 20);
        // The backend closes the ball with a Decision to both sides. Single fails the test if they
        // heard different ones; 11 means that the ball counts, anything else that it does not.
        var heard = wires.Select(wire => wire.Last(envelope => envelope.Decision)!.DecisionType).Distinct();
        return Assert.Single(heard) == 11;
    }

    /// <summary>Both hear the same luck, and the bowler only when he cannot change his ball any more.</summary>
    [Fact]
    public void NobodyChoosesTheLuckOfTheField()
    {
        using var backend = new TestBackend();
        var (wires, batter) = Toss(backend, [backend.NewPlayer(), backend.NewPlayer()]);
        // ToArray plays the three balls here and once. Left lazy, the query would bowl again each
        // time that luck is read below.
        var luck = Enumerable.Range(0, 3).Select(_ =>
        {
            // Both games propose a luck of 7. The backend must put its own number in place of it,
            // the same for both.
            wires[1 - batter].Say(new Envelope { BowlingData = new BowlingData { Luck = 7 } });
            Run(backend, wires, 10);
            wires[batter].Say(new Envelope { BattingData = new BattingData { Luck = 7 } });
            Run(backend, wires, 10);
            // The batter gets the number along with the delivery, the bowler not before the
            // batter's answer, when his ball is already on its way.
            var (atBat, atBall) = (wires[batter].Last(envelope => envelope.BowlingData)!.Luck, wires[1 - batter].Last(envelope => envelope.BattingData)!.Luck);
            Assert.Equal(atBat, atBall);
            foreach (var wire in wires) wire.Say(new Envelope { Decision = new Decision { DecisionType = 12 } });
            Run(backend, wires, 20);
            return atBat;
        }).ToArray();
        // Three balls with three different numbers: the luck is drawn anew for each ball and
        // cannot be foretold from the last one.
        Assert.Equal(3, luck.Distinct().Count());
        Assert.DoesNotContain(7, luck);
    }

    [Fact]
    public void NobodyPlaysWithWhatIsNotHis()
    {
        using var backend = new TestBackend();
        var players = new[] { backend.NewPlayer(), backend.NewPlayer() };
        var (wires, _) = Meet(backend, players, new Random(1));
        var legends = backend.Server.Data.Legends.ByKey;
        // Builds a team that claims far too much: level 9, clothes and a bat that do not exist, a
        // high academy level and 99 consumables. The squad itself is the caller's choice, so a
        // test can pair true legends with false claims.
        TeamData TeamOf(IEnumerable<string> squad) => new()
        {
            CharacterDataList = { squad.Select(id => new CharacterData { CharacterId = legends[id].Id, Level = 9,
                MeshData = { new MeshData { CostumeIdList = { "the emperor's new clothes" } } } }) },
            UserAcademyLevel = 30, BattingConsumable = 99,
            MeshData = { new MeshData { CostumeIdList = { "a bat of gold" } }, new MeshData() },
        };
        var own = players[0].Profile.PrivateData.Deck.Outdoor[0].Squad;
        // A batter whom the player neither has in his squad nor owns. He replaces the first legend
        // below, so the squad still has seven members and fails for the ownership alone.
        var other = legends.Values.First(legend => legend.IsBatter && !own.Contains(legend.Key)
            && players[0].Profile.Inventory.Characters.All(owned => owned.Id != legend.Key)).Key;
        // Three squads that must not reach the opponent: one with a legend of somebody else, one
        // with six members, and one with the same legend seven times.
        foreach (var squad in new[] { own.Skip(1).Prepend(other), own.Take(6), Enumerable.Repeat(own[0], 7) })
            wires[0].Say(new Envelope { TeamData = TeamOf(squad) });
        Run(backend, wires, 20);
        Assert.Null(wires[1].Last(envelope => envelope.TeamData));
        // A team of his own legends is passed on, but once, though it is sent twice.
        for (var times = 0; times < 2; times++) wires[0].Say(new Envelope { TeamData = TeamOf(own) });
        Run(backend, wires, 20);
        var heard = Assert.Single(wires[1].Received, envelope => envelope.TeamData != null).TeamData;
        // The false claims do not lead to a refusal. They are replaced by what the account really
        // has: level 1, no costumes and no consumables.
        Assert.All(heard.CharacterDataList, legend => Assert.Equal((1, 0), (legend.Level, legend.MeshData[0].CostumeIdList.Count)));
        Assert.Equal((1, 0, 0), (heard.UserAcademyLevel, heard.BattingConsumable, heard.MeshData[0].CostumeIdList.Count));
    }

    [Fact]
    public void ASearchThatIsGivenUpCostsNothing()
    {
        using var backend = new TestBackend();
        var players = new[] { backend.NewPlayer(), backend.NewPlayer() };
        var wires = players.Select(player => TestWire.Open(backend, player, new Random(1))).ToArray();
        foreach (var wire in wires) wire.Say(Wish());
        Run(backend, wires, 20);
        // Both join the match, but the OverLimit that Meet sends afterwards is left out. At this
        // point the match can still be given up for nothing.
        for (var i = 0; i < 2; i++)
            wires[i].Say(new Envelope { MatchJoin = new MatchJoin { Token = wires[i].Last(envelope => envelope.MatchmakerMatched)!.Token } });
        Run(backend, wires, 20);
        wires[0].Say(new Envelope { MatchmakerCancel = new MatchmakerCancel() });
        Run(backend, wires, 20);
        Assert.NotNull(wires[1].Last(envelope => envelope.MatchTerminate));
        wires[0].Cut();
        // A full minute with one line cut. In a running match that would be a defeat; here both
        // keep 500 coins and no match is counted.
        Run(backend, wires, 3000);
        Assert.All(players, player => Assert.Equal((500, 0), (player.Profile.Currencies.Coins, player.Profile.CloudData.TotalMatchesPlayed)));
    }

    /// <summary>Only where somebody else has the game open it is worth waiting for him.</summary>
    [Theory]
    [InlineData(false, 60, 80)]
    [InlineData(true, 300, 400)]
    public void ALonePlayerIsSentToTheComputer(bool isSomebodyHere, int patient, int then)
    {
        using var backend = new TestBackend();
        var wire = TestWire.Open(backend, backend.NewPlayer(), new Random(1));
        // The second player has a connection open but does not search, and that alone makes the
        // backend more patient.
        TestWire[] wires = isSomebodyHere ? [wire, TestWire.Open(backend, backend.NewPlayer(), new Random(2))] : [wire];
        wire.Say(Wish());
        // Alone, the player is still searching after 1.2 seconds and sent away by 2.8. With
        // somebody else connected he is still searching after 6 seconds and sent away by 14.
        Run(backend, wires, patient);
        Assert.NotEmpty(wire.Last(envelope => envelope.MatchmakerTicket)!.Ticket);
        Assert.Null(wire.Last(envelope => envelope.MatchmakerRemove));
        Run(backend, wires, then);
        Assert.NotNull(wire.Last(envelope => envelope.MatchmakerRemove));
    }

    [Fact]
    public void WhereTheOwnerWishesItUnequalPlayersMeetOnlyAfterAWhile()
    {
        using var backend = new TestBackend(developer: true);
        var players = new[] { backend.NewPlayer(), backend.NewPlayer() };
        // 200 trophies against none, so the two are far enough apart for the limits set next to
        // matter.
        players[1].Ask(Routes.UpdateCheat, new UpdateCheatRequest { Trophy = 200 });
        backend.Order(Routes.UpdateGameConfig, new UpdateGameConfigRequest { MmMaxInterval = 30, MmDefaultPerIncrement = 10, MmBandPerIncrement = 50 });
        var wires = players.Select(player => TestWire.Open(backend, player, new Random(1))).ToArray();
        foreach (var wire in wires) wire.Say(Wish());
        // 110 percent after two steps of five seconds.
        Run(backend, wires, 450);
        // Nine seconds have passed, one less than the two steps need. By eleven seconds the width
        // is 10 + 2 × 50 = 110 percent, and the players are matched.
        Assert.All(wires, static wire => Assert.Null(wire.Last(envelope => envelope.MatchmakerMatched)));
        Run(backend, wires, 100);
        Assert.All(wires, static wire => Assert.NotNull(wire.Last(envelope => envelope.MatchmakerMatched)));

        // At night nobody waits for another one.
        var hour = backend.Time.TimeOfDay.Hours;
        // The hours of play begin in two hours and end with the current hour. At 14:30 that is
        // from 16:00 to 14:00, so the present lies just outside and the late player is sent away
        // at once.
        backend.Order(Routes.UpdateGameConfig, new UpdateGameConfigRequest { MmStartTime = (hour + 2) * 3600, MmEndTime = hour * 3600 });
        var late = TestWire.Open(backend, backend.NewPlayer(), new Random(1));
        late.Say(Wish());
        Run(backend, [late], 20);
        Assert.NotNull(late.Last(envelope => envelope.MatchmakerRemove));
    }

    [Fact]
    public void ARoomIsMetByItsCode()
    {
        using var backend = new TestBackend();
        var players = new[] { backend.NewPlayer(), backend.NewPlayer(), backend.NewPlayer() };
        var wires = players.Select(player => TestWire.Open(backend, player, new Random(1))).ToArray();
        var code = players[0].Ask(Routes.GenerateInviteCode,
            new CustomRoomRequest { Action = "ri", StadiumType = "Outdoor", StadiumName = "Outdoor_Sharjah", TossValue = 37 }).Code;
        // The realtime message takes the code without its prefix, while the routes and JoinRoom
        // below are given it whole. All forms have to lead to the same room.
        wires[0].Say(new Envelope { CreateRoom = new CreateRoom { Code = code.Replace("invite_code:", "") } });
        // Without IsAcceptRequest this merely looks at the room, so the count stays 1. The next
        // call accepts and makes it 2.
        Assert.Equal(1, players[1].Ask(Routes.AcceptInviteCode, new AcceptRoomRequest { Code = code }).RoomUserCount);
        Assert.Equal(2, players[1].Ask(Routes.AcceptInviteCode, new AcceptRoomRequest { Code = code, IsAcceptRequest = true }).RoomUserCount);
        // The route still counts a third guest. He is turned away on the channel, with error 1001,
        // because the second player joined before him.
        Assert.Equal(3, players[2].Ask(Routes.AcceptInviteCode, new AcceptRoomRequest { Code = code, IsAcceptRequest = true }).RoomUserCount);
        wires[1].Say(new Envelope { JoinRoom = new JoinRoom { Match = new Api.Match { InviteId = code } } });
        wires[2].Say(new Envelope { JoinRoom = new JoinRoom { Match = new Api.Match { InviteId = code } } });
        Run(backend, wires, 40);

        Assert.All(wires.Take(2), wire => Assert.Equal("Outdoor_Sharjah", wire.Last(envelope => envelope.StadiumSelect)!.StadiumId));
        // Ground and toss come from the settings the room was made with; here the toss goes to the
        // guest.
        Assert.Equal(players[1].Id, wires[0].Last(envelope => envelope.StadiumSelect)!.TossUserWon);
        Assert.Equal(1001, wires[2].Last(envelope => envelope.Error)!.Code);
        // Six minutes later the code is forgotten, and asking for it gives 404.
        backend.Wait(TimeSpan.FromMinutes(6));
        Assert.Equal(404, players[2].Refused(game => game.Ask(Routes.AcceptInviteCode, new AcceptRoomRequest { Code = code })));
    }

    [Fact]
    public void WithoutAGoodTokenNobodyIsLetIn()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        var token = player.Session.Token;
        // The token was good once and has expired, while the next one keeps its beginning and has
        // its last four characters replaced. The channel has to close both lines.
        backend.Wait(TimeSpan.FromHours(2));
        var late = TestWire.Open(backend, player, new Random(1));
        player.Session = new Session { Token = token[..^4] + "AAAA" };
        var forged = TestWire.Open(backend, player, new Random(1));
        Run(backend, [late, forged], 40);
        Assert.True(late.IsCut && forged.IsCut);
        Assert.Empty(forged.Received);
    }

    [Fact]
    public void WhatWasHeardOnTheWayOpensNothing()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        var proof = Seal.Proof(player.Session.Token);
        // The proof is made from the token but must not stand in for it: as a session token it is
        // refused with 401.
        player.Session = new Session { Token = proof };
        Assert.Equal(401, player.Refused(static game => _ = game.Profile));
        var (own, thief) = (TestWire.Open(backend, player, new Random(1)), TestWire.Open(backend, player, new Random(1)));
        Run(backend, [own, thief], 40);
        // Both lines were opened with the same session. The first one stays and the second is cut,
        // so repeating what was overheard does not open another line.
        Assert.Equal((false, true), (own.IsCut, thief.IsCut));
    }

    /// <summary>
    /// The search that a game sends for a match of two on "tour_1".
    /// </summary>
    private static Envelope Wish() => new()
    {
        MatchmakerAdd = new MatchmakerAdd { MinCount = 2, MaxCount = 2, Query = "*", StringProperties = { ["tour_id"] = "tour_1" } },
    };

    private static (TestWire[] Wires, string[] Tokens) Meet(TestBackend backend, TestPlayer[] players, Random random)
    {
        var wires = players.Select(player => TestWire.Open(backend, player, random)).ToArray();
        foreach (var wire in wires) wire.Say(Wish());
        Run(backend, wires, 20);
        // Each player gets a token of his own for the match. Tests keep it to reopen a wire after
        // a cut.
        var tokens = wires.Select(wire => wire.Last(envelope => envelope.MatchmakerMatched)!.Token).ToArray();
        for (var i = 0; i < 2; i++) wires[i].Say(new Envelope { MatchJoin = new MatchJoin { Token = tokens[i] } });
        Run(backend, wires, 20);
        Assert.All(wires, wire => Assert.NotNull(wire.Last(envelope => envelope.StadiumSelect)));
        // The last step into a running match. ASearchThatIsGivenUpCostsNothing stops before it,
        // and there leaving is free; after it, leaving costs coins.
        foreach (var wire in wires) wire.Say(new Envelope { OverLimit = new OverLimit() });
        Run(backend, wires, 20);
        return (wires, tokens);
    }

    /// <summary>
    /// 50 steps make one second of the backend's time. A wire that is not handed in is not stepped,
    /// which is how a test plays a line that is dead without anybody having noticed.
    /// </summary>
    private static void Run(TestBackend backend, TestWire[] wires, int steps)
    {
        for (; steps > 0; steps--)
        {
            backend.Wait(TimeSpan.FromMilliseconds(20));
            foreach (var wire in wires) wire.Step();
            backend.Server.Realtime.Tick();
        }
    }
}
