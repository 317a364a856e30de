/*
 * Draws one ring for each lesson, with a counter and the name of the current one beside them. The
 * whole state is set anew by each call of Show, which also makes the strip visible; the rings are
 * kept from call to call.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The lessons of the day along the upper edge: what is learnt has its tick, what is being learnt its name.</summary>
public sealed class LessonStrip : Panel
{
    private const float Ring = 48;

    private readonly Row row;
    private readonly List<TickRing> rings = [];
    private readonly Label counter, heading;

    public LessonStrip(SceneObject? parent) : base(parent, PanelKind.Float)
    {
        Name = "lessons";
        Place = Place.Top(24, 760, 92);
        row = new Row(this) { Place = Place.Right(26), Gap = 10 };
        counter = new Label(this, "", Style.Tag, Colour.White) { Place = Place.TopLeft(30, 12), Opacity = 0.75f };
        heading = new Label(this, "", Style.Heading, Colour.White) { Place = Place.BottomLeft(30, 8) };
        SetActive(false);
    }

    public override string Caption => IsActive ? $"{counter.Text} {heading.Text}" : "";

    /// <param name="number">From 1.</param>
    public void Show(int number, IReadOnlyList<string> lessons)
    {
        while (rings.Count < lessons.Count) rings.Add(new TickRing(row) { Size = new Vector2(Ring) });
        for (var i = 0; i < rings.Count; i++)
        {
            // Rings are only ever added: after a longer list the spare ones are hidden.
            rings[i].SetActive(i < lessons.Count);
            // With number 3 of 5, the first two rings get ticks and the other three are emptied.
            // Ticks jump only if the strip was already showing.
            if (i >= number - 1) rings[i].Empty();
            else rings[i].ShowTickWithEffect(atOnce: !IsActive);
        }
        counter.Text = $"STEP {number}/{lessons.Count}";
        heading.Text = lessons[number - 1];
        // Measured after both texts are set: a heading 200 wide with 5 lessons gives 200 + 5 * 58
        // + 100 = 590.
        Size = new Vector2(MathF.Max(heading.Width, counter.Width) + lessons.Count * (Ring + 10) + 100, 92);
        SetActive(true);
    }
}
