/*
 * Plays one Encounter for each listed pair of a moment and a mishap, both chosen by name, and
 * demands that the moment really came and that no fault was noted.
 */
namespace Quorvale.Tests.Network;

/// <summary>Something goes wrong while two players meet. `tests/bench -- mishaps` tries everything at every moment; here stand those that end soon.</summary>
public sealed class MishapTests
{
    [Theory]
    [InlineData("comes", "other plays a newer game")]
    [InlineData("found", "closed")]
    [InlineData("found", "both long")]
    [InlineData("loading", "put away")]
    [InlineData("ball comes", "killed")]
    [InlineData("aim", "gone")]
    [InlineData("toss", "both leave")]
    [InlineData("after ball", "both leave")]
    [InlineData("toss", "backend begins anew")]
    [InlineData("toss", "leaves without a line")]
    [InlineData("ball comes", "both killed")]
    [InlineData("room waits", "leaves")]
    [InlineData("room waits", "short cut")]
    [InlineData("room found", "killed")]
    [InlineData("room loading", "no line")]
    [InlineData("room ball comes", "other leaves behind his back")]
    [InlineData("rematch asked", "leaves")]
    [InlineData("rematch heard", "refuses")]
    [InlineData("rematch both ask", "short cut")]
    [InlineData("rematch agreed", "killed")]
    [InlineData("rematch begins", "leaves")]
    [InlineData("rematch begins", "short cut")]
    [InlineData("rematch begins", "killed while the other one is away")]
    [InlineData("rematch loading", "short cut")]
    public void Nobody_hangs_and_both_learn_the_same_result(string moment, string mishap)
    {
        using var encounter = new Encounter(moment, mishap);
        // Play has to run before Faults is read. Its answer is checked first, because an encounter
        // that never reached its moment could show an empty list and pass without having tested
        // the mishap.
        Assert.True(encounter.Play(), "It never came to that.");
        Assert.Empty(encounter.Faults);
    }
}
