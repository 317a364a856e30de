using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Between walls a board tells what a great hit is worth: one sees the ball strike it, then those who cheer, then him who has done it.</summary>
internal sealed class BoardScene(UniCamController director) : Crew(director)
{
    /// <summary>So long one looks at the board when the ball has struck it. What flies on among the people above it is over there.</summary>
    private const float SecondsAtBoard = 0.8f, SecondsAmongPeople = 1.5f, SecondsOfImpact = 0.15f, SecondsOfStroke = 1.2f, SecondsAtGallery = 1.1f, SecondsAtHero = 1.5f;

    /// <summary>So long before the ball is there one looks at the board. Along the grass one sees it come, from above it falls into the picture.</summary>
    public float SecondsBefore => Match.ShotForce.IsloftedShot ? 0.42f : 0.75f;

    /// <summary>A board for four or six is hit, and nobody runs: whoever brings the ball back changes nothing.</summary>
    public bool HasDecided => !Match.IsOutdoor && Match.mScoreManager.mFirstWallHitResult.IsBoundary() && !AreRunning;

    public bool IsToCome => Match.mScoreManager.mIsCollisionAllowForActualBall && Match.mCurrentGamePlayState == GamePlayState.eBallInField;

    public float SecondsTo => Outlook.ForUs(MathF.Max(Match.mScoreManager.SecondsToHitPoint - Match.Ball.mCurrentBallInFieldTime, 0));

    /// <summary>Whatever a board gives or takes, one wants to have seen which it was.</summary>
    public bool IsWorthIt => !Match.IsOutdoor && Match.mScoreManager.mFirstWallHitResult != BallResult.eNone;

    /// <summary>So soon that one looks nowhere else before, and late enough to see it strike.</summary>
    public bool IsNext => IsToCome && IsWorthIt && SecondsTo > SecondsOfImpact && SecondsTo < SecondsBefore + SecondsOfImpact;

    /// <summary>Another picture before it would have to stay until it is struck.</summary>
    public bool IsSoon => IsToCome && IsWorthIt && SecondsTo < SecondsBefore + Onlooker.ShortestCut;

    /// <summary>A high ball that has come down before somebody's feet may still go on to a board: nobody has waited for that.</summary>
    public bool IsOverlooked => !isAwaited && IsNext && !Catch.IsTried && Match.Ball.mCurrentBallInFieldTime > SecondsOfStroke && Onlooker.MayCut;

    private bool isAwaited;

    private bool IsStrikersFace => View is FaceView face && face.Hero == Striker;

    public IEnumerable<Wait> Watch()
    {
        isAwaited = true;
        if (!IsNext)
        {
            // Whoever came into the picture so shortly before it would still be there when it strikes: one stays with the ball.
            if (!IsSoon && !IsStrikersFace && View is not HallShotView) Director.ShowThoseWhoWait();
            while (IsToCome && SecondsTo > SecondsBefore) yield return Wait.NextFrame;
            while (IsToCome && !Onlooker.MayCut) yield return Wait.NextFrame;
            if (!IsToCome) yield break;
        }
        Director.Show(new BoardView(Director));
        while (IsToCome) yield return Wait.NextFrame;
        // It may come back off the board into somebody's hands: that is what one wants to see then.
        var isCatch = Catch.IsTried;
        yield return Wait.Seconds(isCatch ? SecondsOfImpact : Match.Foresight.IsGone ? SecondsAmongPeople : SecondsAtBoard);
        while (!Onlooker.MayCut) yield return Wait.NextFrame;
        if (View is not BoardView) yield break;
        if (isCatch && Match.mCurrentGamePlayState == GamePlayState.eBallInField && Outlook.SecondsToGround > SecondsOfImpact)
            Director.Show(CatchView.Before(Director));
        else if (Outlook.IsBallOver) yield break;
        // He reaches for it already.
        else if (isCatch && Chaser is { } catcher) Director.LookInFace(catcher.myCharacter, catcher.Heading);
        else if (HasDecided) Director.Run(ShowJoy());
        else Director.ShowThoseWhoWait();
    }

    /// <summary>Those above the board, and him to whom they owe it.</summary>
    public IEnumerable<Wait> ShowJoy()
    {
        Film.IsAmongJoy = true;
        while (!Onlooker.MayCut) yield return Wait.NextFrame;
        if (Outlook.IsBallOver) yield break;
        // Painted people are a wall above a wall: one sees them behind him who has done it.
        if (!Onlooker.IsCrowdPainted)
        {
            Director.Show(new JoyView(Director));
            yield return Wait.Seconds(SecondsAtGallery);
            if (View is not JoyView || Outlook.IsBallOver) yield break;
        }
        Match.mBatsmanManager.Moods.EnjoyBoundary();
        if (!IsStrikersFace) Director.LookAtBatter(Striker);
        yield return Wait.Seconds(SecondsAtHero);
        while (!Onlooker.MayCut) yield return Wait.NextFrame;
        // There is still somebody who has to bring the ball back: meanwhile one sees how glad his partner is.
        if (View is FaceView && !Outlook.IsBallOver && Partner is { } partner) Director.LookAtBatter(partner);
    }

    /// <summary>The wall that the ball hits, and the way out through it: between there and the number on the board.</summary>
    public (Vector3 Place, Vector3 Outwards) WallOfHit(float height)
    {
        const float fromCorner = 6;
        var hall = Tables.Get<ArenaTable>("arena");
        var score = Match.mScoreManager;
        var seen = Vector3.Lerp(score.mHitPoint, hall.BoardAt(score.mHitPoint).Middle, 0.5f);
        var place = new Vector3(Math.Clamp(seen.X, fromCorner - hall.HalfWidth, hall.HalfWidth - fromCorner), height,
            Math.Clamp(seen.Z, hall.Back + fromCorner, hall.Front - fromCorner));
        return score.mFirstWallGameObjDirection switch
        {
            0 => (place with { X = -hall.HalfWidth }, -Vector3.UnitX),
            1 => (place with { X = hall.HalfWidth }, Vector3.UnitX),
            2 => (place with { Z = hall.Back }, -Vector3.UnitZ),
            _ => (place with { Z = hall.Front }, Vector3.UnitZ),
        };
    }
}
