/*
 * Offers a legend for gems and carries out the purchase. Show checks the offer, keeps it in asked
 * and fills the card, notes and price; the button then runs Buy, which checks again, awaits
 * EventSquad and raises Bought on success. The owner listens to Bought for the offer and the point
 * where the card stood.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Asks whether the player wants a legend for as long as the event lasts.</summary>
public sealed class TopScorerPurchasePopUp : Widget
{
    private readonly LegendCard playerCard;
    private readonly LegendNote skills;
    private readonly Button buy;
    private EventSquad.Offer? asked;
    private bool isBuying;

    public TopScorerPurchasePopUp(SceneObject parent) : base(parent, "event purchase")
    {
        Place = Place.Fill();
        new Veil(this);
        var frame = new PopupFrame(this, "A LEGEND FOR THE EVENT", 900, 640, () => SetActive(false));
        playerCard = new LegendCard(frame) { Place = Place.Centre(-150, 56), TakesInput = false, Scale = 1.1f };
        // LevelOf reads asked when it is called, so Show sets the offer before it tells the notes
        // of the legend.
        skills = new LegendNote(frame) { Place = Place.Centre(150, 56), LevelOf = _ => asked!.Level, Scale = 1.1f };
        buy = new Button(frame, "", () => _ = Buy(), Role.Gain) { Place = Place.Bottom(34, 380, 104), Name = "buy legend" };
        SetActive(false);
    }

    /// <summary>He plays for the player now; his card flies from there to its place.</summary>
    public event Action<EventSquad.Offer, System.Numerics.Vector2>? Bought;

    public void Show(EventSquad.Offer offer)
    {
        // Without a connection the popup doesn't open. Too few gems only bring a message, and it
        // opens all the same.
        if (!MayBuy(offer)) return;
        asked = offer;
        playerCard.SetEventData(offer.Legend, offer.Level);
        skills.Tell(offer.Legend, null);
        buy.Text = $"{{gem}} {offer.Cost}";
        SetActive(true);
        this.MoveToFront();
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.PopupOpen);
    }

    /// <summary>Too few gems are told; the backend refuses by itself.</summary>
    private static bool MayBuy(EventSquad.Offer offer)
    {
        if (!InternetChecker.connected)
        {
            Trouble.Tell("CHECK INTERNET CONNECTION");
            return false;
        }
        if (UserSession.Instance.Gems < offer.Cost) Trouble.Tell("Insuficient Gems");
        return true;
    }

    private async Task Buy()
    {
        // A second press during a purchase does nothing. The check is made anew, as connection and
        // gems may have changed since Show.
        if (isBuying || asked is not { } offer || !MayBuy(offer)) return;
        isBuying = true;
        bool? isBought;
        // The flag is freed even if the purchase throws, so the button works again.
        try { isBought = await EventSquad.Instance.InitEventCardPurchase(offer); }
        finally { isBuying = false; }
        // Null leaves the popup open for another try. False closes it quietly, and only true goes
        // on to Bought.
        if (isBought == null || IsDestroyed) return;
        // Taken while the card is still shown, as the start of its flight.
        var from = playerCard.Middle;
        SetActive(false);
        if (isBought == true) Bought?.Invoke(offer, from);
    }
}
