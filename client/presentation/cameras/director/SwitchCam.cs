using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>While the batters run and the large picture belongs to the ball, a small one shows them: whoever has the longest way to go fills it.</summary>
public sealed class SwitchCam : Component
{
    public const string Picture = "run picture";

    private SceneObject stand = null!;
    private Panel frame = null!;
    private CameraView view = null!;

    /// <summary>Seconds until it goes; none while the batters run.</summary>
    private float? left;

    private Batsman? runner;
    private float side, along;

    public PhysicsSceneManager Match { get; set; } = null!;

    private const float AboveReadings = ShotFeedback.Lower + ShotFeedback.High + 16;

    public bool IsOn => frame.IsActive;

    /// <summary>The large picture shows the runners, too: meanwhile nobody needs a second one.</summary>
    public bool IsTwice { get; set; }

    protected override void OnCreated()
    {
        stand = new SceneObject("Run camera", Object);
        var camera = stand.Add<Camera>(static camera => (camera.FieldOfView, camera.Order) = (18, -1));
        frame = new Panel(Match.mGamePlayUIController.Sheet, PanelKind.Float) { Name = Picture };
        view = new CameraView(frame, camera) { Place = Place.Fill(8), Radius = 16 };
        frame.SetActive(false);
    }

    /// <summary>Looks from the side that the ball did not go to, so that no fielder stands in the picture.</summary>
    /// <param name="isLow">Right above the readings of the stroke. Whoever bowls has more of them there.</param>
    public void EnableCam(bool offside, bool isLow)
    {
        frame.Place = Place.BottomLeft(48, isLow ? AboveReadings : 216, 540, 288);
        frame.SetActive(true);
        (frame.Opacity, left, side) = (Unseen, null, offside ? -1 : 1);
        runner = Match.mBatsmanManager.BetweenWickets.InDanger;
        along = runner?.myCharacter.RootPosition.Z ?? 0;
        Ride();
    }

    /// <summary>From so high there is only grass behind him. He has room before him, for that is where he looks, too.</summary>
    private void Ride()
    {
        const float away = 8, height = 4.2f, ahead = 0.8f, share = 0.12f;
        if (runner is not { IsRunning: true } && Match.mBatsmanManager.BetweenWickets.InDanger is { IsRunning: true } other) runner = other;
        if (runner == null) return;
        var way = runner.IsRunning ? MathF.Sign(runner.Object.Forward.Z) * ahead : 0;
        along += share * (runner.myCharacter.RootPosition.Z + way - along);
        stand.Position = new Vector3(side * away, height, along);
        stand.LookAt(new Vector3(0, 0.85f, along));
    }

    /// <summary>Whoever runs to the ball, or waits below it, is right behind it: he is what one looks at.</summary>
    private bool HidesChaser
    {
        get
        {
            const float reach = 2.4f;
            if (Match.mFielderManager.GetActiveFielder is not { } chaser || Camera.Main is not { } camera) return false;
            var feet = chaser.myCharacter.RootPosition;
            if (camera.ToScreen(feet).Z < 0.5f) return false;
            var (low, high, half) = (camera.ToCanvas(feet), camera.ToCanvas(feet + Vector3.UnitY * reach), new Vector2(frame.Width, frame.Height) / 2);
            return MathF.Abs(low.X - frame.Middle.X) < half.X + (high.Y - low.Y) / 4 && low.Y < frame.Middle.Y + half.Y && high.Y > frame.Middle.Y - half.Y;
        }
    }

    /// <summary>He has faded before the large picture, and so in this one, too: there would be only grass.</summary>
    private bool IsEmpty => runner is { myCharacter.IsSeen: false };

    /// <summary>What is not drawn at all gets no picture, and nobody wants to see an empty frame.</summary>
    protected override void OnUpdate()
    {
        const float comesIn = 0.15f, goesIn = 0.3f;
        if (!IsOn) return;
        Ride();
        if (left is { } seconds) left = seconds - Time.Delta;
        var goes = left <= 0;
        frame.Opacity = Math.Clamp(frame.Opacity + (goes || IsTwice || HidesChaser || IsEmpty || !view.HasPicture ? -Time.Delta / goesIn : Time.Delta / comesIn), Unseen, 1);
        if (goes && frame.Opacity <= Unseen) frame.SetActive(false);
    }

    private const float Unseen = 0.01f;

    /// <param name="seconds">So long it still stays.</param>
    public void OnCompleteCycle(float seconds = 0.5f) => left = MathF.Min(left ?? float.MaxValue, seconds);
}
