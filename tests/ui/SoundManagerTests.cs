/*
 * Drives the sound manager and the music manager in a headless game and judges them by what the
 * mixer is playing, how loud it is and which lines are reported as said. A test asks for a sound,
 * moves time on with game.Advance and then looks, so the seconds between the calls are part of
 * what is tested. Each test has its own game, disposed at the end.
 */
using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale.Tests;

public sealed class SoundManagerTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();
    /// <summary>
    /// Field initialisers run in the order they are written, so the game is up before the manager
    /// is asked for. Keep this below it.
    /// </summary>
    private readonly SoundManager sounds = SoundManager.Instance;

    public void Dispose() => game.Dispose();

    [Fact]
    public void The_crowd_returns_to_its_murmur_after_each_event()
    {
        sounds.PlaySFXSound(CrowdChearupSounds.CrowdNormal);
        game.Advance(1);
        Assert.True(sounds.IsMurmuring);

        sounds.PlaySFXSound(CrowdChearupSounds.CrowdOo);
        // The cheer first has to push the murmur out. Without this wait the next one could pass at
        // once on the old murmur.
        Assert.True(game.AdvanceUntil(() => !sounds.IsMurmuring, 5));
        Assert.True(game.AdvanceUntil(() => sounds.IsMurmuring, 30), "The crowd has fallen silent.");

        // A second event takes the place of the first, and only one of them lets the murmur come back.
        sounds.PlaySFXSound(CrowdChearupSounds.CrowdBoundary);
        game.Advance(0.2);
        sounds.PlaySFXSound(CrowdChearupSounds.CrowdCheerVictory);
        game.Advance(60);
        Assert.False(sounds.IsMurmuring, "The party is over.");

        sounds.StopAllSound();
        // Time goes on after the stop, so that a murmur still due to return would be caught.
        game.Advance(5);
        Assert.False(sounds.IsMurmuring);
    }

    [Fact]
    public void The_latest_sound_is_heard_also_when_the_one_before_it_takes_longer_to_load()
    {
        // Both are known already, and wait where they are at hand.
        sounds.PlaySFXSound(UIInteractionSounds.PopupOpen);
        sounds.PlaySFXSound(CommentarySounds.Commentary_Six_2);
        game.Advance(0.1);
        // This is the picture expected again below: the names of all that plays a tenth of a
        // second after the two calls.
        var latest = Heard();
        game.Advance(6);

        var isOver = false;
        // Now each of the two sounds follows another, CardSwap before PopupOpen and the end of the
        // over before the six. The result must equal the first picture, so the earlier ones may
        // leave nothing behind.
        sounds.PlaySFXSound(UIInteractionSounds.CardSwap);
        sounds.PlaySFXSound(UIInteractionSounds.PopupOpen);
        sounds.PlaySFXSound(CommentarySounds.Commentary_OverEnd_1, whenOver: () => isOver = true);
        sounds.PlaySFXSound(CommentarySounds.Commentary_Six_2);
        game.Advance(0.1);
        Assert.Equal(latest, Heard());
        Assert.True(isOver, "Whoever waits for the line that gave way waits for ever.");

        // Sorting makes the comparison independent of the order in which the sources began.
        static string[] Heard() => [.. Game.Service<SoundMixer>().Playing.Select(static source => source.Clip!.Name).Order()];
    }

    [Fact]
    public void Where_all_falls_silent_nobody_goes_on_answering_the_speaker()
    {
        sounds.PlaySFXSound(CommentarySounds.Commentary_Ability_Revav);
        game.Advance(0.7);
        // One line has two sources playing by now, so the stop below has more than the speaker to
        // silence.
        Assert.Equal(2, Game.Service<SoundMixer>().Playing.Count());
        sounds.StopAllSound();
        Assert.Empty(Game.Service<SoundMixer>().Playing);
    }

    [Fact]
    public void One_hears_a_ground_as_long_as_one_is_there()
    {
        SceneManagement.Instance.LoadScene(nameof(StadiumName.Outdoor_Mumbai));
        game.Advance(2);
        Assert.True(sounds.IsMurmuring);
        sounds.PlaySFXSound(CrowdChearupSounds.CrowdCheerVictory);
        game.Advance(1);
        SceneManagement.Instance.UnloadScene(nameof(StadiumName.Outdoor_Mumbai));
        game.Advance(1);
        // Only the effects are looked at, since music may come back once the ground is left.
        Assert.Empty(Game.Service<SoundMixer>().Playing.Where(static source => source.Group.Name == SoundMixer.Effects));
    }

    [Fact]
    public void The_music_comes_back_also_after_a_match_that_has_hardly_begun()
    {
        BgSoundManager.Instance.PlayBgMusic();
        game.Advance(1);
        SceneManagement.Instance.LoadScene(nameof(StadiumName.Outdoor_Mumbai));
        // The fade test below finds music still playing after 0.4 seconds and gone after 1.0, so
        // at 0.3 the unloading should meet a fade under way.
        game.Advance(0.3);
        SceneManagement.Instance.UnloadScene(nameof(StadiumName.Outdoor_Mumbai));
        game.Advance(3);
        Assert.Contains(Game.Service<SoundMixer>().Playing, static source => source.Group.Name == SoundMixer.Music);
    }

    [Fact]
    public void Whoever_waits_for_the_commentator_is_called_once_however_his_line_ends()
    {
        // One counter for each way to end: spoken to the end, replaced by a newer line, cut off
        // while it is heard, and stopped before a delay of one second has passed.
        int spoken = 0, replaced = 0, stopped = 0, neverBegun = 0;
        sounds.PlaySFXSound(CommentarySounds.Commentary_Four_1, whenOver: () => spoken++);
        game.Advance(30);
        Assert.Equal(1, spoken);
        sounds.PlaySFXSound(CommentarySounds.Commentary_Four_1, whenOver: () => replaced++);
        game.Advance(0.1);
        sounds.PlaySFXSound(CommentarySounds.Commentary_Six_1, whenOver: () => stopped++);
        game.Advance(0.1);
        Assert.Equal((1, 0), (replaced, stopped));
        sounds.PlaySFXSound(CommentarySounds.Commentary_Six_2, delay: 1, whenOver: () => neverBegun++);
        sounds.StopAllSound();
        // These 30 seconds leave room for a late second call, which would turn a 1 into a 2.
        game.Advance(30);
        Assert.Equal((1, 1, 1, 1), (spoken, replaced, stopped, neverBegun));
    }

    [Fact]
    public void A_frame_with_music_and_crowd_allocates_nothing()
    {
        sounds.PlaySFXSound(CrowdChearupSounds.CrowdNormal);
        BgSoundManager.Instance.PlayBgMusic();
        // Fetching them here keeps whatever their first use allocates out of the measured minutes.
        _ = (InternetChecker.Instance, UserSession.Instance, Tables.Instance);
        game.Advance(20);
        // Once in a while something is stored or the line is looked at. Most minutes have nothing of that.
        var taken = Enumerable.Range(0, 3).Select(_ =>
        {
            // The counter covers the current thread only. Three minutes are measured one after
            // another, and a single one with 0 bytes is enough, as the smallest is compared.
            var before = GC.GetAllocatedBytesForCurrentThread();
            game.Advance(60);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }).ToList();
        Assert.Equal(0, taken.Min());
    }

    [Fact]
    public void Lines_of_one_kind_take_turns()
    {
        var said = new List<string>();
        sounds.Said += (words, _) => said.Add(words);
        // Five different lines and then the first again: the sixth call, said[5], must repeat
        // said[0].
        for (var i = 0; i < 6; i++)
        {
            sounds.PlayMissField();
            game.Advance(10);
        }
        Assert.Equal(5, said.Distinct().Count());
        Assert.Equal(said[0], said[5]);
        // Neither of these calls may add a line: the loop has left six in the list, and six it
        // must stay.
        sounds.PlayRunOutCommentary(0);
        sounds.PlayRunOutCommentary(4);
        game.Advance(10);
        Assert.Equal(6, said.Count);
    }

    [Fact]
    public void Small_talk_waits_for_a_pause_and_is_not_repeated()
    {
        var said = new List<string>();
        sounds.Said += (words, _) => said.Add(words);
        sounds.PlaySFXSound(CommentarySounds.Commentary_OverEnd_1);
        // The end of the over is still being said, so this request is dropped and not queued: four
        // seconds later only one line has been reported.
        sounds.PlaySFXSound(CommentarySounds.Commentary_BowlerReady_3);
        game.Advance(4);
        Assert.Equal(["End of the over!"], said);
        // Now there is a pause and the line is said. The same request after it is turned down as a
        // repeat, so the list stays at two.
        sounds.PlaySFXSound(CommentarySounds.Commentary_BowlerReady_3);
        game.Advance(4);
        sounds.PlaySFXSound(CommentarySounds.Commentary_BowlerReady_3);
        game.Advance(4);
        Assert.Equal(["End of the over!", "A new over begins!"], said);
        // News waits for nobody.
        sounds.PlaySFXSound(CommentarySounds.Commentary_Ability_Revav);
        game.Advance(0.3);
        sounds.PlaySFXSound(CommentarySounds.Commentary_CatchOut);
        game.Advance(0.1);
        Assert.Equal("Caught!", said[^1]);
    }

    [Fact]
    public void The_stands_sink_below_the_commentator_and_come_back()
    {
        game.Advance(1);
        // Made by the test itself, so its loudness can be asked for directly. While the
        // commentator speaks it must lie between 30 and 70 percent of the usual.
        var murmur = new SoundSource { LeavesRoom = true };
        murmur.Play(Assets.Get<SoundClip>("crowd-murmur-a"));
        var mixer = Game.Service<SoundMixer>();
        var usual = mixer.LoudnessOf(murmur);
        sounds.PlaySFXSound(CommentarySounds.Commentary_Ability_Revav);
        game.Advance(0.6);
        Assert.InRange(mixer.LoudnessOf(murmur), usual * 0.3f, usual * 0.7f);
        game.Advance(6);
        // There is no tolerance here: a loudness that only creeps towards its old value would
        // fail.
        Assert.Equal(usual, mixer.LoudnessOf(murmur));
    }

    [Fact]
    public void Whoever_silences_the_music_hears_no_fanfares_either_and_his_songs_stay_away_after_a_restart()
    {
        BgSoundManager.Instance.PlayBgMusic();
        BgSoundManager.Instance.SetBgMusicOnOffStatus(false);
        // It belongs to the music group but is not played, so the mixer's answer shows what that
        // group would let through.
        var fanfare = new SoundSource(SoundMixer.Music);
        Assert.Equal(0, Game.Service<SoundMixer>().LoudnessOf(fanfare));
        // Destroying the manager's object plays the part of the restart. The silence chosen above
        // must outlast it, even when a scene is loaded that otherwise starts the music.
        BgSoundManager.Instance.Object.Destroy();
        game.Advance(0.1);
        BgSoundManager.Instance.OnSceneLoaded(Constants.Scenes.SampleScene);
        game.Advance(1);
        Assert.Empty(Game.Service<SoundMixer>().Playing);
        Assert.Equal(0, Game.Service<SoundMixer>().LoudnessOf(fanfare));
        // Choosing a song is enough to make the group audible again, without switching the music
        // on separately.
        BgSoundManager.Instance.Choose(2);
        Assert.NotEqual(0, Game.Service<SoundMixer>().LoudnessOf(fanfare));
    }

    [Fact]
    public void Whatever_answers_a_click_is_heard()
    {
        // Nothing is called on the service: fetching it is enough to have clicks answered.
        _ = Game.Service<ClickSounds>();
        var canvas = new Canvas("menu");
        var row = new Widget(canvas, "row") { Place = Place.Centre(0, 0, 300, 200) };
        // The handler does nothing, so the sound cannot come from it.
        row.Clicked += static () => { };
        game.Press("row");
        game.Advance(0.1);
        Assert.Equal(["click-soft"], Game.Service<SoundMixer>().Playing.Select(static source => source.Clip!.Name));
    }

    /// <summary>Its track was still being loaded.</summary>
    [Fact]
    public void No_music_follows_a_player_into_a_match()
    {
        BgSoundManager.Instance.PlayBgMusic();
        BgSoundManager.Instance.OnSceneLoaded(nameof(StadiumName.Outdoor_Mumbai));
        game.Advance(2);
        Assert.DoesNotContain(Game.Service<SoundMixer>().Playing, static source => source.Group.Name == SoundMixer.Music);
    }

    [Fact]
    public void Music_fades_before_a_stadium_and_comes_back_with_the_next_track()
    {
        var music = BgSoundManager.Instance;
        var group = Game.Service<SoundMixer>().Group(SoundMixer.Music);
        music.OnSceneLoaded(Constants.Scenes.SampleScene);
        game.Advance(0.5);
        var first = music.GetCurrentSongName();
        music.OnSceneLoaded("Outdoor_Jamaica");
        game.Advance(0.3);
        // A window that had lowered it closes late.
        music.SetBgMusicVolume(isLowVolume: false);
        // This is 0.4 seconds after the stadium was loaded, and the fade is still heard. At 1.0 it
        // must be over, although the volume was raised in between.
        game.Advance(0.1);
        Assert.Contains(Game.Service<SoundMixer>().Playing, static source => source.Group.Name == SoundMixer.Music);
        game.Advance(0.6);
        Assert.DoesNotContain(Game.Service<SoundMixer>().Playing, static source => source.Group.Name == SoundMixer.Music);
        music.OnSceneUnLoaded("Outdoor_Jamaica");
        game.Advance(0.5);
        Assert.NotEqual(first, music.GetCurrentSongName());

        SettingData.Instance.SetValue(0, SettingTabs.Sound, 80f);
        // A setting of 80 reaches the group as 0.8.
        Assert.Equal(0.8f, group.Volume, 0.001f);
        music.SetBgMusicOnOffStatus(false);
        var last = music.GetCurrentSongName();
        // With the music off, neither leaving a stadium nor loading the menu may move on to
        // another track.
        music.OnSceneUnLoaded("Indoor_Dubai");
        music.OnSceneLoaded(Constants.Scenes.SampleScene);
        Assert.Equal(last, music.GetCurrentSongName());
    }
}
