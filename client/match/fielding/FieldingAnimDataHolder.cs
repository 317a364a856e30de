using static Quorvale.AnimIdForBowlerAndFielder;

namespace Quorvale;

/// <summary>What is known of the fielders' animations. Each attempt is followed by its outcomes, in this order.</summary>
public static class FieldingAnimDataHolder
{
    public static AnimIdForBowlerAndFielder Miss(this AnimIdForBowlerAndFielder attempt) => attempt + 1;
    public static AnimIdForBowlerAndFielder Success(this AnimIdForBowlerAndFielder attempt) => attempt + 2;
    public static AnimIdForBowlerAndFielder Throw(this AnimIdForBowlerAndFielder attempt) => attempt + 3;
    public static AnimIdForBowlerAndFielder Settle(this AnimIdForBowlerAndFielder attempt) => attempt + 4;
    public static AnimIdForBowlerAndFielder Celebration(this AnimIdForBowlerAndFielder attempt) => attempt + 5;

    /// <summary>Both hands close around a ball that has not touched the ground.</summary>
    public static bool IsCatch(this AnimIdForBowlerAndFielder attempt) => (int)attempt is 531 or 537 or 543 or 549 or 555 or 561 or 567 or 598
        or 604 or 610 or 616 or 622 or 628 or 634 or 640 or 676 or 682 or 688;

    /// <summary>The ball is stopped first and picked up after.</summary>
    public static bool IsSecondAttempt(this AnimIdForBowlerAndFielder attempt) =>
        (int)attempt is 583 or 588 or 593 or 646 or 656 or 661 or 666 or 671 or 694 or 699 or 704;

    public static bool IsBoundarySave(this AnimIdForBowlerAndFielder attempt) => attempt.IsSecondAttempt() && (int)attempt != 646;

    public static bool IsDivingCatch(this AnimIdForBowlerAndFielder attempt) => (int)attempt is 531 or 537 or 543 or 549 or 555 or 598 or 640;

    /// <summary>How he lets go of the ball when he cheers: thrown high, tossed up, or dropped by who lies on the grass.</summary>
    public static float PushAfterCatch(this AnimIdForBowlerAndFielder attempt) => (int)attempt switch
    {
        555 => 15,
        604 or 610 or 616 or 622 or 628 => -4,
        _ => 10,
    };

    /// <summary>Too low for a ball that has just come down.</summary>
    public static bool IsLowPickUp(this AnimIdForBowlerAndFielder attempt) => (int)attempt is 501 or 506 or 521 or 526 or 531 or 583 or 588 or 656 or 661;

    /// <summary>He throws over his shoulder, with his back to the stumps.</summary>
    public static bool ThrowsBackwards(this AnimIdForBowlerAndFielder attempt) =>
        (int)attempt is 501 or 506 or 561 or 573 or 583 or 588 or 598 or 656 or 661 or 694 or 699 or 704;

    /// <summary>How far the fielder turns before he goes for the ball, in degrees.</summary>
    public static float TurnBefore(this AnimIdForBowlerAndFielder attempt, BallForwardDir from, bool mirrored) => from switch
    {
        BallForwardDir.eSide when (int)attempt is 501 or 506 or 516 or 537 or 578 or 588 or 598 or 628 or 634 or 646 or 666 or 671 or 676 or 682 or 688 =>
            mirrored ? -80 : 80,
        BallForwardDir.eChasing when (int)attempt is 501 or 506 or 561 or 567 or 583 or 588 or 598 or 634 or 646 or 656 or 661 or 694 or 699 or 704 => 180,
        BallForwardDir.eReboundForward when IsRebound(attempt) => 180,
        BallForwardDir.eReboundSide when IsRebound(attempt) || (int)attempt is 501 or 506 or 578 or 598 or 634 or 646 => mirrored ? -260 : 260,
        BallForwardDir.eReboundChasing when attempt is Fielding_Forward_Catch_High_Attempt or Fielding_Back_Catch_High_Jump_Onehand_Attempt
            or Fielding_Back_Catch_High_Jump_Onehand_V3_Attempt => 180,
        _ => 0,
    };

    private static bool IsRebound(AnimIdForBowlerAndFielder attempt) =>
        (int)attempt is 511 or 516 or 531 or 549 or 555 or 561 or 567 or 573 or 610 or 622 or 628 or 640;
}
