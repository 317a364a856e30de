using Quorvale.Engine;

namespace Quorvale;

/// <param name="required">The price that was too high.</param>
public sealed class OutOfGemsPopupProperties(int required) : PanelProperties
{
    public int Required { get; } = required;
}

/// <summary>For somebody who has too few gems: three packs of them, the first of which is enough if any is.</summary>
public sealed class OutOfGemsPopup : APanelController<OutOfGemsPopupProperties>
{
    private const int Proposals = 3;

    private Row packs = null!;
    private Label text = null!;

    /// <summary>Tells it in words where gems cannot be had.</summary>
    public static async void Show(int required)
    {
        var shop = ShopWindowDataFetch.Instance;
        if (!shop.IsKnown) await shop.Fetch();
        if (shop.PacksOf(ShopWindowDataFetch.GemSlot).Any()) UIFrame.Instance?.ShowPanel(UIController.UIPanelName.OutOfGemsPopup, new OutOfGemsPopupProperties(required));
        else GenericToastMsg.Instance.ShowToast(ToastIcon.Error, "NOT ENOUGH GEMS");
    }

    /// <summary>From the smallest pack on that covers what is missing. If none does, from the smallest of all.</summary>
    public static IEnumerable<ShopPack> Propose(IEnumerable<ShopPack> packs, int missing)
    {
        var bySize = packs.OrderBy(static pack => pack.TotalItemCount).ToArray();
        var first = Math.Max(0, Array.FindIndex(bySize, pack => pack.TotalItemCount >= missing));
        return bySize.Skip(first).Take(Proposals);
    }

    protected override void Build()
    {
        BePopup();
        new Veil(Root);
        var frame = new PopupFrame(Root, "NOT ENOUGH GEMS", 1300, 840, Close);
        text = new Label(frame, "", Style.Body) { Place = Place.Top(80, 1100) };
        packs = new Row(frame) { Place = Place.Bottom(60), Gap = 28 };
    }

    protected override void OnPropertiesSet()
    {
        var missing = Properties!.Required - UserSession.Instance.Gems;
        foreach (var child in packs.Children.ToArray()) child.Destroy();
        var today = ShopWindowDataFetch.Instance.PacksOf(ShopWindowDataFetch.GemSlot).Where(static pack => pack.Wait == TimeSpan.Zero).ToArray();
        text.Text = missing <= 0 ? "There is always room for more." : $"{{gem}} {missing} more are needed."
            + (today.Sum(static pack => pack.TotalItemCount) < missing ? " Missions and the trophy road bring them, too." : "");
        foreach (var pack in Propose(today, missing))
            new PackCard(packs, pack, () =>
            {
                Close();
                Till.TakeGems(pack);
            });
        if (packs.Children.Count == 0) text.Text = "Today's gems are all yours. Missions and the trophy road bring more, and tomorrow is a new day.";
    }

    private void Close() => UIFrame.Instance!.HidePanel(ScreenId);
}
