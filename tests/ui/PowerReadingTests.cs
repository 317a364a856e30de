using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>Over the scope one reads how hard the ball will be hit, in words over a bar or as a number.</summary>
public sealed class PowerReadingTests
{
    [Theory]
    [InlineData(false, 0, 100, "NO", "0%")]
    [InlineData(true, 3, 100, "MIN", "EDGE")]
    [InlineData(true, 0, 25, "25%", "EDGE")]
    [InlineData(true, 0, 62.9f, "62%", "62%")]
    [InlineData(true, 0, 99.9f, "99%", "99%")]
    [InlineData(true, 0, 140, "MAX", "140%")]
    public void A_number_never_promises_what_the_edge_of_the_bat_can_not_keep(bool isOverlap, int edgeZone, float power, string inWords, string inPercent)
    {
        using var game = HeadlessHost.Start();
        foreach (var (isBar, told) in new[] { (true, inWords), (false, inPercent) })
        {
            var scope = new Scope(new Canvas("match"), tellsByBar: isBar) { IsReading = true };
            scope.Aim(isOverlap, edgeZone, power);
            Assert.Contains(scope.Children.OfType<PowerReading>().Single().Children.OfType<Label>(), label => label.Text == told);
        }
    }
}
