using Quorvale.Engine;

namespace Quorvale;

public sealed partial class LoadingPanel
{
    private Room room = null!;
    private Image m_image = null!;
    private Label tipsText = null!, progressionText = null!;
    private Bar progressSlider = null!;

    protected override void Build()
    {
        TemplatePriority = PanelPriority.Blocker;
        room = new Room(Root);
        m_image = new Image(Root) { Place = Place.Fill() };
        new Cheer(Root, "QUORVALE") { Place = Place.Centre(0, 120) };
        var foot = new Panel(Root, PanelKind.Float) { Place = Place.Bottom(56, 1400, 190) };
        tipsText = new Label(foot, "", Style.Body, Colour.White) { Place = Place.Top(20, 1300, 84), Wrap = true };
        progressSlider = new Bar(foot) { Place = Place.Bottom(32, 1180, 44, -60), Most = 100 };
        _ = new RollingMark(progressSlider);
        progressionText = new Label(foot, "0%", Style.Heading, Colour.White) { Place = Place.BottomRight(32, 26, 130, 56) };
        // The number goes with the ball that rolls, not ahead of it.
        progressSlider.ValueChanged += percent => progressionText.Text = $"{(int)percent}%";
    }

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
