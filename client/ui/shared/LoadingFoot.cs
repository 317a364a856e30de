using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Something to read while one waits, and how far it is. It lies at the same place on each page that hides some loading: one after the other, they are one wait.
/// </summary>
public sealed class LoadingFoot : Panel
{
    private readonly Label words;

    public LoadingFoot(SceneObject? parent) : base(parent, PanelKind.Float)
    {
        // Below everybody's shoes.
        Place = Place.Bottom(28, 1400, 172);
        words = new Label(this, "", Style.Body, Colour.White) { Place = Place.Top(14, 1300, 84), Wrap = true, Name = "tip" };
        Bar = new Bar(this) { Place = Place.Bottom(26, 1150, 44, -75), Name = "progress" };
        _ = new RollingMark(Bar);
        var percent = new Label(this, "0%", Style.Heading, Colour.White) { Place = Place.BottomRight(32, 20, 130, 56) };
        // The number goes with the ball that rolls, not ahead of it.
        Bar.ValueChanged += now => percent.Text = $"{(int)(now * 100 + 0.001f)}%";
    }

    /// <summary>Full at 1.</summary>
    public Bar Bar { get; }

    public string Words { get => words.Text; set => words.Text = value; }

    /// <summary>A ball that rolls along a bar, to where it is full.</summary>
    private sealed class RollingMark : Widget
    {
        private const float Wide = 74;

        private readonly Bar bar;
        private readonly Icon ball;

        public RollingMark(Bar bar) : base(bar, "rolling")
        {
            (this.bar, Place) = (bar, Place.Fill());
            ball = new Icon(this, "ball", Wide);
        }

        protected override void Draw(Brush brush)
        {
            var x = bar.Value / bar.Most * Width;
            // About its own middle: it rolls.
            (ball.Place, ball.Turn) = (Place.Centre(x - Width / 2), float.RadiansToDegrees(x / (Wide / 2)));
        }
    }
}
