/*
 * Tests the stage on which menus show a legend or his gear, and the row of five in a profile.
 * Loading takes time, so the tests ask for something, advance the game until it has arrived or ten
 * seconds are over, and then look at which characters, cameras and bats exist. Game, canvas and
 * stage are made anew for each test; the game comes first, as the other two are built while it
 * runs.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class StageTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();
    private readonly Canvas canvas = new("menu");
    private readonly BaseCharacterLoader stage;

    public StageTests() => stage = new BaseCharacterLoader(canvas) { Place = Place.Fill() };

    public void Dispose() => game.Dispose();

    [Fact]
    public void Only_who_was_asked_for_last_stands_there_whatever_comes_first()
    {
        var there = new List<string>();
        // Both are asked for without a frame between them, so the first is overtaken while it may
        // still be loading.
        stage.LoadCharacterForRewards(Legends.Get(CharacterId.Hercules), isNew: true, then: () => there.Add("Hercules"));
        stage.LoadCharacter(Legends.Get(CharacterId.Trishot), then: () => there.Add("Trishot"));
        Assert.True(game.AdvanceUntil(() => there.Count > 0, 10));
        // Two more seconds give a late Hercules the time to show up wrongly.
        game.Advance(2);
        Assert.Equal(["Trishot"], there);
        Assert.Equal(CharacterId.Trishot, Assert.Single(Game.All<Character>()).GetMyCharacterId);
        stage.LoadGearBat("gear_bat_default");
        game.Advance(0.1);
        Assert.Empty(Game.All<Character>());
        Assert.Null(stage.GetCharacter);
    }

    [Fact]
    public void A_legend_turns_under_the_finger_and_answers_when_he_is_touched()
    {
        stage.LoadCharacter(Legends.Get(CharacterId.Trishot));
        Assert.True(game.AdvanceUntil(() => stage.GetCharacter != null, 10));
        game.Advance(1);
        var before = stage.GetCharacter!.Object.Forward;
        game.Drag("stage", 300, 0);
        // For unit vectors a product below 0.9 means a turn of more than about 26°; the 0.99
        // further down allows about 8°.
        Assert.True(System.Numerics.Vector3.Dot(before, stage.GetCharacter.Object.Forward) < 0.9f);
        // Let go, he comes back to the front.
        game.Advance(3);
        Assert.InRange(System.Numerics.Vector3.Dot(before, stage.GetCharacter.Object.Forward), 0.99f, 1.01f);
        // He has greeted, and stands as he does.
        var stance = Tables.Get<Dictionary<string, string[]>>("habits")["Trishot"][0];
        // The touch is only tested from the resting stance, otherwise a greeting still under way
        // could pass for the answer.
        Assert.True(game.AdvanceUntil(() => stage.GetCharacter.CurrentState == stance, 10));
        game.Press("stage");
        game.Advance(0.1);
        Assert.NotEqual(stance, stage.GetCharacter.CurrentState);
        Assert.True(game.AdvanceUntil(() => stage.GetCharacter.CurrentState == stance, 10));
    }

    /// <summary>Seen from the front a left-hander has his bat on the right: beside the next one's it would look like one that is broken.</summary>
    [Fact]
    public void No_two_bats_meet_between_the_best_five_whoever_comes_later()
    {
        var batters = DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList.Where(static each => each.isbatsman).ToLookup(static each => each.isLefty);
        var (left, right) = (batters[true].ToArray(), batters[false].ToArray());
        var five = new ProfileCharacterManager(canvas, static _ => { });
        // Right- and left-handers alternate, which brings the bats of neighbours together. The
        // data must hold at least two left-handed batters and four right-handed ones.
        five.Init(new[] { right[0], left[0], right[1], left[1], right[2] }.Select(static each => new Api.TopCharacter { Id = each.id, Level = 1 }));
        game.Advance(3);
        // Of these three only the middle one keeps his bat: left[0] and right[2] are without
        // theirs.
        Assert.Equal((false, true, false), (HasBat(left[0]), HasBat(right[1]), HasBat(right[2])));
        // Whoever stood beside him has his bat again.
        five.SwapCharacter(3, right[3], 1);
        Assert.True(game.AdvanceUntil(() => HasBat(right[2]), 10));

        // Single also fails if a batter is missing or stands there twice; a bat that is absent or
        // switched off counts as none.
        static bool HasBat(CharacterFixedData who) => Game.All<Character>().Single(each => each.GetMyCharacterId == who.mCharacterId)
            .Object.FindBelow("bat") is { ActiveSelf: true };
    }

    [Fact]
    public void The_stage_goes_with_its_screen()
    {
        stage.LoadCharacter(Legends.Get(CharacterId.Trishot));
        // The canvas goes before a frame has passed, so a legend who finishes loading afterwards
        // must not appear either.
        canvas.Destroy();
        game.Advance(2);
        Assert.Empty(Game.All<Character>());
        Assert.Empty(Game.All<Camera>());
    }
}
