/*
 * Checks the sound library against its recordings: the names in its nested enums and the
 * background clips must lead to playable files, and each legend but None must have an ability
 * sound. Two more tests follow the crowd and the written commentary through time, in a headless
 * game of their own.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class SoundNamesTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Every_name_leads_to_recordings_that_can_be_played()
    {
        // The names come by reflection, so an enum added to the library is tested without a change
        // here.
        var names = typeof(SoundLibary).GetNestedTypes().Where(type => type != typeof(SoundLibary.SFXAudioSourceType))
            .SelectMany(type => Enum.GetValues(type).Cast<Enum>());
        // A name without a list of files falls back to one clip name made from it. The set holds a
        // file shared by several names only once.
        var files = names.SelectMany(name => SoundData.Of(name.ToString()).Files ?? [SoundManager.GetClipName(name.ToString())])
            .Concat(Enum.GetNames<BgSoundManager.BgClips>()).ToHashSet();
        // Comparing with an empty list makes a failure show the files concerned.
        Assert.Equal([], files.Where(file => Assets.Get<SoundClip>(file) is not { Seconds: > 0.05f }));
    }

    [Fact]
    public void Every_ability_is_heard() =>
        Assert.Equal([], Enum.GetValues<CharacterId>().Where(static legend => legend != CharacterId.None && SoundLibary.OfAbility(legend) == null));

    [Fact]
    public void The_crowd_murmurs_again_after_it_has_cheered()
    {
        var sounds = SoundManager.Instance;
        sounds.PlaySFXSound(SoundLibary.CrowdChearupSounds.CrowdNormal);
        game.Advance(1);
        sounds.PlaySFXSound(SoundLibary.CrowdChearupSounds.CrowdBoundary);
        game.Advance(3);
        var lines = new List<string>();
        // Listening starts only now, so anything said about the boundary stays out of the list.
        sounds.Said += (line, _) => lines.Add(line);
        sounds.PlaySFXSound(SoundLibary.CommentarySounds.Commentary_CatchOut);
        game.Advance(8);
        Assert.True(sounds.IsMurmuring);
        Assert.Equal(["Caught!"], lines);
    }

    [Fact]
    public void What_the_commentator_says_can_be_read_for_a_while()
    {
        var line = new Canvas("hud").Add<CommentaryLine>();
        var plate = (Widget)line.Object.FindBelow("commentary")!;
        SoundManager.Instance.PlaySFXSound(SoundLibary.CommentarySounds.Commentary_MaxPowerShot);
        game.Advance(1);
        Assert.Equal(("Full power!", 1f), (plate.Caption, plate.Opacity));
        game.Advance(6);
        Assert.Equal(0, plate.Opacity);

        // Under a card it stands low, and goes back up when somebody plays there again.
        var (usual, card) = (plate.At, new Widget(line.Object, "card"));
        line.MakeRoomFor(card, 96);
        Assert.NotEqual(usual, plate.At);
        // Nobody tells the line that the card has gone. It has to notice by itself and return
        // within a tenth of a second.
        card.Destroy();
        game.Advance(0.1);
        Assert.Equal(usual, plate.At);
    }
}
