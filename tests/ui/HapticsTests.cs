/*
 * Tests vibration by reading the vibrator's strength while the game's clock is moved by hand.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class HapticsTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();

    public void Dispose() => game.Dispose();

    private static float Felt => Vibrator.Instance.Strength;

    [Fact]
    public void Every_event_is_felt_and_ends_unless_the_player_wants_no_vibration()
    {
        foreach (var each in Enum.GetValues<HapticsEvent>())
        {
            HapticsController.CallOneShotHaptics(each);
            // None is the one event that is not felt.
            Assert.Equal(each != HapticsEvent.None, Felt > 0);
            game.Advance(0.3);
            Assert.Equal(0, Felt);
        }
        SettingData.Instance.isHaptic = false;
        HapticsController.CallOneShotHaptics(HapticsEvent.BattingSix);
        Assert.Equal(0, Felt);
    }

    [Fact]
    public void A_pattern_rests_shakes_and_goes_on_from_its_place()
    {
        // Rests 100 ms, shakes 200, rests 300 and starts over from place 0; x and -5 add no time.
        HapticsV2.Vibrate(HapticsV2.ParsePattern("100, 200,x,-5, 300"), null, repeat: 0);
        Assert.Equal([0, 1, 1, 0, 0, 0, 0, 1], Listen(8, 0.1));
        // Amplitudes are held between 1 and 255: 0 is felt as 1 / 255 and 400 as 1.
        HapticsV2.Vibrate([100, 100], [0, 400], repeat: -1);
        Assert.Equal([1 / 255f, 1, 0], Listen(3, 0.1));
        // One amplitude too few: they are ignored.
        HapticsV2.Vibrate([100, 100], [9], repeat: 1);
        // Repeating from place 1 skips the rest, so the shaking goes on.
        Assert.Equal([0, 1, 1], Listen(3, 0.1));
        HapticsV2.Cancel();
        Assert.Equal(0, Felt);
    }

    private float[] Listen(int times, double apart)
    {
        var heard = new float[times];
        // Half a slot ahead, so that no sample falls on a change.
        game.Advance(0.05);
        for (var i = 0; i < times; i++)
        {
            heard[i] = Felt;
            game.Advance(apart);
        }
        return heard;
    }
}
