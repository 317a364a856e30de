using Quorvale.Engine;

namespace Quorvale.Scenes;

/// <summary>
/// One over of a certain match, written down to the last bit: PICTURES=30 ./play --scene SameOver. However many pictures a second are drawn,
/// the lines must be the same.
/// </summary>
public sealed class SameOver : ShortMatchScene
{
    public override void Build()
    {
        base.Build();
        if (int.TryParse(Environment.GetEnvironmentVariable("PICTURES"), out var pictures)) Game.Current.Host.TargetFrameRate = pictures;
        var (match, place) = (PhysicsSceneManager.Instance!, 0);
        // What is drawn may look at everything, but change nothing.
        match.BallScored += () =>
        {
            var ball = match.BallPosition;
            Console.WriteLine($"ball {++place}: {match.mScoreManager.currentBallResult} {match.mScoreManager.totalScore}/{match.mScoreManager.totalWickets} "
                + $"{BitConverter.SingleToInt32Bits(ball.X):x8} {BitConverter.SingleToInt32Bits(ball.Y):x8} {BitConverter.SingleToInt32Bits(ball.Z):x8} at {Time.Now:0.0000}");
            if (place == 6) Game.Current.Host.QuitRequested = true;
        };
    }
}
