using System.Numerics;
using Quorvale.Engine;
using static Quorvale.AnimIdForBowlerAndFielder;
using static Quorvale.FielderReactionCondition;

namespace Quorvale;

/// <summary>What the side does while it does not field: waits, watches, cheers and despairs.</summary>
public sealed class FieldersMoods(PhysicsSceneManager match) : FieldPart(match)
{
    // Each with the share of draws below which it is played.
    private static readonly (int Below, AnimIdForBowlerAndFielder Play)[] Clap =
        [(25, Reaction_Positive_Clap), (50, Reaction_Positive_Clap_V2), (75, Reaction_Positive_Clap_V3), (100, Reaction_Positive_ClapNormal)];

    private static readonly (int Below, AnimIdForBowlerAndFielder Play)[] Cheer =
    [
        (12, Reaction_Positive_Clap), (24, Reaction_Positive_Clap_V2), (36, Reaction_Positive_Clap_V3), (50, Reaction_Positive_ClapNormal),
        (75, Reaction_Positive_ClapAndCelebrate), (100, Reaction_Positive_FielderWicketCelebration),
    ];

    private static readonly (int Below, AnimIdForBowlerAndFielder Play)[] CheerAtStumps = [(60, Reaction_Positive_ClapAndCelebrate),
        (100, Reaction_Positive_ClapNormal)];
    private static readonly (int Below, AnimIdForBowlerAndFielder Play)[] CheerBehindStumps =
        [(15, Reaction_Positive_Clap), (30, Reaction_Positive_Clap_V2), (45, Reaction_Positive_Clap_V3), (60, Reaction_Positive_ClapNormal),
            (100, Reaction_Positive_ClapAndCelebrate)];
    private static readonly (int Below, AnimIdForBowlerAndFielder Play)[] Sigh = [(50, Reaction_Negative_Disappointed), (100, Reaction_Negative_NotHappy)];
    private static readonly (int Below, AnimIdForBowlerAndFielder Play)[] AfterFumble = [(50, Reaction_Negative_FielderCatchDrop),
        (100, Reaction_Negative_FielderCatchDrop_v2)];
    private static readonly (int Below, AnimIdForBowlerAndFielder Play)[] Encourage = [(50, Reaction_Negative_Motivating), (100, Reaction_Positive_ClapNormal)];
    private static readonly (int Below, AnimIdForBowlerAndFielder Play)[] SoClose = [(50, Reaction_Negative_FielderCloseNotRunOut),
        (100, Reaction_Negative_FielderCloseNotRunOut_v2)];

    private static readonly (int Below, AnimIdForBowlerAndFielder Play)[] AfterBoundary =
    [
        (10, Reaction_Negative_Motivating), (20, Reaction_Negative_DisappointedCasual), (35, Reaction_Negative_NotHappy), (50, Reaction_Negative_Disappointed),
        (65, Reaction_Negative_HandsOnKnee), (80, Reaction_Negative_Frustrated), (90, Reaction_Negative_HandsOnHead),
        (100, Reaction_Negative_FrustratedWithHighKick),
    ];

    private static readonly (int Below, AnimIdForBowlerAndFielder Play)[] Wait =
        [(30, IdleFielder_Stretch), (60, IdleFielder_LookAround), (90, IdleFielder_ShakeLegs), (100, IdleFielderStand)];

    private float secondsToNext;
    private bool isBallBehindBack;

    private static readonly (int Below, AnimIdForBowlerAndFielder Play)[] WaitAsBowler = [(30, IdleFielder_Stretch),
        (80, IdleFielder_LookAround), (100, IdleFielder_ShakeLegs)];

    public void PlayReactionAnim(FielderReactionCondition aCondition, float aWaitTime)
    {
        if (aWaitTime <= 0) React(aCondition);
        else Field.After(aWaitTime, () => React(aCondition));
    }

    public void Live()
    {
        PassTime();
        GoOnWithMoods();
        HideBallBehindBack();
        AwaitHighBall();
    }

