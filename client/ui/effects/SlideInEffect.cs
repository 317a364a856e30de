using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Brings a group of widgets in from its own edge; it overshoots a little.</summary>
public sealed class SlideInEffect : Component
{
    private Vector2? rest;

    public void AnimateSlideInEffect(Vector2 away)
    {
        var group = (Widget)Object;
        var place = rest ??= group.At;
        group.CancelTweens();
        group.SetActive(true);
        group.At = place + away;
        group.SlideTo(place, 0.3f).With(Eases.BackOut).After(0.1f);
    }
}

public static class Entrances
{
    /// <summary>Shows it, coming from so many units to the right and above.</summary>
    public static void ComeFrom(this Widget group, float x, float y) =>
        (group.Get<SlideInEffect>() ?? group.Add<SlideInEffect>()).AnimateSlideInEffect(new Vector2(x, y));
}
