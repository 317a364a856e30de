using System.Numerics;
using Quorvale.Engine;
using static Quorvale.AnimIdForBowlerAndFielder;

namespace Quorvale;

/// <summary>Who can meet the ball, and where.</summary>
public sealed class Pursuit(PhysicsSceneManager match) : FieldPart(match)
{
    private readonly List<Candidate> possible = [], feasible = [];

    /// <summary>What the side has been trained for.</summary>
    private FieldingAttempt[] learntAttempts = [];

    /// <summary>Metres from his stumps to which a keeper runs for a ball that rolls, and seconds that he leaves to others for one farther out.</summary>
    private const float KeepersGround = 15, KeepersPatience = 3.5f;

    /// <summary>The share of his usual time in which somebody can reach for a ball when he has to.</summary>
    private const float Quickest = 0.25f;

    public void Learn() => learntAttempts = [.. Table.Attempts.Select(attempt => attempt.Without(Level.Unlearnt))];

    /// <summary>The ball will be at a point after some time: whoever can be there first, with time to take it, goes.</summary>
    public void CheckForBallField(Vector3 aBallPos, Vector3 aBallPosPrev, float aBallReachTime, bool aIsBallGrounded, int aBallIndex)
    {
        var landsNow = Chase.mFirstBallGroundIndex < 0 && aIsBallGrounded;
        if (landsNow) Chase.mFirstBallGroundIndex = aBallIndex;
        Chase.mIsCatchPossible = false;
        Chase.fielderIndex = -1;
        if (TakeEdge(aBallPos, aBallPosPrev, aBallReachTime, aIsBallGrounded, aBallIndex)) return;
        if ((landsNow || !aIsBallGrounded) && aBallIndex > 0 && OfferAtChest(aBallPos, aBallPosPrev, aBallIndex)) return;
        // It is down, and nobody had time for it: then somebody throws up his hands at the last moment, and doesn't watch it fall before his feet.
        if (aIsBallGrounded && Chase.SecondChoices.HalfChance is { } halfChance) TakeSecondChoice(halfChance);
        else Offer(aBallPos, aBallPosPrev, aBallReachTime, aIsBallGrounded, aBallIndex);
    }

    /// <summary>A ball that comes down steeply is over his head at one point, and at his feet at the next: in between he can hold it.</summary>
    private bool OfferAtChest(Vector3 ball, Vector3 before, int index)
    {
        const float chest = 1.3f;
        if (before.Y <= chest || ball.Y >= chest) return false;
        var at = Vector3.Lerp(before, ball, (before.Y - chest) / (before.Y - ball.Y));
        Offer(at, before, Foresight.SecondsTo(index, at), isGrounded: false, index);
        return Chase.mCurrentFieldingState == FieldingState.eFielderDecided;
    }

    private void Offer(Vector3 ball, Vector3 before, float seconds, bool isGrounded, int index)
    {
        Interception? best = null;
        for (var i = 0; i < mTotalFielders.Count; i++)
        {
            if (Chase.mIsTrajectoryForOverThrow && !BacksUp(i, ball, isGrounded)) continue;
            if (seconds < FrozenFor(i) || ball.Y > mTotalFielders[i].myCharacter.GetMaxHeightValue + 0.5f) continue;
            feasible.Clear();
            foreach (var candidate in Candidates(i, ball, before, isGrounded))
            {
                if (candidate.Total <= seconds && CheckAndAllowForLowerHeightPickupIssue(candidate.Attempt, ball, isGrounded, index)) feasible.Add(candidate);
                else if (!isGrounded) ThinkOfHalfChance(new Interception(candidate, ball, index, seconds, isGrounded));
            }
            if (feasible.Count == 0) continue;
            StayOnFeet(ball, seconds);
            var chosen = new Interception(feasible[Luck.PickAttempt(feasible.Count, i)], ball, index, seconds, isGrounded);
            if (IsForOthers(i, ball, isGrounded)) Chase.SecondChoices.Keeper ??= chosen;
            else if (best is not { } known || chosen.By.Total < known.By.Total)
            {
                best = chosen;
                Foretell(chosen);
            }
        }
        if (best is { } taken && taken.Slack >= FrozenFor(taken.By.Who)) Decide(taken);
        else if (best != null) (Chase.fielderIndex, Chase.mIsCatchPossible, Chase.mCurrentCatchResult) = (-1, false, CatchResult.eNone);
        else if (Chase.SecondChoices.Keeper is { } keeper && seconds > keeper.Seconds + KeepersPatience) TakeSecondChoice(keeper);
    }

