/*
 * Lets the player fill up a legend's missing cards with wild cards of the same rarity. Initiate
 * must come first, because the counts and the rarity are read from the legend it stores. A press
 * on the button opens the popup, its confirmation runs SyncNDeductWildCard, and the answer from
 * the backend is written into the session before the owner hears of it through the callback. The
 * owner then calls FlyTo for the animation and refreshes the page, which leads back to Initiate.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Wild cards take the place of cards that a legend still lacks: as many as are missing, or all that there are of his rarity.</summary>
public sealed class PlayerInfoWildCard : Widget
{
    /// <summary>How long a card flies.</summary>
    public const float Flight = 0.42f;

    private const int Flock = 5;

    private readonly Button button;
    private readonly Widget screen;
    private readonly WildCardPopUp popup;
    private readonly Action<int> used;
    private CharacterFixedData? legend;

    /// <param name="used">Hears how many cards he had before.</param>
    public PlayerInfoWildCard(SceneObject parent, Widget screen, Action<int> used) : base(parent, "wild cards")
    {
        (this.screen, this.used) = (screen, used);
        button = new Button(this, "", OnWildCardButtonClick, Role.Secondary) { Place = Place.Fill(), Style = Style.Label, Note = "WILD CARDS", Name = "wild card" };
        popup = new WildCardPopUp(screen, () => _ = SyncNDeductWildCard());
    }

    private static UserSession Me => UserSession.Instance;

    /// <summary>
    /// Needs a legend, so it may be read only after Initiate.
    /// </summary>
    private string Rarity => legend!.characterRarity.ToString();

    /// <summary>
    /// Wild cards held for this legend's rarity; whatever is neither epic nor rare counts as
    /// common. It is 0 without wild card data and never below 0, which RequiredXp relies on:
    /// Math.Clamp throws when its upper bound lies under its lower one.
    /// </summary>
    private int WildCardCurrentXp => Me.GetWildCardData is not { } held ? 0 : Math.Max(0, legend!.characterRarity switch
    {
        CharacterRarity.epic => held.EpicCard, CharacterRarity.rare => held.RareCard, _ => held.CommonCard,
    });

    /// <summary>As many as he can use now; 0 locks the button.</summary>
    private int RequiredXp => legend is not { locked: false, IsMaxed: false } ? 0 : Math.Clamp(legend.maxUnits - legend.units, 0, WildCardCurrentXp);

    public void Initiate(CharacterFixedData character, bool isShown)
    {
        // The legend is stored before anything else, since the button's text and its state are
        // both worked out from him.
        legend = character;
        SetActive(isShown && !character.IsMaxed);
        // Shows the cards held against the limit for his rarity, not the number he needs; without
        // rarity details the limit reads 0.
        button.Text = $"{{star}} {WildCardCurrentXp}/{DataContainer.Instance.rarityHolder.GetRarityDetails(character.id)?.WildCardLimit ?? 0}";
        button.IsEnabled = RequiredXp > 0;
        // A question still open would be about the legend or the count from before.
        popup.SetActive(false);
    }

    private void OnWildCardButtonClick()
    {
        // Counts again at the press, and does nothing if there is no longer anything to add.
        if (RequiredXp is var count and > 0) popup.ShowPopUp(legend!, count);
    }

    private async Task SyncNDeductWildCard()
    {
        popup.SetActive(false);
        // The button is off while they are on their way.
        if (!button.IsEnabled || legend is not { } who || RequiredXp is not (var count and > 0)) return;
        // The disabled button doubles as the busy mark: the check above returns while it is off,
        // so a second confirmation sends nothing.
        button.IsEnabled = false;
        // Kept from before the call, because both the gain and the test for success are measured
        // against it.
        var before = who.units;
        // The callback receives new totals, not differences: his cards and the wild cards left.
        // From 42 to 47 cards, unitsGained becomes 5.
        await Me.Legends.UseWildCardAsync(who.id, count, Rarity, (cards, left) =>
        {
            who.unitsGained = cards - before;
            if (Me.Legends.GetCharacterFromInventory(who.id) is { } owned) owned.Units = cards;
            if (Me.GetWildCardData is { } held)
                switch (who.characterRarity)
                {
                    case CharacterRarity.epic: held.EpicCard = left; break;
                    case CharacterRarity.rare: held.RareCard = left; break;
                    default: held.CommonCard = left; break;
                }
            Me.Save();
            // Published last, after the new totals are stored and Save has been called, so that
            // listeners do not read old counts.
            Message.Publish(new CharacterCardAdded(who.id, cards));
        }, Trouble.Tell);
        // During the wait the page may have closed or turned to another legend. The totals are
        // stored by then, so only the display is skipped.
        if (IsDestroyed || legend != who) return;
        // Unchanged units mean that nothing was added; Initiate then works out the button afresh
        // and so switches it on again.
        if (who.units == before) Initiate(who, ActiveSelf);
        else used(before);
    }

    /// <summary>A few small cards leave for the bar, one after the other.</summary>
    public void FlyTo(Widget bar)
    {
        // Both ends are converted to the screen's coordinates, because the small cards are its
        // children and not this widget's.
        var (from, to) = (screen.FromCanvas(Middle), screen.FromCanvas(bar.Middle));
        for (var i = 0; i < Flock; i++)
        {
            // The goals lie 110 apart around the middle of the bar: i = 0 lands 220 to the left, i
            // = 2 in the middle, i = 4 220 to the right.
            var (card, goal) = (new SmallCard(screen, legend!.characterRarity) { Place = Place.Centre(0, 0, 110, 110), Scale = 0,
                TakesInput = false }, to + new Vector2((i - 2) * 110, 0));
            card.Tween(Flight, t =>
            {
                // The sine adds nothing at either end and 260 halfway, which bends the straight
                // line into an arc.
                card.At = Vector2.Lerp(from, goal, t) + new Vector2(0, 260 * MathF.Sin(t * MathF.PI));
                // Full size is reached after a third of the way. Starts are a seventh apart, so
                // the last card leaves about 0.57 after the first.
                card.Scale = MathF.Min(1, t * 3);
            }).With(Eases.SineInOut).After(i / 7f).Then(card.Destroy);
        }
    }

    private sealed class SmallCard(SceneObject parent, CharacterRarity rarity) : PaintedWidget(parent, "small card")
    {
        protected override object? Appearance => rarity;

        protected override void Paint(Pen pen, SKRect box) =>
            pen.RewardPin(rarity == CharacterRarity.common ? "card" : $"card-{rarity}", box.MidX, box.MidY, box.Width);
    }

    /// <summary>Asks before anything is spent.</summary>
    private sealed class WildCardPopUp : Widget
    {
        private readonly PopupFrame frame;
        private readonly LegendCard card;
        private readonly Label text;
        private readonly Button add;

        public WildCardPopUp(SceneObject parent, Action confirmed) : base(parent, "use wild cards")
        {
            // Fills the whole screen so that the veil covers the page behind the question.
            Place = Place.Fill();
            new Veil(this);
            frame = new PopupFrame(this, "", 980, 600, () => SetActive(false));
            card = new LegendCard(frame) { Place = Place.Left(90), TakesInput = false };
            text = new Label(frame, "", Style.Heading) { Place = Place.TopRight(60, 150, 500, 180), Wrap = true };
            add = new Button(frame, "", confirmed, Role.Primary) { Place = Place.BottomRight(110, 84, 400), Name = "add wild cards" };
            SetActive(false);
        }

        /// <summary>
        /// The count given here is only for the words; the confirmation works out the number again
        /// before it spends.
        /// </summary>
        public void ShowPopUp(CharacterFixedData legend, int count)
        {
            var rarity = legend.characterRarity.ToString().ToUpperInvariant();
            frame.Title = $"ADD {rarity} WILD CARDS";
            text.Text = $"ADD {count} {rarity} WILD CARD TO THIS LEGEND";
            add.Text = $"ADD  {{star}} {count}";
            card.SetData(legend, showNew: false);
            SetActive(true);
            // The popup is made once and early, so siblings added to the screen later would
            // otherwise lie over it.
            MoveToFront();
            frame.Scale = 0.8f;
            frame.ScaleTo(1, 0.2f).With(Eases.BackOut);
            SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.PopupOpen);
        }
    }
}
