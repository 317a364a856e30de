/*
 * Runs an Evening of three games from a fixed seed for 300 seconds; at least one match must begin,
 * since an idle evening has no faults either.
 */
using Quorvale.Tests.Network;

namespace Quorvale.Tests;

public sealed class EveningTests
{
    /// <summary>The long one is in tests/bench: evening.</summary>
    [Fact]
    public void Friends_see_the_truth_about_each_other_and_nobody_waits_for_ever()
    {
        using var evening = new Evening(games: 3, seed: 5);
        evening.Play(seconds: 300);
        Assert.Equal([], evening.Faults);
        Assert.True(evening.Deeds.GetValueOrDefault("match begun") > 0, string.Join(", ", evening.Deeds));
    }
}
