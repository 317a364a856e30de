using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Who the player is to others: name, badge, and what he has done so far.</summary>
public sealed partial class UIProfile : AWindowController
{
    private const int BadgeOnly = 3;

    private bool isSaving;

    private static UserSession Me => UserSession.Instance;

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        nameInput.Text = Me.Username;
        Fill();
        OnTab(tabs.Chosen);
    }

    protected override void WhileHiding() => ClearStages();

    private void OnTab(int tab)
    {
        ClearStages();
        for (var i = 0; i < pages.Length; i++) pages[i].SetActive(i == tab);
        if (pages[tab] == bestFive) bestFive.Show();
        else if (tab > 0) _ = ShowStars(tab);
    }

    private async Task ShowStars(int tab)
    {
        if (await StarSystem.Instance.Load(Me.UserId) is not { } all || IsDestroyed || !IsVisible || tabs.Chosen != tab) return;
        if (pages[tab] == starPlayers) starPlayers.Show(all);
        else topLegends.Show(all);
    }

    /// <summary>Nobody stands where nobody looks.</summary>
    private void ClearStages()
    {
        bestFive.Clear();
        starPlayers.Clear();
        topLegends.Clear();
    }

    private void Fill()
    {
        badge.Picture = DataContainer.Instance.globalInventoryHolder.BadgeOf(Me.userBadgeId);
        id.Text = $"ID  {Me.PlayerVID}";
        foreach (var child in badges.Children.ToArray()) child.Destroy();
        foreach (var item in DataContainer.Instance.globalInventoryHolder.teamBadges.OrderByDescending(IsOwned))
        {
            var tile = new GearTile(badges, "crest", Role.Common, "", () => _ = Wear(item)) { Picture = item.AssetUrl, IsChosen = item.Id == Me.userBadgeId, Name = item.DisplayName };
            tile.Opacity = IsOwned(item) ? 1 : 0.4f;
        }
        foreach (var child in facts.Children.ToArray()) child.Destroy();
        foreach (var (pin, name, value) in new[]
        {
            ("ticket", "MATCHES", Numbers.Grouped(Me.MatchPlayed)), ("trophy", "WON", Numbers.Grouped(Me.MatchWon)), ("fire", "IN A ROW", Numbers.Grouped(Me.WinStreak)),
            ("cup", "MOST TROPHIES", Numbers.Grouped(Me.MaxTrophy)), ("bat", "RUNS", Numbers.Grouped(Me.TotalRuns)), ("stumps", "WICKETS", Numbers.Grouped(Me.Wickets)),
            ("star", "BEST BATTING", $"{Me.BestBatting}/{Me.BestBattingWicket}"), ("ball", "BEST BOWLING", $"{Me.BestBowlingWicket}/{Me.BestBowling}"),
        }) new FactTile(facts, pin, name, value);
    }

    private static bool IsOwned(GlobalInventoryObject item) => Me.teamBadges.Exists(owned => owned.Id == item.Id);

    private async Task Rename()
    {
        var wish = nameInput.Text.Trim();
        if (isSaving || wish.Length == 0 || wish == Me.Username) return;
        isSaving = true;
        var reply = await NetworkService.ApiService.SetUserName(wish, onError: ApiService.ShowToast);
        isSaving = false;
        if (reply is not { Success: true })
        {
            if (reply != null) GenericToastMsg.Instance.ShowToast(ToastIcon.Error, $"THIS NAME IS NOT AVAILABLE, TRY ANOTHER. {string.Join(" OR ", reply.NamesList.Take(2)).ToUpperInvariant()} IS FREE.");
            return;
        }
        Me.UpdateUserName(wish);
        Me.Save();
        if (IsDestroyed) return;
        GenericToastMsg.Instance.ShowToast(ToastIcon.NameUpdated, "SQUAD NAME UPDATED");
        OnPropertiesSet();
    }

    private async Task Wear(GlobalInventoryObject item)
    {
        if (isSaving || item.Id == Me.userBadgeId) return;
        if (!IsOwned(item))
        {
            if (item is { ItemSource: "Coins" or "Gems", ItemUnits: > 0 }) AskForBadge(item);
            else GenericToastMsg.Instance.ShowToast(ToastIcon.None, item.ItemSource.StartsWith("Tour", StringComparison.Ordinal) ? $"COMPLETE TOUR {item.ItemSource[4..]} TO WEAR IT" : "YOU HAVE NOT WON THIS BADGE YET");
            return;
        }
        isSaving = true;
        var reply = await NetworkService.ApiService.SetPlayerDetailGeneric(new User { VirtualGoods = new VirtualGoods { TeamBadges = { new TeamBadge { Id = item.Id } } } }, BadgeOnly, static _ => { });
        isSaving = false;
        if (reply == null)
        {
            GenericToastMsg.Instance.ShowToast(ToastIcon.Error, InternetChecker.connected ? "PLEASE TRY AGAIN AFTER SOMETIME" : "CHECK INTERNET CONNECTION");
            return;
        }
        Me.userBadgeId = item.Id;
        Me.Save();
        if (IsDestroyed) return;
        OnPropertiesSet();
        badge.Punch(1.15f, 0.35f);
    }

    private void AskForBadge(GlobalInventoryObject item)
    {
        var isForGems = item.ItemSource == "Gems";
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.ConfirmPopup, new ConfirmPopupProperties(item.Id, item.AssetUrl, () => _ = Buy(item, isForGems), Close, item.ItemUnits,
            isTextConfirmation: false, isForGems ? PurchaseCurrency.Gems : PurchaseCurrency.Coins));
    }

    private static void Close() => UIFrame.Instance?.HidePanel(UIController.UIPanelName.ConfirmPopup);

    private async Task Buy(GlobalInventoryObject item, bool isForGems)
    {
        if ((isForGems ? Me.Gems : Me.Coins) < item.ItemUnits) GenericToastMsg.Instance.ShowToast(ToastIcon.Error, isForGems ? "NOT ENOUGH GEMS" : "NOT ENOUGH COINS");
        else if (await Me.PurchaseItem(item.Id, static error => GenericToastMsg.Instance.ShowToast(ToastIcon.Error, error.Message)) != null) await Wear(item);
        Close();
    }
}
