/*
 * Lays out one innings as a fixed-size table, built wholly in the constructor and not refreshed
 * afterwards. A running height, row, goes down the card: score strip, batters, bowlers, then as
 * many notes as still fit. Head and Row write the lines and share Column, so titles and figures
 * stay aligned. EndOf puts a dismissal into words, and NotesOn explains figures that the columns
 * leave out.
 */
using System.Globalization;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>One innings as it stands in the book: who batted, who bowled, and what came of it.</summary>
public sealed class InningsCard : Panel
{
    public const float CardWidth = 884, CardHeight = 604;

    /// <summary>
    /// The score strip starts OverEdge above the card and is HeadHigh tall, so it ends at 96 - 36 =
    /// 60. First has to stay below that; 74 leaves a gap of 14.
    /// </summary>
    private const float Line = 50, First = 74, HeadHigh = 96, OverEdge = 36, Letters = 30, NoteLine = 34;

    /// <param name="isOurs">Our side bats.</param>
    public InningsCard(SceneObject? parent, Team batting, Team bowling, bool isOurs) : base(parent)
    {
        Name = "innings";
        var head = new SideScore(this, isOurs)
        {
            Place = Place.Top(-OverEdge, CardWidth - 64, HeadHigh),
        };
        // Runs and wickets below come from the batting side, but overs and extras from the bowling
        // side, which keeps the count of its balls.
        if (isOurs) head.ShowMe();
        else head.ShowOpponent();
        (head.Score, head.Overs) = ($"{batting.totalScore}/{batting.totalWickets}", $"{OverCount.Short(bowling.totalBalls)} OV   EXTRAS {bowling.extras}");
        Head(First, isOurs ? "YOU BATTED" : "THEY BATTED", "R", "B", "4s", "6s");
        var row = First + Line;
        foreach (var batter in batting.batsmanStats.Take(TeamDataHolder.Batters))
        {
            // Whoever never faced a ball has dashes, and yet he may have been run out, or still wait at the other end.
            var (hasBatted, hasFaced) = (batter.HasComeIn, batter.perBallData.Count > 0);
            // The star needs at least one run, so a star player out for nothing goes without. Grey
            // marks whoever is out or has not come in; those still batting keep the dark ink.
            Row(row, batter.characterId, isOurs, batter is { isStarPlayer: true, totalRuns: > 0 }, batter.gotOut || !hasBatted,
                hasFaced ? batter.totalRuns.ToString() : "-", hasFaced ? batter.perBallData.Count.ToString() : "-",
                hasFaced ? batter.fours.Count.ToString() : "-", hasFaced ? batter.sixes.Count.ToString() : "-");
            // These words end at 232 + 216 = 448, and the first column starts at 884 - 336 - 96 =
            // 452: a wider label would run into the runs.
            if (hasBatted)
                _ = new Label(this, EndOf(batter), Style.Note, Colour.Quiet) { Name = "how", Place = Place.TopLeft(232, row + 6, 216, 38), Align = Align.Left };
            row += Line;
        }
        row += 12;
        Head(row, isOurs ? "THEY BOWLED" : "YOU BOWLED", "O", "W", "R", "DOTS");
        row += Line;
        // Filtered before it is cut to four, so that bowlers without a ball don't use up places.
        foreach (var bowler in bowling.bowlerStats.Where(static each => each.perBallData.Count > 0).Take(4))
        {
            Row(row, bowler.characterId, !isOurs, bowler.isStarPlayer, false,
                OverCount.Short(bowler.ballsCount), bowler.wicketDeliveries.Count.ToString(), bowler.totalRunsGiven.ToString(), bowler.numOfDots.ToString());
            row += Line;
        }
        row += 4;
        // The filter runs lazily, once before each note, and so sees the row that the loop has
        // just moved on. With three batters and four bowlers row is 540 here: the first note fits,
        // as 540 <= 570, but the next at 574 is dropped.
        foreach (var note in NotesOn(batting).Where(_ => row <= CardHeight - NoteLine))
        {
            _ = new Label(this, note, Style.Note, Colour.Quiet) { Name = "note", Place = Place.TopLeft(28, row, CardWidth - 56, NoteLine), Align = Align.Left };
            row += NoteLine;
        }
    }

