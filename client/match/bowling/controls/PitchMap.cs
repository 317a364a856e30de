using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Where this bowler's last balls have landed, and what came of them: one sees what works, and what the batter has learned from it.</summary>
public sealed class PitchMap : Component
{
    private const int Most = 6, MostInPlace = 2;

    /// <summary>Metres across and along within which balls have landed in the same place, for an eye that looks down the pitch: their signs stand in a row.</summary>
    private static readonly Vector3 SamePlace = new(0.8f, 1, 1.5f);

    /// <summary>Canvas units beside the place; from sign to sign; and from the middle of the mark to where it hides no sign.</summary>
    private static readonly Vector2 Beside = new(38, -44), Next = new(42, 0), Mark = new(96, 54);

    private readonly List<(Label Sign, Vector3 Place)> balls = [];
    private CharacterId bowler;

    public PhysicsSceneManager Match { get; set; } = null!;

    private ExpectedBall expected = null!;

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
        for (var i = 0; i < balls.Count; i++)
        {
            var first = camera.ToCanvas(balls[i].Place) + Beside;
            var (aside, along) = (first.X - mark.X, (first.Y - mark.Y) / Mark.Y);
            // The row gives way to the mark, and comes back when that has passed.
            if (MathF.Abs(along) < 1 && MathF.Abs(aside) < Mark.X) first.X = mark.X + MathF.Max(aside, Mark.X * MathF.Sqrt(1 - along * along));
            balls[i].Sign.At = first + Next * CountIn(balls[i].Place, before: i);
        }
    }

    private int CountIn(Vector3 place, int before)
    {
        var count = 0;
        for (var i = 0; i < before; i++) if (balls[i].Place == place) count++;
        return count;
    }

    /// <summary>Once one has a ball to look back at.</summary>
    public void Explain()
    {
        var keys = Match.mGamePlayUIController.NewKeys;
        if (balls.Count > 0 && !keys.HasSpoken) keys.Introduce("pitch map", balls[^1].Sign, wait: 0.5f);
    }

    private void Note()
    {
        if (!Match.IsBowling) return;
        if (bowler != Match.CurrentBowler.GetMyCharacterId) Forget();
        bowler = Match.CurrentBowler.GetMyCharacterId;
        if (balls.Count == Most) Take(0);
        var (ball, result, runs) = (Match.Delivery.myBowlingData, Match.mScoreManager.currentBallResult, Match.mScoreManager.currentBallTotalRun);
        // The red of losses would be too dark within its dark rim.
        var sign = new Label(Object, result.IsOut() ? "W" : runs >= 4 ? $"<color=#FF8A7A>{runs}</color>" : runs.ToString(), Style.Heading, result.IsOut() ? Colour.Sun : Colour.White)
            { Place = Place.BottomLeft().About(0.5f, 0.5f), Outline = 6, Scale = 0.8f, TakesInput = false };
        var place = new Vector3(ball.pitchPointerPosx, 0, ball.pitchPointerPosz);
        var last = balls.FindLastIndex(each => ((each.Place - place) / SamePlace).Length() < 1);
        if (last >= 0) place = balls[last].Place;
        if (CountIn(place, balls.Count) == MostInPlace) Take(balls.FindIndex(each => each.Place == place));
        balls.Add((sign, place));
    }

    private void Take(int which)
    {
        balls[which].Sign.Destroy();
        balls.RemoveAt(which);
    }

    private void Forget()
    {
        while (balls.Count > 0) Take(0);
    }
}
