using System.Globalization;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The matches that the player has kept.</summary>
public sealed partial class HighlightHistoryWindlow : AWindowController
{
    private static UIController? Ui => Game.First<UIController>();

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        if (Ui is { } ui) ui.BackButtonClicked = GoBack;
        Fill();
    }

    protected override void WhileHiding()
    {
        if (Ui is { } ui && ui.BackButtonClicked == GoBack) ui.BackButtonClicked = null;
    }

    /// <summary>To the settings, where one came from.</summary>
    private void GoBack()
    {
        UI_Close();
        UIFrame.Instance!.ShowPanel(nameof(SettingWindowV2));
    }

    private void Fill()
    {
        foreach (var row in rows.Children.ToArray()) row.Destroy();
        for (var slot = 0; slot < HighlightManager.Slots; slot++)
            if (HighlightManager.GetHighlightDataHolder(slot) is { } match) AddRow(slot, match);
        nothing.SetActive(rows.Children.Count == 0);
        nothing.HasCompany = nothing.ActiveSelf;
    }

    private static string WhenAndWhere(HighlightDataHolder match)
    {
        var (day, city) = (match.mDateTime.ToString("d/M/yyyy   H:mm", CultureInfo.InvariantCulture), match.mStadiumName.ToString().Split('_')[^1]);
        return $"{day}   {city}".ToUpperInvariant();
    }

    private static void Open(HighlightDataHolder match) =>
        UIFrame.Instance!.OpenWindow(UIController.UIWindowName.InningHighlightWindow, new HighlightProperties(match, isKept: true));

    private void AskToDelete(int slot, HighlightDataHolder match) =>
        new Question(Root).Open("DELETE THIS MATCH?", $"You won't be able to watch it again.", () =>
        {
            HighlightManager.DeleteHighlightKey(slot);
            Fill();
        }, loses: true);
}
