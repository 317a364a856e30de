using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A six has to come back: somebody in the stand throws it down to the fielder at the rope, who waits for it. A film begins it with a mark.</summary>
public sealed class BallFromStand : Component
{
    public const string Mark = "ThrownBack";

    private const float High = 1.6f, Grown = 1.5f;

    private Animator figure = null!;
    private SceneObject ball = null!;
    private string state = "";
    private Vector3 from, hands;

    public Character Catcher { get; set; } = null!;

    /// <summary>Where it comes from.</summary>
    public Vector3 Stand { get; set; }

    protected override void OnCreated()
    {
        figure = Catcher.Object.Get<Animator>()!;
        (state, from) = (figure.State, Stand + Vector3.UnitY);
        hands = figure.Object.ToWorld(figure.PointAt(state, figure.ContactOf(state), "Hold.R", CharacterLook.InPalm, figure.IsMirrored));
        ball = new SceneObject("Ball from the stand", Object) { LocalScale = new Vector3(Grown) };
        ball.Add<ModelView>(static view => view.Model = Assets.Get<Model>("ball"));
        OnLateUpdate();
    }

    protected override void OnDestroyed() => ball.OrNull()?.Destroy();

    protected override void OnLateUpdate()
    {
        if (figure.IsDestroyed || figure.State != state) Object.Destroy();
        else if (figure.NormalisedTime / figure.ContactOf(state) is < 1 and var share)
            ball.Position = Vector3.Lerp(from, hands, share) + Vector3.UnitY * (High * 4 * share * (1 - share));
        else if (!ReferenceEquals(ball.Parent, Catcher.Hand(right: true))) Catcher.AttachBallOnSpecificHand(ball, leftHand: false);
    }
}
