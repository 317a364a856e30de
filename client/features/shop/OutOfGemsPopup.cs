using Quorvale.Engine;

namespace Quorvale;

/// <param name="required">The price that was too high.</param>
public sealed class OutOfGemsPopupProperties(int required) : PanelProperties
{
    public int Required { get; } = required;
}

/// <summary>For somebody who has too few gems: up to three packs of them, the first of which is enough if any is, and the ways to win more.</summary>
public sealed class OutOfGemsPopup : APanelController<OutOfGemsPopupProperties>
{
    private const int Proposals = 3;

    private PopupFrame frame = null!;
    private Row packs = null!;
    private Label missing = null!, text = null!;

    /// <summary>Tells it in words where gems cannot be had.</summary>
    public static async void Show(int required)
    {
        var shop = ShopWindowDataFetch.Instance;
        if (!shop.IsKnown && InternetChecker.connected)
        {
            GenericLoadingPanel.Instance.ShowLoading();
            await shop.ReFetchMarketRecord();
            GenericLoadingPanel.Instance.HideLoading();
        }
        if (!shop.IsKnown) Trouble.Tell();
        else if (shop.PacksOf(ShopWindowDataFetch.GemSlot).Any())
            UIFrame.Instance?.ShowPanel(UIController.UIPanelName.OutOfGemsPopup, new OutOfGemsPopupProperties(required));
        else Trouble.Tell("INSUFFICIENT COIN BALANCE");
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
        frame = new PopupFrame(Root, "NOT ENOUGH GEMS", 1300, 840, Close);
        missing = new Label(new PopupHead(frame, Role.Own, 220), "", Style.Hero, Colour.White) { Place = PopupHead.Alone, Outline = 8, Drop = 5 };
        text = new Label(frame, "", Style.Body, Colour.Quiet) { Place = Place.Top(252) };
        packs = new Row(frame) { Place = Place.Bottom(48), Gap = 28 };
    }

    protected override void OnPropertiesSet()
    {
        var shortfall = Properties!.Required - UserSession.Instance.Gems;
        foreach (var child in packs.Children.ToArray()) child.Destroy();
        var today = ShopWindowDataFetch.Instance.PacksOf(ShopWindowDataFetch.GemSlot).Where(static pack => pack.Wait == TimeSpan.Zero).ToArray();
        foreach (var pack in Propose(today, shortfall))
            new BaseShopPackItem(packs, pack, () =>
            {
                Close();
                // The shelves behind it still show what was there.
                Till.TakeGems([pack], static () => (UIFrame.Instance.OrNull()?.GetCurrentWindow() as ShopWindow)?.Refresh());
            }) { Size = new(300, 0) };
        var hasPacks = packs.Children.Count > 0;
        new GemWays(packs, isWide: !hasPacks, Close);
        missing.Text = shortfall > 0 ? $"{{gem}} {Numbers.Grouped(shortfall)} MORE" : "{gem}";
        text.Text = shortfall <= 0 ? "There is always room for more."
            : !hasPacks ? "You've taken all of today's gems. Win more, or come back tomorrow."
            : today.Sum(static pack => pack.TotalItemCount) < shortfall ? "Today's packs are not enough. Win the rest!"
            : "Today it costs nothing.";
        frame.Size = new(MathF.Max(packs.DesiredSize.X, text.DesiredSize.X) + 112, packs.DesiredSize.Y + 360);
    }

    private void Close() => UIFrame.Instance!.HidePanel(ScreenId);
}
