using Quorvale.Engine;

namespace Quorvale;

/// <summary>Shows its widget only to whoever has waited for a moment already: what is over at a glance needs no sign of patience.</summary>
public sealed class SeenLate : Component
{
    private const float Glance = 0.5f, Fade = 0.2f;

    protected override void OnEnabled()
    {
        var sign = (Widget)Object;
        sign.CancelTweens();
        sign.Opacity = 0;
        sign.FadeTo(1, Fade).After(Glance).InRealTime();
    }
}
