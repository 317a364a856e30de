using System.Numerics;

namespace Quorvale;

// The side's own field: each man stands on one of the points of the ground. Training unlocks them one by one.
public sealed partial class FielderManager
{
    private int[] mCustomFieldPointIndex = [];

    /// <summary>Those whom an ability has brought, and the points on which they stand.</summary>
    private readonly List<Fielder> additional = [];

    private int[] additionalPoints = [];
    private FieldPreset customPreset = new("YOUR FIELD", []);

    /// <summary>The side has set its own field.</summary>
    public bool IsCustomFieldPresetClicked { get; set; }

    /// <summary>All points were unlocked for this innings.</summary>
    public bool CustomFieldUnlockedForTheIninngs { get; set; }

    public Vector2[] TotalFieldPoints => mSceneManager.IsOutdoor ? table.Presets.OutdoorPoints : table.Presets.IndoorPoints;

    /// <summary>The point of each man but bowler and keeper.</summary>
    public IReadOnlyList<int> CustomFieldPointIndex => [.. mCustomFieldPointIndex, .. additionalPoints];

    /// <summary>Points on which nobody may be placed yet.</summary>
    public IReadOnlyCollection<int> GetCustomFieldSlotBlockIndex() =>
        CustomFieldUnlockedForTheIninngs ? [] : LegendLevels.LockedFieldPoints(mTeamData.UserCurrentAcademyLevel, mSceneManager.IsOutdoor);

    /// <summary>Points that this ground doesn't have change nothing.</summary>
    public void UpdateCustomFieldPreset(IReadOnlyList<int> points)
    {
        var all = TotalFieldPoints;
        if (points.Count < mCustomFieldPointIndex.Length || points.Any(point => point < 0 || point >= all.Length)) return;
        for (var i = 0; i < mCustomFieldPointIndex.Length; i++) mCustomFieldPointIndex[i] = points[i];
        customPreset = customPreset with { Places = [.. mCustomFieldPointIndex.Select(point => all[point])] };
        if (points.Count > mCustomFieldPointIndex.Length) additionalPoints = [.. points.Skip(mCustomFieldPointIndex.Length)];
    }

    /// <summary>More men than usual stand where the side has put them; without its own field on free points, as far from everybody as they can.</summary>
    private void PlaceAdditional()
    {
        var all = TotalFieldPoints;
        if (CurrentPreset != customPreset || additionalPoints.Length != additional.Count || additionalPoints.Intersect(mCustomFieldPointIndex).Any())
        {
            var taken = CurrentPreset.Places.ToList();
            additionalPoints = new int[additional.Count];
            for (var i = 0; i < additional.Count; i++)
            {
                additionalPoints[i] = Enumerable.Range(0, all.Length).Except(GetCustomFieldSlotBlockIndex()).MaxBy(point => taken.Min(man => Vector2.Distance(man, all[point])));
                taken.Add(all[additionalPoints[i]]);
            }
        }
        for (var i = 0; i < additional.Count; i++) Stand(additional[i], all[additionalPoints[i]]);
    }

    private void ForgetCustomField()
    {
        IsCustomFieldPresetClicked = CustomFieldUnlockedForTheIninngs = false;
        mCustomFieldPointIndex = [.. mSceneManager.IsOutdoor ? table.Presets.OutdoorAtFirst : table.Presets.IndoorAtFirst];
        UpdateCustomFieldPreset([.. mCustomFieldPointIndex]);
    }
}
