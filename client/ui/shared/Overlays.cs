using Quorvale.Engine;

namespace Quorvale;

/// <summary>What lies above every frame and outlives every scene: covers, toasts and messages, from below to above.</summary>
public static class Overlays
{
    public const int Loading = 100, GlobalLoading = 110, Form = 115, Toast = 120, Popup = 130, Keys = 140;

    /// <summary>The game's one overlay of a type, on a canvas of its own, made when it is first asked for.</summary>
    public static T Get<T>(int order) where T : Component, new()
    {
        var place = Game.Service<Place<T>>();
        if (place.Made != null) return place.Made!;
        var canvas = new Canvas(typeof(T).Name, order);
        canvas.Persist();
        return place.Made = canvas.Add<T>();
    }

    private sealed class Place<T> where T : Component { public T? Made; }
}
