using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// It is decided: now one looks at whoever has done it.
public sealed partial class UniCamController
{
    /// <summary>Metres a second that the camera comes nearer to a face, and past it.</summary>
    private const float Nearer = 0.45f, Past = 0.4f;

    /// <summary>Metres above the grass: above his head the score has room.</summary>
    private const float MiddleOfPicture = 1.45f;

    /// <summary>Metres from the middle of his picture to his head, and to where he ends; degrees beyond which he would be bent.</summary>
    private const float BelowHead = 0.1f, HalfOfHim = 1.6f, WidestOfMan = 58;

    /// <summary>Of the width of a picture in which two are to be seen.</summary>
    private const float ShareOfMap = 0.2f;

    /// <summary>Seconds of the game, and it is slow then.</summary>
    private const float SecondsOfStumping = 0.35f;

    /// <summary>Whose face it is.</summary>
    private Character? hero;

    private Vector3 drift;

    /// <summary>
    /// There is nobody left to throw it to: one looks at him, not at his back. Between walls a great stroke may only
    /// now be told: then its hero is the striker.
    /// </summary>
    public void OnFielderKeepsBall() => CutTo(ShowWhoIsContent);

    private void ShowWhoIsContent()
    {
        if (follow == FollowWhat.Runners && !Result.IsBoundary()) LookAtWhoIsHome(pivot.Position);
        if (follow is not (FollowWhat.Fielder or FollowWhat.Face) || !uniCam.cam.IsEnabled || Result.IsBoundary() && sceneManager.IsOutdoor) return;
        if (Result.IsBoundary())
        {
            if (follow != FollowWhat.Face || hero != sceneManager.Striker) LookAtStriker();
        }
        else if (follow != FollowWhat.Face && sceneManager.mFielderManager.GetActiveFielder is { } fielder) LookInFace(fielder.myCharacter, fielder.Heading);
    }

    /// <summary>He has just grounded his bat, and will come back: until then one sees him from one side, and then from the other.</summary>
    private static bool IsAboutToTurn(Character batter) => batter.CurrentState == nameof(AnimIdForBatsman.ReachInsideCrease);

    private void LookAtStriker() => LookAtBatter(sceneManager.Striker);

    /// <summary>Who has just come home, or begins to enjoy what he has done, is turning to the middle.</summary>
    /// <param name="isLast">There is time until he has turned.</param>
    private void LookAtBatter(Character batter, bool isLast = false)
    {
        // Nobody runs any more: he doesn't stand there like a picture.
        if (Result.IsBoundary()) sceneManager.mBatsmanManager.GoOnWaiting();
        LookInFace(batter, HeadingOfBatter(batter, isLast));
    }

    private static float HeadingOfBatter(Character batter, bool isLast)
    {
        var turns = batter.CurrentState is nameof(AnimIdForBatsman.AnticipateRunRetreatWithDownBat) or BatsmanManager.Enjoys
            || isLast && batter.CurrentState == nameof(AnimIdForBatsman.ReachInsideCrease);
        return turns ? batter.RootPosition.Z < 0 ? 0 : 180 : batter.Facing;
    }

    /// <summary>The keeper breaks the stumps. From beside them one sees gloves, bails and how far out the striker's foot is.</summary>
    public void OnStumping()
    {
        LookAcrossCrease();
        var keeper = sceneManager.mFielderManager.GetCurrentWK;
        this.After(SecondsOfStumping, () =>
        {
            if (follow == FollowWhat.Crease) LookInFace(keeper.myCharacter, keeper.Heading);
        });
    }

    /// <summary>It is over before one could look round: from beside the stumps one sees bat, ball and gloves at once.</summary>
    public void OnEdgeBehind() => LookAcrossCrease();

    private void LookAcrossCrease()
    {
        const float view = 42, around = 1.4f, aspect = 16f / 9, nearer = 0.55f;
        var (keeper, striker) = (sceneManager.mFielderManager.GetCurrentWK, sceneManager.Striker.RootPosition.Z);
        var (from, to) = (keeper.myCharacter.RootPosition.Z - around, MathF.Max(striker, -12.4f) + around);
        // The side to which the striker shows his face. At the right of the picture lies the map of the field.
        var side = sceneManager.StrikerIsLefty ? -1 : 1;
        if (side > 0) to += (to - from) * ShareOfMap;
        else from -= (to - from) * ShareOfMap;
        var away = (to - from) / 2 / (aspect * MathF.Tan(float.DegreesToRadians(view / 2)));
        sight.End();
        UniCamOnOff(true);
        pivot.SetParent(Object);
        pivot.Position = new Vector3(0, 0.9f, (from + to) / 2);
        uniCam.PlaceAt(pivot.Position + new Vector3(side * away, -0.3f, 0.6f), Vector3.Zero);
        uniCam.Frame(UniCamPropertyType.OnlyLookAt, pivot, Vector3.Zero, 0, 0, view);
        (follow, drift) = (FollowWhat.Crease, new Vector3(-side * nearer, 0, nearer / 2));
    }

