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
        List<string> complaints = [];
        Log.Listener = (level, text) =>
        {
            if (level != LogLevel.Info) complaints.Add(text);
        };
        try
        {
            var (host, chance, isOver) = ((HeadlessHost)game.Host, new Chance(seed), false);
            var play = PlayedMatch.Begin(seed);
            play.Finished += _ => play.ShowWinners(() => isOver = true);
            var isAsleep = false;
            while (!isOver && Time.Now < 1500)
            {
                if (isAsleep || play.Match.mTimelineManager.IsPlaying)
                {
                    if (chance.Int(30) == 0) host.KeysPressed.Add(Key.Space);
                    if (chance.Int(60) == 0) host.Resize(640 + chance.Int(1600), 480 + chance.Int(900));
                    if (chance.Int(90) == 0) game.Pause(isAsleep = !isAsleep);
                }
                game.Advance();
            }
            Assert.True(isOver, $"{play.Match.mCurrentGamePlayState}, {play.Match.mCurrentGameState}");
            Assert.Empty(complaints);
        }
        finally
        {
            Log.Listener = null;
        }
    }

    [Fact]
    public void Whoever_leaves_during_a_film_leaves_nothing_behind()
    {
        for (var moment = 0.05; moment < 4; moment += 0.45)
        {
            using var game = HeadlessHost.Start(2);
            List<string> complaints = [];
            Log.Listener = (level, text) =>
            {
                if (level != LogLevel.Info) complaints.Add(text);
            };
            try
            {
                var play = PlayedMatch.Begin(2);
                Assert.True(game.AdvanceUntil(() => play.Match.mTimelineManager.IsPlaying, 200));
                game.Advance(moment);
                play.Object.Destroy();
                game.Advance(5);
                Assert.Empty(complaints);
                Assert.Empty(Game.All<Character>());
                Assert.Equal(1, Time.Scale);
            }
            finally
            {
                Log.Listener = null;
            }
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
            var look = GroundLook.Over(StadiumName.Outdoor_Mumbai).Get<GroundLook>()!;
            MatchOpening.Begin(look, StadiumName.Outdoor_Mumbai, PlayedMatch.Squad(0), PlayedMatch.Squad(1), mayBeSkipped: true).Finished += () => ends++;
            game.Advance(moment);
            for (var press = 0; press < 3; press++)
            {
                game.Host.KeysPressed.Add(Key.Space);
                game.Advance(0.1);
            }
            game.Advance(12);
            Assert.Equal(1, ends);
            Assert.Empty(Game.All<Character>());
        }
    }
}
