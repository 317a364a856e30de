using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// Who can meet the ball where, and the way there.
public sealed partial class FielderManager
{
    private const float SecondsToTurnRound = 0.25f;

    private readonly List<Candidate> possible = [], feasible = [];

    private readonly record struct Candidate(int Who, AnimIdForBowlerAndFielder Attempt, bool Mirror, BallForwardDir From, Vector3 Start, float Yaw,
        float Running, float Total);

    /// <summary>The ball will be at a point after some time: whoever can be there first, with time to take it, goes.</summary>
    public void CheckForBallField(Vector3 aBallPos, Vector3 aBallPosPrev, float aBallReachTime, bool aIsBallGrounded, int aBallIndex)
    {
        if (Chase.mFirstBallGroundIndex < 0 && aIsBallGrounded) Chase.mFirstBallGroundIndex = aBallIndex;
        Chase.mIsCatchPossible = false;
        Chase.fielderIndex = -1;
        if (TakeEdge(aBallPos, aBallPosPrev, aBallReachTime, aIsBallGrounded, aBallIndex)) return;
        Candidate? best = null;
        for (var i = 0; i < mTotalFielders.Count; i++)
        {
            if (Chase.mIsTrajectoryForOverThrow && !BacksUp(i, aBallPos, aIsBallGrounded)) continue;
            if (aBallReachTime < FrozenFor(i) || aBallPos.Y > mTotalFielders[i].myCharacter.GetMaxHeightValue + 0.5f) continue;
            feasible.Clear();
            foreach (var candidate in Candidates(i, aBallPos, aBallPosPrev, aIsBallGrounded))
                if (candidate.Total <= aBallReachTime && (aIsBallGrounded || !ComesTooLate(aBallReachTime - candidate.Total))
                    && CheckAndAllowForLowerHeightPickupIssue(candidate.Attempt, aBallPos, aIsBallGrounded, aBallIndex))
                    feasible.Add(candidate);
            if (feasible.Count == 0) continue;
            var chosen = feasible[Luck(feasible.Count, Lot.Attempt, i)];
            if (best is { } known && chosen.Total >= known.Total) continue;
            best = chosen;
            UpdateMissFieldStatusBasedOnProbebility(mTotalFielders[i], chosen.Attempt, !aIsBallGrounded && chosen.Attempt.IsCatch());
            Chase.mIsCatchPossible = CheckForCatchPosibility(mTotalFielders[i], chosen.Attempt, aIsBallGrounded);
        }
        if (best is not { } taken) return;
        var slack = aBallReachTime - taken.Total;
        // The time in which he reacts passes before he sets off: whoever forgot it would be there too soon, with the ball still on its way.
        if (slack >= FrozenFor(taken.Who)) Decide(taken, aBallPos, aBallIndex, MathF.Max(slack, 0) + Fielder.GetReactionTime);
        else (Chase.fielderIndex, Chase.mIsCatchPossible) = (-1, false);
    }

    /// <summary>A throw has gone astray: whoever has thrown it watches, the others wait until it comes to them.</summary>
    private bool BacksUp(int who, Vector3 ball, bool isGrounded)
    {
        var astray = GetWideThrowData(Chase.IdOfStrayThrow);
        return mTotalFielders[who] != Chase.Thrower && (isGrounded || !astray.AfterGrounded) && mTotalFielders[who].Sees(ball).Z <= astray.Reach;
    }

    /// <summary>The ball lies still or leaves the field: the nearest goes after it.</summary>
    public void CheckForBallFieldAtLastPoint(Vector3 aBallPos, Vector3 aBallPosPrev, float aBallReachTime, int aBallIndex)
    {
        Chase.mIsCatchPossible = false;
        Candidate? best = null;
        for (var i = 0; i < mTotalFielders.Count; i++)
        {
            var first = Candidates(i, aBallPos, aBallPosPrev, isGrounded: true)[0];
            if (mSceneManager.Foresight.mIsHitBoundary)
                first = first with { Start = BeforeWall(aBallPos), Total = mTotalFielders[i].GetTimeToReachPos(aBallPos) };
            if (best is not { } known || first.Total < known.Total) best = first;
        }
        if (best is not { } taken) return;
        // Nobody's luck decides here, least of all that of somebody who was thought of before him; but whoever dives to save a boundary
        // stops the ball first, and picks it up after.
        Chase.mIsMissField = taken.Attempt.IsSecondAttempt();
        Decide(taken, aBallPos, aBallIndex, MathF.Max(Fielder.GetReactionTime, FrozenFor(taken.Who)));
    }

