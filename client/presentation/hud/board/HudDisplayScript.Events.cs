using Quorvale.Engine;

namespace Quorvale;

// In an event one plays against a number: below the names of the sides the board tells which match it is, and the player's own best in it.
public sealed partial class HudDisplayScript
{
    private const float SecondsToCheer = 2, SecondsOfCheer = 2;

    private int best;

    private static string Usual => EventAPIFetch.NameOf(EventAPIFetch.Instance.CurrentEvent);

    public bool IsEvent => sceneManager.Fixture.mCurrentMatchType == MatchType.eEventModeMatch_TopScorer;

    private void ShowMatchNumberForEventMode()
    {
        var match = TopScorerScore.Kept?.Match ?? 1;
        best = EventAPIFetch.Instance.Entry?.MatchResult.ElementAtOrDefault(match - 1)?.Runs ?? 0;
        (board.Own.Note, board.Opponent.Note) = ($"MATCH {match}", best > 0 ? $"BEST {best}" : Usual);
    }

    /// <summary>He has made more than ever before in this match: that is told once.</summary>
    private void CheckAndShowBestScoreForEventMode()
    {
        if (!IsEvent || best < 1 || sceneManager.mScoreManager.totalScore <= best) return;
        best = 0;
        this.After(SecondsToCheer, () =>
        {
            board.Opponent.Note = "NEW BEST!";
            board.Opponent.Punch(1.15f, 0.3f);
        }).InRealTime();
        this.After(SecondsToCheer + SecondsOfCheer, () => board.Opponent.Note = Usual).InRealTime();
    }
}
