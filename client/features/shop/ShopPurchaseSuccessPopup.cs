using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <param name="picture">Of the pack that was bought; a legend brings his own card.</param>
/// <param name="shelf">Where the legend's cards fly to.</param>
/// <param name="then">Once it is over.</param>
public sealed class ShopPurchaseSuccessPopupProperties(IReadOnlyList<Gain> gains, string picture, DealCard? shelf, Action? then) : PanelProperties
{
    public IReadOnlyList<Gain> Gains { get; } = gains;
    public string Picture { get; } = picture;
    public DealCard? Shelf { get; } = shelf;
    public Action? Then { get; } = then;
}

/// <summary>A short cheer for what is only counted: coins, gems, cards. Then it flies to its counter. A touch or a key makes it shorter.</summary>
public sealed class ShopPurchaseSuccessPopup : APanelController<ShopPurchaseSuccessPopupProperties>
{
    private const float Look = 2.4f, Flight = 0.35f;

    private Widget place = null!, party = null!;
    private Label words = null!;
    private Routine? show;
    private bool isTouched;

    /// <summary>What is on show has not been counted yet.</summary>
    public bool IsCelebrating { get; private set; }

    protected override void Build()
    {
        BePopup();
        new Veil(Root).Clicked += () => isTouched = true;
        new Sunburst(Root, 900) { Place = Place.Centre(0, 40) };
        party = new Widget(Root, "party") { Place = Place.Fill(), TakesInput = false };
        place = new Widget(Root, "bought") { Place = Place.Centre(0, 60, 400, 500) };
        words = new Label(Root, "", Style.Hero, Colour.White) { Place = Place.Centre(0, -290), Outline = 6, Drop = 5 };
    }

    protected override void OnPropertiesSet()
    {
        foreach (var child in place.Children.ToArray()) child.Destroy();
        foreach (var child in party.Children.ToArray()) child.Destroy();
        new Confetti(party);
        (isTouched, place.At, place.Scale) = (false, Vector2.Zero, 1);
        words.SetActive(true);
        words.Text = string.Join("   ", Properties!.Gains.Select(static gain => gain.Type switch
        {
            RewardType.coins => $"+{Numbers.Grouped(gain.Count)} {{coin}}", RewardType.gems => $"+{Numbers.Grouped(gain.Count)} {{gem}}",
            _ => $"+{gain.Count} CARDS",
        }));
        if (GainWords.LegendOf(Properties.Gains[0]) is { } legend)
        {
            var card = new LegendCard(place) { Place = Place.Centre(), Scale = 1.25f };
            card.SetData(legend);
            card.Punch(1.2f, 0.4f);
            card.Flag = "";
            var (now, before) = (legend.units, legend.units - Properties.Gains[0].Count);
            card.Tween(0.8f, t => card.Cards = before + (int)((now - before) * t)).After(0.2f);
        }
        else new Image(place, Properties.Picture) { Place = Place.Fill(), Whole = true }.Punch();
        IsCelebrating = true;
        // It can only run once the popup stands.
        this.After(0, () => show = Run(Celebrate()));
    }

    protected override void OnUpdate()
    {
        if (IsVisible && Game.Current.Host.KeysPressed is var keys && (keys.Contains(Key.Space) || keys.Contains(Key.Enter))) isTouched = true;
    }

    private IEnumerable<Wait> Celebrate()
    {
        var end = Time.RealNow + Look;
        yield return Wait.Until(() => isTouched || Time.RealNow > end);
        words.SetActive(false);
        if (Properties!.Shelf.OrNull() is { } shelf)
        {
            place.MoveTo(new Vector3(shelf.Middle, 0), Flight).With(Eases.SineInOut);
            place.ScaleTo(0.5f, Flight);
            yield return Wait.RealSeconds(Flight);
        }
        UIFrame.Instance!.HidePanel(ScreenId);
    }

    protected override void WhileHiding()
    {
        show?.Stop();
        IsCelebrating = false;
        if (Properties is not { } done) return;
        // The strip counts now, and lets the coins fly from here.
        if (UIFrame.Instance?.GetCurrentWindow() is ShopWindow or TourWindow)
            this.After(0, () => UIFrame.Instance?.ShowPanel(UIController.UIPanelName.HudPanel, new HudPanelProperties { mShowBackBtn = true, flyPos = place }));
        // He has gone elsewhere meanwhile.
        else UIFrame.Instance?.GetPanel<HudPanel>(nameof(HudPanel))?.Count();
        done.Then?.Invoke();
    }
}
