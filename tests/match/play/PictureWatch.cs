using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>Looks through the match's camera: is there a ball in flight or anybody to be seen, on the field or close by in the stands?</summary>
public static class PictureWatch
{
    /// <summary>The least share of the picture's height at which one sees a man.</summary>
    private const float Seen = 0.05f;

    public static bool ShowsSomething(PhysicsSceneManager match, Camera camera) =>
        (match.mCurrentGamePlayState is >= GamePlayState.eBowlerThrowBall and <= GamePlayState.eFielderReachedAtFieldPoint
            or GamePlayState.eFielderThrowBall && IsInView(camera, match.BallPosition))
        || match.mFielderManager.mTotalFielders.Exists(fielder => IsSeen(camera, fielder.myCharacter))
        || IsAtStands(match, camera) || IsAtBoard(match, camera) || IsAmongThoseItComesTo(match, camera) || IsSeen(camera, match.Striker)
        || IsSeen(camera, match.mBatsmanManager.mNonStrikerBatsman!.myCharacter);

    /// <summary>The ball is in the field or dead, and one sees only dots and backs. Right after a stroke one looks at it, and after the ball.</summary>
    public static bool IsDull(PhysicsSceneManager match, Camera camera)
    {
        const float secondsAtBat = 0.8f;
        return match.mCurrentGamePlayState is >= GamePlayState.eBallInField and not GamePlayState.eTransiction
            && match.Ball.mCurrentBallInFieldTime >= secondsAtBat && !TellsSomething(match, camera);
    }

    /// <summary>
    /// A face or a deed, not only a dot or a back: somebody fills a good part of the picture and doesn't turn away, or one is among those who cheer.
    /// </summary>
    private static bool TellsSomething(PhysicsSceneManager match, Camera camera)
    {
        const float large = 0.13f;
        return IsAtStands(match, camera) || IsAtRope(match, camera) || IsAtBoard(match, camera) || IsAtCatch(match, camera)
            || IsAmongThoseItComesTo(match, camera) || Everybody(match).Any(who => IsSeen(camera, who, large) && ShowsFace(camera, who));
    }

    /// <summary>A ball on its way to the rope, from so near that it is no speck.</summary>
    private static bool IsAtRope(PhysicsSceneManager match, Camera camera)
    {
        const float half = 3;
        return WillBeFour(match) && IsInView(camera, match.BallPosition) && Vector3.Distance(match.BallPosition, camera.Position) * camera.Rise < half;
    }

    /// <summary>It runs to the rope, and one looks elsewhere: whoever has hit it wants to see that.</summary>
    public static bool IsFourUnseen(PhysicsSceneManager match, Camera camera) => WillBeFour(match) && !IsBallSeen(match, camera);

    /// <summary>It rolls about in the field, and one sees neither it nor those who run for it, only somebody on his way: how near is he?</summary>
    public static bool IsChaseUnclear(PhysicsSceneManager match, Camera camera)
    {
        const float large = 0.13f;
        return match.mCurrentGamePlayState == GamePlayState.eBallInField && !match.Foresight.mIsHitBoundary && !IsInView(camera, match.BallPosition)
            && !Everybody(match).Any(who => IsBatter(match, who) && IsSeen(camera, who, large));
    }

    private static bool WillBeFour(PhysicsSceneManager match) => match.IsOutdoor
        && match.mCurrentGamePlayState == GamePlayState.eBallInField && match.Foresight.mIsHitBoundary
        && match.mScoreManager.ResultBehindNoBall == BallResult.eFour
        && new Vector2(match.BallPosition.X, match.BallPosition.Z).Length() < match.Fixture.GetCurrentStadiumSizeUnit;

    /// <summary>From the stands everybody on the field is a dot: it is worth it to sit there while the ball comes down, not before.</summary>
    private static bool IsAmongThoseItComesTo(PhysicsSceneManager match, Camera camera)
    {
        const float stands = 10, seconds = 1.1f, head = 1.1f, large = 0.3f;
        // Heads and hands before one, stretched for the ball that one sees come.
        if (IsInView(camera, match.BallPosition) && Game.All<CloseFans>().Any(fans =>
            fans.Shown.Any(fan => IsInView(camera, fan.At + Vector3.UnitY * head) && 1 / (Vector3.Distance(fan.At, camera.Position) * camera.Rise) > large)))
            return true;
        return (camera.Position with { Y = 0 }).Length() > match.Fixture.GetCurrentStadiumSizeUnit + stands
            && Vector3.Distance(match.BallPosition, camera.Position) < MathF.Max(match.ActualBody.Velocity.Length(), stands) * seconds;
    }

