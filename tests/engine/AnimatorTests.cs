/*
 * Checks the animator on real models: where bones end up, when callbacks and clip events come, how
 * poses blend, and that steady play allocates nothing. Each test gets a figure inside a holder, so
 * the holder's place and heading can be set apart from what the clip does. Callbacks and log
 * messages both go into the list said, so comparing it as a whole also catches warnings that
 * nobody expected. Time moves only when a test advances the game.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class AnimatorTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();
    private readonly List<string> said = [];
    private readonly SceneObject holder = new("holder");
    private readonly Animator animator;

    public AnimatorTests()
    {
        Log.Listener = (level, text) => { if (level != LogLevel.Info) said.Add(text); };
        animator = new SceneObject("figure", holder).Add<Animator>(a => a.Model = Assets.Get<Model>("arjun"));
    }

    public void Dispose()
    {
        // The listener is static and would go on writing into this test's list if it were left
        // set.
        Log.Listener = null;
        game.Dispose();
    }

    [Theory]
    [InlineData(0, false, 0.2)]
    [InlineData(0, true, -0.2)]
    [InlineData(180, false, -0.2)]
    public void A_right_hand_is_at_the_right(float heading, bool mirrored, float side)
    {
        holder.LocalEuler = new Vector3(0, heading, 0);
        animator.Play("Idle", mirrored: mirrored);
        var hand = animator.Bone(mirrored ? "Hand.L" : "Hand.R").Position.X;
        // The sign of side says which way, its size how far at least: with -0.2 the hand must lie
        // below -0.2.
        Assert.True(hand * MathF.Sign(side) > MathF.Abs(side), $"{hand}");
    }

    [Fact]
    public void A_right_armer_over_the_wicket_releases_at_positive_x()
    {
        // He runs down the pitch towards -z, with the stumps at his right.
        holder.Position = new Vector3(0.7f, 0, 11);
        holder.LocalEuler = new Vector3(0, 180, 0);
        animator.Play("BowlDeliver");
        var (hand, release) = (animator.Bone("Hold.R"), Vector3.Zero);
        // The position is taken in the callback at the moment of contact. PointAt works out the
        // same point ahead of time in the holder's space, hence ToWorld before the two are
        // compared.
        animator.At(animator.ContactOf("BowlDeliver"), () => release = hand.Position);
        var expected = animator.PointAt("BowlDeliver", animator.ContactOf("BowlDeliver"), "Hold.R");
        game.Advance(1.7);
        Assert.InRange(release.X, 0.2f, 0.9f);
        Assert.InRange(release.Y, 1.6f, 2.6f);
        Assert.True(Vector3.Distance(holder.ToWorld(expected), release) < 0.15f, $"{holder.ToWorld(expected)} {release}");
        // The clip carried him down the pitch, inside his holder, and his body came along.
        Assert.InRange(animator.Object.LocalPosition.Z, 2.5f, 3.2f);
        Assert.True(Vector3.Distance(animator.Position, animator.Bone("Hips").Position) < 1.3f);
    }

    [Fact]
    public void Callbacks_come_once_and_in_order()
    {
        // They are registered out of order on purpose and must come by their time in the clip. The
        // game runs on past the clip's end, and none may come again.
        animator.Play("BowlDeliver").At(0.6f, () => said.Add("late")).At(0, () => said.Add("start")).At(0.3f, () => said.Add("middle"));
        game.Advance(0.1);
        Assert.Equal(["start"], said);
        game.Advance(3);
        Assert.Equal(["start", "middle", "late"], said);
        Assert.True(animator.NormalisedTime > 1);
    }

    [Fact]
    public void Leaving_a_state_drops_its_callbacks_unless_they_must_come()
    {
        // At 0.4 of the clip "first" has come. Leaving the state loses "dropped" at 0.6, but
        // "must", given to Then, still comes.
        animator.Play("BowlDeliver").At(0.2f, () => said.Add("first")).At(0.6f, () => said.Add("dropped")).Then(() => said.Add("must"));
        game.Advance(animator.Length * 0.4);
        animator.Play("Celebrate").At(0.5f, () => said.Add("dropped too")).Then(() => said.Add("hidden"));
        game.Advance(0.1);
        // Hiding the figure does not leave the state: "hidden" comes all the same, while "dropped
        // too" waits and comes once the figure is shown again.
        animator.Object.SetActive(false);
        game.Advance(5);
        Assert.Equal(["first", "must", "hidden"], said);
        animator.Object.SetActive(true);
        game.Advance(5);
        Assert.Equal(["first", "must", "hidden", "dropped too"], said);
    }

    [Fact]
    public void A_missing_state_or_model_passes_and_calls_back_all_the_same()
    {
        animator.Play("JumpOverTheMoon").At(0.5f, () => said.Add("half")).Then(() => said.Add("end"));
        game.Advance(3);
        // The first entry is the warning about the unknown state; both callbacks follow it.
        Assert.Equal(["half", "end"], said[1..]);
        said.Clear();
        animator.Model = Assets.Get<Model>("nobody");
        animator.Play("Idle").At(0.9f, () => said.Add("end"));
        Assert.Equal(Vector3.Zero, animator.Bone("Head").Position);
        game.Advance(10);
        Assert.Equal("end", said[^1]);
        // The missing model is complained about once, however often it is needed.
        Assert.Equal(1, said.Count(text => text.Contains("nobody", StringComparison.Ordinal)));
    }

    [Fact]
    public void A_stroke_tells_when_it_hits_and_speed_moves_that_moment()
    {
        var hit = 0.0;
        // BatHit comes from the clip itself; no callback is registered for it.
        animator.Event += name =>
        {
            said.Add(name);
            hit = Time.Now;
        };
        animator.Speed = 2;
        animator.Play("e_Shot_ff_defence");
        Assert.Equal("e_Shot_ff_defence", animator.State);
        game.Advance(1);
        Assert.Equal(["BatHit"], said);
        // At double speed the hit falls near 0.31 seconds, so at normal speed it would come at
        // about 0.62.
        Assert.InRange(hit, 0.29, 0.33);
    }

    [Fact]
    public void A_fade_leads_from_pose_to_pose_without_a_jump()
    {
        animator.Play("Celebrate", from: 0.5f);
        var hand = animator.Bone("Hand.R");
        var was = hand.Position;
        animator.FadeTo("Idle", fade: 0.3f);
        // A fade must begin in exactly the pose that it leaves, before any time has passed.
        Assert.True(Vector3.Distance(was, hand.Position) < 0.001f);
        // 30 updates are half a second, longer than the fade of 0.3. No single one may move the
        // hand by 15 cm, and at the end it hangs below one metre as in Idle.
        for (var frame = 0; frame < 30; frame++)
        {
            was = hand.Position;
            game.Advance();
            Assert.True(Vector3.Distance(was, hand.Position) < 0.15f);
        }
        Assert.True(hand.Position.Y < 1);
    }

    [Fact]
    public void Another_figure_plays_the_shared_clips()
    {
        var finn = new SceneObject("finn").Add<Animator>(a => a.Model = Assets.Get<Model>("finn"));
        finn.Play("Run").At(0.9f, () => said.Add("stride"));
        game.Advance(1);
        // The exact list also shows that the other model caused no warning.
        Assert.Equal(["stride"], said);
    }

    [Fact]
    public void Heads_turn_to_what_is_watched_and_hands_reach_their_goal()
    {
        holder.LocalEuler = new Vector3(0, 30, 0);
        var goal = new SceneObject("goal") { Position = holder.ToWorld(new Vector3(0.3f, 1.1f, 0.35f)) };
        animator.Play("Idle");
        var (head, hand) = (animator.Bone("Head"), animator.Bone("Hand.R"));
        // Both vectors have length one, so the dot product is the cosine of the angle between
        // them: 0.97 is about 14 degrees, 0.9 about 26.
        Vector3 Face() => Vector3.Transform(Vector3.UnitZ, head.Rotation);
        var before = Vector3.Dot(Face(), Vector3.Normalize(goal.Position - head.Position));
        animator.LookAt(goal);
        animator.Reach("R", goal);
        game.Advance(0.5);
        // Taking the larger value means the head must have turned closer than before, even if it
        // already faced the goal well.
        Assert.True(Vector3.Dot(Face(), Vector3.Normalize(goal.Position - head.Position)) > MathF.Max(before, 0.97f));
        Assert.True(Vector3.Distance(hand.Position, goal.Position) < 0.02f, $"{hand.Position} {goal.Position}");
        animator.LookAhead();
        animator.Reach("R", null);
        game.Advance(0.5);
        Assert.True(Vector3.Distance(hand.Position, goal.Position) > 0.2f);
        Assert.True(Vector3.Dot(Face(), holder.Forward) > 0.9f);
    }

    [Fact]
    public void Figures_that_run_and_watch_allocate_nothing()
    {
        var goal = new SceneObject("goal") { Position = new Vector3(3, 1, 3) };
        // The bone lookup and a second of play come before the count, so that whatever is made on
        // first use exists already. The callback at 1000 stays pending all the while, so waiting
        // for it is measured too.
        animator.Bone("Hold.R");
        animator.Play("Run").At(1000, () => said.Add("never"));
        animator.LookAt(goal);
        game.Advance(1);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var frame = 0; frame < 60; frame++) game.Frame();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }
}
