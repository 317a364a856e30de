using System.Numerics;
using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

/// <summary>Running between the wickets: away from the stroke, past each other, and the bat over the line.</summary>
public sealed class BetweenWickets(PhysicsSceneManager match) : BattersPart(match)
{
    private const float Lane = 1.5f, Home = 12, Dive = -6, HalfWay = -2, ReachOfBat = 3.2f;

    /// <summary>So long the stroke swings out, or a turn takes, before he runs; and so long before the crease he stretches his bat.</summary>
    private const float SecondsToSwingOut = 0.3f, SecondsToSetOff = 0.12f, SecondsToTurn = 0.4f, SecondsToFace = 0.3f,
        SecondsToFaceInDive = 0.12f, SecondsToGroundBat = 0.45f;

    /// <summary>So many nobody runs before the ball is over, however fast he is.</summary>
    private const int MostRuns = 60;

    /// <summary>What the striker has called for each run of this ball: its number to run, minus that to come back.</summary>
    private readonly int[] mInstructionArray = new int[MostRuns];

    private bool mIsAllowForDiveChecking, mIsCheckingForHalfPitchCross, mIsNonStrikerAtLeft = true;

    public bool IsAnyBatsmanOutsideCrease() => mStrikerBatsman?.IsRunning == true || mNonStrikerBatsman?.IsRunning == true;

    /// <summary>Who runs to these stumps, if anybody does.</summary>
    public Batsman? RunnerTo(ThrowBallEnd end)
    {
        var towards = end == ThrowBallEnd.eWkEnd ? RunningState.eRunningTowardsStriker : RunningState.eRunningTowardsNonStriker;
        return mStrikerBatsman?.mCurrentRunningState == towards ? mStrikerBatsman
            : mNonStrikerBatsman?.mCurrentRunningState == towards ? mNonStrikerBatsman : null;
    }

    /// <summary>Whoever runs to the stumps to which it will be thrown. Where nobody does, it is the striker's moment.</summary>
    public Batsman? InDanger => RunnerTo(Chase.mCurrentThrowBallEnd) ?? mStrikerBatsman;

    public bool CheckForRunOutAtWKEnd() => CheckForRunOut(-Pitch.Crease);
    public bool CheckForRunOutAtBowlerEnd() => CheckForRunOut(Pitch.Crease);

    /// <summary>Whoever was called back and stretches for his line won't turn round once more: the other one would come to the same end.</summary>
    public bool MayRunOn => mStrikerBatsman is not { IsRunning: true, IsCalledBack: true, IsReachingHome: true };

    /// <summary>The other one has made this run already, and stands where the striker would come back to.</summary>
    public bool MayTurnBack => mNonStrikerBatsman!.mInstructionForRun <= mStrikerBatsman!.mInstructionForRun;

    /// <summary>The other one waits at the bowler's end, on the side that the bowler leaves him, and nothing is called yet.</summary>
    public void ResetNonStrikerAtInitialPos(BowlerSide side)
    {
        var other = mNonStrikerBatsman!;
        other.StopRunning();
        mIsNonStrikerAtLeft = side != BowlerSide.eRoundTheWicket;
        other.Position = new Vector3(mIsNonStrikerAtLeft ? -Lane : Lane, 0, Home);
        other.Object.Euler = new Vector3(0, 180, 0);
        other.myCharacter.ResetCharData();
        other.StayIn(RunningState.eStayInNonStrikerCrease);
        other.myCharacter.PlayDirectAnimation(AnimIdForBatsman.IdealNonStriker, mirror: mIsNonStrikerAtLeft);
        Array.Clear(mInstructionArray);
    }

    public void Go()
    {
        CheckForBatOverLine(mStrikerBatsman!);
        CheckForBatOverLine(mNonStrikerBatsman!);
        MakeWay(mStrikerBatsman!);
        MakeWay(mNonStrikerBatsman!);
    }

    public void WantToTakeRun(BatsmanSubState which)
    {
        Runs.EnableDiveOption(false);
        var batter = BatterOf(which);
        if (!batter.IsRunning)
        {
            batter.IsCalledBack = false;
            var hasJustHit = batter.myCharacter.IsInStroke;
            SetOff(batter, batter.mCurrentRunningState == RunningState.eStayInNonStrikerCrease, hasJustHit ? SecondsToSwingOut : SecondsToSetOff);
        }
        // Whoever was called back can be sent on again, until his bat is nearly home.
        else if (batter.IsCalledBack && !batter.IsReachingHome) TurnRound(batter);
    }

