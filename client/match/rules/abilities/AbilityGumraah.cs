/*
 * Shows a copy of the current bowler with its own ball on the other side of the wicket. Prepare
 * builds both and has to come first, as RunUp and LetGo rely on them. Until the run-up, OnUpdate
 * moves the copy whenever the real bowler changes sides. At eBowlerRunnerUp, On calls RunUp, whose
 * animation gets LetGo as its callback; from then on OnFixedStep moves the ball along Path. The
 * field flown holds the metres covered and is also the switch: zero means no flight.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A second bowler with a second ball comes from the other side of the wicket.</summary>
public sealed class AbilityGumraah : AbilityDecoyDelivery
{
    private Character? cloneFielder;
    private SceneObject? cloneBall;
    private FalseBall? look;
    private BowlerSide side;
    private float flown;
    private float? aside;

    public override BowlerStrength ForBowler(BowlerStrength own) => own with { BothSides = true };

    /// <summary>The power would give away which one is real.</summary>
    public override BallView ForView(BallView own) => own with { Deceives = true, FalseDot = predictedHitBallPos, ReadsPower = false };

    public override void On(GamePlayState state)
    {
        base.On(state);
        if (state == GamePlayState.eBowlerRunnerUp) RunUp();
        if (state < GamePlayState.eBallInField || cloneFielder == null) return;
        cloneFielder.OrNull()?.Object.Parent!.SetActive(false);
        cloneBall.OrNull()?.SetActive(false);
    }

    protected override void Prepare()
    {
        base.Prepare();
        // The character is loaded under this object, so moving or hiding this parent takes the
        // whole copy along.
        var place = new SceneObject("Second bowler", Match.Object) { LocalEuler = new Vector3(0, 180, 0) };
        Owned.Add(place);
        cloneFielder = Match.Sight.LoadCharacter(Match.CurrentBowler.GetMyCharacterId, place, CharacterRole.Fielder);
        cloneBall = new SceneObject("Second ball", Match.Object);
        look = cloneBall.Add<FalseBall>(look => look.Match = Match);
        Owned.Add(cloneBall);
        cloneFielder.AttachBallOnPrimaryHand(cloneBall);
        UpdateCloneCharPos();
        cloneFielder.PlayDirectAnimation(AnimIdForBowlerAndFielder.IdleWithBall, mirror: cloneFielder.IsCharacterLefty);
    }

    protected override Vector3 SecondPlace(Vector3 real)
    {
        // Share runs from 0 at X = 2 to 1 at X = -2, and the false mark shifts in the direction of
        // the middle: X = 1 gives 0.25, hence 0.28. Between -0.2 and 0.2 the striker's hand
        // decides. Z is mirrored about -7.2, so -5 becomes -9.4.
        var share = (real.X - 2) / -4;
        var toLeft = Match.StrikerIsLefty ? share <= 0.55f : share < 0.45f;
        return real with { X = real.X + (toLeft ? -Beside : Beside), Z = -14.4f - real.Z };
    }

    /// <summary>Metres between the two marks, across the pitch.</summary>
    private const float Beside = 0.72f;

    /// <summary>The real bowler may change his side until he runs.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        CrossOver();
        if (cloneFielder != null && side != Match.Innings.currentBowlerSide && Match.mCurrentGamePlayState < GamePlayState.eBowlerRunnerUp)
            UpdateCloneCharPos();
    }

    /// <summary>The twin's mark changes sides as the real one moves. It glides: whatever jumps can't be real.</summary>
    private void CrossOver()
    {
        const float seconds = 0.1f;
        if (clonePitchMarker is not { } mark) return;
        var (real, step) = (Match.Marker.PitchMarkerPosition.X, 2 * Beside * Time.Delta / seconds);
        var goal = mark.Place.X - real;
        // The distance to the real marker glides, not the place, so the mark follows without lag.
        // Crossing all 1.44 metres takes 0.1 seconds; the first call takes the goal at once.
        aside = aside is { } now ? now + Math.Clamp(goal - now, -step, step) : goal;
        mark.Place = mark.Place with { X = real + aside.Value };
    }

    protected override void OnFixedStep()
    {
        if (flown <= 0 || cloneBall is null) return;
        // The same speed as the real one.
        flown += Time.FixedDelta / MathF.Max(Match.Delivery.SecondsForMetre, 0.01f);
        // With pieces of 1 and 2 metres and flown at 1.5, 0.5 is left for the second, a quarter of
        // its way. Past the last point, or with an empty Path, the ball is hidden.
        var left = flown;
        for (var i = 1; i < Path.Count; i++)
        {
            var step = Vector3.Distance(Path[i - 1], Path[i]);
            if (left <= step)
            {
                cloneBall.Position = Vector3.Lerp(Path[i - 1], Path[i], left / MathF.Max(step, 0.001f));
                return;
            }
            left -= step;
        }
        flown = 0;
        cloneBall.SetActive(false);
    }

    private void RunUp()
    {
        // Renews Release for the side as it stands now, hence before DrawPath.
        UpdateCloneCharPos();
        DrawPath();
        cloneFielder!.PlayDirectAnimation(AnimIdForBowlerAndFielder.Bowling_RunnerUp,
            cloneFielder.ContactOf(AnimIdForBowlerAndFielder.Bowling_RunnerUp), LetGo);
    }

    private void UpdateCloneCharPos()
    {
        var bowler = Match.mFielderManager.mCurrentBowler!;
        side = Match.Innings.currentBowlerSide;
        var other = side == BowlerSide.eOverTheWicket ? BowlerSide.eRoundTheWicket : BowlerSide.eOverTheWicket;
        cloneFielder!.Object.Parent!.Position = bowler.GetBowlerInitialPos(other);
        Release = bowler.GetBowlersBallTrowPoint(other);
    }

    private void LetGo()
    {
        cloneFielder!.DetachBallFromHand(cloneBall!);
        look!.IsFlying = true;
        flown = 0.01f;
    }
}
