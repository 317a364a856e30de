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
        if (direction is 1 or -1 or 2 or -2) thing.At = Outside(place, direction, distance);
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

    /// <summary>Grows, or shrinks, and comes back.</summary>
    public static void BounceGameObject(this SceneObject thing, float defaultScale, float factor, float time) =>
        thing.ScaleTo(defaultScale * factor, time).Then(() => thing.ScaleTo(defaultScale, time));

    /// <summary>Swings to one side and to the other, about the axis that stands upright.</summary>
    public static void IphoneAnimationOnGameObjectY(this SceneObject thing, float angle, float time) => thing.Swing(Vector3.UnitY, angle, time);

    /// <summary>The same on the screen's own plane.</summary>
    public static void IphoneAnimationOnGameObjectZ(this SceneObject thing, float angle, float time) => thing.Swing(Vector3.UnitZ, angle, time);

    private static void Swing(this SceneObject thing, Vector3 axis, float angle, float time) =>
        thing.TurnTo(Quaternion.CreateFromAxisAngle(axis, float.DegreesToRadians(angle)), time)
        .Then(() => thing.TurnTo(Quaternion.CreateFromAxisAngle(axis, float.DegreesToRadians(-angle)), time));

    /// <summary>Where on an interface of that size a point of the world is seen, from its pivot.</summary>
    public static Vector2 GetWorldToViewportPoint(this Camera camera, Vector2 size, Vector2 pivot, Vector3 position) =>
        camera.ToViewport(position) is var seen ? new Vector2(seen.X, seen.Y) * size - size * pivot : default;

    public static void SetWorldToViewportPoint(this Widget thing, Vector3 position, Camera camera, Vector2 size, Vector2 pivot) =>
        thing.At = camera.GetWorldToViewportPoint(size, pivot, position);

    /// <summary>Maps a value between two ranges, also beyond their ends, by way of its percentage.</summary>
    public static float GetPercentageValue(float value, float referenceMin, float referenceMax, float targetMin, float targetMax) =>
        (value - referenceMin) * 100 / (referenceMax - referenceMin) * (targetMax - targetMin) * 0.01f + targetMin;

    /// <summary>Two places that are not both there change nothing.</summary>
    public static void ExchangeElements<T>(this T[] array, int first, int second)
    {
        if (first >= 0 && second >= 0 && first < array.Length && second < array.Length) (array[first], array[second]) = (array[second], array[first]);
        else Console.WriteLine("Invalid indices. Exchange aborted.");
    }

    public static bool IsBatsmanMissedTheBall(this BatsmanOutput output) => output is >= BatsmanOutput.eOutOfScope and <= BatsmanOutput.eNoShotPlayed;
    public static bool IsBehindPoinNSquareLeg(this ZoneId zone) => zone is ZoneId.eZone3 or ZoneId.eZone4 or ZoneId.eZone5;
    public static bool IsBallIsInV(this ZoneId zone) => zone is ZoneId.eZone1 or ZoneId.eZone2 or ZoneId.eZone8;

    /// <summary>Rounds to so many decimals, halves to the even neighbour.</summary>
    public static float UpToDecimal(this float value, int places) => (float)Math.Round((decimal)value, places);

    public static Vector3 Vector3XYZValueUptoDecimal(this Vector3 value, int places) =>
        new(value.X.UpToDecimal(places), value.Y.UpToDecimal(places), value.Z.UpToDecimal(places));

    private static Vector2 Inside(Vector2 now, int direction, float initialPos) => direction switch
    {
        1 or -1 => now with { X = initialPos }, 2 or -2 => now with { Y = initialPos },
        // From nowhere to the middle.
        _ => Vector2.Zero,
    };

    private static Vector2 Outside(Vector2 place, int direction, float distance) =>
        direction is 1 or -1 ? place - new Vector2(direction * distance, 0) : place - new Vector2(0, MathF.Sign(direction) * distance);
}
