using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Finds the height at which loud words cover neither the ball nor the face of somebody who fills the picture, nor the board that was hit.</summary>
public sealed class FreeView(PhysicsSceneManager match)
{
    /// <summary>From the middle of the screen: the sky, above it all, and the lower half. Taunts lie below the last but two.</summary>
    private const float AboveTaunts = -96;

    private static readonly float[] Heights = [190, 270, AboveTaunts, -270, -350];

    /// <summary>Before the legs of a whole team that stands from edge to edge. The taunts lie beside it.</summary>
    private const float BeforeTeam = -350;

    /// <summary>Where somebody aims or bowls, only what lies above his hands is free.</summary>
    private const float AboveHands = 270;

    private readonly List<Character> people = [];
    private (Vector3 Hit, Vector3 Number) struck;

    private float Lowest => match.mCurrentGamePlayState is >= GamePlayState.eBowlingControlSelection and <= GamePlayState.eBowlerThrowBall ? AboveHands
        : match.mTauntSytem.IsOffering ? AboveTaunts
        : float.MinValue;

    /// <summary>The lower left corner is theirs.</summary>
    public bool HasTaunts => match.mTauntSytem.IsOffering;

    /// <summary>Metres from the neck to the middle of the head, and its radius.</summary>
    private const float Head = 0.2f, HeadRadius = 0.3f;

    /// <summary>Wherever he has it: some are tall, and some jump for joy.</summary>
    private static Vector3 HeadOf(Character who) => who.PlaceOf("Head") + Vector3.UnitY * Head;

    /// <summary>Units on the canvas: a smaller face is nobody's portrait.</summary>
    private const float Portrait = 26, AroundBall = 46;

    /// <summary>Hair that only brushes against words doesn't drive them across the picture and back.</summary>
    private static Vector2 Core(Vector2 words) => words with { Y = words.Y - 32 };

    /// <param name="now">Where the words are: they stay as long as nothing is behind them.</param>
    public float HeightFor(Vector2 words, float now)
    {
        if (Camera.Main is not { } camera) return now;
        if (now >= Lowest && IsFree(camera, Core(words), now)) return now;
        foreach (var height in Heights)
            if (height != now && height >= Lowest && IsFree(camera, words, height)) return height;
        return MathF.Max(now, Lowest);
    }

    /// <summary>Words in the lower half stand beside whoever fills the picture, not over his legs.</summary>
    /// <param name="now">They stay where they are as long as nobody is behind them.</param>
    public Vector2 PlaceFor(Vector2 words, Vector2 now)
    {
        if (Camera.Main is not { } camera) return now;
        if (match.mTimelineManager.ShowsBench) return new Vector2(0, BeforeTeam);
        var height = HeightFor(words, now.Y);
        // A face may reach from the top to the middle: then there is room beside it only.
        if (height > 0 && AboveTaunts >= Lowest && HasFace(camera, height == now.Y ? Core(words) : words, Middle(height))) height = AboveTaunts;
        return new Vector2(height > 0 ? height == now.Y ? now.X : 0 : BesideBody(camera, words.X, height, height == now.Y ? now.X : 0), height);
    }

    /// <summary>From the middle of the screen: words stand beside whoever is shown because of what he did, not over his chest.</summary>
    /// <param name="height">From the middle, too.</param>
    /// <param name="now">They stay where they are as long as nobody is behind them.</param>
    public float Aside(float width, float height, float now) => IsSomebodyShown && Camera.Main is { } camera ? BesideBody(camera, width, height, now) : 0;

    private float BesideBody(Camera camera, float width, float height, float now)
    {
        if (Portrayed(camera) is not { } body || Middle(height).Y > body.Top) return now;
        var (middle, half) = (body.Middle - Game.Service<Canvases>().Units.X / 2, body.Half + width / 2);
        if (MathF.Abs(now - middle) >= half) return now;
        // On the right lie the map of the field, the umpire's sign and the card of whoever is out.
        var (left, most) = (middle - half - Beside, (Game.Service<Canvases>().Units.X - width) / 2 - FromEdge);
        return left >= -most ? left : middle + half + Beside <= most ? middle + half + Beside : 0;
    }

    private const float Beside = 24, FromEdge = 90;

    /// <summary>Where on the canvas whoever is largest in the picture stands, half his width, and the top of his head.</summary>
    private (float Middle, float Half, float Top)? Portrayed(Camera camera)
    {
        const float shoulders = 1.9f;
        (float Middle, float Half, float Top)? found = null;
        foreach (var who in Everybody())
        {
            var head = HeadOf(who);
            if (!who.IsSeen || camera.ToScreen(head).Z < 0.5f) continue;
            var (at, radius) = (camera.ToCanvas(head), RadiusOf(camera, head));
            if (radius > Portrait && radius * shoulders > (found?.Half ?? 0) && at.X > 0 && at.X < Game.Service<Canvases>().Units.X)
                found = (at.X, radius * shoulders, at.Y + radius);
        }
        return found;
    }

