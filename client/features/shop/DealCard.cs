using System.Numerics;
using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Cards of a legend whom the player has already, as often as the day allows.</summary>
public sealed class DealCard : Widget
{
    public DealCard(SceneObject parent, CharacterFixedData legend, DailyDealsData deal, Action clicked) : base(parent, legend.mCharacterName)
    {
        OwnSize = new Vector2(250, 560);
        var card = new LegendCard(this, "", clicked) { Place = Place.Top(40) };
        card.SetData(legend);
        card.Flag = ""; // Below it stands how many one gets.
        new Label(this, $"+{deal.CardsPerPurchase} CARDS", Style.Label) { Place = Place.Bottom(122) };
        new Button(this, deal.RemainingPurchaseUnit > 0 ? $"{{gem}} {deal.Cost}" : "SOLD OUT", clicked, Role.Gain)
        { Place = Place.AlongBottom(100, 10, 6, 6), IsEnabled = deal.RemainingPurchaseUnit > 0, Name = $"buy {legend.mCharacterName}" };
        if (deal.RemainingPurchaseUnit > 1) new FlagMark(this, $"{deal.RemainingPurchaseUnit} PURCHASE LEFT", Role.Ink) { Place = Place.Top(8) };
    }
}

/// <summary>One of those whom the day's cards are for, alive, while somebody looks at this shelf.</summary>
public sealed class DealLegend : Widget
{
    private readonly BaseCharacterLoader stage;

    public DealLegend(SceneObject parent, CharacterFixedData legend) : base(parent, "whom they are for")
    {
        OwnSize = new Vector2(460, 560);
        stage = new BaseCharacterLoader(this) { Place = Place.Bottom(-40, 560, 600), TakesInput = false };
        stage.LoadCharacter(legend);
    }

    public bool IsSeen { set => stage.SetActive(value); }
}

/// <summary>The legend, large, and what the cards would bring him.</summary>
public sealed class DealPicture : Row
{
    public DealPicture(SceneObject parent, CharacterFixedData legend, DailyDealsData deal) : base(parent, legend.mCharacterName)
    {
        Gap = 56;
        var card = new LegendCard(new Widget(this) { Size = new(300, 500) }) { Place = Place.Centre(), Scale = 1.25f };
        card.SetData(legend);
        card.Flag = "";
        var words = new Column(this) { Gap = 18, Across = Lean.Start };
        new Label(words, $"+{deal.CardsPerPurchase} CARDS", Style.Hero);
        if (card.Needed == 0) return;
        var after = legend.units + deal.CardsPerPurchase;
        new Bar(words, after / (float)card.Needed, Role.Gain, $"{after}/{card.Needed}") { Size = new(420, 56) };
        var missing = card.Needed - after;
        new Label(words, missing <= 0 ? $"Enough for level {legend.level + 1}." : $"Then {missing} more for level {legend.level + 1}.", Style.Strong, Colour.Quiet);
    }
}
