using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>A new player who knows nothing and does what his coach says, with a hand on the real controls.</summary>
public sealed class Pupil(Newcomer player)
{
    private readonly Game game = player.Game;
    private readonly Hand hand = new(player.Game);

    /// <summary>Lines that he has heard.</summary>
    public List<string> Heard { get; } = [];

    /// <summary>Misses so many balls first.</summary>
    public int Clumsiness { get; set; }

    /// <summary>Misses in the match at the end, until he has used his ability.</summary>
    public bool WaitsForAbility { get; set; }

    private static PhysicsSceneManager? Match => PhysicsSceneManager.Instance;

    /// <summary>Does the next thing, and lets a little time pass.</summary>
    public void GoOn()
    {
        game.Enter();
        var text = Listen();
        if (Shown("tap to continue") && TutorialV2Controller.Instance.Interactibility) game.Press("tap to continue");
        else if (game.Reaches("save squad name")) game.Press("save squad name");
        else if (text.Contains("PRESS & HOLD")) hand.Point(Hand.Find("scope stick").Middle, TouchPhase.Began);
        else if (text.Contains("MOVE TO AIM")) Drag("direction", new(80, 80));
        else if (text.Contains("PRESS LOFT") && game.Reaches("LOFT") && !((RoundKey)Hand.Find("LOFT")).IsLit) game.Press("LOFT");
        else if (text.Contains("ABILITY IS READY") && game.Reaches("ability key") && Match is { mCurrentGamePlayState: GamePlayState.eWaitingForAbility, Ball.isBattingAbilityTriggered: false })
        {
            game.Press("ability key");
            WaitsForAbility = !Match.Ball.isBattingAbilityTriggered;
        }
        else if (text.Contains("PITCH MARKER")) PlaceMarker();
        else if (text.Contains("PULL & RELEASE") && Match?.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection) Drag("bowling ball", new(0, -170));
        else if (Match is { IsBatting: true, mCurrentGamePlayState: GamePlayState.eBowlerRunnerUp }) Hit();
        player.Network.Advance(0.2);
    }

    private string Listen()
    {
        var said = Game.All<BotPanel>().Select(static panel => panel.Caption).FirstOrDefault(static text => text.Length > 0) ?? "";
        if (said.Length > 0 && (Heard.Count == 0 || Heard[^1] != said)) Heard.Add(said);
        return said;
    }

    private static bool Shown(string name) => Game.All<Widget>().Any(each => each.Name == name);

    private void Drag(string control, Vector2 way)
    {
        var from = Hand.Find(control).Middle;
        hand.Drag(from, from + way, letGo: true);
    }

    /// <summary>Onto the green rings.</summary>
    private void PlaceMarker()
    {
        if (Game.All<PitchTarget>().FirstOrDefault() is not { } target || !Hand.Find("pitch").IsActive) return;
        var match = Match!;
        var (across, along) = (match.Marker.mRangPitchBourderX1 - match.Marker.mRangPitchBourderX2, match.Marker.mRangPitchBourderZ1 - match.Marker.mRangPitchBourderZ2);
        var way = new Vector2((match.Trajectory.P3.X - target.Place.X) / across * Marker.horizontalRangeForTouch,
            (match.Trajectory.P3.Z - target.Place.Y) / along * Marker.verticalRangeForTouch);
        hand.Drag(new Vector2(960, 620), new Vector2(960, 620) + way, letGo: true);
    }

    /// <summary>Holds the scope over the ball, and lets go in time or much too early.</summary>
    private void Hit()
    {
        var match = Match!;
        var stick = Hand.Find("scope stick");
        hand.Point(stick.Middle, TouchPhase.Began);
        var (scope, dot, finger) = (Hand.Find("scope"), Hand.Find("dot"), stick.Middle);
        var isMissed = Clumsiness > 0 || (WaitsForAbility && TutorialV2Controller.Instance.RippleOnRun);
        if (Clumsiness > 0) Clumsiness--;
        for (var released = false; match.mCurrentGamePlayState <= GamePlayState.eBowlerThrowBall && !released;)
        {
            if (!dot.IsActive) { game.Advance(); continue; }
            finger += (dot.Middle - scope.Middle) * 0.5f;
            hand.Point(finger, TouchPhase.Moved);
            var window = match.StrokeTiming.GetTimingRange(BatsmanHitTiming.ePerfectTiming);
            released = isMissed || match.BallPosition.Z <= (window.X + window.Y) / 2;
        }
        hand.Point(finger, TouchPhase.Ended);
    }
}
