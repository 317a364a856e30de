using Quorvale.Engine;

namespace Quorvale;

/// <summary>What the inventory shows: the kinds of things, each behind its button.</summary>
public enum InventoryBtnType { eNone, eUpperBody, eLowerBody, eFullBody, eFeet, eHair, eGearBat, eGearBall,
    eBattingTaunt, eBowlingTaunt, eEmojis, eAccessories }

/// <summary>The row of buttons of a page. The chosen one is larger, and the others make room for it.</summary>
public sealed class InventoryBtnManager : Row
{
    private const int Roomy = 5;

    /// <summary>Where there are many, all have less room.</summary>
    private float Small => mTotalInventoryBtn.Count > Roomy ? 80 : 92;
    private float Big => mTotalInventoryBtn.Count > Roomy ? 104 : 118;

    private readonly Action<InventoryBtnType> selected;
    private readonly List<(InventoryBtnType Type, KeyButton Button, NewsMark News)> mTotalInventoryBtn = [];

    public InventoryBtnManager(SceneObject? parent, Action<InventoryBtnType> selected) : base(parent, "kinds")
    {
        this.selected = selected;
        Across = Lean.Middle;
    }

    public InventoryBtnType GetSelectedBtnType { get; private set; }
    public IEnumerable<InventoryBtnType> Types => mTotalInventoryBtn.Select(static each => each.Type);

    /// <summary>Sets up a page, and chooses one of its buttons.</summary>
    public void InitInventoryBtnManager(IEnumerable<InventoryBtnType> types, int focus = 0)
    {
        foreach (var (_, button, _) in mTotalInventoryBtn) button.Destroy();
        mTotalInventoryBtn.Clear();
        foreach (var type in types)
        {
            var button = new KeyButton(this, PinOf(type), () => OnSelectInventoryBtn(type)) { Name = type.ToString() };
            mTotalInventoryBtn.Add((type, button, new NewsMark(button) { Place = Place.TopRight(-16, -16) }));
        }
        Gap = mTotalInventoryBtn.Count > Roomy ? 10 : 18;
        ResetFocousToSelectedBtn(focus);
    }

    /// <summary>Chooses a button again even when it was chosen before: what it shows is built anew.</summary>
    public void ResetFocousToSelectedBtn(int position)
    {
        GetSelectedBtnType = InventoryBtnType.eNone;
        if (mTotalInventoryBtn.Count > 0) OnSelectInventoryBtn(mTotalInventoryBtn[Math.Clamp(position, 0, mTotalInventoryBtn.Count - 1)].Type);
    }

    /// <summary>Marks the kinds of which there is something new.</summary>
    public void ResetBtnForNewTag(Func<InventoryBtnType, int> news)
    {
        foreach (var (type, _, mark) in mTotalInventoryBtn) mark.Count = news(type);
    }

    public void OnSelectInventoryBtn(InventoryBtnType type)
    {
        if (type == GetSelectedBtnType) return;
        GetSelectedBtnType = type;
        foreach (var (each, button, _) in mTotalInventoryBtn)
        {
            button.Size = new(each == type ? Big : Small);
            button.Role = each == type ? Role.Primary : Role.Plain;
        }
        selected(type);
    }

    private static string PinOf(InventoryBtnType type) => type switch
    {
        InventoryBtnType.eHair => "cap", InventoryBtnType.eAccessories => "sunglasses", InventoryBtnType.eUpperBody => "shirt",
        InventoryBtnType.eLowerBody => "legs",
        InventoryBtnType.eFeet => "shoe", InventoryBtnType.eFullBody => "star", InventoryBtnType.eGearBat => "bat", InventoryBtnType.eGearBall => "ball",
        InventoryBtnType.eBattingTaunt => "bat", InventoryBtnType.eBowlingTaunt => "ball", _ => "chat",
    };
}
