/*
 * Plays matches headlessly and checks that the controls keep apart, that Escape opens and closes
 * the question about leaving, and that a class is introduced for long enough. For the layout,
 * Clashes gathers what a player sees as single things, compares them in pairs with Meet and
 * returns the pairs by name. The test then follows these names from look to look and reports a
 * pair only when it lasts, so things that merely pass each other are let through.
 */
using System.Numerics;
using Quorvale.Engine;
using Quorvale.Scenes;

namespace Quorvale.Tests;

/// <summary>The interface of a running match, played by a finger on the real controls: everything has room, in every state of a ball.</summary>
public sealed class MatchRoomTests
{
    /// <summary>What lies on the pitch because it belongs there, and what fills the whole picture.</summary>
    private static readonly HashSet<string> OnThePitch =
        ["scope", "dot", "decoy", "banner", "swipe", "pitch", "timing", "sling", "needle", "way of the ball"];

    /// <summary>
    /// The picture is looked at in every sixth frame, and a pair must be there in five looks
    /// running before it counts, which is at least 24 frames from first to fifth.
    /// </summary>
    private const int Sample = 6, Persisting = 5;
    /// <summary>
    /// Overlaps up to this many units are taken for mere touching.
    /// </summary>
    private const float Touch = 6;

    [Theory]
    [InlineData(1024, 768, true)]
    [InlineData(1280, 720, true)]
    [InlineData(2560, 1080, true)]
    [InlineData(1024, 768, false)]
    [InlineData(1280, 720, false)]
    [InlineData(2560, 1080, false)]
    public void Nothing_lies_over_anything_else(int width, int height, bool batting)
    {
        using var game = HeadlessHost.Start(3, width, height);
        (batting ? new HandBatting() : new HandBowling()).Build();
        // The scene manager is read only after one of the two scenes has been built in the line
        // before.
        var match = PhysicsSceneManager.Instance!;
        match.Fixture.GetCurrentMatchCount = 12;
        var (balls, frame) = (0, 0);
        match.BallScored += () => balls++;
        var (lasting, clashes) = (new Dictionary<string, int>(), new SortedSet<string>());
        while (balls < 3 && Time.Now < 120)
        {
            game.Advance();
            if (++frame % Sample != 0 || match.mCurrentGamePlayState == GamePlayState.eNone) continue;
            // Two pairs with equal names become one here; otherwise a single look could raise
            // their count by two.
            var now = Clashes(match).ToHashSet();
            // A pair that is missing in one look loses its whole count. ToArray finishes the query
            // before the dictionary it reads from is changed.
            foreach (var gone in lasting.Keys.Except(now).ToArray()) lasting.Remove(gone);
            // Equal to the limit, not above it, so that one lasting clash is reported once, with
            // the state in which it reached five looks.
            foreach (var pair in now)
                if ((lasting[pair] = lasting.GetValueOrDefault(pair) + 1) == Persisting) clashes.Add($"{pair} in {match.mCurrentGamePlayState}");
        }
        // Without this, a match that got stuck would pass for one without clashes.
        Assert.True(balls >= 3, $"Only {balls} balls were bowled.");
        Assert.True(clashes.Count == 0, string.Join('\n', clashes));
    }

