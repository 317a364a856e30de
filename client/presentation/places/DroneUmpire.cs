using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// The umpire of a match. It hangs at square leg and follows the ball; when there is something to decide, it comes down before the
/// camera and shows it on its sign.
/// </summary>
public sealed class DroneUmpire : Component
{
    private const float SecondsOfDecision = 2.4f, SecondsToCome = 0.45f, Size = 1.5f;

    /// <summary>Before the camera: metres ahead, where nobody stands between, and shares of the picture's half width and height.</summary>
    private const float Ahead = 2.2f, Aside = 0.74f, Down = -0.19f, Above = 1.5f;

    private static readonly Vector3 Outdoors = new(-11, 4.4f, -13), Indoors = new(-8, 5.2f, -12);

    /// <summary>Seconds until a dismissal is named, and until a no-ball brings what it is good for.</summary>
    private const float SecondsToHow = 1.1f, SecondsToFreeHit = 2;

    private const int Lamps = 3;

    /// <summary>Metres that it keeps from the camera while it only watches.</summary>
    private const float Room = 20;

    private DroneState drone = null!;
    private int lamps, decisions;
    private bool isNewestLit = true;
    private float shown, since = 100;
    private Vector3 speed, last;

    public PhysicsSceneManager Match { get; set; } = null!;

    private Vector3 Home => Match.IsOutdoor ? Outdoors : Indoors;

    protected override void OnCreated()
    {
        var figure = new SceneObject("Drone", Object) { LocalScale = new Vector3(Size), Position = Home };
        drone = figure.Add<DroneState>(static drone => (drone.HasSign, drone.CastsShadow) = (true, false));
        Rest();
        Match.BillboardWanted += Decide;
        Match.GameStateChanged += EndMatch;
        Match.GamePlayStateChanged += MakeWay;
    }

    protected override void OnDestroyed()
    {
        Match.BillboardWanted -= Decide;
        Match.GameStateChanged -= EndMatch;
        Match.GamePlayStateChanged -= MakeWay;
    }

    /// <summary>The picture has cut to the next ball: whatever there was to decide is decided.</summary>
    private void MakeWay(GamePlayState left, GamePlayState entered)
    {
        if (entered != GamePlayState.eBallLoopInitiate) return;
        (shown, since) = (0, SecondsOfDecision);
        decisions++;
        Rest();
    }

    /// <summary>
    /// What there is to decide is short: a word, and then how, or what follows from it; green is good for the batter, red is not as it should be.
    /// </summary>
    private void Decide(string moment)
    {
        var (word, then, role) = moment switch
        {
            "eBoundarySix" => ("6", "", Role.Leaf),
            "eBoundaryFour" => ("4", "", Role.Leaf),
            "eOutBowled" => ("OUT", "BOWLED", Role.Cherry),
            "eOutCatch" => ("OUT", Match.Chase.mCurrentCatchResult == CatchResult.eSuccessReboundCatch ? "REBOUND" : "CAUGHT", Role.Cherry),
            "eOutRunout" => ("OUT", "RUN OUT", Role.Cherry),
            "eOutStumped" => ("OUT", "STUMPED", Role.Cherry),
            "eWideBall" => ("WIDE", "", Role.Cherry),
            "eNoBall" => ("NO BALL", IsWon ? "" : "FREE HIT", Role.Cherry),
            _ => ("", "", Role.Sky),
        };
        if (word == "") return;
        Match.mGamePlayUIController.mMinimapController.MakeRoom(SecondsOfDecision);
        lamps = moment is "eWideBall" or "eNoBall" ? LampsFor(Match.scoreboard.Judge.WrongBallsLeft - 1) : 0;
        if (lamps == Lamps) (word, then, role) = ("MATCH OVER", "", Role.Cherry);
        ShowDronDisplay(word, role);
        var decision = ++decisions;
        if (then != "") Later(moment == "eNoBall" ? SecondsToFreeHit : SecondsToHow, () => ShowDronDisplay(then, role));
        // The newest lamp blinks.
        for (var i = 1; lamps > 0 && i < 6; i++)
        {
            var isLit = i % 2 == 0 || i == 5;
            Later(i * 0.3f, () =>
            {
                isNewestLit = isLit;
                drone.Sign!.Repaint();
            });
        }

        void Later(float seconds, Action what) => this.After(seconds, () =>
        {
            if (decision == decisions) what();
        });
    }

