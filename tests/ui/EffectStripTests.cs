/*
 * Checks the caption and the width of an EffectStrip on a screen of 1024 by 768.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class EffectStripTests
{
    [Fact]
    public void All_that_is_at_work_stays_beside_the_middle_and_the_abilities_keep_their_names()
    {
        using var game = HeadlessHost.Start(1, 1024, 768);
        var strip = new EffectStrip(new Canvas("match")) { Place = Place.TopLeft(24, 292) };
        strip.Show([new("eDoubleScore", "DOUBLE OR NOTHING", true), new("ball", "OFF BEAT", false)]);
        Assert.Equal("DOUBLE OR NOTHING, OFF BEAT", strip.Caption);
        // With two effects both keep their words. With five only the first does; the others appear
        // by their ids, and the width must stay between 300 and 600.
        strip.Show([new("eDoubleScore", "DOUBLE OR NOTHING", true), new("eTripleThreat", "THREE OF A KIND", false), new("power", "", true),
            new("fog", "THEIR BONUS SCORE ZONE", false), new("ball", "OFF BEAT", false)]);
        game.Advance();
        Assert.Equal("DOUBLE OR NOTHING, eTripleThreat, power, fog, ball", strip.Caption);
        Assert.InRange(strip.Width, 300, 600);
    }
}
