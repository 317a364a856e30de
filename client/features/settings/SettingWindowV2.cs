using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <param name="closed">During a match: what he can set without leaving it, and then this.</param>
public sealed class SettingWindowV2Properties(Action? closed = null) : PanelProperties
{
    public Action? Closed { get; } = closed;
}

/// <summary>All that a player can set, a tab for each subject. Every change counts at once.</summary>
public sealed partial class SettingWindowV2 : APanelController<SettingWindowV2Properties>
{
    private const float Page = 790, LowRow = 86, TallRow = 176;

    private SettingTabs currentCategory = SettingTabs.None;
    private (int, int) waysBefore;

    /// <summary>Where he was when something here led him away.</summary>
    private (int Tab, float Offset)? left;

    /// <summary>How he bats and bowls.</summary>
    private static (int, int) Ways => (OlderWays.BattingChoice, OlderWays.BowlingChoice);

    protected override void OnPropertiesSet()
    {
        (currentCategory, waysBefore) = (SettingTabs.None, Ways);
        playerId.Text = $"PLAYERID: {TextBlock.Escape(UserSession.Instance.PlayerVID)}";
        // Whatever begins the game anew would cost him the match.
        var first = Properties?.Closed == null ? 0 : Array.IndexOf(Tabs, SettingTabs.Controls);
        for (var i = 0; i < Tabs.Length; i++)
            tabs.Row.Children[i].SetActive(first == 0 ? Tabs[i] != SettingTabs.Social || AppConfig.IsAnybodyAt(SettingData.Instance.youtubeLink)
                : Tabs[i] is SettingTabs.Controls or SettingTabs.Sound);
        leave.SetActive(first == 0);
        var at = first == 0 ? left ?? (0, 0) : (first, 0);
        left = null;
        tabs.Chosen = at.Tab;
        CategorySelect(at.Tab);
        scroll.Offset = at.Offset;
    }

    protected override void WhileHiding()
    {
        Preferences.Save();
        Properties?.Closed?.Invoke();
    }

    private void CategorySelect(int index)
    {
        if (currentCategory == Tabs[index]) return;
        currentCategory = Tabs[index];
        scroll.Stop();
        scroll.Offset = 0;
        RefreshContent();
    }

    public void RefreshContent()
    {
        while (Items.Children.Count > 0) Items.Children[^1].Destroy();
        pages[currentCategory].Build();
        // Few lines share the room of many.
        var pairs = Items.Children.OfType<SettingPair>().ToArray();
        var free = Page - Items.Children.OfType<Widget>().Except(pairs).Sum(static card => card.DesiredSize.Y) - (Items.Children.Count - 1) * Items.Gap;
        foreach (var pair in pairs) pair.Size = new(0, Math.Clamp(free / pairs.Length, LowRow, TallRow));
    }

    /// <summary>Something here leads him away. He finds the same line again when he is back.</summary>
    public void LeaveForAWhile()
    {
        left = (tabs.Chosen, scroll.Offset);
        ClosePanel();
    }

    public bool IsOpenAt(SettingTabs tab) => UIFrame.Instance.OrNull()?.IsPanelOpen(ScreenId) == true && currentCategory == tab;

    /// <summary>Nobody has to lose a match with a new way to play only to learn it.</summary>
    private void LeaveSettings()
    {
        var ((bat, ball), (batBefore, ballBefore)) = (Ways, waysBefore);
        var isNew = GameFlowManager.Instance.GetCurrentGameFlowState == GameFlowState.eLobbyState
            && (bat != batBefore && IsNew("Batting", bat) || ball != ballBefore && IsNew("Bowling", ball));
        waysBefore = Ways;
        if (isNew) Ask.Open("TRY IT FIRST?", "Two free overs, to get used to your new controls.", Practise, ClosePanel);
        else ClosePanel();
    }

    /// <summary>The first way everybody knows, and each other one is new only once.</summary>
    private static bool IsNew(string side, int way)
    {
        var known = $"{side}WayOffered{way}";
        if (way == 0 || Preferences.GetInt(known) != 0) return false;
        Preferences.Set(known, 1);
        return true;
    }

    public void ClosePanel() => UIFrame.Instance!.HidePanel(ScreenId);

    public void Practise()
    {
        ClosePanel();
        Doors.Open(UIController.UIWindowName.TourWindow, new TourWindowProperties { LeadsToPractice = true });
    }

    /// <summary>What the switch is about.</summary>
    public void Tremble()
    {
        var rest = window.At;
        window.Tween(0.2f, t => window.At = rest + new Vector2(MathF.Sin(t * 40) * 10 * (1 - t), 0)).Then(() => window.At = rest);
    }

    private static void CopyAction()
    {
        Device.Instance.Clipboard = UserSession.Instance.PlayerVID;
        ShowToast(ToastIcon.CopyIcon, "PLAYER ID COPIED");
    }

    public static void ShowToast(ToastIcon icon, string text) =>
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.ToastMsgPanel, new ToastMsgPanelProperties(icon, text, 2));
}
