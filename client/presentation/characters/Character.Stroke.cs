using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// A stroke that meets the ball: the bat is where it comes, in the very moment in which it comes.
public sealed partial class Character
{
    private const float SecondsToRelax = 0.45f;

    private Vector3 stretch, stillToGo;
    private float contact, swing, gone;

    /// <summary>He plays a stroke, or it still swings out.</summary>
    public bool IsInStroke => Enum.TryParse<ShotAnimId>(CurrentState, out _) && animator.NormalisedTime < 1;

    /// <summary>He has been put to where he will meet the ball, but he is seen to go there.</summary>
    public void StepFrom(Vector3 before)
    {
        stillToGo = Object.Position - before;
        Object.Position = before;
    }

    /// <summary>Begins a stroke at a ball that will be at this place after so many seconds.</summary>
    public void SwingAt(ShotAnimId stroke, Vector3 ball, float seconds)
    {
        var name = stroke.ToString();
        this.CancelTweens();
        Play(name, IsCharacterLefty, MathF.Min(0.06f, seconds / 3));
        (contact, swing, gone) = (animator.ContactOf(name), seconds, 0);
        stretch = ball - stillToGo - Object.ToWorld(animator.PointAt(name, contact, IsCharacterLefty ? "Hold.L" : "Hold.R", SweetSpot, IsCharacterLefty));
        SwingOn(seconds);
    }

    /// <summary>In each frame until then: the stroke keeps pace with the ball, and the arms stretch for it.</summary>
    public void SwingOn(float secondsLeft)
    {
        animator.Speed = MathF.Max(contact - animator.NormalisedTime, 0) * animator.Length / MathF.Max(secondsLeft, Time.FixedDelta);
        var share = Math.Clamp(1 - secondsLeft / swing, 0, 1);
        animator.HandShift = stretch * (share * share);
        GoOn(share);
    }

    /// <summary>Bat and ball touch. The stroke swings out at its own pace, and the arms come back to it.</summary>
    public void MeetBall()
    {
        GoOn(1);
        stillToGo = Vector3.Zero;
        animator.Seek(contact);
        animator.Speed = 1;
        this.Tween(1, 0, SecondsToRelax, share => animator.HandShift = stretch * share).With(Eases.SineInOut);
    }

    private void GoOn(float share)
    {
        if (share <= gone) return;
        Object.Position += stillToGo * (share - gone);
        gone = share;
    }
}
