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
        progressionText = new Label(foot, "0%", Style.Heading, Colour.White) { Place = Place.BottomRight(32, 26, 130, 56) };
    }
}
