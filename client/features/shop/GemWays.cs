using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Where gems are won, for whoever cannot buy any more: the missions and the trophy road.</summary>
public sealed class GemWays : Widget
{
    private static readonly Vector2 Cell = new(384, 266);

    /// <param name="leave">Closes whatever the player looks at, before he goes.</param>
    public GemWays(SceneObject parent, bool isWide = false, Action? leave = null) : base(parent, "ways to gems")
    {
        var ways = new Grid(this, isWide ? 2 : 1) { Place = Place.Fill(), Cell = Cell, Gap = new(28) };
        OwnSize = isWide ? new Vector2(2 * Cell.X + 28, Cell.Y) : new Vector2(Cell.X, 2 * Cell.Y + 28);
        Way("MISSIONS", "mission_match", UIController.UIWindowName.MissionWindow);
        Way("TROPHY ROAD", "thing_trophy", UIController.UIWindowName.TrophyRoadWindow);

        void Way(string name, string picture, UIController.UIWindowName window) => new WayCard(ways, name, picture, () =>
        {
            leave?.Invoke();
            Doors.Open(window);
        });
    }

    private sealed class WayCard : TouchedPicture
    {
        private readonly string name, picture;

        public WayCard(SceneObject parent, string name, string picture, Action go) : base(parent, name)
        {
            (this.name, this.picture) = (name, picture);
            new Button(this, "GO", go) { Place = Place.BottomRight(20, 20, 150, 84), Name = $"go to {name}" };
            Clicked += go;
        }

        public override string Caption => name;
        protected override object? Appearance => (name, picture);

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Panel(box, PanelKind.Well);
            var window = new SKRect(box.Left + 14, box.Top + 14, box.Left + 188, box.Bottom - 14);
            pen.Mown(window, pen.Theme.Radius.M, pen.Theme[Role.Own], 0.5f);
            pen.Figure(picture, window.MidX, window.Bottom - 40, window.Height - 76);
            pen.Text("WIN {gem}", window.Right + 20, box.Top + 116, Style.Tag, pen.Theme.Quiet.OnLight, max: box.Right - window.Right - 30);
            pen.Lines(name.Replace(' ', '\n'), window.Right + 20, box.Top + 58, Style.Label, pen.Ink, max: box.Right - window.Right - 30);
        }
    }
}
