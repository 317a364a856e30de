using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Whoever goes for the ball runs, and reaches for it; others back him up.</summary>
public sealed class Fetching(PhysicsSceneManager match) : FieldPart(match)
{
    private const float SecondsToTurnRound = 0.25f;

    /// <summary>The decision stands: the chaser runs, others back him up, and the stumps are manned.</summary>
    public void StartFielding()
    {
        if (Chase.mCurrentFieldingState != FieldingState.eFielderDecided || GetActiveFielder is not { } chaser) return;
        // A keeper who stood in the batter's way was not to be seen until now.
        if (Chase.fielderIndex == mCurrentWKIndex) GetCurrentWK.myCharacter.SetActiveCharGeo(true);
        Chase.Begin();
        foreach (var fielder in mTotalFielders)
        {
            // Whatever anybody had in mind for the last throw is over.
            fielder.CancelTweens();
            fielder.Post = null;
            fielder.myCharacter.SetLookatTarget(actualBall);
        }
        var (wait, run) = WithoutHurry(chaser);
        chaser.After(wait, () =>
        {
            if (Chase.IsSnatched)
            {
                SnatchBall(chaser);
                return;
            }
            chaser.StartRunning(run, Chase.fielderBallIntersectPoint, OnFielderReachedToBall);
            Chase.mFielderStartRunningAfterWaitTime = true;
            // Who is there in a moment turns while he reaches for the ball.
            if (run >= SecondsToTurnRound) chaser.After(run - SecondsToTurnRound, () =>
            {
                if (Chase.IsAllowToCollectBall() && !Chase.mGiveUpAnimPlayed && chaser.mIsFielderRunning)
                    chaser.TurnTo(Chase.mRotationBeforeAnim.Y, SecondsToTurnRound);
            });
            CheckAndStartRunOtherFielders();
        });
        if (Chase.fielderIndex != mCurrentWKIndex && !(Chase.mIsTrajectoryForOverThrow && Chase.fielderIndex == mCurrentBowlerIndex))
            AtStumps.WaitAndMoveKeeperNearToStumps(1, Chase.fielderIndex == mCurrentBowlerIndex ? 1 : 0.3f);
        if (Chase.fielderIndex != mCurrentBowlerIndex && !(Chase.mIsTrajectoryForOverThrow && Chase.fielderIndex == mCurrentWKIndex))
            AtStumps.WaitAndMoveBowlerNearToStumps(0.5f, 0.6f);
    }

    /// <summary>Who has time to spare sets off at once and jogs. He is there at the same moment as if he had waited and sprinted.</summary>
    private (float Wait, float Run) WithoutHurry(Fielder chaser)
    {
        const float slowest = 3.2f;
        var (all, way) = (Chase.fielderWaitTime + Chase.fielderRunningTime, Vector3.Distance(chaser.Position, Chase.fielderBallIntersectPoint));
        var run = Math.Clamp(all - MathF.Max(Fielder.GetReactionTime, Pursuit.FrozenFor(Chase.fielderIndex)), Chase.fielderRunningTime,
            MathF.Max(Chase.fielderRunningTime, way / slowest));
        return (all - run, run);
    }

    /// <summary>Those near by run along, in case he misses it.</summary>
    private void CheckAndStartRunOtherFielders()
    {
        // Whoever backs him up stays behind him, or both would stand over the same ball.
        const float apart = 5;
        var seconds = Chase.fielderRunningTime * 0.75f;
        if (Chase.mIsTrajectoryForOverThrow || seconds <= 0.2f) return;
        var isFirst = true;
        foreach (var fielder in Others)
        {
            var distance = Vector3.Distance(fielder.Position, Chase.fielderBallIntersectPoint);
            var needs = fielder.GetTimeToReachPos(Chase.fielderBallIntersectPoint);
            if (fielder == GetActiveFielder || needs <= Chase.fielderRunningTime || distance >= (IsOutdoor ? 40 : 26) || distance <= apart) continue;
            var to = Lanes.ClearOfStumps(fielder.Position,
                Vector3.Lerp(fielder.Position, Chase.fielderBallIntersectPoint, MathF.Min(seconds / needs, 1 - apart / distance)));
            fielder.StartRunning(seconds, to, isFirst ? GivingUp.GiveUpBackingUp : null);
            isFirst = false;
        }
    }

