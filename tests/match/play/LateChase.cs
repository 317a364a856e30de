namespace Quorvale.Tests;

/// <summary>Balls that are only counted: a match comes to its last ones at once.</summary>
public static class LateChase
{
    /// <param name="first">All that the side makes that bats first.</param>
    /// <param name="second">What the other one has made when the player gets to see it.</param>
    public static void Begin(PhysicsSceneManager match, string first, string second) => match.GameStateChanged += (_, page) =>
    {
        var judge = match.scoreboard.Judge;
        if (page == GameState.eGamePlayRunning && judge.Batting.Balls == 0) Count(judge, judge.Side == BattingSide.First ? first : second);
    };

    /// <param name="balls">What the batters hit, ball by ball; w is out, x a wide, n a no-ball, r run out off a no-ball, s stumped off one.</param>
    public static void Count(Judge judge, string balls)
    {
        foreach (var ball in balls.Split(' '))
            judge.Count(ball switch
            {
                "w" => new JudgedBall(BallResult.eBoldOut, 0, 1),
                "x" => new JudgedBall(BallResult.eWideBall, 1, 1),
                "n" => new JudgedBall(BallResult.eNoBall, 1, 1),
                "r" => new JudgedBall(BallResult.eRunOut, 1, 1, IsOffNoBall: true),
                "s" => new JudgedBall(BallResult.eStumpedOut, 0, 1, IsOffNoBall: true),
                "4" => new JudgedBall(BallResult.eFour, 4, 1),
                "6" => new JudgedBall(BallResult.eSix, 6, 1),
                _ => new JudgedBall(BallResult.eNone, int.Parse(ball), 1),
            });
    }
}
