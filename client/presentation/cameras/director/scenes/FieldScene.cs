using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Somebody has the ball.</summary>
internal sealed class FieldScene(UniCamController director) : Crew(director)
{
    /// <summary>Of the picture's height for each of his metres: so large he needs no picture of his own.</summary>
    private const float GoodSize = 0.3f;

    private const float SecondsToFace = 0.4f;

    /// <summary>After that one has seen him pick it up.</summary>
    private const float SecondsToGather = 0.45f;

    public void OnPickUp()
    {
        Rope.StopWatching();
        if (!Film.IsHit) Director.After(SecondsToFace, Film.Miss.ShowWhoMissed);
        if (!Film.IsHit || !UniCam.cam.IsEnabled || Outlook.Result == BallResult.eCatchOut) return;
        if (Board.HasDecided)
        {
            if (!Film.IsAmongJoy) Director.Run(Board.ShowJoy());
            return;
        }
        // Whoever is small in a picture that was made for somebody else, or turns his back to us, gets one of his own.
        if (Chaser is { myCharacter: var holder } who && (View is RunnersView || Onlooker.SizeOf(holder) < GoodSize || Onlooker.SeesBackOf(holder)))
        {
            if (!Onlooker.MayCut && View is not RunnersView && Onlooker.SizeOf(holder) > 0) Director.Show(new FielderView(Director));
            // Whoever has thrown himself after it in vain still lies there.
            Film.Cutter.CutTo(() => Director.LookInFace(holder, Match.Chase.mIsMissField ? holder.Facing : who.Heading));
        }
        else Director.Show(new FielderView(Director));
        // A cut is worth it only when there is time to see something after it.
        var left = Chaser is { } fielder ? Match.mFielderManager.InHand.SecondsToThrow(fielder) : 0;
        if (left > SecondsToGather + Onlooker.ShortestView) Director.After(SecondsToGather, LookElsewhereMeanwhile);
    }

    /// <summary>Until he throws, those who run for it are what one wants to see. Where nobody runs it is he, but not his back.</summary>
    private void LookElsewhereMeanwhile()
    {
        if (View is not FielderView || !Onlooker.MayCut || Match.mCurrentGamePlayState != GamePlayState.eFielderFieldBall) return;
        // He has dropped it: one stays with him.
        if (Match.Chase.mIsMissField || Rope.IsInDoubt) return;
        if (AreRunning) Director.Show(new RunnersView(Director));
        else if (Chaser is { } fielder) ShowThrowersFace(fielder);
    }

    /// <summary>He turns to throw, forwards or over his shoulder: there one waits for him, unless one sees his face anyway.</summary>
    private void ShowThrowersFace(Fielder fielder)
    {
        const float ahead = 6.5f, seen = 0.25f;
        var heading = HeadingOfThrow(fielder);
        var (way, at) = (Angles.Ahead(heading), fielder.myCharacter.RootPosition with { Y = 0 });
        if (Vector3.Dot(Vector3.Normalize((at - UniCam.Position) with { Y = 0 }), way) < seen) return;
        if (!Standpoints.IsInWall(at + way * ahead)) Director.LookInFace(fielder.myCharacter, heading);
    }

    private float HeadingOfThrow(Fielder fielder) => fielder.YawTo(Standpoints.Stumps(Match.Chase.mCurrentThrowBallEnd))
        + (Match.Chase.mFieldingAnimType.ThrowsBackwards() && !Match.mFielderManager.InHand.KeepsBall ? 180 : 0);

    /// <summary>One sees him hold the ball. His face comes when he turns to his friends.</summary>
    public void OnCatch()
    {
        if (!UniCam.cam.IsEnabled) return;
        // One looked at those who run, far away from him, or sees his back.
        if (Chaser is { } catcher && (View is RunnersView or CreaseView || Onlooker.SeesBackOf(catcher.myCharacter)))
            Film.Cutter.CutTo(() => Director.LookInFace(catcher.myCharacter, catcher.Heading));
        else Director.Show(new FielderView(Director));
    }

    /// <summary>
    /// There is nobody left to throw it to: one looks at him, not at his back. Between walls a great stroke may only
    /// now be told: then its hero is the striker.
    /// </summary>
    public void ShowWhoIsContent()
    {
        if (View is RunnersView && !Outlook.Result.IsBoundary()) Film.Throw.LookAtWhoIsHome(Pivot.Position);
        if (View is not (FielderView or FaceView) || !UniCam.cam.IsEnabled || Outlook.Result.IsBoundary() && Match.IsOutdoor) return;
        if (Outlook.Result.IsBoundary())
        {
            if (View is not FaceView face || face.Hero != Striker) Director.LookAtBatter(Striker);
        }
        else if (!Film.Throw.LookAtWhoHasRun(Standpoints.Stumps(Match.Chase.mCurrentThrowBallEnd)) && View is not FaceView && Chaser is { } fielder)
            Director.LookInFace(fielder.myCharacter, fielder.Heading);
    }
}