    /// <summary>He takes it from where he stands at this moment. Up at the stumps nobody would see it if it were not slower than everything else.</summary>
    private void SnatchBall(Fielder keeper)
    {
        const float longEnough = 0.6f, slowest = 0.35f;
        var seconds = Chase.SecondsUntilBallComes;
        keeper.ResetFielderAfterFinishAnimation();
        Chase.fielderBallIntersectPoint = keeper.Position;
        OnFielderReachedToBall();
        if (IsBatting) BattingController?.HideRunBtnPanel();
        uniCamGroundEvents.OnEdgeBehind();
        Match.UpdateGameTime(Math.Clamp(seconds / longEnough, slowest, 1));
    }

    private void OnFielderReachedToBall()
    {
        if (GetActiveFielder is not { } chaser || !Chase.IsAllowToCollectBall()) return;
        chaser.StopFielderRunning();
        chaser.Object.CancelTweens();
        var before = chaser.Object.Euler;
        chaser.Object.Euler = Chase.mRotationBeforeAnim;
        chaser.myCharacter.ResetCharData();
        var hand = chaser.Object.ToWorld(chaser.myCharacter.GetFieldPointPos(Chase.mFieldingAnimType, Chase.mIsFieldMirror));
        var contact = chaser.myCharacter.ContactOf(Chase.mFieldingAnimType);
        TurnWithoutSpin(chaser, before);
        var seconds = SecondsToReach(chaser, Chase.SecondsUntilBallComes);
        Chase.SecondsOfReaching = seconds;
        Chase.Path.UpdateBallTrajectoryAfterAnimStart(Chase.fielderBallConnectBallIndex, seconds, hand);
        chaser.myCharacter.PlayDirectAnimation(Chase.mFieldingAnimType, MathF.Min(contact, 0.99f), OnAttachAnimFinish, Chase.mIsFieldMirror);
        chaser.myCharacter.Hurry(chaser.SecondsToTake(Chase.mFieldingAnimType) / seconds);
        if (Chase.mFieldingAnimType.IsDivingCatch() || Chase.mFieldingAnimType.IsBoundarySave())
            PlayVfxFielderDiveGrass(chaser, chaser.SecondsToTake(Chase.mFieldingAnimType));
        Chase.OnFielderReachedToBall();
    }

    /// <summary>The ball neither hurries nor waits for him: his hands are there when it is. One that lies still he takes in his own time.</summary>
    /// <param name="left">Seconds until it is where he meets it, counted from when he is there.</param>
    public float SecondsToReach(Fielder chaser, float left)
    {
        const float slowest = 1.6f, quickest = 0.2f;
        var usual = chaser.SecondsToTake(Chase.mFieldingAnimType);
        return left <= 0 ? usual : Math.Clamp(left, usual * quickest, usual * slowest);
    }

    /// <summary>Who had no time to turn on his way does it while he reaches for the ball.</summary>
    private void TurnWithoutSpin(Fielder chaser, Vector3 before)
    {
        const float unseen = 12, degreesASecond = 600;
        var left = MathF.Abs(Angles.Between(before.Y, Chase.mRotationBeforeAnim.Y));
        if (left < unseen) return;
        chaser.Object.Euler = before;
        chaser.TurnTo(Chase.mRotationBeforeAnim.Y, MathF.Min(left / degreesASecond, chaser.SecondsToTake(Chase.mFieldingAnimType) * 0.8f));
    }

    /// <summary>He lands on the turf at full length.</summary>
    public void PlayVfxFielderDiveGrass(Fielder diver, float after)
    {
        if (IsOutdoor) Field.After(after, () => Particles.Burst("Grass", diver.myCharacter.RootPosition with { Y = 0.05f }));
    }

    private void OnAttachAnimFinish()
    {
        if (Chase.IsSnatched) Match.UpdateGameTime(1);
        Chase.OnFielderAttachBallOnHand();
        InHand.Take(GetActiveFielder!);
    }
}
