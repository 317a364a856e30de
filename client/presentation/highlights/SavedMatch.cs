using System.Globalization;

namespace Quorvale;

/// <summary>A match as one tells of it afterwards: the moment that everybody remembers, and how it stood.</summary>
/// <param name="Slot">Where it is kept; nothing as long as it is only the last one.</param>
internal sealed record SavedMatch(int? Slot, HighlightDataHolder Match)
{
    /// <summary>What the player's own side did counts more than what befell it; of the same, the last.</summary>
    public (HighlightsInningFor Side, HighlightMoment Moment)? Best { get; } = Enum.GetValues<HighlightsInningFor>()
        .SelectMany(side => HighlightMoment.Of(HighlightManager.Of(side, Match)).Select(moment => (Side: side, Moment: moment)))
        .Select(static each => ((HighlightsInningFor, HighlightMoment)?)each).Reverse()
        .MaxBy(static each => WorthOf(each!.Value.Item1 == HighlightsInningFor.eMeAsBatter, each.Value.Item2.Ball.mCurrentBallResult));

    public string Opponent => Match.mOpponentName.ToUpperInvariant();
    public string When => Match.mDateTime.ToString("d/M/yyyy   H:mm", CultureInfo.InvariantCulture);
    public string City => Match.mStadiumName.ToString().Split('_')[^1].ToUpperInvariant();
    public string Photo => $"ground_{Match.mStadiumName}{(Match.mIsNight && !Match.mStadiumName.IsIndoor() ? "_night" : "")}";

    /// <summary>As everybody has read it then: whoever had won the tie has won.</summary>
    public string Verdict => Match.mIsDraw ? "DRAW" : Match.mWon switch { true => "WON", false => "LOST", _ => "" };

    /// <summary>The player's own fours, sixes and wickets, as they came; where there are none, all that is like the best ball.</summary>
    public Reel[] Film
    {
        get
        {
            Reel[] deeds = [new(HighlightsInningFor.eMeAsBatter, Choose(HighlightsInningFor.eMeAsBatter, HighlightsStateFor.eAllBoundaries)),
                new(HighlightsInningFor.eMeAsBowler, Choose(HighlightsInningFor.eMeAsBowler, HighlightsStateFor.eWickets))];
            if (Match.mBowledFirst) Array.Reverse(deeds);
            deeds = Array.FindAll(deeds, static reel => reel.Balls.Length > 0);
            if (deeds.Length > 0 || Best is not var (side, best)) return deeds;
            return [new(side, Choose(side, best.Ball.mCurrentBallResult switch
            {
                var result when result.IsBoundary() => HighlightsStateFor.eAllBoundaries,
                var result when result.IsOut() => HighlightsStateFor.eWickets,
                _ => HighlightsStateFor.eFullInning,
            }))];

            HighlightData[] Choose(HighlightsInningFor of, HighlightsStateFor what) => HighlightManager.Choose(Match, of, what);
        }
    }

    /// <summary>What is to be seen in it.</summary>
    public string FilmInShort => string.Join(" & ", Film.SelectMany(static reel => reel.Balls)
        .GroupBy(static ball => ball.mCurrentBallResult.IsOut() ? "WICKET" : ball.mCurrentBallResult.IsBoundary() ? "BIG HIT" : "BALL")
        .Select(static kind => Numbers.Counted(kind.Count(), kind.Key)));

    /// <summary>In practice and in an event only one side bats: the other one has not made 0 runs.</summary>
    public string Runs => string.Join(" - ", Enum.GetValues<HighlightsInningFor>().Where(HasBatted).Select(RunsOf));

    private bool HasBatted(HighlightsInningFor side) => HighlightManager.Of(side, Match).Count > 0;

    public int RunsOf(HighlightsInningFor side) => HighlightManager.Of(side, Match).Sum(static ball => ball.mScore.Runs);

    public string ScoreOf(HighlightsInningFor side) =>
        !HasBatted(side) ? "" : $"{RunsOf(side)}/{HighlightManager.Of(side, Match).Count(static ball => ball.mCurrentBallResult.IsOut())}";

    public string OversOf(HighlightsInningFor side)
    {
        if (!HasBatted(side)) return "";
        return $"{OverCount.Text(HighlightManager.Of(side, Match).Count(static ball => !ball.IsWrong))} OVERS";
    }

    private static int WorthOf(bool isBatting, BallResult result) => (isBatting, result) switch
    {
        (true, BallResult.eSix) => 6,
        (false, _) when result.IsOut() => 5,
        (true, BallResult.eFour) => 4,
        (false, _) when result.IsBoundary() => 1,
        (true, _) when result.IsOut() => 0,
        _ => 2,
    };
}
