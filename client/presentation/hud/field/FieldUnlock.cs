using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// For gems a side may use all points of the ground for one innings. Whoever has paid gets them, also when he has closed his field by then, or
/// his time to set it was over.
/// </summary>
public sealed class FieldUnlock : Component
{
    private Innings? asked;

    public PhysicsSceneManager Match { get; set; } = null!;

    /// <summary>The backend has answered, or will not.</summary>
    public event Action? Answered;

    public static int Price => DataContainer.Instance.getGameConfigDataReply?.Config?.CustomFieldUnlockGems ?? 5;

    /// <summary>Nobody pays twice.</summary>
    public bool IsAsked => asked != null;

    protected override void OnCreated() => NetworkService.Instance.ReceivedMessage += Hear;
    protected override void OnDestroyed() => NetworkService.Instance.ReceivedMessage -= Hear;

    public void Ask()
    {
        if (IsAsked) return;
        if (!NetworkService.Instance.IsConnected)
        {
            Trouble.Tell("CHECK INTERNET CONNECTION");
            return;
        }
        asked = Match.Innings;
        SyncLoadingController.Instance?.EnableSyncLoading(true, SyncLoadingController.ShowWaitingFor.eItemPurchasing, aTimeOutCallBack: () => Refuse());
        NetworkService.Instance.SendMessage(new Envelope { CustomFieldUnlock = new CustomFieldUnlock { UserId = UserSession.Instance.UserId } });
    }

    private void Hear(Envelope envelope)
    {
        if (envelope.CstFieldSuccess is { Success: true }) Unlock();
        else if (IsAsked && envelope is { CstFieldSuccess: not null } or { Error.Code: MatchCodes.Refused }) Refuse(envelope.Error?.Reason);
    }

    private void Unlock()
    {
        // An answer that comes this late was not waited for any more; it has been paid all the same.
        AllRewardGiverAndHandler.Pay(Price, RewardPlace.Field);
        if ((asked == null || asked == Match.Innings) && Match.mFielderManager.Placement is { } field)
            field.CustomFieldUnlockedForTheIninngs |= Match.IsBowling;
        End();
    }

    /// <summary>Nothing was taken: he may try again.</summary>
    private void Refuse(string? why = null)
    {
        if (!IsAsked) return;
        End();
        Trouble.Tell(string.IsNullOrEmpty(why) ? Trouble.Words() : why);
    }

    private void End()
    {
        asked = null;
        SyncLoadingController.Instance?.EnableSyncLoading(false);
        Answered?.Invoke();
    }
}