    /// <summary>
    /// Between walls a board tells what a great hit is worth: one sees the ball fly there and strike it, so large that its number fills the picture.
    /// </summary>
    private static bool IsAtBoard(PhysicsSceneManager match, Camera camera)
    {
        const float half = 7.5f, seconds = 0.6f;
        var (score, at) = (match.mScoreManager, match.BallPosition);
        return !match.IsOutdoor && score.mFirstWallHitResult != BallResult.eNone
            && Vector3.Distance(score.mHitPoint, camera.Position) * camera.Rise < half && IsInView(camera, score.mHitPoint)
            && (IsInView(camera, at) || Vector3.Distance(at, score.mHitPoint) < match.ActualBody.Velocity.Length() * seconds);
    }

    /// <summary>Where the ball has met a board, or will.</summary>
    public static bool IsBoardSeen(PhysicsSceneManager match, Camera camera) => IsInView(camera, match.mScoreManager.mHitPoint);

    /// <summary>One looks at whoever goes for the ball, and sees a batter who runs before him.</summary>
    public static bool IsChaserHidden(PhysicsSceneManager match, Camera camera)
    {
        const float large = 0.13f, halfOfHim = 0.35f, nearer = 0.4f;
        if (match.mCurrentGamePlayState != GamePlayState.eBallInField
            || match.mFielderManager.GetActiveFielder is not { myCharacter: { } chaser } || !IsSeen(camera, chaser, large))
            return false;
        var at = camera.Object.ToLocal(ChestOf(chaser));
        return Everybody(match).Any(who => IsBatter(match, who) && who.IsShown && camera.Object.ToLocal(ChestOf(who)) is var before
            && before.Z > 0.3f && before.Z < at.Z - nearer && MathF.Abs(before.X / before.Z - at.X / at.Z) < halfOfHim / before.Z);
    }

    /// <summary>Between walls: boards fill the picture that are so near that their numbers have faded.</summary>
    public static bool IsBeforeBareBoard(PhysicsSceneManager match, Camera camera)
    {
        const float near = 10;
        const int most = 9;
        if (match.IsOutdoor || match.mCurrentGamePlayState is < GamePlayState.eBallInField or GamePlayState.eTransiction) return false;
        var (hall, eye, bare) = (Tables.Get<ArenaTable>("arena"), camera.Object, 0);
        for (var aside = -2; aside <= 2; aside++)
            for (var up = -1; up <= 1; up++)
            {
                var way = eye.Forward + eye.Right * (0.4f * aside * camera.Rise * 16 / 9) + eye.Up * (0.6f * up * camera.Rise);
                var sight = way * hall.ToWall(eye.Position, way);
                if (sight.Length() < near && eye.Position.Y + sight.Y is > 0 and var height && height < hall.Gallery) bare++;
            }
        return bare >= most;
    }

    /// <summary>One sees somebody whose head, hand or foot is in the wall of a hall.</summary>
    public static bool IsInWall(PhysicsSceneManager match, Camera camera)
    {
        if (match.IsOutdoor) return false;
        var hall = Tables.Get<ArenaTable>("arena");
        return Visible(match, camera)
            .Any(who => Parts.Any(part => who.PlaceOf(part) is var at && (MathF.Abs(at.X) > hall.HalfWidth || at.Z < hall.Back || at.Z > hall.Front)));
    }

    private static readonly string[] Parts = ["Head", "Hold.L", "Hold.R", "Foot.L", "Foot.R"];

    /// <summary>The ball is in the air, and whoever wants to catch it is below it, both in one picture.</summary>
    private static bool IsAtCatch(PhysicsSceneManager match, Camera camera)
    {
        const float high = 2.5f, large = 0.1f;
        return match.Chase.IsCatchTried && match.BallPosition.Y > high && IsInView(camera, match.BallPosition)
            && match.mFielderManager.GetActiveFielder is { } catcher && IsSeen(camera, catcher.myCharacter, large);
    }

    /// <summary>Whoever is large enough that one sees what he does.</summary>
    public static IEnumerable<Character> Visible(PhysicsSceneManager match, Camera camera) => Everybody(match).Where(who => IsSeen(camera, who));

    /// <summary>It moves, and it is neither out of the picture nor so far away that it is a speck.</summary>
    public static bool IsBallSeen(PhysicsSceneManager match, Camera camera)
    {
        const float slowest = 2, ball = 0.12f, speck = 0.003f;
        return match.ActualBody.Velocity.Length() > slowest && IsInView(camera, match.BallPosition)
            && ball / (Vector3.Distance(match.BallPosition, camera.Position) * MathF.Tan(float.DegreesToRadians(camera.FieldOfView / 2))) > speck;
    }

    /// <summary>In words: the largest three, how large they are, and how far they turn away.</summary>
    public static string Tell(PhysicsSceneManager match, Camera camera) => string.Join(", ",
        Visible(match, camera).OrderByDescending(who => SizeOf(camera, who)).Take(3)
        .Select(who => FormattableString.Invariant($"{who.Object.Name} {who.CurrentState} {SizeOf(camera, who):0.00} {TurnOf(camera, who):0}°")));

