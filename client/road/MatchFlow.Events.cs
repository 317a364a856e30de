using Quorvale.Engine;

namespace Quorvale;

// The event of the week: three matches an entry, and only the player bats.
public sealed partial class MatchFlow
{
    /// <summary>The middle one is played under a roof.</summary>
    private const int IndoorMatch = 2;

    /// <summary>The next match of the player's entry.</summary>
    public async Task BeginEventMatch(Api.PlayerEventEntryResponse entry)
    {
        ClearGround();
        (Result, Kind, Me.CurrentMatchId) = (null, MatchType.eEventModeMatch_TopScorer, "");
        SelectedConsumables.Mine.StayAtHome = true;
        var number = entry.AttemptCount % EventAPIFetch.MatchesInEntry + 1;
        var tours = DataContainer.Instance.toursData;
        PlayIn(int.TryParse(entry.TourId, out var tour) ? tour - 1 : 0);
        var ground = tours.CurrentTour!.stadia[number == IndoorMatch ? 0 : 1].image;
        await Manager.MeetEventTeam(number, tours.currentTourIndex + 1, Enum.TryParse<StadiumName>(ground, out var name) ? name : StadiumName.Outdoor_Mumbai);
        new TopScorerScore(number, 0, entry.EventId).Keep();
        Signals.Get<MatchMakingWindowSignals>().Dispatch(1);
    }

    /// <summary>After every ball: whoever ends the game instead of the match keeps what he has scored.</summary>
    private void KeepEventRuns()
    {
        if (TopScorerScore.Kept is { } score) (score with { Runs = play!.Match.scoreboard.myTeamStats.totalScore }).Keep();
    }

    private void EndEventMatch()
    {
        KeepEventRuns();
        this.After(LastLook, static () => Signals.Get<VsWindowSignals>().Dispatch(VsWindowSignals.Lobby));
    }
}
