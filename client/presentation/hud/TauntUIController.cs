using System.Numerics;
using Api;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The taunts that a player may show now, and what room there is for more. They slide in at the lower left, where they cover nobody.</summary>
public sealed class TauntUIController : Panel
{
    private const float Away = -560, SlideTime = 0.3f, SecondsOfNothing = 1.8f;
    private const int noOfSlots = 6;

    private readonly Row row;
    private readonly Label hint;

    public TauntUIController(SceneObject parent, IReadOnlyList<GlobalInventoryObject> taunts, IReadOnlySet<string> used,
        int usedCount, Action<GlobalInventoryObject> chosen)
        : base(parent, PanelKind.Float)
    {
        Name = "taunts";
        // One row: what is called out stands above it.
        Place = Place.BottomLeft(48, 84, 348 + 72 * taunts.Count, taunts.Count > 0 ? 206 : 158);
        row = new Row(this) { Place = Place.TopLeft(24, 18), Gap = 12 };
        foreach (var taunt in taunts)
        {
            InGameEmojiItem key = null!;
            key = new InGameEmojiItem(row, "taunt " + taunt.DisplayName, taunt.AssetUrl, () =>
            {
                chosen(taunt);
                Keep(key);
            }) { IsEnabled = !used.Contains(taunt.Id) };
        }
        for (var i = taunts.Count; i < noOfSlots; i++) _ = new LockedPlace(row);
        hint = new Label(this, $"{(taunts.Count > 0 ? "TAP TO TAUNT YOUR OPPONENT" : "GET TAUNTS IN THE SHOP:")} {usedCount}/{TauntSytem.MaximumTauntPerMatch}",
            Style.Strong, Colour.White)
        {
            Place = Place.BottomLeft(26, 16),
        };
        Size = new(MathF.Max(Width, hint.Width + 52), Height);
        Game.First<GoOnPad>()?.StandAside();
        this.ComeFrom(Away, 0);
        for (var i = 0; i < taunts.Count; i++)
        {
            var key = (Widget)row.Children[i];
            this.After(SlideTime + i * 0.16f, () => key.Punch(1.25f, 0.3f));
        }
        // Empty places are no reason to look past them at the show.
        if (taunts.Count == 0) this.After(SecondsOfNothing, DeactivateUIItems);
    }

    /// <summary>What he has chosen stays in sight until it is shown.</summary>
    private void Keep(Widget key)
    {
        row.TakesInput = false;
        hint.SetActive(false);
        foreach (var other in row.Children.OfType<Widget>())
            if (other != key) other.SetActive(false);
        Size = new(160, 152);
        key.CancelTweens();
        key.ScaleTo(1.3f, 0.1f).Then(() => key.ScaleTo(1.1f, 0.1f));
    }

    public void DeactivateUIItems()
    {
        if (IsDestroyed) return;
        row.TakesInput = false;
        this.CancelTweens();
        this.SlideTo(At + new Vector2(Away, 0), SlideTime).Then(Destroy);
    }

    /// <summary>Here one more taunt would lie, if the player had put it there.</summary>
    private sealed class LockedPlace(SceneObject parent) : PaintedWidget(parent, "locked taunt")
    {
        protected override object? Appearance => noOfSlots;
        protected override Vector2 Measure(float width) => new(40, 68);

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Plate(box, 14, pen.Ink);
            pen.Pin("lock", box.MidX, box.MidY, 28, tone: pen.Theme[Engine.Role.Slate]);
        }
    }
}
