using System.Buffers.Binary;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Quorvale.Engine;

/// <summary>A recorded sound: an .ogg file below assets/sounds. Its length is known at once; it is decoded when it is first heard.</summary>
public sealed class SoundClip : IAsset<SoundClip>
{
    private readonly byte[] file;
    private Task<short[]>? decoding;

    private SoundClip(string name, byte[] file)
    {
        (Name, this.file) = (name, file);
        (Rate, Channels, var frames) = ReadFacts(file);
        Seconds = (float)(frames / (double)Rate);
    }

    public static string Folder => "sounds";
    public static IReadOnlyList<string> Endings { get; } = [".ogg"];

    public string Name { get; }
    public float Seconds { get; }
    public long Bytes => file.Length + (long)(Seconds * Rate) * Channels * sizeof(short);
    internal int Rate { get; }
    internal int Channels { get; }

    /// <summary>The samples, channel beside channel; nothing while they are still being decoded.</summary>
    internal short[]? Samples => decoding is { IsCompletedSuccessfully: true } done ? done.Result : null;

    public static SoundClip Read(string path) => new(Path.GetFileNameWithoutExtension(path), File.ReadAllBytes(path));

    /// <summary>Decodes it in the background; the result is there when this ends.</summary>
    public Task Prepare() => decoding ??= Task.Run(Decode);

    private unsafe short[] Decode()
    {
        var wave = Raylib.LoadWaveFromMemory(".ogg", file);
        try
        {
            if (wave.Data == null || wave.SampleSize != 16)
            {
                Log.Warn($"The sound {Name} cannot be decoded.");
                return [];
            }
            return MemoryMarshal.Cast<byte, short>(new ReadOnlySpan<byte>(wave.Data, (int)(wave.SampleCount * wave.Channels * sizeof(short)))).ToArray();
        }
        finally { Raylib.UnloadWave(wave); }
    }

    /// <summary>The first page of the file tells rate and channels, the last one how many samples came before its end.</summary>
    private static (int Rate, int Channels, long Frames) ReadFacts(ReadOnlySpan<byte> file)
    {
        var head = file.IndexOf("\u0001vorbis"u8);
        var last = file.LastIndexOf("OggS"u8);
        if (head < 0 || head + 16 > file.Length || last < 0 || last + 14 > file.Length) throw new InvalidDataException("it is no Ogg Vorbis file.");
        var channels = file[head + 11];
        var rate = BinaryPrimitives.ReadInt32LittleEndian(file[(head + 12)..]);
        var frames = BinaryPrimitives.ReadInt64LittleEndian(file[(last + 6)..]);
        if (channels is < 1 or > 2 || rate is < 4000 or > 192000 || frames < 0) throw new InvalidDataException("it holds no sound that can be played.");
        return (rate, channels, frames);
    }
}