    [Fact]
    public void Escape_asks_whether_to_leave_and_goes_on()
    {
        using var game = HeadlessHost.Start();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam)).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        game.Press(Key.Escape);
        game.Advance(0.4);
        Assert.True(game.Sees("QUIT MATCH?"));
        // The match stands still behind the question, while the host's own steps go on and bring
        // it up.
        Assert.Equal(0, Time.Scale);
        game.Press(Key.Escape);
        game.Advance(0.4);
        Assert.False(game.Sees("QUIT MATCH?"));
        Assert.NotEqual(0, Time.Scale);
    }

    [Fact]
    public void Whoever_is_still_asked_when_the_ball_is_over_finds_his_controls_while_somebody_waits_for_him()
    {
        using var game = HeadlessHost.Start();
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam));
        Assert.True(game.AdvanceUntil(() => play.Match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        // Puts an exchange with another side into the match. What it sends goes nowhere, so the
        // test needs no partner.
        play.Object.Add<MatchExchange>(made => (made.Match, made.Send) = (play.Match, static _ => { }));
        game.Press(Key.Escape);
        game.Advance(0.4);
        Assert.True(game.Sees("QUIT MATCH?"));
        // Ends the ball by force while the question is still open; it has to vanish without
        // another press of Escape.
        play.Match.SetCurrentGamePlayState(GamePlayState.eRelaxState, true);
        game.Advance(0.1);
        Assert.False(game.Sees("QUIT MATCH?"));
    }

    /// <summary>
    /// Compares each pair once. A parent is gathered before its children, and Meet relies on that
    /// order when it looks for a panel and its face.
    /// </summary>
    private static IEnumerable<string> Clashes(PhysicsSceneManager match)
    {
        var parts = new List<Widget>();
        Gather(match.mGamePlayUIController.Sheet, parts);
        for (var i = 0; i < parts.Count; i++)
            for (var j = i + 1; j < parts.Count; j++)
                if (Meet(parts[i], parts[j])) yield return $"{NameOf(parts[i])} and {NameOf(parts[j])}";
    }

    /// <summary>Whatever a player sees as one thing.</summary>
    private static void Gather(SceneObject above, List<Widget> parts)
    {
        foreach (var child in above.Children)
        {
            // What is hidden, nearly transparent or at home on the pitch is left out together with
            // everything below it.
            if (child is not Widget widget || !widget.ActiveSelf || widget.Opacity < 0.1f || OnThePitch.Contains(widget.Name)) continue;
            // Read it as painted but no SidePanel, or else an AbilityOffer or a Countdown. Such a
            // thing is compared as a whole and not searched further.
            var isOne = widget is PaintedWidget and not SidePanel or AbilityOffer or Countdown;
            // For anything but a Label the cast gives null, which differs from "", so only labels
            // without words drop out here.
            if (isOne && widget is { Width: > 1, Height: > 1 } && (widget as Label)?.Text != "") parts.Add(widget);
            // A SidePanel counts itself and is also searched, since isOne is false for it.
            if (widget is SidePanel) parts.Add(widget);
            if (!isOne) Gather(widget, parts);
        }
    }

    private static bool Meet(Widget a, Widget b)
    {
        // A face looks out of its panel, and the wings of the board lie under its score.
        if (ReferenceEquals(b.Parent, a)) return false;
        if (a.GetAbove<ScoreBoard>() is { } board && ReferenceEquals(board, b.GetAbove<ScoreBoard>())) return false;
        // Half of both sizes together is the distance at which edges touch, less the tolerance.
        // Widths of 100 and 60 touch at 80, so they clash from below 74 on, if the heights do as
        // well.
        var (between, sizes) = (Vector2.Abs(a.Middle - b.Middle), (SizeOf(a) + SizeOf(b)) / 2 - new Vector2(Touch));
        if (between.X >= sizes.X || between.Y >= sizes.Y) return false;
        // The boxes around both overlap by now. For round things that isn't enough, as their
        // corners are empty, so these are measured by their radius.
        return (IsRound(a), IsRound(b)) switch
        {
            (true, true) => between.Length() < SizeOf(a).X / 2 + SizeOf(b).X / 2 - Touch,
            (true, false) => Reaches(a, b),
            (false, true) => Reaches(b, a),
            _ => true,
        };
    }

    private static bool Reaches(Widget round, Widget box)
    {
        var half = SizeOf(box) / 2;
        // Clamping the middle into the box gives the point of the box nearest to it. A circle 40
        // wide clashes when that point is less than 20 - 6 = 14 away.
        return (round.Middle - Vector2.Clamp(round.Middle, box.Middle - half, box.Middle + half)).Length() < SizeOf(round).X / 2 - Touch;
    }

    private static Vector2 SizeOf(Widget widget) => new Vector2(widget.Width, widget.Height) * widget.Scale;
    /// <summary>
    /// The exception for PlayKey concerns RoundKey only; the other four types are round in any
    /// case.
    /// </summary>
    private static bool IsRound(Widget widget) => widget is RoundKey and not PlayKey or Joystick or MinimapView or PlayerInfoCard or AbilityKey;
    /// <summary>
    /// This text is also the key under which a lasting clash is counted, so a caption that changes
    /// begins a new count.
    /// </summary>
    private static string NameOf(Widget widget) => widget.Caption is { Length: > 0 } words && words != widget.Name ? $"{widget.Name} ({words})" : widget.Name;

    /// <summary>What a newcomer reads of a class stands long enough for everybody, and nobody has to wait for it.</summary>
    [Theory]
    [InlineData(false, 4.9, 5.2)]
    [InlineData(true, 1, 1.8)]
    public void A_class_is_introduced_for_five_seconds_or_until_a_click(bool clicks, double least, double most)
    {
        using var game = HeadlessHost.Start();
        BackendTables.Tell();
        BackendTables.TellOfLegends();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam,
            Kind: MatchType.eOnlineBotMatch)).Match;
        match.Fixture.GetCurrentMatchCount = 2;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eIntroductionStatePlayerClass, 60));
        var began = Time.Now;
        game.Advance(0.8);
        // The key is down for exactly one frame, 0.8 seconds after the introduction began, and is
        // cleared before the wait goes on.
        if (clicks) game.Host.KeysPressed.Add(Key.Space);
        game.Advance();
        game.Host.KeysPressed.Clear();
        // Either state ends the introduction, so the measured time does not depend on whether an
        // ability is offered first.
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState is GamePlayState.eWaitingForAbility or GamePlayState.eBowlingControlSelection, 20));
        Assert.InRange(Time.Now - began, least, most);
    }
}