    public void WantToCancleRun(BatsmanSubState which)
    {
        Runs.EnableDiveOption(false);
        var batter = BatterOf(which);
        if (batter.IsRunning && !batter.IsCalledBack) TurnRound(batter);
    }

    private void TurnRound(Batsman batter)
    {
        batter.IsCalledBack = !batter.IsCalledBack;
        ComeToHimself(batter);
        batter.myCharacter.PlayDirectAnimation(AnimIdForBatsman.CancleRunningBwWickets);
        SetOff(batter, batter.mCurrentRunningState == RunningState.eRunningTowardsNonStriker, SecondsToTurn);
    }

    /// <summary>The other one follows the striker's calls run by run, however far behind he is.</summary>
    public void UpdateRunInstructionForNonStriker() => Call(+1);

    public void UpdateCancleRunInstructionForNonStriker() => Call(-1);

    /// <summary>Whoever stretches for his line already, or stands behind it, doesn't dive any more.</summary>
    public bool MayDive => DiverTo(Chase.mCurrentThrowBallEnd == ThrowBallEnd.eBowlerEnd) != null;

    private Batsman? DiverTo(bool aIsDiveOnBowlerEnd)
    {
        var towards = aIsDiveOnBowlerEnd ? RunningState.eRunningTowardsNonStriker : RunningState.eRunningTowardsStriker;
        var runner = mStrikerBatsman!.mCurrentRunningState == towards ? mStrikerBatsman : mNonStrikerBatsman!;
        return runner is { IsRunning: true, IsReachingHome: false } ? runner : null;
    }

    /// <summary>Whoever runs to that end throws himself over the line.</summary>
    public void WantToDive(bool aIsDiveOnBowlerEnd, int version)
    {
        if (DiverTo(aIsDiveOnBowlerEnd) is not { } diver) return;
        mIsAllowForDiveChecking = false;
        diver.StopRunning();
        ComeToHimself(diver);
        diver.IsReachingHome = true;
        var end = EndOf(diver);
        // Whoever was called back may still have his back to it, and only his bat makes his ground.
        diver.Object.TurnTo(Angles.Look(end - diver.Position), SecondsToFaceInDive);
        diver.myCharacter.PlayDirectAnimation(version == 1 ? AnimIdForBatsman.DiveRunner_v2 : AnimIdForBatsman.DiveRunner, 0.99f, () =>
        {
            GoBackToCrease(diver);
            Runs.OnFinishDive();
        });
        diver.Object.MoveTo(end, Vector3.Distance(diver.Position, end) * PaceOf(diver) * 0.75f);
        Sounds?.PlaySFXSound(GamePlayPhysicsSounds.DiveOnPitch);
        if (!IsOutdoor) return;
        diver.After(0.3f, () => Particles.Burst("Dust", diver.myCharacter.RootPosition with { Y = 0.05f }, 3));
        diver.After(0.55f, () => Particles.Burst("Dust", diver.myCharacter.RootPosition with { Y = 0.05f }, 2));
    }

