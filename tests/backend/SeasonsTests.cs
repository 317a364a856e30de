namespace Quorvale.Tests.Backend;

/// <summary>A few players live through two weeks. `tests/bench -- careers` lets a hundred live through ninety days.</summary>
public sealed class SeasonsTests
{
    [Fact]
    public void EverythingEndsInTimeAndIsPaidOnce()
    {
        using var seasons = new Seasons(players: 5);
        seasons.Live(days: 16);
        Assert.Empty(seasons.Book.Faults);
        Assert.Empty(seasons.Book.Owed);
    }
}
