/*
 * Feeds one BalancingValueHolder first an empty reply and then a partly filled one, and checks
 * that what a reply leaves out keeps its value while what it brings is taken over. The order
 * matters, because the second reply lands on the state that the first has left.
 */
using Api;

namespace Quorvale.Tests;

/// <summary>The backend may tune the first matches, and when a legend's ball or shot gets its next step.</summary>
public sealed class BalancingTests
{
    [Fact]
    public void What_the_backend_leaves_out_stays_as_it_was()
    {
        var values = new BalancingValueHolder();
        values.UpdateBalancingValueHolderConfigFromApi(new GetGlobalMetaReply());
        // Each of these levels stands one step above the one before, so the thresholds are still
        // there after a reply without GlobalMeta.
        Assert.Equal([0, 1, 2, 3], new[] { 1, 2, 5, 15 }.Select(level => values.StepOf(isBatsman: false, level)));
        Assert.Null(values.TimingValue(1, isSpin: false));

        values.UpdateBalancingValueHolderConfigFromApi(new GetGlobalMetaReply
        {
            GlobalMeta = new GlobalMeta
            {
                CustomData = { ["Character_Unlock_Level_Variation_3"] = 4.7, ["character_unlock_level_variation_5"] = 9, ["Red_Dot_Movement_Speed_Max"] = 0.5 },
                FastMatch1Timing = { 1, 2, 3, 4, 99 }, SpinMatch1Timing = { 1, 2 },
            },
        });
        // 4.7 becomes 4: the fraction is cut off, not rounded. The 9 under the key in small
        // letters shows in none of the three values.
        Assert.Equal((4, 5, 2), (values.Character_VariationBall_Level_Variation_3, values.Character_VariationBall_Level_Variation_6,
            values.Character_SignatureShot_Level_Variation_3));
        Assert.Equal((0.04f, 0.5f), (values.Red_Dot_Movement_Speed_Min, values.Red_Dot_Movement_Speed_Max));
        // The fifth entry, 99, is dropped; the first four make the timing.
        Assert.Equal([1, 2, 3, 4], values.TimingValue(1, isSpin: false)!);
        // Half a list is none: the batter's own strength decides.
        Assert.Null(values.TimingValue(1, isSpin: true));
        Assert.Null(values.TimingValue(6, isSpin: false));
    }
}
