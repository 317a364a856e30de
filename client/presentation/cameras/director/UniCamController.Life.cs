using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// Whatever has shown nothing for a moment gives way to the best that there is to see now.
public sealed partial class UniCamController
{
    /// <summary>Seconds for whoever looks on: so long a picture may show only dots and backs, and so long it stays at least.</summary>
    private const float Patience = 0.28f, ShortestCut = 0.7f;

    /// <summary>Of the picture's height for each of his metres: whoever is smaller is a dot.</summary>
    private const float Dot = 0.17f;

    /// <summary>Whoever only stands there has then been seen.</summary>
    private const float LongestFace = 1.4f;

    private float dull, sinceCut;
    private (Vector3 At, Vector3 Ahead) seenFrom;

    /// <summary>The camera that has the picture.</summary>
    private Camera Lens => uniCam.cam.IsEnabled ? uniCam.cam : sceneManager.mCameraController.GetCamera;

    private bool MayCut => sinceCut >= ShortestCut;

    private void NoticeCuts()
    {
        const float farthest = 1.5f, leastAlike = 0.94f;
        var (at, ahead) = (Lens.Position, Lens.Object.Forward);
        var isCut = Vector3.Distance(at, seenFrom.At) > farthest || Vector3.Dot(ahead, seenFrom.Ahead) < leastAlike;
        sinceCut = isCut ? 0 : sinceCut + Time.RealDelta;
        seenFrom = (at, ahead);
    }

    /// <summary>What comes next waits until one has understood the picture that has just come. Only the last wish counts.</summary>
    private void CutTo(Action picture) => (wanted, wantedIn) = (picture, sceneManager.mCurrentGamePlayState);

    private Action? wanted;
    private GamePlayState wantedIn;

    private void ComeToWantedPicture()
    {
        if (wanted is not { } picture || !MayCut) return;
        wanted = null;
        // Something else has happened meanwhile.
        if (sceneManager.mCurrentGamePlayState == wantedIn && !sceneManager.mCameraController.IsLent) picture();
    }

    private void LookForLife()
    {
        NoticeCuts();
        ComeToWantedPicture();
        unseen = IsFourToCome && !sceneManager.mCameraController.IsLent && !IsInPicture(BallAt) ? unseen + Time.RealDelta : 0;
        dull = IsOpenForOthers && (!TellsSomething || IsStale) ? dull + Time.RealDelta : 0;
        if ((dull > Patience && MayCut || IsFourLost && !isShotToCome) && ShowBestNow()) dull = 0;
    }

    /// <summary>What has a picture of its own keeps it: rope, stands, boards and stumps.</summary>
    private bool IsOpenForOthers => (Batsmanhit || sceneManager.mCurrentGamePlayState == GamePlayState.eBallInField) && !isShotToCome && !isAwaited
        && !IsBoardSoon && !IsCatchNow && (!isAmongJoy || IsStale) && !sceneManager.mCameraController.IsLent
        && follow is not (FollowWhat.Board or FollowWhat.Joy or FollowWhat.Crease or FollowWhat.Landing)
        && sceneManager.mCurrentGamePlayState is >= GamePlayState.eBallInField and <= GamePlayState.eFielderThrowBallReached or GamePlayState.eRelaxState
        && sceneManager.Ball.mCurrentBallInFieldTime > SecondsAtBat;

    /// <summary>He only stands there, or waits for a ball that one doesn't see.</summary>
    private bool IsStale => sinceCut > LongestFace
        && (follow == FollowWhat.Face || follow == FollowWhat.Catch && !IsInPicture(BallAt) && !(IsFlying && SecondsToGround < 2 * ShortestCut));

    private bool TellsSomething
    {
        get
        {
            if (IsCatchToSee || IsBallClose && (IsOnWayToRope || IsOnWayToStands && sinceCut < LongestFlight)) return true;
            foreach (var fielder in sceneManager.mFielderManager.mTotalFielders)
                if (Tells(fielder.myCharacter)) return true;
            return Tells(sceneManager.Striker) || sceneManager.mBatsmanManager.mNonStrikerBatsman is { } partner && Tells(partner.myCharacter);
        }
    }

