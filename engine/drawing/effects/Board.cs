using System.Numerics;
using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>
/// A painted board in the world: text, badges, whole score boards. It faces along its object's -z, so that a camera that looks
/// along +z reads it.
/// <code>sign.Add&lt;Board&gt;(b => b.Paint = (pen, box) => pen.Text("SIX!", box.MidX, box.MidY, Style.Title, Colour.White, Align.Centre));</code>
/// </summary>
public sealed class Board : FlatView
{
    private Picture? picture;
    private Action<Pen, SKRect>? paint;

    /// <summary>In metres.</summary>
    public Vector2 Size { get; set; } = new(1, 1);

    /// <summary>Canvas units that fit into a metre: the size of what the pen draws.</summary>
    public float UnitsPerMetre { get; set; } = 200;

    /// <summary>Turns to every camera.</summary>
    public bool FacesCamera { get; set; }

    /// <summary>Metres: it would fill the picture of a camera that passes it. From twice as far on it fades, and here it is gone.</summary>
    public float Nearest { get; set; }

    public float Opacity { get; set; } = 1;

    /// <summary>Draws once, and again after <see cref="Repaint"/>.</summary>
    public Action<Pen, SKRect>? Paint { get => paint; set { paint = value; Repaint(); } }

    public void Repaint()
    {
        if (picture is not null) Game.Service<PictureStore>().Pictures.Free(picture);
        picture = null;
    }

    protected internal override void OnDestroyed() => Repaint();

    protected internal override void Draw(FlatBatch batch)
    {
        var opacity = Nearest > 0 ? Opacity * Math.Clamp(Vector3.Distance(batch.Eye, Position) / Nearest - 1, 0, 1) : Opacity;
        if (paint is null || opacity <= 0) return;
        var pictures = Game.Service<PictureStore>().Pictures;
        if (picture is not { IsAlive: true }) picture = pictures.Paint(Size.X * UnitsPerMetre, Size.Y * UnitsPerMetre, 0, 1, paint, null);
        picture.LastDrawn = pictures.Frame;
        if (picture.Texture == 0) return;
        var scale = Object.WorldScale;
        var right = (FacesCamera ? batch.Right : Object.Right) * (scale.X / UnitsPerMetre);
        var up = (FacesCamera ? batch.Up : Object.Up) * (scale.Y / UnitsPerMetre);
        var corner = Position - right * (Size.X * UnitsPerMetre / 2) + up * (Size.Y * UnitsPerMetre / 2) + right * picture.OffsetX - up * picture.OffsetY;
        var part = new View((float)picture.X / picture.PageWidth, (float)picture.Y / picture.PageHeight,
            (float)picture.Width / picture.PageWidth, (float)picture.Height / picture.PageHeight);
        var (wide, high) = (right * picture.Width, up * picture.Height);
        batch.Picture(corner - high, corner - high + wide, corner + wide, corner, picture.Texture, part, opacity);
    }
}
