using Quorvale.Engine;

namespace Quorvale;

/// <summary>A bar that runs out, and then does something once. It begins anew whenever it is shown again.</summary>
public sealed class CountDownSlider : Component
{
    private Bar timerSlider = null!;
    private bool isArmed;

    /// <summary>Seconds that there are in all.</summary>
    public float TimeLeft { get; set; } = 5;

    public float ActualTimeLeft { get; private set; }
    public Action? EventToTrigger { get; set; }

    protected override void OnCreated() => timerSlider = new Bar(Object, 1, Role.Sun) { Place = Place.Fill() };
    protected override void OnEnabled() => (ActualTimeLeft, isArmed) = (TimeLeft, true);

    protected override void OnUpdate()
    {
        if (!isArmed) return;
        ActualTimeLeft -= Time.Delta;
        timerSlider.Value = MathF.Max(0, ActualTimeLeft / TimeLeft);
        if (ActualTimeLeft > 0) return;
        isArmed = false;
        EventToTrigger?.Invoke();
    }
}
