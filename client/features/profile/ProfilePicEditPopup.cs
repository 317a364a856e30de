/*
 * Runs the popup in which a player previews, selects and buys badges. Fill builds one tile per
 * listed badge, and OnClickPreview makes one of them the chosen badge, from which the texts and
 * the two buttons follow. Selecting waits for the server before the worn badge changes; buying
 * goes through a confirm popup to PurchaseIcon, which leaves the badge in bought for the next
 * opening. OnPropertiesSet starts each opening from that badge, else the worn one, else the first
 * listed.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>All badges of the game: one tries them on, wears those that one has, and buys those that are for sale.</summary>
[OpensAs(nameof(UIController.UIPanelName.ProfilePicEdit))]
public sealed class ProfilePicEditPopup : APanelController
{
    private MownGround own = null!;
    private SquadBadge preview = null!;
    private CurveText crest = null!;
    private Label name = null!, source = null!;
    private Button select = null!, buy = null!;
    private HexLayoutFirstTop tiles = null!;
    private Bar collected = null!;
    private Question question = null!;
    /// <summary>
    /// chosen is the badge on trial, not the worn one. bought carries a purchase over the closing
    /// and reopening of this panel.
    /// </summary>
    private GlobalInventoryObject? chosen, bought;
    /// <summary>
    /// While set, team changes don't rebuild the tiles and the panel refuses to close.
    /// </summary>
    private bool isPurchaseOnGoing;

    private static UserSession Me => UserSession.Instance;
    private static List<GlobalInventoryObject> All => DataContainer.Instance.globalInventoryHolder.teamBadges;

    protected override void Build()
    {
        BePopup(PanelPriority.Prioritary);
        new Veil(Root);
        var frame = new PopupFrame(Root, "YOUR BADGE", 1640, 860, OnCloseAction);
        own = new MownGround(frame, Role.Own);
        crest = new CurveText(own, "", Style.Heading) { Place = Place.Top(22) };
        preview = new SquadBadge(own) { Place = Place.Centre(0, 11, 310, 310) };
        name = new Label(own, "", Style.Heading, Colour.White) { Place = Place.Bottom(64, 430), Outline = 6 };
        source = new Label(own, "", Style.Tag, Colour.White) { Place = Place.Bottom(26, 430), Outline = 4 };
        select = new Button(frame, "SELECT", () => _ = OnSelectBadgeAction(), Role.Primary)
        {
            Place = Place.BottomLeft(52, 52, 470, 116), Name = "select badge",
        };
        // Shares its place with the select button. OnClickPreview shows this one for badges on
        // sale and the other only for those that are not, so they don't overlap.
        buy = new Button(frame, "", OnClickPurchase, Role.Gain) { Place = Place.BottomLeft(52, 52, 470, 116), Name = "buy badge" };
        collected = new Bar(frame) { Place = Place.TopLeft(576, 84, 1000, 48), Name = "collection" };
        var scroll = new ScrollView(frame) { Place = Place.Fill(550, 150, 36, 40) };
        tiles = new HexLayoutFirstTop(scroll)
        {
            CellOrientation = HexLayoutFirstTop.Axis.Vertical, Constraint = HexLayoutFirstTop.ConstraintType.FixedColumn, ConstraintCount = 5,
            Circumradius = 104, Spacing = new(6), Padding = new(16, 24, 16, 24),
        };
        question = new Question(Root);
    }

    protected override void AddListeners() => Message.Subscribe<TeamChanged>(_ => { if (IsVisible && !isPurchaseOnGoing) Refresh(); }, this);
    protected override void RemoveListeners() => Message.Unsubscribe(this);

    protected override void OnPropertiesSet()
    {
        crest.Text = Me.Username.ToUpperInvariant();
        // Has to come before the preview, which marks the chosen one among the tiles made here.
        Fill();
        // What he has just bought lies in his hand.
        if ((bought ?? All.Find(static badge => badge.Id == Me.userBadgeId) ?? Listed().FirstOrDefault()) is { } first) OnClickPreview(first);
        else
        {
            buy.SetActive(false);
            select.SetActive(false);
        }
        bought = null;
    }

    /// <summary>First the one that everybody has, then those of the tours, then those for coins and for gems, the cheap ones first.</summary>
    private static IEnumerable<GlobalInventoryObject> Listed() => All.Select(static badge => (Badge: badge, Rank: badge.ItemSource switch
    {
        "Default" => 0, "Coins" => 20, "Gems" => 21, ['T', 'o', 'u', 'r', var number] when char.IsDigit(number) => number - '0', _ => -1,
    })).Where(static each => each.Rank >= 0).OrderBy(static each => each.Rank)
    .ThenBy(static each => each.Rank >= 20 ? each.Badge.ItemUnits : 0).Select(static each => each.Badge);

    private static bool IsOwned(GlobalInventoryObject badge) => Me.teamBadges.Exists(owned => owned.Id == badge.Id);

    /// <summary>What was paid for without an answer is no longer for sale.</summary>
    private void Refresh()
    {
        // The new tiles carry no mark, so the chosen badge is previewed again. That also renews
        // the buttons if it has become owned meanwhile.
        Fill();
        if (chosen != null) OnClickPreview(chosen);
    }

    private void Fill()
    {
        foreach (var child in tiles.Children.ToArray()) child.Destroy();
        // The order comes from ItemSource: Default ranks 0, Tour3 ranks 3, Coins 20 and Gems 21. A
        // source of any other shape, with Tour needing exactly one digit, gets no tile.
        foreach (var badge in Listed())
            _ = new ProfilePicDetail(tiles, badge.AssetUrl, TextOf(badge), IsOwned(badge), () => OnClickPreview(badge)) { Name = badge.DisplayName };
        (collected.Most, collected.Value) = (Math.Max(1, tiles.Children.Count), Listed().Count(IsOwned));
        // Uses the true count, while the bar's Most is held at 1 or more for an empty list.
        collected.Text = $"{collected.Value}/{tiles.Children.Count} BADGES COLLECTED";
    }

    private static string NewOne => Preferences.GetText(Constants.PlayerPrefNames.NewTeamBadge);

    /// <summary>
    /// The first match wins: worn, then owned, then the price, then the tour. Doubled braces come
    /// out single, as in {coin}, and [4..] cuts the word Tour off, so Tour3 leaves 3.
    /// </summary>
    private static string TextOf(GlobalInventoryObject badge) => badge.Id == Me.userBadgeId ? "{check}" : IsOwned(badge)
        ? badge.Id == NewOne ? "NEW" : "" : badge.ItemSource switch
    {
        "Coins" => $"{Numbers.Grouped(badge.ItemUnits)} {{coin}}", "Gems" => $"{Numbers.Grouped(badge.ItemUnits)} {{gem}}",
        var tour => $"{{lock}} TOUR {tour[4..]}",
    };

    private static bool IsForSale(GlobalInventoryObject badge) => !IsOwned(badge) && badge is { ItemSource: "Coins" or "Gems", ItemUnits: > 0 };

    /// <summary>Tries it on. Nobody else sees it yet.</summary>
    private void OnClickPreview(GlobalInventoryObject badge)
    {
        chosen = badge;
        // Once looked at, a badge is no longer new. Its tile keeps the word until the next Fill,
        // because a tile's text is fixed.
        if (badge.Id == NewOne) Preferences.Delete(Constants.PlayerPrefNames.NewTeamBadge);
        preview.Init(badge.AssetUrl);
        name.Text = badge.DisplayName.ToUpperInvariant();
        source.Text = badge.Id == Me.userBadgeId ? "IN USE" : IsOwned(badge) ? "YOURS" : IsForSale(badge) ? "FOR SALE" : $"TOUR {badge.ItemSource[4..]} REWARD";
        // Pairs tiles and badges by position, which holds because Fill made the tiles from the
        // same list in the same order.
        foreach (var (tile, each) in tiles.Children.OfType<ProfilePicDetail>().Zip(Listed())) tile.IsChosen = each == badge;
        buy.SetActive(IsForSale(badge));
        (buy.Text, buy.Role) = (TextOf(badge), CanPay(badge) ? Role.Gain : Role.Slate);
        // Whoever wears it already has nothing to choose.
        select.SetActive(!IsForSale(badge) && badge.Id != Me.userBadgeId);
        // A badge still to be won keeps a grey button, and pressing it tells why it can't be
        // selected.
        select.Role = IsOwned(badge) ? Role.Primary : Role.Slate;
        // Where there is nothing to press his badge has all the room.
        own.Place = Place.TopLeft(52, 72, 470, select.ActiveSelf || buy.ActiveSelf ? 540 : 736);
    }

    private async Task OnSelectBadgeAction()
    {
        // Held in a local, since another badge may be tried on while the server answers.
        var badge = chosen!;
        if (!IsOwned(badge))
        {
            Trouble.Tell("UNLOCK BADGE TO EQUIP");
            return;
        }
        var reply = await NetworkService.ApiService.SetPlayerDetailGeneric(new User { VirtualGoods =
            new VirtualGoods { TeamBadges = { new TeamBadge { Id = badge.Id, IsSelected = true } } } }, ProfileUpdateFilter.TeamBadges, Trouble.Tell);
        // Without a reply nothing changes here, so the worn badge stays as the server knows it.
        if (reply == null) return;
        Me.userBadgeId = badge.Id;
        Me.Save();
        GenericToastMsg.Instance.ShowToast(ToastIcon.NameUpdated, "SQUAD BADGE UPDATED");
        // The panel may have been destroyed during the wait. The new badge is saved by then, and
        // only the closing is left out.
        if (IsDestroyed) return;
        UIFrame.Instance!.HidePanel(ScreenId);
        (UIFrame.Instance.GetCurrentWindow() as UIProfile)?.OnChanged();
    }

    private void OnClickPurchase()
    {
        var (badge, isForGems) = (chosen!, IsForGems(chosen!));
        if (!CanPay(badge)) Trouble.Tell(isForGems ? "Insufficient Gems." : "Insufficient Coins.");
        else
            UIFrame.Instance!.ShowPanel(UIController.UIPanelName.ConfirmPopup,
                new ConfirmPopupProperties(badge.Id, badge.AssetUrl, () => _ = PurchaseIcon(badge), HideQuestion, badge.ItemUnits,
                isTextConfirmation: false, isForGems ? PurchaseCurrency.Gems : PurchaseCurrency.Coins));
    }

    private static bool IsForGems(GlobalInventoryObject badge) => badge.ItemSource == "Gems";
    /// <summary>
    /// Whatever is not for gems is measured against coins. Having exactly the price is enough.
    /// </summary>
    private static bool CanPay(GlobalInventoryObject badge) => (IsForGems(badge) ? Me.Gems : Me.Coins) >= badge.ItemUnits;

    private static void HideQuestion() => UIFrame.Instance?.HidePanel(UIController.UIPanelName.ConfirmPopup);

    private async Task PurchaseIcon(GlobalInventoryObject badge)
    {
        // Set before the wait and cleared right after it, so that a TeamChanged arriving in
        // between doesn't rebuild the tiles.
        isPurchaseOnGoing = true;
        var gain = await Me.Claims.PurchaseItem(badge.Id, Trouble.Or("Please try again"));
        isPurchaseOnGoing = false;
        HideQuestion();
        if (gain != null) AnalyticsDetail.ProfileBadgeChange(badge.Id);
        if (gain == null || IsDestroyed) return;
        // Set before the success popup opens, as its callback shows this panel again and
        // OnPropertiesSet then starts with the new badge.
        bought = badge;
        UIFrame.Instance!.HidePanel(ScreenId);
        UIFrame.Instance.ShowPanel(UIController.UIPanelName.PurchaseSuccessPopup,
            new PurchaseSuccessPopupProperties(badge.Id, badge.AssetUrl, () => UIFrame.Instance?.ShowPanel(ScreenId)));
    }

    /// <summary>Whoever has tried on another badge may have forgotten to take it.</summary>
    private void OnCloseAction()
    {
        // The question comes up only for an owned badge that is not worn. One that was merely
        // looked at and is not owned closes without asking.
        if (isPurchaseOnGoing) Trouble.Tell("Wait for purchase to complete");
        else if (chosen is { } tried && IsOwned(tried) && tried.Id != Me.userBadgeId)
            question.Open("KEEP YOUR OLD BADGE?", $"You tried on {tried.DisplayName}, but didn't select it.",
                () => UIFrame.Instance!.HidePanel(ScreenId), () => _ = OnSelectBadgeAction(), mayStay: true);
        else UIFrame.Instance!.HidePanel(ScreenId);
    }
}
