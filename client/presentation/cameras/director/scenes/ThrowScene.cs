using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The ball is on its way back to the stumps.</summary>
internal sealed class ThrowScene(UniCamController director) : Crew(director)
{
    /// <summary>So long one looks at whoever has thrown it; so long before the ball is there one looks at whoever waits for it.</summary>
    private const float SecondsAtThrower = 0.3f, SecondsToGloves = 0.45f;

    /// <summary>Then it is clear that he has made it.</summary>
    private const float SecondsAfterRace = 0.4f;

    private Routine? watch;

    public void OnThrow(ThrowBallEnd end)
    {
        if (Chaser is not { } thrower) return;
        if (Outlook.Result == BallResult.eCatchOut)
        {
            Director.Show(new FielderView(Director));
            return;
        }
        // Nothing hangs on this throw.
        if (Film.IsAmongJoy && Board.HasDecided) return;
        var isSeen = UniCam.cam.IsEnabled && Onlooker.Tells(thrower.myCharacter);
        Director.UniCamOnOff(true);
        watch?.Stop();
        watch = Director.Run(Follow(BallAt, end, isSeen));
    }

    /// <summary>First whoever throws it, then the stumps to which it comes: between them a ball flies over grass, and says nothing.</summary>
    private IEnumerable<Wait> Follow(Vector3 from, ThrowBallEnd end, bool isThrowerSeen)
    {
        var (stumps, chase) = (Standpoints.Stumps(end), Match.Chase);
        var arrival = Time.Now + Match.mFielderManager.InHand.GetThrowTime(Vector3.Distance(from, stumps));
        if (isThrowerSeen) yield return Wait.Seconds(SecondsAtThrower);
        while (IsThrown() && !Onlooker.MayCut) yield return Wait.NextFrame;
        if (!IsThrown()) yield break;
        if (AreRunning) Director.Show(new RaceView(Director));
        else if (!LookAtWhoHasRun(stumps))
        {
            // Nothing hangs on this throw: meanwhile one looks at whoever has hit the ball.
            if (Film.IsHit && arrival - Time.Now > SecondsToGloves + Onlooker.ShortestCut)
            {
                Match.mBatsmanManager.Moods.GoOnWaiting();
                Director.LookAtBatter(Striker);
                while (IsThrown() && (arrival - Time.Now > SecondsToGloves || !Onlooker.MayCut)) yield return Wait.NextFrame;
            }
            if (!IsThrown()) yield break;
            if (IsSomebodyAt(stumps) && Match.mFielderManager.AtStumps.CollectorAt(end) is var collector) Director.LookInFace(collector.myCharacter, collector.Heading);
            // Nobody guards them: he aims at them, and whoever stands there looks on.
            else if (Portraits.IsAboutToTurn(BatterAt(stumps)) || !LookAtWhoIsHome(stumps)) Director.Show(new RaceView(Director));
        }
        while (IsThrown() && Vector2.Distance(new Vector2(BallAt.X, BallAt.Z), new Vector2(stumps.X, stumps.Z)) > 1) yield return Wait.NextFrame;
        yield return Wait.Seconds(SecondsAfterRace);
        while (!Onlooker.MayCut || Portraits.IsAboutToTurn(BatterAt(stumps)) && !Outlook.IsBallOver) yield return Wait.NextFrame;
        if (!Outlook.IsBallOver && chase == Match.Chase && !Outlook.Result.IsOut() && !AreRunning && (View as FaceView)?.Hero != BatterAt(stumps))
            LookAtWhoIsHome(stumps);

        bool IsThrown() => !Outlook.IsBallOver && chase == Match.Chase && Match.mCurrentGamePlayState <= GamePlayState.eFielderThrowBall;
    }

    /// <summary>Some throws have nobody to take them.</summary>
    private bool IsSomebodyAt(Vector3 stumps) =>
        Match.mFielderManager.mTotalFielders.Exists(fielder => Vector3.Distance(fielder.myCharacter.RootPosition, stumps) < 3);

    /// <summary>The runs that one has made oneself are counted over whoever has run them, not over the fielder who couldn't help it.</summary>
    public bool LookAtWhoHasRun(Vector3 stumps) => Match.IsBatting && Match.Runs.totalCountThroughRunning > 0
        && !Portraits.IsAboutToTurn(BatterAt(stumps)) && LookAtWhoIsHome(stumps);

    public bool LookAtWhoIsHome(Vector3 stumps)
    {
        var home = BatterAt(stumps);
        if (Vector3.Distance(home.RootPosition, stumps) >= 5) return false;
        Director.LookAtBatter(home, isLast: true);
        return true;
    }

    public Character BatterAt(Vector3 stumps)
    {
        var (one, other) = (Striker, Partner ?? Striker);
        return MathF.Abs(one.RootPosition.Z - stumps.Z) < MathF.Abs(other.RootPosition.Z - stumps.Z) ? one : other;
    }

    /// <summary>It has missed everybody: those who run profit from it, and somebody has to run after it.</summary>
    public IEnumerable<Wait> WatchStrayBall()
    {
        // The wall has decided it: nobody minds where it goes.
        if (Film.IsAmongJoy && Board.HasDecided) yield break;
        while (!Onlooker.MayCut) yield return Wait.NextFrame;
        // Between walls there is no room before whoever has thrown it, and a batter sees that he may run now.
        if (!Match.IsOutdoor && Match.IsBatting && !AreRunning) Director.Show(new HallShotView(Director));
        else if (AreRunning || !Match.IsOutdoor) Director.ShowThoseWhoWait();
        else if (Match.Chase.Thrower is { } thrower) Director.LookInFace(thrower.myCharacter, thrower.Heading);
        yield return Wait.Seconds(CatchScene.SecondsInSky);
        if (Outlook.IsFlying && Onlooker.MayCut && Director.Show(PursuitView.Of(Director))) yield break;
        while (Outlook.IsFlying) yield return Wait.NextFrame;
        if (Match.mCurrentGamePlayState != GamePlayState.eBallInField) yield break;
        while (!Onlooker.MayCut) yield return Wait.NextFrame;
        if (!Director.Show(ChaseView.Of(Director))) Film.Cutter.ShowBestNow();
    }
}
