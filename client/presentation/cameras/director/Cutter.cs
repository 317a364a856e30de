using Quorvale.Engine;

namespace Quorvale;

/// <summary>Whatever has shown nothing for a moment gives way to the best that there is to see now.</summary>
internal sealed class Cutter(UniCamController director) : Crew(director)
{
    /// <summary>Seconds: whoever only stands there has then been seen.</summary>
    private const float LongestFace = 1.4f;

    /// <summary>Seconds: less than that before the stands is worth no face.</summary>
    private const float ShortestGlance = 0.2f;

    /// <summary>For so long one may wait for him where the ball lies.</summary>
    private const float SoonThere = 1;

    private float dull;
    private (Action Picture, GamePlayState In)? wanted;

    /// <summary>What comes next waits until one has understood the picture that has just come. Only the last wish counts.</summary>
    public void CutTo(Action picture) => wanted = (picture, Match.mCurrentGamePlayState);

    /// <summary>Once a frame.</summary>
    public void LookForLife()
    {
        ComeToWantedPicture();
        Rope.NoticeLostBall();
        if (Board.IsOverlooked) Director.Run(Board.Watch());
        dull = IsOpenForOthers && (!Onlooker.IsTold || IsStale) ? dull + Time.RealDelta : 0;
        if ((dull > Onlooker.Patience && Onlooker.MayCut || Rope.IsFourLost && !Stroke.IsShown) && ShowBestNow()) dull = 0;
    }

    /// <param name="share">Of one's patience that is gone already.</param>
    public void BeginWithPatience(float share) => dull = share * Onlooker.Patience;

    private void ComeToWantedPicture()
    {
        if (wanted is not { } wish || !Onlooker.MayCut) return;
        wanted = null;
        // Something else has happened meanwhile.
        if (Match.mCurrentGamePlayState == wish.In && !Match.mCameraController.IsLent) wish.Picture();
    }

    /// <summary>What has a picture of its own keeps it: rope, stands, boards and stumps.</summary>
    private bool IsOpenForOthers => (Film.IsHit || Match.mCurrentGamePlayState == GamePlayState.eBallInField) && !Stroke.IsShown && !Rope.IsAwaited
        && !Board.IsSoon && !Catch.IsNow && (!Film.IsAmongJoy || IsStale) && !Match.mCameraController.IsLent
        && View is not (BoardView or JoyView or CreaseView or RopeView or HallShotView { IsWatched: true })
        && Match.mCurrentGamePlayState is >= GamePlayState.eBallInField and <= GamePlayState.eFielderThrowBallReached or GamePlayState.eRelaxState
        && Match.Ball.mCurrentBallInFieldTime > StrokeScene.SecondsAtBat;

    /// <summary>He only stands there, or waits for a ball that one doesn't see.</summary>
    private bool IsStale => Onlooker.SinceCut > LongestFace
        && (View is FaceView || View is CatchView && !Onlooker.Sees(BallAt) && !(Outlook.IsFlying && Outlook.SecondsToGround < 2 * Onlooker.ShortestCut));

    /// <summary>First what happens, then who feels something. False when what one sees is still the best.</summary>
    public bool ShowBestNow()
    {
        if (Rope.IsFourToCome) return Rope.FollowFour();
        if (Rope.IsInDoubt) return StayAtRope();
        var isLoose = Match.mCurrentGamePlayState is GamePlayState.eBallInField or GamePlayState.eFielderReachedAtFieldPoint && !Rope.IsCrossed;
        // The rope comes next, or the stands: there one sits down when the ball is nearly there, not before.
        if (isLoose && Outlook.Result.IsBoundary() && Match.IsOutdoor && Outlook.SecondsOfChase < Onlooker.ShortestCut)
        {
            if (Rope.IsPassedHigh) return Outlook.SecondsOfChase > ShortestGlance && View is not FaceView && ShowSomebodysFace();
            Rope.IsWanted = true;
            return false;
        }
        if (isLoose && Rope.IsNextOnGrass && View is not ChaseView && Director.Show(ChaseView.Of(Director))) return true;
        return isLoose && View is not PursuitView && Outlook.SecondsOfChase >= Onlooker.ShortestCut && IsWorthIt(() => Director.Show(PursuitView.Of(Director)))
            || isLoose && View is not PairView && !Outlook.Result.IsBoundary() && Outlook.SecondsToPickUp < SoonThere && IsWorthIt(() => Director.Show(
                Outlook.IsFlying && Catch.IsTried ? CatchView.Before(Director) : PairView.WhereTheyMeet(Director)))
            || AreRunning && View is not RunnersView && IsWorthIt(() => Director.Show(new RunnersView(Director)))
            || ShowSomebodysFace();
    }

    /// <summary>False when one sees him already.</summary>
    private bool StayAtRope()
    {
        if (Chaser is not { myCharacter: { } holder } || View is FaceView face && face.Hero == holder) return false;
        Director.LookInFace(holder, holder.Facing);
        return true;
    }

    /// <summary>No picture is taken that would show dots and backs again: what it would show is known before anybody has seen it.</summary>
    public bool IsWorthIt(Func<bool> picture)
    {
        if (!picture()) return false;
        Onlooker.BeginAnew();
        UniCam.Settle();
        // Whoever happens to stand at its edge is out of it at once.
        return View is PairView && Chaser is { } chaser ? Onlooker.Tells(chaser.myCharacter) : Onlooker.IsTold;
    }

    /// <summary>Whoever has hit it, whoever has bowled it, and those who stand by; nobody twice in a row.</summary>
    private bool ShowSomebodysFace()
    {
        var holder = Match.mCurrentGamePlayState == GamePlayState.eFielderFieldBall ? Chaser?.myCharacter : null;
        if (ShowFaceOf(holder) || ShowFaceOf(Striker) || ShowFaceOf(Match.CurrentBowler) || ShowFaceOf(Partner)
            || ShowFaceOf(Match.mFielderManager.GetCurrentWK.myCharacter))
            return true;
        // Somebody stands close to each of them: he fades.
        Director.LookAtBatter(Film.LastFace == Striker && Partner is { } partner ? partner : Striker);
        return true;
    }

    private bool ShowFaceOf(Character? who)
    {
        if (who == null || who == Film.LastFace || !who.IsShown || Portraits.IsAboutToTurn(who)) return false;
        if (Portraits.EyeBefore(who, Portraits.HeadingOf(who)) == null) return false;
        // Nobody stands about like a picture of himself.
        if (Outlook.Result.IsBoundary() || !AreRunning) Match.mBatsmanManager.Moods.GoOnWaiting();
        Director.LookInFace(who, Portraits.HeadingOf(who));
        return true;
    }
}
