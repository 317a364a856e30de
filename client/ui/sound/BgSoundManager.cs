using Quorvale.Engine;

namespace Quorvale;

/// <summary>The music of the menus. It fades away when a stadium is entered and returns with the next track.</summary>
public sealed class BgSoundManager : Singleton<BgSoundManager>
{
    private const string OnOff = Constants.PlayerPrefNames.BgMusicOnOffStatus;
    private const float Lowered = 0.2f, SecondsToBegin = 0.8f;

    /// <summary>One hears the buttons over it.</summary>
    private const float Usual = 0.6f;

    private readonly SoundSource audioSource = new(SoundMixer.Music) { IsLooping = true, RingsOut = 0.4f, LeavesRoom = true };
    private int currentBgIndex, request;

    /// <summary>It fades away, because a match begins.</summary>
    private bool isLeaving;
    private AssetHandle<SoundClip>? track;

    public enum BgClips { LostDancer, FireDancer, Ghouls, QuorvaleBGM, WhatYouKnowAbout }

    public static IReadOnlyList<BgClips> AllBgClips { get; } = Enum.GetValues<BgClips>();

    protected override void OnCreated()
    {
        base.OnCreated();
        UpdateVolume(SettingData.Instance.gameMusicVol);
        audioSource.Group.IsMuted = !GetBgMusicOnOffStatus();
        SceneManagement.Instance.SetLoaded += OnSceneLoaded;
        SceneManagement.Instance.SetUnloaded += OnSceneUnLoaded;
    }

    public void PlayBgMusic() => PlayBgMusicByIndex(Game.Current.Chance.Int(AllBgClips.Count));

    public void PlayNextBgMusic() => PlayBgMusicByIndex((currentBgIndex + 1) % AllBgClips.Count);

    public void PlayBgMusicByIndex(int index)
    {
        StopBgMusic();
        currentBgIndex = index;
        var asked = ++request;
        var handle = track = Assets.Load<SoundClip>(GetCurrentSongName());
        handle.Then(clip =>
        {
            if (asked != request || clip == null) return;
            audioSource.Volume = 0;
            audioSource.Play(clip);
            audioSource.FadeTo(Usual, SecondsToBegin);
        });
    }

    public void StopBgMusic()
    {
        request++;
        isLeaving = false;
        audioSource.Stop();
        track?.Release();
        track = null;
    }

    /// <summary>The player's volume, 0 to 100.</summary>
    public void UpdateVolume(float volume) => audioSource.Group.Volume = Math.Clamp(volume / 100, 0, 1);

    /// <summary>Glides down to a fifth of the volume, or back. Before a match it fades away, whoever closes meanwhile.</summary>
    public void SetBgMusicVolume(bool isLowVolume)
    {
        if (!isLeaving) audioSource.FadeTo(isLowVolume ? Usual * Lowered : Usual, isLowVolume ? 1 : 0.5f);
    }

    public bool GetBgMusicOnOffStatus() => Preferences.GetInt(OnOff, 1) != 0;

    public void SetBgMusicOnOffStatus(bool status)
    {
        LetBeHeard(status);
        if (status) PlayBgMusic();
        else StopBgMusic();
    }

    /// <summary>Songs, and the fanfares of a match. There no song begins by it.</summary>
    public void LetBeHeard(bool status)
    {
        Preferences.Set(OnOff, status ? 1 : 0);
        audioSource.Group.IsMuted = !status;
    }

    /// <summary>The player wants to hear this one, also when he has switched the music off.</summary>
    public void Choose(int song)
    {
        LetBeHeard(true);
        PlayBgMusicByIndex(song);
    }

    public bool IsPlaying(int song) => song == currentBgIndex && track != null;

    public string GetCurrentSongName() => AllBgClips[currentBgIndex].ToString();

    /// <summary>FIRE DANCER</summary>
    public static string TitleOf(int song)
    {
        var name = AllBgClips[song].ToString().Replace("BGM", "Theme", StringComparison.Ordinal);
        return string.Concat(name.Select((letter, i) => i > 0 && char.IsUpper(letter) && char.IsLower(name[i - 1]) ? $" {letter}" : $"{letter}"))
            .ToUpperInvariant();
    }

    public string CurrentTitle => TitleOf(currentBgIndex);

    public void OnSceneLoaded(string sceneName)
    {
        if (sceneName == Constants.Scenes.SampleScene) { if (GetBgMusicOnOffStatus()) PlayBgMusic(); }
        else if (sceneName == Constants.Scenes.LoadingScene) StopBgMusic();
        // A track that is still being loaded must not begin there.
        else if (IsStadium(sceneName) && !audioSource.IsPlaying) StopBgMusic();
        else if (IsStadium(sceneName))
        {
            var playing = request;
            audioSource.FadeTo(0, 0.75f, () => { if (playing == request) StopBgMusic(); });
            isLeaving = true;
        }
    }

    public void OnSceneUnLoaded(string sceneName)
    {
        if (IsStadium(sceneName) && (isLeaving || !audioSource.IsPlaying) && GetBgMusicOnOffStatus()) PlayNextBgMusic();
    }

    private static bool IsStadium(string name) =>
        name.Contains("Outdoor", StringComparison.Ordinal) || name.Contains("Indoor", StringComparison.Ordinal);
}
