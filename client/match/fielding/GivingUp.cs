using System.Numerics;
using Quorvale.Engine;
using static Quorvale.AnimIdForBowlerAndFielder;
using static Quorvale.FielderReactionCondition;

namespace Quorvale;

/// <summary>The ball is out of reach: whoever ran for it throws himself after it, or lets it go.</summary>
public sealed class GivingUp(PhysicsSceneManager match) : FieldPart(match)
{
    /// <summary>Farther away than this from the ball, nobody who backs up throws himself after it.</summary>
    private const float TooFar = 20;

    /// <summary>Metres around whoever takes a ball.</summary>
    private const float Room = 2.5f;

    /// <summary>The ball is over the rope before him: he lets it go.</summary>
    public void OnPlayGiveUpAnimationAfterBoundary()
    {
        if (Chase.mGiveUpAnimPlayed || GetActiveFielder is not { } chaser) return;
        Chase.mGiveUpAnimPlayed = true;
        // He may not even have set off yet.
        chaser.CancelTweens();
        chaser.StopFielderRunning();
        WalkOut(chaser, IsOutdoor ? float.MaxValue : Vector3.Distance(chaser.Position, Chase.fielderBallIntersectPoint) - Room);
        Moods.PlayReactionAnim(eReactionOnBoundary, 1);
    }

    /// <summary>The ball goes over the rope, and he has not reached it.</summary>
    public void Watch()
    {
        if (!IsOutdoor || !Foresight.mIsHitBoundary || Chase.mGiveUpAnimPlayed || !Chase.mFielderStartRunningAfterWaitTime) return;
        if (mCurrentGamePlayState is GamePlayState.eBallInField or GamePlayState.eFielderReachedAtFieldPoint or GamePlayState.eFielderFieldBall)
            CheckAndPlayGiveUpAttemptAnim();
    }

    /// <summary>He will not stop it, but he throws himself after it.</summary>
    private void CheckAndPlayGiveUpAttemptAnim()
    {
        if (GetActiveFielder is not { } chaser) return;
        var ball = BallPosition with { Y = 0 };
        var distance = Vector3.Distance(chaser.Position, ball);
        var isBeside = Chase.CurrentmBallForwardDir == BallForwardDir.eSide;
        var isHigh = Chase.fielderBallConnectPoint.Y >= 1.5f;
        AnimIdForBowlerAndFielder? attempt = (isHigh, isBeside) switch
        {
            (true, true) when distance < 10 =>
                Chance.Pick([GiveUpChaseWithAttemptDiveHighHeight, GiveUpChaseWithAttemptDiveHighHeight_V2, GiveUpChaseWithAttemptDiveHighHeight_V3]),
            (true, false) when distance < 10 => GiveUpHighJumpAtBoundary,
            (false, true) when distance < 3 => GiveUpChaseWithAttempt,
            (false, true) when distance < 6 => GiveUpChaseWithAttemptDive,
            (false, false) when distance < 8 && FromCentre(ball) > FromCentre(chaser.Position) => GiveUpChaseWithAttemptDive,
            _ => null,
        };
        if (attempt is not { } play) return;
        Chase.mGiveUpAnimPlayed = true;
        chaser.StopFielderRunning();
        if (play != GiveUpChaseWithAttempt) Fetching.PlayVfxFielderDiveGrass(chaser, 0.5f);
        chaser.myCharacter.PlayDirectAnimation(play, 0.99f, () => Moods.PlayReactionAnim(eReactionOnBoundary, 0), Chase.mIsFieldMirror);
    }

    public void GiveUpBackingUp()
    {
        foreach (var fielder in Others)
        {
            if (fielder == GetActiveFielder || fielder.myCharacter.CurrentState != nameof(FielderRunningInPlace)) continue;
            fielder.StopFielderRunning();
            var lunge = fielder.Object.Forward * fielder.myCharacter.WayOf(GiveUpChaseWithAttempt, 1).Length();
            // He slows down on his way, and leaves room to whoever goes for it.
            if (Vector3.Distance(fielder.Position, BallPosition with { Y = 0 }) > TooFar || !IsClear(fielder, fielder.Position + lunge))
                WalkOut(fielder, Vector3.Distance(fielder.Position, Chase.fielderBallIntersectPoint) - Room);
            else fielder.Play(GiveUpChaseWithAttempt, () => fielder.Play(IdleFielderStand));
        }
    }

    /// <summary>Degrees by which somebody leaves his way while he slows down, the smallest first.</summary>
    private static readonly float[] Bends = [0, 25, -25, 50, -50, 75, -75, 100, -100];

    /// <summary>He slows down, past everybody who stands before him.</summary>
    /// <param name="room">Metres that he has before him.</param>
    private void WalkOut(Fielder fielder, float room = float.MaxValue)
    {
        const float full = 6, shortest = 1.5f;
        var (from, way) = (fielder.Position, Math.Clamp(room, shortest, full));
        if (room < shortest && IsClear(fielder, from))
        {
            fielder.Play(IdleFielderStand);
            return;
        }
        var to = from;
        foreach (var bend in Bends)
        {
            to = from + Vector3.Transform(fielder.Object.Forward with { Y = 0 }, Angles.FromEuler(new Vector3(0, bend, 0))) * way;
            if (IsClear(fielder, to)) break;
        }
        var seconds = 2 * way / full;
        fielder.myCharacter.RunAt(GiveUpChase, way / seconds);
        fielder.LookTowards(to);
        fielder.Object.MoveTo(to, seconds).Then(() => fielder.myCharacter.PlayDirectAnimation(IdleFielderStand));
    }

    /// <summary>On his way there he comes near nobody: neither those at the stumps and the creases, nor another fielder.</summary>
    private bool IsClear(Fielder fielder, Vector3 to)
    {
        const float lane = 1.5f, crease = 12;
        foreach (var end in (ReadOnlySpan<float>)[-crease, crease])
            if (Meets(Throw.GetWKNearToStumpPos(end < 0)) || Meets(new(lane, 0, end)) || Meets(new(-lane, 0, end))) return false;
        foreach (var other in mTotalFielders)
            if (other != fielder && !other.mIsFielderRunning && Meets(other.Position)) return false;
        return true;

        bool Meets(Vector3 place)
        {
            const float room = 1.4f, nearer = 0.2f;
            var (start, way) = ((place - fielder.Position) with { Y = 0 }, (to - fielder.Position) with { Y = 0 });
            var share = way == Vector3.Zero ? 0 : Math.Clamp(Vector3.Dot(start, way) / way.LengthSquared(), 0, 1);
            // Whoever is close already may still walk away.
            return (start - way).Length() < room || (start - way * share).Length() < MathF.Min(room, start.Length() - nearer);
        }
    }
}
