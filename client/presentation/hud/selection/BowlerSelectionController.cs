/*
 * Asks for a single bowler: the heading, the cards and each one's figures go to the base class,
 * which runs the choice and hands the result back. The over is counted from the balls already
 * bowled, so 0 balls gives over 1.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Who bowls the next over.</summary>
public sealed class BowlerSelectionController(SceneObject parent, IEnumerable<CharacterSharedData> bowlers, PitchConditionsManager pitch,
    Scoreboard book, int balls, int overs, Action<CharacterId> onNext)
    : CardSelectionController(parent, "WHO BOWLS?", $"Over {balls / Judge.BallsOfOver + 1}({overs}): {BallsOf(balls / Judge.BallsOfOver + 1, overs)}",
        1, pitch, bowlers, id => FiguresOf(book.GetBowlerStats(id)))
{
    /// <summary>What an over is knows who has seen one.</summary>
    private static string BallsOf(int over, int overs) => overs == 1 ? "6 balls" : over == overs ? "the last 6 balls" : over == 1 ? "the first 6 balls" : "the next 6 balls";

    /// <summary>
    /// Null fails the pattern too, so whoever has no record yet gets no figures.
    /// </summary>
    private static string FiguresOf(BowlingStats? bowler) => bowler is not { hasBowled: true } ? ""
        : $"{Numbers.Counted(bowler.wicketDeliveries.Count, "WICKET")}, {Numbers.Counted(bowler.totalRunsGiven, "RUN")}";

    /// <summary>
    /// The base calls this only with a full selection, here one id, so index 0 exists.
    /// </summary>
    protected override void OnValidateSelection(CharacterId[] ids) => onNext(ids[0]);
}
