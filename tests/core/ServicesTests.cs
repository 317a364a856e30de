/*
 * Covers what the parts of a game use to find and tell each other: singletons, signals, messages
 * and shared assets. The signal and message tests write every call into the list heard and compare
 * its exact order. Singletons and assets depend on the running game, so those tests destroy
 * objects, unload the scene or advance updates between their checks.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class ServicesTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();
    private readonly List<string> heard = [];

    public void Dispose() => game.Dispose();

    private sealed class Scoreboard : Singleton<Scoreboard>;
    private sealed class Umpire : GenericSingleton<Umpire>;

    [Fact]
    public void There_is_one_service_of_a_kind_in_each_game()
    {
        var board = Scoreboard.Instance;
        Assert.Same(board, Scoreboard.Instance);
        var second = new SceneObject("second").Add<Scoreboard>();
        // The engine's == counts a destroyed object as null although the reference is still set.
        // The thread check below uses "is null", since there the reference itself must be missing.
        Assert.True(second == null);
        game.ActiveScene.Unload();
        Assert.Same(board, Scoreboard.Instance);
        // Unloading the scene left the board alive, but destroying its object makes the next
        // Instance build a new one.
        board.Object.Destroy();
        Assert.NotSame(board, Scoreboard.Instance);
        // On a thread that has started no game, Instance gives null. Join makes sure that the
        // assignment is done before board is read.
        var elsewhere = new Thread(() => board = Scoreboard.Instance);
        elsewhere.Start();
        elsewhere.Join();
        Assert.True(board is null);

        // Unlike Scoreboard, this kind is not made on demand: Instance is null until somebody adds
        // one, and again once it is destroyed.
        Assert.Null(Umpire.Instance);
        game.ActiveScene = new Scene("ground");
        var umpire = new SceneObject("umpire").Add<Umpire>();
        Assert.Same(umpire, Umpire.Instance);
        umpire.Object.Destroy();
        Assert.Null(Umpire.Instance);

        // The second game becomes the current one, and asking HasInstance does not create a board
        // in it.
        using var other = HeadlessHost.Start();
        Assert.False(Scoreboard.HasInstance);
    }

    private sealed class BallBowled : ASignal<int>;

    [Fact]
    public void A_dispatch_runs_the_handlers_that_were_there_when_it_began()
    {
        var signal = Signals.Get<BallBowled>();
        void C(int ball) => heard.Add("C" + ball);
        void D(int ball) => heard.Add("D" + ball);
        void B(int ball)
        {
            heard.Add("B" + ball);
            // Ball 1 still reaches C, which was there when the dispatch began, and does not reach
            // D, which was added during it. Ball 2 reaches D and no longer C. The test for ball 1
            // keeps D from being added twice.
            Signals.Get<BallBowled>().RemoveListener(C);
            if (ball == 1) signal.AddListener(D);
        }

        signal.AddListener(ball => heard.Add("A" + ball));
        signal.AddListener(B);
        signal.AddListener(C);
        signal.Dispatch(1);
        signal.Dispatch(2);
        Assert.Equal(["A1", "B1", "C1", "A2", "B2", "D2"], heard);
    }

    private record Upgraded(int Id);
    private sealed record SpecialUpgraded(int Id) : Upgraded(Id);

    [Fact]
    public void Messages_come_in_order_to_their_own_type_and_survive_a_failing_subscriber()
    {
        var other = new object();
        // Message 2 is published while 1 is being delivered and has to wait: "second 1" comes
        // before "first 2".
        Message.Subscribe<Upgraded>(each => { heard.Add("first " + each.Id); if (each.Id == 1) Message.Publish(new Upgraded(2)); }, this);
        Message.Subscribe<Upgraded>(each => { heard.Add("second " + each.Id); if (each.Id == 3) throw new InvalidOperationException("fell"); }, other);
        Message.Publish(new Upgraded(1));
        // Subscribers to the base type do not get a message of a derived type.
        Message.Publish(new SpecialUpgraded(9));
        Assert.Equal(["first 1", "second 1", "first 2", "second 2"], heard);

        // The exception reaches whoever published, yet the next message is still delivered.
        Assert.Throws<InvalidOperationException>(() => Message.Publish(new Upgraded(3)));
        heard.Clear();
        Message.Unsubscribe(this);
        Message.Publish(new Upgraded(4));
        Assert.Equal(["second 4"], heard);
        Assert.Equal(1, Message.SubscriptionCount);
    }

    [Fact]
    public void What_one_user_releases_stays_for_the_others()
    {
        var assets = InGameAssetManager.Instance;
        SoundClip? first = null, second = null, late = null;
        var failures = 0;
        assets.LoadAsset<SoundClip>("Sound_AcceptButtonClick", clip => first = clip);
        assets.LoadAsset<SoundClip>("Sound_AcceptButtonClick", clip => second = clip);
        assets.LoadAsset<SoundClip>("Sound_OfSilence", _ => Assert.Fail("found"), () => failures++);
        assets.LoadAsset<SoundClip>(" ", null, () => failures++);
        // The blank name fails at once, the unknown one only after an update, which makes two
        // failures at the end.
        Assert.Equal(1, failures);
        game.Advance();
        // Two loads count as two users and only one lets go, so the late one gets the same clip,
        // and gets it after an update.
        assets.ReleaseAssetByName<SoundClip>("Sound_AcceptButtonClick");
        assets.LoadAsset<SoundClip>("Sound_AcceptButtonClick", clip => late = clip);
        Assert.Null(late);
        game.Advance();
        Assert.Same(first, second);
        Assert.Same(first, late);
        Assert.Equal(2, failures);
    }
}
