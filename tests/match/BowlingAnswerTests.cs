using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>
/// However somebody bowls: he never waits for the picture. Needles and pointers run by themselves, so the picture is
/// compared with that of somebody who did nothing.
/// </summary>
public sealed class BowlingAnswerTests
{
    private const string Rest = "";

    public static TheoryData<string> Ways => new(OlderWays.Bowling.Select(static way => way.Name));

    [Theory]
    [MemberData(nameof(Ways))]
    public void What_a_hand_does_is_seen_in_the_very_frame_in_which_it_does_it(string way)
    {
        var (rest, held) = (See(way, Rest), See(way, "hold"));
        Assert.NotEqual(rest[0], held[0]);
        // The others take a tap.
        if (way is "BAND" or "SLIDER") Assert.NotEqual(held[1], See(way, "let go")[1]);
        // There something else is decided first.
        if (way is not ("SWIPE" or "POINTER")) Assert.NotEqual(rest[0], See(way, "move the mark")[0]);
    }

    /// <summary>The picture of the frame in which he does it, and that in which he would let go.</summary>
    private static string[] See(string way, string does)
    {
        using var game = HeadlessHost.Start();
        OlderWays.BowlingChoice = OlderWays.Bowling.ToList().FindIndex(each => each.Name == way);
        BackendTables.Tell();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBowlingTeam)).Match;
        match.Fixture.GetCurrentMatchCount = 20;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        game.Advance(1.2);
        var key = does switch { Rest => (Key?)null, "move the mark" => Key.Left, _ => Key.Space };
        if (key is { } down)
        {
            game.Host.KeysPressed.Add(down);
            game.Host.KeysHeld.Add(down);
        }
        game.Advance();
        var first = Look(match);
        game.Host.KeysPressed.Clear();
        game.Advance(0.5);
        if (does == "let go") game.Host.KeysHeld.Clear();
        game.Advance();
        return [first, Look(match)];
    }

    /// <summary>The smallest field of the meter is worth a little feast, and nobody reads of a cutter that cuts nothing.</summary>
    [Theory]
    [InlineData(NeedleField.Variation, true)]
    [InlineData(NeedleField.Safe, false)]
    public void The_field_that_was_hit_is_told_at_once(NeedleField field, bool isSpecial)
    {
        using var game = HeadlessHost.Start();
        BackendTables.Tell();
        BackendTables.TellOfLegends();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBowlingTeam)).Match;
        match.Fixture.GetCurrentMatchCount = 20;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        game.Advance(1.2);
        game.Host.KeysPressed.Add(Key.Space);
        game.Host.KeysHeld.Add(Key.Space);
        game.Advance();
        game.Host.KeysPressed.Clear();
        game.Advance(0.8);
        var needle = Game.All<NeedleMeter>().Single();
        // Where the needle is in the middle a ball turns least.
        Assert.True(game.AdvanceUntil(() => needle.Field == field && (isSpecial || MathF.Abs(needle.Needle) < 0.08f), 6));
        game.Host.KeysHeld.Clear();
        game.Advance(0.1);
        Assert.Equal((isSpecial, isSpecial), (match.Delivery.VariationBallType > 0, Game.All<TrickBurst>().Any(static burst => burst.IsActive)));
        if (!isSpecial) Assert.True(game.Sees("STRAIGHT BALL") || game.Sees("OUTSWINGER") || game.Sees("INSWINGER"));
    }

    private static string Look(PhysicsSceneManager match) => $"{match.mCurrentGamePlayState} {match.Trajectory.P3}\n"
        + string.Join('\n', Game.All<BowlingController>().Single().Object.GetAllBelow<Widget>().Select(static each =>
        $"{each.Name} {each.At} {each.Opacity} {each.Scale} {each.Caption} {(each as NeedleMeter)?.Needle} {(each as SpeedColumn)?.Level} {(each as Pressable)?.State}"));
}
