namespace Quorvale;

/// <summary>When the computer's batters run.</summary>
public enum BotRuns { AsPlanned, WhileSafe, AtOnce }

/// <summary>What the computer wants from a ball that it has seen.</summary>
/// <param name="IsLifted">It must go up.</param>
/// <param name="Force">Of the hit, in percent; nothing leaves it to the computer.</param>
/// <param name="IsSettled">Nothing else changes it.</param>
public readonly record struct BotPlan(AIBattingOutComes Outcome, bool IsLifted = false, float? Force = null,
    BotRuns Runs = BotRuns.AsPlanned, bool IsSettled = false)
{
    /// <summary>A hit like this must be worth a boundary, and goes up.</summary>
    public BotPlan ForBoundary() => this with
    {
        Outcome = Outcome is AIBattingOutComes.eFour or AIBattingOutComes.eSix ? Outcome : AIBattingOutComes.eFour, IsLifted = true, IsSettled = true,
    };

    /// <summary>It would be a pity to leave this ball. A boundary goes up; a stroke for one or two would only come down again.</summary>
    public BotPlan ForMoreThanNothing()
    {
        var outcome = Outcome == AIBattingOutComes.eZero ? AIBattingOutComes.eFour : Outcome;
        return this with { Outcome = outcome, IsLifted = outcome is AIBattingOutComes.eFour or AIBattingOutComes.eSix, IsSettled = true };
    }
}
