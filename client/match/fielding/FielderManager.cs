using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The fielding side: who stands where, who takes the ball, and how it comes back.</summary>
public class FielderManager : Component
{
    private static readonly Vector3[] Field =
        [new(22, 0, 14), new(-24, 0, 10), new(30, 0, -22), new(-28, 0, -24), new(6, 0, 46)];

    private Vector3 glovePoint;

    public PhysicsSceneManager mSceneManager { get; set; } = null!;
    public TeamDataHolder mTeamData { get; private set; } = new();
    public List<Fielder> mTotalFielders { get; } = [];
    public Bowler? mCurrentBowler { get; private set; }
    public int mCurrentBowlerIndex { get; private set; } = -1;
    public int mCurrentWKIndex { get; private set; } = -1;

    // What the last scan of the ball's path has decided. A record of the other device sets the same.
    public FieldingState mCurrentFieldingState { get; set; }
    public int fielderIndex { get; set; } = -1;
    public float fielderRunningTime { get; set; }
    public float fielderWaitTime { get; set; }
    public Vector3 fielderBallIntersectPoint { get; set; }
    public Vector3 fielderBallConnectPoint { get; set; }
    public int fielderBallConnectBallIndex { get; set; }
    public AnimIdForBowlerAndFielder mFieldingAnimType { get; set; } = AnimIdForBowlerAndFielder.BowlingEntryPoint;
    public bool mIsFieldMirror { get; set; }
    public Vector3 mRotationBeforeAnim { get; set; }
    public bool mIsCatchPossible { get; set; }
    public CatchResult mCurrentCatchResult { get; set; }
    public ThrowBallEnd mCurrentThrowBallEnd { get; set; }
    public bool mIsMissField { get; set; }
    public bool mIsDirectHit { get; set; }
    public int mWideThrowId { get; set; } = -1;
    public bool mIsTrajectoryForOverThrow { get; set; }

    public bool isBallAttachedWithWk { get; private set; }
    public bool isWkHitStump { get; private set; }
    public bool mIsReadyForStumping { get; set; }
    public bool canKeeperMove { get; set; } = true;
    public AnimIdForBowlerAndFielder wkAnimIdToCollectBall { get; private set; } = AnimIdForBowlerAndFielder.WkStandAndCollectBall;

    public Fielder GetCurrentWK => mTotalFielders[mCurrentWKIndex];
    public Fielder? GetActiveFielder => fielderIndex < 0 ? null : mTotalFielders[fielderIndex];

    public void InitFielderManager(TeamDataHolder aTeamData)
    {
        mTeamData = aTeamData;
        mTotalFielders.Clear();
        mCurrentWKIndex = -1;
        foreach (var player in aTeamData.characterSharedDataList)
        {
            var fielder = new SceneObject(player.mCharacterId.ToString(), Object).Add<Fielder>();
            fielder.myCharacter = mSceneManager.LoadCharacter(player.mCharacterId, fielder.Object);
            if (mCurrentWKIndex < 0 && fielder.myCharacter.Data.mCharacterType == CharacterType.eWicketKeeper) mCurrentWKIndex = mTotalFielders.Count;
            mTotalFielders.Add(fielder);
        }
        if (mCurrentWKIndex < 0) mCurrentWKIndex = 0;
        mCurrentBowler = new SceneObject("Bowler", Object).Add<Bowler>();
    }

    public void SetFielderAsBowler(CharacterId aCharId)
    {
        mCurrentBowlerIndex = mTotalFielders.FindIndex(fielder => fielder.myCharacter.GetMyCharacterId == aCharId);
        var fielder = mTotalFielders[mCurrentBowlerIndex];
        mCurrentBowler!.Object.SetParent(fielder.Object);
        mCurrentBowler.Object.LocalPosition = Vector3.Zero;
        mCurrentBowler.UpdateBowerData(fielder);
    }

    public void DeleteAllData()
    {
        foreach (var child in Object.Children.ToArray()) child.Destroy();
        mTotalFielders.Clear();
        mCurrentBowler = null;
        fielderIndex = mCurrentWKIndex = mCurrentBowlerIndex = -1;
    }

    public void SetFieldPreset(int selectedPreset)
    {
        var place = 0;
        for (var i = 0; i < mTotalFielders.Count; i++)
        {
            if (i == mCurrentBowlerIndex || i == mCurrentWKIndex) continue;
            mTotalFielders[i].Position = Field[Math.Min(place++, Field.Length - 1)];
            mTotalFielders[i].Object.LookAt(new Vector3(0, 0, -12));
        }
        ResetAfterThrow();
    }