    /// <summary>
    /// Nobody runs through a fielder: he makes a bow around whoever is in his way, and comes back into his lane behind him. Who only walks back to his
    /// crease leaves room, too, and whoever stands there steps aside for a man who comes for the ball.
    /// </summary>
    private void MakeWay(Batsman batter)
    {
        const float room = 1.1f, ahead = 3, running = 4, walking = 1.7f, stride = 1.2f;
        var isStretching = batter.IsReachingHome && batter.myCharacter.CurrentState == nameof(AnimIdForBatsman.ReachInsideCrease);
        var isWalking = batter.myCharacter is { CurrentState: nameof(AnimIdForBatsman.AnticipateRunRetreat), HasEnded: false };
        var isStanding = !isStretching && !isWalking && batter.myCharacter.CurrentState != nameof(AnimIdForBatsman.RunningBwWickets);
        var isBallInField = mCurrentGamePlayState is >= GamePlayState.eBallInField and <= GamePlayState.eFielderFieldBall;
        if (isStanding && (batter != mNonStrikerBatsman || batter.IsRunning || !isBallInField)) return;
        var (body, lane, aside) = (batter.myCharacter.Object, batter.Position, 0f);
        // Steps carry the body of whoever walks, and not him.
        if (isWalking || isStanding) lane.Z = body.Position.Z;
        var forwards = batter.mCurrentRunningState == RunningState.eRunningTowardsStriker ? -1 : 1;
        foreach (var fielder in mFielderManager.mTotalFielders)
        {
            // Whoever runs is looked at where he will be in a moment: one passes behind his back.
            var at = fielder.myCharacter.RootPosition + (fielder.mIsFielderRunning ? fielder.Object.Forward * stride : Vector3.Zero);
            var before = (at.Z - lane.Z) * forwards;
            if (isStanding && fielder != mFielderManager.GetActiveFielder || before < -room || before > (isStanding ? room : ahead)
                || MathF.Abs(lane.X - at.X) >= room)
                continue;
            // He stays on the side on which he has begun to pass.
            var bow = at.X + MathF.CopySign(room, body.Position.X - at.X) - lane.X;
            if (MathF.Abs(bow) > MathF.Abs(aside)) aside = bow;
        }
        var (left, most) = (lane.X + aside - body.Position.X, (isStanding || isWalking ? walking : running) * Time.Delta);
        // He is only beside his lane, never before or behind himself, however he turns.
        body.Position = body.Position with { X = body.Position.X + Math.Clamp(left, -most, most), Z = lane.Z };
    }

    private Batsman BatterOf(BatsmanSubState which) => which == BatsmanSubState.eStriker ? mStrikerBatsman! : mNonStrikerBatsman!;

    /// <summary>The two pass each other, each on his own side; the bowler needs the other one.</summary>
    private Vector3 EndOf(Batsman batter) =>
        new(batter == mStrikerBatsman == mIsNonStrikerAtLeft ? Lane : -Lane, 0,
            batter.mCurrentRunningState == RunningState.eRunningTowardsStriker ? -Home : Home);

    /// <summary>Seconds for a metre.</summary>
    private float PaceOf(Batsman batter) => AtWork.For(batter).Pace;

    private void SetOff(Batsman batter, bool towardsStriker, float wait)
    {
        batter.mCurrentRunningState = towardsStriker ? RunningState.eRunningTowardsStriker : RunningState.eRunningTowardsNonStriker;
        batter.mDestinationState = towardsStriker ? RunningState.eStayInStrikerCrease : RunningState.eStayInNonStrikerCrease;
        batter.IsReachingHome = false;
        batter.StopRunning();
        batter.After(wait, () => StartRunning(batter));
    }

    private void StartRunning(Batsman batter)
    {
        var (end, pace) = (EndOf(batter), PaceOf(batter));
        ComeToHimself(batter);
        batter.Object.TurnTo(Angles.Look(end - batter.Position), SecondsToFace);
        batter.myCharacter.RunAt(AnimIdForBatsman.RunningBwWickets, 1 / pace);
        var seconds = Vector3.Distance(batter.Position, end) * pace;
        batter.Object.MoveTo(end, seconds);
        batter.After(MathF.Max(seconds - MathF.Min(SecondsToGroundBat, ReachOfBat * pace), 0), () =>
        {
            batter.IsReachingHome = true;
            batter.myCharacter.PlayDirectAnimation(AnimIdForBatsman.ReachInsideCrease, 0.8f, () => GoBackToCrease(batter));
        });
        mIsAllowForDiveChecking = mIsCheckingForHalfPitchCross = true;
    }

    /// <summary>The object goes to where the last animation has carried the body.</summary>
    private static void ComeToHimself(Batsman batter)
    {
        batter.Object.CancelTweens();
        batter.Position = batter.myCharacter.RootPosition with { Y = 0 };
        batter.myCharacter.ResetCharData();
    }

