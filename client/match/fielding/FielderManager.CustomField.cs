using System.Numerics;

namespace Quorvale;

// Which field the side has chosen, and its own one: there each man stands on one of the points of the ground. Training unlocks them one by one.
public sealed partial class FielderManager
{
    /// <summary>The field for batters of one hand.</summary>
    /// <param name="Points">On which the men of the side's own field stand.</param>
    private sealed record FieldChoice(int Preset, bool IsCustom, int[] Points, FieldPreset Custom);

    private FieldChoice choice = new(0, false, [], new FieldPreset("YOUR FIELD", []));

    /// <summary>For left-handers, once the side has chosen anything else for them than for the others; and the other way round.</summary>
    private FieldChoice? choiceForOthers;

    private bool isChosenForLefty;

    /// <summary>
    /// A side sets one field for right-handers and one for left-handers. Until it has chosen for both, what it has chosen for the one stands for the other too:
    /// nobody's field changes with every single.
    /// </summary>
    private FieldChoice Choice
    {
        get => choiceForOthers != null && mSceneManager.StrikerIsLefty != isChosenForLefty ? choiceForOthers : choice;
        set
        {
            if (value == Choice) return;
            var isLefty = mSceneManager.StrikerIsLefty;
            if (!hasChosen) (choice, isChosenForLefty, hasChosen) = (value, isLefty, true);
            else if (isLefty == isChosenForLefty) choice = value;
            else choiceForOthers = value;
        }
    }

    private bool hasChosen;
    private int[] mCustomFieldPointIndex => Choice.Points;
    private FieldPreset customPreset => Choice.Custom;
    public int currentSelectedPreset => Choice.Preset;

    /// <summary>Those whom an ability has brought, and the points on which they stand.</summary>
    private readonly List<Fielder> additional = [];

    private int[] additionalPoints = [];

    /// <summary>The side has set its own field.</summary>
    public bool IsCustomFieldPresetClicked { get => Choice.IsCustom; set => Choice = Choice with { IsCustom = value }; }

    /// <summary>All points were unlocked for this innings.</summary>
    public bool CustomFieldUnlockedForTheIninngs { get; set; }

    public Vector2[] TotalFieldPoints => mSceneManager.IsOutdoor ? table.Presets.OutdoorPoints : table.Presets.IndoorPoints;

    /// <summary>The point of each man but bowler and keeper.</summary>
    public IReadOnlyList<int> CustomFieldPointIndex => [.. mCustomFieldPointIndex, .. additionalPoints];

    /// <summary>Points on which nobody may be placed yet.</summary>
    public IReadOnlyCollection<int> GetCustomFieldSlotBlockIndex() =>
        CustomFieldUnlockedForTheIninngs ? [] : AttributeLevelValueHolder.LockedFieldPoints(mTeamData.UserCurrentAcademyLevel, mSceneManager.IsOutdoor);

    /// <summary>Points that this ground doesn't have change nothing.</summary>
    public void UpdateCustomFieldPreset(IReadOnlyList<int> points)
    {
        var all = TotalFieldPoints;
        if (points.Count < mCustomFieldPointIndex.Length || points.Any(point => point < 0 || point >= all.Length)) return;
        int[] own = [.. points.Take(mCustomFieldPointIndex.Length)];
        if (!own.SequenceEqual(mCustomFieldPointIndex)) Choice = Choice with { Points = own, Custom = OwnField(own) };
        if (points.Count > mCustomFieldPointIndex.Length) additionalPoints = [.. points.Skip(mCustomFieldPointIndex.Length)];
    }

    /// <summary>
    /// More men than usual stand where the side has put them; without its own field on free points, where they save the others most of their way
    /// to the ball. Nobody has to train for that.
    /// </summary>
    private void PlaceAdditional()
    {
        const float FarBehind = -20;
        var all = TotalFieldPoints;
        // At another device he may hear where they shall stand before they have come.
        if (CurrentPreset != customPreset || additionalPoints.Length < additional.Count || additionalPoints.Intersect(mCustomFieldPointIndex).Any())
        {
            // Few balls go behind the batter, and those that go far bring most.
            var balls = all.Where(static point => point.Y > FarBehind).ToArray();
            var taken = CurrentPreset.Places.ToList();
            additionalPoints = new int[additional.Count];
            for (var i = 0; i < additional.Count; i++)
            {
                additionalPoints[i] = Enumerable.Range(0, all.Length).MinBy(point =>
                    balls.Sum(ball => ball.Length() * MathF.Min(Vector2.Distance(ball, all[point]), taken.Min(man => Vector2.Distance(ball, man)))));
                taken.Add(all[additionalPoints[i]]);
            }
        }
        for (var i = 0; i < additional.Count; i++) Stand(additional[i], all[additionalPoints[i]]);
    }

    private void ForgetCustomField()
    {
        CustomFieldUnlockedForTheIninngs = hasChosen = false;
        var atFirst = mSceneManager.IsOutdoor ? table.Presets.OutdoorAtFirst : table.Presets.IndoorAtFirst;
        (choice, choiceForOthers) = (new FieldChoice(0, false, atFirst, OwnField(atFirst)), null);
    }

    private FieldPreset OwnField(int[] points) => new("YOUR FIELD", [.. points.Select(point => TotalFieldPoints[point])]);
}
