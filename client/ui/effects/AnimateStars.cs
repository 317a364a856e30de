/*
 * Flies reward coins from a pool to a counter and takes each back into its pool when it lands.
 * There are two pools: the Animate without isFollow draws from the queue, the one with it from the
 * stack. OnCreated fills only the queue, so the stack needs SetAnimateCoinPrefab or PrepareCoins
 * with isStack true before anything flies from it. Both pools share the template, the count, the
 * timings and targetPosition, which AddStars sets before it calls Animate.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Coins or stars that fly from where a reward was collected to its counter.</summary>
public sealed class AnimateStars : Component
{
    private const int AboveParent = 95;

    private readonly Queue<Widget> coinsQueue = [];
    private readonly Stack<Widget> coinsStack = [];

    private sealed class Latest { public AnimateStars? Made; }

    public static AnimateStars? Instance => Game.Service<Latest>().Made.OrNull();

    /// <summary>Makes one coin.</summary>
    public Func<SceneObject, Widget>? animatedCoinTemplate = static parent => new Icon(parent, "star", 64);

    public int maxCoins = 30;
    public float minAnimDuration = 0.5f, maxAnimDuration = 0.9f, spread = 60;
    public Ease easeType = Eases.SineInOut;
    public Widget? targetPosition;

    protected override void OnCreated()
    {
        Game.Service<Latest>().Made = this;
        PrepareCoins(false);
    }

    public void SetAnimateCoinPrefab(Func<SceneObject, Widget> template, float _maxCoins, float _minAnimDuration, float _maxAnimDuration,
        Ease _easeType, float _spread, bool isStack)
    {
        (animatedCoinTemplate, maxCoins, minAnimDuration, maxAnimDuration, easeType, spread) =
            (template, (int)_maxCoins, _minAnimDuration, _maxAnimDuration, _easeType, _spread);
        // Old coins go before PrepareCoins makes new ones from the template and count just set;
        // the other pool is left alone.
        foreach (var coin in isStack ? (IEnumerable<Widget>)coinsStack : coinsQueue) coin.Destroy();
        if (isStack) coinsStack.Clear();
        else coinsQueue.Clear();
        PrepareCoins(isStack);
    }

    public void PrepareCoins(bool isStack)
    {
        if (animatedCoinTemplate is null) return;
        for (var i = 0; i < maxCoins; i++)
        {
            var coin = animatedCoinTemplate(Object);
            coin.DrawOrder = AboveParent;
            coin.SetActive(false);
            if (isStack) coinsStack.Push(coin);
            else coinsQueue.Enqueue(coin);
        }
    }

    public void AddStars(Vector2 collectedCoinPosition, Widget _targetPosition, int amount)
    {
        targetPosition = _targetPosition;
        Animate(collectedCoinPosition, amount);
    }

    public void AddStars(Vector2 collectedCoinPosition, Widget _targetPosition, int amount, bool _isFollow)
    {
        targetPosition = _targetPosition;
        Animate(collectedCoinPosition, amount, _isFollow);
    }

    /// <summary>All at once, each in a time of its own.</summary>
    public void Animate(Vector2 collectedCoinPosition, int amount)
    {
        // The pool caps the flight: with 30 coins waiting, an amount of 50 sends 30. The amount is
        // tested first, so no coin is taken out and left unused.
        for (var i = 0; i < amount && coinsQueue.TryDequeue(out var coin); i++)
        {
            Place(coin, collectedCoinPosition);
            coin.MoveTo(new Vector3(targetPosition!.Middle, 0), Game.Current.Chance.Float(minAnimDuration, maxAnimDuration)).With(easeType).Then(() =>
            {
                coin.SetActive(false);
                coinsQueue.Enqueue(coin);
                // A full queue means that the last coin is back, so the counter swells at the end
                // and not for each coin.
                if (coinsQueue.Count == maxCoins && targetPosition != null)
                    targetPosition!.ScaleTo(1.2f, 0.15f).Then(() => targetPosition.OrNull()?.ScaleTo(1, 0.15f));
            });
        }
    }

    /// <summary>One after the other, if they follow.</summary>
    public void Animate(Vector2 collectedCoinPosition, int amount, bool isFollow)
    {
        for (var i = 0; i < amount && coinsStack.TryPop(out var coin); i++)
        {
            Place(coin, collectedCoinPosition);
            var delay = isFollow ? i * 0.1f : 0;
            coin.ScaleTo(1.3f, 0.3f);
            // Shrinking waits for the 0.3 seconds of growing, or longer for a coin that starts
            // later: the sixth, at i = 5, waits 0.5 when following.
            coin.ScaleTo(1, maxAnimDuration).After(MathF.Max(delay, 0.3f));
            coin.MoveTo(new Vector3(targetPosition!.Middle, 0), maxAnimDuration).With(easeType).After(delay).Then(() =>
            {
                coin.SetActive(false);
                coinsStack.Push(coin);
            });
        }
    }

    /// <summary>
    /// Undoes the hiding and scaling of an earlier flight, then scatters the coin in a square
    /// around the point: a spread of 60 puts it up to 60 off on each axis.
    /// </summary>
    private void Place(Widget coin, Vector2 at)
    {
        var chance = Game.Current.Chance;
        coin.SetActive(true);
        coin.Scale = 1;
        coin.Position = new Vector3(at.X + chance.Float(-spread, spread), at.Y + chance.Float(-spread, spread), 0);
    }
}