    /// <summary>Nobody runs into the wall of a hall.</summary>
    private Vector3 BeforeWall(Vector3 place)
    {
        const float room = 1.3f;
        if (mSceneManager.IsOutdoor) return place with { Y = 0 };
        var hall = Tables.Get<ArenaTable>("arena");
        return Vector3.Clamp(place, new(room - hall.HalfWidth, 0, hall.Back + room), new(hall.HalfWidth - room, 0, hall.Front - room));
    }

    /// <summary>How much room a head with its cap, a hand and a foot need before a wall, in metres.</summary>
    private static readonly (string Bone, float Room)[] Body = [("Head", 0.55f), ("Hold.L", 0.3f), ("Hold.R", 0.3f), ("Foot.L", 0.3f), ("Foot.R", 0.3f)];

    /// <summary>Whoever bends or throws himself down before the wall of a hall would have his head in it: he is pushed back as far as he must.</summary>
    protected override void OnLateUpdate()
    {
        const float farthest = 2.5f;
        if (mSceneManager.IsOutdoor || GetActiveFielder is not { myCharacter: var man }) return;
        var hall = Tables.Get<ArenaTable>("arena");
        if (Push(man.RootPosition, farthest) == Vector3.Zero) return;
        var (least, most) = (Vector3.Zero, Vector3.Zero);
        foreach (var (bone, room) in Body)
        {
            var push = Push(man.PlaceOf(bone), room);
            (least, most) = (Vector3.Min(least, push), Vector3.Max(most, push));
        }
        man.Object.Position += least + most;

        Vector3 Push(Vector3 at, float room) =>
            Vector3.Clamp(at, new(room - hall.HalfWidth, at.Y, hall.Back + room), new(hall.HalfWidth - room, at.Y, hall.Front - room)) - at;
    }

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
            fielder.myCharacter.SetLookatTarget(mSceneManager.actualBall);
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
            WaitAndMoveKeeperNearToStumps(1, Chase.fielderIndex == mCurrentBowlerIndex ? 1 : 0.3f);
        if (Chase.fielderIndex != mCurrentBowlerIndex && !(Chase.mIsTrajectoryForOverThrow && Chase.fielderIndex == mCurrentWKIndex))
            WaitAndMoveBowlerNearToStumps(0.5f, 0.6f);
    }

    /// <summary>Who has time to spare sets off at once and jogs. He is there at the same moment as if he had waited and sprinted.</summary>
    private (float Wait, float Run) WithoutHurry(Fielder chaser)
    {
        const float slowest = 3.2f;
        var (all, way) = (Chase.fielderWaitTime + Chase.fielderRunningTime, Vector3.Distance(chaser.Position, Chase.fielderBallIntersectPoint));
        var run = Math.Clamp(all - MathF.Max(Fielder.GetReactionTime, FrozenFor(Chase.fielderIndex)), Chase.fielderRunningTime,
            MathF.Max(Chase.fielderRunningTime, way / slowest));
        return (all - run, run);
    }

    /// <summary>Everything that one fielder could do about a ball there.</summary>
    /// <returns>The one list that all of these share: it is asked for in every step of a shot.</returns>
    private List<Candidate> Candidates(int who, Vector3 ball, Vector3 before, bool isGrounded)
    {
        possible.Clear();
        var fielder = mTotalFielders[who];
        var (from, side) = UpdateBallDirFromFielder(fielder, ball, before);
        var mirror = side == BallSidedDir.eLeft;
        foreach (var attempt in UpdateSuitableFieldingAnimation(fielder, from, ball, isGrounded))
        {
            var yaw = fielder.Object.Euler.Y + attempt.TurnBefore(from, mirror);
            var hand = Vector3.Transform(fielder.myCharacter.GetFieldPointPos(attempt, mirror), Angles.FromEuler(new Vector3(0, yaw, 0)));
            var start = (ball - hand) with { Y = 0 };
            var running = fielder.GetTimeToReachPos(start);
            possible.Add(new Candidate(who, attempt, mirror, from, start, yaw, running,
                running + Fielder.GetReactionTime + GetBallAttachActualTime(fielder, attempt)));
        }
        return possible;
    }

    /// <summary>Seconds from the start of an attempt until the ball is in the hand.</summary>
    private static float GetBallAttachActualTime(Fielder fielder, AnimIdForBowlerAndFielder attempt) =>
        fielder.myCharacter.LengthOf(attempt) * fielder.myCharacter.ContactOf(attempt);

    /// <summary>Where the ball is, seen from a fielder who looks to the middle.</summary>
    private (BallForwardDir From, BallSidedDir Side) UpdateBallDirFromFielder(Fielder fielder, Vector3 ball, Vector3 before)
    {
        var at = fielder.Sees(ball);
        var (aside, ahead) = (MathF.Abs(at.X), at.Z >= 0);
        var bySide = at.X < 0 ? BallSidedDir.eLeft : BallSidedDir.eRight;
        var mirrored = at.X < 0 ? BallSidedDir.eRight : BallSidedDir.eLeft;
        var comesCloser = MathF.Abs(fielder.Sees(before).Z) >= MathF.Abs(at.Z);
        var passesBeside = aside > 10 && MathF.Abs(at.Z) < 1;
        if (mSceneManager.IsOutdoor || (ahead && comesCloser))
        {
            if (ahead) return (aside <= 10 ? BallForwardDir.eForward : BallForwardDir.eSide, bySide);
            if (mSceneManager.Foresight.mIsHitBoundary) return aside < 3 ? (BallForwardDir.eChasing, mirrored) : (BallForwardDir.eSide, bySide);
            return passesBeside ? (BallForwardDir.eSide, bySide) : (BallForwardDir.eChasing, mirrored);
        }
        if (ahead) return (passesBeside ? BallForwardDir.eReboundSide : BallForwardDir.eReboundChasing, bySide);
        if (comesCloser) return (aside <= 10 ? BallForwardDir.eReboundForward : BallForwardDir.eReboundSide, mirrored);
        return passesBeside ? (BallForwardDir.eSide, bySide) : (BallForwardDir.eChasing, mirrored);
    }

    private static readonly AnimIdForBowlerAndFielder[] HighAttempt = [AnimIdForBowlerAndFielder.Fielding_Forward_Catch_High_Attempt];

    private AnimIdForBowlerAndFielder[] UpdateSuitableFieldingAnimation(Fielder fielder, BallForwardDir from, Vector3 ball, bool isGrounded)
    {
        var (kind, height) = (isGrounded ? BallKind.Ground : BallKind.Air, fielder.myCharacter.GetHeightBasedOnChar(ball.Y));
        // A spirited side can do everything.
        foreach (var attempt in fielder.Strength.KnowsAll ? table.Attempts : learntAttempts)
            if (attempt.Fits(from, kind, height) && (attempt.Near == 0 || IsNearEdge(ball, attempt.Near))) return attempt.Play;
        return HighAttempt;
    }

    private bool IsNearEdge(Vector3 ball, float metres) => mSceneManager.IsOutdoor
        ? IsBallNearToBoundary(ball, -metres)
        : MathF.Abs(ball.X) >= 21.9f - metres || ball.Z <= metres - 26 || ball.Z >= 45 - metres;

    /// <summary>Nobody bends for a lofted ball while it still jumps up before him.</summary>
    private bool CheckAndAllowForLowerHeightPickupIssue(AnimIdForBowlerAndFielder attempt, Vector3 ball, bool isGrounded, int index) =>
        !mSceneManager.ShotForce.IsloftedShot || !attempt.IsLowPickUp()
        || (isGrounded && index - Chase.mFirstBallGroundIndex >= (IsBallNearToBoundary(ball, -10) ? 1 : 3));

    private void Decide(Candidate taken, Vector3 point, int ballIndex, float wait)
    {
        Chase.fielderIndex = taken.Who;
        (Chase.fielderRunningTime, Chase.fielderWaitTime) = (taken.Running, wait);
        (Chase.mFieldingAnimType, Chase.mIsFieldMirror, Chase.CurrentmBallForwardDir) = (taken.Attempt, taken.Mirror, taken.From);
        (Chase.fielderBallConnectPoint, Chase.fielderBallConnectBallIndex) = (point, ballIndex);
        (Chase.fielderBallIntersectPoint, Chase.mRotationBeforeAnim) = (taken.Start, new Vector3(0, taken.Yaw, 0));
        Chase.mCurrentFieldingState = FieldingState.eFielderDecided;
        UpdateThrowBallEndBasedOnDistance(point);
    }

    /// <summary>Those near by run along, in case he misses it.</summary>
    private void CheckAndStartRunOtherFielders()
    {
        var seconds = Chase.fielderRunningTime * 0.75f;
        if (Chase.mIsTrajectoryForOverThrow || seconds <= 0.2f) return;
        var isFirst = true;
        foreach (var fielder in Others)
        {
            var distance = Vector3.Distance(fielder.Position, Chase.fielderBallIntersectPoint);
            var needs = fielder.GetTimeToReachPos(Chase.fielderBallIntersectPoint);
            if (fielder == GetActiveFielder || needs <= Chase.fielderRunningTime || distance >= (mSceneManager.IsOutdoor ? 40 : 26)) continue;
            var to = ClearOfStumps(fielder.Position, Vector3.Lerp(fielder.Position, Chase.fielderBallIntersectPoint, seconds / needs));
            fielder.StartRunning(seconds, to, isFirst ? GiveUpBackingUp : null);
            isFirst = false;
        }
    }

    /// <summary>Where keeper and bowler wait for the throw nobody else stands in their way.</summary>
    private Vector3 ClearOfStumps(Vector3 start, Vector3 end)
    {
        const float room = 1.6f;
        foreach (var atStriker in (ReadOnlySpan<bool>)[true, false])
        {
            var place = Throw.GetWKNearToStumpPos(atStriker) with { Y = end.Y };
            if (Vector3.Distance(end, place) < room && Vector3.Distance(start, place) > room)
                end = place + Vector3.Normalize((start - place) with { Y = 0 }) * room;
        }
        return end;
    }

    /// <summary>
    /// Nobody runs through the stumps, or through a batter who stands there: he makes a bow around them, and is back on his way when he arrives. Batters
    /// who run make way themselves.
    /// </summary>
    private void MakeWay(Fielder runner)
    {
        const float besideBatter = 1.1f, besideStumps = 0.65f, sight = 3, metresASecond = 4;
        var (lane, way) = (runner.Position, (runner.Destination - runner.Position) with { Y = 0 });
        var left = way.Length();
        if (!runner.mIsFielderRunning || !runner.MovesHisLegs || left < 0.01f) return;
        var (ahead, beside, body, bow) = (way / left, new Vector3(way.Z, 0, -way.X) / left, runner.myCharacter.Object, 0f);
        var now = Vector3.Dot(body.Position - lane, beside);
        foreach (var batter in (ReadOnlySpan<Batsman?>)[mSceneManager.mBatsmanManager.mStrikerBatsman, mSceneManager.mBatsmanManager.mNonStrikerBatsman])
            if (batter is { IsRunning: false }) Pass(batter.myCharacter.RootPosition, besideBatter);
        Pass(Chase.GetTargetPos(FollowTarget.eTargetStrikerStump), besideStumps);
        Pass(Chase.GetTargetPos(FollowTarget.eTargetNonStrikerStump), besideStumps);
        var step = metresASecond * Time.Delta;
        body.Position = lane + beside * Math.Clamp(now + Math.Clamp(bow - now, -step, step), -left, left);

        void Pass(Vector3 place, float room)
        {
            var (before, aside) = (Vector3.Dot(place - lane, ahead), Vector3.Dot(place - lane, beside));
            if (before < -room || before > MathF.Min(sight, left) || MathF.Abs(aside) >= room) return;
            // He stays on the side on which he has begun to pass.
            var around = aside + MathF.CopySign(room, now - aside);
            if (MathF.Abs(around) > MathF.Abs(bow)) bow = around;
        }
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
        Chase.UpdateBallTrajectoryAfterAnimStart(Chase.fielderBallConnectBallIndex, seconds, hand);
        chaser.myCharacter.PlayDirectAnimation(Chase.mFieldingAnimType, MathF.Min(contact, 0.99f), OnAttachAnimFinish, Chase.mIsFieldMirror);
        chaser.myCharacter.Hurry(GetBallAttachActualTime(chaser, Chase.mFieldingAnimType) / seconds);
        if (Chase.mFieldingAnimType.IsDivingCatch() || Chase.mFieldingAnimType.IsBoundarySave())
            PlayVfxFielderDiveGrass(chaser, GetBallAttachActualTime(chaser, Chase.mFieldingAnimType));
        Chase.OnFielderReachedToBall();
    }

    /// <summary>The ball neither hurries nor waits for him: his hands are there when it is. One that lies still he takes in his own time.</summary>
    /// <param name="left">Seconds until it is where he meets it, counted from when he is there.</param>
    private float SecondsToReach(Fielder chaser, float left)
    {
        const float slowest = 1.6f, quickest = 0.2f;
        var usual = GetBallAttachActualTime(chaser, Chase.mFieldingAnimType);
        return left <= 0 ? usual : Math.Clamp(left, usual * quickest, usual * slowest);
    }

    /// <summary>Who had no time to turn on his way does it while he reaches for the ball.</summary>
    private void TurnWithoutSpin(Fielder chaser, Vector3 before)
    {
        const float unseen = 12, degreesASecond = 600;
        var left = MathF.Abs(Angles.Between(before.Y, Chase.mRotationBeforeAnim.Y));
        if (left < unseen) return;
        chaser.Object.Euler = before;
        chaser.TurnTo(Chase.mRotationBeforeAnim.Y, MathF.Min(left / degreesASecond, GetBallAttachActualTime(chaser, Chase.mFieldingAnimType) * 0.8f));
    }

    /// <summary>He lands on the turf at full length.</summary>
    private void PlayVfxFielderDiveGrass(Fielder diver, float after)
    {
        if (mSceneManager.IsOutdoor) this.After(after, () => Particles.Burst("Grass", diver.myCharacter.RootPosition with { Y = 0.05f }));
    }

    private void OnAttachAnimFinish()
    {
        if (Chase.IsSnatched) mSceneManager.UpdateGameTime(1);
        Chase.OnFielderAttachBallOnHand();
        HoldBall(GetActiveFielder!, SecondsToClose);
        CheckForMissFieldAndPlay();
    }

    /// <summary>Seconds in which the hand closes round a ball that flies, and in which he has picked up one that lies there.</summary>
    private const float SecondsToClose = 0.04f, SecondsToPickUp = 0.15f;

    private void HoldBall(Fielder fielder, float seconds)
    {
        fielder.myCharacter.AttachBallOnBallJOint(mSceneManager.actualBall, Chase.mIsFieldMirror, seconds);
        mSceneManager.TellBallHeld(true);
    }

    private void LetGoOfBall(Fielder fielder)
    {
        fielder.myCharacter.DetachBallFromHand(mSceneManager.actualBall);
        mSceneManager.TellBallHeld(false);
    }

    /// <summary>Seconds from the bat in which he cannot move. A throw that goes astray finds everybody awake.</summary>
    private float FrozenFor(int who) => Chase.mIsTrajectoryForOverThrow || who < 0 ? 0 : mTotalFielders[who].Strength.FrozenFor;
}
