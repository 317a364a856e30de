using Quorvale.Engine;

namespace Quorvale;

/// <summary>What the player practises, and where. It is remembered until he wants something else.</summary>
/// <param name="Ground">The number of the ground among the open ones.</param>
/// <param name="IsNight">Under the sky: whether the lamps are on.</param>
/// <param name="Target">Runs that whoever bats goes for.</param>
public sealed record PracticePlan(bool IsBowling = false, bool IsIndoor = false, int Ground = 0, bool IsNight = false, int Target = PracticePlan.UsualTarget)
{
    public const int UsualTarget = 35, LeastTarget = 5, MostTarget = 60, Step = 5;

    private const string Kept = "PracticePlan";

    public static PracticePlan Current
    {
        get => PlayerPrefsHelper.Read<PracticePlan>(Kept) ?? new();
        set
        {
            PlayerPrefsHelper.Keep(Kept, value with { Target = Math.Clamp(value.Target, LeastTarget, MostTarget) });
            Message.Publish(new PracticeChanged());
        }
    }

    /// <summary>Every ground of the tours that are open; of each tour one under the sky and one under a roof.</summary>
    public static IReadOnlyList<(string City, StadiumName Stadium)> Open(bool isIndoor) =>
    [
        .. DataContainer.Instance.toursData.ToursDataList.Where(static tour => !tour.locked).SelectMany(static tour => tour.stadia)
            .Select(static place => (place.city, Stadium: Enum.TryParse<StadiumName>(place.image, out var known) ? known : (StadiumName?)null))
            .Where(place => place.Stadium is { } known && known.IsIndoor() == isIndoor).Select(static place => (place.city, place.Stadium!.Value))
            .DistinctBy(static place => place.Value),
    ];

    public (string City, StadiumName Stadium) Place
    {
        get
        {
            var open = Open(IsIndoor);
            return open.Count > 0 ? open[Math.Clamp(Ground, 0, open.Count - 1)]
                : IsIndoor ? ("KOLKATA", StadiumName.Indoor_Kolkata)
                : ("MUMBAI", StadiumName.Outdoor_Mumbai);
        }
    }

    /// <summary>Of the place: as it is by day or by night.</summary>
    public string Picture => $"{Place.Stadium}{(IsNight && !IsIndoor ? "_night" : "")}";

    /// <summary>One ground on, and from the last to the first. Under the sky each comes by day and by night.</summary>
    public PracticePlan Elsewhere(int by)
    {
        var (count, times) = (Math.Max(1, Open(IsIndoor).Count), IsIndoor ? 1 : 2);
        var next = Math.Clamp(Ground, 0, count - 1) * times + (!IsIndoor && IsNight ? 1 : 0) + by + count * times;
        return this with { Ground = next / times % count, IsNight = IsIndoor ? IsNight : next % 2 == 1 };
    }
}

/// <summary>The player wants to practise something else, or somewhere else.</summary>
public readonly record struct PracticeChanged;
