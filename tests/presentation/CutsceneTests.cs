using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class CutsceneTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();
    private readonly List<string> said = [];
    private readonly TimelineManager cutscenes = new SceneObject("match").Add<TimelineManager>();
    private readonly Camera main = new SceneObject("camera") { Tag = "MainCamera" }.Add<Camera>();

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_cutscene_has_its_own_camera_and_gives_the_view_back()
    {
        cutscenes.PlayCutScene("eCatchOut", new Vector3(0, 0, 5), () => said.Add("over"), () => said.Add("started"));
        Assert.Equal(["started"], said);
        Assert.False(main.IsEnabled);
        Assert.NotNull(Camera.Main);
        Assert.True(game.AdvanceUntil(() => said.Count == 2, 10));
        Assert.True(main.IsEnabled);
        Assert.Same(main, Camera.Main);
    }

    [Fact]
    public void Every_end_is_heard_once_unless_the_cutscene_was_removed()
    {
        cutscenes.PlayCutScene("TM_SA_1", default, () => said.Add("first"));
        game.Advance(0.5);
        cutscenes.PlayCutScene("TM_SA_2", default, () => said.Add("second"));
        game.Advance(0.1);
        Assert.Equal(["first"], said);
        Assert.False(main.IsEnabled);
        game.Advance(10);
        Assert.Equal(["first", "second"], said);
        cutscenes.PlayCutScene("TM_SA_3", default, () => said.Add("removed"));
        cutscenes.RemoveCutscene();
        Assert.True(main.IsEnabled);
        game.Advance(10);
        Assert.Equal(["first", "second"], said);
    }
}