    /// <summary>The ball above, and below it whoever wants to catch it: nobody looks away, though he turns his back.</summary>
    private bool IsCatchToSee => IsFlying && IsCatchTried && sceneManager.mFielderManager.GetActiveFielder is { } catcher
        && SizeOf(catcher.myCharacter) > SmallCatcher && IsInPicture(BallAt);

    /// <summary>A ball before the sky is a fine thing to look at, but not for longer.</summary>
    private const float LongestFlight = 0.55f;

    private bool IsOnWayToStands => sceneManager.IsOutdoor && Result.IsBoundary() && !isOverRope
        && sceneManager.mCurrentGamePlayState == GamePlayState.eBallInField;

    /// <summary>More than a speck.</summary>
    private bool IsBallClose
    {
        get
        {
            const float half = 3;
            return IsInPicture(BallAt) && Vector3.Distance(BallAt, Lens.Position) * Lens.Rise < half;
        }
    }

    /// <summary>The ball tells where to look: he may be smaller than others.</summary>
    private const float SmallCatcher = 0.1f;

    /// <summary>He reaches for it: whatever else there is can wait, if one sees his face or the ball.</summary>
    private bool IsCatchNow => IsCatchTried && sceneManager.mFielderManager.GetActiveFielder is { } catcher && SizeOf(catcher.myCharacter) > Dot
        && (IsInPicture(BallAt) || !TurnsAway(catcher.myCharacter))
        && (sceneManager.mCurrentGamePlayState == GamePlayState.eFielderReachedAtFieldPoint || IsFlying && SecondsToPickUp < ShortestCut);

    /// <summary>One sees what he does, and his face.</summary>
    private bool Tells(Character who) => who.IsShown && SizeOf(who) > Dot && !TurnsAway(who);

    private bool TurnsAway(Character who)
    {
        const float back = 100;
        return MathF.Abs(Angles.Between(who.Facing, YawOf(Lens.Position - who.RootPosition))) > back;
    }

    private float SizeOf(Character who) =>
        IsInPicture(who) ? 1 / (Vector3.Distance(who.RootPosition, Lens.Position) * MathF.Tan(float.DegreesToRadians(Lens.FieldOfView / 2))) : 0;

    private bool IsInPicture(Character who) => IsInPicture(who.RootPosition + Vector3.UnitY);

    private bool IsInPicture(Vector3 point)
    {
        var at = Lens.Object.ToLocal(point);
        var half = at.Z * MathF.Tan(float.DegreesToRadians(Lens.FieldOfView / 2));
        return at.Z > 1 && MathF.Abs(at.Y) < half && MathF.Abs(at.X) < half * 1.6f;
    }

    /// <summary>Less than that before the stands is worth no face.</summary>
    private const float ShortestGlance = 0.2f;

    /// <summary>For so long one may wait for him where the ball lies.</summary>
    private const float SoonThere = 1;

    /// <summary>First what happens, then who feels something. False when what one sees is still the best.</summary>
    private bool ShowBestNow()
    {
        if (IsFourToCome) return FollowFour();
        if (IsRopeInDoubt) return StayAtRope();
        var isLoose = sceneManager.mCurrentGamePlayState is GamePlayState.eBallInField or GamePlayState.eFielderReachedAtFieldPoint && !isOverRope;
        // The rope comes next, or the stands: there one sits down when the ball is nearly there, not before.
        if (isLoose && Result.IsBoundary() && sceneManager.IsOutdoor && SecondsOfChase < ShortestCut)
        {
            if (IsHighOverRope) return SecondsOfChase > ShortestGlance && follow != FollowWhat.Face && ShowSomebodysFace();
            isRopeWanted = true;
            return false;
        }
        if (isLoose && IsOnWayToRope && follow != FollowWhat.Chase && ComeNearBall()) return true;
        return isLoose && follow != FollowWhat.Pursuit && SecondsOfChase >= ShortestCut && IsWorthIt(RunAheadOfChaser)
            || isLoose && follow != FollowWhat.BallAndChaser && !Result.IsBoundary() && SecondsToPickUp < SoonThere && IsWorthIt(IsFlying && IsCatchTried
                ? () => LookAtWhoeverWaitsBelow() : ShowWhoFetchesIt)
            || sceneManager.mBatsmanManager.IsAnyBatsmanOutsideCrease() && follow != FollowWhat.Runners && IsWorthIt(ShowRunnersMeanwhile)
            || ShowSomebodysFace();
    }

