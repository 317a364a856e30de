/*
 * Presents a list of gains, with or without the kit they came from. Setting the properties
 * rebuilds everything: legends and their cards go into a grid, all other gains into a row of
 * tiles, and both wait for BurstAfter so that the bag can jump first. COLLECT walks along the
 * chain of Next in this same window and closes it at the last link. The music is lowered with each
 * set of properties and raised again on hiding.
 */
using System.Numerics;
using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <param name="gains">What came out.</param>
/// <param name="next">What is shown after it.</param>
public sealed class KitRewardWindowProperties(IReadOnlyList<Gain> gains, Chest? kit, KitRewardWindowProperties? next = null, Action? then = null) : WindowProperties
{
    public IReadOnlyList<Gain> Gains { get; } = gains;
    public Chest? Kit { get; } = kit;
    public KitRewardWindowProperties? Next { get; } = next;
    /// <summary>
    /// Called after closing, and just for the last link: while Next is set, OnCollect moves on
    /// without it.
    /// </summary>
    public Action? Then { get; } = then;
}

/// <summary>Opens a kit before the player's eyes: the bag jumps, and its contents come out one after the other.</summary>
public sealed class KitRewardWindow : AWindowController<KitRewardWindowProperties>
{
    /// <summary>
    /// Tiles past the eighth are left out without a word; cards are not cut off but wrap after six
    /// columns.
    /// </summary>
    private const int MostThings = 8, MostColumns = 6;
    private const float BurstAfter = 0.75f;

    private static readonly Vector2 RoomForCards = new(1640, 520);

    private Widget bagHolder = null!;
    private Image bag = null!;
    private UIMagic leap = null!;
    private Label title = null!;
    private Row contents = null!;
    private Grid cards = null!;

    protected override void Build()
    {
        BePopup();
        new Room(Root, Role.Violet);
        new Sunburst(Root, 1500, Role.Violet) { Place = Place.Centre(0, 40) };
        title = new Label(Root, "", Style.Hero, Colour.White) { Place = Place.Top(48), Outline = 7, Drop = 5 };
        bagHolder = new Widget(Root, "bag") { Place = Place.Centre(0, 0, 620, 560) };
        bag = new Image(bagHolder) { Place = Place.Fill(), Whole = true };
        leap = bag.Add<UIMagic>(static magic =>
        {
            // It shakes three times while it swells, and then bursts open.
            magic.rotationSettings = new() { curveZ = static t => MathF.Sin(t * MathF.Tau * 3), remapRangeZ = new(0, 9), duration = BurstAfter };
            magic.scalingSettings = new() { curveX = Swell, curveY = Swell, remapRangeX = new(1, 1.25f), remapRangeY = new(1, 1.25f), remapRangeZ = Vector2.One, duration = BurstAfter };
            magic.resetDuration = 0.3f;
            // Squared, so it starts slowly: halfway through, it has reached only a quarter.
            static float Swell(float t) => t * t;
        });
        cards = new Grid(Root, MostColumns) { Place = Place.Centre(0, 90), Cell = new(232, 356), Gap = new(26, 70) };
        contents = new Row(Root) { Place = Place.Bottom(212), Gap = 24 };
        new Shine(new Button(Root, "COLLECT", OnCollect, Role.Primary) { Place = Place.Bottom(48, 360, 124), Style = Style.Title });
    }

    protected override void OnPropertiesSet()
    {
        var (gains, kit) = (Properties!.Gains, Properties.Kit);
        // Without a kit, exactly one gain that is a new character makes it NEW LEGEND.
        title.Text = kit?.DisplayName.ToUpperInvariant() ?? (gains is [{ Type: RewardType.character, IsNew: true }] ? "NEW LEGEND" : "YOUR REWARDS");
        ShowBag(kit);
        BgSoundManager.Instance.SetBgMusicVolume(isLowVolume: true);
        SoundManager.Instance.PlaySFXSound(ChestHolder.GetKitSound(kit?.Name ?? ""));
        ShowThings(gains);
        // Must run before the row is placed below, which depends on how many cards there are.
        ShowCards(gains);
        // Without legends the things have the stage for themselves.
        (contents.At, contents.Scale) = cards.Children.Count > 0 ? (new Vector2(0, 212), 1) : (new Vector2(0, 420), 1.5f);
    }

