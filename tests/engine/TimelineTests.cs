/*
 * Plays short films with a Timeline and checks how it borrows objects, moves them and gives them
 * back. Objects are lent under the names the script uses, then Play starts the script and Then
 * hears of its end. Marks and endings go into one list, so the tests can compare their order. The
 * film stands at x = 10, which shows whether places in the script are taken from the film or from
 * the world.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class TimelineTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();
    private readonly List<string> said = [];
    /// <summary>
    /// Fields are set up from top to bottom, and scene objects need a running game, so this has to
    /// stay below the game.
    /// </summary>
    private readonly Timeline film = new SceneObject("film") { Position = new Vector3(10, 0, 0) }.Add<Timeline>();
    /// <summary>
    /// Two seconds long, with marks at 0.5 and 1.9. Tests count on the first mark being over by 0.7
    /// and the second still to come.
    /// </summary>
    private readonly TimelineScript script = new(2,
        [new CameraKey(0, new(0, 2, -5), Vector3.Zero, Fov: 30), new CameraKey(1, new(0, 2, -3), Vector3.Zero, Fov: 50)],
        [new Act("hero", State: "Celebrate", At: new(0, 0, 0), Turn: 180)], new() { ["hit"] = 0.5f, ["near the end"] = 1.9f });

    public TimelineTests() => film.Marked += said.Add;
    public void Dispose() => game.Dispose();

    /// <summary>
    /// The film ends either by Finish at 0.7 or by itself at 2, and both must leave the same state
    /// and the same list. So Finish has to tell the mark at 1.9 that it skips.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whatever_is_borrowed_comes_back_as_it_was(bool endsEarly)
    {
        var team = new SceneObject("team") { Position = new Vector3(1, 0, 2) };
        // Under its team the hero stands at (4, 0, 2) in the world. The film puts it at (10, 0,
        // 0), and the return must restore its place under the parent.
        var hero = new SceneObject("hero", team) { LocalPosition = new Vector3(3, 0, 0), LocalEuler = new Vector3(0, 90, 0) };
        var animator = new SceneObject("body", hero).Add<Animator>(a => a.Model = Assets.Get<Model>("arjun"));
        var camera = new SceneObject("camera") { Position = new Vector3(0, 8, -55) }.Add<Camera>(c => c.FieldOfView = 22);
        animator.Play("Run").At(0.9f, () => said.Add("stride"));

        // Lending null under a name the script does not use must be harmless.
        film.Lend("hero", hero).Lend("camera", camera.Object).Lend("nobody", null).Play(script).Then(() => said.Add("over"));
        Assert.Equal("Celebrate", animator.State);
        Assert.Equal(new Vector3(10, 0, 0), hero.Position);
        game.Advance(0.7);
        Assert.Equal(["hit"], said);
        Assert.True(Vector3.Distance(camera.Position, new Vector3(10, 2, -3)) < 1.9f);
        Assert.InRange(camera.FieldOfView, 31, 50);
        if (endsEarly) film.Finish();
        else game.Advance(1.4);
        Assert.Equal(new Vector3(4, 0, 2), hero.Position);
        Assert.Equal(90, hero.LocalEuler.Y, 0.01f);
        Assert.Equal("Run", animator.State);
        Assert.Equal((new Vector3(0, 8, -55), 22f), (camera.Position, camera.FieldOfView));
        game.Advance(1);
        // The "stride" mark belongs to Run, which the film interrupts. It comes last in both rows,
        // so the animation must not go on while the hero is borrowed.
        Assert.Equal(["hit", "near the end", "over", "stride"], said);
    }

    /// <summary>
    /// The camera sinks by 1.6 in the film's single second. Carried on for the other 39 it would be
    /// far below the ground, so the hold must stop it at the last key's height and let it come no
    /// nearer than z = 2.
    /// </summary>
    [Fact]
    public void A_camera_that_waits_for_long_stays_above_the_ground_and_near()
    {
        var camera = new SceneObject("camera").Add<Camera>();
        film.Holds = true;
        film.Lend("camera", camera.Object).Play(new TimelineScript(1) { Camera = [new CameraKey(0, new Vector3(0, 2, 5), Vector3.UnitY),
            new CameraKey(1, new Vector3(0.5f, 0.4f, 4), Vector3.UnitY)] });
        game.Advance(40);
        Assert.Equal(0.4f, camera.Position.Y, 0.01f);
        Assert.InRange(camera.Position.Z, 2, 4);
    }

    [Fact]
    public void An_empty_or_hidden_film_is_over_in_a_later_frame()
    {
        film.Play(new TimelineScript(0)).Then(() => said.Add("missing"));
        Assert.Empty(said);
        game.Advance(0.1);
        Assert.Equal(["missing"], said);
        said.Clear();
        // Hiding the film ends it early, and playing it while hidden ends it at once. The marks
        // are told on the spot in both cases, before any frame, while the endings wait for the
        // next one.
        film.Play(script).Then(() => said.Add("hidden"));
        film.Object.SetActive(false);
        film.Play(script).Then(() => said.Add("never shown"));
        Assert.Equal(["hit", "near the end", "hit", "near the end"], said);
        game.Advance(0.1);
        Assert.Equal(["hidden", "never shown"], said[4..]);
    }

    /// <summary>
    /// With Loop = 1 the film jumps from 2 back to 1. In 4.5 seconds it passes 1.9 at the times
    /// 1.9, 2.9 and 3.9, but never again the mark at 0.5. Then is added in the middle of play and
    /// is still answered.
    /// </summary>
    [Fact]
    public void A_loop_tells_its_marks_each_time_until_it_is_let_go()
    {
        film.Loops = true;
        film.Play(script with { Loop = 1 });
        game.Advance(4.5);
        Assert.Equal(["hit", "near the end", "near the end", "near the end"], said);
        film.Loops = false;
        film.Then(() => said.Add("over"));
        game.Advance(1);
        Assert.Equal("over", said[^1]);
    }

    [Fact]
    public void Friends_walk_to_whom_they_are_told_and_the_last_picture_goes_on_until_it_is_ended()
    {
        var hero = new SceneObject("hero") { Position = new Vector3(3, 0, 4), LocalEuler = new Vector3(0, 90, 0) };
        var friend = new SceneObject("friend") { Position = new Vector3(-7, 0, 2) };
        film.Holds = true;
        // One object is lent under two names. It must be given back where it stood before the
        // film, whichever name is returned last.
        film.Lend("hero", hero).Lend("friend", friend).Lend("captain", friend)
            .Play(new TimelineScript(1, Acts: [new Act("friend", At: new(0, 0, -4), To: new(0, 0, -1), Over: 1, Of: "hero")])).Then(() => said.Add("over"));
        game.Advance(0.5);
        // The hero faces along x, so 4 behind it is x = -1 and 1 behind it is x = 2. Halfway
        // through the walk the friend is near 0.5, and it faces the way it walks.
        Assert.InRange(friend.Position.X, 0.2f, 0.8f);
        Assert.Equal(90, friend.Euler.Y, 1f);
        game.Advance(1);
        // The ending is told when the script's second is over, although the last picture is still
        // held. Finish then gives the objects back without telling it again.
        Assert.Equal(["over"], said);
        Assert.True(film.IsHeld);
        Assert.True(Vector3.Distance(friend.Position, new Vector3(2, 0, 4)) < 0.01f);
        film.Finish();
        game.Advance(0.1);
        Assert.Equal(["over"], said);
        Assert.Equal(new Vector3(-7, 0, 2), friend.Position);
    }
}
