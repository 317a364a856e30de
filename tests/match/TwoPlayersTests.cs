/*
 * Checks that two devices in one match agree on it. The duel tests play whole matches and compare
 * both books, and what was told of a ball with what was seen of it. The single-host tests attach a
 * MatchExchange whose Send drops or records messages, and hand it envelopes as if the other device
 * had sent them. The last test seats two games on a simulated network, takes them from login
 * through matchmaking to the end of the match, and compares the book that each Seat keeps.
 */
using Api;
using Quorvale.Engine;
using Quorvale.Tests.Network;

namespace Quorvale.Tests;

/// <summary>Two games play each other: both must tell of the same match.</summary>
public sealed class TwoPlayersTests
{
    [Theory]
    [InlineData(1, "good", "fair", 3)]
    [InlineData(2, "poor", "good", 3)]
    [InlineData(3, "fair", "fair", 8)]
    [InlineData(4, "good", "good", 15)]
    [InlineData(5, "poor", "poor", 30)]
    [InlineData(6, "good", "poor", 1)]
    public void Both_devices_write_the_same_book(int seed, string first, string second, int way)
    {
        var duel = Duel.Play(seed, Skill.Of(first), Skill.Of(second), way);
        Assert.Equal(duel.FirstBook, duel.SecondBook);
        Assert.True(duel.FirstBook.Count >= 8, $"Only {duel.FirstBook.Count} balls.");
        Assert.NotNull(duel.FirstHasWon);
        Assert.NotNull(duel.SecondHasWon);
        Assert.False(duel.FirstHasWon.Value && duel.SecondHasWon.Value, "Both have won.");
        // Only a large difference fails. Smaller ones between what was told and what was seen are
        // tolerated, as long as the books above are equal.
        Assert.DoesNotContain(duel.Words, static ball => ThirdUmpire.Compare(ball.Told, ball.Seen) == Difference.Large);
    }

    /// <summary>Each device builds what an ability puts into the field, and foresees the shot by itself.</summary>
    [Theory]
    [InlineData(AbilityType.eSonicBoom, AbilityType.eNets)]
    [InlineData(AbilityType.eFreezingFielders, AbilityType.eTriplicate)]
    [InlineData(AbilityType.eConceal, AbilityType.eBillboards)]
    public void Both_devices_see_the_same_of_what_abilities_do(AbilityType bats, AbilityType bowls)
    {
        var duel = Duel.Play(3, Skill.Of("good"), Skill.Of("fair"), abilities: (bats, bowls));
        Assert.Equal(duel.FirstBook, duel.SecondBook);
        Assert.True(duel.FirstBook.Count >= 8, $"Only {duel.FirstBook.Count} balls.");
        Assert.DoesNotContain(duel.Words, static ball => ThirdUmpire.Compare(ball.Told, ball.Seen) == Difference.Large);
    }

    /// <summary>A throw and a bat that are there at the same moment, a ball that is just wide: the two devices may see it differently.</summary>
    [Theory]
    [InlineData(204)]
    [InlineData(219)]
    public void Nobody_reads_a_call_that_the_batting_side_does_not_make(int seed)
    {
        // Not every match has a moment as close as that.
        for (var open = 0; open == 0; seed++)
        {
            // Way and ground follow from the seed, so the matches vary as it rises: 204 gives way
            // 4 * 3 + 2 = 14 outdoors, 205 gives way 2 indoors. The callback may add several
            // watches; the first one added is judged.
            var watch = new List<CallWatch>();
            Duel.Play(seed, Skill.Of("good"), Skill.Of("fair"), way: seed % 5 * 3 + 2, ground: seed % 3 == 1 ? StadiumName.Indoor_Kolkata : StadiumName.Outdoor_Jamaica,
                change: match => watch.Add(match.Object.Add<CallWatch>(made => made.Match = match)));
            Assert.Equal(0, watch[0].Wrong);
            open = watch[0].Open;
        }
    }

