/*
 * Paints a pack's picture on a ground coloured by its kind, with its words beneath. The
 * constructors settle picture and words, and Paint divides the box between them.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A pack, large, with what it is.</summary>
public sealed class PackPicture : PaintedWidget
{
    private readonly string picture, words;

    /// <summary>A kit's name stands above it already.</summary>
    public PackPicture(SceneObject parent, ShopPack pack) : this(parent, pack.Pack.ImgUrl, pack.Kit == null ? pack.Words : "") { }

    public PackPicture(SceneObject parent, string picture, string words) : base(parent, words)
    {
        (this.picture, this.words) = (picture, words);
        OwnSize = new Vector2(400, 500);
    }

    public override string Caption => TextBlock.Plain(words);
    protected override object? Appearance => (picture, words);

    protected override void Paint(Pen pen, SKRect box)
    {
        // Words reserve 76 at the bottom; without them the picture's ground fills the box. At 400
        // x 500 with words the ground is 424 high and the figure min(384, 394) = 384.
        var window = new SKRect(box.Left, box.Top, box.Right, box.Bottom - (words.Length > 0 ? 76 : 0));
        pen.Mown(window, pen.Theme.Radius.M, pen.Theme[RewardPicture.ToneOfPack(picture)], 0.5f);
        var size = MathF.Min(window.Width - 16, window.Height - 30);
        pen.Figure(picture, window.MidX, window.MidY + size / 2, size);
        pen.Text(words, box.MidX, box.Bottom - 32, Style.Title, pen.Ink, Align.Centre, box.Width);
    }
}
