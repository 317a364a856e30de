/*
 * Carries signals from the bowling controls to their subscribers, each through an event and a
 * trigger method of its own. The triggers are needed because C# lets only the declaring class
 * raise an event; they call the subscribers at once and do nothing when there are none. Some
 * signals only report, others hand over a callback for the subscriber to keep or run, and one
 * brings back a sequence of waits.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// What the bowling controls tell the tutorial, and what they ask it. A touch that the tutorial answers with true is not the control's any more.
/// </summary>
public sealed class Tutorial_BowlingControllerEvents
{
    public event Action? OnSuccessClickOnAbility;
    public void TriggerOnSuccessClickOnAbility() => OnSuccessClickOnAbility?.Invoke();

    public event Action<int>? OnSuccessReleaseTheBall;
    public void TriggerOnSuccessReleaseTheBall(int speedStatus) => OnSuccessReleaseTheBall?.Invoke(speedStatus);

    /// <summary>
    /// Subscribers always receive true, because the trigger below is the only place that raises
    /// this event.
    /// </summary>
    public event Action<bool>? InitiateBowlingTutorialCallBack;
    public void TriggerInitiateBowlingTutorialCallBack() => InitiateBowlingTutorialCallBack?.Invoke(true);

    public event Action<BowlingTutorialV2Steps, Action>? UpdateBowlingTutorialStepsCallBack;
    public void TriggerUpdateBowlingTutorialStepsCallBack(BowlingTutorialV2Steps step, Action action) =>
        UpdateBowlingTutorialStepsCallBack?.Invoke(step, action);

    /// <summary>
    /// The trigger registers a callback for a step and returns nothing itself; the bool comes
    /// later, from whoever runs the callback.
    /// </summary>
    public event Action<BowlingTutorialV2Steps, Func<bool>>? UpdateBowlingTutorialStepsPointerDownCallBack;
    public void TriggerUpdateBowlingTutorialStepsPointerDownCallBack(BowlingTutorialV2Steps step, Func<bool> callback) =>
        UpdateBowlingTutorialStepsPointerDownCallBack?.Invoke(step, callback);

    public event Action<BowlingTutorialV2Steps, Func<bool>>? UpdateBowlingTutorialStepsPointerUpCallBack;
    public void TriggerUpdateBowlingTutorialStepsPointerUpCallBack(BowlingTutorialV2Steps step, Func<bool> callback) =>
        UpdateBowlingTutorialStepsPointerUpCallBack?.Invoke(step, callback);

    public event Action? OnSuccessHoldNDragBall;
    public void TriggerOnSuccessHoldNDragBall() => OnSuccessHoldNDragBall?.Invoke();

    public event Action? LearnAboutSetPitchMarker;
    public void TriggerLearnAboutSetPitchMarker() => LearnAboutSetPitchMarker?.Invoke();

    /// <summary>
    /// The action is handed on, not run here. Whether and when it runs is up to the subscriber, and
    /// with none it is dropped.
    /// </summary>
    public event Action<Vector3, Action>? OnSuccessSetPitchMarker;
    public void TriggerOnSuccessSetPitchMarker(Vector3 marker, Action action) => OnSuccessSetPitchMarker?.Invoke(marker, action);

    public event Action<Vector3, Vector3, Action>? OnSuccessSetPitchMarkerPlaySecondBall;
    public void TriggerOnSuccessSetPitchMarkerPlaySecondBall(Vector3 marker, Vector3 ball, Action action) =>
        OnSuccessSetPitchMarkerPlaySecondBall?.Invoke(marker, ball, action);

    public event Action<Vector3, Vector3, Action>? OnSuccessSetPitchMarkerPlayThirdBall;
    public void TriggerOnSuccessSetPitchMarkerPlayThirdBall(Vector3 marker, Vector3 ball, Action action) =>
        OnSuccessSetPitchMarkerPlayThirdBall?.Invoke(marker, ball, action);

    public event Action? LearnAboutSetPitchMarkerSecondBall;
    public void TriggerLearnAboutSetPitchMarkerSecondBall() => LearnAboutSetPitchMarkerSecondBall?.Invoke();

    public event Action? LearnHandAnimPLayThirdBall;
    public void TriggerLearnHandAnimPLayThirdBall() => LearnHandAnimPLayThirdBall?.Invoke();

    public event Action? StopHandAnimV2;
    public void TriggerStopHandAnimV2() => StopHandAnimV2?.Invoke();

    /// <summary>
    /// The trigger returns the sequence without stepping through it, so the caller has to do that.
    /// The result is null when nobody is subscribed.
    /// </summary>
    public event Func<float, IEnumerable<Wait>>? LearnToUseBowlingAbility;
    public IEnumerable<Wait>? TriggerLearnToUseBowlingAbility(float delay) => LearnToUseBowlingAbility?.Invoke(delay);
}
