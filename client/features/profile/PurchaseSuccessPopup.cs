/*
 * Celebrates a bought badge in a popup and then hands on to the action that came with its
 * properties. Build lays out what stays, while OnPropertiesSet fills the party anew for each
 * purchase and starts the wait. Whether tapToContinueObj is active is also the gate: clicks on the
 * veil and keys both end in OnTapToContinue, which does nothing until that word is shown.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <param name="itemId">The badge that was bought.</param>
/// <param name="assetURL">Its picture.</param>
/// <param name="onSuccessAction">Where one goes on from there.</param>
public sealed class PurchaseSuccessPopupProperties(string itemId, string assetURL, Action? onSuccessAction) : PanelProperties
{
    public string itemId { get; } = itemId;
    public string assetURL { get; } = assetURL;
    public Action? onSuccessAction { get; } = onSuccessAction;
}

/// <summary>The badge that the player has just bought turns into view. He looks at it for a moment; then a click or a key goes on.</summary>
public sealed class PurchaseSuccessPopup : APanelController<PurchaseSuccessPopupProperties>
{
    private const float Look = 1.5f;

    private Widget party = null!;
    private Label name = null!, tapToContinueObj = null!;

    protected override void Build()
    {
        BePopup(PanelPriority.Blocker);
        new Veil(Root).Clicked += OnTapToContinue;
        new Sunburst(Root, 900) { Place = Place.Centre(0, 20) };
        // It fills the screen above the veil, so it must let clicks through, or the veil wouldn't
        // hear them.
        party = new Widget(Root, "party") { Place = Place.Fill(), TakesInput = false };
        name = new Label(Root, "", Style.Hero, Colour.White) { Place = Place.Centre(0, -300), Outline = 6, Drop = 5 };
        tapToContinueObj = new GoOnWord(Root) { Place = Place.Bottom(60) };
    }

    protected override void OnPropertiesSet()
    {
        // The children are copied first, as destroying one may change the list that is being
        // walked.
        foreach (var child in party.Children.ToArray()) child.Destroy();
        _ = new Confetti(party);
        new Cheer(party, "YOURS!", 150) { Place = Place.Centre(0, 360) }.Jump();
        new SquadBadge(party) { Place = Place.Centre(0, 20, 440, 440) }.Init(Properties!.assetURL);
        name.Text = DataContainer.Instance.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(Properties.itemId)?.DisplayName.ToUpperInvariant() ?? "";
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.RewardClaim);
        tapToContinueObj.SetActive(false);
        // This has to come before the new wait, so that it reaches only what an earlier showing
        // has left running.
        this.CancelTweens();
        this.After(Look, () => tapToContinueObj.SetActive(true)).InRealTime();
    }

    protected override void OnUpdate()
    {
        if (IsVisible && Game.Current.Host.KeysPressed is var keys && (keys.Contains(Key.Escape) || keys.Contains(Key.Enter) || keys.Contains(Key.Space)))
            OnTapToContinue();
    }

    private void OnTapToContinue()
    {
        if (!tapToContinueObj.ActiveSelf) return;
        // Hiding the word shuts the gate at once, so a second click or key can't run the action
        // again. The panel goes before the action, which may open something of its own.
        tapToContinueObj.SetActive(false);
        UIFrame.Instance!.HidePanel(ScreenId);
        Properties!.onSuccessAction?.Invoke();
    }
}
