using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The time left for a decision: it runs out towards the clock.</summary>
public sealed class Countdown : Widget
{
    private readonly Bar bar;
    private readonly Label seconds;
    private float shown = -1;

    public Countdown(SceneObject? parent, float width = 220) : base(parent, "countdown")
    {
        OwnSize = new Vector2(width, 36);
        bar = new Bar(this, 1, Role.Primary) { Place = Place.Fill() };
        new Icon(this, "clock", 72) { Place = Place.Left(0).About(0.5f, 0.5f) };
        seconds = new Label(this, "", Style.Heading, Colour.White) { Place = Place.Right(-14).About(0, 0.5f), Outline = 5, Drop = 3 };
    }

    /// <summary>Off while somebody else counts the seconds.</summary>
    public bool HasNumber { set => seconds.SetActive(value); }

    /// <summary>The seconds left of all that there were.</summary>
    public void Set(float left, float all)
    {
        bar.Value = all <= 0 ? 0 : left / all;
        bar.Role = bar.Value < 0.35f ? Role.Danger : Role.Primary;
        var whole = MathF.Ceiling(MathF.Max(0, left));
        if (whole == shown) return;
        shown = whole;
        seconds.Text = whole.ToString("0");
    }
}
