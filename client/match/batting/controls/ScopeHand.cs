using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The hand on the scope: a finger on the yellow stick, the mouse anywhere on the field, or Space. Who holds Space has nothing to lead it with: there the
/// scope finds the ball by itself, and whoever lets go hits.
/// </summary>
public sealed class ScopeHand(BattingControllerOptionC controls) : BattingPart(controls)
{
    private const float SteadyHand = 16;

    private Vector2 takenAt;
    private Vector3 restsOver;

    /// <summary>Nobody has led it anywhere yet.</summary>
    private bool isAtRest;

    /// <summary>The finger, or the key of the mouse, that moves the scope.</summary>
    private int finger;

    /// <summary>The stick has come, and whoever pressed there before has yet to get hold of it.</summary>
    private bool hasStickCome;

    public bool IsHolding { get; private set; }
    public bool IsHoldingKey { get; private set; }

    /// <summary>In this ball he has had hold of the scope.</summary>
    public bool HasTaken { get; private set; }

    public bool HasMoved { get; private set; }

    /// <summary>
    /// How much farther the scope goes than the finger on its stick. A pupil's follows his hand one to one: slower, it would not reach a
    /// low ball before the finger leaves the window. In the first real match it hardly hurries.
    /// </summary>
    private float StickGain => 1 + Fixture.mCurrentMatchType switch
    {
        MatchType.eTutorialMatch => 0, MatchType.eLocalBotMatchOutdoor_BotBatFirst => 10, _ => 90 + SettingData.Instance.scopeSensitivity / 4,
    } / 100;

    /// <summary>The stick goes and comes again: whoever has not let go of it takes it anew, for this ball.</summary>
    public void BeginBall()
    {
        IsHolding = IsHoldingKey = HasMoved = HasTaken = false;
        hasStickCome = true;
    }

    /// <summary>While one finger holds the stick, another one that comes upon it swipes; so does the right key of a mouse always.</summary>
    public bool Accepts(Pointer pointer)
    {
        if (IsSwipe && (pointer.Id == 1 || IsHolding)) return false;
        finger = pointer.Id;
        return true;
    }

    public bool Is(Pointer pointer) => pointer.Id == finger;

    public void Take()
    {
        // The stroke is played, and the stick on its way out.
        if (mCurrentGamePlayState > GamePlayState.eBowlerThrowBall || Controls.HasPlayed) return;
        (IsHolding, HasTaken, isAtRest) = (true, true, false);
        Ball.Moments.Note(BallMoment.Held);
        Hints.StopHand();
        if (Help.NeedsWords) VanishTextPopUp.Instance.HideAllPopUp();
        (HasMoved, takenAt) = (false, Scope.At);
        AutoAim.LetGo();
        Scope.SetActive(true);
        Overlap.ShowPower();
        Scope.Opacity = 1;
        Note.TellOfLateBall();
        Shot.OnBattingControllerDown();
        Course?.OnCrosshairJoystickTouch();
    }

    public void Drag(Vector2 way)
    {
        if (!AutoAim.IsGliding && Course?.Now.IsFixed != true) MoveScope(Scope.At + way * (Mouse.IsLeading ? ScopeMouse.Gain : StickGain));
    }

    public void Release()
    {
        if (!IsHolding) return;
        IsHolding = false;
        Ball.Moments.Note(BallMoment.LetGo);
        if (AutoAim.IsOn) Ball.Moments.Note(BallMoment.Aided);
        if (!IsSwipe) Controls.Hit();
        else Course?.Tell(CourseMoment.LetGo);
    }

    /// <summary>The stick has gone from under his hand, without being let go.</summary>
    public void Lose() => IsHolding = false;

    /// <summary>Who still holds his stick or his key afterwards takes it anew.</summary>
    public void LoseAll() => IsHolding = IsHoldingKey = false;

    /// <summary>Who swipes never takes hold of the scope: it goes with his mouse.</summary>
    public void TakeToSwipe()
    {
        if (HasTaken) return;
        HasTaken = true;
        Scope.Opacity = 1;
        Overlap.ShowPower();
    }

