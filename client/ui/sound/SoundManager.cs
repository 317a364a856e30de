using System.Numerics;
using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

/// <summary>
/// Plays sounds by name, one at a time in each category: bat and ball, crowd, interface, abilities, commentary.
/// Calls never fail: a missing clip is logged, and whoever waits for its end is called back.
/// </summary>
public sealed partial class SoundManager : Singleton<SoundManager>
{
    internal const string Commentary = "Commentary";
    private const float SpeakersVolume = 1, AnswersShare = 0.6f, SecondsToAnswer = 0.5f;

    // A rocket goes on sparkling, a stand cheering, a fanfare sounding while the next one begins.
    private readonly SoundSource[] sources =
        [new() { RingsOut = 2 }, new() { RingsOut = 0.7f, LeavesRoom = true }, new() { RingsOut = 2 }, new() { RingsOut = 0.5f }, new(Commentary)];
    private readonly SoundSource music = new(SoundMixer.Music) { RingsOut = 0.4f, LeavesRoom = true };
    private readonly Dictionary<SoundSource, string> playing = [];

    /// <summary>The last turn of each: a sound that was asked for before and is loaded only now comes too late.</summary>
    private readonly Dictionary<SoundSource, int> latest = [];
    private readonly SmallNoises noises = new();

    /// <summary>What the stands still answer to earlier lines.</summary>
    private readonly List<SoundSource> answers = [];
    private int stops, turn;

    /// <summary>A button is heard in the moment in which it goes down.</summary>
    private readonly ReadySounds clicks = new(((UIInteractionSounds[])
        [UIInteractionSounds.AcceptButtonClick, UIInteractionSounds.CancelButtonClick, UIInteractionSounds.BackButtonClick, UIInteractionSounds.PopupOpen,
            UIInteractionSounds.PopupClose, UIInteractionSounds.Selection, UIInteractionSounds.CustomRoomClick]).SelectMany(static click => SoundData.Of(click.ToString()).Files ?? []));

    /// <summary>The commentator says something: here are his words, and for how many seconds they stand.</summary>
    public event Action<string, float>? Said;

    protected override void OnCreated()
    {
        base.OnCreated();
        UpdateVolume(SFXAudioSourceType.eUIInteractionSounds, SettingData.Instance.gameSFXVol);
        UpdateVolume(SFXAudioSourceType.eCommentarySounds, SettingData.Instance.gameCommentaryVol);
    }

    protected override void OnDestroyed()
    {
        clicks.Dispose();
        ready?.Dispose();
        base.OnDestroyed();
    }

    public void PlaySFXSound(GamePlayPhysicsSounds clip, bool isLoop = false, float delay = 0) =>
        Play(Source(SFXAudioSourceType.eGamePlayPhysicsSounds), clip.ToString(), isLoop, delay);

    /// <param name="simultaneousPlay">Lets the sound before it go on beside this one.</param>
    public void PlaySFXSound(UIInteractionSounds clip, bool isLoop = false, float delay = 0, bool simultaneousPlay = false) =>
        Play(simultaneousPlay ? new SoundSource() : Source(SFXAudioSourceType.eUIInteractionSounds), clip.ToString(), isLoop, delay);

    public void PlaySFXSound(AbilitySounds clip, bool isLoop = false, float delay = 0) =>
        Play(Source(SFXAudioSourceType.eAbilitySounds), clip.ToString(), isLoop, delay);

    /// <param name="whenOver">Runs once, however the line ends: spoken, stopped, replaced or missing.</param>
    public void PlaySFXSound(CommentarySounds clip, float delay = 0, Action? whenOver = null) =>
        Play(Source(SFXAudioSourceType.eCommentarySounds), clip.ToString(), false, delay, whenOver);

    /// <summary>Plays a sound of the table beside all others, for small noises that nobody waits for.</summary>
    /// <param name="strength">A share of its full volume.</param>
    public void PlayBeside(string name, float strength = 1) => noises.Play(name, turn++, strength);

    /// <summary>The same for something that happens at a place: one hears from which side it comes, and how far away it is.</summary>
    public void PlayAt(string name, Vector3 at, float strength = 1)
    {
        if (Camera.Main is not { } camera) return;
        var way = at - camera.Position;
        var metres = MathF.Max(way.Length(), 0.1f);
        noises.Play(name, turn++, strength / (1 + metres / 45), Vector3.Dot(way / metres, camera.Object.Right) * 0.75f, Math.Clamp((metres - 10) / 70, 0, 1));
    }

