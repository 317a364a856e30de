using Quorvale.Engine;

namespace Quorvale;

/// <summary>A ball as the bowler's side has chosen it, seen from near.</summary>
public sealed class BallFace : Widget
{
    private readonly Icon plain;
    private readonly Image own;
    private readonly Rim rim;

    public BallFace(SceneObject? parent) : base(parent, "ball face")
    {
        Place = Place.Centre(0, 0, 128, 128);
        TakesInput = false;
        plain = new Icon(this, "ball", 124) { Place = Place.Centre() };
        own = new Image(this, "") { Place = Place.Centre(0, 0, 128, 128), Whole = true };
        rim = new Rim(this) { Place = Place.Centre() };
        own.SetActive(false);
        rim.SetActive(false);
    }

    /// <summary>The key of the ball.</summary>
    public string Picture
    {
        set
        {
            var isOwn = !value.EndsWith("_default", StringComparison.Ordinal);
            if (isOwn) own.Picture = "Ball_2D_" + value;
            own.SetActive(isOwn);
            rim.SetActive(isOwn);
            plain.SetActive(!isOwn);
        }
    }

    /// <summary>The stroke that all things on the screen have around them.</summary>
    private sealed class Rim(SceneObject parent) : Widget(parent, "rim")
    {
        protected override void Draw(Brush brush) => brush.Arc(0, 0, 59, 9, 0, 360, Theme.Current[Role.Ink].Base);
    }
}
