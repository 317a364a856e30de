using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class AnnouncedScoreTests
{
    /// <summary>A decision has its film: the score on the screen doesn't wait for the end of it.</summary>
    [Fact]
    public void The_score_changes_with_the_announcement_and_the_book_agrees()
    {
        using var game = HeadlessHost.Start(4);
        var match = PlayedMatch.Begin(4).Match;
        var read = "";
        List<(string Book, string Read)> decisions = [];
        match.GamePlayStateChanged += (_, entered) =>
        {
            if (entered == GamePlayState.eDroneUmpireState) read = Game.All<ScoreBoard>().Single().Score.Score;
        };
        match.BallScored += () =>
        {
            if (read.Length == 0) return;
            decisions.Add(($"{match.mScoreManager.totalScore}/{match.mScoreManager.totalWickets}", read));
            read = "";
        };
        Assert.True(game.AdvanceUntil(() => decisions.Count == 4, 400), $"{decisions.Count} decisions");
        Assert.All(decisions, static each => Assert.Equal(each.Book, each.Read));
    }
}