    /// <summary>A short call of brass, or a rhythm that goes on until the next one.</summary>
    public void PlayMusic(string name, bool isLoop = false, float delay = 0) => Play(music, name, isLoop, delay, fadeIn: isLoop);

    public void FadeMusic(float seconds)
    {
        if (music.IsPlaying) music.FadeTo(0, seconds, music.Stop);
    }

    /// <summary>Also takes back what was asked for and has not begun yet. One hears it die away: nobody falls from a full ground into silence.</summary>
    public void StopAllSound()
    {
        stops++;
        StopCrowd();
        music.GiveWay();
        foreach (var source in sources) source.GiveWay();
        while (answers.Count > 0) answers[^1].Stop();
    }

    /// <summary>Whoever was seen with this sound is gone, and it goes with him. Another one goes on.</summary>
    public void StopAbilitySound(AbilitySounds clip)
    {
        var source = Source(SFXAudioSourceType.eAbilitySounds);
        if (Plays(source, clip.ToString())) source.FadeTo(0, 0.25f, source.Stop);
    }

    /// <summary>The player's volume, 0 to 100: one for commentary, one for all other sounds.</summary>
    public void UpdateVolume(SFXAudioSourceType type, float volume) => Source(type).Group.Volume = Math.Clamp(volume / 100, 0, 1);

    public static string GetClipName(string clip) => "Sound_" + clip;

    private bool Plays(SoundSource source, string name) => playing.GetValueOrDefault(source) == name;

    private SoundSource Source(SFXAudioSourceType type) => sources[(int)type];

    private void Play(SoundSource source, string name, bool isLoop, float delay = 0, Action? whenOver = null, bool fadeIn = false,
        float strength = 1)
    {
        var asked = stops;
        if (delay > 0) this.After(delay, Begin);
        else Begin();

        void Begin()
        {
            // It was taken back while it waited, and must not push aside what was asked for since.
            if (asked != stops)
            {
                whenOver?.Invoke();
                return;
            }
            var data = SoundData.Of(name);
            if (data.IsSmallTalk && !HasTimeFor(data))
            {
                whenOver?.Invoke();
                return;
            }
            var now = latest[source] = turn++;
            // The speaker goes first, and the stands answer him beside.
            var isSpoken = data.Voice is { } voice && Assets.Exists<SoundClip>(voice);
            var handle = Assets.Load<SoundClip>(isSpoken ? data.Voice! : data.FileOf(name, now));
            if (isSpoken) Answer(data, name, now, asked);
            handle.Then(clip =>
            {
                if (isSpoken && SecondsToLastWord is > 0 and < Patience and var left) this.After(left, () => Start(clip));
                else Start(clip);
            });

            void Start(SoundClip? clip)
            {
                if (asked != stops || latest.GetValueOrDefault(source, now) != now) clip = null;
                if (clip != null)
                {
                    var volume = isSpoken ? SpeakersVolume : data.Volume * strength;
                    if (isSpoken) BeginToSpeak(data.Caption!, clip);
                    else source.GiveWay();
                    source.IsLooping = isLoop;
                    source.Pitch = data.PitchOf(now);
                    source.EndAt = data.EndTime;
                    source.FadeTo(volume, 0);
                    source.Volume = fadeIn ? 0 : volume;
                    playing[source] = name;
                    source.Play(clip, () => { playing.Remove(source); Over(); }, data.StartTime);
                    if (data.Caption != null) Said?.Invoke(data.Caption, clip.Seconds);
                    if (fadeIn) source.FadeTo(volume, data.SecondsToRise);
                }
                else Over();
            }

            void Over()
            {
                handle.Release();
                if (latest.GetValueOrDefault(source) == now) latest.Remove(source);
                whenOver?.Invoke();
            }
        }
    }

    private void Answer(SoundData data, string name, int turn, int asked) => this.After(SecondsToAnswer, () =>
    {
        if (asked != stops) return;
        var answer = Assets.Load<SoundClip>(data.FileOf(name, turn));
        answer.Then(clip =>
        {
            var source = new SoundSource(Commentary) { Volume = data.Volume * AnswersShare };
            answers.Add(source);
            source.Play(asked == stops ? clip : null, () =>
            {
                answers.Remove(source);
                answer.Release();
            });
        });
    });
}
