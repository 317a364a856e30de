using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// All that is at work in this ball, in the order in which it speaks: each sees what the one before has left, and the last word wins.
/// Whoever wants to know what holds asks here; what it comes from nobody needs to know.
/// </summary>
public sealed class AtWork : Component
{
    private readonly List<Influence> all = [];

    public PhysicsSceneManager mSceneManager { get; set; } = null!;

    /// <summary>Something has begun or ended: what was asked before may have another answer now.</summary>
    public event Action? Changed;

    public BowlerStrength Bowler => Ask(BowlerStrength.Of(mSceneManager), static (each, own) => each.ForBowler(own));
    public BatterStrength Striker => For(mSceneManager.mBatsmanManager.mStrikerBatsman!);
    public FieldChoice Field => Ask(FieldChoice.Of(mSceneManager), static (each, own) => each.ForField(own));
    public BallView View => Ask(BallView.Of(mSceneManager), static (each, own) => each.ForView(own));
    public HitBall HitBall => Ask(new HitBall(), static (each, own) => each.ForHitBall(own));
    public BallWorth Worth => Ask(new BallWorth(), static (each, own) => each.ForScore(own));

    public BatterStrength For(Batsman batter) => Ask(BatterStrength.Of(batter, mSceneManager), static (each, own) => each.ForBatter(own));

    /// <summary>The same, for one who does not play with all of his strength.</summary>
    public BatterStrength For(BatterStrength own) => Ask(own, static (each, own) => each.ForBatter(own));

    /// <param name="own">What he has learnt, and the luck of his side.</param>
    public FielderStrength For(Fielder who, FielderStrength own)
    {
        foreach (var each in all) own = each.ForFielder(own, who);
        return own;
    }

    /// <summary>Here the striker's ability speaks first, and may settle it.</summary>
    public BotPlan For(BotPlan own)
    {
        for (var i = all.Count - 1; i >= 0 && !own.IsSettled; i--) own = all[i].ForComputer(own);
        return own;
    }

    public bool HasStumps(ThrowBallEnd end)
    {
        foreach (var each in all)
            if (!each.HasStumps(end)) return false;
        return true;
    }

    public bool MayGive(BallResult call)
    {
        foreach (var each in all)
            if (!each.MayGive(call)) return false;
        return true;
    }

    /// <summary>Lists anew what is at work.</summary>
    public void Gather()
    {
        all.Clear();
        all.AddRange(mSceneManager.gearBoostManager.InForce);
        all.Add(mSceneManager.pitchConditionsManager);
        all.AddRange(mSceneManager.mConsumableManager.InForce);
        all.AddRange(mSceneManager.mAbilityManager.InForce);
        Changed?.Invoke();
    }

    protected override void OnStarted()
    {
        Gather();
        mSceneManager.GamePlayStateChanged += (_, state) =>
        {
            // Whoever hears of it may end, or begin something else.
            foreach (var each in all.ToArray()) each.On(state);
        };
    }

    private T Ask<T>(T own, Func<Influence, T, T> question)
    {
        foreach (var each in all) own = question(each, own);
        return own;
    }
}