    public void Reset()
    {
        foreach (var fielder in mTotalFielders) fielder.StopFielderRunning();
        SetFieldPreset(0);
        mIsReadyForStumping = mIsDirectHit = mIsMissField = isBallAttachedWithWk = isWkHitStump = mIsTrajectoryForOverThrow = false;
        mCurrentCatchResult = CatchResult.eNone;
    }

    public void ResetAfterThrow()
    {
        fielderRunningTime = fielderWaitTime = 0;
        fielderIndex = -1;
        mCurrentFieldingState = FieldingState.eNone;
        fielderBallIntersectPoint = Vector3.Zero;
    }

    // --- The keeper and the delivery

    public Vector3 GetWicketKeeperInitialPos() => new(mSceneManager.StrikerIsLefty ? -0.4f : 0.4f, 0, mCurrentBowler!.GetMyCharacter.GetMyBowllingClass switch
    {
        BowlingClass.eFastPacers or BowlingClass.eSwingSpecialists => -22,
        BowlingClass.eMysteryTurners or BowlingClass.eQuickSpinners => -14.8f,
        _ => -21,
    });

    /// <summary>The delivery's path is known: chooses how the keeper will take it.</summary>
    public void UpdateWkCollectBallAnimData(Vector3 endOfDelivery) => glovePoint = endOfDelivery;

    public void StartMoveWicketKeeper(float delay)
    {
        mSceneManager.UpdateWkCollectBallData(glovePoint, 0.2f);
        var keeper = GetCurrentWK;
        keeper.After(delay, () => keeper.Object.MoveTo(keeper.Position with { X = glovePoint.X }, 0.3f));
    }

    public void PlayWkBallCollectAnimation() => GetCurrentWK.myCharacter.PlayDirectAnimation(wkAnimIdToCollectBall, 0.7f, () =>
    {
        if (mIsReadyForStumping) PlayWkStumpingAnim();
    });

    public void OnWKAttachedBall()
    {
        mSceneManager.OnWKAttachBallOnHand();
        GetCurrentWK.myCharacter.AttachBallOnPrimaryHand(mSceneManager.actualBall);
    }

    public void DetachBallWithWk()
    {
        if (mCurrentWKIndex >= 0 && mTotalFielders.Count > 0) GetCurrentWK.myCharacter.DetachBallFromHand(mSceneManager.actualBall);
    }

    // --- Who takes the ball

    public void CheckForBallField(Vector3 aBallPos, Vector3 aBallPosPrev, float aBallReachTime, bool aIsBallGrounded, int aBallIndex)
    {
        if (aBallPos.Y > 2.4f) return;
        var (who, needs) = Nearest(aBallPos);
        if (needs + 0.2f + 0.3f > aBallReachTime) return;
        Decide(who, needs, aBallPos, aBallIndex, aBallReachTime - needs - 0.5f);
        mIsCatchPossible = !aIsBallGrounded;
        mCurrentCatchResult = aIsBallGrounded ? CatchResult.eFailBecauseOfBallGround : CatchResult.eSuccessDirectCatch;
    }

    public void CheckForBallFieldAtLastPoint(Vector3 aBallPos, Vector3 aBallPosPrev, float aBallReachTime, int aBallIndex)
    {
        var (who, needs) = Nearest(aBallPos);
        Decide(who, needs, aBallPos, aBallIndex, 0.2f);
    }

    public void StartFielding()
    {
        if (GetActiveFielder is not { } chaser) return;
        chaser.After(fielderWaitTime, () =>
        {
            chaser.Object.LookAt(fielderBallIntersectPoint);
            chaser.myCharacter.PlayDirectAnimation(AnimIdForBowlerAndFielder.FielderRunningInPlace);
            chaser.StartRunning(fielderRunningTime, fielderBallIntersectPoint, OnFielderReachedToBall);
        });
        if (fielderIndex != mCurrentWKIndex) GetCurrentWK.StartRunning(1, mSceneManager.GetWKNearToStumpPos(true), null);
        if (fielderIndex != mCurrentBowlerIndex) mCurrentBowler!.mMyFielder.StartRunning(0.8f, mSceneManager.GetWKNearToStumpPos(false), null);
    }

    // --- The throw

    public void UpdateDirectHitStatusBasedOnProbebility() { }
    public void UpdateWideThrowChanceBasedOnProbebility() { }
    public FieldingOverThrowData GetWideThrowData() => new();
    public float GetThrowTime(float distance) => Math.Clamp(distance / 28, 0.35f, 2.2f);
    public bool IsBallCollectInSecondAttempt() => false;

