using Quorvale.Engine;

namespace Quorvale;

/// <summary>Brings a screen in or out. It calls back exactly once, unless it is cancelled.</summary>
public abstract class ATransitionComponent : Component
{
    public abstract void Animate(Widget target, Action callWhenFinished);

    /// <summary>Ends where it is, leaves the screen whole, and forgets the callback.</summary>
    public abstract void Cancel();
}

/// <summary>Fades a whole screen.</summary>
public sealed class SimpleFadeTransition : ATransitionComponent
{
    public float fadeDuration = 0.5f;
    public bool fadeOut;

    private Action? currentAction;
    private Widget? target;
    private float timer, startValue, endValue;
    private bool shouldAnimate;

    public override void Animate(Widget target, Action callWhenFinished)
    {
        if (currentAction is { } pending)
        {
            currentAction = null;
            this.target!.Opacity = endValue;
            pending();
        }
        this.target = target;
        (startValue, endValue) = fadeOut ? (1, 0) : (0, 1);
        currentAction = callWhenFinished;
        timer = fadeDuration;
        target.Opacity = startValue;
        shouldAnimate = true;
    }

    public override void Cancel()
    {
        if (!shouldAnimate) return;
        shouldAnimate = false;
        currentAction = null;
        target!.Opacity = 1;
    }

    protected override void OnUpdate()
    {
        if (!shouldAnimate) return;
        if (timer > 0)
        {
            timer -= Time.Delta;
            target!.Opacity = endValue + (startValue - endValue) * Math.Clamp(timer / fadeDuration, 0, 1);
            return;
        }
        target!.Opacity = 1;
        shouldAnimate = false;
        var finished = currentAction;
        currentAction = null;
        finished?.Invoke();
    }
}

/// <summary>A pose of a whole screen for each moment between 0 and 1, and what one hears of it.</summary>
public sealed record UIClip(float Length, Action<Widget, float> Pose, SoundLibary.UIInteractionSounds? Sound = null)
{
    /// <summary>Once, forwards, also while time stands still.</summary>
    public void Play(Widget screen)
    {
        if (Sound is { } sound) SoundManager.Instance.PlaySFXSound(sound);
        screen.Tween(Length, t => Pose(screen, t)).InRealTime();
    }
}

/// <summary>The ways in which screens come and go; their measures stand in the theme.</summary>
public static class UIClips
{
    /// <summary>Popups grow from nothing, and a little too far.</summary>
    public static readonly UIClip Pop = Growing("pop", Eases.BackOut, SoundLibary.UIInteractionSounds.PopupOpen);

    /// <summary>The room of a full window stands at once; what lies in it comes nearer.</summary>
    public static readonly UIClip Arrive = new(Theme.Current.Motion["arrive"].Seconds, static (screen, t) =>
    {
        screen.Scale = t >= 1 ? 1 : 0.93f + 0.07f * Eases.BackOut(t);
        foreach (var child in screen.Children)
            if (child is Room room) room.Scale = 1 / screen.Scale;
    });

    /// <summary>The same way back, quicker; it is played in reverse.</summary>
    public static readonly UIClip Leave = Growing("leave", Eases.SineOut, SoundLibary.UIInteractionSounds.PopupClose);

    /// <summary>The frame of a popup grows; what else the screen holds, such as its veil, only fades.</summary>
    private static UIClip Growing(string motion, Ease ease, SoundLibary.UIInteractionSounds sound) => new(Theme.Current.Motion[motion].Seconds, (screen, t) =>
    {
        screen.Opacity = MathF.Min(1, t * 2.5f);
        foreach (var child in screen.Children)
            if (child is PopupFrame frame) frame.Scale = t >= 1 ? 1 : 0.4f + 0.6f * ease(t);
    }, sound);
}

/// <summary>Plays a clip forwards or backwards.</summary>
public sealed class LegacyAnimationScreenTransition : ATransitionComponent
{
    public UIClip? clip;
    public bool playReverse;

    private Action? previousCallbackWhenFinished;
    private Widget? target;
    private Tween? running;

    public override void Animate(Widget target, Action callWhenFinished)
    {
        FinishPrevious();
        this.target = target;
        if (clip is null)
        {
            Log.Error($"[LegacyAnimationScreenTransition] No Animation component in {target.Name}");
            callWhenFinished();
            return;
        }
        previousCallbackWhenFinished = callWhenFinished;
        if (clip.Sound is { } sound) SoundManager.Instance.PlaySFXSound(sound);
        var pose = clip.Pose;
        pose(target, playReverse ? 1 : 0);
        running = this.Tween(clip.Length, t => pose(target, playReverse ? 1 - t : t)).InRealTime().Then(FinishPrevious);
    }

    public override void Cancel()
    {
        if (previousCallbackWhenFinished is null) return;
        previousCallbackWhenFinished = null;
        running?.Cancel();
        clip!.Pose(target!, 1);
    }

    private void FinishPrevious()
    {
        running?.Cancel();
        if (previousCallbackWhenFinished is not { } finished) return;
        previousCallbackWhenFinished = null;
        finished();
        // The screen is hidden by now; it must be whole when it comes back without this transition.
        if (target != null) clip!.Pose(target!, 1);
    }
}
