using System.Globalization;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>For developers: plays every event's vibration, single ones and patterns, and shows what a device in the hand would do.</summary>
public sealed partial class HapticsTestController : Component
{
    private const long Usual = 200;

    protected override void OnCreated() => Build();

    /// <summary>What is no number leaves it to chance.</summary>
    public void OneShotHaptics() => HapticsV2.Vibrate(Time(oneDuration), Number(oneAmplitude) ?? Chance.Int(1, Vibrator.Strongest));

    /// <summary>Still, shaking, still.</summary>
    public void HapticWavesWithTiming() => HapticsV2.Vibrate([.. waveDurations.Select(Time)], null, RepeatOf(waveRepeat));

    public void HapticWavesWithTimingNAmplitude() =>
        HapticsV2.Vibrate(HapticsV2.ParsePattern(patternDurations.Text),
            [.. HapticsV2.ParsePattern(patternAmplitudes.Text).Select(static each => (int)each)], RepeatOf(patternRepeat));

    public static void CancelHaptics() => HapticsV2.Cancel();

    private static Chance Chance => Game.Current.Chance;
    private static int RepeatOf(TextInput input) => Number(input) ?? Chance.Int(0, 3);
    private static long Time(TextInput input) => Number(input) ?? Usual;
    private static int? Number(TextInput input) => int.TryParse(input.Text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : null;
}
