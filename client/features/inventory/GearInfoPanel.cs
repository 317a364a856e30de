/*
 * Builds a column of signs for one piece of gear: one for each boost, then one for how long it
 * lasts. Show empties the column and fills it anew when the id changes. Each Sign is made at scale
 * zero and stays unseen until Come lets it grow and runs its figure up through Count.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What a bat or a ball adds to play, written beside it. Its figures count up.</summary>
public sealed class GearInfoPanel : Column
{
    private const float CountTime = 0.6f, Apart = 0.14f;

    private string shown = "";

    public GearInfoPanel(SceneObject parent) : base(parent, "gear info") => (Gap, TakesInput) = (14, false);

    /// <param name="id">Empty: there is nothing to tell.</param>
    public void Show(string id)
    {
        // The same id leaves the signs standing, so to play them again a caller has to show an
        // empty id in between.
        if (id == shown) return;
        shown = id;
        foreach (var sign in Children.ToArray()) sign.Destroy();
        var boosts = GearAttributeFuntionalityLibary.Of(id);
        for (var i = 0; i < boosts.Count; i++) new Sign(this, boosts[i].Pin, boosts[i].Name, boosts[i].Does, boosts[i].X_Val).Come(i * Apart);
        if (DataContainer.Instance.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(id) is not { } gear) return;
        var (title, text) = InventoryItem.LoanOf(gear) is { Length: > 0 } time
            ? ($"lasts {time}", gear.ItemSource is "Coins" or "Gems" ? "You can buy it again any time." : "Only kits bring it.")
            : ("yours forever", boosts.Count > 0 ? "It never runs out." : "It never runs out, and has no bonus.");
        // Comes after the last boost: with two of them, at 0 and 0.14 s, it waits 0.28 s.
        new Sign(this, "clock", title, text).Come(boosts.Count * Apart);
    }

    private sealed class Sign : Panel
    {
        private readonly string text;
        private readonly float figure;
        private readonly Label does;

        /// <param name="figure">The one in the text that counts up.</param>
        public Sign(SceneObject parent, string pin, string title, string text, float figure = 0) : base(parent, PanelKind.Float)
        {
            (this.text, this.figure, OwnSize, Scale) = (text, figure, new(350, 128), 0);
            new Icon(this, pin, 70) { Place = Place.Left(14) };
            new Label(this, title.ToUpperInvariant(), Style.Tag, Colour.Sun) { Place = Place.TopLeft(96, 14, 240), Align = Align.Left };
            does = new Label(this, "", Style.Strong, Colour.White) { Place = Place.TopLeft(96, 46, 244, 74), Wrap = true, Align = Align.Left, TextSize = 26 };
            Count(1);
        }

        public void Come(float after)
        {
            this.ScaleTo(1, 0.28f).With(Eases.BackOut).After(after);
            this.Tween(CountTime, Count).With(Eases.CubicOut).After(after + 0.1f);
        }

        /// <summary>
        /// Works from the kept text, not from the label, where the figure is already replaced: 20
        /// at half share reads 10. The text must hold the figure as 0.## writes it, or nothing
        /// counts.
        /// </summary>
        private void Count(float share) => does.Text = figure == 0 ? text
            : text.Replace($"{figure:0.##}", figure == MathF.Round(figure) ? $"{MathF.Round(figure * share):0}" : $"{figure * share:0.0}");
    }
}
