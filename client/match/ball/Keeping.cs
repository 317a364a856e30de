using System.Numerics;
using static Quorvale.AnimIdForBowlerAndFielder;

namespace Quorvale;

/// <summary>How the keeper takes the delivery, if nobody hits it.</summary>
public sealed class Keeping(Ball ball) : BallPart(ball)
{
    private static readonly AnimIdForBowlerAndFielder[] Takes =
        [WkMoveAndCollectBall, WkStandAndCollectBall, WkRightSideDive, WkSolderHieghtCollectBall, WkHeadHieghtCollectBall, WkHighJumpCollectBall];

    public AnimIdForBowlerAndFielder wkAnimIdToCollectBall { get; private set; } = WkStandAndCollectBall;
    public bool isWkAnimMirror { get; private set; }

    /// <summary>Where he has to stand for it, and where his gloves are then.</summary>
    public Vector3 mKeeperEndPos { get; private set; }

    public Vector3 ballPosAfterWkAnim { get; private set; }

    /// <summary>How fast he goes on once he has it.</summary>
    public float PaceOfGathering { get; set; } = 1;

    /// <summary>The same when he goes for the stumps with it.</summary>
    public float PaceToStumps { get; set; } = 1;

    /// <summary>The striker has left his crease: once the keeper has the ball, he breaks the stumps.</summary>
    public bool mIsReadyForStumping { get; set; }

    /// <summary>The delivery's path is known: whatever brings his gloves nearest to its end will do.</summary>
    public void UpdateWkCollectBallAnimData(Vector3 endOfDelivery)
    {
        var keeper = mFielderManager.GetCurrentWK;
        isWkAnimMirror = endOfDelivery.X < keeper.Position.X;
        var nearest = float.MaxValue;
        foreach (var take in Takes)
        {
            var gloves = keeper.Position + keeper.myCharacter.GetFieldPointPos(take, isWkAnimMirror);
            var miss = new Vector2(gloves.X - endOfDelivery.X, gloves.Y - endOfDelivery.Y).Length();
            if (miss >= nearest) continue;
            (nearest, wkAnimIdToCollectBall) = (miss, take);
            mKeeperEndPos = keeper.Position with { X = endOfDelivery.X - (gloves.X - keeper.Position.X) };
            ballPosAfterWkAnim = gloves with { X = endOfDelivery.X };
        }
    }
}
