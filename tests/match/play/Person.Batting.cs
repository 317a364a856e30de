using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

// With the bat: he chooses a side, holds whatever there is to hold, follows the ball if he has to, and hits when it is there.
public sealed partial class Person
{
    private const float Steady = 2.5f;

    private float? wanted;
    private float late;
    private Vector2 off;
    private bool mayLift, heeds, isGreedy, hasHit, hasSettled, hasRun, isPower;
    private double dotSeen, looksAt, warned;

    private static string Way => OlderWays.Batting[OlderWays.BattingChoice].Name;
    private bool IsSwipe => Match.Fixture.mCurrentBattingControlType == BattingControlType.SwipeToHit && Way == "SCOPE";

    private void BeginBatting()
    {
        (wanted, hasHit, hasSettled, hasRun, dotSeen, looksAt, warned) = (null, false, false, false, 0, 0, 0);
        late = Normal() * Skill.TimingError;
        off = new Vector2(Normal(), Normal()) * Skill.AimError;
        mayLift = chance.Float() < Skill.Judgement;
        heeds = chance.Float() < Skill.Judgement;
        isGreedy = chance.Float() < (1 - Skill.Judgement) * Skill.Greed;
    }

    private void Bat()
    {
        switch (Match.mCurrentGamePlayState)
        {
            case >= GamePlayState.eBowlingControlSelection and <= GamePlayState.eBowlerThrowBall when !hasHit && Match.BattingController is { } controls:
                if (wanted == null) Choose();
                if (!Settle(controls)) break;
                Hold();
                if (Match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall && IsTime) Hit();
                break;
            case GamePlayState.eBallInField when !hasRun: Run(); break;
        }
    }

    /// <summary>Between two fielders, in front of him; and into the air where nobody can catch it.</summary>
    private void Choose()
    {
        var covered = FielderCoverAreaGenerater.UpdateFielderCoverAngleRangeList(Match.mFielderManager.FieldPlaces);
        var gaps = FielderCoverAreaGenerater.GetGapAngleList(covered, static _ => true)
            .Where(static gap => MathF.Abs(Angles.Wrap(gap.Middle + 180) - 180) < 120).ToArray();
        var own = gaps.Length > 0 && chance.Float() < Skill.Judgement ? chance.Pick(gaps).Middle + chance.Float(-4, 4) : chance.Float(-110, 110);
        wanted = Angles.Wrap(Match.StrikerIsLefty ? 360 - own : own);
        var down = Match.mBatsmanManager.GetStrikerBatsmanPos + Zones.GetPosition(wanted.Value, 50);
        isPower = Match.AtWork.Striker.CanLift
            && (isGreedy || mayLift && Match.mFielderManager.FieldPlaces.All(fielder => Vector3.Distance(fielder, down) > 22));
    }

    /// <summary>Turns the shot to where he wants it, with the keys that turn it in every way; a swipe says it only in the end.</summary>
    private bool Settle(BattingController controls)
    {
        if (hasSettled) return true;
        if (Shown<Widget>(Way == "SCOPE" ? "left controls" : "older controls") is not { } keys || keys.At != Vector2.Zero) return false;
        var way = IsSwipe ? 0 : Angles.Wrap(wanted!.Value - controls.GetFinalDirectionAngle(false) + 180) - 180;
        Lean(Key.Left, Key.Right, MathF.Abs(way) > Steady ? way : 0);
        // Only a finger or a pull makes the shot of these longer.
        var isShort = Way is "DRAG" or "TWO STICKS" && controls.GetFinalHorizontalForce() < OlderWays.MostPower - 1;
        Lean(Key.Down, Key.Up, isShort ? 1 : 0);
        if (MathF.Abs(way) > Steady || isShort) return false;
        if (isPower && Way != "KEYS") Tap(Key.Shift);
        return hasSettled = true;
    }

    private void Hold()
    {
        if (Way == "KEYS")
        {
            if (Match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection) Tap(Key.Z);
            else TakeEasierSide();
            return;
        }
        if (Way == "SCOPE" && !IsSwipe && Match.mCurrentGamePlayState > GamePlayState.eBowlingControlSelection) TakeEasierSide();
        if (!isDown)
        {
            var place = Way switch
            {
                "DRAG" => new Vector2(900, 500),
                "TWO STICKS" => Shown<Widget>("crosshair")?.Middle,
                _ when IsSwipe => Shown<Widget>("scope stick")?.Middle,
                _ => Shown<Widget>("scope")?.Middle,
            };
            if (place is { } on) Touch(on, TouchPhase.Began);
        }
        else if (Way != "DRAG") FollowBall();
    }

    /// <summary>He reads that this ball is hard to hit there, and turns his shot away with the keys that he has for it.</summary>
    private void TakeEasierSide()
    {
        const float felt = 10;
        var angle = Match.BattingController!.GetFinalDirectionAngle(false);
        var isHard = Match.ShotForce.IsAgainstBall(angle, felt);
        if (!isHard) warned = 0;
        else if (warned == 0) warned = Time.Now;
        var turns = isHard && heeds && Time.Now >= warned + Reaction;
        if (Way != "KEYS") Lean(Key.Left, Key.Right, turns ? Game.First<BattingFeedbackController>()!.TurnToEasierSide(angle) ?? 0 : 0);
        else if (turns) Tap(Key.S);
    }

    /// <summary>Once he has seen the red ball his hand goes there, and never quite arrives.</summary>
    private void FollowBall()
    {
        const float haste = 0.12f;
        var (dot, scope) = Way == "SCOPE" ? (Shown<Widget>("dot"), Shown<Widget>("scope")) : (Shown<Widget>("ball pointer"), Shown<Widget>("control pointer"));
        if (dot == null || scope == null) return;
        if (dotSeen == 0) dotSeen = Time.Now;
        if (Time.Now >= dotSeen + Reaction) Touch(at + (dot.Middle + off - scope.Middle) * haste, TouchPhase.Moved);
    }

    private bool IsTime
    {
        get
        {
            var perfect = Match.StrokeTiming.GetTimingRange(BatsmanHitTiming.ePerfectTiming);
            return Match.BallPosition.Z <= (perfect.X + perfect.Y) / 2 - late / Match.Delivery.myBowlingData.finalSpeedValue;
        }
    }

    private void Hit()
    {
        hasHit = true;
        if (Way == "KEYS") Tap(isPower ? Key.V : Key.Z);
        else if (IsSwipe) Swipe();
        else if (isDown) Touch(at, TouchPhase.Ended);
    }

    /// <summary>With the other finger, where he wants it to go.</summary>
    private void Swipe()
    {
        var host = Game.Current.Host;
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(wanted!.Value + Normal() * 4));
        var from = new Vector2(960, 540);
        foreach (var (far, phase) in new[] { (0, TouchPhase.Began), (80, TouchPhase.Moved) })
            host.Touches.Add(new Touch(1, Game.Service<Canvases>().ToWindow(from + new Vector2(sin, cos) * far), phase));
    }

    /// <summary>He sees the colour of the key, and takes what is safe.</summary>
    private void Run()
    {
        if (Match.Foresight.mIsHitBoundary || Match.Chase.mCurrentFieldingState != FieldingState.eFielderDecided) return;
        if (looksAt == 0) looksAt = Time.Now + Reaction + (1 - Skill.Judgement) * chance.Float(0.2f, 0.8f);
        if (Time.Now < looksAt) return;
        hasRun = true;
        if (Match.Runs.SecondsToSpare > 0) Match.Runs.OnClickRunBnt();
    }
}
