using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>
/// A new player who knows nothing and does what his coach says, with a finger on the real controls. He sits before any game:
/// <c>Game.Service&lt;Pupil&gt;().IsListening = true</c>.
/// </summary>
public sealed class Pupil : GameSystem
{
    private const int Id = 5;
    private const double Breath = 0.3, ToReact = 0.2;

    private Vector2 finger;
    private bool isDown;
    private double restsUntil, readAt;
    private string read = "";
    private Action? next;

    public bool IsListening { get; set; }

    /// <summary>Seconds that he thinks about each new line.</summary>
    public double Slowness { get; set; }

    /// <summary>Lines that he has heard.</summary>
    public List<string> Heard { get; } = [];

    /// <summary>So often he does it wrong first: he lets go of the bat too early, and never finds the place for his ball.</summary>
    public int Clumsiness { get; set; }

    /// <summary>Draws when he does something else than he is told; without it he always obeys.</summary>
    public Random? Mischief { get; set; }

    /// <summary>What he does wrong in each step of the batting lessons where he can, one after the other, before he does it right.</summary>
    public IReadOnlyList<CourseMoment> Faults { get; set; } = [];

    public static IReadOnlyList<CourseMoment> EveryFault { get; } = [CourseMoment.LetGo, CourseMoment.Early, CourseMoment.Off,
        CourseMoment.Missed, CourseMoment.WeakHit];

    private static PhysicsSceneManager? Match => PhysicsSceneManager.Instance;

    public override void Poll()
    {
        var said = Listen();
        if (!IsListening || Time.RealNow < restsUntil) return;
        if (next is { } then)
        {
            next = null;
            then();
            return;
        }
        var game = Game.Current;
        foreach (var key in new[] { "GOT IT", "first match", "save squad name" })
            if (game.Reaches(key)) { Tap(game.See(key)); return; }
        if (game.Reaches("tap to continue") && TutorialV2Controller.Instance.Interactibility) { Tap(game.See("tap to continue")); return; }
        // In the lobby he presses what stands in the light, and looks at what he gets.
        foreach (var key in new[] { "SHOW ALL", "COLLECT", "GREAT!" })
            if (Match == null && game.Reaches(key)) { Tap(game.See(key)); return; }
        if (Game.All<Spotlight>().FirstOrDefault(static each => each.IsActive)?.Lit is { } lit) { Tap(lit); return; }
        if (Match is not { } match || match.mCurrentGameState != GameState.eGamePlayRunning) return;
        if (said.Contains("ABILITY") && Game.All<AbilityOffer>().FirstOrDefault(static each => each.IsActive) is { } offer) Tap(offer);
        else if (match.IsBatting) Bat(said);
        else if (match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection) Bowl(said);
    }

    private string Listen()
    {
        var said = Game.All<Widget>().Where(static each => each is BotPanel or DialougHolderV2).Select(static each => each.Caption)
            .FirstOrDefault(static text => text.Length > 0) ?? "";
        if (said != read) (read, readAt) = (said, Time.RealNow + ToReact);
        if (said.Length > 0 && (Heard.Count == 0 || Heard[^1] != said)) {
            Heard.Add(said);
            if (!said.Contains("NOW")) restsUntil = Math.Max(restsUntil, Time.RealNow + Slowness);
        }
        return said;
    }

    private void Bat(string said)
    {
        var (stick, scope, dot) = (Hand.Find("scope stick"), Hand.Find("scope"), Hand.Find("dot"));
        if (Faults.Count > 0 && CommitsFault(said, stick, scope, dot)) return;
        // His hand needs a moment, too.
        if (said.Contains("NOW") && Time.RealNow < readAt)
        {
            if (isDown) Touch(finger, TouchPhase.Stationary);
            return;
        }
        if (Mischief is { } chance && chance.Next(25) == 0) Misbehave(chance, stick);
        else if (said.Contains("LOFT FOR") && Game.Current.Reaches("LOFT") && !((RoundKey)Hand.Find("LOFT")).IsLit) Tap(Hand.Find("LOFT"));
        else if (said.Contains("JOYSTICK") && Hand.Find("direction").IsActive) Drag(Hand.Find("direction").Middle, new Vector2(-96, 80.5f));
        else if (said.Contains("SWIPE TO SWING") || said.Contains("SWIPE NOW"))
        {
            if (isDown) Touch(finger, TouchPhase.Ended);
            else Drag(new Vector2(900, 500), new Vector2(200, 220));
        }
        else if (isDown && said.Contains("RELEASE") && !said.Contains("AFTER")) Touch(finger, TouchPhase.Ended);
        else if (isDown && Clumsiness > 0 && Match!.mCurrentGamePlayState == GamePlayState.eBowlerRunnerUp)
        {
            Clumsiness--;
            Touch(finger, TouchPhase.Ended);
        }
        else if (!isDown && stick.IsActive && Game.Current.Reaches("scope stick")) Touch(stick.Middle, TouchPhase.Began);
        else if (isDown && !stick.IsActive) Touch(finger, TouchPhase.Ended);
        else if (isDown && dot.IsActive && scope.IsActive) Touch(finger + (dot.Middle - scope.Middle) * 0.2f, TouchPhase.Moved);
        else if (isDown) Touch(finger, TouchPhase.Stationary);
    }

    private const double LongestFault = 24;

    private readonly HashSet<(BattingTutorialController.BattingTutorialStep, CourseMoment)> committed = [];
    private CourseMoment? fault;
    private BattingTutorialController.BattingTutorialStep faultAt;
    private double faultUntil;
    private float besideBall = 80;