    /// <summary>On to the next kit, if there is one.</summary>
    private void OnCollect()
    {
        if (Properties!.Next is { } next)
        {
            Show(next);
            return;
        }
        // Fetched before closing, so that it doesn't hang on Properties outliving the window.
        var then = Properties.Then;
        UI_Close();
        then?.Invoke();
    }

    protected override void WhileHiding() => BgSoundManager.Instance.SetBgMusicVolume(isLowVolume: false);

    /// <summary>The bag leaps up and bursts; then it makes room.</summary>
    private void ShowBag(Chest? kit)
    {
        bagHolder.SetActive(kit != null);
        if (kit == null) return;
        bag.Picture = kit.AssetUrl;
        // After a previous kit the bag still lies small in its corner or is on its way there; it
        // must stop before it is put back in the middle.
        bagHolder.CancelTweens();
        (bagHolder.At, bagHolder.Scale) = (Vector2.Zero, 1);
        leap.ScaleAndRotate();
        bagHolder.SlideTo(new Vector2(-760, -370), 0.35f).With(Eases.SineInOut).After(BurstAfter);
        bagHolder.ScaleTo(0.42f, 0.35f).With(Eases.SineInOut).After(BurstAfter);
    }

    private void ShowThings(IReadOnlyList<Gain> gains)
    {
        foreach (var child in contents.Children.ToArray()) child.Destroy();
        // Legends are dropped before counting, so they take none of the eight places.
        foreach (var gain in gains.Where(static gain => !IsOfLegend(gain)).Take(MostThings)) RewardLook.Of(gain).TileIn(contents);
        Come(contents, BurstAfter);
    }

    private static bool IsOfLegend(Gain gain) => gain.Type is RewardType.character or RewardType.character_xp;

    private void ShowCards(IReadOnlyList<Gain> gains)
    {
        foreach (var child in cards.Children.ToArray()) child.Destroy();
        // An id without a known character gets no card. The count already includes the new card,
        // so the first one's progress starts at 0.75 + 0.6 + 0.2 = 1.55, the second's at 1.75.
        foreach (var won in gains.Where(IsOfLegend))
            if (DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(won.Id) is { } legend)
                new LegendCard(cards).AnimateProgress(legend, won.Count, BurstAfter + 0.6f + cards.Children.Count * 0.2f);
        // Two rows of them are smaller.
        var columns = Math.Clamp(cards.Children.Count, 1, MostColumns);
        // Rounds up: 6 cards make (6 + 5) / 6 = 1 row, 7 make 2, none make 0.
        var rows = (cards.Children.Count + MostColumns - 1) / MostColumns;
        cards.Columns = columns;
        // 258 and 426 are a cell with its gap. Seven cards: 1640 / 1548 = 1.06 across, 520 / 822 =
        // 0.63 down, so 0.63. The inner Max keeps the divisor positive when there are no rows.
        cards.Scale = MathF.Min(1.15f, MathF.Min(RoomForCards.X / (columns * 258), RoomForCards.Y / MathF.Max(1, rows * 426 - 30)));
        Come(cards, BurstAfter + 0.3f);
    }

    private static void Come(Widget row, float delay)
    {
        for (var i = 0; i < row.Children.Count; i++)
        {
            var thing = (Widget)row.Children[i];
            // Hidden at scale 0 until its turn: the third tile of the row grows at 0.75 + 0.24 =
            // 0.99.
            thing.Scale = 0;
            thing.ScaleTo(1, Theme.Current.Motion["pop"].Seconds).With(Eases.BackOut).After(delay + i * 0.12f);
        }
    }
}
