/*
 * Draws a daily card deal in three forms. DealCard is the poster to buy from:
 * RemainingPurchaseUnit decides at construction whether it offers a price or reads as sold out,
 * and hovering is reported through the looked callback. DealLegend keeps one character stage and
 * swaps who stands on it through Show. DealPicture sets the card beside the progress that the
 * purchase would bring. None of them buys anything; a click just runs the action handed in.
 */
using System.Numerics;
using Api;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Cards of a legend whom the player has already, as often as the day allows.</summary>
public sealed class DealCard : Widget
{
    /// <summary>
    /// Foot and Flag are the heights that Resized keeps free below and above the card; SoldOut is
    /// the card's opacity once nothing is left.
    /// </summary>
    private const float Foot = 204, Flag = 82, SoldOut = 0.6f;

    private readonly LegendCard card;

    /// <param name="looked">Somebody looks closer at it.</param>
    public DealCard(SceneObject parent, CharacterFixedData legend, DailyDealsData deal, Action clicked, Action looked) : base(parent, legend.mCharacterName)
    {
        OwnSize = new Vector2(290, 560);
        // Face, card and button share the same clicked action, so a press on any of them means the
        // same.
        new Face(this, legend, looked) { Place = Place.Fill(), CatchesPointer = true }.Clicked += clicked;
        card = new LegendCard(this, "", clicked) { Place = Place.Top(Flag) };
        card.SetData(legend);
        card.Flag = ""; // Below it stands how many one gets.
        var isThere = deal.RemainingPurchaseUnit > 0;
        if (isThere) new Label(this, $"+{deal.CardsPerPurchase} CARDS", Style.Heading, Colour.White) { Place = Place.Bottom(146), Outline = 5 };
        else card.Opacity = SoldOut;
        new Button(this, isThere ? $"{{gem}} {deal.Cost}" : "SOLD OUT", clicked, Role.Gain)
        { Place = Place.AlongBottom(100, 30, 24, 24), IsEnabled = isThere, Name = $"buy {legend.mCharacterName}" };
        if (deal.RemainingPurchaseUnit > 1) new FlagMark(this, $"{deal.RemainingPurchaseUnit} PURCHASE LEFT", Role.Ink) { Place = Place.Top(14) };
    }

    /// <summary>
    /// Fits the card between flag and foot. At 290 x 560 the room is 264 x 274; a card of 300 x 500
    /// would get the smaller ratio, 274 / 500 = 0.548. Its unscaled top then goes to 82 + (274 -
    /// 500) / 2 = -31, so that its middle lies at 219, the middle of the room.
    /// </summary>
    protected override void Resized()
    {
        var (room, natural) = (new Vector2(Width - 26, Height - Foot - Flag), card.DesiredSize);
        card.Scale = MathF.Min(room.X / natural.X, room.Y / natural.Y);
        // It grows about its middle.
        card.Place = Place.Top(Flag + (room.Y - natural.Y) / 2);
    }

    private sealed class Face(SceneObject parent, CharacterFixedData legend, Action looked) : TouchedPicture(parent, "deal")
    {
        protected override Widget Whole => (Widget)Parent!;
        protected override float Near => 1.02f;
        protected override float Margin => 40;
        protected override object? Appearance => legend.characterRarity;

        /// <summary>
        /// Entering reports the legend; leaving reports nothing, so whatever looked has shown may
        /// stay.
        /// </summary>
        protected override void HoverChanged(bool over)
        {
            base.HoverChanged(over);
            if (over) looked();
        }

        protected override void Paint(Pen pen, SKRect box) => BaseShopPackItem.PaintPoster(pen, box,
            pen.Theme[legend.characterRarity == CharacterRarity.common ? Role.Sky : PlayerCardInfo.RoleOf(legend.characterRarity)], 0.36f);
    }
}

/// <summary>Whom the cards are for that one looks at, alive, while somebody looks at this shelf.</summary>
public sealed class DealLegend : Widget
{
    private readonly BaseCharacterLoader stage;
    private readonly Label name;
    private CharacterFixedData? shown;

    public DealLegend(SceneObject parent, CharacterFixedData legend) : base(parent, "whom they are for")
    {
        OwnSize = new Vector2(480, 560);
        new Face(this) { Place = Place.Fill() };
        // The stage overhangs its clipping parent: at 480 x 560 the parent is 460 x 546 and the
        // stage 780 x 786.
        stage = new BaseCharacterLoader(new Widget(this) { Place = Place.Fill(10, 0, 10, 14), Clips = true })
        {
            Place = Place.Fill(-160, -50, -160, -190), HasPodium = false,
        };
        name = new Label(this, "", Style.Hero, Colour.White) { Place = Place.Bottom(34, 480), Outline = 6, Drop = 5 };
        // Comes last because Show writes to both name and stage.
        Show(legend);
    }

    public bool IsSeen { set => stage.SetActive(value); }

    public void Show(CharacterFixedData legend)
    {
        // Asking for the legend already on stage must not load it and greet again.
        if (shown == legend) return;
        shown = legend;
        name.Text = legend.mCharacterName;
        // The greeting waits in the callback, since the character's Habits can be reached only
        // once it is loaded.
        stage.LoadCharacter(legend, null, () => stage.GetCharacter!.Object.Get<Habits>()!.Greet());
    }

    private sealed class Face(SceneObject parent) : PaintedWidget(parent, "light")
    {
        protected override object? Appearance => true;
        protected override void Paint(Pen pen, SKRect box) => pen.Mown(box, pen.Theme.Radius.L, pen.Theme[Role.Own], 0.4f, 60);
    }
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
        // With nothing needed there is no next step to count towards, and the bar's fraction would
        // divide by zero.
        if (card.Needed == 0) return;
        var after = legend.units + deal.CardsPerPurchase;
        new Bar(words, after / (float)card.Needed, Role.Gain, $"{after}/{card.Needed}") { Size = new(420, 56) };
        var missing = card.Needed - after;
        // Already having enough is tested first, because missing is then below zero as well. With
        // 50 needed and 10 cards bought, 50 units read as ready, 45 give 55 and are enough, and 30
        // give 40, so 10 more are missing.
        new Label(words, legend.units >= card.Needed ? $"Level {legend.level + 1} is ready. These count for the next."
            : missing <= 0 ? $"Enough for level {legend.level + 1}." : $"Then {missing} more for level {legend.level + 1}.",
            Style.Strong, Colour.Quiet);
    }
}
