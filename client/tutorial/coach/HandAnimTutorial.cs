using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A hand that shows on the controls themselves what the player's own hand shall do. It goes on while the game stands still.</summary>
public sealed class HandAnimTutorial : Widget
{
    public enum HandAnimType { Hand_Hold, Hand_Drag, Hand_Tap }

    private const float HandSize = 170;

    private readonly Icon hand;
    private Widget? control;
    private HandAnimType type;
    private Vector2 start, way;
    private double began;

    public HandAnimTutorial(SceneObject? parent) : base(parent, "hand")
    {
        Place = Place.Fill();
        TakesInput = false;
        // It turns about the tip of its finger.
        hand = new Icon(this, "finger", HandSize) { Place = Place.BottomLeft().About(0.23f, 0.8f) };
        Add<Motion>(motion => motion.Hand = this);
        SetActive(false);
    }

    /// <param name="way">Where a drag leads, in canvas units.</param>
    /// <param name="start">Where it begins, from the middle of the control.</param>
    public void Show(Widget? control, HandAnimType type, Vector2 way = default, Vector2 start = default)
    {
        (this.control, this.type, this.way, this.start, began) = (control, type, way, start, Time.RealNow);
        SetActive(control != null);
        if (control != null) Move();
    }

    public void StopAnim() => SetActive(false);

    private void Move()
    {
        if (control.OrNull() is not { IsActive: true } shown)
        {
            hand.Opacity = 0;
            return;
        }
        var time = (float)(Time.RealNow - began);
        var press = type == HandAnimType.Hand_Tap ? MathF.Max(0, MathF.Sin(time * 5)) : Math.Clamp(time % 2.4f * 4, 0, 1);
        var share = type != HandAnimType.Hand_Drag ? 0 : Eases.SineInOut(Math.Clamp(time % 2.4f - 0.35f, 0, 1));
        hand.At = shown.Middle + start + way * share + new Vector2(26, -26) * (1 - press);
        hand.Scale = 1.12f - 0.12f * press;
        hand.Opacity = type == HandAnimType.Hand_Tap ? 1 : Math.Clamp((2.4f - time % 2.4f) * 4, 0, 1);
    }

    private sealed class Motion : Component
    {
        public HandAnimTutorial Hand { get; set; } = null!;
        protected override void OnUpdate() => Hand.Move();
    }
}
