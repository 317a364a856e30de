/*
 * Flies rewards into cardHolder as cards and sends them off again. Throw brings in a single card
 * and OpenPack one for each thing inside a pack; both get their widgets from CardOf, as the
 * summary does. A pack that comes without a bag borrows one for its burst, and SpreadPack then
 * widens the row. PutAway hands the cards over to leaving, which is given the same Place as
 * cardHolder wherever that is set, so a card's At means the same spot in both.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// What flies out as a card, alone or in a pack.
public partial class GameRewardWindow
{
    /// <summary>A card out of a bag has shown its back already; another one turns round on its way.</summary>
    private void Throw(Gain gain, bool fromBag)
    {
        var card = CardOf(cardHolder, gain, delay: 0.45f);
        card.Place = Place.Centre();
        cardHolder.Place = leaving.Place = fromBag ? Place.Centre(Aside, CardHeight) : BesideHolder;
        card.TakesInput = false;
        card.LocalScale = Vector3.Zero;
        if (fromBag)
        {
            // Height runs ahead of width and both meet at the end: at t = 0.5 the factors are 0.53
            // and 0.5.
            card.Tween(0.24f, t => card.LocalScale = new Vector3(CardScale * t, CardScale * (1.12f - 0.12f * t), 1)).With(Eases.BackOut);
            return;
        }
        card.Tween(0.3f, t =>
        {
            card.At = new Vector2(0, -60 * (1 - t));
            var size = CardScale * (0.15f + 0.85f * t);
            // The cosine goes through one whole turn, so the card is full at t = 0, 0.5 and 1 and
            // edge-on at 0.25 and 0.75, where the floor of 0.04 keeps a sliver of it.
            card.LocalScale = new Vector3(size * MathF.Max(0.04f, MathF.Abs(MathF.Cos((1 - t) * MathF.Tau))), size, 1);
        }).With(Eases.CubicOut);
    }

    /// <summary>A pack lands and bursts, and its boosters lie side by side.</summary>
    private void OpenPack(Gain pack, bool fromBag)
    {
        isThere = false;
        // Without a bag the landing and shaking come first, 0.5 + 0.62 = 1.12 seconds; every later
        // step counts from here.
        var wait = fromBag ? 0 : Landing + Rage;
        if (!fromBag)
        {
            bag.SetActive(true);
            bag.Land(Theme.Current[Role.Mango].Base, Theme.Current[Role.Sun].Light);
            party.After(Landing, () => bag.Shake(Rage, 0.8f));
            party.After(wait, () => bag.Open());
            party.After(wait + 1, () =>
            {
                bag.HideAll();
                CallHolder(HolderOf(pack), CharacterRarity.common);
                SpreadPack();
            });
        }
        cardHolder.Place = leaving.Place = Place.Centre(Aside + 60, fromBag ? 130 : 50);
        for (var i = 0; i < pack.Inside.Count; i++)
        {
            // Counts from the middle of the row: three cards get -1, 0 and 1, two get -0.5 and
            // 0.5.
            var (side, card) = (i - (pack.Inside.Count - 1) / 2f, CardOf(cardHolder, pack.Inside[i]));
            (card.Place, card.TakesInput, card.Scale, card.At) = (Place.Centre(), false, 0, new Vector2(0, -420));
            card.ScaleTo(PackScale, 0.34f).With(Eases.BackOut).After(wait + i * 0.1f);
            card.Tween(0.34f, t => card.At = Vector2.Lerp(new Vector2(0, -420), new Vector2(side * 256 * PackScale, 0), t))
                .With(Eases.CubicOut).After(wait + i * 0.1f);
        }
        party.After(wait + 0.5f, () => isThere = true);
    }

    /// <summary>With the bag gone, the boosters take its room.</summary>
    private void SpreadPack()
    {
        cardHolder.Place = leaving.Place = BeforeHolder;
        var cards = cardHolder.Children;
        // A card is reckoned 256 wide before scaling. More cards shrink to fit PackRoom, but not
        // below PackScale, so a long row can outgrow it.
        var scale = Math.Clamp(PackRoom / (cards.Count * 256), PackScale, CardScale);
        for (var i = 0; i < cards.Count; i++)
        {
            var card = (Widget)cards[i];
            card.ScaleTo(scale, 0.3f).With(Eases.BackOut);
            card.SlideTo(new Vector2((i - (cards.Count - 1) / 2f) * 256 * scale, 0), 0.3f).With(Eases.CubicOut);
        }
    }

    /// <summary>
    /// A LegendCard needs both a character type and a legend that is found; the rest become a
    /// RewardCard, which ignores delay.
    /// </summary>
    private static Pressable CardOf(SceneObject parent, Gain gain, float delay = 0, Action? clicked = null)
    {
        if (gain.Type is not (RewardType.character or RewardType.character_xp) || GainWords.LegendOf(gain) is not { } legend)
            return new RewardCard(parent, gain, clicked);
        var card = new LegendCard(parent, legend.mCharacterName, clicked);
        if (delay > 0) card.AnimateProgress(legend, gain.Count, delay);
        else card.SetData(legend);
        card.Flag = gain.IsNew ? "NEW" : $"+{gain.Count}";
        return card;
    }

    private void PutAway()
    {
        // Copied first, because SetParent takes cards out of the list being walked.
        foreach (var card in cardHolder.Children.ToArray().Cast<Widget>())
        {
            // A card still flying in would otherwise be pulled two ways.
            card.CancelTweens();
            card.SetParent(leaving);
            card.SlideTo(card.At + new Vector2(1100, 120), 0.28f).With(Eases.SineIn);
            card.FadeTo(0, 0.28f).Then(card.Destroy);
        }
    }
}
