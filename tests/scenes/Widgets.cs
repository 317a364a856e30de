/*
 * Shows the widgets of the engine on one canvas, filled with made-up tours, squads and coins.
 * Build makes them all and joins them by events: the carousel and the links write into the heading
 * Said, and the claim button sends coins to the counter in the top strip. What a test wants to
 * reach is kept in properties, which are null until Build has run. TourCell is what the carousel
 * shows for a tour.
 */
using Quorvale.Engine;

namespace Quorvale.Scenes;

/// <summary>A carousel of tours, a long list, a drop-down, links, bent text, and coins that fly to their counter.</summary>
public sealed class Widgets : TestScene
{
    public Carousel<TourItem, Chosen> Tours { get; private set; } = null!;
    public RecyclingList<ListRow> Ranks { get; private set; } = null!;
    public DropDownHelper Sort { get; private set; } = null!;
    public CoinShatterUI Burst { get; private set; } = null!;
    public Label Said { get; private set; } = null!;

    public sealed record TourItem(string Name, string Landmark, Role Tone, bool IsLocked);

    public sealed class Chosen { public int Index; }

    public override void Build()
    {
        var canvas = new Canvas("widgets");
        new Room(canvas, Role.Leaf);
        var strip = new TopStrip(canvas);
        Said = new Label(strip.West, "Widgets", Style.Heading, Colour.White) { Outline = 5 };
        var coins = strip.AddCurrency("coin", 12450);

        Tours = new Carousel<TourItem, Chosen>(canvas, 420, parent => new TourCell(parent)) { Place = Place.AlongTop(560, 130) };
        // With i from 1 to 6 the first three tours are open and TOUR 4 to 6 are locked; the tones
        // go round in threes.
        Tours.UpdateContents([.. Enumerable.Range(1, 6).Select(i => new TourItem($"TOUR {i}", $"tour{i}", Role.Leaf + i % 3, i > 3))]);
        Tours.JumpTo(1);
        // Indices count from 0, so index 0 reads Tour 1. Listening starts after JumpTo, and
        // whatever that call raises at once leaves the heading alone.
        Tours.Snapped += index => Said.Text = $"Tour {index + 1}";

        var pad = new Panel(canvas) { Place = Place.BottomLeft(48, 40, 760, 320), Seam = false };
        // Rows are made blank and filled by index, again and again as they are reused. So the
        // second function sets every field, IsOwn too, or a reused row would keep its old mark.
        // Index 41 gives SQUAD 42 with 4713 cups as the player's own.
        Ranks = new RecyclingList<ListRow>(pad, 90, parent => new ListRow(parent, "", "", ""), (row, i) =>
            (row.Rank, row.Text, row.Value, row.IsOwn) = ($"{i + 1}", $"SQUAD {i + 1}", $"{5000 - i * 7} {{cup}}", i == 41))
            {
                Place = Place.Fill(24, 20, 24, 28),
            };
        Ranks.Count = 100;

        var right = new Column(canvas) { Place = Place.BottomRight(48, 40), Across = Lean.End, Gap = 24 };
        Sort = new DropDownHelper(right);
        Sort.sortingOptionHelpers.AddRange([new("Rarity", true), new("Level"), new("Newest")]);
        // After the options have been added, as it starts from them.
        Sort.InitDropdownState();
        Sort.ValueChanged += value => Sort.UpdateDropdownItems(value);
        var terms = new Label(right, "I have read the <link=\"terms\">terms</link> and the <link=\"privacy\">privacy policy</link>.", Style.Body, Colour.White)
        {
            Name = "terms", Outline = 4,
        };
        // The link's id is passed, not its text: a click on privacy policy writes Link privacy.
        terms.Add<TextHyperlinks>().LinkClicked += link => Said.Text = $"Link {link}";
        var claim = new Button(right, "CLAIM {coin} 500", role: Role.Gain) { Name = "claim" };
        Burst = new Widget(canvas, "burst") { Place = Place.Fill() }.Add<CoinShatterUI>();
        claim.Clicked += () =>
        {
            Burst.Play(claim, coins, 30);
            // From the first 12450 the counter runs to 12950.
            coins.RunTo(coins.Amount + 500);
        };
        new CurveText(canvas, "WORLD CHAMPIONS", Style.Heading) { Place = Place.Bottom(130, x: 130) };
    }

    private sealed class TourCell(SceneObject parent) : CarouselCell<TourItem, Chosen>(parent)
    {
        private Poster poster = null!;
        private Label name = null!;
        private Button play = null!;

        /// <summary>
        /// Builds the parts once and empty; UpdateContent fills them, as often as the cell gets
        /// another tour.
        /// </summary>
        public override void Initialize()
        {
            Size = new(360, 500);
            poster = new Poster(this, "", Role.Leaf) { Place = Place.Fill() };
            name = new Label(this, "", Style.Title, Colour.White) { Place = Place.Top(24, 320), Outline = 6, Drop = 5 };
            play = new Button(this, "PLAY", () => name.Text = "HERE!", Role.Secondary) { Place = Place.Bottom(24, 300, 100) };
        }

        public override void UpdateContent(TourItem item)
        {
            (poster.Landmark, poster.Tone, poster.IsLocked) = (item.Landmark, item.Tone, item.IsLocked);
            // Also wipes out the HERE! that a click on PLAY has left.
            name.Text = item.Name;
            // Each button has the same caption, so the name tells them apart: play TOUR 1.
            play.Name = $"play {item.Name}";
            play.SetActive(!item.IsLocked);
        }

        public override void UpdatePosition(float position)
        {
            base.UpdatePosition(position);
            // Largest in the middle: position 0.5 gives 1.08, 0.25 gives 0.93, and from about 0.42
            // away it stays at 0.83.
            Scale = 1.08f - MathF.Min(0.25f, MathF.Abs(position - 0.5f) * 0.6f);
        }
    }
}
