using Quorvale.Engine;
using static Quorvale.KitHolder;

namespace Quorvale;

/// <summary>The player's four kit slots in the lobby. A kit opens for nothing once its clock has run out, or at once for gems or a key.</summary>
public sealed class KitPanel : APanelController
{
    /// <summary>Five of them stand beside the great button.</summary>
    public static readonly System.Numerics.Vector2 Slot = new(122, 150);

    private const string KitSlotFullWarning = "KitSlotFullWarning";

    private readonly KitHolder[] totalKitHolder = new KitHolder[KitShelf.KitSlots];
    private Row KitPanelObj = null!;
    private FreeKit freeKit = null!;

    public bool IsAnyKitTimerRunning => Array.Exists(totalKitHolder, static slot => slot.GetCurrentKitStatus == KitStatus.eKitTimerRunning);

    /// <summary>What he has been told of his slots: that they are full, or that a victory would bring nothing at all.</summary>
    private const int ToldOfFullSlots = 1, ToldOfLostKits = 2;

    /// <summary>
    /// Whether it is time to say that no slot is free, here or before a rematch: once an evening, and again when all kits wait to be opened. Then a
    /// victory would not even bring the next one sooner.
    /// </summary>
    public static bool CheckForKitSlotsFull()
    {
        if (!UserSession.Instance.Kits.CheckForChestSlotFull) return false;
        var news = UserSession.Instance.Kits.HasOnlyReadyKits ? ToldOfLostKits : ToldOfFullSlots;
        if (Preferences.GetInt(KitSlotFullWarning) >= news) return false;
        Preferences.Set(KitSlotFullWarning, news);
        return true;
    }

    /// <summary>What the key says that makes room before a match.</summary>
    public static string WordsToOpen => UserSession.Instance.Kits.ReadyKits is > 1 and var ready ? $"OPEN {ready} KITS" : "OPEN ONE";

    /// <summary>Opens all kits whose time has come; while there is none, he sees what the next one takes.</summary>
    public static void OpenReady()
    {
        if (UIFrame.Instance!.GetPanel<KitPanel>(nameof(UIController.UIPanelName.KitPanel)) is not { } panel) return;
        if (UserSession.Instance.Kits.ReadyKits > 1) _ = panel.OnOpenAllKits();
        else panel.OnOpenKitAfterTimerOver();
    }

    /// <summary>The kits that fill the slots, as they lie in the lobby.</summary>
    /// <param name="leaveFor">Gives way to the one that was pressed; nothing: they are only looked at.</param>
    public static void ShowFullSlots(SceneObject row, Action<Action>? leaveFor)
    {
        for (var i = 0; UserSession.Instance.Kits.GetChest(i) is { } kit; i++)
        {
            var (slot, isReady, chest) = (i, UserSession.Instance.Kits.IsReady(i), DataContainer.Instance.chestHolder.GetChest(kit.ChestId));
            var left = kit.StartTime == 0 ? kit.Duration : (float)TimeUtils.GetTimeRemaining(kit.StartTime + kit.Duration).TotalSeconds;
            _ = new KitTile(row, () => leaveFor?.Invoke(() => Open(slot)))
            {
                Name = $"full slot {i + 1}", Size = Slot, TakesInput = leaveFor != null, IsReady = isReady, IsRunning = !isReady && kit.StartTime > 0,
                Bag = PinOf(chest), Tour = kit.StartTime == 0 ? TourOf(chest) : "", Text = isReady ? "OPEN" : GetTimerText(left),
            };
        }
    }

    private static void Open(int slot)
    {
        if (UIFrame.Instance!.GetPanel<KitPanel>(nameof(UIController.UIPanelName.KitPanel)) is not { } panel) return;
        panel.Bind();
        panel.OnClickKitBtn(panel.totalKitHolder[slot]);
    }

    private void OnOpenKitAfterTimerOver()
    {
        // Away from the lobby nobody has looked at the clocks.
        Bind();
        OnClickKitBtn(Array.Find(totalKitHolder, static slot => slot.GetCurrentKitStatus == KitStatus.eKitReadyToOpen)
        ?? Array.Find(totalKitHolder, static slot => slot.GetCurrentKitStatus == KitStatus.eKitTimerRunning) ?? totalKitHolder[0]);
    }

    protected override void Build()
    {
        KitPanelObj = new Row(Root) { Place = Place.BottomLeft(Theme.Current.Canvas.Side, Theme.Current.Canvas.Bottom), Gap = 12 };
        freeKit = new FreeKit(KitPanelObj);
        for (var i = 0; i < totalKitHolder.Length; i++) totalKitHolder[i] = new KitHolder(KitPanelObj, i, OnClickKitBtn);
    }

    protected override void AddListeners()
    {
        Signals.Get<KitPanelSignals>().AddListener(OnHandleKitPanelSignals);
        Message.Subscribe<TeamChanged>(_ => Bind(), this);
        Message.Subscribe<KitStartTimerResponse>(started =>
        {
            Bind();
            totalKitHolder[started.KitIndex].Remind();
            _ = MissionStateManager.Instance.CheckForMissionUpdate();
        }, this);
    }

    protected override void RemoveListeners()
    {
        Signals.Get<KitPanelSignals>().RemoveListener(OnHandleKitPanelSignals);
        Message.Unsubscribe(this);
    }

    protected override void OnPropertiesSet()
    {
        Bind();
        freeKit.CheckKit();
        foreach (var slot in totalKitHolder) slot.Remind();
        KitPanelObj.ComeFrom(0, -400);
    }