    public void MoveScope(Vector2 to)
    {
        var (low, high) = Window;
        Scope.At = Vector2.Clamp(to, low, high);
        // No hand is quite still when it clicks.
        HasMoved |= Vector2.Distance(Scope.At, takenAt) > SteadyHand;
    }

    /// <summary>Puts the scope where he points, if a ball can come there.</summary>
    public bool PointScope(Vector2 at)
    {
        var (low, high) = Window;
        if (AutoAim.IsGliding || Course?.Now.IsFixed == true || at != Vector2.Clamp(at, low, high)) return false;
        (Scope.At, isAtRest) = (at, false);
        Note.StayBeside();
        return true;
    }

    /// <summary>Around the place where balls can be hit, down to the lower edge: some hardly rise.</summary>
    private static (Vector2 Low, Vector2 High) Window
    {
        get
        {
            var (low, high) = (OnCanvas(new Vector3(-1.8f, -1, -8.5f)) with { Y = 0 }, OnCanvas(new Vector3(1.8f, 2.4f, -8.5f)));
            return (Vector2.Min(low, high), Vector2.Max(low, high));
        }
    }

    /// <summary>Where the scope waits: most balls come there.</summary>
    public Vector2 Rest => OnCanvas(restsOver);

    public void RestScope()
    {
        Scope.SetActive(true);
        Scope.Opacity = 0.55f;
        Scope.Scale = Overlap.ScopeScale;
        Scope.IsAllFull = AtWork.Striker.FullCircle >= 1;
        Scope.Aim(false);
        Scope.IsReading = PowerReading.HasBar;
        restsOver = new Vector3(mBatsmanManager.GetStrikerBatsmanPos.X + (StrikerIsLefty ? -0.55f : 0.55f), 0.75f, -11);
        Scope.At = Rest;
        Note.ShowWhatWeakens();
    }

    /// <summary>The controls come, and nobody has touched them.</summary>
    public void AwaitTouch()
    {
        MeetStick(isThere: true);
        RestScope();
        isAtRest = true;
    }

    /// <summary>In the first ball the camera still comes closer.</summary>
    public void KeepAtRest()
    {
        isAtRest &= mCurrentGamePlayState <= GamePlayState.eBowlingControlSelection && Scope.IsActive;
        if (!isAtRest) return;
        Scope.At = Rest;
        Note.StayBeside();
    }

    /// <summary>A stick that goes while it is held is never let go.</summary>
    public void MeetStick(bool isThere)
    {
        IsHolding &= isThere;
        hasStickCome = isThere;
    }

    /// <summary>Whoever pressed where the stick comes before it came has hold of it as soon as it is there.</summary>
    public void TakeStickThatCame()
    {
        if (!hasStickCome || !Keys.ScopeStick.IsActive || Keys.Right.At != Vector2.Zero) return;
        hasStickCome = false;
        if (!IsHolding) Game.Service<Canvases>().Pointers.HandTo(Keys.ScopeStick);
    }

    public void HoldByKey()
    {
        var host = Game.Current.Host;
        var isDown = host.KeysHeld.Contains(Key.Space);
        // Whoever learns to swing without a ball has no stick to hold any more: the key alone does it.
        if (Course?.Now.Next.ContainsKey(CourseMoment.Swiped) == true && (host.KeysPressed.Contains(Key.Space) || IsHoldingKey && !isDown))
        {
            IsHoldingKey = false;
            Controls.Hit();
            return;
        }
        // Who has held it since before the stick came has hold of it now, as with a finger.
        if (!IsHoldingKey && !IsHolding && Keys.Right.IsActive && Keys.ScopeStick.IsActive && !Match.IsHeld && isDown)
        {
            IsHoldingKey = Overlays.Get<MenuKeys>(Overlays.Keys).ArePlayedWith = true;
            Take();
        }
        else if (IsHoldingKey && !isDown)
        {
            // Who only said that he is ready has not tried to hit. A ball that comes where the scope rests needs no move.
            var hasTried = HasMoved || mCurrentGamePlayState == GamePlayState.eBowlerThrowBall;
            if (IsHolding)
            {
                IsHolding = false;
                if (hasTried) Controls.Hit();
                else RestScope();
            }
            IsHoldingKey = false;
        }
    }
}
