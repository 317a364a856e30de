using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>While the batters run, a small picture shows the whole pitch from the side: enough to tell whether another run is in it.</summary>
public sealed class SwitchCam : Component
{
    /// <summary>From so high, the pitch and who runs on it fill a flat picture, and no fielder stands before them.</summary>
    private static readonly Vector3 Beside = new(20.5f, 11.8f, 0), PitchMiddle = new(0, 0.75f, 0);

    public const string Picture = "run picture";

    private SceneObject stand = null!;
    private Panel frame = null!;
    private CameraView view = null!;

    /// <summary>Seconds until it goes; none while the batters run.</summary>
    private float? left;

    /// <summary>What lies over the match.</summary>
    public Canvas Sheet { get; set; } = null!;

    private const float AboveReadings = ShotFeedback.Lower + ShotFeedback.High + 16;

    public bool IsOn => frame.IsActive;

    /// <summary>The large picture shows the runners, too: meanwhile nobody needs a second one.</summary>
    public bool IsTwice { get; set; }

    protected override void OnCreated()
    {
        stand = new SceneObject("Run camera", Object);
        var camera = stand.Add<Camera>(static camera => (camera.FieldOfView, camera.Order) = (12.6f, -1));
        frame = new Panel(Sheet, PanelKind.Float) { Name = Picture };
        view = new CameraView(frame, camera) { Place = Place.Fill(8), Radius = 16 };
        frame.SetActive(false);
    }

    /// <summary>Looks from the side that the ball did not go to, so that no fielder stands in the picture.</summary>
    /// <param name="isLow">Right above the readings of the stroke. Whoever bowls has more of them there.</param>
    public void EnableCam(bool offside, bool isLow)
    {
        frame.Place = Place.BottomLeft(48, isLow ? AboveReadings : 216, 760, 140);
        stand.Position = offside ? Beside with { X = -Beside.X } : Beside;
        stand.LookAt(PitchMiddle);
        frame.SetActive(true);
        (frame.Opacity, left) = (Unseen, null);
    }

    /// <summary>What is not drawn at all gets no picture, and nobody wants to see an empty frame.</summary>
    protected override void OnUpdate()
    {
        const float comesIn = 0.15f, goesIn = 0.3f;
        if (!IsOn) return;
        if (left is { } seconds) left = seconds - Time.Delta;
        var goes = left <= 0;
        frame.Opacity = Math.Clamp(frame.Opacity + (goes || IsTwice || !view.HasPicture ? -Time.Delta / goesIn : Time.Delta / comesIn), Unseen, 1);
        if (goes && frame.Opacity <= Unseen) frame.SetActive(false);
    }

    private const float Unseen = 0.01f;

    /// <param name="seconds">So long it still stays.</param>
    public void OnCompleteCycle(float seconds = 0.5f) => left = MathF.Min(left ?? float.MaxValue, seconds);
}
