using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A ball that can be seen again: whoever made it, in the colours of his side, and what came of it.</summary>
public sealed class BallCard : Pressable
{
    private static readonly ButtonStyle Body = Theme.Current.Buttons.Tile with { Radius = Theme.Current.Radius.L };

    private const float Foot = 104;

    private readonly HighlightMoment moment;
    private readonly bool isOurs;
    private bool isChosen;

    /// <param name="isOurs">Our side bats.</param>
    public BallCard(SceneObject? parent, HighlightMoment moment, bool isOurs, Action clicked) : base(parent, $"ball {moment.Over}", Role.Plain)
    {
        (this.moment, this.isOurs) = (moment, moment.IsBatters == isOurs);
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
        if (isChosen) pen.Chosen(box, Slab.Radius);
        base.Paint(pen, box);
    }

    protected override void PaintFace(Pen pen, SKRect face, Tone tone)
    {
        var side = pen.Theme[isOurs ? Role.Own : Role.Opponent];
        var window = new SKRect(face.Left + 10, face.Top + 10, face.Right - 10, face.Bottom - Foot);
        pen.Mown(window, pen.Theme.Radius.M, side, 0.4f);
        pen.Canvas.Save();
        using (var clip = Pen.Shape(b => b.AddRoundRect(window, pen.Theme.Radius.M, pen.Theme.Radius.M))) pen.Canvas.ClipPath(clip, SKClipOperation.Intersect, true);
        pen.Figure(Portrait.Of(moment.Hero, isOurs), window.MidX, window.Bottom - 26, window.Height - 40);
        // The big word stands on his shirt.
        var band = new SKRect(window.Left, window.Bottom - 74, window.Right, window.Bottom);
        using (var ground = Pen.Down(band, side.Base, side.Deep)) pen.Canvas.DrawRect(band, ground);
        pen.Canvas.Restore();
        pen.Text(moment.Words, band.MidX, band.MidY, Style.Hero, moment.Ball.mCurrentBallResult.IsBoundary() || moment.Ball.mCurrentBallResult.IsOut() ? pen.Theme[Role.Sun].Light : SKColors.White,
            Align.Centre, band.Width - 30, 62, stroke: 7);
        pen.Text(Legends.Get(moment.Hero).mCharacterName.ToUpperInvariant(), face.MidX, face.Bottom - 76, Style.Label, tone.On, Align.Centre, face.Width - 30);
        pen.Text($"OVER {moment.Over}", face.Left + 20, face.Bottom - 34, Style.Tag, pen.Theme[Colour.Quiet]);
        pen.Text(moment.Score, face.Right - 20, face.Bottom - 34, Style.Label, tone.On, Align.Right);
    }

    protected override void PaintMarks(Pen pen, SKRect box)
    {
        if (isChosen) pen.Pin("play", box.Right - 22, box.Top + 22, 84);
    }
}