    /// <summary>
    /// Chooses the wording by the kind of the last ball, and by whether a fielder is known. A catch
    /// by the bowler himself becomes "c and b"; any result without a case of its own reads as
    /// bowled. Names are lowered before title case, because ToTitleCase leaves words in capitals as
    /// they are.
    /// </summary>
    private static string EndOf(BattingStats batter)
    {
        if (!batter.gotOut) return "not out";
        var (how, who, by) = batter.LastBall;
        var (bowler, fielder) = (Name(who), by == CharacterId.None ? "" : Name(by));
        return how switch
        {
            BallResult.eRunOut => fielder == "" ? "run out" : $"run out {fielder}",
            BallResult.eCatchOut => fielder == "" ? $"caught, b {bowler}" : by == who ? $"c and b {bowler}" : $"c {fielder} b {bowler}",
            BallResult.eStumpedOut => fielder == "" ? $"stumped, b {bowler}" : $"st {fielder} b {bowler}",
            _ => $"b {bowler}",
        };

        // In small letters like the words around it.
        static string Name(CharacterId legend) => CultureInfo.InvariantCulture.TextInfo.ToTitleCase(Legends.Get(legend).mCharacterName.ToLowerInvariant());
    }

    /// <summary>What somebody who counts along would miss in the columns above.</summary>
    public static IEnumerable<string> NotesOn(Team batting)
    {
        // Each boundary off a no-ball becomes one entry of name and runs, so a batter with a six
        // and a four appears twice. Whatever isn't a six counts as 4.
        var apart = batting.batsmanStats.SelectMany(static batter => batter.BoundariesOffNoBalls
            .Select(ball => $"{Legends.Get(batter.characterId).mCharacterName} {(ball.resultInCaseOfNoball == BallResult.eSix ? 6 : 4)}")).ToArray();
        if (apart.Length > 0) yield return $"Off no-balls, so not in the 4s and 6s: {string.Join(", ", apart)}.";
        if (batting.totalWickets > 0) yield return "A ball that takes a wicket isn't a dot ball.";
    }

    private void Head(float y, string title, params ReadOnlySpan<string> columns)
    {
        _ = new Label(this, title, Style.Tag, Colour.Quiet) { Place = Place.TopLeft(28, y + 8, 380, 38), Align = Align.Left };
        for (var i = 0; i < columns.Length; i++) _ = new Label(this, columns[i], Style.Tag, Colour.Quiet) { Place = Column(i, y + 8) };
    }

    /// <summary>
    /// Both tables use this, so the columns must come in the order of the titles given to Head.
    /// </summary>
    private void Row(float y, CharacterId legend, bool isOurs, bool isStar, bool isQuiet, params ReadOnlySpan<string> columns)
    {
        var colour = isQuiet ? Colour.Quiet : Colour.Ink;
        _ = new Image(this, Portrait.Of(legend, isOurs)) { Place = Place.TopLeft(26, y + 2, 42, 42), Radius = 10 };
        _ = new Label(this, Legends.Get(legend).mCharacterName.ToUpperInvariant(), Style.Strong, colour)
        {
            Place = Place.TopLeft(84, y + 4, 340, 38), Align = Align.Left, TextSize = Letters,
        };
        // On the picture: beside the name one reads how he got out.
        if (isStar) _ = new Icon(this, "star", 32) { Place = Place.TopLeft(48, y + 18) };
        // The first column stays dark in a grey row, so the runs of a batter who is out still
        // stand out; only a dash there turns grey.
        for (var i = 0; i < columns.Length; i++)
            _ = new Label(this, columns[i], Style.Strong, i == 0 && columns[0] != "-" ? Colour.Ink : colour) { Place = Column(i, y + 4), TextSize = Letters };
    }

    /// <summary>
    /// Counted from the right edge for four columns: number 3 lies 24 from it, number 0 lies 24 + 3
    /// * 104 = 336. A fifth column would need the 3 changed.
    /// </summary>
    private static Place Column(int number, float y) => Place.TopRight(24 + (3 - number) * 104, y, 96, 38);
}