    /// <summary>
    /// Compares the calls shown during a ball with its final result. OnUpdate gathers what the
    /// display shows, and the BallScored handler judges the set and empties it for the next ball.
    /// </summary>
    private sealed class CallWatch : Component
    {
        private readonly HashSet<ScoreAnimationType> calls = [];

        public PhysicsSceneManager Match { get; set; } = null!;
        public int Wrong { get; private set; }
        public int Open { get; private set; }

        protected override void OnStarted() => Match.BallScored += () =>
        {
            if (Match.Ball.OpenRunOut != null) Open++;
            var result = Match.mScoreManager.currentBallResult;
            // Whoever is stumped off a wide has read of that first.
            if (calls.Contains(ScoreAnimationType.RunOut) != (result == BallResult.eRunOut) || result != BallResult.eStumpedOut
                && calls.Overlaps([ScoreAnimationType.WideBall_Left, ScoreAnimationType.WideBall_Right]) != (result == BallResult.eWideBall))
                Wrong++;
            // Without this, a call from one ball would be held against the next.
            calls.Clear();
        };

        /// <summary>
        /// The display gives one call at a time, so it is sampled on each update; the set keeps a
        /// call that has already gone from the screen when the ball is scored.
        /// </summary>
        protected override void OnUpdate() => calls.Add(Match.HudDisplayUpdate.GetCurrentScoreAnimationType());
    }

    /// <summary>What the bowler hears of his steps may come too late.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(9)]
    public void Both_devices_see_the_same_of_a_batter_who_cannot_stand_still(int seed)
    {
        // Set up before the duel, so that it is already there while the match runs; it has to be
        // empty at the end.
        using var complaints = new Complaints();
        // A new Chance is made from the same seed on every call of the callback, so no two matches
        // draw from one shared sequence.
        var duel = Duel.Play(seed, Skill.Of("fair"), Skill.Of("fair"), way: 11, ground: StadiumName.Indoor_Kolkata,
            change: match => match.Object.Add<RestlessBatter>(batter => (batter.Match, batter.Whim) = (match, new Chance(seed))));
        Assert.Equal(duel.FirstBook, duel.SecondBook);
        Assert.DoesNotContain(duel.Words, static ball => ThirdUmpire.Compare(ball.Told, ball.Seen) == Difference.Large);
        Assert.Empty(complaints);
    }

