using Quorvale.Engine;

namespace Quorvale;

/// <summary>A page below the strip, from edge to edge. In a higher window it grows first, and then all that stands on it.</summary>
public sealed class RoomyPage : Widget
{
    private const float Strip = 128, Below = 28, Largest = 1.25f;

    private readonly float most;

    /// <param name="most">So high it may become before its things do.</param>
    public RoomyPage(SceneObject parent, float most) : base(parent, "room for the page")
    {
        this.most = most;
        Place = Place.Fill(0, Strip, 0, Below);
        Page = new Widget(this, "page");
    }

    public Widget Page { get; }

    protected override void Resized()
    {
        Page.Scale = Math.Clamp(Height / most, 1, Largest);
        Page.Place = Place.Centre(0, 0, Width / Page.Scale, MathF.Min(Height / Page.Scale, most));
    }
}
