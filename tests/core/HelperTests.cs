/*
 * Pins down how the shared helpers behave at their edges: numbers and names, signals found by
 * name, saved files, a bounded queue, unique numbers, waits for frames, locks and searches in the
 * scene tree. xUnit makes a new instance of the class for each test, so each one gets its own
 * headless game from the field and disposes it at the end. Where time matters, the test moves the
 * game on by hand.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class HelperTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Numbers_and_names_at_their_edges()
    {
        Assert.Equal([(6, 0), (4, 3), (4, 4)], new[] { 6, 7, 8 }.Select(ExtraUtils.GetSplitCount));
        // 5 lies halfway from 0 to 10, so the result lies halfway from 100 to 200.
        Assert.Equal(150, Extension.GetPercentageValue(5, 0, 10, 100, 200));
        // Halves go to the even neighbour: 2.5 falls to 2 and 3.5 rises to 4.
        Assert.Equal([2, 4], new[] { 2.5f, 3.5f }.Select(static each => each.UpToDecimal(0)));
        // Index 0 is tour_1 and 6 is tour_7. Both 7 and -1 lie outside the range and fall back to
        // tour_1.
        Assert.Equal(["tour_1", "tour_7", "tour_1", "tour_1"], new[] { 0, 6, 7, -1 }.Select(static index =>
        {
            DataContainer.Instance.toursData.currentTourIndex = index;
            return ExtraUtils.GetCurrentTour();
        }));
        int[] things = [1, 2, 3];
        // Index 3 is past the end of three elements, so this call changes nothing; the next one
        // swaps the two ends.
        things.ExchangeElements(0, 3);
        things.ExchangeElements(0, 2);
        Assert.Equal([3, 2, 1], things);
        // Enum.GetValues sorts by value, so this is the whole set of misses in the enum's order.
        // Another member that counts as a miss makes the test fail.
        Assert.Equal([BatsmanOutput.eOutOfScope, BatsmanOutput.eBatsmanTooFar, BatsmanOutput.eEarlyMiss, BatsmanOutput.eLateMiss,
            BatsmanOutput.eIncorrectBatsmanPos, BatsmanOutput.eNoShotPlayed],
            Enum.GetValues<BatsmanOutput>().Where(Extension.IsBatsmanMissedTheBall));
    }

    private sealed class Toss : ASignal;
    private sealed class Score : ASignal<int>;

    [Fact]
    public void Whoever_knows_only_its_name_hears_a_signal_that_tells_nothing()
    {
        var heard = 0;
        void Hear() => heard++;
        // Only one dispatch is heard in the end: the second Toss, after the listener was added
        // under the signal's own Hash. The first listener came before anybody had asked for Toss,
        // Score carries a value, and the last Toss follows the removal.
        Signals.AddListenerToHash("Quorvale.Tests.HelperTests+Toss", Hear);
        Signals.Get<Toss>().Dispatch();
        Signals.AddListenerToHash(Signals.Get<Toss>().Hash, Hear);
        Signals.AddListenerToHash(Signals.Get<Score>().Hash, Hear);
        Signals.Get<Toss>().Dispatch();
        Signals.Get<Score>().Dispatch(4);
        Signals.RemoveListenerFromHash("Quorvale.Tests.HelperTests+Toss", Hear);
        Signals.Get<Toss>().Dispatch();
        Assert.Equal(1, heard);
    }

    private sealed record Ball(int Runs, string? Word);

    [Fact]
    public void What_is_kept_comes_back_as_what_it_was_and_the_oldest_is_forgotten()
    {
        Assert.Null(SaveSystem.Load<List<int>>("overs"));
        Assert.True(SaveSystem.Save(new List<int> { 4, 6 }, "overs"));
        Assert.Equal([4, 6], SaveSystem.Load<List<int>>("overs"));
        // A file that holds another type reads as null, just like a missing or a broken one, and
        // nothing is thrown.
        Assert.Null(SaveSystem.Load<string>("overs"));
        File.WriteAllText(SaveSystem.GetSavePath("overs"), "{");
        Assert.Null(SaveSystem.Load<List<int>>("overs"));
        // Members that are null are left out of the text.
        Assert.Equal("""{"Runs":4}""", JsonModelParser.ConvertModelToJson(new Ball(4, null)));
        Assert.Equal(new Ball(6, "six"), JsonModelParser.ParseJsonToModel<Ball>(JsonModelParser.ConvertModelToJson(new Ball(6, "six"), 1)));
        SaveSystem.Delete("overs");
        Assert.False(SaveSystem.DoesSaveExist("overs"));

        var last = new RestrictedSizeQueue<int>(3);
        foreach (var ball in Enumerable.Range(1, 5)) last.Enqueue(ball);
        // Of 1 to 5 the queue of three has dropped 1 and 2, so the oldest one left is 3.
        Assert.Equal((3, 3), (last.Peek(), last.Count));
    }

    [Fact]
    public void A_number_is_given_out_once_until_it_comes_back()
    {
        // 9999 calls use up the whole range from 1 to 9999, and the sorted comparison shows that
        // none came twice. The next call must throw. Once 77 is given back it is the only free
        // number, which makes the random result certain.
        var given = Enumerable.Range(0, 9999).Select(static _ => ExtraUtils.GetUniqueRandomInteger()).ToArray();
        Assert.Equal(Enumerable.Range(1, 9999), given.Order());
        Assert.Throws<InvalidOperationException>(() => ExtraUtils.GetUniqueRandomInteger());
        ExtraUtils.RemoveRandomInteger(77);
        Assert.Equal(77, ExtraUtils.GetUniqueRandomInteger());
        ExtraUtils.ClearAllRandomNumber();
        Assert.Empty(ExtraUtils.RandomNumberList);
    }

    [Fact]
    public void What_waits_for_pictures_waits_for_whole_ones()
    {
        var done = new List<string>();
        // A wait of 0 frames runs its action inside StartRoutine. One of 2.5 is rounded up:
        // nothing yet after two frames, done after the third.
        CoroutineRunner.StartRoutine(ExtraUtils.WaitForFrames(0, () => done.Add("now")));
        CoroutineRunner.StartRoutine(ExtraUtils.WaitForFrames(2.5f, () => done.Add("later")));
        CoroutineRunner.StopRoutine(CoroutineRunner.StartRoutine(ExtraUtils.DelayedAction(0.01f, () => done.Add("never"))));
        Assert.Equal(["now"], done);
        for (var frame = 0; frame < 3; frame++)
        {
            Assert.Equal(["now"], done);
            game.Frame();
        }
        Assert.Equal(["now", "later"], done);
    }

    [Fact]
    public void A_lock_that_somebody_holds_is_left_alone()
    {
        var (place, ran) = (new object(), 0);
        // The first event says that the other thread has the lock, the second lets it go. Without
        // the first, this thread could get to the lock before the holder does.
        using var holds = new ManualResetEventSlim();
        using var release = new ManualResetEventSlim();
        var holder = new Thread(() =>
        {
            lock (place)
            {
                holds.Set();
                release.Wait();
            }
        });
        holder.Start();
        holds.Wait();
        // The holder lets go only after this call has returned, so a helper that waited without
        // limit would hang the test here.
        ExtraUtils.LockedExecute(() => ran++, place, 2);
        Assert.Equal(0, ran);
        release.Set();
        holder.Join();
        ExtraUtils.LockedExecute(() => ran++, place, 0);
        Assert.Equal(1, ran);
    }

    [Fact]
    public void Things_are_found_near_before_they_are_found_far()
    {
        var root = new SceneObject("root");
        // This bat sits two levels down, in the bag. The one added later hangs directly under the
        // root and wins, so the search goes level by level.
        var far = new SceneObject("bat", new SceneObject("bag", root));
        Assert.Same(far, ExtraUtils.FindDeepChild(root, "bat"));
        var near = new SceneObject("bat", root);
        Assert.Same(near, ExtraUtils.FindDeepChild(root, "bat"));
        Assert.Null(ExtraUtils.FindDeepChild(root, "ball"));
        near.BounceGameObject(1, 1.5f, 0.1f);
        game.Advance(0.1);
        // After 0.1 seconds the scale is near its peak of 1.5; after 0.3 it must be exactly one
        // again.
        Assert.InRange(near.LocalScale.X, 1.3f, 1.5f);
        game.Advance(0.2);
        Assert.Equal(Vector3.One, near.LocalScale);
    }
}
