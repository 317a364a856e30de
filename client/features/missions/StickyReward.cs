/*
 * Paints a pressable tile with the picture, name and points of a reward further along the road.
 * Show stores the reward and its points, Appearance hands them on with the state, and PaintFace
 * draws them in a tall or a low layout by the height of the face.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The next great thing that lies ahead, beyond what one sees of the road. A press leads there.</summary>
public sealed class StickyReward : Pressable
{
    private static readonly ButtonStyle Body = Theme.Current.Buttons.Tile with { Radius = Theme.Current.Radius.L };

    private RewardLook? look;
    private readonly string pin;
    private int at;

    /// <param name="pin">What is collected on the way: star, cup.</param>
    public StickyReward(SceneObject parent, string pin, Action clicked) : base(parent, "great reward", Role.Violet)
    {
        this.pin = pin;
        Clicked += clicked;
    }

    public override string Caption => "GREAT REWARD";
    protected override ButtonStyle Slab => Body;
    /// <summary>
    /// Holds what can change in the painting; pin is fixed at construction and needs no place here.
    /// </summary>
    protected override object? Appearance => (look, at, State);

    public void Show(int points, RewardLook reward)
    {
        // Both calls go to an inherited overload that takes a ref, not back into this method.
        Show(ref at, points);
        Show(ref look, reward);
    }

    protected override void PaintFace(Pen pen, SKRect face, Tone tone)
    {
        // At a height of 76 the picture is 68 wide and 60 high; a higher face widens it too.
        var window = new SKRect(face.Left + 8, face.Top + 8, face.Left + MathF.Max(76, face.Height), face.Bottom - 8);
        look?.Paint(pen, window);
        var (x, isHigh) = (window.Right + 18, face.Height > 110);
        if (isHigh)
        {
            pen.Text("AHEAD", x, face.Top + 28, Style.Tag, tone.On);
            pen.Text($"{look?.Text}", x, face.MidY - 4, Style.Heading, SKColors.White, max: face.Right - 20 - x);
            pen.Text($"{Numbers.Grouped(at)} {{{pin}}}", x, face.Bottom - 32, Style.Label, SKColors.White);
            return;
        }
        // The points are drawn first because their width limits the name: on a face 500 wide,
        // points 90 wide leave it 270.
        var price = pen.Text($"{Numbers.Grouped(at)} {{{pin}}}", face.Right - 20, face.MidY, Style.Label, SKColors.White, Align.Right, 130);
        pen.Text($"AHEAD: {look?.Text}", x, face.MidY, Style.Label, SKColors.White, max: face.Width - 140 - price);
    }
}
