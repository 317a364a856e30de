using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>From where one sees somebody's face, and nobody's back before it.</summary>
internal sealed class Portraits(UniCamController director) : Crew(director)
{
    /// <summary>Metres: whoever stands so near to him belongs to his picture.</summary>
    private const float CloseTo = 4;

    /// <summary>Shares of the usual way beside him and before him.</summary>
    private static readonly (float Beside, float Ahead)[] OnGrass = [(1, 1), (-1, 1), (2.4f, 1), (-2.4f, 1),
        (1.3f, 0.6f), (-1.3f, 0.6f), (4, 0.4f), (-4, 0.4f)],
        BetweenWalls = [(1, 1), (-1, 1), (1.5f, 0.5f), (-1.5f, 0.5f), (0.4f, 1.2f), (-0.4f, 1.2f), (0.15f, 1.2f), (1.5f, 0.25f),
            (-1.5f, 0.25f), (1.5f, 0.1f), (-1.5f, 0.1f)];

    private (float Beside, float Ahead)[] Ways => Match.IsOutdoor ? OnGrass : BetweenWalls;

    /// <summary>Height of the picture, in degrees.</summary>
    public float Height => Match.IsOutdoor ? 34 : 40;

    /// <summary>
    /// Between walls one looks along them, and up to the gallery: a man before a plain board is a dull picture. Whoever has caught it claps before his face.
    /// </summary>
    private (float Front, float Beside, float Height) UsualPlace =>
        Match.IsOutdoor ? (5.8f, 1.3f, 0.8f) : (4.2f, 3.4f, Outlook.Result == BallResult.eCatchOut ? 1.5f : 0.35f);

    private Vector3 UsualEye(Vector3 at, float heading, float beside = 1, float ahead = 1)
    {
        var turn = Angles.FromEuler(0, heading, 0);
        var right = Vector3.Transform(Vector3.UnitX, turn);
        // The side from which the stands are farther away: there is the field behind him, and the sky.
        var aside = right * (Vector3.Dot(right, at) > 0 ? -1 : 1);
        var (front, usual, height) = UsualPlace;
        return at + Vector3.Transform(Vector3.UnitZ, turn) * (front * ahead) + aside * (usual * beside) + Vector3.UnitY * height;
    }

    public Vector3 EyeFor(Character who, float heading) => EyeBefore(who, heading) ?? EyeBetween(who, heading);

    /// <summary>
    /// Nobody may look over his shoulder, or fill half of the picture with his back: then one looks from the other side, or more from beside him. So
    /// one does where a wall is right behind him.
    /// </summary>
    /// <returns>None when he has no picture for himself from anywhere.</returns>
    public Vector3? EyeBefore(Character who, float heading)
    {
        var (best, least) = ((Vector3?)null, int.MaxValue);
        foreach (var (beside, ahead) in Ways)
        {
            var eye = UsualEye(who.RootPosition with { Y = 0 }, heading, beside, ahead);
            if (!HasPictureForHimself(who, eye) || Vector3.Distance(Standpoints.OnField(eye), eye) > 0.1f) continue;
            var faults = (Standpoints.IsBeforeBareWall(who.RootPosition, eye) || GrowStumpsBefore(eye) ? 2 : 0) + (IsAnybodyCut(who, eye) ? 1 : 0);
            if (faults < least) (best, least) = (eye, faults);
            if (least == 0) break;
        }
        return best;
    }

    /// <summary>Somebody stands right beside him: both are in the picture, as far apart as they can be, and neither before the other.</summary>
    private Vector3 EyeBetween(Character who, float heading)
    {
        var (best, most) = (Standpoints.OnField(UsualEye(who.RootPosition with { Y = 0 }, heading)), -1f);
        foreach (var (beside, ahead) in Ways)
        {
            var eye = Standpoints.OnField(UsualEye(who.RootPosition with { Y = 0 }, heading, beside, ahead));
            var apart = 180f;
            IsAnybody(other =>
            {
                if (other != who && Vector3.Distance(other.RootPosition, who.RootPosition) < CloseTo)
                    apart = MathF.Min(apart, MathF.Abs(Angles.Between(Angles.YawOf(other.RootPosition - eye), Angles.YawOf(who.RootPosition - eye))));
                return false;
            });
            if (apart > most) (best, most) = (eye, apart);
        }
        return best;
    }

