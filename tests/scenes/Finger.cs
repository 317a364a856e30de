using System.Numerics;
using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>
/// Plays on the real controls of a match as a newcomer would: it holds the stick, covers the ball, and lets go in time; it
/// pulls the ball down, and lets go on green.
/// </summary>
public sealed class Finger : GameSystem
{
    private const int Id = 5;

    private Vector2 at;
    private bool isDown;
    private double since;

    public PhysicsSceneManager? Match { get; set; }

    /// <summary>HIT=eEarlyTiming and OFF=300 let him fail: too early, or so far beside the ball.</summary>
    private BatsmanHitTiming When { get; } = Enum.TryParse<BatsmanHitTiming>(Environment.GetEnvironmentVariable("HIT"), out var when)
        ? when : BatsmanHitTiming.ePerfectTiming;

    private Vector2 OffBy { get; } = new(float.TryParse(Environment.GetEnvironmentVariable("OFF"), out var off) ? off : 0, 0);

    /// <summary>
    /// RUN=Leaf: he runs as soon as the key is green, again and again, and dives when he is called to. RUN=Sun runs as
    /// well when it gets close, RUN=Cherry always.
    /// </summary>
    private Role? Runs { get; } = Enum.TryParse<Role>(Environment.GetEnvironmentVariable("RUN"), out var boldest) ? boldest : null;

    /// <summary>LOFT=1: he lifts the ball.</summary>
    private bool Lifts { get; } = Environment.GetEnvironmentVariable("LOFT") == "1";

    private double tapped;

    private void TapRunKeys()
    {
        if (Time.RealNow < tapped + 0.7 || Game.All<RoundKey>().LastOrDefault(key => key is { IsActive: true, IsEnabled: true, Text: "RUN" or "DIVE" }
            && (key.Text == "DIVE" ? key.IsLit : key.Role == Role.Leaf || Runs == Role.Cherry || key.Role == Runs)) is not { } key)
            return;
        tapped = Time.RealNow;
        key.Click();
    }

    public override void Poll()
    {
        if (Match?.mBatsmanManager.mStrikerBatsman == null) return;
        if (Runs != null && Match.IsBatting) TapRunKeys();
        if (Match.IsBatting) Bat(Match);
        else Bowl(Match);
    }

    private void Bat(PhysicsSceneManager match)
    {
        // He looks on for a while, and then holds his stick until the ball is there.
        if (match.mCurrentGamePlayState < GamePlayState.eBowlingControlSelection) since = Time.Now;
        if (Lifts && Time.Now > since + 0.8 && Game.All<RoundKey>()
            .FirstOrDefault(static key => key is { IsActive: true, IsLit: false, Text: "LOFT" }) is { } loft)
            loft.Click();
        var isTime = match.mCurrentGamePlayState is >= GamePlayState.eBowlingControlSelection and <= GamePlayState.eBowlerThrowBall;
        if (!isDown && isTime && Time.Now > since + 1.5 && Hand.Find("scope stick").IsActive)
            Touch(Hand.Find(Sticks.AreInHand || match.Fixture.mCurrentBattingControlType == BattingControlType.SwipeToHit ? "scope stick" : "scope").Middle,
                TouchPhase.Began);
        else if (isDown && (match.mCurrentGamePlayState < GamePlayState.eBowlerThrowBall || isTime && !Hand.Find("dot").IsActive))
            Touch(at, TouchPhase.Stationary);
        else if (isDown && (!isTime || match.BallPosition.Z <= match.StrokeTiming.GetTimingRange(When).X - 0.05f))
        {
            if (match.Fixture.mCurrentBattingControlType == BattingControlType.SwipeToHit) Swipe();
            else Touch(at, TouchPhase.Ended);
        }
        else if (isDown) Touch(at + (Hand.Find("dot").Middle - Hand.Find("scope").Middle + OffBy) * 0.25f, TouchPhase.Moved);
    }

    /// <summary>With another finger, through the covers.</summary>
    private void Swipe()
    {
        var touches = Game.Current.Host.Touches;
        touches.RemoveAll(static touch => touch.Id == Id + 1);
        var way = swiped < 6 ? new Vector2(500 + 20 * swiped, 500 + 25 * swiped) : new Vector2(600, 625);
        touches.Add(new Touch(Id + 1, Game.Service<Canvases>().ToWindow(way),
            swiped == 0 ? TouchPhase.Began : swiped < 6 ? TouchPhase.Moved : TouchPhase.Ended));
        if (++swiped <= 6) return;
        swiped = 0;
        Touch(at, TouchPhase.Ended);
    }

    private int swiped;

    /// <summary>Looks on for a while, then pulls the ball down and lets go on a safe field.</summary>
    private void Bowl(PhysicsSceneManager match)
    {
        if (match.mCurrentGamePlayState != GamePlayState.eBowlingControlSelection || Hand.Find("bowling ball") is not { IsActive: true } ball)
            (since, isDown) = (Time.Now, false);
        else if (!isDown && Time.Now > since + 2) Touch(ball.Middle, TouchPhase.Began);
        else if (isDown && Time.Now > since + 3.5 && ((NeedleMeter)Hand.Find("needle")).Field == NeedleField.Safe) Touch(at, TouchPhase.Ended);
        else if (isDown) Touch(at with { Y = MathF.Max(at.Y - 4, 60) }, TouchPhase.Moved);
    }

    private void Touch(Vector2 to, TouchPhase phase)
    {
        (at, isDown) = (to, phase != TouchPhase.Ended);
        var touches = Game.Current.Host.Touches;
        touches.RemoveAll(static touch => touch.Id == Id);
        touches.Add(new Touch(Id, Game.Service<Canvases>().ToWindow(to), phase));
    }
}
