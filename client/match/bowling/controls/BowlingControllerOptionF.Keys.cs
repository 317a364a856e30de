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
        if (finger != null || (!isPulledByKey && !(isPulledByKey = Pressed.Contains(Key.Space) && Take())) || isLocked) return;
        var aside = (held.Contains(Key.E) ? 1 : 0) - (held.Contains(Key.Q) ? 1 : 0);
        OnDragEvent(pull + Time.Delta / SecondsToFullPull, lean + aside * LeanBySecond * Time.Delta);
    }
}
