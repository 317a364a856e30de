using Quorvale.Engine;

namespace Quorvale;

// A single piece is put on with a touch. A whole outfit is only tried on, until it is saved; nobody leaves without having been asked.
public sealed partial class CustomizationWindow
{
    private readonly UnsavedLook unsaved = new();

    private static UIController? Ui => Game.First<UIController>();

    /// <summary>Chooses something that the player has.</summary>
    private void Choose(InventoryBtnType kind, CharacterFixedData? wearer, InventoryItem item)
    {
        if (kind is InventoryBtnType.eGearBat or InventoryBtnType.eGearBall)
        {
            unsaved.Choose(null, InventoryItem.PartOf(kind), item.Ids.First());
            return;
        }
        // What else he has only tried on is off again.
        unsaved.Forget(wearer!);
        foreach (var id in item.On(wearer!)) unsaved.Choose(wearer, PartOf(wearer!, id), id);
    }

    private static ModelMeshType PartOf(CharacterFixedData wearer, string id) =>
        wearer.characterCoustumeIdHolder.totalCostumes.Find(slot => slot.CoustumeIdList.Contains(id))?.MeshType ?? ModelMeshType.eUpperbody;

    private void OnClickSaveBtn()
    {
        if (unsaved.IsEmpty) return;
        var isGear = unsaved.HasGear;
        unsaved.Save();
        if (!isGear) MissionStateManager.Instance.LobbyMissionState(inventoryChangeLegend: 1);
        GenericToastMsg.Instance.ShowToast(isGear ? ToastIcon.Gear : ToastIcon.Jersey,
            isGear ? "NEW GEAR EQUIPPED" : "NEW ITEM EQUIPPED", GenericToastMsg.Short);
        Mark();
    }

    /// <summary>Off with what he has only tried on.</summary>
    private void OnClickCharCostumeResetBtn()
    {
        unsaved.Forget(legend!);
        OnSelectInventoryBtn(Kind);
        OnClickFullBodyShowBtn(true);
        GenericToastMsg.Instance.ShowToast(ToastIcon.Jersey, "JERSEY RESET!", GenericToastMsg.Short);
    }

    /// <summary>A taunt still looks for its slot.</summary>
    private bool IsTauntWaiting => shelf.equipItem != null && tabs.Chosen == TauntPage;

    private bool HasToAsk => !unsaved.IsEmpty || IsTauntWaiting;

    /// <summary>Goes on at once, or when the player has said what shall become of his choice. He may also stay.</summary>
    private void GoOn(Action next)
    {
        if (!HasToAsk) next();
        else question.Open("NOT SAVED YET", IsTauntWaiting ? "YOU HAVE MADE CHANGES TO TAUNT PRESETS. DO YOU WANT TO KEEP THESE CHANGES?"
            : unsaved.HasGear ? "YOU HAVE MADE CHANGES TO GEAR ITEMS. DO YOU WANT TO KEEP THESE CHANGES?"
            : "YOU HAVE MADE CHANGES TO JERSEY PRESETS. DO YOU WANT TO KEEP THESE CHANGES?", Keep, Decline, mayStay: true);

        void Keep()
        {
            if (IsTauntWaiting) shelf.KeepTaunt();
            OnClickSaveBtn();
            next();
        }

        void Decline()
        {
            AnalyticsDetail.LookDeclined(unsaved.HasGear);
            unsaved.Clear();
            shelf.OnClickEquipStateRemoveBtn();
            next();
        }
    }

    private bool MayOpen(int page)
    {
        if (!HasToAsk || page == tabs.Chosen) return true;
        GoOn(() => tabs.Chosen = page);
        return false;
    }

    private void OnClickedBackBtn()
    {
        // The arrow works once.
        if (HasToAsk) ShowHud();
        GoOn(UI_Close);
    }

    // Two sets of clothes for all legends.

    private void OnClickPrestBtn(int set)
    {
        if (set != Preferences.GetInt(Constants.PlayerPrefNames.PresetIndex_Costume)) GoOn(() => SwitchTo(set));
    }

    private void SwitchTo(int set)
    {
        Trunk.Instance.Choose(Constants.PlayerPrefNames.PresetIndex_Costume, $"{set}");
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.CardSwap);
        ShowPreset();
        GenericToastMsg.Instance.ShowToast(ToastIcon.Jersey, $"SWITCHED TO PRESET {set + 1}", GenericToastMsg.Short);
        OnSelectInventoryBtn(Kind);
    }

    private void ShowPreset()
    {
        for (var i = 0; i < presetButtons.Length; i++)
            presetButtons[i].Role = Preferences.GetInt(Constants.PlayerPrefNames.PresetIndex_Costume) == i ? Role.Primary : Role.Plain;
    }
}