    public Vector3 GetThorwBallCollectPoint(bool aIsForKeeper) => new(0, 1, aIsForKeeper ? -13.2f : 13.2f);

    public void AlertWkToCollectBallAfterThrow(float throwTime)
    {
        var collector = mCurrentThrowBallEnd == ThrowBallEnd.eBowlerEnd ? mCurrentBowler!.mMyFielder : GetCurrentWK;
        collector.After(MathF.Max(throwTime - 0.24f, 0), () => collector.myCharacter.PlayDirectAnimationWithMultipleCallback(
            AnimIdForBowlerAndFielder.WkCollectAndHitStumps, false,
            (0.24f, () =>
            {
                if (mIsDirectHit) return;
                isBallAttachedWithWk = true;
                collector.myCharacter.AttachBallOnPrimaryHand(mSceneManager.actualBall);
            }),
            (0.32f, () => isWkHitStump = true)));
    }

    // --- Looks and moods

    public void PlayReactionAnim(FielderReactionCondition aCondition, float aWaitTime) { }
    public void StartFielderIdleVariations(bool aIsForceToIdleStand) { }
    public void FielderAssignAnimation(AnimIdForBowlerAndFielder id) { }
    public void UpdateFielderLookAt(GamePlayState state, Vector3 aTargetPos, bool update) { }
    public void OnPlayGiveUpAnimationAfterBoundary() { }

    /// <summary>Outdoors: the point lies farther out than the boundary plus a margin.</summary>
    public bool IsBallNearToBoundary(Vector3 aBallPos, float aBoundaryMarginValue) =>
        mSceneManager.mCurrentStadiumType == StadiumType.eOutdoor &&
        MathF.Sqrt(aBallPos.X * aBallPos.X + aBallPos.Z * aBallPos.Z) > mSceneManager.BoundaryRadius + aBoundaryMarginValue;

    private void PlayWkStumpingAnim()
    {
        mIsReadyForStumping = false;
        mSceneManager.OnWkTouchStump();
        GetCurrentWK.myCharacter.PlayDirectAnimation(AnimIdForBowlerAndFielder.WkStumping, 0.99f, mSceneManager.OnWKStumpingAnimFinish);
    }

    private (int Who, float Needs) Nearest(Vector3 point)
    {
        var best = (Who: -1, Needs: float.MaxValue);
        for (var i = 0; i < mTotalFielders.Count; i++)
        {
            var needs = mTotalFielders[i].GetTimeToReachPos(point);
            if (needs < best.Needs) best = (i, needs);
        }
        return best;
    }

    private void Decide(int who, float needs, Vector3 point, int ballIndex, float wait)
    {
        fielderIndex = who;
        (fielderRunningTime, fielderWaitTime) = (needs, MathF.Max(wait, 0));
        (fielderBallConnectPoint, fielderBallConnectBallIndex) = (point, ballIndex);
        fielderBallIntersectPoint = point with { Y = 0 };
        mFieldingAnimType = AnimIdForBowlerAndFielder.Fielding_Forward_Ground_Low_Attempt;
        mCurrentThrowBallEnd = point.Z > 0 ? ThrowBallEnd.eBowlerEnd : ThrowBallEnd.eWkEnd;
        mCurrentFieldingState = FieldingState.eFielderDecided;
    }

    private void OnFielderReachedToBall()
    {
        if (GetActiveFielder is not { } chaser || !mSceneManager.IsAllowToCollectBall()) return;
        mSceneManager.UpdateBallTrajectoryAfterAnimStart(fielderBallConnectBallIndex, 0.3f, fielderBallConnectPoint);
        chaser.myCharacter.PlayDirectAnimation(mFieldingAnimType, 0.4f, () =>
        {
            mSceneManager.OnFielderAttachBallOnHand();
            chaser.myCharacter.AttachBallOnPrimaryHand(mSceneManager.actualBall);
            chaser.myCharacter.PlayDirectAnimation(mFieldingAnimType + 3, 0.5f, OnReadyToThrow);
        });
        mSceneManager.OnFielderReachedToBall();
    }

    private void OnReadyToThrow()
    {
        if (mIsCatchPossible)
        {
            mSceneManager.OnFielderNotThrowBall();
            return;
        }
        GetActiveFielder?.myCharacter.DetachBallFromHand(mSceneManager.actualBall);
        mSceneManager.OnFielderThrowBall();
    }
}

/// <summary>One way in which a throw misses its end.</summary>
public sealed record FieldingOverThrowData(float mBehindRange = 8, float mSideRange = 3, float mHeightRange = 0.3f);
