using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// The background of a menu without a 3D scene of its own: a full ground before the match, far and soft, under a sky in the colour of its subject.
/// </summary>
public sealed class Room : PaintedWidget
{
    private Role tone;
    private float middle = 0.5f;

    public Room(SceneObject? parent, Role tone = Role.Own) : base(parent)
    {
        this.tone = tone;
        // Its soft edge lies outside of the window.
        Place = Place.Fill(-6);
        CatchesPointer = true;
    }

    public Role Tone { get => tone; set => Show(ref tone, value); }

    /// <summary>Where the light falls, from the left (0) to the right (1).</summary>
    public float Light { get => middle; set => Show(ref middle, value); }

    protected override float Margin => 0;
    // The eye is at what stands before it.
    protected override float Detail => 0.3f;
    protected override object? Appearance => (tone, middle);
    protected override void Paint(Pen pen, SKRect box) => pen.Scenery(box, pen.Theme[tone], middle);

    protected override void Draw(Brush brush)
    {
        base.Draw(brush);
        FullGround.TakePhotographs(brush, Width, Height);
    }
}
