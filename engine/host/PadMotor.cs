using System.Globalization;
using System.Runtime.InteropServices;
using Microsoft.Win32.SafeHandles;

namespace Quorvale.Engine;

/// <summary>The motor in a gamepad. The window library cannot reach it, but Linux lets whoever sits at the machine do so.</summary>
public sealed class PadMotor : IDisposable
{
    private const string Devices = "/sys/class/input";
    private const ushort Rumble = 0x50, ForceFeedback = 0x15;
    private const nuint Upload = 0x40304580;

    private readonly SafeFileHandle device;
    private Effect effect = new() { Type = Rumble, Id = -1, Milliseconds = ushort.MaxValue };
    private ushort strength;

    private PadMotor(SafeFileHandle device) => this.device = device;

    /// <summary>The first that shakes; nothing where there is none, or where we may not.</summary>
    public static PadMotor? Find()
    {
        if (!OperatingSystem.IsLinux() || !Directory.Exists(Devices)) return null;
        foreach (var folder in Directory.GetDirectories(Devices, "event*"))
            try
            {
                if (Shakes(File.ReadAllText(Path.Combine(folder, "device/capabilities/ff"))))
                    return new PadMotor(File.OpenHandle("/dev/input/" + Path.GetFileName(folder), FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite));
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException) { Log.Info($"{folder}: {error.Message}"); }
        return null;
    }

    /// <summary>What a device can do stands there as the bits of long numbers, the highest first.</summary>
    public static bool Shakes(string abilities)
    {
        var words = abilities.Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        return words.Length > Rumble / 64 && ulong.TryParse(words[^(Rumble / 64 + 1)], NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var bits)
            && (bits >> Rumble % 64 & 1) != 0;
    }

    /// <summary>From now on, until told otherwise; from 0 to 1.</summary>
    public void Shake(float how)
    {
        var wanted = (ushort)(Math.Clamp(how, 0, 1) * ushort.MaxValue);
        if (wanted == strength || device.IsClosed) return;
        strength = wanted;
        (effect.Strong, effect.Weak) = (wanted, wanted);
        // Somebody may have pulled the plug.
        if (wanted > 0 && Ioctl(device, Upload, ref effect) < 0 || !Play(wanted > 0)) device.Dispose();
    }

    public void Dispose()
    {
        if (!device.IsClosed) Shake(0);
        device.Dispose();
    }

    private bool Play(bool on)
    {
        var order = new Order { Type = ForceFeedback, Code = (ushort)effect.Id, Value = on ? 1 : 0 };
        try
        {
            RandomAccess.Write(device, MemoryMarshal.AsBytes(new ReadOnlySpan<Order>(in order)), 0);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { return false; }
    }

    [DllImport("libc", EntryPoint = "ioctl")]
    private static extern int Ioctl(SafeFileHandle device, nuint request, ref Effect effect);

    /// <summary>How the system wants an effect to be told: its words, in their places.</summary>
    [StructLayout(LayoutKind.Explicit, Size = 48)]
    private struct Effect
    {
        [FieldOffset(0)] public ushort Type;
        [FieldOffset(2)] public short Id;
        [FieldOffset(10)] public ushort Milliseconds;
        [FieldOffset(16)] public ushort Strong;
        [FieldOffset(18)] public ushort Weak;
    }

    [StructLayout(LayoutKind.Explicit, Size = 24)]
    private struct Order
    {
        [FieldOffset(16)] public ushort Type;
        [FieldOffset(18)] public ushort Code;
        [FieldOffset(20)] public int Value;
    }
}
