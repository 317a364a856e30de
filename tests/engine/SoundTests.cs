/*
 * Checks sound on both of its sides: what the game sees of a SoundSource as time advances, and the
 * samples a Voice gives to the sound card. The game side counts callbacks after Advance. The card
 * side needs no device, as Hear pulls blocks out of a Voice until it is over. A Voice takes
 * volume, pitch and looping from the source it follows, so tests set those before they begin one.
 */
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
        // The times below rest on this range: the clip must be longer than the 0.03 seconds taken
        // off it, and over well within the last 3.
        Assert.InRange(click.Seconds, 0.05f, 2);
        var source = new SoundSource();
        int ended = 0, stopped = 0, replaced = 0, missing = 0, cut = 0;

        source.Play(click, () => ended++);
        game.Advance(click.Seconds - 0.03);
        Assert.True(source.IsPlaying);
        game.Advance(0.05);
        Assert.False(source.IsPlaying);
        Assert.Same(click, source.Clip);

        // Stopping twice calls back once. Playing null ends the clip before it, which calls back
        // for that one, and the null itself is answered too. EndAt is set ahead of Play and cuts
        // the last clip at 0.04 of the 0.05 seconds that pass.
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

    /// <summary>Mixes a voice alone until it is over, and gives the left side of what the sound card would get.</summary>
    private static List<float> Hear(Voice voice, int most = Rate * 4)
    {
        var heard = new List<float>();
        var block = new float[256];
        // A looping voice never reports its end, so the limit is what stops this loop. A block
        // holds 128 pairs of left and right, so the count can go past the limit by up to 127.
        for (var goesOn = true; goesOn && heard.Count < most;)
        {
            // Cleared each time, so that no block carries sound from the one before.
            Array.Clear(block);
            goesOn = voice.Mix(block, Rate);
            for (var i = 0; i < block.Length; i += 2) heard.Add(block[i]);
        }
        return heard;
    }

    private const int Rate = 44100;

    [Fact]
    public void The_sound_card_gets_each_clip_whole_and_no_click_where_one_is_cut()
    {
        var source = new SoundSource();
        Voice Begin()
        {
            var voice = new Voice(click);
            voice.Follow(source);
            return voice;
        }

        // Over in the game before it was decoded: it is still to come.
        var late = Begin();
        late.PlayOut();
        Assert.True(late.Mix(new float[64], Rate));
        click.Prepare().Wait();
        var whole = Hear(late);
        // The 512 samples of leeway are four blocks, as the voice ends somewhere within a block.
        Assert.InRange(whole.Count, click.Seconds * Rate - 512, click.Seconds * Rate + 512);
        Assert.True(whole.Max() > 0.05f);

        source.Pitch = 2;
        Assert.InRange(Hear(Begin()).Count, click.Seconds * Rate / 2 - 512, click.Seconds * Rate / 2 + 512);
        source.Pitch = 1;
        source.IsLooping = true;
        var loop = Begin();
        // Two seconds are 88200 samples. Whole blocks make that 88320, which is within the 441
        // allowed.
        Assert.Equal(Rate * 2, Hear(loop, Rate * 2).Count, Rate * 0.01);
        // Dying away for 0.01 seconds takes 441 samples, so the voice must be over within 1024,
        // and its last sample must be close to silence.
        loop.DieAway(0.01f);
        var end = Hear(loop);
        Assert.InRange(end.Count, 1, 1024);
        Assert.True(Math.Abs(end[^1]) < 0.01f);
    }

    [Fact]
    public void What_is_struck_is_loudest_at_once_and_many_loud_ones_never_crackle()
    {
        click.Prepare().Wait();
        var source = new SoundSource();
        // Each call sets the shared source before its voice follows it, and hears the voice to its
        // end before the next volume is set.
        List<float> Begin(float volume)
        {
            var voice = new Voice(click);
            source.Volume = volume;
            voice.Follow(source);
            return Hear(voice);
        }
        // The first moments of a knock make it one: they are as loud as the file has them.
        var (half, whole) = (Begin(0.5f), Begin(1));
        Assert.Equal(2, whole.Take(64).Max(MathF.Abs) / half.Take(64).Max(MathF.Abs), 0.01f);

        // One hand serves the three calls below, and it remembers how far it has turned down.
        // Their order matters: quiet, too loud, quiet again.
        var hand = new LevelHand();
        float[] Held(float strength)
        {
            var block = new float[4096];
            for (var i = 0; i < block.Length; i++) block[i] = strength * MathF.Sin(i * 0.05f);
            hand.Hold(block);
            return block;
        }
        Assert.Equal(0.5f, Held(0.5f).Max(), 0.01f);
        // Neighbouring samples of this wave differ by at most 3 * 0.05 = 0.15. A sudden change of
        // level would show as a larger step than the 0.16 allowed below.
        var loud = Held(3);
        Assert.InRange(loud.Max(), 0.8f, 1);
        // Turned down, not cut off: no step is larger than those of the wave itself.
        Assert.True(Enumerable.Range(1, loud.Length - 1).Max(i => MathF.Abs(loud[i] - loud[i - 1])) < 0.16f);
        Assert.True(Held(0.5f).Max() < 0.45f, "It lets go at once, and everybody hears it.");
    }

    [Fact]
    public void Loops_go_round_and_glides_arrive_in_time()
    {
        var source = new SoundSource(SoundMixer.Music) { IsLooping = true, Pitch = 2, Volume = 0 };
        var there = 0;
        // A loop has no end to call back for, so the 100 must never be added, and the final count
        // of 1 is the glide alone.
        source.Play(click, () => there += 100);
        source.FadeTo(1, 0.5f, () => there++);
        game.Advance(0.25);
        Assert.Equal(0.5f, source.Volume, 0.04f);
        game.Advance(0.3);
        Assert.Equal(1, source.Volume);
        // At double pitch this is 10 seconds of a clip no longer than 2, so it has gone round
        // several times, and Position must still lie within the clip.
        game.Advance(5);
        Assert.True(source.IsPlaying);
        Assert.InRange(source.Position, 0, click.Seconds);
        Assert.Equal(1, there);
    }
}
