namespace Quorvale;

/// <summary>Rooms and events take place in a tour of their own. Afterwards the player finds the one that he had chosen.</summary>
public sealed class TourAway
{
    private int? before;

    private static ToursDataContainer Tours => DataContainer.Instance.toursData;

    public void GoTo(int tour)
    {
        before ??= Tours.currentTourIndex;
        Tours.currentTourIndex = Math.Clamp(tour, 0, Tours.ToursDataList.Count - 1);
    }

    public void ComeBack()
    {
        if (before is not { } tour) return;
        Tours.currentTourIndex = tour;
        before = null;
    }
}
