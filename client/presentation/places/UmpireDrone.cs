/*
 * Moves a drone between two lives: hovering at its home with its face to the ball, and hanging
 * before the camera with a verdict on its sign. Decide only paints the sign and sets since to 0;
 * OnLateUpdate does the rest, turning since into the progress shown, from 0 to 1, which picks
 * ComeBefore or Watch for the frame. When the time of a decision is over the drone leaves first,
 * and Rest restores the idle sign after that.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// The umpire of a match. It hangs at square leg and follows the ball; when there is something to decide, it comes down before the
/// camera and shows it on its sign.
/// </summary>
public sealed class UmpireDrone : Component
{
    private const float SecondsOfDecision = 2.4f, SecondsToCome = 0.45f, Size = 1.5f;

    /// <summary>Before the camera: metres ahead, and shares of the picture's half width and height.</summary>
    private const float Ahead = 5.2f, Aside = 0.74f, Down = -0.30f, Above = 1.5f;

    private static readonly Vector3 Outdoors = new(-11, 4.4f, -13), Indoors = new(-8, 5.2f, -12);

    private Drone drone = null!;
    /// <summary>
    /// The 100 lies beyond SecondsOfDecision, so no decision is running at the start.
    /// </summary>
    private float shown, since = 100;
    private Vector3 speed, last;

    public PhysicsSceneManager Match { get; set; } = null!;

    private Vector3 Home => Match.IsOutdoor ? Outdoors : Indoors;

    protected override void OnCreated()
    {
        var figure = new SceneObject("Drone", Object) { LocalScale = new Vector3(Size), Position = Home };
        // HasSign is set here because Rest and Decide use drone.Sign without a null check.
        drone = figure.Add<Drone>(static drone => drone.HasSign = true);
        Rest();
        Match.BillboardWanted += Decide;
    }

    protected override void OnDestroyed() => Match.BillboardWanted -= Decide;

    /// <summary>What there is to decide is short: two lights and a word.</summary>
    private void Decide(string moment)
    {
        var (word, role) = moment switch
        {
            "eBoundarySix" => ("6", Role.Primary),
            "eBoundaryFour" => ("4", Role.Primary),
            "eOutBowled" or "eOutCatch" or "eOutRunout" or "eOutStumped" => ("OUT", Role.Cherry),
            "eWideBall" => ("WIDE", Role.Violet),
            "eNoBall" => ("NO BALL", Role.Violet),
            "eFreeHit" => ("FREE HIT", Role.Sun),
            _ => ("", Role.Sky),
        };
        if (word == "") return;
        since = 0;
        drone.Sign!.Paint = (pen, box) =>
        {
            using var ground = Pen.Down(box, pen.Theme[role].Base, pen.Theme[role].Deep);
            pen.Canvas.DrawRect(box, ground);
            pen.Text(word, box.MidX, box.MidY, Style.Cheer, SKColors.White, Align.Centre, box.Width * 0.86f, box.Height * 0.84f);
        };
    }

    private void Rest() => drone.Sign!.Paint = static (pen, box) =>
    {
        using var ground = Pen.Fill(new SKColor(0xFF14245C));
        using var eye = Pen.Fill(new SKColor(0xFF7FE3FF));
        pen.Canvas.DrawRect(box, ground);
        for (var i = -1; i <= 1; i++) pen.Canvas.DrawCircle(box.MidX + i * box.Width * 0.22f, box.MidY, box.Height * 0.1f, eye);
    };

    protected override void OnLateUpdate()
    {
        // Without a main camera the clock stands still too, so a decision loses none of its time.
        if (Camera.Main is not { } camera) return;
        var wasShown = since < SecondsOfDecision;
        since += Time.Delta;
        var isDeciding = since < SecondsOfDecision;
        // True only in the frame that crosses the limit, so Rest is booked once; it waits as long
        // as the drone takes to leave, which keeps the verdict readable on the way out.
        if (wasShown && !isDeciding) this.After(SecondsToCome, Rest);
        // Coming takes 0.45 of the 2.4 seconds. A decision made while the drone is leaving turns
        // it round from where it is.
        shown = Math.Clamp(shown + (isDeciding ? 1 : -1) * Time.Delta / SecondsToCome, 0, 1);
        var body = drone.Object;
        if (shown > 0) ComeBefore(camera, body);
        else Watch(body);
        speed = Vector3.Lerp(speed, Time.Delta > 0 ? (body.Position - last) / Time.Delta : Vector3.Zero, 0.1f);
        last = body.Position;
    }

    /// <summary>In the picture it stays where it is, whoever is shown; it comes from above and leaves that way.</summary>
    private void ComeBefore(Camera camera, SceneObject body)
    {
        var (eased, time) = (1 - MathF.Pow(1 - shown, 3), (float)(Time.Now % 60));
        // Half the picture's height at that distance: a field of view of 60 degrees gives 5.2 *
        // tan 30, about 3 metres.
        var high = Ahead * MathF.Tan(float.DegreesToRadians(camera.FieldOfView) / 2);
        // At shown 0 this is 1.5 half heights, above the upper edge, so the jump from home is out
        // of the picture. At 0.5 eased is 0.875 and the height -0.30 + 1.8 * 0.125 = -0.075; at 1
        // it rests at -0.30.
        var up = (Down + (Above - Down) * (1 - eased) + 0.015f * MathF.Sin(time * 3.1f)) * high;
        var eye = camera.Object;
        body.Position = eye.Position + eye.Forward * Ahead + eye.Right * (Aside * high * camera.Aspect) + eye.Up * up;
        // Scaling with high keeps its share of the picture the same when the camera zooms.
        body.LocalScale = new Vector3(Size * high / 2.7f);
        body.LookAt(eye.Position + eye.Up * up * 0.6f);
        // Comes after LookAt, which sets the rotation anew; the forward tilt fades as the drone
        // arrives.
        body.Rotation *= Quaternion.CreateFromYawPitchRoll(0.07f * MathF.Sin(time * 1.7f), 0.3f * (1 - eased),
            0.05f * MathF.Sin(time * 2.3f));
    }

    private void Watch(SceneObject body)
    {
        var time = (float)(Time.Now % 600);
        // Undoes the scale that ComeBefore left behind.
        body.LocalScale = new Vector3(Size);
        body.Position = Home + new Vector3(0.5f * MathF.Sin(time * 0.5f), 0.2f * MathF.Sin(time * 1.3f), 0.6f * MathF.Cos(time * 0.4f));
        body.LookAt(Match.BallSeenAt);
    }
}
