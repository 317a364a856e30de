using System.Runtime.InteropServices;
using Raylib_cs;

namespace Quorvale.Engine;

/// <summary>One stream into which all voices are mixed, on the sound card's own thread.</summary>
internal sealed unsafe class SoundCard : IDisposable
{
    public const int Rate = 44100;

    private readonly Lock gate = new();
    private readonly List<Voice> voices = [];
    private readonly Fill fill;
    private readonly AudioStream stream;

    public SoundCard()
    {
        fill = Mix;
        Raylib.InitAudioDevice();
        IsReady = Raylib.IsAudioDeviceReady();
        if (!IsReady)
        {
            Log.Warn("There is no sound card: the game goes on in silence.");
            return;
        }
        stream = Raylib.LoadAudioStream(Rate, 32, 2);
        Raylib.SetAudioStreamCallback(stream, (delegate* unmanaged[Cdecl]<void*, uint, void>)Marshal.GetFunctionPointerForDelegate(fill));
        Raylib.PlayAudioStream(stream);
    }

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    private delegate void Fill(void* buffer, uint frames);

    public bool IsReady { get; }

    public void Add(Voice voice)
    {
        lock (gate) voices.Add(voice);
    }

    public void Pause(bool paused)
    {
        if (!IsReady) return;
        if (paused) Raylib.PauseAudioStream(stream);
        else Raylib.ResumeAudioStream(stream);
    }

    public void Dispose()
    {
        if (!IsReady) return;
        Raylib.StopAudioStream(stream);
        Raylib.UnloadAudioStream(stream);
        Raylib.CloseAudioDevice();
        GC.KeepAlive(fill);
    }

    private void Mix(void* buffer, uint frames)
    {
        var block = new Span<float>(buffer, (int)frames * 2);
        block.Clear();
        lock (gate)
        {
            for (var i = voices.Count - 1; i >= 0; i--)
                if (!voices[i].Mix(block, Rate)) voices.RemoveAt(i);
        }
        SoundMixer.Limit(block);
    }
}
