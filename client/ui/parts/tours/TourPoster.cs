using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The poster of the chosen tour: its ground below its name, and its crest on it.</summary>
public sealed class TourPoster : PaintedWidget
{
    // What comes over a screen for a moment knows a label for what it is, and doesn't cover it.
    private readonly Label title;
    private string landmark, ground = "";
    private Role tone;
    private bool isLocked;

    public TourPoster(SceneObject? parent, string name, string landmark, Role tone) : base(parent, name)
    {
        (this.landmark, this.tone) = (landmark, tone);
        title = new Label(this, name, Style.Hero, Colour.White) { Place = Place.AlongTop(80, 26, 20, 20), Outline = 7, Drop = 6 };
    }

    public string Title { get => title.Text; set => title.Text = value; }
    public string Landmark { get => landmark; set => Show(ref landmark, value); }
    public Role Tone { get => tone; set => Show(ref tone, value); }

    /// <summary>Where its matches are played: Outdoor_Mumbai.</summary>
    public string Ground { get => ground; set => Show(ref ground, value); }

    /// <summary>It may not be entered yet.</summary>
    public bool IsLocked { get => isLocked; set => Show(ref isLocked, value); }

    protected override float Margin => 4;
    protected override object? Appearance => (landmark, tone, ground, isLocked);
    protected override Vector2 Measure(float width) => new(394, 624);

    protected override void Paint(Pen pen, SKRect box) => pen.GroundPoster(box, pen.Theme.Radius.M, ground, landmark, pen.Theme[tone], 150, 0.61f, isLocked);
}
