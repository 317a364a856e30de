using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// Between walls a board tells what a great hit is worth: one sees the ball strike it, then those who cheer, then him who has done it.
public sealed partial class UniCamController
{
    /// <summary>So long one looks at the board when the ball has struck it. What flies on among the people above it is over there.</summary>
    private const float SecondsAtBoard = 0.8f, SecondsAmongPeople = 1.5f, SecondsOfImpact = 0.15f, SecondsAtGallery = 1.1f, SecondsAtHero = 1.5f;

    /// <summary>So long before the ball is there one looks at the board. Along the grass one sees it come, from above it falls into the picture.</summary>
    private float SecondsBeforeBoard => sceneManager.ShotForce.IsloftedShot ? 0.42f : 0.75f;

    /// <summary>A board for four or six is hit, and nobody runs: whoever brings the ball back changes nothing.</summary>
    private bool IsDecidedByWall => !sceneManager.IsOutdoor && sceneManager.mScoreManager.mFirstWallHitResult.IsBoundary()
        && !sceneManager.mBatsmanManager.IsAnyBatsmanOutsideCrease();

    private bool IsOnWayToBoard => sceneManager.mScoreManager.mIsCollisionAllowForActualBall
        && sceneManager.mCurrentGamePlayState == GamePlayState.eBallInField;

    private float SecondsToBoard => ForUs(MathF.Max(sceneManager.mScoreManager.SecondsToHitPoint - sceneManager.Ball.mCurrentBallInFieldTime, 0));

    private bool IsBoardWorthIt =>
        sceneManager.mScoreManager.mFirstWallHitResult is BallResult.eRun2 or BallResult.eRun3 or BallResult.eFour or BallResult.eSix;

    /// <summary>So soon that one looks nowhere else before, and late enough to see it strike.</summary>
    private bool IsBoardNext => IsOnWayToBoard && IsBoardWorthIt && SecondsToBoard > SecondsOfImpact && SecondsToBoard < SecondsBeforeBoard + SecondsOfImpact;

    /// <summary>Another picture before it would have to stay until it is struck.</summary>
    private bool IsBoardSoon => IsOnWayToBoard && IsBoardWorthIt && SecondsToBoard < SecondsBeforeBoard + ShortestCut;

    private IEnumerable<Wait> WatchBoard()
    {
        if (IsBoardNext) LookAtBoard();
        else
        {
            // Whoever came into the picture so shortly before it would still be there when it strikes: one stays with the ball.
            if (!IsBoardSoon && (follow != FollowWhat.Face || hero != sceneManager.Striker)) ShowThoseWhoWait();
            while (IsOnWayToBoard && SecondsToBoard > SecondsBeforeBoard) yield return Wait.NextFrame;
            while (IsOnWayToBoard && !MayCut) yield return Wait.NextFrame;
            if (!IsOnWayToBoard) yield break;
            LookAtBoard();
        }
        while (IsOnWayToBoard) yield return Wait.NextFrame;
        // It may come back off the board into somebody's hands: that is what one wants to see then.
        var isCatch = IsCatchTried;
        yield return Wait.Seconds(isCatch ? SecondsOfImpact : sceneManager.Foresight.IsGone ? SecondsAmongPeople : SecondsAtBoard);
        while (!MayCut) yield return Wait.NextFrame;
        if (isCatch && follow == FollowWhat.Board && sceneManager.mCurrentGamePlayState == GamePlayState.eBallInField && SecondsToGround > SecondsOfImpact)
        {
            LookAtWhoeverWaitsBelow();
            yield break;
        }
        if (follow != FollowWhat.Board || IsBallOver) yield break;
        if (isCatch && sceneManager.mFielderManager.GetActiveFielder is { } catcher)
        {
            // He reaches for it already.
            LookInFace(catcher.myCharacter, catcher.Heading);
            yield break;
        }
        if (IsDecidedByWall) Run(LookAtThoseWhoCheer());
        else ShowThoseWhoWait();
    }

    /// <summary>Those who run, or him who has hit it and looks after it.</summary>
    private void ShowThoseWhoWait()
    {
        if (sceneManager.mBatsmanManager.IsAnyBatsmanOutsideCrease()) ShowRunnersMeanwhile();
        else LookAtStriker();
    }

    /// <summary>The wall that the ball hits, and the way out through it.</summary>
    private (Vector3 Place, Vector3 Outwards) WallOfHit(float height)
    {
        const float fromCorner = 6;
        var hall = Tables.Get<ArenaTable>("arena");
        var score = sceneManager.mScoreManager;
        var place = new Vector3(Math.Clamp(score.mHitPoint.X, fromCorner - hall.HalfWidth, hall.HalfWidth - fromCorner), height,
            Math.Clamp(score.mHitPoint.Z, hall.Back + fromCorner, hall.Front - fromCorner));
        return score.mFirstWallGameObjDirection switch
        {
            0 => (place with { X = -hall.HalfWidth }, -Vector3.UnitX),
            1 => (place with { X = hall.HalfWidth }, Vector3.UnitX),
            2 => (place with { Z = hall.Back }, -Vector3.UnitZ),
            _ => (place with { Z = hall.Front }, Vector3.UnitZ),
        };
    }

