/*
 * Offers two cards that lead to the mission and trophy road windows. GemWays picks a row or a
 * column and sizes itself to match, then the local Way builds each WayCard with an action that
 * first runs leave, if there is one, and then opens the window.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Where gems are won, for whoever cannot buy any more: the missions and the trophy road.</summary>
public sealed class GemWays : Widget
{
    private const float Gap = 24;

    private static readonly Vector2 Cell = new(360, 266);

    /// <param name="leave">Closes whatever the player looks at, before he goes.</param>
    public GemWays(SceneObject parent, bool isWide = false, Action? leave = null) : base(parent, "ways to gems")
    {
        Stack ways = isWide ? new Row(this) : new Column(this);
        (ways.Place, ways.Gap, ways.Across) = (Place.Fill(), Gap, Lean.Stretch);
        // Two cells and the gap between them: 744 x 266 when wide, 360 x 556 when tall.
        OwnSize = isWide ? new Vector2(2 * Cell.X + Gap, Cell.Y) : new Vector2(Cell.X, 2 * Cell.Y + Gap);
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
            (this.name, this.picture, Grow) = (name, picture, 1);
            new Button(this, "GO", go) { Place = Place.BottomRight(20, 28, 142, 80), Name = $"go to {name}" };
            // The whole card does the same as its GO button.
            Clicked += go;
        }

        public override string Caption => name;
        protected override float Margin => 40;
        protected override object? Appearance => (name, picture);

        protected override void Paint(Pen pen, SKRect box)
        {
            BaseShopPackItem.PaintPoster(pen, box, pen.Theme[Role.Violet], 0.5f);
            var middle = box.Left + 96;
            pen.Figure(picture, middle, box.MidY + 62, 136);
            // On a card 360 wide the text starts at 182 and may take 164, which ends it 14 before
            // the right edge.
            var (left, max) = (middle + 86, box.Right - middle - 100);
            var rows = name.Split(' ');
            // Centres the lines, WIN included, 44 above the middle. One row puts them at -63 and
            // -25 from it, two rows at -82, -44 and -6.
            var y = box.MidY - 44 - 19 * rows.Length;
            foreach (var row in rows)
            {
                pen.Text(row, left, y, Style.Label, SKColors.White, max: max, stroke: 4);
                y += 38;
            }
            pen.Text("WIN {gem}", left, y, Style.Tag, SKColors.White, max: max, stroke: 3);
        }
    }
}
