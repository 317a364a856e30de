using Quorvale.Engine;

namespace Quorvale;

/// <summary>What each booster does, and how many the player has.</summary>
public sealed class ConsumableInfoWindow : AWindowController
{
    private static readonly (ConsumableType Type, string Pin, string Name, string Text)[] Boosters =
    [
        (ConsumableType.eBattingPowerPlay, "powerplay", "POWER PLAY", "Only one fielder may stand far out."),
        (ConsumableType.eBattingScoreAddingZone, "bonus", "BONUS RUNS", "Parts of the field add runs to your shot."),
        (ConsumableType.eBowlingHideNoBallZone, "noball", "NO NO-BALLS", "The red fields break out of your meter."),
        (ConsumableType.eBowlingFogOnMinimap, "fog", "FOG", "The batter cannot see your field on his map."),
    ];

    private readonly RewardTile[] mMyConsumableValueText = new RewardTile[Boosters.Length];

    protected override void Build()
    {
        BePopup();
        var panel = new Panel(Root, PanelKind.Pad) { Place = Place.Centre(0, 0, 1240, 920) };
        new Label(panel, "BOOSTERS", Style.Title, Colour.Ink) { Place = Place.Top(44) };
        for (var i = 0; i < Boosters.Length; i++)
        {
            var top = 160 + i * 172;
            mMyConsumableValueText[i] = new RewardTile(panel, Boosters[i].Pin) { Place = Place.TopLeft(64, top) };
            new Label(panel, Boosters[i].Name, Style.Heading, Colour.Ink) { Place = Place.TopLeft(250, top + 18) };
            new Label(panel, Boosters[i].Text, Style.Body, Colour.Quiet) { Place = Place.TopLeft(250, top + 74) };
        }
        new KeyButton(panel, "x", UI_Close) { Place = Place.TopRight(24, 24), Name = "close" };
    }

    protected override void OnPropertiesSet()
    {
        var owned = UserSession.Instance.GetMyConsumableList();
        for (var i = 0; i < Boosters.Length; i++)
            mMyConsumableValueText[i].Amount = $"{owned.Where(item => item.Type == (int)Boosters[i].Type).Sum(static item => item.Units ?? 0)}";
    }
}