    /// <returns>He is busy with it. Where it has led somewhere else, or leads nowhere, he comes to his senses.</returns>
    private bool CommitsFault(string said, Widget stick, Widget scope, Widget dot)
    {
        if (Game.First<BattingTutorialController>() is not { } lessons) return false;
        var (now, isSwipe) = (lessons.Now, Match!.Fixture.mCurrentBattingControlType == BattingControlType.SwipeToHit);
        if (fault != null && (now.Step != faultAt || Time.RealNow > faultUntil)) fault = null;
        if (fault == null)
            foreach (var each in Faults)
                if (now.Next.TryGetValue(each, out var next) && !BattingCourse.Instance[next].Ticks && committed.Add((now.Step, each)))
                {
                    (fault, faultAt, faultUntil) = (each, now.Step, Time.RealNow + LongestFault);
                    break;
                }
        var isCovered = scope.IsActive && dot.IsActive && (scope.Middle - dot.Middle).Length() < 20;
        switch (fault)
        {
            case CourseMoment.Early when isSwipe && Match.mCurrentGamePlayState <= GamePlayState.eBowlerAboutToThrowBall:
                Drag(new Vector2(900, 500), new Vector2(200, 220));
                return true;
            case CourseMoment.LetGo or CourseMoment.Early when !isSwipe || fault == CourseMoment.LetGo:
                if (isDown) Touch(finger, TouchPhase.Ended);
                else if (stick.IsActive && Game.Current.Reaches("scope stick")) Touch(stick.Middle, TouchPhase.Began);
                return true;
            // He has to have covered the ball before he can leave it.
            case CourseMoment.Off when isDown && (isCovered || now.Step != faultAt):
                Touch(finger + new Vector2(0, 260), TouchPhase.Moved);
                return true;
            case CourseMoment.Missed:
                if (isDown) Touch(finger, TouchPhase.Stationary);
                return true;
            // Nearly beside it.
            case CourseMoment.WeakHit when isDown && dot.IsActive && scope.IsActive && !said.Contains("RELEASE NOW"):
                // He reads his scope: not beside the ball, and not well on it.
                besideBall += ((Scope)scope).Power switch { 0 => -4, >= 60 => 4, _ => 0 };
                Touch(finger + (dot.Middle + new Vector2(0, besideBall) - scope.Middle) * 0.2f, TouchPhase.Moved);
                return true;
            default: return false;
        }
    }

    /// <summary>Lets go, pulls the scope away, holds on for long, or plays with whatever key there is.</summary>
    private void Misbehave(Random chance, Widget stick)
    {
        switch (chance.Next(5))
        {
            case 0 when isDown: Touch(finger, TouchPhase.Ended); break;
            case 1 when isDown: Touch(finger + new Vector2(chance.Next(-400, 400), chance.Next(-300, 300)), TouchPhase.Moved); break;
            case 2: restsUntil = Time.RealNow + chance.NextDouble() * 3; break;
            case 3 when !isDown: Drag(new Vector2(900, 500), new Vector2(chance.Next(-300, 300), 200)); break;
            case 4 when !isDown && Game.Current.Reaches("LOFT"): Tap(Hand.Find("LOFT")); break;
            default:
                if (!isDown && stick.IsActive) Drag(stick.Middle, new Vector2(-60, 40));
                break;
        }
    }

    private void Bowl(string said)
    {
        if (said.Contains("PITCH MARKER") && Hand.Find("pitch").IsActive) PlaceMarker();
        else if (said.Contains("PULL & RELEASE") && Game.Current.Reaches("bowling ball")) Drag(Hand.Find("bowling ball").Middle, new Vector2(0, -170));
    }

    /// <summary>Onto the green rings.</summary>
    private void PlaceMarker()
    {
        if (Game.First<ColorBlinker>() is not { } target) return;
        var match = Match!;
        var (marker, camera) = (match.Trajectory.P3, Camera.Main!);
        var at = camera.ToCanvas(marker);
        var way = camera.ToCanvas(marker with { X = target.Place.X, Z = target.Place.Y }) - at;
        if (Clumsiness > 0) (way, Clumsiness) = (new Vector2(60, 0), Clumsiness - 1);
        Drag(at, way);
    }

    private void Tap(Widget what)
    {
        Touch(what.Middle, TouchPhase.Began);
        next = () =>
        {
            Touch(finger, TouchPhase.Ended);
            restsUntil = Time.RealNow + Breath;
        };
    }

    private void Drag(Vector2 from, Vector2 way)
    {
        Touch(from, TouchPhase.Began);
        var steps = 0;
        Pull();

        void Pull() => next = () =>
        {
            if (steps++ < 6)
            {
                Touch(from + way * (steps / 6f), TouchPhase.Moved);
                Pull();
                return;
            }
            Touch(finger, TouchPhase.Ended);
            restsUntil = Time.RealNow + Breath;
        };
    }

    private void Touch(Vector2 to, TouchPhase phase)
    {
        // A mouse ends where the screen does.
        to = Vector2.Clamp(to, Vector2.Zero, Game.Service<Canvases>().Units);
        (finger, isDown) = (to, phase != TouchPhase.Ended);
        var touches = Game.Current.Host.Touches;
        touches.RemoveAll(static touch => touch.Id == Id);
        touches.Add(new Touch(Id, Game.Service<Canvases>().ToWindow(to), phase));
    }
}
