/*
 * Puts taunts and emojis into their slots. EQUIP makes the tried item wait in equipping and swaps
 * the shelf for a view of it; a touch on a slot then stores it there, and LeaveEquipState ends the
 * waiting. ShowSlots draws both states, going by whether equipping is null.
 */
using Quorvale.Engine;

namespace Quorvale;

// Six taunts of each kind and six emojis go into matches. What lies in a slot has left the shelf.
public sealed partial class CustomizationWindow
{
    /// <summary>It looks for a slot.</summary>
    private InventoryItem? equipping;

    private void UpdateEquipItem()
    {
        if (tried is not { IsOwned: true } item || IsInUse(item)) return;
        equipping = item;
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.Selection);
        new ItemHolderPrefab(equipView, item, _ => LeaveEquipState()) { Place = Place.Centre(0, 0, 230, 260), Name = "waits for a slot" }.Punch(1.15f, 0.3f);
        new KeyButton(equipView, "x", LeaveEquipState, Role.Danger) { Place = Place.Centre(128, 118), Name = "close" };
        Mark();
        slotHint.Punch(1.6f, 0.4f);
    }

    private void LeaveEquipState()
    {
        if (equipping == null) return;
        equipping = null;
        // Copied first, since destroying a child may change the list that is being walked.
        foreach (var child in equipView.Children.ToArray()) child.Destroy();
        Mark();
    }

    private void OnClickSlotBtn(int slot)
    {
        if (equipping is { } item) Equip(slot, item);
        else if (InventoryItem.Of(Kind, null).Find(each => each.Ids.First() == ItemSlots.In(Part, slot)) is { } there) OnClickItemBtn(there);
        slots[slot].Punch(1.2f, 0.15f);
    }

    private void Equip(int slot, InventoryItem item)
    {
        ItemSlots.Put(Part, slot, item.Ids.First());
        AnalyticsDetail.ItemChosen(Part, item.Ids.First());
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.CardSwap);
        if (tabs.Chosen == EmojiPage) GenericToastMsg.Instance.ShowToast(ToastIcon.Emoji, $"EMOJI EQUIPPED TO SLOT {slot + 1}");
        else GenericToastMsg.Instance.ShowToast(ToastIcon.Taunt, $"TAUNT EQUIPPED TO SLOT {slot + 1}");
        // The waiting ends first, so that the shelf is filled when equipping is null again.
        LeaveEquipState();
        FillItems();
    }

    /// <summary>Whoever goes without having chosen a slot gets the first free one, else the first.</summary>
    private void KeepTaunt()
    {
        // With slots 0 and 1 taken it is 2. With none free the search gives -1, which becomes 0,
        // and the first slot's taunt is replaced. Something must be waiting when this is called.
        ItemSlots.Put(Part, Math.Max(0, Enumerable.Range(0, ItemSlots.Count).FirstOrDefault(slot => ItemSlots.In(Part, slot) == "", -1)), equipping!.Ids.First());
        LeaveEquipState();
        GenericToastMsg.Instance.ShowToast(ToastIcon.Taunt, "PRESET SAVED");
    }

    private void ShowSlots()
    {
        var owned = InventoryItem.Of(Kind, null).Count(static item => item.IsOwned);
        var filled = ItemSlots.Of(Part).ToDictionary(static slot => slot.Slot, static slot => RewardPicture.PictureOf(slot.Item));
        // There are as many open slots as owned items of the kind: with three, slots 0 to 2.
        for (var i = 0; i < slots.Length; i++) slots[i].Show(filled.GetValueOrDefault(i, ""), i < owned, equipping != null);
        slotHint.Text = equipping != null ? "SELECT SLOT" : NameOf(Kind);
        scroll.SetActive(equipping == null);
        equipView.SetActive(equipping != null);
    }
}
