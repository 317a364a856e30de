/*
 * Paints reward cards face down: one alone, a fan of them, or a stack with a count. CardBack.Draw
 * paints a single back at a given scale, and the fan and the stack call it for one role after
 * another, each time on a canvas turned for that card. The size 232 by 356 is written out in all
 * three classes, so a change to it must be made in each.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A card that nobody has turned yet. Its edge tells how rare it is.</summary>
public sealed class CardBack(SceneObject? parent, Role role) : PaintedWidget(parent, "card back")
{
    protected override float Margin => 40;
    protected override object? Appearance => role;
    protected override System.Numerics.Vector2 Measure(float width) => new(232, 356);
    protected override void Paint(Pen pen, SKRect box) => Draw(pen, box, role, 1);

    /// <param name="scale">1 is a card of the usual size.</param>
    public static void Draw(Pen pen, SKRect box, Role role, float scale)
    {
        var (radius, tone) = (pen.Theme.Radius.L * scale, pen.Theme[role]);
        pen.Plate(Pen.Grow(box, 3 * scale), radius + 3 * scale, pen.Ink);
        pen.Plate(box, radius, tone.Light);
        var cloth = Pen.Grow(box, -12 * scale);
        pen.Mown(cloth, radius - 8 * scale, pen.Theme[Role.Ink], 0.5f);
        pen.Stitch(cloth, radius - 8 * scale, tone.Light, 12 * scale);
        pen.Pin("ball", box.MidX, box.MidY, 128 * scale, tone: tone);
    }
}

/// <summary>Cards that look out behind whatever holds them, back upwards.</summary>
public sealed class CardFan(SceneObject parent, Role[] cards) : PaintedWidget(parent, "cards")
{
    private const float Apart = 24;

    protected override float Margin => 30;
    /// <summary>
    /// The roles are joined to text because two arrays with the same content do not compare as
    /// equal.
    /// </summary>
    protected override object? Appearance => string.Concat(cards);

    protected override void Paint(Pen pen, SKRect box)
    {
        // The tighter limit wins, 58% of the height or 34% of the width, which leaves the outer
        // cards room to lean out.
        var scale = MathF.Min(box.Height * 0.58f / 356, box.Width * 0.34f / 232);
        var (width, height) = (232 * scale, 356 * scale);
        var foot = box.MidY + height * 0.12f;
        for (var i = 0; i < cards.Length; i++)
        {
            pen.Canvas.Save();
            // The angles spread evenly round zero, about the foot: three cards stand at -24, 0 and
            // 24 degrees, two at -12 and 12.
            pen.Canvas.RotateDegrees(Apart * (i - (cards.Length - 1) / 2f), box.MidX, foot);
            CardBack.Draw(pen, SKRect.Create(box.MidX - width / 2, foot - height, width, height), cards[i], scale);
            pen.Canvas.Restore();
        }
    }
}

/// <summary>What is still to come, back upwards and the best card last.</summary>
public sealed class RewardCardStack : PaintedWidget
{
    private const float Small = 0.6f, Turned = 7, Foot = 46;

    private Role[] cards = [];

    public RewardCardStack(SceneObject? parent) : base(parent, "cards to come") => OwnSize = new System.Numerics.Vector2(460, 250);

    public IReadOnlyList<Role> Cards
    {
        get => cards;
        set
        {
            // A copy, so that later changes to the caller's list do not reach the stack.
            cards = [.. value];
            SetActive(cards.Length > 0);
            Repaint();
        }
    }

    public override string Caption => $"{cards.Length} MORE";
    protected override float Margin => 40;
    protected override object? Appearance => (cards.Length, string.Concat(cards));

    protected override void Paint(Pen pen, SKRect box)
    {
        var (width, height) = (232 * Small, 356 * Small);
        // In a box 460 wide, six cards keep the step of 56; seven get 320.8 / 6, about 53, and
        // move closer together.
        var step = MathF.Min(56, (box.Width - width) / Math.Max(1, cards.Length - 1));
        // The next one lies on top, and below it there is room for their number.
        for (var i = cards.Length - 1; i >= 0; i--)
        {
            var card = SKRect.Create(box.Left + i * step, box.Bottom - Foot - height, width, height);
            pen.Canvas.Save();
            // With seven cards the tilt runs from -2.5 degrees for the top one to 3.5 for the
            // lowest.
            pen.Canvas.RotateDegrees(Turned * (i + 1) / cards.Length - Turned / 2, card.MidX, card.Bottom);
            CardBack.Draw(pen, card, cards[i], Small);
            pen.Canvas.Restore();
        }
        pen.Text(Caption, box.Left + width / 2, box.Bottom - 2, Style.Heading, SKColors.White, Align.Centre, stroke: 6);
    }
}