    /// <summary>The runs are made: no ball comes any more.</summary>
    private bool IsWon => Match.Innings.HasTarget && Match.mScoreManager.OnBoards.Needed == 0;

    /// <summary>Too many wrong balls lose the match: the last three of them are counted.</summary>
    private static int LampsFor(int left) => Math.Clamp(Lamps - left, 0, Lamps);

    private void EndMatch(GameState left, GameState entered)
    {
        if (entered != GameState.eMatchFinish) return;
        lamps = 0;
        // Whoever has not looked at the last ball's film is here before all of its decision was told.
        decisions++;
        ShowDronDisplay("MATCH OVER", Role.Cherry);
    }

    private void ShowDronDisplay(string word, Role role)
    {
        since = 0;
        drone.Sign!.Paint = (pen, box) =>
        {
            using var ground = Pen.Down(box, pen.Theme[role].Base, pen.Theme[role].Deep);
            pen.Canvas.DrawRect(box, ground);
            var room = lamps > 0 ? 0.62f : 0.84f;
            pen.Text(word, box.MidX, box.Top + box.Height * (lamps > 0 ? 0.38f : 0.5f), Style.Cheer, SKColors.White,
                Align.Centre, box.Width * 0.86f, box.Height * room);
            for (var i = 0; lamps > 0 && i < Lamps; i++)
            {
                using var light = Pen.Fill(i < lamps - 1 || i == lamps - 1 && isNewestLit ? pen.Theme[Role.Sun].Light : new SKColor(0x66101A40));
                pen.Canvas.DrawCircle(box.MidX + (i - 1) * box.Width * 0.2f, box.Top + box.Height * 0.83f, box.Height * 0.09f, light);
            }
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
        if (Camera.Main is not { } camera) return;
        var wasShown = since < SecondsOfDecision;
        since += Time.Delta;
        var isDeciding = since < SecondsOfDecision;
        if (wasShown && !isDeciding) this.After(SecondsToCome, Rest);
        shown = Math.Clamp(shown + (isDeciding ? 1 : -1) * Time.Delta / SecondsToCome, 0, 1);
        // Those at the bench leave it no room. What it has to tell it tells when the picture has left them.
        if (Match.mTimelineManager.ShowsBench) shown = 0;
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
        var high = Ahead * camera.Rise;
        var up = (Down + (Above - Down) * (1 - eased) + 0.015f * MathF.Sin(time * 3.1f)) * high;
        var eye = camera.Object;
        body.Position = eye.Position + eye.Forward * Ahead + eye.Right * (Aside * high * camera.Aspect) + eye.Up * up;
        body.LocalScale = new Vector3(Size * high / 2.4f);
        body.LookAt(eye.Position + eye.Up * up * 0.6f);
        body.Rotation *= Quaternion.CreateFromYawPitchRoll(0.07f * MathF.Sin(time * 1.7f), 0.3f * (1 - eased),
            0.05f * MathF.Sin(time * 2.3f));
    }

    private void Watch(SceneObject body)
    {
        var time = (float)(Time.Now % 600);
        body.LocalScale = new Vector3(Size);
        body.Position = Home + new Vector3(0.5f * MathF.Sin(time * 0.5f), 0.2f * MathF.Sin(time * 1.3f), 0.6f * MathF.Cos(time * 0.4f));
        if (Camera.Main is { } camera) GiveWay(camera, body);
        body.LookAt(Match.BallSeenAt);
    }

    /// <summary>Never before the lens, where one would see the back of its sign: whoever is close to it sees it rise out of the picture.</summary>
    private static void GiveWay(Camera camera, SceneObject body)
    {
        const float half = 1.2f;
        var at = camera.Object.ToLocal(body.Position);
        var high = at.Z * camera.Rise + half;
        if (at.Z is < -half or > Room || MathF.Abs(at.X) > MathF.Max(at.Z, 0) * camera.Rise * camera.Aspect + half || MathF.Abs(at.Y) > high) return;
        body.Position += Vector3.UnitY * ((high - at.Y) * MathF.Min((Room - at.Z) / 4, 1));
    }
}
