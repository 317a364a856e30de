using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Sends its children from one point to another, each in a slightly different time.</summary>
public sealed class FlyAnimation : Component
{
    private const float CallbackAfter = 1.5f;

    public int index { get; private set; }

    protected override void OnCreated()
    {
        foreach (var child in Object.Children) child.SetActive(false);
    }

    /// <summary>From a point of its own layout to its place.</summary>
    public void Play(Vector2 start_, float time_)
    {
        foreach (var piece in Object.Children.OfType<Widget>())
        {
            piece.CancelTweens();
            piece.SetActive(true);
            piece.At = start_;
            piece.SlideTo(Vector2.Zero, Duration(time_)).Then(() => piece.SetActive(false));
        }
    }

    /// <summary>Between two points of the canvas. The callback comes after a second and a half.</summary>
    public void Play(Vector3 start_, Vector3 end, float time_, Action? cb)
    {
        for (var i = 0; i < Object.Children.Count; i++)
        {
            var piece = Object.Children[i];
            index = i;
            piece.CancelTweens();
            piece.SetActive(true);
            piece.Position = start_;
            piece.Tween(Duration(time_), t => piece.Position = Vector3.Lerp(start_, end, t) with { Z = 0 }).Then(() => OnAnimComplete(piece));
        }
        // The callback does not depend on this object: whoever waits is answered even when the screen has gone.
        CoroutineRunner.Instance.After(CallbackAfter, () => cb?.Invoke());
    }

    public void OnAnimComplete(SceneObject piece)
    {
        piece.SetActive(false);
        index++;
    }

    private static float Duration(float time) => Game.Current.Chance.Float(time, time + 0.5f);
}
