/*
 * Disturbs matches at awkward moments and checks that they still come to their end without
 * complaints or leftovers. Two tests play whole matches while chance presses keys, moves the
 * mouse, resizes the window or pauses; chance is seeded, so a failing case can be played again.
 * The other two go through a film moment by moment, with a fresh game for each, and leave it or
 * skip it there.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>Players who can't sit still: they skip films, drag at the window, put the game away and leave, whenever it suits them least.</summary>
public sealed class RestlessTests
{
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void A_match_survives_whatever_is_done_during_its_films(int seed)
    {
        using var game = HeadlessHost.Start(seed);
        using var complaints = new Complaints();
        var (host, chance, isOver) = ((HeadlessHost)game.Host, new Chance(seed), false);
        var play = PlayedMatch.Begin(seed);
        // The last ball only starts the closing film. The match is over when that has ended too,
        // so it gets its share of the mischief.
        play.Finished += _ => play.ShowTeamWinMatchEndCutscene(() => isOver = true);
        var isAsleep = false;
        while (!isOver && Time.Now < 1500)
        {
            // Whoever is asleep must stay in here even if no film is playing, because the only
            // call that wakes the game is in this block.
            if (isAsleep || play.Match.mTimelineManager.IsPlaying)
            {
                if (chance.Int(30) == 0) host.KeysPressed.Add(Key.Space);
                if (chance.Int(60) == 0) host.Resize(640 + chance.Int(1600), 480 + chance.Int(900));
                // The assignment turns the flag over and hands on its new value, so the same line
                // puts the game away and brings it back.
                if (chance.Int(90) == 0) game.Pause(isAsleep = !isAsleep);
            }
            game.Advance();
        }
        Assert.True(isOver, $"{play.Match.mCurrentGamePlayState}, {play.Match.mCurrentGameState}");
        Assert.Empty(complaints);
    }

    /// <summary>A child at the keyboard: any key, any button, and the mouse everywhere. With bat and ball, on the ground and in the hall.</summary>
    [Theory]
    [InlineData(115)]
    [InlineData(116)]
    [InlineData(117)]
    [InlineData(118)]
    public void A_match_survives_whatever_is_pressed(int seed)
    {
        using var game = HeadlessHost.Start(seed);
        using var complaints = new Complaints();
        BackendTables.Tell();
        new SceneObject("Windows").Add<UIController>();
        var (host, chance, isOver) = ((HeadlessHost)game.Host, new Chance(seed), false);
        // The four seeds give each pairing once: 115 bowls in the hall, 116 bats on the ground,
        // 117 bowls on the ground and 118 bats in the hall.
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1),
            seed % 2 == 0 ? PlayerState.eBattingTeam : PlayerState.eBowlingTeam, Seed: seed,
            Stadium: seed % 4 < 2 ? StadiumName.Outdoor_Jamaica : StadiumName.Indoor_HongKong));
        play.Match.Fixture.GetCurrentMatchCount = 6;
        play.Finished += _ => isOver = true;
        Key[] keys = [Key.Space, Key.E, Key.Q, Key.R, Key.C, Key.D, Key.F, Key.W, Key.A, Key.Left, Key.Right, Key.Up, Key.Down, Key.Shift, Key.Enter];
        var (isHeld, at) = (false, Vector2.Zero);
        while (!isOver && Time.Now < 2000)
        {
            // Removing the key tells whether it was held. If it was, that was its release and
            // nothing more happens; if not, it goes down.
            if (chance.Int(12) == 0 && chance.Pick(keys) is var key && !host.KeysHeld.Remove(key))
            {
                host.KeysHeld.Add(key);
                host.KeysPressed.Add(key);
            }
            if (chance.Int(20) == 0)
            {
                // A new place is sought only for a new touch; a release happens wherever the drag
                // has wandered. The canvas itself is among the choices, so there is something to
                // pick even when no button takes input.
                if (!isHeld) at = Game.Service<Canvases>().ToWindow(chance.Pick(Pressables()).Middle);
                host.Point(at, isHeld ? TouchPhase.Ended : TouchPhase.Began);
                isHeld = !isHeld;
            }
            else if (isHeld) host.Point(at += new Vector2(chance.Float(-12, 12), chance.Float(-12, 12)), TouchPhase.Moved);
            game.Advance();
            // A press lasts one frame, while a held key stays down until chance picks it again.
            host.KeysPressed.Clear();
        }
        Assert.True(isOver, $"{play.Match.mCurrentGamePlayState}, {play.Match.mCurrentGameState}");
        Assert.Empty(complaints);

        // Nobody goes home.
        static Widget[] Pressables() => [.. Game.All<Canvas>().SelectMany(static canvas => canvas.GetAllBelow<Pressable>())
            .Where(static each => each is { IsActive: true, TakesInput: true, Name: not ("leave" or "YES") }), Game.First<Canvas>()!];
    }

    [Fact]
    public void Whoever_leaves_during_a_film_leaves_nothing_behind()
    {
        // Nine moments, from 0.05 to 3.65 seconds into the film. The seed stays the same, so the
        // moment is all that differs.
        for (var moment = 0.05; moment < 4; moment += 0.45)
        {
            using var game = HeadlessHost.Start(2);
            using var complaints = new Complaints();
            var play = PlayedMatch.Begin(2);
            Assert.True(game.AdvanceUntil(() => play.Match.mTimelineManager.IsPlaying, 200));
            game.Advance(moment);
            play.Object.Destroy();
            // Time enough for anything the film had still planned to show itself, as a complaint,
            // as a person left standing or as a changed speed of time.
            game.Advance(5);
            Assert.Empty(complaints);
            Assert.Empty(Game.All<Character>());
            Assert.Equal(1, Time.Scale);
        }
    }

    [Fact]
    public void The_opening_ends_once_whenever_it_is_skipped()
    {
        for (var moment = 0.4; moment < 10; moment += 0.7)
        {
            using var game = HeadlessHost.Start(3);
            BackendTables.Tell();
            DataContainer.Instance.toursData.currentTourIndex = PlayedMatch.UsualTour;
            var ends = 0;
            var look = StadiumIntroCutscene.Over(StadiumName.Outdoor_Mumbai).Get<StadiumIntroCutscene>()!;
            MatchOpening.Begin(look, StadiumName.Outdoor_Mumbai, PlayedMatch.Squad(0), PlayedMatch.Squad(1), isShared: false).Finished += () => ends++;
            game.Advance(moment);
            // The first press may already end the opening. The other two then meet one that is
            // over, and must not end it again.
            for (var press = 0; press < 3; press++)
            {
                game.Host.KeysPressed.Add(Key.Space);
                game.Advance(0.1);
            }
            // Long enough that a second end, coming by itself after the skip, would be counted
            // too.
            game.Advance(12);
            Assert.Equal(1, ends);
            Assert.Empty(Game.All<Character>());
        }
    }
}
