using System.Globalization;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Shakes the device, unless the player does not want that.</summary>
public static class HapticsV2
{
    private const int Gentle = 90, Firm = 170;

    public static bool On => SettingData.Instance.isHaptic;

    /// <summary>Something that shakes is there.</summary>
    public static bool HasVibrator => Game.Current.Host.Gamepad.IsInHand;

    /// <summary>Motors of gamepads turn as fast as they are told.</summary>
    public static bool HasAmplitudeControl => HasVibrator;

    public static int GetDefaultAmplitude => Vibrator.Strongest;

    /// <summary>Short ones that every device knows.</summary>
    public static class PredefinedEffect
    {
        public const int EFFECT_CLICK = 0, EFFECT_DOUBLE_CLICK = 1, EFFECT_TICK = 2, EFFECT_HEAVY_CLICK = 5;
    }

    /// <summary>Also for whoever has switched the others off.</summary>
    public static void VibratePredefined(int effectId)
    {
        (long[] Times, int[] Strengths) effect = effectId switch
        {
            PredefinedEffect.EFFECT_TICK => ([10], [Gentle]), PredefinedEffect.EFFECT_DOUBLE_CLICK => ([20, 90, 20], [Firm, 0, Firm]),
            PredefinedEffect.EFFECT_HEAVY_CLICK => ([30], [Vibrator.Strongest]), _ => ([20], [Firm]),
        };
        Vibrator.Instance.Play(effect.Times, effect.Strengths);
        Log.Info($"VibratePredefined ({effectId})");
    }

    /// <param name="amplitude">1 to 255. 0 leaves it to the device, and so does anything else.</param>
    public static void Vibrate(long milliseconds, int amplitude)
    {
        if (!On) return;
        Vibrator.Instance.Play([milliseconds], [amplitude is < 1 or > Vibrator.Strongest ? Vibrator.Strongest : amplitude]);
        Log.Info($"Vibrate ({milliseconds}, {amplitude})");
    }

    /// <summary>A pattern. Without amplitudes its times are still and shaking by turns, and so they are where the numbers of both differ.</summary>
    /// <param name="repeat">The place in the pattern from which it goes on without end; -1: it ends.</param>
    public static void Vibrate(long[] pattern, int[]? amplitudes, int repeat)
    {
        if (!On) return;
        if (amplitudes is not null && amplitudes.Length != pattern.Length)
        {
            Log.Warn($"{pattern.Length} times and {amplitudes.Length} amplitudes: the amplitudes are ignored.");
            amplitudes = null;
        }
        Vibrator.Instance.Play(pattern, amplitudes is null ? [.. pattern.Select(static (_, i) => i % 2 * Vibrator.Strongest)]
            : [.. amplitudes.Select(static each => Math.Clamp(each, 1, Vibrator.Strongest))], repeat);
        Log.Info($"Vibrate (({string.Join(", ", pattern)}), ({(amplitudes is null ? "null" : string.Join(", ", amplitudes))}), {repeat})");
    }

    public static void Cancel() => Vibrator.Instance.Cancel();

    /// <summary>Times between commas, in milliseconds. What is no time is 0.</summary>
    public static long[] ParsePattern(string? pattern) => string.IsNullOrWhiteSpace(pattern) ? []
        : [.. pattern.Split(',')
            .Select(static piece => long.TryParse(piece, NumberStyles.Integer, CultureInfo.InvariantCulture, out var time) ? Math.Max(0, time) : 0)];
}
