using static Quorvale.SoundLibary;

namespace Quorvale;

// The crowd murmurs all the time. Events interrupt it, and it comes back after them.
public sealed partial class SoundManager
{
    private int crowdRequest;

    /// <param name="isLoop">Lets a boundary's cheers go on until the next request.</param>
    /// <param name="fade">Lets the sound before it fade away when the crowd is to calm down.</param>
    public void PlaySFXSound(CrowdChearupSounds clip, bool isLoop = false, bool fade = false, float delay = 0)
    {
        switch (clip)
        {
            case CrowdChearupSounds.CrowdNormal when IsMurmuring:
                return;
            case CrowdChearupSounds.CrowdNormal:
                if (fade) AfterFade(clip, () => PlayCrowd(clip, true, delay));
                else PlayCrowd(clip, true, delay);
                return;
            case CrowdChearupSounds.CrowdBoundary or CrowdChearupSounds.CrowdBoundary2 when isLoop:
            case CrowdChearupSounds.CrowdCheerVictory:
                PlayCrowd(clip, true, delay);
                return;
            case CrowdChearupSounds.CrowdTutorialIntro:
                PlayCrowdOnce(clip, delay);
                return;
            default:
                AfterFade(clip, () => PlayCrowdOnce(clip, delay));
                return;
        }
    }

    public static CrowdChearupSounds GetCrowdNormalSoundIndex() =>
        Engine.Game.Current.Chance.Int(2) == 0 ? CrowdChearupSounds.CrowdNormal1 : CrowdChearupSounds.CrowdNormal;

    /// <summary>How excited the spectators sound: 0 they watch, 1 they jump.</summary>
    public float CrowdMood => playing.GetValueOrDefault(Crowd) switch
    {
        null or nameof(CrowdChearupSounds.CrowdNormal) or nameof(CrowdChearupSounds.CrowdNormal1) => 0,
        nameof(CrowdChearupSounds.CrowdOo) => 0.4f,
        nameof(CrowdChearupSounds.CrowdTutorialIntro) => 0.6f,
        _ => 1,
    };

    private Engine.SoundSource Crowd => Source(SFXAudioSourceType.eCrowdChearupSounds);

    public bool IsMurmuring => Plays(Crowd, nameof(CrowdChearupSounds.CrowdNormal)) || Plays(Crowd, nameof(CrowdChearupSounds.CrowdNormal1));

    private void PlayCrowd(CrowdChearupSounds clip, bool isLoop, float delay, Action? whenOver = null, bool fadeIn = false)
    {
        crowdRequest++;
        Play(Crowd, clip.ToString(), isLoop, delay, whenOver, fadeIn);
    }

    private void PlayCrowdOnce(CrowdChearupSounds clip, float delay)
    {
        var request = crowdRequest + 1;
        PlayCrowd(clip, false, delay, () =>
        {
            // Whoever interrupted this clip decides what the crowd does next.
            if (request == crowdRequest) PlayCrowd(CrowdChearupSounds.CrowdNormal, true, 0, fadeIn: true);
        });
    }

    private void AfterFade(CrowdChearupSounds next, Action action)
    {
        var request = ++crowdRequest;
        if (!Crowd.IsPlaying) { action(); return; }
        Crowd.FadeTo(0, SoundData.Of(next.ToString()).SecondsToFade(Crowd.Volume), () =>
        {
            if (request == crowdRequest) action();
        });
    }
}