    /// <summary>He turns and walks back behind his line, the bat on the ground, and off to his side: at the stumps somebody waits for the throw.</summary>
    private void GoBackToCrease(Batsman batter)
    {
        const float aside = 42;
        ComeToHimself(batter);
        var atStriker = batter.Position.Z < 0;
        // Never before the line: he has made his ground.
        batter.Position = batter.Position with { Z = atStriker ? MathF.Min(batter.Position.Z, -Home) : MathF.Max(batter.Position.Z, Home) };
        var (ahead, way) = (atStriker ? 0 : 180, atStriker == batter.Position.X > 0 ? -aside : aside);
        batter.Object.TurnTo(Angles.FromEuler(new Vector3(0, ahead + way, 0)), SecondsToFace);
        batter.myCharacter.PlayDirectAnimation(mScoreManager.currentBallResult.IsOut()
            ? AnimIdForBatsman.NonStrikerDisappointed : AnimIdForBatsman.AnticipateRunRetreatWithDownBat);
    }

    private void CheckForBatOverLine(Batsman batter)
    {
        if (!batter.IsReachingHome || !batter.IsRunning) return;
        var bat = batter.myCharacter.GetBatEndPoint().Z;
        var isHome = batter.mDestinationState == RunningState.eStayInStrikerCrease ? bat <= -Pitch.Crease : bat >= Pitch.Crease;
        if (!isHome) return;
        batter.IsReachingHome = false;
        batter.mCurrentRunningState = batter.mDestinationState;
        if (!batter.IsCalledBack) batter.mInstructionForRun++;
        if (batter == mStrikerBatsman) Runs.OnStrikerReachedInCrease(!batter.IsCalledBack);
        else
        {
            Runs.OnNonStrikerReachedInCrease(!batter.IsCalledBack);
            CheckForNonStrikerInstruction();
        }
    }

    private void Call(int sign)
    {
        var run = mStrikerBatsman!.mInstructionForRun;
        if (run <= mInstructionArray.Length) mInstructionArray[run - 1] = sign * run;
        CheckForNonStrikerInstruction();
    }

    private void CheckForNonStrikerInstruction()
    {
        var next = mNonStrikerBatsman!.mInstructionForRun;
        if (next > mInstructionArray.Length || mInstructionArray[next - 1] is not (not 0 and var call)) return;
        // He was called back, and hears it when he is home.
        if (call > 0 && mNonStrikerBatsman is { IsRunning: true, IsCalledBack: true, IsReachingHome: true }) return;
        mInstructionArray[next - 1] = 0;
        if (call > 0) WantToTakeRun(BatsmanSubState.eNonStiker);
        else WantToCancleRun(BatsmanSubState.eNonStiker);
    }

    /// <summary>A dive helps only in the last metres before the striker's end; past half-way nobody turns back.</summary>
    public void CheckForEnableDiveOption()
    {
        if (!mIsAllowForDiveChecking) return;
        var runner = mNonStrikerBatsman!.mCurrentRunningState == RunningState.eRunningTowardsStriker ? mNonStrikerBatsman : mStrikerBatsman!;
        if (runner.mCurrentRunningState != RunningState.eRunningTowardsStriker) return;
        var z = runner.Position.Z;
        if (mIsCheckingForHalfPitchCross && z < HalfWay)
        {
            mIsCheckingForHalfPitchCross = false;
            Runs.DisableRunOption();
        }
        if (z >= Dive) return;
        mIsAllowForDiveChecking = false;
        Runs.EnableDiveOption(true);
    }

    /// <summary>Called for another run, he still stands behind his line, or lies with his bat over it from the last one.</summary>
    private static bool HasNotLeft(Batsman batter, int side) => batter.myCharacter.RootPosition.Z * side >= Pitch.Crease
        || Runs.IsStretching(batter.myCharacter) && batter.myCharacter.GetBatEndPoint().Z * side >= Pitch.Crease;

    private bool CheckForRunOut(float lineZ)
    {
        var (striker, other) = (mStrikerBatsman!, mNonStrikerBatsman!);
        var nearer = MathF.Abs(striker.Position.Z - lineZ) < MathF.Abs(other.Position.Z - lineZ) ? striker : other;
        if (!nearer.IsRunning || HasNotLeft(nearer, MathF.Sign(lineZ))) return false;
        mBatsmanManager.mLoadNewCharInPlaceOf = nearer == striker ? BatsmanSubState.eStriker : BatsmanSubState.eNonStiker;
        mBatsmanManager.Run(MatchCameras.SlowDownForWicket());
        return true;
    }
}
