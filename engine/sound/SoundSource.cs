namespace Quorvale.Engine;

/// <summary>
/// Something that sounds: one clip at a time. It plays, ends and calls back in game frames, with a sound card or without one.
/// </summary>
public sealed class SoundSource
{
    private readonly SoundMixer mixer = Game.Service<SoundMixer>();
    private Action? then, faded;
    private float fadeFrom, fadeTo, fadeSeconds, fadeTime;

    public SoundSource(string group = SoundMixer.Effects) => Group = mixer.Group(group);

    public SoundGroup Group { get; set; }

    /// <summary>The last clip stays here after its end.</summary>
    public SoundClip? Clip { get; private set; }

    public bool IsLooping { get; set; }
    public float Pitch { get; set; } = 1;

    /// <summary>1 is as loud as it was recorded, before the volume of its group. A roar may be twice as loud.</summary>
    public float Volume { get; set; } = 1;

    /// <summary>-1 is on the left, 1 on the right.</summary>
    public float Side { get; set; }

    /// <summary>0 is near and clear, 1 far away and dull.</summary>
    public float Far { get; set; }

    /// <summary>Seconds in which its sound dies away when another one takes its place. Nothing that was struck falls silent at once.</summary>
    public float RingsOut { get; set; } = Soon;

    /// <summary>While it sounds up to here, in seconds, those that leave room sink below it.</summary>
    public float TakesRoomUntil { get; set; }

    /// <summary>It sinks while somebody else is to be understood.</summary>
    public bool LeavesRoom { get; set; }

    private const float Soon = 0.01f;

    public bool IsPlaying { get; private set; }

    /// <summary>Where the clip is cut off, in seconds; nothing lets it play out.</summary>
    public float? EndAt { get; set; }

    /// <summary>Seconds into the clip.</summary>
    public float Position
    {
        get => position;
        set
        {
            position = Math.Clamp(value, 0, Clip?.Seconds ?? 0);
            Voice?.Seek(position);
        }
    }

    private float position;

    internal Voice? Voice { get; private set; }
    internal bool IsFading { get; private set; }

    /// <summary>
    /// Plays a clip in place of whatever this source plays. <paramref name="whenOver"/> runs exactly once: when the clip has
    /// ended, was stopped or gave way to another, and also when there is no clip.
    /// </summary>
    public void Play(SoundClip? clip, Action? whenOver = null, float from = 0)
    {
        GiveWay();
        Clip = clip;
        then = whenOver;
        if (clip == null) { Finish(Soon); return; }
        IsPlaying = true;
        position = Math.Clamp(from, 0, clip.Seconds);
        Voice = mixer.Begin(this);
        Voice?.Seek(position);
    }

    public void Stop()
    {
        if (IsPlaying) Finish(Soon);
    }

    /// <summary>Ends as it does where another sound takes its place.</summary>
    public void GiveWay()
    {
        if (IsPlaying) Finish(RingsOut);
    }

    /// <summary>Glides to another volume and then calls back. A new glide takes the place of the one that runs, whose callback comes then.</summary>
    public void FadeTo(float volume, float seconds, Action? whenThere = null)
    {
        var interrupted = faded;
        (fadeFrom, fadeTo, fadeSeconds, fadeTime, faded) = (Volume, volume, seconds, 0, whenThere);
        IsFading = true;
        mixer.Watch(this);
        interrupted?.Invoke();
    }

    internal void Advance(float seconds)
    {
        if (IsFading) Fade(seconds);
        if (!IsPlaying) return;
        position += seconds * Pitch;
        var end = Math.Min(EndAt ?? float.MaxValue, Clip!.Seconds);
        if (position >= end - 1e-5f)
        {
            if (!IsLooping || end <= 0) { Finish(Soon); return; }
            position %= end;
        }
        Voice?.Follow(this);
    }

    private void Fade(float seconds)
    {
        fadeTime += seconds;
        IsFading = fadeTime < fadeSeconds - 1e-5f;
        Volume = IsFading ? fadeFrom + (fadeTo - fadeFrom) * fadeTime / fadeSeconds : fadeTo;
        if (IsFading) return;
        var call = faded;
        faded = null;
        call?.Invoke();
    }

    private void Finish(float seconds)
    {
        IsPlaying = false;
        if (Clip != null) position = Math.Min(position, Clip.Seconds);
        if (Clip == null || position < Clip.Seconds - 0.05f) Voice?.DieAway(seconds);
        else Voice?.PlayOut();
        Voice = null;
        var call = then;
        then = null;
        call?.Invoke();
    }
}

/// <summary>Sources whose loudness is set together.</summary>
public sealed class SoundGroup(string name)
{
    public string Name => name;
    public float Volume { get; set; } = 1;
    public bool IsMuted { get; set; }
    internal float Loudness => IsMuted ? 0 : Volume;
}
