using Quorvale.Engine;

namespace Quorvale;

// How fast time runs, and when the player's hands are at something else.
public sealed partial class PhysicsSceneManager
{
    private float gameTime = 1;

    /// <summary>Whoever asks the player something now. A question may come over another one.</summary>
    private readonly HashSet<object> askers = [];

    public bool isTimeSlowDown => gameTime != 1;
    public bool IsAsked => askers.Count > 0;

    /// <summary>He sets his field by hand, while his time runs on.</summary>
    public bool IsFieldBeingSet { get; set; }

    /// <summary>
    /// The player's hands are at something else: what they press or let go of plays nothing. A pupil learns with his hands while time stands still.
    /// </summary>
    public bool IsHeld => (IsAsked || IsFieldBeingSet || Game.Current.Host.HasLostHand) && !IsTutorial;

    private bool StandsStill => IsAsked && Exchange == null;

    /// <summary>The match alone changes the speed of time: 0 pauses, 1 plays.</summary>
    public void UpdateGameTime(float aTimeScaleValue)
    {
        if (gameTime == aTimeScaleValue) return;
        gameTime = aTimeScaleValue;
        if (!StandsStill) Time.Scale = gameTime;
        HudDisplayUpdate.UpdateAnimationSpeed(aTimeScaleValue);
    }

    /// <summary>Whoever has slowed time down lets it go on, unless somebody else has changed its speed since.</summary>
    public void EndSlowness(float slowness, float pace = 1)
    {
        if (gameTime == slowness) UpdateGameTime(pace);
    }

    public bool IsSlowerThan(float pace) => gameTime < pace;

    /// <summary>
    /// The match stands still while the player answers a question, then goes on at its own speed. Nobody can hold a player at another device.
    /// </summary>
    public void Hold(object asker, bool on)
    {
        if (on) askers.Add(asker);
        else askers.Remove(asker);
        Time.Scale = StandsStill ? 0 : gameTime;
    }
}
