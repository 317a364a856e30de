namespace Quorvale.Engine;

/// <summary>What the sound card's thread knows of a source. The game writes its wishes, the thread follows them.</summary>
public sealed class Voice(SoundClip clip)
{
    private const float Ramp = 1f / 256;

    private volatile float volume, pitch = 1, seek = -1, endAt = float.MaxValue, side, far, diesIn;
    private volatile bool looping, over, cut;
    private bool hasBegun;
    private float heard, dullLeft, dullRight;
    private double cursor;

    public bool IsOver => over;

    /// <summary>Its source has let go: it plays out its last moment.</summary>
    public void PlayOut() => over = true;

    /// <summary>Its source has let go: it dies away, so that no end is heard.</summary>
    public void DieAway(float seconds) => (diesIn, over, cut) = (seconds, true, true);

    public void Seek(float seconds) => seek = seconds;

    public void Follow(SoundSource source)
    {
        volume = Game.Service<SoundMixer>().LoudnessOf(source);
        pitch = source.Pitch;
        side = Math.Clamp(source.Side, -1, 1);
        far = Math.Clamp(source.Far, 0, 1);
        looping = source.IsLooping;
        endAt = source.EndAt ?? float.MaxValue;
    }

    /// <summary>Adds the next moment of this voice to a stereo block. False once there is nothing left to hear.</summary>
    public bool Mix(Span<float> block, int rate)
    {
        // A short sound may be over in the game before it is decoded: it is heard a little late then, not never.
        if (clip.Samples is not { } samples) return !cut;
        if (seek >= 0) { cursor = seek * clip.Rate; seek = -1; }
        var channels = clip.Channels;
        var frames = Math.Min(samples.Length / channels, endAt < clip.Seconds ? (int)(endAt * clip.Rate) : int.MaxValue);
        if (frames < 2) return false;
        var step = pitch * clip.Rate / (double)rate;
        var wanted = cut ? 0 : volume;
        var fall = cut ? MathF.Min(Ramp, volume / (diesIn * rate + 1) + 1e-6f) : Ramp;
        // Whatever is struck is loudest at once: only what begins in its middle has to rise.
        if (!hasBegun && cursor == 0 && !looping) heard = wanted;
        hasBegun = true;
        // To one side it is louder there; with distance the air takes what is high.
        var (toLeft, toRight) = (MathF.Sqrt(1 - side), MathF.Sqrt(1 + side));
        var clear = far <= 0 ? 1 : 1 - MathF.Exp(-MathF.Tau * 9000 * MathF.Pow(0.09f, far) / rate);
        for (var i = 0; i + 1 < block.Length; i += 2)
        {
            if (cursor >= frames - 1 || cursor < 0)
            {
                if (!looping || over && !cut) return false;
                cursor = cursor < 0 ? frames - 2 : cursor % (frames - 1);
            }
            var at = (int)cursor;
            var part = (float)(cursor - at);
            var left = Between(samples[at * channels], samples[(at + 1) * channels], part);
            var right = channels == 1 ? left : Between(samples[at * channels + 1], samples[(at + 1) * channels + 1], part);
            heard += Math.Clamp(wanted - heard, -fall, Ramp);
            dullLeft += (left * toLeft - dullLeft) * clear;
            dullRight += (right * toRight - dullRight) * clear;
            block[i] += dullLeft * heard;
            block[i + 1] += dullRight * heard;
            cursor += step;
        }
        return !cut || heard > 0;
    }

    private static float Between(short a, short b, float part) => (a + (b - a) * part) / 32768f;
}
