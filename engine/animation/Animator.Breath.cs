namespace Quorvale.Engine;

// Whoever has come to the last pose of a state is no statue: he breathes, shifts his shoulders and looks about.
public sealed partial class Animator
{
    /// <summary>Degrees, and how often in a second.</summary>
    private const float Lifts = 2.2f, Breaths = 0.45f, Leans = 2.4f, Shifts = 0.23f, Looks = 7, Glances = 0.17f;

    /// <summary>So long it takes until one sees it: no pose begins with a start.</summary>
    private const float SecondsToBreathe = 0.6f;

    private void Breathe(int bone, float held)
    {
        if (bone != chest && bone != neck && bone != head) return;
        // Those who stand together do it each in his own time.
        var (share, own) = (MathF.Min(held / SecondsToBreathe, 1), Plays * 0.7f);
        var (lift, lean, look) = (Lifts * Wave(Breaths), Leans * Wave(Shifts), Looks * Wave(Glances));
        var turn = bone == chest ? Angles.FromEuler(-lift, look / 4, lean)
            : bone == neck ? Angles.FromEuler(lift / 2, look / 4, -lean / 2)
            : Angles.FromEuler(lift / 2, look / 2, -lean / 2);
        pose[bone] = pose[bone] with { Rotation = turn * pose[bone].Rotation };

        float Wave(float often) => share * (MathF.Sin((held * often + own) * MathF.Tau) - MathF.Sin(own * MathF.Tau) * (1 - share));
    }
}
