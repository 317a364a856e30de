using Quorvale.Engine;

namespace Quorvale;

/// <param name="successAction">Runs when the player has chosen, whether the backend could be told or not.</param>
public sealed class PlayerTypeScreenProperties(Action? successAction) : PanelProperties
{
    public Action? successAction { get; } = successAction;
}

/// <summary>A new player says how well he knows cricket.</summary>
public sealed partial class PlayerTypeScreen : APanelController<PlayerTypeScreenProperties>
{
    private int selectedIndex = -1;

    protected override void OnPropertiesSet()
    {
        Select(-1);
        // A second click on the button before must not answer for the player.
        Root.TakesInput = false;
        Root.After(0.35f, () => Root.TakesInput = true);
    }

    /// <summary>The same card again says: yes, this one.</summary>
    private void OnClickType(int index)
    {
        if (index == selectedIndex) OnClickConfirm();
        else Select(index);
    }

    private void Select(int index)
    {
        selectedIndex = index;
        for (var i = 0; i < options.Length; i++) options[i].IsChosen = i == index;
        confirm.IsEnabled = index >= 0;
    }

    private void OnClickConfirm()
    {
        if (!confirm.IsEnabled) return;
        confirm.IsEnabled = false;
        _ = Send(selectedIndex + 1);
    }

    private async Task Send(int type)
    {
        var failed = false;
        try { await NetworkService.ApiService.SetPlayerType(type, error => { failed = true; Log.Warn($"Error reported : {error.Message}"); }); }
        catch (Exception error) { failed = true; Log.Error("The player's type", error); }
        if (!failed) UserSession.Instance.PlayerType = type;
        UIFrame.Instance!.HidePanel(ScreenId);
        Properties?.successAction?.Invoke();
    }
}
