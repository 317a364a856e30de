using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Small helpers that many parts of the game share.</summary>
public static partial class Extension
{
    /// <summary>
    /// Slides an object in, to <paramref name="initialPos"/> on its axis: 1 from the left, -1 from the right, 2 from below, -2 from above.
    /// </summary>
    public static void ShowWithAnimation(this SceneObject? thing, float inTime, int direction, float initialPos, float delay = 0, Action? callback = null,
        float distance = 500)
    {
        if (thing == null) return;
        thing!.CancelTweens();
        if (direction is 1 or -1 or 2 or -2) thing!.Position = Outside(thing!.Position, direction, initialPos, distance);
        thing!.SetActive(true);
        thing!.MoveTo(Inside(thing!.Position, direction, initialPos), inTime).With(Eases.SineOut).After(delay).Then(() => callback?.Invoke());
    }

    /// <summary>Slides an object out the way it came, deactivates it and puts it back.</summary>
    public static void HideWithAnimation(this SceneObject? thing, float inTime, int direction, float initialPos, float delay = 0, Action? callback = null,
        float distance = 500)
    {
        if (thing == null || !thing!.ActiveSelf) return;
        thing!.CancelTweens();
        thing!.MoveTo(Outside(thing!.Position, direction, initialPos, distance), inTime).With(Eases.SineOut).After(delay).Then(() =>
        {
            thing.SetActive(false);
            var at = thing.Position;
            thing.Position = direction is 1 or -1 ? at with { X = initialPos } : at with { Y = initialPos };
            callback?.Invoke();
        });
    }

    public static void BounceGameObject(this SceneObject thing, float defaultScale, float scaleFactor, float time) =>
        thing.ScaleTo(defaultScale * scaleFactor, time).Then(() => thing.ScaleTo(defaultScale, time));

    /// <summary>Rounds to so many decimals, halves to the even neighbour.</summary>
    public static float UpToDecimal(this float value, int places) => (float)Math.Round((decimal)value, places);

    public static Vector3 Vector3XYZValueUptoDecimal(this Vector3 value, int places) =>
        new(value.X.UpToDecimal(places), value.Y.UpToDecimal(places), value.Z.UpToDecimal(places));

    /// <summary>Maps a value from one range onto another; outside stays outside.</summary>
    public static float GetPercentageValue(this float value, float fromMin, float fromMax, float toMin, float toMax) =>
        (value - fromMin) * 100 / (fromMax - fromMin) * (toMax - toMin) * 0.01f + toMin;

    private static Vector3 Inside(Vector3 now, int direction, float initialPos) => direction switch
    {
        1 or -1 => now with { X = initialPos },
        2 or -2 => now with { Y = initialPos },
        _ => Vector3.Zero,
    };

    private static Vector3 Outside(Vector3 now, int direction, float initialPos, float distance) => direction switch
    {
        1 => now with { X = initialPos - distance },
        -1 => now with { X = initialPos + distance },
        2 => now with { Y = initialPos - distance },
        -2 => now with { Y = initialPos + distance },
        _ => Vector3.Zero,
    };
}
