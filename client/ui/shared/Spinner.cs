using Quorvale.Engine;

namespace Quorvale;

/// <summary>A ball that rolls round while one waits. All roll alike: where one cover fades over another, they are the same ball.</summary>
public sealed class Spinner : Widget
{
    private readonly Icon ball;

    public Spinner(SceneObject? parent) : base(parent, "spinner")
    {
        OwnSize = new(150);
        ball = new Icon(this, "ball", 110);
    }

    protected override void Draw(Brush brush)
    {
        var time = Time.RealNow;
        ball.Turn = (float)(time * 220 % 360);
        brush.Arc(Width / 2, Height / 2, 78, 12, 0, 360, Theme.Current[Role.Ink].Base.WithAlpha(200));
        brush.Arc(Width / 2, Height / 2, 78, 12, (float)(time * 260 % 360), 90, Theme.Current[Role.Sun].Base);
    }
}
