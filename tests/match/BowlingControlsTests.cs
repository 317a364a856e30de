/*
 * Bowls with a simulated mouse and keyboard in a match without a window, and checks what the
 * controls show and which ball comes of it. Nearly every test begins with Aim, which starts a
 * match with the player bowling and returns when he may choose his ball. From there a Hand drags
 * the mark or pulls the ball, AdvanceUntil lets the needle run to the wanted field, and letting go
 * turns the state to eBowlerRunnerUp. The game, its clock and the keys held are shared by all
 * steps of a test, so keys have to be cleared again by whoever added them.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>A hand on the mouse bowls: move the mark, pull the ball, let go when the needle stands right.</summary>
public sealed class BowlingControlsTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each test case, so each one has a game of its own, and
    /// Dispose ends it.
    /// </summary>
    private readonly Game game = HeadlessHost.Start();
    private readonly Hand hand;

    /// <summary>
    /// The hand needs the game, and a field initializer can't read another instance field, so it is
    /// made here.
    /// </summary>
    public BowlingControlsTests() => hand = new Hand(game);

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(NeedleField.Safe, false)]
    [InlineData(NeedleField.NoBall, true)]
    public void The_needle_decides_what_the_ball_becomes(NeedleField letGoOn, bool isNoBall)
    {
        var match = Aim();
        var before = match.Trajectory.P3;
        hand.Drag(new Vector2(500, 700), new Vector2(560, 760), letGo: true);
        // The drag goes 60 to the right and 60 up, and both coordinates of the mark have to fall:
        // the pitch is seen from the bowler's end.
        Assert.True(match.Trajectory.P3.X < before.X && match.Trajectory.P3.Z < before.Z,
            "Dragging right and up takes the mark to the batter and to the bowler's right.");

        var (ball, needle) = (Hand.Find("bowling ball").Middle, (NeedleMeter)Hand.Find("needle"));
        // The ball is pulled but held, because the needle is judged at the moment of letting go.
        hand.Drag(ball, ball - new Vector2(0, 140), letGo: false);
        Assert.True(game.AdvanceUntil(() => needle.Field == letGoOn && MathF.Abs(needle.Needle) > 0.02f, 5));
        // Ended at the very point where the ball is held, so that letting go changes neither pull
        // nor speed.
        hand.Point(ball - new Vector2(0, 140), TouchPhase.Ended);
        Assert.Equal(GamePlayState.eBowlerRunnerUp, match.mCurrentGamePlayState);
        Assert.Equal(isNoBall, match.Delivery.myBowlingData.isNoBall);
        Assert.InRange(match.Delivery.currentBowlingSpeed, match.Delivery.BallMovement.MinUISpeed + 5, 160);
        game.Advance(0.8);
        // Canvas Y grows upwards, as the pull down subtracts from it; a middle below zero has
        // therefore sunk out of the way.
        Assert.True(needle.Middle.Y < 0, "The meter still lies over the bowler who runs.");
    }

    [Fact]
    public void What_a_no_ball_is_a_newcomer_reads_once_and_not_in_his_next_match()
    {
        BowlNoBall();
        Assert.True(game.AdvanceUntil(() => game.Sees("GOT IT"), 2));
        // The explanation stops the time of the match until it is answered, and the button has to
        // bring the scale back to 1.
        Assert.Equal(0, Time.Scale);
        game.Press("GOT IT");
        game.Advance(0.2);
        Assert.Equal(1, Time.Scale);
        // The first match must go before the second starts, or searches by name could meet the
        // controls of both. The game itself lives on, and with it what the newcomer has already
        // read.
        Game.First<ShortMatch>()!.Object.Destroy();

        BowlNoBall();
        Assert.False(game.AdvanceUntil(() => game.Sees("GOT IT"), 2));

        void BowlNoBall()
        {
            Aim(MatchType.eLocalBotMatchOutdoor_BotBatFirst);
            var (ball, needle) = (Hand.Find("bowling ball").Middle, (NeedleMeter)Hand.Find("needle"));
            hand.Drag(ball, ball - new Vector2(0, 140), letGo: false);
            Assert.True(game.AdvanceUntil(() => needle.Field == NeedleField.NoBall, 5));
            hand.Point(ball - new Vector2(0, 140), TouchPhase.Ended);
        }
    }

    [Fact]
    public void Red_fields_that_a_booster_has_broken_are_gone_in_the_next_over_too()
    {
        var match = Aim();
        match.mConsumableManager.TriggerConsumable(ConsumableType.eBowlingHideNoBallZone);
        match.AtWork.Gather();
        // Triggering the booster alone changes nothing on the meter yet; the red fields break only
        // with the pull that follows.
        Assert.True(HasRedFields());
        var ball = Hand.Find("bowling ball").Middle;
        hand.Drag(ball, ball - new Vector2(0, 140), letGo: false);
        Assert.False(HasRedFields());
        // Each over has controls of its own.
        var ui = match.mGamePlayUIController;
        // Plays the change of over by hand: new controls are made, then led through the states in
        // order up to the one in which the bowler chooses, as they would be in a running match.
        ui.SetControllerType(PlayerState.eBowlingTeam, match.Fixture.currentControllerOption);
        for (var state = GamePlayState.eBallLoopInitiate; state <= GamePlayState.eBowlingControlSelection; state++)
            ui.playerControllerType!.UpdateAfterGamePlayStateChange(state);
        Assert.False(HasRedFields());

        static bool HasRedFields()
        {
            // Looked up anew with each call, because the change of over brings another needle; one
            // kept from before would tell of the old meter.
            var needle = (NeedleMeter)Hand.Find("needle");
            // Tries 41 places from -1 to 1 in steps of 0.05 and stops at the first red one. It
            // moves the needle itself, so whatever stood there before is lost.
            return Enumerable.Range(-20, 41).Any(place =>
            {
                needle.Needle = place / 20f;
                return needle.Field == NeedleField.NoBall;
            });
        }
    }

    /// <summary>Nobody waits before each ball for whether he wants it: he aims, takes it when he likes, sees it, and aims anew. It is shown once.</summary>
    [Fact]
    public void An_ability_can_be_taken_while_one_aims()
    {
        var match = Aim();
        // Filled from here on, after Aim, so that it holds only what taking the ability sets off.
        var states = new List<GamePlayState>();
        match.GamePlayStateChanged += (_, state) => states.Add(state);
        Assert.True(game.AdvanceUntil(() => Hand.Find("ability offer").IsActive, 8));
        game.Advance(0.7);
        game.Press(Key.F);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 20));
        Assert.True(match.Ball.isBowlingAbilityTriggered);
        // Exactly one entry: the ability is played once, and coming back to aim doesn't set it off
        // again.
        Assert.Single(states, GamePlayState.eTriggerBowlingAbility);
        game.Advance(0.7);
        Assert.False(Hand.Find("ability offer").IsActive);
        var ball = Hand.Find("bowling ball").Middle;
        // After the ability the ball has to answer to the hand as usual, or the bowler would be
        // stuck in his second aiming.
        hand.Drag(ball, ball - new Vector2(0, 140), letGo: true);
        Assert.Equal(GamePlayState.eBowlerRunnerUp, match.mCurrentGamePlayState);
    }

    /// <summary>While he runs, once the ball is at the bat, and no longer when he bowls again.</summary>
    [Fact]
    public void A_bowler_reads_the_figures_of_his_ball()
    {
        Aim();
        var (ball, figures) = (Hand.Find("bowling ball").Middle, Hand.Find("delivery figures"));
        Assert.False(figures.IsActive);
        hand.Drag(ball, ball - new Vector2(0, 140), letGo: true);
        game.Advance(0.5);
        // Measured while he still runs. The figures later have to be more than twice as wide, so
        // 200 here would ask for over 400 once the ball is at the bat.
        var small = figures.Width;
        Assert.True(figures.IsActive);
        Assert.True(game.AdvanceUntil(() => figures.Width > 2 * small, 10));
        Assert.True(figures.IsActive);
        Assert.True(game.AdvanceUntil(() => !figures.IsActive, 6));
    }

    /// <summary>
    /// The first press is within reach and is taken as it is. The second lies too far along the
    /// pitch, and null stands for the limit that the marker itself names. The third is far beside
    /// the pitch and leaves the mark at 0 and -5, where the test has put it.
    /// </summary>
    [Theory]
    [InlineData(0.3f, -8, 0.3f, -8f)]
    [InlineData(0.3f, 3, 0.3f, null)]
    [InlineData(4, -8, 0, -5f)]
    public void A_press_on_the_pitch_brings_the_mark_as_near_as_it_may_lie(float x, float z, float thenX, float? thenZ)
    {
        var marker = Aim().Marker;
        marker.PlaceMarker(0, -5);
        // The mark's own height is kept and only X and Z are replaced, so the point lies on the
        // pitch before it is turned into a place on the canvas.
        var at = Camera.Main!.ToCanvas(marker.PitchMarkerPosition with { X = x, Z = z });
        hand.Drag(at, at, letGo: true);
        Assert.Equal(thenX, marker.PitchMarkerPosition.X, 0.1f);
        Assert.Equal(thenZ ?? marker.maxMarkerSortLength, marker.PitchMarkerPosition.Z, 0.1f);
    }

    /// <summary>As his card shows them; where two landed in one place the last one counts, or nobody could read them.</summary>
    [Fact]
    public void A_bowler_sees_what_his_last_balls_have_cost_where_they_landed()
    {
        var (match, told, shown) = (Aim(), new List<string>(), new List<string>());
        // Written in the same way as the signs, W for a wicket and otherwise the runs, so that
        // both lists can be compared as text.
        match.BallScored += () => told.Add(match.mScoreManager.currentBallResult.IsOut() ? "W" : match.mScoreManager.currentBallTotalRun.ToString());
        foreach (var length in new[] { -10, -5, -5 })
        {
            match.Marker.PlaceMarker(0, length);
            var (rest, balls) = (Hand.Find("bowling ball").Middle, told.Count);
            hand.Drag(rest, rest - new Vector2(0, 140), letGo: false);
            Assert.True(game.AdvanceUntil(static () => ((NeedleMeter)Hand.Find("needle")).Field == NeedleField.Safe, 5));
            hand.Point(rest - new Vector2(0, 140), TouchPhase.Ended);
            // Both conditions are needed: the ball must have been scored, and the next one must be
            // ready to aim, since the signs are read while aiming.
            Assert.True(game.AdvanceUntil(() => told.Count > balls && match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 60));
            game.Advance(0.7);
            // Signs that are fading out still exist as children, so only those more than half
            // visible count.
            shown.Add(string.Join(' ', Hand.Find("pitch").Children.OfType<BallSign>()
                .Where(static sign => sign.IsActive && sign.Opacity > 0.5f).Select(static sign => sign.Kind)));
        }
        // If the balls brought 1, 4 and W, he sees "1", then "1 4", then "1 W": the third landed
        // where the second did and takes its place, while the first stays.
        Assert.Equal([told[0], $"{told[0]} {told[1]}", $"{told[0]} {told[2]}"], shown);
    }

    /// <summary>He takes the ball while he still reads what the sign of his last one means.</summary>
    [Fact]
    public void A_hint_about_his_last_ball_never_points_at_nothing()
    {
        var match = Aim();
        match.Fixture.GetCurrentMatchCount = 1;
        var rest = Hand.Find("bowling ball").Middle;
        hand.Drag(rest, rest - new Vector2(0, 140), letGo: true);
        // Asks the popup which sign it is pointing at just now, and gives null when it points at
        // none of them.
        BallSign? Told() => Hand.Find("pitch").Children.OfType<BallSign>().FirstOrDefault(VanishTextPopUp.Instance.IsTelling);
        Assert.True(game.AdvanceUntil(() => Told() != null, 60));
        hand.Drag(rest, rest - new Vector2(0, 140), letGo: false);
        game.Advance(0.5);
        // Taking the ball would hide the signs, but the one being explained has to stay nearly
        // opaque until its hint is over.
        Assert.True(Told() is { Opacity: > 0.9f });
        Assert.True(game.AdvanceUntil(() => Told() == null, 5));
        game.Advance(0.5);
        // Once the hint has gone nothing keeps the sign any longer, and since the ball is still
        // held, all of them have to fade.
        Assert.DoesNotContain(Hand.Find("pitch").Children.OfType<BallSign>(), static sign => sign.Opacity > 0.1f);
    }

    /// <summary>He sees it before he bowls: where the batter waits, and that she doesn't wait elsewhere.</summary>
    [Fact]
    public void Who_bowls_twice_the_same_sees_where_the_third_is_expected()
    {
        var match = Aim();
        var (eye, expected, ball) = (match.Innings.BatterEye, Hand.Find("expected ball"), new MyBowlingData());
        // Fills in the rest of the ball first; place and speed are set afterwards, or they could
        // be overwritten.
        match.Delivery.FillCommon(ball);
        (ball.pitchPointerPosx, ball.pitchPointerPosz, ball.finalSpeedValue) = (0, -7, 0.035f);
        match.SetCurrentGamePlayState(GamePlayState.eBallLoopInitiate, true);
        Assert.Null(eye.ExpectedPlace);
        // The batter judges the very same ball twice, which is enough for her to expect it a third
        // time.
        for (var i = 0; i < 2; i++) eye.Judge(ball, AIBattingOutComes.eSingle, 3);
        // She expects something by now, but the mark for it waits until the bowler may choose.
        Assert.False(expected.IsActive);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        Assert.True(expected.IsActive);
        var words = new List<string>();
        // The mark is laid first on the length she has judged twice, -7, and then 4 further along
        // the pitch at -11. The words have to change with it while he aims, without a ball being
        // bowled.
        foreach (var length in new[] { -7, -11 })
        {
            match.Marker.PlaceMarker(0, length);
            game.Advance();
            words.Add(expected.Children.OfType<Label>().Single().Text);
        }
        Assert.EndsWith("EXPECTS\nTHIS BALL", words[0], StringComparison.Ordinal);
        Assert.EndsWith("EXPECTS\nIT HERE", words[1], StringComparison.Ordinal);
    }

    /// <summary>A quick hand reads its speed as well as a slow one: what is still growing jumps from its full size.</summary>
    [Fact]
    public void Speed_and_turn_are_read_at_once_however_fast_the_ball_is_pulled()
    {
        Aim();
        var rest = Hand.Find("bowling ball").Middle;
        hand.Point(rest, TouchPhase.Began);
        // The whole pull comes as a single movement, with no steps in between during which the
        // readings could grow bit by bit.
        hand.Point(rest - new Vector2(0, 200), TouchPhase.Moved);
        game.Advance(1.1);
        // A reading may be a little larger while it jumps, up to 1.3, but must not be stuck at the
        // small size at which it was caught.
        Assert.All(Hand.Find("sling").Children.Where(static each => each.Name == "reading"),
            static reading => Assert.InRange(((Widget)reading).Scale, 0.95f, 1.3f));
    }

    /// <summary>His hand still moves when it lets go; and a special ball is faster than he has pulled it.</summary>
    [Theory]
    [InlineData(NeedleField.Safe)]
    [InlineData(NeedleField.Variation)]
    public void What_a_bowler_reads_beside_his_ball_is_what_he_has_bowled(NeedleField letGoOn)
    {
        var match = Aim();
        var (rest, needle) = (Hand.Find("bowling ball").Middle, (NeedleMeter)Hand.Find("needle"));
        hand.Drag(rest, rest - new Vector2(0, 120), letGo: false);
        Assert.True(game.AdvanceUntil(() => needle.Field == letGoOn, 5));
        // Let go 50 higher than it was held, so the last movement and the release fall together.
        // What is read must come from this final pull and not from the one before it.
        hand.Point(rest - new Vector2(0, 70), TouchPhase.Ended);
        Assert.Equal(letGoOn == NeedleField.Variation, match.Delivery.VariationBallType > 0);
        // Speed stands first and turn second. Both are built from the delivery itself, so a
        // special ball's extra speed has to show in the caption as well.
        Assert.Equal([$"{match.Delivery.currentBowlingSpeed}", $"{DeliveryFigures.Degrees(match.Delivery.myBowlingData.finalSpinValue)}°"],
            Hand.Find("sling").Children.Where(static each => each.Name == "reading").Select(static each => ((Widget)each).Caption));
    }

    /// <summary>It turns a little more than any fair ball can, and who bats at another device has to see the same.</summary>
    [Fact]
    public void A_no_ball_is_the_same_ball_for_the_rival()
    {
        var match = Aim();
        var (rest, needle) = (Hand.Find("bowling ball").Middle, (NeedleMeter)Hand.Find("needle"));
        hand.Drag(rest, rest - new Vector2(0, 140), letGo: false);
        // A no-ball with little turn would prove nothing, so it waits for one that turns by more
        // than 1.3 to either side.
        Assert.True(game.AdvanceUntil(() => needle.Field == NeedleField.NoBall
            && MathF.Abs(match.mGamePlayUIController.BowlingController!.GetFinalSpinValue()) > 1.3f, 5));
        hand.Point(rest - new Vector2(0, 140), TouchPhase.Ended);
        var delivery = match.Delivery.myBowlingData;
        // Kept as a number beforehand, because KeepWithinStrength works on the same delivery
        // object that is compared afterwards.
        var turn = delivery.finalSpinValue;
        match.Delivery.KeepWithinStrength(delivery);
        Assert.Equal((true, turn), (delivery.isNoBall, delivery.finalSpinValue));
    }

    [Fact]
    public void The_ball_stays_under_the_finger()
    {
        Aim();
        var ball = Hand.Find("bowling ball");
        var rest = ball.Middle;
        hand.Point(rest, TouchPhase.Began);
        // Each way is counted from where the ball rests, not from the last one, so the third
        // crosses from right to left in one go.
        foreach (var way in new Vector2[] { new(0, -60), new(35, -110), new(-40, -110) })
        {
            hand.Point(rest + way, TouchPhase.Moved);
            Assert.True(Vector2.Distance(ball.Middle, rest + way) < 8, $"{ball.Middle - rest} for {way}");
        }
    }

    [Fact]
    public void Keys_move_the_mark_while_the_mouse_holds_the_ball()
    {
        var match = Aim();
        var ball = Hand.Find("bowling ball");
        var (rest, before) = (ball.Middle, match.Trajectory.P3);
        hand.Drag(rest, rest - new Vector2(0, 100), letGo: false);
        // Right and W together mean what dragging right and up means: X and Z of the mark both
        // fall.
        game.Host.KeysHeld.UnionWith([Key.Right, Key.W]);
        game.Advance(0.3);
        game.Host.KeysHeld.Clear();
        Assert.True(match.Trajectory.P3.X < before.X && match.Trajectory.P3.Z < before.Z);
        Assert.InRange(Vector2.Distance(ball.Middle, rest - new Vector2(0, 100)), 0, 8);
        var moved = match.Trajectory.P3;
        game.Advance(0.2);
        // Exact equality, without tolerance: once the keys are up the mark may not glide on.
        Assert.Equal(moved, match.Trajectory.P3);
    }

    [Fact]
    public void Before_the_needle_runs_a_bowler_sees_where_a_ball_goes_that_turns()
    {
        var match = Aim();
        var (steps, way) = (Hand.Find("turn steps"), (FlightLine)Hand.Find("flight"));
        // The steps are switched on by hand, so the test doesn't depend on whether this bowler
        // would be offered them.
        steps.SetActive(true);
        game.Advance();
        var (left, straight, right) = (TurnedBy(-2), TurnedBy(0), TurnedBy(2));
        Assert.True(left < straight - 5 && right > straight + 5, $"{left} {straight} {right}");
        Assert.Equal(GamePlayState.eBowlingControlSelection, match.mCurrentGamePlayState);

        float TurnedBy(int step)
        {
            // Neighbouring steps lie the width divided by 5.4 apart: in a row 540 wide, step 2 is
            // 200 to the right of the middle and step -2 as far to the left.
            var at = steps.Middle + new Vector2(step * steps.Width / 5.4f, 0);
            hand.Point(at, TouchPhase.Began);
            hand.Point(at, TouchPhase.Ended);
            game.Advance(0.1);
            // How far the arrow's point lies beside the place where the line reaches the pitch:
            // negative to the left, positive to the right. Taking the difference makes it
            // independent of where the mark lies.
            return way.Arrow[3].X - way.ToPitch[^1].X;
        }
    }

    [Fact]
    public void Who_has_no_mouse_pulls_the_ball_with_a_key_and_lets_go()
    {
        var match = Aim();
        game.Host.KeysPressed.Add(Key.Space);
        game.Host.KeysHeld.Add(Key.Space);
        game.Advance();
        // A press counts for one frame only, while the held key goes on. Left in the list, it
        // would be a new press in every frame.
        game.Host.KeysPressed.Clear();
        game.Advance(0.6);
        Assert.Equal(GamePlayState.eBowlingControlSelection, match.mCurrentGamePlayState);
        Assert.True(game.AdvanceUntil(static () => ((NeedleMeter)Hand.Find("needle")).Field == NeedleField.Safe, 5));
        game.Host.KeysHeld.Clear();
        // Letting go is noticed only when the next frame reads the keys.
        game.Advance();
        Assert.Equal(GamePlayState.eBowlerRunnerUp, match.mCurrentGamePlayState);
        Assert.False(match.Delivery.myBowlingData.isNoBall);
        Assert.InRange(match.Delivery.currentBowlingSpeed, match.Delivery.BallMovement.MinUISpeed + 5, 160);
    }

    [Fact]
    public void A_ball_that_was_hardly_pulled_is_not_bowled()
    {
        var match = Aim();
        var ball = Hand.Find("bowling ball").Middle;
        // A pull of 30 is too short to count, so letting go puts the ball back and he may go on
        // aiming. The other tests pull 70 or more where they mean to bowl.
        hand.Drag(ball, ball - new Vector2(0, 30), letGo: true);
        Assert.Equal(GamePlayState.eBowlingControlSelection, match.mCurrentGamePlayState);
        game.Advance(0.3);
        // The key for the side of the wicket has to be fully visible again, as before he touched
        // the ball.
        Assert.Equal(1, Hand.Find("OVER").Opacity);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerRunnerUp, 16), "The clock bowls it in the end.");
        Assert.Equal(3, match.Delivery.myBowlingData.NoBallStatus);
    }

    /// <summary>He lets the clock bowl: as fast as he has bowled the last time, and from the red field where the needle begins.</summary>
    [Fact]
    public void Who_does_not_bowl_at_all_bowls_no_fair_ball()
    {
        var match = Aim();
        // He has not bowled yet, so there is no last speed to repeat and the lowest one is used,
        // rounded to a whole number.
        Assert.Equal((true, 3, MathF.Round(match.Delivery.BallMovement.MinUISpeed)), LetTimeRunOut(match, isHeld: false));
        var ball = Hand.Find("bowling ball").Middle;
        hand.Drag(ball, ball - new Vector2(0, 200), letGo: true);
        // Read before the next ball is prepared; the clock then has to repeat this speed although
        // nobody pulls.
        var fast = match.Delivery.currentBowlingSpeed;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 60));
        game.Advance(0.5);
        Assert.Equal((true, 3, fast), LetTimeRunOut(match, isHeld: false));
    }

    /// <summary>Time breaks the red fields as a pull would. Whoever has held his ball is still judged by the meter that he saw.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_booster_against_no_balls_works_for_who_lets_time_run_out(bool isHeld)
    {
        var match = Aim();
        match.mConsumableManager.TriggerConsumable(ConsumableType.eBowlingHideNoBallZone);
        match.AtWork.Gather();
        var (isNoBall, _, _) = LetTimeRunOut(match, isHeld);
        // For who held his ball nothing is asked of the first one: he saw a meter with red fields.
        // From the second on, the broken fields count for both.
        if (!isHeld) Assert.False(isNoBall);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 60));
        game.Advance(0.5);
        Assert.False(LetTimeRunOut(match, isHeld).IsNoBall);
    }

    /// <param name="isHeld">He takes the ball, and hardly pulls it.</param>
    private (bool IsNoBall, int Reason, float Speed) LetTimeRunOut(PhysicsSceneManager match, bool isHeld)
    {
        var ball = Hand.Find("bowling ball").Middle;
        // The short pull is let go again and bowls nothing, so it is still the clock that ends the
        // waiting.
        if (isHeld) hand.Drag(ball, ball - new Vector2(0, 30), letGo: true);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerRunnerUp, 16));
        return (match.Delivery.myBowlingData.isNoBall, match.Delivery.myBowlingData.NoBallStatus, match.Delivery.currentBowlingSpeed);
    }

    /// <summary>Over the wicket is where the arm that bowls is next to the stumps.</summary>
    [Theory]
    [InlineData(CharacterId.Slingshot, 1)]
    [InlineData(CharacterId.Whirligig, -1)]
    public void Everybody_begins_over_the_wicket_with_whichever_arm_he_bowls(CharacterId bowler, int side)
    {
        var (match, key) = (Aim(bowler: bowler), (SideKey)Hand.Find("OVER"));
        // Multiplying by the side lets one comparison serve both arms: for side -1 a start at X =
        // -0.8 gives 0.8 and passes. After the click the sign has to be the opposite one.
        Assert.True(key.Text == "OVER WICKET" && match.Trajectory.P0.X * side > 0);
        key.SetActive(true);
        key.Click();
        Assert.True(key.Text == "ROUND WICKET" && match.Trajectory.P0.X * side < 0);
    }

    /// <summary>The first part of a long run-up is left out after the first ball of an over; whoever runs is seen all the same.</summary>
    [Fact]
    public void One_runs_behind_the_bowler_however_far_he_comes()
    {
        var match = Aim(bowler: CharacterId.Trishot);
        Bowl();
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 60) && match.Innings.ballCounter == 1);
        game.Advance(0.5);
        // The second ball of the over is the one that matters, as only there is the run-up
        // shortened.
        Bowl();
        for (var i = 1; i <= 3; i++)
        {
            game.Advance(0.2);
            // X and Y between 0 and 1 put his head within the picture, and Z above 0 in front of
            // the camera and not behind it. Less than 12 keeps him near enough to be seen.
            Assert.True(Camera.Main!.ToViewport(match.CurrentBowler.PlaceOf("Head")) is { X: > 0 and < 1, Y: > 0 and < 1, Z: > 0 and < 12 },
                $"He is out of the picture after {i * 0.2:0.0} s.");
        }

        void Bowl()
        {
            var (ball, needle) = (Hand.Find("bowling ball").Middle, (NeedleMeter)Hand.Find("needle"));
            hand.Drag(ball, ball - new Vector2(0, 140), letGo: false);
            Assert.True(game.AdvanceUntil(() => needle.Field == NeedleField.Safe, 5));
            hand.Point(ball - new Vector2(0, 140), TouchPhase.Ended);
            Assert.Equal(GamePlayState.eBowlerRunnerUp, match.mCurrentGamePlayState);
        }
    }

    /// <summary>Whoever leaves while he aims has not missed his time.</summary>
    [Fact]
    public void Nobody_is_told_to_bowl_when_the_match_is_over()
    {
        // Given up in the middle of aiming, while the clock for the ball is still running.
        Aim().Fixture.OnMatchForfeit(aIsMyTeamWin: false);
        game.Advance(0.5);
        Assert.False(game.Sees("TIME IS UP! PULL THE BALL DOWN AND LET GO"));
    }

    [Fact]
    public void The_question_whether_to_leave_stops_the_clock()
    {
        var match = Aim();
        Hand.Find("leave").Click();
        // Longer than the 16 seconds within which the clock bowls in the other tests, so only a
        // stopped clock leaves the state as it is.
        game.Advance(20);
        Assert.Equal(GamePlayState.eBowlingControlSelection, match.mCurrentGamePlayState);
        // Answering no takes up the match again, and the clock must then run out as usual.
        match.mGamePlayUIController.hudDisplayScore.OnNoBtnPressed();
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerRunnerUp, 16));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_never_moves_the_mark_is_shown_it_and_has_time(bool hasMouse)
    {
        var match = Aim();
        match.Fixture.mCurrentMatchType = MatchType.eFirstTraineeMatchOutdoor;
        for (var i = 0; i < 2; i++)
        {
            // Bowls without a hand on the controls, so that two balls go by in which the mark was
            // never moved.
            match.RunUp.OnBowlingControlLocked();
            Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 60));
        }
        game.Advance(20);
        Assert.Equal(GamePlayState.eBowlingControlSelection, match.mCurrentGamePlayState);
        // Without the ball he can't bowl past the lesson: moving the mark is the only way on, and
        // it brings the ball back along with the clock.
        Assert.False(Hand.Find("bowling ball").IsActive);
        if (hasMouse) hand.Drag(new Vector2(500, 700), new Vector2(560, 760), letGo: true);
        else
        {
            Game.Current.Host.KeysHeld.Add(Key.Left);
            game.Advance(0.3);
            Game.Current.Host.KeysHeld.Remove(Key.Left);
        }
        Assert.True(Hand.Find("bowling ball").IsActive);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerRunnerUp, 16));
    }

    [Fact]
    public void A_needle_that_swings_takes_no_memory_from_frame_to_frame()
    {
        Aim();
        var ball = Hand.Find("bowling ball").Middle;
        hand.Drag(ball, ball - new Vector2(0, 100), letGo: false);
        // Lets everything that grows or is made at the start of a pull settle before the counting
        // begins.
        game.Advance(2);
        var greedy = 0;
        for (var i = 0; i < 300; i++)
        {
            // Counts frames that take memory, not how much they take. The counter belongs to this
            // thread, so work on other threads doesn't disturb it.
            var before = GC.GetAllocatedBytesForCurrentThread();
            game.Advance();
            if (GC.GetAllocatedBytesForCurrentThread() > before) greedy++;
        }
        // Only where the numbers beside the ball change.
        Assert.InRange(greedy, 0, 90);
    }

    /// <summary>In the first match play stops for who never moves the mark, until he does.</summary>
    [Theory]
    [InlineData(0, 2, true)]
    [InlineData(1, 1, false)]
    [InlineData(1, 2, true)]
    [InlineData(3, 2, true)]
    public void Whoever_leaves_the_mark_alone_is_shown_it(int ballsWithMark, int ballsWithout, bool isShown)
    {
        // Balls with the mark moved come first, those without it last. One ball without is
        // forgiven, two in a row bring the hint, and neither one nor three earlier moves make up
        // for them.
        var match = Aim(MatchType.eFirstTraineeMatchOutdoor);
        var (balls, scored) = (ballsWithMark + ballsWithout, 0);
        match.BallScored += () => scored++;
        for (var ball = 0; ball < balls; ball++)
        {
            if (ball < ballsWithMark) hand.Drag(new Vector2(500, 700), new Vector2(520, 690), letGo: true);
            var rest = Hand.Find("bowling ball").Middle;
            hand.Drag(rest, rest - new Vector2(0, 140), letGo: false);
            Assert.True(game.AdvanceUntil(static () => ((NeedleMeter)Hand.Find("needle")).Field == NeedleField.Safe, 5));
            hand.Point(rest - new Vector2(0, 140), TouchPhase.Ended);
            // The ball counted from 0 is over when more than that many are scored: ball 0 waits
            // for the first score, ball 1 for the second.
            Assert.True(game.AdvanceUntil(() => scored > ball && match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 90));
            game.Advance(0.7);
        }
        Assert.Equal(isShown, game.Sees("DRAG TO CHOOSE WHERE THE BALL LANDS"));
        game.Advance(20);
        // Only where the hint is shown does the clock stand still; otherwise the 20 seconds may
        // well have bowled a ball.
        if (isShown) Assert.Equal(GamePlayState.eBowlingControlSelection, match.mCurrentGamePlayState);
        hand.Drag(new Vector2(500, 700), new Vector2(520, 690), letGo: true);
        game.Advance(0.4);
        Assert.False(game.Sees("DRAG TO CHOOSE WHERE THE BALL LANDS"));
    }

    /// <summary>What charges the variation ball is said once, as soon as its bar is there.</summary>
    [Theory]
    [InlineData(1, 0)]
    [InlineData(3, 1)]
    public void The_charge_of_the_variation_ball_is_explained_once(int level, int times)
    {
        // He knows all keys: nothing else is to be said.
        UserSession.Instance.MatchPlayed = 12;
        // With times at 1 the first match has to say it and the second not; with times at 0, at
        // level 1, neither may.
        for (var match = 0; match < 2; match++)
        {
            Aim(level: level);
            var isSaid = game.AdvanceUntil(static () => Game.All<VanishingPopupItem>()
                .Any(static hint => hint.IsActive && hint.Caption.StartsWith("FAIR BALLS CHARGE", StringComparison.Ordinal)), 2);
            Assert.Equal(match < times, isSaid);
            if (isSaid)
            {
                // It points at the bar, and goes with it; a key bowls without a click that would take it away.
                Assert.True(VanishTextPopUp.Instance.IsTelling(Hand.Find("charge")));
                game.Host.KeysPressed.Add(Key.Space);
                game.Host.KeysHeld.Add(Key.Space);
                game.Advance(0.5);
                game.Host.KeysHeld.Clear();
                game.Advance(2);
                Assert.False(VanishTextPopUp.Instance.IsTelling(Hand.Find("charge")));
            }
            // Ends this match so that Aim can start the next in the same session, which has to
            // remember what was said.
            Game.First<ShortMatch>()!.Object.Destroy();
        }
    }

    /// <summary>Each fair ball charges a point, up to the last one; a no-ball none. The variation ball takes them all with it.</summary>
    [Theory]
    [InlineData(1, new int[0])]
    [InlineData(2, new[] { 1, 2, 3, 3, 3, 1 })]
    [InlineData(5, new[] { 1, 2, 3, 3, 4, 1 })]
    public void Fair_balls_charge_the_variation_ball_and_it_takes_the_charge_with_it(int level, int[] charged)
    {
        // Set before Aim, so that the match begins with a player who knows the keys.
        UserSession.Instance.MatchPlayed = 12;
        var match = Aim(level: level);
        // Begins with the charge before the first ball, so a row has one number more than there
        // are balls. At level 2 the fourth ball finds 3 already full and leaves it there; at level
        // 5 the same ball goes from 3 to 4. The no-ball repeats the number before it, and the
        // variation ball sets it back to 1.
        var seen = new List<int>(ChargeShown);
        foreach (var letGoOn in (ReadOnlySpan<NeedleField>)[NeedleField.Safe, NeedleField.Safe, NeedleField.NoBall, NeedleField.Safe, NeedleField.Variation])
        {
            Bowl(match, letGoOn);
            seen.AddRange(ChargeShown);
        }
        Assert.Equal(charged, seen);
    }

    [Fact]
    public void What_an_over_has_not_spent_of_its_charge_is_gone_with_it()
    {
        UserSession.Instance.MatchPlayed = 12;
        var match = Aim(level: 5);
        while (match.Innings.BallsOfThisOver < 5) Bowl(match, NeedleField.Safe);
        // It began at 1, so five fair balls would make 6; the bar ends at 5.
        Assert.Equal([5], ChargeShown);
        while (match.Innings.OversDone == 0) Bowl(match, NeedleField.Safe);
        Assert.Equal([1], ChargeShown);
    }

    /// <summary>
    /// Gives one number for each bar on show, and none where there is no bar, as at level 1. It is
    /// read anew at each use.
    /// </summary>
    private static IEnumerable<int> ChargeShown => Game.All<VariationBallImpactPanel>().Where(static each => each.IsActive).Select(static each => each.Full);

    /// <summary>
    /// Bowls one ball and returns only when the next can be aimed, so calls may follow each other
    /// directly, even across the end of an over.
    /// </summary>
    private void Bowl(PhysicsSceneManager match, NeedleField letGoOn)
    {
        var (ball, needle) = (Hand.Find("bowling ball").Middle, (NeedleMeter)Hand.Find("needle"));
        hand.Drag(ball, ball - new Vector2(0, 140), letGo: false);
        Assert.True(game.AdvanceUntil(() => needle.Field == letGoOn, 5));
        hand.Point(ball - new Vector2(0, 140), TouchPhase.Ended);
        game.Advance(1);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 60));
        game.Advance(1);
    }

    /// <summary>
    /// Returns while the clock for the ball is already running, half a second into aiming, so a
    /// test that dawdles will have its ball bowled for it.
    /// </summary>
    private PhysicsSceneManager Aim(MatchType kind = MatchType.eOnlineBotMatch, CharacterId? bowler = null, int level = 1)
    {
        // The wanted bowler takes the fifth place of seven; without one the squad is left as
        // PlayedMatch makes it.
        CharacterId[]? mine = bowler is { } who
            ? [CharacterId.Revav, CharacterId.Dorez, CharacterId.DezAD, CharacterId.Zezo, who, CharacterId.QuickSand, CharacterId.Barricade] : null;
        var squad = PlayedMatch.Squad(0, mine);
        // Both levels are set alike and before the match starts, so that the cap can't leave a
        // legend at another level than the test asked for.
        foreach (var legend in squad.characterSharedDataList) (legend.mCurrentCharUpgradeLevel, legend.mCurrentcharUpgradeLevelAfterCap) = (level, level);
        var match = ShortMatch.Start(new ShortMatchSetup(squad, PlayedMatch.Squad(1), PlayerState.eBowlingTeam, Kind: kind)).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        game.Advance(0.5);
        return match;
    }
}
