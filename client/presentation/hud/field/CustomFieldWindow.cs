using System.Numerics;
using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The bowling side places its men itself: each of them is dragged onto one of the points of the ground.</summary>
public sealed partial class CustomFieldWindow : Widget
{
    private readonly PhysicsSceneManager match;
    private readonly List<FielderCustomFieldPoint> points = [];
    private readonly List<FielderForFieldPoint> totalFielders = [];
    private HashSet<int> blockedIndexList = [];

    public CustomFieldWindow(SceneObject parent, PhysicsSceneManager match) : base(parent, "custom field")
    {
        this.match = match;
        Build();
        for (var i = 0; i < Fielding.TotalFieldPoints.Length; i++) points.Add(new FielderCustomFieldPoint(map) { At = OnMap(i) });
        var place = 0;
        foreach (var fielder in Fielding.Others.Take(Fielding.CustomFieldPointIndex.Count))
        {
            var marker = new FielderForFieldPoint(map, fielder.myCharacter.GetMyCharacterId, Fielding.CustomFieldPointIndex[place++]);
            marker.At = OnMap(marker.mMyFieldIndex);
            marker.Dropped += SnapToFieldPoint;
            totalFielders.Add(marker);
        }
        UpdateFieldPointsActiveStatus();
        ShowUnlockAllFieldingSlotByGems();
        NetworkService.Instance.ReceivedMessage += OnMessage;
    }

    private FielderManager Fielding => match.mFielderManager;
    private static int GemsPrice => DataContainer.Instance.getGameConfigDataReply?.Config?.CustomFieldUnlockGems ?? 5;

    protected override void OnBuried()
    {
        base.OnBuried();
        NetworkService.Instance.ReceivedMessage -= OnMessage;
    }

    private void OnClickCloseBtn() => Signals.Get<CustomFieldWindowSignal>().Dispatch(CustomFieldWindowSignal.Closed);

    /// <summary>The field of a left-hander is the other way round.</summary>
    private Vector2 OnMap(int point)
    {
        var at = Fielding.TotalFieldPoints[point] * (match.IsOutdoor ? match.Fixture.BoundaryRadius / 60 : 1);
        return new FieldMap(match).OnMap(new Vector3(match.StrikerIsLefty ? -at.X : at.X, 0, at.Y)) * Radius;
    }

    /// <summary>Onto the nearest point, unless it is locked or somebody stands there: then he goes back.</summary>
    private void SnapToFieldPoint(FielderForFieldPoint marker)
    {
        var nearest = Enumerable.Range(0, points.Count).Where(point => !blockedIndexList.Contains(point)).MinBy(point => Vector2.DistanceSquared(OnMap(point), marker.At));
        if (!totalFielders.Exists(other => other != marker && other.mMyFieldIndex == nearest)) marker.mMyFieldIndex = nearest;
        marker.SnapToPos(OnMap(marker.mMyFieldIndex));
        Fielding.UpdateCustomFieldPreset([.. totalFielders.Select(static each => each.mMyFieldIndex)]);
    }

    private void UpdateFieldPointsActiveStatus()
    {
        blockedIndexList = [.. Fielding.GetCustomFieldSlotBlockIndex().Where(point => point >= 0 && point < points.Count)];
        for (var i = 0; i < points.Count; i++) points[i].IsLocked = blockedIndexList.Contains(i);
        slotText.Text = $"{(match.IsOutdoor ? "OUTDOOR" : "INDOOR")} SLOTS {points.Count - blockedIndexList.Count}/{points.Count}";
    }

    private void ShowUnlockAllFieldingSlotByGems()
    {
        offer.SetActive(blockedIndexList.Count > 0);
        purse.Text = $"You have {{gem}} {UserSession.Instance.Gems}";
        UnlockByGemButton.IsEnabled = UserSession.Instance.Gems >= GemsPrice;
    }

    private void UnlockAllFieldingSlotByGems()
    {
        UnlockByGemButton.IsEnabled = false;
        SyncLoadingController.Instance?.EnableSyncLoading(true, SyncLoadingController.ShowWaitingFor.eItemPurchasing, aTimeOutCallBack: Refuse);
        NetworkService.Instance.SendMessage(new Envelope { CustomFieldUnlock = new CustomFieldUnlock { UserId = UserSession.Instance.UserId } });
    }

    /// <summary>Nothing was taken: he may try again.</summary>
    private void Refuse()
    {
        SyncLoadingController.Instance?.EnableSyncLoading(false);
        ShowUnlockAllFieldingSlotByGems();
        GenericToastMsg.Instance.ShowToast(ToastIcon.Error, "PLEASE TRY AGAIN");
    }

    /// <summary>The backend has taken the price, or refused.</summary>
    private void OnMessage(Envelope envelope)
    {
        if (envelope.Error is { Code: NetworkService.Refused }) Refuse();
        if (envelope.CstFieldSuccess is not { } answer) return;
        SyncLoadingController.Instance?.EnableSyncLoading(false);
        if (answer.Success)
        {
            Purse.Pay(GemsPrice, RewardPlace.Field);
            Fielding.CustomFieldUnlockedForTheIninngs = true;
            UpdateFieldPointsActiveStatus();
        }
        ShowUnlockAllFieldingSlotByGems();
    }
}
