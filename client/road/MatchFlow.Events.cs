using Quorvale.Engine;

namespace Quorvale;

// An event's matches: only the player bats, and the kind of the event says where, and what counts.
public sealed partial class MatchFlow
{
    private int mCurrentMatchCount;

    /// <summary>The next match of the player's entry.</summary>
    /// <param name="isWanted">Over a bad line it takes a while to find his opponents; by then he may have turned away.</param>
    public async Task BeginEventMatch(Api.PlayerEventEntryResponse entry, Func<bool> isWanted)
    {
        DestoryAllGamePlayStuff();
        (Result, Kind, Me.CurrentMatchId) = (null, MatchType.eEventModeMatch_TopScorer, "");
        SelectedConsumables.Mine.StayAtHome = true;
        mCurrentMatchCount = entry.AttemptCount % EventAPIFetch.MatchesInEntry + 1;
        var tours = DataContainer.Instance.toursData;
        PlayIn(int.TryParse(entry.TourId, out var tour) && tour >= 1 && tour <= tours.ToursDataList.Count ? tour - 1 : 0);
        var ground = tours.CurrentTour!.stadia[EventNow.GroundOf(mCurrentMatchCount) == StadiumType.eIndoor ? 0 : 1].image;
        await Manager.MeetEventTeam(mCurrentMatchCount, tours.currentTourIndex + 1,
            Enum.TryParse<StadiumName>(ground, out var name) ? name : StadiumName.Outdoor_Mumbai);
        if (!isWanted())
        {
            LeaveRoom();
            return;
        }
        new TopScorerScore(mCurrentMatchCount, 0, entry.EventId).Keep();
        Signals.Get<MatchMakingWindowSignals>().Dispatch(1);
    }

    private static EventKind EventNow => EventKind.Of(EventAPIFetch.Instance.CurrentEvent);

    private void ShowEvent()
    {
        play!.Match.BallScored += UpdateCurrentMatchScore;
        play.Match.Object.Add<EventModeTopScorerGamePlayController>(show => show.Match = play.Match);
    }

    /// <summary>After every ball: whoever ends the game instead of the match keeps what he has scored.</summary>
    private void UpdateCurrentMatchScore()
    {
        if (TopScorerScore.Kept is { } score) (score with { Runs = EventNow.ScoreOf(play!.Match.scoreboard.myTeamStats) }).Keep();
    }

    private void EndEventMatch()
    {
        UpdateCurrentMatchScore();
        this.After(LastLook, () =>
        {
            var screen = play!.Match.mGamePlayUIController;
            screen.MakeRoom();
            _ = new EventModeTopScorerGameplayPanel(screen.Sheet, EventNow, mCurrentMatchCount, play.Match,
                static () => Signals.Get<VsWindowSignals>().Dispatch(VsWindowSignals.Lobby));
        });
    }
}
