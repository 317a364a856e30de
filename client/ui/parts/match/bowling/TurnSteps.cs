using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Five steps from the most that a ball turns one way to the most that it turns the other. They bowl nothing: one sees where it would go.</summary>
public sealed class TurnSteps : PaintedWidget
{
    public const int Most = 2;

    private const float Apart = 56, FromBelow = 38;

    private int step;

    public TurnSteps(SceneObject? parent) : base(parent, "turn steps")
    {
        Pressed += SetSpinAmount;
        Dragged += SetSpinAmount;
    }

    /// <summary>From -2, all the way to the left, to 2.</summary>
    public int Step { get => step; set => Show(ref step, Math.Clamp(value, -Most, Most)); }

    /// <summary>Whoever plays with it needs its arrows alone.</summary>
    public bool IsKnown { get; set => Show(ref field, value); }

    public override string Caption => step.ToString();
    protected override object? Appearance => (step, IsKnown);
    protected override Vector2 Measure(float width) => new(Apart * (2 * Most + 1) + 24, IsKnown ? 76 : 122);

    private void SetSpinAmount(Pointer pointer)
    {
        var before = step;
        Step = (int)MathF.Round((FromCanvas(pointer.Position).X - Width / 2) / Apart);
        if (step != before) this.Punch(1.05f, 0.12f);
    }

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Panel(box, PanelKind.Float);
        for (var i = -Most; i <= Most; i++) PaintStep(pen, box.MidX + i * Apart, box.Bottom - FromBelow, i);
        if (IsKnown) return;
        pen.Text("SEE IT TURN", box.MidX, box.Top + 28, Style.Note, pen.Theme.Quiet.OnDark, Align.Centre);
        new KeyCap("Z", "LT").Paint(pen, box.Left + 10, box.Top + 30);
        new KeyCap("X", "RT").Paint(pen, box.Right - 10 - new KeyCap("X", "RT").Width, box.Top + 30);
    }

    /// <summary>A dot for straight on, one arrowhead for a little, two for all of it.</summary>
    private void PaintStep(Pen pen, float x, float y, int which)
    {
        var colour = which == step ? pen.Theme[Role.Sun].Light : SKColors.White.WithAlpha(100);
        if (which == 0)
        {
            using var dot = Pen.Fill(colour);
            pen.Canvas.DrawCircle(x, y, which == step ? 13 : 10, dot);
            return;
        }
        var way = MathF.Sign(which);
        using var paint = Pen.Line(colour, which == step ? 9 : 7);
        for (var i = 0; i < Math.Abs(which); i++)
        {
            var tip = x + way * (8 + 15 * (i - (Math.Abs(which) - 1) / 2f));
            using var arrow = Pen.Shape(shape => { shape.MoveTo(tip - way * 12, y - 14); shape.LineTo(tip, y); shape.LineTo(tip - way * 12, y + 14); });
            pen.Canvas.DrawPath(arrow, paint);
        }
    }
}
