using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>How many of its five steps his own shot or ball has made. A touch tells what they are worth.</summary>
public sealed class StepStars : Pressable
{
    private int reached;

    public StepStars(SceneObject parent, Action explained) : base(parent, "steps", Role.Plain) => Clicked += explained;

    public int Points { set => Show(ref reached, value); }
    protected override ButtonStyle Slab => Theme.Current.Buttons.Key;
    protected override object? Appearance => (reached, State);

    protected override void PaintFace(Pen pen, SKRect face, Tone tone)
    {
        for (var i = 0; i < 5; i++) pen.Pin("star", face.MidX + (i - 2) * 29, face.MidY, 28, tone: i < reached ? null : pen.Theme[Role.Disabled]);
    }
}
