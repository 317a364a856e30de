/*
 * Checks that the batting controls answer a hand without delay and do only what that hand asks,
 * for the several ways of batting and for mouse, keys and a second finger. Begin chooses the way
 * and starts a match with the player at the bat; HoldScope goes on until a finger holds the scope
 * and the red dot is seen. Look writes down the state of the controls as text, so that two frames
 * can be compared, and HandWatch remembers the frame in which a key or finger last went down or
 * up.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>However somebody bats, with his mouse or with keys alone: he never waits for the picture.</summary>
public sealed class BattingAnswerTests : IDisposable
{
    /// <summary>
    /// The class is made anew for each test case, so each has its own game, which Dispose ends.
    /// </summary>
    private readonly Game game = HeadlessHost.Start();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// An open spot in canvas units, where a press can begin without aiming at a certain button.
    /// </summary>
    private static readonly Vector2 Field = new(1200, 560);

    /// <summary>
    /// Five ways, each by hand and by keys, make ten cases.
    /// </summary>
    public static TheoryData<string, bool> Hands =>
        new(from way in new[] { "SCOPE", "SWIPE", "DRAG", "KEYS", "TWO STICKS" } from byKeys in new[] { false, true } select (way, byKeys));

    [Theory]
    [MemberData(nameof(Hands))]
    public void A_press_is_seen_in_the_very_frame_in_which_it_comes(string way, bool byKeys)
    {
        var match = Begin(way);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        // The controls need a moment to come in. The two looks that follow must be equal, or the
        // change found at the end could be a movement that was under way without any press.
        game.Advance(1.2);
        var before = Look();
        game.Advance();
        Assert.Equal(before, Look());
        if (byKeys)
        {
            // The host keeps the press and the hold apart, so a key that goes down has to be in
            // both.
            game.Host.KeysPressed.Add(Key.Space);
            game.Host.KeysHeld.Add(Key.Space);
            game.Advance();
        }
        else
            new Hand(game).Point(way switch { "KEYS" => Hand.Find("GROUND").Middle,
                "TWO STICKS" => Hand.Find("crosshair").Middle, _ => Field }, TouchPhase.Began);
        // By hand there was no Advance: Hand.Point lets the game go on by itself.
        Assert.NotEqual(before, Look());
    }

    [Theory]
    [MemberData(nameof(Hands))]
    public void The_bat_swings_in_the_very_frame_in_which_the_hand_hits(string way, bool byKeys)
    {
        var match = Begin(way);
        if (byKeys) Game.Service<KeyPlayer>().Match = match;
        else (Game.Service<Person>().Match, Game.Service<Person>().Skill) = (match, Skill.Of("good"));
        var (watch, waits, isSwinging) = (Game.Service<HandWatch>(), new List<int>(), false);
        while (waits.Count < 3 && Time.Now < 200)
        {
            game.Advance();
            // Until a batter is at the crease there is no stroke to ask for.
            if (match.mBatsmanManager.mStrikerBatsman == null) continue;
            // A film may show the stroke once more.
            var swings = match.Striker.IsInStroke && match.ShotRecord.myBattingDataUpdated && match.mCurrentGamePlayState < GamePlayState.eDroneUmpireState;
            // Only the frame in which the stroke begins counts, not those in which it goes on; the
            // wait is the number of frames since the last deed of the hand. If fewer than three
            // strokes come in 200 seconds, the list is too short and the comparison fails.
            if (swings && !isSwinging) waits.Add(Time.Frame - watch.LastDeed);
            isSwinging = swings;
        }
        Assert.Equal([0, 0, 0], waits);
    }

    /// <summary>Nobody hits with the button that he presses by mistake.</summary>
    [Theory]
    [InlineData("SCOPE")]
    [InlineData("DRAG")]
    public void What_one_finger_holds_another_one_does_not_let_go(string way)
    {
        var match = Begin(way);
        var hand = new Hand(game);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        game.Advance(1.2);
        hand.Point(Field, TouchPhase.Began);
        // Z falls as the ball comes towards the batter, so below 4 it is well on its way.
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall && match.BallPosition.Z < 4, 30));
        var host = (HeadlessHost)game.Host;
        foreach (var phase in new[] { TouchPhase.Began, TouchPhase.Ended })
        {
            // The second finger goes to the host directly, with an id of its own, while the first
            // still holds.
            host.Point(Game.Service<Canvases>().ToWindow(Field + new Vector2(-300, 100)), phase, id: 1);
            game.Advance();
        }
        Assert.False(match.ShotRecord.myBattingDataUpdated, "The wrong finger has hit.");
        hand.Point(Field, TouchPhase.Ended);
        // Either sign will do: the stroke is written down, or the match has already gone on from
        // the throw.
        Assert.True(match.ShotRecord.myBattingDataUpdated || match.mCurrentGamePlayState > GamePlayState.eBowlerThrowBall, "He still holds it.");
    }

    /// <summary>He holds his scope, and sees where the ball will be.</summary>
    private (PhysicsSceneManager Match, Hand Hand, Vector2 Finger) HoldScope()
    {
        var match = Begin("SCOPE");
        var (hand, finger) = (new Hand(game), Field);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        game.Advance(1.2);
        hand.Point(finger, TouchPhase.Began);
        Assert.True(game.AdvanceUntil(() => Hand.Find("dot").IsActive, 30));
        return (match, hand, Field);
    }

    [Fact]
    public void Who_sends_auto_aim_away_while_he_holds_his_scope_leads_it_himself()
    {
        // Both are set before HoldScope starts the match, so that it begins with auto aim on.
        Preferences.Set("AutoCrosshairAimFeature", 1);
        Preferences.Set("AutoCrosshairAimIntroText", 1);
        var (match, hand, finger) = HoldScope();
        game.Advance(0.1);
        game.Press(Key.T);
        var before = Hand.Find("scope").Middle;
        hand.Point(finger += new Vector2(-50, 0), TouchPhase.Moved);
        // With auto aim gone, 50 units of the finger are 50 units of the scope.
        Assert.Equal(before.X - 50, Hand.Find("scope").Middle.X, 2f);
    }

    [Theory]
    [InlineData(false, "stick")]
    [InlineData(true, "mouse")]
    public void Nobody_reads_of_what_he_has_not_in_his_hand(bool byKeys, string other)
    {
        _ = Begin("SCOPE");
        // A key pressed beforehand makes the game speak to somebody with a keyboard; without it,
        // to somebody with a mouse. Neither may read of a stick.
        if (byKeys) game.Press(Key.Enter);
        // Texts that a step lacks are null, and OfType leaves them out. The words are compared
        // only after Sticks.InWords has put them for the device in use.
        var lines = BattingCourse.Instance.Steps.SelectMany(static step => new[] { step.Says, step.SaysAgain, step.SaysAided, step.Blame }).OfType<string>()
            .Concat(Tables.Get<Dictionary<string, NewKey>>("new-keys").Values.Select(static key => key.Line));
        Assert.DoesNotContain(lines.Select(Sticks.InWords),
            line => line.Contains("stick", StringComparison.OrdinalIgnoreCase) || line.Contains(other, StringComparison.OrdinalIgnoreCase));
    }

    /// <summary>Where a stick stands for those who touch, others see grass, and the keys that turn the shot.</summary>
    [Theory]
    [InlineData("SCOPE")]
    [InlineData("KEYS")]
    [InlineData("TWO STICKS")]
    public void A_mouse_turns_the_shot_by_the_keys_that_it_sees_and_by_nothing_else(string way)
    {
        var (match, hand) = (Begin(way), new Hand(game));
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        game.Advance(1.2);
        // Holds the button at a place for some time and gives the angle by which the shot has
        // turned, negative to the left and positive to the right.
        float Turned(Vector2 at, float seconds)
        {
            var before = match.BattingController!.GetFinalDirectionAngle(false);
            hand.Point(at, TouchPhase.Began);
            game.Advance(seconds);
            hand.Point(at, TouchPhase.Ended);
            return Angles.Between(before, match.BattingController.GetFinalDirectionAngle(false));
        }
        // This is the place of the stick, which a mouse does not see: pressing there must do
        // nothing.
        Assert.Equal(0, Turned(new Vector2(140, 250), 0.1f));
        var keys = Game.All<KeyHint>().Single(static hint => hint is { IsActive: true, Caption: "TURN" or "AIM" });
        // A is the first of two, or the second of four.
        var (a, d) = way == "TWO STICKS" ? (75, 190) : (35, 90);
        // Both places are measured from the left edge of the hint, hence half its width is taken
        // off the middle: A lies at 35 of two keys, or at 75 of four.
        Assert.InRange(Turned(keys.Middle + new Vector2(a - keys.Width / 2, 0), 0.3f), -60, -15);
        Assert.InRange(Turned(keys.Middle + new Vector2(d - keys.Width / 2, 0), 0.3f), 15, 60);
    }

    /// <summary>Whoever swipes never takes hold of the scope: it goes with his mouse, as far as the settings say.</summary>
    [Theory]
    [InlineData(20, 0.6f)]
    [InlineData(60, 1)]
    [InlineData(100, 1.4f)]
    public void The_slider_for_the_aim_holds_for_a_mouse_that_swipes(float slider, float share)
    {
        // A slider of 60 moves the scope as far as the mouse, and each point more or less changes
        // that by a hundredth: 40 units of the mouse give 24 at 20, and 56 at 100.
        SettingData.Instance.scopeSensitivity = slider;
        var match = Begin("SWIPE");
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        game.Advance(1.2);
        var rest = Hand.Find("scope").Middle;
        Assert.Equal(rest.X + 40 * share, ScopeFor(rest + new Vector2(40, 0)), 2f);
        Assert.Equal(rest.X - 40 * share, ScopeFor(rest - new Vector2(40, 0)), 2f);

        float ScopeFor(Vector2 mouse)
        {
            game.Host.Hover = Game.Service<Canvases>().ToWindow(mouse);
            game.Advance();
            return Hand.Find("scope").Middle.X;
        }
    }

    /// <summary>What the scope promises is what the bat finds.</summary>
    [Theory]
    [InlineData(0, "100%", false)]
    [InlineData(100, "EDGE", true)]
    public void The_scope_says_beforehand_whether_only_the_edge_will_meet_the_ball(float aside, string says, bool isEdge)
    {
        var (match, hand, finger) = HoldScope();
        // The window opens at X, the larger value, and closes at Y, so the ball is in its middle
        // once Z has fallen to half their sum.
        bool IsInTime() => match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall
            && match.StrokeTiming.GetTimingRange(BatsmanHitTiming.ePerfectTiming) is var window && match.BallPosition.Z <= (window.X + window.Y) / 2;
        // Each step takes away half of what is left to the goal, which lies beside the dot by the
        // given distance; the scope thus also follows a dot that moves.
        while (!IsInTime() && Time.Now < 60)
            hand.Point(finger += (Hand.Find("dot").Middle + new Vector2(aside, 0) - Hand.Find("scope").Middle) * 0.5f, TouchPhase.Moved);
        Assert.Contains(Hand.Find("scope").GetAllBelow<Label>(), label => label.Text == says);
        hand.Point(finger, TouchPhase.Ended);
        Assert.True(match.Shot.CurrentBatsmanOutput.IsHit());
        // An edge counts as a hit too, which is why both are asked.
        Assert.Equal(isEdge, match.Shot.CurrentBatsmanOutput.IsEdge());
    }

    [Fact]
    public void What_the_hands_do_after_the_stroke_changes_nothing_of_it()
    {
        var match = Begin("SCOPE");
        var (hits, host) = (0, game.Host);
        Game.Service<KeyPlayer>().Match = match;
        // Counts the strokes at the moment when the shot is calculated; from then on, direction
        // and height must stand.
        match.GamePlayStateChanged += (_, state) => { if (state == GamePlayState.eCalculateShotData) hits++; };
        Assert.True(game.AdvanceUntil(() => hits > 0, 60));
        var (way, height) = (match.BattingController!.GetFinalDirectionAngle(false), match.BattingController.GetFinalVerticalForce());
        host.KeysHeld.Add(Key.A);
        host.KeysPressed.Add(Key.Shift);
        game.Advance(0.15);
        Assert.Equal((way, height), (match.BattingController.GetFinalDirectionAngle(false), match.BattingController.GetFinalVerticalForce()));
    }

    [Fact]
    public void Who_has_chosen_to_swipe_and_has_no_mouse_turns_his_shot_with_keys_and_sees_where_it_goes()
    {
        var match = Begin("SWIPE");
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        game.Advance(1.2);
        var before = match.BattingController!.GetFinalDirectionAngle(false);
        // Before he turns anything the arrow exists but is hidden, so it has to be looked for
        // among the inactive ones as well.
        Assert.False(Game.All<ShotDirection>(withInactive: true).Single().Object.IsActive);
        game.Host.KeysHeld.Add(Key.D);
        game.Advance(0.25);
        Assert.InRange(Angles.Between(before, match.BattingController.GetFinalDirectionAngle(false)), 20, 40);
        Assert.True(Game.All<ShotDirection>().Single().Object.IsActive);
    }

    private static PhysicsSceneManager Begin(string way)
    {
        // A name that is not in the list gives -1, which becomes 0, the first way.
        OlderWays.BattingChoice = Math.Max(OlderWays.Batting.ToList().FindIndex(each => each.Name == way), 0);
        foreach (var older in "ABD") Preferences.Set($"WayShown_BattingControllerOption{older}", 3);
        Preferences.Set($"WayShown_{BattingControlType.SwipeToHit}", 3);
        RemoteConfigService.Instance.RemoteConfigData.BattingControllerType =
            (way == "SWIPE" ? BattingControlType.SwipeToHit : BattingControlType.ReleaseToHit).ToString();
        BackendTables.Tell();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam)).Match;
        // With 20 matches behind him he gets none of the hints for newcomers, which would change
        // the controls.
        match.Fixture.GetCurrentMatchCount = 20;
        return match;
    }

    /// <summary>What one sees of the controls.</summary>
    private static string Look() => string.Join('\n', Game.All<BattingController>().Single().Object.GetAllBelow<Widget>().Select(static each =>
        $"{each.Name} {each.Opacity} {each.Scale} {(each as Joystick)?.IsHeld} {(each as SwipeTrail)?.Finger} {(each as Pressable)?.State}"));

    /// <summary>When a finger went down or up, or a key.</summary>
    private sealed class HandWatch : GameSystem
    {
        private string before = "";

        public override int Order => 1000;
        public int LastDeed { get; private set; }

        public override void Poll()
        {
            // Keys are sorted, so that their order in the set makes no difference. Only the ids of
            // the touches are taken, and ended ones are left out: a moving finger is no deed, but
            // one that lifts is, in that same frame.
            var now = string.Join(' ', Game.Current.Host.KeysHeld.Order())
                + string.Join(' ', Game.Current.Host.Touches.Where(static touch => touch.Phase != TouchPhase.Ended).Select(static touch => touch.Id));
            if (now != before) LastDeed = Time.Frame;
            before = now;
        }
    }
}
