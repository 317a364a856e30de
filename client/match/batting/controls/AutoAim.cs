using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>While he holds it, the scope goes to the ball by itself. The shot is never as hard as with a steady hand.</summary>
public sealed class AutoAim : BattingPart
{
    private const string Chosen = "AutoCrosshairAimFeature", Introduced = "AutoCrosshairAimIntroText";

    /// <summary>Canvas units over the scope: the power stands between them.</summary>
    private const float AbovePower = 124;

    private readonly Label word;
    private bool isTaught, hasReachedRing;

    public AutoAim(BattingControllerOptionC controls) : base(controls) =>
        word = new Label(controls.Object, "AUTO", Style.Tag, Colour.White) { Place = Place.BottomLeft().About(0.5f, 0.5f), Outline = 5, Drop = 3 };

    public static bool HasBeenChosen => Preferences.GetInt(Chosen) == 1;

    private static (float Most, float Least) Power => Tables.Get<BattingTable>("batting-controls").AutoPower;

    private PlayKey Key => Keys.AutoAimKey;

    /// <summary>Whoever plays with keys alone has nothing to lead a scope with.</summary>
    public bool IsOn => Key.IsLit || Hand.IsHoldingKey || isTaught;

    public bool IsGliding { get; private set; }

    /// <summary>The scope has come as near to the ball as it is brought.</summary>
    public bool HasFoundBall => IsOn && IsGliding && (Scope.At - Dot.At).Length() <= Ring + 1;

    /// <summary>So far from the middle of the ball the shot has just the power that is left to him.</summary>
    public float Ring { get; set; } = 1;

    public float MostPower { get; private set; } = 100;

    /// <summary>As he has left it in his last match.</summary>
    public void Recall()
    {
        Switch(!IsTutorial && HasBeenChosen, isForced: true);
        Key.SetActive(!IsTutorial);
    }

    private void Switch(bool isOn, bool isForced = false)
    {
        if (isOn == Key.IsLit && !isForced) return;
        Key.IsLit = isOn;
        Key.Text = isOn ? $"AUTO-AIM: {(int)Power.Most}% POWER" : "AUTO-AIM";
        if (!IsTutorial) Preferences.Set(Chosen, isOn ? 1 : 0);
        // Who holds his scope meanwhile leads it again himself.
        if (!isOn) LetGo();
        Key.CancelTweens();
        Key.Punch(1.5f, 0.18f);
    }

    public void OnClickAutolockBtn()
    {
        if (IsTutorial) return;
        Switch(!Key.IsLit);
        Hud.NewKeys.Use("auto aim");
        if (!Key.IsLit || !Introduce()) Report.Words.ShowAutoLockFeedBackText(Key.IsLit);
    }

    /// <summary>What auto-aim does is told once.</summary>
    private bool Introduce()
    {
        if (IsTutorial || Preferences.GetInt(Introduced) != 0) return false;
        Preferences.Set(Introduced, 1);
        Hud.inGameFeedBackPanel.FeedBackText(true,
            Sticks.InWords($"HOLD THE STICK: THE SCOPE FINDS THE BALL, AT UP TO {(int)Power.Most}% POWER"), 3);
        return true;
    }

    /// <summary>Whoever cannot find the ball in his first match gets help unasked.</summary>
    public void HelpUnasked()
    {
        if (Fixture.mCurrentMatchType != MatchType.eLocalBotMatchOutdoor_BotBatFirst || Key.IsLit || Preferences.GetInt(Introduced) != 0) return;
        if (!Controls.HasMissed && !Overlap.IsWeak) return;
        Switch(true);
        Introduce();
    }

    /// <summary>From now on the scope finds the ball by itself; in his matches there is a key that ends it.</summary>
    public void Teach()
    {
        isTaught = true;
        Preferences.Set(Chosen, 1);
    }

    /// <summary>The farther the ball turns, the less it gives.</summary>
    public void LimitPower() => MostPower = float.Lerp(Power.Most, Power.Least, Math.Clamp(RedBall.TurnToCome, 0, 1));

    public void LetGo()
    {
        IsGliding = hasReachedRing = false;
        Hide();
    }

    public void Hide() => word.SetActive(false);

    /// <summary>The scope has covered the ball.</summary>
    public void Cheer()
    {
        if (IsGliding) word.Punch(2, 0.2f).After(0.3f).InRealTime();
    }

    /// <summary>Brings the scope to the ring around the ball where its power ends, and keeps it there.</summary>
    public void Glide()
    {
        if (!IsGliding)
        {
            IsGliding = true;
            word.SetActive(true);
            word.Scale = 0.01f;
            word.ScaleTo(1, 0.2f).With(Eases.BackOut).InRealTime();
        }
        word.At = Scope.At + new Vector2(0, Scope.Width * Scope.Scale / 2 + AbovePower);
        var (at, ball) = (Scope.At, Dot.At);
        var away = at - ball;
        Vector2 OnRing(Vector2 from) => from.Length() < 1e-5f ? ball : ball + Vector2.Normalize(from) * Ring;
        if (hasReachedRing) { Hand.MoveScope(OnRing(away)); return; }
        if (away.Length() <= Ring) return;
        var step = Vector2.Lerp(at, ball, Math.Clamp(7 * Time.RealDelta, 0, 1));
        hasReachedRing = (step - ball).Length() < Ring;
        Hand.MoveScope(hasReachedRing ? OnRing(step - ball) : step);
    }
}
