using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>A tie is no lottery: who would win it is told before it happens.</summary>
public sealed class TieTests
{
    /// <summary>
    /// However a match has gone: if its last ball makes it level, the judge decides as the player has read, and both players have read the same.
    /// </summary>
    [Fact]
    public void What_is_told_before_the_last_ball_is_what_then_decides()
    {
        var (chance, ties) = (new Random(5), new HashSet<WonBy>());
        string[] hits = ["0", "0", "1", "1", "2", "4", "6"];
        for (var match = 0; match < 4000; match++)
        {
            var books = new[] { Book(PlayerState.eBattingTeam), Book(PlayerState.eBowlingTeam) };
            var judge = books[0].Judge;
            for (var ball = 0; ball < 12; ball++) Count(chance.GetItems(hits, 1)[0]);
            foreach (var book in books) book.InnningsOver();
            for (var ball = 0; ball < 11 && !judge.IsInningsOver; ball++) Count(chance.GetItems(hits, 1)[0]);
            var missing = judge[BattingSide.First].mTotalScore - judge.Batting.mTotalScore;
            if (judge.Batting.Balls != 11 || missing is < 0 or 3 or 5 or > 6) continue;
            var told = books.Select(static book => TieAhead.Tell(book, (CharacterId)1)).ToArray();
            // Where a wicket would turn it round nobody promises anything.
            if (missing == 0 && told.All(static line => line == null)) continue;
            Count(missing.ToString());
            var ruling = judge.Ruling!.Value;
            ties.Add(ruling.By);
            foreach (var (book, line) in books.Zip(told))
            {
                Assert.Equal(ruling.Winner == book.Ours, line!.Value.IsOurs);
            }

            void Count(string ball)
            {
                foreach (var book in books) LateChase.Count(book.Judge, ball);
            }
        }
        Assert.Superset(new HashSet<WonBy> { WonBy.Boundaries, WonBy.Sixes, WonBy.DotBalls, WonBy.BestScore }, ties);

        static Scoreboard Book(PlayerState side)
        {
            var book = new Scoreboard();
            book.Init(PlayedMatch.Squad(0), PlayedMatch.Squad(1), side, 2);
            return book;
        }
    }

    [Theory]
    [InlineData("4 4 1 w w w", "4 0 0 0 0 0", "A TIE GOES TO THEM: MORE BIG HITS")]
    [InlineData("6 1 w w w", "4 2 1", "A TIE GOES TO YOU: MORE SIXES")]
    [InlineData("6 6 6 6 6 6 6 6 6 6 6 6", "1 1 1 1 1 1", null)]
    [InlineData("6 6 6 w w w", "1 1 1", null)]
    public void Whoever_plays_the_chase_reads_it_until_the_ball_is_bowled(string first, string second, string? line)
    {
        using var game = HeadlessHost.Start(4);
        var play = PlayedMatch.Begin(line?.Contains("TO YOU") == true ? 4 : 5);
        // One ball is bowled in the innings that the book already calls over: nobody must get out in it.
        play.Object.Get<ScriptedPlayer>()!.Skill = Skill.Of("good") with { Loft = 0 };
        var match = play.Match;
        LateChase.Begin(match, first, second);
        Assert.True(game.AdvanceUntil(() => match.Innings.HasTarget && match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 200));
        Assert.Equal(line ?? "", Game.All<ScoreBoard>().Single().FindBelow("tie") is Widget { IsActive: true } told ? told.Caption : "");
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall, 60));
        Assert.False(game.Sees("A TIE GOES"));
    }
}