    /// <summary>Between balls everybody waits in his own way.</summary>
    public void StartFielderIdleVariations(bool aIsForceToIdleStand)
    {
        if (aIsForceToIdleStand) FielderAssignAnimation(IdleFielderStand);
        else
            foreach (var fielder in mTotalFielders) fielder.myCharacter.PlayDirectAnimation(Pick(fielder == BowlersFielder ? WaitAsBowler : Wait));
    }

    /// <summary>The ball is dead: who only stands there does something with his time.</summary>
    public void GoOnWaiting()
    {
        foreach (var fielder in mTotalFielders)
            if (fielder.myCharacter.IsIdle) fielder.myCharacter.EaseInto(Pick(Wait), 0.4f);
    }

    /// <summary>Everybody looks at him: whoever only stands there shows what he makes of it.</summary>
    public void ShowMood(Character who)
    {
        if (!who.IsIdle || !IsStanding(who)) return;
        who.EaseInto(Pick(Chase.mIsTrajectoryForOverThrow || HasFailed ? AfterFumble : Encourage), 0.2f);
    }

    /// <summary>A ball has slipped out of his hands, or gone over the rope. Who has stopped it there and picked it up after has done well.</summary>
    private bool HasFailed => Chase is { HasFumbled: true, HasMisfielded: true } || mScoreManager.ResultBehindNoBall.IsBoundary();

    /// <summary>In every frame that shows him: nothing is made for the question.</summary>
    private bool IsStanding(Character who)
    {
        foreach (var fielder in mTotalFielders)
            if (fielder.myCharacter == who) return !fielder.mIsFielderRunning;
        return false;
    }

    /// <summary>Somebody takes long to get ready: meanwhile one after the other stretches, looks round or claps, the bowler most of all.</summary>
    private void PassTime()
    {
        const float first = 1.6f, between = 0.8f;
        if (mCurrentGamePlayState != GamePlayState.eBowlingControlSelection)
        {
            secondsToNext = first;
            return;
        }
        if ((secondsToNext -= Time.Delta) > 0) return;
        secondsToNext = between;
        var who = Whim.Int(3) == 0 ? BowlersFielder : Whim.Pick(mTotalFielders);
        var isBowler = who == BowlersFielder;
        if (isBowler && who.myCharacter.CurrentState == nameof(IdleWithBall)) who.myCharacter.EaseInto(Pick(WaitAsBowler), 0.4f);
        else if (who.myCharacter.IsIdle) who.myCharacter.EaseInto(isBowler ? IdleWithBall : Pick(Whim.Int(2) == 0 ? Wait : Clap), 0.4f);
    }

    /// <summary>The bowler waits with both hands on the hips: what one of them holds would come out of the back.</summary>
    private void HideBallBehindBack()
    {
        var isWaiting = mCurrentGamePlayState is GamePlayState.eBallLoopInitiate or GamePlayState.eIntroductionStateConsumable
            or GamePlayState.eIntroductionStatePlayerClass or GamePlayState.eBowlingControlSelection or GamePlayState.eWaitingForAbility;
        var isBehind = isWaiting && BowlersFielder.myCharacter.CurrentState is nameof(IdleFielder_LookAround) or nameof(IdleFielder_ShakeLegs);
        if (isBehind == isBallBehindBack) return;
        isBallBehindBack = isBehind;
        // The film of an ability has its own ball.
        if (isWaiting || mCurrentGamePlayState == GamePlayState.eBowlerRunnerUp) actualBall.SetActive(!isBehind);
    }

    /// <summary>
    /// Joy and grief don't freeze, nor does whoever has thrown or kept the ball: whoever has come to their end goes on, or looks
    /// about him. Those in a film do what it says.
    /// </summary>
    private void GoOnWithMoods()
    {
        var hasLost = HasLost;
        foreach (var fielder in mTotalFielders)
        {
            var who = fielder.myCharacter;
            // Whoever has swung out after a throw would only let his arms hang.
            var hasThrown = who.CurrentState.Contains("_Throw", StringComparison.Ordinal);
            var isOver = who.Progress >= (hasThrown ? SwungOut : 1)
                || hasLost && who.CurrentState.StartsWith("Reaction_Positive_", StringComparison.Ordinal);
            if (!isOver || !IsMood(who.CurrentState) || mTimelineManager.Directs(who)) continue;
            who.EaseInto(Pick(hasLost ? Sigh : mScoreManager.currentBallResult.IsOut() ? Cheer : !hasThrown ? Wait : HasFailed ? AfterFumble : Encourage),
                0.3f);
        }
    }

