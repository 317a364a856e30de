/*
 * Opens the audio device in the background and fills its stream from a shared list of voices. Add
 * may be called before the device is ready; the voices then wait in the list until the first Mix.
 * From there on the card's thread calls Mix for each block, which lets every voice write into it,
 * drops those that are done and has the hand limit the sum. The gate guards the list between these
 * threads.
 */
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Quorvale.Engine;

/// <summary>One stream into which all voices are mixed, on the sound card's own thread.</summary>
internal sealed unsafe class SoundCard : IDisposable
{
    public const int Rate = 44100;

    private readonly Lock gate = new();
    private readonly List<Voice> voices = [];
    /// <summary>
    /// Native code holds only a bare pointer to this delegate, so the field must keep it from being
    /// collected while the stream lives.
    /// </summary>
    private readonly Fill fill;
    private readonly LevelHand hand = new();
    private readonly Task opening;
    private AudioStream stream;
    private volatile bool isMissing;
    private bool hasBegun, isPaused;

    /// <summary>Some cards take a second to wake up. Nobody waits for them: what should have sounded meanwhile begins a little late.</summary>
    public SoundCard()
    {
        fill = Mix;
        opening = Task.Run(Open);
    }

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    private delegate void Fill(void* buffer, uint frames);

    public void Add(Voice voice)
    {
        // Without a card Mix never runs and nothing would take voices out again, so none are let
        // in.
        lock (gate)
            if (!isMissing) voices.Add(voice);
    }

    public void Pause(bool paused)
    {
        isPaused = paused;
        if (opening.IsCompleted) Pause();
    }

    public void Dispose()
    {
        // Until the opening has ended, neither stream nor isMissing can be relied on.
        opening.Wait();
        if (isMissing) return;
        Raylib.StopAudioStream(stream);
        Raylib.UnloadAudioStream(stream);
        Raylib.CloseAudioDevice();
        GC.KeepAlive(fill);
    }

    private void Open()
    {
        Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady())
        {
            Log.Warn("There is no sound card: the game goes on in silence.");
            lock (gate)
            {
                isMissing = true;
                voices.Clear();
            }
            return;
        }
        stream = Raylib.LoadAudioStream(Rate, 32, 2);
        Raylib.SetAudioStreamCallback(stream, (delegate* unmanaged[Cdecl]<void*, uint, void>)Marshal.GetFunctionPointerForDelegate(fill));
        Raylib.PlayAudioStream(stream);
        if (isPaused) Pause();
    }

    private void Pause()
    {
        if (isMissing) return;
        if (isPaused) Raylib.PauseAudioStream(stream);
        else Raylib.ResumeAudioStream(stream);
    }

    private void Mix(void* buffer, uint frames)
    {
        // A frame is one float for each of two channels, as the stream was loaded: 512 frames make
        // 1024 floats.
        var block = new Span<float>(buffer, (int)frames * 2);
        block.Clear();
        lock (gate)
        {
            // Only at the first block: voices that ended while the card was still waking are
            // dropped unheard.
            if (!hasBegun) voices.RemoveAll(static voice => voice.IsOver);
            hasBegun = true;
            // Backwards, because RemoveAt moves the later voices down and a forward loop would
            // skip one.
            for (var i = voices.Count - 1; i >= 0; i--)
                if (!voices[i].Mix(block, Rate)) voices.RemoveAt(i);
        }
        hand.Hold(block);
    }
}
