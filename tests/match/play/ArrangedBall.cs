namespace Quorvale.Tests;

/// <summary>A ball that hardly ever comes by itself: bowler and batter are told what to do.</summary>
public static class ArrangedBall
{
    public static readonly string[] Kinds = ["stumped", "wide"];

    /// <summary>Behind these the keeper waits at the stumps.</summary>
    public static readonly CharacterId[] Bowlers =
        [CharacterId.Frio, CharacterId.Bolt, CharacterId.Hercules, CharacterId.Gunner, CharacterId.Mysterio, CharacterId.Whirligig, CharacterId.Barricade];

    public static void Arrange(string kind, PhysicsSceneManager match, ScriptedPlayer player)
    {
        const float outOfReach = 1.45f, atHisFeet = -11.4f;
        player.IsLured = kind == "stumped";
        if (kind != "wide") return;
        player.Planned = () => (Across(), atHisFeet, 80, 0);
        match.GamePlayStateChanged += (_, state) =>
        {
            if (state != GamePlayState.eBowlerRunnerUp || match.IsBowling) return;
            var ball = match.Delivery.myBowlingData;
            (ball.pitchPointerPosx, ball.finalSwingValue, ball.finalSpinValue) = (Across(), 0, 0);
            match.Trajectory.ShowBowlingTrejectory(false);
        };

        float Across() => match.StrikerIsLefty ? outOfReach : -outOfReach;
    }
}