    /// <summary>A changed game plays by its own rules. What the honest one sees of it does not fit, and such a ball does not count.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Nobody_bats_by_his_own_word(bool isNeverCaught)
    {
        // It needs a ball that suits the trick.
        for (var seed = 1; seed < 12; seed++)
        {
            var duel = Duel.Play(seed, Skill.Of("fair"), Skill.Of("fair"), change: match =>
            {
                // Two tricks are covered: fielders set to miss by a custom flag, or the characters
                // of the game's own team raised to level 15.
                if (isNeverCaught) match.mFielderManager.useCustomMissField = true;
                else foreach (var legend in match.Fixture.mMyTeamData.characterSharedDataList) legend.mCurrentcharUpgradeLevelAfterCap = 15;
            });
            // A large difference is enough for the raised levels. For the missed catches the seen
            // result must also be a catch, so that a difference of another origin does not pass
            // for this trick.
            if (duel.Words.Exists(ball => ThirdUmpire.Compare(ball.Told, ball.Seen) == Difference.Large
                && (!isNeverCaught || ball.Seen.Result == BallResult.eCatchOut)))
                return;
        }
        Assert.Fail("Nobody has noticed.");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_catch_that_is_carried_over_the_rope_is_a_six_for_both(bool bowlsAtOtherDevice)
    {
        using var game = HeadlessHost.Start();
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBowlingTeam));
        Assert.True(game.AdvanceUntil(() => play.Match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 60));
        // The exchange is what sets the two cases apart: with it the match behaves as one against
        // another device, though what it sends is dropped.
        if (bowlsAtOtherDevice) play.Object.Add<MatchExchange>(made => (made.Match, made.Send) = (play.Match, static _ => { }));
        // The ball stands as a catch first, so the six read below can only come from
        // ScoreCarriedBall replacing that result.
        play.Match.mScoreManager.currentBallResult = BallResult.eCatchOut;
        play.Match.Umpire.ScoreCarriedBall();
        Assert.Equal(BallResult.eSix, (BallResult)(int)play.Match.Ball.AsSeenHere().mCurrentBallResult);
    }

    /// <summary>Who is back in his crease there is not stumped here, however late one has heard of his last step.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_batter_who_misses_stands_where_his_own_device_says(bool isDownPitch)
    {
        using var game = HeadlessHost.Start();
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBowlingTeam));
        var match = play.Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 60));
        play.Object.Add<MatchExchange>(made => (made.Match, made.Send) = (match, static _ => { }));
        // The flag starts as the opposite of what is expected, so the check below passes only if
        // the opponent's answer has really set it.
        match.Footwork.mIsStrikerOutOfCrease = !isDownPitch;
        // The stroke is a late miss in both cases and only the batter's z differs: 1.5 beyond the
        // guard for down the pitch, the guard itself for in his crease.
        match.ShotRecord.UpdateBattingData(new MyBattingData
        {
            finalBatsmanOutput = (int)BatsmanOutput.eLateMiss, finalActualBallPosZ = -11, finalStrikerPos = new() { x = 0.2f, z = Pitch.Guard + (isDownPitch ? 1.5f : 0) },
        });
        match.ShotRecord.AnswerWithOpponentsShot(-12);
        Assert.Equal(isDownPitch, match.Footwork.mIsStrikerOutOfCrease);
        // The flag alone is not enough: the batter must also have been moved to where the message
        // puts him.
        Assert.Equal(isDownPitch, Footwork.IsDownPitch(match.mBatsmanManager.mStrikerBatsman!.Position));
    }

    /// <summary>While he aims, the batter may call an ability: it is shown, and he aims anew. Once he runs it is too late, and before it is charged too early.</summary>
    [Theory]
    [InlineData(99, false, true)]
    [InlineData(3, false, false)]
    [InlineData(99, true, false)]
    public void The_bowlers_game_says_whether_there_is_time_for_the_batters_ability(int charge, bool runs, bool isThereTime)
    {
        using var game = HeadlessHost.Start();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBowlingTeam,
            Kind: MatchType.eRealPlayerOnlineMatch)).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 60));
        var sent = new List<Envelope>();
        var exchange = match.Object.Add<MatchExchange>(made => (made.Match, made.Send) = (match, sent.Add));
        // A charge of 99 is enough for the ability and one of 3 is not. The case with 99 and a
        // locked run-up shows that a full charge does not help once the bowler runs.
        match.Innings.mRunCountToTriggerBattingAbility = charge;
        if (runs) match.RunUp.OnBowlingControlLocked();
        // Drops what was sent while the match was being set up, so that the checks below see only
        // what follows the request.
        sent.Clear();
        exchange.OnHandleReceivedMessage(Word(DecisionMsgType.eBatsmanWantsAbility));
        game.Advance(0.1);
        Assert.Equal(isThereTime, match.Ball.isBattingAbilityTriggered);
        Assert.Equal(isThereTime, match.mCurrentGamePlayState == GamePlayState.eTriggerBattingAbility);
        // Consent is the same decision sent back. When there is no time, no such message may go
        // out.
        Assert.Equal(isThereTime, sent.Exists(static each => each.Decision?.DecisionType == (int)DecisionMsgType.eBatsmanWantsAbility));
        if (!isThereTime) return;
        // The aim of the interrupted ball must not reach the batter. After the ability has been
        // shown the match returns to the bowler's selection, and his data must count as not yet
        // chosen.
        Assert.DoesNotContain(sent, static each => each.BowlingData != null);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 20));
        Assert.False(match.Delivery.myBowlingDataUpdated);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_batter_has_his_ability_when_the_bowlers_game_agrees(bool agrees)
    {
        using var game = HeadlessHost.Start();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam,
            Kind: MatchType.eRealPlayerOnlineMatch)).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 60));
        match.Innings.mRunCountToTriggerBattingAbility = 99;
        var sent = new List<int>();
        // Keeps only the decision type of what is sent; a message without a decision is noted as
        // 0.
        var exchange = match.Object.Add<MatchExchange>(made => (made.Match, made.Send) = (match, each => sent.Add(each.Decision?.DecisionType ?? 0)));
        game.Advance(0.5);
        // The key is pressed twice, yet just one request may go out, and nothing is triggered
        // before the answer has come.
        game.Press(Key.F);
        game.Press(Key.F);
        Assert.Single(sent, (int)DecisionMsgType.eBatsmanWantsAbility);
        Assert.False(match.Ball.isBattingAbilityTriggered);
        // The bowler's game agrees by returning the request and refuses by saying that its bowling
        // control is locked, which also starts the run-up here.
        exchange.OnHandleReceivedMessage(Word(agrees ? DecisionMsgType.eBatsmanWantsAbility : DecisionMsgType.eBowlingControlLocked));
        game.Advance(0.1);
        Assert.Equal(agrees, match.Ball.isBattingAbilityTriggered);
        Assert.Equal(agrees, sent.Contains((int)DecisionMsgType.eBatsmanTriggerAbility));
        Assert.Equal(agrees ? GamePlayState.eTriggerBattingAbility : GamePlayState.eBowlerRunnerUp, match.mCurrentGamePlayState);
        if (agrees) return;
        Assert.Equal("TOO LATE FOR THIS BALL", match.mGamePlayUIController.inGameFeedBackPanel.Words);
        // A refusal must not use the ability up: it is still on offer to the batter afterwards.
        Assert.True(match.AbilityUse.ShowAbilityForPlayer(aIsBatsman: true));
    }

    private static Envelope Word(DecisionMsgType word) => new() { Decision = new Decision { DecisionType = (int)word } };

    /// <summary>It may be much faster: at its first word nobody stands on the field here.</summary>
    [Theory]
    [InlineData(PlayerState.eBattingTeam)]
    [InlineData(PlayerState.eBowlingTeam)]
    public void An_ability_that_comes_before_the_players_changes_nothing(PlayerState side)
    {
        using var game = HeadlessHost.Start();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), side, Kind: MatchType.eRealPlayerOnlineMatch)).Match;
        var exchange = match.Object.Add<MatchExchange>(made => (made.Match, made.Send) = (match, static _ => { }));
        // Both triggers are handed in before the first frame and again before each of the 600, so
        // they also arrive at moments when the match has not yet set up its players. Neither may
        // leave an ability triggered.
        for (var frame = 0; frame < 600; frame++)
        {
            exchange.OnHandleReceivedMessage(new Envelope { Decision = new Decision { DecisionType = (int)DecisionMsgType.eBatsmanTriggerAbility } });
            exchange.OnHandleReceivedMessage(new Envelope { Decision = new Decision { DecisionType = (int)DecisionMsgType.eBowlerTriggerAbility } });
            game.Advance();
        }
        Assert.False(match.Ball.isBattingAbilityTriggered || match.Ball.isBowlingAbilityTriggered);
    }

    [Theory]
    [InlineData(float.NaN, 1, 0)]
    [InlineData(float.PositiveInfinity, 3, 2)]
    [InlineData(-1e30f, 40, -1)]
    [InlineData(float.NegativeInfinity, -7, int.MinValue)]
    public void Whatever_the_other_device_makes_of_its_stroke_ball_and_batter_stay_on_the_ground(float nonsense, int number, int output)
    {
        using var game = HeadlessHost.Start();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBowlingTeam,
            Kind: MatchType.eRealPlayerOnlineMatch)).Match;
        var exchange = match.Object.Add<MatchExchange>(made => (made.Match, made.Send) = (match, static _ => { }));
        // The nonsense begins with the batting order: ids such as 40 or -7 are handed in before
        // the players come out, and the match must still reach the bowler's selection.
        exchange.OnHandleReceivedMessage(new Envelope { BatsmenInfo = new BatsmenInfo { BatsmenCharacterIdSeq = { number } } });
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 60));
        // The bowler's ball has to be on its way before the stroke arrives, so the aim is placed,
        // made final and locked in this order.
        match.Marker.PlaceMarker(0, -6);
        match.Delivery.OnFinalBowlingControl();
        match.RunUp.OnBowlingControlLocked();
        var (flat, place) = (new Api.CustomVector2 { X = nonsense, Z = nonsense }, new Api.CustomVector3 { X = nonsense, Y = nonsense, Z = nonsense });
        // The two indexes and the ball's z of -6, which matches the marker, stay ordinary. The
        // other fields carry the case's nonsense, so the message looks usable but leads to broken
        // positions if they are taken over unchecked.
        exchange.OnHandleReceivedMessage(new Envelope { ClientSeqNum = 1, BattingData = new BattingData
        {
            PerfectDataIndex = 2, ShotConnectionBallIndex = 60, FinalBatsmanOutput = output, FinalActualBallPosZ = -6, FinalVelocity = place, FinalBatsmanPos = flat,
            IkGoalPose = place, AnimationSpeed = nonsense, BallTimeToReach = nonsense, MoveValueForAiX = nonsense, ShotTimingData = { nonsense },
            CrossHairForce = nonsense, FinalShotAngle = nonsense, RedDotPose = flat, ZoneId = number, ShotIndex = number, BatsmanHitTiming = number,
        } });
        exchange.OnHandleReceivedMessage(new Envelope { ScoreBroadcastData = new Api.ScoreBroadcastData { CurrentBallResult = nonsense, Runs = 1 } });
        exchange.OnHandleReceivedMessage(new Envelope { Decision = new Decision { DecisionType = (int)DecisionMsgType.eOneBallFinishWithUpdateBall } });
        var (isScored, isLost) = (false, false);
        match.BallScored += () => isScored = true;
        Assert.True(game.AdvanceUntil(() =>
        {
            // The comparison is negated on purpose: a NaN length is not below 200, so it counts as
            // lost, whereas asking for 200 or more would let NaN through. The |= keeps a single
            // bad frame from being forgotten.
            isLost |= !(match.BallPosition.Length() < 200 && match.Striker.RootPosition.Length() < 200 && Camera.Main!.Position.Length() < 200);
            return isScored;
        }, 60), $"The match hangs in {match.mCurrentGamePlayState}.");
        Assert.False(isLost);
    }

    [Fact]
    public void Each_side_sends_in_whom_it_wants()
    {
        // Somebody has to be out, and the over to end, before both have chosen again.
        var isChosenAgain = false;
        // Seeds 6 to 15 are tried until a later choice shows up in the book. The books must be
        // equal, and the first ball must name the chosen opener, in each match played on the way.
        for (var seed = 6; seed < 16 && !isChosenAgain; seed++)
        {
            var duel = Duel.Play(seed, Skill.Of("poor"), Skill.Of("fair"), choose: true);
            Assert.Equal(duel.FirstBook, duel.SecondBook);
            Assert.EndsWith("Zezo Whirligig", duel.FirstBook[0]);
            isChosenAgain = duel.FirstBook.Exists(static ball => ball.EndsWith("Dorez Mysterio"));
        }
        Assert.True(isChosenAgain);
    }

    [Fact]
    public void A_bad_line_changes_nothing()
    {
        using var network = new SimulatedNetwork(7) { Lost = 4, Doubled = 3, Late = 3 };
        // The two seats take opposite sides on the same network. Neither match may begin before
        // both are seated, which is why the wait comes before Begin.
        var seats = new[] { new Seat(network, 1, PlayerState.eBattingTeam), new Seat(network, 2, PlayerState.eBowlingTeam) };
        Assert.True(network.AdvanceUntil(() => seats.All(static seat => seat.IsSeated)), "The two never met.");
        foreach (var seat in seats) seat.Begin();
        Assert.True(network.AdvanceUntil(() => seats.All(static seat => seat.IsOver), limit: 700),
            $"After {seats[0].Book.Count} and {seats[1].Book.Count} balls nothing happens.");
        Assert.Equal(seats[0].Book, seats[1].Book);
        Assert.True(seats[0].Book.Count >= 8);
    }

    /// <summary>A player who has found another one through the backend.</summary>
    private sealed class Seat
    {
        private readonly PlayerState side;
        private readonly Game game;
        private readonly int seed;

        /// <summary>
        /// Listening starts before the login, so that no early message is missed. The login is not
        /// awaited: it goes on while the network advances, and if it fails the seat is never taken
        /// and the test reports that the two never met.
        /// </summary>
        public Seat(SimulatedNetwork network, int seed, PlayerState side)
        {
            (this.side, this.seed, game) = (side, seed, network.NewGame(seed));
            NetworkService.Instance.ReceivedMessage += TakeSeat;
            _ = LogIn();
        }

        public bool IsSeated { get; private set; }
        public bool IsOver { get; private set; }
        public List<string> Book { get; } = [];

        /// <summary>
        /// Called once the seat is taken. It enters this seat's game first, because two games live
        /// side by side and the match has to start in the right one.
        /// </summary>
        public void Begin()
        {
            game.Enter();
            // The batting seat has squad 0 as its own and 1 as the opponent's, the bowling seat
            // the reverse, so both games hold the same two teams.
            var own = side == PlayerState.eBattingTeam ? 0 : 1;
            var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(own), PlayedMatch.Squad(1 - own), side, Seed: seed,
                Kind: MatchType.eRealPlayerOnlineMatch));
            MatchExchange.OverNetwork(play.Match);
            play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (play.Match, Skill.Of("good"), seed));
            // Each ball becomes one line with the result, the score and the wickets, such as
            // "eFour 12/1". Comparing the books therefore also finds a running total that has
            // drifted apart.
            play.Match.BallScored +=
                () => Book.Add($"{play.Match.mScoreManager.currentBallResult} {play.Match.mScoreManager.totalScore}/{play.Match.mScoreManager.totalWickets}");
            play.Finished += _ => IsOver = true;
        }

        private async Task LogIn()
        {
            await NetworkService.ApiService.AuthenticateDeviceAsync($"device {seed}", "");
            UserSession.Instance.UpdateCurrentUser((await NetworkService.ApiService.GetProfileDetailsAsync(forceUpdate: true))!.User);
            var tours = await NetworkService.ApiService.GetTourDetailsAsync();
            NetworkService.Instance.Connect();
            // Asks for exactly two players. Both seats name the first tour they were given, which
            // lets the matchmaker bring them together.
            NetworkService.Instance.SendMessage(new Envelope
            {
                MatchmakerAdd = new MatchmakerAdd { MinCount = 2, MaxCount = 2, Query = "*",
                    StringProperties = { ["tour_id"] = tours!.TourDetails[0].TourId } },
            });
        }

        /// <summary>
        /// Goes through the seating one message at a time: a match found is joined by its token,
        /// the room gives the match id, and the choice of stadium leads to the toss. Other messages
        /// change nothing.
        /// </summary>
        private void TakeSeat(Envelope envelope)
        {
            if (envelope.MatchmakerMatched is { } matched) NetworkService.Instance.JoinMatch(matched.Token, rejoin: false);
            if (envelope.JoinedRoom is { } room) UserSession.Instance.Seat.CurrentMatchId = room.Match.MatchId;
            if (envelope.StadiumSelect is not { } ground) return;
            NetworkService.Instance.SendMessage(new Envelope { OverLimit = new OverLimit() });
            // Only the winner of the toss chooses, and he chooses the side his seat was made for.
            // As the seats have opposite sides, the teams come out the same whoever wins it.
            if (ground.TossUserWon == UserSession.Instance.UserId)
                PlayerLine.Tell(side == PlayerState.eBattingTeam ? DecisionMsgType.eChooseAsBattingTeam : DecisionMsgType.eChooseAsBowlingTeam);
            IsSeated = true;
        }
    }
}
