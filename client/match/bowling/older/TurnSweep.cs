namespace Quorvale;

/// <summary>The turn of the ball runs by itself from one end of what the bowler can do to the other, until somebody stops it.</summary>
internal sealed class TurnSweep(PhysicsSceneManager match)
{
    private const float FillTime = 0.9f;

    private float from, to, passed;

    /// <summary>His own turn, and the other one; those who bowl on the seam have none.</summary>
    public (float Stock, float Other) Ends { get; private set; }

    public float Value { get; private set; }
    public bool IsRunning { get; private set; }

    public void Begin()
    {
        var stock = match.Delivery.BallMovement.SpinDominantSide == 0 ? 1 : -1;
        Ends = (stock, match.CurrentBowler.GetMyBowllingClass.IsSpinBowlingClass() ? -stock : 0);
        (from, to, passed, Value, IsRunning) = (0, stock, 0, 0, true);
    }

    public void Stop() => IsRunning = false;

    public void Advance(float seconds)
    {
        if (!IsRunning) return;
        passed += seconds / SecondsFor(MathF.Abs(to - from));
        for (; passed >= 1; passed--) (from, to) = (to, to == Ends.Stock ? Ends.Other : Ends.Stock);
        Value = float.Lerp(from, to, passed);
    }

    /// <summary>Short ways are run more slowly, so that they can be hit.</summary>
    private static float SecondsFor(float way) => way >= 1 ? way * FillTime : MathF.Max(way * (4 * FillTime - 3 * FillTime * way), 0.1f);

    /// <summary>What the ends are called.</summary>
    public (string Stock, string Other) Names => match.CurrentBowler.GetMyBowllingStyle switch
    {
        BowllingStyle.eOffCutter => ("OffCutter", ""), BowllingStyle.eLegSpiner => ("LegSpin", "Googly"),
        BowllingStyle.eOffSpiner => ("OffSpin", "Doosra"), _ => ("LegCutter", ""),
    };
}
