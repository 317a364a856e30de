using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Nobody loses the ball behind a board: what lies over it turns to glass for as long as it is there.</summary>
public sealed class ClearsForBall : Component
{
    private const float Faint = 0.1f, Room = 70, Seconds = 0.1f;

    private bool isAnythingFaint, wasAnythingFaint;
    private Vector2? ball;

    public PhysicsSceneManager Match { get; set; } = null!;

    protected override void OnLateUpdate()
    {
        ball = FindBall();
        if (ball == null && !isAnythingFaint) return;
        (wasAnythingFaint, isAnythingFaint) = (isAnythingFaint, false);
        LookBelow(Object);
        LookBelow(VanishTextPopUp.Instance.Object);
    }

    /// <summary>
    /// On the canvas; nothing while it is in nobody's play, or beyond the picture. Whoever is out needs no ball any
    /// more: the word that says so is to be read.
    /// </summary>
    private Vector2? FindBall()
    {
        if (Match.mScoreManager.currentBallResult.IsOut()
            || Match.mCurrentGamePlayState is < GamePlayState.eBowlerThrowBall or > GamePlayState.eFielderThrowBall || Match.mTimelineManager.IsPlaying)
            return null;
        return Camera.Main is { } camera && camera.ToScreen(Match.BallSeenAt).Z > 0.5f ? camera.ToCanvas(Match.BallSeenAt) : null;
    }

    private void LookBelow(SceneObject parent)
    {
        var parts = parent.Children;
        for (var i = 0; i < parts.Count; i++)
        {
            if (parts[i] is not Widget part) continue;
            if (!part.IsActive)
            {
                // What goes while it is glass is whole again when it comes back.
                if (wasAnythingFaint) Restore(part);
                continue;
            }
            // The scope and what belongs to it lie on the ball because one aims with them.
            if (Match.mCurrentGamePlayState < GamePlayState.eBallInField && part.Name == nameof(BattingController)) continue;
            if (part is PaintedWidget) Clear(part);
            else LookBelow(part);
        }
    }

    private static void Restore(Widget part)
    {
        part.Glass = 1;
        var parts = part.Children;
        for (var i = 0; i < parts.Count; i++)
            if (parts[i] is Widget below) Restore(below);
    }

    private void Clear(Widget part)
    {
        var goal = ball is { } at && Covers(part, at) ? Faint : 1;
        // What only comes is never seen there.
        if (part.Opacity < 0.5f) part.Glass = goal;
        else if (part.Glass != goal)
            part.Glass = goal < part.Glass ? MathF.Max(goal, part.Glass - Time.RealDelta / Seconds) : MathF.Min(goal, part.Glass + Time.RealDelta / Seconds);
        isAnythingFaint |= part.Glass < 1;
    }

    private static bool Covers(Widget part, Vector2 point)
    {
        var (at, box) = (part.FromCanvas(point), part.Box);
        return Vector2.DistanceSquared(at, Vector2.Clamp(at, box.Min, box.Max)) < Room * Room;
    }
}
