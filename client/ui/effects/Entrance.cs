using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

public static class Entrance
{
    /// <summary>Shows a group of widgets that comes from its own edge, so many units away, and overshoots a little.</summary>
    public static void ComeFrom(this Widget group, float x, float y)
    {
        group.CancelTweens();
        group.SetActive(true);
        group.At = new Vector2(x, y);
        group.SlideTo(default, 0.3f).With(Eases.BackOut).After(0.1f);
    }
}
