namespace Quorvale;

/// <summary>How each kind of match begins: with whom, with which squad, and in which tour.</summary>
public sealed class MatchStart(MatchFlow flow)
{
    /// <summary>Whoever has played so often wants to play.</summary>
    private const int MatchesToBeImpatient = 10;

    private readonly TourAway tourAway = new();

    private static MatchManager Manager => MatchManager.Instance;
    private static TutorialV2Controller Lessons => TutorialV2Controller.Instance;

    /// <summary>Chooses the kind of the next match of the tour and begins to look for an opponent.</summary>
    public void BeginTourMatch()
    {
        var kind = DataContainer.Instance.toursData.CurrentTour == null ? MatchType.ePracticeModeMatch
            : MatchKinds.IsFriendlyDue ? MatchType.eFirstTraineeMatchOutdoor
            : MatchKinds.NextKind(UserSession.Instance.MatchPlayed);
        flow.Prepare(kind);
        // Its time may have run out since he left the lobby.
        GearWarning.PutAway();
        Manager.Prepare(TeamDataHolder.OfPlayer());
        if (kind == MatchType.eRealPlayerOnlineMatch) Manager.Line.LookForPlayer();
        else _ = Manager.InitialiseBotSystem(kind, kind != MatchType.eOnlineBotMatch || UserSession.Instance.MatchPlayed >= MatchesToBeImpatient ? 3 : 5);
    }

    /// <summary>Nobody else is there: rather than wait any longer, the player meets the computer.</summary>
    public void InitRequiredDataForBotMatch()
    {
        flow.Kind = MatchType.eOnlineBotMatch;
        _ = Manager.InitialiseBotSystem(flow.Kind, 1);
    }

    /// <summary>The coach waits on an outdoor ground, and costs nothing.</summary>
    public void BeginTutorialMatch()
    {
        flow.Prepare(MatchType.eTutorialMatch);
        Manager.MeetCoach();
        Lessons.tutorialActive = true;
        Lessons.UpdateTutorial_Version(RemoteConfigService.Instance.RemoteConfigData.BattingControllerType);
        Signals.Get<MatchMakingWindowSignals>().Dispatch(MatchMakingWindowSignals.Ready);
    }

    /// <summary>Gets the player's side ready. Whoever opens the room passes its code on, the other one has it from him.</summary>
    /// <param name="levelCap">No legend plays above this level; 0 leaves it to the ground's tour.</param>
    public void BeginRoomMatch(string code, string ground, bool isOwn, int levelCap = 0, bool isChallenge = false)
    {
        flow.Prepare(MatchType.eRealPlayerCustomRoomMatch);
        AnalyticsDetail.EnterRoom(ground);
        // Each tour is tuned in its own way: both must play by the same.
        tourAway.GoTo(DataContainer.Instance.toursData.TourOf(ground));
        Manager.Room.maxCapLevel = levelCap;
        Manager.Prepare(TeamDataHolder.OfPlayer());
        if (isOwn) Manager.Room.Open(code, isChallenge && Enum.TryParse<StadiumName>(ground, out var place) ? place : null);
        else Manager.Room.Enter(code);
    }

    /// <summary>The same ground and tour again, against the same player.</summary>
    /// <param name="code">The room that he has opened; without one it is opened here.</param>
    public void BeginRematch(string? code = null)
    {
        var ground = flow.Ground;
        flow.PrepareAgain();
        AnalyticsDetail.EnterRoom(ground.ToString());
        Manager.Prepare(TeamDataHolder.OfPlayer(ground.Kind()));
        if (code == null) Manager.Room.OpenRematch(ground);
        else Manager.Room.Enter(code);
    }

    /// <summary>The game has begun anew in the middle of this match: straight to its ground.</summary>
    public void GoBack(Appointment meeting)
    {
        var id = UserSession.Instance.Seat.CurrentMatchId;
        flow.Prepare(meeting.Kind);
        UserSession.Instance.Seat.CurrentMatchId = id;
        if (meeting.Kind == MatchType.eRealPlayerCustomRoomMatch) tourAway.GoTo(meeting.Tour);
        else DataContainer.Instance.toursData.currentTourIndex = meeting.Tour;
        Manager.MeetAgain(meeting);
        Signals.Get<MatchMakingWindowSignals>().Dispatch(MatchMakingWindowSignals.Ready);
    }

    /// <summary>The next match of the player's entry.</summary>
    /// <param name="isWanted">Over a bad line it takes a while to find his opponents; by then he may have turned away.</param>
    public async Task BeginEventMatch(Api.PlayerEventEntryResponse entry, Func<bool> isWanted)
    {
        flow.Prepare(MatchType.eEventModeMatch_TopScorer);
        var isKnown = int.TryParse(entry.TourId, out var tour) && tour >= 1 && tour <= DataContainer.Instance.toursData.ToursDataList.Count;
        tourAway.GoTo(isKnown ? tour - 1 : 0);
        var match = flow.Event = EventMatch.Next(entry);
        await match.MeetOpponents();
        if (!isWanted())
        {
            LeaveRoom();
            return;
        }
        match.Open(entry.EventId);
        Signals.Get<MatchMakingWindowSignals>().Dispatch(MatchMakingWindowSignals.Ready);
    }

    /// <summary>He is back from a room or an event, and finds his own tour again.</summary>
    public void LeaveRoom()
    {
        Manager.Room.Leave();
        Manager.Room.maxCapLevel = 0;
        tourAway.ComeBack();
    }
}
