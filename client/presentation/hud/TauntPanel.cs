/*
 * Fills a row with a key for each taunt, then with locked tiles up to ItemSlots.Count, and slides
 * it in. A press reports the taunt and leaves only its key in sight; the panel remains until Leave
 * is called, which slides it out and destroys it.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The taunts that a player may show now, in a row that slides up from below.</summary>
public sealed class TauntPanel : Widget
{
    private const float Below = -260, SlideTime = 0.3f;

    private readonly Row row;
    private readonly Label hint;

    public TauntPanel(SceneObject parent, IReadOnlyList<GlobalInventoryObject> taunts, IReadOnlySet<string> used, int usedCount, Action<GlobalInventoryObject> chosen)
        : base(parent, "taunts")
    {
        Place = Place.Bottom(46, 900, 190);
        row = new Row(this) { Place = Place.Top(0), Gap = 20 };
        foreach (var taunt in taunts)
        {
            // Declared first because the callback refers to the key itself; it runs on a press,
            // when the key is assigned.
            InGameEmojiItem key = null!;
            key = new InGameEmojiItem(row, "taunt " + taunt.DisplayName, taunt.AssetUrl, () =>
            {
                chosen(taunt);
                Keep(key);
            }) { IsEnabled = !used.Contains(taunt.Id) };
        }
        // What could be there, too: the wardrobe has more.
        for (var i = taunts.Count; i < ItemSlots.Count; i++) new GearTile(row, "lock", Role.Slate, "") { Size = new(76, 116), IsEnabled = false, Name = "locked taunt" };
        hint = new Label(this, $"TAP TO TAUNT YOUR OPPONENT {usedCount}/{TauntSytem.MaximumTauntPerMatch}", Style.Label, Colour.White) { Place = Place.Bottom(0), Outline = 6 };
        this.ComeFrom(0, Below);
        for (var i = 0; i < taunts.Count; i++)
        {
            // The index fits because the taunts were added before the locked tiles. The third key
            // jumps at 0.3 + 2 * 0.16 = 0.62 seconds.
            var key = (Widget)row.Children[i];
            this.After(SlideTime + i * 0.16f, () => key.Punch(1.25f, 0.3f));
        }
    }

    /// <summary>What he has chosen stays in sight until it is shown.</summary>
    private void Keep(Widget key)
    {
        // Stops a second choice while the others are still fading.
        row.TakesInput = false;
        hint.FadeTo(0, SlideTime);
        foreach (var other in row.Children.OfType<Widget>())
            if (other != key) other.FadeTo(0, SlideTime);
        // Its entrance jump may still be due or running, and would disturb the new scale.
        key.CancelTweens();
        key.ScaleTo(1.3f, 0.1f).Then(() => key.ScaleTo(1.1f, 0.1f));
    }

    public void Leave()
    {
        if (IsDestroyed) return;
        row.TakesInput = false;
        this.CancelTweens();
        this.SlideTo(new(0, Below), SlideTime).Then(Destroy);
    }
}