    /// <summary>The others have their runs: a wicket in the same ball is no joy any more.</summary>
    private bool HasLost => Match.scoreboard.Judge.Target != null && mScoreManager.OnBoards.Needed == 0;

    /// <summary>The share of a throw after which only the arms sink.</summary>
    private const float SwungOut = 0.78f;

    private static bool IsMood(string state) => state.StartsWith("Reaction_", StringComparison.Ordinal)
        || state.StartsWith("Fielding_Catch_Celebration_", StringComparison.Ordinal)
        || state.StartsWith("WkAfterStumping", StringComparison.Ordinal) || state.StartsWith("IdleFielder_", StringComparison.Ordinal)
        || state.Contains("_Settle", StringComparison.Ordinal) || state.Contains("_Throw", StringComparison.Ordinal) || GestureEntry.PassesTime(state);

    /// <summary>For everybody but bowler, keeper, whoever goes for the ball, and him who still swings out after a throw that has missed them all.</summary>
    public void FielderAssignAnimation(AnimIdForBowlerAndFielder id)
    {
        foreach (var fielder in Others)
            if (fielder != GetActiveFielder && fielder != Chase.Thrower) fielder.Play(id);
    }

    public void UpdateFielderLookAt(GamePlayState state, Vector3 aTargetPos, bool update)
    {
        switch (state)
        {
            case GamePlayState.eBallLoopInitiate:
                BowlersFielder.Object.Euler = new Vector3(0, 180, 0);
                GetCurrentWK.Object.Euler = Vector3.Zero;
                foreach (var fielder in Others) fielder.LookAtGround(aTargetPos);
                // Who watched the last ball would now stare at his own hand.
                foreach (var fielder in mTotalFielders) fielder.myCharacter.SetLookatTarget(null);
                break;
            case GamePlayState.eBallInField or GamePlayState.eFielderReachedAtFieldPoint:
                if (Chase.mWkReachedNearStump) WatchFromStumps(GetCurrentWK, aTargetPos);
                if (Chase.mBowlerReachedNearStump) WatchFromStumps(BowlersFielder, aTargetPos);
                break;
            case GamePlayState.eFielderThrowBall:
                foreach (var fielder in mTotalFielders) fielder.myCharacter.SetLookatTarget(actualBall);
                break;
            case GamePlayState.eFielderThrowBallReached:
                foreach (var fielder in mTotalFielders) fielder.myCharacter.SetLookatTarget(null);
                break;
        }
    }

    /// <summary>He waits at the stumps for the throw, and turns with the ball. For one that is high above him he only lifts his head.</summary>
    private void WatchFromStumps(Fielder fielder, Vector3 ball)
    {
        if (fielder != GetActiveFielder && Vector3.Distance(fielder.Position, ball with { Y = 0 }) > MathF.Max(2, ball.Y)) fielder.LookTowards(ball);
    }

    /// <summary>Whoever has a high ball above him looks up to it, his hands before him.</summary>
    private void AwaitHighBall()
    {
        const float high = 3, near = 4, above = 10;
        var ball = BallPosition;
        if (mCurrentGamePlayState != GamePlayState.eBallInField || ball.Y < high || GetActiveFielder is not { MovesHisLegs: false } catcher)
            return;
        if (catcher.myCharacter.CurrentState is not (nameof(IdleFielderStand) or nameof(FielderReadyToField))) return;
        if (Chase.IsCatchTried ? IsWithin(Chase.fielderBallIntersectPoint, near) : IsWithin(ball, above)) catcher.myCharacter.Gesture("AwaitBall");

        bool IsWithin(Vector3 place, float metres) => Vector3.Distance(catcher.Position, place with { Y = catcher.Position.Y }) < metres;
    }

