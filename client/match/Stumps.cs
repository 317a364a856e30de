/*
 * Sets up the parts of one wicket, each as a scene object of its own, and listens to the match for
 * changes. A change that names this end first puts all parts upright again, then may give some of
 * them a speed and a spin. From then on the frame update moves those, with gravity and a bounce,
 * until the last one rests.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Three stumps and two bails at one end of the pitch, and how they fly when they are hit.</summary>
public sealed class Stumps : Component
{
    /// <summary>
    /// Change picks pieces by their place in this list, and each name also chooses what the model
    /// shows.
    /// </summary>
    private static readonly string[] Parts = ["StumpLeft", "StumpMiddle", "StumpRight", "BailLeft", "BailRight"];

    private readonly Piece[] pieces = new Piece[Parts.Length];
    private bool isFlying;

    public PhysicsSceneManager Match { get; set; } = null!;
    public ThrowBallEnd End { get; set; }

    protected override void OnCreated()
    {
        // End is read here and Match just below, so both must be set before creation.
        Position = new Vector3(0, 0, End == ThrowBallEnd.eWkEnd ? -13.616f : 13.616f);
        for (var i = 0; i < Parts.Length; i++)
        {
            var part = new SceneObject(Parts[i], Object);
            part.Add<ModelView>(view => view.Model = Assets.Get<Model>("stumps")).Show(Parts[i]);
            pieces[i] = new Piece(part);
        }
        Match.StumpsChanged += Change;
    }

    protected override void OnDestroyed() => Match.StumpsChanged -= Change;

    protected override void OnUpdate()
    {
        if (!isFlying) return;
        isFlying = false;
        // Unlike ||, this goes on after the first true, so no piece hangs still while another
        // flies.
        foreach (var piece in pieces) isFlying |= piece.Fly(Time.Delta);
    }

    private void Change(ThrowBallEnd end, AnimIdForStump how)
    {
        if (end != End) return;
        foreach (var piece in pieces) piece.Stand();
        isFlying = how != AnimIdForStump.StumpEntryPoint;
        if (!isFlying) return;
        // The ball comes from the field; at the striker's end it comes down the pitch.
        var away = End == ThrowBallEnd.eWkEnd ? -1 : 1;
        var (power, stumps) = how switch
        {
            AnimIdForStump.MiddleStumpSlow => (1.6f, 1),
            AnimIdForStump.MiddleStumpFast => (3.4f, 1),
            AnimIdForStump.LeftandMiddleFastFlying => (4.5f, 2),
            _ => (5.5f, 3),
        };
        // MiddleStumpFast at eWkEnd gives a speed of (0.3, 1.53, -3.4) and a spin of -260.
        pieces[1].Hit(new Vector3(0.3f, power * 0.45f, power * away), 260 * away);
        if (stumps > 1) pieces[0].Hit(new Vector3(-1.1f, power * 0.3f, power * 0.7f * away), 200 * away);
        if (stumps > 2) pieces[2].Hit(new Vector3(1.2f, power * 0.35f, power * 0.8f * away), 230 * away);
        // Both bails fly however few stumps fall; power changes only their speed along the pitch.
        pieces[3].Hit(new Vector3(-0.9f, 2.6f, power * 0.5f * away), 520);
        pieces[4].Hit(new Vector3(1, 3, power * 0.6f * away), -610);
    }

    private sealed class Piece(SceneObject part)
    {
        private Vector3 speed;
        private float spin;
        private bool isHit;

        public void Stand()
        {
            isHit = false;
            (part.LocalPosition, part.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
        }

        public void Hit(Vector3 with, float turning) => (speed, spin, isHit) = (with, turning, true);

        public bool Fly(float time)
        {
            if (!isHit) return false;
            speed.Y -= 9.8f * time;
            var place = part.LocalPosition + speed * time;
            part.LocalRotation = Angles.FromEuler(spin * time, 0, 0) * part.LocalRotation;
            // A piece starts at height 0, below this mark: without the test for falling, a fresh
            // hit would be damped at once.
            if (place.Y < 0.02f && speed.Y < 0)
            {
                place.Y = 0.02f;
                // Falling at 2, it rises again at 0.5.
                speed = new Vector3(speed.X * 0.5f, speed.Y * -0.25f, speed.Z * 0.5f);
                spin *= 0.4f;
                if (speed.Length() < 0.4f)
                {
                    // The false returned below lets OnUpdate stop once no other piece moves.
                    isHit = false;
                    part.LocalEuler = new Vector3(88, part.LocalEuler.Y, 0);
                }
            }
            part.LocalPosition = place;
            return isHit;
        }
    }
}
