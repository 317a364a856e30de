/*
 * Lays out the scorecard once, in its constructor, from a Scoreboard and the word whether the
 * player won. The innings stand in the order of play, and the heading comes from WinningText,
 * which tries the special endings before it reckons a margin. BrokenBy gives it the tie break, if
 * one decided the match.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The scorecard of the match: both innings, by how much it was won, and the way back or home.</summary>
public sealed class MatchSummaryPanel : Widget
{
    public MatchSummaryPanel(SceneObject? parent, Scoreboard book, bool won, Action toLobby) : base(parent, "scorecard")
    {
        Place = Place.Fill();
        CatchesPointer = true;
        _ = new Room(this, won ? Role.Sun : Role.Own);
        if (won) _ = new Confetti(this, 40);
        var weFirst = book.mIsPlayerBatting;
        // Sorted by who batted first, not by who is who; the second card below gets the same pair
        // turned round.
        var (first, second) = weFirst ? (book.myTeamStats, book.oppnTeamStats) : (book.oppnTeamStats, book.myTeamStats);
        _ = new Label(this, WinningText(book, won), Style.Title, Colour.White) { Place = Place.Centre(0, 436, 1700), Outline = 6, Drop = 5 };
        const float gap = 40;
        var cards = new Row(this) { Place = Place.Centre(0, 4), Gap = gap };
        _ = new InningsCard(cards, first, second, weFirst) { Size = new(InningsCard.CardWidth, InningsCard.CardHeight) };
        _ = new InningsCard(cards, second, first, !weFirst) { Size = new(InningsCard.CardWidth, InningsCard.CardHeight) };
        var left = new Row(this) { Place = Place.BottomLeft(Theme.Current.Canvas.Side, Theme.Current.Canvas.Bottom) };
        _ = new Button(left, "BACK", static () => VsWindow.Leave(VsWindowSignals.Result), Role.Plain) { Name = "back" };
        var seen = HighlightManager.Instance.Match;
        // Without a single highlight, batting or bowling, there is no button to an empty window.
        if (seen.mHighlightDataListMeAsBatter.Count + seen.mHighlightDataListMeAsBowler.Count > 0)
            _ = new Button(left, "HIGHLIGHTS", () => UIFrame.Instance!.OpenWindow(UIController.UIWindowName.InningHighlightWindow,
                new HighlightProperties(seen, isKept: false)), Role.Secondary);
        // Only the word differs for a first match; both lead to toLobby.
        _ = new Button(this, UserSession.Instance.MatchPlayed <= 1 ? "CONTINUE" : "EXIT TO LOBBY", toLobby, Role.Primary)
            { Place = Place.BottomRight(Theme.Current.Canvas.Side, Theme.Current.Canvas.Bottom) };
    }

    /// <summary>Not even the last mark has parted the sides.</summary>
    public const string AllEqual = "DEAD LEVEL: NOBODY WINS";

    /// <summary>What has decided a tie; nothing, when it was none.</summary>
    public static TieBreak? BrokenBy(Scoreboard book) =>
        book.Judge.Ruling is { By: >= WonBy.Boundaries and <= WonBy.BestScore } ? book.Judge.TieBreak : null;

    /// <summary>By runs where the target was held, by wickets where it was reached.</summary>
    public static string WinningText(Scoreboard book, bool won)
    {
        const int wicketsOfSide = 3;
        var (winner, loser) = won ? (book.myTeamStats, book.oppnTeamStats) : (book.oppnTeamStats, book.myTeamStats);
        var who = TextBlock.Escape((won ? UserSession.Instance.Username : UserSession.Instance.GetOpponentPlayerName).ToUpperInvariant());
        // The order of these checks matters: five extras end a match whatever the totals say, so
        // no margin may be reckoned first.
        if (book.Verdict is { Through: GameWinThrough.eWinByExceedExtraBalls or GameWinThrough.eLossByExceedExtraBalls }) return $"{who} WON: FIVE EXTRAS";
        if (book.Judge.Ruling is { Winner: null }) return AllEqual;
        if (BrokenBy(book) is { } tie) return $"{who} WON: {TieWords.InShort(tie)}";
        // Equal totals that no tie break explains, or a verdict other than a normal win, get no
        // margin. A missing verdict does not stop here.
        if (winner.totalScore == loser.totalScore || book.Verdict is { Through: not GameWinThrough.eNormalWinHighScore }) return $"{who} WON";
        // True when the winner batted first: the player won and began, or lost and the opponent
        // began.
        var hasHeld = won == book.mIsPlayerBatting;
        // Held: 42 against 37 gives 5 RUNS. Reached with one wicket lost: 3 - 1 gives 2 WICKETS.
        var (by, what) = hasHeld ? (winner.totalScore - loser.totalScore, "RUN") : (wicketsOfSide - winner.totalWickets, "WICKET");
        return $"{who} WON BY {by} {what}{(by == 1 ? "" : "S")}";
    }
}