    private void React(FielderReactionCondition condition)
    {
        if (mTotalFielders.Count == 0) return;
        var (keeper, bowler, chaser) = (GetCurrentWK, BowlersFielder, GetActiveFielder);
        switch (condition)
        {
            case eReactionOnWideBall or eReactionOnNoBall or eKeeperCollectBallNegative: keeper.Play(Pick(Sigh)); break;
            case eBowlerCollectBallNegative: bowler.Play(Pick(Sigh)); break;
            case eKeeperCollectBallPositive when keeper != chaser: mTimelineManager.ShowFeeling(keeper.myCharacter, "Gathered"); break;
            case eBowlerCollectBallPositive when bowler != chaser: mTimelineManager.ShowFeeling(bowler.myCharacter, "Gathered"); break;
            case eReactionAfterFieldPositive: ReactToFielding(Clap); break;
            case eReactionAfterFieldNegative: ReactToFielding(AfterFumble); break;
            case eReactionOnCatchOut:
                CheerAll(except: chaser);
                foreach (var fielder in mTotalFielders)
                    if (fielder != chaser && chaser != null) fielder.LookTowards(chaser.Position);
                break;
            case eReactionOnRunOutAtWkEnd: CheerFor(keeper); break;
            case eReactionOnRunOutAtBowerEnd: CheerFor(bowler); break;
            case eReactionOnBoldOut:
                keeper.Play(Pick(CheerBehindStumps), () => keeper.Play(Reaction_Positive_Clap));
                bowler.Play(Reaction_Positive_WicketCelebrationBowler, () => bowler.Play(Reaction_Positive_Clap));
                PlayAll(Cheer, except: null);
                break;
            case eReactionOnMissTheBall: bowler.Play(Reaction_Positive_OnMissBall_V1 + Chance.Int(3)); break;
            case eReactionOnBoundary: chaser?.Play(Pick(AfterBoundary)); break;
            case eReactionOnNotRunOutCloseCall: chaser?.Play(Pick(SoClose)); break;
        }
        if (condition == eReactionOnWideBall) bowler.Play(Chance.Int(2) == 0 ? Reaction_Negative_DisappointedCasual : Reaction_Negative_Motivating);
        if (condition == eReactionOnNoBall) bowler.Play(Chance.Int(2) == 0 ? Reaction_Negative_FrustratedWithHighKick : Reaction_Negative_HandsOnHead);
    }

    /// <summary>Whoever waits for the throw has no time for it, and the keeper never has.</summary>
    private void ReactToFielding((int, AnimIdForBowlerAndFielder)[] moods)
    {
        PlayAll(moods, except: GetActiveFielder);
        var bowler = BowlersFielder;
        if (Chase.mCurrentThrowBallEnd != ThrowBallEnd.eBowlerEnd && bowler != GetActiveFielder && !bowler.mIsFielderRunning) bowler.Play(Pick(moods));
    }

    private void CheerFor(Fielder hero)
    {
        hero.Play(Pick(CheerAtStumps));
        CheerAll(except: hero);
    }

    /// <summary>Keeper and bowler are at the stumps already, and cheer from there.</summary>
    private void CheerAll(Fielder? except)
    {
        PlayAll(Cheer, except);
        foreach (var each in new[] { GetCurrentWK, BowlersFielder })
            if (each != except)
                each.Play(Pick(Cheer) is var mood && mood == Reaction_Positive_FielderWicketCelebration ? Reaction_Positive_ClapAndCelebrate : mood);
    }

    /// <summary>Keeper and bowler are busy with the stumps.</summary>
    private void PlayAll((int, AnimIdForBowlerAndFielder)[] moods, Fielder? except)
    {
        foreach (var fielder in Others)
            if (fielder != except) fielder.Play(Pick(moods));
    }

    private AnimIdForBowlerAndFielder Pick((int Below, AnimIdForBowlerAndFielder Play)[] from)
    {
        var draw = Whim.Int(100);
        return from.First(each => draw < each.Below).Play;
    }

    /// <summary>Moods are no part of play: they draw from a chance of their own.</summary>
    private Chance Whim => field ??= Chance.Beside(3);
}
