using Quorvale.Engine;

namespace Quorvale;

/// <summary>The computer as a bowler.</summary>
public class BowlingBotSystem : Component
{
    public PhysicsSceneManager mSceneManager { get; set; } = null!;

    /// <summary>The next delivery.</summary>
    public MyBowlingData GetBowlingDataForBot()
    {
        var delivery = mSceneManager.GenerateBowlingDataRandom2();
        delivery.isNoBall = false;
        return delivery;
    }

    /// <summary>Learns from a ball that was just scored.</summary>
    public void UpdateWeightage(BallResult aBallResult, int aDeclearRun, int aRunningBwWickets, int aBonusRun) { }

    public void ResetBowlingBotData() { }

    /// <summary>Whether the bot sets another field before the next ball.</summary>
    public bool ShouldChangeFieldPreset() => false;
}
