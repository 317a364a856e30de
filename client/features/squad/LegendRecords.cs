using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// What legends are remembered for. When a match is over, the best batter and the best bowler of the player's side are found, and the figures
/// of all who took part go to the backend, which keeps the records.
/// </summary>
public static class LegendRecords
{
    // What would be a match to remember: a star's figures are measured against it.
    private const float ManyRuns = 72, GreatRate = 600, ManyBoundaries = 12, ManyWickets = 3, DearEconomy = 36;

    /// <summary>Marks the best batter. Of two who were equally good it is the one who came in first.</summary>
    public static CharacterId SetMyStarBatsman(IReadOnlyList<BattingStats> side)
    {
        var star = StarOf(side);
        foreach (var each in side) each.isStarPlayer = each == star;
        return star?.characterId ?? CharacterId.None;
    }

    /// <summary>Marks the best bowler.</summary>
    public static CharacterId SetMyStarBowler(IReadOnlyList<BowlingStats> side)
    {
        var star = StarOf(side);
        foreach (var each in side) each.isStarPlayer = each == star;
        return star?.characterId ?? CharacterId.None;
    }

    public static BattingStats? StarOf(IReadOnlyList<BattingStats> side)
    {
        var runs = side.Sum(static each => each.totalRuns);
        return Best(side.Where(static each => each.perBallData.Count > 0), Score);

        float Score(BattingStats batter)
        {
            var dots = batter.perBallData.Count(static ball => ball.ballResult is BallResult.eNone or BallResult.eRun0);
            return 0.4f * batter.totalRuns / ManyRuns + 0.2f * batter.GetStrikeRate() / GreatRate
                + 0.15f * (batter.fours.Count + batter.sixes.Count) / ManyBoundaries
                + 0.15f * (1 - (float)dots / batter.perBallData.Count) + (runs > 0 ? 0.1f * batter.totalRuns / runs : 0);
        }
    }

    public static BowlingStats? StarOf(IReadOnlyList<BowlingStats> side)
    {
        return Best(side.Where(static each => each.ballsCount > 0), Score);

        static float Score(BowlingStats bowler)
        {
            var boundaries = bowler.perBallData.Count(static ball => ball.ballResult is BallResult.eFour or BallResult.eSix);
            return 0.4f * bowler.wicketDeliveries.Count / ManyWickets + 0.25f * (1 - bowler.GetEconomy() / DearEconomy)
                + 0.2f * bowler.numOfDots / bowler.ballsCount + 0.15f * (1 - (float)boundaries / bowler.ballsCount);
        }
    }

    /// <summary>Tells the backend of a match, once, when its result is shown.</summary>
    public static void SendPlayerDataToServer(Team side, bool isMatchWon) =>
        MatchReports.Instance.Tell(new UpdateCharacterStatsRequest { MatchCharStats = { Of(side, isMatchWon) } });

    /// <summary>Records keep runs before wickets; spoken it is the other way round, and in half the world written, too: "2 FOR 18" nobody misreads.</summary>
    public static string FigureInWords(string figure) =>
        figure.Split('/') is [var runs, var wickets] ? wickets == "0" ? "NO WICKET" : $"{wickets} FOR {runs}" : figure;

    /// <summary>One record for each legend who faced or bowled a ball.</summary>
    public static IReadOnlyCollection<MatchPlayedCharStats> Of(Team side, bool isMatchWon)
    {
        var records = new Dictionary<string, MatchPlayedCharStats>();
        foreach (var batter in side.batsmanStats)
            if (batter.perBallData.Count > 0 && RecordOf(batter.characterId, batter.battingAbilityCount, batter.isStarPlayer) is { } record)
            {
                (record.TotalRuns, record.HighestScore, record.BattingAverage) = (batter.totalRuns, batter.totalRuns, batter.totalRuns);
                (record.Sixes, record.Fours, record.Boundaries) = (batter.sixes.Count, batter.fours.Count, batter.sixes.Count + batter.fours.Count);
                (record.StrikeRate, record.HalfCenturies) = (batter.GetStrikeRate(), batter.GetHalfCentury());
            }
        foreach (var bowler in side.bowlerStats)
            if (bowler.ballsCount > 0 && RecordOf(bowler.characterId, bowler.bowlingAbilityCount, bowler.isStarPlayer) is { } record)
            {
                (record.TotalOvers, record.DotBalls, record.MaidenOvers) = (bowler.ballsCount / Judge.BallsOfOver, bowler.numOfDots, MaidensOf(bowler));
                (record.TotalWickets, record.BowledOut, record.BestFigure) =
                    (bowler.wicketDeliveries.Count, bowler.wicketDeliveries.Count, bowler.GetBestFigure());
                (record.BowlingAverage, record.Economy) = (bowler.GetBowlingAverage(), bowler.GetEconomy());
            }
        return records.Values;

        MatchPlayedCharStats? RecordOf(CharacterId who, int abilities, bool isStar)
        {
            if (DataContainer.Instance.allCharactersDataHolderObj.GetCharacterFixedData(who)?.id is not { Length: > 0 } id) return null;
            if (!records.TryGetValue(id, out var record)) records[id] = record = new MatchPlayedCharStats { Id = id };
            (record.MatchesPlayed, record.MatchWins, record.AbilitiesUsed, record.StarsEarned) = (1, isMatchWon ? 1 : 0, abilities, isStar ? 1 : 0);
            return record;
        }
    }

    /// <summary>Whole overs off which nobody scored anything.</summary>
    private static int MaidensOf(BowlingStats bowler)
    {
        var (maidens, legal, runs) = (0, 0, 0);
        foreach (var ball in bowler.perBallData)
        {
            runs += ball.totalRunsInBall;
            if (ball.IsWrong || ++legal < 6) continue;
            if (runs == 0) maidens++;
            (legal, runs) = (0, 0);
        }
        return maidens;
    }

    private static T? Best<T>(IEnumerable<T> all, Func<T, float> score) where T : class
    {
        var (best, most) = ((T?)null, -1f);
        foreach (var each in all)
            if (score(each) is var worth && worth > most) (best, most) = (each, worth);
        return best;
    }
}
