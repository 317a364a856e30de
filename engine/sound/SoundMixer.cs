namespace Quorvale.Engine;

/// <summary>Lets time pass for all that sounds, and passes it on to the sound card where somebody listens.</summary>
public sealed class SoundMixer : GameSystem, IDisposable
{
    /// <summary>Points a second.</summary>
    public static int Rate => SoundCard.Rate;

    public const string Effects = "Effects";
    public const string Music = "Music";

    private readonly List<SoundSource> busy = [];
    private readonly Dictionary<string, SoundGroup> groups = [];
    private SoundCard? card;

    /// <summary>Everything at once.</summary>
    public SoundGroup Master { get; } = new("Master");

    /// <summary>What is heard now.</summary>
    public IEnumerable<SoundSource> Playing => busy.Where(static source => source.IsPlaying);

    public SoundGroup Group(string name)
    {
        if (!groups.TryGetValue(name, out var group)) groups.Add(name, group = new SoundGroup(name));
        return group;
    }

    public override void Animate()
    {
        var seconds = Time.RealDelta;
        for (int i = 0, count = busy.Count; i < count; i++) busy[i].Advance(seconds);
        for (var i = busy.Count - 1; i >= 0; i--)
            if (!busy[i].IsPlaying && !busy[i].IsFading) busy.RemoveAt(i);
    }

    /// <summary>Many loud voices at once are pressed together softly, where plain clipping would crackle.</summary>
    public static void Limit(Span<float> block)
    {
        foreach (ref var sample in block)
            if (MathF.Abs(sample) > 0.7f) sample = MathF.CopySign(0.7f + 0.3f * MathF.Tanh((MathF.Abs(sample) - 0.7f) / 0.3f), sample);
    }

    public override void Pause(bool paused) => card?.Pause(paused);

    public void Dispose() => card?.Dispose();

    /// <summary>Twice as loud as it was recorded nothing has to be.</summary>
    private const float Loudest = 2;

    internal float LoudnessOf(SoundSource source) => Math.Clamp(source.Volume, 0, Loudest) * source.Group.Loudness * Master.Loudness;

    internal void Watch(SoundSource source)
    {
        if (!busy.Contains(source)) busy.Add(source);
    }

    internal Voice? Begin(SoundSource source)
    {
        Watch(source);
        if (!Game.Current.Host.IsLive) return null;
        card ??= new SoundCard();
        if (!card.IsReady) return null;
        source.Clip!.Prepare();
        var voice = new Voice(source.Clip);
        voice.Follow(source);
        card.Add(voice);
        return voice;
    }
}
