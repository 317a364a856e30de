using Quorvale.Engine;

namespace Quorvale;

public enum AIBattingOutComes { eZero, eSingle, eDouble, eFour, eSix, eOut }

/// <summary>The computer as a batter: what it wants from a ball, and where it hits it for that.</summary>
public class BattingAIController : Component
{
    public PhysicsSceneManager mSceneManager { get; set; } = null!;
    public AIBattingOutComes mAIBallResult { get; set; }
    public bool LoftedShot { get; protected set; }

    /// <summary>Degrees, clockwise from straight down the pitch as the bowler's screen shows it.</summary>
    public float mFinalAngleForAIBatsman { get; protected set; }

    public float GetFinalForcePercentageForAIBatsman { get; protected set; } = 80;
    public float GetFinalLoftValueForAIBatsman => LoftedShot ? 1 : 0;

    public void InitBattingAIController(PhysicsSceneManager manager) => mSceneManager = manager;
    public void SetTargetRunForAI(int aTargetRun) { }

    /// <summary>Decides what the coming ball is to bring.</summary>
    public void UpdateAIBallResult(int aTotalValidDeliverdBall, int aCurrentScore, int aBotDifficultyLevel) =>
        mAIBallResult = (AIBattingOutComes)mSceneManager.Chance.Int(0, 6);

    /// <summary>Chooses angle, force and loft for the delivery.</summary>
    public void UpdateDataForAIBatsman(MyBowlingData myBowlingData, out bool missTheBall)
    {
        missTheBall = mAIBallResult == AIBattingOutComes.eOut;
        LoftedShot = mAIBallResult == AIBattingOutComes.eSix;
        mFinalAngleForAIBatsman = mSceneManager.Chance.Float(0, 359);
        GetFinalForcePercentageForAIBatsman = mAIBallResult >= AIBattingOutComes.eFour ? 100 : 60;
    }

    /// <summary>Percent for an average and for a good window; the rest is perfect.</summary>
    public (float Average, float Good) GetShotTimingChance(int level) => (20, 50);

    public bool ShouldChangePower() => true;
    public System.Numerics.Vector3 GetOverrideVelocityForIndoor() => default;

    /// <summary>After the shot and after every completed run: does the computer run (again)?</summary>
    public void CheckForAIToTakeRun(int aRunningBwWicketCount)
    {
        if (aRunningBwWicketCount == 0 && mAIBallResult is AIBattingOutComes.eSingle or AIBattingOutComes.eDouble) mSceneManager.OnClickRunBnt();
    }
}