    /// <summary>No picture is taken that would show dots and backs again: what it would show is known before anybody has seen it.</summary>
    private bool IsWorthIt(Func<bool> picture)
    {
        if (!picture()) return false;
        sinceCut = 0;
        uniCam.Settle();
        // Whoever happens to stand at its edge is out of it at once.
        return follow == FollowWhat.BallAndChaser && sceneManager.mFielderManager.GetActiveFielder is { } chaser ? Tells(chaser.myCharacter) : TellsSomething;
    }

    /// <summary>Whoever has hit it, whoever has bowled it, and those who stand by; nobody twice in a row.</summary>
    private bool ShowSomebodysFace()
    {
        var (partner, keeper) = (sceneManager.mBatsmanManager.mNonStrikerBatsman?.myCharacter, sceneManager.mFielderManager.GetCurrentWK.myCharacter);
        var holder = sceneManager.mCurrentGamePlayState == GamePlayState.eFielderFieldBall ? sceneManager.mFielderManager.GetActiveFielder?.myCharacter : null;
        if (ShowFaceOf(holder) || ShowFaceOf(sceneManager.Striker) || ShowFaceOf(sceneManager.CurrentBowler) || ShowFaceOf(partner) || ShowFaceOf(keeper))
            return true;
        // Somebody stands close to each of them: he fades.
        LookAtBatter(hero == sceneManager.Striker && partner != null ? partner : sceneManager.Striker);
        return true;
    }

    private bool ShowFaceOf(Character? who)
    {
        if (who == null || who == hero || !who.IsShown || IsAboutToTurn(who)) return false;
        if (EyeBefore(who, HeadingOf(who)) == null) return false;
        // Nobody stands about like a picture of himself.
        if (Result.IsBoundary() || !sceneManager.mBatsmanManager.IsAnyBatsmanOutsideCrease()) sceneManager.mBatsmanManager.GoOnWaiting();
        LookInFace(who, HeadingOf(who));
        return true;
    }

    /// <summary>Who waits at his stumps turns with the ball: his face will be where it goes. So will that of whoever begins to throw.</summary>
    private float HeadingOf(Character who)
    {
        if (sceneManager.mFielderManager.GetActiveFielder is { } thrower && who == thrower.myCharacter
            && who.CurrentState == sceneManager.Chase.mFieldingAnimType.Throw().NameOf())
            return thrower.YawTo(GetThrowBallEndTrans(sceneManager.Chase.mCurrentThrowBallEnd));
        if (who == sceneManager.Striker || who == sceneManager.mBatsmanManager.mNonStrikerBatsman?.myCharacter) return HeadingOfBatter(who, isLast: true);
        var turns = who == sceneManager.CurrentBowler ? sceneManager.Chase.mBowlerReachedNearStump
            : who == sceneManager.mFielderManager.GetCurrentWK.myCharacter && sceneManager.Chase.mWkReachedNearStump;
        return turns && sceneManager.mCurrentGamePlayState == GamePlayState.eBallInField
            ? YawOf((IsOnWayToBoard && IsBoardWorthIt ? sceneManager.mScoreManager.mHitPoint : MeetingPoint) - who.RootPosition) : who.Facing;
    }
}
