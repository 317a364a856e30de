using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

// The crowd murmurs all the time, on a source of its own that only ducks. What it sings, claps and cheers comes on top.
public sealed partial class SoundManager
{
    /// <summary>Shares of the murmur's volume: under a cheer, and while everybody holds his breath.</summary>
    private const float UnderCheer = 0.6f, Breathless = 0.6f;

    /// <summary>What sounds there beside the calls that the match names.</summary>
    private static readonly string[] OfGrounds =
        ["BallBounce", "BallInGloves", "BallThrown", "BatSwish", "BoardHit", "Footstep", "CrowdRise", "CrowdGroan", "CrowdRunUp", "StingFour", "StingSix", "StingWicket", "StingOut"];

    private ReadySounds? ready;
    private readonly SoundSource murmur = new() { RingsOut = 1, LeavesRoom = true }, stands = new() { RingsOut = 0.8f, LeavesRoom = true };
    private int crowdRequest;
    private bool isMurmurWanted, isBreathless;

    /// <param name="isLoop">Lets a boundary's cheers go on until the next request.</param>
    /// <param name="fade">Lets the sound before it fade away when the crowd is to calm down.</param>
    public void PlaySFXSound(CrowdChearupSounds clip, bool isLoop = false, bool fade = false, float delay = 0)
    {
        Murmur();
        switch (clip)
        {
            case CrowdChearupSounds.CrowdNormal or CrowdChearupSounds.CrowdNormal1:
                crowdRequest++;
                if (Crowd.IsPlaying) Crowd.FadeTo(0, fade ? 1.6f : 0.8f, Crowd.Stop);
                Level();
                return;
            case CrowdChearupSounds.CrowdBoundary or CrowdChearupSounds.CrowdBoundary2 when isLoop:
            case CrowdChearupSounds.CrowdCheerVictory:
                PlayCrowd(clip, true, delay);
                return;
            default:
                PlayCrowd(clip, false, delay);
                return;
        }
    }

    public static CrowdChearupSounds GetCrowdNormalSoundIndex() =>
        Game.Current.Chance.Int(2) == 0 ? CrowdChearupSounds.CrowdNormal1 : CrowdChearupSounds.CrowdNormal;

    /// <summary>Whoever comes to a ground hears it from afar, and nothing of it when he has left.</summary>
    public void EnterGround()
    {
        ready ??= new ReadySounds(Enum.GetNames<GamePlayPhysicsSounds>().Concat(Enum.GetNames<CrowdChearupSounds>()).Concat(OfGrounds)
            .SelectMany(static name => SoundData.Of(name).Files ?? []));
        Murmur();
    }

    public void LeaveGround()
    {
        ready?.Dispose();
        ready = null;
        StopCrowd();
        Crowd.GiveWay();
        music.GiveWay();
    }

    /// <summary>The ground is heard, and nobody cheers.</summary>
    public bool IsMurmuring => murmur.IsPlaying && !Crowd.IsPlaying;

    /// <summary>Something is on its way: the stands get louder, and wait for how it ends.</summary>
    public void LetStandsRise() => PlayStands("CrowdRise");

    /// <summary>Claps that quicken with the bowler's steps.</summary>
    public void LetStandsClap() => PlayStands("CrowdRunUp");

    /// <summary>A block sings, until something happens.</summary>
    public void LetStandsSing() => PlayStands("CrowdSong");

    /// <summary>Whatever the stands do by themselves ends; without a breath even the murmur sinks.</summary>
    public void HushStands(float seconds, bool holdsBreath = false)
    {
        isBreathless = holdsBreath;
        if (stands.IsPlaying) stands.FadeTo(0, seconds, stands.Stop);
        Level();
    }

    private SoundSource Crowd => Source(SFXAudioSourceType.eCrowdChearupSounds);

    private void Murmur()
    {
        if (isMurmurWanted) return;
        isMurmurWanted = true;
        Play(murmur, GetCrowdNormalSoundIndex().ToString(), isLoop: true, fadeIn: true);
    }

    private void PlayStands(string what)
    {
        isBreathless = false;
        Play(stands, what, isLoop: false);
        Level();
    }

    private void PlayCrowd(CrowdChearupSounds clip, bool isLoop, float delay)
    {
        var request = ++crowdRequest;
        // The roar takes over from those who rose for it.
        HushStands(0.25f);
        Play(Crowd, clip.ToString(), isLoop, delay, () =>
        {
            if (request == crowdRequest) Level();
        });
        Level(UnderCheer);
    }

    private void Level(float share = 1)
    {
        if (murmur.IsPlaying) murmur.FadeTo(SoundData.Of(nameof(CrowdChearupSounds.CrowdNormal)).Volume * (isBreathless ? Breathless : share), 0.4f);
    }

    private void StopCrowd()
    {
        (isMurmurWanted, isBreathless) = (false, false);
        crowdRequest++;
        murmur.GiveWay();
        stands.GiveWay();
    }
}
