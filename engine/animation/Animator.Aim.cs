using System.Numerics;

namespace Quorvale.Engine;

// After the clip: the head turns to what the figure watches, and hands reach for what they should hold.
public sealed partial class Animator
{
    private const float SecondsToAim = 0.25f;

    /// <summary>Metres up for each one ahead: what is higher the eyes find without the neck. Bent back farther, a head shows its chin only.</summary>
    private const float Steepest = 0.6f;

    private readonly Hand[] hands = [new("L"), new("R")];
    private SceneObject? watched;
    private Vector3 watchedPoint, watchedInModel;
    private float watchWeight, watchShare, watchLimit;
    private int chest = -1, neck = -1, head = -1;
    private bool aims;
    private Vector3 handShift, shiftInModel;

    /// <summary>
    /// Turns the head towards an object or, without one, towards a point of the world, by at most so many degrees.
    /// <paramref name="weight"/> 1 looks straight at it.
    /// </summary>
    public void LookAt(SceneObject? target, Vector3 point = default, float weight = 1, float limit = 70)
    {
        (watched, watchedPoint, watchShare, watchLimit) = (target, point, Math.Clamp(weight, 0, 1), float.DegreesToRadians(limit));
        aims = true;
    }

    /// <summary>Lets the head go back to what the clip does.</summary>
    public void LookAhead() => watchShare = 0;

    /// <summary>Brings a hand to a goal: <c>Reach("R", ball)</c>. No goal lets it go.</summary>
    public void Reach(string side, SceneObject? goal, float weight = 1)
    {
        var hand = hands[side == "L" ? 0 : 1];
        hand.Share = goal is null ? 0 : Math.Clamp(weight, 0, 1);
        if (goal is not null) hand.Goal = goal;
        aims = true;
    }

    /// <summary>
    /// Moves both hands, and what they hold, aside from where the clip has them: so many metres of the world, as far as the arms reach.
    /// </summary>
    public Vector3 HandShift
    {
        get => handShift;
        set
        {
            handShift = value;
            aims |= value != Vector3.Zero;
        }
    }

    private void FindAims()
    {
        (chest, neck, head) = (Skeleton.Find("Chest"), Skeleton.Find("Neck"), Skeleton.Find("Head"));
        foreach (var hand in hands)
            (hand.Upper, hand.Lower, hand.End) =
                (Skeleton.Find("UpperArm." + hand.Side), Skeleton.Find("LowerArm." + hand.Side), Skeleton.Find("Hand." + hand.Side));
    }

    private void AdvanceAims(float seconds)
    {
        if (!aims) return;
        shiftInModel = handShift == Vector3.Zero ? Vector3.Zero : Object.ToLocal(Object.Position + handShift);
        var step = seconds / SecondsToAim;
        watchWeight = Towards(watchWeight, watchShare, step);
        if (watchWeight > 0) watchedInModel = Object.ToLocal(watched.OrNull()?.ToWorld(watchedPoint) ?? watchedPoint);
        foreach (var hand in hands)
        {
            if (hand.Goal.OrNull() is not { } goal) hand.Share = 0;
            else hand.Place = Object.ToLocal(goal.Position);
            hand.Weight = Towards(hand.Weight, hand.Share, step);
        }
        aims = handShift != Vector3.Zero || watchWeight > 0 || watchShare > 0 || hands[0].Weight + hands[0].Share > 0 || hands[1].Weight + hands[1].Share > 0;
    }

    private void Aim(int bone)
    {
        if (watchWeight > 0)
        {
            if (bone == neck) Watch(bone, 0.35f);
            else if (bone == head) Watch(bone, 1);
        }
        foreach (var hand in hands)
            if (bone == hand.End && bone >= 0 && (hand.Weight > 0 || handShift != Vector3.Zero)) Bend(hand);
    }

    private void Watch(int bone, float share)
    {
        var face = Vector3.Transform(Vector3.UnitZ, pose[bone].Rotation * Quaternion.Conjugate(Skeleton.RestInModel[bone].Rotation));
        var wanted = watchedInModel - pose[bone].Position;
        if (wanted.LengthSquared() < 0.01f) return;
        if (wanted.Y > Steepest * new Vector2(wanted.X, wanted.Z).Length())
            wanted = Vector3.Normalize(wanted with { Y = 0 } + face with { Y = 0 } * (wanted.Y / 2)) + Vector3.UnitY * Steepest;
        var turn = Between(face, Vector3.Normalize(wanted), watchLimit, watchWeight * share);
        pose[bone] = pose[bone] with { Rotation = turn * pose[bone].Rotation };
    }

    private void Bend(Hand hand)
    {
        Vector3 shoulder = pose[hand.Upper].Position, elbow = pose[hand.Lower].Position, wrist = pose[hand.End].Position;
        float upper = Vector3.Distance(shoulder, elbow), lower = Vector3.Distance(elbow, wrist);
        var goal = Vector3.Lerp(wrist, hand.Place, hand.Weight) + shiftInModel - shoulder;
        var reach = Math.Clamp(goal.Length(), MathF.Abs(upper - lower) + 0.01f, upper + lower - 0.005f);
        if (goal.LengthSquared() < 1e-6f) return;
        var ahead = Vector3.Normalize(goal);
        var out1 = elbow - shoulder - ahead * Vector3.Dot(elbow - shoulder, ahead);
        var side = out1.LengthSquared() < 1e-6f ? -Vector3.UnitY : Vector3.Normalize(out1);
        var along = (upper * upper - lower * lower + reach * reach) / (2 * reach);
        var newElbow = shoulder + ahead * along + side * MathF.Sqrt(MathF.Max(0, upper * upper - along * along));
        var newWrist = shoulder + ahead * reach;
        var turnUpper = Between(Vector3.Normalize(elbow - shoulder), Vector3.Normalize(newElbow - shoulder), MathF.PI, 1);
        var turnLower = Between(Vector3.Normalize(wrist - elbow), Vector3.Normalize(newWrist - newElbow), MathF.PI, 1);
        pose[hand.Upper] = pose[hand.Upper] with { Rotation = turnUpper * pose[hand.Upper].Rotation };
        pose[hand.Lower] = new BonePose(newElbow, turnLower * pose[hand.Lower].Rotation);
        // A hand that is only moved aside keeps holding things as it did.
        pose[hand.End] = new BonePose(newWrist, hand.Weight > 0 ? turnLower * pose[hand.End].Rotation : pose[hand.End].Rotation);
    }

    private static Quaternion Between(Vector3 from, Vector3 to, float limit, float share)
    {
        var axis = Vector3.Cross(from, to);
        var length = axis.Length();
        if (length < 1e-5f) return Quaternion.Identity;
        var angle = MathF.Min(MathF.Atan2(length, Vector3.Dot(from, to)), limit) * share;
        return Quaternion.CreateFromAxisAngle(axis / length, angle);
    }

    private static float Towards(float from, float to, float step) => from < to ? MathF.Min(from + step, to) : MathF.Max(from - step, to);

    private sealed class Hand(string side)
    {
        public string Side => side;
        public SceneObject? Goal;
        public Vector3 Place;
        public float Share, Weight;
        public int Upper, Lower, End;
    }
}
