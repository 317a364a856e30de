/*
 * Brings cards, card backs, emojis and packs of boosters before the player and takes them off
 * again. Throw, ThrowBack, Say and OpenPack set the place and fill holder; PutAway hands its
 * children to leaving, where they fade and destroy themselves while holder is free for the next
 * thing. Only Say empties holder first, so before the others the last cards have to be put away. A
 * pack that comes without a bag drives the bag and the stage as well. CardOf keeps no state and
 * also makes the cards of the summary.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What flies out as a card, alone or in a pack.</summary>
public sealed class ShowcaseCards : ShowcasePart
{
    public const float Scale = 1.42f;

    private const float Height = 150, PackScale = 0.78f, PackRoom = 620, CardWidth = 256;

    /// <summary>A single thing leaves whoever shows it to be seen; a row of them lies at his feet.</summary>
    private static readonly Place BesideHolder = Place.Bottom(600, x: GameRewardWindow.Aside + 400),
        BeforeHolder = Place.Bottom(330, x: GameRewardWindow.Aside);

    /// <summary>
    /// Both share one place, so a card that changes from holder to leaving does not jump.
    /// </summary>
    private readonly Widget holder, leaving;

    public ShowcaseCards(GameRewardWindow window) : base(window)
    {
        leaving = new Widget(window.Root, "leaving") { Place = Place.Centre(GameRewardWindow.Aside, Height) };
        holder = new Widget(window.Root, "card") { Place = Place.Centre(GameRewardWindow.Aside, Height) };
    }

    /// <summary>Where cards lie now, and fly off from.</summary>
    private Place At { set => holder.Place = leaving.Place = value; }

    /// <summary>A card out of a bag has shown its back already; another one turns round on its way.</summary>
    public void Throw(Gain gain, bool fromBag)
    {
        // The progress on a legend's card waits 0.45, longer than either flight below, which take
        // 0.24 and 0.3.
        var card = CardOf(holder, gain, delay: 0.45f);
        card.Place = Place.Centre();
        At = fromBag ? Place.Centre(GameRewardWindow.Aside, Height) : BesideHolder;
        card.TakesInput = false;
        card.LocalScale = Vector3.Zero;
        if (fromBag)
        {
            // It opens sideways: at t = 0 it has no width and 1.12 of its height, at t = 1 both
            // are Scale.
            card.Tween(0.24f, t => card.LocalScale = new Vector3(Scale * t, Scale * (1.12f - 0.12f * t), 1)).With(Eases.BackOut);
            return;
        }
        card.Tween(0.3f, t =>
        {
            card.At = new Vector2(0, -60 * (1 - t));
            var size = Scale * (0.15f + 0.85f * t);
            // One full turn: the cosine is 1 at t = 0, 0.5 and 1, and 0 at 0.25 and 0.75, where
            // the card is seen edge-on. It keeps 4% of its width there, so it never vanishes.
            card.LocalScale = new Vector3(size * MathF.Max(0.04f, MathF.Abs(MathF.Cos((1 - t) * MathF.Tau))), size, 1);
        }).With(Eases.CubicOut);
    }

    /// <summary>One sees only its back.</summary>
    public CardBack ThrowBack(Role tone)
    {
        At = Place.Centre(GameRewardWindow.Aside, Height);
        // It lies still at its own size; moving it is left to the caller, who gets it back.
        return new CardBack(holder, tone) { Place = Place.Centre(), TakesInput = false };
    }

    /// <summary>Somebody says it.</summary>
    public void Say(string emoji, bool fromBag)
    {
        foreach (var last in holder.Children.ToArray()) last.Destroy();
        At = fromBag ? Place.Centre(GameRewardWindow.Aside, 60) : BesideHolder;
        _ = new EmojiLoop(holder, emoji) { Scale = fromBag ? 3 : 2 };
    }

    /// <summary>A pack lands and bursts, and its boosters lie side by side.</summary>
    public void OpenPack(Gain pack, bool fromBag)
    {
        Patience.HasCome = false;
        // Out of a bag the boosters come at once; otherwise they wait until the pack has landed
        // and shaken.
        var wait = fromBag ? 0 : KitOpening.Landing + KitOpening.Rage;
        if (!fromBag)
        {
            Bag.SetActive(true);
            Bag.Land(Theme.Current[Role.Mango].Base, Theme.Current[Role.Sun].Light);
            Party.After(KitOpening.Landing, () => Bag.Shake(KitOpening.Rage, 0.8f));
            Party.After(wait, () => Bag.Open());
            // Of five boosters the last starts 0.4 after the bursting and lies still at 0.74, so
            // this second is enough before they are moved again.
            Party.After(wait + 1, () =>
            {
                Bag.HideAll();
                Stage.CallHolder(pack, CharacterRarity.common);
                SpreadPack();
            });
        }
        At = Place.Centre(GameRewardWindow.Aside + 60, fromBag ? 130 : 50);
        for (var i = 0; i < pack.Inside.Count; i++)
        {
            // Counted from the middle: three boosters get -1, 0 and 1 and lie about 200 apart,
            // which is 256 * 0.78.
            var (side, card) = (i - (pack.Inside.Count - 1) / 2f, CardOf(holder, pack.Inside[i]));
            (card.Place, card.TakesInput, card.Scale, card.At) = (Place.Centre(), false, 0, new Vector2(0, -420));
            card.ScaleTo(PackScale, 0.34f).With(Eases.BackOut).After(wait + i * 0.1f);
            card.Tween(0.34f, t => card.At = Vector2.Lerp(new Vector2(0, -420), new Vector2(side * CardWidth * PackScale, 0), t))
                .With(Eases.CubicOut).After(wait + i * 0.1f);
        }
        Party.After(wait + 0.5f, () => Patience.HasCome = true);
    }

    /// <summary>With the bag gone, the boosters take its room.</summary>
    private void SpreadPack()
    {
        At = BeforeHolder;
        var cards = holder.Children;
        // Two boosters get 620 / 512 = 1.21 and three 0.81. A single one is held at Scale, and
        // from four on PackScale is the least, so the row grows wider than PackRoom.
        var scale = Math.Clamp(PackRoom / (cards.Count * CardWidth), PackScale, Scale);
        for (var i = 0; i < cards.Count; i++)
        {
            var card = (Widget)cards[i];
            card.ScaleTo(scale, 0.3f).With(Eases.BackOut);
            card.SlideTo(new Vector2((i - (cards.Count - 1) / 2f) * CardWidth * scale, 0), 0.3f).With(Eases.CubicOut);
        }
    }

    public static Pressable CardOf(SceneObject parent, Gain gain, float delay = 0, Action? clicked = null)
    {
        // A gain whose legend is not found falls back to a plain reward card.
        if (gain.Type is not (RewardType.character or RewardType.character_xp) || GainWords.LegendOf(gain) is not { } legend)
            return new RewardCard(parent, gain, clicked);
        var card = new LegendCard(parent, legend.mCharacterName, clicked);
        if (delay > 0) card.AnimateProgress(legend, gain.Count, delay);
        else card.SetData(legend);
        card.Flag = gain.IsNew ? "NEW" : $"+{gain.Count}";
        return card;
    }

    public void PutAway()
    {
        foreach (var card in holder.Children.ToArray().Cast<Widget>())
        {
            // A throw or spread that still runs would go on setting place and size against the
            // slide.
            card.CancelTweens();
            card.SetParent(leaving);
            card.SlideTo(card.At + new Vector2(1100, 120), 0.28f).With(Eases.SineIn);
            card.FadeTo(0, 0.28f).Then(card.Destroy);
        }
    }

    public void Clear()
    {
        foreach (var card in holder.Children.ToArray()) card.Destroy();
    }
}
