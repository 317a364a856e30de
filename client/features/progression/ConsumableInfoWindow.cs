using Quorvale.Engine;

namespace Quorvale;

/// <summary>What each booster does, and how many the player has.</summary>
public sealed class ConsumableInfoWindow : AWindowController
{
    private readonly List<(ConsumableType Type, RewardTile Tile)> mMyConsumableValueText = [];

    protected override void Build()
    {
        BePopup();
        var panel = new PopupFrame(Root, "BOOSTERS", 1080, 790, UI_Close);
        var top = 72;
        foreach (var (type, booster) in Booster.All)
        {
            mMyConsumableValueText.Add((type, new RewardTile(panel, booster.Pin) { Place = Place.TopLeft(64, top) }));
            new Label(panel, booster.Name, Style.Heading, Colour.Ink) { Place = Place.TopLeft(250, top + 18) };
            new Label(panel, booster.Text, Style.Body, Colour.Quiet) { Place = Place.TopLeft(250, top + 74) };
            top += 172;
        }
    }

    protected override void OnPropertiesSet()
    {
        var owned = UserSession.Instance.GetMyConsumableList();
        foreach (var (type, tile) in mMyConsumableValueText) tile.Amount = $"{owned.Where(item => item.Type == (int)type).Sum(static item => item.Units ?? 0)}";
    }
}
