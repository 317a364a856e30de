using System.Numerics;

namespace Quorvale;

/// <summary>Which field the side has chosen for this innings, and who stands where in it.</summary>
public sealed class FieldPlacement : FieldPart
{
    /// <summary>The field for batters of one hand.</summary>
    /// <param name="Points">On which the men of the side's own field stand.</param>
    private sealed record FieldChoice(int Preset, bool IsCustom, int[] Points, FieldPreset Custom);

    private FieldChoice choice;

    /// <summary>For left-handers, once the side has chosen anything else for them than for the others; and the other way round.</summary>
    private FieldChoice? choiceForOthers;

    private bool hasChosen, isChosenForLefty;

    public FieldPlacement(PhysicsSceneManager match) : base(match)
    {
        var atFirst = IsOutdoor ? Table.Presets.OutdoorAtFirst : Table.Presets.IndoorAtFirst;
        choice = new FieldChoice(0, false, atFirst, OwnField(atFirst));
    }

    /// <summary>
    /// A side sets one field for right-handers and one for left-handers. Until it has chosen for both, what it has chosen for the one stands for the other too:
    /// nobody's field changes with every single.
    /// </summary>
    private FieldChoice Choice
    {
        get => choiceForOthers != null && StrikerIsLefty != isChosenForLefty ? choiceForOthers : choice;
        set
        {
            if (value == Choice) return;
            var isLefty = StrikerIsLefty;
            if (!hasChosen) (choice, isChosenForLefty, hasChosen) = (value, isLefty, true);
            else if (isLefty == isChosenForLefty) choice = value;
            else choiceForOthers = value;
        }
    }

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

    public Vector2[] TotalFieldPoints => IsOutdoor ? Table.Presets.OutdoorPoints : Table.Presets.IndoorPoints;

    /// <summary>The point of each man but bowler and keeper.</summary>
    public IReadOnlyList<int> CustomFieldPointIndex => [.. mCustomFieldPointIndex, .. additionalPoints];

    /// <summary>Points on which nobody may be placed yet.</summary>
    public IReadOnlyCollection<int> GetCustomFieldSlotBlockIndex() =>
        CustomFieldUnlockedForTheIninngs ? [] : AttributeLevelValueHolder.LockedFieldPoints(Field.mTeamData.UserCurrentAcademyLevel, IsOutdoor);

    /// <summary>Points that this ground doesn't have change nothing.</summary>
    public void UpdateCustomFieldPreset(IReadOnlyList<int> points)
    {
        var all = TotalFieldPoints;
        if (points.Count < mCustomFieldPointIndex.Length || points.Any(point => point < 0 || point >= all.Length)) return;
        int[] own = [.. points.Take(mCustomFieldPointIndex.Length)];
        if (!own.SequenceEqual(mCustomFieldPointIndex)) Choice = Choice with { Points = own, Custom = OwnField(own) };
        if (points.Count > mCustomFieldPointIndex.Length) additionalPoints = [.. points.Skip(mCustomFieldPointIndex.Length)];
    }

    public void Welcome(Fielder fielder)
    {
        additional.Add(fielder);
        PlaceAdditional();
    }

    public void Dismiss(Fielder fielder) => additional.Remove(fielder);
    public bool IsAdditional(Fielder fielder) => additional.Contains(fielder);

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

    private FieldPreset OwnField(int[] points) => new("YOUR FIELD", [.. points.Select(point => TotalFieldPoints[point])]);

    /// <summary>What the side may choose from now.</summary>
    public FieldPreset[] Presets => AtWork.Field.Presets;

    /// <summary>How it stands.</summary>
    public FieldPreset CurrentPreset
    {
        get
        {
            var (presets, mayPlace) = AtWork.Field;
            return mayPlace && IsCustomFieldPresetClicked ? customPreset : presets[Math.Min(currentSelectedPreset, presets.Length - 1)];
        }
    }

    public void BeginBall()
    {
        if (additional.Count == 0) additionalPoints = [];
        SetFieldPreset(currentSelectedPreset);
    }

    /// <summary>Sends everybody but bowler and keeper to his place.</summary>
    public void SetFieldPreset(int selectedPreset)
    {
        // Where the side may not choose now, it still stands as it wants to in the next ball.
        if (selectedPreset != currentSelectedPreset) Choice = Choice with { Preset = Math.Max(selectedPreset, 0) };
        var (places, isStretched, place) = (CurrentPreset.Places, CurrentPreset != Table.Presets.Near, 0);
        foreach (var fielder in Others.Except(additional)) Stand(fielder, places[Math.Min(place++, places.Length - 1)], isStretched);
        PlaceAdditional();
    }

    /// <param name="at">For a right-hander, on the smallest ground.</param>
    private void Stand(Fielder fielder, Vector2 at, bool isStretched = true)
    {
        fielder.StopFielderRunning();
        fielder.myCharacter.ResetCharData();
        fielder.myCharacter.SetLookatTarget(null);
        if (IsOutdoor && isStretched) at *= Fixture.GetCurrentStadiumSizeUnit / 60;
        fielder.Position = new Vector3(StrikerIsLefty ? -at.X : at.X, 0, at.Y);
        fielder.LookAtGround(mBatsmanManager.GetStrikerBatsmanPos);
    }
}
