using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Uncovers the screen in stripes that run to both sides, as a ground is mown.</summary>
public sealed class MownWipe : Widget
{
    private const int Stripes = 9;
    private const float Seconds = 0.5f;

    private float gone = 1;

    public Role Tone { get; init; } = Role.Ink;

    public MownWipe(SceneObject? parent) : base(parent, "wipe") => Place = Place.Fill();

    /// <summary>All is covered until it plays.</summary>
    public void Close() => gone = 0;

    public Tween Play()
    {
        this.CancelTweens();
        return this.Tween(Seconds, t => gone = t).With(Eases.SineInOut).InRealTime();
    }

    protected override void Draw(Brush brush)
    {
        if (gone >= 1) return;
        var tone = Theme.Current[Tone];
        var high = Height / Stripes;
        for (var i = 0; i < Stripes; i++)
        {
            // Each stripe begins a little later than the one above it.
            var left = 1 - Math.Clamp(gone * 1.7f - i * 0.5f / Stripes, 0, 1);
            // What is left at the edge fades: nobody is to take it for an empty box.
            var from = i % 2 == 0 ? Width * (1 - left) : 0;
            brush.Rectangle(SKRect.Create(from, i * high, Width * left, high + 1),
                (i % 2 == 0 ? tone.Deep : tone.Base).WithAlpha((byte)(255 * Math.Clamp(left * 3, 0, 1))));
        }
    }
}
