using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The dial on which the turn of the ball runs from side to side; a press stops it.</summary>
internal sealed class SpinDial : Pressable
{
    /// <summary>Below the way of the ball, where it hides nobody.</summary>
    public static Place OnPitch => Place.Bottom(140);

    private readonly TurnSweep sweep;
    private readonly Label[] names = new Label[3];

    public SpinDial(SceneObject parent, TurnSweep sweep, Action stop) : base(parent, "spin dial", Role.Plain)
    {
        this.sweep = sweep;
        OwnSize = new Vector2(230);
        Clicked += stop;
        for (var i = 0; i < names.Length; i++) names[i] = new Label(this, "", Style.Strong, Colour.White) { Outline = 5, Drop = 3, TakesInput = false };
    }

    public void Begin()
    {
        IsEnabled = true;
        sweep.Begin();
        var (stock, other) = sweep.Names;
        Label(names[0], "Straight", 0);
        Label(names[1], stock, sweep.Ends.Stock);
        Label(names[2], sweep.Ends.Other == 0 ? "" : other, sweep.Ends.Other);
    }

    /// <summary>Beside the place where the needle stands for it. Who turns to leg sees it on the left.</summary>
    private static void Label(Label label, string word, float turn)
    {
        // The name alone tells nobody where the ball goes.
        label.Text = turn == 0 || word.Length == 0 ? word : $"{word}\n<size=24>goes {(turn > 0 ? "left" : "right")}";
        label.SetActive(word.Length > 0);
        label.Place = turn == 0 ? Place.Top(-40) : turn > 0 ? Place.Left(-20).About(1, 0.5f) : Place.Right(-20).About(0, 0.5f);
    }

    protected override Vector2 Measure(float width) => OwnSize;
    protected override object? Appearance => State;

    protected override void Paint(Pen pen, SKRect box)
    {
        using (var paint = Pen.Fill(pen.Ink.WithAlpha(210))) pen.Canvas.DrawCircle(box.MidX, box.MidY, box.Width / 2, paint);
        using (var paint = Pen.Line(SKColors.White.WithAlpha(IsEnabled ? (byte)255 : (byte)120), 8))
            pen.Canvas.DrawCircle(box.MidX, box.MidY, box.Width / 2 - 6, paint);
        PaintFace(pen, box, pen.Theme[Role]);
    }

    protected override void PaintFace(Pen pen, SKRect face, Tone tone) => pen.Pin("ball", face.MidX, face.MidY, 84);

    protected override void Draw(Brush brush)
    {
        base.Draw(brush);
        var (sin, cos) = MathF.SinCos(-sweep.Value * MathF.PI / 2);
        var (middle, way) = (new Vector2(Width, Height) / 2, new Vector2(sin, -cos));
        var across = new Vector2(-way.Y, way.X) * 16;
        brush.Shape([middle + way * 104, middle + way * 46 + across, middle + way * 46 - across], Theme.Current[Role.Sun].Light);
    }
}