    private void LookInFace(Character who, float heading)
    {
        hero = who;
        sceneManager.mFielderManager.ShowMood(who);
        UniCamOnOff(true);
        // While somebody picks it up in a corner, the runners are what one wants to see.
        if (IsBallOver || Result.IsOut() || !sceneManager.mBatsmanManager.IsAnyBatsmanOutsideCrease()) switchCam.OnCompleteCycle(0);
        var at = who.RootPosition with { Y = 0 };
        var eye = EyeBefore(who, heading) ?? EyeBetween(who, heading);
        uniCam.PlaceAt(eye, Vector3.Zero);
        pivot.SetParent(Object);
        pivot.Position = at + Vector3.UnitY * MiddleOfPicture;
        uniCam.Frame(UniCamPropertyType.OnlyLookAt, pivot, Vector3.Zero, 0, 0, ViewOfFace);
        var nearer = Vector3.Normalize((at - eye) with { Y = 0 });
        (follow, drift, rounds) = (FollowWhat.Face, nearer * Nearer + Vector3.Cross(Vector3.UnitY, nearer) * Past, 0);
    }

    /// <summary>
    /// Between walls one looks along them, and up to the gallery: a man before a plain board is a dull picture. Whoever has caught it claps before his face.
    /// </summary>
    private (float Front, float Beside, float Height) UsualPlace =>
        sceneManager.IsOutdoor ? (5.8f, 1.3f, 0.8f) : (4.2f, 3.4f, Result == BallResult.eCatchOut ? 1.5f : 0.35f);

    private Vector3 UsualEye(Vector3 at, float heading, float beside = 1, float ahead = 1)
    {
        var turn = Angles.FromEuler(0, heading, 0);
        var right = Vector3.Transform(Vector3.UnitX, turn);
        // The side from which the stands are farther away: there is the field behind him, and the sky.
        var aside = right * (Vector3.Dot(right, at) > 0 ? -1 : 1);
        var (front, usual, height) = UsualPlace;
        return at + Vector3.Transform(Vector3.UnitZ, turn) * (front * ahead) + aside * (usual * beside) + Vector3.UnitY * height;
    }

    /// <summary>
    /// Nobody may look over his shoulder, or fill half of the picture with his back: then one looks from the other side, or more from beside him. So
    /// one does where a wall is right behind him.
    /// </summary>
    /// <returns>None when he has no picture for himself from anywhere.</returns>
    private Vector3? EyeBefore(Character who, float heading)
    {
        var (best, least) = ((Vector3?)null, int.MaxValue);
        foreach (var (beside, ahead) in WaysToFace)
        {
            var eye = UsualEye(who.RootPosition with { Y = 0 }, heading, beside, ahead);
            if (!HasPictureForHimself(who, eye) || Vector3.Distance(OnField(eye), eye) > 0.1f) continue;
            var faults = (IsBeforeBareWall(who.RootPosition, eye) ? 2 : 0) + (IsAnybodyCut(who, eye) ? 1 : 0);
            if (faults < least) (best, least) = (eye, faults);
            if (least == 0) break;
        }
        return best;
    }

    /// <summary>The boards of a hall that are so near have no numbers any more: he would stand before nothing.</summary>
    private bool IsBeforeBareWall(Vector3 who, Vector3 eye)
    {
        const float near = 11;
        if (sceneManager.IsOutdoor) return false;
        var way = (who - eye) with { Y = 0 };
        return Tables.Get<ArenaTable>("arena").ToWall(eye, way) * way.Length() < near;
    }

    /// <summary>Shares of the usual way beside him and before him.</summary>
    private (float Beside, float Ahead)[] WaysToFace => sceneManager.IsOutdoor ? OnGrass : BetweenWalls;

    private static readonly (float Beside, float Ahead)[] OnGrass = [(1, 1), (-1, 1), (2.4f, 1), (-2.4f, 1),
        (1.3f, 0.6f), (-1.3f, 0.6f), (4, 0.4f), (-4, 0.4f)],
        BetweenWalls = [(1, 1), (-1, 1), (1.5f, 0.5f), (-1.5f, 0.5f), (0.4f, 1.2f), (-0.4f, 1.2f), (0.15f, 1.2f), (1.5f, 0.25f),
            (-1.5f, 0.25f), (1.5f, 0.1f), (-1.5f, 0.1f)];

