using Quorvale.Engine;

namespace Quorvale;

/// <summary>Who plays. Somebody new is called by a word, whoever may rise by a number.</summary>
public sealed class SquadTile(SceneObject parent) : LobbyTile(parent, "squad", "SQUAD")
{
    protected override void ShowNews()
    {
        var legends = DataContainer.Instance.allCharactersDataHolderObj;
        var hasNew = legends.GetNewPlayerCount > 0;
        (Flag, News) = hasNew ? ("NEW LEGEND", "") : ("", legends.GetCharacterUpgradeCount.ToString());
    }

    protected override void Open() => Go(UIController.UIWindowName.SquadWindow, SignalHolderForLobbyPanel.eOnSquadClick);
}

/// <summary>What they wear.</summary>
public sealed class InventoryTile(SceneObject parent) : LobbyTile(parent, "shirt", "INVENTORY")
{
    protected override void ShowNews() => News = Goods.NewItems.Count.ToString();
    protected override void Open() => Doors.Open(UIController.UIWindowName.CustomizationWindow, new CustomizationPanelProperties());
}
