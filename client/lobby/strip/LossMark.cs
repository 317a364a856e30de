using Quorvale.Engine;

namespace Quorvale;

/// <summary>What is gone falls off its counter.</summary>
public sealed class LossMark(SceneObject parent)
{
    private readonly Label words = Hidden(parent);

    public void Fall(Widget from, string text)
    {
        words.CancelTweens();
        words.Text = text;
        words.SetActive(true);
        // On the next frame everything stands in its place; until then it would be seen in a corner.
        words.Opacity = 0;
        words.After(0, () =>
        {
            var start = words.Position with { X = from.Middle.X, Y = from.Middle.Y - 64 };
            words.Tween(1, t =>
            {
                words.Position = start with { Y = start.Y - 70 * t };
                words.Opacity = MathF.Min(1, (1 - t) * 3);
            }).With(Eases.SineOut).Then(() => words.SetActive(false));
        });
    }

    private static Label Hidden(SceneObject parent)
    {
        var words = new Label(parent, "", Style.Heading, Colour.Loss)
        {
            Place = Place.BottomLeft().About(0.5f, 0.5f), OwnColour = Theme.Current[Role.Danger].Light, Outline = 6,
        };
        words.SetActive(false);
        return words;
    }
}
