using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The tours by the trophies that unlock them, and the one that is played. It follows the player's trophies by itself.</summary>
public sealed class ToursDataContainer
{
    private bool isListening;

    /// <summary>A tour's place in this list is its number everywhere, from 0.</summary>
    public List<TourData> ToursDataList { get; private set; } = [];

    /// <summary>The tour of the next or running match; -1 until one is chosen.</summary>
    public int currentTourIndex { get; set; } = -1;

    public TourData? CurrentTour => currentTourIndex >= 0 && currentTourIndex < ToursDataList.Count ? ToursDataList[currentTourIndex] : null;

    /// <summary>The values that tune the next or running match; nothing where the backend has not spoken.</summary>
    public Tours? TunedBy => (CurrentTour ?? ToursDataList.FirstOrDefault())?.Told;

    public void UpdateScriptableToursFromApi(IEnumerable<Tours> tours)
    {
        var player = UserSession.Instance;
        ToursDataList = [.. tours.Select(tour => new TourData(tour, player)).OrderBy(static tour => tour.unlockCond)];
        if (isListening) return;
        isListening = true;
        player.MaxTrophyObservable.OnChanged += (_, _, trophies) => ToursDataList.ForEach(tour => tour.locked = trophies < tour.unlockCond);
        player.TrophyObservable.OnChanged += (_, before, now) => CountTrophies(now - before);
    }

    /// <summary>As the backend has just told it: trophies that came from elsewhere were not won in the tour that is played.</summary>
    public void TakeUp(IReadOnlyList<Api.TourData> played)
    {
        foreach (var tour in ToursDataList) tour.TakeUp(played);
    }

    public int GetHighestUnlockedTour() => GetHighestUnlockedTour(UserSession.Instance.MaxTrophy);

    public int GetHighestUnlockedTour(int maxTrophy) => Math.Max(ToursDataList.FindLastIndex(tour => tour.unlockCond <= maxTrophy), 0);

    /// <summary>The highest open tour in which there are trophies left to win; the first one where there are none anywhere.</summary>
    public int GetHighestUncappedTour() => Math.Max(ToursDataList.FindLastIndex(IsUncapped), 0);

    public bool HasUncappedTour => ToursDataList.Exists(IsUncapped);

    private static bool IsUncapped(TourData tour) => tour.unlockCond <= UserSession.Instance.MaxTrophy && tour.UserTrophy != tour.maxTrophy;

    /// <summary>Whether the player has lost in one of the lower tours before his first victory there, and gets his fee back.</summary>
    public bool ShouldShowShield() => Owing != null;

    /// <summary>The tour whose lost coins wait for the player.</summary>
    public TourData? Owing => ToursDataList.Find(static tour => tour.HasShield && tour.tourFirstWinState == TourData.TourFirstWinState.Match_Loss);

    /// <summary>The tour to which a ground belongs; -1 for one that nobody knows.</summary>
    public int TourOf(string? ground) => ToursDataList.FindIndex(tour => tour.stadia.Exists(each => each.image == ground));

    public string? CityOf(StadiumName? ground) =>
        ToursDataList.SelectMany(static tour => tour.stadia).FirstOrDefault(each => each.image == ground?.ToString())?.city;

    public string GetCurrentTourId() => CurrentTour?.tourId ?? "";
    public TourData? GetTourDetails(string id) => ToursDataList.Find(tour => tour.tourId == id);

    /// <summary>Legends who are found in the kits of a tour, and in none of those before it.</summary>
    public static IEnumerable<CharacterFixedData> NewLegends(int tour) =>
        DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList.Where(legend =>
            legend.tourUnlockLevel == tour + 1 && legend.unlockSource == "Chest");

    /// <summary>Open, and not celebrated yet; the lowest first.</summary>
    public IEnumerable<int> NewTours => DataContainer.Instance.trophyHolder.MilestoneList.Where(static station =>
        Announcements.OwesTour(station) && TrophyHolder.IsClaimed(station))
        .Select(station => ToursDataList.FindIndex(tour => tour.tourId == TrophyHolder.TourOf(station))).Where(static tour => tour >= 0).Order();

    private void CountTrophies(int change)
    {
        if (ToursDataList.Count > 0) ToursDataList[Math.Clamp(currentTourIndex, 0, ToursDataList.Count - 1)].UserTrophy += change;
    }
}
