using Quorvale.Engine;
using Quorvale.Scenes;

namespace Quorvale.Tests;

public sealed class FrameMemoryTests
{
    /// <summary>Only moments in which something new happens may take memory: what takes it in each frame makes the game stutter.</summary>
    [Fact]
    public void A_match_that_runs_takes_no_memory_from_frame_to_frame()
    {
        using var game = HeadlessHost.Start();
        new ShortMatchScene().Build();
        game.Advance(40);
        const int Frames = 40 * 60;
        var greedy = 0;
        for (var i = 0; i < Frames; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            game.Advance();
            if (GC.GetAllocatedBytesForCurrentThread() > before) greedy++;
        }
        Assert.InRange(greedy, 0, Frames / 8);
    }
}
