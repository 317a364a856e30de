using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Small helpers that many parts of the game share.</summary>
public static partial class Extension
{
    /// <summary>
    /// Slides a widget in, to <paramref name="initialPos"/> on its axis: 1 from the left, -1 from the right, 2 from below, -2 from above.
    /// Also while the game's time stands still.
    /// </summary>
    public static void ShowWithAnimation(this Widget? thing, float inTime, int direction, float initialPos = 0, float delay = 0, Action? callback = null,
        float distance = 500)
    {
        if (thing == null) return;
        thing!.CancelTweens();
        var place = Inside(thing.At, direction, initialPos);
        thing.At = Outside(place, direction, distance);
        thing.SetActive(true);
        thing.SlideTo(place, inTime).With(Eases.SineOut).After(delay).InRealTime().Then(() => callback?.Invoke());
    }

    /// <summary>Slides a widget out the way it came, deactivates it and puts it back.</summary>
    public static void HideWithAnimation(this Widget? thing, float inTime, int direction, float initialPos = 0, float delay = 0, Action? callback = null,
        float distance = 500)
    {
        if (thing == null || !thing!.ActiveSelf) return;
        thing.CancelTweens();
        var place = Inside(thing.At, direction, initialPos);
        thing.SlideTo(Outside(place, direction, distance), inTime).With(Eases.SineOut).After(delay).InRealTime().Then(() =>
        {
            thing.SetActive(false);
            thing.At = place;
            callback?.Invoke();
        });
    }

    /// <summary>Rounds to so many decimals, halves to the even neighbour.</summary>
    public static float UpToDecimal(this float value, int places) => (float)Math.Round((decimal)value, places);

    public static Vector3 Vector3XYZValueUptoDecimal(this Vector3 value, int places) =>
        new(value.X.UpToDecimal(places), value.Y.UpToDecimal(places), value.Z.UpToDecimal(places));

    private static Vector2 Inside(Vector2 now, int direction, float initialPos) => direction is 1 or -1 ? now with { X = initialPos } : now with { Y = initialPos };

    private static Vector2 Outside(Vector2 place, int direction, float distance) =>
        direction is 1 or -1 ? place - new Vector2(direction * distance, 0) : place - new Vector2(0, MathF.Sign(direction) * distance);
}
