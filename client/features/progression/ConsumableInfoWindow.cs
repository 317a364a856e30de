/*
 * Lists the boosters in two columns, those for batting and those for bowling, with a card for
 * each. Build lays out the cards and remembers their tiles by type; OnPropertiesSet then writes
 * the player's counts on them, so it needs Build to have run.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What each booster does, and how many the player has.</summary>
public sealed class ConsumableInfoWindow : AWindowController
{
    /// <summary>
    /// Links a booster's type to its tile, so that new counts need no new cards.
    /// </summary>
    private readonly List<(ConsumableType Type, RewardTile Tile)> mMyConsumableValueText = [];

    protected override void Build()
    {
        BePopup();
        var panel = new PopupFrame(Root, "BOOSTERS", 1240, 750, UI_Close);
        foreach (var isForBatters in new[] { true, false })
        {
            var column = new Column(panel) { Place = isForBatters ? Place.TopLeft(48, 64, 560) : Place.TopRight(48, 64, 560), Gap = 20 };
            new Label(column, isForBatters ? "WHEN YOU BAT" : "WHEN YOU BOWL", Style.Label, Colour.Quiet);
            foreach (var (type, booster) in Booster.All.Where(each => each.Value.IsForBatters == isForBatters))
            {
                var card = new Panel(column, PanelKind.Well) { Size = new(560, 236) };
                // The amount stays empty here, since OnPropertiesSet fills it in.
                mMyConsumableValueText.Add((type, new RewardTile(card, booster.Pin, "", isForBatters ? Role.Own : Role.Rare) { Place = Place.Left(16, 204, 204) }));
                new Label(card, booster.Name, Style.Heading, Colour.Ink) { Place = Place.TopLeft(240, 40, 306), Align = Align.Left };
                new Label(card, booster.Text, Style.Body, Colour.Quiet) { Place = Place.TopLeft(240, 94, 306, 120), Wrap = true, Align = Align.Left };
            }
        }
        new Label(panel, "Choose them below the tours: each helps you for one match.", Style.Body, Colour.Quiet) { Place = Place.Bottom(48) };
    }

    protected override void OnPropertiesSet()
    {
        var owned = UserSession.Instance.Goods.GetMyConsumableList();
        // Several entries may have the same type, so their units are added up: 2, null and 3 give
        // 5. A booster without any entry shows 0.
        foreach (var (type, tile) in mMyConsumableValueText) tile.Amount = $"{owned.Where(item => item.Type == (int)type).Sum(static item => item.Units ?? 0)}";
    }
}
