using Quorvale.Engine;

namespace Quorvale;

/// <summary>The seconds that are left, within a ring that empties with them.</summary>
public sealed class CountDownTimer : Widget
{
    private const float Radius = 120, Thick = 22;

    private readonly Label timerText;
    private float countdown = 5, fill;

    public CountDownTimer(SceneObject? parent) : base(parent, "seconds left")
    {
        (Size, TakesInput) = (new(2 * Radius), false);
        timerText = new Label(this, "", Style.Hero, Colour.Sun) { Place = Place.Centre(), Outline = 7, Drop = 6, Scale = 1.6f };
    }

    /// <summary>Three, two, one, a whole second each. The match stands still meanwhile, so the clock of the room counts.</summary>
    public void StartTimer(float time)
    {
        this.CancelTweens();
        countdown = time;
        this.Tween(time, share =>
        {
            fill = 1 - share;
            timerText.Text = $"{MathF.Max(1, MathF.Ceiling(countdown * fill)):0}";
        }).InRealTime();
    }

    protected override void Draw(Brush brush)
    {
        brush.Arc(Width / 2, Height / 2, Radius, Thick + 10, 0, 360, Theme.Current[Role.Ink].Base);
        brush.Arc(Width / 2, Height / 2, Radius, Thick, -90, 360 * fill, Theme.Current[Role.Sun].Base);
    }
}
