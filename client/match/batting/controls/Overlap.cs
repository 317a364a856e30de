using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>How well the scope lies over the red ball: the nearer their middles, the harder the shot.</summary>
public sealed class Overlap(BattingControllerOptionC controls) : BattingPart(controls)
{
    private const float LockPower = 80;

    private float power;
    private bool isLockShown;

    private static BattingTable Table => Tables.Get<BattingTable>("batting-controls");

    /// <summary>The quarter of the rim that the ball touches, from 1; 0 where it lies farther inside.</summary>
    public int EdgeZone { get; private set; }

    /// <summary>Where the ball was in the scope when the player hit.</summary>
    public Vector2 DotInScope { get; private set; }

    /// <summary>In percent.</summary>
    public float Power => power + AtWork.Striker.AddedPower;

    public bool IsWeak => power < 50;

    /// <summary>Share of its full size. A bowler's ball can make it smaller.</summary>
    public float ScopeScale => Table.ScaleFor(Striker.GetCharacterData.mBattingClass, Loft.IsOn && !IsTutorial) * AtWork.Striker.ScopeSize;

    public void BeginBall() => power = 0;

    /// <summary>A number tells of a ball that is seen. The bar stands there from the beginning, unless the bowler has taken its sense away.</summary>
    public void ShowPower() => Scope.IsReading = AtWork.View.ReadsPower && (Dot.IsActive || PowerReading.HasBar);

    /// <summary>Whether the ball lies in the scope; sets power and the quarter of the rim that it touches.</summary>
    public bool Read()
    {
        EdgeZone = 0;
        // The scope leaps when it has found the ball: that makes no stroke harder.
        var (scale, dot) = (ScopeScale, Dot.Width * Dot.Scale);
        var (radius, inner) = ((Table.OuterZone * scale + dot) / 2, (Table.InnerZone * scale + dot) / 2);
        var off = Scope.At - Dot.At;
        var distance = off.Length();
        if (Dot.IsActive) Scope.UpdateCrosshairColorBasedOnRedDotDistance(distance, radius, 2.5f * radius);
        var isInside = Scope.IsActive && Dot.IsActive && distance <= radius;
        if (!isInside) (power, isLockShown) = (Scope.LeastPower, false);
        else
        {
            if (distance > inner) EdgeZone = (off.X < 0, off.Y > 0) switch { (true, true) => 2, (true, false) => 1, (false, true) => 3, _ => 4 };
            ReadPower(distance, inner);
        }
        if (!Hand.IsHolding && !(IsSwipe && Hand.HasTaken)) return isInside;
        // Near the rim the bat finds only its edge, however much power the arm would have.
        Scope.Aim(isInside, EdgeZone, Power);
        if (Camera.Main is { } camera) Scope.BallAt = camera.ToCanvas(BallPosition);
        return isInside;
    }

    private void ReadPower(float distance, float radius)
    {
        var striker = AtWork.Striker;
        var (relaxed, least, most) = (striker.FullCircle * radius, striker.Rim, striker.Middle);
        power = BattingTable.PowerAt(distance, (radius, relaxed), (least, most));
        AutoAim.Ring = radius + (relaxed - radius) * (Math.Clamp(AutoAim.MostPower, least, most) - least) / MathF.Max(most - least, 1);
        power = MathF.Max(power, Scope.LeastPower);
        // Bat and pitch add to what he has hit, the least shot included.
        power *= striker.Power;
        if (AutoAim.IsOn) power = MathF.Min(power, Table.AutoPower.Most);
        if (power >= (AutoAim.IsOn ? AutoAim.MostPower : LockPower) && !isLockShown && Hand.IsHolding)
        {
            isLockShown = true;
            Scope.Punch(1 + 0.3f / ScopeScale, 0.2f).InRealTime();
            AutoAim.Cheer();
            HapticsController.CallOneShotHaptics(IsTutorial ? HapticsEvent.BattingTutorialOnCrossHairConnectStep : HapticsEvent.OnCrosshairLock);
        }
        else if (power <= Scope.LeastPower * striker.Power) isLockShown = false;
    }

    /// <summary>Now the stroke is played.</summary>
    public void Keep() => DotInScope = (Dot.At - Scope.At) / ScopeScale;
}