    /// <summary>Somebody stands right behind a wicket: from there it would rise between his legs.</summary>
    private bool GrowStumpsBefore(Vector3 eye)
    {
        const float close = 2.5f, wide = 0.55f;
        return IsAnybody(who => IsBehind(who.RootPosition, ThrowBallEnd.eWkEnd) || IsBehind(who.RootPosition, ThrowBallEnd.eBowlerEnd));

        bool IsBehind(Vector3 at, ThrowBallEnd end)
        {
            var (stumps, way) = (Standpoints.Stumps(end) with { Y = 0 }, (at - eye) with { Y = 0 });
            if (Vector3.Distance(stumps, at with { Y = 0 }) > close) return false;
            var (share, from) = (Vector3.Dot(stumps - eye, way) / way.LengthSquared(), eye with { Y = 0 });
            return share < 1 && Vector3.Distance(from + way * share, stumps) < wide;
        }
    }

    private bool IsAnybodyCut(Character who, Vector3 eye)
    {
        const float aspect = Standpoints.Aspect;
        var half = float.RadiansToDegrees(MathF.Atan(aspect * MathF.Tan(float.DegreesToRadians(Height / 2))));
        var portrait = new FacePicture(eye, who.RootPosition, Angles.YawOf(who.RootPosition - eye), half);
        return IsAnybody(other => other != who && portrait.Cuts(other.RootPosition));
    }

    private bool IsAnybody(Predicate<Character> such) => such(Striker) || Partner is { } partner && such(partner)
        || Match.mFielderManager.mTotalFielders.Exists(fielder => such(fielder.myCharacter));

    private bool HasPictureForHimself(Character who, Vector3 eye)
    {
        const float beside = 15, atLens = 3.4f, inView = 45;
        return !IsAnybody(Hides);

        bool Hides(Character other)
        {
            if (other == who) return false;
            var apart = MathF.Abs(Angles.Between(Angles.YawOf(other.RootPosition - eye), Angles.YawOf(who.RootPosition - eye)));
            return apart < beside && Vector3.Distance(other.RootPosition, who.RootPosition) < CloseTo
                || apart < inView && Vector3.Distance(other.RootPosition, eye with { Y = 0 }) < atLens;
        }
    }

    /// <summary>He has just grounded his bat, and will come back: until then one sees him from one side, and then from the other.</summary>
    public static bool IsAboutToTurn(Character batter) => batter.CurrentState == nameof(AnimIdForBatsman.ReachInsideCrease);

    /// <summary>Who has just come home, or begins to enjoy what he has done, is turning to the middle.</summary>
    /// <param name="isLast">There is time until he has turned.</param>
    public static float HeadingOfBatter(Character batter, bool isLast)
    {
        var turns = batter.CurrentState is nameof(AnimIdForBatsman.AnticipateRunRetreatWithDownBat) or BattersMoods.Enjoys || isLast && IsAboutToTurn(batter);
        return turns ? batter.RootPosition.Z < 0 ? 0 : 180 : batter.Facing;
    }

    /// <summary>Who waits at his stumps turns with the ball: his face will be where it goes. So will that of whoever begins to throw.</summary>
    public float HeadingOf(Character who)
    {
        var chase = Match.Chase;
        if (Chaser is { } thrower && who == thrower.myCharacter && who.CurrentState == chase.mFieldingAnimType.Throw().NameOf())
            return thrower.YawTo(Standpoints.Stumps(chase.mCurrentThrowBallEnd));
        if (who == Striker || who == Partner) return HeadingOfBatter(who, isLast: true);
        var turns = who == Match.CurrentBowler ? chase.mBowlerReachedNearStump
            : who == Match.mFielderManager.GetCurrentWK.myCharacter && chase.mWkReachedNearStump;
        return turns && Match.mCurrentGamePlayState == GamePlayState.eBallInField
            ? Angles.YawOf((Board.IsToCome && Board.IsWorthIt ? Match.mScoreManager.mHitPoint : Outlook.MeetingPoint) - who.RootPosition) : who.Facing;
    }
}
