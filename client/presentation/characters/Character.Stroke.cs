using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// A stroke that meets the ball: the bat is where it comes, in the very moment in which it comes.
public sealed partial class Character
{
    private const float SecondsToRelax = 0.45f, SecondsToSwingOut = 0.3f, MostFollowThrough = 2.4f;

    private Vector3 stretch, stillToGo;
    private float contact, swing, gone, pace, told;
    private double meeting;

    /// <summary>He plays a stroke, or it still swings out.</summary>
    public bool IsInStroke => Enum.TryParse<ShotAnimId>(CurrentState, out _) && mAnimator.NormalisedTime < 1;

    /// <summary>He has been put to where he will meet the ball, but he is seen to go there.</summary>
    public void StepFrom(Vector3 before)
    {
        stillToGo = Object.Position - before;
        Object.Position = before;
    }

    /// <summary>Begins a stroke at a ball that will be at this place after so many seconds.</summary>
    public void SwingAt(ShotAnimId stroke, Vector3 ball, float seconds)
    {
        var name = stroke.NameOf();
        this.CancelTweens();
        Play(name, IsCharacterLefty, MathF.Min(0.06f, seconds / 3));
        (contact, swing, gone, told) = (mAnimator.ContactOf(name), seconds, 0, 0);
        stretch = ball - stillToGo - Object.ToWorld(mAnimator.PointAt(name, contact, IsCharacterLefty ? "Hold.L" : "Hold.R", SweetSpot, IsCharacterLefty));
        SwingOn(seconds);
        pace = Math.Clamp(mAnimator.Speed, 1, MostFollowThrough);
    }

    /// <summary>In each frame until then: the stroke keeps pace with the ball, and the arms stretch for it.</summary>
    public void SwingOn(float secondsLeft)
    {
        // The ball goes on in steps that are longer than a picture; the bat swings on between them. It comes to the ball with the picture in which they meet,
        // not before: there it is fastest, and waits for nobody.
        if (secondsLeft != told) (told, meeting) = (secondsLeft, Time.Now + secondsLeft + Time.FixedDelta);
        var left = MathF.Max((float)(meeting - Time.Now) + Time.Delta, 2 * Time.Delta);
        mAnimator.Speed = MathF.Max(contact - mAnimator.NormalisedTime, 0) * mAnimator.Length / left;
        var share = Math.Clamp(1 - secondsLeft / swing, 0, 1);
        mAnimator.HandShift = stretch * (share * share);
        GoOn(share);
    }

    /// <summary>Bat and ball touch. The stroke goes on through the ball as fast as it came, and slows down when the arms are round.</summary>
    public void MeetBall()
    {
        GoOn(1);
        stillToGo = Vector3.Zero;
        mAnimator.Seek(contact);
        // In this one picture they are seen together.
        mAnimator.Speed = 0;
        Run(SwingOut());
    }

    private IEnumerable<Wait> SwingOut()
    {
        yield return Wait.EndOfFrame;
        mAnimator.Speed = pace;
        this.Tween(pace, 1, SecondsToSwingOut, now => { if (IsInStroke) mAnimator.Speed = now; }).With(Eases.SineIn);
        this.Tween(1, 0, SecondsToRelax, share => mAnimator.HandShift = stretch * share).With(Eases.SineInOut);
    }

    private void GoOn(float share)
    {
        if (share <= gone) return;
        Object.Position += stillToGo * (share - gone);
        gone = share;
    }
}
