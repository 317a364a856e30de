/*
 * Builds the loading screen from back to front: the room's tone shows where no picture covers it,
 * with name and progress on top.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class LoadingPanel
{
    private Room room = null!;
    private Image m_image = null!;
    private LoadingFoot foot = null!;

    protected override void Build()
    {
        TemplatePriority = PanelPriority.Blocker;
        room = new Room(Root);
        m_image = new Image(Root) { Place = Place.Fill() };
        new Cheer(Root, "QUORVALE") { Place = Place.Centre(0, 120) };
        foot = new LoadingFoot(Root);
    }
}