    private static float RadiusOf(Camera camera, Vector3 head) =>
        Vector2.Distance(camera.ToCanvas(head), camera.ToCanvas(head + new Vector3(0, HeadRadius, 0)));

    private List<Character> Everybody()
    {
        people.Clear();
        foreach (var fielder in match.mFielderManager.mTotalFielders) people.Add(fielder.myCharacter);
        if (match.mBatsmanManager.mStrikerBatsman is { } striker) people.Add(striker.myCharacter);
        if (match.mBatsmanManager.mNonStrikerBatsman is { } other) people.Add(other.myCharacter);
        if (match.mTimelineManager.ShowsBench)
            foreach (var mate in match.mTimelineManager.TeamOnBench.Everybody) people.Add(mate);
        return people;
    }

    /// <summary>The picture has left the batter, who was seen from behind, for whoever goes for the ball.</summary>
    private bool HasLookedAway => match.mCurrentGamePlayState == GamePlayState.eBallInField && match.Ball.mCurrentBallInFieldTime > 1;

    private bool IsSomebodyShown =>
        match.mScoreManager.currentBallResult != BallResult.eNone || match.mCurrentGamePlayState > GamePlayState.eBallInField || HasLookedAway;

    /// <summary>Whether words there lie over the face of somebody who is shown because of what he did.</summary>
    /// <param name="aside">From the middle of the picture.</param>
    public bool HasFace(Vector2 words, float height, float aside = 0) =>
        IsSomebodyShown && Camera.Main is { } camera && HasFace(camera, words, Middle(height) + new Vector2(aside, 0));

    private bool IsFree(Camera camera, Vector2 words, float height)
    {
        var middle = Middle(height);
        return !HasFace(camera, words, middle) && (!IsBallWatched || !Covers(middle, words, camera, match.BallSeenAt, AroundBall))
            && !HidesStruckBoard(camera, words, middle);
    }

    /// <summary>Metres from the middle of a board to the rim of its number.</summary>
    private const float Number = 1.3f;

    /// <summary>The board that the ball has met is lit up to be read.</summary>
    private bool HidesStruckBoard(Camera camera, Vector2 words, Vector2 middle)
    {
        if (match.IsOutdoor || match.mScoreManager.mIsCollisionAllowForActualBall || match.mScoreManager.mFirstWallHitResult == BallResult.eNone) return false;
        var hit = match.mScoreManager.mHitPoint;
        if (hit != struck.Hit) struck = (hit, Tables.Get<ArenaTable>("arena").BoardAt(hit).Middle);
        var rim = camera.ToCanvas(struck.Number + Vector3.UnitY * Number);
        return Covers(middle, words, camera, struck.Number, Vector2.Distance(camera.ToCanvas(struck.Number), rim));
    }

    /// <summary>When somebody is out, whoever throws it into the air is to be seen, not the ball.</summary>
    private bool IsBallWatched => match.actualBall.IsActive && !match.mScoreManager.currentBallResult.IsOut();

    /// <summary>Whether words would lie over the ball.</summary>
    public bool HidesBall(Vector2 words, Vector2 at) =>
        Camera.Main is { } camera && IsBallWatched && Covers(Game.Service<Canvases>().Units / 2 + at, words, camera, match.BallSeenAt, AroundBall);

    private static Vector2 Middle(float height) => Game.Service<Canvases>().Units / 2 + new Vector2(0, height);

    private bool HasFace(Camera camera, Vector2 words, Vector2 middle)
    {
        foreach (var who in Everybody())
            if (Covers(camera, middle, words, who)) return true;
        return false;
    }

    private static bool Covers(Camera camera, Vector2 middle, Vector2 words, Character who)
    {
        // Others make room for whoever shows his face, and stand about unseen.
        if (!who.Object.IsActive || !who.IsSeen) return false;
        var head = HeadOf(who);
        if (camera.ToScreen(head).Z < 0.5f) return false;
        var radius = RadiusOf(camera, head);
        return radius > Portrait && Covers(middle, words, camera, head, radius);
    }

    private static bool Covers(Vector2 middle, Vector2 words, Camera camera, Vector3 point, float radius)
    {
        if (camera.ToScreen(point).Z < 0.5f) return false;
        var off = Vector2.Abs(camera.ToCanvas(point) - middle) - words / 2;
        return off.X < radius && off.Y < radius;
    }
}
