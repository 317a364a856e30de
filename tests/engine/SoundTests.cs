using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class SoundTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();
    private readonly SoundClip click;

    public SoundTests() => click = Assets.Get<SoundClip>("Sound_AcceptButtonClick")!;

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_clip_passes_and_calls_back_once_however_it_ends()
    {
        Assert.InRange(click.Seconds, 0.05f, 2);
        var source = new SoundSource();
        int ended = 0, stopped = 0, replaced = 0, missing = 0, cut = 0;

        source.Play(click, () => ended++);
        game.Advance(click.Seconds - 0.03);
        Assert.True(source.IsPlaying);
        game.Advance(0.05);
        Assert.False(source.IsPlaying);
        Assert.Same(click, source.Clip);

        source.Play(click, () => stopped++);
        source.Stop();
        source.Stop();
        source.Play(click, () => replaced++);
        source.Play(null, () => missing++);
        source.EndAt = 0.04f;
        source.Play(click, () => cut++);
        game.Advance(0.05);
        game.Advance(3);
        Assert.Equal([1, 1, 1, 1, 1], new[] { ended, stopped, replaced, missing, cut });
    }

    [Fact]
    public void Loops_go_round_and_glides_arrive_in_time()
    {
        var source = new SoundSource(SoundMixer.Music) { IsLooping = true, Pitch = 2, Volume = 0 };
        var there = 0;
        source.Play(click, () => there += 100);
        source.FadeTo(1, 0.5f, () => there++);
        game.Advance(0.25);
        Assert.Equal(0.5f, source.Volume, 0.04f);
        game.Advance(0.3);
        Assert.Equal(1, source.Volume);
        game.Advance(5);
        Assert.True(source.IsPlaying);
        Assert.InRange(source.Position, 0, click.Seconds);
        Assert.Equal(1, there);
    }
}
