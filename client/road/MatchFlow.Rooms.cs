namespace Quorvale;

// A match between friends: on the ground that one of them has chosen, for nothing but honour.
public sealed partial class MatchFlow
{
    /// <summary>The tour that the player had chosen before he went elsewhere.</summary>
    private int? tourBefore;

    /// <summary>Gets the player's side ready. Whoever opens the room passes its code on, the other one has it from him.</summary>
    /// <param name="levelCap">No legend plays above this level; 0 leaves it to the ground's tour.</param>
    public void BeginRoomMatch(string code, string ground, bool isOwn, int levelCap = 0, bool isChallenge = false)
    {
        DestoryAllGamePlayStuff();
        (Result, Kind, Me.CurrentMatchId) = (null, MatchType.eRealPlayerCustomRoomMatch, "");
        SelectedConsumables.Mine.StayAtHome = true;
        AnalyticsDetail.EnterRoom(ground);
        // Each tour is tuned in its own way: both must play by the same.
        PlayIn(DataContainer.Instance.toursData.TourOf(ground));
        Manager.maxCapLevel = levelCap;
        Manager.Prepare(TeamDataHolder.OfPlayer());
        if (isOwn) Manager.OpenRoom(code, isChallenge && Enum.TryParse<StadiumName>(ground, out var place) ? place : null);
        else Manager.EnterRoom(code);
    }

    /// <summary>The same ground and tour again, against the same player.</summary>
    /// <param name="code">The room that he has opened; without one it is opened here.</param>
    public void BeginRematch(string? code = null)
    {
        var ground = Ground;
        DestoryAllGamePlayStuff();
        SelectedConsumables.Mine.StayAtHome = IsForNothing;
        AnalyticsDetail.EnterRoom(ground.ToString());
        Manager.Prepare(TeamDataHolder.OfPlayer(ground.Kind()));
        if (code == null) Manager.OpenRematch(ground);
        else Manager.EnterRoom(code);
    }

    public void LeaveRoom()
    {
        Manager.LeaveRoom();
        Manager.maxCapLevel = 0;
        if (tourBefore is not { } tour) return;
        DataContainer.Instance.toursData.currentTourIndex = tour;
        tourBefore = null;
    }

    private void PlayIn(int tour)
    {
        var tours = DataContainer.Instance.toursData;
        tourBefore ??= tours.currentTourIndex;
        tours.currentTourIndex = Math.Clamp(tour, 0, tours.ToursDataList.Count - 1);
    }
}
