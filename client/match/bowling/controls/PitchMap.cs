using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Where this bowler's last balls have landed, each with the sign that it has on his card: one sees what works, and what the batter has learned from it.
/// </summary>
public sealed class PitchMap : Component
{
    private const int Most = 3;
    private const float SignSize = 46, Aside = 6;

    /// <summary>What is left of a sign for each ball that came after it.</summary>
    private const float Older = 0.8f;

    /// <summary>Canvas units from the middle of the mark to where it hides no sign, and the same for the arrow that stands on it.</summary>
    private static readonly Vector2 Mark = new(96, 54), Arrow = new(48, 125);

    /// <summary>Metres across and along within which a ball lies on another one, for an eye that looks down the pitch: then only the last one counts.</summary>
    private static readonly Vector3 SamePlace = new(0.45f, 1, 1.6f);

    private readonly List<(BallSign Sign, Vector3 Place)> balls = [];
    private CharacterId bowler;
    private ExpectedBall expected = null!;

    public PhysicsSceneManager Match { get; set; } = null!;

    /// <summary>Who holds the ball has chosen: now he watches the needle.</summary>
    public bool IsRead { get; set; } = true;

    protected override void OnCreated()
    {
        expected = new ExpectedBall(Object, Match);
        Match.BallScored += Note;
    }

    /// <summary>The next ball begins.</summary>
    protected override void OnEnabled() => expected.Tell();

    protected override void OnDestroyed() => Match.BallScored -= Note;

    /// <summary>The camera has moved to the other side of the wicket, or come back to the pitch.</summary>
    protected override void OnLateUpdate()
    {
        if (Camera.Main is not { } camera) return;
        expected.Compare(camera);
        var mark = camera.ToCanvas(Match.Trajectory.P3);
        // The newest one has its place, and the others stand beside it.
        for (var i = balls.Count - 1; i >= 0; i--)
        {
            var (sign, place) = balls[i];
            sign.At = camera.ToCanvas(place);
            // It gives way to the mark, and comes back when that has passed.
            var off = sign.At - mark;
            var rim = RimAt(off.Y);
            var isLeft = off.X < -SignSize / 2;
            if (MathF.Abs(off.X) < rim) sign.At = sign.At with { X = mark.X + (isLeft ? -rim : rim) };
            while (IsOnNewer(i)) sign.At += new Vector2(isLeft ? -Aside : Aside, 0);
            // What a hint points at stays as long as the hint.
            sign.Opacity += ((IsRead || VanishTextPopUp.Instance.IsTelling(sign) ? MathF.Pow(Older, balls.Count - 1 - i) : 0) - sign.Opacity) * 0.25f;
        }
    }

    private bool IsOnNewer(int which)
    {
        for (var i = which + 1; i < balls.Count; i++)
            if (Vector2.Distance(balls[i].Sign.At, balls[which].Sign.At) < SignSize) return true;
        return false;
    }

    private static float RimAt(float above)
    {
        var along = above / Mark.Y;
        var ofMark = MathF.Abs(along) < 1 ? Mark.X * MathF.Sqrt(1 - along * along) : 0;
        return above > 0 && above < Arrow.Y ? MathF.Max(ofMark, Arrow.X) : ofMark;
    }

    private static bool IsSame(Vector3 one, Vector3 other) => ((one - other) / SamePlace).Length() < 1;

    /// <summary>A hint beside the pitch says what the signs mean.</summary>
    public bool IsExplained => balls.Exists(static ball => VanishTextPopUp.Instance.IsTelling(ball.Sign));

    /// <summary>Once one has a ball to look back at.</summary>
    public void Explain()
    {
        var keys = Match.mGamePlayUIController.NewKeys;
        if (balls.Count > 0 && !keys.HasSpoken) keys.Introduce("pitch map", balls[^1].Sign, wait: 0.5f);
    }

    private void Note()
    {
        if (!Match.IsBowling) return;
        while (bowler != Match.CurrentBowler.GetMyCharacterId && balls.Count > 0) Take(0);
        bowler = Match.CurrentBowler.GetMyCharacterId;
        var (ball, score) = (Match.Delivery.myBowlingData, Match.mScoreManager);
        var place = new Vector3(ball.pitchPointerPosx, 0, ball.pitchPointerPosz);
        if (balls.FindIndex(each => IsSame(each.Place, place)) is var same and >= 0) Take(same);
        else if (balls.Count == Most) Take(0);
        balls.Add((new BallSign(Object) { Place = Place.BottomLeft().About(0.5f, 0.5f), Size = new(SignSize),
            Kind = HudDisplayScript.Sign(score.currentBallResult, score.currentBallTotalRun), TakesInput = false }, place));
    }

    private void Take(int which)
    {
        balls[which].Sign.Destroy();
        balls.RemoveAt(which);
    }
}
