using Quorvale.Engine;

namespace Quorvale;

// The ball without a mouse: Space pulls it for as long as it is held, Q and E lean it, and whoever lets go of Space bowls. R changes the side
// of the wicket, F is the bowler's ability. Z and X show how a ball would turn.
public sealed partial class BowlingControllerOptionF
{
    private const float SecondsToFullPull = 0.9f, LeanBySecond = 1.5f;

    private static readonly HashSet<Key> None = [];

    private bool isPulledByKey;

    // Whoever answers a question or sets his field does not bowl.
    private IReadOnlySet<Key> Held => match.IsHeld ? None : Game.Current.Host.KeysHeld;
    private IReadOnlySet<Key> Pressed => match.IsHeld ? None : Game.Current.Host.KeysPressed;

    /// <summary>Who has used a key in so many balls needn't read its name any more.</summary>
    private const int BallsToKnow = 10;

    private static string UsesOf(KeyHint key) => $"BowledWith_{key.Caption}{(KeyCap.IsPad ? "_Pad" : "")}";
    private static bool IsKnown(KeyHint key) => Preferences.GetInt(UsesOf(key)) >= BallsToKnow;

    /// <summary>The ball is on its way: what he has used for it he knows a little better.</summary>
    private void LearnKeys()
    {
        const float leastSwing = 0.3f;
        foreach (var key in keys)
            if (!IsKnown(key) && key.Caption switch { "LENGTH" => isMarkerUsed, "PULL" => isBallPulled, _ => MathF.Abs(lean) > leastSwing })
                Preferences.Set(UsesOf(key), Preferences.GetInt(UsesOf(key)) + 1);
    }

    private void PullByKeys()
    {
        var held = Held;
        if (side.IsActive && !isLocked && Pressed.Contains(Key.R)) side.Click();
        if (!held.Contains(Key.Space))
        {
            if (isPulledByKey) LetGo();
            isPulledByKey = false;
            return;
        }
        if (finger != null || (!isPulledByKey && !(isPulledByKey = Pressed.Contains(Key.Space) && controls.IsActive && Take())) || isLocked) return;
        var aside = (held.Contains(Key.E) ? 1 : 0) - (held.Contains(Key.Q) ? 1 : 0);
        OnDragEvent(pull + Time.Delta / SecondsToFullPull, lean + aside * LeanBySecond * Time.Delta);
    }
}
