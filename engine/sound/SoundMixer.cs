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
    private readonly SoundCard? card = Game.Current.Host.IsLive ? new SoundCard() : null;

    /// <summary>Everything at once: as loud as other games and films are, with the player's knobs in their middle.</summary>
    public SoundGroup Master { get; } = new("Master") { Volume = 1.8f };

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
        var isTaken = false;
        foreach (var source in busy) isTaken |= source.IsPlaying && source.Position < source.TakesRoomUntil;
        room = isTaken ? MathF.Max(Below, room - seconds / SecondsToSink) : MathF.Min(1, room + seconds / SecondsToRise);
        for (int i = 0, count = busy.Count; i < count; i++) busy[i].Advance(seconds);
        for (var i = busy.Count - 1; i >= 0; i--)
            if (!busy[i].IsPlaying && !busy[i].IsFading) busy.RemoveAt(i);
    }

    public override void Pause(bool paused) => card?.Pause(paused);

    public void Dispose() => card?.Dispose();

    /// <summary>Twice as loud as it was recorded nothing has to be.</summary>
    private const float Loudest = 2;

    /// <summary>What is left of those that leave room while somebody speaks, and how fast they sink and come back.</summary>
    private const float Below = 0.5f, SecondsToSink = 0.2f, SecondsToRise = 1.2f;

    private float room = 1;

    /// <summary>How loud one hears it now, the knobs of the player and those who speak considered.</summary>
    public float LoudnessOf(SoundSource source) =>
        Math.Clamp(source.Volume, 0, Loudest) * (source.LeavesRoom ? room : 1) * source.Group.Loudness * Master.Loudness;

    internal void Watch(SoundSource source)
    {
        if (!busy.Contains(source)) busy.Add(source);
    }

    internal Voice? Begin(SoundSource source)
    {
        Watch(source);
        if (card == null) return null;
        source.Clip!.Prepare();
        var voice = new Voice(source.Clip);
        voice.Follow(source);
        card.Add(voice);
        return voice;
    }
}
