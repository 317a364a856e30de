using Quorvale.Engine;

namespace Quorvale;

/// <summary>Steps, taps and cracks: many, short, and over before anybody asks for them. They take no memory once they have been heard.</summary>
internal sealed class SmallNoises
{
    private readonly Dictionary<string, AssetHandle<SoundClip>> clips = [];
    private readonly Stack<Noise> silent = [];

    /// <param name="turn">Which of its recordings it is now.</param>
    /// <param name="side">-1 is on the left, 1 on the right.</param>
    /// <param name="far">0 is near, 1 far away.</param>
    public void Play(string name, int turn, float strength, float side = 0, float far = 0)
    {
        var data = SoundData.Of(name);
        var file = data.FileOf(name, turn);
        if (!clips.TryGetValue(file, out var clip)) clips.Add(file, clip = Assets.Load<SoundClip>(file));
        if (clip.IsDone) Begin(clip.Result, data, turn, strength, side, far);
        else BeginLater(clip, data, turn, strength, side, far);
    }

    private void BeginLater(AssetHandle<SoundClip> clip, SoundData data, int turn, float strength, float side, float far) =>
        clip.Then(loaded => Begin(loaded, data, turn, strength, side, far));

    private void Begin(SoundClip? clip, SoundData data, int turn, float strength, float side, float far)
    {
        var noise = silent.TryPop(out var used) ? used : new Noise(silent);
        var source = noise.Source;
        (source.Pitch, source.EndAt, source.Volume, source.Side, source.Far) = (data.PitchOf(turn), data.EndTime, data.Volume * strength, side, far);
        source.Play(clip, noise.IsOver, data.StartTime);
    }

    private sealed class Noise
    {
        public Noise(Stack<Noise> silent) => IsOver = () => silent.Push(this);

        public SoundSource Source { get; } = new();
        public Action IsOver { get; }
    }
}
