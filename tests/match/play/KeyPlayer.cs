using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>Plays with nothing but the keyboard, whatever the controls are: Space does what comes next, at the right moment.</summary>
public sealed class KeyPlayer : GameSystem
{
    private readonly Chance chance = new(7);
    private double nextBeat;

    public PhysicsSceneManager? Match { get; set; }

    /// <summary>With a gamepad, whose lowest button does all that.</summary>
    public bool HasGamepad { get; set; }

    public override void Poll()
    {
        if (Match is not { } match || match.mBatsmanManager.mStrikerBatsman == null) return;
        if (match.IsBatting) Hold(IsBallNear(match));
        else if (match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection && Time.RealNow > nextBeat)
        {
            Hold(!Game.Current.Host.KeysHeld.Contains(Key.Space));
            nextBeat = Time.RealNow + chance.Float(0.25f, 0.8f);
        }
    }

    /// <summary>From when the bowler runs until the ball is where it can be hit best.</summary>
    private static bool IsBallNear(PhysicsSceneManager match)
    {
        var window = match.StrokeTiming.GetTimingRange(BatsmanHitTiming.ePerfectTiming);
        var isPerfect = match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall && match.BallPosition.Z <= (window.X + window.Y) / 2;
        // A way that hits when the key goes down wants it exactly then.
        var hitsByPress = OlderWays.Batting[OlderWays.BattingChoice].Name == "KEYS";
        return hitsByPress ? isPerfect : match.mCurrentGamePlayState is GamePlayState.eBowlerRunnerUp or GamePlayState.eBowlerAboutToThrowBall
            or GamePlayState.eBowlerThrowBall && !isPerfect;
    }

    private void Hold(bool on)
    {
        var host = Game.Current.Host;
        if (HasGamepad) host.Gamepad.Tell(PadButton.South, on);
        else if (on && host.KeysHeld.Add(Key.Space)) host.KeysPressed.Add(Key.Space);
        else if (!on) host.KeysHeld.Remove(Key.Space);
    }
}