    protected override void OnUpdate()
    {
        freeKit.Update();
        // A newer record may have come from the backend meanwhile: who has pressed START once, perhaps elsewhere, is not asked for it again.
        if (Array.Exists(totalKitHolder, static slot => !slot.IsUpToDate)) Bind();
        var isOver = false;
        foreach (var slot in totalKitHolder) isOver |= slot.UpdateTimerLeft();
        if (isOver) CheckAndUpdatedCurrentKitStatus();
    }

    private void Bind()
    {
        foreach (var slot in totalKitHolder) slot.InitKitData(UserSession.Instance.Kits.GetChest(slot.mMyKitIndex));
        CheckAndUpdatedCurrentKitStatus();
    }

    private void CheckAndUpdatedCurrentKitStatus()
    {
        var anyRuns = IsAnyKitTimerRunning;
        foreach (var slot in totalKitHolder) slot.CheckAndUpdatedCurrentKitStatus(anyRuns);
        var (next, free) = (First(KitStatus.eWaitingForUnlock), First(KitStatus.eNoKitAvailable));
        foreach (var slot in totalKitHolder) (slot.AsksToStart, slot.IsNextToFill) = (slot == next, slot == free);

        KitHolder? First(KitStatus status) => Array.Find(totalKitHolder, slot => slot.GetCurrentKitStatus == status);
    }

    private void OnClickKitBtn(KitHolder slot)
    {
        if (slot.GetCurrentKitStatus == KitStatus.eNoKitAvailable) GenericToastMsg.Instance.ShowToast(ToastIcon.None, "WIN A MATCH TO FILL THIS SLOT");
        else if (slot.GetCurrentKitStatus == KitStatus.eKitReadyToOpen) _ = OnOpenKit(slot, 0, 0);
        else UIFrame.Instance!.ShowPanel(UIController.UIPanelName.KitHolderWindow, new KitHolderProperties(this, slot));
    }

    /// <summary>Starts the clock of a kit, unless another one runs.</summary>
    public void UpdateStartTimeOnServer(KitHolder slot)
    {
        if (!IsAnyKitTimerRunning) _ = OnStartToUnlockChest(slot);
    }

    private async Task OnStartToUnlockChest(KitHolder slot)
    {
        await UserSession.Instance.Kits.UpdateStartTimerForKit(slot.mMyKitIndex);
        if (!IsAnyKitTimerRunning) await LookAgain();
    }

    /// <summary>What was refused may have been done on another device: the slots show what lies in them now.</summary>
    private async Task LookAgain()
    {
        if (await UserSession.Instance.Refresh() && !IsDestroyed) Bind();
    }

    /// <summary>They burst one after the other, and what was in them lies side by side. When the line breaks, he sees what has come by then.</summary>
    private async Task OnOpenAllKits()
    {
        // Away from the lobby nobody has looked at the clocks.
        Bind();
        var bags = new List<Gain>();
        using (Showcase.Gather())
            foreach (var slot in Array.FindAll(totalKitHolder, static slot => slot.GetCurrentKitStatus == KitStatus.eKitReadyToOpen))
            {
                var kit = slot.GetChest;
                if (await Unlock(slot, 0, 0) is not { } gains) break;
                bags.Add(new Gain(RewardType.chest, kit?.Id ?? "") { Inside = gains });
            }
        if (!IsDestroyed) Showcase.OpenBags(bags);
    }

    public async Task OnOpenKit(KitHolder slot, int gems, int keys)
    {
        var kit = slot.GetChest;
        if (await Unlock(slot, gems, keys) is { } gains)
            Showcase.Open(gains, kit, withKey: keys > 0, nextKit: UserSession.Instance.Kits.HasReadyKit ? OnOpenKitAfterTimerOver : null);
    }

    /// <summary>What was in it; nothing when it stays shut.</summary>
    private async Task<IReadOnlyList<Gain>?> Unlock(KitHolder slot, int gems, int keys)
    {
        var isRefused = false;
        var gains = await UserSession.Instance.Kits.OpenChestSlot(slot.mMyKitIndex, gems, keys, error =>
        {
            isRefused = error.IsRefusal;
            Trouble.Tell(error);
        });
        // Without any answer the kit stays: the next touch brings what was in it.
        if (isRefused) await LookAgain();
        if (gains != null) AnalyticsDetail.KitOpened(gems, keys);
        if (gains == null || IsDestroyed) return null;
        Bind();
        // When they have filled anew, he hears it anew.
        if (Preferences.GetInt(KitSlotFullWarning) == ToldOfLostKits) Preferences.Set(KitSlotFullWarning, ToldOfFullSlots);
        // Nobody is called back to a kit that he has opened.
        if (!IsAnyKitTimerRunning) PushNotificationManager.Instance.CancelNotification(NotificationType.Chest);
        return gains;
    }

    private void OnHandleKitPanelSignals(SignalHolderForKitPanel asked)
    {
        if (asked != SignalHolderForKitPanel.eRequestToKnowKitSlotFullStatus) return;
        Signals.Get<KitPanelSignals>().Dispatch(CheckForKitSlotsFull() ? SignalHolderForKitPanel.eResponseKitSlotIsFull
            : UserSession.Instance.Kits.CheckForChestSlotFull ? SignalHolderForKitPanel.eWantToPlayWithFullKitSlots
            : SignalHolderForKitPanel.eResponseKitSlotIsEmpty);
    }
}
