using System.Numerics;

namespace Quorvale;

/// <summary>Judges whether a ball that the batter did not hit was a wide.</summary>
public class WideBallDetection
{
    private const float maxOffSideDistance = 1.6f;

    public void InitWideBallChecker(Character striker) { }

    /// <summary>Follows the delivery past the striker's body, frame by frame.</summary>
    public void UpdateWideBallRequiredData(Vector3 ballPos, bool wideBallCheckingDone, bool aIsBatsmanLefty) { }

    /// <param name="wideBallSide">1 past the side of positive x, 2 past the other.</param>
    public bool CheckWideV3(float strikerPosX, Vector3 ballPos, bool fromKeeper, bool aIsBatsmanLefty, out int wideBallSide)
    {
        var x = aIsBatsmanLefty ? -ballPos.X : ballPos.X;
        wideBallSide = ballPos.X > 0 ? 1 : 2;
        return (fromKeeper || ballPos.Z < -13.6f) && x > 1.25f && MathF.Abs(ballPos.X - strikerPosX) >= maxOffSideDistance;
    }

    public void Reset() { }
}
