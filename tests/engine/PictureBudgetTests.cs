using Quorvale.Engine;
using Xunit;

namespace Quorvale.Tests;

public sealed class PictureBudgetTests
{
    /// <summary>A card that needs so long for a whole picture, before a screen that shows sixty a second.</summary>
    private static (float Least, float Now) Draw(PictureBudget budget, double whole, int seconds, double other = 0)
    {
        var least = 1f;
        for (var passed = 0.0; passed < seconds * 1000;)
        {
            var card = whole * budget.Share * budget.Share;
            var since = Math.Ceiling(Math.Max(card, other) / 16.7) * 16.7;
            budget.Add(card, since);
            passed += since;
            least = MathF.Min(least, budget.Share);
        }
        return (least, budget.Share);
    }

    [Theory]
    [InlineData(14, 0, 1)]      // it keeps up
    [InlineData(24, 0, 0.8)]    // a fifth fewer along each side, and it does
    [InlineData(80, 0, 0.6)]    // hopeless: it never gets worse than this
    [InlineData(5, 30, 1)]      // something else is slow: fewer points would not help
    public void DrawsAsManyPointsAsTheCardManages(double whole, double other, double share) =>
        Assert.Equal(share, Draw(new PictureBudget(), whole, 10, other).Least, 0.01);

    [Fact]
    public void DrawsAllPointsAgainWhenTheLaptopIsPluggedIn()
    {
        var budget = new PictureBudget();
        Assert.True(Draw(budget, 30, 10).Now < 1);
        Assert.Equal(1, Draw(budget, 8, 30).Now);
    }
}
