/*
 * Draws one highlight moment as a tile to press: a small map of the ground with the way of the
 * ball, a band with the words for it, and a foot with hero, over and score. The constructor fixes
 * moment, ground and side; after that the choice is the one thing set from outside, through
 * IsChosen. Paint puts the mark of choice down and leaves the rest to the base class, while
 * PaintFace lays out the face and hands the map to PaintWay. Words and way share one colour, which
 * IsGreat decides.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A ball that can be seen again: where it went, what came of it, and whose it was, in the colours of his side.</summary>
public sealed class BallCard : Pressable
{
    private static readonly ButtonStyle Body = Theme.Current.Buttons.Tile with { Radius = Theme.Current.Radius.L };

    /// <summary>
    /// Foot is the height kept free under the window, Radius that of the map. On a face of 276 by
    /// 420 the window is 256 by 306; the map ends 216 below its top and the band begins at 236, so
    /// a larger Radius soon runs under the band.
    /// </summary>
    private const float Foot = 104, Radius = 104;

    private readonly HighlightMoment moment;
    private readonly StadiumName ground;
    /// <summary>
    /// Whether the hero is one of ours, unlike the constructor's parameter of the same name, which
    /// says who bats. A bowler's moment while we bat gives false == true, so the card wears the
    /// opponent's colours.
    /// </summary>
    private readonly bool isOurs;
    private bool isChosen;

    /// <param name="isOurs">Our side bats.</param>
    public BallCard(SceneObject? parent, HighlightMoment moment, StadiumName ground, bool isOurs, Action clicked)
        : base(parent, $"ball {moment.Over}", Role.Plain)
    {
        (this.moment, this.ground, this.isOurs) = (moment, ground, moment.IsBatters == isOurs);
        Clicked += clicked;
    }

    public HighlightData Ball => moment.Ball;

    /// <summary>With this one the film begins.</summary>
    public bool IsChosen { get => isChosen; set => Show(ref isChosen, value); }

    public override string Caption => $"{moment.Words} {moment.Over}";
    protected override ButtonStyle Slab => Body;
    protected override object? Appearance => (moment.Ball, isOurs, isChosen, State);
    protected override Vector2 Measure(float width) => new(276, 420);

    protected override void Paint(Pen pen, SKRect box)
    {
        // Before the base paints, so that the slab comes to lie over it.
        if (isChosen) pen.Chosen(box, Slab.Radius);
        base.Paint(pen, box);
    }

    protected override void PaintFace(Pen pen, SKRect face, Tone tone)
    {
        var side = pen.Theme[isOurs ? Role.Own : Role.Opponent];
        var window = new SKRect(face.Left + 10, face.Top + 10, face.Right - 10, face.Bottom - Foot);
        pen.Mown(window, pen.Theme.Radius.M, side, 0.4f);
        PaintWay(pen, new Vector2(window.MidX, window.Top + 8 + Radius));
        var band = new SKRect(window.Left, window.Bottom - 70, window.Right, window.Bottom);
        pen.Canvas.Save();
        // The band has square corners; clipped to the window's shape it follows the round ones
        // below. Restore must come before the words and the foot, or they would be cut off as
        // well.
        using (var clip = Pen.Shape(b => b.AddRoundRect(window, pen.Theme.Radius.M, pen.Theme.Radius.M)))
            pen.Canvas.ClipPath(clip, SKClipOperation.Intersect, true);
        using (var cloth = Pen.Down(band, side.Base, side.Deep)) pen.Canvas.DrawRect(band, cloth);
        pen.Canvas.Restore();
        pen.Text(moment.Words, band.MidX, band.MidY, Style.Hero, IsGreat ? pen.Theme[Role.Sun].Light : SKColors.White,
            Align.Centre, band.Width - 30, 60, stroke: 7);
        pen.Figure(Portrait.Of(moment.Hero, isOurs), face.Left + 50, face.Bottom - 8, 88);
        pen.Text(Legends.Get(moment.Hero).mCharacterName.ToUpperInvariant(), face.Left + 98, face.Bottom - 70,
            Style.Strong, tone.On, Align.Left, face.Width - 112);
        pen.Text($"{moment.Over}  ", face.Left + 98, face.Bottom - 32, Style.Tag, pen.Theme[Colour.Quiet]);
        pen.Text(moment.Score, face.Right - 18, face.Bottom - 32, Style.Label, tone.On, Align.Right, 84);
    }

    private bool IsGreat => moment.Ball.mCurrentBallResult.IsBoundary() || moment.Ball.mCurrentBallResult.IsOut();

    /// <summary>The ground from above, and how the ball went over it.</summary>
    private void PaintWay(Pen pen, Vector2 middle)
    {
        var isHall = ground.IsIndoor();
        MinimapView.PaintGround(pen, middle.X, middle.Y, Radius, isHall, FieldMap.OnMap(ground, Vector3.Zero));
        var (from, isOut) = (OnCard(new Vector3(0, 0, -12.4f)), moment.Ball.mCurrentBallResult.IsOut());
        var colour = IsGreat ? pen.Theme[Role.Sun].Light : SKColors.White;
        // Without a place where the ball came to, the line runs flat down the pitch, from z = 12
        // to z = -12.4, and the pin stands at the batter's end.
        if (moment.CameTo is not { } end)
        {
            // Past the bat: only the bowler has a way to show.
            Draw(OnCard(new Vector3(0, 0, 12)), from, 0);
            pen.Pin(isOut ? "stumps" : "ball", from.X, from.Y, isOut ? 56 : 30);
            return;
        }
        var to = OnCard(end);
        Draw(from, to, moment.HasFlown ? 0.22f * Vector2.Distance(from, to) : 0);
        pen.Pin("ball", to.X, to.Y, 34);
        if (!isOut) return;
        using var cross = Pen.Line(pen.Theme[Role.Cherry].Light, 8);
        pen.Canvas.DrawLine(to.X - 16, to.Y - 16, to.X + 16, to.Y + 16, cross);
        pen.Canvas.DrawLine(to.X - 16, to.Y + 16, to.X + 16, to.Y - 16, cross);

        Vector2 OnCard(Vector3 place)
        {
            // The map gives places as shares of its radius, hence the factor. Y is turned round
            // because it grows downwards on the canvas.
            var at = FieldMap.OnMap(ground, place) * Radius;
            return middle + new Vector2(at.X, -at.Y);
        }

        // What has flown rises on the picture, too.
        void Draw(Vector2 begin, Vector2 there, float height)
        {
            using var way = Pen.Shape(b =>
            {
                b.MoveTo(begin.X, begin.Y);
                // A quadratic curve gets only half as far as its control point, so that point is
                // raised by twice the height. A flight of 100 has a height of 22: the control
                // point lies 44 above the middle, and the curve passes 22 above it.
                b.QuadTo((begin.X + there.X) / 2, (begin.Y + there.Y) / 2 - 2 * height, there.X, there.Y);
            });
            // Drawn first and wider: 11 under 6 leaves a dark edge of 2.5 on either side, which
            // sets the way off from the grass.
            using (var rim = Pen.Line(pen.Ink, 11)) pen.Canvas.DrawPath(way, rim);
            using var line = Pen.Line(colour, 6);
            pen.Canvas.DrawPath(way, line);
        }
    }

    protected override void PaintMarks(Pen pen, SKRect box)
    {
        if (isChosen) pen.Pin("play", box.Right - 22, box.Top + 22, 84);
    }
}
