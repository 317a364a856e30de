/*
 * Shows the cards among which the opponent chooses, then plays out his choice. The constructor
 * lays the row in the middle under a veil or, when aside, smaller and further right without one.
 * AnimateOnSelected marks the chosen cards and fades the others, and after that CloseRanks slides
 * the chosen ones together.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Those among whom the opponent is choosing, and then whom he has chosen.</summary>
public sealed class OpponentCardController : Widget
{
    private const float Gap = 36;

    private readonly List<CharacterStatUI> opponetCards = [];
    private readonly Label hint;

    public OpponentCardController(SceneObject parent, string title, IEnumerable<CharacterSharedData> candidates, PitchConditionsManager pitch, bool isAside)
        : base(parent, "opponent chooses")
    {
        Place = Place.Fill();
        if (!isAside) _ = new Veil(this);
        var middle = isAside ? 440 : 0;
        // Without a veil it stands before whatever the ground has there, also the boards of a hall.
        if (isAside) _ = new TitlePlate(this, title) { Place = Place.Centre(middle, 352) };
        else new Cheer(this, title, 92) { Place = Place.Centre(0, 446) }.Jump();
        hint = new Label(this, "Your opponent is choosing.", Style.Body, Colour.White) { Place = Place.Centre(middle, -376), Outline = 5 };
        var row = new Row(this) { Place = Place.Centre(middle, 40), Gap = Gap, TakesInput = false, Scale = isAside ? 0.9f : 1 };
        foreach (var legend in candidates) opponetCards.Add(new CharacterStatUI(row, legend, pitch, isOurs: false));
        if (!isAside) parent.Get<CommentaryLine>()?.MakeRoomFor(this, 20);
    }

    public void AnimateOnSelected(IReadOnlyList<CharacterId> chosen)
    {
        hint.Text = "";
        foreach (var card in opponetCards)
        {
            card.IsChosen = chosen.Contains(card.Who);
            if (!card.IsChosen) card.FadeTo(0, 0.2f).InRealTime();
        }
        // The wait is as long as the fade, so nobody slides across a card that is still visible.
        this.After(0.2f, CloseRanks).InRealTime();
    }

    /// <summary>Whoever was chosen comes to the middle.</summary>
    private void CloseRanks()
    {
        // All cards have the same size, so the first gives the step for the whole row; there must
        // be at least one.
        var (left, step) = (opponetCards.FindAll(static card => card.IsChosen), opponetCards[0].Width + Gap);
        for (var i = 0; i < left.Count; i++)
        {
            // New slot minus old slot, both counted from the middle. With the first and last of
            // three chosen, the last moves by 0.5 - 1 = -0.5 steps and the first by +0.5.
            var places = i - (left.Count - 1) / 2f - (opponetCards.IndexOf(left[i]) - (opponetCards.Count - 1) / 2f);
            left[i].SlideTo(left[i].At + new Vector2(places * step, 0), 0.3f).With(Eases.BackOut).InRealTime();
        }
    }
}
