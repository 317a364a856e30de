/*
 * Drives the game loop by hand and checks what hangs on it: component hooks, delays, routines,
 * tweens, work from other threads and the transforms of scene objects. Most tests write words into
 * a shared list as things happen, then compare the list after Frame, EndFrame or Advance, so the
 * order of the words is what is tested. Frame leaves the end of the frame to EndFrame, which lets
 * a routine be caught between the two.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class GameTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();
    private readonly List<string> said = [];

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Said starts as a list of its own, so a Witness that is not given the test's list keeps its
    /// hooks out of it.
    /// </summary>
    private sealed class Witness : Component
    {
        public List<string> Said = [];
        protected override void OnCreated() => Said.Add("created");
        protected override void OnEnabled() => Said.Add("enabled");
        protected override void OnStarted() => Said.Add("started");
        protected override void OnFixedStep() => Said.Add("fixed");
        protected override void OnUpdate() => Said.Add("update");
        protected override void OnLateUpdate() => Said.Add("late");
        protected override void OnDisabled() => Said.Add("disabled");
        protected override void OnDestroyed() => Said.Add("destroyed");
    }

    [Fact]
    public void A_component_lives_through_its_hooks_in_order()
    {
        var parent = new SceneObject("parent");
        parent.SetActive(false);
        var child = new SceneObject("child", parent);
        // The callback of Add runs before OnCreated, or "created" would go to the wrong list.
        // Under an inactive parent even OnCreated waits until the parent is switched on.
        child.Add<Witness>(w => w.Said = said);
        Assert.Empty(said);
        parent.SetActive(true);
        Assert.Equal(["created", "enabled"], said);
        said.Clear();
        // The frame is just long enough for one fixed step, hence a single "fixed", and it comes
        // before "update".
        game.Frame(0.021);
        Assert.Equal(["started", "fixed", "update", "late"], said);
        said.Clear();
        parent.Destroy();
        Assert.Equal(["disabled", "destroyed"], said);
        // The variable still holds a reference, so this passes through the type's own == operator,
        // which treats a destroyed object as null. Assert.Null would not do.
        Assert.True(child == null);
    }

    [Fact]
    public void A_condition_that_fails_is_told_to_whoever_waits_for_it_and_to_nobody_else()
    {
        // Both waits are pending in the same frame. The exception must end up in the first task
        // alone, neither stopping the second nor escaping from Advance.
        var (broken, sound) = (Delay.Until(static () => throw new InvalidOperationException("gone")), Delay.Frames(1));
        game.Advance();
        Assert.Equal((true, true), (broken.IsFaulted, sound.IsCompletedSuccessfully));
    }

    [Fact]
    public void Whoever_begins_to_wait_again_when_the_game_ends_does_not_hold_it_up()
    {
        // Wait runs up to its first delay before it returns. Dispose cancels that delay, the catch
        // block notes it, and the method starts another delay while the game is still ending.
        // Dispose has to return all the same.
        _ = Wait();
        game.Dispose();
        Assert.Equal(["told"], said);

        async Task Wait()
        {
            try { await Delay.Seconds(1); }
            catch (OperationCanceledException) { said.Add("told"); }
            await Delay.Seconds(1);
        }
    }

    /// <summary>
    /// Run goes to the first yield at once, and Seconds(0) still costs a frame. After "ready" the
    /// time scale is 0, so RealSeconds(0.5) outlasts the 0.45 seconds but passes in the next 2,
    /// while the scaled wait after it stands still.
    /// </summary>
    [Fact]
    public void Routines_wait_for_what_they_name()
    {
        var thing = new SceneObject("thing").Add<Witness>();
        var ready = false;
        IEnumerable<Wait> Steps()
        {
            said.Add("first");
            yield return Wait.Seconds(0);
            said.Add("later");
            yield return Wait.EndOfFrame;
            said.Add("end");
            yield return Wait.Until(() => ready);
            said.Add("ready");
            Time.Scale = 0;
            yield return Wait.RealSeconds(0.5f);
            said.Add("real");
            yield return Wait.Seconds(0.1f);
            said.Add("never");
        }

        thing.Run(Steps());
        Assert.Equal(["first"], said);
        game.Frame();
        Assert.Equal("later", said[^1]);
        game.EndFrame();
        Assert.Equal("end", said[^1]);
        game.Advance(1);
        Assert.Equal("end", said[^1]);
        ready = true;
        game.Advance(0.45);
        Assert.Equal("ready", said[^1]);
        game.Advance(2);
        Assert.Equal("real", said[^1]);
        thing.Object.SetActive(false);
        // Time flows again, so the 0.1 seconds could now run out. That "never" is still not said
        // is due to the inactive object.
        Time.Scale = 1;
        game.Advance(1);
        Assert.Equal("real", said[^1]);
    }

    /// <summary>
    /// BackOut swings past its goal before it settles, so the exact comparison shows that the last
    /// step sets the end value itself. The count of 2 is one for the tween and one for After(0).
    /// </summary>
    [Fact]
    public void Tweens_reach_their_end_once_and_die_with_their_owner()
    {
        var thing = new SceneObject("thing");
        var other = new SceneObject("other");
        int done = 0, lost = 0;
        thing.MoveTo(new Vector3(3, 0, 0), 0.5f).With(Eases.BackOut).Then(() => done++);
        other.MoveTo(Vector3.One, 0.5f).Then(() => lost++);
        thing.After(0, () => done++);
        game.Advance(0.25);
        other.Destroy();
        game.Advance(1);
        Assert.Equal(new Vector3(3, 0, 0), thing.Position);
        Assert.Equal(2, done);
        Assert.Equal(0, lost);
    }

    /// <summary>
    /// The continuation after Task.Run is posted to the game's synchronization context and runs
    /// inside Advance, so the loop must keep advancing or the work never ends.
    /// </summary>
    [Fact]
    public async Task Awaited_work_of_other_threads_returns_to_the_game()
    {
        var thread = Environment.CurrentManagedThreadId;
        var returned = 0;
        async Task Work()
        {
            await Task.Run(() => Thread.Sleep(5), TestContext.Current.CancellationToken);
            returned = Environment.CurrentManagedThreadId;
        }

        var work = Work();
        while (!work.IsCompleted) game.Advance();
        // Nobody advances the game from here on, so nothing more may be posted to it. The work is
        // already complete, and awaiting it only brings out an exception it may have thrown.
        SynchronizationContext.SetSynchronizationContext(null);
        await work;
        Assert.Equal(thread, returned);
    }

    /// <summary>
    /// Angles are in degrees, and a positive pitch looks down. In the last row a pitch of 9 gives y
    /// = -sin 9° = -0.156, and the half turn makes z = -cos 9° = -0.988. At a pitch of 90, yaw and
    /// roll turn about the same line, yet the angles must read back as they were set.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, 0, 0, 1)]
    [InlineData(0, 90, 0, 1, 0, 0)]
    [InlineData(90, 0, 0, 0, -1, 0)]
    [InlineData(9, 180, 0, 0, -0.156, -0.988)]
    public void Looking_along_z_the_right_hand_is_at_x(float pitch, float yaw, float roll, float x, float y, float z)
    {
        var thing = new SceneObject("thing") { LocalEuler = new Vector3(pitch, yaw, roll) };
        Assert.True(Vector3.Distance(thing.Forward, new Vector3(x, y, z)) < 0.001f, $"{thing.Forward}");
        Assert.True(Vector3.Distance(thing.LocalEuler, new Vector3(pitch, yaw, roll)) < 0.01f, $"{thing.LocalEuler}");
    }

    [Fact]
    public void A_child_keeps_its_place_in_the_world_when_it_is_asked_to()
    {
        var parent = new SceneObject("parent") { LocalPosition = new Vector3(1, 2, 3), LocalEuler = new Vector3(0, 90, 0) };
        var child = new SceneObject("child") { Position = new Vector3(5, 0, 0), Euler = new Vector3(0, 30, 0) };
        child.SetParent(parent, keepWorld: true);
        Assert.True(Vector3.Distance(child.Position, new Vector3(5, 0, 0)) < 1e-4f);
        // The child faces 30 in the world and its parent 90, which leaves -60, read as 300. After
        // that the parent moves by one, and the child goes from 5 to 6 with it.
        Assert.Equal(300, child.LocalEuler.Y, 0.01f);
        parent.LocalPosition += Vector3.UnitX;
        Assert.Equal(6, child.Position.X, 0.001f);
    }
}
