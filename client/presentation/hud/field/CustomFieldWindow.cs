/*
 * Lets the bowling side drag its fielders from point to point and keeps their places in the
 * match's FieldPlacement. The constructor builds the layout, the points and the draggable markers,
 * then listens to FieldUnlock. A drop leads to SnapToFieldPoint, which settles the marker and
 * writes the whole preset; an answer about the unlock leads to Update, which reads the blocked
 * points anew. Points, blocked points and markers share one numbering, that of TotalFieldPoints.
 * The close button only sends a signal, and FieldKeys destroys the window when it hears it.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The bowling side places its men itself: each of them is dragged onto one of the points of the ground.</summary>
public sealed partial class CustomFieldWindow : Widget
{
    /// <summary>With so many seconds left nobody begins to buy.</summary>
    private const float TooLate = 1.5f;

    private readonly PhysicsSceneManager match;
    private readonly FieldUnlock unlock;
    private readonly List<FielderCustomFieldPoint> points = [];
    private readonly List<FielderForFieldPoint> totalFielders = [];
    private HashSet<int> blockedIndexList = [];

    public CustomFieldWindow(SceneObject parent, PhysicsSceneManager match, FieldUnlock unlock) : base(parent, "custom field")
    {
        (this.match, this.unlock) = (match, unlock);
        // The map must exist before the points and markers, which are made as its children.
        Build();
        for (var i = 0; i < Fielding.TotalFieldPoints.Length; i++) points.Add(new FielderCustomFieldPoint(map) { At = OnMap(i) });
        var place = 0;
        // No more men are taken than there are stored places, so the index below cannot run past
        // the end.
        foreach (var fielder in match.mFielderManager.Others.Take(Fielding.CustomFieldPointIndex.Count))
        {
            var marker = new FielderForFieldPoint(map, fielder.myCharacter.GetMyCharacterId, Fielding.CustomFieldPointIndex[place++]);
            marker.At = OnMap(marker.mMyFieldIndex);
            marker.Dropped += SnapToFieldPoint;
            totalFielders.Add(marker);
        }
        Update();
        unlock.Answered += Update;
        // With 10 seconds left the button goes dead after 8.5; with 1 second left the wait is cut
        // to 0. Without a running limit no timer is set.
        if (match.mGamePlayUIController.Clock.SecondsToDecide is { } left) this.After(MathF.Max(0, left - TooLate), () => UnlockByGemButton.IsEnabled = false);
    }

    private FieldPlacement Fielding => match.mFielderManager.Placement;

    protected override void OnBuried()
    {
        base.OnBuried();
        // The unlock belongs to the stage and outlives this window, so a handler left behind would
        // call into a destroyed one.
        unlock.Answered -= Update;
    }

    private void OnClickCloseBtn() => Signals.Get<CustomFieldWindowSignal>().Dispatch(CustomFieldWindowSignal.Closed);

    /// <summary>The field of a left-hander is the other way round.</summary>
    private Vector2 OnMap(int point)
    {
        // Outdoors the points grow with the stadium: a size of 120 doubles their distance from the
        // middle.
        var at = Fielding.TotalFieldPoints[point] * (match.IsOutdoor ? match.Fixture.GetCurrentStadiumSizeUnit / 60 : 1);
        return new FieldMap(match).OnMap(new Vector3(match.StrikerIsLefty ? -at.X : at.X, 0, at.Y)) * Radius;
    }

    /// <summary>Onto the nearest point, unless it is locked or somebody stands there: then he goes back.</summary>
    private void SnapToFieldPoint(FielderForFieldPoint marker)
    {
        // Locked points are left out before the search, so a man dropped on one goes to the
        // nearest open point; only an occupied point sends him back. At least one point must be
        // open, as MinBy throws on an empty row of numbers.
        var nearest = Enumerable.Range(0, points.Count).Where(point => !blockedIndexList.Contains(point))
            .MinBy(point => Vector2.DistanceSquared(OnMap(point), marker.At));
        // The marker itself is skipped, or its own point would count as taken.
        if (!totalFielders.Exists(other => other != marker && other.mMyFieldIndex == nearest)) marker.mMyFieldIndex = nearest;
        marker.SnapToPos(OnMap(marker.mMyFieldIndex));
        // The places are written in the order of the markers, the same order in which the
        // constructor read them.
        Fielding.UpdateCustomFieldPreset([.. totalFielders.Select(static each => each.mMyFieldIndex)]);
    }

    private void UpdateFieldPointsActiveStatus()
    {
        // Numbers outside the list are dropped, so that the count below stays true: 5 blocked of
        // 20 gives 15/20.
        blockedIndexList = [.. Fielding.GetCustomFieldSlotBlockIndex().Where(point => point >= 0 && point < points.Count)];
        for (var i = 0; i < points.Count; i++) points[i].IsLocked = blockedIndexList.Contains(i);
        slotText.Text = $"{(match.IsOutdoor ? "OUTDOOR" : "INDOOR")} SLOTS {points.Count - blockedIndexList.Count}/{points.Count}";
    }

    private void Update()
    {
        UpdateFieldPointsActiveStatus();
        ShowUnlockAllFieldingSlotByGems();
    }

    /// <summary>Nobody is left without a gem by his field.</summary>
    private void ShowUnlockAllFieldingSlotByGems()
    {
        offer.SetActive(blockedIndexList.Count > 0);
        purse.Text = $"You have {{gem}} {UserSession.Instance.Gems}";
        // The price alone is not enough: at a price of 5, 5 gems leave the button dead and 6
        // enable it.
        UnlockByGemButton.IsEnabled = !unlock.IsAsked && UserSession.Instance.Gems > FieldUnlock.Price;
    }

    private void UnlockAllFieldingSlotByGems()
    {
        unlock.Ask();
        // Once a request is out this disables the button until the answer. Offline, Ask leaves
        // IsAsked false and he can press again.
        ShowUnlockAllFieldingSlotByGems();
    }
}