    /// <summary>Nobody throws himself down for a ball for which he has been waiting.</summary>
    private void StayOnFeet(Vector3 ball, float seconds)
    {
        const float calm = 0.3f;
        var canStand = false;
        foreach (var each in feasible) canStand |= !IsDive(each) && seconds - each.Total > calm;
        for (var i = feasible.Count - 1; i >= 0 && canStand; i--)
            if (IsDive(feasible[i])) feasible.RemoveAt(i);

        bool IsDive(in Candidate each) => Vector3.Distance(each.Start, ball with { Y = 0 }) > 2;
    }

    private void TakeSecondChoice(Interception chance)
    {
        Foretell(chance);
        Decide(chance);
    }

    /// <summary>Luck says whether he would hold the ball, and the rules what that would be worth.</summary>
    private void Foretell(Interception chance)
    {
        var (who, attempt) = (mTotalFielders[chance.By.Who], chance.By.Attempt);
        // With half of his usual time nobody holds it any more.
        var haste = Math.Clamp(-2 * chance.Slack / who.SecondsToTake(attempt), 0, 1);
        Luck.UpdateMissFieldStatusBasedOnProbebility(who, attempt, !chance.IsGrounded && attempt.IsCatch(), haste);
        Chase.mIsCatchPossible = CheckForCatchPosibility(who, attempt, chance.IsGrounded);
    }

    /// <summary>The time in which he reacts passes before he sets off: whoever forgot it would be there too soon, with the ball still on its way.</summary>
    private void Decide(Interception chance) =>
        Decide(chance.By, chance.Point, chance.Index, MathF.Max(chance.Slack, 0) + Fielder.GetReactionTime);

    /// <summary>His legs bring him there in time, and his hands just so.</summary>
    private void ThinkOfHalfChance(Interception chance)
    {
        var (who, choices) = (chance.By.Who, Chase.SecondChoices);
        if (FrozenFor(who) > 0 || Chase.mIsTrajectoryForOverThrow
            || chance.Slack < (Quickest - 1) * mTotalFielders[who].SecondsToTake(chance.By.Attempt)) return;
        if (choices.HalfChance is not { } known || chance.Slack > known.Slack) choices.HalfChance = chance;
    }

    /// <summary>The keeper waits at the stumps for the throw. Only what is in the air, or near him, he takes himself.</summary>
    private bool IsForOthers(int who, Vector3 ball, bool isGrounded) => who == mCurrentWKIndex && isGrounded && !Chase.mIsTrajectoryForOverThrow
        && Vector3.Distance(ball with { Y = 0 }, Pitch.StumpsAt(ThrowBallEnd.eWkEnd)) > KeepersGround;

    /// <summary>A throw has gone astray: whoever has thrown it watches, the others wait until it comes to them.</summary>
    private bool BacksUp(int who, Vector3 ball, bool isGrounded)
    {
        var astray = Table.StrayThrow(Chase.IdOfStrayThrow);
        return mTotalFielders[who] != Chase.Thrower && (isGrounded || !astray.AfterGrounded) && mTotalFielders[who].Sees(ball).Z <= astray.Reach;
    }

    /// <summary>The ball lies still or leaves the field: the nearest goes after it.</summary>
    public void CheckForBallFieldAtLastPoint(Vector3 aBallPos, Vector3 aBallPosPrev, float aBallReachTime, int aBallIndex)
    {
        Chase.mIsCatchPossible = false;
        Candidate? best = null;
        for (var i = 0; i < mTotalFielders.Count; i++)
        {
            if (IsForOthers(i, aBallPos, isGrounded: true)) continue;
            var first = Candidates(i, aBallPos, aBallPosPrev, isGrounded: true)[0];
            if (Foresight.mIsHitBoundary)
                first = first with { Start = BeforeWall(aBallPos), Total = mTotalFielders[i].GetTimeToReachPos(aBallPos) };
            if (best is not { } known || first.Total < known.Total) best = first;
        }
        if (best is not { } taken) return;
        if (!Foresight.mIsHitBoundary && Chase.SecondChoices.Keeper is { } keeper && taken.Total > keeper.Seconds + KeepersPatience)
        {
            TakeSecondChoice(keeper);
            return;
        }
        // Nobody's luck decides here, least of all that of somebody who was thought of before him; but whoever dives to save a boundary
        // stops the ball first, and picks it up after.
        Chase.mIsMissField = taken.Attempt.IsSecondAttempt();
        Decide(taken, aBallPos, aBallIndex, MathF.Max(Fielder.GetReactionTime, FrozenFor(taken.Who)));
    }

