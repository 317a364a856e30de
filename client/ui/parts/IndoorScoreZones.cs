/*
 * Shows what the boards of a hall give, as one wide panel above two narrower ones. The constructor
 * looks up the hall's layout in the arena table and hands each wall its rows of results. A wall
 * turns every result into a text and a tone through FieldMap and paints it as a board. Unfold
 * fades the finished walls in.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What the boards of a hall are worth, wall by wall.</summary>
public sealed class IndoorScoreZones : Widget
{
    /// <summary>
    /// The lower walls start at 262 and are 252 high, so the whole ends at 514.
    /// </summary>
    public const float High = 514;

    private const float Apart = 0.12f;

    public IndoorScoreZones(SceneObject parent, StadiumName hall) : base(parent, "score zones")
    {
        var walls = Tables.Get<ArenaTable>("arena").Layouts[StadiumManager.ArenaLayoutOf(hall)];
        _ = new Wall(this, "BEHIND THE BOWLER", walls.Ahead) { Place = Place.AlongTop(244) };
        _ = new Wall(this, "LEFT AND RIGHT", walls.Sides) { Place = Place.TopLeft(0, 262, 590, 252) };
        _ = new Wall(this, "BEHIND THE BATTER", walls.Behind) { Place = Place.TopRight(0, 262, 400, 252) };
    }

    /// <summary>One wall comes after the other.</summary>
    public void Unfold()
    {
        foreach (var (i, wall) in Children.Cast<Widget>().Index())
        {
            // Hidden at once, since the later walls wait for their turn: the three start at 0,
            // 0.12 and 0.24 seconds.
            wall.Opacity = 0;
            wall.FadeTo(1, Apart).After(i * Apart).InRealTime();
        }
    }

    /// <summary>A wall of the hall with the runs that its boards give.</summary>
    /// <param name="rows">From the ground up.</param>
    private sealed class Wall(SceneObject parent, string title, BallResult[][] rows) : PaintedWidget(parent, $"wall {title}")
    {
        private const float Head = 40, Gap = 8;

        public override string Caption => title;
        protected override object? Appearance => (title, rows);

        protected override void Paint(Pen pen, SkiaSharp.SKRect box)
        {
            pen.Text(title, box.MidX, box.Top + 18, Style.Tag, pen.Ink, Align.Centre, box.Width);
            var height = (box.Height - Head) / rows.Length;
            for (var row = 0; row < rows.Length; row++)
            {
                // Row 0 lies lowest. One Gap is added to the width before dividing, so that the
                // last board ends flush with the wall: two boards on 590 get a step of 299 and a
                // width of 291.
                var (top, width) = (box.Bottom - (row + 1) * height, (box.Width + Gap) / rows[row].Length);
                for (var i = 0; i < rows[row].Length; i++)
                {
                    var (worth, tone) = FieldMap.Look(rows[row][i]);
                    var board = SkiaSharp.SKRect.Create(box.Left + i * width, top, width - Gap, height - Gap);
                    pen.Plate(board, pen.Theme.Radius.S, pen.Theme[tone].Base);
                    pen.Text(worth, board.MidX, board.MidY, Style.Hero, pen.Theme[tone].On, Align.Centre, board.Width - 10);
                }
            }
        }
    }
}
