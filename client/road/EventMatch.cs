using Quorvale.Engine;

namespace Quorvale;

/// <summary>One match of the player's entry to an event: only he bats, and the kind of the event says where, and what counts.</summary>
/// <param name="number">Which one it is, from 1.</param>
public sealed class EventMatch(int number)
{
    private static EventKind Kind => EventKind.Of(EventAPIFetch.Instance.CurrentEvent);

    public static EventMatch Next(Api.PlayerEventEntryResponse entry) => new(entry.AttemptCount % EventAPIFetch.MatchesInEntry + 1);

    /// <summary>His opponents come, on the ground that this match is for.</summary>
    public Task MeetOpponents()
    {
        var tours = DataContainer.Instance.toursData;
        var ground = tours.CurrentTour!.stadia[Kind.GroundOf(number) == StadiumType.eIndoor ? 0 : 1].image;
        return MatchManager.Instance.MeetEventTeam(number, tours.currentTourIndex + 1,
            Enum.TryParse<StadiumName>(ground, out var name) ? name : StadiumName.Outdoor_Mumbai);
    }

    public void Open(string eventId) => new TopScorerScore(number, 0, eventId).Keep();

    public void Begin(PhysicsSceneManager match)
    {
        match.BallScored += () => KeepScore(match);
        match.Object.Add<EventModeTopScorerGamePlayController>(show => show.Match = match);
    }

    /// <summary>After every ball: whoever ends the game instead of the match keeps what he has scored.</summary>
    public static void KeepScore(PhysicsSceneManager match)
    {
        if (TopScorerScore.Kept is { } score) (score with { Runs = Kind.ScoreOf(match.scoreboard.myTeamStats) }).Keep();
    }

    public void ShowResult(PhysicsSceneManager match)
    {
        var screen = match.mGamePlayUIController;
        screen.MakeRoom();
        _ = new EventModeTopScorerGameplayPanel(screen.Sheet, Kind, number, match, static () => Signals.Get<VsWindowSignals>().Dispatch(VsWindowSignals.Lobby));
    }
}