    public static bool IsBatter(PhysicsSceneManager match, Character who) =>
        who == match.Striker || who == match.mBatsmanManager.mNonStrikerBatsman?.myCharacter;

    public static IEnumerable<Character> Everybody(PhysicsSceneManager match) =>
        match.mFielderManager.mTotalFielders.Select(static fielder => fielder.myCharacter).Append(match.Striker)
        .Append(match.mBatsmanManager.mNonStrikerBatsman!.myCharacter);

    /// <summary>One looks at whoever goes for the ball, from near, and his head is at the edge of the picture or beyond it.</summary>
    public static bool IsChaserCut(PhysicsSceneManager match, Camera camera)
    {
        const float large = 0.3f, edge = 0.9f;
        if (match.mCurrentGamePlayState is < GamePlayState.eBallInField or > GamePlayState.eFielderThrowBall || match.mTimelineManager.IsPlaying
            || match.mFielderManager.GetActiveFielder is not { myCharacter: { IsShown: true } chaser } || SizeOf(camera, chaser) < large)
            return false;
        return Parts.Any(part => IsInView(camera, chaser.PlaceOf(part))) && !IsInView(camera, chaser.PlaceOf("Head"), edge);
    }

    /// <summary>Whoever goes for the ball throws himself down, and one sees neither him nor the ball.</summary>
    public static bool IsDiveUnseen(PhysicsSceneManager match, Camera camera) =>
        match.mCurrentGamePlayState is >= GamePlayState.eBallInField and <= GamePlayState.eFielderFieldBall && !match.mTimelineManager.IsPlaying
        && match.mFielderManager.GetActiveFielder is { myCharacter: { } chaser } && chaser.CurrentState.Contains("Dive", StringComparison.Ordinal)
        && !IsSeen(camera, chaser) && !IsBallSeen(match, camera) && !TellsSomething(match, camera);

    /// <summary>Somebody large is half there, like a ghost.</summary>
    public static bool IsGhostSeen(PhysicsSceneManager match, Camera camera)
    {
        const float large = 0.25f;
        // A batter lets the ball be seen that comes to his body.
        return match.mCurrentGamePlayState >= GamePlayState.eBallInField
            && Visible(match, camera).Any(who => who.Object.GetBelow<ModelView>() is { Opacity: > 0.05f and < 0.95f } && SizeOf(camera, who) > large);
    }

    /// <summary>Whoever throws himself down shows neither face nor back, but a deed.</summary>
    private static bool ShowsFace(Camera camera, Character who)
    {
        const float mostAway = 110, lying = 0.8f;
        return TurnOf(camera, who) < mostAway || who.PlaceOf("Head").Y < lying && who.CurrentState.Contains("Dive", StringComparison.Ordinal);
    }

    /// <summary>Degrees from where he would look into the camera.</summary>
    private static float TurnOf(Camera camera, Character who)
    {
        var way = camera.Position - who.RootPosition;
        return MathF.Abs(Angles.Between(who.Facing, float.RadiansToDegrees(MathF.Atan2(way.X, way.Z))));
    }

    /// <summary>The ball has come to them, and one looks at them: from close by, where they are more than paint.</summary>
    public static bool IsAtStands(PhysicsSceneManager match, Camera camera)
    {
        const float gallery = 9;
        if (!match.mScoreManager.ResultBehindNoBall.IsBoundary() && !match.mScoreManager.mFirstWallHitResult.IsBoundary()) return false;
        // Between walls they sit above the boards.
        if (!match.IsOutdoor) return camera.Position.Y > gallery;
        var (at, ahead) = (camera.Position with { Y = 0 }, camera.Object.Forward);
        return at.Length() > match.Fixture.GetCurrentStadiumSizeUnit - 42 && Vector3.Dot(Vector3.Normalize(at), ahead) > 0.7f;
    }

    private static bool IsSeen(Camera camera, Character who, float least = Seen)
    {
        return who.IsShown && IsInView(camera, ChestOf(who)) && SizeOf(camera, who) > least;
    }

    private static Vector3 ChestOf(Character who) => who.RootPosition + Vector3.UnitY * 1.3f;

    /// <summary>Of the picture's height for each of his metres.</summary>
    public static float SizeOf(Camera camera, Character who) =>
        1 / (Vector3.Distance(ChestOf(who), camera.Position) * MathF.Tan(float.DegreesToRadians(camera.FieldOfView / 2)));

    /// <param name="share">Of the picture, from its middle to its edges.</param>
    private static bool IsInView(Camera camera, Vector3 point, float share = 1)
    {
        var at = camera.Object.ToLocal(point);
        var half = at.Z * MathF.Tan(float.DegreesToRadians(camera.FieldOfView / 2));
        return at.Z > 0.3f && MathF.Abs(at.Y) < half * share && MathF.Abs(at.X) < half * share * 16 / 9;
    }
}
