using Quorvale.Engine;

namespace Quorvale;

/// <summary>Those among whom the opponent is choosing, and then whom he has chosen.</summary>
public sealed class OpponentCardController : Widget
{
    private readonly List<SelectionCard> cards = [];
    private readonly Label hint;

    public OpponentCardController(SceneObject parent, string title, IEnumerable<CharacterSharedData> candidates, PitchConditionsManager pitch, bool isAside)
        : base(parent, "opponent chooses")
    {
        Place = Place.Fill();
        if (!isAside) _ = new Veil(this);
        var middle = isAside ? 440 : 0;
        new Cheer(this, title, isAside ? 80 : 92) { Place = Place.Centre(middle, 425) }.Jump();
        hint = new Label(this, "Your opponent is choosing.", Style.Body, Colour.White) { Place = Place.Centre(middle, -376), Outline = 5 };
        var row = new Row(this) { Place = Place.Centre(middle, -18), Gap = 36, TakesInput = false };
        foreach (var legend in candidates) cards.Add(new SelectionCard(row, legend, pitch, isOurs: false));
    }

    public void AnimateOnSelected(IReadOnlyList<CharacterId> chosen)
    {
        hint.Text = "";
        foreach (var card in cards)
        {
            card.IsChosen = chosen.Contains(card.Who);
            if (!card.IsChosen) card.FadeTo(0, 0.2f).InRealTime();
        }
    }
}
