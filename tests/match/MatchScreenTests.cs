using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>The interface of a match keeps its order in every window.</summary>
public sealed class MatchScreenTests
{
    [Theory]
    [InlineData(1024, 768, 1)]
    [InlineData(1280, 720, 4)]
    [InlineData(2560, 1080, 12)]
    public void Nothing_lies_over_something_else_or_beyond_the_edge(int width, int height, int matchesPlayed)
    {
        using var game = HeadlessHost.Start(3, width, height);
        BackendTables.TellOfEmojis();
        var play = PlayedMatch.Begin(3);
        play.Match.Fixture.MatchPlayed = matchesPlayed;
        var (isOver, watch) = (false, new ScreenWatch());
        play.Finished += _ => isOver = true;
        while (!isOver && Time.Now < 600)
        {
            game.Advance(0.1);
            watch.Look([play.Match.mGamePlayUIController.Sheet, .. InGameEmoji.Current is { } talk ? new[] { (Canvas)talk.Object } : []]);
        }
        // Half a second is the time in which things change places.
        Assert.DoesNotContain(watch.Found, static each => each.Value > 5);
    }
}
