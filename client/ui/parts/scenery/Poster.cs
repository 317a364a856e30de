/*
 * Holds landmark, tone and lock of a poster and leaves the drawing to the Poster method of
 * SceneryPen, which works on any pen.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A travel poster: sun, landmark, mown field.</summary>
public sealed class Poster : PaintedWidget
{
    private string landmark;
    private Role tone;
    private bool isLocked;

    public Poster(SceneObject? parent, string landmark, Role tone) : base(parent, landmark) => (this.landmark, this.tone) = (landmark, tone);

    public string Landmark { get => landmark; set => Show(ref landmark, value); }
    public Role Tone { get => tone; set => Show(ref tone, value); }
    public bool IsLocked { get => isLocked; set => Show(ref isLocked, value); }

    protected override float Margin => 2;
    protected override object? Appearance => (landmark, tone, isLocked);
    /// <summary>
    /// A lock only swaps the tone for Slate while painting; the chosen tone is kept, so it returns
    /// once the poster is unlocked.
    /// </summary>
    protected override void Paint(Pen pen, SKRect box) =>
        pen.Poster(box, pen.Theme.Radius.M, landmark, pen.Theme[isLocked ? Role.Slate : tone], locked: isLocked);
}
