using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The turn runs by itself while the finger holds the mark; letting go fixes both. Then a column of bars gives the speed. One of them, with each ball
/// another one, is the bowler's special ball: he has to choose between that and his pace.
/// </summary>
public sealed class BowlingControllerOptionA : OlderBowling
{
    private BarMeter bars = null!;
    private TurnSweep sweep = null!;

    protected override WayStep Next => !IsPitchDecided ? PlaceMark("Hold and drag the mark. Let go to fix the turn")
        : new WayStep(bars.Column, HandAnimTutorial.HandAnimType.Hand_Hold,
            "Hold the bars: let go high for a fast ball, on <color=#7A3FD0>violet</color> for a special one, never on red");

    protected override (float Speed, bool IsFair) Standing => (bars.Speed, bars.Fault == 0);

    protected override void Build()
    {
        sweep = new TurnSweep(Match);
        bars = new BarMeter(Controls, MeterPlace, (speed, fault) =>
        {
            // Who likes the mark where it is need not touch it.
            if (!IsPitchDecided) OnMarkPlaced();
            return DecideSpeed(speed, fault, bars.IsSpecial);
        });
    }

    protected override void Begin()
    {
        sweep.Begin();
        bars.Begin(Match.AtWork.Bowler.Variations ? Match.Chance.Int(2, 8) : null);
    }

    protected override void Follow()
    {
        sweep.Advance(Time.Delta);
        bars.Advance(Time.Delta);
        Spin = sweep.Value;
    }

    protected override void OnMarkPlaced()
    {
        if (IsPitchDecided || Match.IsHeld) return;
        sweep.Stop();
        DecideSpin();
        DecidePitch();
    }

    protected override void OnKey(bool isDown)
    {
        if (!IsPitchDecided && isDown) OnMarkPlaced();
        else if (isDown) bars.Hold();
        else bars.LetGo();
    }
}