    /// <summary>Somebody stands right beside him: both are in the picture, as far apart as they can be, and neither before the other.</summary>
    private Vector3 EyeBetween(Character who, float heading)
    {
        var (best, most) = (OnField(UsualEye(who.RootPosition with { Y = 0 }, heading)), -1f);
        foreach (var (beside, ahead) in WaysToFace)
        {
            var eye = OnField(UsualEye(who.RootPosition with { Y = 0 }, heading, beside, ahead));
            var apart = 180f;
            IsAnybody(other =>
            {
                if (other != who && Vector3.Distance(other.RootPosition, who.RootPosition) < CloseTo)
                    apart = MathF.Min(apart, MathF.Abs(Angles.Between(YawOf(other.RootPosition - eye), YawOf(who.RootPosition - eye))));
                return false;
            });
            if (apart > most) (best, most) = (eye, apart);
        }
        return best;
    }

    /// <summary>Metres.</summary>
    private const float CloseTo = 4;

    /// <summary>Height of a face's picture, in degrees.</summary>
    private float ViewOfFace => sceneManager.IsOutdoor ? 34 : 40;

    private bool IsAnybodyCut(Character who, Vector3 eye)
    {
        const float aspect = 16f / 9;
        var half = float.RadiansToDegrees(MathF.Atan(aspect * MathF.Tan(float.DegreesToRadians(ViewOfFace / 2))));
        var portrait = new FacePicture(eye, who.RootPosition, YawOf(who.RootPosition - eye), half);
        return IsAnybody(other => other != who && portrait.Cuts(other.RootPosition));
    }

    private bool IsAnybody(Predicate<Character> such) => such(sceneManager.Striker)
        || sceneManager.mBatsmanManager.mNonStrikerBatsman is { } partner && such(partner.myCharacter)
        || sceneManager.mFielderManager.mTotalFielders.Exists(fielder => such(fielder.myCharacter));

    private bool HasPictureForHimself(Character who, Vector3 eye)
    {
        const float beside = 15, atLens = 3.4f, inView = 45;
        return !IsAnybody(Hides);

        bool Hides(Character other)
        {
            if (other == who) return false;
            var apart = MathF.Abs(Angles.Between(YawOf(other.RootPosition - eye), YawOf(who.RootPosition - eye)));
            return apart < beside && Vector3.Distance(other.RootPosition, who.RootPosition) < CloseTo
                || apart < inView && Vector3.Distance(other.RootPosition, eye with { Y = 0 }) < atLens;
        }
    }

    /// <summary>Degrees a second at which one walks round him.</summary>
    private float rounds;

    /// <summary>He turns his back on us: one goes round him until one sees his face.</summary>
    private void GoRoundHero()
    {
        const float turnedAway = 45, fastest = 130, share = 0.12f, rightBehind = 130;
        if (hero.OrNull() is not { } who) return;
        var away = (uniCam.Position - who.RootPosition) with { Y = 0 };
        var left = Angles.Between(YawOf(away), who.Facing);
        // From right behind him both ways are as long: one goes on, and does not turn back halfway.
        var side = MathF.Abs(left) > rightBehind && rounds != 0 ? rounds : left;
        rounds += share * ((MathF.Abs(left) > turnedAway ? MathF.CopySign(fastest, side) : 0) - rounds);
        if (MathF.Abs(rounds) < 1) return;
        var place = who.RootPosition with { Y = uniCam.Position.Y } + Vector3.Transform(away, Angles.FromEuler(0, rounds * Time.Delta, 0));
        // Along a wall one glides: to stop there and to go on would make the picture tremble.
        uniCam.Object.Position = sceneManager.IsOutdoor ? place : Vector3.Clamp(place, NearCorner, FarCorner);
    }

    private void StayWithHero()
    {
        uniCam.Object.Position += drift * Time.Delta;
        GoRoundHero();
        if (hero.OrNull() is not { } who) return;
        // Whoever jumps for joy takes the picture with him, and where a wall leaves little room it is as wide as he needs it.
        pivot.Position = Vector3.Lerp(pivot.Position, who.RootPosition with { Y = MathF.Max(MiddleOfPicture, who.PlaceOf("Head").Y - BelowHead) }, 0.12f);
        var all = MathF.Min(float.RadiansToDegrees(2 * MathF.Atan(HalfOfHim / MathF.Max(Vector3.Distance(pivot.Position, uniCam.Position), 0.1f))),
            WidestOfMan);
        uniCam.cam.FieldOfView += 0.08f * (MathF.Max(uniCam.fov, all) - uniCam.cam.FieldOfView);
        // He has ended what he did, and would stand there like a picture of himself.
        if (who.IsIdle && !sceneManager.mBatsmanManager.IsAnyBatsmanOutsideCrease()) sceneManager.mBatsmanManager.GoOnWaiting();
        sceneManager.mFielderManager.ShowMood(who);
    }
}
