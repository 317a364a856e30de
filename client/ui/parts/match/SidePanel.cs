using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A cloth panel flush with the left or right edge of the screen.</summary>
public abstract class SidePanel : PaintedWidget
{
    private bool isOwn;

    protected SidePanel(SceneObject? parent, string name, float width, bool fromLeft, bool isOwn) : base(parent, name)
    {
        (FromLeft, this.isOwn) = (fromLeft, isOwn);
        Place = fromLeft ? Place.TopLeft(0, 150, width, 132) : Place.TopRight(0, 150, width, 132);
        Player = new PlayerInfoCard(this, isOwn, fromLeft) { Place = fromLeft ? Place.TopRight(-98, 12) : Place.TopLeft(-98, 12) };
    }

    /// <summary>Who faces or bowls the ball, at the inner end.</summary>
    public PlayerInfoCard Player { get; }

    protected bool FromLeft { get; }

    /// <summary>Whose cloth it is.</summary>
    public bool IsOwn { get => isOwn; set => Show(ref isOwn, value); }

    /// <summary>Comes in from its edge, or leaves through it.</summary>
    public Tween Slide(bool isIn)
    {
        var motion = Theme.Current.Motion[isIn ? "slide" : "leave"];
        var away = new Vector2(FromLeft ? -Width - 160 : Width + 160, -150);
        if (isIn) At = away;
        return SlideTo(isIn ? new Vector2(0, -150) : away, motion.Seconds).With(Eases.SineOut).InRealTime();
    }

    protected SKColor Quiet(Pen pen) => isOwn ? pen.Theme.Quiet.OnOwn : pen.Theme.Quiet.OnOpponent;
    protected abstract void PaintPanel(Pen pen, SKRect box);

    protected override void Paint(Pen pen, SKRect box)
    {
        // The cloth goes on beyond the edge, but for what its picture holds.
        pen.Cloth(new SKRect(box.Left - (FromLeft ? 60 : 0), box.Top, box.Right + (FromLeft ? 0 : 60), box.Bottom), isOwn);
        PaintPanel(pen, box);
    }
}
