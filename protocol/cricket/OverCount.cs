namespace Quorvale;

/// <summary>Balls as one reads them in overs: thirteen are 2.1.</summary>
public static class OverCount
{
    public static string Text(int balls) => $"{balls / Judge.BallsOfOver}.{balls % Judge.BallsOfOver}";

    /// <summary>Whole overs stand without a point.</summary>
    public static string Short(int balls) => balls % Judge.BallsOfOver == 0 ? $"{balls / Judge.BallsOfOver}" : Text(balls);

    public static float Number(int balls) => balls / Judge.BallsOfOver + balls % Judge.BallsOfOver / 10f;
}
