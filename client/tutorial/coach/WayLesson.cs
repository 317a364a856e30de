using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>One thing that the hand shows to somebody who bats or bowls in a way that is new to him.</summary>
/// <param name="On">Where it is done.</param>
/// <param name="Words">What it is good for.</param>
/// <param name="Way">Where a drag leads.</param>
/// <param name="IsLast">Now the ball may come.</param>
/// <param name="IsBelow">What the words tell of is seen above the hand.</param>
/// <param name="Above">Room between control and words, for the hand or what else stands there.</param>
/// <param name="Arrow">On which side of the control the words stand, where that matters.</param>
public sealed record WayStep(Widget On, HandAnimTutorial.HandAnimType Hand, string Words, Vector2 Way = default, bool IsLast = false,
    bool IsBelow = false, float Above = 0, VanishingPopupItemTypes? Arrow = null);

/// <summary>
/// The first ball in another way to bat or to bowl, and the first one of each practice: a hand shows one thing after the other, and goes on when the
/// player has done it. Who has bowled or hit so has learnt it.
/// </summary>
public sealed class WayLesson(SceneObject parent, PhysicsSceneManager match, string way)
{
    private const string Told = "WayShown_";
    private const int MostTries = 3;

    /// <summary>A drag upwards would go through words above it.</summary>
    private const float Upwards = 60;

    /// <summary>So much room the words need beside a control; where there is any they keep to its right, for the players stand on its left.</summary>
    private const float Widest = 600;

    private readonly HandAnimTutorial hand = new(parent);
    private WayStep? shown;
    private VanishingPopupItemTypes arrow;
    private int? firstBall;
    private bool isNew;

    public bool IsOn { get; private set; }

    /// <summary>He has never played so, and nobody else waits for him: there is time for everything.</summary>
    public bool HasTime => IsOn && isNew && match.Fixture.IsAgainstThisDevice;

    /// <summary>The next ball begins with it.</summary>
    public bool IsDue => !match.IsTutorial && Preferences.GetInt(Told + way) < MostTries && match.Fixture.IsAgainstThisDevice;

    /// <summary>Until the hand has come to the last thing, a computer waits with its ball.</summary>
    public bool HoldsBall => HasTime && shown?.IsLast != true;

    public void Begin()
    {
        var tries = Preferences.GetInt(Told + way);
        firstBall ??= match.Innings.ballCounter;
        isNew = tries < MostTries;
        IsOn = !match.IsTutorial && (isNew || match.Fixture.mCurrentMatchType == MatchType.ePracticeModeMatch && firstBall == match.Innings.ballCounter);
        if (IsOn) Preferences.Set(Told + way, Math.Min(tries + 1, MostTries));
    }

    /// <summary>Asked in each frame: what he shall do now; nothing while there is nothing to do.</summary>
    public void Show(WayStep? step)
    {
        // One thing at a time, where there is time.
        if (match.mCurrentGamePlayState <= GamePlayState.eBowlingControlSelection && match.IsBatting && match.mGamePlayUIController.IsRivalTold) step = null;
        // A touch takes the words away, and they are still true.
        if (!IsOn || step?.Words == shown?.Words && (step == null || VanishTextPopUp.Instance.Active)) return;
        Hide();
        shown = step;
        if (step == null) return;
        match.mGamePlayUIController.NewKeys.KeepQuiet();
        hand.Show(step.On, step.Hand, step.Way);
        var (room, middle) = (Game.Service<Canvases>().Units.X, step.On.Middle);
        // On the left of a bowler there is his ability, on the right his field.
        var isAside = step.Way.Y > Upwards || match.IsBowling && (middle.X < room / 3 || middle.X > room * 0.7f);
        arrow = step.Arrow ?? (step.IsBelow ? VanishingPopupItemTypes.ArrowUp
            : !isAside ? VanishingPopupItemTypes.ArrowDown
            : middle.X + step.On.Width / 2 + Widest > room ? VanishingPopupItemTypes.ArrowRight
            : VanishingPopupItemTypes.ArrowLeft);
        var edge = arrow switch
        {
            VanishingPopupItemTypes.ArrowUp => new Vector2(0, -step.On.Height / 2 - 26),
            VanishingPopupItemTypes.ArrowDown => new Vector2(0, step.On.Height / 2 + 6 + step.Above),
            VanishingPopupItemTypes.ArrowRight => new Vector2(-step.On.Width / 2 - 6 - step.Above, 0),
            _ => new Vector2(step.On.Width / 2 + 6 + step.Above, 0),
        };
        VanishTextPopUp.Instance.ShowPopUp(arrow, step.Words, middle + edge, stopsAt: 0.5f, about: step.On);
    }

    /// <summary>He has done it himself.</summary>
    public void Learn()
    {
        if (IsOn) Preferences.Set(Told + way, MostTries);
        End();
    }

    public void End()
    {
        if (!IsOn) return;
        IsOn = false;
        Hide();
    }

    private void Hide()
    {
        if (shown != null) VanishTextPopUp.Instance.HidePopUp(arrow);
        shown = null;
        hand.StopAnim();
    }
}
