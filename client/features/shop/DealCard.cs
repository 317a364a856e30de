using System.Numerics;
using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Cards of a legend whom the player has already, as often as the day allows.</summary>
public sealed class DealCard : Widget
{
    public DealCard(SceneObject parent, CharacterFixedData legend, DailyDealsData deal, Action? clicked) : base(parent, legend.mCharacterName)
    {
        OwnSize = new Vector2(250, 560);
        var card = new LegendCard(this, "", clicked) { Place = Place.Top(40) };
        card.SetData(legend);
        card.Flag = ""; // Below it stands how many one gets.
        new Label(this, $"{deal.CardsPerPurchase} CARDS", Style.Label) { Place = Place.Bottom(clicked == null ? 60 : 122) };
        if (clicked == null) return;
        new Button(this, deal.RemainingPurchaseUnit > 0 ? $"{{gem}} {deal.Cost}" : "SOLD OUT", clicked, Role.Gain)
        { Place = Place.AlongBottom(100, 10, 6, 6), IsEnabled = deal.RemainingPurchaseUnit > 0, Name = $"buy {legend.mCharacterName}" };
        if (deal.RemainingPurchaseUnit > 1) new FlagMark(this, $"{deal.RemainingPurchaseUnit} PURCHASE LEFT", Role.Ink) { Place = Place.Top(8) };
    }
}