    /// <summary>From so near that it is a wall, and that the ball comes over one's head.</summary>
    private void LookAtBoard()
    {
        const float away = 19.5f, beside = 4, eye = 2.4f, view = 33.5f, lowest = 3, highest = 8, below = 4;
        // What strikes it high up has to be in the picture, too.
        var hit = sceneManager.mScoreManager.mHitPoint.Y;
        var (place, outwards) = WallOfHit(Math.Clamp(hit, lowest, MathF.Max(highest, hit - below)));
        var along = Vector3.Cross(Vector3.UnitY, outwards);
        if (Vector3.Dot(along, place) > 0) along = -along;
        sight.End();
        pivot.SetParent(Object);
        pivot.Position = place;
        uniCam.PlaceAt((place - outwards * away + along * beside) with { Y = eye }, Vector3.Zero);
        uniCam.Frame(UniCamPropertyType.OnlyLookAt, pivot, Vector3.Zero, 0, 0, view);
        (follow, drift) = (FollowWhat.Board, outwards * 1.2f);
    }

    private void StayWithBoard()
    {
        uniCam.Object.Position += drift * Time.Delta;
        if (!IsOnWayToBoard && !sceneManager.Foresight.IsGone) pivot.Position = Vector3.Lerp(pivot.Position, BallAt, 0.03f);
    }

    private IEnumerable<Wait> LookAtThoseWhoCheer()
    {
        isAmongJoy = true;
        while (!MayCut) yield return Wait.NextFrame;
        if (IsBallOver) yield break;
        // Painted people are a wall above a wall: one sees them behind him who has done it.
        if (!IsCrowdPainted)
        {
            ShowGallery();
            yield return Wait.Seconds(SecondsAtGallery);
            if (follow != FollowWhat.Joy || IsBallOver) yield break;
        }
        sceneManager.mBatsmanManager.EnjoyBoundary();
        if (follow != FollowWhat.Face || hero != sceneManager.Striker) LookAtStriker();
        yield return Wait.Seconds(SecondsAtHero);
        while (!MayCut) yield return Wait.NextFrame;
        // There is still somebody who has to bring the ball back: meanwhile one sees how glad his partner is.
        if (follow == FollowWhat.Face && !IsBallOver && sceneManager.mBatsmanManager.mNonStrikerBatsman is { } partner) LookAtBatter(partner.myCharacter);
    }

    /// <summary>
    /// Those above the board that the ball has hit, or the nearest who hold with whoever has hit it there, between two of the pillars that carry the
    /// roof. One looks a little along their rows: from right before them they would be as flat as the board.
    /// </summary>
    private void ShowGallery()
    {
        const float below = 1.4f, into = 2.5f, height = 12.4f, view = 21, away = 10, beside = 5.5f, passes = 0.3f;
        var (wall, outwards) = WallOfHit(height);
        var along = Vector3.Cross(Vector3.UnitY, outwards);
        // Towards the middle there is room.
        if (Vector3.Dot(along, wall) > 0) along = -along;
        wall = WhereTheyCheer(wall, outwards);
        sight.End();
        pivot.SetParent(Object);
        pivot.Position = wall + outwards * into - along * passes;
        uniCam.PlaceAt(wall - outwards * away + along * (beside - passes) - Vector3.UnitY * below, Vector3.Zero);
        uniCam.Frame(UniCamPropertyType.OnlyLookAt, pivot, Vector3.Zero, 0, 0, view);
        (follow, drift) = (FollowWhat.Joy, outwards * 1.2f - along * 0.8f);
    }

    /// <summary>The middle between two pillars of the wall, which stand some eight metres from each other.</summary>
    private Vector3 WhereTheyCheer(Vector3 wall, Vector3 outwards)
    {
        const float least = 8;
        var hall = Tables.Get<ArenaTable>("arena");
        var seats = new GallerySeats(Tables.Get<PlaceTable>("places").Fans!["arena"], hall);
        var along = Vector3.Abs(Vector3.Cross(Vector3.UnitY, outwards));
        var (from, to) = along.X > 0 ? (-hall.HalfWidth, hall.HalfWidth) : (hall.Back, hall.Front);
        var count = (int)((to - from) / least);
        var between = (to - from) / count;
        return Enumerable.Range(0, count).Select(i => wall * (Vector3.One - along) + along * (from + (i + 0.5f) * between))
            .MinBy(place => Vector3.Distance(place, wall) + (HoldsWithBatters(place + outwards) ? 0 : to - from));

        bool HoldsWithBatters(Vector3 place) => Seating.SideOf((int)seats.Of(place).Seat) == (sceneManager.IsBatting ? 1 : -1);
    }
}