    /// <summary>Nobody runs into the wall of a hall.</summary>
    private Vector3 BeforeWall(Vector3 place)
    {
        const float room = 1.3f;
        if (IsOutdoor) return place with { Y = 0 };
        var hall = Tables.Get<ArenaTable>("arena");
        return Vector3.Clamp(place, new(room - hall.HalfWidth, 0, hall.Back + room), new(hall.HalfWidth - room, 0, hall.Front - room));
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
                running + Fielder.GetReactionTime + fielder.SecondsToTake(attempt)));
        }
        return possible;
    }

    /// <summary>Where the ball is, seen from a fielder who looks to the middle.</summary>
    private (BallForwardDir From, BallSidedDir Side) UpdateBallDirFromFielder(Fielder fielder, Vector3 ball, Vector3 before)
    {
        var at = fielder.Sees(ball);
        var (aside, ahead) = (MathF.Abs(at.X), at.Z >= 0);
        var bySide = at.X < 0 ? BallSidedDir.eLeft : BallSidedDir.eRight;
        var mirrored = at.X < 0 ? BallSidedDir.eRight : BallSidedDir.eLeft;
        var comesCloser = MathF.Abs(fielder.Sees(before).Z) >= MathF.Abs(at.Z);
        var passesBeside = aside > 10 && MathF.Abs(at.Z) < 1;
        if (IsOutdoor || (ahead && comesCloser))
        {
            if (ahead) return (aside <= 10 ? BallForwardDir.eForward : BallForwardDir.eSide, bySide);
            if (Foresight.mIsHitBoundary) return aside < 3 ? (BallForwardDir.eChasing, mirrored) : (BallForwardDir.eSide, bySide);
            return passesBeside ? (BallForwardDir.eSide, bySide) : (BallForwardDir.eChasing, mirrored);
        }
        if (ahead) return (passesBeside ? BallForwardDir.eReboundSide : BallForwardDir.eReboundChasing, bySide);
        if (comesCloser) return (aside <= 10 ? BallForwardDir.eReboundForward : BallForwardDir.eReboundSide, mirrored);
        return passesBeside ? (BallForwardDir.eSide, bySide) : (BallForwardDir.eChasing, mirrored);
    }

    private static readonly AnimIdForBowlerAndFielder[] HighAttempt = [Fielding_Forward_Catch_High_Attempt];

    private AnimIdForBowlerAndFielder[] UpdateSuitableFieldingAnimation(Fielder fielder, BallForwardDir from, Vector3 ball, bool isGrounded)
    {
        var (kind, height) = (isGrounded ? BallKind.Ground : BallKind.Air, fielder.myCharacter.GetHeightBasedOnChar(ball.Y));
        // A spirited side can do everything.
        foreach (var attempt in fielder.Strength.KnowsAll ? Table.Attempts : learntAttempts)
            if (attempt.Fits(from, kind, height) && (attempt.Near == 0 || IsNearEdge(ball, attempt.Near))) return attempt.Play;
        return HighAttempt;
    }

    private bool IsNearEdge(Vector3 ball, float metres) => IsOutdoor
        ? Field.IsBallNearToBoundary(ball, -metres)
        : MathF.Abs(ball.X) >= 21.9f - metres || ball.Z <= metres - 26 || ball.Z >= 45 - metres;

    /// <summary>Nobody bends for a lofted ball while it still jumps up before him.</summary>
    private bool CheckAndAllowForLowerHeightPickupIssue(AnimIdForBowlerAndFielder attempt, Vector3 ball, bool isGrounded, int index) =>
        !ShotForce.IsloftedShot || !attempt.IsLowPickUp()
        || (isGrounded && index - Chase.mFirstBallGroundIndex >= (Field.IsBallNearToBoundary(ball, -10) ? 1 : 3));

    /// <summary>
    /// The bat has only touched the ball, and it still comes to his gloves, which wait for the delivery anyway: he has not to set off for it, only to
    /// be quick enough.
    /// </summary>
    private bool TakeEdge(Vector3 ball, Vector3 before, float seconds, bool isGrounded, int index)
    {
        const float lowest = 0.35f, highest = 2.2f, aside = 0.6f;
        var (gloves, bat) = (Keeping.ballPosAfterWkAnim, Foresight.startOfFlight);
        if (index == 0) before = bat;
        if (isGrounded || Chase.mIsTrajectoryForOverThrow || !Shot.mBatsmanOutpAfterHit.IsEdge() || ball.Z > gloves.Z || before.Z <= gloves.Z)
            return false;
        var at = Vector3.Lerp(before, ball, (before.Z - gloves.Z) / (before.Z - ball.Z));
        var after = seconds * (bat.Z - gloves.Z) / (bat.Z - ball.Z);
        if (at.Y is < lowest or > highest || MathF.Abs(at.X - gloves.X) > aside || after < FrozenFor(mCurrentWKIndex) || !Luck.IsQuickEnough(after)) return false;
        var (keeper, attempt) = (GetCurrentWK, GetCurrentWK.myCharacter.GetHeightBasedOnChar(at.Y) == FieldingHeightType.eHigh
            ? Fielding_Forward_Catch_High_Attempt : Fielding_Forward_Catch_Middle_Attempt);
        Luck.UpdateMissFieldStatusBasedOnProbebility(keeper, attempt, isCatch: true);
        Chase.mIsCatchPossible = CheckForCatchPosibility(keeper, attempt, isGrounded: false);
        Decide(new Candidate(mCurrentWKIndex, attempt, false, BallForwardDir.eForward, Keeping.mKeeperEndPos, 0, 0, 0), at, index, 0);
        return true;
    }

    /// <summary>Whether this would be a catch, and if not, why.</summary>
    private bool CheckForCatchPosibility(Fielder who, AnimIdForBowlerAndFielder attempt, bool isGrounded)
    {
        var score = mScoreManager;
        var ignites = !isGrounded && attempt.IsCatch() && who.Strength.Drops >= 100;
        Chase.mIsMissField |= ignites;
        Chase.mCurrentCatchResult =
            isGrounded ? CatchResult.eFailBecauseOfBallGround
            : !attempt.IsCatch() ? CatchResult.eFailBecauseAnimNotSutableForCatch
            : ignites ? CatchResult.eFailBecauseOfIgniteAbility
            : Chase.mIsMissField ? CatchResult.eFailBecauseOfMissField
            : Chase.mIsTrajectoryForOverThrow ? CatchResult.eCatchInOverthrow
            : Lesson.IsOnlyAboutShot || Ball.SpecialShot.IsAimed ? CatchResult.eNone
            : score.currentBallResult == BallResult.eNoBall ? CatchResult.eFailBecauseOfNoBall
            : Ball.IsFreeHit ? CatchResult.eFailBecauseOfFreeHit
            : !AtWork.MayGive(BallResult.eCatchOut) ? CatchResult.eFailBecauseOfReplayAbility
            : score.mIsHitOnMultipleWall ? CatchResult.eFailBecauseOfRebound
            : !IsOutdoor && (!score.mIsCollisionAllowForDummyBall || Foresight.HasMetObstacle)
            ? CatchResult.eSuccessReboundCatch
            : CatchResult.eSuccessDirectCatch;
        return Chase.mCurrentCatchResult is CatchResult.eSuccessDirectCatch or CatchResult.eSuccessReboundCatch;
    }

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

    /// <summary>Throws go to the nearer end. Bowler and keeper break their own stumps when they are close to them.</summary>
    private void UpdateThrowBallEndBasedOnDistance(Vector3 point)
    {
        var toBowler = Vector3.Distance(point, Pitch.StumpsAt(ThrowBallEnd.eBowlerEnd));
        var toKeeper = Vector3.Distance(point, new Vector3(0, 0, -13));
        var conceals = !AtWork.HasStumps(ThrowBallEnd.eBowlerEnd);
        var dives = Chase.mFieldingAnimType == Fielding_Forward_Ground_Low_DiveThrow_Attempt;
        if (Chase.fielderIndex == mCurrentBowlerIndex)
        {
            if (conceals) Fix(false, ThrowBallEnd.eWkEnd);
            else if (toBowler < 20 && !dives) Fix(true, ThrowBallEnd.eBowlerEnd);
            else Chase.mCurrentThrowBallEnd = ThrowBallEnd.eWkEnd;
        }
        else if (Chase.fielderIndex == mCurrentWKIndex)
        {
            if (conceals || (toKeeper < 20 && !dives)) Fix(true, ThrowBallEnd.eWkEnd);
            else Chase.mCurrentThrowBallEnd = ThrowBallEnd.eBowlerEnd;
        }
        else if (conceals) Fix(false, ThrowBallEnd.eBowlerEnd);
        else Chase.mCurrentThrowBallEnd = toKeeper <= toBowler ? ThrowBallEnd.eWkEnd : ThrowBallEnd.eBowlerEnd;

        void Fix(bool isHit, ThrowBallEnd end) => (Chase.mIsDirectHit, Chase.mIsDirectHitStatusUpdated, Chase.mCurrentThrowBallEnd) = (isHit, true, end);
    }

    /// <summary>Seconds from the bat in which he cannot move. A throw that goes astray finds everybody awake.</summary>
    public float FrozenFor(int who) => Chase.mIsTrajectoryForOverThrow || who < 0 ? 0 : mTotalFielders[who].Strength.FrozenFor;
}
